/*
 * Paints a shared bedroom in the light of the hour it is given, as layers and as a battlefield.
 * Room holds everything flat or fixed to the wall, down to the cat on the sill; the bunk and the
 * desk are drawn apart from it, so that Layers can set them in front and Arena can stand them on
 * its floor as things. Beam and dust belong to the nearest layer and are missing on the
 * battlefield. The helpers share no state and repeat their coordinates, so a window, curtain or
 * floor that moves takes several numbers with it.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>寮: a room for two, a window to the sea, a mirror that lies on its face, and a black cat who counts everybody.</summary>
public sealed class Dormitory : Place
{
    public override string Id => "area_dorm";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g => Room(g, hour));
        yield return new(.4f, g =>
        {
            Bunk(g, hour);
            Desk(g, hour);
        });
        yield return new(.7f, g =>
        {
            // Starts at the window, which spans x 520 to 750, and widens down to the left. It is
            // drawn after the furniture so that the light lies over it.
            Beam(g, hour, (520, 84), (740, 84), (640, 640), (280, 640), .34f);
            Motes(g, hour, 22, 14, 360, 340, 700, 500);
        });
    }

    /// <summary>
    /// The floor begins at y 420, exactly where Room starts its boards, so the drawn floor and rug
    /// fall below the line. The battlefield lays its own in the same four woods.
    /// </summary>
    public override Arena Arena(Hour hour) => new(420, g => Room(g, hour), floor =>
    {
        floor.Boards(["#f2c49c", "#e4ae88", "#ecba92", "#dca480"]);
        // The larger patch is the border of the rug; the lighter one after it lies .35 further in
        // at the front and must stay second to be seen.
        floor.Patch([(-1.5f, 2), (-1.35f, 4.6f), (1.35f, 4.6f), (1.5f, 2)], "#7fa4f0", .5f);
        floor.Patch([(-1.15f, 2.35f), (-1.05f, 4.25f), (1.05f, 4.25f), (1.15f, 2.35f)], "#a8d0f8", .4f);
    })
    {
        // The shift brings a point of the picture to the origin before the outer At shrinks it to
        // .78: for the bunk x 156 and y 540, the foot of its front post, for the desk x 1000 and y
        // 560. The drawers of the desk end at 570, which leaves 7.8 units below the foot, within
        // the 10 allowed.
        Things =
        [
            new(118, 290, 300, g => g.At(0, 0, () => g.At(-156, -540, () => Bunk(g, hour)), .78f)),
            new(990, 280, 300, g => g.At(0, 0, () => g.At(-1000, -560, () => Desk(g, hour)), .78f)),
            new(96, 180, 80, g => Trunk(g, hour), IsNear: true),
        ],
    };

    static void Room(SKCanvas g, Hour hour)
    {
        Glasswork.Panes(g, Shape.Box(Left, Top, Width + 2 * Over, 460), hour.RoomAt("#c4d0f8", .9f), hour.RoomAt("#9a9ce0", .7f), 23, 180,
            .08f, .3f);
        g.Pane(Shape.Box(Left, 380, Width + 2 * Over, 42), hour.Room("#f2d4b8"));
        g.Pane(Shape.Box(Left, 380, Width + 2 * Over, 3), White, .8f);
        // Window, curtains, and the cat on the sill.
        Dot[] window = [(520, 92), (538, 74), (732, 74), (750, 92), (750, 318), (520, 318)];
        // The view is painted first, and the bars, the frame and the sill then cover its edge.
        View(g, hour, window, (668, 138), 43, 270);
        g.Seam([(635, 74), (635, 318)], hour.Room("#ffe2c0"), 7);
        g.Seam([(520, 196), (750, 196)], hour.Room("#ffe2c0"), 7);
        g.Seam(window, hour.RoomDim("#8a6a90"), 16);
        g.Seam(window, hour.Room("#ffe2c0"), 10);
        g.Pane([(496, 318), (774, 318), (784, 336), (486, 336)], hour.Room("#fff0d8"));
        g.Pane([(486, 336), (784, 336), (780, 346), (490, 346)], hour.RoomDim("#c9a08a"));
        foreach (int way in new[] { -1, 1 })
            for (int i = 0; i < 3; i++)
            {
                // way mirrors the folds around x 635, the middle of the window: 757, 774 and 791
                // on the right, 513, 496 and 479 on the left. A fold is 18 wide on a step of 17,
                // so no gap opens. The left curtain gets the stronger factor.
                float x = 635 + way * (122 + i * 17);
                g.Pane([(x, 56), (x + way * 18, 56), (x + way * (22 - i * 2), 330), (x + way * 4, 330)],
                    hour.RoomAt(i % 2 == 0 ? "#7f9cf0" : "#6a84dc", way < 0 ? .95f : .6f));
            }
        // Lies over the upper ends of the curtains at y 56, so it must follow them.
        g.Pane(Shape.Box(464, 48, 342, 10), hour.Room("#e8b488"));
        // Stands 1 unit below the upper edge of the sill and comes after the curtains, so no fold
        // can cover it.
        Cat(g, 700, 319);
        // A star chart, and the hooks for keys.
        g.Pane([(846, 96), (990, 92), (994, 214), (850, 218)], hour.Room("#3f4fb0"));
        Dot[] whale = [(866, 150), (888, 128), (922, 122), (950, 136), (964, 158), (980, 142), (974, 166), (946, 176), (908, 182),
            (880, 172)];
        // The remainder joins the last point to the first and closes the whale. Points 0, 3, 6 and
        // 9 get the large stars.
        for (int i = 0; i < whale.Length; i++)
        {
            g.Seam([whale[i], whale[(i + 1) % whale.Length]], White, 1.2f, .6f);
            g.Pane(Shape.Star(whale[i].X, whale[i].Y, i % 3 == 0 ? 8 : 5, i % 3 == 0 ? 2.6f : 1.7f), hour.Room("#fff3c8"));
        }
        g.Seam([(846, 96), (990, 92), (994, 214), (850, 218)], White, 2, .8f);
        // Floor boards, empty in the middle.
        Dot[] floor = [(Left, 420), (Right, 420), (Right, Bottom), (Left, Bottom)];
        g.Pane(floor, hour.Room("#e8b48c"));
        // The boards fan out far beyond the picture and down to y 700, and are cut to the floor
        // here.
        g.Inside(floor, () =>
        {
            string[] boards = ["#f2c49c", "#e4ae88", "#ecba92", "#dca480"];
            // Boards are 56 wide at the wall and 118 at y 700, so their joints would meet near
            // (568, 167), the eye point of the room. Adding 12 keeps the index from going
            // negative; the woods come in the order 0, 3, 2, 1. The factor falls from .95 in the
            // middle to .59 at the sides.
            for (int i = -12; i < 13; i++)
                g.Pane([(568 + i * 56, 420), (568 + (i + 1) * 56, 420), (568 + (i + 1) * 118, 700), (568 + i * 118, 700)],
                    hour.RoomAt(boards[(i + 12) * 3 % 4], .95f - Math.Abs(i) * .03f));
            // A second pass, because a joint drawn together with its board would be half covered
            // by the next one.
            for (int i = -12; i < 13; i++)
                g.Seam([(568 + i * 56, 420), (568 + i * 118, 700)], White, 1.2f, .4f);
        });
        // A rug like a pane of the sea.
        Dot[] rug = [(410, 470), (744, 470), (812, 560), (342, 560)];
        g.Pane(rug, hour.Room("#5f86e0"));
        g.Pane([(470, 482), (690, 482), (732, 546), (424, 546)], hour.Room("#8fc4f5"));
        // A darker pane over the right half, from x 580 on, breaks the surface like cut glass.
        g.Pane([(580, 482), (690, 482), (732, 546), (580, 546)], hour.RoomAt("#7fb0ee", .6f));
        g.Pane([(580, 490), (640, 514), (580, 540), (520, 514)], hour.Room("#fff3dc"));
        g.Seam(rug, White, 2, .8f);
    }

    /// <summary>
    /// The origin is where the cat sits. Its colours are plain hex values, so it stays equally dark
    /// at every hour.
    /// </summary>
    static void Cat(SKCanvas g, float x, float y) => g.At(x, y, () =>
    {
        string fur = "#2a2150";
        // The tail comes first and so starts behind the body; it hangs to 24 units below the seat,
        // in front of the sill.
        g.Seam(Shape.Smooth([(16, -3, true), (34, -4), (38, 12), (30, 24, true)], false), fur, 7);
        g.Pane([(-20, 0), (-16, -30), (-4, -44), (10, -36), (20, -14), (20, 0)], fur);
        g.Pane([(-26, -40), (-24, -64), (-14, -56), (-4, -56), (6, -64), (8, -40), (0, -30), (-18, -30)], fur);
        g.Pane([(-20, 0), (-16, -30), (-10, -34), (-10, 0)], "#453a7c");
        g.Pane([(-24, -64), (-14, -56), (-22, -50)], "#453a7c");
        g.Pane([(-21, -46), (-15, -49), (-14, -42)], "#ffd35e");
        g.Pane([(2, -46), (-5, -49), (-5, -42)], "#ffd35e");
        g.Pane([(-16, -29), (2, -30), (2, -26), (-14, -25)], "#f2405c");
        g.Pane(Shape.Ring(-7, -24, 3.4f, 6), "#ffd35e");
    });

    /// <summary>A trunk from the mainland, never quite unpacked.</summary>
    static void Trunk(SKCanvas g, Hour hour)
    {
        g.Pane([(-62, -58), (50, -58), (66, -44), (-74, -44)], hour.Room("#7f9cf0"));
        g.Pane([(-74, -44), (66, -44), (66, 2), (-74, 2)], hour.RoomAt("#5a74d0", .8f));
        g.Pane([(6, -44), (66, -44), (66, 2), (-14, 2)], hour.RoomDim("#5a74d0"), .5f);
        g.Seam([(-74, -30), (66, -30)], hour.RoomDim("#33427f"), 2.4f);
        // A strap is two panes, as it bends over the edge of the lid at y -44: the upper one leans
        // back with the lid, the lower one hangs straight. The clasp comes last and sits across
        // the line at -30.
        foreach (float x in new[] { -48f, 34 })
        {
            g.Pane([(x + 2, -58), (x + 12, -58), (x + 12, -44), (x, -44)], hour.Room("#f2c49c"));
            g.Pane(Shape.Box(x, -44, 12, 46), hour.RoomAt("#d89a78", .8f));
            g.Pane(Shape.Box(x - 2, -35, 16, 11), hour.Room("#ffd27a"));
        }
        g.Seam([(-74, 2), (-74, -44), (-62, -58), (50, -58), (66, -44), (66, 2)], White, 1.6f, .8f);
        g.Seam([(-74, -44), (66, -44)], White, 1.2f, .6f);
    }

    static void Bunk(SKCanvas g, Hour hour)
    {
        string wood = "#d89a78", side = "#b87c68";
        // y is the upper edge of the bed's frame, and everything else is measured from it, so a
        // bed moves as a whole. The frame is drawn last and closes off the mattress and the quilt.
        foreach (var (y, quilt, dark) in new[] { (186f, "#ff9a8c", "#e0707c"), (420f, "#8d7bf0", "#6a5cd0") })
        {
            g.Pane([(Left, y - 46), (300, y - 46), (322, y), (Left, y)], hour.Room("#fffaf0"));
            g.Pane([(60, y - 52), (296, y - 52), (322, y), (40, y)], hour.Room(quilt));
            g.Pane([(190, y - 52), (296, y - 52), (322, y), (170, y)], hour.RoomAt(dark, .7f));
            for (int i = 0; i < 4; i++)
                g.Pane([(92 + i * 54, y - 42), (106 + i * 54, y - 26), (92 + i * 54, y - 10), (78 + i * 54, y - 26)], White, .35f);
            g.Pane([(Left, y - 74), (30, y - 78), (46, y - 56), (36, y - 42), (Left, y - 40)], hour.Room("#ffffff"));
            g.Pane([(Left, y), (330, y), (330, y + 24), (Left, y + 24)], hour.Room(wood));
            g.Pane([(Left, y + 14), (330, y + 14), (330, y + 24), (Left, y + 24)], hour.RoomDim(side));
            g.Seam([(Left, y), (330, y)], White, 1.8f, .8f);
        }
        // The post at 308 runs from y 40 to 540 and the one at 214 from 120 to 520. The shorter
        // one stands further back, so its foot is higher.
        foreach (float x in new[] { 308f, 214 })
        {
            float top = x > 300 ? 40 : 120, foot = x > 300 ? 540 : 520;
            g.Pane(Shape.Box(x, top, 11, foot - top), hour.Room("#f2c09c"));
            g.Pane(Shape.Box(x + 11, top, 9, foot - top), hour.RoomDim(side));
        }
        // The rungs span the space between the two posts, from x 226 to 310, at y 232 to 472. They
        // come after the posts and overlap the front one by 2 units.
        for (int i = 0; i < 6; i++)
            g.Pane(Shape.Box(226, 232 + i * 48, 84, 10), hour.Room("#ecb490"));
    }

    static void Desk(SKCanvas g, Hour hour)
    {
        HangingLamp(g, hour, 1064, 236, .9f, "#ffb84a");
        // Top and front run on to Right, so the desk has no end to draw and seems to go on outside
        // the picture.
        g.Pane([(846, 376), (Right, 376), (Right, 402), (830, 402)], hour.Room("#ffd4ac"));
        g.Pane([(830, 402), (Right, 402), (Right, 420), (834, 420)], hour.RoomDim("#b87c68"));
        g.Pane(Shape.Box(850, 420, 20, 130), hour.Room("#e0a484"));
        g.Pane(Shape.Box(990, 420, 200, 150), hour.Room("#e0a484"));
        // Three fronts 46 apart and 38 high, the last ending at y 560, inside the chest that ends
        // at 570.
        for (int i = 0; i < 3; i++)
        {
            g.Pane(Shape.Box(1002, 430 + i * 46, 190, 38), hour.RoomAt("#f2c09c", .9f));
            g.Pane(Shape.Cut(1066, 444 + i * 46, 34, 9, 3), hour.Room("#ffd27a"));
        }
        g.Seam([(830, 402), (Right, 402)], White, 2, .8f);
        // The hand mirror lies on its face.
        g.Pane([(884, 386), (896, 378), (930, 378), (942, 386), (930, 394), (896, 394)], hour.Room("#9a84e8"));
        g.Pane([(913, 378), (930, 378), (942, 386), (930, 394), (913, 394)], hour.RoomDim("#7a64cc"));
        g.Pane([(942, 383), (980, 381), (982, 389), (942, 389)], hour.Room("#9a84e8"));
        g.Seam([(884, 386), (896, 378), (930, 378), (942, 386), (930, 394), (896, 394)], White, 1.4f, .9f);
        // Throat drops and school books.
        float x = 1010;
        // The heights are measured up from y 378, a line on the desk top, so books of different
        // height share one foot. Each is 15 wide and x moves on by 16, to 1010, 1026, 1042 and
        // 1058.
        foreach (var (colour, high) in new[] { ("#e0566c", 58f), ("#5fb0a8", 66f), ("#ffd98a", 52f), ("#4f78c8", 62f) })
        {
            g.Pane(Shape.Box(x, 378 - high, 15, high), hour.Room(colour));
            g.Pane(Shape.Box(x + 9, 378 - high, 6, high), hour.RoomDim(colour), .6f);
            g.Pane(Shape.Box(x, 390 - high, 15, 5), White, .6f);
            x += 16;
        }
        g.Pane([(1100, 344), (1136, 344), (1140, 378), (1096, 378)], hour.Room("#ffe0a4"));
        g.Pane(Shape.Ring(1118, 362, 9), hour.Room("#f2a23c"));
    }
}
