using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Imoto: dungarees full of tools, one strap undone, and the goggles around her neck.</summary>
public sealed class Overalls(Colours k) : Outfit(k)
{
    static readonly SKColor Steel = Tone.Hex("#c9d4ee"), Leather = Tone.Hex("#6b4a3c");

    public override Cloth Legs => K.Second;
    public override Cloth Shoes => "#6b4a3c";
    public override bool Trousers => true;
    public override float[] SleeveWidths => [44, 40, 33, 27];

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Breeches(g, t, K.Second, from);
        Toolbelt(g, t);
    }

    /// <summary>Leather over the hips, with a pencil, a spanner and a hammer.</summary>
    void Toolbelt(SKCanvas g, Trunk t)
    {
        Dot a = t.Edge(-1, 236, 8), b = t.Edge(1, 226, 8), m = (a + b) * .5f + new Dot(0, 14);
        At(.16f, () =>
        {
            g.Piece(Shape.Box(-5, -34, 10, 44), K.Trim);
            Bag();
        });
        At(.34f, () =>
        {
            g.Piece([(-4, -26), (-11, -36), (-8, -48), (-2, -38), (4, -38), (9, -48), (11, -35), (4, -26), (4, 10), (-4, 10)], Steel);
            Bag();
        });
        At(.8f, () =>
        {
            g.Piece(Shape.Box(-4, -24, 8, 102), Tone.Hex("#a9794e"));
            g.Piece(Shape.Cut(-21, -36, 42, 20, 5), Steel, () => g.Pane(Shape.Box(-21, -25, 42, 10), Steel.Deep(.3f), .7f));
        });
        g.Piece(Shape.Smooth([a with { Corner = true }, m, b with { Corner = true }, (b + new Dot(2, 19)) with { Corner = true },
            m + new Dot(0, 20), (a + new Dot(-2, 19)) with { Corner = true }]), Leather,
            () => g.Pane([m, b, b + new Dot(0, 30), m + new Dot(0, 30)], Leather.Deep(.4f), .6f));
        g.Gem(m.X, m.Y + 10, 10, K.Trim);

        void At(float part, Action draw)
        {
            Dot p = a * (1 - part) + b * part + new Dot(0, 14 * MathF.Sin(part * MathF.PI) + 12);
            g.At(p.X, p.Y, draw);
        }
        void Bag() => g.Piece([(-18, 0), (18, 0), (15, 40), (0, 46), (-15, 40)], Leather,
            () => g.Pane([(0, 0), (24, 0), (20, 50), (0, 50)], Leather.Deep(.4f), .6f));
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 214);
        for (float y = 42; y < 200; y += 17)
            g.Seam(t.Thread((-130, y - 4), (-60, y), (0, y + 3), (60, y), (130, y - 4)), K.Under.Base, 5.5f, .85f);
        g.Piece(t.Lay((-130, 176, true), (-56, 184, true), (56, 184, true), (130, 176, true), (130, 216, true), (0, 222), (-130, 216, true)),
            K.Second.Base, () => g.Pane(t.Lay((from * -30, 170, true), (from * -140, 170, true), (from * -140, 226, true), (from * -40, 226, true)),
                K.Second.Shade));
        // One strap is where it belongs, the other hangs. On a figure both are seen behind.
        foreach (int side in new[] { -1, 1 })
            g.Pane([t.At(side * 98, 4), t.At(side * 102, 4), t.At(side * 106, 184), t.At(side * 102, 184)], K.Second.Base);
        g.Piece(t.Lay((40, 8, true), (58, 12, true), (46, 104, true), (30, 104, true)), K.Second.Base.Mix(K.Second.Shade, .4f));
        g.Piece(t.Lay((-44, 100, true), (0, 98), (44, 92, true), (52, 150), (70, 200, true), (-70, 200, true), (-54, 150)), K.Second.Base, () =>
        {
            g.Pane(t.Lay((from * -16, 84, true), (from * -90, 84, true), (from * -90, 216, true), (from * -30, 216, true)), K.Second.Shade);
            g.Pane(t.Lay((from * 46, 96, true), (from * 30, 96, true), (from * 44, 210, true), (from * 62, 210, true)), K.Second.Lit, .5f);
        });
        g.Piece(t.Lay((-46, 98, true), (-32, 96, true), (-40, 130), (-54, 168, true), (-68, 164, true), (-56, 130)), K.Second.Lit, null, .9f);
        Dot p = t.At(0, 128);
        g.At(p.X, p.Y, () =>
        {
            g.Piece(Shape.Box(-15, -16, 5.5f, 26), K.Trim);
            g.Piece(Shape.Box(-5, -22, 6, 32), K.Under.Base);
            g.Piece(Shape.Box(7, -13, 7, 24), Steel);
            g.Piece([(-24, 0), (24, 0), (21, 38), (0, 44), (-21, 38)], K.Second.Shade, () => g.Pane(Shape.Box(-30, 0, 60, 9), K.Second.Deep, .5f), .9f,
                1.5f);
        });
        Buttons(g, t, 38, 7, K.Trim, 104);
    }

    public override void Collar(SKCanvas g, Trunk t, float from) =>
        g.Piece(t.Lay((-44, -10, true), (-30, 14), (0, 26), (30, 14), (44, -10, true), (58, -4, true), (34, 28), (0, 40), (-34, 28), (-58, -4, true)),
            K.Under.Base, () => g.Pane(t.Lay((from * -4, 0, true), (from * -70, -10, true), (from * -40, 50, true), (0, 50, true)), K.Under.Deep, .4f));

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        Dot m = t.At(0, 42);
        g.Seam(t.Thread((-60, -4), (-38, 26), (0, 42), (38, 26), (60, -4)), Leather, 9);
        foreach (int side in new[] { -1, 1 })
        {
            Dot[] lens = Shape.Ring(m.X + side * 22, m.Y + 2, 13, 6, 30);
            g.Piece(Shape.Ring(m.X + side * 22, m.Y + 2, 20, 6, 30), Leather, null, 1, 2.4f, K.Trim);
            g.Piece(lens, K.Glass, () => g.Pane([lens[0], lens[1], lens[3], lens[4]], SKColors.White, .45f));
        }
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        // Rolled up above the elbow, a band of leather at the wrist.
        Band(g, arm.Lower, .2f, Cloth.Of(SkinTones.All["warm"]), 1);
        Band(g, new Strand([arm.Lower.At(.06f), arm.Lower.At(.26f)], 42, 42), 0, K.Under, 1.05f);
        Band(g, arm.Lower, .86f, "#6b4a3c", 1.14f);
    }
}

/// <summary>Sorane: the uniform that everybody else has, worn exactly as in the pupils' handbook.</summary>
public sealed class Blazer(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [46, 40, 38, 33];
    public override Cloth Shoes => "#6b4a3c";
    public override Cloth Legs => K.Under;
    public override Cloth Skirt { get; } = new(k.Glass.Mix(k.Main.Base, .5f));
    public override Pattern? Pattern => new(K.Under.Base, IsChecked: true, OnSleeves: false);

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, Skirt, from, 214, 420, 62, 11);
        foreach (var (y, colour) in new[] { (272f, K.Under.Base), (292, K.Second.Base), (352, K.Under.Base) })
        {
            float out_ = (y - 214) * .22f;
            g.Seam(Shape.Smooth([t.Edge(-1, y - 8, out_), t.At(0, 214) + new Dot(0, y - 208), t.Edge(1, y - 8, out_)], false), colour, 4, .8f);
        }
        Flare(g, t, K.Main, from, 202, 250, 14, 4);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Under, from, 216);
        LongCoat.Fronts(g, t, K.Main, from, 4, 216);
        Buttons(g, t, 17, 6.5f, K.Trim, 156, 190);
        // The school's badge: a round mirror.
        Dot badge = t.At(46, 104);
        g.Piece(Shape.Ring(badge.X, badge.Y, 12, 8), K.Trim);
        g.Piece(Shape.Ring(badge.X, badge.Y, 8, 8), K.Glass);
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        g.Piece(t.Lay((-40, -8, true), (40, -8, true), (24, 60), (0, 136, true), (-24, 60)), K.Under.Base, () =>
            g.Pane(t.Lay((from * -4, 0, true), (from * -50, 0, true), (from * -20, 80), (0, 140, true)), K.Under.Shade));
        foreach (int side in new[] { -1, 1 })
        {
            bool dark = side * from < 0;
            g.Piece(t.Lay((side * 42, -10, true), (side * 66, 22, true), (side * 54, 44, true), (side * 60, 56, true), (side * 4, 142, true),
                (side * 20, 70)), dark ? K.Main.Shade : K.Main.Base.Mix(K.Main.Lit, .35f), null, .95f, 1.8f, K.Trim);
            g.Piece(t.Lay((side * 36, -14, true), (side * 56, 12), (side * 34, 44, true), (0, 24, true)), dark ? K.Under.Shade : "#ffffff");
        }
        Tie(g, t.At(0, 34), 62);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        Band(g, arm.Lower, .93f, K.Under, 1.04f);
        g.Seam(Shape.Smooth([arm.Lower.At(.8f, -1), arm.Lower.At(.83f), arm.Lower.At(.8f, 1)], false), K.Trim, 2.6f);
    }
}

/// <summary>Kanon: the green jersey of all rehearsals, a towel, and a badge with her own name on it.</summary>
public sealed class Jersey(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [48, 42, 40, 34];
    public override Cloth Legs => K.Main;
    public override Cloth Shoes => K.Second;
    public override bool Trousers => true;
    public override SKColor? Stripe => K.Second.Base;

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Breeches(g, t, K.Main, from);
        foreach (int side in new[] { -1, 1 })
            g.Seam(Shape.Smooth([t.Edge(side, 232, -9), t.Edge(side, 300, -6), t.Edge(side, 440, -12)], false), K.Second.Base, 6);
        Flare(g, t, K.Main, from, 200, 250, 10, 3);
        g.Seam(Shape.Smooth([t.Edge(-1, 240, -1), t.At(0, 206) + new Dot(0, 44), t.Edge(1, 240, -1)], false), K.Second.Base, 5);
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 216);
        g.Piece(t.Lay((-130, -16, true), (130, -16, true), (130, 46, true), (60, 62), (0, 92, true), (-60, 62), (-130, 46, true)),
            K.Main.Deep.Mix(K.Main.Shade, .5f), null, .9f, 3, K.Second.Base);
        g.Seam(t.Thread((0, 20), (0, 214)), K.Second.Base, 3.4f);
        Dot p = t.At(36, 146);
        g.At(p.X, p.Y, () => g.Piece(Shape.Cut(-21, -11, 42, 26, 4), K.Second.Base, () =>
        {
            g.Pane(Shape.Box(-21, -11, 42, 7), K.Under.Base);
            g.Pane(Shape.Box(-13, 1, 26, 3), K.Main.Deep, .8f);
            g.Pane(Shape.Box(-13, 7, 17, 3), K.Main.Deep, .8f);
        }, .9f, 1.2f, K.Main.Deep));
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 42, -24, true), (side * 62, 4, true), (side * 34, 34), (0, 60, true), (side * 10, 26)),
                side * from < 0 ? K.Main.Shade : K.Main.Lit.Mix(K.Main.Base, .4f), null, .95f, 1.8f);
        Dot p = t.At(0, 62);
        g.Gem(p.X, p.Y, 6, K.Trim);
    }

    public override void Carried(SKCanvas g, Trunk t, float from)
    {
        // The towel, with a line near both ends.
        foreach (int side in new[] { -1, 1 })
        {
            Dot a = t.At(side * 62, -12) + new Dot(side * 2, 0);
            var towel = new Strand([a - new Dot(0, 14), a + new Dot(0, 22), t.At(side * 43, 80), t.At(side * 40, side > 0 ? 116 : 176)], 26, 34, 38, 38);
            g.Piece(towel.Outline(false), K.Second.Base, () =>
            {
                g.Pane(towel.Part(.76f, .84f, _ => -1.2f, _ => 1.2f, 2), K.Glass);
                g.Pane(towel.Part(0, 1, q => -from * (.3f + .2f * MathF.Sin(q * 8)), _ => from * 1.3f), K.Second.Shade, .5f);
            }, .95f, 1.4f, K.Second.Deep);
        }
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        g.Pane(arm.Lower.Part(0, .9f, _ => -.2f, _ => .14f, 4), K.Second.Base);
        Band(g, arm.Lower, .86f, new Cloth(K.Main.Shade), 1.08f);
    }
}
