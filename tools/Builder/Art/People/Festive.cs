using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Riku: a padded hanten over pyjamas, and the cat that was there first.</summary>
public sealed class Hanten(Colours k) : Outfit(k)
{
    static readonly SKColor Fur = Tone.Hex("#3a3f7c"), Dark = Tone.Hex("#20235a");

    public override float[] SleeveWidths => [64, 56, 48, 38];
    public override Cloth Legs => K.Under;
    public override Cloth Shoes => "#f6f8ff";
    public override bool Trousers => true;
    public override Pattern? Pattern => new(K.Main.Lit, IsChecked: true);

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Breeches(g, t, K.Under, from);
        // To the hip, with a thick hem.
        foreach (int side in new[] { -1, 1 })
        {
            bool dark = side * from < 0;
            Dot a = t.At(side * 4, 206), b = t.Edge(side, 206, 8), c = t.Edge(side, 268, 20), d = a + new Dot(side * 12, 70);
            g.Piece(Shape.Smooth([a with { Corner = true }, b with { Corner = true }, t.Edge(side, 240, 18), c,
                (c + new Dot(-side * 12, 10)) with { Corner = true }, (c + d) * .5f + new Dot(0, 12), d with { Corner = true }]),
                dark ? K.Main.Shade : K.Main.Base, () =>
            {
                foreach (float q in new[] { .34f, .6f, .86f })
                    g.Seam(Shape.Smooth([a * (1 - q) + b * q, d * (1 - q) + c * q + new Dot(0, 12)], false), K.Main.Lit, 3, .7f);
                g.Seam(Shape.Smooth([a + new Dot(0, 34), b + new Dot(side * 10, 30)], false), K.Main.Lit, 3, .7f);
                g.Pane([d - new Dot(0, 10), c - new Dot(0, 12), c + new Dot(side * 10, 20), d + new Dot(0, 20)], K.Main.Deep, .5f);
            }, .9f, 1.6f);
            g.Piece([a, a + new Dot(side * 17, 0), d + new Dot(side * 16, 4), d], dark ? K.Second.Shade : K.Second.Base);
        }
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Under, from, 214);
        foreach (float a in new[] { -14f, 14 })
            g.Seam(t.Thread((a, 20), (a, 214)), K.Glass, 2, .6f);
        LongCoat.Fronts(g, t, K.Main, from, 24, 216);
        // Quilted: a wide check of fine threads.
        foreach (int side in new[] { -1, 1 })
            g.Inside(t.Lay((side * 44, -14, true), (side * 130, -14, true), (side * 130, 214, true), (side * 44, 214, true)), () =>
            {
                foreach (float a in new[] { 60f, 76, 92 })
                    g.Seam(t.Thread((side * a, -10), (side * a, 214)), K.Main.Lit, 3, .8f);
                for (float y = 30; y < 214; y += 30)
                    g.Seam(t.Thread((side * 44, y + 4), (side * 130, y)), K.Main.Lit, 3, .8f);
            });
    }

    /// <summary>Two bands that meet above the waist: the cat sits behind them.</summary>
    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 38, -18, true), (side * 64, -8, true), (side * 58, 60), (side * 52, 116), (side * 34, 168), (side * 26, 214, true),
                (0, 214, true), (0, 170, true), (side * 24, 126), (side * 30, 60)), K.Second.Base, () =>
                g.Pane(t.Lay((side * 50, -10, true), (side * 66, -8, true), (side * 60, 116, true), (side * 48, 116, true)),
                    side * from < 0 ? K.Second.Deep : K.Second.Lit, .5f), .95f, 1.6f);
    }

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        Dot m = t.At(0, 112);
        g.Piece(t.Lay((-20, 120, true), (20, 120, true), (18, 146), (0, 170, true), (-18, 146)), Fur);
        g.At(m.X, m.Y, () => g.Contour(1.8f, c => Cat(c, from)), 1.1f);
        // The cord of the coat holds it.
        Dot knot = t.At(0, 190);
        g.Seam(t.Thread((-34, 182), (0, 190), (34, 182)), K.Trim, 5);
        foreach (int side in new[] { -1, 1 })
            g.Piece(Shape.Smooth([knot, knot + new Dot(side * 16, 14), knot + new Dot(side * 9, 36), knot + new Dot(side * 5, 16)]), K.Trim);
        g.Gem(knot.X, knot.Y, 8, K.Trim);
    }

    /// <summary>A head, and two paws over the edge.</summary>
    static void Cat(SKCanvas g, float from)
    {
        foreach (int side in new[] { -1, 1 })
        {
            g.Piece([(side * 9, -30), (side * 27, -56), (side * 33, -14)], Fur);
            g.Pane([(side * 16, -32), (side * 26, -47), (side * 29, -24)], "#8a66b4");
        }
        g.Piece(Shape.Smooth([(0, -36), (22, -30), (36, -8), (24, 14), (0, 20), (-24, 14), (-36, -8), (-22, -30)]), Fur, () =>
            g.Pane([(from * -2, -40), (from * -44, -40), (from * -44, 24), (from * -10, 24)], Dark, .6f));
        foreach (int side in new[] { -1, 1 })
        {
            g.Piece(Shape.Smooth([(side * 7, -6, true), (side * 15, -14), (side * 24, -8, true), (side * 15, 1)]), "#ffb02e");
            g.Pane([(side * 15 - 2, -7), (side * 15, -13), (side * 15 + 2, -7), (side * 15, 0)], Dark);
            g.Piece(Shape.Smooth([(side * 12, 40), (side * 11, 26), (side * 20, 21), (side * 29, 26), (side * 28, 40), (side * 20, 45)]), Fur.Light(.16f));
        }
        g.Pane([(-4, 4), (4, 4), (0, 9)], "#ff8fb4");
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        var low = arm.Lower;
        Band(g, low, .66f, K.Under, 1.12f);
        g.Piece(low.Part(.04f, .74f, q => -(1.16f + q * .5f), q => 1.16f + q * .5f, 4), K.Main.Base, () =>
        {
            g.Pane(low.Part(0, 1, _ => .1f, _ => 2, 3), K.Main.Shade);
            foreach (float q in new[] { .2f, .4f })
                g.Seam(Shape.Smooth([low.At(q, -1.7f), low.At(q, 1.7f)], false), K.Main.Lit, 3, .8f);
            foreach (float q in new[] { -.5f, .5f })
                g.Seam(Shape.Smooth([low.At(0, q), low.At(.8f, q * 1.4f)], false), K.Main.Lit, 3, .8f);
            g.Pane(low.Part(.6f, .8f, _ => -2, _ => 2, 2), K.Second.Base);
        }, .9f, 1.5f);
    }
}

/// <summary>Toma: a festival coat with short sleeves, a waistcloth, and the sticks of the big drum at his back.</summary>
public sealed class Happi(Colours k) : Outfit(k)
{
    public override Cloth Sleeve => Cloth.Of(SkinTones.All["tan"]);
    public override Cloth UpperSleeve => K.Main;
    public override float[] SleeveWidths => [56, 44, 42, 34];
    public override Cloth Legs => K.Second;
    public override Cloth Shoes => K.Under;
    public override bool Trousers => true;

    public override void Behind(SKCanvas g, Trunk t)
    {
        Dot a = t.At(20, 120);
        foreach (var (x, turn) in new[] { (0f, 33f), (-12, 43) })
            g.At(a.X + x, a.Y, () =>
            {
                g.Piece([(-7, 60), (-8, -170), (-5, -184), (5, -184), (8, -170), (7, 60)], "#e8cf95", () =>
                    g.Pane([(1, 60), (1, -190), (12, -190), (12, 60)], "#b98d4a", .6f), 1, 1.6f);
                g.Pane(Shape.Box(-8, -142, 16, 10), K.Trim);
            }, turn: turn);
    }

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Breeches(g, t, K.Second, from);
        // To the hip, with the waves of the sleeves along the hem.
        foreach (int side in new[] { -1, 1 })
        {
            Dot a = t.At(side * 20, 206), b = t.Edge(side, 206, 6), c = t.Edge(side, 290, 18), d = a + new Dot(side * 4, 88);
            g.Piece([a, b, t.Edge(side, 246, 14), c, d], side * from < 0 ? K.Main.Shade : K.Main.Base, () =>
            {
                g.Pane([a + new Dot(side * 14, 0), a + new Dot(side * 30, 0), a + new Dot(side * 40, 120), a + new Dot(side * 16, 120)], K.Main.Deep, .4f);
                for (float q = 0; q < 1; q += .2f)
                    g.Pane([d * (1 - q) + c * q, d * (.9f - q) + c * (q + .1f) - new Dot(0, 30), d * (.8f - q) + c * (q + .2f)], K.Second.Base);
            }, .9f, 1.6f);
        }
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Under, from, 214);
        LongCoat.Fronts(g, t, K.Main, from, 26, 216);
        // A row of cut waves above the waistcloth.
        foreach (int side in new[] { -1, 1 })
            for (float a = 34; a < 84; a += 15)
                g.Pane(t.Lay((side * a, 178, true), (side * (a + 7.5f), 146, true), (side * (a + 15), 178, true)), K.Second.Base, .95f);
        g.Piece(t.Lay((-130, 176, true), (0, 183), (130, 176, true), (130, 218, true), (0, 226), (-130, 218, true)), K.Second.Base, () =>
        {
            g.Pane(t.Lay((from * -16, 170, true), (from * -130, 170, true), (from * -130, 236, true), (from * -26, 236, true)), K.Second.Shade);
            g.Seam(t.Thread((-120, 196), (0, 204), (120, 196)), K.Second.Deep, 1.6f);
        });
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 38, -18, true), (side * 64, -8, true), (side * 54, 60), (side * 42, 178, true), (side * 22, 178, true),
                (side * 28, 60)), K.Second.Base, () =>
            {
                g.Pane(t.Lay((side * 50, -10, true), (side * 68, -8, true), (side * 56, 180, true), (side * 38, 180, true)),
                    K.Second.Shade, side * from < 0 ? .9f : .3f);
                foreach (float y in new[] { 56f, 96, 136 })
                {
                    Dot p = t.At(side * (46 - y * .07f), y);
                    g.Gem(p.X, p.Y, 8, Tone.Hex("#d83a44"));
                }
            }, .95f, 1.6f, K.Main.Deep);
    }

    public override void Shoulder(SKCanvas g, Dot at, int side, float from) => g.At(at.X, at.Y, () =>
        g.Pane(Shape.Smooth([(-36, 30), (-30, -18), (-4, -29), (20, -21), (31, 2), (26, 30), (0, 40)]), side * from < 0 ? K.Main.Shade : K.Main.Base),
        flip: side < 0);

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        // Wide open above the elbow, with cut waves along its hem.
        var up = arm.Upper;
        float dark = up.At(.5f, 1).X > up.At(.5f, -1).X ? -from : from;
        g.Piece(up.Part(.1f, .98f, q => -(1.02f + q * .46f), q => 1.02f + q * .46f, 4), K.Main.Base, () =>
        {
            g.Pane(up.Part(0, 1, _ => dark * .1f, _ => dark * 2), K.Main.Shade);
            for (int i = -3; i <= 3; i++)
                g.Pane([up.At(1, i * .5f - .25f), up.At(.76f, i * .46f), up.At(1, i * .5f + .25f)], K.Second.Base);
        });
    }
}

/// <summary>Gen: an evening yukata. It has no pockets, so its sleeves are heavy.</summary>
public sealed class Yukata(Colours k) : Outfit(k)
{
    static readonly Cloth Skin = Cloth.Of(SkinTones.All["fair"]);

    public override float[] SleeveWidths => [54, 46, 42, 34];
    public override Cloth Legs => Skin;
    public override Cloth Shoes => "#f6f8ff";
    public override Pattern? Pattern => new(K.Under.Base);
    public override bool Crosses => true;

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 206, 440, 6, 4);
        Stripes(g, t, 210, 440);
    }

    void Stripes(SKCanvas g, Trunk t, float top, float low)
    {
        for (float a = -84; a <= 84; a += 21)
            g.Seam(t.Thread((a, top), (a, (top + low) / 2), (a, low)), K.Under.Base, 3, .8f);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 216);
        Stripes(g, t, 0, 214);
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        g.Piece(t.Lay((-42, -14, true), (42, -14, true), (18, 50, true), (0, 76, true), (-18, 50, true)), K.Under.Base);
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 36, -16, true), (side * 62, -8, true), (side * 44, 60), (side * -18, 180, true), (side * -42, 180, true),
                (side * 12, 60)), side * from < 0 ? K.Main.Shade : K.Main.Base.Mix(K.Main.Lit, .3f), null, .95f, 2, K.Under.Base);
        g.Piece(t.Lay((-130, 168, true), (0, 178), (130, 168, true), (130, 210, true), (0, 220), (-130, 210, true)), K.Second.Base, () =>
        {
            g.Pane(t.Lay((from * -16, 160, true), (from * -130, 160, true), (from * -130, 230, true), (from * -26, 230, true)), K.Second.Deep, .5f);
            foreach (float y in new[] { 176f, 202 })
                g.Seam(t.Thread((-120, y), (0, y + 9), (120, y)), K.Second.Lit, 2.4f, .8f);
        });
    }

    /// <summary>A round fan in the sash, with a goldfish.</summary>
    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        Dot p = t.At(-44, 178);
        g.At(p.X, p.Y, () =>
        {
            g.Piece(Shape.Box(-4, -6, 8, 34), "#e8cf95");
            g.Piece(Shape.Ring(0, -36, 33, 12), K.Under.Base, () =>
            {
                for (int i = -3; i <= 3; i++)
                    g.Seam(Shape.Smooth([(0, 0), (i * 12, -72)], false), K.Under.Shade, 1.4f);
                g.Pane([(-40, -26), (-20, -36), (0, -26), (20, -36), (40, -26), (40, 10), (-40, 10)], Palette.Sky, .8f);
                g.Pane(Shape.Smooth([(-17, -45, true), (-6, -55), (6, -50), (20, -58, true), (16, -46), (21, -34, true), (6, -41), (-6, -37)]),
                    Palette.Coral);
                g.Pane(Shape.Ring(-9, -47, 2, 6), Palette.Ink);
            }, 1, 1.8f, K.Trim);
        }, .9f, -16);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        // From the shoulder to the middle of the forearm; below it the bag of the sleeve hangs by its own weight.
        Strand low = arm.Lower;
        Dot a = low.At(.02f), b = low.At(.66f), sag = new(0, 74);
        g.Piece([a, b, b + sag, (a + b) * .5f + sag + new Dot(0, 10), a + sag], K.Main.Shade, () =>
        {
            foreach (float q in new[] { .25f, .5f, .75f })
                g.Seam(Shape.Smooth([a * (1 - q) + b * q, a * (1 - q) + b * q + new Dot(0, 90)], false), K.Under.Base, 2.4f, .5f);
            g.Pane([a, b, b + new Dot(0, 30), a + new Dot(0, 44)], K.Main.Deep, .4f);
        });
        Band(g, low, .62f, Skin, 1.1f);
        g.Piece(low.Part(.08f, .68f, _ => -1.3f, _ => 1.3f, 3), K.Main.Base, () =>
        {
            g.Pane(low.Part(0, 1, _ => .1f, _ => 1.4f, 3), K.Main.Shade);
            foreach (float q in new[] { .2f, .38f, .56f })
                g.Seam(Shape.Smooth([low.At(q, -1.3f), low.At(q, 1.3f)], false), K.Under.Base, 2.4f, .5f);
        });
    }
}
