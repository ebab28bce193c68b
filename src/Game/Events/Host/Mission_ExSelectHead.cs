namespace GlassTide;

/// <summary>The head of a hosted event scene: its status bar, the shortcut menu, and its link to <see cref="Mission_ExRoot"/>.</summary>
public class Mission_ExSelectHead : MenuScreen
{
    [Required] public StatusBar m_Status = null!;

    /// <summary>Blocks all input: until the scene has loaded, during its show, and once it is left.</summary>
    [Required] public SceneObject m_mask = null!;

    /// <summary>The hosted screen's index among those to which the shortcut menu leads back.</summary>
    [NotAuthored] public int nextScenePh;

    public override bool CanAct => base.CanAct && !m_mask.Active;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.Event;

    protected override string BackFromTalks => EventPhase.WayBack(nextScenePh);

    static Mission_ExRoot? Host => Mission_ExRoot.s_inst ? Mission_ExRoot.s_inst : null;

    /// <summary>The hosted screen is set up: the host may show it.</summary>
    public void LoadEnd()
    {
        maskSwitch(false);
        if (Host is { } host)
            StartTask(host.LoadingGUIEnd());
    }

    public bool isLoadEnd() => Host?.isLoadEndFade ?? true;

    public void maskSwitch(bool on) => m_mask.Active = on;

    public void MoveScene(string name) => LeaveFor(name);

    /// <summary>Passes the choice of a quest to the host.</summary>
    public void OnClickNext(SceneObject go)
    {
        if (!CanAct || Host is not { } host)
            return;
        maskSwitch(true);
        host.OnClickItem(go);
    }

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct || Host is not { } host)
            return;
        maskSwitch(true);
        host.DoReturn();
    }

    public override void OnClickCP()
    {
        if (!CanAct)
            return;
        BattleInfo2.s_inst!.PreloadEnd();
        base.OnClickCP();
        maskSwitch(true);
    }

    protected override void OnCreated()
    {
        maskSwitch(true);
        // Before the hosted screen starts: its phase belongs to this location.
        JoinShortcuts();
    }

    protected override void OnStarted() => m_Status.Reset();

    protected override void NotifySC()
    {
        GuideWin.DestWinChara(true);
        BattleInfo2.s_inst!.PreloadEnd();
        maskSwitch(true);
        base.NotifySC();
    }
}
