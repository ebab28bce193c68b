using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Bands, hats and hoods.</summary>
static partial class Ornaments
{
    static void Scarf(SKCanvas g, Turn turn, Person person)
    {
        Dot[] low = [.. Enumerable.Range(0, 9).Select(i => On(turn, -88 + i * 22, -64 - 18 * MathF.Sin(i * MathF.PI / 8), 1.12f))];
        Dot[] high = [.. Enumerable.Range(0, 9).Select(i => On(turn, 88 - i * 22, -110 - 22 * MathF.Sin(i * MathF.PI / 8), 1.1f))];
        g.Piece(Shape.Smooth([.. low, .. high]), "#f6f8ff", () => g.Pane([On(turn, 20, -140), On(turn, 100, -130, 1.3f), On(turn, 100, -50, 1.3f),
            On(turn, 30, -50)], "#a9b8ea", .7f), 1, 1.6f);
    }

    static void Hat(SKCanvas g, Turn turn, Person person)
    {
        Dot top = On(turn, 0, -120, 1.1f) - new Dot(0, 56), front = On(turn, 0, -64, 1.4f), left = On(turn, -90, -70, 1.9f), right = On(turn, 90, -70, 1.9f);
        g.Piece(Shape.Smooth([left with { Corner = true }, top with { Corner = true }, right with { Corner = true },
            front + new Dot(60, 6), front + new Dot(0, 14), front + new Dot(-60, 6)]), "#e8cf95", () =>
        {
            for (int i = 1; i < 6; i++)
                g.Seam(Shape.Smooth([left * (i / 6f) + top * (1 - i / 6f), (front + new Dot(0, 18)) * (i / 6f) + top * (1 - i / 6f),
                    right * (i / 6f) + top * (1 - i / 6f)], false), "#b98d4a", 1.6f, .7f);
            g.Pane([top, right, front + new Dot(20, 20)], "#8a5a4a", .4f);
        }, 1, 1.6f);
    }

    /// <summary>A twisted cord around the forehead.</summary>
    static void Headband(SKCanvas g, Turn turn, Person person)
    {
        Dot At(float around, float y) => On(turn, around, y + MathF.Abs(around) * .1f, 1.2f);
        Shape cord = Shape.Smooth([.. Enumerable.Range(0, 13).Select(i => At(-96 + i * 16, -72))], false);
        g.Seam(cord, "#8fa0dc", 21);
        g.Seam(cord, "#f6f8ff", 17);
        for (int i = 0; i < 12; i++)
        {
            bool isBlue = i % 3 == 1;
            g.Seam([At(-92 + i * 16, -80), At(-84 + i * 16, -62)], isBlue ? "#2f6fd0" : "#a9b8ea", isBlue ? 6 : 3);
        }
    }

    /// <summary>The ends of the headband fly at the side.</summary>
    static void Knot(SKCanvas g, Turn turn, Person person)
    {
        Dot root = On(turn, 128, -70, 1.1f);
        foreach (var (up, length) in new[] { (-34f, 84f), (10, 70) })
            g.At(root.X, root.Y, () => g.Piece(Shape.Smooth([(-8, -10, true), (length * .5f, up * .5f - 12), (length, up - 8, true),
                (length * .9f, up + 20, true), (length * .46f, up * .5f + 12), (-8, 10, true)]), "#f6f8ff", () =>
                g.Pane([(0, 0), (length, up + 6), (length, up + 40), (0, 20)], "#a9b8ea", .7f), 1, 1.6f));
    }

    static void Bandana(SKCanvas g, Turn turn, Person person)
    {
        var cloth = person.Outfit.K.Under;
        Dot[] low = [.. Enumerable.Range(0, 13).Select(i => On(turn, -90 + i * 15, -76 - 16 * MathF.Sin(i * MathF.PI / 12), 1.13f))];
        Dot[] high = [.. Enumerable.Range(0, 9).Select(i => On(turn, 80 - i * 20, -122 - 16 * MathF.Sin(i * MathF.PI / 8), 1.1f))];
        g.Piece(Shape.Smooth([.. low, .. high]), cloth.Base, () =>
        {
            for (int i = 0; i < 13; i += 2)
            {
                Dot dot = On(turn, -84 + i * 14, -98 - 16 * MathF.Sin(i * MathF.PI / 12), 1.13f);
                g.Pane(Shape.Ring(dot.X, dot.Y, 4.5f, 4), SKColors.White, .95f);
            }
            g.Pane([On(turn, 26, -150), On(turn, 100, -140, 1.3f), On(turn, 100, -50, 1.3f), On(turn, 36, -50, 1.2f)], cloth.Deep, .4f);
        }, 1, 1.6f);
        Dot knot = On(turn, 34, -122, 1.2f);
        g.At(knot.X, knot.Y, () =>
        {
            foreach (int side in new[] { -1, 1 })
                g.Piece(Shape.Smooth([(0, 0, true), (side * 16, -30), (side * 38, -38, true), (side * 36, -10, true)]), cloth.Base, () =>
                    g.Pane([(0, 0), (side * 40, -24), (side * 36, 0)], cloth.Deep, .45f), 1, 1.5f);
            g.Piece(Shape.Ring(0, -2, 9, 6), cloth.Lit);
        });
    }

    static void Earmuffs(SKCanvas g, Turn turn, Person person)
    {
        g.Seam(Shape.Smooth([.. Enumerable.Range(0, 13).Select(i =>
        {
            var (sin, cos) = MathF.SinCos((i - 6) * MathF.PI / 12.6f);
            return Seen(turn, 110 * sin, -26 - 122 * cos, 0);
        })], false), person.Outfit.K.Second.Base, 9);
        Muffs(g, turn, person.Outfit.K, isFar: false);
    }

    /// <summary>The one on the far side is seen past the hair.</summary>
    static void FarMuff(SKCanvas g, Turn turn, Person person) => Muffs(g, turn, person.Outfit.K, isFar: true);

    /// <summary>Balls of wool over the ears.</summary>
    static void Muffs(SKCanvas g, Turn turn, Colours k, bool isFar)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var (x, y, z) = turn.Point(side * 112, 4, 0);
            if (z < -12 != isFar)
                continue;
            g.At(x, y, () => g.Piece(Shape.Smooth([.. Enumerable.Range(0, 20).Select(i => Dot.Round(0, 0, i % 2 == 0 ? 37 : 32, i * 18))]), k.Under.Base, () =>
            {
                g.Pane([(-4, -40), (44, -40), (44, 44), (-20, 44), (8, 6)], k.Under.Shade, .8f);
                g.Pane(Shape.Ring(-10, -10, 12, 6), SKColors.White, .9f);
            }, 1, 1.6f, k.Second.Lit));
        }
    }

    static void HoodLining(SKCanvas g, Turn turn, Person person)
    {
        Dot middle = Seen(turn, 0, -34, -16);
        var lining = person.Outfit.K.Second;
        g.Piece(Shape.Smooth(Outside(turn)), lining.Base, () => g.Pane(Shape.Ring(middle.X, middle.Y + 20, 108, 10), lining.Deep, .5f));
    }

    /// <summary>What of a hood is seen from in front: a ring of cloth around the face.</summary>
    static void Hood(SKCanvas g, Turn turn, Person person)
    {
        var k = person.Outfit.K;
        Dot[] outside = Outside(turn), brim = [.. Enumerable.Range(0, Corners).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            float low = MathF.Max(0, -cos);
            return Seen(turn, (107 - 36 * low * low) * sin, -22 - (cos > 0 ? 92 : 128) * cos, 34 + 26 * MathF.Max(0, cos));
        })];
        var ring = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        ring.AddPath(Shape.Smooth(outside).Path);
        ring.AddPath(Shape.Smooth(brim).Path);
        g.Piece(new Shape(ring.Detach()), k.Main.Base, () =>
        {
            // Panes run from the brim to the back.
            foreach (var (start, end, tone, strength) in new[] { (1, 6, k.Main.Shade, .5f), (6, 12, k.Main.Shade, .95f), (8, 11, k.Main.Deep, .45f),
                (12, 15, k.Main.Shade, .6f), (18, 22, SKColors.White, .9f) })
            {
                int middle = (start + end) / 2;
                g.Pane([brim[start], brim[middle], brim[end], outside[end] * 1.1f, outside[middle] * 1.1f, outside[start] * 1.1f], tone, strength);
            }
            // Where the cord gathers it.
            foreach (int i in new[] { 9, 10, 14, 15 })
                g.Pane([brim[i], brim[i] * .96f + outside[i] * .04f + new Dot(5, 0), outside[i]], k.Main.Deep, .6f);
        }, seam: 0);
        g.Seam(Shape.Smooth(outside), k.Main.Deep, 1.5f, .8f);
        g.Seam(Shape.Smooth(brim), k.Second.Base, 6);
        g.Seam(Shape.Smooth(brim), k.Glass, 2);
    }

    const int Corners = 24;

    /// <summary>A hood's outline: round above, gathered to the neck, with a soft tip behind the crown.</summary>
    static Dot[] Outside(Turn turn) => [.. Enumerable.Range(0, Corners).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
        float low = MathF.Max(0, -cos), tip = MathF.Max(0, MathF.Cos((i - 1.5f) * MathF.Tau / Corners));
        return Seen(turn, 0, -34, -16) + new Dot((138 - 54 * low * low) * sin, -(cos > 0 ? 138 : 148) * cos - 14 * MathF.Pow(tip, 12));
    })];
}
