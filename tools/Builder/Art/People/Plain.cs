using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Two fronts that cross, and a sash: the boatman's coat, the cook's smock.</summary>
public sealed class Crossed(Colours k) : Outfit(k)
{
    public override float[] SleeveWidths => [50, 48, 50, 56];
    public override Cloth Legs => K.Under;
    public override bool Trousers => true;
    public override bool Crosses => true;
    public override void Low(SKCanvas g, Trunk t, float from) => Flare(g, t, K.Main, from, 206, 420, 20, 5);

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 216);
        g.Piece(t.Lay((-120, 178, true), (0, 184), (120, 178, true), (120, 214, true), (0, 221), (-120, 214, true)), K.Second.Base, () =>
            g.Pane(t.Lay((from * -16, 170, true), (from * -130, 170, true), (from * -130, 230, true), (from * -26, 230, true)),
                K.Second.Deep, .6f));
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        g.Piece(t.Lay((-40, -10, true), (40, -10, true), (16, 60, true), (0, 84, true), (-20, 56, true)), K.Under.Base);
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 38, -16, true), (side * 60, -8, true), (side * 40, 60), (side * -22, 180, true), (side * -44, 180, true),
                (side * 14, 60)), side * from < 0 ? K.Second.Shade : K.Second.Base, null, .9f, 1.6f);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .86f, K.Second, 1.04f);
}

/// <summary>A cardigan over a blouse, an armband of the library.</summary>
public sealed class Cardigan(Colours k) : Outfit(k)
{
    public override void Low(SKCanvas g, Trunk t, float from) => Flare(g, t, K.Under, from, 210, 420, 58, 9);

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, "#f6f8ff", from, 216);
        LongCoat.Fronts(g, t, K.Main, from, 14);
        foreach (float y in new[] { 120f, 150, 180 })
        {
            Dot p = t.At(18, y);
            g.Gem(p.X, p.Y, 4.6f, K.Trim);
        }
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        foreach (int side in new[] { -1, 1 })
            g.Piece(t.Lay((side * 36, -14, true), (side * 60, 12), (side * 40, 44, true), (0, 22, true)),
                side * from < 0 ? "#c9d4fa" : "#ffffff");
        Dot p = t.At(0, 30);
        g.Piece([(p.X, p.Y), (p.X - 26, p.Y - 12), (p.X - 24, p.Y + 14)], K.Glass);
        g.Piece([(p.X, p.Y), (p.X + 26, p.Y - 12), (p.X + 24, p.Y + 14)], K.Glass.Deep(.2f));
        g.Gem(p.X, p.Y, 7, K.Trim);
    }

    public override void Cuff(SKCanvas g, Limb arm, int side, float from)
    {
        Band(g, arm.Lower, .88f, new Cloth(K.Main.Shade), 1.1f);
        if (side > 0)
            g.Piece(arm.Upper.Part(.5f, .8f, _ => -1.1f, _ => 1.1f, 2), K.Glass, null, .95f, 1.5f);
    }
}
