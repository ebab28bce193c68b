/*
 * Drives the mission list Mission_Top2 by taps, keys and clock steps and compares what the player
 * then sees with the replies of the services. A test opens the list through OpenList, which sets
 * the static list mode and the entry to scroll to before it loads the scene; then it acts through
 * TapOnBanner and Answer and waits for a scene or for a screen that takes taps. Scenes beyond the
 * missions are empty, so arrival there is judged by the scene name and by static fields such as
 * Ranking.s_RankingID. Those statics outlive a scene change, which is why some tests set them to a
 * wrong value first.
 */
using static GlassTide.Mission_Top2;

namespace GlassTide.Tests;

public class MissionTopTests : MissionTest
{
    [Fact]
    public void Every_event_has_a_banner_that_leads_to_its_screen()
    {
        // Holds the types that do not lead to the support list. A type that is missing here falls
        // back to Mission_SupportSelect2.Scene further down, so a new kind of event with its own
        // screen needs an entry.
        var ways = new Dictionary<string, string>
        {
            ["story_battle"] = Mission_QuestSelect2.Scene, ["story_battle_challenge"] = Mission_QuestSelect2.Scene,
            ["community"] = "CommuSelect3", ["_SCENE_TrainingSelect"] = "CommuSelect3", ["_SCENE_CommentInpSelect"] = "CommuSelect3",
            ["pvp"] = "Ranking", ["exploration"] = "DeepDungeon_Top", ["recapture"] = "Mission_ExSelect",
        };
        var reply = Ask(Service.chapters());
        // Events and training arrive in two arrays of the reply but share one tab. Campaign
        // entries are left out because their banners stand on another tab.
        foreach (var entry in reply["events"]!.Items.Concat(reply["training"]!.Items).Where(entry => entry.GetText("event_tab") == "event"))
        {
            string id = entry.GetText("mst_event_id");
            // The tap at the end of each round leaves the list, so it is loaded afresh for the
            // next entry.
            OpenList(ListMode.LM_EVENT, scrolledTo: id);
            s_selectUseDecksCount = 2; // as left by an event where teams take turns
            Assert.Equal(entry.GetText("name"), TextOf(Banner(id), "Label_main"));
            Assert.NotNull(Banner(id).Get<MissionSelect_chapterCell>()!.Art!.Texture);
            TapOnBanner(id);
            string scene = ways.GetValueOrDefault(entry.GetText("type"), Mission_SupportSelect2.Scene);
            AwaitScene(scene);
            // The 2 set before the tap must have given way to the entry's own count; had the tap
            // left the field alone, it would still be 2.
            Assert.Equal((id, entry.GetLong("use_decks_count")), (id, s_selectUseDecksCount));
            // A relay starts with the first stage of its default_relay, for l1 that is l1_1. An
            // event without one is fought under its own id.
            string stage = entry.GetObject("default_relay")?["relay_stage_info"]![0].GetText("mst_stage_id") ?? id;
            if (scene == Mission_SupportSelect2.Scene)
                Assert.Equal((id, stage), (BattleInfo2.s_inst!.GetEventCondition()!.GetText("mst_event_id"), s_selectQuest));
        }
    }

    [Fact]
    public void Tabs_show_their_own_entries_and_keep_their_place()
    {
        var events = Ask(Service.chapters())["events"]!.Items;
        var top = OpenList(ListMode.LM_EVENT, scrolledTo: "t1");
        float place = top.m_ListView.Owner.LocalPosition.Y;
        // With t1 in view and e1 out of it, the list has really scrolled, so the place noted above
        // differs from that of a list that was just opened.
        Assert.True(top.IsInView(Banner("t1").GetBelow<Sprite>()!) && !top.IsInView(Banner("e1").GetBelow<Sprite>()!));
        Player.Tap("tab_campaign");
        Player.Step(3);
        // The query runs when Assert.Equal walks it, after the tab has changed. Banner also finds
        // inactive cells, so it is the filter on active children in the next line that shows which
        // entries the tab presents, in the order of the reply.
        var campaigns = events.Where(entry => entry.GetText("event_tab") == "campaign").Select(entry => Banner(entry.GetText("mst_event_id")));
        Assert.Equal(campaigns, top.m_ListGrid.Owner.Children.Where(entry => entry.Active).OrderBy(entry => entry.Name));
        // A tap on a tab also stores the choice for this list, so the next visit can open on it.
        Assert.Equal(selectTabNo.Campaign, loadTabNo(ListMode.LM_EVENT));
        Player.StepUntil(() => GuideWords.Contains("全校でとりくむ"), 5, "that the guide tells of the campaigns");
        Player.Tap("tab_events");
        Player.Step(3);
        Assert.Equal(place, top.m_ListView.Owner.LocalPosition.Y, 1f);
        Player.StepUntil(() => GuideWords.Contains("島の催し"), 5, "that she tells of the events again");
    }

    [Fact]
    public void A_stored_tab_that_does_not_exist_opens_the_events()
    {
        // Story is no tab of the event list. The key must be the one from which that list loads
        // its tab, or the test would pass without meeting the bad number.
        Settings.SetInt("MissionTopSelectTab22", (int)selectTabNo.Story);
        OpenList(ListMode.LM_EVENT);
        Assert.Equal(selectTabNo.Events, s_selectTabNo);
    }

    [Fact]
    public void The_second_ranking_of_the_training_has_a_row_that_opens_it()
    {
        OpenList(ListMode.LM_EVENT, scrolledTo: "training");
        // Single also checks that the list holds exactly one such extra row.
        Player.Tap(SceneObject.All<ranking_base>().Single().m_buttonRanking);
        AwaitScene("Ranking");
        Assert.Equal(("medals", Ranking.RankingMode.RM_RANKING), (Ranking.s_RankingID, Ranking.s_RankingMode));
    }

    [Fact]
    public void An_enemy_level_is_reset_only_when_the_player_agrees()
    {
        // The check below reads the level with 0 as its argument and still expects 42, so this
        // call has to leave 42 behind.
        EndPoints.LoadEventBattleLevel("t1", 42);
        OpenList(ListMode.LM_EVENT, scrolledTo: "t1");
        // Refusing comes first: button 1 keeps 42, so the second question can still name 42 before
        // button 2 brings the level down to 5.
        foreach (var (button, level) in new[] { (1, 42), (2, 5) })
        {
            TapOnBanner("t1", "button_reset");
            Player.Wait(.5);
            Assert.Contains("42", DialogWords);
            Answer(button);
            Assert.Equal((level, $"{level}"), (EndPoints.LoadEventBattleLevel("t1", 0), TextOf(Banner("t1"), "Label_count_FM")));
        }
    }

    [Fact]
    public void An_information_page_closes_by_the_back_key_and_after_an_error()
    {
        // Puts the page in place that button_info of banner e1 shows.
        ShippedData.Copy("web/event_e1.html", "web/event_e1.html");
        var top = OpenList(ListMode.LM_EVENT);
        // Both ways of closing run on the same open list, so the second round also proves that the
        // first one left it usable.
        foreach (bool fails in new[] { false, true })
        {
            TapOnBanner("e1", "button_info");
            Player.StepUntil(() => top.m_Title.Picture == "title_news");
            if (fails)
            {
                top.Owner.Send("OnInfoWebViewError", "");
                Answer(1);
            }
            else
                Player.Press(Key.Escape);
            Player.Wait(.5);
            // Closing must restore the picture of the title, let the screen take taps again and
            // put the wipe back to height 0.
            Assert.Equal(("title_event", true, 0), (top.m_Title.Picture, top.CanAct, SceneLoader.s_inst!.sprWipe!.Owner.LocalPosition.Y));
        }
    }

    [Fact]
    public void The_shortcut_menu_opens_over_an_information_page_which_comes_back()
    {
        ShippedData.Copy("web/event_e1.html", "web/event_e1.html");
        OpenList(ListMode.LM_EVENT);
        TapOnBanner("e1", "button_info");
        Player.TapWhenReady("page_shortcuts");
        Player.Wait(.5);
        Assert.True(ShortCutCtrl.IsMenuDispOn());
        Player.Press(Key.Escape);
        Player.Wait(.5);
        // The back key closed the menu alone: this button belongs to the page, so it can be tapped
        // again only if the page came back.
        Player.Tap("page_shortcuts");
        Player.TapWhenReady("001");
        AwaitScene("MyPageV2Kicker");
    }

    [Fact]
    public void A_banner_that_names_no_screen_says_so_and_leaves_the_list_usable()
    {
        OpenList(ListMode.LM_EVENT);
        // Changed on the finished cell, so the list itself is built from a valid reply and the bad
        // name is met at the tap.
        Banner("e1").Get<MissionSelect_chapterCell>()!.m_eventType = "_SCENE_../templates/services";
        TapOnBanner("e1");
        Answer(1);
        TapOnBanner("e2");
        AwaitScene(Mission_QuestSelect2.Scene);
    }

    [Fact]
    public void The_quests_of_an_event_name_their_price_in_EP()
    {
        OpenList(ListMode.LM_EVENT);
        TapOnBanner("e2");
        Await<Mission_QuestSelect2>();
        // Sorted because the order of the rows is not the point here; the duplicate stays, so the
        // number of quests is checked as well.
        Assert.Equal(["EP 1", "EP 1", "EP 2"], SceneObject.All<chapter_parts>().Select(row => $"{row.Unit.Text} {row.m_bp.Text}").Order());
    }

    [Fact]
    public void After_a_failed_request_the_empty_list_can_be_left()
    {
        // The scene is loaded by hand because OpenList waits for a screen that takes taps, while
        // here the error has to be answered first.
        Refuse("chapters");
        s_ListMode = ListMode.LM_STORY;
        Scenes.Load(Mission_Top2.Scene);
        Answer(1);
        Assert.Empty(Await<Mission_Top2>().m_ListGrid.Owner.Children);
        Player.Press(Key.Escape);
        AwaitScene(MyPageV2Kicker.Scene);
    }

    [Fact]
    public void A_team_that_is_back_is_announced_and_in_sight_whatever_was_tapped_last()
    {
        var now = Clock.UtcNow;
        // The lambda reads the variable, not a copy, so time stands still until the test adds to
        // now.
        Clock.Calendar = () => now;
        SendTeamOnTour();
        Player.Wheel("List/View", -30);
        // Makes tour3 the entry tapped last and leaves the list scrolled down, so a place of 0
        // later on can come only from the returned team.
        TapOnBanner("tour3");
        Answer(1);
        var list = Await<Mission_Top2>().m_ListView;
        Assert.NotEqual(0, list.Part.Y);
        now += TimeSpan.FromMinutes(3);
        Player.StepUntil(() => GuideWords.Contains("チームが、帰ってきました"), 5, "that the guide tells of the return");
        Assert.Equal(0, list.Part.Y);
        Assert.Equal(0, OpenList(ListMode.LM_TOUR).m_ListView.Part.Y);
    }

    [Fact]
    public void A_team_goes_on_a_tour_holds_up_the_others_and_is_collected()
    {
        var now = Clock.UtcNow;
        Clock.Calendar = () => now;
        SendTeamOnTour();
        // The one team is away, which is why the tap on tour2 is answered with a dialog.
        Assert.Equal("0", Await<Mission_Top2>().m_Tour1.Text);
        TapOnBanner("tour2");
        Player.Wait(.5);
        Assert.Contains("チームがありません", DialogWords);
        Answer(1);

        // The time is up while the question lies over the list: the answer collects what can no longer be called back.
        TapOnBanner("tour1", "button_recall");
        Player.Wait(.5);
        now += TimeSpan.FromMinutes(3);
        Player.Step(2);
        // The button has changed beneath the open question, which still stems from button_recall.
        Assert.True(Banner("tour1").Child("Foot/Tour/button_collect")!.Active);
        Answer(2);
        AwaitScene(Mission_SupportSelect2.Scene);
        var result = Json.Parse(TeamInfo.jsontext)!;
        long Experience(string key) => result[key]!.Items.First(chara => chara.GetText("mst_chara_id") == "nagi").GetLong("chara_exp");
        // The result carries the characters before and after the tour; nagi has to have gained 100
        // between the two lists.
        Assert.Equal((Mission_SupportSelect2.ListMode.LM_TOUR_RESULT, 100),
            (Mission_SupportSelect2.s_ListMode, Experience("newcharas") - Experience("charas")));
    }

    [Theory]
    [InlineData(ListMode.LM_STORY, 1)]
    [InlineData(ListMode.LM_EVENT, 2)]
    [InlineData(ListMode.LM_EVENT, 3)]
    [InlineData(ListMode.LM_TOUR, 4)]
    public void Wild_input_leaves_no_screen_stuck(ListMode list, int seed)
    {
        // The seed fixes the run, so a failure can be repeated with the same numbers.
        var monkey = new Monkey(seed, World.Step);
        for (int round = 0; round < 6; round++)
        {
            OpenList(list);
            // Odd rounds start from the final check instead of the list. PickSupport needs
            // s_selectQuest, so the quest is set first.
            if (round % 2 == 1 && list != ListMode.LM_TOUR)
            {
                s_selectQuest = "q1_1";
                PickSupport();
            }
            monkey.Rage(4);
            monkey.LeadOut(static () => SceneObject.Find("Beyond"), onwards: "Button1");
        }
    }

    /// <summary>
    /// A type may look like several kinds at once: pvp_relay must come out as a duel although it
    /// also names a relay.
    /// </summary>
    [Theory]
    [InlineData("story_battle_challenge", EventWay.Quests)]
    [InlineData("pvp_relay", EventWay.Duel)]
    [InlineData("_SCENE_event", EventWay.OwnScene)]
    [InlineData("monolithcode_large", EventWay.Battle)]
    [InlineData("exploration2", EventWay.Extension)]
    public void The_first_rule_that_fits_a_type_decides_its_way(string type, EventWay way) => Assert.Equal(way, WayOf(type));

    /// <summary>
    /// Leaves the tour list open with the only tour team away on tour1. The first deck is copied
    /// and the copy marked with deck_type 1, so the battle team stays as it was. A test that moves
    /// the time sets its clock before this call.
    /// </summary>
    void SendTeamOnTour()
    {
        Assert.True(LocalSave.Change(owned =>
        {
            var team = owned["decks"]![0].Copy();
            team["deck_type"] = 1;
            owned["decks"]!.Add(team);
        }));
        OpenList(ListMode.LM_TOUR);
        TapOnBanner("tour1");
        Await<Mission_FinalCheck>();
        Player.Tap("button_go");
        Await<Mission_Top2>();
    }
}
