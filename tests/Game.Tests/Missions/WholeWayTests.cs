/*
 * Walks from the mission lists into the neighbouring screens and back, with the real scenes in
 * place of the empty ones. OpenEvent, Visit and Sortie bring the player somewhere; Await waits
 * until the screen reached takes taps, and BackToHome proves that the way home is open. The last
 * event played, the chosen tab and the place in the list are remembered between screens, so the
 * order of visits inside a test is part of what it checks. Requests are refused where a test needs
 * an error in the middle of a way.
 */
using GlassTide.Gallery;
using GlassTide.Server;
using static GlassTide.Mission_Top2;

namespace GlassTide.Tests;

/// <summary>The mission screens among their real neighbours: home, the talks, the events and the battle.</summary>
public class WholeWayTests : EventTest
{
    public WholeWayTests()
    {
        // Takes back the empty scenes before going home: MyPageV2Kicker is one of them, so GoHome
        // would otherwise end in an empty scene.
        foreach (string scene in Beyond)
            SceneFiles.Withdraw($"scenes/{scene}.xml");
        GoHome();
    }

    [Fact]
    public void Every_banner_opens_a_screen_from_which_the_back_key_leads_home()
    {
        // Has to come before the chapters are asked for, or the reply would lack the stories that
        // can be read again.
        WinFirstQuest();
        var reply = Ask(Service.chapters());
        foreach (var entry in reply["events"]!.Items.Concat(reply["training"]!.Items))
        {
            string id = entry.GetText("mst_event_id"), tab = entry.GetText("event_tab");
            var top = OpenList(tab == "storyview" ? ListMode.LM_STORY : ListMode.LM_EVENT, scrolledTo: id);
            // Tapped even if the tab is open already. Changing tabs can move the list, so the
            // banner is brought to the middle again afterwards.
            Player.Tap(tab is "storyview" or "campaign" ? $"tab_{tab}" : "tab_events");
            ListTools.CentreOn(top.m_ListView, Banner(id));
            Player.Step(3);
            TapOnBanner(id);
            // A screen counts as false once it is destroyed, so this waits until the list is gone.
            // The three seconds after it give the next scene time to report an error or to fall
            // back to the list, which the assertion would notice.
            Player.StepUntil(() => !top, 10, $"that {id} leads on");
            Player.Wait(3);
            Assert.False(ErrDlg.IsOpening() || IsOpen(Mission_Top2.Scene), id);
            BackToHome(id);
        }
    }

    [Fact]
    public void Whoever_looks_at_something_beside_a_list_comes_back_to_its_tab_and_place()
    {
        WinFirstQuest();
        // Makes e3 the event played last. A list that jumped to it on return instead of keeping
        // its place would fail in Visit.
        LookIntoLastStory();
        foreach (string id in (string[])["training", "duel", "r2"])
            Visit(Banner(id), "button_ranking");
        Visit(SceneObject.All<ranking_base>().Single().Owner, "button_ranking");
        Visit(Banner("l1"), "button_cp");
        // Notes the place on the events tab; the visit from the campaign tab in between must not
        // change it.
        float place = Await<Mission_Top2>().m_ListView.Part.Y;
        Player.Tap("tab_campaign");
        Visit(Banner("k1"), "button_ranking");
        Player.Tap("tab_events");
        Assert.Equal(place, Await<Mission_Top2>().m_ListView.Part.Y, .001f);

        OpenList(ListMode.LM_TOUR);
        Visit(Banner("tour2"), "button_team");
        OpenList(ListMode.LM_STORY);
        Player.Tap("tab_storyview");
        Visit(Banner("story_q1_1"), "button_cp");
    }

    [Fact]
    public void The_way_back_from_a_training_that_was_opened_from_home_shows_the_events_whatever_was_open_before()
    {
        // Leaves another event behind as the last one before the training is opened from home
        // without passing the list.
        OpenEvent("evid_explore1");
        Await<DeepDungeon_Top>();
        Player.Tap("shortcut_tab");
        Player.TapWhenReady("001");
        Player.Wait(2);
        AwaitHome();
        Screen.CallFromInfoWebView("_menubtltraining");
        AwaitScene(CommuSelCtrl3.Scene);
        Player.StepUntil(() => SceneObject.All<CommuSelCtrl3>() is [{ CanAct: true }]);
        Player.Press(Key.Escape);
        Await<Mission_Top2>();
        // Banner throws if no cell has this id, so a list that came back with other entries fails
        // here too.
        Assert.NotNull(Banner("evid_explore1"));
    }

    [Fact]
    public void Whoever_goes_on_from_a_ranking_by_the_shortcut_menu_finds_the_event_played_last()
    {
        // Puts duel into the middle, so a list that wrongly returned to the place of the ranking
        // would not show e3.
        ListTools.CentreOn(LookIntoLastStory().m_ListView, Banner("duel"));
        Player.Step(3);
        TapOnBanner("duel", "button_ranking");
        Await<Ranking>();
        Player.Tap("shortcut_tab");
        Player.TapWhenReady("001");
        Player.Wait(2);
        AwaitHome();
        Player.TapWhenReady("button_event");
        Assert.True(Await<Mission_Top2>().IsInView(Banner("e3").GetBelow<Sprite>()!));
    }

    [Fact]
    public void A_relay_resumes_after_its_last_won_leg_or_begins_again()
    {
        OpenEvent("l1");
        var battle = Sortie();
        battle.PlayUntil(BattleCtrl2.ProcPhase.Relay_ActionSelect);
        // Retiring between two legs keeps what was won so far; the list then shows the progress on
        // the banner.
        Player.TapWhenReady("retire");
        Player.TapWhenReady("Button2");
        battle.FightUntil(() => IsOpen(Mission_Top2.Scene));
        Await<Mission_Top2>();
        Assert.Equal("3/6", TextOf(Banner("l1"), "Label_wave_FM"));

        // The question has three answers: 1 stays in the list, 3 begins again at l1_1 and 2
        // resumes. Beginning again is broken off with the back key before a battle starts, so
        // resuming must still lead to l1_2a.
        TapOnBanner("l1");
        Answer(1);
        TapOnBanner("l1");
        Answer(3);
        Await<Mission_SupportSelect2>();
        Assert.Equal("l1_1", s_selectQuest);
        Player.Press(Key.Escape);
        Await<Mission_Top2>();
        TapOnBanner("l1");
        Answer(2);
        Sortie().PlayUntil(BattleCtrl2.ProcPhase.Battle);
        Assert.Equal("l1_2a", BattleInfo2.s_inst!.questId);
    }

    [Fact]
    public void The_opening_talk_of_an_event_comes_before_its_first_battle_only()
    {
        // The same event is entered twice: first the talk comes up, then the battle loader at
        // once. Giving up the first battle is enough for the talk to count as seen.
        foreach (string firstScene in (string[])[ADVCtrl.Scene, BattleLoader2.Scene])
        {
            OpenEvent("t4");
            var battle = Sortie();
            Player.StepUntil(() => !IsOpen(Mission_FinalCheck.Scene));
            Assert.Equal(firstScene, Scenes.Active.Name);
            battle.PlayUntil(BattleCtrl2.ProcPhase.Battle);
            BattleCtrl2.s_inst!.BattleEnd(BattleCtrl2.Result.Giveup);
            Await<Mission_Top2>();
        }
    }

    [Theory]
    [InlineData("opponentconfirm")]
    [InlineData("battlepvp_start")]
    public void A_duel_that_is_refused_says_so_and_lets_the_player_go_home(string operation)
    {
        // The refusals strike at different points: opponentconfirm right after the tap on an
        // opponent, battlepvp_start only after support and final check have been passed.
        Fail(operation);
        OpenEvent("duel");
        Await<Ranking>();
        Player.Tap(SceneObject.All<article_button_pvp>()[0].Owner);
        if (operation == "battlepvp_start")
        {
            Await<Mission_SupportSelect2>();
            Player.TapWhenReady("button_next");
            Await<Mission_FinalCheck>();
            Player.Tap("button_go");
        }
        Player.StepUntil(ErrDlg.IsOpening);
        Answer(1);
        Player.Wait(2);
        BackToHome(operation);
    }

    [Theory]
    [InlineData("tour_start", "1")]
    [InlineData("tour_end", "0")]
    public void A_tour_request_that_is_refused_says_so_and_changes_nothing(string operation, string freeTeams)
    {
        // The refusal arrives as a successful HTTP reply with the error inside its body, so it
        // takes the path of a refusing server and not that of a broken connection.
        var refusal = new HttpReply(200, """{"status_code": 4095, "behavior_code": 0}""");
        Http.Server = call => call.Address.Contains(operation) ? refusal : GameServer.Answer(call);
        // Sets up the tour team first through its own screen; these calls do not contain the
        // refused operation and are answered as usual.
        OpenList(ListMode.LM_TOUR).OnClickToTourDeck();
        Await<Mission_SupportSelect2>().OnClickAutoSet();
        Await<Mission_SupportSelect2>().OnClickReturn();
        Await<Mission_Top2>();
        TapOnBanner("tour1");
        Await<Mission_FinalCheck>().OnClickGo();
        if (operation == "tour_end")
        {
            Await<Mission_Top2>().OnClickMain(Banner("tour1"));
            Answer(2);
        }
        Player.StepUntil(ErrDlg.IsOpening);
        Answer(1);
        // Nothing may change: a refused start leaves the team free, so 1, and a refused end leaves
        // it on its tour, so 0.
        Assert.Equal(freeTeams, Await<Mission_Top2>().m_Tour1.Text);
    }

    [Theory]
    [InlineData(ListMode.LM_STORY, 11)]
    [InlineData(ListMode.LM_EVENT, 12)]
    [InlineData(ListMode.LM_TOUR, 13)]
    public void After_wild_input_the_back_key_leads_home(ListMode list, int seed)
    {
        // Sparing button_go keeps the monkey out of battles; on the tour list the button sends a
        // team, so there it may be tapped.
        var monkey = new Monkey(seed, World.Step) { Spares = thing => thing.Name == "button_go" && list != ListMode.LM_TOUR };
        for (int round = 0; round < 4; round++)
        {
            OpenList(list);
            // Only rounds 1 and 3 walk in deeper, so on the event list the duel comes in round 1
            // and t7 in round 3.
            if (round % 2 == 1)
                WalkIn(list, round);
            // Stops early at home, where further taps would try the home screen instead of the
            // missions.
            for (int second = 0; second < 8 && !IsOpen(MyPageV2Kicker.Scene) && !SceneObject.Find(nameof(MyPageV2)); second++)
                monkey.Rage(1);
            BackToHome(monkey.Diary);
        }
    }

    /// <summary>Without a win there is nothing to read again.</summary>
    void WinFirstQuest() => Ask(Service.battlewin(new() { battle_id = Ask(Service.battle("q1_1", 101)).GetText("battle_id") }));

    /// <summary>From then on that event, near the end of the list, is the last one that was played.</summary>
    Mission_Top2 LookIntoLastStory()
    {
        OpenEvent("e3");
        Await<Mission_QuestSelect2>();
        Player.Press(Key.Escape);
        return Await<Mission_Top2>();
    }

    /// <summary>Brings an entry into the middle, taps a button on it or in the head, and goes back until the list is there again.</summary>
    void Visit(SceneObject entry, string button)
    {
        var top = Await<Mission_Top2>();
        ListTools.CentreOn(top.m_ListView, entry);
        Player.Step(3);
        var tab = s_selectTabNo;
        float place = top.m_ListView.Owner.LocalPosition.Y;
        // Some buttons belong to the entry and others to the head of the list, so the entry is
        // searched first.
        Player.Tap(SceneObject.Find($"{entry.Name}/{button}") ? $"{entry.Name}/{button}" : button);
        Player.StepUntil(() => !top, 10, $"that {button} leads on");
        Player.Wait(3);
        Player.Press(Key.Escape);
        // Two promises are checked on return: the list stands within one unit of its old place,
        // and the same tab is open.
        Assert.Equal(place, Await<Mission_Top2>().m_ListView.Owner.LocalPosition.Y, 1f);
        Assert.Equal(tab, s_selectTabNo);
    }

    /// <summary>Goes where chance seldom leads.</summary>
    void WalkIn(ListMode list, int round)
    {
        // Which button is active depends on the state of the tour, so the first active one is
        // taken instead of a fixed name.
        if (list == ListMode.LM_TOUR) // on which the last monkey may have sent a team
            Player.TapWhenReady(Banner("tour1").Child("Foot/Tour")!.Children.First(static button => button.Active));
        else if (list == ListMode.LM_STORY)
            OpenFirstChapter();
        else
            OpenEvent(round == 1 ? "duel" : "t7");
        Player.Wait(2);
    }

    /// <summary>
    /// Expects the support list to be opening, takes its first support and starts. It returns
    /// without waiting for the battle, so callers say themselves how far to play.
    /// </summary>
    BattlePlayer Sortie()
    {
        Await<Mission_SupportSelect2>();
        Player.TapWhenReady("000/texture_chara");
        Await<Mission_FinalCheck>();
        Player.Tap("button_go");
        return new BattlePlayer(Player);
    }

    /// <summary>
    /// Makes up to 40 tries, each followed by a second of waiting. Dialogs are answered first
    /// because they lie over the rest; talks and battles are played to their end; elsewhere the
    /// back key is pressed. At home with nothing above it no key is pressed, as that would raise
    /// the question whether to quit.
    /// </summary>
    void BackToHome(string story)
    {
        // At home the back key asks whether to quit: that question has to go, too, and so has the shortcut menu.
        static bool IsFree() => IsHome && !MsgDlg.IsOpening() && !ShortCutCtrl.IsMenuDispOn();

        for (int tries = 0; tries < 40 && !IsFree(); tries++)
        {
            if (MsgDlg.IsOpening() || ErrDlg.IsOpening())
            {
                // One that is closing has no button any more.
                if (Player.Touchable().Find(static thing => thing.Name == "Button1") is { } button)
                    Player.Tap(button);
            }
            else if (IsOpen(ADVCtrl.Scene) || IsOpen(BattleCtrl2.Scene))
                new BattlePlayer(Player).FightUntil(() => !IsOpen(ADVCtrl.Scene) && !IsOpen(BattleCtrl2.Scene));
            else if (!SceneObject.Find(nameof(MyPageV2)) || SceneObject.Find(nameof(Webbase)) || ShortCutCtrl.IsMenuDispOn())
                Player.Press(Key.Escape);
            Player.Wait(1);
        }
        Assert.True(IsFree(), $"{story}\nstuck in {Scenes.Active.Name}");
    }
}
