/*
 * Draws things for scenes of rest, from a tea lid and a straw hat to a newspaper, a supper and a
 * pile of books. As in the rest of Things, a method draws around its own origin, back parts first,
 * and its caller does the placing. Supper borrows Steam, and Lid enlarges the canvas without
 * setting it back.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Things of islanders who sit, lie, read or wait.</summary>
static partial class Things
{
    /// <summary>The lid of a cup of tea; (0, 0) is where it lies.</summary>
    static void Lid(SKCanvas g)
    {
        g.Scale(1.5f);
        g.Piece(Shape.Smooth([(-40, 0, true), (-26, -20), (0, -26), (26, -20), (40, 0, true), (0, 10)]), "#f6f8ff", () =>
        {
            g.Pane([(6, -30), (50, -30), (50, 12), (12, 12)], "#a9b8ea");
            g.Seam(Shape.Smooth([(-38, -4), (0, 5), (38, -4)], false), "#3f7fce", 4);
        }, 1, 1.6f, Hex("#8f9fe0"));
        g.Piece(Shape.Ring(0, -29, 8, 8), "#3f7fce");
    }

    /// <summary>A boatman's hat from above, as it lies on a face.</summary>
    static void StrawHat(SKCanvas g)
    {
        Cloth straw = "#e2bd78";
        Dot top = (-12, -14);
        // Twenty corners; the shading below is tied to this count through its range of i.
        Dot[] rim = Shape.Ring(0, 0, 140, 20);
        g.Piece(rim, straw.Base, () =>
        {
            // Twenty triangles fan out from the crown, and the remainder joins the last corner to
            // the first. Numbers 3 to 11 are dark and the rest light; alternating strength
            // suggests the plaits. The crown at (-12, -14) is off the middle, which tilts the hat.
            for (int i = 0; i < rim.Length; i++)
                g.Pane([top, rim[i], rim[(i + 1) % rim.Length]], i is > 2 and < 12 ? straw.Deep : straw.Lit, i % 2 == 0 ? .7f : .3f);
            // Pulls the rim to .6 of its distance from the crown, so the band shares the tilt: a
            // rim point at (140, 0) would give (79.2, -5.6).
            g.Seam([.. rim.Select(p => top + (p - top) * .6f)], straw.Deep, 3, .5f);
        }, 1, 2.2f);
        g.Gem(top.X, top.Y, 8, straw.Lit);
    }

    /// <summary>A special edition, still damp.</summary>
    static void News(SKCanvas g)
    {
        g.Piece(Shape.Smooth([(-70, -92, true), (0, -84), (70, -96, true), (74, 90, true), (0, 100), (-74, 92, true)]), Paper.Base, () =>
        {
            g.Pane([(6, -100), (80, -100), (80, 110), (10, 110)], "#cfd3ee", .6f);
            g.Pane(Shape.Box(-58, -76, 116, 54), Palette.Coral);
            // The first three lines, y 24 to 48, stop at x -4 to leave room for the picture that
            // starts at x 6; the other three run on to 56 beneath it.
            for (int i = 0; i < 6; i++)
                g.Seam(Shape.Smooth([(-56, 24 + i * 12), (i < 3 ? -4 : 56, 24 + i * 12)], false), "#8f9fe0", 3.4f, .8f);
            g.Pane(Shape.Box(6, 18, 50, 34), "#8fb4e8");
        }, 1, 2, Hex("#8f9fe0"));
        g.Text("号外", 0, -34, 42, SKColors.White);
        g.Seam(Shape.Smooth([(-56, -4), (56, -4)], false), Palette.Ink, 7);
    }

    /// <summary>What speed leaves behind it, to the right.</summary>
    static void Dash(SKCanvas g)
    {
        // A streak is a thin sliver, thickest, at 10, after a fifth of its length. The second
        // starts at x 60, swells at 132 and ends at 420.
        foreach (var (x, y, length) in new[] { (0f, -110f, 260f), (60, -62, 360), (-20, -16, 220), (50, 34, 330), (10, 82, 240), (90, 122, 180) })
            g.Pane([(x, y), (x + length * .2f, y - 5), (x + length, y), (x + length * .2f, y + 5)], SKColors.White, .8f);
    }

    /// <summary>Grilled fish on a plate.</summary>
    static void Supper(SKCanvas g)
    {
        g.Piece(Shape.Smooth([(-170, 0), (-100, -34), (0, -42), (100, -34), (170, 0), (100, 34), (0, 42), (-100, 34)]), "#f6f8ff", () =>
        {
            g.Pane([(-180, 6), (180, 6), (180, 60), (-180, 60)], "#a9b8ea", .7f);
            g.Seam(Shape.Smooth([(-140, 0), (-80, -24), (0, -30), (80, -24), (140, 0), (80, 24), (0, 30), (-80, 24)]), "#3f7fce", 4);
        }, 1, 2, Hex("#8f9fe0"));
        Cloth fish = "#c98a5a";
        Shape body = Shape.Smooth([(-112, -14), (-70, -40), (0, -44), (66, -20, true), (112, -44, true), (104, -8), (112, 20, true), (64, -4, true),
            (0, 12), (-74, 10)]);
        g.Piece(body, fish.Base, () =>
        {
            g.Pane([(-120, -10), (120, -10), (120, 30), (-120, 30)], fish.Deep, .5f);
            // Four slanting grill marks, 28 apart; they start near the back and are cut by the
            // fish's outline.
            for (int i = 0; i < 4; i++)
                g.Seam(Shape.Smooth([(-52 + i * 28, -40), (-66 + i * 28, 8)], false), fish.Deep, 5, .7f);
        }, 1, 2);
        g.Gem(-86, -20, 5, SKColors.White);
        Steam(g, 10, -48, 1);
    }

    /// <summary>Read this week; (0, 0) is where the pile stands.</summary>
    static void Books(SKCanvas g)
    {
        (float X, float Wide, float High, string Colour)[] pile = [(6, 380, 50, "#b13c92"), (-14, 350, 42, "#2f6fb4"), (12, 366, 54, "#e08a3a"),
            (-8, 330, 40, "#3f8f86"), (16, 344, 48, "#6c78d8"), (-4, 312, 44, "#c8506a")];
        // y is the top of the pile so far. It is lowered by a book's height before that book is
        // drawn, so the first stands on 0 and the sixth ends at -278.
        float y = 0;
        foreach (var (x, wide, high, colour) in pile)
        {
            Cloth cover = colour;
            // x is the middle of a book, not its edge: the first, 380 wide at 6, starts at -184.
            float left = x - wide / 2;
            y -= high;
            g.Piece(Shape.Box(left, y, wide, high), cover.Base, () =>
            {
                // The pages sit 7 in from top and bottom, so the cover shows as a rim, and run 10
                // past the right edge to be cut there.
                g.Pane(Shape.Box(left + wide - 30, y + 7, 40, high - 14), Paper.Base);
                g.Pane(Shape.Box(left, y + high * .55f, wide - 30, high), cover.Deep, .5f);
                g.Pane(Shape.Box(left + 34, y, 12, high), Brass.Base);
                g.Pane(Shape.Box(left + wide - 84, y, 12, high), Brass.Base);
            }, 1, 2);
        }
    }
}
