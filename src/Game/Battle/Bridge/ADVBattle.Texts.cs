namespace GlassTide;

// Words and cards over the fight. Nothing here waits for a tap: in a battle the page sets the pace.
public partial class ADVBattle
{
    [Required] public ADVBtlSkillLabel skillLabel = null!;

    /// <summary>Pages play tween groups on everything below them.</summary>
    [Required] public SceneObject m_playerAssistTelop = null!, m_enemyAssistTelop = null!;

    /// <summary>No command uses it.</summary>
    public ADVBtlCard2? card2;

    /// <summary>Speakers' names by position id.</summary>
    public readonly Dictionary<string, string> spnameDic = [];

    void RegisterTexts()
    {
        Keyword("text", CmdFunc_TextBTL);
        Keyword("text2", CmdFunc_TextBTL);
        Keyword("dispSkillName", CmdFunc_DispSkillName);
        Keyword("undispSkillName", CmdFunc_UndispSkillName);
        Keyword("dispAssistMessage", CmdFunc_DispAssistMessage);
        Keyword("dispBoostCard", CmdFunc_DispBstCard);
        Keyword("dispAssistCard", CmdFunc_DispAssistCard);
        Keyword("undispBoostCard", CmdFunc_UndispCardV2);
        Keyword("waitBoostCard", CmdFunc_WaitCardV2);
        Keyword("setBoostCardPos", CmdFunc_SetCardV2Pos);

        // The battle has no magic list and no buttons for specials: their commands only take their frames.
        Keyword("dispMagicList", CmdFunc_DispMagicList);
        Keyword("dispMagicListS", CmdFunc_DispMagicList);
        foreach (string keyword in (string[])["selectMagicList", "undispMagicList", "undispMagicListS"])
            Keyword(keyword, CmdFunc_UndispMagicList);
        foreach (string keyword in (string[])["dispSpMoveName", "undispSpMoveName", "dispSpMoveBtn", "undispSpMoveBtn"])
            Keyword(keyword, CmdFunc_Dummy);
    }

    bool CmdFunc_TextBTL()
    {
        StopLips();
        talkGO = Staged(Args.Text("posid")) ?? Staged(Args.Text("icon"));
        name_str0 = SpeakerName();
        ShowName(name_str0);
        if (LinesOf(jsonCmd["str"]) is not { } lines)
            return Refuse();
        textDispWin.Clear();
        // What did not fit into the last text's page must not open this one.
        textFuncWin.Init();
        textFuncWin.SetText(lines);
        Speak(textFuncWin.voicefn);
        ShowPage();
        MoveLips();
        return true;
    }

    string SpeakerName()
    {
        if (Args.Text("nameStr") is { } name)
            return name;
        if (Args.Text("posid") is { } posId)
            return spnameDic.GetValueOrDefault(posId, "");
        string icon = Args.Text("icon") ?? "";
        return ParamWatcher.GetShortName(icon) is { Length: > 0 } known ? known : spnameDic.GetValueOrDefault(icon, "");
    }

    bool CmdFunc_DispSkillName()
    {
        skillLabel.SetData(LabelSide, Args.Text("info") ?? "", Args.Text("name") ?? "");
        return MoveSkillLabel(ADVBtlSkillLabel.ActID.In);
    }

    bool CmdFunc_UndispSkillName() => MoveSkillLabel(ADVBtlSkillLabel.ActID.Out);

    static int LabelSide => Args.Text("side") == "R" ? 1 : 0;

    bool MoveSkillLabel(ADVBtlSkillLabel.ActID move)
    {
        if (IsAwaited)
            return WaitForCall(done => skillLabel.Action(move, LabelSide, done));
        skillLabel.Action(move, LabelSide, null);
        return true;
    }

    bool CmdFunc_DispAssistMessage()
    {
        var telop = Args.Flag("side") ?? true ? m_playerAssistTelop : m_enemyAssistTelop;
        BUtil.PlayTweensInChildren(telop, (int)MathF.Ceiling(Args.Float("on") ?? 0));
        return true;
    }

    bool CmdFunc_DispBstCard() => DispCardV2("boost");

    bool CmdFunc_DispAssistCard() => DispCardV2("assist");

    static bool CmdFunc_DispMagicList() => WaitFrames(IsAwaited ? 2 : 1);

    static bool CmdFunc_UndispMagicList() => !IsAwaited || WaitFrames(1);

    static bool WaitFrames(int frames) => WaitUntil(() => --frames <= 0);
}
