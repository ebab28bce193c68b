/*
 * Reports the end of a battle to the game service and takes in its answer. Report runs a send
 * coroutine as a task and raises m_send_battlewin_end when it is over, which the SendResult phases
 * of StageResultProc poll. _SendQuestResult picks the tutorial's JSON or the end point for the
 * kind of battle, fed by MakeWinRecord, and TakeAnswer spreads the reply. MakeWinRecord only reads
 * state, so m_winFlag, m_stageResult and the kill lists must be final before it runs.
 */
using System.Collections;
using static GlassTide.EndPoints.battlewin_arg;

namespace GlassTide;

// What the game service hears of a battle's end.
public partial class BattleCtrl2
{
    /// <summary>The answer to the report of a win; null until it is there, and when it failed.</summary>
    public Json? m_battlewinJson;

    /// <summary>
    /// Each is raised when its exchange is over, whether it succeeded, failed or had nothing to
    /// send.
    /// </summary>
    bool m_send_battlewin_end, m_send_reqfriend_end;

    static EndPoints Service => EndPoints.s_inst!;

    /// <summary>
    /// A fight that is decided counts, also if the window closes before the last special has been shown, the fallen have faded and the
    /// outcome is reported.
    /// </summary>
    protected override bool IsFinishing => m_procPhase switch
    {
        ProcPhase.None => m_stageResult == Result.None && BattleIsUp(),
        ProcPhase.Battle => m_battleMain.IsBattleFinished(),
        ProcPhase.StageResult_Lose or ProcPhase.StageResult_RetrySelect or ProcPhase.StageResult_RetrySelect_Wait => true,
        _ => IsAtRelayPoint && m_procPhase != ProcPhase.Relay_ActionSelect,
    };

    /// <summary>The record of the battle as it stands.</summary>
    public EndPoints.battlewin_arg MakeWinRecord() => new()
    {
        battle_id = Info.questInfo?.battle_id ?? "",
        overkill = m_overkillCount,
        alive = IsMultiDeck
            ? [.. m_charaHPs.Where(kept => kept.Value.m_hp > 0).Select(kept => kept.Key)]
            : [.. m_player.Where(unit => !unit.IsDead()).Select(unit => unit.GetMemberId())],
        special_end = GetCharacterByPosId(m_specialLastAttackChara) != null,
        skill = [.. m_skillCharas.Where(id => !string.IsNullOrEmpty(id))],
        mvp = m_winFlag && !IsMultiDeck ? GetMvpChara()?.m_cid ?? "" : "",
        killenemies = [.. m_killEnemies],
        result = Info.isPVP && m_stageResult == Result.Giveup ? GaveUp
            : (Info.isPVP || Info.isRaid) && !m_winFlag ? Lost
            : Won,
        raid_hp = Info.isRaid ? Math.Max(0, Math.Min(m_raidHP, m_raidMaxHP)) : 0,
        hiscore = Info.isRaid || Info.isChallenge ? m_hiscore : 0,
        is_monolith_destroyed = is_monolith_destroyed,
        monolith_hp = Info.isMonolithCode ? m_player.Where(unit => unit.IsMonolith()).Sum(unit => unit.hp) : 0,
        limittime = Info.IsTimerMode() ? m_battleMain.m_timelimit : 0,
        damage = m_player.Sum(unit => unit.m_damageTotal),
        advantages = [.. m_advKillEnemies],
        cleartime = Info.isChallenge ? m_battleMain.m_timelimit : 0,
        resthp = Info.isChallenge ? PlayersHPPercent() : 0,
    };

    /// <summary>
    /// The whole side's HP as a percentage, cut down to an integer: 150 of 400 is 37.5 and gives
    /// 37. An empty side, or one whose maximum is 0, gives 0 and is never divided by.
    /// </summary>
    int PlayersHPPercent()
    {
        // Summed as double, because HP times 100 in int would overflow above 21,474,836.
        double full = m_player.Sum(unit => (double)unit.hpmax);
        return full > 0 ? (int)(m_player.Sum(unit => (double)unit.hp) * 100 / full) : 0;
    }

    /// <summary>Starts a report. The phase that waits for it goes on however it ends.</summary>
    void Report(IEnumerator send)
    {
        // Lowered before the task starts, so that a true left by an earlier report cannot let the
        // waiting phase pass at once.
        m_send_battlewin_end = false;
        StartTask(Run());

        // The wrapper raises the flag also when the inner coroutine leaves early by yield break,
        // so the senders need not touch it themselves.
        IEnumerator Run()
        {
            yield return send;
            m_send_battlewin_end = true;
        }
    }

    /// <summary>
    /// Without a battle id nothing is sent and m_battlewinJson stays as it was.
    /// </summary>
    IEnumerator _SendQuestResult()
    {
        if (Info.questInfo is not { battle_id.Length: > 0 })
            yield break;
        Json? answer = null;
        // A tutorial step brings its own answer, and no record goes to the service. With the
        // tutorial flag set but no progress, the normal report is made.
        if (Info.isTutorial && Tutorial.GetProgress() is { } step)
        {
            yield return Loader.DownloadJson(step.m_json2Path);
            answer = Loader.m_loadedJson;
        }
        else
        {
            var reply = new ServiceReply();
            // The record is made when the coroutine gets here, not when _SendQuestResult() is
            // called, so it shows the state of that moment.
            yield return reply.Of(WinOperation(MakeWinRecord()), isCount: false);
            if (reply.Status != 0)
            {
                // The flag of Report stays down until this dialog is closed, because the wrapper
                // waits for the whole coroutine.
                yield return TellReportFailed(reply.Status);
                yield break;
            }
            // The stored crash records go only after status 0; a failed report leaves them in
            // place.
            CrashWatch.DelPrefs();
            answer = Json.Parse(reply.Text);
        }
        if (answer != null)
            TakeAnswer(answer);
    }

    /// <summary>
    /// The first flag that is set decides, so an event battle that is also PVP goes to
    /// event_battlewin.
    /// </summary>
    static IEnumerator WinOperation(EndPoints.battlewin_arg record) =>
        Info.isEvent ? Service.event_battlewin(record)
        : Info.isTraining ? Service.trainingwin(record)
        : Info.isPVP ? Service.battlepvpwin(record)
        : Service.battlewin(record);

    /// <summary>The game restarts afterwards, and the text says so.</summary>
    static IEnumerator TellReportFailed(int status)
    {
        var text = ErrDlg.FindSAErr(status)!;
        // The restart sentence is added only if the text does not contain it yet.
        if (ErrDlg.Find("error_please_login") is { } restart && !text.m_message.Contains(restart.m_message))
            text.m_message += "\n" + restart.m_message;
        return Callback.Await(closed => ErrDlg.Open(text, _ => closed()));
    }

    /// <summary>
    /// The order counts: ParamWatcher is given the answer before the local entries are added, m_adv
    /// with the high score already in it. m_battlewinJson is set last, so a reader who finds it
    /// filled finds it complete.
    /// </summary>
    void TakeAnswer(Json answer)
    {
        ParamWatcher.SetData(answer);
        if (answer.GetObject("boss") is { } boss)
            boss["stage_hiscore"] = m_hiscore;
        m_adv.SetResultData(answer);
        answer["battleStatus"] = m_battleMain.GetBattleDataForJS();
        m_battlewinJson = answer;
    }

    /// <summary>Nothing depends on it, so a failure is not told.</summary>
    static IEnumerator _SendLoseLog(int result_ex) => Service.ExCall(Service.battlelose(Info.questInfo?.battle_id, result_ex), null, isCount: false);

    /// <summary>
    /// Sends only if the battle had a support whose data is initialized, then waits until the
    /// message about the outcome has been closed.
    /// </summary>
    IEnumerator _SendFriendRequest()
    {
        if (Info.questInfo?.support is { m_initialized: true } support)
        {
            var reply = new ServiceReply();
            yield return reply.Of(Service.friendrequest(support.m_user_id, "よろしくお願いします"), isCount: false);
            if (reply.Status == 0)
            {
                // Who had asked the player before is a friend at once.
                string outcome = JsonUtil.GetBoolean(Json.Parse(reply.Text), "is_friend") ? "send_friendrequest_1" : "send_friendrequest_0";
                yield return Callback.Await(closed => MsgDlg.Open(outcome, _ => closed(), bgOpen: true));
            }
            else
                yield return ErrDlg.OpenSAErr(reply.Status);
        }
        // Reached on every branch, also without a support, so that a wait for the flag ends.
        m_send_reqfriend_end = true;
    }

    static void _StopRecording(bool upload)
    {
        // StopRecording stands first so that it is called even when upload is false; the other way
        // round, the recording would run on.
        if (!ReplayVideo.StopRecording() || !upload)
            return;
        int number = Info.recordingTextAddNo;
        // With number 3, a training battle gets " LV3" and others "3". An event with a number
        // below 1 gets nothing, while a battle that is neither event nor training shows even a 0.
        string suffix = Info.isEvent && number < 1 ? "" : Info.isTraining ? $" LV{number}" : $"{number}";
        ReplayVideo.SetTitle($"{LocalizationText.GetString("title")} {Info.recordingBaseText}{suffix}");
        ReplayVideo.ShowReplayAndSharingView();
    }
}
