namespace GlassTide;

// The ways into the pause dialog, the battle's clock, and what the tutorial watches.
public partial class BattleCtrl2_Main
{
    /// <summary>Seconds left, or seconds spent in a challenge quest; and the value at which the clock stops.</summary>
    [NotAuthored] public float m_timelimit, m_timemax;

    /// <summary>Filled when the next action ends; null while the tutorial does not ask.</summary>
    public LastActionDataForTutorial? m_lastActionForTutorial;

    /// <summary>The input that the tutorial waits for; it becomes None when the player gives it.</summary>
    [NotAuthored] public CharCtrl2.ActionType m_waitTouchAnyoneForTutorial;

    BattleTutorialCtrl? m_tutorial;

    bool m_pauseButtonPressed;

    /// <summary>Takes or releases a pause key, and switches touch input off or on with it.</summary>
    public void _SetPause(bool flg, string pauseKey)
    {
        BattleCtrl2.SetPauseKey(flg, pauseKey);
        TouchInput.On(!flg);
    }

    public void SendPauseButtonClicked() => m_pauseButtonPressed = true;

    public void AddTimer(float add)
    {
        m_timelimit = Math.Clamp(m_timelimit + add, 0, BattleInfo2.ChallengeSeconds);
        ShowTimer();
    }

    public void InitTutorial() => m_tutorial = Owner.Add<BattleTutorialCtrl>();

    public void AddTutorialAdvCmds()
    {
        if (m_tutorial)
            m_tutorial.AddCmds();
    }

    public void RemoveTutorialAdvCmds()
    {
        if (m_tutorial)
            m_tutorial.RemoveCmds();
    }

    /// <summary>Opens the pause dialog or reads its answer. Returns whether the player gives up.</summary>
    bool HandlePauseInput()
    {
        bool isPressed = m_pauseButtonPressed;
        m_pauseButtonPressed = false;
        if (Hud.IsPauseDialogOpening())
        {
            int answer = Hud.GetPauseResult();
            if (answer != 0)
                Hold(false, BattleCtrl2.PauseDialogKey);
            return answer > 0;
        }
        if (!Hud.IsPauseButtonEnable())
            return false;
        if (isPressed)
        {
            if (m_specialActionNode == null)
                Ctrl.PauseButtonInpl(false);
        }
        else if (Device.HasBackKey && Input.WasReleased(Key.Escape) && !MsgDlg.IsOpening() && !ErrDlg.IsOpening())
            Ctrl.PauseButtonInpl(true);
        return false;
    }

    /// <summary>The game goes on behind other windows, the fight does not: whoever comes back finds the pause dialog open.</summary>
    void PauseIfLeftAlone()
    {
        if (!Input.HasFocus && Hud.IsPauseButtonEnable() && !IsBattleFinished())
            Ctrl.PauseButtonInpl(true);
    }

    void UpdateTimer()
    {
        if (!Info.IsTimerMode() || !IsClockRunning() || Ctrl.IsEnemyInterlude())
            return;
        m_timelimit = Info.isChallenge ? MathF.Min(m_timelimit + Clock.Delta, m_timemax) : MathF.Max(m_timelimit - Clock.Delta, m_timemax);
        ShowTimer();
    }

    /// <summary>A duel's clock runs on during chains: only specials, repeats and the ends of transformations stop it.</summary>
    bool IsClockRunning()
    {
        bool isPaused = BattleCtrl2.IsPause();
        if (!Info.isPVP || Hud.IsPauseDialogOpening())
            return !isPaused;
        if (m_paradeEndActionNode != null)
            return false;
        foreach (var act in m_actions)
        {
            if (act.m_actionCount > 0)
                return false;
            if (act is { m_type: ActionData.Type.Special, m_state: ActionData.State.Exec })
                return !isPaused;
        }
        return m_actions.Count > 0 || !isPaused;
    }

    void ShowTimer() => Hud.SetTimer(m_timelimit, m_timemax, !Info.isChallenge);
}
