/*
 * Checks how tween controls choose, start and stop groups of tweens on one object. Control builds
 * the object with its tweens, the tests send requests and step frames of 1/60 s, and Running reads
 * the enabled tweens themselves to compare with what the control reports. The last test needs no
 * frames: it looks at the group numbers right after the messages.
 */
namespace GlassTide.Tests;

public class TweenCtrlTests : HeadlessTest
{
    readonly SceneObject thing;

    /// <summary>
    /// Made here and not in a field initializer, which would run before the base constructor resets
    /// the world.
    /// </summary>
    public TweenCtrlTests() => thing = new SceneObject("thing");

    [Fact]
    public void The_last_request_of_a_frame_plays_its_group_and_stills_all_others()
    {
        var control = Control((0, 0), (1, 1), (2, 1), (3, 1));
        Step(2);
        Assert.False(control.IsExec());
        control.Play(1);
        control.Play(2);
        control.Play(3, .2f);
        Assert.Equal((true, 3), (control.IsExec(), control.curGN));
        Step();
        Assert.Equal([3], Running());
        // With the step above these are 13 frames, about .217 s: just past the .2 s given to Play,
        // far short of the tween's own second.
        Step(12);
        Assert.False(control.IsExec());
        // The duration stays for later plays.
        control.Play(3);
        Step(6);
        Assert.True(control.IsExec());
        Step(7);
        Assert.False(control.IsExec());
    }

    [Fact]
    public void Stopping_takes_a_waiting_request_back()
    {
        var control = Control((1, 1));
        control.Play(1);
        control.Stop(1);
        Step(2);
        Assert.Equal((false, -1, 0), (control.IsExec(), control.curGN, Running().Count));
    }

    [Fact]
    public void Another_number_written_plays_the_last_group_again_and_endless_tweens_count_as_idle()
    {
        var control = Control((1, .1f), (5, 1));
        control.Play(1);
        Step(10);
        control.curGN = 5;
        Step();
        // The 10 frames outlasted group 1's .1 s, so it runs again only because curGN was written;
        // group 5 stays still.
        Assert.Equal([1], Running());
        thing.Add<TweenScale>(tween => (tween.Group, tween.Style) = (7, TweenStyle.Loop));
        control.tws = null;
        control.Init();
        control.Play(7);
        Step();
        Assert.False(control.IsExec());
        Assert.Equal([7], Running());
    }

    [Fact]
    public void A_whole_panel_plays_as_one_and_may_leave_out_what_is_hidden()
    {
        Control((1, 1));
        var hidden = new SceneObject("hidden", thing);
        hidden.Add<TweenCtrl>();
        var all = thing.Add<TweenCtrl2>();
        hidden.Active = false;
        all.Play(1);
        Step(70);
        // After 70 frames the visible one-second tween is over, but the hidden child still counts
        // as busy unless the argument is true.
        Assert.Equal((false, true), (all.IsExec(true), all.IsExec(false)));
    }

    [Theory]
    [InlineData("2,a", 2, 1)]
    [InlineData("2,b,more", 1, 2)]
    [InlineData("2,", 2, 2)]
    [InlineData("0,a", 0, 0)]
    [InlineData("2,nobody", 1, 1)]
    [InlineData("2", 1, 1)]
    [InlineData("two,a", 1, 1)]
    public void Scripts_play_a_group_on_the_object_that_they_name(string request, int first, int second)
    {
        var (a, b) = (new SceneObject("a", thing).Add<TweenCtrln>(), new SceneObject("b", thing).Add<TweenCtrln>());
        var ofScreens = new SceneObject("a", thing).Add<TweenCtrl>();
        thing.Add<TweenCtrl2n>();
        thing.Send("PlayGroup", 1);
        thing.Send("PlayGroupOne", request);
        // PlayGroup has set both to 1, so a 1 here means that the request passed that object by.
        // An empty name reaches both, and so does group 0 despite its name. The plain TweenCtrl
        // stays at 0 though its object is also called "a".
        Assert.Equal((first, second, 0), (a.plyGN, b.plyGN, ofScreens.plyGN));
    }

    TweenCtrl Control(params (int Group, float Duration)[] tweens)
    {
        // Inactive while it is put together, so that nothing starts before each tween has its
        // group and duration.
        thing.Active = false;
        var control = thing.Add<TweenCtrl>();
        foreach (var (group, duration) in tweens)
            thing.Add<TweenPosition>(tween => (tween.Group, tween.Duration) = (group, duration));
        thing.Active = true;
        return control;
    }

    List<int> Running() => [.. thing.GetAllBelow<Tween>().Where(tween => tween.Enabled).Select(tween => tween.Group)];
}
