namespace GlassTide;

/// <summary>The controller of the home screen: it opens and closes the page's home menu, and makes the guide's window a button.</summary>
public class ADVMPS2 : ScreenCmds<ADVMPS2>
{
    /// <summary>The screen's own camera has to lie below this.</summary>
    const int GuideDepth = 12;

    /// <summary>What of the main menu's reply a page reads from the player's state instead.</summary>
    static readonly string[] InState = ["player", "charas", "deck", "friend_status", "friends"];

    [Required] public MyPageV2 ctrl = null!;

    /// <summary>The page has set everything up and asked for the fade-in; and it has closed the menu again.</summary>
    [NotAuthored] public bool isSetUpOk, isEndMyPage;

    /// <summary>Nobody watches before the fade-in, so nobody waits.</summary>
    bool waitskip = true;

    bool isMenuOpen;
    Button? guideBtn;

    /// <param name="act">Runs when the page is ready in that mode.</param>
    public void Init(string? text, ADVCore.Mode scrmode, Action? act)
    {
        SetCmdSet();
        guideBtn = guideWinTwCtrl?.Owner.GetBelow<Button>();
        InitWithGuide(GuideDepth, () =>
        {
            GuideWin.SetJSONText(text ?? "");
            ADVCore.ChangeMode(scrmode, act);
        });
    }

    public void StartMyPage()
    {
        isEndMyPage = false;
        SendMenu(true);
    }

    /// <summary>Drops all that the page has asked for; <see cref="isEndMyPage"/> tells when the stage is empty.</summary>
    public void EndMyPage()
    {
        SendMenu(false);
        ADVCore.CutShort();
        ADVCore.EntryCmdJson("""{ "command":"endMyPage" }""");
    }

    /// <summary>The mode stays as it is: it may be the tutorial's.</summary>
    public override void GetGuideText(string place, Json? param = null) => SendGuide(place, param);

    /// <summary>The guide's window is a button while her words hold a link; one that praises a friend works once a day.</summary>
    public void ResetGuideBtn()
    {
        if (!guideBtn || !GuideWin.s_inst)
            return;
        string link = GuideWin.s_inst.winText.linkstr ?? "";
        bool isPraise = link.Contains(MyPageV2.PraiseLink);
        bool works = isPraise ? !ParamWatcher.IsSendGoodYet(MyPageV2.FriendCodeIn(link)) : link != "";
        ctrl.touch_good.Active = isPraise && works;
        if (guideBtn.Get<BtnOpe>() is { } guideBtnOpe)
        {
            guideBtnOpe.ReleaseAutoDisable();
            guideBtnOpe.SetActive(works, 0);
        }
        else
            guideBtn.Enabled = works;
    }

    protected override void OnDestroyed()
    {
        // A link can take the screen away without a farewell, and the page would go on acting on the next one.
        if (isMenuOpen)
            SendMenu(false);
        base.OnDestroyed();
    }

    protected override void RegisterOwn()
    {
        var wait = cmdDic["wait"];
        RemoveKeywords("fadeout", "fadeoutTop");
        Keyword("fadein", CmdFunc_FadeIn2);
        Keyword("fadeinTop", CmdFunc_FadeIn2);
        Keyword("wait", () => waitskip || wait());
        Keyword("setGuide", () => WithGuideButton(CmdFunc_SetGuide));
        Immediate("imSetGuide", () => WithGuideButton(CmdFunc_IM_SetGuide));
        Keyword("endMyPage", CmdFunc_EndMyPage);
        Keyword("end", CmdFunc_Dummy);
        Keyword("getMyPageData", CmdFunc_SendMyPageData);
    }

    void SendMenu(bool state) => ADVCore.JsCall(new Json { ["com"] = "myMenu", ["state"] = isMenuOpen = state });

    bool WithGuideButton(CmdFunc setGuide)
    {
        setGuide();
        ResetGuideBtn();
        return true;
    }

    bool CmdFunc_FadeIn2()
    {
        waitskip = false;
        isSetUpOk = true;
        return true;
    }

    bool CmdFunc_EndMyPage()
    {
        DelCharAll();
        isSetUpOk = false;
        isEndMyPage = true;
        return true;
    }

    bool CmdFunc_SendMyPageData()
    {
        var data = new Json();
        foreach (string key in ctrl.jobj?.Keys.Except(InState) ?? [])
            data[key] = ctrl.jobj![key];
        return Reply("data", data);
    }
}
