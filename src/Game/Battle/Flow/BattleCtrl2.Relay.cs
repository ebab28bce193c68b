/*
 * Steps a relay from one leg to the next through RelayCheckProc, one phase per call. Longer work
 * runs as a task while the phase is Relay_Wait, which no case handles, and the task or dialog
 * callback enters the phase that follows. The usual path restores the party's models, asks the
 * service for the stages that may follow, offers them in a dialog, then starts the chosen one,
 * clears the field and begins loading. No stage left, or retirement, leads through EndRelay to the
 * result phases. The marked stage in m_relayStage sets the price and the dialog.
 */
using System.Collections;

namespace GlassTide;

// A relay is a chain of stages in one scene. After each leg the service says which may follow, and the player pays BP to go on,
// recovers BP, or retires with what has dropped so far.
public partial class BattleCtrl2
{
    /// <summary>
    /// StatusNoStage is raised here, for a missing stage id or an answer without a usable quest.
    /// StatusEventOver comes from the service and makes a refused start end the relay instead of
    /// offering the stages again.
    /// </summary>
    const int StatusNoStage = 4008, StatusEventOver = 4080;

    /// <summary>How long a dialog stays behind the one that replaces it.</summary>
    const float RelayOverlapSeconds = 0.2f;

    RelayCheck? m_relaycheck;
    RelayCheck.RelayStageInfo m_relayStage = new();

    /// <summary>The open dialog, and the panel to choose among several stages.</summary>
    SceneObject? m_relayMenuPrefab, m_relayStagePrefab;

    /// <summary>The relay's own count of the player's BP.</summary>
    PlayerInfo m_relayPlayerInfo = new();

    /// <summary>The HUD's dialog templates, in their order.</summary>
    enum RelayDialog { Choice, ChoiceShortOfBP, Single, SingleShortOfBP }

    /// <summary>The answer to the relay check.</summary>
    public class RelayCheck
    {
        public RelayInfo next_relay = new();

        public class RelayInfo
        {
            public string relay_id = "";

            /// <summary>How many waves have been fought.</summary>
            public int wave;

            /// <summary>The stages that may follow; none when the relay is complete.</summary>
            public RelayStageInfo[] relay_stage_info = [];
        }

        public class RelayStageInfo
        {
            public string mst_stage_id = "", name = "";
            public int bp, is_last_wave;
        }
    }

    /// <summary>The battle stands between two legs of a relay.</summary>
    public bool IsAtRelayPoint => m_procPhase >= ProcPhase.Relay_Start && m_procPhase <= ProcPhase.Relay_Wait;

    /// <summary>
    /// Empty before the first answer and when no relay is in it, so callers test the length alone.
    /// Relay_CheckSelect takes an empty list as a relay that is won.
    /// </summary>
    RelayCheck.RelayStageInfo[] OfferedStages => m_relaycheck?.next_relay?.relay_stage_info ?? [];

    /// <summary>The pause button between two legs: it shows what has dropped so far.</summary>
    public void RelayPauseOpen()
    {
        m_touchCtrl.On(false);
        Hud.StartRelayPauseDialog(false);
    }

    static void RelayPauseClose()
    {
        Hud.PauseDialogCancel();
        Hud.SetPauseButtonEnable(false);
    }

    void RelayCheckProc()
    {
        switch (m_procPhase)
        {
            case ProcPhase.Relay_Start:
                AwaitRelayTask(RelayReset());
                break;
            case ProcPhase.Relay_Check:
                AwaitRelayTask(RelayInterval());
                break;
            // Must come before the offer, which indexes the list and would fail on an empty one.
            case ProcPhase.Relay_CheckSelect when OfferedStages.Length == 0:
                EndRelay(isWon: true);
                break;
            case ProcPhase.Relay_CheckSelect:
                OfferNextStages();
                break;
            case ProcPhase.Relay_ActionSelect:
                // The panel goes first, so that the dialog's answer is taken for the stage that is
                // marked now. A change of stage replaces the dialog, and with it an answer to the
                // old price.
                FollowStagePanel();
                FollowRelayDialog();
                break;
            case ProcPhase.Relay_NextStage:
                m_relayPlayerInfo.m_bp -= m_relayStage.bp;
                CloseRelayDialogs();
                m_adv.DeleteEnemys();
                AwaitRelayTask(RelayNextStage(m_relayStage.mst_stage_id));
                break;
            case ProcPhase.Relay_NextStageInit:
                ClearFieldForNextLeg();
                AwaitRelayTask(RelayContinueInformationSave());
                break;
            case ProcPhase.Relay_NextStageMove:
                BeginLoading();
                break;
            case ProcPhase.Relay_Back:
                RelayRetireExe();
                break;
            case ProcPhase.Relay_Error:
                _StopRecording(false);
                m_questResult = Result.None;
                _ExitBattle();
                break;
        }
    }

    /// <summary>The waiting phase comes first: a task that ends in its first step sets the next one.</summary>
    void AwaitRelayTask(IEnumerator task)
    {
        Enter(ProcPhase.Relay_Wait);
        StartTask(task);
    }

    IEnumerator RelayReset()
    {
        foreach (var unit in m_player)
        {
            unit.RelayStage();
            // The fallen take part in RelayStage but get no model restored; the living are
            // restored one after another, since each restoration is awaited.
            if (!unit.IsDead())
                yield return RestoreModel(unit, changeMagic: true, doReposition: true, ModelEffect.Back);
        }
        Enter(ProcPhase.Relay_Check);
    }

    IEnumerator RelayInterval()
    {
        var reply = new ServiceReply();
        yield return reply.Of(Service.relaycheck(Info.questInfo!.battle_id, [.. m_killEnemies], m_overkillCount));
        if (reply.Status != 0)
        {
            yield return ErrDlg.OpenSAErr(reply.Status);
            Enter(ProcPhase.Relay_Check);
            yield break;
        }
        m_relaycheck = JsonRecord.Read<RelayCheck>(Json.Parse(reply.Text) ?? new());
        Enter(ProcPhase.Relay_CheckSelect);
    }

    /// <summary>
    /// Runs again after a recovery of BP and after a refused start. The caption and the panel are
    /// therefore opened behind a check, while an open dialog is replaced to show the present BP.
    /// </summary>
    void OfferNextStages()
    {
        PlayBGM();
        Enter(ProcPhase.Relay_ActionSelect);
        Hud.SetPauseButtonEnable(true);
        int wave = m_relaycheck!.next_relay.wave;
        if (!Hud.GetWaveTelopResult())
            Hud.StartWaveTelop(wave, wave + 1, Info.questInfo!.waves);
        if (OfferedStages.Length > 1 && !m_relayStagePrefab)
            m_relayStagePrefab = Hud.BattleRelayStageOpen(OfferedStages);
        m_relayStage = MarkedStage();
        OpenRelayDialog();
    }

    RelayCheck.RelayStageInfo MarkedStage() => OfferedStages[m_relayStagePrefab ? m_relayStagePrefab.Get<BattleRelayStage>()!.selected : 0];

    /// <summary>Opens the dialog for the chosen stage. One that is open already is replaced without a movement.</summary>
    void OpenRelayDialog()
    {
        var mode = BattleRelayDlg.OpenMode.OpenIn;
        if (m_relayMenuPrefab)
        {
            Hud.BattleRelayPriority(m_relayMenuPrefab);
            m_relayMenuPrefab.Destroy(RelayOverlapSeconds);
            mode = BattleRelayDlg.OpenMode.OpenDisp;
        }
        bool isChoice = OfferedStages.Length > 1;
        // BP equal to the price is enough: 10 against 10 is not short. With two stages, 5 BP and a
        // price of 8 the dialog is ChoiceShortOfBP, passed to the HUD as 1.
        bool isShort = m_relayPlayerInfo.m_bp < m_relayStage.bp;
        var kind = isChoice ? isShort ? RelayDialog.ChoiceShortOfBP : RelayDialog.Choice : isShort ? RelayDialog.SingleShortOfBP : RelayDialog.Single;
        m_relayMenuPrefab = Hud.BattleRelayDialogOpen((int)kind, m_relayPlayerInfo.m_bp, m_relayPlayerInfo.m_max_bp, mode, isChoice ? 0 : m_relayStage.bp);
    }

    void CloseRelayDialogs()
    {
        Hud.BattleRelayDialogClose(m_relayMenuPrefab);
        Hud.BattleRelayStageClose(m_relayStagePrefab);
        // Forgotten at once, so that a later offer builds a new panel and a dialog that moves in.
        m_relayMenuPrefab = null;
        m_relayStagePrefab = null;
    }

    void FollowStagePanel()
    {
        // Compares references, so two stages with equal contents still count as a change. With a
        // single stage both sides are the same object and nothing happens.
        if (MarkedStage() == m_relayStage)
            return;
        m_relayStage = MarkedStage();
        OpenRelayDialog();
    }

    void FollowRelayDialog()
    {
        // Without an open dialog this is null and fits no case. Each case first leaves
        // Relay_ActionSelect, or the same answer would be acted on again at the next call.
        switch (m_relayMenuPrefab ? m_relayMenuPrefab.Get<BattleRelayDlg>()?.relayResult : null)
        {
            case BattleRelayDlg.Result.CONTINUE:
                Enter(ProcPhase.Relay_NextStage);
                RelayPauseClose();
                break;
            case BattleRelayDlg.Result.RETIRE:
                Enter(ProcPhase.Relay_Wait);
                RelayPauseClose();
                RelayRetireDialogOpen();
                break;
            case BattleRelayDlg.Result.BP_SELECT:
                Enter(ProcPhase.Relay_Wait);
                RelayPauseClose();
                RelayBPRecoverSeq.StartSeq(FollowRecovery, m_relayPlayerInfo, Info.questInfo!.battle_id);
                break;
        }
    }

    /// <param name="result">One of the results of <see cref="RelayBPRecoverSeq"/>.</param>
    void FollowRecovery(int result)
    {
        Hud.SetPauseButtonEnable(true);
        // The dialog still holds BP_SELECT, which would start the recovery again once
        // Relay_ActionSelect polls it.
        Hud.BattleRelayDialogReset(m_relayMenuPrefab);
        if (result == RelayBPRecoverSeq.Recovered)
            m_relayPlayerInfo.m_bp = JsonUtil.GetInt(ParamWatcher.playerInfo, "bp");
        // Recovered goes back through Relay_CheckSelect, because more BP may call for another kind
        // of dialog. Unlisted results return to the dialog that is open.
        Enter(result switch
        {
            RelayBPRecoverSeq.Recovered => ProcPhase.Relay_CheckSelect,
            RelayBPRecoverSeq.EventOver => ProcPhase.Relay_Back,
            RelayBPRecoverSeq.BattleUnknown => ProcPhase.Relay_Error,
            _ => ProcPhase.Relay_ActionSelect,
        });
    }

    void RelayRetireDialogOpen() => MsgDlg.Open("steeple_halt", button =>
    {
        if (button == 1)
            RelayRetireExe();
        else
            RelayRetireCancel();
    }, bgOpen: true);

    /// <summary>
    /// Reached from the player's confirmation and from Relay_Back, when the event is over. Both end
    /// as not won but still pass through the report and the result phases.
    /// </summary>
    void RelayRetireExe()
    {
        Hud.TermWaveTelop();
        CloseRelayDialogs();
        EndRelay(isWon: false);
    }

    void RelayRetireCancel()
    {
        Enter(ProcPhase.Relay_ActionSelect);
        Hud.BattleRelayDialogReset(m_relayMenuPrefab);
        Hud.SetPauseButtonEnable(true);
    }

    void EndRelay(bool isWon)
    {
        // Must be set before QuestResultSetup, whose phases read it. That call also replaces the
        // step routine, so RelayCheckProc does not run on.
        m_winFlag = isWon;
        ShowNormalUI(false, false);
        QuestResultSetup();
    }

    IEnumerator RelayNextStage(string next_mst_stage_id)
    {
        if (string.IsNullOrEmpty(next_mst_stage_id))
        {
            yield return ErrDlg.OpenSAErr(StatusNoStage);
            Enter(ProcPhase.Relay_Error);
            yield break;
        }
        var reply = new ServiceReply();
        yield return reply.Of(Service.event_battle(next_mst_stage_id, Info.supportUserId, Info.tokuseiSelectId, null, Info.deck));
        if (reply.Status != 0)
        {
            yield return ErrDlg.OpenSAErr(reply.Status);
            Enter(reply.Status == StatusEventOver ? ProcPhase.Relay_Back : ProcPhase.Relay_CheckSelect);
            yield break;
        }
        if (Json.Parse(reply.Text) is not { } start || QuestInfo.ReadJson(start) is not { } quest || !quest.IsAvailable())
        {
            yield return ErrDlg.OpenSAErr(StatusNoStage);
            Enter(ProcPhase.Relay_CheckSelect);
            yield break;
        }
        // The refusals above leave before this point, so ParamWatcher and Info still hold the
        // finished leg when the stages are offered again.
        yield return RelayCrashDataFlip(start, next_mst_stage_id);
        ParamWatcher.SetData(start);
        // Carries over from Info the settings of the finished leg, such as the deck, the supporter
        // and the scenes to return to; the stage id and the start data are new.
        Info.SetQuestIdFromChapter(new()
        {
            m_jsonObj = start, m_questId = next_mst_stage_id, m_questType = Info.questType,
            m_supportUserId = Info.supportUserId, m_tokuseiSelectId = Info.tokuseiSelectId, m_deckNo = Info.deck, m_exploreLevel = Info.exploreLevel,
            m_backToSceneName = Info.backToSceneName, m_backToSceneNameLose = Info.backToSceneNameLose, m_pvpTactics = Info.pvpNpcCmd(true),
        });
        Info.InitQuest(quest);
        m_adv.SetData(start.Copy());
        yield return Callback.Await(done => m_adv.StartRelayStageInit(_ => done()));
        Enter(ProcPhase.Relay_NextStageInit);
    }

    void ClearFieldForNextLeg()
    {
        ShowNormalUI(false, false);
        ShowLoadingIcon();
        m_overkillCount = 0;
        Info.stageIndex = 0;
        Info.InitStage();
        _TermStage(TermStageType.NextStage);
        _DestroyEnemies(true);
        m_stageResult = Result.None;
        m_retryStage = false;
    }

    IEnumerator RelayContinueInformationSave()
    {
        // Loading waits for the save: Relay_NextStageMove, which begins it, is entered once the
        // save is done.
        yield return ContinueInformationSave(false);
        Enter(ProcPhase.Relay_NextStageMove);
    }
}
