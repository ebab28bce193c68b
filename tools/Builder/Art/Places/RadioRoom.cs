/*
 * Paints a broadcasting room in three layers, a backdrop, a desk and a microphone, and as a
 * battlefield that uses the same backdrop. Layers and Arena only hand out closures; the painting
 * happens when a caller such as PlaceMaker runs them on a canvas. Room carries most of the picture
 * and calls Outside for the view in the window, so a subclass can change that view, and through
 * IsLive the sign and the microphone's lamp, without touching the rest. Later panes cover earlier
 * ones, so the order of calls inside each method is part of the picture.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>放送室: an old microphone, a small red lamp, walls that swallow sound, and a window cut like a wave.</summary>
public class RadioRoom : Place
{
    /// <summary>
    /// A subclass needs an Id of its own: PlaceMaker.All takes in each class under Place that is
    /// not abstract, and two equal Ids would make the dictionary ByName throw.
    /// </summary>
    public override string Id => "area_radio";

    /// <summary>
    /// PlaceMaker walks this once to count the result files and again to paint them, so the number
    /// of layers must come out the same on both walks.
    /// </summary>
    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g => Room(g, hour));
        yield return new(.45f, g => Desk(g, hour));
        yield return new(.85f, g =>
        {
            // The foot reaches 14 below the given point, to 450, and so stands on the desk top,
            // which ends at 456.
            Microphone(g, hour.ByFire, 800, 436);
            Motes(g, hour, 12, 14, 300, 80, 760, 360);
        });
    }

    /// <summary>
    /// The desk is left out and the microphone becomes a thing on the floor. It is drawn at -14
    /// because its foot reaches 14 below its own zero, which brings the foot to 0.
    /// </summary>
    public override Arena Arena(Hour hour) => new(420, g => Room(g, hour), floor => floor.Tiles(["#b4a8ec", "#9a90dc"], 1.2f, .5f))
    {
        Things =
        [
            new(540, 330, 280, g => g.At(0, 0, () => Microphone(g, hour.ByFire, 0, -14), .84f)),
            new(88, 180, 90, g => Records(g, hour), IsNear: true),
        ],
    };

    /// <summary>On air: the sign and the microphone's lamp burn.</summary>
    protected virtual bool IsLive => true;

    /// <summary>What lies behind the window.</summary>
    protected virtual void Outside(SKCanvas g, Hour hour, Dot[] window)
    {
        // The horizon at 244 lies above the window's lower edge, which swings around 284, so View
        // takes its branch with the sea and a strip of water shows.
        View(g, hour, window, (560, 140), 37, 244);
        // View clips only its own painting, so the academy needs the clip again. It stands on the
        // same 244 as the horizon; move both together.
        g.Inside(window, () => new Academy(hour).Draw(g, 810, 244, .42f, mirror: false));
    }

    void Room(SKCanvas g, Hour hour)
    {
        g.Pane(Whole, hour.RoomAt("#8f88d0", .6f));
        // Every tile is a low pyramid.
        const float Size = 58;
        // 21 tiles of 58 make 1218, enough for the full width of 1200; nine rows end at 490,
        // behind the front of the desk.
        for (int row = 0; row < 9; row++)
            for (int i = 0; i < 21; i++)
            {
                float x = Left + i * Size, y = Top + row * Size;
                // The first test picks one tile in seven, three columns farther on with each row:
                // 0, 7, 14 in row 0, then 3, 10, 17. The others alternate like a chessboard.
                string colour = (i * 3 + row * 5) % 7 == 0 ? "#b8a8f0" : (i + row) % 2 == 0 ? "#9a90dc" : "#8a84d0";
                Dot a = (x, y), b = (x + Size, y), c = (x + Size, y + Size), d = (x, y + Size), m = (x + Size * .5f, y + Size * .5f);
                // The four faces meet in the middle m. Their values fall from 1 above and .82 at
                // the left to .42 at the right and .2 below, as if light came from the upper left.
                g.Pane([a, b, m], hour.RoomAt(colour, 1));
                g.Pane([d, a, m], hour.RoomAt(colour, .82f));
                g.Pane([b, c, m], hour.RoomAt(colour, .42f));
                g.Pane([c, d, m], hour.RoomAt(colour, .2f));
                g.Seam([a, b, c, d], White, .8f, .22f);
            }
        // The window: its lower edge is a voice.
        var wave = new List<Dot> { (330, 86), (346, 70), (914, 70), (930, 86) };
        // Runs from right to left to carry on the outline begun above. The second sine is 0 at
        // both ends, so the corners stay at 284; at i = 12 the point is (690, 307).
        for (int i = 0; i <= 30; i++)
            wave.Add((930 - i * 20, 284 + MathF.Sin(i * .62f) * 26 * MathF.Sin(i / 30f * MathF.PI)));
        Dot[] window = [.. wave];
        Outside(g, hour, window);
        // Both glints overshoot the cut corners or the wave, so they are clipped to the pane.
        g.Inside(window, () =>
        {
            g.Pane([(330, 70), (520, 70), (330, 260)], White, .15f);
            g.Pane([(640, 70), (700, 70), (500, 330), (440, 330)], White, .12f);
        });
        // The frame is one outline drawn three times, 17, 11 and 1.8 wide. The widest must come
        // first or it would hide the others.
        g.Seam(window, hour.RoomDim("#4a3f8c"), 17);
        g.Seam(window, hour.Room("#d8ccff"), 11);
        g.Seam(window, White, 1.8f, .9f);
        // 放送中
        g.Pane(Shape.Cut(980, 84, 132, 52, 9), hour.RoomDim("#4a3f8c"));
        // Three states: dark when off air, strong red when live with the lamps lit, paler red when
        // live by day.
        g.Pane(Shape.Cut(985, 89, 122, 42, 7), !IsLive ? Tone.Hex("#3a2f5c") : hour.Lamps > 0 ? Tone.Hex("#f2405c") : Tone.Hex("#e06a80"));
        g.Pane([(985, 89), (1050, 89), (1020, 131), (985, 131)], White, IsLive ? .2f : .08f);
        // The glow comes before the lettering, so that it does not wash over the words.
        if (IsLive)
            g.Glow(1046, 110, 120, Tone.Hex("#ff5a70"), .55f);
        g.Text("放送中", 1046, 120, 28, IsLive ? White : Tone.Hex("#7a70a8"), outline: IsLive ? Tone.Hex("#8a1838") : Tone.Hex("#241c44"), width: 5);
        // Eight o'clock, as always.
        g.Pane(Shape.Ring(1046, 232, 50, 12), hour.RoomDim("#4a3f8c"));
        g.Pane(Shape.Ring(1046, 232, 44, 12), hour.Room("#fffdf4"));
        g.Pane([(1046, 232), (1090, 232), (1068, 270), (1046, 276)], hour.RoomDim("#e6e0f8"), .6f);
        for (int i = 0; i < 12; i++)
        {
            // One mark each 30 degrees, with the larger ones at each third, the quarters of the
            // dial.
            var at = Dot.Round(1046, 232, 36, i * 30);
            g.Pane(Shape.Ring(at.X, at.Y, i % 3 == 0 ? 3.6f : 2, 4), hour.RoomDim("#5a4c98"));
        }
        // The hour hand points to 240 degrees, 8 times 30; the longer, thinner minute hand stands
        // straight up.
        g.Seam([(1046, 232), Dot.Round(1046, 232, 22, 240)], hour.RoomDim("#2a2566"), 6);
        g.Seam([(1046, 232), (1046, 200)], hour.RoomDim("#2a2566"), 4);
        // Records, thousands of mornings.
        g.Pane(Shape.Box(Left, 200, 300, 220), hour.RoomDim("#5a4688"));
        string[] sleeves = ["#ff9ab4", "#8fe0f0", "#ffd98a", "#f7efe0", "#9cf0c4", "#b49cff", "#ffb07a"];
        for (int row = 0; row < 2; row++)
        {
            for (int i = 0; i < 26; i++)
            {
                float x = Left + 6 + i * 11, y = 212 + row * 106;
                // The whole division i / 5 shifts the order after each five records, so the
                // colours do not simply repeat every seven.
                string colour = sleeves[(i * 3 + row * 2 + i / 5) % 7];
                // What is taken off the top is also taken off the height, so each record stands on
                // the board: for i = 2 the top drops by 4 and the height is 86, which ends at y +
                // 90.
                g.Pane(Shape.Box(x, y + i * 7 % 5, 9.4f, 90 - i * 7 % 5), hour.RoomAt(colour, .9f - i * .014f));
                g.Pane(Shape.Box(x + 2.6f, y + 20, 4, 14), White, .6f);
            }
            g.Pane(Shape.Box(Left, 302 + row * 106, 304, 10), hour.Room("#d8a47c"));
            g.Pane(Shape.Box(Left, 302 + row * 106, 304, 2), White, .8f);
        }
    }

    /// <summary>Tomorrow's songs, still on the floor.</summary>
    static void Records(SKCanvas g, Hour hour)
    {
        g.Pane([(-66, -46), (58, -46), (70, -34), (-74, -34)], hour.RoomDim("#5a4688"));
        string[] sleeves = ["#8fe0f0", "#ffd98a", "#ff9ab4", "#9cf0c4", "#b49cff"];
        for (int i = 0; i < 5; i++)
        {
            float x = -62 + i * 24;
            // Odd sleeves stand 5 higher. Their lower ends reach down to -20, behind the crate's
            // front, which is painted afterwards from -34.
            g.Pane([(x, -54 - i % 2 * 5), (x + 20, -57 - i % 2 * 5), (x + 24, -20), (x + 2, -20)], hour.Room(sleeves[i]));
            g.Pane([(x + 14, -56 - i % 2 * 5), (x + 20, -57 - i % 2 * 5), (x + 24, -20), (x + 16, -20)], hour.RoomDim(sleeves[i]), .5f);
        }
        g.Pane(Shape.Box(-74, -34, 144, 36), hour.RoomAt("#d8a47c", .8f));
        g.Pane([(10, -34), (70, -34), (70, 2), (-10, 2)], hour.RoomDim("#a8765c"), .5f);
        g.Pane(Shape.Cut(-20, -24, 40, 11, 5), hour.RoomDim("#5a4688"));
        g.Pane(Shape.Box(-74, -34, 144, 2), White, .7f);
    }

    static void Desk(SKCanvas g, Hour hour)
    {
        g.Pane([(250, 402), (Right, 402), (Right, 456), (170, 456)], hour.Room("#f2c8a0"));
        g.Pane([(820, 402), (Right, 402), (Right, 456), (760, 456)], hour.RoomAt("#dca886", .6f));
        g.Pane([(170, 456), (Right, 456), (Right, 484), (176, 484)], hour.RoomDim("#a8765c"));
        g.Seam([(170, 456), (Right, 456)], White, 2, .8f);
        g.Pane([(190, 484), (Right, 484), (Right, Bottom), (210, Bottom)], hour.RoomAt("#9a78c8", .6f));
        // Each board is 116 wide at a step of 130, so the pane beneath shows through as a joint of
        // 14.
        for (int i = 0; i < 8; i++)
            g.Pane([(200 + i * 130, 500), (316 + i * 130, 500), (316 + i * 130, Bottom), (206 + i * 130, Bottom)],
                hour.RoomAt(i % 2 == 0 ? "#b492e0" : "#a886d8", .7f));
        // Only the strip left of the desk is floor; the desk's front hides the rest.
        Glasswork.Floor(g, [(Left, 456), (184, 456), (206, Bottom), (Left, Bottom)], (568, 300), hour.RoomAt("#b4a8ec", .8f),
            hour.RoomAt("#8078cc", .6f), 6);
        // The mixing desk.
        Dot[] panel = [(392, 388), (690, 388), (716, 440), (366, 440)];
        g.Pane(panel, hour.Room("#5a6ab8"));
        g.Pane([(560, 388), (690, 388), (716, 440), (540, 440)], hour.RoomDim("#4a58a8"));
        g.Seam(panel, White, 1.8f, .9f);
        string[] lights = ["#3ecf9e", "#ffd35e", "#ff6f7d", "#8fe9f5"];
        for (int i = 0; i < 9; i++)
        {
            // The remainder scatters the sliders between 0 and 22, which puts the knobs from 402
            // to about 420, inside slots that run from 400 to 434.
            float x = 408 + i * 32, shift = i * 11 % 24;
            // The slots fan out with the panel, which widens towards the eye: the middle one, i =
            // 4, is upright, the outer ones lean by 3.2.
            g.Pane([(x, 400), (x + 5, 400), (x + 3 + (i - 4) * .8f, 434), (x - 2 + (i - 4) * .8f, 434)], hour.RoomDim("#1f2560"));
            g.Pane(Shape.Cut(x - 6, 402 + shift * .8f, 16, 9, 2), hour.Room("#ffffff"));
            // These colours do not go through the hour, so the small lamps burn alike by day and
            // night.
            g.Pane(Shape.Ring(x + 2, 394, 2.6f, 6), lights[i % 4]);
        }
        // Headphones, a cup, and the notebook of small wonders.
        g.Seam(Shape.Smooth([(960, 436, true), (956, 396), (1000, 380), (1044, 396), (1040, 436, true)], false), hour.RoomDim("#3a3f8c"),
            9);
        g.Seam(Shape.Smooth([(960, 434, true), (957, 396), (1000, 381), (1043, 396), (1040, 434, true)], false), hour.Room("#b49cff"), 5);
        g.Pane(Shape.Cut(946, 420, 24, 34, 7), hour.Room("#8d7bf0"));
        g.Pane(Shape.Cut(1030, 420, 24, 34, 7), hour.RoomDim("#8d7bf0"));
        g.Pane([(268, 430), (340, 416), (352, 444), (276, 452)], hour.Room("#fffdf4"));
        g.Pane([(306, 423), (340, 416), (352, 444), (314, 448)], hour.RoomDim("#eae2ff"), .7f);
        for (int i = 0; i < 3; i++)
            g.Seam([(276, 434 + i * 5), (302, 429 + i * 5)], hour.RoomDim("#7f8fd0"), 1.4f);
    }

    /// <summary>
    /// Painted around its own zero, with y growing downwards, so that the layer and the battlefield
    /// can place it freely. It is not static because it reads IsLive.
    /// </summary>
    void Microphone(SKCanvas g, Hour hour, float x, float y) => g.At(x, y, () =>
    {
        var (metal, dim) = (hour.Room("#f2e9ff"), hour.RoomDim("#a89cd8"));
        var gold = hour.Room("#ffd27a");
        g.Glow(0, -196, 190, Tone.Hex("#cfe4ff"), .5f);
        g.Pane([(-74, 14), (-46, -14), (46, -14), (74, 14)], dim);
        g.Pane([(-74, 14), (-46, -14), (0, -14), (-6, 14)], metal);
        g.Pane([(-9, -14), (-7, -118), (0, -118), (0, -14)], metal);
        g.Pane([(0, -14), (0, -118), (7, -118), (9, -14)], dim);
        g.Seam(Shape.Smooth([(-72, -188, true), (-62, -122), (0, -112), (62, -122), (72, -188, true)], false), hour.RoomDim("#b8843f"), 11);
        g.Seam(Shape.Smooth([(-72, -188, true), (-62, -122), (0, -112), (62, -122), (72, -188, true)], false), gold, 6);
        Dot[] head = [(-34, -282), (34, -282), (62, -244), (62, -160), (34, -124), (-34, -124), (-62, -160), (-62, -244)];
        g.Pane(head, dim);
        // The bars are plain upright strips taller than the head; the clip gives them its cut
        // corners and trims the last one, which ends at 64 where the head ends at 62.
        g.Inside(head, () =>
        {
            for (int i = 0; i < 7; i++)
            {
                float left = -62 + i * 18;
                g.Pane([(left, -290), (left + 11, -290), (left + 11, -118), (left, -118)], i < 3 ? metal : hour.RoomAt("#d5c8f5", .7f));
                g.Pane([(left + 11, -290), (left + 18, -290), (left + 18, -118), (left + 11, -118)], hour.RoomDim("#4a3f8c"));
            }
            g.Pane([(-62, -290), (-6, -290), (-40, -118), (-62, -118)], White, .28f);
            g.Pane(Shape.Box(-64, -214, 128, 24), gold);
            g.Pane(Shape.Box(0, -214, 64, 24), hour.RoomDim("#c08a4c"), .6f);
        });
        g.Text("天鏡", 0, -195, 19, hour.RoomDim("#5a3a4c"));
        g.Seam(head, White, 2.6f, .95f);
        g.Pane(Shape.Ring(0, -2, 7, 8), IsLive ? "#ff5a70" : "#4a3f70");
        if (IsLive)
            g.Glow(0, -2, 34, Tone.Hex("#ff5a70"), .8f);
        // These two knobs lie over the ends of the yoke at 72 left and right and join it to the
        // head.
        g.Pane([(-78, -196), (-62, -204), (-62, -180), (-78, -184)], gold);
        g.Pane([(78, -196), (62, -204), (62, -180), (78, -184)], gold);
    });
}
