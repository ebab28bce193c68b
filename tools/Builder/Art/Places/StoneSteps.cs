/*
 * Paints a long flight of stairs between houses, hedges and lanterns, as a stack of layers and as
 * an arena. Layers hands out closures from back to front, and nothing is painted until a layer's
 * Draw runs. Arena replays the first three as its backdrop and adds lanterns and flowers as
 * separate things. The static helpers keep no state: each takes the canvas and the Hour, whose
 * colours tint the scene and whose Lamps value decides whether windows and flames are lit. Houses
 * and Stairs are both built around the centre line x 600.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>石段: the long stairs from the harbour up to the heaven mirror, lanterns on both sides.</summary>
public sealed class StoneSteps : Place
{
    /// <summary>
    /// The y where the last step ends and the square begins. The steps are scaled to reach it, but
    /// the small lanterns along them use fixed numbers and do not follow a change here.
    /// </summary>
    const float Foot = 470;

    public override string Id => "area_steps";

    /// <summary>
    /// The order matters beyond painting, because Arena picks its layers by position. The first
    /// argument rises with nearness, from 0 for the sky to .85 for the front lanterns.
    /// </summary>
    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g =>
        {
            Glasswork.Sky(g, (600, 132), hour.Sky, 61, hour.Lamps == 1 ? 78 : 92);
            g.Glow(600, 132, 260, hour.Glow, .9f);
            SunOrMoon(g, hour, (600, 132), 44);
            Glasswork.Cloud(g, 0, 170, 250, hour["#ffffff"], hour.Sky[4], 5, .9f);
            Glasswork.Cloud(g, 860, 130, 300, hour["#ffffff"], hour.Sky[4], 8, .9f);
        });
        yield return new(.2f, g =>
        {
            new Academy(hour).Mirror(g, 600, 132, 92);
            Houses(g, hour);
        });
        yield return new(.5f, g => Stairs(g, hour));
        yield return new(.85f, g =>
        {
            Lantern(g, hour, 902, 506, 1.25f);
            Lantern(g, hour, 150, 560, 1.5f);
        });
    }

    public override Arena Arena(Hour hour) => new(372, g =>
    {
        // Take(3) leaves out the two front lanterns. A layer inserted ahead of the stairs would
        // push the stairs out of the arena.
        foreach (var layer in Layers(hour).Take(3))
            layer.Draw(g);
    }, floor => floor.Steps(["#e6edff", "#d4def8", "#c9d4f4"]))
    {
        Things =
        [
            new(352, 300, 300, g => Lantern(g, hour, 0, -16, 1.3f)),
            new(760, 300, 300, g => Lantern(g, hour, 0, -16, 1.3f)),
            new(84, 170, 130, g => g.At(0, 0, () => Flowers(g, hour), .7f), IsNear: true),
        ],
    };

    static void Houses(SKCanvas g, Hour hour)
    {
        string[] tiles = ["#6fd0ee", "#8f9af0", "#6fd0b8", "#ff9a8c"];
        // Runs from the far, small houses to the near, large ones, because near neighbours
        // overlap: on the right the third spans x 926 to 1076 and the fourth starts at 1052.
        for (int side = 0; side < 2; side++)
            for (int i = 0; i < 4; i++)
            {
                bool right = side == 1;
                float size = 70 + i * 40, gap = 74 + i * 126, y = 268 + i * 50;
                // The gap is measured from the centre line to the nearer wall, so a left house
                // must also subtract its own width. For i = 0 the left one spans 456 to 526 and
                // the right one 674 to 744.
                float x = right ? 600 + gap : 600 - gap - size;
                g.Pane(Shape.Box(x, y - size * .7f, size, size + 160), hour["#f7fbff"]);
                // The second tone covers the 38% of the front nearest the stairs, which is the
                // left end of a right house and the right end of a left one.
                g.Pane(Shape.Box(right ? x : x + size * .62f, y - size * .7f, size * .38f, size + 160), hour.Dim("#f2f6ff"));
                // Adding side shifts the tile colours by one, so two houses that face each other
                // never share a roof colour.
                g.Pane([(x - 8, y - size * .68f), (x + size * .5f, y - size * 1.2f), (x + size * .5f, y - size * .68f)],
                    hour[tiles[(i + side) % 4]]);
                g.Pane([(x + size * .5f, y - size * .68f), (x + size * .5f, y - size * 1.2f), (x + size + 8, y - size * .68f)],
                    hour.Dim(tiles[(i + side) % 4]));
                g.Seam([(x - 8, y - size * .68f), (x + size * .5f, y - size * 1.2f), (x + size + 8, y - size * .68f)], White, 1.6f, .7f);
                for (int window = 0; window < 4; window++)
                {
                    // Four windows in two columns and two rows: window % 2 picks the column, and
                    // the integer division window / 2 picks the row. Regrouping the product so
                    // that size is divided first would give each window its own height.
                    float wx = x + size * (.18f + window % 2 * .42f), wy = y - size * .5f + window / 2 * size * .42f;
                    Dot[] pane = [(wx, wy + 6), (wx + size * .11f, wy), (wx + size * .22f, wy + 6), (wx + size * .22f, wy + size * .26f),
                        (wx, wy + size * .26f)];
                    // With lamps on, a pattern leaves some windows dark: house 0 lights windows 1
                    // and 2, house 1 lights all but window 2.
                    g.Pane(pane, hour.Lamps > 0 && (window + i) % 3 > 0 ? hour.Lamp : hour.Dim("#7fb4ea"));
                    g.Seam(pane, White, 1.2f, .7f);
                }
                // Trees between the houses.
                float tx = right ? x - 16 : x + size + 16;
                g.Pane([(tx - 22, y + 60), (tx - 14, y - 4), (tx, y - 40), (tx, y + 60)], hour["#4fc09c"]);
                g.Pane([(tx, y + 60), (tx, y - 40), (tx + 15, y), (tx + 22, y + 60)], hour.Dim("#4fae98"));
            }
    }

    static void Stairs(SKCanvas g, Hour hour)
    {
        const int Count = 17;
        // Walls and hedges that rise with the stairs.
        g.Pane([(548, 226), (Left - 90, 520), (Left - 90, Bottom), (300, Bottom), (560, 300)], hour["#a9c8e8"]);
        g.Pane([(652, 226), (Right + 90, 520), (Right + 90, Bottom), (840, Bottom), (640, 300)], hour.Dim("#b4cdee"));
        g.Pane([(548, 222), (548, 230), (Left - 90, 534), (Left - 90, 508)], hour["#5fc8a4"]);
        g.Pane([(652, 222), (652, 230), (Right + 90, 534), (Right + 90, 508)], hour.Dim("#5fc0a4"));
        for (int i = 0; i < Count; i++)
        {
            // Both ends of a step come from one curve, so each step starts exactly where the last
            // one ended. The power 1.5 makes steps grow towards the viewer: the first is about 3.4
            // units high, the last about 20.7. The cast is needed, as integer division would give
            // 0 for every a.
            float a = i / (float)Count, b = (i + 1) / (float)Count;
            float y0 = 232 + (Foot - 232) * MathF.Pow(a, 1.5f), y1 = 232 + (Foot - 232) * MathF.Pow(b, 1.5f);
            // Half the width uses the same power as y, which keeps the sides of the flight
            // straight as it widens from 46 to 282. The tread takes 44% of the step's height and
            // the riser the rest.
            float w0 = 46 + 236 * MathF.Pow(a, 1.5f), w1 = 46 + 236 * MathF.Pow(b, 1.5f), tread = (y1 - y0) * .44f;
            g.Pane([(600 - w0, y0), (600 + w0, y0), (600 + w1, y0 + tread), (600 - w1, y0 + tread)], hour["#ffffff"]);
            g.Pane([(600 - w1, y0 + tread), (600 + w1, y0 + tread), (600 + w1, y1), (600 - w1, y1)], hour.At("#b4c4ee", .55f));
            g.Pane([(600 + w1 * .2f, y0 + tread), (600 + w1, y0 + tread), (600 + w1, y1), (600 + w1 * .1f, y1)], hour.Dim("#b4c4ee"), .6f);
            g.Seam([(600 - w1, y0 + tread), (600 + w1, y0 + tread)], White, 1 + a * 1.2f, .8f);
        }
        // The square below them: calm ground for whatever happens.
        Dot[] ground = [(318, Foot), (882, Foot), (Right + 60, 522), (Right + 60, Bottom), (Left - 60, Bottom), (Left - 60, 522)];
        // The top corners 318 and 882 are 600 minus and plus the last step's half width of 282.
        // Change the width formula and these corners, here and in the seam below, must follow.
        Glasswork.Floor(g, ground, (600, 330), hour["#e6edff"], hour.At("#b4c2f0", .5f), 13, 210, .08f, .6f);
        g.Seam([(318, Foot), (882, Foot)], White, 2.4f, .9f);
        for (int i = 0; i < 4; i++)
            foreach (int way in new[] { -1, 1 })
            {
                // t is the way down the flight, .12 to .63, and way mirrors each lantern across x
                // 600. The offset grows from about 70 to 227 while the scale grows from .30 to
                // .56.
                float t = .12f + i * .17f, x = 600 + way * (58 + 330 * t * t + 60 * t), y = 240 + 230 * t;
                Lantern(g, hour, x, y + 16, .24f + t * .5f);
            }
    }

    /// <summary>A trough of stone with flowers of glass.</summary>
    static void Flowers(SKCanvas g, Hour hour)
    {
        for (int i = 0; i < 9; i++)
        {
            // The remainder is taken before the sum, so the heights climb by 3 from 52 to 76 over
            // the nine stems.
            float x = -58 + i * 14.5f, high = 52 + i * 37 % 34;
            g.Pane([(x - 9, -30), (x - 5, -high + 8), (x + 3, -high), (x + 2, -30)], hour["#4fc09c"]);
            g.Pane([(x + 2, -30), (x + 3, -high), (x + 10, -high * .7f), (x + 9, -30)], hour.Dim("#4fae98"));
            // Odd stems stay leaves only. Of the even ones, 0, 4 and 8 take the first petal
            // colour, 2 and 6 the second.
            if (i % 2 == 1)
                continue;
            string petals = i % 4 == 0 ? "#ffb0cd" : "#fff0c4";
            g.Pane(Shape.Star(x + 2, -high - 6, 14, 7, 5, i * 20), hour[petals]);
            g.Seam(Shape.Star(x + 2, -high - 6, 14, 7, 5, i * 20), White, 1.2f, .8f);
            g.Pane(Shape.Ring(x + 2, -high - 6, 3.4f, 6), hour["#ffc95c"]);
        }
        // The trough comes after the plants because its rim at -34 has to cover the leaf ends at
        // -30.
        g.Pane([(-76, -34), (74, -34), (64, 2), (-66, 2)], hour["#dfe8fc"]);
        g.Pane([(14, -34), (74, -34), (64, 2), (2, 2)], hour.Dim("#b8c6ee"));
        g.Pane([(-76, -34), (74, -34), (72, -26), (-74, -26)], White, .6f);
        g.Seam([(-76, -34), (74, -34), (64, 2), (-66, 2)], White, 1.8f, .8f);
    }

    /// <summary>A stone lantern with a flame of glass.</summary>
    static void Lantern(SKCanvas g, Hour hour, float x, float y, float scale)
    {
        // The shine is painted first, behind the stone, and outside the scaled block, so its
        // height and radius are multiplied by scale by hand. Unscaled, 92 up lies within the
        // flame, which spans 72 to 108.
        Shine(g, hour, x, y - 92 * scale, 130 * scale, .12f);
        g.At(x, y, () =>
        {
            var (lit, dim) = (hour["#dfe8fc"], hour.Dim("#b8c6ee"));
            g.Pane([(-26, 12), (-18, -4), (18, -4), (26, 12)], dim);
            g.Pane([(-26, 12), (-18, -4), (0, -4), (-2, 12)], lit);
            g.Pane([(-10, -4), (-7, -62), (0, -62), (0, -4)], lit);
            g.Pane([(0, -4), (0, -62), (7, -62), (10, -4)], dim);
            g.Pane([(-24, -62), (-18, -72), (18, -72), (24, -62)], lit);
            Dot[] fire = [(-17, -72), (-20, -108), (20, -108), (17, -72)];
            // Lit flames take fixed colours straight from Tone.Hex; unlit ones borrow two sky
            // tones of the hour.
            g.Pane(fire, hour.Lamps > 0 ? Tone.Hex("#ffe29a") : hour.Sky[2]);
            g.Pane([(0, -72), (0, -108), (20, -108), (17, -72)], hour.Lamps > 0 ? Tone.Hex("#ffb85c") : hour.Sky[4]);
            g.Pane([(0, -104), (7, -88), (0, -76), (-7, -88)], White, hour.Lamps > 0 ? 1 : .8f);
            g.Seam(fire, dim, 4);
            g.Pane([(-34, -106), (0, -134), (0, -106)], lit);
            g.Pane([(0, -134), (34, -106), (0, -106)], dim);
            g.Pane([(-34, -106), (34, -106), (28, -101), (-28, -101)], White, .8f);
            g.Pane(Shape.Ring(0, -138, 6), lit);
            g.Seam([(-34, -106), (0, -134), (34, -106)], White, 1.6f, .9f);
        }, scale);
    }
}
