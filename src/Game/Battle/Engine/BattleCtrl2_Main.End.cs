namespace GlassTide;

// The end test. Once an end is detected the fight only finishes its running actions; the outcome is decided when the field has settled.
public partial class BattleCtrl2_Main
{
    /// <summary>Pause keys that hold the battle at an end while a fighter is still to revive.</summary>
    public const string isDeadWillReraise = "isDeadWillReraise", isTimeUpWillReraise = "isTimeUpWillReraise",
        isRaidFinishWillReraise = "isRaidFinishWillReraise", isMonolithFinishedWillReraise = "isMonolithFinishedWillReraise",
        isCaptainFinishedWillReraise = "isCaptainFinishedWillReraise";

    const float SettleLimit = 30, ShortSettleLimit = 1, TimeUpLimit = 10, QuietSeconds = 0.5f;

    static readonly string[] WillReraiseKeys =
        [isDeadWillReraise, isTimeUpWillReraise, isRaidFinishWillReraise, isMonolithFinishedWillReraise, isCaptainFinishedWillReraise];

    /// <summary>Seconds left: for the field to settle, for actions to finish after the time is up, and of quiet before the decision.</summary>
    float m_endCheckSubTime, m_endCheckSubTimeOut, m_endWait;

    /// <summary>The end of this wave has been detected.</summary>
    bool m_finishFirstCheck;

    /// <summary>The ends that a quest's own rules bring. A goal is <see cref="EndState.None"/> while it is undecided.</summary>
    readonly record struct RuleEnds(bool TimeUp, bool RaidDone, EndState Monolith, EndState Captain)
    {
        public bool HasGoal => Monolith != EndState.None || Captain != EndState.None;

        public bool Any => TimeUp || RaidDone || HasGoal;
    }

    bool QueuesAreEmpty => m_actions.Count == 0 && m_reserveActions.Count == 0;

    static bool IsRaidHpBroken => Info.isRaid && (Ctrl.m_raidHP == 0 || Ctrl.m_raidHpBreakEstimate);

    /// <summary>The battle is held because it would be over if nobody revived.</summary>
    static bool IsHeldForRevival => Array.Exists(WillReraiseKeys, static key => Ctrl.FindPauseKey(key));

    public static BattleCtrl2.Result _GetStageResult(EndState state) => state switch
    {
        EndState.Giveup => BattleCtrl2.Result.Giveup,
        EndState.Lose or EndState.Timeout => BattleCtrl2.Result.Lose,
        EndState.Win => BattleCtrl2.Result.Win,
        EndState.Timeup => BattleCtrl2.Result.Timeup,
        EndState.ForceWin => BattleCtrl2.Result.ForceWin,
        _ => BattleCtrl2.Result.None,
    };

    public bool IsUp() => m_finishFirstCheck;

    public bool IsTimeup() => Info.IsTimerMode() && !Info.isChallenge && m_timelimit <= 0 && !Ctrl.IsEnemyInterlude();

    /// <summary>Whether an end other than a wiped-out side holds.</summary>
    public bool IsBattleFinished() => IsTimeup() || IsRaidHpBroken
        || (Info.isMonolithCode && (Ctrl.IsMonolithDestroyed(true) || Ctrl.IsMonolithDestroyed(false)))
        || (Info.isCaptain && (Ctrl.IsCaptainDestroyed(true) || Ctrl.IsCaptainDestroyed(false)));

    /// <summary>Once per frame: it counts the waits down, and takes and releases the keys for pending revivals.</summary>
    public EndState CheckEnd()
    {
        Ctrl.UpdateSpecialLastAttack();
        bool isWipedOut = Ctrl.IsBattleEnd() && (m_finishFirstCheck || !IsRevivalOnItsWay());
        HoldWipedOutSide();
        var ends = new RuleEnds(CheckTimeUp(), CheckRaid(), CheckMonoliths(), CheckCaptains());
        if (m_finishFirstCheck && !Ctrl.IsBattleEnd() && !IsBattleFinished())
            Reopen();
        if (!(isWipedOut || ends.Any) || (Info.isTutorial && TutorialADV.s_nextScript == null))
            return EndState.None;

        m_endCheckSubTime -= Clock.Delta;
        if (!m_finishFirstCheck)
            BeginClosing();
        if (IsSettled(ends) && IsQuiet())
        {
            m_endWait -= Clock.Delta;
            if (m_endWait <= 0)
                return Decide(ends);
        }
        return m_endCheckSubTime > 0 || CASeqMan.IsExec() ? EndState.Wait : Decide(ends);
    }

    void ResetEndTest(bool startsFinished)
    {
        m_endCheckSubTime = startsFinished ? ShortSettleLimit : SettleLimit;
        m_endCheckSubTimeOut = TimeUpLimit;
        m_endWait = QuietSeconds;
        m_finishFirstCheck = false;
    }

    static bool IsRevivalOnItsWay() => Ctrl.AnyFighter(static cc =>
        cc.FindRecvActionState(CharaInfo.Status.Revival) || cc.FindRecvSubStatusState(CharaInfo.Status.Revival));

    void HoldWipedOutSide() => Conclude(Ctrl.IsAllPlayersDeadWithoutReraise() || Ctrl.IsAllEnemiesDeadWithoutReraise(), isDeadWillReraise);

    bool CheckTimeUp()
    {
        bool holds = IsTimeup();
        if (holds && !Ctrl.IsWillReraise() && !QueuesAreEmpty)
        {
            m_endCheckSubTimeOut -= Clock.Delta;
            if (m_endCheckSubTimeOut < 0)
                DropActions();
            return false;
        }
        return Conclude(holds, isTimeUpWillReraise);
    }

    bool CheckRaid() => Conclude(IsRaidHpBroken && !Ctrl.IsAllEnemiesDeadAttack(), isRaidFinishWillReraise);

    EndState CheckMonoliths()
    {
        if (!Info.isMonolithCode)
            return EndState.None;
        Ctrl.NoteFallenMonoliths();
        return CheckGoal(Ctrl.IsMonolithDestroyed(true), Ctrl.IsMonolithDestroyed(false), isMonolithFinishedWillReraise);
    }

    EndState CheckCaptains() =>
        Info.isCaptain ? CheckGoal(Ctrl.IsCaptainDestroyed(true), Ctrl.IsCaptainDestroyed(false), isCaptainFinishedWillReraise) : EndState.None;

    EndState CheckGoal(bool isOursLost, bool isTheirsLost, string key)
    {
        if (!Conclude((isOursLost || isTheirsLost) && !Ctrl.IsAllEnemiesDeadAttack(), key))
            return EndState.None;
        return isOursLost ? EndState.Lose : EndState.ForceWin;
    }

    /// <summary>
    /// Returns whether a rule's end is final: nobody is to revive and no action is left. The key is also released when a revival has
    /// undone the end, or the battle would stay paused.
    /// </summary>
    bool Conclude(bool holds, string key)
    {
        if (holds && Ctrl.IsWillReraise())
        {
            Hold(true, key);
            return false;
        }
        if (!QueuesAreEmpty)
            return false;
        Hold(false, key);
        return holds;
    }

    void Hold(bool hold, string key)
    {
        if (Ctrl.FindPauseKey(key) != hold)
            _SetPause(hold, key);
    }

    void BeginClosing()
    {
        Ctrl.m_procPhase = BattleCtrl2.ProcPhase.None;
        TouchInput.DropChain();
        TouchInput.On(false);
        Hud.SetPauseButtonEnable(false);
        InitTarget(false);
        m_finishFirstCheck = true;
    }

    /// <summary>A running action has undone the end, by giving HP back to the last enemy for instance. The player gets the controls back.</summary>
    void Reopen()
    {
        ResetEndTest(startsFinished: false);
        Ctrl.m_procPhase = BattleCtrl2.ProcPhase.Battle;
        TouchInput.On(!BattleCtrl2.IsPause());
        Hud.SetPauseButtonEnable(!Info.isTutorial);
    }

    static bool IsSettled(RuleEnds ends)
    {
        if (ends.TimeUp || IsEmpty(Ctrl.m_player) || IsEmpty(Ctrl.m_enemy))
            return true;
        return ((ends.RaidDone && Ctrl.m_raidHP == 0) || ends.HasGoal) && !Ctrl.AnyFighter(static cc => cc.IsDying());
    }

    static bool IsEmpty(CharCtrl2[] side) => Array.TrueForAll(side, static cc => cc.IsGone());

    bool IsQuiet() => !CASeqMan.IsExec() && QueuesAreEmpty && Hud.GetDropItemDispCount() == 0 && Hud.GetPopupCardDispCount() == 0;

    static EndState Decide(RuleEnds ends) => ends switch
    {
        { RaidDone: true } => EndState.ForceWin,
        { Monolith: not EndState.None } => ends.Monolith,
        { Captain: not EndState.None } => ends.Captain,
        { TimeUp: true } => Info.isTimeout ? EndState.Timeout : EndState.Timeup,
        _ => Ctrl.IsAllPlayersDead() ? EndState.Lose : EndState.Win,
    };
}
