/*
 * Draws festival keepsakes and friends' presents as layers of flat panes around (0, 0), a later
 * pane covering an earlier one. Each item method is a draw action in the table All; Sprites moves
 * it to the middle of its sprite and adds the contour. The methods share no state, so each can be
 * changed alone. What matters is the order of calls inside them: where a part sticks out from
 * behind a body, it is drawn first and the body hides its end.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What festivals leave behind, and presents for friends.</summary>
public sealed partial class Items
{
    static void StarGlass(SKCanvas g)
    {
        var star = Shape.Star(0, 2, 28, 13, 5);
        string[] tones = ["#fff6c8", "#8fe9f5", "#58b7ee", "#ffe08a", "#bff5f0", "#3f8fd8", "#ffd35e", "#9fe0f8", "#e8fbff", "#f5b84a"];
        // The star's ten corners alternate between tip and notch, and each neighbouring pair makes
        // a wedge with the middle. The modulo closes the circle: i = 9 joins corner 9 to corner 0.
        // Each wedge needs its own entry in tones.
        for (int i = 0; i < 10; i++)
            g.Pane([(0, 2), star[i], star[(i + 1) % 10]], tones[i]);
        g.Pane(Shape.Ring(0, 2, 8, 5), White, .85f);
        for (int i = 0; i < 10; i += 2)
            g.Seam([(0, 2), star[i]], White, .8f, .8f);
    }

    static void Postmark(SKCanvas g)
    {
        g.Pane([(-26, -18), (18, -24), (26, 18), (-18, 24)], "#fff6e4");
        g.Pane([(10, -23), (18, -24), (26, 18), (14, 20)], "#ecd9bc");
        var ink = Tone.Hex("#3f62b8");
        g.Seam(Shape.Ring(-3, -1, 15, 16), ink, 2.2f);
        g.Seam(Shape.Ring(-3, -1, 10.5f, 16), ink, 1.2f);
        g.Text("潮", -3, 4, 14, ink);
        // Three waves, 6 units apart, start at y = -8, -2 and 4. Their left ends at x = 11 touch
        // the outer ring, whose right edge lies at -3 + 15 = 12.
        for (int i = 0; i < 3; i++)
            g.Seam(Shape.Smooth([(11, -8 + i * 6), (15, -10 + i * 6), (19, -8 + i * 6), (23, -10 + i * 6)], false), ink, 1.8f);
    }

    static void Tea(SKCanvas g)
    {
        g.Pane([(-27, 16), (27, 16), (18, 24), (-18, 24)], "#dfe6fa");
        g.Pane([(0, 16), (27, 16), (18, 24), (0, 24)], "#b9c8ee");
        // The handle comes before the cup, which hides its two ends: at y = -2 the cup's side is
        // at x = 18, and the handle starts at 17.
        g.Seam(Shape.Smooth([(17, -2, true), (26, 0), (24, 10), (13, 12, true)], false), "#cfdaf4", 4);
        g.Pane([(-21, -6), (19, -6), (13, 18), (-15, 18)], White);
        g.Pane([(3, -6), (19, -6), (13, 18), (4, 18)], "#d5def5");
        g.Pane([(-21, -6), (-14, -10), (12, -10), (19, -6), (12, -2), (-14, -2)], "#d9803a");
        g.Pane(Shape.Ring(4, -7, 5.6f, 8), "#ffe45c");
        g.Pane(Shape.Star(4, -7, 4.4f, 1.6f), "#fff8c8");
        g.Seam(Shape.Smooth([(-10, -14), (-14, -19), (-8, -23), (-11, -28)], false), White, 3);
        g.Seam(Shape.Smooth([(0, -15), (-3, -19), (3, -23), (0, -27)], false), "#e6ecfc", 3);
        g.Pane("M-8 6L-3 2L2 6L-3 10Z", "#3f9fe8");
    }

    static void Cookies(SKCanvas g)
    {
        Cookie(-9, -8, 16, 0);
        // The broken one was broken from the start.
        g.Pane([(0, 6), (9, 0), (12, 5), (10, 10), (15, 13), (13, 22), (3, 22), (-4, 14)], "#c98a3e");
        g.Pane([(0, 6), (9, 0), (12, 5), (4, 14)], "#e8b468");
        g.Pane([(16, -2), (26, 4), (27, 14), (19, 20), (17, 12), (13, 8)], "#d89a4c");
        g.Pane([(16, -2), (26, 4), (20, 8)], "#f2c888");
        g.Pane(Shape.Ring(5, 16, 2, 6), "#6a3a22");
        g.Pane(Shape.Ring(22, 10, 2, 6), "#6a3a22");

        // The rings grow with the radius, but the five chips keep fixed offsets. The farthest,
        // (-9, 3), reaches about 9.5 + 2.1 = 11.6 units from the middle, so a radius much smaller
        // than the 16 used here would leave chips hanging over the edge.
        void Cookie(float x, float y, float radius, float turn)
        {
            g.Pane(Shape.Ring(x, y, radius, 10, turn), "#d89a4c");
            g.Pane(Shape.Ring(x - 1, y - 1, radius * .84f, 10, turn), "#f2c888");
            g.Pane([(x, y), (x + radius * .84f, y), (x + 4, y + radius * .8f), (x - 6, y + radius * .78f)], "#dca860");
            foreach (var (dx, dy) in new[] { (-6f, -5f), (4f, -7f), (-2f, 4f), (7f, 3f), (-9f, 3f) })
                g.Pane(Shape.Ring(x + dx, y + dy, 2.1f, 6), "#6a3a22");
        }
    }

    static void Hourglass(SKCanvas g)
    {
        g.Pane([(-13, -20), (13, -20), (12, -8), (2.4f, 0), (12, 8), (13, 20), (-13, 20), (-12, 8), (-2.4f, 0), (-12, -8)], "#d6f4fc");
        g.Pane([(0, -20), (13, -20), (12, -8), (2.4f, 0), (12, 8), (13, 20), (0, 20)], "#a8dcf2");
        // One outline holds the sand above, the falling stream and the heap: it narrows to 1.6 on
        // either side between y = -2 and 10, inside the glass with its waist of 2.4.
        g.Pane([(-10, -9), (10, -9), (1.6f, -2), (1.6f, 10), (11, 19), (-11, 19), (-1.6f, 10), (-1.6f, -2)], Palette.Gold);
        g.Pane([(0, 10), (11, 19), (0, 19)], "#e0963a");
        // The caps cover y = -27 to -19 and 19 to 27, one unit over each end of the glass, so no
        // gap shows.
        foreach (float y in new[] { -27f, 19f })
        {
            g.Pane(Shape.Cut(-18, y, 36, 8, 3), "#2f8f9c");
            g.Pane(Shape.Cut(-16, y + 1, 20, 2.6f, 1), White, .6f);
        }
        g.Pane(Shape.Box(-16.5f, -20, 3, 40), "#4cb8c0");
        g.Pane(Shape.Box(13.5f, -20, 3, 40), "#1f6f80");
    }

    static void AlarmClock(SKCanvas g)
    {
        g.Pane([(-24, -14), (-18, -25), (-7, -22), (-18, -8)], "#ff8a5c");
        g.At(18, -16, () => g.Pane([(-8, 5), (-5, -7), (6, -6), (8, 4)], "#d85a3a"), turn: 26);
        g.Pane([(-16, 18), (-10, 18), (-15, 27), (-20, 27)], "#8a3a3a");
        g.Pane([(16, 18), (10, 18), (15, 27), (20, 27)], "#8a3a3a");
        // The body comes after the feet and covers their inner corners: (10, 18) lies about 18
        // units from its middle, and its radius is 21.
        g.Stone(Shape.Ring(0, 3, 21, 12, 15), Tone.Hex("#f2703c"), 4, 0);
        g.Pane(Shape.Ring(0, 3, 15, 12, 15), "#fff8ea");
        g.Pane([(0, 3), (14, 6), (8, 16), (-4, 17)], "#ecdcc4");
        g.Pane([(-1.2f, -8), (1.2f, -8), (1.4f, 4), (-1.4f, 4)], Palette.Ink);
        g.Pane([(0, 2), (9, 8), (8, 10), (-1, 5)], Palette.Ink);
        // A spring has jumped out.
        g.Seam(Shape.Smooth([(10, -8), (14, -12), (9, -14), (15, -19), (10, -21), (16, -26)], false), "#7f8fc0", 2.2f);
    }

    static void Parasol(SKCanvas g) => g.At(0, 0, () =>
    {
        g.Pane(Shape.Box(-1.4f, -24, 2.8f, 44), "#c9a05a");
        g.Seam(Shape.Smooth([(0, 19, true), (1, 25), (7, 24), (7, 19, true)], false), "#c9a05a", 3);
        Dot[] rim = [(-26, 2), (-15, -2), (-5, 1), (5, 1), (15, -2), (26, 2)];
        string[] tones = ["#6a63b8", "#453f92", "#35307c", "#2a2566", "#1f1b50"];
        // Six rim points make five panels that meet at the tip; i = 4 joins rim[4] to rim[5].
        // Another point in rim needs another tone and a higher loop limit.
        for (int i = 0; i < 5; i++)
            g.Pane([(0, -24), rim[i], rim[i + 1]], tones[i]);
        g.Seam(Shape.Smooth([.. rim.Select(p => p with { Corner = true })], false), "#cdb8ff", 1.6f);
        g.Pane([(-1.6f, -29), (1.6f, -29), (1.4f, -22), (-1.4f, -22)], "#c9a05a");
    }, turn: 18);

    /// <summary>
    /// The shift of -3 keeps the tilted mirror inside its 28 units: turned by 24 degrees, the
    /// handle's tip at 33 comes to about 30.1, and the shift brings it to 27.1.
    /// </summary>
    static void HandMirror(SKCanvas g) => g.At(0, -3, () =>
    {
        g.Pane([(-3.5f, 14), (3.5f, 14), (4.5f, 30), (0, 33), (-4.5f, 30)], "#6a5ab8");
        g.Pane([(0, 14), (3.5f, 14), (4.5f, 30), (0, 33)], "#433a8c");
        g.Stone(Shape.Ring(0, -4, 21, 10), Tone.Hex("#7f6cd0"), 4, 0);
        g.Pane(Shape.Ring(0, -4, 15.5f, 10), "#cfd6ea");
        g.Pane([(-14, -10), (2, -19), (-8, 9), (-13, 3)], White, .6f);
        g.Pane([(14, -4), (10, 8), (0, 11)], "#a8b2d0");
    }, turn: -24);

    static void Lozenges(SKCanvas g)
    {
        g.Pane([(-20, -14), (16, -14), (20, 26), (-22, 26)], "#f5d08a");
        g.Pane([(-20, -14), (-2, -14), (-8, 26), (-22, 26)], "#ffe6b4");
        g.Pane([(16, -14), (20, 26), (6, 26)], "#d8a04c");
        g.Pane([(-21, -26), (-14, -21), (-7, -26), (0, -21), (7, -26), (12, -21), (17, -26), (15, -12), (-19, -12)], "#ffdf9c");
        g.Pane(Shape.Box(-19.5f, -15, 35.5f, 4), "#e0485c");
        g.Pane(Shape.Ring(-2, 8, 11, 6), "#f29a2c");
        // The top and right faces reuse corners of the hexagon below them: with radius 11 around
        // (-2, 8), these lie at (-2, -3) and (7.5, 2.5), since 11 * 0.866 is about 9.5. If the
        // ring moves or grows, calculate them again; the same holds for the small one.
        g.Pane([(-2, -3), (7.5f, 2.5f), (-2, 8), (-11.5f, 2.5f)], "#ffd35e");
        g.Pane([(-2, 8), (7.5f, 2.5f), (7.5f, 13.5f), (-2, 19)], "#c9701c");
        g.Pane(Shape.Ring(21, 18, 7, 6), "#ffb84a");
        g.Pane([(21, 11), (27, 14.5f), (21, 18), (15, 14.5f)], "#ffe08a");
    }

    static void JackInTheBox(SKCanvas g)
    {
        // The spring comes first: the head then hides its upper end at y = -9, and the box its
        // lower end at y = 4.
        g.Seam(Shape.Smooth([(0, 4), (-6, 0), (6, -3), (-6, -6), (5, -9)], false), "#8fa0cc", 2.6f);
        g.Pane(Shape.Ring(0, -17, 10, 8, 22.5f), "#ffd6c0");
        g.Pane([(-10, -20), (0, -31), (10, -20), (0, -17)], "#8d6bff");
        g.Pane([(0, -31), (10, -20), (0, -17)], "#5f44c8");
        g.Pane([(-6, -16), (-3, -18), (-3, -14)], Palette.Ink);
        g.Pane([(6, -16), (3, -18), (3, -14)], Palette.Ink);
        g.Pane([(-3, -11), (3, -11), (0, -8)], "#e0485c");
        g.Pane([(-22, 3), (-18, -8), (-14, 3)], "#3f9fe8");
        g.Pane(Shape.Box(-20, 3, 40, 24), "#3fcf9f");
        g.Pane([(-20, 3), (2, 3), (-8, 27), (-20, 27)], "#8fe8c8");
        g.Pane([(20, 10), (20, 27), (4, 27)], "#1f8f7c");
        g.Pane(Shape.Star(0, 15, 8, 3.2f), Palette.Gold);
        g.Pane(Shape.Box(-22, 2, 44, 4), White, .8f);
    }

    static void RiceMould(SKCanvas g)
    {
        g.Pane(Shape.Cut(-27, -8, 54, 34, 5), "#8fb8f0");
        g.Pane([(-27, -8), (4, -8), (-10, 26), (-27, 26)], "#b9d6fa");
        for (int i = 0; i < 3; i++)
        {
            float x = -17 + i * 17;
            g.Pane([(x, 0), (x + 7.5f, 13), (x - 7.5f, 13)], "#3f66b8");
            // The lighter triangle is narrower and its tip sits 5 units lower, so a dark rim
            // remains above it and the hollow looks deep.
            g.Pane([(x, 5), (x + 5.5f, 14), (x - 5.5f, 14)], "#5f88d8");
        }
        g.Pane([(0, -29), (14, -6), (12, -3), (-12, -3), (-14, -6)], White);
        g.Pane([(0, -29), (14, -6), (12, -3), (2, -3)], "#dde6fa");
        g.Pane(Shape.Box(-5.5f, -13, 11, 10), "#24402f");
        g.Pane(Shape.Box(0, -13, 5.5f, 10), "#16291f");
    }

    static void Thread(SKCanvas g)
    {
        g.Pane([(-20, -22), (12, -22), (9, -15), (-17, -15)], "#d8a860");
        g.Pane([(-20, 24), (12, 24), (9, 17), (-17, 17)], "#a8763a");
        g.Pane(Shape.Box(-17, -15, 26, 32), "#c8384e");
        g.Pane(Shape.Box(-17, -15, 10, 32), "#f2708a");
        g.Pane(Shape.Box(3, -15, 6, 32), "#8c1f3a");
        // Each winding ends 2 units higher on the right. The six lie between y = -13 and 14,
        // inside the reel's -15 to 17.
        for (int i = 0; i < 6; i++)
            g.Seam([(-17, -11 + i * 5), (9, -13 + i * 5)], "#ffc3ce", 1, .6f);
        g.At(17, 2, () =>
        {
            g.Pane([(-1.8f, -24), (1.8f, -24), (1.6f, 10), (0, 27), (-1.6f, 10)], "#cfdaf4");
            g.Pane([(0, -24), (1.8f, -24), (1.6f, 10), (0, 27)], "#8fa0cc");
            g.Pane(Shape.Box(-.7f, -21, 1.4f, 6), Palette.Ink);
        }, turn: 14);
        // Drawn outside the needle's At, in the item's own units. The end at (22, -17) meets the
        // needle's eye, whose middle (0, -18) comes to about (21.4, -15.5) after the turn of 14
        // and the move to (17, 2).
        g.Seam(Shape.Smooth([(9, 8), (16, 14), (24, 4), (22, -17)], false), "#f2708a", 1.6f);
    }
}
