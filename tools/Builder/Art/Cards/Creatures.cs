/*
 * Paints animals and objects as layers of flat shapes on the canvas passed in. A drawing has its
 * own origin, with y growing downwards, and is placed, scaled or turned through At: CatSitting and
 * CatCurled set CatHead that way, and Mayo sets Cake. Nothing is remembered between calls. What is
 * painted later covers what came before, so the order of the statements is the depth of the
 * picture. Panes inside an outline often run past it and count on being cut there.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Sumi the cat, Tegami the gull and Mayo the drop, and what they are seen with.</summary>
static partial class Things
{
    /// <summary>
    /// The base tone, a lighter one, then two darker ones. Both cats and the head they share draw
    /// from this one Cloth, so a change here recolours them together.
    /// </summary>
    static readonly Cloth Fur = new(Hex("#2c2f5e"), Hex("#5a63ac"), Hex("#1d1f48"), Hex("#12123a"));

    /// <summary>A cat's head; (0, 0) is between the eyes.</summary>
    static void CatHead(SKCanvas g, bool asleep)
    {
        // The ear tips lie at y -74 and the chin at 42. CatSitting and CatCurled place the head by
        // these measures, so a new outline needs new offsets there.
        Shape head = Shape.Smooth(
            [(-44, -26, true), (-42, -74, true), (-14, -46), (14, -46), (42, -74, true), (44, -26, true), (54, 4), (34, 32), (0, 42), (-34, 32), (-54, 4)]);
        g.Piece(head, Fur.Base, () =>
        {
            // The shade begins at x 10 and the lit pane lies on the other side, so light comes
            // from the left. The ears follow the shade, or it would cover the right one.
            g.Pane([(10, -60), (70, -80), (70, 60), (14, 60), (26, 0)], Fur.Shade);
            g.Pane([(-42, -70), (-38, -34), (-20, -44)], "#7a5aa0");
            g.Pane([(42, -70), (38, -34), (20, -44)], "#5a3f8c");
            g.Pane([(-54, 0), (-34, -26), (-14, -44), (-26, -4), (-44, 20)], Fur.Lit, .55f);
        }, .95f, 1.8f, Hex("#a9b2f0"));
        // One half of the face is written down and x is multiplied by side for the other: the
        // eye's inner corner at 7 becomes -7.
        foreach (int side in new[] { -1, 1 })
        {
            if (asleep)
                g.Seam(Shape.Smooth([(side * 10, 0), (side * 20, 7), (side * 32, -1)], false), "#ffd98a", 3.2f);
            else
            {
                Shape eye = Shape.Smooth([(side * 7, 4, true), (side * 18, -13), (side * 35, -9, true), (side * 28, 8)]);
                // The slit of the pupil runs from y -14 to 10, a little past the eye's own -13 to
                // 8, so that it meets both lids.
                g.Piece(eye, Fill.Down(-14, 10, Hex("#ffb02e"), Hex("#fff0a0")),
                    () => g.Pane([(side * 21, -14), (side * 21 + 4.5f, -2), (side * 21, 10), (side * 21 - 4.5f, -2)], Palette.Abyss), 1, 1.2f);
                // The -4 is not multiplied by side: the glints land at x 17 and -25, both to the
                // left of their pupils, as a single light would set them.
                g.Gem(side * 21 - 4, -6, 2.6f, SKColors.White);
            }
            // Whiskers end at x ±62, beyond the head's ±54, so they are drawn after the Piece and
            // not in its callback, and a sleeping cat has them too.
            for (int i = 0; i < 2; i++)
                g.Seam(Shape.Smooth([(side * 20, 20 + i * 5), (side * 62, 14 + i * 12)], false), SKColors.White, 1.4f, .7f);
        }
        g.Pane([(-5, 15), (5, 15), (0, 21)], "#ff9ab8");
        // The middle point (0, 21) is also the tip of the nose, so the two have to move together.
        g.Seam(Shape.Smooth([(-9, 26), (-4, 29), (0, 21), (4, 29), (9, 26)], false), "#a9b2f0", 1.8f);
    }

    /// <summary>Sitting upright, tail around the feet; (0, 0) is the ground.</summary>
    static void CatSitting(SKCanvas g)
    {
        // The tail goes first because its root at (40, -14) lies within the body, which then hides
        // the joint.
        var tail = new Strand([(40, -14), (84, -10), (92, -48), (70, -70)], 24, 20, 14, 4);
        g.Piece(tail.Outline(), Fur.Base, () => g.Pane(tail.Part(0, 1, _ => 0, _ => 1.3f), Fur.Shade), .9f, 1.6f, Hex("#a9b2f0"));
        Shape back = Shape.Smooth([(-30, -130, true), (30, -130, true), (50, -70), (56, -14), (44, 0, true), (-44, 0, true), (-50, -16), (-40, -76)]);
        g.Piece(back, Fur.Base, () =>
        {
            g.Pane([(6, -140), (70, -140), (70, 10), (16, 10), (24, -60)], Fur.Shade);
            g.Pane([(-30, -120), (-12, -120), (-26, -30), (-46, -20)], Fur.Lit, .5f);
            g.Seam(Shape.Smooth([(-4, -60), (-5, -4)], false), Fur.Deep, 3);
        }, .95f, 1.8f, Hex("#a9b2f0"));
        // A paw reaches 14 to either side of x, so the two span -32 to -4 and -6 to 22; the
        // overlap of 2 leaves no gap at the ground.
        foreach (int x in new[] { -18, 8 })
            g.Piece(Shape.Smooth([(x - 14, 0, true), (x - 12, -12), (x + 4, -16), (x + 14, -8), (x + 14, 0, true)]), Fur.Lit, null, .9f, 1.3f, Hex("#a9b2f0"));
        g.Piece([(-26, -124), (26, -124), (24, -114), (-24, -114)], "#c8407a");
        // The chin comes to -162 + 42 = -120 and covers the top 4 units of the collar, which
        // starts at -124. Drawn before the collar, the head would seem cut off.
        g.At(0, -162, () => CatHead(g, false));
        g.Gem(0, -108, 8, Brass.Base);
    }

    /// <summary>Curled up asleep; (0, 0) is the middle of the lower edge.</summary>
    static void CatCurled(SKCanvas g)
    {
        g.Piece(Shape.Smooth([(-104, -10), (-98, -56), (-50, -94), (20, -100), (84, -72), (108, -26), (92, 0), (0, 8), (-84, 4)]), Fur.Base, () =>
        {
            g.Pane([(10, -110), (120, -110), (120, 20), (-20, 20), (40, -30)], Fur.Shade);
            g.Pane([(-60, -86), (0, -100), (50, -92), (10, -70), (-50, -60)], Fur.Lit, .55f);
            g.Seam(Shape.Smooth([(46, -82), (66, -50), (40, -22)], false), Fur.Deep, 3, .8f);
        }, .95f, 2, Hex("#a9b2f0"));
        var tail = new Strand([(98, -24), (60, 6), (-10, 12), (-62, 2)], 30, 30, 26, 8);
        // Lightened a little, since the tail lies across a body of the same base colour and would
        // melt into it.
        g.Piece(tail.Outline(), Fur.Base.Light(.08f), () => g.Pane(tail.Part(0, 1, _ => .1f, _ => -1.3f), Fur.Shade), .95f, 1.8f, Hex("#a9b2f0"));
        // The head comes last: its chin, at about -34 + 42 * .92 = 5, rests on the end of the tail
        // at (-62, 2).
        g.At(-60, -34, () => CatHead(g, true), .92f, -8);
    }

    /// <summary>
    /// The origin is near the shoulder, where both wings join the body. The drawing reaches from y
    /// -236 at the wing tip to 72 at the bottom of the bag, which matters when it is scaled into a
    /// small space.
    /// </summary>
    static void Gull(SKCanvas g)
    {
        // The far wing takes the Shade tone as its main colour, which sets it back behind the body
        // and the near wing in Base.
        Cloth white = new(Hex("#f6f8ff"), SKColors.White, Hex("#b9c6f2"), Hex("#7f8fd0"));
        // Far wing, body, near wing; it flies to the left.
        g.Piece(Shape.Smooth([(10, -10, true), (-20, -90), (-90, -170), (-150, -196, true), (-110, -120), (-60, -40), (-30, 6, true)]), white.Shade,
            () => g.Pane([(-150, -200), (-96, -174), (-104, -120)], "#4a54a0"), 1, 1.8f);
        // Tail feathers start at x 96 while the body reaches 104, so the body painted next covers
        // their root.
        g.Piece([(96, 14), (176, -8), (166, 14), (182, 30), (96, 34)], white.Base,
            () => g.Pane([(90, 24), (190, 20), (190, 40), (90, 40)], white.Shade), 1, 1.8f);
        Shape body = Shape.Smooth([(-112, -16), (-84, -46), (-40, -34), (30, -24), (104, 10, true), (104, 32, true), (30, 50), (-50, 34), (-100, 8)]);
        g.Piece(body, white.Base, () =>
        {
            g.Pane([(-110, 0), (-40, 14), (40, 26), (110, 20), (110, 60), (-100, 60)], white.Shade);
            g.Pane([(-100, -20), (-84, -40), (-50, -30), (-80, -12)], SKColors.White);
        }, 1, 1.8f);
        // The flagged points from (132, -236) down to (100, -98) step out and in by turns, which
        // gives the rear edge its feather ends.
        Shape wing = Shape.Smooth(
            [(-46, -6, true), (-24, -96), (46, -190), (132, -236, true), (128, -196, true), (150, -190, true),
                (122, -156, true), (136, -146, true), (92, -110, true), (100, -98, true), (44, -30), (12, 16, true)]);
        g.Piece(wing, white.Base, () =>
        {
            g.Pane([(140, -240), (110, -222), (92, -160), (100, -120), (160, -140), (160, -200)], "#4a54a0", .9f);
            g.Pane([(-10, 10), (30, -70), (110, -170), (150, -150), (60, 0), (10, 26)], white.Shade, .85f);
            // Both ends climb, but the outer one faster: the first line is about 55 long and the
            // fourth about 101, so they fan out with the wing.
            for (int i = 0; i < 4; i++)
                g.Seam(Shape.Smooth([(-14 + i * 8, -20 - i * 16), (34 + i * 20, -46 - i * 26)], false), white.Deep, 1.6f, .6f);
        }, 1, 2);
        g.Piece([(-110, -20), (-144, -8), (-140, 1), (-108, -1)], Hex("#ffb347"),
            () => g.Pane([(-110, -8), (-146, -4), (-130, 6), (-106, 4)], "#e0602e", .8f), 1, 1.3f);
        g.Piece(Shape.Ring(-88, -20, 7, 8), Palette.Night);
        g.Gem(-90, -23, 2.4f, SKColors.White);
        // A postman's bag.
        g.Seam(Shape.Smooth([(-46, -36), (-34, 20), (-6, 42)], false), "#a83a48", 6);
        // The bag covers the lower end of the strap at (-6, 42), so it has to follow it.
        g.Piece(Shape.Cut(-24, 34, 52, 38, 8), "#c8506a", () => g.Pane([(-30, 30), (40, 30), (2, 56)], "#8a2a4c", .6f), 1, 1.6f);
        g.Gem(2, 54, 5, Brass.Base);
    }

    static void Letter(SKCanvas g)
    {
        g.Piece([(-54, -34), (54, -34), (54, 34), (-54, 34)], "#fffaf0", () =>
        {
            g.Pane([(-54, 34), (0, -4), (54, 34)], "#dfe3fa");
            // The flap reaches down to y 12, past the lower fold's peak at -4, and so must be
            // painted after it to look closed.
            g.Pane([(-54, -34), (54, -34), (0, 12)], "#ffffff");
            g.Seam(Shape.Smooth([(-54, -34, true), (0, 12, true), (54, -34, true)], false), "#8f9fe0", 1.6f);
        }, 1, 1.6f, Hex("#8f9fe0"));
        // A seal of radius 10 around y 8 hides the point of the flap at 12.
        g.Piece(Shape.Ring(0, 8, 10, 8), Palette.Coral);
    }

    static void Bottle(SKCanvas g)
    {
        Shape glass = Shape.Smooth(
            [(-13, -112, true), (13, -112, true), (14, -72), (44, -36), (48, 80), (36, 100, true), (-36, 100, true), (-48, 80), (-44, -36), (-14, -72)]);
        g.Pane(glass, Fill.Down(-110, 100, Hex("#d9fbff"), Hex("#7fd8ea"), Hex("#3f9fd0")), .62f);
        g.Inside(glass, () =>
        {
            g.Pane([(6, -120), (60, -120), (60, 110), (14, 110)], "#2f86c9", .3f);
            // The paper is drawn upright and turned by 12 degrees as a whole, so its band stays
            // square to it.
            g.At(0, 34, () =>
            {
                g.Piece([(-24, -52), (24, -52), (24, 48), (-24, 48)], Paper.Base, () => g.Pane([(4, -60), (30, -60), (30, 60), (8, 60)], "#c9b8e0", .6f));
                g.Piece([(-26, -6), (26, -6), (26, 5), (-26, 5)], Palette.Coral);
            }, 1, 12);
            // This reflection follows the paper, which puts the paper behind the glass.
            g.Pane([(-40, -30), (-28, -40), (-30, 84), (-42, 80)], SKColors.White, .75f);
        });
        g.Seam(glass, SKColors.White, 2.6f);
        g.Piece([(-11, -134), (11, -134), (13, -104), (-13, -104)], "#b98d5a", () => g.Pane(Shape.Box(2, -140, 20, 40), "#7a4a3a", .6f));
    }

    /// <summary>Mayo: a drop with a lit room inside. (0, 0) is its middle.</summary>
    static void Mayo(SKCanvas g, bool party)
    {
        Shape drop = Shape.Smooth([(6, -136, true), (34, -76), (82, -4), (72, 66), (0, 96), (-72, 66), (-82, -4), (-26, -76)]);
        // The glow reaches far beyond the drop and has to lie under it, or it would wash out the
        // outline.
        g.Glow(0, 10, 210, Hex("#ffe9a0"), .9f);
        g.Pane(drop, Fill.Down(-130, 96, Hex("#e9fbff"), Hex("#8fe0f2"), Hex("#3fa0d8")));
        g.Inside(drop, () =>
        {
            g.Pane([(8, -140), (100, -140), (100, 110), (20, 110), (44, 10)], "#2f6fb4", .35f);
            g.Glow(0, 66, 70, Hex("#ffd98a"), .8f);
            // Either content fills the same spot: the cake's flames end at 82 - 122 * .42, about y
            // 31, and the lit door starts at 30. Both stay below the mouth, which ends at 9.
            if (party)
                g.At(0, 82, () => Cake(g), .42f);
            else
                g.Piece([(-20, 80), (-20, 46), (0, 30), (20, 46), (20, 80)], "#fff0b0", () => g.Seam("M0 30L0 80M-20 60L20 60", "#d98a3a", 3), 1, 1.8f);
            g.Pane([(-66, 0), (-30, -60), (-16, -66), (-44, 10), (-58, 40)], SKColors.White, .75f);
        });
        g.Seam(drop, SKColors.White, 3);
        foreach (int side in new[] { -1, 1 })
        {
            Shape eye = Shape.Smooth([(side * 27 - 9, -12), (side * 27, -26), (side * 27 + 9, -12), (side * 27, 3)]);
            g.Piece(eye, "#1b2a6b", null, .9f, 1.6f);
            g.Gem(side * 27 - 3, -17, 3.8f, SKColors.White);
            g.Pane(Shape.Ring(side * 48, 8, 9, 6), "#ff9ab8", .75f);
        }
        g.Seam(Shape.Smooth([(-7, 4), (0, 9), (7, 4)], false), "#1b2a6b", 3);
    }

    static void Cake(SKCanvas g)
    {
        // Tiers are given by their lower edge and half width, and are 32 high. The lower one tops
        // out at -32 and the upper one stands at -34; the icing, which begins at y - 34, closes
        // that gap.
        foreach (var (y, w, c) in new[] { (0f, 62f, "#ffd0dc"), (-34, 44, "#fff6e6") })
        {
            g.Piece([(-w, y - 32), (w, y - 32), (w * .96f, y), (-w * .96f, y)], c,
                () => g.Pane([(6, y - 40), (w + 9, y - 40), (w + 9, y + 6), (12, y + 6)], "#e08aa6", .5f), 1, 1.8f);
            // w / 3.5 is a seventh of the full width 2w, so the drips sit edge to edge: about 17.7
            // units wide on the lower tier.
            for (float x = -w; x < w; x += w / 3.5f)
                g.Piece(Shape.Smooth([(x, y - 34, true), (x + w / 3.5f, y - 34, true), (x + w / 7, y - 17)]), SKColors.White, null, 0);
        }
        foreach (int x in new[] { -24, 0, 24 })
        {
            // Candles span y -96 to -66, where the upper tier's top is; a change to the tiers has
            // to move them as well.
            g.Piece(Shape.Box(x - 3.5f, -96, 7, 30), x == 0 ? "#6fc8f5" : "#ff8fae");
            g.Glow(x, -106, 24, Hex("#ffe28a"), .9f);
            g.Pane([(x, -122), (x + 6, -106), (x, -98), (x - 6, -106)], "#ffb02e");
        }
    }

    static void Teapot(SKCanvas g)
    {
        Cloth clay = "#3f8f86";
        // The same path is stroked twice, broad and dark, then narrow and light, which makes the
        // handle look round. The body comes later and overlaps its ends.
        g.Seam("M92 -34C150 -54 152 22 88 18", clay.Shade, 15);
        g.Seam("M92 -34C150 -54 152 22 88 18", clay.Lit, 4);
        g.Piece(Shape.Smooth([(-84, -10, true), (-124, -34), (-142, -84, true), (-120, -88, true), (-104, -50), (-78, -36, true)]), clay.Base,
            () => g.Pane([(-150, -60), (-100, -20), (-80, 0), (-130, 0)], clay.Deep, .5f), 1, 1.8f);
        g.Piece(Shape.Smooth([(-64, -62), (0, -76), (64, -62), (98, -10), (74, 50), (40, 66, true), (-40, 66, true), (-74, 50), (-98, -10)]), clay.Base, () =>
        {
            g.Pane([(16, -90), (110, -90), (110, 80), (20, 80), (46, 0)], clay.Deep, .6f);
            g.Pane([(-88, -16), (-56, -58), (-30, -64), (-58, 0), (-74, 30)], clay.Lit, .8f);
            g.Seam(Shape.Smooth([(-98, 16), (-50, 28), (0, 16), (50, 28), (98, 16)], false), "#f6f8ff", 4);
        }, 1, 2);
        g.Piece(Shape.Smooth([(-54, -64, true), (0, -92), (54, -64, true), (0, -56)]), clay.Shade, null, 1, 1.8f);
        g.Gem(0, -98, 11, Brass.Base);
    }

    static void Leaf(SKCanvas g)
    {
        g.Seam("M-190 70C-120 60 -90 30 -40 20", "#2f8a66", 10);
        g.Piece(Shape.Smooth([(-150, 30, true), (-80, -34), (50, -44), (180, 10, true), (90, 64), (-50, 74)]), "#4fc48a", () =>
        {
            g.Pane([(-150, 30), (180, 10), (120, 90), (-80, 90)], "#1f8f7c", .7f);
            for (int i = 0; i < 6; i++)
            {
                // Veins start on the midrib, which falls from y 30 to 10 over the leaf's length:
                // at x -90 it is near 26, and the 2 taken off per step follow it.
                float x = -90 + i * 40;
                g.Seam(Shape.Smooth([(x, 26 - i * 2), (x + 34, -30)], false), SKColors.White, 1.8f, .5f);
                g.Seam(Shape.Smooth([(x, 26 - i * 2), (x + 34, 66)], false), SKColors.White, 1.8f, .4f);
            }
            g.Seam(Shape.Smooth([(-150, 30), (180, 10)], false), SKColors.White, 3, .8f);
        }, 1, 2.2f);
    }

    static void Hourglass(SKCanvas g)
    {
        // Rods and glass end at y ±150 and ±142. The brass plates drawn at the end cover -172 to
        // -142 and 142 to 172, and so hide these ends.
        foreach (int x in new[] { -84, 84 })
            g.At(x, 0, () => Rod(g, -150, 150, 13, Brass));
        Shape glass = Shape.Smooth(
            [(-62, -142, true), (62, -142, true), (62, -76), (10, -8), (10, 8), (62, 76), (62, 142, true),
                (-62, 142, true), (-62, 76), (-10, 8), (-10, -8), (-62, -76)]);
        g.Pane(glass, "#dff8ff", .45f);
        g.Inside(glass, () =>
        {
            g.Pane([(-70, -82), (0, -66), (70, -86), (50, -40), (0, 0), (-50, -40)], "#ffd35e");
            g.Pane([(0, -66), (70, -86), (50, -40), (0, 0)], "#f09a35", .7f);
            g.Pane([(-70, 150), (-56, 104), (0, 54), (56, 104), (70, 150)], "#ffd35e");
            g.Pane([(0, 54), (56, 104), (70, 150), (6, 150)], "#f09a35", .7f);
            // The stream ends at y 60, just inside the heap, whose top is at 54, so no gap shows
            // between them.
            g.Seam("M0 -4L0 60", "#fff3b0", 4);
            // Remainders scatter the grains without chance, so they fall alike in every run. For i
            // = 3, 123 % 88 = 35 gives x -9 and 69 % 44 = 25 gives y 117.
            for (int i = 0; i < 16; i++)
                g.Gem(-44 + i * 41 % 88, 92 + i * 23 % 44, 3.4f, SKColors.White, .9f);
            g.Pane([(-58, -140), (-40, -140), (-40, -80), (-16, -34), (-30, -36), (-58, -84)], SKColors.White, .7f);
        });
        g.Seam(glass, SKColors.White, 3);
        foreach (float y in new[] { -172f, 142 })
            g.Piece(Shape.Cut(-108, y, 216, 30, 9), Brass.Base, () =>
            {
                g.Pane(Shape.Box(10, y, 110, 40), Brass.Deep, .5f);
                g.Pane(Shape.Box(-108, y, 216, 8), Brass.Lit, .8f);
            }, 1, 2);
        g.Gem(0, -157, 9, "#8fe9f5");
    }

    static void Pinwheel(SKCanvas g)
    {
        Rod(g, 0, 360, 13, Wood);
        SKColor[] tones = [Hex("#ff8fae"), Hex("#ffd35e"), Hex("#6fe3ee"), Hex("#a78cff"), Hex("#7fe0a8"), Hex("#ffb38a")];
        // One upright blade is turned in steps of 60 degrees from 12 to 312, and tones needs a
        // colour for each. The lambdas capture i itself, so they have to run before the loop moves
        // on.
        for (int i = 0; i < 6; i++)
            g.At(0, 0, () => g.Piece(Shape.Smooth([(0, 0, true), (-8, -70), (30, -140, true), (78, -96, true), (46, -40)]), tones[i], () =>
            {
                g.Pane([(0, 0), (30, -144), (84, -96)], tones[i].Deep(.25f), .8f);
                g.Pane([(0, 0), (-14, -70), (30, -144), (16, -70)], SKColors.White, .5f);
            }, 1, 2.2f), turn: i * 60 + 12);
        g.Gem(0, 0, 14, Brass.Base);
    }

    static void Boat(SKCanvas g)
    {
        Cloth hull = "#7a4a4e";
        // The rim sags from y -46 and -66 at the ends to -14 in the middle; the lit pane follows
        // it, and goes over the dark one so that the edge stays bright.
        g.Piece(Shape.Smooth([(-330, -46, true), (-180, -14), (140, -14), (330, -66, true), (270, 60), (160, 100), (-170, 100), (-280, 50)]), hull.Base, () =>
        {
            g.Pane([(-330, 20), (330, 10), (300, 120), (-300, 120)], hull.Deep, .6f);
            g.Pane([(-330, -50), (330, -70), (320, -44), (140, 8), (-180, 8)], hull.Lit, .7f);
            g.Seam(Shape.Smooth([(-300, 16), (-160, 42), (140, 42), (300, 2)], false), hull.Deep, 3, .7f);
        }, 1, 2.4f);
    }

    static void Oar(SKCanvas g)
    {
        Rod(g, -230, 200, 11, Wood);
        // The blade starts at y 180, 20 above the end of the shaft, and covers that end.
        g.Piece([(-17, 180), (17, 180), (22, 320), (0, 336), (-22, 320)], Wood.Lit, () => g.Pane(Shape.Box(2, 170, 30, 180), Wood.Deep, .6f));
    }
}
