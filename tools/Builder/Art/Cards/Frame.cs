/*
 * Paints what lies around a card's picture, on a card of 600 by 800 units. Rarity.Level decides
 * how much appears: the halo from 2, corner shards from 3, wings and foil from 4, and colours of
 * its own at 5. A Frame keeps no state between calls but draws at once, so the caller's order is
 * the depth: Halo and Wings before the figure, Foil after it. Foil and both plates are cut to
 * Window, the inner edge of the border.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>One of the five rarities: its metal, and how much glass its frame carries.</summary>
public sealed record Rarity(string Name, int Level, SKColor Metal, SKColor Bright, SKColor Dark)
{
    static Rarity Of(string name, int level, string metal, string bright, string dark) => new(name, level, Hex(metal), Hex(bright), Hex(dark));

    /// <summary>
    /// The key repeats Name, which is also the text printed on the card. Dark is simply the last
    /// tone of the metal, and for UR and LR it is a bright pink or orange.
    /// </summary>
    public static readonly Dictionary<string, Rarity> All = new()
    {
        ["N"] = Of("N", 1, "#8c9ac4", "#dfe6fa", "#6673a6"),
        ["R"] = Of("R", 2, "#2f86c9", "#b9f1ff", "#2a5fb0"),
        ["SR"] = Of("SR", 3, "#c98a2a", "#fff0bf", "#b06a18"),
        ["UR"] = Of("UR", 4, "#e8a93a", "#fff8dc", "#ff8f6b"),
        ["LR"] = Of("LR", 5, "#7fe9f5", "#ffffff", "#ff9ad0"),
    };
}

/// <summary>What surrounds the picture of a card: ring, wings and frame by rarity, the plate with the names, the element's sign.</summary>
public sealed class Frame(SKCanvas g, Element element, Rarity rarity)
{
    /// <summary>
    /// The gap between the two outlines is the border, 13 units wide. These arrays are shared by
    /// all frames and must not be written to.
    /// </summary>
    static readonly Dot[] Outer = Shape.Cut(3, 3, 594, 794, 36), Inner = Shape.Cut(16, 16, 568, 768, 30);

    public static Shape Window => Inner;

    /// <summary>
    /// Level 5 ignores its own metal here and takes fixed rainbow stops; the others alternate Metal
    /// and Bright from the upper left to the lower right.
    /// </summary>
    Fill Metal() => rarity.Level == 5
        ? Fill.Along((0, 0), (600, 800), Hex("#7fe9f5"), SKColors.White, Hex("#ffb3dc"), Hex("#fff2b0"), Hex("#9cf5c9"), SKColors.White, Hex("#a58bff"))
        : Fill.Along((0, 0), (600, 800), rarity.Metal, rarity.Bright, rarity.Metal, rarity.Bright, rarity.Dark);

    /// <summary>The ring of motes that everybody carries behind the head, from R on.</summary>
    public void Halo(float x, float y, float radius)
    {
        if (rarity.Level < 2)
            return;
        using var line = new SKPaint { IsAntialias = true, Color = SKColors.White.Fade(.85f), Style = SKPaintStyle.Stroke, StrokeWidth = 3 };
        g.DrawCircle(x, y, radius, line);
        (line.StrokeWidth, line.Color) = (1, SKColors.White.Fade(.6f));
        g.DrawCircle(x, y, radius + 12, line);
        // 24 motes, 15 degrees apart, close the circle midway between the two lines. Every third
        // is large and in the element's colour, which makes 8.
        for (int i = 0; i < 24; i++)
        {
            Dot p = Dot.Round(x, y, radius + 6, i * 15);
            g.Gem(p.X, p.Y, i % 3 == 0 ? 6.5f : 3, i % 3 == 0 ? element.Main : SKColors.White);
        }
    }

    /// <summary>How far the wings of an LR card reach over its edge: at the sides and above.</summary>
    const float Aside = 26, Above = 62;

    /// <summary>Long shards that fan out behind the shoulders of UR (four a side) and LR (six, which burst the frame).</summary>
    public void Wings(float x, float y)
    {
        int count = rarity.Level switch { 5 => 6, 4 => 4, _ => 0 };
        // Counting down paints the steepest shard last, on top of its neighbours; a count of 0
        // draws nothing.
        for (int i = count - 1; i >= 0; i--)
            foreach (int side in new[] { -1, 1 })
            {
                // Angles start at -78 degrees, nearly straight up, and open downwards. Lengths
                // shrink in pairs, as the odd i gets its 26 back: UR has 310, 310, 258, 258.
                float turn = (-78 + i * (count > 4 ? 21 : 24)) * MathF.PI / 180,
                    length = (count > 4 ? i == 0 ? 700 : 470 : 310) - i * 26 + i % 2 * 26, wide = 30 + i * 2;
                var (sin, cos) = MathF.SinCos(turn);
                // Keeps an LR tip within Above and Aside. With x and y at 300, the first shard is
                // cut from 700 to 362 / .978, about 370. Shards that point down have a positive
                // sine, so the .01 makes the upper limit too large to count.
                if (count > 4)
                    length = MathF.Min(length, MathF.Min((y + Above) / MathF.Max(.01f, -sin), ((side > 0 ? 600 - x : x) + Aside - 40) / cos));
                // Turns a place along and across the shard into card units, starting 40 beside x
                // and mirrored by side.
                Dot At(float along, float across) => (x + side * (40 + cos * along - sin * across), y + sin * along + cos * across);
                Dot[] shard = [At(0, 0), At(length * .62f, -wide), At(length, -wide * .1f), At(length * .72f, wide * .7f)];
                g.Pane(shard, element.Ramp[(i + 1) % 4], .92f);
                g.Pane([shard[0], shard[1], shard[2]], SKColors.White, .55f);
                g.Pane([shard[0], At(length * .5f, 0), shard[3]], element.Ramp[4], .4f);
                g.Seam(shard, SKColors.White, 1.8f);
                g.Seam(Shape.Smooth([shard[0], shard[2]], false), SKColors.White, 1.4f);
            }
    }

    public void Border()
    {
        // Even-odd filling leaves the inner polygon open, so the metal covers only the band
        // between the two.
        var ring = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        ring.AddPoly([.. Outer.Select(p => (SKPoint)p)], true);
        ring.AddPoly([.. Inner.Select(p => (SKPoint)p)], true);
        g.Pane(new Shape(ring.Detach()), Metal());
        g.Seam(Outer, Palette.Night, 2);
        g.Seam(Inner, SKColors.White, 2.4f, .9f);
        if (rarity.Level < 3)
            return;
        SKColor[] tones = rarity.Level == 5
            ? [SKColors.White, Hex("#9ff0f7"), Hex("#ffb3dc"), Hex("#a58bff")]
            : [rarity.Bright.Light(.3f), rarity.Bright, rarity.Metal, rarity.Dark];
        // Corner is drawn for the upper left and turned by quarter turns for the rest. It indexes
        // tones from 0 to 3, so both lists above need four colours.
        foreach (var (x, y, turn) in new[] { (8f, 8f, 0f), (592, 8, 90), (592, 792, 180), (8, 792, 270) })
            g.At(x, y, () => Corner(tones), rarity.Level switch { 3 => .8f, 4 => 1.1f, _ => 1.36f }, turn);
    }

    /// <summary>Glass shards grow from the corners.</summary>
    void Corner(SKColor[] tones)
    {
        (Dot[] Shard, int Tone)[] shards =
        [
            ([(-6, -6), (92, 2), (40, 16)], 1), ([(-6, -6), (2, 92), (16, 40)], 2), ([(-6, -6), (40, 16), (30, 30)], 0),
            ([(-6, -6), (16, 40), (30, 30)], 3), ([(40, 16), (54, 12), (46, 30)], 2), ([(16, 40), (12, 54), (30, 46)], 1),
        ];
        foreach (var (shard, tone) in shards)
        {
            g.Pane(shard, tones[tone]);
            g.Seam(shard, SKColors.White, 1.5f);
        }
    }

    /// <summary>Motes in front, away from the face, and streaks of light.</summary>
    public void Foil(Dot face)
    {
        if (rarity.Level < 4)
            return;
        // A fixed seed puts the motes in the same places on each build.
        var chance = new Random(99);
        SKColor[] tones = [element.Main, SKColors.White, Palette.Glass, Palette.Gold];
        // i rises only when a mote is placed, so a pick within 190 of the face is drawn again and
        // the total stays at 20 or 10.
        for (int i = 0; i < (rarity.Level == 5 ? 20 : 10);)
        {
            Dot p = (chance.NextSingle() * 540 + 30, chance.NextSingle() * 560 + 80);
            if ((p - face).Length < 190)
                continue;
            g.Gem(p.X, p.Y, 3 + chance.NextSingle() * 7, tones[i++ % 4], .9f);
        }
        if (rarity.Level == 5)
            g.Inside(Window, () =>
            {
                g.Pane([(-20, 560), (620, 150), (620, 190), (-20, 640)], SKColors.White, .1f);
                g.Pane([(-20, 670), (620, 230), (620, 240), (-20, 690)], SKColors.White, .16f);
            });
    }

    /// <summary>The plate of small cards: only what can still be read there.</summary>
    public void SmallPlate(string name)
    {
        g.Inside(Window, () => g.Pane(Shape.Box(0, 616, 600, 184), PlateGlass));
        Letters(40, 752, 84);
        // Shrinks a long name but never enlarges a short one: a width of 500 at size 62 gives 62 *
        // 380 / 500, about 47.
        float size = MathF.Min(62, 62 * 380 / Brush.TextWidth(name, 62));
        g.Text(name, 562, 748, size, SKColors.White, SKTextAlign.Right, Palette.Night, 11);
    }

    /// <summary>
    /// Clear at the top, so the picture fades into the plate without an edge; the end at 784 is the
    /// window's lower edge.
    /// </summary>
    static Fill PlateGlass => Fill.Along((0, 616), (0, 784), (0, Palette.Night.Fade(0)), (.34f, Palette.Night.Fade(.8f)), (1, Palette.Abyss.Fade(.96f)));

    void Letters(float x, float y, float size)
    {
        g.Save();
        g.Translate(x, y);
        // A negative skew leans the letters to the right. Save and Restore keep it from whatever
        // is drawn next.
        g.Skew(-.2f, 0);
        float high = size * .74f;
        // The two middle stops lie close together, which gives a sharp horizon as on polished
        // metal. The fill is measured from the baseline at 0, after the Translate.
        Fill letters = rarity.Level == 5
            ? Fill.Along((0, -high), (0, 4), (0, SKColors.White), (.45f, Hex("#a9f3ff")), (.55f, Hex("#ff9ad0")), (1, Hex("#fff0bf")))
            : Fill.Along((0, -high), (0, 4), (0, SKColors.White), (.48f, rarity.Bright), (.52f, rarity.Metal), (1, rarity.Bright));
        g.Text(rarity.Name, 0, 0, size, letters, SKTextAlign.Left, Palette.Night, size / 6);
        g.Restore();
    }

    /// <summary>Night glass with a waterline between who it is and which day.</summary>
    public void Plate(string name, string title)
    {
        g.Inside(Window, () =>
        {
            g.Pane(Shape.Box(0, 616, 600, 184), PlateGlass);
            g.Pane([(40, 706), (560, 706), (540, 708.4f), (60, 708.4f)], SKColors.White, .9f);
        });
        Letters(44, 696, 60);
        float size = MathF.Min(44, 44 * 350 / Brush.TextWidth(name, 44));
        g.Text(name, 554, 694, size, SKColors.White, SKTextAlign.Right, Palette.Night, 8);
        size = MathF.Min(27, 27 * 340 / Brush.TextWidth(title, 27));
        g.Text(title, 554, 744, size, Palette.Mist, SKTextAlign.Right);
        // Five places are always shown: filled up to Level, outlined beyond it, so an SR card has
        // three filled and two empty.
        for (int i = 0; i < 5; i++)
            if (i < rarity.Level)
                g.Gem(60 + i * 27, 735, 9.5f, rarity.Metal);
            else
                g.Seam((Dot[])[(60 + i * 27, 724), (68 + i * 27, 735), (60 + i * 27, 746), (52 + i * 27, 735)], Hex("#7d8bc4"), 1.5f);
    }

    public void Badge()
    {
        g.Pane(Shape.Ring(62, 66, 41), SKColors.White);
        g.Stone(Shape.Ring(62, 66, 37), element.Main.Deep(.3f), 7, 0);
        // The element has to be in Palette.Elements, as IndexOf gives -1 otherwise, and its place
        // there picks the sign.
        g.At(42, 46, () => Stones.Sign(g, Array.IndexOf(Palette.Elements, element)), 1);
    }
}
