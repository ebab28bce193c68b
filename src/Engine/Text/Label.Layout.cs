using System.Numerics;

namespace GlassTide.Engine;

// Where the letters go: made anew only when the text, its style or the label's size has changed.
public partial class Label
{
    const float LeastReadableSize = 11;

    static readonly TextLayout Ruler = new();
    static readonly List<Colour> Opened = [];

    readonly TextLayout layout = new();
    readonly TextPainter painter = new();
    bool isStale = true;
    float shrink = 1;

    /// <summary>The size set; 0 for none. Copies take it, not the size of the text that fills it.</summary>
    [Authored]
    Vector2 Room { get; set => Change(ref field, value); }

    float WidthLimit => Overflow == Overflow.Grow ? 0 : Room.X;
    float HeightLimit => Overflow == Overflow.Grow ? 0 : Room.Y;

    public override float Width
    {
        get => WidthLimit > 0 ? WidthLimit : TextSize.X;
        set => Room = Room with { X = value };
    }

    public override float Height
    {
        get => HeightLimit > 0 ? HeightLimit : TextSize.Y;
        set => Room = Room with { Y = value };
    }

    /// <summary>What the text takes up now, without outline and shadow.</summary>
    public Vector2 TextSize
    {
        get
        {
            Lay();
            return new Vector2(layout.Width, layout.Height) * shrink;
        }
    }

    /// <summary>The size of the letters after shrinking.</summary>
    public float ShownSize
    {
        get
        {
            Lay();
            return Size * shrink;
        }
    }

    /// <summary>What another text would take up in this label's style, in lines no wider than <paramref name="width"/>; 0 for no limit.</summary>
    public Vector2 Measure(string text, float width = 0)
    {
        Ruler.Clear();
        Fill(Ruler, text);
        Ruler.Break(width, Spacing);
        return new Vector2(Ruler.Width, Ruler.Height);
    }

    void Change<T>(ref T field, T value)
    {
        isStale |= !EqualityComparer<T>.Default.Equals(field, value);
        field = value;
    }

    void Lay()
    {
        if (!isStale)
            return;
        isStale = false;
        layout.Clear();
        shrink = 1;
        Fill(layout, Text);
        float width = WidthLimit, height = HeightLimit, align = Horizontal / 2f;
        layout.Break(width, Spacing, align);
        if (Overflow == Overflow.Shrink && !Fits(width, height) && !ShrinkInLine(width, height, align))
        {
            // Everything is laid out in its full size in a label that is larger by as much.
            float small = 0, large = 1;
            for (int i = 0; i < 7; i++)
            {
                shrink = (small + large) / 2;
                layout.Break(width / shrink, Spacing, align);
                if (Fits(width / shrink, height / shrink))
                    small = shrink;
                else
                    large = shrink;
            }
            shrink = Math.Max(small, 0.01f);
            layout.Break(width / shrink, Spacing, align);
        }
    }

    /// <summary>What has room for one line, a name or a number, stays on one line as long as it can be read.</summary>
    bool ShrinkInLine(float width, float height, float align)
    {
        if (width <= 0 || height <= 0 || height >= 2 * Size + Spacing.Y)
            return false;
        layout.Break(0, Spacing);
        float part = Math.Min(width / layout.Width, height / layout.Height);
        if (layout.Lines.Length != 1 || Size * part < LeastReadableSize)
            return false;
        shrink = part;
        layout.Break(width / part, Spacing, align);
        return true;
    }

    bool Fits(float width, float height) => !layout.CutsWord &&
        (width <= 0 || layout.Width <= width + 0.02f) && (height <= 0 || layout.Height <= height + 0.02f);

    void Fill(TextLayout target, ReadOnlySpan<char> text)
    {
        Opened.Clear();
        int start = 0;
        for (int i = 0; Markup && i < text.Length; i++)
        {
            if (text[i] != '[' || ReadMark(text[i..], out var colour) is not (> 0 and var length))
                continue;
            Add(text[start..i]);
            if (colour is { } begun)
                Opened.Add(begun);
            else if (Opened.Count > 0)
                Opened.RemoveAt(Opened.Count - 1);
            i += length - 1;
            start = i + 1;
        }
        Add(text[start..]);

        void Add(ReadOnlySpan<char> part) => target.Add(part, Size, Weight, Opened.Count > 0 ? Opened[^1] : null, start);
    }

    /// <summary>The length of the [RRGGBB], [RRGGBBAA] or [-] that begins there; 0 for a bracket that is just one.</summary>
    static int ReadMark(ReadOnlySpan<char> text, out Colour? colour)
    {
        colour = null;
        if (text.StartsWith("[-]"))
            return 3;
        int end = text.IndexOf(']');
        if (end < 0 || !Colour.TryParseDigits(text[1..end], out var read))
            return 0;
        colour = read;
        return end + 1;
    }

    /// <summary>0 for left or top, 1 for the middle, 2 for right or bottom.</summary>
    int Horizontal => (int)Pivot % 3;
    int Vertical => (int)Pivot / 3;

    /// <summary>The text's top left corner in the label's own space.</summary>
    Vector2 Corner()
    {
        var (left, bottom, _, top) = Edges;
        return new Vector2(left, top - (top - bottom - layout.Height * shrink) * Vertical / 2);
    }
}
