/*
 * Offers three marks as sprites of one atlas, all on the same 240 by 200 canvas. Sails and
 * Mountains are built from faceted stones by Cut, while Lens lays a ring of blades around one such
 * stone. Lit shades each facet by the way it faces, so all marks share one light.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The marks of the three makers, each a few panes that stand on the water: sails, mountains, a lens.</summary>
public sealed class MakerMarks : IKit
{
    const float Width = 240, Height = 200;

    public string Atlas => "makers";
    public string[] Sources => ["tools/Builder/Art/Title"];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        yield return new("mark_vellora", Width, Height, Sails) { Margin = 4 };
        yield return new("mark_tolvik", Width, Height, Mountains) { Margin = 4 };
        yield return new("mark_orlen", Width, Height, Lens) { Margin = 4 };
    }

    static void Sails(SKCanvas g)
    {
        Cut(g, "#f0609e", (78, 130), (112, 40), (112, 164), (30, 164), (62, 98));
        Cut(g, "#ff9a6a", (152, 108), (122, 2), (178, 64), (212, 164), (122, 164));
        Cut(g, "#a58bf0", (112, 186), (36, 174), (208, 174), (178, 200), (62, 200));
    }

    static void Mountains(SKCanvas g)
    {
        Cut(g, "#3fcf9f", (184, 156), (178, 72), (240, 200), (170, 200), (130, 140));
        Cut(g, "#58b7ee", (92, 120), (100, 14), (146, 100), (190, 200), (104, 200), (0, 200), (48, 104));
        // The cap is painted over the mountain and shares its tip (100, 14); its ends at x 64 and
        // 133 lie on the mountain's edges, so both outlines must change together.
        Cut(g, "#dff4ff", (98, 58), (100, 14), (133, 76), (112, 68), (96, 90), (82, 68), (64, 76));
    }

    static void Lens(SKCanvas g)
    {
        Dot[] rim = Shape.Ring(120, 102, 98, 8), opening = Shape.Ring(120, 102, 56, 8);
        for (int i = 0; i < 8; i++)
        {
            // The inner edge is one corner ahead of the outer, which twists the blades. The
            // remainders close the ring: blade 7 uses rim 7 and 0, opening 1 and 0.
            Shape blade = [rim[i], rim[(i + 1) % 8], opening[(i + 2) % 8], opening[(i + 1) % 8]];
            g.Pane(blade, Lit(Tone.Hex("#ffc95c"), (120, 102), rim[i], rim[(i + 1) % 8]));
            g.Seam(blade, White, 1.4f);
        }
        g.Seam(rim, White, 2.4f);
        Cut(g, "#8fe9f5", (115, 96), (120, 68), (144, 102), (120, 136), (96, 102));
    }

    /// <summary>A stone of that outline whose facets meet in one point.</summary>
    static void Cut(SKCanvas g, string colour, Dot peak, params Dot[] outline)
    {
        // The last corner pairs with the first, so the fan closes.
        for (int i = 0; i < outline.Length; i++)
        {
            Dot from = outline[i], to = outline[(i + 1) % outline.Length];
            g.Pane([peak, from, to], Lit(Tone.Hex(colour), peak, from, to));
            g.Seam([peak, from], White, 1, .6f);
        }
        g.Seam([.. outline], White, 2.4f);
    }

    /// <summary>The light comes from the upper left.</summary>
    static SKColor Lit(SKColor colour, Dot peak, Dot from, Dot to)
    {
        // Adding 135 degrees turns the upper left into angle 0. A facet up there gets 1, one to
        // the right about -.71, hence Deep(.25).
        float facing = MathF.Cos(MathF.Atan2((from.Y + to.Y) / 2 - peak.Y, (from.X + to.X) / 2 - peak.X) + MathF.PI * .75f);
        return facing > 0 ? colour.Light(facing * .6f) : colour.Deep(-facing * .35f);
    }
}
