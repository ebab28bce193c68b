using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Imoto: work apron over the uniform, tools in its pocket.</summary>
public sealed class Apron(Colours k) : Outfit(k)
{
    public override Cloth? Glove => null;

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Under, from, 206, 404, 54, 8);
        Dot a = t.At(-66, 206), b = t.At(66, 206);
        Shape apron = Shape.Smooth([a with { Corner = true }, b with { Corner = true }, b + new Dot(20, 90),
            (b + new Dot(30, 176)) with { Corner = true }, (a + new Dot(-30, 176)) with { Corner = true }, a + new Dot(-20, 90)]);
        g.Piece(apron, K.Second.Base, () =>
        {
            float dark = from < 0 ? 1 : -1, x = (a.X + b.X) / 2;
            g.Pane([(x + dark * 14, 200), (x + dark * 120, 200), (x + dark * 120, 400), (x + dark * 30, 400),
                (x + dark * 8, 290)], K.Second.Shade);
            g.Pane([(x - dark * 50, 200), (x - dark * 34, 200), (x - dark * 52, 400), (x - dark * 78, 400)], K.Second.Lit, .4f);
        });
        Dot pocket = (a + b) * .5f + new Dot(0, 52);
        foreach (var (x, h, tone) in new[] { (-20f, 30f, K.Trim), (-4, 38, Tone.Hex("#c9d4ee")), (16, 32, K.Glass) })
            g.Piece(Shape.Box(pocket.X + x, pocket.Y - h, 7, h + 10), tone);
        g.Piece([(pocket.X - 34, pocket.Y), (pocket.X + 34, pocket.Y), (pocket.X + 30, pocket.Y + 46), (pocket.X - 30, pocket.Y + 46)],
            K.Second.Shade, () =>
            g.Pane(Shape.Box(pocket.X - 40, pocket.Y, 80, 12), K.Second.Deep, .5f));
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 214);
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 44, 10, true), (side * 60, 14, true), (side * 46, 96, true), (side * 32, 96, true)),
                side * from > 0 ? K.Second.Base : K.Second.Shade);
        Shape bib = t.Lay((-48, 92, true), (0, 98), (48, 92, true), (54, 150), (70, 214, true), (-70, 214, true), (-54, 150));
        g.Piece(bib, K.Second.Base, () =>
        {
            g.Pane(t.Lay((from < 0 ? 16 : -16, 84, true), (from < 0 ? 90 : -90, 84, true), (from < 0 ? 90 : -90, 216, true),
                (from < 0 ? 30 : -30, 216, true)), K.Second.Shade);
            g.Pane(t.Lay((-90, 202, true), (90, 202, true), (90, 216, true), (-90, 216, true)), K.Second.Deep, .6f);
        });
        foreach (int side in new[] { -1, 1 })
        {
            var p = t.At(side * 39, 99);
            g.Gem(p.X, p.Y, 6.5f, K.Trim);
        }
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 34, -12, true), (side * 66, 14), (side * 46, 46, true), (0, 24, true)),
                side * from < 0 ? K.Main.Shade.Mix(K.Main.Base, .4f) : K.Main.Lit);
        Dot p = t.At(0, 26);
        g.Piece([(p.X - 8, p.Y), (p.X + 8, p.Y), (p.X + 11, p.Y + 46), (p.X, p.Y + 62), (p.X - 11, p.Y + 46)], K.Glass,
            () => g.Pane([(p.X, p.Y - 4), (p.X + 20, p.Y), (p.X + 20, p.Y + 70), (p.X, p.Y + 66)], K.Glass.Deep(.3f), .7f));
        g.Gem(p.X, p.Y + 1, 8, K.Trim);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        // Rolled up for work.
        Band(g, arm.Lower, .3f, Cloth.Of(SkinTones.All["warm"]), 1);
        Band(new Strand([arm.Lower.At(.2f), arm.Lower.At(.42f)], 36, 36), g, K.Main);
        Band(g, arm.Lower, .84f, new Cloth(K.Trim), 1.22f);
    }

    static void Band(Strand roll, SKCanvas g, Cloth cloth) => Band(g, roll, 0, cloth, 1.05f);
}

/// <summary>Sorane: a choir robe with a stole of stars and wide sleeves.</summary>
public sealed class Robe(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [44, 44, 44, 58];

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 200, 430, 58, 7);
        foreach (int side in new[] { -1, 1 })
        {
            Dot a = t.At(side * 14, 200), b = t.At(side * 38, 200);
            Shape end = Shape.Of([a, b, b + new Dot(side * 18, 170), (a + b) * .5f + new Dot(side * 14, 186), a + new Dot(side * 8, 170)]);
            g.Piece(end, side * from > 0 ? K.Second.Base : K.Second.Base.Mix(K.Second.Deep, .5f),
                () => g.Pane([a, b, b + new Dot(0, 18), a + new Dot(0, 10)], K.Second.Deep, .5f), .9f, 2.2f, K.Trim);
            Dot star = (a + b) * .5f + new Dot(side * 12, 140);
            g.Pane(Shape.Star(star.X, star.Y, 11, 4), K.Trim);
        }
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 206);
        foreach (int side in new[] { -1, 1 })
        {
            g.Piece(t.Lay((side * 40, -8, true), (side * 66, 12, true), (side * 52, 100), (side * 40, 206, true), (side * 13, 206, true),
                (side * 18, 110), (side * 24, 50)), K.Second.Base, () =>
            {
                if (side * from < 0)
                    g.Pane(t.Lay((side * 46, -10, true), (side * 80, 0, true), (side * 60, 210, true), (side * 26, 210, true),
                        (side * 34, 100)), K.Second.Deep, .55f);
                else
                    g.Pane(t.Lay((side * 50, -10, true), (side * 70, 0, true), (side * 50, 130, true)), K.Second.Lit, .5f);
            }, .95f, 2.2f, K.Trim);
            foreach (var (y, r) in new[] { (126f, 9f), (164, 6) })
            {
                var p = t.At(side * 31, y);
                g.Pane(Shape.Star(p.X, p.Y, r, r * .4f), K.Trim);
            }
        }
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        g.Piece(t.Lay((-44, -10, true), (-30, 12), (0, 22), (30, 12), (44, -10, true), (66, 10, true), (0, 74, true),
            (-66, 10, true)), K.Under.Base, () =>
            g.Pane(t.Lay((from < 0 ? 4 : -4, 0, true), (from < 0 ? 80 : -80, -10, true), (0, 80, true)), K.Under.Shade), .9f, 2, K.Trim);
        Dot p = t.At(0, 72);
        g.Gem(p.X, p.Y, 12, K.Glass);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        Shape mouth = arm.Lower.Part(.93f, 1, _ => -1.02f, _ => 1.02f, 2);
        g.Piece(arm.Lower.Part(.84f, 1, _ => -1.04f, _ => 1.04f, 2), K.Second.Base,
            () => g.Pane(arm.Lower.Part(.8f, 1, _ => .1f, _ => 1.2f, 2), K.Second.Deep, .5f), .9f, 2, K.Trim);
        g.Pane(mouth, K.Second.Deep, .55f);
    }
}

/// <summary>Iori: an archer's half cape, one shoulder free.</summary>
public sealed class Cape(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [40, 36, 38, 44];
    public override void Low(SKCanvas g, Trunk t, float from) => Flare(g, t, K.Under, from, 206, 410, 60, 9);

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 212);
        g.Seam(t.Thread((0, 60), (0, 200)), K.Trim, 2.2f);
        g.Piece(t.Lay((-110, 196, true), (0, 202), (110, 196, true), (110, 214, true), (0, 221), (-110, 214, true)), K.Under.Base,
            () => g.Pane(t.Lay((30, 190, true), (120, 190, true), (120, 230, true), (40, 230, true)), K.Under.Deep, .6f));
        Dot p = t.At(0, 211);
        g.Gem(p.X, p.Y, 8, K.Trim);
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        Dot edge = t.Edge(-1, 110, 30);
        Dot[] hem = [edge + new Dot(-10, 56), t.At(-70, 130) + new Dot(-10, 18), t.At(-50, 150), t.At(-20, 112), t.At(10, 106),
            t.At(50, 48), t.Edge(1, 30)];
        Shape cape = Shape.Smooth([t.At(-46, -12, true), t.Edge(-1, 16, 4), t.Edge(-1, 44, 22), edge,
            .. hem.Select(h => h with { Corner = true }), t.At(66, 0, true), t.At(30, 14)]);
        g.Piece(cape, K.Second.Base, () =>
        {
            g.Pane([t.At(-30, -10), t.At(-6, 20), t.At(0, 120), t.At(-20, 120), t.At(-28, 60)], K.Second.Shade);
            g.Pane([t.Edge(-1, 10), t.At(-60, 10), t.At(-66, 120), t.Edge(-1, 130, 30), t.Edge(-1, 50, 40)], K.Second.Lit, .45f);
            g.Pane([t.At(-60, 60), t.At(-44, 40), t.At(-52, 160), t.At(-72, 160)], K.Second.Deep, .45f);
            g.Pane([t.At(40, 0), t.At(90, 20), t.At(50, 70), t.At(8, 120)], K.Second.Deep, .55f);
        });
        g.Seam(Shape.Smooth([.. hem.Select(h => h + new Dot(4, -9))], false), K.Trim, 2.4f);
        g.Piece(t.Lay((-48, -22, true), (0, -4), (48, -22, true), (50, 6, true), (0, 22), (-50, 6, true)), K.Under.Base,
            () => g.Pane(t.Lay((4, -30, true), (60, -30, true), (60, 20, true), (0, 26, true)), K.Under.Shade));
        Dot p = t.At(30, 20);
        g.Gem(p.X, p.Y, 11, K.Glass);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .86f, K.Under, 1.06f);
}

/// <summary>Kanon: a festival dress with an oversized bow and puffed sleeves.</summary>
public sealed class Stage(Colours k) : Outfit(k)
{
    public override Cloth Sleeve => Cloth.Of(SkinTones.All["fair"]);
    public override Cloth? Glove => "#ffffff";
    public override float[] SleeveWidths => [36, 31, 30, 25];

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 206, 420, 92, 9, K.Under);
        Flare(g, t, K.Second, from, 204, 372, 82, 8);
        Flare(g, t, K.Under, from, 202, 246, 36, 9);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 212);
        g.Piece(t.Lay((-110, 84, true), (-44, 74, true), (0, 100, true), (44, 74, true), (110, 84, true), (110, 214, true), (0, 220),
            (-110, 214, true)), K.Second.Base, () =>
        {
            g.Pane(t.Lay((from < 0 ? 26 : -26, 80, true), (from < 0 ? 120 : -120, 80, true), (from < 0 ? 120 : -120, 220, true),
                (from < 0 ? 36 : -36, 220, true)), K.Second.Deep, .55f);
            g.Pane(t.Lay((from * 74, 90, true), (from * 50, 90, true), (from * 56, 214, true), (from * 80, 214, true)), K.Second.Lit, .4f);
        });
        for (float y = 116; y < 200; y += 22)
        {
            g.Seam(t.Thread((-13, y), (13, y + 13)), K.Trim, 2);
            g.Seam(t.Thread((13, y), (-13, y + 13)), K.Trim, 2);
        }
    }

    public override void Shoulder(SKCanvas g, Dot at, int side, float from)
    {
        Dot P(float x, float y, bool c = false) => new(at.X + side * x, at.Y + y, c);
        g.Piece(Shape.Smooth([P(-22, -16), P(4, -26), P(30, -8), P(34, 26), P(22, 44, true), P(-18, 44, true), P(-28, 14)]), K.Under.Base,
            () =>
        {
            g.Pane([P(side * from < 0 ? 8 : -24, -30), P(side * from < 0 ? 40 : -60, -20), P(side * from < 0 ? 40 : -60, 60),
                P(side * from < 0 ? 2 : -10, 60), P(0, 10)], K.Under.Shade);
            g.Pane([P(-10, 44), P(-4, 10), P(2, 44)], K.Under.Deep, .5f);
            g.Pane([P(10, 44), P(14, 14), P(20, 44)], K.Under.Deep, .4f);
        });
        g.Piece([P(-19, 40), P(23, 40), P(22, 49), P(-18, 49)], K.Second.Base);
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        for (int i = -3; i < 3; i++)
            g.Piece(t.Lay((i * 17, -12, true), (i * 17 + 17, -12, true), (i * 22 + 26, 18, true), (i * 22 - 4, 18, true)),
                i % 2 == 0 ? K.Under.Base : K.Under.Shade);
        Dot p = t.At(0, 34);
        SKColor glass = K.Glass, deep = glass.Deep(.28f);
        g.At(p.X, p.Y, () =>
        {
            foreach (int side in new[] { -1, 1 })
                g.Piece([(0, 4), (side * 10, 50), (side * 28, 96), (side * 15, 88), (side * 5, 102), (side * -3, 40)],
                    side * from > 0 ? glass : deep);
            foreach (int side in new[] { -1, 1 })
                g.Piece([(0, -3), (side * 22, -20), (side * 60, -30), (side * 52, -4), (side * 62, 22), (side * 20, 13),
                    (0, 4)], glass, () =>
                {
                    g.Pane([(0, 2), (side * 54, -4), (side * 70, 30), (side * 10, 30)], deep, side * from < 0 ? .9f : .6f);
                    g.Pane([(0, -2), (side * 22, -22), (side * 60, -32)], SKColors.White, .55f);
                });
            g.Gem(0, 0, 11, K.Trim);
        });
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .7f, "#ffffff", 1.14f);
}
