/*
 * Paints a roof terrace above a harbour in four layers: sky, sea and a passing shower, then the
 * roofs below, the wet deck with its railing, and last the weathercock with the umbrella stand.
 * Layers lists them from far to near, and Arena builds its backdrop by calling Layers and drawing
 * the first three by index, so a change to their order or number changes the battlefield too. The
 * nearest two objects are painted around their own zero, which lets Arena place them again as
 * separate things.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>雨見台: the roof that meets the rain first, with a weathercock, an umbrella stand and the wide horizon.</summary>
public sealed class Rooftop : Place
{
    /// <summary>
    /// Rain ends its shower and its rainbow at this height, so they stay on the line where
    /// SkyAndSea parts sky from water.
    /// </summary>
    const float Horizon = 330;

    public override string Id => "area_roof";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        // The cloud and the shower go in as the part that stands in the sky, so SkyAndSea paints
        // them above the horizon and once more in the mirrored water.
        yield return new(0, g => SkyAndSea(g, hour, Horizon, (420, 190), 53, 40, () =>
        {
            Glasswork.Cloud(g, 40, 282, 240, hour["#ffffff"], hour.Sky[4], 4, .9f);
            Rain(g, hour);
        }));
        yield return new(.25f, g => Roofs(g, hour));
        yield return new(.6f, g => Deck(g, hour));
        yield return new(.9f, g =>
        {
            Weathercock(g, hour, 930, 470);
            Umbrellas(g, hour, 96, 566);
        });
    }

    /// <summary>
    /// 511 is where the lower rail of the railing ends, 506 + 5, so the floor takes over right
    /// under it.
    /// </summary>
    public override Arena Arena(Hour hour) => new(511, g =>
    {
        var layers = Layers(hour).ToList();
        // The far layers move down, the sky by 62, which brings the horizon to 392, and the roofs
        // by 18; the deck keeps its place. The fourth layer is left out because its objects return
        // as things.
        g.At(0, 62, () => layers[0].Draw(g));
        g.At(0, 18, () => layers[1].Draw(g));
        layers[2].Draw(g);
    }, floor =>
    {
        floor.Slabs(["#dbe8fd", "#c8d8f8", "#d0dcf5"]);
        // Here w is half the width, unlike in Deck: the first patch, at -1.1 with .9, reaches from
        // -2 to -.2.
        foreach (var (x, z, w) in new[] { (-1.1f, 4.3f, .9f), (1.7f, 2.3f, 1.1f), (-2.7f, 2.2f, .8f), (.1f, .9f, .8f), (3.6f, 4.6f, 1) })
            floor.Patch([(x - w, z), (x - w * .4f, z + w * .3f), (x + w * .5f, z + w * .24f), (x + w, z), (x + w * .3f, z - w * .3f),
                (x - w * .6f, z - w * .24f)], "#ffffff", .6f);
    })
    {
        // Both objects are lifted so that their feet lie at 0: the weathercock reaches 64 below
        // its own zero, the umbrella stand 40.
        Things =
        [
            new(536, 170, 300, g => g.At(0, 0, () => Weathercock(g, hour, 0, -64), .72f)),
            new(10, 130, 140, g => g.At(0, 0, () => Umbrellas(g, hour, 0, -40), .5f), IsNear: true),
        ],
    };

    /// <summary>The shower that will be here in three minutes.</summary>
    static void Rain(SKCanvas g, Hour hour)
    {
        var (lit, dim) = (hour.At("#cfdaf5", .75f), hour.Dim("#8fa4e0"));
        // The sheet of rain leans to the left on its way down, and the streaks follow it, each 60
        // farther left at its foot than at its top.
        g.Pane([(700, 168), (960, 168), (880, Horizon), (640, Horizon)], Fill.Down(168, Horizon, dim.Fade(.75f), dim.Fade(.3f)));
        // The strength of the streaks runs through four steps, .16, .24, .32 and .40, so that they
        // do not look like a regular grid.
        for (int i = 0; i < 24; i++)
            g.Seam([(712 + i * 10.4f, 176), (652 + i * 10.4f, Horizon - 4)], White, 1.3f, .16f + i * 5 % 4 * .08f);
        // The clouds come after the streaks, so that they lie over the upper ends, which start at
        // 176.
        Glasswork.Cloud(g, 632, 180, 400, lit, dim, 7);
        Glasswork.Cloud(g, 720, 146, 290, hour["#f2f6ff"], dim, 12);
        // And behind it, the other half of the weather.
        string[] bow = ["#ff8fa8", "#ffd07a", "#9cf0c4", "#8fd6ff", "#b49cff"];
        // The bands are 7 wide and 8 apart at the foot, so they almost touch. They start at the
        // horizon, where their mirror image in the sea joins on.
        for (int i = 0; i < 5; i++)
            g.Seam(Shape.Smooth([(1010 + i * 8, Horizon, true), (990 + i * 8, 250), (936 + i * 7, 196, true)], false), bow[i], 7, .5f);
    }

    /// <summary>The terraces below, roof under roof down to the harbour.</summary>
    static void Roofs(SKCanvas g, Hour hour)
    {
        string[] tiles = ["#6fd0ee", "#ff9a8c", "#8f9af0", "#6fd0b8", "#ffc47a"];
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 10; i++)
            {
                // Each row nearer has houses 22 wider, starts 46 farther left and lies 32 lower.
                // The remainder staggers them by up to 19: the second house of row 0 stands at 402
                // + 17.
                float size = 74 + row * 22, x = Left - 20 + i * size * 1.42f - row * 46, y = 402 + row * 32 + (i * 37 + row * 11) % 20;
                // Leaves out houses 3 to 5 of the farthest row, so that the sea stays open around
                // 420, where the light and its road on the water are.
                if (x > 240 && x < 520 && row == 0)
                    continue;
                string tile = tiles[(i * 2 + row) % 5];
                g.Pane([(x, y), (x + size, y), (x + size, y + 90), (x, y + 90)], hour["#f7fbff"]);
                g.Pane([(x + size * .58f, y), (x + size, y), (x + size, y + 90), (x + size * .58f, y + 90)], hour.Dim("#f2f6ff"));
                g.Pane([(x - 8, y + 4), (x + size * .3f, y - size * .42f), (x + size * .58f, y + 4)], hour[tile]);
                g.Pane([(x + size * .58f, y + 4), (x + size * .3f, y - size * .42f), (x + size * .9f, y - size * .36f),
                    (x + size + 8, y + 2)], hour.Dim(tile));
                g.Seam([(x - 8, y + 4), (x + size * .3f, y - size * .42f), (x + size * .58f, y + 4)], White, 1.3f, .7f);
                g.Pane(Shape.Box(x + size * .16f, y + 12, 9, 13), hour.Lamps > 0 ? hour.Lamp : hour.Dim("#7fb4ea"));
                // The first window is lit whenever lamps burn; this one stays dark in houses 0, 3,
                // 6 and 9, so that the terraces do not look uniform.
                g.Pane(Shape.Box(x + size * .36f, y + 12, 9, 13), hour.Lamps > 0 && i % 3 > 0 ? hour.Lamp : hour.Dim("#7fb4ea"));
            }
    }

    static void Deck(SKCanvas g, Hour hour)
    {
        // Wet tiles that hold the sky.
        Dot[] floor = [(Left, 500), (Right, 500), (Right, Bottom), (Left, Bottom)];
        Glasswork.Floor(g, floor, (568, 380), hour["#dbe8fd"], hour.At("#9cb2ee", .5f), 3, 180, .09f, .6f);
        g.Inside(floor, () =>
        {
            foreach (var (x, y, w) in new[] { (300f, 570f, 180f), (690f, 608f, 230f), (520f, 530f, 120f) })
            {
                // Here w is the full width. The puddles are flat, 180 wide and about 25 high for
                // the first, as a floor seen at a slant needs.
                Dot[] puddle = [(x - w / 2, y), (x - w * .2f, y - w * .06f), (x + w * .26f, y - w * .05f), (x + w / 2, y + 2),
                    (x + w * .2f, y + w * .08f), (x - w * .28f, y + w * .06f)];
                // The colour comes from the sky of the hour, so the puddles change with it.
                g.Pane(puddle, hour.Sky[2], .8f);
                g.Seam(puddle, White, 1.6f, .9f);
            }
        });
        // The railing.
        for (float x = Left + 10; x < Right; x += 62)
        {
            g.Pane([(x, 436), (x + 12, 436), (x + 12, 504), (x, 504)], hour["#f7fbff"]);
            g.Pane([(x + 7, 436), (x + 12, 436), (x + 12, 504), (x + 7, 504)], hour.Dim("#f2f6ff"));
        }
        // The rails come after the posts and cover their cut ends at 436 and 504.
        g.Pane(Shape.Box(Left, 426, Width + 2 * Over, 13), hour["#ffffff"]);
        g.Pane(Shape.Box(Left, 435, Width + 2 * Over, 5), hour.Dim("#f2f6ff"));
        g.Pane(Shape.Box(Left, 498, Width + 2 * Over, 12), hour["#ffffff"]);
        g.Pane(Shape.Box(Left, 506, Width + 2 * Over, 5), hour.Dim("#f2f6ff"));
        g.Seam([(Left, 426), (Right, 426)], White, 2, .9f);
    }

    static void Weathercock(SKCanvas g, Hour hour, float x, float y) => g.At(x, y, () =>
    {
        var (metal, dim) = (hour["#ffd27a"], hour.Dim("#c98a4c"));
        g.Pane([(-40, 64), (-24, 20), (24, 20), (40, 64)], hour.Dim("#8fa4e0"));
        g.Pane([(-40, 64), (-24, 20), (0, 20), (-4, 64)], hour["#cfdaf5"]);
        g.Pane([(-6, 20), (-4, -260), (0, -260), (0, 20)], metal);
        g.Pane([(0, 20), (0, -260), (4, -260), (6, 20)], dim);
        // The four quarters, and a gull in place of the cock.
        g.Pane([(-74, -176), (-60, -184), (60, -184), (74, -176), (60, -168), (-60, -168)], dim);
        // The upper half in bright metal over the dim whole makes the arm look solid and lit from
        // above.
        g.Pane([(-74, -176), (-60, -184), (60, -184), (74, -176)], metal);
        g.Pane(Shape.Ring(0, -176, 13, 8), metal);
        // Only west and east are lettered, at the two ends of the one arm that is drawn.
        foreach (var (text, at) in new[] { ("西", -90f), ("東", 90f) })
            g.Text(text, at, -167, 24, metal, outline: dim.Deep(.4f), width: 4);
        // A zero of its own at the tip of the pole, so that the tilt of 6 degrees turns the gull
        // and its arrow around the pole and not away from it.
        g.At(0, -268, () =>
        {
            g.Pane([(-96, 6), (60, 6), (60, 1), (-96, 1)], metal);
            g.Pane([(60, -10), (88, 3), (60, 16)], metal);
            g.Pane([(-96, -12), (-74, 1), (-74, 6), (-96, 18), (-88, 3)], dim);
            g.Pane([(-40, -4), (-22, -26), (16, -30), (36, -42), (52, -36), (48, -22), (22, -4)], metal);
            g.Pane([(-40, -4), (0, -14), (48, -22), (22, -4)], dim);
            g.Pane([(-14, -24), (-58, -66), (-8, -52), (14, -30)], metal);
            g.Pane([(-58, -66), (-8, -52), (-20, -42)], White, .5f);
            g.Pane([(52, -36), (68, -31), (50, -28)], hour["#ff9a5c"]);
            g.Pane(Shape.Ring(42, -34, 2.4f, 6), hour.Dim("#3a2a5c"));
            // The same seven points as the body above; change both together. It comes last so that
            // the white edge also runs over the wing.
            g.Seam([(-40, -4), (-22, -26), (16, -30), (36, -42), (52, -36), (48, -22), (22, -4)], White, 1.6f, .8f);
        }, turn: -6);
    });

    static void Umbrellas(SKCanvas g, Hour hour, float x, float y) => g.At(x, y, () =>
    {
        // The three turn around points inside the stand, outer ones outwards, so they fan out.
        // They stand with the grip up.
        foreach (var (at, turn, colour) in new[] { (-30f, -13f, "#5fa0ee"), (0f, 3f, "#ffd07a"), (30f, 14f, "#ff8fa8") })
            g.At(at, 0, () =>
            {
                g.Pane([(-11, -30), (-15, -116), (0, -172), (0, -30)], hour[colour]);
                g.Pane([(0, -30), (0, -172), (15, -116), (11, -30)], hour.Dim(colour));
                g.Pane([(-15, -116), (0, -172), (-5, -110)], White, .4f);
                g.Seam([(0, -172), (0, -196)], hour["#f7efe0"], 4);
                g.Seam(Shape.Smooth([(0, -196, true), (2, -210), (14, -208), (13, -194, true)], false), hour["#c98f60"], 6);
            }, turn: turn);
        // The stand must follow the umbrellas: it starts at -62 and hides their lower ends, which
        // stop at -30.
        g.Pane([(-56, -62), (56, -62), (46, 40), (-46, 40)], hour["#8f9af0"]);
        g.Pane([(14, -62), (56, -62), (46, 40), (8, 40)], hour.Dim("#8f9af0"));
        g.Pane([(-56, -62), (56, -62), (54, -48), (-54, -48)], hour["#e6ecff"]);
        g.Pane([(0, -34), (15, -10), (9, 12), (-9, 12), (-15, -10)], White, .8f);
        g.Seam([(-56, -62), (56, -62), (46, 40), (-46, 40)], White, 2, .8f);
    });
}
