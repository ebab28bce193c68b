/*
 * Supplies the title scene's sprites, from the sky to the glass shards in the corners. Sprites is
 * an iterator that pairs each name and size with a drawing callback and passes on the figures of
 * TitleCast between island and mist. Everything is drawn in the light of one fixed Hour, Dawn.
 * Mist and LogoMirror fade their edges by masking a saved layer, and seeded Random objects keep
 * scattered shapes the same from run to run.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// The title in layers that drift and turn: the sun rises behind the heaven mirror, the island and the name stand on the water.
/// The scene shows sky, mirror, island and name a second time, upside down, below the horizon.
/// </summary>
public sealed class TitlePictures : IKit
{
    static readonly Hour Hour = Hour.Dawn;
    /// <summary>
    /// Shared by the mirror and the island, which are separate sprites and must keep the same
    /// proportions to fit together.
    /// </summary>
    const float Scale = 1.36f;

    public string Atlas => "title";
    public string[] Sources => ["tools/Builder/Art/Places", "tools/Builder/Art/Title", .. Light.Sources];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        yield return new("title_sky", 1020, 360, Sky);
        yield return new("title_rays", 480, 480, Rays);
        yield return new("title_sun", 132, 132, Sun) { Margin = 4 };
        yield return new("title_mirror", 210, 210, g => g.At(105, 105, () => new Academy(Hour).Mirror(g, 0, 0, Academy.MirrorRadius),
            Scale)) { Margin = 14 };
        yield return new("title_cloud1", 300, 60, g => Cloud(g, 300, 3));
        yield return new("title_cloud2", 240, 50, g => Cloud(g, 240, 5));
        yield return new("title_cloud3", 360, 70, g => Cloud(g, 360, 8));
        // The mirror is left out here because it has its own sprite above and would otherwise
        // appear twice.
        yield return new("title_island", 880, 262, g => new Academy(Hour).Draw(g, 436, 262, Scale, mirror: false));
        foreach (var sprite in TitleCast.Sprites(top))
            yield return sprite;
        yield return new("title_mist", 1000, 110, Mist);
        yield return new("title_water", 1020, 240, Water);
        yield return new("title_logo", Logo.Width, Logo.Base + 8, Logo.Draw) { Margin = 12 };
        yield return new("title_logo_mirror", Logo.Width, 110, LogoMirror) { Margin = 12 };
        yield return new("title_shards_left", 330, 250, g => Shards(g, false));
        yield return new("title_shards_right", 330, 250, g => Shards(g, true));
    }

    /// <summary>Drawn a little smaller than it is shown: big panes lose nothing by it.</summary>
    static void Sky(SKCanvas g)
    {
        g.Scale(1020 / 1200f);
        Glasswork.Sky(g, (600, 146), Hour.Sky, 11, 74);
    }

    static void Rays(SKCanvas g)
    {
        var chance = new Random(4);
        for (int i = 0; i < 22; i++)
        {
            // Rays start 16.4 degrees apart. The shift stays below 8 and the width below 7, so a
            // ray ends before the next one begins.
            float angle = i * 360 / 22f + chance.NextSingle() * 8, wide = 2 + chance.NextSingle() * 5;
            Dot a = Dot.Round(240, 240, 240, angle), b = Dot.Round(240, 240, 240, angle + wide);
            g.Pane([(240, 240), a, b], Fill.Around((240, 240), 240, White.Fade(.5f), Hour.Glow.Fade(.2f), Hour.Glow.Fade(0)));
        }
    }

    static void Sun(SKCanvas g)
    {
        var rim = Shape.Ring(66, 66, 62, 12);
        g.Pane(rim, "#fffdf2");
        SKColor[] tones = [Tone.Hex("#fff3cc"), Tone.Hex("#ffe9b0"), Tone.Hex("#fff8e2")];
        // Tints six of the twelve wedges, half the disc. The index i + 1 reaches 9 at most, so it
        // needs no wrap, and the tones run 0, 2, 1 so that neighbours differ.
        for (int i = 3; i < 9; i++)
            g.Pane([(66, 66), rim[i], rim[i + 1]], tones[i * 2 % 3]);
        g.Seam(rim, White, 2);
    }

    static void Cloud(SKCanvas g, float width, int seed) =>
        Glasswork.Cloud(g, 0, width * .16f, width, Tone.Hex("#fff6ee"), Tone.Hex("#e9a9cf"), seed, .92f);

    /// <summary>Morning mist that parts the name from the island; it thins out to both sides.</summary>
    static void Mist(SKCanvas g)
    {
        // The separate layer confines the DstIn mask below to the mist; without it the mask would
        // also cut whatever the canvas already holds.
        g.SaveLayer();
        var light = Tone.Hex("#ffd3e0");
        g.Pane(Shape.Box(0, 0, 1000, 110), Fill.Down(0, 110, light.Fade(0), light.Fade(.42f), Tone.Hex("#ffe6e0").Fade(.86f)));
        var chance = new Random(2);
        for (int i = 0; i < 9; i++)
        {
            float x = chance.NextSingle() * 900 - 100, y = 30 + i * 8, w = 260 + chance.NextSingle() * 260;
            g.Pane([(x, y), (x + w * .3f, y - 7), (x + w, y), (x + w * .6f, y + 5)], White, .22f);
        }
        using var sides = Fill.Along((0, 0), (1000, 0), (0, White.Fade(0)), (.3f, White), (.7f, White), (1, White.Fade(0))).Paint();
        // DstIn keeps what is there in proportion to the alpha of the paint, so only the fade of
        // the white counts, not its colour.
        sides.BlendMode = SKBlendMode.DstIn;
        g.DrawRect(0, 0, 1000, 110, sides);
        g.Restore();
    }

    static void Water(SKCanvas g)
    {
        // Drawn in units of a 1136 wide scene. At this scale the sprite's 240 rows take about 267
        // units, which is why the box is 270 high.
        g.Scale(1020 / 1136f);
        g.Pane(Shape.Box(0, 0, 1136, 270), Fill.Down(0, 240, Tone.Hex("#5a6fd0").Fade(.52f), Tone.Hex("#3450a8").Fade(.74f),
            Tone.Hex("#17235f")));
        Glasswork.Slivers(g, 0, 240, 1136, 568, 4, Palette.Glass, 40);
        // The sun's road on the water.
        var chance = new Random(9);
        for (int i = 0; i < 34; i++)
        {
            // Squaring near crowds the glints at the horizon and spreads them towards the viewer:
            // halfway, near = .5 gives y 62.5. The width takes its random draw before x does, so
            // swapping the two changes the picture.
            float near = i / 34f, y = 5 + near * near * 230, w = 26 + near * 90 * (.5f + chance.NextSingle()),
                x = 568 + (chance.NextSingle() - .5f) * (50 + near * 130);
            g.Pane([(x - w, y), (x, y - 1 - near * 2), (x + w, y), (x, y + 1 + near * 2)], Tone.Hex("#ffe6b4"), .62f - near * .3f);
        }
    }

    static void LogoMirror(SKCanvas g)
    {
        using var fade = Fill.Down(0, 110, White.Fade(.55f), White.Fade(.2f), White.Fade(0)).Paint();
        g.SaveLayer();
        // Mirroring about half of Base brings the base line from 150 to 0, so the name hangs from
        // the sprite's top edge.
        Glasswork.Mirrored(g, Logo.Base / 2, () => Logo.Draw(g));
        fade.BlendMode = SKBlendMode.DstIn;
        // The mask reaches 20 units past the sides because DstIn changes only what the rectangle
        // covers; a part in the margin would otherwise stay unfaded.
        g.DrawRect(-20, -20, Logo.Width + 40, 200, fade);
        g.Restore();
    }

    /// <summary>Glass close to the eye, in the lower corners.</summary>
    static void Shards(SKCanvas g, bool flip)
    {
        if (flip)
        {
            // Together these map x to 330 - x. The translation must come first: the other way
            // round the drawing would land left of the sprite.
            g.Translate(330, 0);
            g.Scale(-1, 1);
        }
        // Standing crystals: foot left and right, shoulders, tip.
        Crystal(-30, 74, 30, 34, Tone.Hex("#5f78e0"));
        Crystal(176, 254, 206, 178, Tone.Hex("#f0a0c4"));
        Crystal(58, 142, 118, 92, Tone.Hex("#7fb0f2"));
        Crystal(238, 300, 284, 214, Tone.Hex("#ffc9a8"));
        Crystal(120, 186, 140, 150, Tone.Hex("#a58bf0"));

        void Crystal(float left, float right, float tip, float top, SKColor colour)
        {
            // All inner points follow from the width. For left 58, right 142 and top 92, wide is
            // 84, the ridge is at about 93 and the shoulder at about 144.
            float wide = right - left, ridge = left + wide * .42f, shoulder = top + wide * .62f;
            Dot peak = (tip, top), a = (left, shoulder + wide * .2f), b = (ridge, shoulder + wide * .34f), c = (right, shoulder);
            g.Pane([a, peak, b], colour.Light(.72f), .96f);
            g.Pane([b, peak, c], colour.Light(.3f), .96f);
            g.Pane([a, b, (ridge - wide * .06f, 250), (left, 250)], Fill.Down(top, 250, colour.Light(.42f), colour.Deep(.1f)), .94f);
            g.Pane([b, c, (right, 250), (ridge - wide * .06f, 250)], Fill.Down(top, 250, colour.Deep(.12f), colour.Deep(.5f)), .94f);
            g.Pane([(ridge - wide * .3f, 250), (left + wide * .1f, shoulder + wide * .5f), (left + wide * .2f, shoulder + wide * .5f),
                (ridge - wide * .14f, 250)], White, .35f);
            // The foot points lie at 252, below the sprite's height of 250, so no white line runs
            // along its lower edge.
            g.Seam([a, peak, c, (right, 252), (left, 252)], White, 1.8f);
            g.Seam([b, peak], White, 1, .8f);
            g.Seam([b, (ridge - wide * .06f, 250)], White, 1, .6f);
        }
    }
}
