/*
 * Checks how pushed input events turn into the state that a frame sees. Pushing only queues an
 * event; the next Step applies it, and marks such as WasPressed, WasReleased, Began and Ended last
 * for that single frame. The tests therefore alternate pushes and steps and read the state of
 * Input in between.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class InputTests : EngineTest
{
    [Fact]
    public void Events_become_the_state_of_exactly_one_frame()
    {
        Input.PushKey(Key.Escape, true);
        Assert.False(Input.WasPressed(Key.Escape));
        Step();
        Assert.True(Input.WasPressed(Key.Escape) && Input.IsDown(Key.Escape) && !Input.WasReleased(Key.Escape));
        Step();
        Assert.True(!Input.WasPressed(Key.Escape) && Input.IsDown(Key.Escape));
        Input.PushKey(Key.Escape, false);
        Step();
        Assert.True(Input.WasReleased(Key.Escape) && !Input.IsDown(Key.Escape));
        Step();
        Assert.False(Input.WasReleased(Key.Escape));
    }

    [Fact]
    public void A_tap_within_one_frame_is_seen_and_a_lifted_finger_goes_a_frame_later()
    {
        Input.PushDown(new Vector2(10, 20), touch: 3);
        Input.PushMove(new Vector2(12, 20), touch: 3);
        Input.PushUp(new Vector2(15, 24), touch: 3);
        Step();
        // Index 0 belongs to touch number 0, which stays in the list even when nothing is pressed,
        // so finger 3 comes second. Its Delta covers the whole way within the frame: (15, 24) -
        // (10, 20) = (5, 4).
        var finger = Input.Touches[1];
        Assert.True(finger is { Number: 3, Began: true, Ended: true, IsDown: false } && finger.Delta == new Vector2(5, 4));
        Step();
        Assert.Equal(0, Assert.Single(Input.Touches).Number);
    }

    [Fact]
    public void Typing_keeps_its_order()
    {
        Input.PushText("日本");
        Input.PushKey(Key.Backspace, true);
        Input.PushKey(Key.Backspace, true);
        Input.PushText("x");
        Step();
        // Text and keys share one list, since two deletions before or after the "x" would leave
        // different texts.
        Assert.Equal([new(Key.None, "日本"), new(Key.Backspace, ""), new(Key.Backspace, ""), new(Key.None, "x")], Input.Keystrokes);
    }

    [Fact]
    public void Losing_the_focus_lets_go_of_everything_without_a_release_and_pauses()
    {
        var listener = new SceneObject("listener").Add<PauseListener>();
        Input.PushDown(Vector2.One);
        Input.PushKey(Key.Escape, true);
        Step();
        Input.PushFocus(false);
        Step();
        Assert.True(listener.Paused);
        // The key and the touch are up, but without the marks of a release, so that losing the
        // window does not count as a click.
        Assert.False(Input.IsDown(Key.Escape) || Input.WasReleased(Key.Escape) || Input.Touches[0].IsDown || Input.Touches[0].Ended);
        Input.PushFocus(true);
        Step();
        Assert.False(listener.Paused);
    }

    class PauseListener : Component
    {
        public bool Paused;
        protected override void OnPaused(bool paused) => Paused = paused;
    }
}
