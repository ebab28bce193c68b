using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Nagi: the lighthouse keeper's winter coat with its short cape, and a scarf striped like the lighthouse.</summary>
public sealed class Keeper(Colours k) : Outfit(k)
{
    public override Cloth? Glove => K.Under;
    public override float[] SleeveWidths => [50, 45, 46, 44];

    // The scarf has twelve stripes of coral, one for each second of the lamp's round: four behind, three in front, four around the neck, the knot.
    public override void Behind(SKCanvas g, Trunk t)
    {
        Dot neck = t.At(60, -4);
        Scarf(g, [neck, neck + new Dot(66, 4), neck + new Dot(112, 58), neck + new Dot(98, 130), neck + new Dot(128, 206)], [30, 38, 42, 46, 50], 8,
            fringe: true);
    }

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 200, 430, 84, 7);
        Buttons(g, t, 17, 7, K.Trim, 246, 292);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 216);
        g.Seam(t.Thread((-26, 60), (-24, 216)), K.Main.Rim, 2, .8f);
        Buttons(g, t, 17, 7, K.Trim, 126, 157, 188);
    }

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        // The cape: two panes that meet in front, longer at the sides.
        foreach (int side in new[] { -1, 1 })
        {
            bool dark = side * from < 0;
            Dot[] hem = [t.Edge(side, 96, 34) + new Dot(0, 18), t.At(side * 66, 112) + new Dot(0, 12), t.At(side * 36, 112), t.At(side * 8, 102)];
            g.Piece(Shape.Smooth([t.At(side * 2, -8, true), t.Edge(side, 12, 6), t.Edge(side, 42, 26), t.Edge(side, 76, 34),
                .. hem.Select(h => h with { Corner = true })]), dark ? K.Main.Shade : K.Main.Base, () =>
            {
                g.Pane([t.At(side * 20, 0), t.At(side * 42, 0), t.At(side * 48, 130), t.At(side * 22, 130)], K.Main.Deep, .45f);
                g.Pane([t.Edge(side, 10, 8), t.At(side * 72, 10), t.At(side * 78, 130), t.Edge(side, 130, 40)], dark ? K.Main.Deep : K.Main.Lit, .45f);
            });
            g.Seam(Shape.Smooth([.. hem.Select(h => h - new Dot(0, 9))], false), K.Trim, 2.6f);
        }
        Dot a = t.At(-74, -6), b = t.At(74, -8), end = t.At(-18, 30);
        Scarf(g, [end + new Dot(6, -8), end + new Dot(-8, 60), end + new Dot(2, 124), end + new Dot(-10, 186)], [30, 40, 42, 44], 7, fringe: true);
        Scarf(g, [a + new Dot(-6, -22), a + new Dot(4, 8), t.At(0, 34), b + new Dot(-4, 6), b + new Dot(6, -22)], [30, 40, 46, 40, 30], 9);
        Scarf(g, [end + new Dot(-26, -12), end + new Dot(0, 6), end + new Dot(26, 12)], [30, 40, 34], 1);
    }

    /// <summary>A piece of it along a line.</summary>
    void Scarf(SKCanvas g, Dot[] line, float[] widths, int stripes, bool fringe = false)
    {
        var band = new Strand(line, widths);
        if (fringe)
            for (int i = -2; i <= 2; i++)
                g.Pane([band.At(1, i * .4f - .2f), band.At(1, i * .4f + .2f), band.Past(1.09f, i * .42f)], i % 2 == 0 ? K.Second.Base : K.Under.Base);
        g.Piece(band.Outline(false), K.Under.Base, () =>
        {
            for (int i = stripes > 1 ? 1 : 0; i < stripes; i += 2)
                g.Pane(band.Part(i / (float)stripes, (i + 1f) / stripes, _ => -1.3f, _ => 1.3f, 3), K.Second.Base);
            g.Pane(band.Part(0, 1, q => .25f + .2f * MathF.Sin(q * 9), _ => 1.3f), K.Second.Deep, .26f);
            g.Pane(band.Part(0, 1, _ => -1.3f, q => -.62f + .1f * MathF.Sin(q * 7)), SKColors.White, .4f);
        }, .95f, 1.6f);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .76f, new Cloth(K.Main.Shade), 1.16f);
}

/// <summary>Iori: a wide white raincoat whose hood is tied like that of a doll for fine weather.</summary>
public sealed class Raincoat(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [48, 48, 52, 56];
    public override Cloth Shoes => K.Under;
    public override Cloth Legs => "#35507e";
    public override SKColor Ribbon => K.Trim;

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 150, 410, 112, 8);
        Buttons(g, t, 0, 8, K.Under.Base, 190, 236, 282);
        foreach (int side in new[] { -1, 1 })
        {
            Dot p = t.At(side * 56, 250);
            g.Piece([p - new Dot(24, 0), p + new Dot(24, 0), p + new Dot(22, 16), p + new Dot(-22, 16)], K.Main.Shade, null, .9f, 1.4f, K.Second.Base);
        }
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 172);
        g.Seam(t.Thread((0, 20), (0, 172)), K.Second.Base, 2.4f);
        Buttons(g, t, 0, 8, K.Under.Base, 108, 142);
    }

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        // The hood's hem lies on the shoulders in soft points; a cord gathers it at the neck.
        Dot[] hem = [.. Enumerable.Range(0, 7).Select(i => t.At(-96 + i * 32, 66 + 14 * MathF.Sin(i * MathF.PI / 6)) + new Dot((i - 3) * 8, i % 2 * 12))];
        g.Piece(Shape.Smooth([t.At(-50, -16, true), t.Edge(-1, 14, 6), .. hem.Select(h => h with { Corner = true }), t.Edge(1, 14, 6),
            t.At(50, -16, true)]), K.Main.Base, () =>
        {
            for (int i = 0; i < 6; i++)
                g.Pane([t.At(-40 + i * 16, -10), hem[i], hem[i] * .5f + hem[i + 1] * .5f], i * from < -2 ? K.Main.Deep : K.Main.Shade, .6f);
        }, .95f, 1.5f, K.Main.Deep);
        g.Seam(t.Thread((-58, -4), (-30, 10), (0, 14), (30, 10), (58, -4)), Ribbon, 6);
        Tie(g, t.At(0, 14), 74);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        g.Piece(arm.Lower.Part(.86f, 1, _ => -1.04f, _ => 1.04f, 2), K.Main.Base,
            () => g.Pane(arm.Lower.Part(.8f, 1, _ => .1f, _ => 1.2f, 2), K.Main.Shade, .8f), .9f, 1.6f, K.Second.Base);
        g.Pane(arm.Lower.Part(.95f, 1, _ => -.92f, _ => .92f, 2), K.Second.Base);
    }
}
