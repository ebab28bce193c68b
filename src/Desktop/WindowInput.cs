using System.Numerics;
using System.Text;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>Hands the window's events to the engine's input, once a frame.</summary>
sealed class WindowInput
{
    static readonly (KeyboardKey Code, Key Key)[] Keys =
    [
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Tab, Key.Tab),
        (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete), (KeyboardKey.Space, Key.Space),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.PageUp, Key.PageUp), (KeyboardKey.PageDown, Key.PageDown),
        (KeyboardKey.LeftShift, Key.Shift), (KeyboardKey.RightShift, Key.Shift),
        (KeyboardKey.LeftControl, Key.Control), (KeyboardKey.RightControl, Key.Control),
        (KeyboardKey.LeftSuper, Key.Control), // the command key of a Mac copies and pastes
        (KeyboardKey.LeftAlt, Key.Alt), (KeyboardKey.RightAlt, Key.Alt),
        .. Enumerable.Range(0, 26).Select(i => (KeyboardKey.A + i, Key.A + i)),
        .. Enumerable.Range(0, 10).Select(i => (KeyboardKey.Zero + i, Key.Digit0 + i)),
        .. Enumerable.Range(0, 10).Select(i => (KeyboardKey.Kp0 + i, Key.Digit0 + i)),
        .. Enumerable.Range(0, 12).Select(i => (KeyboardKey.F1 + i, Key.F1 + i)),
    ];

    readonly HashSet<KeyboardKey> held = [];
    readonly StringBuilder typed = new();
    readonly BriefClicks briefClicks = new();
    Vector2 place;
    bool focused = true;

    /// <summary>F11 or Alt+Enter was pressed since the last frame.</summary>
    public bool SwitchesFullScreen { get; private set; }

    public void Push()
    {
        bool now = Raylib.IsWindowFocused() && !Raylib.IsWindowMinimized();
        if (now != focused)
            Input.PushFocus(focused = now);
        PushMouse();
        PushKeys();
        PushText();
    }

    void PushMouse()
    {
        // macOS tells points, which are larger than the pixels of a fine screen.
        var pixel = Raylib.GetMousePosition() * Raylib.GetRenderWidth() / Raylib.GetScreenWidth();
        var point = Screen.FromWindow(pixel, Raylib.GetRenderHeight());
        // The library tells only where the mouse is now. A button that was let go counts where it was last seen down: in a long frame
        // the mouse has gone on since, and a click would look like a flick.
        bool wasClicked = briefClicks.Take(), isPressedAnew = briefClicks.IsPressedAnew;
        if (isPressedAnew || Raylib.IsMouseButtonReleased(MouseButton.Left))
            Input.PushUp(place);
        if (point != place)
            Input.PushMove(point);
        place = point;
        if (wasClicked || isPressedAnew || Raylib.IsMouseButtonPressed(MouseButton.Left))
            Input.PushDown(point);
        if (wasClicked)
            Input.PushUp(point);
        if (Raylib.IsMouseButtonPressed(MouseButton.Right))
            Input.PushKey(Key.RightButton, true);
        if (Raylib.IsMouseButtonReleased(MouseButton.Right))
            Input.PushKey(Key.RightButton, false);
        float notches = Raylib.GetMouseWheelMove();
        if (notches != 0)
            Input.PushWheel(notches);
    }

    void PushKeys()
    {
        bool alt = Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);
        SwitchesFullScreen = false;
        // A key that went down and up within one frame stands only in this queue.
        for (int code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
            if ((KeyboardKey)code == KeyboardKey.F11 || (KeyboardKey)code == KeyboardKey.Enter && alt)
                SwitchesFullScreen = true;
            else
                Press((KeyboardKey)code);
        foreach (var (code, key) in Keys)
        {
            if (!held.Contains(code))
                continue;
            if (Raylib.IsKeyPressedRepeat(code))
                Input.PushKey(key, true);
            if (Raylib.IsKeyDown(code))
                continue;
            held.Remove(code);
            Input.PushKey(key, false);
        }
    }

    void Press(KeyboardKey pressed)
    {
        foreach (var (code, key) in Keys)
            if (code == pressed && held.Add(code))
                Input.PushKey(key, true);
    }

    void PushText()
    {
        for (int code = Raylib.GetCharPressed(); code != 0; code = Raylib.GetCharPressed())
            if (Rune.IsValid(code))
                typed.Append(new Rune(code).ToString());
        if (typed.Length == 0)
            return;
        Input.PushText(typed.ToString());
        typed.Clear();
    }
}
