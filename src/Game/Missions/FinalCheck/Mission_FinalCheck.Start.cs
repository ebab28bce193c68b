/*
 * Turns a tap on the start button into a battle or a tour. OnClickGo checks the deck's verdict,
 * then takes the tutorial's way or starts SendOnTour or _Go. For a battle, _Go sends the request
 * chosen by StartOperation, fills HandOff from the reply, and leaves for an opening talk or the
 * battle loader. The ways into battle pass through DepartForBattle, which drops the stored replies
 * before the next scene is loaded.
 */
using System.Collections;
using MissionTab = GlassTide.Mission_Top2.selectTabNo;

namespace GlassTide;

// The start button: it asks the server for the battle or the tour, and hands the answer on.
public partial class Mission_FinalCheck
{
    static string QuestId => Mission_Top2.s_selectQuest ?? "";

    /// <summary>In a duel, the opponent.</summary>
    static int SupportUserId => Math.Max(0, TeamInfo.s_selectSupport);

    /// <summary>
    /// Narrower than StartsAsEvent: quests under Chapters2 use the event request too, but have no
    /// opening talk and no event data in the snapshot.
    /// </summary>
    static bool IsEventTab => Tab is MissionTab.Events or MissionTab.Campaign;

    /// <summary>
    /// An empty name counts as none, and leads to the mission top.
    /// </summary>
    static string BackScene => Mission_FinalCheck_Add.s_backToSceneName is { Length: > 0 } scene ? scene : Mission_Top2.Scene;

    static int ExploreLevel => JsonUtil.GetInt(Mission_FinalCheck_Add.s_addinfo, "level", 1);

    /// <summary>From 1. Of decks that take turns, the first, whichever is shown.</summary>
    int FightingDeck => IsMultiDeck ? 1 : deckNo + 1;

    [Message]
    public void OnClickGo()
    {
        if (!CanAct)
            return;
        if (!isConditionOK || !isTourConditionOK)
        {
            VOXEMan.Play("sys_cancel");
            return;
        }
        VOXEMan.Play("sys_ok");
        // CanAct is false while the mask is up, so a second tap cannot send a second request.
        // Nothing here lowers it, since each path ends by leaving the screen.
        m_GUIMask.Active = true;
        if (tutoProg != null)
            DepartForBattle(() => Tutorial.SaveAndCheckNext(StartTutorialBattle));
        else
            StartTask(IsTour ? SendOnTour() : _Go());
    }

    /// <summary>The battle's loader takes the quest from the tutorial's next step.</summary>
    static void StartTutorialBattle()
    {
        VOXEMan.StopBGM();
        Loader.GoBattleLoad();
    }

    IEnumerator SendOnTour()
    {
        yield return Request(Service.tour_start(QuestId, deckNo + 1), reply =>
        {
            LocalNotificationManager.Notify(QuestId, reply.GetArray("push_list"));
            ParamWatcher.SetData(reply);
        });
        // Runs whether or not a reply came, as only the callback above depends on one.
        TeamInfo.s_inst!.TeamInfoDelete();
        OnCallGoScene(Mission_Top2.Scene);
    }

    IEnumerator _Go()
    {
        Json? reply = null;
        yield return Request(StartOperation(), answer => reply = answer);
        // Still null when the request brought no answer. The battle is then given up and the
        // player goes back.
        if (reply == null)
        {
            ForgetReplies();
            OnCallGoScene(BackScene);
            yield break;
        }
        HandOff.startTime = Clock.UtcNow;
        // Comes before the snapshot, which is drawn from HandOff.
        HandOff.SetQuestIdFromChapter(new BattleInfo2.QuestInitParam
        {
            m_jsonObj = reply,
            m_questId = QuestId,
            m_supportUserId = SupportUserId,
            m_tokuseiSelectId = deckTokuseiSelectPID,
            m_questType = Mission_Top2.getJSONKeyNameByTabNo(Tab),
            m_deckNo = FightingDeck,
            m_exploreLevel = ExploreLevel,
            m_backToSceneName = IsDuel ? Ranking.Scene : BackScene,
            m_backToSceneNameLose = IsDuel ? Ranking.Scene : null,
            m_pvpTactics = pvpTactics,
        });
        // Waited for, so that the snapshot is dealt with before the screen is left.
        if (CrashWatch.IsUseOK())
            yield return CrashWatch.KeepSnapshot(Snapshot(reply), insists: true);
        VOXEMan.StopBGM();
        ParamWatcher.SetData(reply);
        CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.UpdateDeckChara, null);
        if (OpeningTalk() is { } script)
            DepartForBattle(() => GoToTalk(script));
        else
            DepartForBattle(() => GoToBattle(hasStory: Text(reply["stage"], "talk1") != ""));
    }

    IEnumerator StartOperation()
    {
        // Tested first, so in a duel the tab has no say in which request is sent. SupportUserId is
        // never negative: a stored -1 is sent as 0.
        if (IsDuel)
        {
            HandOff.pvpEnemyUserId = SupportUserId;
            return Service.battlepvp(QuestId, SupportUserId, BattleInfo2.GetNpcCmdTypeStr(pvpTactics), deckTokuseiSelectPID, FightingDeck);
        }
        return StartsAsEvent
            ? Service.event_battle(QuestId, SupportUserId, deckTokuseiSelectPID, Mission_FinalCheck_Add.s_addinfo, FightingDeck)
            : Service.battle(QuestId, SupportUserId, deckTokuseiSelectPID, null, FightingDeck);
    }

    /// <summary>What is needed to resume the battle after a crash.</summary>
    static Json Snapshot(Json reply)
    {
        var snapshot = HandOff.Snapshot(reply);
        if (IsEventTab)
        {
            snapshot["exItemID"] = HandOff.GetEventCondition();
            snapshot["chapterAssetName"] = HandOff.m_assetName;
        }
        if (!string.IsNullOrEmpty(Mission_FinalCheck_Add.s_backToSceneName))
            snapshot["backToSceneName"] = Mission_FinalCheck_Add.s_backToSceneName;
        return snapshot;
    }

    /// <summary>The script of the talk with which the event opens, if the player has not seen it. Later talks come after battles.</summary>
    static string? OpeningTalk()
    {
        if (!IsEventTab || HandOff.GetEventCondition() is not { } condition)
            return null;
        PointCommu.GetData(condition, true);
        if (PointCommu.GetPointCommu(condition) is not { } talk)
            return null;
        // Only a talk at 0 points opens the event. Its data are kept for GoToTalk to save and
        // release; for any other talk they are released here and the battle starts directly.
        if (JsonUtil.GetInt(talk, "point") == 0)
            return Text(talk, "script");
        PointCommu.Dest();
        return null;
    }

    /// <summary>
    /// Leave does its cleaning up first and then runs this. The call to next stays last because it
    /// loads another scene.
    /// </summary>
    void DepartForBattle(Action next) => Leave(() =>
    {
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.Top);
        ForgetReplies();
        next();
    });

    static void GoToBattle(bool hasStory)
    {
        // Tips about fighting would be out of place before a story scene.
        if (!hasStory)
            Loader.SwitchBattleTips();
        Loader.LoadingGUIOn(true);
        Loader.GoTo(BattleLoader2.Scene);
    }

    static void GoToTalk(string script)
    {
        PointCommu.SaveData(0);
        PointCommu.Dest();
        ADVCtrl.SetUrl(script);
        // Has to be set before the talk's scene is loaded, so that the talk leads on to the
        // battle.
        ADVCtrl.nextScene = BattleLoader2.Scene;
        ADVCtrl.skip_btn_on = false;
        Scenes.Load(ADVCtrl.Scene);
    }

    /// <summary>
    /// With no stored deck reply left, _init_EndPoints asks the server again when this screen next
    /// opens, unless an opener has stored a new one.
    /// </summary>
    static void ForgetReplies()
    {
        TeamInfo.jsontext = null;
        Mission_FinalCheck_Add.s_eventjsontext = null;
    }
}
