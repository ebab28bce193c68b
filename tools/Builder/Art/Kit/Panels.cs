/*
 * Draws the glass surfaces that carry text: panels, strips, tabs, fields, name plates and answer
 * buttons. Sprites gives each a small base size, and all but the crest a border whose corners keep
 * their shape while the middle stretches. The drawing methods take width and height, so their
 * decoration is measured from the corners and has to stay inside those borders. Most work from the
 * back forward: shadow, body, coloured panes clipped to the edge, then seams.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What text stands on. Coloured panes live in the corners only, so that the middle can stretch.</summary>
public sealed class Panels : IKit
{
    static readonly SKColor Line = Tone.Hex("#b9c8ee"), Low = Tone.Hex("#e9effd");

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // The border is 2 wider than the corner panes in Milk, which reach 64 and 54 at the upper
        // left and 84 and 70 at the lower right. That leaves a plain middle of 28 by 32 to
        // stretch. Enlarge a pane and the border must grow with it.
        yield return new("panel_milk", 180, 160, g => Milk(g, 180, 160)) { Margin = 12, Border = (66, 56, 86, 72) };
        // The panes in Night reach 46 by 38 and 46 by 14, so these borders hold them with a little
        // to spare.
        yield return new("panel_night", 120, 80, g => Night(g, 120, 80)) { Margin = 2, Border = (48, 40, 48, 18) };
        yield return new("strip_milk", 60, 60, g => Strip(g, 60, 60, false)) { Margin = 12, Border = (20, 20, 20, 20) };
        yield return new("strip_gold", 60, 60, g => Strip(g, 60, 60, true)) { Margin = 12, Border = (20, 20, 20, 20) };
        yield return new("strip_night", 60, 60, g => NightStrip(g, 60, 60)) { Margin = 2, Border = (20, 20, 20, 20) };
        yield return new("tab", 96, 40, g => Tab(g, 96, 40, false)) { Margin = 10, Border = (26, 20, 26, 16) };
        yield return new("tab_chosen", 96, 46, g => Tab(g, 96, 46, true)) { Margin = 10, Border = (26, 20, 26, 16) };
        yield return new("dialog_crest", 120, 50, Crest) { Margin = 2 };
        // The line is thickest at .4 of its width, here 96, which lies within the left border of
        // 100. The 40 in the middle are what stretches.
        yield return new("waterline", 240, 6, g => Waterline(g, 240, White)) { Border = (100, 0, 100, 0) };
        yield return new("field", 80, 46, g => Field(g, 80, 46, false)) { Margin = 2, Border = (16, 16, 16, 16) };
        // The focus glow reaches beyond the edge, hence a wider margin than for the plain field.
        yield return new("field_focus", 80, 46, g => Field(g, 80, 46, true)) { Margin = 6, Border = (16, 16, 16, 16) };
        yield return new("name_plate", 120, 32, g => Pointed(g, 120, 32, White.Mix(Palette.Mist, .4f))) { Margin = 8,
            Border = (24, 12, 24, 12) };
        yield return new("answer_gold", 160, 62, g => Answer(g, 160, 62, Palette.Gold, true)) { Margin = 12, Border = (44, 18, 30, 18) };
        yield return new("answer_night", 160, 62, g => Answer(g, 160, 62, Tone.Hex("#32489e"), false)) { Margin = 12,
            Border = (44, 18, 30, 18) };
    }

    /// <summary>Milk glass: what long texts are read on.</summary>
    public static void Milk(SKCanvas g, float w, float h, float cut = 16, float shadow = .6f)
    {
        var edge = Shape.Cut(0, 0, w, h, cut);
        g.Shadow(edge, shadow);
        g.Pane(edge, Fill.Down(0, h, White, Low));
        // The triangles start from the square corners of the rectangle, outside the cut ones.
        // Without this clip they would stick out past the glass.
        g.Inside(edge, () =>
        {
            g.Pane([(0, 0), (64, 0), (22, 20)], "#bff3fa", .85f);
            g.Pane([(0, 0), (22, 20), (0, 54)], "#c9ccff", .8f);
            g.Pane([(w, h), (w - 84, h), (w - 26, h - 22)], "#cfe6ff");
            g.Pane([(w, h), (w - 26, h - 22), (w, h - 70)], "#ffe6b0", .9f);
        });
        // The inner line keeps 5 from the edge, and its smaller cut keeps the slanted corners in
        // proportion.
        g.Seam(Shape.Cut(5, 5, w - 10, h - 10, cut - 2), Line, 1);
        g.Seam(edge, White, 2);
    }

    /// <summary>Night glass: lies over pictures and lets them shimmer through.</summary>
    public static void Night(SKCanvas g, float w, float h, float cut = 12)
    {
        var edge = Shape.Cut(0, 0, w, h, cut);
        // Both ends of the ramp are slightly transparent, which is what lets the picture behind
        // show.
        g.Pane(edge, Fill.Down(0, h, Tone.Hex("#1d2d74").Fade(.9f), Tone.Hex("#0b1238").Fade(.92f)));
        g.Inside(edge, () =>
        {
            g.Pane([(0, 0), (46, 0), (14, 16)], "#6fe3ee", .55f);
            g.Pane([(0, 0), (14, 16), (0, 38)], Palette.Violet, .5f);
            g.Pane([(w, h), (w - 46, h), (w - 14, h - 14)], Palette.Sky, .35f);
        });
        g.Seam(edge, "#bfe9ff", 1.4f, .85f);
    }

    /// <summary>Milk glass for rows and cells; the chosen one has a gold seam.</summary>
    static void Strip(SKCanvas g, float w, float h, bool chosen)
    {
        var edge = Shape.Cut(0, 0, w, h, 14);
        g.Shadow(edge, .38f, 3, 4);
        g.Pane(edge, chosen ? Fill.Down(0, h, Tone.Hex("#fffdf4"), Tone.Hex("#ffefc4")) : Fill.Down(0, h, White, Low));
        g.Seam(Shape.Cut(5, 5, w - 10, h - 10, 12), chosen ? Palette.Gold : Line, 1, chosen ? .7f : 1);
        // The broad gold seam goes down first. The pale one of 1.2 then runs along its middle and
        // leaves gold on both sides.
        if (chosen)
            g.Seam(edge, "#ffb52e", 4);
        g.Seam(edge, chosen ? Tone.Hex("#fff3cf") : White, chosen ? 1.2f : 2);
    }

    static void NightStrip(SKCanvas g, float w, float h)
    {
        var edge = Shape.Cut(0, 0, w, h, 8);
        g.Pane(edge, Fill.Down(0, h, Tone.Hex("#1d2d74").Fade(.78f), Tone.Hex("#0b1238").Fade(.84f)));
        g.Seam(edge, "#bfe9ff", 1.2f, .7f);
    }

    static void Tab(SKCanvas g, float w, float h, bool chosen)
    {
        // The foot spreads 8 beyond each side of the given width, so the sprite needs a margin
        // above 8; both tabs have 10.
        var colour = chosen ? Palette.Gold : Tone.Hex("#2b4694");
        // The lit half would stretch with the tab: the light stays in the left border.
        g.Stone([(12, 0), (w - 12, 0), (w, 12), (w + 8, h), (-8, h), (0, 12)], colour, chosen ? 5 : 4, chosen ? 2.4f : 1.4f,
            () => g.Pane([(-8, 0), (24, 0), (12, h), (-8, h)], White, chosen ? .35f : .1f));
    }

    static void Crest(SKCanvas g)
    {
        Shard("#8d6bff", (2, 30), (38, 13), (50, 30));
        Shard("#3f9fe8", (70, 30), (82, 13), (118, 30));
        // The middle shard comes last because its left and right corners overlap the inner tips of
        // the other two.
        Shard("#ffc95c", (60, 2), (75, 26), (60, 48), (45, 26));
        g.Pane([(60, 2), (75, 26), (60, 26)], White, .7f);
        g.Pane([(60, 48), (45, 26), (60, 26)], "#b9791f", .35f);

        void Shard(string colour, params Dot[] corners)
        {
            g.Pane(corners, colour);
            // Lights the half between the first corner, the second and the midpoint of first and
            // third. For (2, 30), (38, 13), (50, 30) that midpoint is (26, 30). At least three
            // corners are needed.
            g.Pane([corners[0], corners[1], (corners[0] + corners[2]) * .5f], White, .3f);
            g.Seam(corners, White, 1.6f);
        }
    }

    /// <summary>The bright line where something stands on the water.</summary>
    public static void Waterline(SKCanvas g, float w, Fill fill) => g.Pane([(0, 3), (w * .4f, 1.4f), (w, 3), (w * .4f, 4.6f)], fill);

    static void Field(SKCanvas g, float w, float h, bool focus)
    {
        var edge = Shape.Cut(0, 0, w, h, 10);
        // The glow lies under the white pane, which covers its inner half, so it shows around the
        // field and not in it.
        if (focus)
            g.Seam(edge, Palette.Gold, 8, .35f);
        g.Pane(edge, White);
        g.Inside(edge, () =>
        {
            // Darker bands along the top and the left make the field look sunk into its
            // surroundings.
            g.Pane(Shape.Box(0, 0, w, 7), "#cfdaf4");
            g.Pane(Shape.Box(0, 0, 5, h), "#dde6f9");
        });
        g.Seam(edge, focus ? "#ffb52e" : "#8fa2d8", focus ? 2.6f : 1.6f);
    }

    /// <summary>Pointed at both ends: carries a speaker's name. Drawn in white glass, to be tinted.</summary>
    static void Pointed(SKCanvas g, float w, float h, SKColor colour)
    {
        Dot[] edge = [(10, 0), (w - 10, 0), (w, h / 2), (w - 10, h), (10, h), (0, h / 2)];
        g.Shadow(edge, .35f, 3, 3);
        g.Stone(edge, colour, 4, 2);
    }

    static void Answer(SKCanvas g, float w, float h, SKColor colour, bool bright)
    {
        // The left end is a point at half height and the right end has cut corners. The light
        // plane reaches 43 and the shade 28 from the right, within the borders of 44 and 30 set in
        // Sprites.
        Dot[] edge = [(24, 0), (w - 14, 0), (w, 14), (w, h - 14), (w - 14, h), (24, h), (0, h / 2)];
        g.Shadow(edge, .5f, 5);
        g.Stone(edge, colour, 5, planes: () =>
        {
            g.Pane([(0, 0), (43, 0), (30, h), (0, h)], White, bright ? .3f : .1f);
            g.Pane([(w, 0), (w, h), (w - 28, h)], colour.Deep(.6f), .2f);
        });
    }
}
