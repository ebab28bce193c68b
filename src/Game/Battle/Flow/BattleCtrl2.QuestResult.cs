/*
 * Walks a finished battle through reporting its outcome, showing the result screen and leaving the
 * scene. QuestResultSetup installs QuestResultUpdate as the step routine, which picks one of four
 * steppers by the place of m_procPhase in the ProcPhase enum, so the order of that enum is part of
 * the logic. A phase whose condition is not met yet matches no case and is tried again on the next
 * call. Tasks, callbacks and the result screen answer through flags that waiting phases poll.
 * m_resultCtrl is there from QuestResult_TelopWait on.
 */
using System.Collections;

namespace GlassTide;

// From the report of the outcome through the steps of the result screen to the walk-out.
public partial class BattleCtrl2
{
    /// <summary>The steps that a tutorial may leave out, by a word of its options. The phase after a step's start waits for its end.</summary>
    static readonly ResultStep[] ResultSteps =
    [
        new(ProcPhase.QuestResult_Reward, "NoReward", screen => screen.UpdateReward(), screen => screen.GetRewardResult()),
        new(ProcPhase.QuestResult_GetCP, "NoBonus", screen => screen.UpdateCp(), screen => screen.GetCpResult()),
        new(ProcPhase.QuestResult_GetCard, "NoCardGet", screen => screen.UpdateCard(), screen => screen.GetCardResult()),
        new(ProcPhase.QuestResult_GetMedal, "NoMedal", screen => screen.UpdateMedal(), screen => screen.GetMedalResult()),
    ];

    /// <summary>From when the party has left until the battle does.</summary>
    const float EmptySeconds = 0.75f;

    /// <summary>There once the result scene is loaded.</summary>
    [NotAuthored] public BattleResultCtrl m_resultCtrl = null!;

    bool m_tutorialSaveEnd;

    sealed record ResultStep(ProcPhase Start, string SkipWord, Func<BattleResultCtrl, IEnumerator> Run, Func<BattleResultCtrl, int> EndFlag)
    {
        /// <summary>
        /// Relies on the enum listing a step's start, its wait and the next step's start side by
        /// side: QuestResult_GetMedal + 1 is QuestResult_GetMedal_Wait, and + 2 is
        /// QuestResult_ReqFriend, which leads out of the panels. A phase put between them would
        /// break both sums.
        /// </summary>
        public ProcPhase Wait => Start + 1;
        public ProcPhase Next => Start + 2;
    }

    /// <summary>
    /// A defeat outside a duel, such as a relay given up, is not one: it gets the result music and
    /// the clear caption, and nobody cheers.
    /// </summary>
    bool IsLostDuel => Info.isPVP && !m_winFlag;

    /// <summary>A tutorial's page is still talking.</summary>
    static bool TutorialHolds => Tutorial.GetProgress() != null && TutorialADV.s_nextScript == null;

    static bool TutorialSkips(string word) => Tutorial.GetProgress()?.m_option.Contains(word) == true;

    void QuestResultSetup()
    {
        if (Info.isPVP)
            Clock.Scale = m_timeScaleDefault;
        m_questResult = m_stageResult;
        Enter(ProcPhase.QuestResult_Send, QuestResultUpdate);
        Report(_SendQuestResult());
    }

    /// <summary>
    /// The limits are inclusive and rise in enum order. QuestResult_GetCP_Wait, for one, lies after
    /// QuestResult_AdvWait and before QuestResult_GetMedal_Wait, so it goes to StepResultPanels;
    /// whatever comes later goes to StepFarewell.
    /// </summary>
    void QuestResultUpdate()
    {
        if (m_procPhase <= ProcPhase.QuestResult_Telop2)
            StepToResultScreen();
        else if (m_procPhase <= ProcPhase.QuestResult_AdvWait)
            StepResultScripts();
        else if (m_procPhase <= ProcPhase.QuestResult_GetMedal_Wait)
            StepResultPanels();
        else
            StepFarewell();
    }

    void StepToResultScreen()
    {
        switch (m_procPhase)
        {
            // Must stand before the next case, whose condition also holds without an answer. The
            // battle is then left at once, with no result screen.
            case ProcPhase.QuestResult_Send when m_send_battlewin_end && m_battlewinJson == null:
                _StopRecording(false);
                m_questResult = Result.Error;
                _ExitBattle();
                break;
            case ProcPhase.QuestResult_Send when m_send_battlewin_end:
                _DestroyPlayers_WithoutModel(true);
                _DestroyEnemies_WithoutModel(true);
                Info.UnloadVoiceAll();
                Cheer();
                EnterAfter(0.15f, ProcPhase.QuestResult_DestroyObjects);
                break;
            case ProcPhase.QuestResult_DestroyObjects when CountDownSeconds():
                if (m_stageResult == Result.Timeup)
                    foreach (var unit in m_enemy.Where(unit => !unit.IsDead()))
                        unit.TimeoutRetreat();
                EnterAfter(1, ProcPhase.QuestResult_WaitDestroyObjects);
                break;
            case ProcPhase.QuestResult_WaitDestroyObjects when CountDownSeconds():
                VOXEMan.PlayBGM(IsLostDuel ? BGM_LOSE : BGM_RESULT);
                // ClearTelop is the lower bound for the quest's own caption number: a smaller
                // clearTelop is raised to it, a larger one is used as it stands.
                Hud.StartQuestFinishTelop(IsLostDuel ? LoseTelop : Math.Max(ClearTelop, Info.questInfo!.clearTelop));
                EnterAfter(1, ProcPhase.QuestResult_LoadResult);
                break;
            case ProcPhase.QuestResult_LoadResult when CountDownSeconds():
                Cheer(); // once more: the caption is about to clear the view
                Scenes.LoadAdditive(BattleResultCtrl.Scene);
                Enter(ProcPhase.QuestResult_TelopWait);
                break;
            // The scene loaded in the phase before may not be there yet, so its root object is
            // looked up on each call until it is found together with its BattleResultCtrl.
            case ProcPhase.QuestResult_TelopWait when SceneObject.Find(BattleResultCtrl.RootName)?.Get<BattleResultCtrl>() is { } screen:
                InitResultScreen(screen, Info.questInfo!);
                Enter(ProcPhase.QuestResult_Telop);
                break;
            case ProcPhase.QuestResult_Telop when m_resultCtrl.m_LoadCardEnd && Hud.GetQuestFinishTelopResult():
                m_resultCtrl.StageClearTelopOn(true);
                EnterAfter(1, ProcPhase.QuestResult_Telop2);
                break;
            case ProcPhase.QuestResult_Telop2 when CountDownSeconds():
                Enter(Info.isPVP || Info.isRaid ? ProcPhase.QuestResult_AdvFirstStart : ProcPhase.QuestResult_EventPoint);
                break;
        }
    }

    /// <summary>All winners who are still on their feet. A relay that was given up has none.</summary>
    void Cheer()
    {
        if (!m_winFlag && !Info.isPVP)
            return;
        foreach (var unit in GetAlives(!IsLostDuel) ?? [])
            unit.Cheer();
    }

    void InitResultScreen(BattleResultCtrl screen, QuestInfo quest)
    {
        m_resultCtrl = screen;
        // A win counts as cleared only once no raid HP is left: with m_winFlag set and m_raidHP at
        // 500, m_isCleared is false.
        screen.Init(new BattleResultCtrl.InitParam
        {
            m_battlewinJson = m_battlewinJson,
            m_screenTap = Hud.m_screenTap,
            m_isCleared = m_winFlag && m_raidHP <= 0,
            m_isDuel = Info.isPVP,
            m_eventBasePointName = quest.eventBasePointName,
            m_eventSubTotalName = quest.eventSubTotalName,
            m_eventOtherTotalName = quest.eventOtherTotalName,
            m_eventItemId = Info.eventPointId,
            m_otherItemId = Info.otherPointId,
            m_eventTargetCount = m_killCount,
        });
    }

    void StepResultScripts()
    {
        switch (m_procPhase)
        {
            case ProcPhase.QuestResult_AdvFirstStart:
                // The waiting phase is entered first, since a callback that came at once would
                // otherwise have its phase overwritten by this one.
                Enter(ProcPhase.QuestResult_AdvFirstWait);
                AdvResultFirst(_ => Enter(ProcPhase.QuestResult_EventPoint));
                break;
            case ProcPhase.QuestResult_EventPoint:
                Enter(ProcPhase.QuestResult_EventPoint_Wait);
                m_resultCtrl.StartTask(m_resultCtrl.UpdateEventPoint());
                break;
            case ProcPhase.QuestResult_EventPoint_Wait when m_resultCtrl.GetEventPointResult() != 0:
                Enter(ProcPhase.QuestResult_AdvStart);
                break;
            case ProcPhase.QuestResult_AdvStart when Info.isTutorial:
                Enter(ProcPhase.QuestResult_AdvWait);
                m_adv.SetResultData(m_battlewinJson!);
                TutorialADV.ChangeTag(TutorialADV.s_nextScript);
                break;
            case ProcPhase.QuestResult_AdvStart:
                Enter(ProcPhase.QuestResult_AdvWait);
                AdvResult(m_winFlag);
                break;
            case ProcPhase.QuestResult_AdvWait when Tutorial.GetProgress() == null ? m_advResult : !TutorialHolds:
                // NoResult leaves out the four panels and the friend request together and goes
                // straight to saving the tutorial.
                Enter(TutorialSkips("NoResult") ? ProcPhase.QuestResult_TutorialSave : ProcPhase.QuestResult_Reward);
                break;
        }
    }

    void StepResultPanels()
    {
        // Finds the step that the phase belongs to: for QuestResult_GetCard_Wait the last start
        // not beyond it is QuestResult_GetCard. The table must therefore stay in enum order. A
        // match is certain, because QuestResultUpdate sends nothing before QuestResult_Reward
        // here.
        var step = ResultSteps.Last(candidate => candidate.Start <= m_procPhase);
        if (m_procPhase == step.Wait)
        {
            if (step.EndFlag(m_resultCtrl) != 0)
                Enter(step.Next);
            return;
        }
        if (TutorialHolds)
            return;
        if (TutorialSkips(step.SkipWord))
        {
            Enter(step.Next);
            return;
        }
        Enter(step.Wait);
        m_resultCtrl.StartTask(step.Run(m_resultCtrl));
    }

    void StepFarewell()
    {
        switch (m_procPhase)
        {
            case ProcPhase.QuestResult_ReqFriend:
                OfferFriendRequest();
                break;
            // The sign decides: positive sends the request, negative goes on without it, and zero
            // keeps waiting.
            case ProcPhase.QuestResult_ReqFriend_Wait when m_resultCtrl.GetSupportResult() > 0:
                // Cleared before the task starts, or a value left from earlier would end the wait
                // at once.
                m_send_reqfriend_end = false;
                Enter(ProcPhase.QuestResult_ReqFriend_Send);
                StartTask(_SendFriendRequest());
                break;
            case ProcPhase.QuestResult_ReqFriend_Wait when m_resultCtrl.GetSupportResult() < 0:
                Enter(Info.isTutorial ? ProcPhase.QuestResult_TutorialSave : ProcPhase.QuestResult_CharacterOut);
                break;
            case ProcPhase.QuestResult_ReqFriend_Send when m_send_reqfriend_end:
                Enter(ProcPhase.QuestResult_CharacterOut);
                break;
            case ProcPhase.QuestResult_TutorialSave:
                Enter(ProcPhase.QuestResult_TutorialSave_Wait);
                Tutorial.SaveAndCheckNext(() => m_tutorialSaveEnd = true);
                break;
            case ProcPhase.QuestResult_TutorialSave_Wait when m_tutorialSaveEnd:
                // Progress is read again after the save: if a tutorial is still under way, its
                // scene becomes the one to return to, before _ExitBattle runs.
                if (Tutorial.GetProgress() is { } next)
                    Info.SetBackToScene(false, next.m_scene, "");
                Enter(ProcPhase.QuestResult_CharacterOut);
                break;
            case ProcPhase.QuestResult_CharacterOut:
                foreach (var unit in m_player)
                    unit.WaveMoveOut();
                m_resultCtrl.StageClearTelopOn(false);
                // The fade lasts as long as the phases that follow: with a flyer on either side
                // 3.75 seconds, of which 3 are counted in QuestResult_CharacterOut_Wait and 0.75
                // in QuestResult_End; otherwise 1.95, from 1.2 and 0.75.
                float leaving = EitherSideMovesBy(BattleInfo2.MoveInOutType.Fly) ? 3 : 1.2f;
                // Runners are out of view after a third of a second: the picture closes behind them, or an empty place would stand there.
                Loader.FadeOut(leaving + EmptySeconds);
                EnterAfter(leaving, ProcPhase.QuestResult_CharacterOut_Wait);
                break;
            case ProcPhase.QuestResult_CharacterOut_Wait when CountDownSeconds():
                Enter(ProcPhase.QuestResult_Out);
                break;
            case ProcPhase.QuestResult_Out:
                EnterAfter(EmptySeconds, ProcPhase.QuestResult_End);
                break;
            case ProcPhase.QuestResult_End when CountDownSeconds():
                _ExitBattle();
                break;
        }
    }

    /// <summary>
    /// Decides whether the player is asked at all: not after an exploration, and not when the
    /// tutorial says NoReqFriend. While a tutorial still holds, the phase is unchanged and the
    /// method runs again on the next call, _StopRecording included.
    /// </summary>
    void OfferFriendRequest()
    {
        _StopRecording(true);
        if (Info.isExplore)
            Enter(ProcPhase.QuestResult_CharacterOut);
        else if (TutorialHolds)
            return;
        else if (TutorialSkips("NoReqFriend"))
            Enter(ProcPhase.QuestResult_TutorialSave);
        else
        {
            Enter(ProcPhase.QuestResult_ReqFriend_Wait);
            m_resultCtrl.StartTask(m_resultCtrl.UpdateSupport());
        }
    }
}
