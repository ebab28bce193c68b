namespace GlassTide;

// The phases of a battle, its outcomes, and the small tools of the step routines.
public partial class BattleCtrl2
{
    public enum ProcPhase
    {
        None,
        Assets_Load, Assets_LoadEnd, Assets_Init, Assets_InitEnd,
        Standby_Wait, Standby_End, Standby_Finish,
        Intro_StartWait, Intro_QuestStart, Intro_SkillStart, Intro_SkillWait, Intro_PassiveWait, Intro_End, Intro_BattleSetupWait,
        Battle,
        StageResult_Win, StageResult_Win_MultiDeck,
        StageResult_Lose, StageResult_RetrySelect, StageResult_RetrySelect_Wait, StageResult_RetryWait,
        StageResult_Gameover, StageResult_Giveup, StageResult_Lose_SendResult, StageResult_Giveup_SendResult,
        QuestResult_Send, QuestResult_DestroyObjects, QuestResult_WaitDestroyObjects, QuestResult_LoadResult,
        QuestResult_Telop, QuestResult_TelopWait, QuestResult_Telop2,
        QuestResult_AdvFirstStart, QuestResult_AdvFirstWait,
        QuestResult_EventPoint, QuestResult_EventPoint_Wait,
        QuestResult_AdvStart, QuestResult_AdvWait,
        QuestResult_Reward, QuestResult_Reward_Wait,
        QuestResult_GetCP, QuestResult_GetCP_Wait,
        QuestResult_GetCard, QuestResult_GetCard_Wait,
        QuestResult_GetMedal, QuestResult_GetMedal_Wait,
        QuestResult_ReqFriend, QuestResult_ReqFriend_Wait, QuestResult_ReqFriend_Send,
        QuestResult_CharacterOut, QuestResult_CharacterOut_Wait, QuestResult_Out, QuestResult_End,
        QuestResult_TutorialSave, QuestResult_TutorialSave_Wait,
        Retry_Wait, Retry_Start, Retry_Dialog, Retry_End,
        Relay_Start, Relay_Check, Relay_CheckSelect, Relay_ActionSelect,
        Relay_NextStage, Relay_NextStageInit, Relay_NextStageMove, Relay_Back, Relay_Error, Relay_Wait,
    }

    public enum Result
    {
        None, Giveup, Lose, Win, Timeup,

        /// <summary>Won by a rule of the quest, with enemies still standing: a raid, a monolith, a captain.</summary>
        ForceWin,

        /// <summary>The report of the outcome brought no answer.</summary>
        Error,
    }

    public enum TermStageType { NextStage, Retry, Lose, Giveup }

    /// <summary>Why a special ended the fight.</summary>
    [Flags]
    public enum SpecialLastAttackType { None = 0, Dead = 1, Raid = 2, Monolith = 4, Captain = 8 }

    /// <summary>Which sign of loading is up, for the intro to take down.</summary>
    public enum LoadingDispType { None, Screen, Icon }

    /// <summary>What a phase waits for, unless that is the player or the clock: a hang then explains itself in the log.</summary>
    static string AwaitedIn(ProcPhase phase) => phase switch
    {
        ProcPhase.Assets_Load => "the battle page, models, skill presentations and voices",
        ProcPhase.Assets_Init => "the fighters' objects and the page's battle mode",
        ProcPhase.Standby_Wait => "the HUD",
        ProcPhase.Standby_Finish => "the enemies' transformed models",
        ProcPhase.Intro_QuestStart or ProcPhase.StageResult_Lose => "the end of the caption",
        ProcPhase.Intro_SkillWait when !Info.isTutorial => "the page's answer with the skills between waves",
        ProcPhase.QuestResult_TelopWait => $"the scene {BattleResultCtrl.Scene}",
        ProcPhase.QuestResult_Telop => "the pictures of the cards won, and the end of the caption",
        ProcPhase.Retry_Wait => "the fighters' own models",
        _ => "",
    };

    /// <param name="routine">Null keeps the current step routine.</param>
    void Enter(ProcPhase phase, ProcUpdate? routine = null)
    {
        m_procPhase = phase;
        procUpdate = routine ?? procUpdate;
        Log.Phase(this, phase, AwaitedIn(phase));
    }

    /// <summary>Enters a phase that acts after that many seconds.</summary>
    void EnterAfter(float seconds, ProcPhase phase, ProcUpdate? routine = null)
    {
        m_waitSec = seconds;
        Enter(phase, routine);
    }

    /// <summary>Enters a phase that acts after that many frames.</summary>
    void EnterAfterFrames(int frames, ProcPhase phase, ProcUpdate? routine = null)
    {
        m_wait = frames;
        Enter(phase, routine);
    }

    /// <summary>Counts this frame's time; true once the phase's seconds are used up.</summary>
    bool CountDownSeconds()
    {
        m_waitSec -= Clock.Delta;
        return m_waitSec <= 0;
    }

    /// <summary>Counts this frame; true once the phase's frames are used up.</summary>
    bool CountDownFrames() => --m_wait <= 0;
}
