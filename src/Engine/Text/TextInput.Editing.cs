/*
 * Turns touches, keys and typed characters into changes of the text, the caret and the marked
 * range. OnUpdate runs through the frame's keystrokes: characters go to Write, other keys to Press
 * unless the conversion takes them. Deleting, cutting and pasting end in Write too, which alone
 * replaces text here and reports Change. Every move or edit passes through Touch, which makes the
 * layout stale so that Lay rebuilds it before the next drawing or pointer lookup.
 */
using System.Globalization;

namespace GlassTide.Engine;

public partial class TextInput
{
    readonly Conversion conversion = new();
    /// <summary>
    /// Caret and anchor are UTF-16 indices into the text; when they are equal, nothing is marked.
    /// </summary>
    int caret, anchor, pressedIn;
    double touched;

    /// <summary>What is marked.</summary>
    public string Selection => text[Math.Min(caret, anchor)..Math.Max(caret, anchor)];

    public void SelectAll()
    {
        anchor = 0;
        caret = text.Length;
    }

    protected override void OnCreated()
    {
        var area = Get<TouchArea>() ?? Owner.Add<TouchArea>();
        area.Pressed += down =>
        {
            if (!down)
                return;
            // Remembers the frame so that OnUpdate does not take this same touch for one elsewhere
            // and leave the field.
            pressedIn = Clock.Frame;
            Focus();
            Point(Input.IsDown(Key.Shift));
        };
        area.Dragged += _ => Point(marks: true);
    }

    protected override void OnUpdate()
    {
        if (HasFocus && Input.Touches[0].Began && pressedIn != Clock.Frame)
            Leave();
        if (!HasFocus)
            return;
        if (!Input.HasFocus)
            conversion.End();
        bool control = IsHeld(Key.Control);
        bool converts = conversion.Takes(Input.Keystrokes, isShortcut: control || Input.IsDown(Key.Alt));
        // Focus is checked before each stroke: Enter or Escape leaves the field, and the strokes
        // after it are dropped.
        for (int i = 0; i < Input.Keystrokes.Count && HasFocus; i++)
        {
            var (key, typed) = Input.Keystrokes[i];
            if (typed.Length > 0)
                Write(typed);
            else if (!converts)
                Press(key, control, Input.IsDown(Key.Shift));
            else if (key == Key.Escape)
                Input.Claim(key);
        }
    }

    /// <summary>
    /// Clipboard managers press and release a whole shortcut at once, within a frame. A character in the same frame means that the key was
    /// let go before.
    /// </summary>
    static bool IsHeld(Key key) => Input.IsDown(key) || Input.WasReleased(key) && Input.Keystrokes.All(static stroke => stroke.Text.Length == 0);

    void Point(bool marks)
    {
        // PlaceAt reads the letters and the scroll, so both must match the current text first.
        Lay();
        if (Pointer.Current?.On(Owner) is { } point)
            MoveTo(PlaceAt(point.X - Room.Left + scroll), marks);
    }

    void Press(Key key, bool control, bool shift)
    {
        switch (key)
        {
            case Key.Left:
                // Without Shift a marked range collapses to its left end: caret 5 and anchor 2
                // give 2, not 4.
                MoveTo(caret != anchor && !shift ? Math.Min(caret, anchor) : Previous(caret), shift);
                break;
            case Key.Right:
                MoveTo(caret != anchor && !shift ? Math.Max(caret, anchor) : Next(caret), shift);
                break;
            case Key.Home or Key.Up:
                MoveTo(0, shift);
                break;
            case Key.End or Key.Down:
                MoveTo(text.Length, shift);
                break;
            case Key.Backspace:
                // With nothing marked, the character before the caret is marked and then
                // overwritten with nothing. At place 0 the range stays empty and no Change is
                // sent.
                if (caret == anchor)
                    anchor = Previous(caret);
                Write("");
                break;
            case Key.Delete:
                if (caret == anchor)
                    anchor = Next(caret);
                Write("");
                break;
            case Key.A when control:
                SelectAll();
                break;
            case Key.C or Key.X when control && caret != anchor:
                Copy(Selection);
                if (key == Key.X)
                    Write("");
                break;
            case Key.V when control:
                if (Paste() is { Length: > 0 } pasted)
                    Write(pasted);
                break;
            case Key.Enter:
                Leave();
                Binding.Send(Submit, text);
                break;
            case Key.Escape:
                Input.Claim(Key.Escape);
                Leave();
                break;
        }
    }

    /// <summary>Puts text in the place of what is marked.</summary>
    void Write(string typed)
    {
        int from = Math.Min(caret, anchor), to = Math.Max(caret, anchor);
        string before = text[..from], after = text[to..], old = text;
        int room = Limit > 0 ? Math.Max(0, Limit - Count(before) - Count(after)) : 0;
        // Clean reads 0 as no limit, so a full field must not reach it. With a limit of 10, 4
        // before and 3 after, 3 characters fit.
        string taken = Limit > 0 && room == 0 ? "" : Clean(typed, room);
        text = before + taken + after;
        caret = anchor = from + taken.Length;
        Touch();
        if (text != old)
            Binding.Send(Change, text);
    }

    void MoveTo(int place, bool marks)
    {
        caret = place;
        if (!marks)
            anchor = place;
        Touch();
    }

    /// <summary>The caret shows at once after every touch, and the text scrolls to it.</summary>
    void Touch()
    {
        // Restarts the blink that Draw derives from this time.
        touched = Clock.RealNow;
        isStale = true;
    }

    int Next(int place) => place < text.Length ? place + StringInfo.GetNextTextElementLength(text, place) : place;

    int Previous(int place)
    {
        // Element lengths can only be read forwards, so it walks from the start. For a letter and
        // a surrogate pair, place 3 visits 0 and 1 and returns 1.
        int last = 0;
        for (int i = 0; i < place; i = Next(i))
            last = i;
        return last;
    }

    /// <summary>
    /// Counts text elements, as Clean does, not UTF-16 units.
    /// </summary>
    static int Count(string part) => new StringInfo(part).LengthInTextElements;
}
