using System.Collections;

namespace GlassTide;

/// <summary>The controller of the login bonus: its page hands over the day's present, with the week's panel, notices and the touch game.</summary>
public class ADVLIBonus : ScreenCmds<ADVLIBonus>
{
    /// <summary>The screen's own camera has to lie between these two.</summary>
    public const int StageDepth = 53, GuideDepth = 56;

    [Required] public LIBPanel lib_panel = null!;

    /// <summary>The caption. It stands on its own, begins with group 1 and has to destroy itself.</summary>
    public SceneObject? telop;

    [NotAuthored] public SceneObject? telop_go;
    [NotAuthored] public EffectSetForParticle? particleSet;

    /// <summary>Receives the scene that the page names with "nextScene".</summary>
    [NotAuthored] public Action<string?>? setNextFunc;

    /// <summary>For the loading bar: 1 when the guide is there, 2 when the panel is filled.</summary>
    [NotAuthored] public int loadCnt;

    [NotAuthored] public bool isInitOk;

    /// <summary>The action runs when the page may begin.</summary>
    public void Init(Action? act)
    {
        InitWithGuide(GuideDepth, () => StartTask(SetUp(act)));
        ShowTouchGuides(dekopin: false, nadenade: false);
    }

    protected override void RegisterOwn()
    {
        RegisterSel2(takesOddNames: true);
        Keyword("fadein", () => AfterLoading(FadeInWithMusic));
        Keyword("camera", () => CameraAt(StageDepth));
        Keyword("end", CmdFunc_End);
        Keyword("nade_deko", CmdFunc_NadeDeko);
        Keyword("dispLoginBonus", CmdFunc_DispLoginBonus);
        Keyword("waitLoginBonus", WaitForCaption);
        Keyword("dispLoginBonusPanel", () => MovePanel(() => lib_panel.Disp(true)));
        Keyword("undispLoginBonusPanel", () => MovePanel(() => lib_panel.Disp(false)));
        Keyword("startLoginBonusGetEffect", () => MovePanel(lib_panel.GetEffect));
        Keyword("waitLoginBonusPanel", WaitForPanel);
        Keyword("setLoginBonusIcon", CmdFunc_SetLoginBonusIcon);
        Keyword("nextScene", CmdFunc_NextScene);
        Keyword("getLoginBonusData", () => Reply("data", BonusData()));
        Keyword("getInformationData", () => Reply("data", Notices()));
    }

    IEnumerator SetUp(Action? act)
    {
        loadCnt++;
        yield return lib_panel.SetData(null);
        loadCnt++;
        isInitOk = true;
        yield return Download<SceneObject>("CommuParticleEffects", effects => particleSet = effects?.Copy(Owner).Get<EffectSetForParticle>());
        act?.Invoke();
    }

    bool FadeInWithMusic()
    {
        if (VOXEMan.bgmID == null)
            VOXEMan.PlayBGMDirect("sounds/bgm/mypage");
        return CmdFunc_FadeIn();
    }

    bool CmdFunc_DispLoginBonus()
    {
        telop_go = telop ? telop.Copy() : null;
        telop_go?.Get<TweenCtrl2>()?.Play(1);
        return !IsAwaited || WaitForCaption();
    }

    bool WaitForCaption() => !telop_go || WaitUntil(() => !telop_go);

    bool MovePanel(Action move)
    {
        move();
        return !IsAwaited || WaitForPanel();
    }

    bool WaitForPanel() => !lib_panel.IsExec() || WaitUntil(() => !lib_panel.IsExec());

    bool CmdFunc_SetLoginBonusIcon() => WaitForCall(done => lib_panel.SetIcon(Args.Int("num") ?? 0, done));

    bool CmdFunc_NextScene()
    {
        if (!jsonCmd.Has("name"))
            return Refuse();
        setNextFunc?.Invoke(Args.Text("name"));
        return true;
    }

    /// <summary>The bonus as the hub has left it, with the rows of all items and cards that this week brings.</summary>
    static Json BonusData()
    {
        var data = ParamWatcher.loginBonus?.Copy() ?? new Json();
        Json cards = new(), items = new();
        var days = data.GetObject("login_bonus")?.GetArray("current_rewards")?.Items ?? [];
        foreach (var reward in days.SelectMany(day => day.GetArray("rewards")?.Items ?? []))
        {
            string name = reward.GetText("name"), type = reward.GetText("reward_type");
            if (type == "item" && ParamWatcher.mst_item_array.GetJsonObject(name) is { } item)
                items[name] = item;
            else if (type is "persona" or "subpersona"
                && (ParamWatcher.mst_persona_array.GetJsonObject(name) ?? ParamWatcher.mst_enemy_persona_array.GetJsonObject(name)) is { } card)
                cards[name] = card;
        }
        data["cards"] = cards;
        data["items"] = items;
        return data;
    }

    static Json Notices()
    {
        var now = ParamWatcher.GetDateTimeUtcNow();
        return Json.Array(ParamWatcher.mst_information_array
            .Where(row => row is { type: "loginadv", title.Length: > 0, data.Length: > 0 } && ParamWatcher.IsOut(row, now))
            .Select(row => new Json { ["title"] = row.title, ["data"] = row.data }));
    }
}
