/*
 * Checks the recapture event "a1": its area gauges, the show of rewards on entry, the choice of an
 * area and the ways out. Stages are won through Win before the event is opened, so the screen
 * finds the progress in the server's reply. WatchShow must run after OpenEvent in most tests,
 * because the areas take taps only when the reward windows have been confirmed. The host,
 * Mission_ExRoot, is tested too, with a bare list and with scene names it must refuse.
 */
namespace GlassTide.Tests;

public class RecaptureScreenTests : EventTest
{
    const string Event = "a1";

    static Mission_ExSelectRecapture? Recapture => SceneObject.All<Mission_ExSelectRecapture>().SingleOrDefault();

    /// <summary>
    /// The fill is what is left, 1 - ratio, kept between .05 and .95 while the ratio lies strictly
    /// between 0 and 1. So .01 gives .95 instead of .99, but exactly 0 and 1 give a full and an
    /// empty gauge.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(.01f, .95f)]
    [InlineData(.99f, .05f)]
    [InlineData(1, 0)]
    public void A_gauge_that_has_begun_looks_neither_empty_nor_full(float ratio, float fill) => Assert.Equal(fill, Area_base.FillAt(ratio));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_end_of_a_cycle_shows_every_reward_once_and_begins_the_next(bool hasVisited)
    {
        // An earlier visit must change nothing: it shows no reward itself and takes none away from
        // the later show.
        if (hasVisited)
        {
            OpenEvent(Event);
            Assert.Empty(WatchShow());
        }
        for (int area = 1; area <= 5; area++)
            Win($"a1_{area}", kills: 10);
        OpenEvent(Event);
        var rewards = WatchShow();
        Assert.Equal(7, rewards.Count);
        Assert.Contains("25", rewards[0]);
        Assert.Contains("共鳴石", rewards[^1]);
        Assert.Equal("2", Recapture!.m_Head.m_CycleText.Text);
        // A new cycle starts with full gauges and no area cleared, although all five were just
        // won.
        Assert.All(SceneObject.All<Area_base>(), area => Assert.Equal((1, false), (area.m_AttributeGauge.Fill, area.m_isClear)));

        // Opening the event once more must not repeat the show.
        OpenEvent(Event);
        Assert.Empty(WatchShow());
    }

    [Fact]
    public void An_area_is_selected_deselected_and_handed_to_the_party_list()
    {
        Win("a1_2");
        OpenEvent(Event);
        WatchShow();
        var screen = Recapture!;
        // The taps select area 1, deselect it by a second tap, select 5, and then go from 5
        // straight to 2. The flag says whether an area is selected afterwards.
        foreach (var (slot, canStart) in new[] { (1, true), (1, false), (5, true), (2, true) })
        {
            bool wasShown = screen.DispNowGO;
            Player.Tap($"Slot{slot}/area");
            // If a detail was open, the tap first closes it and the prompt comes in between.
            // Waiting for the prompt proves that the detail really closed before the next one
            // opened.
            if (wasShown)
                Player.StepUntil(() => screen.m_BG.m_Touch.curGN == TweenGroup.In, 1, "the prompt between two areas");
            Player.Wait(1);
            // Only area 2 was won, so only its detail shows a count other than 0.
            Assert.Equal(slot == 2, screen.m_Detail.m_Kunsho.Text != "0");
            Assert.Equal((canStart, canStart), (screen.m_Detail.m_Exec.Enabled, screen.m_SDChara.m_Chara2DPostion.Children.Count == 1));
        }
        // The 5 is the default number of kills in Win.
        Assert.Equal(("15", "5", "float_blue"), (screen.m_Detail.m_GlobalCount.Text, screen.m_Detail.m_KillCount.Text, screen.m_Detail.m_Base.Picture));
        Player.Tap("button_exec");
        AwaitScene(Mission_SupportSelect2.Scene);
        Assert.Equal(("a1_2", 1), (Mission_Top2.s_selectQuest, Mission_FinalCheck_Add.s_addinfo!.GetLong("cycle")));
    }

    [Fact]
    public void An_ended_event_shows_no_detail_and_can_be_left()
    {
        Change("recapture_select", reply => reply["event_end"] = 1);
        OpenEvent(Event);
        WatchShow();
        Player.Tap("Slot1/area");
        Player.Wait(1);
        Assert.False(Recapture!.m_Detail.m_Exec.Enabled);
        Player.Press(Key.Escape);
        Await<Mission_Top2>();
    }

    [Fact]
    public void An_area_that_costs_too_much_tells_of_BP_and_stays_selected()
    {
        // No account can pay this much, so the window speaks of the largest BP and offers no way
        // to start.
        Change("recapture_select", reply => reply["stages"]![0]!["bp"] = 99999);
        OpenEvent(Event);
        WatchShow();
        Player.Tap("Slot1/area");
        Player.Wait(1);
        Player.Tap("button_exec");
        Player.Wait(.6);
        Assert.Contains("最大BP", DialogWords);
        Answer(1);
        Assert.True(Await<Mission_ExSelectHead>() && Recapture!.DispNowGO);
    }

    [Theory]
    [InlineData("quest", Mission_SupportSelect2.Scene)]
    [InlineData("back", Mission_Top2.Scene)]
    public void A_plain_list_passes_its_choice_to_the_host(string choice, string scene)
    {
        OpenEvent(Event);
        WatchShow();
        // The list is built by hand from bare objects, with the host as its target, to show that
        // the host needs no more than the two messages of choice and return.
        var list = new SceneObject("List");
        var quest = new SceneObject("Quest");
        quest.SetParent(list);
        var item = quest.Add<Mission_ExSelectItem>();
        var select = list.Add<Mission_ExSelect>();
        select.EventTarget = Mission_ExRoot.s_inst!.Owner;
        // For "back" both clicks happen in the same frame. The return comes first and wins: the
        // item clicked after it must not open the support selection.
        if (choice == "back")
            select.OnClickReturn();
        item.OnClickItem();
        AwaitScene(scene);
    }

    [Fact]
    public void A_failed_request_leads_back_to_the_events()
    {
        Fail("recapture_select");
        OpenEvent(Event);
        Answer(1);
        Await<Mission_Top2>();
    }

    /// <summary>
    /// An empty name and a scene of the program itself are both answered with the load error, and
    /// the host then returns to the events.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("Boot")]
    public void The_host_opens_only_scenes_of_bundles(string scene)
    {
        Mission_ExRoot.LoadSceneName = scene;
        Scenes.Load(Mission_ExRoot.SCENE_NAME);
        Player.StepUntil(() => DialogWords.Contains("読み込みに失敗"));
        Answer(1);
        Await<Mission_Top2>();
    }

    /// <summary>Confirms every reward window until the screen takes taps, and returns what they named.</summary>
    List<string> WatchShow()
    {
        var rewards = new List<string>();
        while (true)
        {
            // Two things can end the wait: the screen takes taps, or a reward window is up.
            Player.StepUntil(
                () => Recapture?.m_Mission_ExSelectHead.CanAct == true || SceneObject.All<StageMedalBonusUI>().Count > 0, 30, "the show's next step");
            // The pattern matches a list of exactly one window; with none left the show is over.
            if (SceneObject.All<StageMedalBonusUI>() is not [var window])
                return rewards;
            Player.Wait(.6);
            rewards.Add(window.m_itemNameLabel.Text);
            Player.TapWhenReady(window.m_okButton.Owner);
            // The window must be gone before the next turn, or the same reward would be added
            // twice.
            Player.StepUntil(() => !window);
        }
    }
}
