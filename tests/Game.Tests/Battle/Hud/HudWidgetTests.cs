/*
 * Checks the parts of the battle HUD one at a time by calling them directly and reading back their
 * public fields. The constructor opens the gallery's HUD room and keeps the HUD it finds there,
 * and as xUnit makes a new instance for each case, the cases get a room opened anew. A test sets a
 * value, lets game time pass with Player.Wait or Player.Step, and then compares what the widgets
 * show. The waits matter, since gauges, captions and dialogs reach their end state over several
 * frames.
 */
using System.Numerics;
using GlassTide.Gallery;
using static GlassTide.CharaInfo;

namespace GlassTide.Tests;

/// <summary>The HUD's gauges, icons, clock and relay dialogs, without a battle behind them.</summary>
public class HudWidgetTests : HeadlessTest
{
    readonly BattleUI2 hud;

    public HudWidgetTests()
    {
        // The room has to be open and half a second old before s_inst is read below.
        Rooms.Open("gallery/battlehud");
        Player.Wait(0.5);
        hud = BattleUI2.s_inst!;
    }

    [Fact]
    public void An_SP_update_that_arrives_late_is_dropped_but_only_against_its_own_side()
    {
        // The indexes rise in the order they are drawn. The left gauge takes the newest first, yet
        // the right one must still accept the smaller "newer" index; "older" then comes after
        // "newer" on that same side and is dropped, so 60 stays and 10 is lost.
        int older = hud.GetNewSpIndex(), newer = hud.GetNewSpIndex(), newest = hud.GetNewSpIndex();
        hud.SetSpGauge(false, 50, newest, false);
        hud.SetSpGauge(true, 60, newer, false);
        hud.SetSpGauge(true, 10, older, false);
        Assert.Equal((60, 50), (hud.m_userPanel.m_spR.GetTo(), hud.m_userPanel.m_spL.GetTo()));
    }

    [Theory]
    [InlineData(0, "任務を継続しますか？")]
    [InlineData(50, "共鳴石を50個消費して、任務を継続しますか？\n所持共鳴石：250 [C84D04]→ 200 個")]
    [InlineData(300, "共鳴石を300個消費して、任務を継続しますか？\n所持共鳴石：250 個")]
    public void The_offer_to_continue_speaks_of_stones_only_where_it_takes_some(int cost, string text)
    {
        // With 250 stones owned, a cost of 50 shows the remainder, 250 - 50 = 200, while a cost of
        // 300 cannot be paid and shows the 250 alone. A cost of 0 leaves out the stones
        // altogether.
        ParamWatcher.settings = Json.Parse($$"""{ "use_item": { "continue": { "mst_item_id": "jewel", "count": {{cost}} } } }""")!;
        (ParamWatcher.player ??= new())["items"] = Json.Array(new Json { ["mst_item_id"] = "jewel", ["count"] = 250 });
        Assert.StartsWith(text, BtlRetryWindow.OfferText());
    }

    /// <summary>
    /// A value of 1 in 1000 shows a fill of 0.05, not 0.001, so that a small rest stays visible,
    /// and 5000 is held at 1. With 300 in 3 segments a segment holds 100: 150 is half of the
    /// second, and 200 shows 0 because the next segment has just begun. The int.MaxValue row
    /// catches overflow.
    /// </summary>
    [Theory]
    [InlineData(1000, 1, 0, 0)]
    [InlineData(1000, 1, 1, 0.05f)]
    [InlineData(1000, 1, 5000, 1)]
    [InlineData(300, 3, 150, 0.5f)]
    [InlineData(300, 3, 200, 0)]
    [InlineData(int.MaxValue, 1, int.MaxValue, 1)]
    public void A_gauge_moves_to_the_fill_of_its_value(int max, int segments, int value, float fill)
    {
        var gauge = hud.CreateCharaUI(true, "test").m_hp;
        // Starts at a quarter of the maximum, which differs from the target in all rows, so the
        // gauge has to move.
        gauge.Init(max / 4, max, segments);
        gauge.Set(value);
        Player.Wait(0.4);
        Assert.Equal(fill, gauge.m_gauge.Fill, 3);
    }

    /// <summary>
    /// Segments end at 100, 200 and 300. Going from 90 to 250 crosses two of those ends but raises
    /// no cycle event, because the move doesn't stop on one; 99 to 100 does. Reaching 300 raises
    /// full in place of cycle.
    /// </summary>
    [Theory]
    [InlineData(99, 100, "cycle end")]
    [InlineData(90, 250, "end")]
    [InlineData(250, 300, "full end")]
    [InlineData(300, 50, "end")]
    public void Only_the_last_step_of_a_move_raises_events(int from, int to, string events)
    {
        var gauge = hud.CreateCharaUI(true, "test").m_hp;
        var heard = new List<string>();
        gauge.SetCycleFullEvent(() => heard.Add("cycle"));
        gauge.SetFullEvent(() => heard.Add("full"));
        gauge.SetMoveEndEvent(() => heard.Add("end"));
        // The handlers are in place before Init, so an event raised by setting the start value
        // would be heard as well and fail the test.
        gauge.Init(from, 300, 3);
        gauge.Set(to);
        Player.Wait(0.5);
        Assert.Equal(events, string.Join(' ', heard));
    }

    [Fact]
    public void An_icon_stays_for_the_same_status_and_goes_for_one_without_a_picture()
    {
        var overlay = hud.CreateCharaUI(true, "test");
        var anchor = overlay.m_hp.m_statusRoot2!;
        overlay.SetStatusIcon(Status.AgiUp);
        var icon = anchor.GetBelow<Sprite>()!;
        overlay.SetStatusIcon(Status.AgiUp);
        // A frame passes before the children are counted, so that a removal or a second icon due
        // in that frame shows.
        Player.Step();
        Assert.Same(icon.Owner, Assert.Single(anchor.Children));
        Assert.Equal("agl_up", icon.Picture);
        overlay.SetStatusIcon(Status.Stun);
        Player.Step();
        Assert.Empty(anchor.Children);
    }

    /// <summary>
    /// With a maximum the warning goes by what is left, 180 - 171 = 9 seconds; with a maximum of 0
    /// the time itself is what is left. 5.678 seconds round to 05.68, but 9.999 stays at 09.99 and
    /// doesn't carry over to 10.
    /// </summary>
    [Theory]
    [InlineData(125.678f, 180, "02:05.68", false)]
    [InlineData(171, 180, "02:51.00", true)]
    [InlineData(9.999f, 0, "00:09.99", true)]
    public void The_clock_shows_hundredths_and_warns_in_the_last_ten_seconds(float time, float max, string shown, bool warns)
    {
        var clock = hud.m_timeCounterB;
        hud.SetTimer(time, max, alert: true);
        Assert.Equal(shown, $"{clock.m_minuteLabel.Text}:{clock.m_secLabel.Text}.{clock.m_msecLabel.Text}");
        Assert.Equal(warns, clock.m_alert.Active);
    }

    /// <summary>
    /// A count of 0 must give back the centre. The distance is held against a range because of
    /// float rounding, and a NaN from a division by zero would fall outside it too.
    /// </summary>
    [Theory]
    [InlineData(0, 5, 0.8f, 0)]
    [InlineData(3, 5, -0.4f, -0.3f)]
    [InlineData(0, 0, 0, 0)]
    public void Drops_that_appear_together_are_spread(int number, int count, float x, float y) =>
        Assert.InRange(Vector3.Distance(new Vector3(x, y, 0), BattleUI2.DropItemOrderPosition(Vector3.Zero, number, count)), 0, 1e-5f);

    [Fact]
    public void The_relay_windows_keep_the_first_press_show_no_more_stages_than_fit_and_destroy_themselves()
    {
        var stages = hud.BattleRelayStageOpen([.. Enumerable.Range(0, 6).Select(i => new BattleCtrl2.RelayCheck.RelayStageInfo { name = $"{i}" })]);
        var window = hud.BattleRelayDialogOpen(2, 30, 100, BattleRelayDlg.OpenMode.OpenIn, 12)!;
        var dialog = window.Get<BattleRelayDlg>()!;
        Assert.Contains("12", dialog.m_bp_txt!.Text);
        Assert.Equal(0.3f, dialog.m_bp_bar!.Fill);
        Player.TapWhenReady("go_on");
        Player.Tap("retire");
        Assert.Equal(BattleRelayDlg.Result.CONTINUE, dialog.relayResult);
        // The result still holds the first press, go_on, although retire was tapped after it. The
        // window then has a second to destroy itself, and the stage list is tapped after that.
        hud.BattleRelayDialogClose(window);

        var entries = stages.GetAllBelow<BattleRelaySelect>();
        Player.StepUntil(() => !window, 1);
        Player.Tap(entries[2].Owner);
        Player.Step();
        // Six stages were offered and four entries exist. Tapping index 2 ticks that entry alone.
        Assert.Equal([false, false, true, false], entries.Select(entry => entry.m_check.Active));
        Assert.Equal(2, stages.Get<BattleRelayStage>()!.selected);
    }

    [Fact]
    public void A_wave_caption_that_replaces_one_still_opening_leaves_nothing_behind()
    {
        hud.StartWaveTelop(1, 1, 3);
        // After 0.1 seconds the first caption is still opening, which is the moment at which a
        // replacement could leave it behind.
        Player.Wait(0.1);
        hud.StartWaveTelop(1, 2, 3);
        Player.Wait(1);
        Assert.Equal("2/3", Assert.Single(SceneObject.All<WaveProgressUI>()).m_progressLabel.Text);
        hud.TermWaveTelop();
        Player.Wait(0.7);
        Assert.Empty(SceneObject.All<WaveProgressUI>());
        Assert.False(hud.m_waveCam.Enabled || hud.GetWaveTelopResult());
    }

    [Fact]
    public void Frames_with_a_running_clock_and_moving_gauges_allocate_nothing()
    {
        Player.Tap("raid");
        SceneObject.All<PageList>().Single().Enabled = false; // the gallery's own list does allocate
        var overlays = SceneObject.All<CharaUIBase2>();
        // The first 300 frames are a warm-up, so that one-time allocations are over before the
        // count begins. The counter covers this thread alone.
        Run(300);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Run(int frames)
        {
            for (int frame = 0; frame < frames; frame++)
            {
                hud.SetTimer(100 - frame / 60f, 0, alert: true);
                // A new index per call keeps the update from being dropped as late, and the
                // remainder keeps SP from 0 to 299.
                hud.SetSpGauge(true, frame % 300, hud.GetNewSpIndex(), false);
                foreach (var overlay in overlays)
                    overlay.SetTime(frame % 100);
                World.Step(1 / 60.0);
                Renderer.Draw();
            }
        }
    }
}
