/*
 * Paints eight round medals of one make, each with its own motif. Sprites pairs a name with the
 * method that draws the motif, and Medal calls that method twice, once for a shadow and once for
 * the picture itself. A motif is drawn round (0, 0), the centre of the medal, and is clipped to a
 * disc of radius 25. It must therefore paint the same thing on each call and keep what matters
 * inside that disc.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The medals that the teacher hands to everyone who walked home to the light: one picture for each.</summary>
public sealed class HomeMedals : IKit
{
    /// <summary>
    /// Used for the shadow beneath each motif and for the cat, which is dark itself.
    /// </summary>
    static readonly SKColor Dark = Tone.Hex("#8a5210");

    public string Atlas => "marks";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, draw) in new (string, Action<SKCanvas>)[]
        {
            ("nagi", Lighthouse), ("imoto", Hammer), ("sorane", Microphone), ("riku", MoonCat), ("toma", SongShield),
            ("iori", Umbrella), ("kanon", Bow), ("gen", Monocle),
        })
            yield return new($"medal_{name}", 72, 72, g => Medal(g, draw)) { Margin = 6 };
    }

    /// <summary>
    /// Builds the medal from the outside in: white to 35, gold to 33 and the bright disc to 25, so
    /// that each layer leaves a rim of the one below. The origin is moved to the middle of the 72
    /// wide sprite first.
    /// </summary>
    static void Medal(SKCanvas g, Action<SKCanvas> picture) => g.At(36, 36, () =>
    {
        g.Shadow(Shape.Ring(0, 0, 33, 12), .45f, 3, 3);
        g.Pane(Shape.Ring(0, 0, 35, 12, 15), White);
        g.Stone(Shape.Ring(0, 0, 33, 12, 15), Palette.Gold, 5, 0);
        g.Pane(Shape.Ring(0, 0, 25, 12, 15), Fill.Along((-18, -18), (18, 18), Tone.Hex("#ffe9a8"), Tone.Hex("#e8a238")));
        g.Inside(Shape.Ring(0, 0, 25, 12, 15), () =>
        {
            g.Pane([(-26, -26), (8, -26), (-14, 26), (-26, 26)], White, .3f);
            // The same motif in one dark colour, a little to the right and down, has to come
            // before the motif to look like its shadow.
            g.At(1, 1.4f, () => g.Silhouette(Dark, picture));
            picture(g);
        });
        g.Seam(Shape.Ring(0, 0, 25, 12, 15), White, 1, .9f);
    });

    static void Lighthouse(SKCanvas g)
    {
        // The beams reach to about 33 from the centre, so the clip ends them at the rim of the
        // disc. The lamp, painted later, covers their inner ends.
        g.Pane([(4, -12), (26, -20), (26, -4)], White, .55f);
        g.Pane([(-4, -12), (-26, -20), (-26, -4)], White, .55f);
        g.Pane([(-6, -8), (6, -8), (9, 20), (-9, 20)], White);
        g.Pane([(1, -8), (6, -8), (9, 20), (2, 20)], "#ffe2b0");
        g.Pane([(-7.4f, 2), (7.4f, 2), (8, 8), (-8, 8)], "#d8683c");
        g.Pane(Shape.Box(-5, -16, 10, 8), "#ff9a3c");
        g.Pane([(0, -23), (8, -16), (-8, -16)], White);
        g.Pane(Shape.Box(-9, -9, 18, 2.4f), White);
    }

    /// <summary>
    /// Drawn upright and turned by 30 degrees as a whole, so the coordinates can be changed without
    /// regard to the tilt. The head covers the top of the handle.
    /// </summary>
    static void Hammer(SKCanvas g) => g.At(0, 0, () =>
    {
        g.Pane(Shape.Box(-2.4f, -8, 4.8f, 30), "#fff3d0");
        g.Pane([(-15, -17), (-12, -20), (12, -20), (15, -17), (15, -8), (12, -5), (-12, -5), (-15, -8)], White);
        g.Pane([(3, -20), (12, -20), (15, -17), (15, -8), (12, -5), (3, -5)], "#ffe2b0");
        g.Pane([(0, -18), (4, -12.5f), (0, -7), (-4, -12.5f)], "#d8683c");
    }, turn: 30);

    static void Microphone(SKCanvas g)
    {
        g.Pane(Shape.Ring(0, -9, 11, 8, 22.5f), White);
        // A shaded facet over the right half of the head; the grille lines follow so that they
        // cross both halves.
        g.Pane([(0, -20), (8, -17), (10.500f, -9), (8, -1), (0, 2)], "#ffe2b0");
        foreach (float y in new[] { -13f, -9, -5 })
            g.Seam([(-8, y), (8, y)], "#d8683c", 1.4f);
        g.Pane([(-3, 2), (3, 2), (2, 16), (-2, 16)], White);
        g.Pane(Shape.Cut(-10, 15, 20, 5, 2), White);
    }

    static void MoonCat(SKCanvas g)
    {
        g.Pane("M2 -21C-14 -20 -22 -6 -17 7C-12 19 6 22 17 12C3 12 -7 3 -5 -8C-4 -14 -1 -18 2 -21Z", White);
        // The cat overlaps the lower horn of the moon and so has to be painted after it.
        g.Pane([(4, 10), (3, 2), (6, -3), (5, -10), (9, -7), (13, -7), (17, -10), (16, -3), (18, 4), (17, 11)], Dark);
        g.Pane([(8, -3), (10, -4.5f), (10, -2)], Palette.Gold);
        g.Pane([(14, -3), (12, -4.5f), (12, -2)], Palette.Gold);
        g.Seam(Shape.Smooth([(17, 10), (22, 6), (20, 0)], false), Dark, 2.6f);
    }

    static void SongShield(SKCanvas g)
    {
        g.Pane([(-15, -16), (0, -21), (15, -16), (13, 8), (0, 20), (-13, 8)], White);
        g.Pane([(0, -21), (15, -16), (13, 8), (0, 20)], "#ffe2b0");
        g.Pane("M-4 -10L8 -13L8 5L5 5L5 -7L-1 -5.500L-1 8L-4 8Z", "#d8683c");
        g.Pane(Shape.Ring(-4, 9, 3.6f, 6), "#d8683c");
        g.Pane(Shape.Ring(5, 6, 3.6f, 6), "#d8683c");
    }

    static void Umbrella(SKCanvas g)
    {
        g.Seam(Shape.Smooth([(0, -18, true), (0, 14, true), (3, 18), (7, 14, true)], false), White, 2.6f);
        // Five points bound four panels: panel i lies between rim[i] and rim[i + 1], so there must
        // be one point more than tones.
        Dot[] rim = [(-20, 2), (-10, -1), (0, 2), (10, -1), (20, 2)];
        string[] tones = ["#ffffff", "#ffe2b0", "#ffffff", "#ffd08a"];
        for (int i = 0; i < 4; i++)
            g.Pane([(0, -17), rim[i], rim[i + 1]], tones[i]);
        foreach (var (x, y) in new[] { (-13f, 9f), (14f, 10f), (-6f, 16f) })
            g.Pane([(x, y - 5), (x + 2.4f, y + 1), (x, y + 3), (x - 2.4f, y + 1)], White);
    }

    static void Bow(SKCanvas g)
    {
        g.Pane([(-3, -2), (-21, -14), (-18, 8)], White);
        g.Pane([(3, -2), (21, -14), (18, 8)], "#ffe2b0");
        g.Pane([(-3, -2), (-18, 8), (-10, -1)], "#ffd08a");
        g.Pane([(-3, 2), (1, 2), (-8, 20), (-11, 13), (-16, 17)], White);
        g.Pane([(3, 2), (-1, 2), (8, 20), (11, 13), (16, 17)], "#ffe2b0");
        // The knot comes last and hides where loops and tails meet.
        g.Pane(Shape.Ring(0, -1, 5.6f), "#d8683c");
    }

    static void Monocle(SKCanvas g)
    {
        // The smaller pane on top leaves 4 of the white one as the frame.
        g.Pane(Shape.Ring(-2, -4, 14.5f, 12), White);
        g.Pane(Shape.Ring(-2, -4, 10.5f, 12), "#8fe0f0");
        g.Pane([(-11, -8), (0, -14), (-6, 4), (-10, 1)], White, .8f);
        // The cord ends about 29 from the centre, so the clip lets it run out under the rim.
        g.Seam(Shape.Smooth([(10, 3), (17, 8), (12, 16), (17, 24)], false), White, 2.4f);
    }
}
