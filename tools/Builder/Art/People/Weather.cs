using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Nagi: the lighthouse keeper's winter coat with its short cape, and a scarf striped like the lighthouse.</summary>
public sealed class Keeper(Colours k) : Outfit(k)
{
    public override Cloth? Glove => K.Under;
    public override float[] SleeveWidths => [50, 45, 46, 44];

    public override void Behind(SKCanvas g, Trunk t)
    {
        Dot neck = t.At(60, -4);
        Muffler.Draw(g, [neck, neck + new Dot(66, 4), neck + new Dot(112, 58), neck + new Dot(98, 130), neck + new Dot(128, 206)],
            [30, 38, 42, 46, 50], 8, K, fringe: true);
    }

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 200, 430, 84, 7);
        foreach (float y in new[] { 246f, 292 })
            foreach (int side in new[] { -1, 1 })
                g.Gem(t.At(side * 17, 210).X, y, 7, K.Trim);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 216);
        g.Seam(t.Thread((-26, 60), (-24, 216)), K.Main.Rim, 2, .8f);
        foreach (float y in new[] { 128f, 164, 200 })
            foreach (int side in new[] { -1, 1 })
            {
                var p = t.At(side * 17, y);
                g.Gem(p.X, p.Y, 7, K.Trim);
            }
    }

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        // The cape: two panes that meet in front, longer at the sides.
        foreach (int side in new[] { -1, 1 })
        {
            bool dark = side * from < 0;
            Dot[] hem = [t.Edge(side, 96, 34) + new Dot(0, 18), t.At(side * 66, 112) + new Dot(0, 12), t.At(side * 36, 112),
                t.At(side * 8, 102)];
            Shape half = Shape.Smooth([t.At(side * 2, -8, true), t.Edge(side, 12, 6), t.Edge(side, 42, 26), t.Edge(side, 76, 34),
                .. hem.Select(h => h with { Corner = true })]);
            g.Piece(half, dark ? K.Main.Shade : K.Main.Base, () =>
            {
                g.Pane([t.At(side * 20, 0), t.At(side * 42, 0), t.At(side * 48, 130), t.At(side * 22, 130)], K.Main.Deep, .45f);
                g.Pane([t.Edge(side, 10, 8), t.At(side * 72, 10), t.At(side * 78, 130), t.Edge(side, 130, 40)], dark ? K.Main.Deep : K.Main.Lit, .45f);
            });
            g.Seam(Shape.Smooth([.. hem.Select(h => h + new Dot(0, -9))], false), K.Trim, 2.6f);
        }
        Dot a = t.At(-74, -6), b = t.At(74, -8), m = t.At(0, 34), end = t.At(-18, 30);
        Muffler.Draw(g, [end + new Dot(6, -8), end + new Dot(-8, 60), end + new Dot(2, 124), end + new Dot(-10, 186)], [30, 40, 42, 44], 7, K,
            fringe: true);
        Muffler.Draw(g, [a + new Dot(-6, -22), a + new Dot(4, 8), m, b + new Dot(-4, 6), b + new Dot(6, -22)], [30, 40, 46, 40, 30], 9, K);
        Muffler.Draw(g, [end + new Dot(-26, -12), end + new Dot(0, 6), end + new Dot(26, 12)], [30, 40, 34], 1, K);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .76f, new Cloth(K.Main.Shade), 1.16f);
}

/// <summary>A striped scarf along a line; a towel is one without stripes.</summary>
static class Muffler
{
    public static void Draw(SKCanvas g, Dot[] line, float[] widths, int stripes, Colours k, bool fringe = false)
    {
        var band = new Strand(line, widths);
        if (fringe)
            for (int i = -2; i <= 2; i++)
                g.Pane([band.At(1, i * .4f - .2f), band.At(1, i * .4f + .2f), band.Past(1.09f, i * .42f)], i % 2 == 0 ? k.Second.Base : k.Under.Base);
        g.Piece(band.Outline(false), k.Under.Base, () =>
        {
            for (int i = stripes > 1 ? 1 : 0; i < stripes; i += 2)
                g.Pane(band.Part(i / (float)stripes, (i + 1f) / stripes, _ => -1.3f, _ => 1.3f, 3), k.Second.Base);
            g.Pane(band.Part(0, 1, q => .25f + .2f * MathF.Sin(q * 9), _ => 1.3f), k.Second.Deep, .26f);
            g.Pane(band.Part(0, 1, _ => -1.3f, q => -.62f + .1f * MathF.Sin(q * 7)), SKColors.White, .4f);
        }, .95f, 1.6f);
    }
}

/// <summary>Iori: a wide white raincoat whose hood is tied like that of a doll for fine weather.</summary>
public sealed class Raincoat(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [48, 48, 52, 60];
    public override Cloth Shoes => K.Under;
    public override Cloth Legs => "#35507e";
    public override SKColor Ribbon => K.Trim;

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 150, 410, 104, 8);
        foreach (float y in new[] { 190f, 236, 282 })
            g.Gem(t.At(0, 172).X, y, 8, K.Under.Base);
        foreach (int side in new[] { -1, 1 })
        {
            Dot p = t.At(side * 56, 250);
            g.Piece([(p.X - 24, p.Y), (p.X + 24, p.Y), (p.X + 22, p.Y + 16), (p.X - 22, p.Y + 16)], K.Main.Shade, null, .9f, 1.4f, K.Second.Base);
        }
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 172);
        g.Seam(t.Thread((0, 20), (0, 172)), K.Second.Base, 2.4f);
        foreach (float y in new[] { 108f, 142 })
        {
            var p = t.At(0, y);
            g.Gem(p.X, p.Y, 8, K.Under.Base);
        }
    }

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        // The hood's hem lies on the shoulders in soft points; a cord gathers it at the neck.
        Dot[] hem = [.. Enumerable.Range(0, 7).Select(i => t.At(-96 + i * 32, 66 + 14 * MathF.Sin(i * MathF.PI / 6)) + new Dot((i - 3) * 8, i % 2 * 12))];
        g.Piece(Shape.Smooth([t.At(-50, -16, true), t.Edge(-1, 14, 6), .. hem.Select(h => h with { Corner = true }), t.Edge(1, 14, 6), t.At(50, -16, true)]),
            K.Main.Base, () =>
        {
            for (int i = 0; i < 6; i++)
                g.Pane([t.At(-40 + i * 16, -10), hem[i], hem[i] * .5f + hem[i + 1] * .5f], i * from < -2 ? K.Main.Deep : K.Main.Shade, .6f);
        }, .95f, 1.5f, K.Main.Deep);
        Dot m = t.At(0, 14);
        g.Seam(Shape.Smooth([t.At(-58, -4), t.At(-30, 10), m, t.At(30, 10), t.At(58, -4)], false), K.Trim, 6);
        foreach (int side in new[] { -1, 1 })
        {
            g.Seam(Shape.Smooth([m, m + new Dot(side * 12, 30), m + new Dot(side * 17, 74)], false), K.Trim, 4);
            g.Gem(m.X + side * 17, m.Y + 78, 6, K.Under.Base);
            g.Piece(Shape.Smooth([m with { Corner = true }, m + new Dot(side * 18, -17), (m + new Dot(side * 38, -9)) with { Corner = true },
                (m + new Dot(side * 36, 14)) with { Corner = true }, m + new Dot(side * 16, 12)]), K.Trim, () =>
                g.Pane([m, m + new Dot(side * 40, 2), m + new Dot(side * 36, 20), m + new Dot(0, 16)], K.Trim.Deep(.3f), .6f));
        }
        g.Gem(m.X, m.Y, 9, K.Trim.Light(.3f));
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        g.Piece(arm.Lower.Part(.86f, 1, _ => -1.04f, _ => 1.04f, 2), K.Main.Base, () => g.Pane(arm.Lower.Part(.8f, 1, _ => .1f, _ => 1.2f, 2),
            K.Main.Shade, .8f), .9f, 1.6f, K.Second.Base);
        g.Pane(arm.Lower.Part(.95f, 1, _ => -.92f, _ => .92f, 2), K.Second.Base);
    }
}
