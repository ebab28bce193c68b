/*
 * Turns a tap on a chapter, banner or ranking button into the next scene. OnPressItem handles
 * chapters directly, while OnClickMain starts OnClickEvents, which branches on what WayOf makes of
 * the cell's type. The branches put the player's choice into statics and HandOff before they
 * leave, because that is how it reaches the next scene. Stages that are paid for go through
 * TryChooseStage, which can end the flow. Latched keeps CanPressEntry false while a banner's flow
 * waits for a dialog.
 */
using System.Collections;

namespace GlassTide;

// Where a tap on a chapter or a banner leads.
public partial class Mission_Top2
{
    const string ScenePrefix = "_SCENE_";

    /// <summary>
    /// Matched as substrings and tested after talks, quests, own scenes, duels and relays, but
    /// before "tour": a type with both "event" and "tour" in it is a battle.
    /// </summary>
    static readonly string[] BattleTypes = ["event", "battle", "large_boss", "captain", "cpevent", "monolithcode"];

    public enum EventWay { Talks, Quests, OwnScene, Duel, Relay, Battle, Tour, Dungeon, Extension }

    /// <summary>
    /// Stricter than the test in OnPressItem, which leaves out tutoProg so that a lesson can have
    /// the player tap a chapter.
    /// </summary>
    bool CanPressEntry => CanAct && tutoProg == null && !isReturnTutorial;

    /// <summary>The order matters: "story_battle" also contains "battle".</summary>
    public static EventWay WayOf(string type) =>
        type.Contains("community") ? EventWay.Talks
        : type.Contains("story_battle") ? EventWay.Quests
        : type.StartsWith(ScenePrefix, StringComparison.Ordinal) ? EventWay.OwnScene
        : type.Contains("pvp") ? EventWay.Duel
        : type.Contains("relay") ? EventWay.Relay
        : BattleTypes.Any(type.Contains) ? EventWay.Battle
        : type.Contains("tour") ? EventWay.Tour
        : type == "exploration" ? EventWay.Dungeon
        : EventWay.Extension;

    /// <summary>A chapter was tapped.</summary>
    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (!CanAct || isReturnTutorial || go.GetBelow<MissionSelect_chapterCell>() is not { } cell)
            return;
        VOXEMan.Play(ChoiceSound);
        s_selectChapter = cell.m_index;
        string name = RememberedName(go);
        // Compared before the new name is stored. The last quest belongs to the chapter opened
        // before, so it is kept when the same chapter is tapped again and cleared otherwise.
        if (Settings.GetString(LastEntryKey) != name)
            Settings.SetString(Mission_QuestSelect2.LastQuestKey, "");
        Settings.SetString(LastEntryKey, name);
        // A chapter is no event, so data left from an earlier banner must not reach the battle.
        HandOff.SetEventData(null);
        LeaveAfterLesson(Mission_QuestSelect2.Scene);
    }

    [Message]
    public void OnClickMain(SceneObject go)
    {
        if (!CanPressEntry)
            return;
        VOXEMan.Play(ChoiceSound);
        // A default for the banner flows; OpenQuests replaces it with EventChapter.
        s_selectChapter = 0;
        s_opensOnStoryViews = s_selectTabNo == selectTabNo.Chapters2;
        StartTask(Latched(OnClickEvents(go)));
    }

    [Message] public void OnClickSub(SceneObject go) => OnClickMain(go);

    [Message]
    public void OnClickRanking(SceneObject go)
    {
        if (!CanPressEntry || go.Get<ListEntry>() is not { } entry)
            return;
        VOXEMan.Play(ChoiceSound);
        // Must precede the scene change, so that the list opens again where the player left it.
        KeepPlaces();
        Ranking.s_RankingID = entry.m_renkingID;
        OpenRanking(Ranking.RankingMode.RM_RANKING);
    }

    /// <summary>Keeps other taps out while a flow runs, and lets them in again however it ends.</summary>
    IEnumerator Latched(IEnumerator flow)
    {
        // CanPressEntry and OnPressItem both test this flag, so it holds off chapters as well as
        // banners.
        isReturnTutorial = true;
        yield return flow;
        isReturnTutorial = false;
    }

    IEnumerator OnClickEvents(SceneObject go)
    {
        // Stored before the cell is checked, so even a tap that leads nowhere is remembered for
        // this tab.
        Settings.SetString(LastEntryKeyOfTab(), RememberedName(go));
        if (go.Get<MissionSelect_chapterCell>() is not { m_chapterJson: { } info } cell)
            yield break;
        // Only an event whose decks take turns says more.
        s_selectUseDecksCount = 0;
        Mission_FinalCheck.isPointEvent = cell.isPointEvent;
        Mission_FinalCheck.eventPlannningType = cell.eventPlannningType;
        switch (WayOf(cell.m_eventType))
        {
            case EventWay.Talks:
                OpenTalks(cell, info);
                break;
            case EventWay.Quests:
                OpenQuests(cell, info);
                break;
            case EventWay.OwnScene:
                // The opened scene takes the event from here. The prefix has 7 characters, so
                // "_SCENE_EvPComuKicker" opens EvPComuKicker, which reads its talks from this
                // copy.
                s_eventJSON = info.Copy();
                OpenScene(cell.m_eventType[ScenePrefix.Length..]);
                break;
            case EventWay.Duel:
                // A duel pays like a battle but leads to the ranking screen in its own mode,
                // without a choice of support.
                if (TryChooseStage(cell, cell.m_eventstageID, JsonUtil.GetInt(info, "bp")))
                    OpenRanking(Ranking.RankingMode.RM_PVP);
                break;
            case EventWay.Relay:
                yield return _relay(cell, info);
                break;
            case EventWay.Battle:
                OpenSupports(cell, info, cell.m_eventstageID, JsonUtil.GetInt(info, "bp"));
                break;
            // A tour without "tour_info" matches no case, so its tap ends here.
            case EventWay.Tour when info.GetObject("tour_info") is { } tour:
                yield return _TourEnd(tour);
                break;
            case EventWay.Dungeon:
                HandOff.SetEventData(info);
                OpenScene(DeepDungeon_Top.Scene);
                break;
            case EventWay.Extension:
                HandOff.SetEventData(info);
                // The screen that opens is the same for all of these events; "assetother" names
                // what it is to load.
                Mission_ExRoot.LoadSceneName = Text(info, "assetother");
                OpenScene(Mission_ExRoot.SCENE_NAME);
                break;
        }
    }

    void OpenTalks(MissionSelect_chapterCell cell, Json info)
    {
        ForgetReply();
        // The parameters come as JSON text inside the cell. If they yield no object, the player
        // stays on the list.
        if (Json.Parse(cell.extraObject1) is not { } parameters)
            return;
        CommuSelCtrl3.eventNew = true;
        Leave(() => Loader.GoCommuEventSelect(info, parameters, chancetime_fl: false));
    }

    void OpenQuests(MissionSelect_chapterCell cell, Json info)
    {
        // Replaces the 0 set by OnClickMain, so that the quest list shows this event instead of
        // the first chapter.
        s_selectChapter = EventChapter;
        // The remembered quest is valid for one event: a different event id clears it, the same id
        // keeps the player's place.
        if (Settings.GetString(Mission_QuestSelect2.EventKey) != cell.m_eventID)
        {
            Settings.SetString(Mission_QuestSelect2.LastEventQuestKey, "");
            Settings.SetString(Mission_QuestSelect2.EventKey, cell.m_eventID);
        }
        HandEventToBattle(cell);
        // No stage is chosen yet, so a multi-deck event is marked with 1 here, whereas
        // OpenSupports reads the real count from the event. Other events keep the 0 from
        // OnClickEvents.
        if (BattleInfo2.IsMultiDeck(info))
            s_selectUseDecksCount = 1;
        LeaveFor(Mission_QuestSelect2.Scene);
    }

    /// <summary>The name comes from the reply, so only what is known as a screen is opened.</summary>
    void OpenScene(string name)
    {
        ForgetReply();
        // These two screens are entered through their own Loader calls; other names must pass the
        // checks below. A name such as "a/b" fails on the slash and brings up the dialog.
        if (name == TrainingSelCtrl.Scene)
            Leave(Loader.GoTrainingSelect);
        else if (name == CommentSelCtrl.Scene)
            Leave(Loader.GoCommentInpSelect);
        else if (name != Scenes.First && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_') && SceneFiles.HasScene(name))
            LeaveFor(name);
        else
            ErrDlg.Open(EventMissingDialog, null);
    }

    void OpenRanking(Ranking.RankingMode mode)
    {
        Ranking.s_RankingFrom = Scene;
        Ranking.s_RankingMode = mode;
        LeaveFor(Ranking.Scene);
    }

    void OpenSupports(MissionSelect_chapterCell cell, Json info, string stageId, int cost)
    {
        // Has to come first: it refuses a stage the player cannot pay for, and stores the stage
        // that the support screen goes on with.
        if (!TryChooseStage(cell, stageId, cost))
            return;
        if (BattleInfo2.IsMultiDeck(info))
            s_selectUseDecksCount = JsonUtil.GetInt(info, "use_decks_count");
        AskForSupport(Scene);
        LeaveFor(Mission_SupportSelect2.Scene);
    }

    /// <summary>Stores the stage for the screens that follow, or offers a recovery if the player cannot pay for it.</summary>
    bool TryChooseStage(MissionSelect_chapterCell cell, string stageId, int cost)
    {
        ForgetReply();
        // Having exactly the cost is enough: 30 against 30 passes, 29 opens the recovery. A
        // refusal leaves the stage chosen before untouched.
        if (ParamWatcher.player2.bp < cost)
        {
            _OverBP(cost);
            return false;
        }
        HandEventToBattle(cell);
        HandOff.SetChapterDataForReplayVideo(cell.m_name?.Text, -1);
        s_selectQuest = stageId;
        s_selectBP = cost;
        return true;
    }

    void HandEventToBattle(MissionSelect_chapterCell cell)
    {
        HandOff.SetEventData(cell.m_chapterJson);
        // The key is the banner object itself, as SetEventPrefabInfo stored it. A cell without an
        // entry leaves m_assetName as it is.
        if (dicGO2ASName.TryGetValue(cell.Owner, out string? asset))
            HandOff.m_assetName = asset;
    }

    IEnumerator _relay(MissionSelect_chapterCell cell, Json info)
    {
        // Numbers of the dialog's buttons. Any other button goes on with the default relay.
        const int Cancel = 0, Resume = 1;
        if (RelayStart.Of(info.GetObject("default_relay")) is not { } start)
            yield break;
        if (info.GetObject("next_relay") is { } nextRelay)
        {
            // If the next relay cannot be read, the default one takes its place, so both buttons
            // lead to the same stage and the dialog still has two costs to show.
            var next = RelayStart.Of(nextRelay) ?? start;
            var question = MsgDlg.Find("steeple_return")!;
            question.m_message = Texts.Fill(question.m_message, next.Cost, start.Cost);
            // Starts as Cancel, so a dialog that ends without reporting a button starts nothing.
            int answer = Cancel;
            yield return Dialogs.Ask(question, button => answer = button);
            if (answer == Cancel)
                yield break;
            if (answer == Resume)
                start = next;
        }
        OpenSupports(cell, info, start.StageId, start.Cost);
    }
}
