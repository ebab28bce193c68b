/*
 * Takes a lost wave from the answer about continuing to the intro of its replay.
 * FollowContinueAnswer either enters the waiting phase of a retry or has the defeat reported.
 * RetryStageSetup is a coroutine that resets both sides once the screen has faded, and ends by
 * entering Retry_Start. From there RetryStageUpdate, called again and again, advances m_procPhase
 * by frame countdowns until IntroSetup takes over.
 */
using System.Collections;
using static GlassTide.EndPoints.battlewin_arg;

namespace GlassTide;

// A continue plays the lost wave again in the same scene: the players come back whole, the enemies keep their wounds.
public partial class BattleCtrl2
{
    const int RetryPauseFrames = 30;

    /// <summary>The loading screen of a continue is still closing.</summary>
    bool m_retryLoadEnd;

    void FollowContinueAnswer()
    {
        if (m_selectRetry)
        {
            PlayMainBGM("");
            EnterAfter(0, ProcPhase.StageResult_RetryWait);
            return;
        }
        EnterAfter(0, ProcPhase.StageResult_Lose_SendResult);
        // The damage done to a raid boss counts even so.
        Report(Info.isRaid ? _SendQuestResult() : _SendLoseLog(Lost));
    }

    IEnumerator RetryStageSetup()
    {
        Loader.FadeOut(FadeSeconds);
        DelayedLoading.Begin();
        Loader.UpdateProgress(0);
        m_loadingDisp = LoadingDispType.Screen;
        m_stageResult = Result.None;
        m_retryStage = true;
        // The units are reset and their models exchanged below, so the fade has to be finished
        // first.
        while (Loader.IsFadeExec())
            yield return null;
        _TermStage(TermStageType.Retry);
        ApplyAllTokusei();
        yield return RestartPlayers();
        yield return RestartEnemies();
        foreach (bool playerSide in (bool[])[true, false])
        {
            m_battleMain.ResetSpGaugeStatus(playerSide, true);
            m_battleMain.FullAssistSpGauge(playerSide);
        }
        SetLocation(Info.GetLocationNo(), setPlayer: false, setEnemy: true, camNoChange: true);
        // RestartEnemies passed over the dead, so they are taken out here, once SetLocation has
        // dealt with the enemy side.
        foreach (var unit in m_enemy.Where(unit => unit.IsDead()))
            unit.FrameOut();
        if (m_skillCharas.Count > 0)
            m_skillCharas.RemoveAt(m_skillCharas.Count - 1);
        if (IsMultiDeck)
        {
            RecoverKeptCharaHPs();
            ClearKeptPosATs();
            ClearKeptPosSkills();
        }
        if (Info.IsTimerMode())
        {
            // Only a wave lost by timeout gets its full time back; after any other defeat the
            // clock goes on from what was left.
            if (Info.isTimeout)
                m_battleMain.m_timelimit = Info.questInfo!.timelimit;
            Hud.SetTimer(m_battleMain.m_timelimit, m_battleMain.m_timemax, !Info.isChallenge);
        }
        yield return ContinueInformationSave(true);
        EnterAfterFrames(RetryPauseFrames, ProcPhase.Retry_Start);
    }

    IEnumerator RestartPlayers()
    {
        foreach (var unit in m_player)
        {
            unit.FrameOut();
            ForgetSkills(unit);
            unit.Owner.Active = true;
            // With nameCheck left false this ends at once for a unit that already wears the model
            // of its record; only a changed one gets model and skills back.
            yield return RestoreModel(unit, changeMagic: true, doReposition: false, ModelEffect.None);
            unit.RestartStage(CharCtrl2.StartType.Retry);
        }
        CharCtrl2.SwitchPassiveEffect(true, false);
    }

    IEnumerator RestartEnemies()
    {
        foreach (var unit in m_enemy)
        {
            // Stands before the check, so that dead enemies lose their applied skills as well.
            ForgetSkills(unit);
            if (unit.IsDead())
                continue;
            yield return RestoreModel(unit, changeMagic: true, doReposition: true, ModelEffect.None);
            unit.RestartStage(CharCtrl2.StartType.Retry);
        }
        CharCtrl2.SwitchPassiveEffect(false, false);
    }

    static void ForgetSkills(CharCtrl2 unit)
    {
        unit.ApplyAppliedTokuseiPriority(null);
        unit.ResetAppliedSkill(true);
        unit.ResetAppliedSkillForSpecial(true);
    }

    void RetryStageUpdate()
    {
        switch (m_procPhase)
        {
            case ProcPhase.Retry_Start when CountDownFrames():
                EnterAfterFrames(3, ProcPhase.Retry_Dialog);
                break;
            case ProcPhase.Retry_Dialog when CountDownFrames():
                // Set before EndTC, whose callback clears it: set afterwards, it could undo a
                // callback that had already run, and Retry_End would never pass. The screen begins
                // to close after both countdowns, 30 and then 3 frames.
                m_retryLoadEnd = true;
                Enter(ProcPhase.Retry_End);
                LoadingTC.s_inst!.EndTC(() => m_retryLoadEnd = false);
                break;
            case ProcPhase.Retry_End when !m_retryLoadEnd:
                IntroSetup();
                break;
        }
    }
}
