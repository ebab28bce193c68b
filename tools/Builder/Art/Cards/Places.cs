/*
 * Paints card backgrounds, 600 wide and 800 high, one method for a place. A caller picks a method
 * from All by name and hands it a Scenery, which brings the canvas, the light, the element's
 * colours and the chance values. The methods work from back to front: sky and sun, then sea or
 * walls, then what stands near, with the floor often late because it hides the feet of things.
 * Many take objects from Things by key, and Drapes and Cloud are parts used by several lines of a
 * scene or by several scenes.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Where cards play. The figure covers the middle, the name the lowest fifth: what tells the place stands at the sides and above.</summary>
static class Places
{
    /// <summary>
    /// PlaceSheet walks through this table, so an entry's position there decides its cell, element
    /// and light. Entries are set by index, so a name given twice would replace the earlier one
    /// without an error.
    /// </summary>
    public static readonly Dictionary<string, Action<Scenery>> All = new()
    {
        ["pier"] = Pier, ["library"] = Library, ["lighthouse"] = Lighthouse, ["waves"] = Waves, ["workshop"] = Workshop, ["attic"] = Attic,
        ["belfry"] = Belfry, ["radio"] = Radio, ["cafe"] = Cafe, ["steps"] = Steps, ["dorm"] = Dorm, ["courtyard"] = Courtyard,
        ["corridor"] = Corridor, ["hall"] = Hall, ["archery"] = Archery, ["dressing"] = Dressing, ["roof"] = Roof, ["ebb"] = Ebb,
        ["classroom"] = Classroom, ["curtain"] = Curtain, ["roofs"] = Roofs, ["sky"] = Sky, ["window"] = Window,
        ["ring"] = s => s.Panes(300, 330, .2f),
    };

    static void Pier(Scenery s)
    {
        s.Panes(150, 430, .5f, 600);
        s.Sun(150, 500, 46);
        s.Sea();
        s.Piece([(190, 562), (410, 562), (640, 800), (-40, 800)], s.Middle);
        // Joints between planks spread as they come nearer: y is 566 for the first, 569.2 for the
        // second and 770.8 for the last. w follows the slant of the deck, whose half width grows
        // from 110 by about .97 per unit of height.
        for (int i = 0; i < 9; i++)
        {
            float y = 566 + i * i * 3.2f, w = 112 + (y - 562) * .96f;
            s.G.Pane([(300 - w, y), (300 + w, y), (300 + w + 6, y + 3 + i), (300 - w - 6, y + 3 + i)], s.Near, .8f);
        }
        // x, top and width of the posts, the two near ones at the sides first, then the thinner
        // pair further in.
        foreach (var (x, h, w) in new[] { (36f, 330f, 34f), (540, 300, 36), (126, 446, 20), (452, 430, 22) })
        {
            s.Piece([(x, h), (x + w, h), (x + w + 3, 700), (x - 3, 700)], s.Near);
            s.G.Pane([(x, h), (x + w * .34f, h), (x + w * .3f, 700), (x - 3, 700)], s.Lit, .5f);
            s.Piece([(x - 4, h - 10), (x + w + 4, h - 10), (x + w + 2, h + 8), (x - 2, h + 8)], s.Middle.Light(.2f));
        }
        // The ropes hang between the middles of the post tops, such as 36 + 17 = 53 on the left.
        // The path is fixed text, so it has to be changed along with a post.
        s.G.Seam("M53 372C80 440 110 470 136 462M558 344C520 420 490 448 462 446", Hex("#f2d39a"), 5);
        // With the lantern's own 1.3 its foot comes to 206 + 95 * 1.066, about 307, so it stands
        // on the cap of the right post.
        s.G.At(558, 206, () => Things.All["lantern"](s.G), .82f);
    }

    static void Library(Scenery s)
    {
        s.Panes(300, 260, .4f);
        foreach (int side in new[] { -1, 1 })
            for (int row = 0; row < 6; row++)
            {
                // The shelves are described once, from the left wall inwards; for the right side x
                // is mirrored at the middle of the card.
                float X(float x) => side < 0 ? x : 600 - x;
                float y = 30 + row * 108;
                // The inner end drops by 26 in the top row and by 1 in the lowest, so the shelves
                // seem to run away from the viewer at a low eye level.
                s.Piece([(X(0), y), (X(176), y + 26 - row * 5), (X(176), y + 114 - row * 5), (X(0), y + 104)], s.Near);
                // The step is in the body, since it depends on the book's width. w is at least 10,
                // so the loop ends.
                for (float x = 6; x < 164;)
                {
                    float w = s.Any(10, 22), h = s.Any(58, 82), low = y + 98 - row * .5f;
                    // Next leaves out its upper bound, so the colour comes from steps 1 to 5 of
                    // the ramp; the sky mixed in ties the covers to the scene's light.
                    SKColor cover = s.Element.Ramp[s.Chance.Next(1, 6)].Mix(s.Light.Sky(s.Any(0, 1)), .4f);
                    s.Piece([(X(x), low - h), (X(x + w), low - h + 2), (X(x + w), low), (X(x), low)], cover, .4f);
                    s.G.Pane([(X(x), low - h * .7f), (X(x + w), low - h * .7f), (X(x + w), low - h * .6f), (X(x), low - h * .6f)], Palette.Gold, .8f);
                    x += w + 1;
                }
            }
        // Rays and sea follow the shelves, so light falls across the books and water stands over
        // the lowest row.
        s.Rays(330, 0, 3, -330, .26f);
        s.Sea(610);
    }

    static void Lighthouse(Scenery s)
    {
        s.Panes(300, 300, .5f, 640);
        s.Sea(600);
        s.G.Glow(300, 290, 420, s.Lit, .9f);
        // Radius and number of panes of three lens rings. A ring is 44 wide, so 286 reaches in to
        // 242 and leaves 16 before the next at 226.
        foreach (var (r, n) in new[] { (286f, 24), (226, 20), (166, 16) })
        {
            // Both rings need the same n, because a pane joins corner i and the next one outside
            // to the same two inside.
            Dot[] outer = Shape.Ring(300, 290, r, n), inner = Shape.Ring(300, 290, r - 44, n);
            for (int i = 0; i < n; i++)
            {
                int j = (i + 1) % n;
                // Every third pane is cream and every third takes the light; the rest switch
                // between ramp steps 1 and 3, as i % 2 * 2 is 0 or 2.
                s.Piece([outer[i], outer[j], inner[j], inner[i]], (i % 3) switch { 0 => Hex("#fff8dc"), 1 => s.Lit, _ => s.Element.Ramp[1 + i % 2 * 2] }, .9f);
                s.G.Pane([outer[i], outer[j], inner[i]], SKColors.White, .3f);
            }
        }
        foreach (float x in new[] { 20f, 556 })
            s.Piece(Shape.Box(x, 0, 24, 640), s.Near);
        s.Piece(Shape.Box(0, 596, 600, 20), s.Near);
        s.Rays(250, 290, 1, -420, .25f);
    }

    static void Waves(Scenery s)
    {
        s.Panes(420, 400, .5f, 560);
        s.Sun(420, 470, 92);
        s.Sea(500);
        // The furthest row comes first, and each nearer one, 40 lower, covers the body of the one
        // behind.
        for (int row = 0; row < 5; row++)
        {
            float y = 540 + row * 40;
            // The outline starts and ends at y 900, below the card, so a row is a filled body of
            // water and not just a line.
            var crest = new List<Dot> { (-40, 900, true), (-40, y, true) };
            for (int i = 0; i < 7; i++)
            {
                // A wave is 120 long. The rows are shifted by 0, 37, 74, 31 and 68, which keeps
                // their crests from lining up.
                float x = -40 + i * 120 + row * 37 % 80;
                crest.AddRange([(x + 36, y - 22 - row * 3), (x + 74, y - 6, true), (x + 64, y + 10)]);
            }
            crest.AddRange([(700, y, true), (700, 900, true)]);
            s.Piece(Shape.Smooth([.. crest]), s.Element.Ramp[2 + row % 4].Mix(s.Light.Sky(1 - row * .2f), .5f), .9f);
        }
    }

    static void Workshop(Scenery s)
    {
        s.Panes(300, 270, .5f);
        for (int row = 0; row < 6; row++)
            foreach (float x in new[] { 8f, 76, 470, 538 })
            {
                float y = 250 + row * 62;
                SKColor wood = s.Middle.Mix(Hex("#9a5a4a"), .5f);
                s.Piece(Shape.Cut(x, y, 62, 54, 6), row * 7 + (int)x % 3 == 0 ? wood.Light(.18f) : wood);
                s.G.Gem(x + 31, y + 28, 5, Palette.Gold);
            }
        s.Piece(Shape.Box(0, 226, 146, 14), s.Near);
        s.Piece(Shape.Box(460, 226, 146, 14), s.Near);
        // The gears have a radius of 40 * .9 = 36, so around y 186 they end at 222, just above the
        // shelf at 226. A key that Things.All lacks would throw here.
        foreach (var (x, turn, thing) in new[] { (40f, 0f, "gear"), (112, 20, "cog"), (540, 10, "gear") })
            s.G.At(x, 186, () => Things.All[thing](s.G), .9f, turn);
        s.G.Glow(560, 640, 260, Hex("#ff7a3a"), .8f);
        // Sparks fly up to y 640, below the floor's edge, so they must come before the floor,
        // which hides the lowest.
        for (int i = 0; i < 22; i++)
            s.G.Gem(s.Any(330, 590), s.Any(330, 640), s.Any(2, 5), i % 2 == 0 ? "#ffd98a" : "#ff8f4a");
        s.Floor(620, s.Near);
    }

    static void Attic(Scenery s)
    {
        s.Panes(300, 240, .6f);
        // Eight corners turned by 22.5 degrees, half a step, give the window level and upright
        // sides.
        s.Piece(Shape.Ring(300, 190, 150, 8, 22.5f), Hex("#141a52"), .9f);
        s.G.Inside(Shape.Ring(300, 190, 146, 8, 22.5f), () =>
        {
            s.Stars(46, 340);
            s.G.Seam(Shape.Smooth([(200, 120, true), (262, 96, true), (330, 150, true), (390, 110, true), (420, 210, true)], false), SKColors.White, 1.6f, .8f);
            // The stars sit on the corners of the line above; the five points are written twice
            // and must stay equal.
            foreach (var (x, y) in new[] { (200f, 120f), (262, 96), (330, 150), (390, 110), (420, 210) })
                s.G.Gem(x, y, 6, "#ffe9a0");
        });
        s.Piece([(294, 42), (306, 42), (306, 338), (294, 338)], s.Near);
        foreach (int side in new[] { -1, 1 })
        {
            float X(float x) => side < 0 ? x : 600 - x;
            // The slope of the roof comes first, then the beam along its edge, which covers the
            // border between slope and sky.
            s.Piece([(X(0), 0), (X(210), 0), (X(0), 430)], s.Middle);
            s.Piece([(X(186), 0), (X(226), 0), (X(0), 470), (X(0), 390)], s.Near);
        }
        s.G.Glow(540, 420, 240, s.Lit, .9f);
        s.G.Seam("M560 600L560 470L510 400", Hex("#c9d4ee"), 7);
        s.Piece([(478, 420), (540, 372), (556, 404), (500, 446)], Palette.Emerald);
        s.Floor(590, s.Near);
    }

    static void Belfry(Scenery s)
    {
        s.Panes(300, 330, .5f);
        s.Sun(300, 330, 60);
        // The bell's loop peaks about 78 above its origin; at 1.6 that comes near y 64, the lower
        // edge of the beam. The beam is drawn afterwards, so the bells seem to hang from it.
        s.G.At(110, 190, () => Things.All["bell"](s.G), 1.6f, -14);
        s.G.At(500, 170, () => Things.All["bell"](s.G), 1.3f, 16);
        s.Piece(Shape.Box(0, 34, 600, 30), s.Near);
        foreach (int side in new[] { -1, 1 })
        {
            float X(float x) => side < 0 ? x : 600 - x;
            s.Piece(Shape.Smooth([(X(0), 0, true), (X(40), 0, true), (X(44), 360), (X(52), 800, true), (X(0), 800, true)]), s.Near);
        }
        s.Piece(Shape.Box(0, 596, 600, 18), s.Near);
        // Thirteen bars, 48 apart, from x 10 to 602, so the railing runs out of the card.
        for (int i = 0; i < 13; i++)
            s.Piece(Shape.Box(10 + i * 48, 612, 16, 90), s.Middle);
        for (int i = 0; i < 26; i++)
            s.G.Gem(s.Any(60, 540), s.Any(90, 560), s.Any(2, 6), i % 2 == 0 ? "#ffd98a" : "#ff9a5a");
    }

    static void Radio(Scenery s)
    {
        s.Panes(300, 260, .6f);
        for (int row = 0; row < 9; row++)
            foreach (float x in new[] { 0f, 58, 484, 542 })
            {
                float y = 60 + row * 58;
                SKColor tile = s.Far.Mix(SKColors.White, .25f);
                // Four triangles meet in the middle of a tile, and their tones, lightest above,
                // then left, right and below, make it look raised and lit from the top.
                s.G.Pane([(x, y), (x + 58, y), (x + 29, y + 29)], tile.Light(.4f));
                s.G.Pane([(x + 58, y), (x + 58, y + 58), (x + 29, y + 29)], tile);
                s.G.Pane([(x + 58, y + 58), (x, y + 58), (x + 29, y + 29)], tile.Deep(.16f));
                s.G.Pane([(x, y + 58), (x, y), (x + 29, y + 29)], tile.Light(.18f));
            }
        Shape wave = Shape.Smooth([(126, 90, true), (190, 60), (260, 100), (330, 64), (400, 104), (474, 74, true), (474, 330, true), (126, 330, true)]);
        s.Piece(wave, s.Light.Sky(.9f), 1);
        // Water and gleam overshoot the window's wavy edge, and Inside cuts them to it.
        s.G.Inside(wave, () =>
        {
            s.G.Pane(Shape.Box(0, 250, 600, 90), Hex("#7fd0e8"));
            s.G.Pane([(126, 90), (240, 60), (160, 340), (100, 340)], SKColors.White, .6f);
        });
        s.Piece(Shape.Cut(216, 26, 168, 36, 8), Palette.Night);
        s.G.Glow(236, 44, 44, Palette.Coral, .9f);
        s.G.Gem(236, 44, 8, Palette.Coral);
        // Set at 316, not at the sign's middle of 300, to leave room for the red lamp at 236.
        s.G.Text("放送中", 316, 53, 24, Hex("#ffb0b8"));
        s.Floor(610, s.Middle);
    }

    static void Cafe(Scenery s)
    {
        s.Panes(300, 270, .5f);
        foreach (float y in new[] { 250f, 346, 442 })
            foreach (float x in new[] { 0f, 450 })
            {
                s.Piece(Shape.Box(x, y, 150, 12), s.Near);
                // Four cups, 34 apart and 26 wide, fit on a shelf of 150: the last ends 10 before
                // its edge.
                for (int i = 0; i < 4; i++)
                {
                    float left = x + i * 34;
                    // The test i * 5 % 3 == 0 holds for cups 0 and 3, which are white; cup 1 is
                    // blue and cup 2 takes the element's colour.
                    s.Piece(Shape.Smooth([(left + 12, y - 34, true), (left + 38, y - 34, true), (left + 35, y, true), (left + 15, y, true)]),
                        i * 5 % 3 == 0 ? Hex("#f6f8ff") : i % 2 == 0 ? s.Element.Ramp[2] : Hex("#7fb0e8"));
                }
            }
        // Six cloths of 98 at a pitch of 100 leave narrow slits. Their shading runs past the right
        // edge and is cut.
        for (int i = 0; i < 6; i++)
        {
            Shape cloth = Shape.Smooth(
                [(i * 100, 0, true), (i * 100 + 98, 0, true), (i * 100 + 96, 120), (i * 100 + 90, 138, true), (i * 100 + 50, 130), (i * 100 + 6, 138, true)]);
            s.G.Piece(cloth, "#f6f8ff",
                () => s.G.Pane([(i * 100 + 60, 0), (i * 100 + 100, 0), (i * 100 + 100, 150), (i * 100 + 76, 150)], "#a9b8ea", .8f), 1, 1.6f);
        }
        // The letters stand on the middles of the third and fourth cloth; they are drawn after the
        // loop, or the cloths would hide them.
        foreach (var (x, letter) in new[] { (250f, "湯"), (350, "気") })
            s.G.Text(letter, x, 96, 62, Hex("#2f55b8"));
        // The glow lies between cord and lamp: it lights the cord but leaves the lamp's shape
        // clear.
        foreach (float x in new[] { 112f, 500 })
        {
            s.G.Seam(Shape.Smooth([(x, 0), (x, 170)], false), Palette.Night, 3);
            s.G.Glow(x, 192, 130, s.Lit, .9f);
            s.Piece(Shape.Smooth([(x - 9, 168, true), (x + 9, 168, true), (x + 21, 198), (x, 218), (x - 21, 198)]), Hex("#fff6cf"), 1);
        }
        s.Floor(600, s.Middle);
    }

    static void Steps(Scenery s)
    {
        s.Panes(300, 220, .6f, 520);
        s.Sun(440, 180, 44);
        // Far houses, 170 apart, the first partly off the card; their roofs peak at 350 and 310 in
        // turn. The walls start 10 above the eaves, which closes the joint.
        for (int i = 0; i < 4; i++)
        {
            float x = i * 170 - 30;
            s.Piece([(x, 430), (x + 50, 350 - i % 2 * 40), (x + 96, 430)], s.Far);
            s.Piece(Shape.Box(x + 10, 420, 80, 100), s.Far.Deep(.1f));
            s.G.Pane(Shape.Box(x + 30, 444, 14, 22), Hex("#fff0b0"), .9f);
            s.G.Pane(Shape.Box(x + 56, 444, 14, 22), Hex("#fff0b0"), .9f);
        }
        SKColor stone = s.Middle.Mix(Hex("#b9c0e8"), .4f);
        for (int i = 0; i < 9; i++)
        {
            // Steps grow towards the viewer, and y and h belong together: step 0 spans 470 to 494
            // and step 1 starts at 494.6. Change one formula alone and the stairs gape or overlap.
            float y = 470 + i * 22 + i * i * 2.6f, w = 150 + i * 42, h = 24 + i * 5;
            s.Piece([(300 - w, y), (300 + w, y), (300 + w + 20, y + h * .45f), (300 - w - 20, y + h * .45f)], stone.Light(.3f), .8f);
            s.G.Pane([(300 - w - 20, y + h * .45f), (300 + w + 20, y + h * .45f), (300 + w + 20, y + h), (300 - w - 20, y + h)], stone.Deep(.16f));
        }
        // A lamp on each side, built from post, light, roof and sill; the sill at 398 to 422
        // covers the joint between the light and the post.
        foreach (float x in new[] { 16f, 536 })
        {
            s.Piece([(x, 420), (x + 48, 420), (x + 42, 700), (x + 6, 700)], s.Near);
            s.Piece(Shape.Cut(x - 6, 330, 60, 70, 14), Hex("#fff0b0"), 1);
            s.Piece([(x - 16, 334), (x + 24, 296), (x + 64, 334)], s.Near);
            s.Piece(Shape.Box(x - 8, 398, 64, 24), s.Near);
        }
    }

    static void Dorm(Scenery s)
    {
        s.Panes(230, 240, .6f);
        Shape glass = Shape.Cut(60, 60, 300, 330, 16);
        s.Piece(glass, s.Light.Sky(.3f), 1);
        // Night sky, moon and haze are cut to the glass; the bars are drawn after it so that they
        // stand in front.
        s.G.Inside(glass, () =>
        {
            s.Stars(30, 380);
            s.G.Glow(120, 140, 140, s.Lit, .9f);
            s.Piece("M140 92C84 92 76 172 128 184C152 188 172 176 180 160C138 166 118 124 140 92Z", Hex("#fff8dc"), 1);
            s.G.Pane([(60, 300), (360, 270), (360, 400), (60, 400)], s.Light.Sky(.7f), .6f);
        });
        s.Piece(Shape.Box(204, 60, 12, 330), s.Near);
        s.Piece(Shape.Box(60, 216, 300, 12), s.Near);
        // Folds are 23 wide at a pitch of 22, so they just overlap, and both curtains cover an
        // edge of the window.
        foreach (float x in new[] { 14f, 344 })
            for (int i = 0; i < 3; i++)
            {
                float left = x + i * 22;
                s.Piece(Shape.Smooth([(left, 40, true), (left + 23, 40, true), (left + 17, 240), (left + 26, 440, true), (left - 2, 440, true)]),
                    i % 2 == 0 ? s.Middle.Light(.2f) : s.Middle);
            }
        foreach (float y in new[] { 200f, 330 })
        {
            s.Piece(Shape.Box(460, y, 140, 12), s.Near);
            // What is added to the top is taken from the height, so books of different size share
            // the shelf. The cut is 0, 7, 14, 6 and 13: the third stands 38 high instead of 52.
            for (int i = 0; i < 5; i++)
                s.Piece(Shape.Box(470 + i * 22, y - 52 + i * 7 % 15, 17, 52 - i * 7 % 15), s.Element.Ramp[1 + i], .5f);
        }
        s.Rays(100, 380, 3, -60, .16f);
        s.Floor(600, s.Near);
    }

    static void Courtyard(Scenery s)
    {
        s.Panes(300, 250, .7f);
        s.Piece(Shape.Smooth([(440, 0, true), (520, 0, true), (506, 300), (548, 640, true), (420, 640, true), (462, 300)]), Hex("#6a4a6a").Mix(s.Near, .3f));
        SKColor[] leaves = [Hex("#4fae8a"), Hex("#8fd88a"), Hex("#2f8a8c"), Hex("#c9f0a0"), Hex("#3f9fae")];
        // Leaves hang down to about 250 on the right and 240 on the left but to 147 in between,
        // which keeps the middle open for the figure.
        for (int i = 0; i < 90; i++)
        {
            float x = s.Any(-20, 620), y = s.Any(-20, 210) * (x > 380 ? 1.2f : x < 150 ? 1.15f : .7f);
            s.G.At(x, y, () => s.Piece(Shape.Smooth([(0, 0, true), (20, -13), (48, 0, true), (20, 14)]), leaves[i % 5], .5f), s.Any(.8f, 1.6f), s.Any(0, 360));
        }
        // Flecks of light follow the leaves and fall over trunk and crown alike.
        for (int i = 0; i < 18; i++)
            s.G.Pane(Shape.Ring(s.Any(20, 580), s.Any(230, 700), s.Any(10, 26), 6, i * 20), s.Lit, .32f);
        s.G.Pane(Shape.Box(0, 610, 600, 200), Hex("#3f8a7c").Mix(s.Near, .4f));
        SKColor wood = Hex("#a87a68").Mix(s.Middle, .2f);
        // Three slats, the middle one darker, with gaps of 12; the posts drawn afterwards seem to
        // hold them.
        foreach (float y in new[] { 440f, 484, 528 })
            s.Piece(Shape.Box(24, y, 552, 32), y == 484 ? wood : wood.Light(.12f), .8f);
        foreach (float x in new[] { 40f, 536 })
            s.Piece(Shape.Box(x, 424, 24, 260), s.Near);
    }

    static void Corridor(Scenery s)
    {
        s.Panes(300, 300, .7f);
        // Counts down, so the furthest arch is painted first and the nearer ones frame it.
        for (int i = 4; i >= 0; i--)
        {
            // k is the shrinking with distance: 1 for the nearest arch, .65 for the next, .31 for
            // the last. All sizes hang on it and are measured from (300, 300), so the arches close
            // in on that point.
            float k = 1 / (1 + i * .55f), w = 330 * k, top = 300 - 330 * k, low = 300 + 330 * k;
            // Distance takes on the colour of the sky, from nothing at the front to .56 at the
            // back.
            SKColor tone = s.Middle.Mix(s.Light.Sky(.4f), i * .14f);
            foreach (int side in new[] { -1, 1 })
                s.Piece([(300 + side * w, top), (300 + side * (w - 46 * k), top + 60 * k), (300 + side * (w - 46 * k), low), (300 + side * w, low)], tone);
            s.Piece(Shape.Smooth([(300 - w, top, true), (300 + w, top, true), (300 + w - 46 * k, top + 70 * k, true), (300, top + 26 * k),
                (300 - w + 46 * k, top + 70 * k, true)]), tone.Deep(.12f));
        }
        s.Stars(18, 240);
        s.Floor(560, s.Near);
        s.G.Glow(480, 520, 280, s.Lit, .7f);
    }

    static void Hall(Scenery s)
    {
        s.Panes(300, 260, .55f);
        for (int i = 0; i < 3; i++)
        {
            float x = 170 + i * 100;
            Shape glass = Shape.Smooth([(x, 330, true), (x, 110), (x + 30, 62, true), (x + 60, 110), (x + 60, 330, true)]);
            s.Piece(glass, s.Element.Ramp[1], 1);
            s.G.Inside(glass, () =>
            {
                // Five slanting bands of glass, 56 apart, go through ramp steps 2, 3 and 4; Inside
                // trims them to the pointed window.
                for (int n = 0; n < 5; n++)
                    s.Piece([(x, 70 + n * 56), (x + 60, 98 + n * 56), (x + 60, 126 + n * 56), (x, 110 + n * 56)], s.Element.Ramp[2 + n % 3], .8f);
            });
        }
        Drapes(s, Hex("#a8305a"), 136);
        // Seven candles, 92 apart, stand alternately at 520 and 544, which suggests two rows. The
        // glow comes first so that wax and flame stay bright.
        for (int i = 0; i < 7; i++)
        {
            float x = 24 + i * 92, y = 520 + i % 2 * 24;
            s.G.Glow(x, y - 46, 60, s.Lit, .9f);
            s.Piece(Shape.Box(x - 7, y - 28, 14, 90), Hex("#fff6e0"));
            s.G.Pane([(x, y - 62), (x + 8, y - 42), (x, y - 30), (x - 8, y - 42)], Palette.Gold);
        }
        s.Floor(600, Hex("#7a4a58").Mix(s.Near, .4f));
    }

    /// <summary>
    /// Hangs a curtain of five folds on both sides; wide is about how far one side reaches in. It
    /// ends at y 620, so the caller has to draw its floor afterwards to hide the hem.
    /// </summary>
    static void Drapes(Scenery s, SKColor cloth, float wide)
    {
        foreach (int side in new[] { -1, 1 })
            for (int i = 0; i < 5; i++)
            {
                float X(float x) => side < 0 ? x : 600 - x;
                // A fold is a tenth wider than its share, so the next covers its edge and no slit
                // opens: at a width of 136 the first runs from 0 to 29.9, the second starts at
                // 27.2.
                float a = i * wide / 5, b = (i + 1.1f) * wide / 5;
                s.Piece(
                    Shape.Smooth([(X(a), 0, true), (X(b), 0, true), (X(b + 8), 300), (X(b - 14), 620, true), (X(a - 10), 620, true), (X(a + 6), 300)]),
                    (i % 3) switch { 0 => cloth.Light(.14f), 1 => cloth, _ => cloth.Deep(.3f) }, .6f);
            }
    }

    static void Archery(Scenery s)
    {
        s.Panes(300, 260, .5f);
        // Twenty paper panels in four columns and five rows. Where x + y divides by 3 a panel is
        // white; the others take the sky at .7 or at its lowest part.
        for (int x = 0; x < 4; x++)
            for (int y = 0; y < 5; y++)
                s.Piece(Shape.Box(10 + x * 148, 30 + y * 108, 136, 98), (x + y) % 3 == 0 ? SKColors.White : s.Light.Sky(.7f + .3f * ((x * 3 + y) % 2)), .9f);
        // The posts fill the gaps between panel columns; the last stands at 590 so that its 10 end
        // on the card's edge.
        foreach (float x in new[] { 0f, 148, 296, 444, 590 })
            s.Piece(Shape.Box(x, 0, 10, 590), Hex("#9a6a6a").Mix(s.Middle, .3f));
        s.Piece(Shape.Box(0, 0, 600, 26), s.Near);
        s.Rays(340, 30, 3, -300, .3f);
        s.Floor(580, Hex("#c89a8a").Mix(s.Middle, .35f));
    }

    static void Dressing(Scenery s)
    {
        s.Panes(300, 260, .5f);
        s.Piece(Shape.Cut(66, 44, 468, 520, 34), Hex("#e8a0b8"), 1);
        s.Piece(Shape.Cut(104, 82, 392, 450, 24), Hex("#d9f2ff"), 1);
        // The outline must be the same as the mirror drawn above, or the reflection would leave a
        // rim or spill over the frame.
        s.G.Inside(Shape.Cut(104, 82, 392, 450, 24), () =>
        {
            s.Panes(300, 300, .3f);
            s.G.Pane([(104, 82), (270, 82), (130, 540), (60, 540)], SKColors.White, .4f);
        });
        // Spreads 22 bulbs around the frame: the whole part of t picks the side, clockwise from
        // the upper left, and the rest tells how far along it. Bulb 5 has t .91 and sits at (476,
        // 63), bulb 6 has 1.09 and has turned the corner to (515, 107).
        for (int i = 0; i < 22; i++)
        {
            float t = i / 22f * 4;
            // The path runs halfway between the frame's outer and inner edge: 85 lies between 66
            // and 104. t stays below 4, so the last case is the left side.
            Dot p = (int)t switch
            {
                0 => (85 + (t % 1) * 430, 63),
                1 => (515, 63 + (t % 1) * 484),
                2 => (515 - (t % 1) * 430, 548),
                _ => (85, 548 - (t % 1) * 484),
            };
            s.G.Glow(p.X, p.Y, 44, Hex("#fff0b0"), .9f);
            s.Piece(Shape.Ring(p.X, p.Y, 13, 8), Hex("#fffbe6"), 1);
        }
        s.Piece(Shape.Box(0, 580, 600, 24), Hex("#f0b0a8"));
        s.G.Pane(Shape.Box(0, 604, 600, 200), s.Middle);
    }

    static void Roof(Scenery s)
    {
        s.Panes(180, 200, .7f, 560);
        foreach (var (x, y, k) in new[] { (90f, 130f, 1.1f), (480, 90, 1f), (520, 300, .8f), (60, 330, .7f) })
            Cloud(s, x, y, k);
        s.Rays(140, 0, 3, -160, .3f);
        s.Sea(540);
        s.G.Seam("M500 560L500 330", s.Near, 8);
        s.Piece([(440, 356), (540, 356), (540, 342), (566, 362), (540, 382), (540, 368), (440, 368)], Palette.Gold, 1);
        s.Piece(Shape.Box(0, 566, 600, 14), s.Near);
        // The railing's posts reach down to y 706, and the roof drawn from 690 on covers their
        // feet.
        for (int i = 0; i < 10; i++)
            s.Piece(Shape.Box(10 + i * 64, 576, 10, 130), s.Near);
        s.G.Pane(Shape.Box(0, 690, 600, 120), s.Middle);
    }

    /// <summary>
    /// Draws a cloud around (x, y) with its flat base 20 below, tinted by the scene's sky; the
    /// lower pane uses a higher part of that sky as shade. Roof and Sky share it.
    /// </summary>
    static void Cloud(Scenery s, float x, float y, float size) => s.G.At(x, y, () =>
    {
        s.Piece([(-90, 20), (-60, -14), (-30, -10), (-4, -44), (34, -34), (52, -8), (84, -4), (104, 20)], SKColors.White.Mix(s.Light.Sky(.5f), .18f), .8f);
        s.G.Pane([(-90, 20), (-30, 4), (20, 8), (60, 2), (104, 20)], s.Light.Sky(.3f), .55f);
    }, size);

    static void Ebb(Scenery s)
    {
        s.Panes(400, 230, .6f, 520);
        s.Sun(410, 190, 84);
        s.Stars(20, 300);
        s.Sea(500);
        // The gleam on the water is centred on x 410, right under the sun; they have to move
        // together.
        s.G.Pane([(330, 503), (490, 503), (560, 700), (270, 700)], s.Lit, .4f);
        // Seven strips of wet sand, 30 apart, each reaching below the card and covered in part by
        // the next. The shifting second point keeps the ripples from running parallel.
        for (int i = 0; i < 7; i++)
            s.Piece(
                Shape.Smooth([(-20, 580 + i * 30, true), (120 + i * 31 % 90, 570 + i * 30), (300, 586 + i * 30),
                    (470, 572 + i * 30), (620, 586 + i * 30, true), (620, 830, true), (-20, 830, true)]),
                s.Near.Mix(s.Light.Sky(.5f), .12f + i % 2 * .16f), .6f);
        foreach (var (x, y, k) in new[] { (40f, 560f, 1f), (130, 540, .6f), (560, 566, .9f) })
            s.G.At(x, y, () => s.Piece([(-60, 20), (-34, -40), (4, -60), (44, -24), (66, 20)], s.Near), k);
    }

    static void Classroom(Scenery s)
    {
        s.Panes(180, 220, .7f);
        // One sky runs through three windows: its part grows from .25 to .39 and .53 from left to
        // right.
        for (int i = 0; i < 3; i++)
        {
            Shape pane = Shape.Box(14 + i * 128, 60, 116, 300);
            s.Piece(pane, s.Light.Sky(.25f + i * .14f), 1);
            s.G.Inside(pane, () => s.Stars(8, 350));
            s.Piece(Shape.Box(14 + i * 128, 200, 116, 8), s.Near);
        }
        // The box repeats the first window, which keeps the sun out of the wall and the other
        // panes.
        s.G.Inside(Shape.Box(14, 60, 116, 300), () => s.Sun(72, 130, 34));
        s.Piece(Shape.Cut(420, 70, 190, 210, 8), Hex("#24506a"), .9f);
        s.G.Text("全員", 508, 150, 34, SKColors.White.Fade(.8f));
        s.G.Text("出席", 508, 204, 34, SKColors.White.Fade(.8f));
        s.Rays(30, 360, 3, 60, .22f);
        s.Floor(560, s.Near);
        // The two large desks come last, since they stand nearer and lower and may cover the small
        // ones.
        foreach (var (x, y, k) in new[] { (70f, 520f, .9f), (530, 520, .9f), (20, 600, 1.3f), (580, 600, 1.3f) })
            s.G.At(x, y, () =>
            {
                s.Piece([(-66, 0), (66, 0), (76, 16), (-76, 16)], Hex("#a87a68").Mix(s.Middle, .4f), .8f);
                s.Piece(Shape.Box(-60, 16, 8, 80), s.Near);
                s.Piece(Shape.Box(52, 16, 8, 80), s.Near);
            }, k);
    }

    static void Curtain(Scenery s)
    {
        SKColor cloth = Hex("#a01f48").Mix(s.Light.Sky(.6f), .2f);
        for (int i = 0; i < 13; i++)
        {
            int x = i * 48;
            // A fold is 52 wide at a pitch of 48, so it overlaps its neighbour by 4; four tones in
            // turn give the cloth its depth.
            s.Piece(Shape.Smooth([(x - 10, 0, true), (x + 42, 0, true), (x + 50, 320), (x + 38, 640, true), (x - 14, 640, true), (x - 4, 320)]),
                (i % 4) switch { 0 => cloth.Light(.12f), 1 => cloth, 2 => cloth.Deep(.24f), _ => cloth.Deep(.42f) }, .5f);
        }
        // The scallops hang over the top of the folds, centred on 0, 100 and so on to 600, with
        // the outer two half off the card.
        for (int i = 0; i < 7; i++)
            s.Piece(Shape.Smooth([(i * 100 - 50, 0, true), (i * 100 + 50, 0, true), (i * 100 + 38, 60), (i * 100, 84), (i * 100 - 38, 60)]),
                i % 2 == 0 ? cloth.Light(.2f) : cloth.Deep(.1f), .8f);
        s.G.Pane([(430, 0), (480, 0), (640, 800), (-20, 800)], s.Lit, .34f);
        s.G.Glow(300, 300, 330, s.Lit, .5f);
        // The folds end at y 640; the floor from 620 on hides the hem.
        s.Floor(620, s.Near);
    }

    static void Roofs(Scenery s)
    {
        s.Panes(380, 250, .7f);
        s.Sun(390, 240, 128);
        s.Stars(40, 500);
        foreach (var (x, y, w) in new[] { (-40f, 470f, 250f), (420, 440, 260) })
        {
            s.Piece([(x, y), (x + w / 2, y - 90), (x + w, y)], s.Middle);
            s.Piece(Shape.Box(x + 20, y, w - 40, 200), s.Near);
            s.G.Pane(Shape.Box(x + w / 2 - 20, y + 30, 40, 46), Hex("#ffd98a"));
        }
        s.Piece([(-20, 640), (60, 560), (540, 560), (620, 640), (620, 800), (-20, 800)], s.Near);
        for (int row = 0; row < 5; row++)
            for (int i = 0; i < 12; i++)
            {
                // Odd rows move by half a tile, 27 of 54. Rows are 40 apart and a tile is 44 high,
                // so each row covers the tips of the one above, as long as they are drawn from the
                // top down.
                int x = i * 54 + row % 2 * 27, y = 566 + row * 40;
                s.Piece(Shape.Smooth([(x - 20, y, true), (x + 34, y, true), (x + 28, y + 36), (x + 7, y + 44), (x - 14, y + 36)]),
                    (i + row) % 3 == 0 ? s.Middle.Light(.12f) : s.Middle.Deep(.1f), .5f);
            }
    }

    static void Sky(Scenery s)
    {
        s.Panes(300, 320, .65f, 640);
        foreach (var (x, y, k) in new[] { (110f, 140f, 1.2f), (500, 110, .9f), (90, 470, .9f), (520, 430, 1.2f) })
            Cloud(s, x, y, k);
        // The sea comes after the clouds and closes the picture at the horizon.
        s.Sea(600);
    }

    static void Window(Scenery s)
    {
        s.Panes(300, 280, .4f);
        Shape glass = Shape.Cut(90, 50, 420, 480, 26);
        s.Piece(glass, s.Light.Sky(.5f), 1);
        // Inside the glass a second view is built with its own sun and a sea at 420; the cut keeps
        // that water out of the room.
        s.G.Inside(glass, () =>
        {
            s.Panes(220, 220, .8f);
            s.Sun(210, 210, 54);
            s.Sea(420);
        });
        s.Piece(Shape.Box(292, 50, 16, 480), s.Near);
        s.Piece(Shape.Box(90, 270, 420, 16), s.Near);
        // The frame covers the ends of the two bars, so it comes after them; the thin white line
        // then runs along its middle.
        s.G.Seam(glass, s.Near, 14);
        s.G.Seam(glass, SKColors.White, 1.6f);
        s.Rays(120, 530, 3, 30, .25f);
        s.Floor(590, s.Middle.Mix(Hex("#b98a6a"), .4f));
    }
}
