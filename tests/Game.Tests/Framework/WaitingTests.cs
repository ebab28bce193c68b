/*
 * Drives the loader's wipe, loading screen and connecting sign and the set-up indicator frame by
 * frame, and checks what is on screen and when callbacks run. Both are reached through their
 * static instances, so within a test the state left by one call is what the next one meets, and
 * the order of calls is part of the test. Results are read from scene objects found by name, from
 * the loader's own queries, and from the list that the callbacks write to.
 */
namespace GlassTide.Tests;

public class WaitingTests : ServicesTest
{
    static SceneLoader Loader => SceneLoader.s_inst!;
    static LoadingTC Indicator => LoadingTC.s_inst!;
    /// <summary>
    /// xUnit makes a new instance for each case, so the list starts empty every time.
    /// </summary>
    readonly List<string> heard = [];

    [Fact]
    public void The_wipe_covers_blocks_touches_while_it_moves_and_opens_again()
    {
        // A callback set while no wipe moves still has to run; it is heard ahead of the one set
        // during the fade.
        Loader.SetFadeCallBack(() => heard.Add("idle"));
        Step();
        Loader.FadeOut(.2f);
        Loader.SetFadeCallBack(() => heard.Add("covered"));
        Assert.True(Loader.IsFadeExec());
        // The wipe takes .2 s. At .1 s it is halfway and the guard takes the touch; at .25 s the
        // guard is gone, while the panes stay to cover the scene.
        Player.Wait(.1);
        Assert.Equal("Guard", Pointer.Topmost(new(100, 100))?.Owner.Name);
        Player.Wait(.15);
        Assert.Equal(["idle", "covered"], heard);
        Assert.Null(SceneObject.Find("Guard"));
        Assert.NotNull(SceneObject.Find("Panes"));

        // Covering what is covered only changes the colour.
        Loader.FadeOut(Colour.White, .2f);
        Assert.False(Loader.IsFadeExec());
        Assert.Equal(Colour.White, Loader.sprWipe!.Colour);
        Loader.FadeIn(.2f);
        Player.Wait(.25);
        Assert.Null(SceneObject.Find("Panes"));
        Loader.FadeIn(.2f);
        Assert.False(Loader.IsFadeExec());
    }

    /// <summary>The next screen is set up behind the covered one: what takes long or fails there must be seen.</summary>
    [Fact]
    public void Loading_screens_and_messages_lie_above_the_wipe_and_its_guard_above_all()
    {
        // A lookup, because several panels may share the name "Root". Single() fails if one of the
        // other names is absent or doubled.
        var depths = Services.GetAllBelow<Panel>(inactiveToo: true).ToLookup(panel => panel.Owner.Name, panel => panel.Depth);
        int[] order = [depths["Panes"].Single(), depths["LoadingScreen"].Single(), .. depths["Root"], depths["Guard"].Single()];
        Assert.Equal(order.Order(), order);
    }

    [Fact]
    public void Progress_is_one_value_for_all_and_is_shown_in_whole_percent()
    {
        Loader.LoadingGUIOn(true);
        Loader.LoadingGUIOff(true); // there was nothing to load
        Player.Wait(.5);
        Assert.Null(SceneObject.Find("LoadingScreen"));
        Loader.LoadingGUIOn(true);
        Loader.LoadingGUIOn(true);
        Step(2);
        // Adding counts in percent of what was left when it started: from 40 that is 60, so 50
        // gives 40 + 30 = 70. The next add starts from 40 again, not from 70: 9.9 gives 45.94, and
        // the label cuts that to 45%.
        Loader.UpdateProgress(40);
        Loader.StartProgressAdd();
        Loader.UpdateProgressAdd(50);
        Assert.Equal(70, Loader.GetProgressPersent());
        Loader.UpdateProgressAddF(9.9f);
        Assert.Equal("45%", SceneObject.Find("Percent")!.Get<Label>()!.Text);
        // The top is capped, so 150 is kept as 100; a value below zero is kept as given.
        Loader.UpdateProgress(150);
        Assert.Equal(100, Loader.loadProgress);
        Loader.UpdateProgress(-5);
        Assert.Equal(-5, Loader.loadProgress);
        Loader.LoadingGUIOff(true);
        Assert.Equal((false, 0), (Loader.IsLoadingGUIOn(), Loader.GetProgressPersent()));
        Player.Wait(.5);
        Assert.Null(SceneObject.Find("LoadingScreen"));
        Loader.LoadingGUIOn(false);
        Player.Wait(.5);
        Assert.Equal("0%", SceneObject.Find("Percent")!.Get<Label>()!.Text);
    }

    [Fact]
    public void A_prepared_screen_stands_in_once()
    {
        Loader.SwitchBattleTips();
        var tips = new SceneObject("Tips", Loader.m_loadTop) { Active = false };
        var screen = tips.Add<PreparedScreen>();
        Loader.m_LoadingGUIB = tips;
        Loader.SwitchBattleTips();
        Loader.LoadingGUIOn(true);
        Loader.UpdateProgress(30);
        Assert.Equal((true, 30), (screen.Shown, screen.Percent));
        Loader.LoadingGUIOff(true);
        Assert.False(screen.Shown);
        Step(4);
        // The variable still holds its reference, so only SceneObject's own == can make this true
        // for an object that is gone. Assert.Null would look at the bare reference and fail.
        Assert.True(tips == null);
        Loader.LoadingGUIOn(true);
        Assert.NotNull(SceneObject.Find("LoadingScreen"));
    }

    /// <summary>
    /// The screen is due after 2 s and then stays for at least .5 s. A set-up of 1.9 s ends unseen,
    /// one of 2.1 s is held until 2.5, and one of 4 s has long passed the minimum and ends at once.
    /// </summary>
    [Theory]
    [InlineData(1.9, "end@1.9")]
    [InlineData(2.1, "show@2.0 end@2.5")]
    [InlineData(4, "show@2.0 end@4.0")]
    public void A_short_set_up_shows_nothing_and_a_long_one_is_seen(double length, string expected)
    {
        double start = Clock.Now;
        // Cuts the time to tenths. The added .1 forgives a callback up to a hundredth of a second
        // early: 1.995 s gives 19.95 + .1 and still reads 2.0.
        void Note(string what) => heard.Add(FormattableString.Invariant($"{what}@{Math.Floor((Clock.Now - start) * 10 + .1) / 10:0.0}"));
        Indicator.BeginTC(() => Note("show"));
        Player.Wait(length);
        Assert.True(Indicator.IsExec());
        Indicator.EndTC(() => Note("end"));
        Player.Wait(1);
        Assert.Equal(expected, string.Join(" ", heard));
        Assert.False(Indicator.IsExec());
    }

    [Fact]
    public void A_set_up_that_is_given_up_while_the_loading_screen_shows_is_over_too()
    {
        Indicator.BeginTC(() => heard.Add("show"));
        Player.Wait(2.1);
        // Without a callback the end must still clear the running state, even though the screen is
        // up.
        Indicator.EndTC(null);
        Player.Wait(1);
        Assert.Equal(["show"], heard);
        Assert.False(Indicator.IsExec());
    }

    /// <summary>
    /// The sign is due after 10 s and stays for at least .5 s: an exchange of 10.2 s therefore ends
    /// at 10.5, while one of 12 s shows it for 2 s and ends on time.
    /// </summary>
    [Theory]
    [InlineData(9, 0, 9)]
    [InlineData(10.2, .5, 10.5)]
    [InlineData(12, 2, 12)]
    public void Only_a_slow_exchange_is_told_and_then_long_enough(double length, double seen, double end)
    {
        double start = Clock.RealNow, ended = 0, shown = 0;
        Loader.StartTask(Loader.ConnectingIconDispCor(() => ended = Clock.RealNow - start));
        // Runs on past the longest case and counts each frame with the sign as 1/60 s, until the
        // callback has set the end time. The tolerance of .05 s below is three such frames.
        for (int i = 0; i < 14 * 60; i++)
        {
            if (Clock.RealNow - start >= length)
                Loader.ConnectingIconSetTerm(true);
            Step();
            if (SceneObject.Find("ConnectingSign") && ended == 0)
                shown += 1 / 60.0;
        }
        Assert.InRange(shown, seen - .05, seen + .05);
        Assert.InRange(ended, end - .05, end + .05);
        Assert.False(Loader.IsConnectingIconOn());
    }

    [Fact]
    public void An_exchange_that_begins_as_another_ends_is_watched_for_itself()
    {
        Loader.StartTask(Loader.ConnectingIconDispCor(() => heard.Add("first")));
        // No frame passes between this end and the next start, so the end must reach the first
        // exchange alone. The second then has its sign at 10.2 s and needs an end of its own.
        Loader.ConnectingIconSetTerm(true);
        Loader.StartTask(Loader.ConnectingIconDispCor(() => heard.Add("second")));
        Player.Wait(10.2);
        Assert.Equal(["first"], heard);
        Assert.True(Loader.IsConnectingIconOn());
        Loader.ConnectingIconSetTerm(true);
        Player.Wait(.5);
        Assert.Equal(["first", "second"], heard);
    }

    [Fact]
    public void Loading_goes_before_connecting()
    {
        Loader.ConnectingIconOn(true);
        Assert.True(Loader.IsConnectingIconOn());
        Loader.LoadingIconOn();
        Player.Wait(.5);
        Assert.Equal((true, false), (Loader.IsLoadingIconOn(), Loader.IsConnectingIconOn()));
        Loader.ConnectingIconOn(false);
        Assert.False(Loader.IsConnectingIconOn());
        Loader.LoadingIconOff();
        Loader.LoadingGUIOn(true);
        Player.Wait(.5);
        // Under the loading screen, too, a request for the connecting sign leaves it off.
        Loader.ConnectingIconOn(false);
        Assert.Equal((false, false), (Loader.IsLoadingIconOn(), Loader.IsConnectingIconOn()));
    }

    /// <summary>
    /// Records what the loader asks of a prepared screen. It reports no running tween, so there is
    /// no animation to wait for.
    /// </summary>
    sealed class PreparedScreen : Component, IDownloadScreen
    {
        public bool Shown;
        public int Percent;

        public void PlayTween(int no) => Shown = true;
        public void StopTween(int no) => Shown = false;
        public bool IsExecTween() => false;
        public void UpdateProgress(int persent) => Percent = persent;
        public void UpdateProgressF(float persent) => Percent = (int)persent;
    }
}
