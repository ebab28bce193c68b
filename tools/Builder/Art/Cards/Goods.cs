/*
 * Draws small objects, from a lantern to a target, out of flat shapes laid over one another. Each
 * method works around its own (0, 0), with y growing downward, and leaves placing, size and turn
 * to its caller, as Places does with At. Later calls paint over earlier ones, so back parts come
 * first and highlights late. Panes in a Piece's callback often run past the outline and count on
 * being cut there. Steam and Key serve several drawings, and Lantern, RiceBowl and Register change
 * the canvas matrix without restoring it, so their callers must do that.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Small things of everyday life.</summary>
static partial class Things
{
    static void Lantern(SKCanvas g)
    {
        // Enlarges everything below, so sizes here multiply with the caller's: at .82, as on the
        // pier, one unit becomes 1.3 * .82 = 1.07.
        g.Scale(1.3f);
        g.Seam("M-16 18C-16 -8 16 -8 16 18", Brass.Base, 3.6f);
        // The glow comes before the body, so it shines around the lantern and does not wash out
        // its glass.
        g.Glow(0, 52, 150, Hex("#ffdf8a"), .5f);
        g.Piece([(-22, 18), (22, 18), (15, 4), (-15, 4)], Brass.Base, () => g.Pane([(0, 0), (30, 0), (30, 20), (0, 20)], Brass.Deep, .5f));
        g.Piece([(-20, 20), (20, 20), (24, 54), (18, 84), (-18, 84), (-24, 54)], "#fff3c4", () =>
        {
            g.Pane([(0, 26), (12, 54), (0, 78), (-12, 54)], "#ffb347");
            g.Pane([(0, 40), (6, 58), (0, 74), (-6, 58)], SKColors.White);
            g.Pane([(-24, 20), (-12, 20), (-16, 84), (-24, 84)], SKColors.White, .6f);
        }, 1, 2, Brass.Base);
        g.Piece([(-24, 84), (24, 84), (20, 95), (-20, 95)], Brass.Shade);
    }

    static void Book(SKCanvas g, SKColor cover)
    {
        g.Piece([(-104, 4), (0, 14), (104, 4), (110, 26), (0, 38), (-110, 26)], cover,
            () => g.Pane([(0, 10), (120, 0), (120, 40), (0, 40)], cover.Deep(.4f), .6f));
        // One set of points serves both pages: side flips x, and the points at x 0 stay put, so
        // the two pages meet in the fold.
        foreach (int side in new[] { -1, 1 })
        {
            g.Piece(Shape.Smooth([(0, 4, true), (side * 40, -12), (side * 98, -6, true), (side * 103, 16, true), (side * 44, 12), (0, 28, true)]),
                side < 0 ? Paper.Base : Hex("#d9def7"));
            // Three lines of writing, 6 apart. They start at y 4, 10 and 16 and rise 5 by the
            // middle, following the arch of the page.
            for (int i = 0; i < 3; i++)
                g.Seam(Shape.Smooth([(side * 18, 4 + i * 6), (side * 50, -1 + i * 6), (side * 84, 1 + i * 6)], false), "#8f9fe0", 1.5f, .7f);
        }
    }

    static void Bookmark(SKCanvas g)
    {
        g.Seam("M0 -30C6 -48 18 -50 22 -62", "#ff8f6b", 2.6f);
        g.Piece([(-9, -30), (9, -30), (9, 26), (0, 18), (-9, 26)], "#f0609e", () => g.Pane(Shape.Box(0, -30, 12, 60), "#7a1f6b", .35f));
        g.Gem(0, -16, 4.5f, Brass.Base);
    }

    static void Bucket(SKCanvas g, SKColor colour)
    {
        Cloth tin = new(colour);
        // Both control points lie at y -6, so the handle peaks at 56 - .75 * 62 = 9.5. Its ends at
        // y 56 lie below the rim at 54 and vanish behind the tin drawn next.
        g.Seam("M-34 56C-30 -6 30 -6 34 56", Steel.Deep, 3.4f);
        g.Piece([(-40, 54), (40, 54), (30, 124), (-30, 124)], tin.Base, () =>
        {
            g.Pane([(8, 50), (50, 50), (50, 130), (12, 130)], tin.Deep, .65f);
            g.Pane([(-40, 54), (-22, 54), (-18, 124), (-34, 124)], tin.Lit, .8f);
        }, 1, 1.6f);
        // The hoop ends on the tin's sides: half the width shrinks from 40 to 30 over a height of
        // 70, which leaves about 37 at y 76. Move one and the other must follow.
        g.Seam(Shape.Smooth([(-37, 76), (0, 80), (37, 76)], false), tin.Deep, 2.4f, .7f);
        // The water is drawn after the tin because its oval, y 44 to 64, has to hide the straight
        // rim at 54.
        g.Piece(Shape.Smooth([(-41, 54), (0, 44), (41, 54), (0, 64)]), "#58b7ee", () => g.Pane([(-40, 50), (0, 44), (-10, 60)], SKColors.White, .7f), 1, 1.6f);
        // The f suffixes in the first tuple make the whole array one of floats; the whole numbers
        // after it are converted.
        foreach (var (x, y, r) in new[] { (-20f, 32f, 5f), (6, 20, 7), (28, 34, 4) })
            Drop(g, x, y, r);
    }

    /// <summary>
    /// (x, y) is the middle of the round part and r its radius; the tip stands 1.9 r above. With y
    /// 32 and r 5 the drop reaches from 22.5 to 37.
    /// </summary>
    public static void Drop(SKCanvas g, float x, float y, float r)
    {
        Shape drop = Shape.Smooth([(x, y - r * 1.9f, true), (x + r, y), (x, y + r), (x - r, y)]);
        g.Pane(drop, "#9fe4ff");
        g.Pane([(x, y - r * 1.6f), (x, y + r * .6f), (x - r * .7f, y)], SKColors.White, .8f);
        g.Seam(drop, SKColors.White, 1.2f);
    }

    static void Gear(SKCanvas g, SKColor colour)
    {
        // Forty corners, 9 degrees apart, close the circle and make ten teeth: of four corners two
        // lie at radius 40 and two at 31. The first tooth has its corners at -6 and 3 degrees, the
        // gap at 12 and 21, the next tooth starts at 30. A new count must stay a multiple of 4 and
        // needs a new angle step.
        Dot[] teeth = [.. Enumerable.Range(0, 40).Select(i => Dot.Round(0, 0, i % 4 < 2 ? 40 : 31, i * 9 - 6))];
        g.Piece(teeth, colour, () => g.Pane([(-50, 0), (50, -20), (50, 50), (-50, 50)], colour.Deep(.35f), .6f), .9f, 1.5f);
        g.Piece(Shape.Ring(0, 0, 13, 8), colour.Deep(.6f));
        g.Pane(Shape.Ring(0, 0, 22, 8), SKColors.White, .16f);
    }

    static void Pencil(SKCanvas g)
    {
        g.Piece([(-5, -70), (5, -70), (5, 30), (0, 46), (-5, 30)], "#ffc95c", () =>
        {
            // Wood and lead both end at y 48, two below the pencil's point at 46, so the cut
            // outline gives them a sharp tip. The lead has to follow the wood it lies on.
            g.Pane([(-6, 28), (6, 28), (0, 48)], "#ffe6c4");
            g.Pane([(-2, 40), (2, 40), (0, 48)], Palette.Night);
            g.Pane(Shape.Box(-6, -72, 12, 12), "#f0609e");
            g.Pane(Shape.Box(1, -72, 6, 102), "#b9791f", .5f);
        });
    }

    static void Microphone(SKCanvas g)
    {
        Rod(g, 40, 420, 9, Steel);
        // The head reaches down to y 44 and so covers the top of the rod, which starts at 40.
        g.Piece(Shape.Cut(-32, -52, 64, 96, 18), Steel.Base, () =>
        {
            g.Pane(Shape.Box(4, -60, 50, 120), Steel.Deep, .6f);
            // Slots 7 high, 15 apart, leave bars of 8 between them; the last ends at y 27, inside
            // the head.
            for (int i = 0; i < 5; i++)
                g.Pane(Shape.Box(-22, -40 + i * 15, 44, 7), Dark.Base, .8f);
            g.Pane([(-32, -40), (-20, -52), (-20, 40), (-32, 30)], SKColors.White, .8f);
        }, 1, 2);
        Ring(g, 40, 34, 10);
        g.Gem(0, -66, 7, "#ff5f6f");
    }

    static void Cup(SKCanvas g)
    {
        g.Piece(Shape.Smooth([(-30, -22, true), (30, -22, true), (27, 18), (17, 34, true), (-17, 34, true), (-27, 18)]), "#f6f8ff", () =>
        {
            g.Pane([(6, -30), (40, -30), (40, 40), (10, 40)], "#a9b8ea");
            g.Seam(Shape.Smooth([(-30, 0), (0, 6), (30, 0)], false), "#3f7fce", 4);
            g.Seam(Shape.Smooth([(-28, 9), (0, 15), (28, 9)], false), "#3f7fce", 1.6f);
        }, 1, 1.4f, Hex("#8f9fe0"));
        // The tea comes after the cup, since its oval, y -29 to -15, replaces the cup's straight
        // upper edge at -22.
        g.Piece(Shape.Smooth([(-30, -22), (0, -29), (30, -22), (0, -15)]), "#8fc46a", () => g.Pane([(-30, -22), (-4, -30), (-10, -14)], SKColors.White, .5f));
        Steam(g, 0, -30, 1);
    }

    /// <summary>
    /// (x, y) is the foot of the steam, which rises from there; size scales height, sway and width
    /// together. Cup, RiceBowl and Supper pass the point just above what is hot.
    /// </summary>
    public static void Steam(SKCanvas g, float x, float y, float size)
    {
        foreach (var (dx, high, w) in new[] { (-12f, 92f, 9f), (3, 128, 12), (17, 80, 8) })
        {
            // A band sways left, right and left again on its way up. Its width follows a sine: for
            // w 12 it is 3.7 at the foot, 12 a little below the middle and 0 at the top. Min keeps
            // the angle from passing pi, where the width would turn negative.
            var band = new Strand(
                [(x + dx * size, y), (x + (dx - 13) * size, y - high * .3f * size),
                    (x + (dx + 11) * size, y - high * .64f * size), (x + (dx - 4) * size, y - high * size)],
                q => w * size * MathF.Sin(MathF.PI * MathF.Min(1, q * .9f + .1f)));
            // The fill runs from nearly clear at the top to .72 at the foot, so the band dissolves
            // as it rises.
            g.Pane(band.Outline(), Fill.Down(y - high * size, y, SKColors.White.Fade(.05f), SKColors.White.Fade(.72f)));
        }
    }

    static void Notebook(SKCanvas g)
    {
        g.Piece([(-40, -52), (40, -52), (40, 52), (-40, 52)], "#6c78d8", () =>
        {
            g.Pane([(0, -60), (50, -60), (50, 60), (10, 60)], "#3a3f9a", .5f);
            g.Pane(Shape.Box(-40, -52, 12, 104), "#3a3f7a");
        });
        g.Piece(Shape.Box(-16, -34, 44, 24), "#f6f8ff");
        // x 6 is the middle of the label, which spans -16 to 28; the two have to move together.
        g.Text("観察帳", 6, -17, 13, Palette.Ink);
        g.Gem(6, 18, 9, "#8fe9f5");
    }

    static void HandMirror(SKCanvas g)
    {
        Rod(g, 34, 116, 12, Brass);
        g.Piece(Shape.Ring(0, 0, 46, 10), Brass.Base, () => g.Pane([(0, -60), (60, -60), (60, 60), (10, 60)], Brass.Deep, .5f));
        g.Piece(Shape.Ring(0, 0, 36, 10), "#5a48c0", () =>
        {
            // Five petals 72 degrees apart make a full turn. They reach 30 from the middle, short
            // of the glass edge at 36, and the gem drawn last hides where they meet.
            foreach (int a in new[] { 0, 72, 144, 216, 288 })
                g.At(0, 0, () => g.Pane([(0, 0), (8, -14), (0, -30), (-8, -14)], "#a78cff", .8f), turn: a);
        });
        g.Gem(0, 0, 7, Brass.Base);
    }

    static void Keys(SKCanvas g)
    {
        using var ring = new SKPaint { IsAntialias = true, Color = Brass.Base, Style = SKPaintStyle.Stroke, StrokeWidth = 4 };
        g.DrawCircle(0, 12, 16, ring);
        // The keys hang from (0, 26), close to the ring's lowest point at 28, so their loops
        // overlap it. The nearly upright one comes last and lies on top.
        foreach (int turn in new[] { 26, -24, 2 })
            g.At(0, 26, () => Key(g), .8f, turn);
    }

    static void Key(SKCanvas g)
    {
        using var ring = new SKPaint { IsAntialias = true, Color = Brass.Base, Style = SKPaintStyle.Stroke, StrokeWidth = 7 };
        g.DrawCircle(0, 10, 12, ring);
        Rod(g, 20, 76, 7, Brass);
        g.Piece([(0, 56), (17, 56), (17, 63), (9, 63), (9, 67), (17, 67), (17, 74), (0, 74)], Brass.Base);
    }

    /// <summary>Held from below.</summary>
    static void RiceBowl(SKCanvas g)
    {
        // Lifts the whole drawing by 38, so the bowl's foot at 50 comes to rest at 12 below the
        // caller's origin. The steam moves with it.
        g.Translate(0, -38);
        g.Piece(Shape.Smooth([(-50, 0, true), (-46, -34), (-26, -70), (4, -88), (32, -66), (48, -32), (50, 0, true)]), SKColors.White, () =>
        {
            // Multiplying and taking the remainder scatters the grains, yet gives the same picture
            // at every run: grain 0 lies at (-40, -6), grain 1 at (-3, -59), grain 2 at (34, -38).
            // Those that land outside the heap are cut by its outline.
            for (int i = 0; i < 26; i++)
                g.At(-40 + i * 37 % 82, -6 - i * 53 % 74,
                    () => g.Pane(Shape.Smooth([(-5, 0), (0, -2.6f), (5, 0), (0, 2.6f)]), i % 3 == 0 ? "#c3cff5" : "#e6ecff"), turn: i * 47);
            g.Pane([(14, -100), (60, -100), (60, 10), (24, 10)], "#a9b8ea", .4f);
        }, 1, 1.4f, Hex("#a9b8ea"));
        g.Piece(Shape.Ring(2, -84, 9, 6), "#e0445a");
        // The bowl follows the rice and is wider, 56 against 50 to a side, so it hides the flat
        // bottom of the heap.
        g.Piece(Shape.Smooth([(-56, 0, true), (56, 0, true), (42, 38), (20, 50, true), (-20, 50, true), (-42, 38)]), "#2f55b8", () =>
        {
            g.Pane([(10, -10), (70, -10), (70, 60), (16, 60)], "#1b2a6b", .6f);
            g.Seam(Shape.Smooth([(-52, 16), (-30, 8), (-10, 16), (10, 8), (30, 16), (52, 8)], false), SKColors.White, 3);
        }, 1, 1.6f);
        Steam(g, 0, -92, 1);
    }

    static void Chopsticks(SKCanvas g)
    {
        // The sticks are 5 apart at y 0 and lean 10 degrees towards each other, so they cross
        // about 29 from there.
        g.At(0, 0, () => Rod(g, -74, 50, 4.6f, "#c8506a"), turn: 6);
        g.At(5, 0, () => Rod(g, -74, 50, 4.6f, "#c8506a"), turn: -4);
    }

    static void Whistle(SKCanvas g)
    {
        g.Seam("M16 6C40 30 40 80 20 130", "#ff8fae", 3);
        g.Piece(Shape.Smooth([(-20, -7, true), (8, -9), (20, 2), (14, 16), (0, 15), (-3, 4, true), (-20, 4, true)]), Brass.Base,
            () => g.Pane([(-20, 0), (30, 0), (30, 20), (-20, 20)], Brass.Deep, .5f));
    }

    static void Board(SKCanvas g)
    {
        g.Piece(Shape.Cut(-44, -58, 88, 116, 8), Wood.Base);
        g.Piece(Shape.Box(-37, -46, 74, 98), "#fdf9ee");
        // Six entries, 14 apart, from y -32 to 38 on a sheet that ends at 52. The first four get a
        // green mark, the last two a pale one.
        for (int i = 0; i < 6; i++)
        {
            g.Seam(Shape.Smooth([(-18, -32 + i * 14), (28, -32 + i * 14)], false), "#8f9fe0", 2.4f);
            g.Gem(-27, -32 + i * 14, 4, i < 4 ? "#3fcf9f" : "#dfe6fa");
        }
        g.Piece([(-14, -62), (14, -62), (17, -46), (-17, -46)], Steel.Base);
    }

    static void Onigiri(SKCanvas g)
    {
        Shape ball = Shape.Smooth([(0, -42), (16, -30), (42, 18), (34, 34), (0, 38), (-34, 34), (-42, 18), (-16, -30)]);
        // The dark wrap runs to y 48, past the rice's lower edge at 38, and takes its rounded
        // bottom from the cut.
        g.Piece(ball, SKColors.White, () =>
        {
            g.Pane([(6, -50), (50, -20), (50, 50), (14, 50)], "#b9c6f2", .6f);
            g.Pane(Shape.Box(-16, 8, 32, 40), "#1d3a3a");
            g.Pane(Shape.Box(-16, 8, 8, 40), "#3f6a5f");
        }, 1, 1.5f, Hex("#a9b8ea"));
        // Somebody has already been here.
        g.Piece(Shape.Smooth([(-16, -42, true), (-4, -28), (8, -32), (14, -24), (28, -26, true), (10, -52)]), "#ffe6df", null, 0);
    }

    static void Watch(SKCanvas g)
    {
        g.Seam("M0 -36C-14 -80 20 -100 4 -150", Brass.Base, 3.2f);
        g.Piece(Shape.Ring(0, 0, 37, 12), Brass.Base, () => g.Pane([(0, -50), (50, -50), (50, 50), (8, 50)], Brass.Deep, .5f));
        g.Piece(Shape.Ring(0, 0, 29, 12), "#fdf9ee");
        // Twelve marks at 30 degrees each; those divisible by 3, a quarter turn apart, are larger.
        for (int i = 0; i < 12; i++)
        {
            Dot p = Dot.Round(0, 0, 23, i * 30);
            g.Gem(p.X, p.Y, i % 3 == 0 ? 2.8f : 1.6f, Palette.Ink);
        }
        // The short thick hand points about 34 degrees left of upright, the long one about 23,
        // which reads as a few minutes before eleven. To change the time, move both ends.
        g.Seam(Shape.Smooth([(0, 0), (-8, -12)], false), Palette.Ink, 3.4f);
        g.Seam(Shape.Smooth([(0, 0), (-8, -19)], false), Palette.Coral, 2.2f);
        g.Piece(Shape.Box(-5, -46, 10, 10), Brass.Base);
    }

    static void Register(SKCanvas g)
    {
        g.Translate(0, -34);
        g.Piece([(-46, -62), (46, -62), (46, 62), (-46, 62)], "#5a3c4a", () =>
        {
            g.Pane([(0, -70), (60, -70), (60, 70), (14, 70)], "#2c1d3a", .5f);
            g.Pane(Shape.Box(-46, -62, 13, 124), "#a83a48");
        });
        g.Piece(Shape.Box(-18, -40, 48, 70), "#f4ead0");
        // The title stands upright, so its three characters are set one by one, 20 apart, on the
        // label's middle line at x 6.
        g.Text("出", 6, -14, 20, Palette.Ink);
        g.Text("席", 6, 6, 20, Palette.Ink);
        g.Text("簿", 6, 26, 20, Palette.Ink);
        g.Seam(Shape.Smooth([(47, -56), (47, 58)], false), "#f4ead0", 4);
    }

    static void Sweet(SKCanvas g, SKColor colour)
    {
        // The twisted ends are drawn first and start at x 9, under the sweet's radius of 13, so no
        // gap shows between them.
        foreach (int side in new[] { -1, 1 })
            g.Piece([(side * 9, 0), (side * 24, -11), (side * 21, 0), (side * 24, 11)], colour.Light(.4f));
        g.Piece(Shape.Ring(0, 0, 13, 8), colour, () => g.Pane([(-20, -20), (0, -20), (-8, 20), (-20, 20)], SKColors.White, .5f));
    }

    static void Bandage(SKCanvas g)
    {
        g.Piece(Shape.Cut(-30, -11, 60, 22, 7), "#ffd9b8", () => g.Pane(Shape.Box(-11, -12, 22, 24), "#f2b48e"));
        foreach (var (x, y) in new[] { (-4f, -4f), (4, -4), (-4, 4), (4, 4) })
            g.Pane(Shape.Ring(x, y, 1.5f, 4), "#c87a5e");
    }

    static void Note(SKCanvas g, SKColor colour, bool two)
    {
        // Bent, as his songs are.
        g.Seam(two ? "M-12 24C-20 0 -6 -20 -16 -40M22 18C16 -4 30 -24 20 -46" : "M10 22C2 0 18 -20 8 -44", colour, 5);
        // The beam has to cover the tops of both stems, near (-16, -40) and (20, -46); a single
        // note gets a flag at its one stem instead.
        if (two)
            g.Piece([(-18, -44), (24, -52), (22, -36), (-17, -28)], colour, null, .6f);
        else
            g.Piece(Shape.Smooth([(7, -46, true), (24, -30), (20, -10, true), (18, -24), (8, -30, true)]), colour, null, .6f);
        g.Piece(Shape.Smooth([(-27, 24), (-16, 16), (-6, 22), (-15, 33)]), colour, null, .8f);
        if (two)
            g.Piece(Shape.Smooth([(7, 18), (18, 10), (28, 16), (19, 27)]), colour, null, .8f);
    }

    static void Bell(SKCanvas g)
    {
        g.Seam("M-12 -62C-12 -84 12 -84 12 -62", Brass.Deep, 6);
        // The clapper comes before the body, which ends at y 34, so just its lower part, down to
        // 49, looks out.
        g.Piece(Shape.Ring(0, 38, 11, 8), Brass.Shade);
        Shape body = Shape.Smooth([(-14, -62, true), (14, -62, true), (29, -30), (34, 10), (48, 34, true), (-48, 34, true), (-34, 10), (-29, -30)]);
        g.Piece(body, Brass.Base, () =>
        {
            g.Pane([(4, -70), (60, -70), (60, 40), (14, 40)], Brass.Deep, .6f);
            g.Pane([(-26, -40), (-14, -56), (-16, 34), (-40, 34)], Brass.Lit, .9f);
        }, 1, 1.8f);
        g.Seam(Shape.Smooth([(-37, 16), (0, 24), (37, 16)], false), Brass.Deep, 3.4f, .8f);
    }

    static void Target(SKCanvas g)
    {
        // From the largest to the smallest, because each disc covers the middle of the one before
        // it and leaves a band of 14 or 16. In another order the small ones would disappear.
        foreach (var (r, colour) in new[] { (74f, "#f6f8ff"), (58, "#1b2a6b"), (42, "#f6f8ff"), (26, "#1b2a6b"), (12, "#f0609e") })
            g.Piece(Shape.Ring(0, 0, r, 16), colour, null, .8f, 1.2f);
        g.Pane([(0, -74), (74, -20), (60, 50), (0, 74)], Palette.Night, .14f);
    }
}
