/*
 * Describes the sprites of gauges, scroll bars, check boxes and switches, each with a callback
 * that paints it. Frame, Liquid, Shine and Notch lean by half the gauge's height, so that the
 * layers of a gauge fit over each other; Tube gives the outline to the first two. Rail and Thumb
 * likewise share the outline of Rod. Check and Switch paint both of their states from one flag.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Gauges, scroll bars, check boxes and switches.</summary>
public sealed class Controls : IKit
{
    static readonly SKColor Bed = Tone.Hex("#0a1030");

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // A gauge is frame, fill (tinted), shine. Its ends slant by half its height, so thin ones have pictures of their own: ThinGauges.
        yield return GaugeFrame("gauge_frame", 60, 14);
        yield return GaugeFill("gauge_fill", 60, 14);
        // The border 12 is 14 / 2 + 5, the value GaugeFrame and GaugeFill compute; it has to
        // follow them if the height changes, or the layers stretch differently.
        yield return new("gauge_shine", 60, 14, g => Shine(g, 60, 14)) { Border = (12, 0, 12, 0) };
        yield return new("gauge_notch", 10, 14, g => Notch(g, 14));
        yield return new("scroll_bed", 12, 60, g => Rail(g, 60)) { Margin = 2, Border = (0, 14, 0, 14) };
        yield return new("scroll_thumb", 12, 60, g => Thumb(g, 60)) { Margin = 2, Border = (0, 14, 0, 14) };
        yield return new("check_off", 28, 28, g => Check(g, false)) { Margin = 2 };
        yield return new("check_on", 28, 28, g => Check(g, true)) { Margin = 2 };
        yield return new("switch_off", 76, 38, g => Switch(g, false)) { Margin = 6 };
        yield return new("switch_on", 76, 38, g => Switch(g, true)) { Margin = 6 };
    }

    internal static KitSprite GaugeFrame(string name, int width, int height) =>
        new(name, width, height, g => Frame(g, width, height)) { Margin = 4, Border = (height / 2 + 5, 0, height / 2 + 5, 0) };

    internal static KitSprite GaugeFill(string name, int width, int height) =>
        new(name, width, height, g => Liquid(g, width, height)) { Border = (height / 2 + 5, 0, height / 2 + 5, 0) };

    /// <summary>
    /// The slanted outline, clockwise from the upper left. For 60 by 14 the slant is 7: (7, 0),
    /// (60, 0), (53, 14), (0, 14). With grow 2 the sharp corners move out sideways by 3.2 and the
    /// blunt ones by 2.4, which the frame's margin of 4 still holds.
    /// </summary>
    internal static Dot[] Tube(float w, float h, float grow = 0)
    {
        float slant = h / 2;
        return [(slant - grow * 1.2f, -grow), (w + grow * 1.6f, -grow), (w - slant + grow * 1.2f, h + grow), (-grow * 1.6f, h + grow)];
    }

    static void Frame(SKCanvas g, float w, float h)
    {
        g.Pane(Tube(w, h, 2), White, .95f);
        g.Pane(Tube(w, h), Bed);
    }

    /// <summary>White and a little shaded below: takes any tint.</summary>
    static void Liquid(SKCanvas g, float w, float h)
    {
        g.Pane(Tube(w, h), White);
        // The shade is a plain box over the full width, so it must be clipped to the tube or it
        // would show beyond the slanted ends.
        g.Inside(Tube(w, h), () => g.Pane(Shape.Box(0, h * .8f, w, h * .2f), "#c4c4e0", .6f));
    }

    /// <summary>Lies over the tinted liquid: the lit upper part and the bright head.</summary>
    static void Shine(SKCanvas g, float w, float h)
    {
        float slant = h / 2;
        // The lower corners follow the slant of Tube: at .45 of the height each end has moved left
        // by .45 of the slant.
        g.Pane([(slant, 0), (w, 0), (w - slant * .45f, h * .45f), (slant * .55f, h * .45f)], White, .45f);
        g.Pane([(w - 3, 0), (w, 0), (w - slant, h), (w - slant - 3, h)], White);
    }

    static void Notch(SKCanvas g, float h) => g.Pane([(h / 2, 0), (h / 2 + 2, 0), (2, h), (0, h)], Bed);

    /// <summary>
    /// A bar 12 wide with a point 6 high at each end; the scroll sprites' borders of 14 keep the
    /// points out of the stretched part.
    /// </summary>
    static Dot[] Rod(float h, float inset = 0) =>
        [(6, inset), (12 - inset, 6 + inset), (12 - inset, h - 6 - inset), (6, h - inset), (inset, h - 6 - inset), (inset, 6 + inset)];

    static void Rail(SKCanvas g, float h)
    {
        g.Pane(Rod(h), Bed, .75f);
        g.Seam(Rod(h), "#bfe9ff", 1);
    }

    static void Thumb(SKCanvas g, float h) => g.Stone(Rod(h), Tone.Hex("#6fd3ee"), 2.4f, 1.2f);

    static void Check(SKCanvas g, bool on)
    {
        var edge = Shape.Cut(1, 1, 26, 26, 5);
        if (!on)
        {
            g.Pane(edge, White);
            g.Seam(edge, "#8fa2d8", 1.8f);
            return;
        }
        g.Stone(edge, Tone.Hex("#ffb52e"), 3, 1.4f);
        g.Seam(edge, "#c98a2a", .8f);
        // The dark stroke is 1.4 wider and lies .5 lower than the white one painted over it, so it
        // shows .2 above and 1.2 below.
        g.Seam(Shape.Smooth([(7.5f, 14.5f, true), (12.5f, 19.5f, true), (21, 9, true)], closed: false), "#a86a14", 5, .5f);
        g.Seam(Shape.Smooth([(7.5f, 14, true), (12.5f, 19, true), (21, 8.5f, true)], closed: false), White, 3.6f);
    }

    static void Knob(SKCanvas g, float x, float y, float radius, SKColor colour, SKColor rim)
    {
        var edge = Shape.Ring(x, y, radius);
        g.Shadow(edge, .45f, 2, 2.5f);
        g.Stone(edge, colour, 3.4f, 1.8f, () => g.Pane([(x - radius, y - radius), (x + 2, y - radius), (x - 6, y + radius),
            (x - radius, y + radius)], White, .22f));
        g.Seam(Shape.Ring(x, y, radius + 1.3f), rim, .9f);
    }

    static void Switch(SKCanvas g, bool on)
    {
        var edge = Shape.Cut(0, 3, 76, 32, 10);
        g.Pane(edge, on ? Tone.Hex("#2fbf97") : Tone.Hex("#98a4c9"));
        g.Pane(Shape.Cut(2, 5, 72, 12, 8), Bed, .2f);
        g.Seam(edge, White, 2);
        g.Seam(Shape.Cut(-1.4f, 1.6f, 78.8f, 34.8f, 10.6f), "#7f92cc", 1);
        g.Text(on ? "入" : "切", on ? 21 : 55, 24, 15, White, outline: on ? Tone.Hex("#0f6a58") : Tone.Hex("#5f6b96"), width: 3);
        // The knob comes last, to cover the track and its seams. Its centre is 20 from either end,
        // and the text stands in the half it leaves free.
        Knob(g, on ? 56 : 20, 19, 18, on ? Tone.Hex("#eafff6") : Tone.Hex("#eef1fb"), on ? Tone.Hex("#1d8f72") : Tone.Hex("#7f8bb5"));
    }
}
