using SkiaSharp;

namespace GlassTide.Builder.Art;

public enum Grasp
{
    Relaxed, Open, Flat, Fist, Thumb, Point,

    /// <summary>Fingers around a shaft; the shaft runs along the hand's own turn, not along the arm.</summary>
    Shaft,

    /// <summary>Fingers before something round and wide: a bowl, a cup, a ball of rice.</summary>
    Bowl,

    /// <summary>Hidden behind or under something.</summary>
    None,
}

/// <summary>
/// A hand from few strokes: a palm and five fingers, each a round line with a darker rim. The wrist lies at (0, 0), the fingers
/// point down; the thumb is on the viewer's left unless it is flipped.
/// </summary>
public sealed class Hand(Cloth skin, SKColor line)
{
    /// <summary>What lies behind the thing held.</summary>
    public void DrawBack(SKCanvas g, Grasp grasp)
    {
        if (grasp == Grasp.Shaft)
            Palm(g, [(-13, -15), (6, -19), (15, -14), (16, 14), (8, 20), (-12, 17)]);
        else if (grasp == Grasp.Bowl)
            Palm(g, [(-12, -4), (-17, 14), (-8, 26), (14, 24), (16, 8), (10, -4)]);
    }

    /// <summary>What lies before it, and every hand that holds nothing.</summary>
    public void DrawFront(SKCanvas g, Grasp grasp)
    {
        switch (grasp)
        {
            case Grasp.Shaft:
                for (int i = 3; i >= 0; i--)
                    Finger(g, 11.4f - i * .5f, (9, -14 + i * 9.6f), (-4, -16 + i * 9.8f), (-13 + i * .8f, -12.5f + i * 9.4f));
                Finger(g, 11, (13, -12), (4, -21), (-8, -23));
                break;
            case Grasp.Bowl:
                for (int i = 3; i >= 0; i--)
                    Finger(g, 10.6f, (-10 + i * 8, 14 + i * .5f), (-12 + i * 8.4f, 26 - MathF.Abs(i - 1.4f)), (-11 + i * 8, 36 - MathF.Abs(i - 1.4f) * 2));
                break;
            case Grasp.Relaxed:
                // Seen from its back, the fingers close together and a little bent: one outline, three lines.
                Palm(g, [(-10, -6), (-14, 10), (-15, 28), (-13, 44), (-9, 52), (-3, 54), (3, 51), (8, 45), (12, 36), (13, 20), (10, -6)]);
                foreach (var (x, low) in new[] { (-7.5f, 50f), (-.5f, 51), (6, 45) })
                    g.Seam(Shape.Smooth([(x + 1.4f, 27), (x + .6f, 38), (x, low)], false), line, 1.4f, .8f);
                Finger(g, 9.6f, (-8, 4), (-17, 16), (-17, 29));
                break;
            case Grasp.Open or Grasp.Flat:
                float fan = grasp == Grasp.Open ? 1 : .4f;
                (float X, float Angle, float Long, float Wide)[] fingers = [(11, 17, 25, 9), (4, 5.5f, 32, 10), (-4, -5, 33, 10.4f), (-11.5f, -16, 29, 10.2f)];
                foreach (var (x, angle, length, wide) in fingers)
                {
                    var way = Dot.Round(0, 0, -length, angle * fan);
                    Finger(g, wide, (x, 22), (x - way.X * .1f + way.X * .55f, 24 + way.Y * .55f), (x + way.X, 24 + way.Y));
                }
                Finger(g, 11, (-9, 8), (-20, 16), (-25 - 5 * fan, 27 - 6 * fan));
                Palm(g, [(-10, -5), (-16, 8), (-15.5f, 25), (14.5f, 25), (15, 10), (10, -5)]);
                if (grasp == Grasp.Open)
                    g.Seam(Shape.Smooth([(-11, 20), (-3, 15), (3, 5)], false), skin.Shade, 2, .9f);
                break;
            case Grasp.Fist or Grasp.Thumb or Grasp.Point:
                if (grasp == Grasp.Point)
                    Finger(g, 10.6f, (-10, 16), (-11, 36), (-11, 52));
                Palm(g, [(-12, -5), (-18, 8), (-16, 24), (14, 26), (16, 8), (11, -5)]);
                for (int i = 3; i >= (grasp == Grasp.Point ? 1 : 0); i--)
                    Finger(g, 10.4f, (-12 + i * 8, 12), (-12 + i * 8, 26), (-10 + i * 7, 27));
                if (grasp == Grasp.Thumb)
                    Finger(g, 12, (-12, 14), (-23, 10), (-36, 2));
                else
                    Finger(g, 11, (-14, 8), (-12, 20), (0, 22));
                break;
        }
    }

    void Palm(SKCanvas g, Dot[] points)
    {
        Shape palm = Shape.Smooth(points);
        g.Seam(palm, line, 1.8f, .75f);
        g.Pane(palm, skin.Base);
        g.Inside(palm, () => g.Pane([(4, -20), (30, -20), (30, 40), (9, 40), (2, 12)], skin.Shade, .6f));
    }

    void Finger(SKCanvas g, float width, params Dot[] bones)
    {
        Shape bone = Shape.Smooth(bones, false);
        g.Seam(bone, line, width + 1.8f, 1);
        g.Seam(bone, skin.Base, width);
        Shape side = Shape.Smooth([.. bones.Select(b => b + new Dot(width * .26f, width * .06f))], false);
        g.Seam(side, skin.Shade, width * .34f, .75f);
    }
}
