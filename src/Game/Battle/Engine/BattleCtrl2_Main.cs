namespace GlassTide;

/// <summary>
/// The fight: the action queue, the SP gauges, the clock and the target sights. <see cref="BattleCtrl2"/> owns the fighters and calls
/// <see cref="setup"/>, then <see cref="Proc"/> every frame, then <see cref="term"/>, for each wave.
/// <list type="bullet">
/// <item>BattleCtrl2_Main.cs: the frame, and the start and end of a wave</item>
/// <item>BattleCtrl2_Main.End.cs: whether the wave is over, and how</item>
/// <item>BattleCtrl2_Main.Pause.cs: the pause button, the clock, the tutorial's hooks</item>
/// <item>BattleCtrl2_Main.Sp.cs: the SP gauges</item>
/// <item>BattleCtrl2_Main.Sights.cs: the target sights, and whom an action aims at</item>
/// <item>BattleCtrl2_Main.PageData.cs: snapshots for the battle page</item>
/// <item>Actions/*.Records.cs: an action and its members</item>
/// <item>Actions/*.Requests.cs: from touches, AI decisions and full gauges to requests</item>
/// <item>Actions/*.Queue.cs: from a request to a queued action, and out of the queue again</item>
/// <item>Actions/*.Walk.cs, *.Start.cs: the state machine of an action; its targets and results</item>
/// <item>Actions/*.Attack.cs, *.Aftermath.cs, *.Staging.cs: playing an attack, what follows its last hit, effects and camera</item>
/// <item>Actions/*.Revival.cs: revivals, transformations and status ticks</item>
/// </list>
/// </summary>
public sealed partial class BattleCtrl2_Main : Component
{
    /// <summary>Plays the opponent in duels, and our side in auto-play.</summary>
    [Required] public BattlePVP m_pvpMain = null!;

    static BattleCtrl2 Ctrl => BattleCtrl2.s_inst!;
    static BattleInfo2 Info => BattleInfo2.s_inst!;
    static BattleUI2 Hud => BattleUI2.s_inst!;
    static BtlTouchCtrl TouchInput => Ctrl.m_touchCtrl;

    /// <summary>Before each wave; <paramref name="retry"/> when it is fought again after a defeat.</summary>
    public void setup(int stageIdx, bool retry)
    {
        DropActions();
        foreach (var cc in Ctrl.Fighters)
        {
            cc.SetNextAction(retry, false);
            cc.ResetVitalStatusActionNo();
        }
        DiscardTouchResults();
        TouchInput.DropChain();
        TouchInput.On(true);
        if (!Info.isTutorial)
            Hud.SetPauseButtonEnable(true);
        if (Info.isPVP)
            m_pvpMain.WaveInit();
        bool isNextDeck = Info.deckType == BattleInfo2.DeckType.Multi && stageIdx > 0;
        if (isNextDeck)
            m_spHistoryP = m_spHistoryE = null;
        ResetEndTest(startsFinished: isNextDeck && Ctrl.IsBattleEnd());
        m_pauseButtonPressed = false;
        m_escapeWait = false;
    }

    /// <summary>After each wave.</summary>
    public void term(BattleCtrl2.TermStageType termType)
    {
        DropActions();
        DiscardTouchResults();
        TouchInput.DropChain();
        foreach (string key in WillReraiseKeys)
            BattleCtrl2.SetPauseKey(false, key);
        if (Info.isPVP)
        {
            TouchInput.ClearLinkPoint(m_pvpComboCountsP);
            TouchInput.ClearLinkPoint(m_pvpComboCountsE);
            m_pvpMain.WaveTerm();
        }
        InitTarget(termType != BattleCtrl2.TermStageType.NextStage);
    }

    /// <summary>One frame of the fight.</summary>
    public void Proc()
    {
        var state = HandlePauseInput() ? EndState.Giveup : CheckEnd();
        if (state > EndState.Wait)
        {
            Ctrl.BattleEnd(_GetStageResult(state));
            return;
        }
        if (state == EndState.None)
        {
            PauseIfLeftAlone();
            UpdateTimer();
            UpdateSpRegeneration();
            UpdateFighters(Ctrl.m_player);
            UpdateFighters(Ctrl.m_enemy);
            UpdateTouchInput();
        }
        UpdateActionNode(state != EndState.None);
        WalkActions(state != EndState.None);
    }

    protected override void OnStarted()
    {
        if (!BattleUI2.s_inst)
            return;
        Hud.ResetSpGauge(true, 0, m_spmax, Hud.GetNewSpIndex());
        Hud.ResetSpGauge(false, 0, m_spmax, Hud.GetNewSpIndex());
        InitTarget(true);
    }

    protected override void OnUpdate() => UpdateTarget(false);

    static void UpdateFighters(CharCtrl2[] side)
    {
        foreach (var cc in side)
        {
            cc.UpdateAT();
            cc.UpdateStatus();
        }
    }

    void UpdateTouchInput()
    {
        if ((Info.isPVP && Info.autoPlayMode) || Hud.IsPauseDialogOpening())
            return;
        // A chain that gets no more input would hold its pause key for ever.
        if (IsBattleFinished() || Ctrl.IsEnemyInterlude())
            TouchInput.DropChain();
        else
            TouchInput.UpdateImpl();
    }

    /// <summary>Shows an effect on a fighter's effect anchor.</summary>
    static void ShowEffectOn(CharCtrl2 cc, string effect) => BattleCtrl2.ShowEffect(effect, cc.GetEffect01(), false);
}
