using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// Finds the click that begins and ends between two frames, as a tap on a touchpad does, or any click during a long frame. The library
/// keeps only a button's last state, but each of its events also overwrites the current gesture. So a gesture that no mouse can make
/// is put there: when that is gone and no button has changed, one went down and up. Which one is not known.
/// </summary>
sealed class BriefClicks
{
    /// <summary>The kind of automation event that sets the gesture.</summary>
    const uint SetGesture = 17;

    const Gesture Mark = Gesture.PinchOut;

    static readonly MouseButton[] Buttons = Enum.GetValues<MouseButton>();

    bool isMarked;

    /// <summary>Once a frame: whether there was one since the last call, at the place where the mouse is now.</summary>
    public unsafe bool Take()
    {
        // A press clears the drag vector and a move sets it: neither a release alone nor a click somewhere else counts.
        bool wasClicked = isMarked && Raylib.GetGestureDetected() != Mark && Raylib.GetGestureDragVector() == Vector2.Zero
            && Array.TrueForAll(Buttons, static button => Raylib.IsMouseButtonUp(button) && !Raylib.IsMouseButtonReleased(button));
        var marking = new AutomationEvent { Type = SetGesture };
        marking.Params[0] = (int)Mark;
        Raylib.PlayAutomationEvent(marking);
        isMarked = Raylib.GetGestureDetected() == Mark;
        return wasClicked;
    }
}
