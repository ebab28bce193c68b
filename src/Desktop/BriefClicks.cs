using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// Finds the click that begins and ends between two frames, as a tap on a touchpad does, or any click during a long frame. The library
/// keeps only a button's last state, but each of its events also overwrites the current gesture. So a gesture that no mouse can make
/// is put there: when that is gone and no button has changed, one went down and up, which one is not known; or the one that is held was
/// let go and pressed again.
/// </summary>
sealed class BriefClicks
{
    /// <summary>The kind of automation event that sets the gesture.</summary>
    const uint SetGesture = 17;

    const Gesture Mark = Gesture.PinchOut;

    static readonly MouseButton[] Buttons = Enum.GetValues<MouseButton>();

    bool isMarked;

    /// <summary>Whether at the last <see cref="Take"/> the left button turned out to have been let go and pressed again.</summary>
    public bool IsPressedAnew { get; private set; }

    /// <summary>Once a frame: whether there was one since the last call, at the place where the mouse is now.</summary>
    public unsafe bool Take()
    {
        // A press clears the drag vector and a move sets it: neither a release alone nor a click somewhere else counts.
        bool hasChanged = isMarked && Raylib.GetGestureDetected() != Mark;
        IsPressedAnew = hasChanged && Raylib.IsMouseButtonDown(MouseButton.Left)
            && Array.TrueForAll(Buttons, static button => !Raylib.IsMouseButtonPressed(button) && !Raylib.IsMouseButtonReleased(button));
        bool wasClicked = hasChanged && Raylib.GetGestureDragVector() == Vector2.Zero
            && Array.TrueForAll(Buttons, static button => Raylib.IsMouseButtonUp(button) && !Raylib.IsMouseButtonReleased(button));
        var marking = new AutomationEvent { Type = SetGesture };
        marking.Params[0] = (int)Mark;
        Raylib.PlayAutomationEvent(marking);
        isMarked = Raylib.GetGestureDetected() == Mark;
        return wasClicked;
    }
}
