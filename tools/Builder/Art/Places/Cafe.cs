/*
 * Paints a small eating house as layers from the back wall to the table, and arranges the same
 * pieces again as a battlefield. Layers switches to the firelit hour and hands out drawing actions
 * in back-to-front order; Arena takes the first two as its background and sets the table up as a
 * separate thing on its own floor. The static helpers keep no state and work in the coordinates of
 * the whole picture, except for the small pieces that are drawn around their foot and put in place
 * with At.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>食堂「湯気屋」: a long table, steam, rain on the window and yellow bulbs.</summary>
public sealed class Cafe : Place
{
    public override string Id => "area_cafe";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        // Has to come before the first yield: the actions capture this variable and run later,
        // when somebody draws the layer.
        hour = hour.ByFire;
        yield return new(0, g => Room(g, hour));
        yield return new(.3f, g =>
        {
            Doorway(g, hour);
            foreach (var (x, y, scale) in new[] { (404f, 66f, .8f), (620f, 92f, .95f), (836f, 66f, .8f) })
                Bulb(g, hour, x, y, scale);
        });
        yield return new(.7f, g => Table(g, hour));
    }

    /// <summary>
    /// The floor begins at y 456 and 262 units above it are seen, so the background shows from y
    /// 194 down. The bulbs at y 66 and 92 hang above that.
    /// </summary>
    public override Arena Arena(Hour hour) => new(456, g =>
    {
        // Depends on the order of the yields: the first two are the room and the doorway with the
        // bulbs. The table comes third and is left out, because its legs run on past y 456 and
        // would be cut at the foot. Layers turns the hour to firelight itself, so the plain one is
        // passed.
        foreach (var layer in Layers(hour).Take(2))
            layer.Draw(g);
    }, floor => floor.Boards(["#d89a70", "#cc8e66", "#e0a67c"], .6f, 2.2f))
    {
        // The inner At moves the middle of the table, x (250 + 1290) / 2 = 770, and the foot of
        // its legs to the origin; the outer one then shrinks it around that point. 1040 units
        // become about 437, inside the width of 460. These calls go past Layers, so they must ask
        // for ByFire themselves.
        Things =
        [
            new(560, 460, 190, g => g.At(0, 0, () => g.At(-770, -Bottom, () => Table(g, hour.ByFire)), .42f)),
            new(92, 170, 80, g => Cups(g, hour.ByFire), IsNear: true),
        ],
    };

    static void Room(SKCanvas g, Hour hour)
    {
        Glasswork.Panes(g, Shape.Box(Left, Top, Width + 2 * Over, 480), hour.Room("#fff8ea"), hour.RoomAt("#ffe2bc", .9f), 12, 190, .06f,
            .4f);
        // Wainscot below, shelves of cups left: every cup has its lid, nearly.
        g.Pane(Shape.Box(Left, 336, Width + 2 * Over, 120), hour.RoomAt("#c98a64", .7f));
        // Boards are 46 wide on a step of 48; the 2 units between them let the darker pane behind
        // show as a groove.
        for (int i = 0; i < 26; i++)
        {
            g.Pane(Shape.Box(Left + i * 48, 336, 46, 120), hour.RoomAt(i % 3 == 0 ? "#d89a70" : "#cc8e66", .85f));
            g.Pane([(Left + i * 48 + 46, 336), (Left + i * 48 + 46, 456), (Left + i * 48 + 18, 456)], hour.RoomDim("#b87c5c"), .4f);
        }
        g.Pane(Shape.Box(Left, 330, Width + 2 * Over, 10), hour.Room("#ffe2b8"));
        for (int row = 0; row < 3; row++)
        {
            // The odd row is shifted by 14. Colours go two steps at a time through a list of five,
            // so a row shows all five: 0, 2, 4, 1, 3 in the first. The lid test leaves out the
            // fourth cup of the first row and the second cup of the next.
            float y = 118 + row * 74;
            for (int i = 0; i < 5; i++)
                Cup(g, hour, 26 + i * 52 + row % 2 * 14, y, new[] { "#ffffff", "#8fd6d0", "#ffb8a8", "#b4c8f5",
                    "#ffd98a" }[(i * 2 + row) % 5], (i + row * 2) % 7 != 3);
            g.Pane(Shape.Box(Left, y, 326, 9), hour.Room("#c98a64"));
            g.Pane(Shape.Box(Left, y, 326, 2), White, .7f);
            g.Pane([(250, y + 9), (262, y + 9), (250, y + 26)], hour.RoomDim("#a06a50"));
        }
        // The wide window and the rain.
        Dot[] window = [(360, 112), (376, 96), (816, 96), (832, 112), (832, 306), (360, 306)];
        // Only a value of exactly 1 moves the light to y -300, far above the window; with lamps at
        // .5 it would stay at y 150.
        View(g, hour, window, (640, hour.Lamps == 1 ? -300 : 150), 33, 258); // no moon shines on a rainy night
        g.Inside(window, () =>
        {
            // The fixed seed gives the same rain at every drawing. Each drop takes three numbers
            // and every fourth drop one more for its trail, so another call in the loop would move
            // all the drops after it.
            var chance = new Random(8);
            for (int i = 0; i < 70; i++)
            {
                // x can reach almost 840 while the glass ends at 832, and drops have a size of
                // their own; the clip of Inside keeps them off the frame.
                float x = 360 + chance.NextSingle() * 480, y = 96 + chance.NextSingle() * 210, size = 1.6f + chance.NextSingle() * 3.4f;
                g.Pane([(x, y - size * 2), (x + size, y), (x + size * .6f, y + size), (x - size * .6f, y + size), (x - size, y)], White,
                    .62f);
                if (i % 4 == 0)
                    g.Pane([(x - size * .3f, y - 30 - chance.NextSingle() * 40), (x + size * .3f, y - size), (x - size * .3f, y - size)],
                        White, .4f);
            }
            g.Pane([(360, 96), (500, 96), (360, 250)], White, .16f);
            g.Pane([(620, 96), (700, 96), (520, 306), (440, 306)], White, .12f);
        });
        // The bars divide the 472 units of glass into thirds.
        foreach (float x in new[] { 518f, 674 })
            g.Seam([(x, 96), (x, 306)], hour.Room("#d89a70"), 7);
        // One outline, three strokes from wide to narrow: the dark edge, the wood and the gleam.
        // In another order the wide stroke would bury the others.
        g.Seam(window, hour.RoomDim("#9a6250"), 15);
        g.Seam(window, hour.Room("#e8b488"), 10);
        g.Seam(window, White, 1.6f, .8f);
        g.Pane([(340, 306), (852, 306), (862, 322), (330, 322)], hour.Room("#f2c89c"));
        // Today's dishes.
        string[] menu = ["定食", "うどん", "お茶"];
        // Text is set one character at a time, 20 units apart, to run downwards. On the second
        // strip three characters stand at y 175, 195 and 215 and the paper ends at 222, so a dish
        // has room for three.
        for (int i = 0; i < 3; i++)
        {
            g.Pane(Shape.Box(282, 74 + i * 78, 30, 70), hour.Room(i % 2 == 0 ? "#fffaf0" : "#fff0c8"));
            for (int j = 0; j < menu[i].Length; j++)
                g.Text(menu[i][j].ToString(), 297, 97 + i * 78 + j * 20, 18, hour.RoomDim("#c04858"));
        }
        // Starts 4 units above the foot of the wainscot, which ends at 456, and so hides the
        // joint.
        Glasswork.Floor(g, Shape.Box(Left, 452, Width + 2 * Over, 220), (640, 280), hour.RoomAt("#c8a4cc", .85f),
            hour.RoomAt("#8a70b4", .6f), 4);
    }

    /// <summary>
    /// x and y are the middle of the foot. The cup rises 32 units, with a lid 43, which the
    /// shelves, the tray and the table rely on when they place it.
    /// </summary>
    static void Cup(SKCanvas g, Hour hour, float x, float y, string colour, bool lid)
    {
        g.Pane([(x - 15, y - 32), (x + 15, y - 32), (x + 11, y), (x - 11, y)], hour.Room(colour));
        g.Pane([(x + 3, y - 32), (x + 15, y - 32), (x + 11, y), (x + 4, y)], hour.RoomDim(colour), .6f);
        if (lid)
        {
            g.Pane([(x - 17, y - 32), (x - 9, y - 39), (x + 9, y - 39), (x + 17, y - 32)], hour.Room("#fff3dc"));
            g.Pane(Shape.Box(x - 3, y - 43, 6, 4), hour.Room("#d89a70"));
        }
    }

    /// <summary>Three that somebody has left on a tray.</summary>
    static void Cups(SKCanvas g, Hour hour)
    {
        g.Pane([(-66, -12), (60, -12), (74, 2), (-78, 2)], hour.Room("#c98a64"));
        g.Pane([(-78, 2), (74, 2), (70, 8), (-74, 8)], hour.RoomDim("#8a5a4c"));
        g.Seam([(-78, 2), (74, 2)], White, 1.6f, .8f);
        // At scales the cup but not its own position, so x is stretched by hand to -31.2, 23.4 and
        // -5.2. The last cup stands lowest and is drawn over the other two.
        foreach (var (x, y, colour, lid) in new[] { (-24f, -8f, "#8fd6d0", true), (18, -7, "#ffb8a8", false), (-4, -1, "#ffffff", true) })
            g.At(x * 1.3f, y, () => Cup(g, hour, 0, 0, colour, lid), 1.25f);
    }

    static void Doorway(SKCanvas g, Hour hour)
    {
        g.Pane(Shape.Box(908, 88, 220, 372), hour.RoomDim("#7a4c5c"));
        // The light, the stove and its steam come before the curtain, which hangs over them. Their
        // colours are given directly, without the hour's tint.
        g.Pane(Shape.Box(922, 84, 192, 376), Fill.Down(84, 460, Tone.Hex("#ffcf8a"), Tone.Hex("#d97a5c")));
        g.Glow(1018, 300, 150, Tone.Hex("#ffe9b4"), .9f);
        // A stove with a kettle in the light behind the curtain.
        g.Pane([(960, 400), (1076, 400), (1084, 460), (952, 460)], "#8c4a5c");
        g.Pane([(986, 366), (1050, 366), (1060, 400), (976, 400)], "#b85c5c");
        Steam(g, 1018, 362, 110);
        string[] cloth = ["#ffffff", "#f2f6ff", "#ffffff", "#eaf0ff"];
        for (int i = 0; i < 4; i++)
        {
            // The sway moves the hem and leaves the top in line. Cloths are 52 wide on a step of
            // 53.
            float x = 912 + i * 53, sway = i % 2 == 0 ? 5 : -4;
            g.Pane([(x, 92), (x + 52, 92), (x + 50 + sway, 214), (x + 3 + sway, 214)], hour.Room(cloth[i]));
            g.Pane([(x + 40, 92), (x + 52, 92), (x + 50 + sway, 214), (x + 30 + sway, 214)], hour.RoomDim("#d5def5"), .3f);
            g.Seam([(x + 3 + sway, 214), (x + 50 + sway, 214)], White, 1.4f, .8f);
        }
        string name = "湯気屋";
        // The characters stand at 965, 1018 and 1071, just where one cloth meets the next.
        for (int i = 0; i < 3; i++)
            g.Text(name[i].ToString(), 965 + i * 53, 170, 42, hour.Room("#3f78c8"));
        // Reaches down to y 94, over the upper edge of the cloths at 92, so they seem to hang from
        // it.
        g.Pane(Shape.Box(896, 84, 244, 10), hour.Room("#e8b488"));
        g.Pane(Shape.Box(896, 84, 244, 2), White, .8f);
        g.Seam([(908, 94), (908, 460)], hour.Room("#d89a70"), 9);
        g.Seam([(1128, 94), (1128, 460)], hour.Room("#d89a70"), 9);
    }

    static void Bulb(SKCanvas g, Hour hour, float x, float y, float scale)
    {
        Shine(g, hour, x, y, 170 * scale, .45f);
        // Ends 2 scaled units below the top of the socket, which is drawn afterwards and hides the
        // end of the cord.
        g.Seam([(x, Top), (x, y - 26 * scale)], hour.RoomDim("#7a4c5c"), 2.4f);
        g.At(x, y, () =>
        {
            g.Pane([(-7, -28), (7, -28), (9, -14), (-9, -14)], hour.RoomDim("#a06a50"));
            g.Pane([(-9, -14), (9, -14), (18, 6), (10, 22), (-10, 22), (-18, 6)], "#ffe9a4");
            g.Pane([(0, -14), (9, -14), (18, 6), (10, 22), (0, 22)], "#ffc95c");
            g.Pane([(-6, 0), (0, -8), (6, 0), (0, 12)], White);
            g.Seam([(-9, -14), (9, -14), (18, 6), (10, 22), (-10, 22), (-18, 6)], White, 1.4f, .9f);
        }, scale);
    }

    static void Table(SKCanvas g, Hour hour)
    {
        g.Pane([(330, 432), (1220, 432), (1290, 494), (250, 494)], hour.Room("#f2c08c"));
        // The stripes and the shade run past the slanted ends of the table top and need the clip.
        // Stripes are 110 apart at the back and 124 in front, which makes the top seem to come
        // nearer.
        g.Inside([(330, 432), (1220, 432), (1290, 494), (250, 494)], () =>
        {
            for (int i = 0; i < 9; i++)
                g.Pane([(330 + i * 110, 432), (384 + i * 110, 432), (340 + i * 124, 494), (270 + i * 124, 494)], hour.Room("#ffd8aa"), .6f);
            g.Pane([(840, 432), (1300, 432), (1300, 494), (700, 494)], hour.RoomDim("#d89a70"), .35f);
        });
        g.Pane([(250, 494), (1290, 494), (1290, 518), (252, 518)], hour.RoomDim("#a8705c"));
        g.Seam([(250, 494), (1290, 494)], White, 2, .8f);
        // The legs run down to Bottom, the line that Arena puts on its floor; let them end
        // elsewhere and the table there floats or sinks.
        foreach (float x in new[] { 300f, 700, 1080 })
            g.Pane([(x, 518), (x + 40, 518), (x + 32, Bottom), (x + 8, Bottom)], hour.RoomAt("#b07860", .6f));
        // Pot, cups, a bowl of rice higher than it should be.
        Steam(g, 640, 424, 120);
        g.Pane([(590, 424), (600, 398), (680, 398), (690, 424), (668, 452), (612, 452)], hour.Room("#5f9fd0"));
        g.Pane([(644, 398), (680, 398), (690, 424), (668, 452), (640, 452)], hour.RoomDim("#4f8fc4"));
        g.Pane([(688, 418), (716, 398), (720, 404), (690, 434)], hour.RoomDim("#4f8fc4"));
        g.Pane([(606, 398), (626, 386), (654, 386), (674, 398)], hour.Room("#8fc4ea"));
        g.Pane(Shape.Ring(640, 381, 6), hour.Room("#ffe2b8"));
        g.Seam(Shape.Smooth([(592, 418), (566, 408), (572, 436), (604, 440)], false), hour.Room("#5f9fd0"), 6);
        foreach (var (x, y, colour) in new[] { (772f, 458f, "#ffffff"), (830f, 470f, "#ffb8a8"), (520f, 464f, "#8fd6d0") })
        {
            Steam(g, x, y - 32, 56, .6f);
            Cup(g, hour, x, y, colour, false);
            // Covers the rim from side to side, since Cup without a lid draws no opening.
            g.Pane([(x - 15, y - 32), (x - 8, y - 35), (x + 8, y - 35), (x + 15, y - 32), (x + 8, y - 29), (x - 8, y - 29)], "#e0a04c");
        }
        g.Pane([(930, 438), (1010, 438), (992, 474), (948, 474)], hour.Room("#e0566c"));
        g.Pane([(976, 438), (1010, 438), (992, 474), (974, 474)], hour.RoomDim("#b83a58"));
        g.Pane([(934, 438), (942, 404), (958, 388), (974, 384), (990, 396), (1000, 410), (1006, 438)], hour.Room("#ffffff"));
        g.Pane([(974, 384), (990, 396), (1000, 410), (1006, 438), (972, 438)], hour.RoomDim("#e6ecfc"), .7f);
        g.Pane(Shape.Ring(966, 398, 7, 8), hour.Room("#f2405c"));
        Steam(g, 968, 384, 70, .55f);
    }
}
