/*
 * Plays the dungeon event against the test service, from its list of levels to its gates and
 * reward windows. A test first prepares the service with Win, Ask, Change or Fail, because the
 * screen takes its state from the replies it gets when it opens. It then opens the event, awaits a
 * screen that accepts input, and taps. Results are read from labels and buttons, and from the
 * requests in Sent.
 */
namespace GlassTide.Tests;

public class DungeonScreenTests : EventTest
{
    const string Event = "evid_explore1";

    /// <summary>
    /// Looked up anew at each use, since the list changes with the layer; Single fails unless there
    /// is exactly one gate.
    /// </summary>
    static SceneObject Gate => SceneObject.All<button_key>().Single().Owner;

    /// <summary>The dungeon tells what the first wins have paid. Returns the counts.</summary>
    List<string> CloseFirstRewards()
    {
        // The counts must be read before the tap, which closes the window that shows them.
        Player.WaitFor("button_ok", 10);
        Player.Wait(.5);
        var counts = SceneObject.All<recieve_item>().Select(line => line.m_count.Text).ToList();
        Player.TapWhenReady("button_ok");
        return counts;
    }

    static SceneObject Level(int level) => SceneObject.All<stage_root>().Single(cell => cell.m_Level == level).Owner;

    /// <summary>
    /// For a layer that starts at 11, level 13 is near enough to the top to need no centring, and
    /// 14 is centred itself. Level 20 is at the end, so the centre stays at 18, or at 19 when the
    /// gate adds a row.
    /// </summary>
    [Theory]
    [InlineData(13, true, null)]
    [InlineData(14, true, 14)]
    [InlineData(20, true, 19)]
    [InlineData(20, false, 18)]
    public void The_list_is_centred_so_that_the_level_is_seen(int level, bool hasGate, int? centre) =>
        Assert.Equal(centre, DungeonLevels.CentreFor(level, 11, hasGate));

    [Fact]
    public void The_gate_takes_the_keys_and_the_arrows_lead_back_to_the_first_layer()
    {
        // The ten wins bring the three keys that the first gate takes, and they make their first
        // rewards come up when the event opens.
        for (int level = 1; level <= 10; level++)
            Win($"d1_{level}");
        OpenEvent(Event);
        Assert.Equal(["300", "600", "1"], CloseFirstRewards().Take(3));
        var screen = Await<DeepDungeon_Top>();
        Assert.Equal(("3", false), (screen.m_Key_n.Text, screen.m_Down.Enabled));
        Player.Tap(Gate);
        Await<DeepDungeon_Top>();
        Assert.Equal(("2", "0"), (screen.m_Flooor_number.Text, screen.m_Key_n.Text));
        Assert.False(Gate.Get<Button>()!.Enabled);

        // The arrow only chooses the layer; button_move goes there.
        Player.Tap("button_up");
        Player.Tap("button_move");
        Await<DeepDungeon_Top>();
        Assert.True(Level(1).Get<stage_root>()!.IsCleared);
        TapInList(Gate);
        Await<DeepDungeon_Top>();
        Assert.Equal("2", screen.m_Flooor_number.Text);
        // The second tap on the open gate just leads through it: no further unlock is sent and no
        // keys are needed.
        Assert.Single(Sent, "exploration_unlock");
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(0, true)]
    public void A_first_reward_that_finds_no_room_is_said_to_wait_among_the_presents(int room, bool isBoxed)
    {
        LeaveRoomForCards(room);
        // Opens level 5 ahead of its turn, so it can be won without the four levels before it.
        Ask(Service.exploration_unlock(Event, 5));
        Win("d1_5");
        OpenEvent(Event);
        Player.WaitFor("button_ok", 10);
        Assert.Equal(isBoxed, SceneObject.All<DeepDungeon_Top>().Single().BoxedNotice.Active);
    }

    [Fact]
    public void The_deepest_layer_ends_at_the_final_gate()
    {
        // The rounds win levels 1 to 10 and then 11 to 20. The layer is selected by its first
        // level, gate - 10, before its gate is unlocked, which leads to layer 3.
        foreach (int gate in (int[])[11, 21])
        {
            for (int level = gate - 10; level < gate; level++)
                Win($"d1_{level}");
            Ask(Service.exploration_select(Event, gate - 10));
            Ask(Service.exploration_unlock(Event, gate));
        }
        OpenEvent(Event);
        var screen = Await<DeepDungeon_Top>();
        Assert.Equal(("3", true, false), (screen.m_Flooor_number.Text, Gate.Get<button_key>()!.FinalNotice!.Active, Gate.Get<Button>()!.Enabled));
        Assert.NotNull(screen.m_BG_dec_texture.Texture);
    }

    [Fact]
    public void A_skipped_level_is_opened_first_and_a_gate_without_its_keys_stays_shut()
    {
        OpenEvent(Event);
        Await<DeepDungeon_Top>();
        Assert.All(Level(10).GetAllBelow<Button>(), button => Assert.True(button.Enabled));
        TapInList(Level(10), "item_button");
        AwaitScene(Mission_SupportSelect2.Scene);
        Assert.Equal(("d1_10", 10), (Mission_Top2.s_selectQuest, Mission_FinalCheck_Add.s_addinfo!.GetLong("level")));

        // Winning only this level lets the gate be tapped but does not bring enough keys.
        Win("d1_10");
        OpenEvent(Event);
        CloseFirstRewards();
        Await<DeepDungeon_Top>();
        Player.Tap(Gate);
        Player.Wait(.6);
        Assert.Contains("不足", DialogWords);
        Answer(1);
        Await<DeepDungeon_Top>();
        // This one request is the opening of level 10; the refused gate sent none.
        Assert.Single(Sent, "exploration_unlock");
    }

    [Fact]
    public void The_back_key_closes_the_windows_of_a_level_before_it_leaves()
    {
        OpenEvent(Event);
        var screen = Await<DeepDungeon_Top>();
        foreach (string button in (string[])["button_reward", "button_medal"])
        {
            TapInList(Level(1), button);
            Player.Wait(1.5);
            Assert.False(screen.CanAct);
            Player.Press(Key.Escape);
            Await<DeepDungeon_Top>();
        }
        Player.Wait(.5);
        // The window is closed by now, so its line is found only among the inactive objects too.
        Assert.Equal("300", SceneObject.All<recieve_item>(inactiveToo: true).Single().m_count.Text);
        Player.Press(Key.Escape);
        Await<Mission_Top2>();
    }

    [Fact]
    public void A_held_arrow_runs_through_the_layers_and_the_final_gate_leads_nowhere()
    {
        Change("exploration_select", reply =>
        {
            // Level 95 lies in the tenth layer of ten levels, which gives the arrow nine layers to
            // run through without winning them. The tenth stage's status and the missing lock_info
            // make the gate a final one.
            reply["exploration_level"] = 95;
            reply["stages"]![9]!["status"] = 2;
            reply.Remove("lock_info");
        });
        OpenEvent(Event);
        var screen = Await<DeepDungeon_Top>();
        TapInList(Gate);
        Assert.True(screen.CanAct && Gate.Get<button_key>()!.FinalNotice!.Active);

        var arrow = Player.PlaceOf(screen.m_Down.Owner);
        Input.PushMove(arrow);
        Input.PushDown(arrow);
        // The press is held without a release. The number is still 1 after 0.45 seconds, then runs
        // on to 10, where the down arrow is switched off.
        Player.Wait(.45);
        Assert.Equal("1", screen.m_Flooor_number.Text);
        Player.Wait(2);
        Input.PushUp(arrow);
        Player.Step(2);
        Assert.Equal(("10", true, false), (screen.m_Flooor_number.Text, screen.m_Up.Enabled, screen.m_Down.Enabled));
    }

    [Fact]
    public void A_level_that_costs_too_much_offers_EP_and_does_not_start()
    {
        OpenEvent(Event);
        Await<DeepDungeon_Top>();
        // Emptied only when the screen is ready, so that the replies for opening it cannot fill EP
        // again.
        ParamWatcher.player2.ep = 0;
        ParamWatcher.player2.ep0 = 0;
        TapInList(Level(1), "item_button");
        Player.Wait(.6);
        Assert.Contains("EP", DialogWords);
        Player.Press(Key.Escape);
        Await<DeepDungeon_Top>();
    }

    [Fact]
    public void A_failed_request_leads_back_to_the_events()
    {
        // Has to be set before the event opens, because opening it sends this request.
        Fail("exploration_select");
        OpenEvent(Event);
        Answer(1);
        Await<Mission_Top2>();
    }
}
