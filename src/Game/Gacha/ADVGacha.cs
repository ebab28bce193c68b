namespace GlassTide;

/// <summary>
/// The controller of the gacha screen, and of the card screens, which only want one cut-in of it. The template "gacha_kit" has what it needs.
/// <list type="bullet">
/// <item>ADVGacha.cs: the phases of a draw, what the page may know of it, the white wipe</item>
/// <item>ADVGacha.CutIns.cs: loading and playing cut-ins, and their actors</item>
/// <item>ADVGacha.Panels.cs: the keywords for the screen's stamp sheet and drawn cards</item>
/// </list>
/// </summary>
public partial class ADVGacha : ScreenCmds<ADVGacha>
{
    /// <summary>The screen's background lies below the stage's camera, its widgets between the two, and cut-ins above both.</summary>
    public const int StageDepth = 53, GuideDepth = 56;

    const int Clearing = 1, Whitening = 2;

    /// <summary>The list of gachas, and what the last draw has brought.</summary>
    Json? gachas_json, gacha_json;

    /// <summary>Of the last cut-in that was asked for.</summary>
    string gacha_id = "";

    /// <summary>For the gacha screen. The action runs when the cut-ins of all gachas in the list are loaded, as far as they exist.</summary>
    /// <param name="isNOSR">Each gacha has three cut-ins, by rarity, and not just one.</param>
    public void Init(Json? jo, bool isNOSR, Action? act)
    {
        SetGachasJson(jo);
        Begin(() => StartTask(InitCor0(isNOSR, act)));
    }

    /// <summary>For a screen with a single cut-in, which <see cref="PlayCutIn(Action, bool)"/> plays.</summary>
    public void Init(string _chara_id, string _seq_name, Action? act)
    {
        chara_id = _chara_id;
        seq_name = _seq_name;
        Begin(() => StartTask(InitCor1(act)));
    }

    public void SetGachasJson(Json? jo) => gachas_json = jo?.Copy();

    public void SetGachaJson(Json? jo) => gacha_json = jo?.Copy();

    /// <summary>While the draw is being asked for. In all phases <paramref name="isDef"/> leaves the page out.</summary>
    public void PreGachaScript(bool isDef, string _gacha_id, Action? act) => Open("gachas_prestart", isDef, _gacha_id, null, act);

    /// <summary>The result is known, and not shown yet.</summary>
    public void BeforGachaScript(bool isDef, string _gacha_id, Action? act) => Open("gachas_start", isDef, _gacha_id, null, act);

    /// <summary>All cards are shown.</summary>
    public void StartGachaScript(bool isDef, Json? _sheet_jsonobject, Action? act) => Open("gachas_end", isDef, gacha_id, _sheet_jsonobject?.Copy(), act);

    /// <summary>The player leaves the result.</summary>
    public void PostGachaScript(bool isDef, string _gacha_id, Action? act) => Open("gachas_postend", isDef, _gacha_id, null, act);

    public void SheetInfoScript(bool isDef, string _gacha_id, Json? _sheet_jsonobject, Action? act) =>
        Open("gachas_sheetinfo", isDef, _gacha_id, _sheet_jsonobject, act);

    public void SheetChangeScript(bool isDef, string _gacha_id, Json? _sheet_jsonobject, Action? act) =>
        Open("gachas_sheetchange", isDef, _gacha_id, _sheet_jsonobject, act);

    /// <summary>Clears away the people and words of a phase.</summary>
    public void DestGachaScript()
    {
        DelCharaAll2();
        textWinTwCtrl?.Play(0);
        guideWinTwCtrl?.Play(0);
        guideWinIconTwCtrl?.Play(0);
        CmdFunc_ClearText();
        CmdFunc_ClearGuide();
    }

    public void SwitchCamera(bool sw)
    {
        if (curCam)
            curCam.Enabled = sw;
    }

    public void WhiteOut(float t) => PlayWipe(Whitening, t);

    public void WhiteIn(float t) => PlayWipe(Clearing, t);

    public bool IsExecWipe() => fadeCtrl && fadeCtrl.IsExec();

    protected override void OnUpdate()
    {
        StepCutIn();
        base.OnUpdate();
    }

    protected override void TearDownShared()
    {
        DelCharaAll2();
        base.TearDownShared();
    }

    protected override void TearDown()
    {
        ReleaseSequences();
        base.TearDown();
    }

    protected override void RegisterOwn()
    {
        // The screen covers and uncovers itself.
        Keyword("fadein", CmdFunc_Dummy);
        Keyword("fadeout", CmdFunc_Dummy);
        Keyword("camera", () => CameraAt(StageDepth));
        Keyword("delchar", CmdFunc_DelChar2);
        Keyword("deleteAllChara", CmdFunc_DelCharAll2);
        Keyword("getGachasData", CmdFunc_SendGachasData);
        Keyword("getGachaData", CmdFunc_SendGachaData);
        Keyword("end", CmdFunc_End);
        RegisterPanels();
    }

    /// <summary>Room is made once the guide has her model: before that, it would be let go only to be loaded again.</summary>
    void Begin(Action load) => InitWithGuide(GuideDepth, () =>
    {
        CModelHolder.s_inst!.Reduce(0);
        load();
    });

    void Open(string com, bool isDef, string id, Json? sheet, Action? act)
    {
        var message = new Json { ["com"] = com, ["gacha_id"] = id };
        if (sheet != null)
            message["sheet_info"] = sheet;
        if (isDef)
            SkipPhase(act);
        else
            StartPhase(message, act);
    }

    void PlayWipe(int group, float seconds)
    {
        wipe?.Colour = Colour.White;
        fadeCtrl?.Play(group, seconds);
    }

    bool CmdFunc_SendGachasData() => Reply("data", gachas_json);

    bool CmdFunc_SendGachaData() => Reply("data", gacha_json);
}
