using System.Globalization;
using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// A line of text that the player writes, in Japanese too. It draws no frame: give it one. Enter submits; Escape and a tap
/// elsewhere leave the field.
/// <list type="bullet">
/// <item>TextInput.cs: the field, its focus and its looks</item>
/// <item>TextInput.Editing.cs: what keys, characters and the pointer do</item>
/// </list>
/// </summary>
[UpdateOrder(-100)] // Before screens ask for the back key.
public sealed partial class TextInput : Widget
{
    static readonly Colour HintColour = Colour.Parse("#9aa6cc"), CaretColour = Colour.Parse("#ff9d2e"), SelectionColour = Colour.Parse("#8fe9f5");

    static TextInput? focused;
    static string clipboard = "";

    readonly TextLayout layout = new();
    readonly TextPainter painter = new();
    string text = "";
    bool isStale = true;
    float scroll;

    public TextInput() => (Width, Height) = (200, 44);

    static TextInput() => World.Resetting += static () => focused = null;

    /// <summary>Puts a text on the clipboard; the window's one, as soon as there is a window.</summary>
    public static Action<string> Copy { get; set; } = static copied => clipboard = copied;

    /// <summary>The text on the clipboard; empty while a picture is there, a file or nothing.</summary>
    public static Func<string> Paste { get; set; } = static () => clipboard;

    /// <summary>What is written. Setting it sends no message.</summary>
    public string Text
    {
        get => text;
        set
        {
            text = Clean(value ?? "", Limit);
            caret = anchor = text.Length;
            isStale = true;
        }
    }

    /// <summary>Stands there while nothing is written.</summary>
    public string Hint { get; set { field = value; isStale = true; } } = "";

    public float Size { get; set { field = value; isStale = true; } } = 18;

    public FontWeight Weight { get; set { field = value; isStale = true; } } = FontWeight.Bold;

    /// <summary>Most characters; 0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Room at both ends between the widget's edges and the text.</summary>
    public float Margin { get; set { field = value; isStale = true; } }

    /// <summary>Indicates how much of the limit is used.</summary>
    public Label? Counter { get; set; }

    /// <summary>The frame around it and the picture that it shows while the field has the focus.</summary>
    public Sprite? Frame { get; set; }
    [Names("sprite")] public string FocusPicture { get; set; } = "";

    /// <summary>Sent with the text after each change by the player.</summary>
    public List<Binding> Change { get; set; } = [];

    /// <summary>Sent with the text when the player presses Enter.</summary>
    public List<Binding> Submit { get; set; } = [];

    /// <summary>The field that gets what is typed.</summary>
    public static TextInput? Focused => focused ? focused : null;

    public bool HasFocus => focused == this;

    public void Focus()
    {
        if (HasFocus || !IsRunning)
            return;
        if (focused)
            focused.Leave();
        focused = this;
        conversion.End();
        Touch();
        ShowFocus();
    }

    public void Leave()
    {
        if (!HasFocus)
            return;
        focused = null;
        anchor = caret;
        ShowFocus();
    }

    void ShowFocus()
    {
        if (Frame && FocusPicture.Length > 0)
            (Frame.Picture, FocusPicture) = (FocusPicture, Frame.Picture);
    }

    protected override void OnDisabled() => Leave();

    public override void Draw(QuadList quads)
    {
        Lay();
        var (left, right) = Room;
        var (_, bottom, _, top) = Edges;
        float middle = (bottom + top) / 2, low = middle - Size * 0.62f, high = middle + Size * 0.62f;
        painter.Begin(quads);
        painter.Corner = new Vector2(left - scroll, middle + Size / 2);
        painter.Window = new Vector2(left, right);
        if (HasFocus && caret != anchor)
        {
            float from = PenAt(Math.Min(caret, anchor)) - scroll, to = PenAt(Math.Max(caret, anchor)) - scroll;
            quads.Rect(null, Math.Max(left, left + from), low, Math.Min(right, left + to), high,
                default, SelectionColour.WithAlpha(SelectionColour.A * Colour.A));
        }
        painter.Draw(quads, layout, new TextLayer(text.Length > 0 ? Colour : HintColour.WithAlpha(HintColour.A * Colour.A)));
        if (HasFocus && (Clock.RealNow - touched) % 1 < 0.55)
        {
            float x = left + PenAt(caret) - scroll;
            painter.Plate(quads, x, low, x + 1.6f, high, CaretColour);
        }
    }

    void Lay()
    {
        if (!isStale)
            return;
        isStale = false;
        layout.Clear();
        layout.Add(text.Length > 0 ? text : Hint, Size, Weight);
        layout.Break(0, Vector2.Zero);
        if (Counter)
            Counter.Text = Limit > 0 ? $"{Count(text)}/{Limit}" : "";
        // The caret stays in sight, and no gap opens at the end.
        var (left, right) = Room;
        float room = right - left - 3, pen = PenAt(caret);
        scroll = Math.Clamp(scroll, pen - room, pen);
        scroll = Math.Clamp(scroll, 0, Math.Max(0, (text.Length > 0 ? layout.Width : 0) - room));
    }

    /// <summary>Left and right end of what is seen of the text.</summary>
    (float Left, float Right) Room => (Edges.Left + Margin, Edges.Right - Margin - (Counter ? Counter.Width + 8 : 0));

    /// <summary>Where the pen stands before the character at that place, from the beginning of the text.</summary>
    float PenAt(int place)
    {
        if (text.Length == 0)
            return 0;
        foreach (ref readonly var letter in layout.Letters)
            if (letter.Source >= place)
                return letter.X;
        return layout.Letters is [.., var last] ? last.X + last.Advance : 0;
    }

    int PlaceAt(float pen)
    {
        if (text.Length == 0)
            return 0;
        foreach (ref readonly var letter in layout.Letters)
            if (pen < letter.X + letter.Advance / 2)
                return letter.Source;
        return text.Length;
    }

    /// <summary>What the field takes: one line, no more characters than the limit.</summary>
    static string Clean(string written, int limit)
    {
        if (written.AsSpan().ContainsAnyInRange('\0', '\u001f'))
            written = string.Concat(written.Where(c => c >= ' '));
        int end = 0;
        for (int count = 0; end < written.Length && (limit <= 0 || count < limit); count++)
            end += StringInfo.GetNextTextElementLength(written, end);
        return written[..end];
    }
}
