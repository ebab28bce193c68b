/*
 * Paints props on a canvas, each around its own (0, 0) with y growing downwards, so that a caller
 * such as Card can set place, scale and turn from outside. The methods keep no state; what is
 * painted later covers what came before, so the order of calls is the order of depth. Shading
 * panes run past the outlines and count on Piece to keep its callback's drawing inside the shape.
 * A Cloth made from one colour string supplies the matching tones Base, Lit, Shade and Deep.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Things of people who have something to do: polish, repair, practise, dry, inspect, show the way out.</summary>
static partial class Things
{
    /// <summary>Polishing cloth, as it lies under a hand.</summary>
    static void Rag(SKCanvas g)
    {
        g.Piece(Shape.Smooth([(-46, -30, true), (-8, -42), (40, -34, true), (54, 4), (34, 44, true), (2, 34), (-34, 46, true), (-56, 6)]), "#fff8f2", () =>
        {
            // The shade goes under the two stripes, which keep their full coral across it.
            g.Pane([(8, -50), (60, -50), (60, 60), (-10, 60)], "#cfd6f4", .8f);
            g.Seam(Shape.Smooth([(-54, 16), (-10, 22), (52, 10)], false), Palette.Coral, 7);
            g.Seam(Shape.Smooth([(-54, -14), (0, -8), (52, -20)], false), Palette.Coral, 7);
        }, 1, 2, Hex("#a9b2f0"));
    }

    /// <summary>Somebody has breathed on the glass, and drawn a face into it.</summary>
    static void Mist(SKCanvas g)
    {
        g.Glow(0, 0, 130, SKColors.White, .75f);
        g.Pane(Shape.Smooth([(-70, -6), (-44, -48), (8, -60), (58, -38), (74, 10), (40, 52), (-18, 56), (-60, 34)]), SKColors.White, .5f);
        // A fixed amber painted over the mist, not a hole in it: the face does not take on the
        // colours of what lies behind.
        SKColor clear = Hex("#c98a2a");
        foreach (int side in new[] { -1, 1 })
            g.Seam(Shape.Smooth([(side * 20, -20), (side * 20, -6)], false), clear, 7, .55f);
        g.Seam(Shape.Smooth([(-28, 14), (0, 32), (28, 14)], false), clear, 7, .55f);
    }

    /// <summary>The receiver of an old telephone, its shells to the left; the cord hangs from it.</summary>
    static void Receiver(SKCanvas g)
    {
        // The points swing between x = -12 and x = 8, 11 apart, from y = 62 down to 304; Smooth
        // rounds the zigzag into curls. The lower shell, painted later, hides the first point.
        Dot[] cord = [.. Enumerable.Range(0, 23).Select(i => new Dot(-4 + (i % 2 == 0 ? -8 : 12), 62 + i * 11))];
        g.Seam(Shape.Smooth(cord, false), "#3a3f7a", 5);
        g.Seam(Shape.Smooth(cord, false), SKColors.White, 1.2f, .6f);
        Cloth shell = "#e8506a";
        g.Piece(Shape.Smooth([(-10, -70, true), (10, -66), (22, -30), (22, 30), (10, 66), (-10, 70, true), (4, 40), (6, 0), (4, -40)]), shell.Base,
            () => g.Pane([(12, -70), (30, -40), (30, 70), (10, 60)], shell.Deep, .6f), 1, 1.6f);
        // The factor -1 or 1 mirrors one set of points into the upper and the lower shell. Both
        // come after the handle, to cover its ends.
        foreach (int end in new[] { -1, 1 })
            g.Piece(Shape.Smooth([(-36, end * 74, true), (-30, end * 46, true), (4, end * 40), (14, end * 62), (-4, end * 82)]), shell.Base, () =>
            {
                g.Pane([(-40, end * 80), (-28, end * 40), (-22, end * 42), (-26, end * 82)], Brass.Base);
                g.Pane([(-6, end * 36), (20, end * 36), (20, end * 90), (0, end * 90)], shell.Shade, .7f);
            }, 1, 1.6f);
    }

    /// <summary>Held by its handle.</summary>
    static void Toolbox(SKCanvas g)
    {
        Cloth tin = "#4f93dc";
        // The tools come before the box, whose lid and body hide their lower ends; only what is
        // above y = 44 sticks out.
        foreach (var (x, turn) in new[] { (-46f, -14f), (44, 12) })
            g.At(x, 60, () => Rod(g, -70, 20, 12, x < 0 ? Wood : Steel), turn: turn);
        // The same path twice, broad and dark, then narrow and light, makes a round bar. Its ends
        // at y = 48 vanish behind the lid, which begins at 44.
        g.Seam("M-52 48L-44 4L44 4L52 48", Steel.Deep, 9);
        g.Seam("M-52 48L-44 4L44 4L52 48", Steel.Lit, 3);
        g.Piece([(-96, 44), (96, 44), (88, 70), (-88, 70)], tin.Lit);
        g.Piece([(-90, 70), (90, 70), (86, 146), (-86, 146)], tin.Base, () =>
        {
            g.Pane([(10, 60), (100, 60), (100, 160), (30, 160)], tin.Deep, .55f);
            g.Pane([(-90, 70), (-70, 70), (-66, 146), (-90, 146)], tin.Lit, .8f);
        }, 1, 2);
        // The clasp reaches from y = 62 to 88, over the joint of lid and body at 70, so it has to
        // come after both.
        g.Piece(Shape.Cut(-16, 62, 32, 26, 5), Brass.Base);
    }

    /// <summary>Signed by a cat.</summary>
    static void CatLetter(SKCanvas g)
    {
        Letter(g);
        g.At(34, 14, () => PawPrint(g), .34f, 14);
    }

    /// <summary>
    /// Reaches 41 to each side of the middle, so the scale alone sets its size: at .34 in CatLetter
    /// it is about 28 wide.
    /// </summary>
    static void PawPrint(SKCanvas g)
    {
        g.Pane(Shape.Smooth([(-24, 22), (-14, 0), (0, -8), (14, 0), (24, 22), (10, 32), (-10, 32)]), Fur.Base);
        foreach (var (x, y) in new[] { (-30f, -8f), (-12, -28), (12, -28), (30, -8) })
            g.Pane(Shape.Ring(x, y, 11, 8), Fur.Base);
    }

    /// <summary>The foreleg of a cat that helps: (0, 0) is its shoulder, the keys hang from its paw.</summary>
    static void Paw(SKCanvas g)
    {
        // The keys come first, so that the paw closes over them. They hang close to the leg's last
        // point, (-104, -18): whoever moves that must move the keys and the paw's outline too.
        g.At(-104, -12, () => Keys(g), 1.2f, 4);
        var leg = new Strand([(6, 4), (-36, 22), (-78, 8), (-104, -18)], 40, 36, 32, 32);
        g.Piece(leg.Outline(), Fur.Base, () => g.Pane(leg.Part(0, 1, _ => 0, _ => 1.3f), Fur.Shade), 1, 1.8f, Hex("#a9b2f0"));
        g.Piece(Shape.Smooth([(-130, -16), (-122, -40), (-98, -44), (-82, -24), (-92, 0), (-116, 4)]), Fur.Base.Light(.14f), () =>
        {
            foreach (int i in new[] { 0, 1 })
                g.Seam(Shape.Smooth([(-124 + i * 12, 2 + i * 2), (-118 + i * 11, -14)], false), Fur.Deep, 2.4f);
        }, 1, 1.6f, Hex("#a9b2f0"));
    }

    /// <summary>A red drum on its stand, the skin to the viewer; (0, 0) is the skin's middle.</summary>
    static void Drum(SKCanvas g)
    {
        Cloth red = "#c8384e";
        // The legs start inside the rim, which hides their tops, and the opposite turns spread the
        // feet outwards.
        foreach (int side in new[] { -1, 1 })
            g.At(side * 96, 60, () => Rod(g, 0, 190, 24, Wood), turn: side * -14);
        g.Piece(Shape.Ring(0, 0, 152, 20), red.Base, () =>
        {
            g.Pane([(20, -170), (170, -170), (170, 170), (60, 170)], red.Deep, .6f);
            g.Pane([(-160, -60), (-90, -140), (-60, -150), (-140, 10)], red.Lit, .7f);
        }, 1, 2.4f);
        // 20 studs at steps of 18 degrees close the circle; another number needs a step of 360
        // divided by it. The radius 139 lies about midway between the skin's edge at 124 and the
        // rim's at 152.
        for (int i = 0; i < 20; i++)
        {
            Dot stud = Dot.Round(0, 0, 139, i * 18 + 9);
            g.Gem(stud.X, stud.Y, 6, Brass.Base);
        }
        g.Piece(Shape.Ring(0, 0, 124, 20), "#fff6e6", () =>
        {
            g.Pane([(10, -130), (130, -130), (130, 130), (40, 130)], "#e6cfc0", .6f);
            // One blue swirl, turned about the middle by 0, 120 and 240 degrees.
            for (int i = 0; i < 3; i++)
                g.At(0, 0, () => g.Pane(Shape.Smooth([(-8, -8), (-34, -44), (2, -78), (52, -62, true), (22, -50), (18, -20)]), "#2f6fd0"), 1.1f, i * 120);
        }, 1, 2);
    }

    /// <summary>
    /// Reaches 150 up but only 40 down from (0, 0), so the grip is near the lower end.
    /// </summary>
    static void DrumStick(SKCanvas g) => Rod(g, -150, 40, 15, "#d9a878");

    /// <summary>Towels in the sun; (0, 0) is the middle of the line.</summary>
    static void Washing(SKCanvas g)
    {
        g.Seam(Shape.Smooth([(-360, -34), (-120, 4), (120, 4), (360, -34)], false), SKColors.White, 4);
        foreach (var (x, w, h, colour, lean) in new[] { (-286f, 118f, 180f, "#ff9a9f", -5f), (-150, 96, 140, "#8fe0c4", 4), (176, 116, 190, "#ffd35e", 4) })
        {
            // Lets each towel follow the sagging line. As -16 and 16 cancel, this is -.00016 times
            // the square of the towel's middle: the first, with its middle at -227, hangs at about
            // -8.2, the second at about -1.7.
            float top = -16 + (x + w / 2) * (x + w / 2) * -.00016f + 16;
            Cloth cloth = colour;
            // The sides shift by lean at half height and by twice that at the hem, as if in a
            // wind; the hem's middle hangs 10 lower than its corners.
            Shape towel = Shape.Smooth([(x, top, true), (x + w, top, true), (x + w + lean, top + h * .5f), (x + w + lean * 2, top + h, true),
                (x + w * .5f + lean * 2, top + h + 10), (x + lean * 2, top + h, true), (x + lean, top + h * .5f)]);
            g.Piece(towel, "#ffffff", () =>
            {
                g.Pane([(x + w * .6f, top), (x + w + 40, top), (x + w + 40, top + h + 20), (x + w * .7f, top + h + 20)], "#c9d4f6", .8f);
                // Two bands, each 7% of the height: for the first towel, 180 high, the upper one
                // runs from about 122 to 135 below its top.
                foreach (float part in new[] { .68f, .8f })
                    g.Pane([(x - 30, top + h * part), (x + w + 30, top + h * part), (x + w + 30, top + h * (part + .07f)), (x - 30, top + h * (part + .07f))],
                        cloth.Base);
            }, 1, 2, Hex("#a9b8ea"));
            // The pegs come after the towel and straddle its upper edge, from 10 above to 14
            // below.
            foreach (float peg in new[] { .14f, .86f })
                g.Piece(Shape.Box(x + w * peg - 4, top - 10, 8, 24), cloth.Deep);
        }
    }

    /// <summary>A doll that asks for fine weather, hung up at (0, 0).</summary>
    static void WeatherDoll(SKCanvas g)
    {
        // The string ends at y = 40, behind the head, which begins at 32. The head also covers the
        // top of the skirt at 92, so string, skirt and head must keep this order.
        g.Seam(Shape.Smooth([(0, 0), (0, 40)], false), SKColors.White, 2.4f);
        g.Piece(Shape.Smooth([(-16, 92, true), (16, 92, true), (46, 170, true), (22, 160), (0, 174, true), (-22, 160), (-46, 170, true)]), "#f6f8ff",
            () => g.Pane([(2, 80), (60, 80), (60, 180), (8, 180)], "#b9c6f2", .8f), 1, 1.8f, Hex("#a9b8ea"));
        g.Piece(Shape.Ring(0, 66, 34, 12), "#ffffff", () => g.Pane([(8, 20), (40, 20), (40, 110), (14, 110)], "#c9d4f6", .8f), 1, 1.8f, Hex("#a9b8ea"));
        foreach (int side in new[] { -1, 1 })
        {
            g.Gem(side * 11, 62, 3.6f, Palette.Ink);
            // The two triangles meet at (0, 96) and make a bow at the neck, over both head and
            // skirt.
            g.Pane([(0, 96), (side * 20, 86), (side * 20, 106)], Palette.Coral);
        }
        g.Seam(Shape.Smooth([(-8, 74), (0, 79), (8, 74)], false), Palette.Ink, 2.4f);
    }

    /// <summary>Carried on a pole.</summary>
    static void ExitSign(SKCanvas g)
    {
        Rod(g, -170, 200, 11, Wood);
        // Covers the top of the pole, which ends at -170, just above the board's lower edge at
        // -162. The green field leaves a white border of 10 all round.
        g.Piece(Shape.Cut(-104, -290, 208, 128, 14), "#f6f8ff", null, 1, 2);
        g.Piece(Shape.Cut(-94, -280, 188, 108, 9), "#1f8a66", () => g.Pane([(20, -290), (110, -290), (110, -160), (60, -160)], "#0f5a4a", .5f));
        g.Text("出口", 22, -206, 56, SKColors.White);
        // The arrow points left and fills x = -82 to -38; the text is set off to the right to
        // leave it room.
        g.Pane([(-82, -226), (-54, -250), (-54, -236), (-38, -236), (-38, -216), (-54, -216), (-54, -202)], SKColors.White);
    }

    /// <summary>Paper lanterns of the festival, from one side of the picture to the other.</summary>
    static void Lanterns(SKCanvas g)
    {
        g.Seam(Shape.Smooth([(-340, -40), (-110, 6), (110, 6), (340, -40)], false), Dark.Base, 4);
        // These heights are set by hand to suit the curve above: a change to the string needs new
        // ones here.
        foreach (var (x, y, colour) in new[] { (-240f, -14f, "#ff8f6b"), (-82, 6, "#ffd35e"), (82, 6, "#ff8fae"), (240, -14, "#ffc07a") })
        {
            Cloth paper = colour;
            // Each glow is painted after the lantern to its left. With a reach of 110 it stops at
            // x = -192 for the second lantern, just short of the first one's edge at -200; a
            // larger glow would wash over that paper.
            g.Glow(x, y + 52, 110, Hex("#ffe0a0"), .6f);
            Shape shade = Shape.Smooth(
                [(x - 18, y + 8, true), (x + 18, y + 8, true), (x + 40, y + 50), (x + 18, y + 94, true), (x - 18, y + 94, true), (x - 40, y + 50)]);
            g.Piece(shade, paper.Base, () =>
            {
                g.Pane([(x - 10, y), (x + 12, y), (x + 16, y + 50), (x + 10, y + 100), (x - 12, y + 100), (x - 18, y + 50)], SKColors.White, .55f);
                for (int i = 1; i < 5; i++)
                    g.Seam(Shape.Smooth([(x - 44, y + 4 + i * 18), (x, y + 10 + i * 18), (x + 44, y + 4 + i * 18)], false), paper.Deep, 2, .5f);
            }, 1, 1.8f);
            // The two caps come last to hide the cut edges of the paper at y + 8 and y + 94.
            g.Piece(Shape.Box(x - 20, y, 40, 10), Dark.Base);
            g.Piece(Shape.Box(x - 20, y + 92, 40, 10), Dark.Base);
        }
    }

    /// <summary>What the pupils had with them at the festival: sweets, nails, screws, and a monocle.</summary>
    static void Tray(SKCanvas g)
    {
        g.Piece([(-190, -30), (190, -30), (220, 56), (-220, 56)], Wood.Lit, () => g.Pane([(-180, -18), (180, -18), (204, 44), (-204, 44)], "#5a3f4a"), 1, 2.2f);
        foreach (var (x, y, turn, colour) in new[] { (-140f, 8f, -12f, Palette.Coral), (-96, 26, 20, Palette.Emerald), (-110, -8, 8, Palette.Gold) })
            g.At(x, y, () => Sweet(g, colour), 1.5f, turn);
        // Turns near 90 degrees lay the upright nails almost flat, fanned out, with their heads to
        // the right.
        foreach (var (x, turn) in new[] { (-34f, 64f), (-20, 84), (-6, 106) })
            g.At(x, 16, () =>
            {
                Rod(g, -30, 30, 6, Steel);
                g.Piece(Shape.Box(-8, -34, 16, 6), Steel.Lit);
            }, turn: turn);
        g.At(56, 20, () => Gear(g, Hex("#8fa3d8")), .55f);
        g.At(132, 10, () =>
        {
            // The cord starts about 25 from the middle, so the brass ring of radius 30 covers its
            // end. The glass of radius 22 then leaves a rim 8 wide.
            g.Seam("M22 12C60 30 30 52 66 44", Brass.Base, 3);
            g.Piece(Shape.Ring(0, 0, 30, 12), Brass.Base);
            g.Piece(Shape.Ring(0, 0, 22, 12), "#bfeaff", () => g.Pane([(-20, -24), (2, -24), (-12, 24), (-24, 24)], SKColors.White, .8f));
        }, 1.1f);
    }
}
