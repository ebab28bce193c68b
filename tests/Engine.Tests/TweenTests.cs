/*
 * Checks how tweens carry a widget's value over time: by style, in groups, by clock, along curves
 * and at what cost. A test hangs tweens on objects below the Root of its base class, lets frames
 * pass with Step or Player.Wait, and reads the value back from the widget itself. Step can be
 * given the length of a frame, so the first test knows the exact value after each one.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class TweenTests : WidgetTest
{
    /// <summary>
    /// Steps of 1/16 s make the delay two steps long and the way four, so each step adds 25. After
    /// the full 0.25 s Once stays at 100, Loop is back at 0, and PingPong turns at 100 and returns
    /// to 75. These times are exact in binary, which lets the places be compared as text.
    /// </summary>
    [Theory]
    [InlineData(TweenStyle.Once, "0 25 50 75 100 100")]
    [InlineData(TweenStyle.Loop, "0 25 50 75 0 25")]
    [InlineData(TweenStyle.PingPong, "0 25 50 75 100 75")]
    public void A_tween_goes_its_way_by_its_style_after_its_delay(TweenStyle style, string way)
    {
        Recorder.Heard.Clear();
        var box = Add("box", x: -1);
        var bell = box.Add<Recorder>();
        var tween = box.Add<TweenPosition>(tween =>
        {
            (tween.To, tween.Duration, tween.Delay, tween.Style) = (new Vector3(100, 0, 0), 0.25f, 0.125f, style);
            tween.End = new Binding { Target = bell.Owner, Method = "Hit", Argument = 1 };
        });
        Step(1, 0.0625);
        // Half the delay has passed, so the box must still stand at its own -1 and not at the
        // tween's beginning, 0.
        Assert.Equal(-1, box.LocalPosition.X);
        var places = new List<float>();
        for (int i = 0; i < 6; i++)
        {
            Step(1, 0.0625);
            places.Add(box.LocalPosition.X);
        }
        Assert.Equal(way, string.Join(" ", places));
        Assert.Equal(style == TweenStyle.Once, !tween.Enabled);
        Assert.Equal(style == TweenStyle.Once ? 1 : 0, Recorder.Heard.Count(line => line == "hit 1"));
    }

    [Fact]
    public void Groups_play_together_and_end_once_and_an_empty_one_ends_at_once()
    {
        int ended = 0;
        Tween.PlayGroup(Root, 7, () => ended++);
        Assert.Equal(1, ended);
        var panel = Add("panel").Add<Panel>();
        // One after the other on the same value: the group begins with what the first one says.
        panel.Owner.Add<TweenAlpha>(t => (t.Group, t.From, t.To, t.Duration, t.Enabled) = (7, 0, 1, 0.1f, false));
        // Runs from 0.3 s to 0.4 s: at 0.2 s the alpha rests at the first tween's 1, at 0.5 s it
        // has come to 0.5.
        panel.Owner.Add<TweenAlpha>(t => (t.Group, t.From, t.To, t.Duration, t.Delay, t.Enabled) = (7, 1, 0.5f, 0.1f, 0.3f, false));
        var loop = Add("loop", parent: panel.Owner).Add<TweenScale>(t => (t.Group, t.Style) = (7, TweenStyle.PingPong));
        var group = Tween.PlayGroup(Root, 7, () => ended++);
        Assert.Equal(0, panel.Alpha);
        Player.Wait(0.2);
        Assert.Equal((1, false), (panel.Alpha, group.IsDone));
        Player.Wait(0.3);
        Assert.Equal((0.5f, true, 2), (panel.Alpha, group.IsDone, ended));
        // The ping-pong still runs although the group is done, so a group doesn't wait for tweens
        // without an end.
        Assert.True(loop.Enabled);
        group = Tween.PlayGroup(Root, 7, () => ended++, forward: false);
        // Switching off the panel, and with it the loop below it, must finish a group that is
        // still under way and call back.
        panel.Owner.Active = false;
        Assert.Equal((true, 3), (group.IsDone, ended));
    }

    [Fact]
    public void Menus_move_while_the_games_time_stands_still()
    {
        Clock.Scale = 0;
        var menu = Add("menu").Add<TweenPosition>(t => t.To = new Vector3(1, 0, 0));
        var fighter = Add("fighter").Add<TweenPosition>(t => (t.To, t.Scaled) = (new Vector3(1, 0, 0), true));
        Player.Wait(1.1);
        Assert.Equal((1, 0), (menu.Owner.LocalPosition.X, fighter.Owner.LocalPosition.X));
    }

    [Fact]
    public void Curves_begin_and_end_where_they_should()
    {
        foreach (var curve in Enum.GetValues<Curve>())
            Assert.Equal((0, 1), (MathF.Round(Curves.At(curve, 0), 4), MathF.Round(Curves.At(curve, 1), 4)));
        Assert.True(Curves.At(Curve.BackOut, 0.7f) > 1.05f);
        Assert.True(Curves.At(Curve.CubicOut, 0.5f) > Curves.At(Curve.Out, 0.5f));
    }

    [Fact]
    public void Five_hundred_cost_little_and_allocate_nothing()
    {
        for (int i = 0; i < 500; i++)
        {
            var box = Add("box");
            box.Add<Sprite>();
            Tween tween = (i % 4) switch
            {
                0 => box.Add<TweenPosition>(),
                1 => box.Add<TweenAlpha>(),
                2 => box.Add<TweenRotation>(),
                _ => box.Add<TweenColour>(),
            };
            (tween.Style, tween.Curve) = (TweenStyle.PingPong, Curve.Sine);
        }
        // Lets whatever is allocated only in the first frames happen before the count begins.
        Step(200);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        RealTime.Within(0.5, () => Step());
    }
}
