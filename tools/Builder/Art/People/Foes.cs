using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>
/// The reflections that rise from the tide: violet glass with one burning core. Each is drawn in a square of 600 units and lies in
/// the bundle of its id, its icon in CharaFace_ID.
/// </summary>
sealed class Foes : IMaker, ISheet
{
    static readonly SKColor Bright = Hex("#d9d0ff"), Glass = Hex("#8d7cf0"), Deep = Hex("#43379e"), Dark = Hex("#1f195a");

    /// <summary>A body that several kinds of enemies share, each with its own heart.</summary>
    /// <param name="X">With Y and Reach what its icon shows, heart included.</param>
    /// <param name="Core">Where the heart burns.</param>
    sealed record Foe(string Id, string Name, Action<SKCanvas, Heart> Draw, Dot Core, float X, float Y, float Reach);

    static readonly Dictionary<string, Foe> All = new Foe[]
    {
        new("en_shizuku", "シズク", Drop, (300, 404), 300, 340, 190), new("en_utsushi", "ウツシ", Double, (300, 322), 300, 210, 175),
        new("en_uo", "ガラスウオ", Fish, (165, 296), 230, 280, 170),
        new("en_boushi", "カゲボウシ", Hat, (300, 330), 300, 200, 185), new("en_kasa", "ワスレガサ", Umbrella, (300, 210), 300, 230, 210),
        new("en_kujira", "サカサクジラ", Whale, (250, 372), 200, 330, 210),
    }.ToDictionary(foe => foe.Id);

    /// <summary>The enemies whose bodies the others have.</summary>
    public static IEnumerable<string> Bodies => All.Keys;

    /// <summary>How an enemy of the table is called.</summary>
    public static string NameOf(Row enemy) => enemy.Get("name", Of(enemy).Name);

    static Foe Of(Row enemy) => All.GetValueOrDefault(Tables.Characters.BodyOf(enemy))
        ?? throw enemy.Fault($"{enemy["id"]} has no picture: draw one in tools/Builder/Art/People/Foes.cs");

    /// <summary>What burns in an enemy of the table.</summary>
    public static Heart HeartOf(Row enemy) => enemy.Pick("heart", Heart.All, enemy.Get("heart", "rose"));

    static readonly string[] Sources = ["tools/Builder/Art/Core",
        .. new[] { "Foes", "Heart", "Jewel" }.Select(name => $"tools/Builder/Art/People/{name}.cs")];

    public IEnumerable<Job> Jobs(string top) => Tables.Characters.Enemies(top).Select(enemy =>
    {
        string id = enemy["id"], file = $"bundles/{id}/{id}.webp";
        var (foe, heart) = (Of(enemy), HeartOf(enemy));
        return new Job($"enemies/{id}", [file, People.IconFile(id)], Sources, folder =>
        {
            using var whole = Picture.Draw(600, 600, g => g.Contour(2.6f, on => Paint(on, foe, heart)), 1.5f);
            Picture.SaveWebp(Path.Combine(folder, file), whole);
            using var icon = Picture.Draw(96, 96, g => Icon(g, foe, heart));
            Picture.Save(Path.Combine(folder, People.IconFile(id)), icon);
        })
        {
            Data = $"{foe.Id} {heart}",
        };
    });

    /// <summary>The glass around a heart with a habit takes its colour, like that of the figures.</summary>
    static void Paint(SKCanvas g, Foe foe, Heart heart)
    {
        if (heart == Heart.Rose)
        {
            foe.Draw(g, heart);
            return;
        }
        const float Reach = 230;
        g.SaveLayer();
        foe.Draw(g, heart);
        using (var stain = Fill.Around(foe.Core, Reach, heart.Fire, heart.Fire.Fade(.75f), heart.Fire.Fade(.3f), heart.Fire.Fade(0)).Paint())
        {
            stain.BlendMode = SKBlendMode.Color;
            g.DrawCircle(foe.Core.X, foe.Core.Y, Reach, stain);
        }
        using var inside = new SKPaint { BlendMode = SKBlendMode.DstIn };
        g.SaveLayer(inside);
        foe.Draw(g, heart);
        g.Restore();
        g.Restore();
    }

    static void Icon(SKCanvas g, Foe foe, Heart heart)
    {
        Dot middle = (40, 40);
        Dot[] rim = [(0, 0), (40, 0), (96, 0), (96, 50), (96, 96), (50, 96), (0, 96), (0, 44)];
        SKColor[] night = [Hex("#2c1d78"), Hex("#3a2f8c"), Hex("#1d1754"), Hex("#4a2f86")];
        for (int i = 0; i < rim.Length; i++)
            g.Piece([rim[i], rim[(i + 1) % rim.Length], middle], night[i % 4], null, .3f, .8f);
        g.Save();
        g.Translate(48, 48);
        g.Scale(44 / foe.Reach);
        g.Translate(-foe.X, -foe.Y);
        g.Contour(3.4f * foe.Reach / 100, on => Paint(on, foe, heart));
        g.Restore();
    }

    public string Name => "foes";

    /// <summary>Every enemy of the table.</summary>
    public SKImage Draw(string top)
    {
        const int Columns = 6, Size = 600, RowHeight = 630;
        var foes = Tables.Characters.Enemies(top);
        return Picture.Draw(Columns * Size, (foes.Count + Columns - 1) / Columns * RowHeight, g =>
        {
            g.Clear(Hex("#3f6fc0"));
            foreach (var (i, enemy) in foes.Index())
                g.At(i % Columns * Size, i / Columns * RowHeight, () =>
                {
                    var (foe, heart) = (Of(enemy), HeartOf(enemy));
                    g.Contour(2.6f, on => Paint(on, foe, heart));
                    g.At(500, 500, () => g.Inside(Shape.Box(0, 0, 96, 96), () => Icon(g, foe, heart)));
                    g.Text(NameOf(enemy), 90, 600, 26, SKColors.White, outline: Palette.Night);
                });
        }, 1);
    }

    /// <summary>A body of glass: planes from its edge to a hub, each in the tone that the light from the upper left gives it.</summary>
    static void Cut(SKCanvas g, Dot[] edge, Dot hub, float dark = 0, float alpha = .94f)
    {
        for (int i = 0; i < edge.Length; i++)
        {
            Dot a = edge[i], b = edge[(i + 1) % edge.Length], out_ = (a + b) * .5f - hub;
            float lit = -(out_.X * .55f + out_.Y * .8f) / MathF.Max(1, out_.Length) + (i % 2 == 0 ? .14f : -.14f) - dark;
            SKColor tone = lit > .4f ? Glass.Mix(Bright, (lit - .4f) * 1.4f) : lit > -.2f ? Deep.Mix(Glass, (lit + .2f) / .6f)
                : Dark.Mix(Deep, Math.Clamp((lit + 1) / .8f, 0, 1));
            g.Pane([a, b, hub], tone, alpha);
            g.Seam([a, b, hub], Bright, 1.4f, .55f);
        }
        g.Seam(edge, SKColors.White, 1.8f, .8f);
    }

    static void Burn(SKCanvas g, Heart heart, float x, float y, float r)
    {
        g.Glow(x, y, r * 3.2f, heart.Fire, .5f);
        g.Gem(x, y, r, heart.Fire);
        g.Gem(x, y, r * .4f, SKColors.White, .9f);
    }

    static void Drop(SKCanvas g, Heart heart)
    {
        Cut(g, [(300, 60), (352, 180), (430, 290), (452, 390), (400, 490), (300, 530), (200, 490), (148, 390), (170, 290),
            (248, 180)], (290, 350));
        // Somebody's window, still lit.
        g.Piece([(236, 460), (236, 350), (300, 300), (364, 350), (364, 460)], Dark, () =>
        {
            g.Pane(Shape.Box(258, 366, 84, 78), Fill.Down(366, 444, heart.Fire.Mix(heart.Pale, .6f), heart.Fire));
            g.Seam("M300 366L300 444M258 404L342 404", Dark, 6);
        }, .9f, 2.4f);
        Burn(g, heart, 300, 404, 15);
        g.Pane([(196, 330), (232, 246), (252, 240), (222, 350), (206, 400)], SKColors.White, .6f);
        foreach (var (x, y, r) in new[] { (120f, 190f, 22f), (480, 200, 16), (510, 470, 20), (96, 460, 14) })
            Cut(g, [(x, y - r * 1.8f), (x + r, y), (x, y + r), (x - r, y)], (x, y));
    }

    static void Double(SKCanvas g, Heart heart)
    {
        // A pupil of glass, the wrong way round; where the face was, breath on a mirror.
        Cut(g, [(236, 590), (250, 440), (350, 440), (364, 590)], (300, 500), .3f);
        Cut(g, [(226, 250), (160, 300), (120, 430), (150, 446), (210, 350)], (176, 352), -.1f);
        Cut(g, [(374, 250), (440, 300), (486, 420), (456, 440), (390, 350)], (424, 352), .3f);
        Cut(g, [(250, 232), (350, 232), (396, 262), (372, 370), (420, 500), (180, 500), (228, 370), (204, 262)], (300, 350));
        g.Piece([(252, 234), (300, 300), (348, 234), (380, 262), (302, 346), (220, 262)], Dark, null, .9f, 2);
        g.Pane([(290, 344), (310, 344), (318, 424), (300, 440), (282, 424)], Bright, .8f);
        Cut(g, [(300, 40), (364, 62), (396, 126), (384, 206), (340, 238), (300, 246), (260, 238), (216, 206), (204, 126),
            (236, 62)], (300, 120));
        Shape face = Shape.Smooth([(232, 132), (300, 110), (368, 132), (356, 198), (300, 234), (244, 198)]);
        g.Piece(face, Hex("#cfc8f6"), () =>
        {
            for (int i = 0; i < 5; i++)
                g.Pane([(220, 140 + i * 22), (300, 126 + i * 24), (384, 144 + i * 20), (300, 140 + i * 22)], SKColors.White, .5f);
        }, 1, 2);
        foreach (int side in new[] { -1, 1 })
            g.Seam(Shape.Smooth([(300 + side * 16, 168), (300 + side * 30, 174), (300 + side * 44, 168)], false), Deep, 4, .7f);
        Cut(g, [(204, 130), (236, 60), (300, 38), (364, 60), (396, 130), (364, 122), (340, 92), (310, 124), (270, 90),
            (240, 126)], (300, 66), -.1f);
        Burn(g, heart, 300, 322, 17);
        foreach (var (x, y) in new[] { (90f, 250f), (520, 280), (500, 140), (110, 120) })
            Cut(g, [(x, y - 26), (x + 14, y + 4), (x - 4, y + 26), (x - 16, y)], (x, y));
    }

    static void Fish(SKCanvas g, Heart heart)
    {
        foreach (var (x, y, k, core) in new[] { (440f, 120f, .5f, false), (470, 470, .58f, false), (120, 520, .42f, false),
            (270, 290, 1f, true) })
            g.At(x, y, () =>
            {
                Cut(g, [(150, 0), (250, -100), (226, -4), (256, 96)], (206, 0), .1f);
                Cut(g, [(-20, -78), (70, -150), (110, -52)], (50, -88));
                Cut(g, [(0, 70), (50, 136), (86, 50)], (44, 84), .3f);
                Cut(g, [(-220, 6), (-150, -62), (-40, -92), (70, -72), (156, -10), (156, 12), (70, 64), (-50, 84), (-156, 54)], (-30, -6));
                // Scales: old tickets, each with its hole.
                for (int row = 0; row < 3; row++)
                    for (int i = 0; i < 5; i++)
                        g.At(-66 + i * 40 + row % 2 * 16, -34 + row * 32, () => g.Piece(Shape.Cut(-17, -11, 34, 22, 4),
                            (i + row) % 3 == 0 ? Hex("#ffe6f0") : Bright, () =>
                        {
                            g.Pane(Shape.Box(-17, -3, 22, 5), Glass, .7f);
                            g.Pane(Shape.Ring(10, 0, 3.4f, 6), Deep);
                        }, .9f, 1.1f), 1, -8 + (i * 5 + row * 3) % 16);
                g.Pane(Shape.Ring(-152, -8, 17, 8), Dark);
                g.Seam(Shape.Ring(-152, -8, 17, 8), SKColors.White, 2.4f);
                g.Gem(-154, -10, 8, core ? heart.Fire : Bright);
                if (core)
                    Burn(g, heart, -104, 16, 15);
            }, k, core ? 6 : -8);
    }

    static void Hat(SKCanvas g, Heart heart)
    {
        // The long shadow, a coat that ends in evening.
        Cut(g, [(240, 236), (360, 236), (424, 320), (396, 440), (452, 560), (382, 590), (340, 540), (300, 596), (252, 540), (210, 590),
            (148, 556), (204, 440), (176, 320)], (300, 390), .34f);
        g.Piece(Shape.Smooth([(250, 244, true), (350, 244, true), (336, 420), (300, 520, true), (264, 420)]), Palette.Abyss, () =>
        {
            var chance = new Random(4);
            for (int i = 0; i < 26; i++)
                g.Pane(Shape.Star(256 + chance.NextSingle() * 88, 256 + chance.NextSingle() * 230, 3 + chance.NextSingle() * 4, 1.4f),
                    SKColors.White, .9f);
        }, .9f, 2);
        Burn(g, heart, 300, 330, 17);
        Cut(g, [(176, 320), (120, 380), (100, 470), (130, 476), (196, 400)], (148, 400), .2f);
        Cut(g, [(424, 320), (470, 300), (486, 226), (458, 220), (420, 290)], (448, 276), .1f);
        g.Piece(Shape.Smooth([(240, 196, true), (360, 196, true), (356, 238), (300, 258), (244, 238)]), Dark,
            () => g.Pane([(240, 196), (300, 196), (270, 250)], Deep), .8f, 2);
        foreach (int side in new[] { -1, 1 })
            g.Pane([(300 + side * 18, 214), (300 + side * 44, 208), (300 + side * 36, 222)], Bright);
        // The hat, raised for a greeting.
        g.At(300, 150, () =>
        {
            Cut(g, [(-150, 30), (-60, 14), (60, 14), (150, 30), (90, 54), (-90, 54)], (0, 34));
            Cut(g, [(-82, 22), (-74, -96), (-30, -112), (34, -108), (78, -90), (82, 22)], (-8, -40));
            g.Piece([(-82, -4), (82, -4), (82, 22), (-82, 22)], heart.Fire, () => g.Pane(Shape.Box(10, -10, 80, 40),
                heart.Fire.Deep(.5f), .6f), .9f, 2);
        }, 1, -7);
    }

    static void Umbrella(SKCanvas g, Heart heart)
    {
        g.Piece([(292, 60), (308, 60), (308, 520), (292, 520)], Deep, () => g.Pane(Shape.Box(292, 60, 6, 470), Bright, .8f), .9f, 1.6f);
        g.Seam("M300 510C300 580 370 580 370 524", Deep, 15);
        g.Seam("M300 510C300 580 370 580 370 524", Bright, 3);
        Dot top = (300, 60);
        Dot[] rim = [(36, 306), (116, 268), (204, 318), (300, 276), (396, 318), (484, 268), (564, 306)];
        for (int i = 0; i < 6; i++)
        {
            Dot a = rim[i], b = rim[i + 1];
            Cut(g, [top, Rib(i + 1), b, (a + b) * .5f + new Dot(0, -16), a, Rib(i)], (top + a + b) * (1 / 3f), -.35f + i * .18f);
        }
        Dot Rib(int i) => (top + rim[i]) * .5f + new Dot((i - 3) * 13, -30);

        // One great eye, and what people have left behind.
        g.Piece(Shape.Smooth([(226, 212, true), (300, 168), (374, 212, true), (300, 250)]), Palette.Abyss, null, 1, 3);
        Burn(g, heart, 300, 210, 25);
        foreach (var (x, y, long_) in new[] { (36f, 306f, 50f), (116, 268, 110), (204, 318, 70), (396, 318, 90),
            (484, 268, 64), (564, 306, 56) })
            g.Seam(Shape.Smooth([(x, y), (x, y + long_)], false), Bright, 2);
        g.At(116, 378, () => Glove(g));
        g.At(484, 332, () => Glove(g), .8f, 10);
        foreach (var (x, y) in new[] { (204f, 388f), (564, 362) })
        {
            using var ring = new SKPaint { IsAntialias = true, Color = Bright, Style = SKPaintStyle.Stroke, StrokeWidth = 7 };
            g.DrawCircle(x, y + 14, 14, ring);
            g.Seam($"M{x} {y + 28}L{x} {y + 76}M{x} {y + 74}L{x + 15} {y + 74}M{x} {y + 60}L{x + 12} {y + 60}", Bright, 7);
        }
        g.At(396, 408, () => Cut(g, [(-24, 0), (24, 0), (30, 60), (-30, 60)], (0, 30)));
        g.At(36, 356, () => Cut(g, [(0, -6), (20, 22), (0, 50), (-20, 22)], (0, 22)));
    }

    static void Glove(SKCanvas g) =>
        Cut(g, [(-20, 0), (20, 0), (24, 40), (40, 34), (42, 50), (22, 66), (20, 104), (8, 104), (6, 112), (-6, 112), (-8, 104), (-20, 100),
        (-26, 40)], (0, 46));

    static void Whale(SKCanvas g, Heart heart)
    {
        // It swims on its back; on its belly stands the school, upside down to us no longer.
        Cut(g, [(500, 330), (560, 240), (596, 190), (588, 280), (598, 350), (560, 344)], (556, 296), -.1f);
        Cut(g, [(16, 330), (60, 268), (170, 244), (330, 250), (450, 280), (540, 316), (540, 350), (450, 420), (330, 478), (180, 480),
            (70, 424)], (250, 350), .05f);
        Cut(g, [(250, 440), (330, 440), (380, 560), (310, 540)], (312, 490), .3f);
        for (int i = 0; i < 7; i++)
            g.Seam(Shape.Smooth([(40 + i * 8, 322 - i * 9), (180, 300 - i * 6), (330 + i * 14, 284 - i * 3)], false), Bright, 2.2f, .6f);
        (float X, float Wide, float High)[] towers = [(130, 44, 80), (182, 36, 130), (226, 54, 180), (288, 40, 140),
            (336, 50, 96), (392, 34, 64)];
        foreach (var (x, wide, high) in towers)
        {
            float foot = 258 + MathF.Abs(x - 250) * .06f;
            Cut(g, [(x, foot), (x, foot - high), (x + wide / 2, foot - high - wide * .8f), (x + wide, foot - high), (x + wide, foot)],
                (x + wide * .4f, foot - high * .6f), -.2f);
            for (float y = foot - 22; y > foot - high + 8; y -= 26)
                g.Pane(Shape.Box(x + wide * .3f, y - 8, wide * .22f, 12), heart.Pale);
        }
        g.Piece(Shape.Smooth([(92, 396, true), (112, 380), (136, 392, true), (114, 404)]), Palette.Abyss, null, 1, 2.4f);
        g.Gem(114, 392, 7, Bright);
        g.Seam(Shape.Smooth([(24, 342), (90, 352), (180, 336)], false), SKColors.White, 3, .8f);
        Burn(g, heart, 250, 372, 24);
        foreach (var (x, y) in new[] { (60f, 530f), (180, 552), (450, 520), (520, 460) })
            Cut(g, [(x, y - 22), (x + 11, y), (x, y + 12), (x - 11, y)], (x, y));
    }
}
