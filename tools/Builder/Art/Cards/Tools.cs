/*
 * Draws held or standing props straight onto the given canvas, one method for each thing. An
 * outline goes to Piece with a main colour, and its callback lays tone panes over that, mostly lit
 * on the left and deep on the right. The panes often run past the outline, so they rely on being
 * kept within the piece. Painting order is the only depth: later pieces hide the joints of earlier
 * ones. Rod and Ring serve the other methods for shafts and fittings, and the cloths below are the
 * only shared state.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Things of the cards. (0, 0) is where they are held or stand, up is their long way; sizes fit a body.</summary>
static partial class Things
{
    static readonly Cloth Steel = "#b9c6e6", Wood = "#9a6a4a", Dark = "#3a3f7a", Brass = "#f2b84a", Paper = "#fdf6e3";

    /// <summary>
    /// The canvas has y growing downwards, so from is the upper end and must be the smaller number;
    /// otherwise the boxes get a negative height.
    /// </summary>
    static void Rod(SKCanvas g, float from, float to, float width, Cloth cloth)
    {
        // Half the width: the rod is centred on x = 0.
        float w = width / 2;
        g.Piece([(-w, from), (w, from), (w, to), (-w, to)], cloth.Base, () =>
        {
            // At width 10, w is 5: deep tone starts at x = .75, the lit strip covers -5 to -2.75,
            // and the base colour shows between them.
            g.Pane(Shape.Box(w * .15f, from, w, to - from), cloth.Deep, .6f);
            g.Pane(Shape.Box(-w, from, w * .45f, to - from), cloth.Lit, .8f);
        }, .8f, 1.1f);
    }

    /// <summary>
    /// Here y is the upper edge, not the middle, and the ring reaches high units down from it.
    /// </summary>
    static void Ring(SKCanvas g, float y, float wide, float high = 9) =>
        g.Piece(Shape.Box(-wide / 2, y, wide, high), Brass.Base, () => g.Pane(Shape.Box(wide * .1f, y, wide, high), Brass.Deep, .5f), .9f, 1);

    static void Broom(SKCanvas g)
    {
        Rod(g, -190, 96, 10, Wood);
        // The fan spreads because tips step by 14.5 and roots by only 3: tips run from x = -44 to
        // 43. Odd strands end 12 higher, at -304 instead of -292.
        for (int i = 0; i < 7; i++)
            g.Piece(
                Shape.Smooth([(-10 + i * 3, -186, true), (-34 + i * 11, -240), (-44 + i * 14.5f, -292 - i % 2 * 12, true),
                    (-30 + i * 13, -250), (-6 + i * 3, -186, true)]),
                i % 2 == 0 ? "#f0c66a" : "#d99a48", null, .8f, 1.1f);
        // Comes after the strands to cover their roots at -186 and the end of the rod at -190.
        g.Piece([(-15, -200), (15, -200), (12, -184), (-12, -184)], "#c8407a");
        g.Seam(Shape.Smooth([(-26, -226), (0, -220), (26, -226)], false), "#c8407a", 4);
    }

    static void Rapier(SKCanvas g, bool chipped)
    {
        SKColor glass = Hex("#6fe3ee");
        // Both notches of the chipped blade are in its right edge, near y = -204 and -318; the
        // loose splinters below are placed beside them, so move them together.
        Dot[] blade = chipped
            ? [(-7, -34), (7, -34), (5.6f, -190), (1, -204), (6, -214), (5, -300), (-1, -318), (3.5f, -330), (0, -372), (-4.5f, -330)]
            : [(-7, -34), (7, -34), (4.5f, -336), (0, -374), (-4.5f, -336)];
        g.Piece(blade, Fill.Down(-374, -34, SKColors.White, glass.Light(.5f), glass), () => g.Pane(Shape.Box(0, -380, 20, 400), glass.Deep(.3f), .4f), 1, 1.3f);
        if (chipped)
            foreach (var (x, y, r) in new[] { (20f, -206f, 5f), (30, -222, 3), (16, -322, 4) })
                g.Gem(x, y, r, glass);
        g.Piece(Shape.Smooth([(-36, -30, true), (0, -42), (36, -30, true), (22, -20), (0, -26), (-22, -20)]), Brass.Base,
            () => g.Pane([(0, -50), (50, -40), (40, -10), (0, -20)], Brass.Deep, .5f));
        g.Seam("M24 -24C40 0 28 32 6 40", Brass.Base, 4.6f);
        // The same path again, thinner, as a gleam along the brass; both strings must stay equal.
        g.Seam("M24 -24C40 0 28 32 6 40", SKColors.White, 1.1f);
        Rod(g, -28, 40, 9, Dark);
        g.Gem(0, 46, 8, glass);
    }

    /// <summary>
    /// Only the head and the handle's upper end follow size; the handle's width, lower end and
    /// rings stay. The head's brass band ends at -108 * size, so it reaches the ring at -56 when
    /// size drops to about .52.
    /// </summary>
    static void Hammer(SKCanvas g, float size)
    {
        SKColor glass = Hex("#ff8f6b");
        Rod(g, -130 * size, 130, 11, Wood);
        Ring(g, 24, 15);
        Ring(g, -56, 15);
        // At moves before it scales, so the offset needs its own factor of size, while the
        // coordinates inside are for size 1.
        g.At(0, -150 * size, () =>
        {
            // The prongs come first so that the head, whose top is at -34, covers their feet at
            // -32.
            foreach (int side in new[] { -1, 1 })
                g.Piece([(side * 4, -32), (side * 12, -32), (side * 15, -104), (side * 6, -112)], side < 0 ? Steel.Lit : Steel.Base);
            g.Piece(Shape.Cut(-64, -34, 128, 70, 15), Steel.Base, () =>
            {
                g.Pane([(-80, 2), (80, 2), (80, 60), (-80, 60)], Steel.Deep, .75f);
                g.Pane([(-70, -40), (-34, -40), (-44, 0), (-70, 0)], SKColors.White, .8f);
                g.Pane([(30, -40), (70, -40), (70, 2), (40, 2)], Steel.Shade, .8f);
            }, .95f, 1.6f);
            g.Piece([(-21, -40), (21, -40), (21, 42), (-21, 42)], Brass.Base, () => g.Pane(Shape.Box(0, -50, 30, 100), Brass.Deep, .45f));
            g.Gem(0, 0, 17, glass);
        }, size);
    }

    static void Fork(SKCanvas g)
    {
        Rod(g, -20, 46, 9, Steel);
        // Multiplying x by side mirrors one prong into two; they meet at (0, -30) and leave a gap
        // of 10 to 12 units.
        foreach (int side in new[] { -1, 1 })
            g.Piece([(side * 2, -18), (side * 14, -30), (side * 15, -128), (side * 6, -128), (side * 5, -38), (0, -30)],
                side < 0 ? Steel.Lit : Steel.Shade, null, 1, 1.3f);
        g.Gem(0, 48, 8, "#ff8f6b");
    }

    static void Scythe(SKCanvas g)
    {
        SKColor glass = Hex("#a884ff");
        Rod(g, -270, 200, 9.5f, Dark);
        Ring(g, -60, 15);
        Ring(g, 52, 15);
        Shape blade = Shape.Smooth([(8, -282), (-60, -292), (-150, -250), (-214, -146, true), (-146, -206), (-74, -236), (0, -234, true)]);
        g.Piece(blade, Fill.Along((-214, -150), (10, -270), glass.Light(.75f), glass, glass.Deep(.4f)),
            () => g.Pane(Shape.Smooth([(20, -262), (-76, -268), (-160, -216), (-220, -140, true), (-150, -190), (0, -220)]), glass.Deep(.5f), .5f), 1, 1.8f);
        // The mount goes over the blade's root and the top of the shaft at -270, hiding where they
        // join.
        g.Piece([(-14, -290), (14, -298), (36, -270), (12, -228), (-14, -232)], Dark.Base, () => g.Pane([(10, -300), (40, -270), (10, -220)], Dark.Deep, .7f));
        g.Gem(3, -262, 11, "#d8dcf6");
    }

    static void Shield(SKCanvas g)
    {
        Cloth red = "#b32f45";
        Dot[] rim = [(-88, -150, true), (0, -184, true), (88, -150, true), (94, 30), (64, 150), (0, 206, true), (-64, 150), (-94, 30)];
        g.Piece(Shape.Smooth(rim), Steel.Lit, () =>
        {
            g.Pane([(0, -200), (120, -200), (120, 250), (0, 250)], Steel.Shade);
            g.Pane([(-110, -180), (-60, -190), (-110, 20)], SKColors.White, .9f);
        }, 1, 1.8f);
        // The red field is the rim shrunk towards the middle: (0, -184) becomes (0, -154.4).
        // Corner is passed on by hand, since without it the curve would round off the points.
        g.Piece(Shape.Smooth([.. rim.Select(p => new Dot(p.X * .82f, p.Y * .85f + 2, p.Corner))]), red.Base, () =>
        {
            g.Pane([(0, -200), (120, -200), (120, 250), (0, 250)], red.Deep, .6f);
            g.Pane([(-90, -130), (0, -160), (0, -40)], red.Lit, .5f);
            g.Pane([(-90, 40), (0, -40), (0, 200)], red.Shade, .8f);
        }, 1, 2.8f, Brass.Base);
        Dot[] stone = [(0, -100), (38, -26), (0, 54), (-38, -26)];
        g.Piece(stone, "#ffd9a0", () =>
        {
            g.Pane([stone[0], stone[1], (0, -26)], SKColors.White, .5f);
            g.Pane([(0, -26), stone[2], stone[3]], "#b8653a", .45f);
        }, 1, 1.8f);
        // The lower band is 8.4 units shorter at each end (28 * .3), following the narrowing
        // shield.
        foreach (float y in new[] { 84f, 112 })
            g.Seam(Shape.Smooth([(-62 + (y - 84) * .3f, y), (-30, y - 15), (0, y), (30, y + 15), (62 - (y - 84) * .3f, y)], false), Brass.Base, 3.6f);
    }

    static void Bow(SKCanvas g)
    {
        SKColor glass = Hex("#9df5dc");
        // The string comes first so that the limb tips lie over its ends.
        g.Seam(Shape.Smooth([(56, -212), (56, 212)], false), SKColors.White, 1.6f);
        // Only y changes sign, so both limbs bend the same way and end at x = 56, on the string.
        foreach (int s in new[] { -1, 1 })
        {
            Shape limb = Shape.Smooth(
                [(0, 0, true), (-20, s * 58), (-10, s * 124), (30, s * 186), (56, s * 214, true), (20, s * 192),
                    (-26, s * 134), (-38, s * 62), (-8, s * 8, true)]);
            g.Piece(limb, s < 0 ? glass.Light(.35f) : glass, () =>
                g.Pane([(-46, s * 50), (-16, s * 58), (-6, s * 132), (56, s * 222), (-10, s * 200)], "#2f8a86", .4f), 1, 1.6f);
        }
        Rod(g, -28, 28, 14, "#2b4a66");
        g.Gem(0, -36, 8, Brass.Base);
        g.Gem(0, 36, 8, Brass.Base);
    }

    static void Staff(SKCanvas g)
    {
        SKColor glass = Hex("#6fc8f5");
        Rod(g, -190, 190, 9.5f, Brass);
        using var ring = new SKPaint { IsAntialias = true, Color = Brass.Base, Style = SKPaintStyle.Stroke, StrokeWidth = 6 };
        // At turns around the moved origin, so one upright petal repeats every 45 degrees around
        // (0, -246); i = 2 points right.
        for (int i = 0; i < 8; i++)
            g.At(0, -246, () => g.Piece([(0, -17), (8, -37), (0, -58), (-8, -37)], i % 2 == 0 ? glass : glass.Light(.55f), null, 1, 1.3f), turn: i * 45);
        // One paint serves both circles, so the wide brass one must be drawn before the colour and
        // width change for the thin white line.
        g.DrawCircle(0, -246, 50, ring);
        (ring.Color, ring.StrokeWidth) = (SKColors.White, 1.3f);
        g.DrawCircle(0, -246, 50, ring);
        g.Gem(0, -246, 15, "#fff4c9");
        foreach (int side in new[] { -1, 1 })
            g.Piece([(0, -194), (side * 36, -174), (side * 26, -152), (0, -182)], side < 0 ? glass : glass.Deep(.2f));
    }

    static void Umbrella(SKCanvas g, bool open)
    {
        Cloth cloth = open ? "#4fb6b0" : "#e98aa6";
        // When closed, the rod can stop at -40 because the furled cloth covers it from -30
        // upwards.
        Rod(g, open ? -310 : -40, 44, 6, Wood);
        g.Seam("M0 40C0 64 24 64 24 46", Wood.Base, 7);
        if (!open)
        {
            g.Piece(Shape.Smooth([(-5, -30, true), (5, -30, true), (17, -90), (9, -206), (0, -226, true), (-9, -206), (-17, -90)]), cloth.Base, () =>
            {
                g.Pane([(2, -20), (30, -20), (10, -230), (0, -230)], cloth.Deep, .55f);
                g.Pane([(-16, -100), (-6, -100), (-3, -210), (-9, -200)], cloth.Lit, .7f);
            });
            g.Seam(Shape.Smooth([(-15, -84), (0, -76), (15, -84)], false), Brass.Base, 3.4f);
            Rod(g, -240, -222, 4, Steel);
            return;
        }
        Dot top = (0, -330);
        // Seven rib ends bound six panes; each pane takes two neighbours.
        Dot[] rim = [(-204, -196), (-136, -212), (-70, -186), (0, -204), (70, -186), (136, -212), (204, -196)];
        for (int i = 0; i < 6; i++)
        {
            // The middle of the hem is lifted by 12, so the cloth arches between ribs.
            Dot a = rim[i], b = rim[i + 1], m = (a + b) * .5f + new Dot(0, -12);
            // Each side bulges at 55% of the way down its rib. At the outer ribs the two panes
            // bulge 10 units apart so that they overlap: at the second rib end pane 0 has x =
            // -82.8, pane 1 has -92.8. Both use 0 at the middle rib, where they meet exactly.
            Shape pane = Shape.Smooth([top with { Corner = true }, (top * .45f + b * .55f) + new Dot(i > 2 ? 18 : i == 2 ? 0 : -8, -22),
                b with { Corner = true }, m, a with { Corner = true },
                (top * .45f + a * .55f) + new Dot(i < 3 ? -18 : i == 3 ? 0 : 8, -22)]);
            g.Piece(pane, i < 2 ? cloth.Lit : i < 4 ? cloth.Base : cloth.Shade, () => g.Pane([top, b, (a + b) * .5f], cloth.Deep, .22f), 1, 1.5f);
        }
        // Drawn last, over the point at -330 where the panes come together.
        Rod(g, -348, -328, 5, Brass);
    }

    static void Gauntlet(SKCanvas g)
    {
        g.Piece(Shape.Smooth([(-20, -30, true), (20, -30, true), (28, 30, true), (0, 40), (-28, 30, true)]), Steel.Base, () =>
        {
            g.Pane([(2, -40), (40, -40), (40, 50), (6, 50)], Steel.Deep, .6f);
            g.Pane([(-30, -30), (-10, -30), (-16, 40), (-34, 40)], SKColors.White, .7f);
        });
        // The band ends at x = 25 on either side, just inside the cuff's edge at that height.
        g.Seam(Shape.Smooth([(-25, 12), (0, 20), (25, 12)], false), Brass.Base, 3);
        g.Gem(0, -6, 8, "#bfeaff");
    }
}
