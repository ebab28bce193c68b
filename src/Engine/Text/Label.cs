using System.Numerics;

namespace GlassTide.Engine;

/// <summary>What a text does that is larger than its label.</summary>
public enum Overflow
{
    /// <summary>It gets smaller until it fits.</summary>
    Shrink,

    /// <summary>The label is as large as the text; lines end only where the text says so.</summary>
    Grow,
}

/// <summary>
/// A text. Without a width or height, or with 0, the label is as wide or high as the text.
/// Letters take the label's colour; <c>[RRGGBB]</c> to <c>[-]</c> gives some another one.
/// </summary>
public partial class Label : Widget
{
    const float ShadowBlur = 3;
    static readonly Vector2 ShadowOffset = new(0, -2);

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Height of a character.</summary>
    public float Size { get; set => Change(ref field, value); } = 24;

    public FontWeight Weight { get; set => Change(ref field, value); } = FontWeight.Bold;

    /// <summary>Added between letters and between lines.</summary>
    public Vector2 Spacing { get; set => Change(ref field, value); }

    public Overflow Overflow { get; set => Change(ref field, value); }

    /// <summary>Whether <c>[RRGGBB]</c> and <c>[-]</c> colour the text. Switch it off for what players write.</summary>
    public bool Markup { get; set => Change(ref field, value); } = true;

    /// <summary>Width of the line behind the letters; half of it shows.</summary>
    public float Outline { get; set; }

    public Colour OutlineColour { get; set; } = Colour.Black;

    /// <summary>A second, wider line behind the first.</summary>
    public float Halo { get; set; }

    public Colour HaloColour { get; set; } = Colour.White;

    /// <summary>Letters run from this colour above over their own to <see cref="Below"/>; clear for no run.</summary>
    public Colour Above { get; set; } = Colour.Clear;

    public Colour Below { get; set; } = Colour.Clear;

    /// <summary>Clear for no shadow.</summary>
    public Colour ShadowColour { get; set; } = Colour.Clear;

    /// <summary>The text stands on still water and is mirrored in it.</summary>
    public bool Mirrored { get; set; }

    public override void Draw(QuadList quads)
    {
        Lay();
        if (layout.Letters.Length == 0 || Colour.A <= 0)
            return;
        painter.Begin(quads);
        painter.Corner = Corner();
        painter.Shrink = shrink;
        if (Mirrored)
            painter.DrawMirrored(quads, layout, new TextLayer(Colour));
        // Layer by layer over the whole text: no line covers the letter beside it.
        if (ShadowColour.A > 0)
            painter.Draw(quads, layout, new TextLayer(Faded(ShadowColour), MathF.Max(Outline, Halo), ShadowBlur, ShadowOffset));
        if (Halo > 0)
            painter.Draw(quads, layout, new TextLayer(Faded(HaloColour), Halo));
        if (Outline > 0)
            painter.Draw(quads, layout, new TextLayer(Faded(OutlineColour), Outline));
        if (Above.A > 0 || Below.A > 0)
            painter.DrawGradient(quads, layout, new TextLayer(Colour), Faded(Above), Faded(Below));
        else
            painter.Draw(quads, layout, new TextLayer(Colour));
    }

    internal override void FetchAhead()
    {
        base.FetchAhead();
        Prefetch.Fields(layout);
        Prefetch.Fields(painter);
    }

    Colour Faded(Colour colour) => colour.WithAlpha(colour.A * Colour.A);
}
