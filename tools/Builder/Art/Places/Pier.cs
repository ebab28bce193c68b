/*
 * Paints a pier in four layers: sky and sea with islands, the ferry and gulls, the deck, then the
 * lamp with a mooring post and rope. The arena draws the first two layers again, lines its edge
 * with small posts, and sets the lamp and a roped post on the floor. Ferry, Post and Lamp are
 * drawn around a local origin and placed through g.At, which is how they serve both views; Deck
 * uses fixed picture coordinates.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>桟橋: where the ferry lands and the homecoming light burns in its bronze lamp.</summary>
public sealed class Pier : Place
{
    /// <summary>
    /// Sea level for this place. The islands stand on it, so they move along with the horizon.
    /// </summary>
    const float Horizon = 366;

    public override string Id => "area_pier";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g => SkyAndSea(g, hour, Horizon, (668, 214), 31, 44, () =>
        {
            Glasswork.Cloud(g, 30, 300, 250, hour["#ffffff"], hour.Sky[3], 3, .9f);
            Glasswork.Cloud(g, 800, 262, 330, hour["#ffffff"], hour.Sky[4], 6, .9f);
            Glasswork.Cloud(g, 420, 338, 180, hour["#ffffff"], hour.Sky[3], 11, .8f);
            Island(g, hour);
        }));
        // Arena keeps only the first two layers, so this one has to stay second and anything meant
        // for the arena's background must come before the deck.
        yield return new(.2f, g =>
        {
            Ferry(g, hour, 500, 384);
            foreach (var (x, y, size) in new[] { (606f, 112f, 22f), (548f, 150f, 15f), (760f, 96f, 13f), (182f, 120f, 17f),
                (1052f, 150f, 18f) })
                Gull(g, hour, x, y, size);
        });
        yield return new(.5f, g => Deck(g, hour));
        yield return new(.8f, g =>
        {
            Lamp(g, hour, 936, 556);
            Post(g, hour, 74, 600, 1.25f);
            Rope(g, hour, 74);
        });
    }

    public override Arena Arena(Hour hour) => new(404, g =>
    {
        foreach (var layer in Layers(hour).Take(2))
            layer.Draw(g);
        // Small posts every 164 along the floor line. At .42 they rise about 42 above it and reach
        // 25 below.
        for (float x = Left + 20; x < Right; x += 164)
            Post(g, hour, x, 404, .42f);
    }, floor => floor.Planks(["#efc494", "#e0ae7e", "#e9bb8b", "#d8a272"]))
    {
        // The offsets set the feet on the ground: the lamp's base ends at 20, so it is drawn at
        // -20, and the post ends at 60 * .8 = 48, so -50 leaves it 2 above. The rope is tied at
        // -88 to meet the band on that post.
        Things =
        [
            new(524, 310, 300, g => g.At(0, 0, () => Lamp(g, hour, 0, -20), .64f)),
            new(14, 150, 130, g =>
            {
                Post(g, hour, 6, -50, .8f);
                Rope(g, hour, 6, -88);
            }, IsNear: true),
        ],
    };

    static void Island(SKCanvas g, Hour hour)
    {
        g.Pane([(1000, Horizon), (1030, Horizon - 16), (1076, Horizon - 26), (1130, Horizon - 20), (1170, Horizon)], hour.Dim("#6fbfae"));
        g.Pane([(1030, Horizon - 16), (1076, Horizon - 26), (1090, Horizon)], hour["#62bfa6"]);
        g.Pane([(120, Horizon), (150, Horizon - 10), (190, Horizon - 7), (230, Horizon)], hour.Dim("#6fbfae"));
    }

    static void Ferry(SKCanvas g, Hour hour, float x, float y) => g.At(x, y, () =>
    {
        g.Pane([(-40, -10), (44, -10), (32, 4), (-30, 4)], hour.Dim("#f7fbff"));
        g.Pane([(-40, -10), (44, -10), (40, -5), (-37, -5)], hour["#ffffff"]);
        g.Pane([(-18, -10), (-18, -24), (14, -24), (18, -10)], hour["#f2a65c"]);
        g.Pane([(2, -10), (2, -24), (14, -24), (18, -10)], hour.Dim("#f2a65c"));
        g.Pane([(-24, -24), (20, -24), (16, -29), (-20, -29)], hour["#ffffff"]);
        // The windows are lit whenever Lamps is above 0; by day they show a colour of the sky.
        g.Pane([(-13, -21), (-6, -21), (-6, -15), (-13, -15)], hour.Lamps > 0 ? hour.Lamp : hour.Sky[3]);
        g.Pane([(-3, -21), (1, -21), (1, -15), (-3, -15)], hour.Lamps > 0 ? hour.Lamp : hour.Sky[3]);
        g.Pane([(28, -10), (29, -40), (31, -40), (31, -10)], hour.Dim("#d8a878"));
        g.Pane([(31, -40), (46, -35), (31, -30)], hour["#ff6f7d"]);
        g.Pane([(-40, 5), (40, 5), (10, 8), (-16, 8)], White, .7f);
        Shine(g, hour, -8, -18, 34);
    });

    /// <summary>
    /// The point (x, y) is where the wings meet, and all else is a multiple of size: at 22 the left
    /// wing reaches 33 out. The right tip is higher than the left, so the bird banks.
    /// </summary>
    public static void Gull(SKCanvas g, Hour hour, float x, float y, float size)
    {
        var (lit, dim) = (hour["#ffffff"].Light(.6f), hour.At("#e8f0ff", .5f));
        g.Pane([(x - size * 1.5f, y - size * .34f), (x - size * .6f, y - size * .62f), (x, y), (x - size * .5f, y - size * .24f)], lit);
        g.Pane([(x + size * 1.5f, y - size * .5f), (x + size * .55f, y - size * .66f), (x, y), (x + size * .5f, y - size * .26f)], dim);
        g.Pane([(x - size * .42f, y + size * .1f), (x, y - size * .1f), (x + size * .5f, y + size * .02f), (x, y + size * .16f)], lit);
        g.Pane([(x - size * .42f, y + size * .1f), (x - size * .6f, y + size * .14f), (x - size * .4f, y + size * .02f)], hour["#ffb84a"]);
    }

    /// <summary>Planks that run out over the water.</summary>
    static void Deck(SKCanvas g, Hour hour)
    {
        Dot a = (600, 404), b = (812, 404), c = (1240, 690), d = (-130, 690);
        // Four pairs of posts come nearer in growing strides: the left one goes from (586, 428) at
        // scale .42 to (196, 575) at .93. They are painted before the deck, which hides their
        // lower parts.
        for (int i = 0; i < 4; i++)
        {
            Post(g, hour, 586 - i * i * 26 - i * 52, 428 + i * i * 11 + i * 16, .42f + i * .17f);
            Post(g, hour, 826 + i * i * 16 + i * 30, 428 + i * i * 11 + i * 16, .42f + i * .17f);
        }
        g.Pane([(a.X, a.Y), (b.X, b.Y), (b.X, b.Y + 7), (a.X, a.Y + 7)], hour.Dim("#a06c48"));
        g.Pane([a, b, c, d], hour["#e2b080"]);
        g.Inside([a, b, c, d], () =>
        {
            string[] wood = ["#efc494", "#e0ae7e", "#e9bb8b", "#d8a272"];
            float y = 404, step = 6;
            // Planks deepen by 1.24 each to suggest distance: 6, 7.4, 9.2 and so on, twelve until
            // y passes 700, just beyond the near edge at 690. They are drawn too wide and cut to
            // the deck by Inside.
            for (int i = 0; y < 700; i++, step *= 1.24f)
            {
                g.Pane(Shape.Box(-200, y, 1500, step), hour[wood[i * 3 % 4]]);
                // Every plank has its own two ends of light.
                float split = 500 + i * 137 % 300;
                g.Pane([(split, y), (1400, y), (1400, y + step), (split - step, y + step)], hour.Dim("#d8a878"), .34f);
                // The floor of .8 keeps the far edges visible, where 5% of a step of 6 would be
                // only .3.
                g.Pane(Shape.Box(-200, y, 1500, MathF.Max(.8f, step * .05f)), White, .5f);
                g.Pane(Shape.Box(-200, y + step * .93f, 1500, step * .07f), hour.Dim("#7a4c38"));
                y += step;
            }
            g.Pane([(560, 404), (700, 404), (360, 700), (-200, 700)], hour.Glow, .16f);
        });
        g.Seam([a, d], White, 2, .8f);
        g.Seam([b, c], White, 2, .8f);
    }

    static void Post(SKCanvas g, Hour hour, float x, float y, float scale) => g.At(x, y, () =>
    {
        g.Pane([(-15, -92), (-2, -92), (0, 60), (-15, 60)], hour["#c98f60"]);
        g.Pane([(-2, -92), (15, -92), (15, 60), (0, 60)], hour.Dim("#b07850"));
        g.Pane([(-15, -92), (0, -99), (15, -92), (0, -86)], hour["#f2cba0"]);
        g.Pane([(-17, -70), (17, -66), (17, -56), (-17, -60)], hour["#f7efe0"]);
        g.Pane([(-17, -56), (17, -52), (17, -44), (-17, -48)], hour.At("#f7efe0", .6f));
        // Dividing by scale cancels the scaling, so the outline stays 1.6 thick on small and large
        // posts alike. Scale must not be 0.
        g.Seam([(-15, 60), (-15, -92), (0, -99), (15, -92), (15, 60)], White, 1.6f / scale, .55f);
    }, scale);

    /// <summary>
    /// Hangs to the left from (x, y), sagging by 32 before it rises again. The default y falls
    /// within the pale band of the big post at y 600, so a moved post needs a new y.
    /// </summary>
    static void Rope(SKCanvas g, Hour hour, float x, float y = 528)
    {
        g.Seam(Shape.Smooth([(x, y), (x - 84, y + 32), (x - 134, y - 8)], false), hour.Dim("#c9b08a"), 8);
        g.Seam(Shape.Smooth([(x, y - 2), (x - 84, y + 29), (x - 134, y - 11)], false), hour["#f7efe0"], 4);
    }

    /// <summary>The homecoming light. It burns by day too, only nobody needs it then.</summary>
    static void Lamp(SKCanvas g, Hour hour, float x, float y) => g.At(x, y, () =>
    {
        var (bronze, dim, bright) = (hour["#c99a5c"], hour.Dim("#a8764a"), hour["#ffe2a8"]);
        // Comes first so that the light lies behind the metal. It is centred on (0, -312), where
        // the panes of the glass body also meet.
        Shine(g, hour, 0, -312, 230, .35f);
        g.Pane([(-44, 20), (-30, -14), (30, -14), (44, 20)], dim);
        g.Pane([(-44, 20), (-30, -14), (0, -14), (-4, 20)], bronze);
        g.Pane([(-12, -14), (-8, -232), (0, -232), (0, -14)], bronze);
        g.Pane([(0, -14), (0, -232), (8, -232), (12, -14)], dim);
        g.Pane([(-16, -60), (16, -60), (13, -72), (-13, -72)], bright);
        g.Pane([(-14, -180), (14, -180), (11, -190), (-11, -190)], bright);
        g.Pane([(-9, -226), (-44, -244), (-44, -250), (-8, -240)], bronze);
        g.Pane([(9, -226), (44, -244), (44, -250), (8, -240)], dim);
        g.Pane([(-48, -250), (48, -250), (40, -262), (-40, -262)], bronze);
        g.Pane([(4, -250), (48, -250), (40, -262), (0, -262)], dim);
        // The glass body with the flame.
        Dot[] body = [(-38, -262), (-50, -318), (-30, -364), (30, -364), (50, -318), (38, -262)];
        SKColor[] glass = [Tone.Hex("#ffe9b4"), Tone.Hex("#ffd27a"), Tone.Hex("#fff4d4"), Tone.Hex("#ffc05c"), Tone.Hex("#f7a64a"),
            Tone.Hex("#ffdd94")];
        // Six triangles fan out from the flame, and the remainder joins the last corner to the
        // first. By day the glass takes on 42% of a sky colour and looks unlit.
        for (int i = 0; i < 6; i++)
            g.Pane([(0, -312), body[i], body[(i + 1) % 6]], hour.Lamps > 0 ? glass[i] : glass[i].Mix(hour.Sky[2], .42f));
        // Both flames have fixed colours that bypass the hour, so they look the same by day and
        // night.
        g.Pane("M0 -346L15 -312C18 -298 9 -288 0 -288C-9 -288 -18 -298 -15 -312Z", "#fffdf0");
        g.Pane("M0 -322L7 -304C8 -297 4 -293 0 -293C-4 -293 -8 -297 -7 -304Z", "#ff9a4c", .8f);
        g.Seam(body, bright, 4);
        g.Seam([(-14, -262), (-18, -318), (-11, -364)], bronze, 3);
        g.Seam([(14, -262), (18, -318), (11, -364)], bronze, 3);
        g.Pane([(-42, -362), (0, -402), (0, -362)], bronze);
        g.Pane([(0, -402), (42, -362), (0, -362)], dim);
        g.Pane([(-42, -362), (42, -362), (36, -370), (-36, -370)], bright);
        g.Pane(Shape.Ring(0, -408, 8), bright);
        g.Seam([(-42, -362), (0, -402), (42, -362)], White, 1.6f, .8f);
    });
}
