using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Nagi: a white coat in sailor cut, a wide navy collar, shoulders of glass.</summary>
public sealed class Sailor(Colours k) : Outfit(k)
{
    public override Cloth? Glove => "#f4f6ff";

    public override void Low(SKCanvas g, Trunk t, float from)
    {
        Flare(g, t, K.Main, from, 212, 420, 62, 8);
        g.Piece([t.At(-9, 214), t.At(9, 214), t.At(14, 216) + new Dot(6, 200), t.At(-14, 216) + new Dot(-6, 200)], K.Second.Base, () =>
            g.Pane([t.At(0, 200), t.At(60, 200), t.At(60, 420), t.At(4, 420)], K.Second.Deep, .5f));
    }

    public override void Chest(SKCanvas g, Trunk t, float from)
    {
        Body(g, t, K.Main, from, 216);
        g.Piece(t.Lay((-120, -16, true), (0, -14), (120, -16, true), (120, 14, true), (0, 4), (-120, 14, true)), K.Second.Deep);
        g.Seam(t.Thread((0, 90), (0, 212)), Tone.Hex("#8f9fe0"), 1.6f);
        foreach (float y in new[] { 142f, 172 })
            foreach (int side in new[] { -1, 1 })
            {
                var p = t.At(side * 24, y);
                g.Gem(p.X, p.Y, 5, K.Trim);
            }
        Shape belt = t.Lay((-110, 200, true), (-40, 204), (0, 205), (40, 204), (110, 200, true), (110, 218, true), (40, 223), (0, 224),
            (-40, 223), (-110, 218, true));
        g.Inside(t.Outline(240, 3),
            () => g.Piece(belt, K.Second.Base, () => g.Pane(t.Lay((20, 190, true), (120, 190, true), (120, 230, true), (36, 230, true)),
            K.Second.Deep, .6f)));
        var buckle = t.At(0, 214);
        g.Gem(buckle.X, buckle.Y, 9, K.Trim);
    }

    public override void Collar(SKCanvas g, Trunk t, float from)
    {
        Shape shirt = t.Lay((-46, 4, true), (0, 14), (46, 4, true), (30, 50), (0, 88, true), (-30, 50));
        g.Piece(shirt, K.Under.Base, () => g.Pane(t.Lay((4, 0, true), (60, 0, true), (40, 60), (0, 92, true)), K.Under.Shade));
        foreach (int side in new[] { 1, -1 })
        {
            Shape wing = t.Lay((side * 40, -10, true), (side * 74, 12), (side * 88, 34, true), (side * 62, 74), (0, 104, true),
                (side * 12, 78), (side * 34, 34));
            bool dark = side * from < 0;
            g.Piece(wing, K.Second.Base, () =>
            {
                if (dark)
                    g.Pane(t.Lay((side * 50, -14, true), (side * 100, 20, true), (side * 70, 84, true), (0, 110, true),
                        (side * 36, 60)), K.Second.Deep, .6f);
                else
                    g.Pane(t.Lay((side * 60, -4, true), (side * 100, 30, true), (side * 70, 70, true),
                        (side * 62, 30)), K.Second.Lit, .45f);
                g.Seam(t.Thread((side * 76, 26), (side * 54, 66), (0, 95)), K.Trim, 3);
            });
        }
        Knot(g, t.At(0, 98), t.Turn, K.Glass, K.Trim);
    }

    static void Knot(SKCanvas g, Dot at, float turn, SKColor glass, SKColor trim) => g.At(at.X, at.Y, () =>
    {
        SKColor deep = glass.Deep(.25f);
        g.Piece(Shape.Smooth([(0, 2, true), (-10, 26), (-20, 62, true), (-8, 56, true), (-2, 66, true), (2, 24)]), glass,
            () => g.Pane([(-6, 0), (4, 0), (0, 70), (-10, 60)], deep, .6f));
        g.Piece(Shape.Smooth([(0, 2, true), (10, 24), (18, 54, true), (8, 50, true), (2, 58, true), (-2, 24)]), deep);
        foreach (int side in new[] { -1, 1 })
            g.Piece(Shape.Smooth([(0, 0, true), (side * 22, -17), (side * 38, -13, true), (side * 40, 13, true), (side * 20, 13)]),
                side < 0 ? glass : glass.Deep(.1f), () =>
            {
                g.Pane([(0, 0), (side * 42, 2), (side * 40, 20), (0, 16)], deep, .6f);
                g.Pane([(0, 0), (side * 20, -20), (side * 34, -14)], SKColors.White, .5f);
            });
        g.Gem(0, 0, 9, trim);
    });

    public override void Shoulder(SKCanvas g, Dot at, int side, float from) => g.At(at.X, at.Y - 8, () =>
    {
        (Dot[] Shard, SKColor Tone, float Alpha)[] shards =
        [
            ([(-8, 6), (16, -26), (44, -26), (30, 4)], K.Glass.Light(.3f), .88f),
            ([(2, 8), (36, -12), (62, 4), (36, 18)], K.Glass, .86f),
            ([(-2, 12), (36, 14), (50, 34), (20, 30)], K.Glass.Mix(Tone.Hex("#2a6fd0"), .35f), .86f),
            ([(-14, 6), (2, -16), (22, -25), (8, 6)], SKColors.White, .95f),
        ];
        foreach (var (shard, tone, alpha) in shards)
        {
            g.Pane(shard, tone, alpha);
            g.Pane([shard[0], shard[1], shard[2]], SKColors.White, .28f);
            g.Seam(shard, SKColors.White, 1.2f, .95f);
        }
        g.Piece([(-16, 4), (34, 6), (31, 14), (-16, 13)], K.Trim);
    }, scale: .92f, flip: side < 0);
}
