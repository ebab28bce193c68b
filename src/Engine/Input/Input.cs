using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// What the player does. The window, or a test, pushes events whenever they happen; each frame begins by turning them into the
/// state that all code sees until the next one. Points are those of the logical screen.
/// </summary>
public static class Input
{
    const int KeyCount = (int)Key.RightButton + 1;

    static readonly List<InputEvent> Waiting = [];
    static readonly List<InputEvent> Taken = [];
    static readonly List<Keystroke> Typed = [];
    static readonly List<Touch> AllTouches = [new(0)];
    static readonly bool[] Down = new bool[KeyCount], WentDown = new bool[KeyCount], WentUp = new bool[KeyCount];

    static Input() => World.Resetting += Reset;

    /// <summary>Whether the window has the focus. Without it nothing is held down.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>The mouse first, then the fingers that are down or were lifted in this frame.</summary>
    public static IReadOnlyList<Touch> Touches => AllTouches;

    /// <summary>Notches that the wheel was turned in this frame, away from the player.</summary>
    public static float Wheel => Taken.Sum(static happened => happened.Amount);

    /// <summary>What was typed in this frame, in its order: keys, also by holding them, and committed characters.</summary>
    public static IReadOnlyList<Keystroke> Keystrokes => Typed;

    /// <summary>This frame's events in their order: a tap may begin and end in one frame.</summary>
    internal static IReadOnlyList<InputEvent> Events => Taken;

    public static bool IsDown(Key key) => Down[(int)key];

    /// <summary>It went down in this frame.</summary>
    public static bool WasPressed(Key key) => WentDown[(int)key];

    /// <summary>It was let go in this frame. Escape is the back key: screens ask for this.</summary>
    public static bool WasReleased(Key key) => WentUp[(int)key];

    /// <summary>Hides a key until it is pressed anew: a field that Escape leaves takes the back key from its screen.</summary>
    internal static void Claim(Key key) => Down[(int)key] = WentDown[(int)key] = WentUp[(int)key] = false;

    public static void PushMove(Vector2 point, int touch = 0) => Waiting.Add(new(InputKind.Move, touch, point));
    public static void PushDown(Vector2 point, int touch = 0) => Waiting.Add(new(InputKind.Down, touch, point));
    public static void PushUp(Vector2 point, int touch = 0) => Waiting.Add(new(InputKind.Up, touch, point));

    /// <summary>Turns of the wheel at the mouse's place; positive is away from the player.</summary>
    public static void PushWheel(float notches) => Waiting.Add(new(InputKind.Wheel, Amount: notches));

    /// <summary>A key held down may be pushed again and again: that repeats it in text fields and nowhere else.</summary>
    public static void PushKey(Key key, bool down) => Waiting.Add(new(down ? InputKind.KeyDown : InputKind.KeyUp, Key: key));

    /// <summary>Characters as the keyboard or an input method commits them.</summary>
    public static void PushText(string text) => Waiting.Add(new(InputKind.Text, Text: text));

    public static void PushFocus(bool focused) => Waiting.Add(new(focused ? InputKind.Focus : InputKind.Blur));

    internal static void BeginFrame()
    {
        Taken.Clear();
        Typed.Clear();
        Array.Clear(WentDown);
        Array.Clear(WentUp);
        for (int i = AllTouches.Count - 1; i >= 0; i--)
        {
            var touch = AllTouches[i];
            if (touch.Number > 0 && !touch.IsDown)
                AllTouches.RemoveAt(i);
            touch.Began = touch.Ended = false;
            touch.Delta = Vector2.Zero;
        }
        // What a handler pushes meanwhile belongs to the next frame.
        Taken.AddRange(Waiting);
        Waiting.Clear();
        for (int i = 0; i < Taken.Count; i++)
            Apply(Taken[i]);
    }

    static void Apply(in InputEvent happened)
    {
        int key = (int)happened.Key;
        switch (happened.Kind)
        {
            case InputKind.Move:
                Move(happened);
                break;
            case InputKind.Down:
                var touch = Move(happened);
                touch.IsDown = touch.Began = true;
                touch.PressedAt = happened.Point;
                break;
            case InputKind.Up:
                touch = Move(happened);
                touch.Ended |= touch.IsDown;
                touch.IsDown = false;
                touch.LiftedAt = happened.Point;
                break;
            case InputKind.KeyDown:
                WentDown[key] |= !Down[key];
                Down[key] = true;
                Typed.Add(new Keystroke(happened.Key, ""));
                break;
            case InputKind.KeyUp:
                WentUp[key] |= Down[key];
                Down[key] = false;
                break;
            case InputKind.Text:
                Typed.Add(new Keystroke(Key.None, happened.Text!));
                break;
            case InputKind.Focus or InputKind.Blur:
                Focus(happened.Kind == InputKind.Focus);
                break;
        }
    }

    static Touch Move(in InputEvent happened)
    {
        Touch? touch = null;
        foreach (var known in AllTouches)
            if (known.Number == happened.Touch)
                touch = known;
        if (touch == null)
            AllTouches.Add(touch = new Touch(happened.Touch) { Point = happened.Point });
        touch.Delta += happened.Point - touch.Point;
        touch.Point = happened.Point;
        return touch;
    }

    static void Focus(bool focused)
    {
        if (HasFocus == focused)
            return;
        HasFocus = focused;
        if (!focused)
        {
            // The window will not hear how they are let go; a key left that way is no back key either.
            Array.Clear(Down);
            foreach (var touch in AllTouches)
                touch.IsDown = false;
        }
        World.Pause(!focused);
    }

    static void Reset()
    {
        Waiting.Clear();
        Taken.Clear();
        Typed.Clear();
        AllTouches.Clear();
        AllTouches.Add(new Touch(0));
        Array.Clear(Down);
        Array.Clear(WentDown);
        Array.Clear(WentUp);
        HasFocus = true;
    }
}

/// <summary>A key that went down or repeats (<see cref="Text"/> is empty then), or committed characters (<see cref="Key"/> is None).</summary>
public readonly record struct Keystroke(Key Key, string Text);

enum InputKind { Move, Down, Up, Wheel, KeyDown, KeyUp, Text, Focus, Blur }

readonly record struct InputEvent(InputKind Kind, int Touch = 0, Vector2 Point = default, float Amount = 0, Key Key = Key.None, string? Text = null);
