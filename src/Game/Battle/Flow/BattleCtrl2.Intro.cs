/*
 * Brings both sides onto the field at the start of a wave and steps through the phases that lead
 * to the fight. IntroSetup prepares picture, music and fighters, then starts a countdown with
 * IntroProc as the handler. IntroProc moves on by m_procPhase, waiting for a countdown, the
 * caption or the script, and finally hands over to m_battleMain.Proc. OpensField, and with it
 * b_load1st, decides how the players appear, so b_load1st may be cleared only after BattleSetup
 * has read it.
 */
namespace GlassTide;

// The intro of a wave: walking in, the caption, passive statuses and the skills between waves. Then the fight takes over.
public partial class BattleCtrl2
{
    public const string BGM_MAIN = BGM_DIR + "battle", BGM_BOSS = BGM_DIR + "battle_boss", BGM_LAST_BOSS = BGM_DIR + "battle_boss_last";
    public const string BGM_TRAINING = BGM_DIR + "battle_old", BGM_LOSE = BGM_DIR + "battle_lose", BGM_RESULT = BGM_DIR + "battle_win_result";

    const int BossMusicFadeMs = 1000;
    const float FastestDuel = 100, PassiveSeconds = 1.25f;

    /// <summary>The tune to come back to after a continue.</summary>
    string m_mainBgm = "";

    /// <summary>The players come onto the field anew, behind a fade.</summary>
    bool OpensField => b_load1st || m_retryStage;

    /// <summary>Plays a tune and remembers it; an empty name plays the remembered one again.</summary>
    public void PlayMainBGM(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            m_mainBgm = name;
        VOXEMan.PlayBGM(m_mainBgm);
    }

    /// <summary>
    /// Only the fighters' displays obey bDirect; the user panel gets just the visibility.
    /// </summary>
    public void ShowNormalUI(bool show, bool bDirect)
    {
        _ShowCharaUI(show, bDirect);
        Hud.ShowUserPanel(show);
    }

    /// <summary>
    /// The quest's own tune wins even in training. PlayMainBGM remembers the choice, so an empty
    /// name brings it back later.
    /// </summary>
    void PlayBGM() => PlayMainBGM(m_mainBgmEx != "" ? m_mainBgmEx : Info.isTraining ? BGM_TRAINING : BGM_MAIN);

    void IntroSetup()
    {
        Uncover();
        m_battleMain.ResetSpGaugeStatus(true, false);
        m_battleMain.ResetSpGaugeStatus(false, false);
        BringInFighters();
        // A retried boss wave takes neither branch, so whatever plays then goes on.
        if (!IsBossStage())
            PlayBGM();
        else if (!m_retryStage)
            VOXEMan.StopBGM(BossMusicFadeMs); // the boss's caption starts its tune
        // Decks that take turns bring other players on later waves, so the page is told anew who
        // stands; the flag is true for the living.
        if (IsMultiDeck && !b_load1st)
            foreach (var unit in Fighters)
                AdvSendDead(unit.posId, !unit.IsDead());
        InitSubIcon(m_player, true);
        InitSubIcon(m_enemy, false);
        m_battleMain.FullAssistSpGauge(true);
        m_battleMain.FullAssistSpGauge(false);
        EnterAfter(WalkInSeconds(), ProcPhase.Intro_StartWait, IntroProc);
    }

    /// <summary>
    /// A retry takes the loading screen off whatever m_loadingDisp says. The field is reset at the
    /// end so that the next wave does not remove a display it never showed.
    /// </summary>
    void Uncover()
    {
        if (OpensField)
            Loader.FadeIn(FadeSeconds);
        if (m_loadingDisp == LoadingDispType.Screen || m_retryStage)
            Loader.LoadingGUIOff(true);
        else if (m_loadingDisp == LoadingDispType.Icon)
            Loader.LoadingIconOff();
        m_loadingDisp = LoadingDispType.None;
    }

    void BringInFighters()
    {
        var start = m_retryStage ? CharCtrl2.StartType.Retry : CharCtrl2.StartType.Normal;
        bool anyWalks = false;
        foreach (var unit in m_player)
        {
            // The order of the tests matters: the dead never move in, not even when the field
            // opens. Players who stay from the last wave match no branch and only get StartStage.
            if (unit.IsDead())
                unit.Vanish();
            else if (OpensField)
                MoveIn(unit);
            else if (IsMultiDeck)
            {
                unit.reposition();
                unit.Disp(false);
                unit.WarpOut(true);
            }
            unit.StartStage(Info.stageIndex, start);
        }
        foreach (var unit in m_enemy)
            unit.StartStage(Info.stageIndex, start);
        // After a continue the enemies stand where they stood.
        foreach (var unit in m_retryStage ? [] : m_enemy)
        {
            // Enemies of a resumed battle are put in place without moving in, so they add nothing
            // to the footsteps.
            if (ResumedProgress != null)
                unit.SetPosForCR();
            else
                MoveIn(unit);
        }
        if (anyWalks)
            VOXEMan.Play("bt_ashioto");

        void MoveIn(CharCtrl2 unit)
        {
            unit.WaveMoveIn();
            // One walker is enough for the sound, which plays once for both sides together; those
            // who warp, fly or levitate make no steps.
            anyWalks |= !unit.IsMoveTypeWarp && !unit.IsMoveTypeFly() && !unit.IsMoveTypeLevitate();
        }
    }

    /// <summary>
    /// The first match counts, not the longest time: if one side levitates and the other flies, the
    /// wait is 2.5 seconds, not 3. Warping is asked of the living fighters, the other two ways of
    /// the event's setting for each side.
    /// </summary>
    float WalkInSeconds() =>
        EitherSideMovesBy(BattleInfo2.MoveInOutType.Levitate) ? 2.5f
        : EitherSideMovesBy(BattleInfo2.MoveInOutType.Fly) ? 3
        : IsWarpTypeCharaExist() ? 1.5f
        : 1;

    static bool EitherSideMovesBy(BattleInfo2.MoveInOutType way) => Info.GetEventMoveInOutType(true) == way || Info.GetEventMoveInOutType(false) == way;

    bool IsWarpTypeCharaExist() => Fighters.Any(unit => !unit.IsDead() && unit.IsMoveTypeWarp);

    /// <summary>A side in which nobody has an assist that uses SP needs no gauge for it.</summary>
    static void InitSubIcon(CharCtrl2[] charas, bool playerSide)
    {
        // A fighter without a display or an assist counts as having no such gauge, and so does an
        // empty side. The gauge is only switched off here, never on.
        if (!charas.Any(unit => unit.m_ui && unit.m_ui.m_assist && unit.m_ui.m_assist.m_gauge.Any(gauge => gauge.m_sp)))
            Hud.AssistSpGaugeSwitch(playerSide, false);
    }

    void IntroProc()
    {
        // While the condition of the current phase is false, no case matches and the call does
        // nothing; the next call asks again.
        switch (m_procPhase)
        {
            case ProcPhase.Intro_StartWait when CountDownSeconds():
                ReplayVideo.Resume();
                foreach (var unit in Fighters.Where(unit => unit.m_captain_mark))
                    unit.m_captain_mark!.Active = true;
                // Without a caption the phase Intro_QuestStart is skipped. With one, the HUD stays
                // back until the caption reports its end.
                if (HasStartTelop)
                {
                    Enter(ProcPhase.Intro_QuestStart);
                    Hud.StartQuestStartTelop(m_bossBgmEx);
                }
                else
                    ShowHudForFight();
                break;
            case ProcPhase.Intro_QuestStart when Hud.GetQuestStartTelopResult():
                ShowHudForFight();
                Hud.UnloadQuestStartTelop();
                break;
            case ProcPhase.Intro_PassiveWait when CountDownSeconds():
                // The pause gives time to see the changes. If no status changed, the countdown is
                // 0 and the intro goes on without it.
                EnterAfter(PassiveStatusSetup() ? PassiveSeconds : 0, ProcPhase.Intro_SkillStart);
                break;
            case ProcPhase.Intro_SkillStart when CountDownSeconds():
                Enter(ProcPhase.Intro_SkillWait);
                StartIntervalScript();
                break;
            // The tutorial is done here once a next script is named, other battles once m_advSkill
            // is set.
            case ProcPhase.Intro_SkillWait when Info.isTutorial ? TutorialADV.s_nextScript != null : m_advSkill:
                Hud.TermWaveTelop();
                EnterAfter(0.5f, ProcPhase.Intro_End);
                break;
            case ProcPhase.Intro_End when CountDownSeconds():
                // Values outside the range leave the clock alone: 100 is applied, while 0, which
                // would stop time, and 150 are ignored.
                if (Info.isPVP && m_timeScale is > 0 and <= FastestDuel)
                    Clock.Scale = m_timeScale;
                BattleSetup();
                Enter(ProcPhase.Intro_BattleSetupWait);
                break;
            case ProcPhase.Intro_BattleSetupWait:
                if (Info.isTutorial)
                    TutorialADV.ChangeTag(TutorialADV.s_nextScript);
                // From now on OpensField is false except on a retry, and the next wave loads only
                // enemies unless the decks take turns.
                b_load1st = false;
                Enter(ProcPhase.Battle, m_battleMain.Proc);
                break;
        }
    }

    void ShowHudForFight()
    {
        ShowNormalUI(true, false);
        EnterAfter(0.1f, ProcPhase.Intro_PassiveWait);
    }

    /// <summary>Applies the passive statuses of all who stand; true when that changed anything.</summary>
    bool PassiveStatusSetup()
    {
        var changed = CharCtrl2.PassiveStatusChanged.None;
        // A side with nobody standing may come as null and counts as empty. The flags are gathered
        // first so that each side's notice is shown once, however many of its fighters changed.
        foreach (var unit in (CharCtrl2[])[.. GetAlives(true) ?? [], .. GetAlives(false) ?? []])
            changed |= unit.PassiveSetStatus();
        if (changed.HasFlag(CharCtrl2.PassiveStatusChanged.Player))
            Hud.StatusChangeOn(true);
        if (changed.HasFlag(CharCtrl2.PassiveStatusChanged.Enemy))
            Hud.StatusChangeOn(false);
        return changed != CharCtrl2.PassiveStatusChanged.None;
    }

    void StartIntervalScript()
    {
        // With tutorial progress, a script already named goes before the one of the current step.
        if (Tutorial.GetProgress() is not { } step)
            AdvSkill();
        else if (TutorialADV.s_nextScript is { } next)
            TutorialADV.ChangeTag(next);
        else
            TutorialADV.Step(step.m_no);
    }

    void BattleSetup()
    {
        m_battleMain.setup(Info.stageIndex, m_retryStage);
        // Only the first start of a battle has the first living player speak; later waves and
        // retries begin without the voice.
        if (b_load1st && !m_retryStage)
        {
            _ShowCharaUI(true, false);
            GetAlives(true)?[0].PlayVoice("Start");
        }
        else
            ShowNormalUI(true, false);
        m_stageResult = Result.None;
        SetPauseKey(false, SetupPauseKey);
    }
}
