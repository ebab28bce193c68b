/*
 * Settles what follows when a wave is over. StageResultSetup runs once per outcome: it stops
 * input, keeps the deck's values, counts the kills where the outcome calls for it, and enters a
 * relay, the quest result or a phase of StageResultProc. That method is then polled and moves on
 * when a countdown, an answer or a report is through. A won wave with others to come leads through
 * NextStageSetup and StageDestroyUpdate to LoadStart. The kill lists and kept values outlive the
 * wave, for the next deck, the win record and the progress record.
 */
using static GlassTide.EndPoints.battlewin_arg;

namespace GlassTide;

// The end of a wave: what follows it, the kills that count, and what a deck keeps while another has its turn.
public partial class BattleCtrl2
{
    /// <summary>Arguments of <see cref="BattleUI2.StartQuestFinishTelop"/>.</summary>
    const int LoseTelop = -1, ClearTelop = 0;

    /// <summary>An entry for each enemy killed in the waves that are over.</summary>
    public readonly List<string> m_killEnemies = [];

    /// <summary>The enemies whose last hit had the better element, each once.</summary>
    public readonly List<string> m_advKillEnemies = [];

    /// <summary>
    /// Grows only in KeepKillEnemies, or is set from the progress record, so it covers finished
    /// waves and not the one being fought.
    /// </summary>
    [NotAuthored] public int m_overkillCount;

    /// <summary>By member key, in the order in which they were first kept.</summary>
    readonly OrderedDictionary<string, CharaHP> m_charaHPs = [];

    /// <summary>By position: the next deck takes over the active time and the lasting skills of whoever stood there.</summary>
    readonly Dictionary<int, float> m_posATs = [];

    readonly Dictionary<int, List<CharCtrl2.AppliedSkill>> m_posSkills = [], m_posSkillsForSpecial = [];

    /// <summary>Frames between the end of a wave and the loading of the next.</summary>
    int m_waitDestroyStage;

    /// <summary>
    /// A class, so that RecoverKeptCharaHPs can change the entries in place while it goes through
    /// the dictionary.
    /// </summary>
    public class CharaHP
    {
        public int m_hp, m_hpmax;
    }

    /// <summary>
    /// The same id that MakeWinRecord lists as alive, so the kept keys can go into the report
    /// unchanged.
    /// </summary>
    public static string GetKeyForKeepCharaHP(CharCtrl2 cc) => cc.GetMemberId();

    /// <summary>-1 when none is kept.</summary>
    public int GetKeptCharaHP(string key) => m_charaHPs.GetValueOrDefault(key)?.m_hp ?? -1;

    public int GetKeptCharaHP(CharCtrl2 cc) => GetKeptCharaHP(GetKeyForKeepCharaHP(cc));

    /// <summary>-1 when none is kept.</summary>
    public float GetKeptPosAT(int pos) => m_posATs.GetValueOrDefault(pos, -1);

    /// <summary>
    /// Null when none is kept. The kept list itself is handed out, so a caller who changes it
    /// changes what is kept.
    /// </summary>
    public List<CharCtrl2.AppliedSkill>? GetKeptPosSkill(int pos) => m_posSkills.GetValueOrDefault(pos);

    public List<CharCtrl2.AppliedSkill>? GetKeptPosSkillForSpecial(int pos) => m_posSkillsForSpecial.GetValueOrDefault(pos);

    public void KeepPosAT(int pos, float at) => m_posATs[pos] = at;

    /// <summary>
    /// A key kept before gets new values but holds its place in the order.
    /// </summary>
    public void KeepCharaHP(string key, int hp, int hpmax) => m_charaHPs[key] = new() { m_hp = hp, m_hpmax = hpmax };

    /// <summary>Keeps copies; a list that is null leaves what was kept.</summary>
    public void KeepPosSkill(int pos, IEnumerable<CharCtrl2.AppliedSkill>? skill, IEnumerable<CharCtrl2.AppliedSkill>? special)
    {
        if (skill != null)
            m_posSkills[pos] = [.. skill.Select(Copy)];
        if (special != null)
            m_posSkillsForSpecial[pos] = [.. special.Select(Copy)];

        // Copies just these three fields; a field added to AppliedSkill reaches the next deck only
        // if it is added here as well.
        static CharCtrl2.AppliedSkill Copy(CharCtrl2.AppliedSkill applied) =>
            new() { m_param = applied.m_param, m_skillLv = applied.m_skillLv, m_keep = applied.m_keep };
    }

    public void AddAdvKillEnemies(string enemyId)
    {
        if (!m_advKillEnemies.Contains(enemyId))
            m_advKillEnemies.Add(enemyId);
    }

    /// <summary>
    /// One Remove is enough, as AddAdvKillEnemies enters an id only once. An id that is not in the
    /// list changes nothing.
    /// </summary>
    public void DelAdvKillEnemies(string enemyId) => m_advKillEnemies.Remove(enemyId);

    /// <summary>The fight has ended with <see cref="m_stageResult"/>.</summary>
    void StageResultSetup()
    {
        m_touchCtrl.On(false);
        m_touchCtrl.ClearLinkRoot(null);
        // The values are taken before _TermStage ends the units and before NextStageSetup destroys
        // the deck.
        if (IsMultiDeck)
            KeepDeck();
        // The pattern binds before the &&, so this reads: Win or ForceWin, and the last wave, and
        // a relay. Such a win goes to the relay without passing through the quest result below.
        if (m_stageResult is Result.Win or Result.ForceWin && Info.IsLastStage() && Info.isRelay)
        {
            KeepKillEnemies();
            Enter(ProcPhase.Relay_Start, RelayCheckProc);
            return;
        }
        ShowNormalUI(false, false);
        switch (m_stageResult)
        {
            case Result.Giveup:
                _TermStage(TermStageType.Giveup);
                EnterAfter(0.5f, ProcPhase.StageResult_Giveup_SendResult, StageResultProc);
                // Giving up in PVP sends the full record, with GaveUp as its result; elsewhere
                // only the short lose log goes out. Either way the phase just entered waits for
                // the flag.
                Report(Info.isPVP ? _SendQuestResult() : _SendLoseLog(GaveUp));
                break;
            // Has to stand before the plain Lose case, which is thereby left with PVP alone. No
            // kills are counted here, as the player may still choose to continue.
            case Result.Lose when !Info.isPVP:
                _TermStage(TermStageType.Lose);
                Hud.StartQuestFinishTelop(LoseTelop);
                VOXEMan.PlayBGM(BGM_LOSE);
                Enter(ProcPhase.StageResult_Lose, StageResultProc);
                break;
            case Result.Lose:
            case Result.Timeup:
                KeepKillEnemies();
                // Running out of time counts as a win outside PVP, and in PVP only if
                // CompareTeamHP says so. A PVP defeat arrives here as Lose and gives false.
                m_winFlag = m_stageResult == Result.Timeup && (!Info.isPVP || CompareTeamHP());
                QuestResultSetup();
                break;
            case Result.Win when !Info.IsLastStage():
                KeepKillEnemies();
                EnterAfter(1, IsMultiDeck ? ProcPhase.StageResult_Win_MultiDeck : ProcPhase.StageResult_Win, StageResultProc);
                break;
            // Takes a Win in the last wave, but also a ForceWin in any wave, which thus ends the
            // quest even if waves remain.
            default:
                KeepKillEnemies();
                m_winFlag = true;
                // Relies on GetAlives giving null, not an empty list, when nobody is left
                // standing.
                GetAlives(true)?[0].PlayVoice("Victory");
                EscapeRemainedEnemies();
                BreakRaidHPGauge();
                QuestResultSetup();
                break;
        }
    }

    void KeepDeck()
    {
        // The fallen are kept too, with their HP of 0. That differs from the -1 for a member never
        // kept, and MakeWinRecord leaves them out of its survivors.
        foreach (var unit in m_player)
        {
            KeepPosAT(unit.posNo, unit.m_activeTime);
            KeepCharaHP(GetKeyForKeepCharaHP(unit), unit.hp, unit.hpmax);
            KeepPosSkill(unit.posNo, unit.m_appliedSkills, unit.m_appliedSkillsForSpecial);
        }
    }

    /// <summary>
    /// To be called once per wave, as every call appends: two dead enemies with the same id give
    /// two entries, and a second call would give four.
    /// </summary>
    void KeepKillEnemies()
    {
        foreach (var unit in m_enemy.Where(unit => unit.IsDeadForResult()))
        {
            m_killEnemies.Add(unit.enemyId);
            if (unit.overkilled)
                m_overkillCount++;
        }
    }

    /// <summary>
    /// Raises the fallen as well: a kept HP of 0 becomes the maximum, and the member counts as
    /// alive again.
    /// </summary>
    void RecoverKeptCharaHPs()
    {
        foreach (var kept in m_charaHPs.Values)
            kept.m_hp = kept.m_hpmax;
    }

    void ClearKeptPosATs() => m_posATs.Clear();

    void ClearKeptPosSkills()
    {
        m_posSkills.Clear();
        m_posSkillsForSpecial.Clear();
    }

    void StageResultProc()
    {
        switch (m_procPhase)
        {
            // Stands first so that closing the window wins over the separate cases of these
            // phases, which would wait for a telop, a countdown or an answer.
            case ProcPhase.StageResult_Lose or ProcPhase.StageResult_RetrySelect or ProcPhase.StageResult_RetrySelect_Wait when World.HasQuit:
                // Whoever closes the window instead of answering the offer to continue has declined it.
                m_selectRetry = false;
                FollowContinueAnswer();
                break;
            case ProcPhase.StageResult_Win_MultiDeck:
                foreach (var unit in m_player)
                    unit.WarpIn();
                // The phase is left in the same step, so WarpIn is called once for each unit.
                EnterAfter(1.2f, ProcPhase.StageResult_Win);
                break;
            case ProcPhase.StageResult_Win when CountDownSeconds():
                NextStageSetup();
                break;
            case ProcPhase.StageResult_Lose when Hud.GetQuestFinishTelopResult():
                EnterAfter(0.5f, ProcPhase.StageResult_RetrySelect);
                break;
            case ProcPhase.StageResult_RetrySelect when CountDownSeconds():
                // The phase changes before the offer is opened, so that it is opened only once;
                // the next case then polls m_advRetry.
                Enter(ProcPhase.StageResult_RetrySelect_Wait);
                AdvRetry();
                break;
            case ProcPhase.StageResult_RetrySelect_Wait when m_advRetry:
                FollowContinueAnswer();
                break;
            case ProcPhase.StageResult_RetryWait when CountDownSeconds():
                Enter(ProcPhase.Retry_Wait, RetryStageUpdate);
                StartTask(RetryStageSetup());
                break;
            // Report raises the flag after a failure too, so a service that does not answer well
            // cannot hold the player here.
            case ProcPhase.StageResult_Lose_SendResult when m_send_battlewin_end:
                Enter(ProcPhase.StageResult_Gameover);
                break;
            case ProcPhase.StageResult_Giveup_SendResult when m_send_battlewin_end:
                Enter(ProcPhase.StageResult_Giveup);
                break;
            case ProcPhase.StageResult_Gameover or ProcPhase.StageResult_Giveup when CountDownSeconds():
                _StopRecording(true);
                // Set before _ExitBattle, so the result is in place when the battle is left.
                m_questResult = Result.Lose;
                _ExitBattle();
                break;
        }
    }

    void NextStageSetup()
    {
        // Comes first, because UpdateDeck below must get the id of the new wave.
        Info.NextStage();
        m_adv.UpdateDeck(Info.GetCurrentStageId(), IsMultiDeck);
        // The units have to be told of the end while they still exist; the destroying follows.
        _TermStage(TermStageType.NextStage);
        // A single deck goes on into the next wave. With several, KeepDeck has already saved what
        // the next deck takes over.
        if (IsMultiDeck)
            _DestroyPlayers(true);
        _DestroyEnemies(true);
        m_stageResult = Result.None;
        m_retryStage = false;
        m_waitDestroyStage = 3;
        Enter(ProcPhase.None, StageDestroyUpdate);
        if (IsMultiDeck)
        {
            CModelHolder.s_inst!.ReduceSD();
            Loader.LoadingGUIOn(false);
            m_loadingDisp = LoadingDispType.Screen;
        }
        else
            ShowLoadingIcon();
    }

    void ShowLoadingIcon()
    {
        Loader.LoadingIconOn();
        m_loadingDisp = LoadingDispType.Icon;
    }

    void StageDestroyUpdate()
    {
        // Counted down before the test: from 3 it goes to 2, 1 and 0, so loading starts in the
        // third run.
        if (--m_waitDestroyStage <= 0)
            LoadStart();
    }

    void _TermStage(TermStageType type)
    {
        foreach (var unit in Fighters)
            unit.TermStage();
        m_battleMain.term(type);
    }
}
