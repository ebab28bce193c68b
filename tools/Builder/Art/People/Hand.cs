using SkiaSharp;

namespace GlassTide.Builder.Art;

public enum Grasp
{
    /// <summary>Hanging, the fingers a little bent.</summary>
    Relaxed,

    /// <summary>Spread, the palm to the viewer.</summary>
    Open,

    /// <summary>Laid on something.</summary>
    Flat,

    /// <summary>Loosely closed, seen from its back: before the mouth, at the collar.</summary>
    Curl,

    /// <summary>On the hip: the thumb lies behind it.</summary>
    Hip,

    /// <summary>Thumb and first finger apart for a chin to rest on.</summary>
    Chin,

    Fist, Thumb, Point, Victory,

    /// <summary>Fingers around a shaft; the shaft runs along the hand's own turn, not along the arm.</summary>
    Shaft,

    /// <summary>Fingers before something round and wide: a bowl, a cup, a ball of rice.</summary>
    Bowl,

    /// <summary>Hidden behind or under something.</summary>
    None,
}

/// <summary>
/// A hand: fingers that taper, joined by the back of the hand to one outline. The wrist lies at (0, 0), the fingers point down, the
/// middle one reaches 74; the thumb is on the viewer's left unless it is flipped.
/// </summary>
public sealed class Hand(Cloth skin, SKColor line)
{
    static readonly Dot[] Back = [(-10, -9), (-14, 8), (-16, 25), (-8, 31), (7, 31), (17, 24), (15, 8), (10, -9)];

    /// <summary>What lies behind the thing held.</summary>
    public void DrawBack(SKCanvas g, Grasp grasp)
    {
        if (grasp == Grasp.Shaft)
            Palm(g, [(-16, -19), (8, -24), (20, -18), (21, 18), (10, 25), (-15, 21)]);
        else if (grasp == Grasp.Bowl)
            Palm(g, [(-15, -5), (-22, 18), (-10, 34), (18, 31), (21, 10), (13, -5)]);
    }

    /// <summary>What lies before it, and every hand that holds nothing.</summary>
    public void DrawFront(SKCanvas g, Grasp grasp)
    {
        switch (grasp)
        {
            case Grasp.Shaft:
                for (int i = 3; i >= 0; i--)
                    Finger(g, 13.6f - i * .6f, (13, -17 + i * 11.6f), (-5, -20 + i * 11.8f), (-16 + i, -15 + i * 11.3f));
                Finger(g, 13, (17, -14), (5, -26), (-10, -28));
                break;
            case Grasp.Bowl:
                for (int i = 3; i >= 0; i--)
                    Finger(g, 12.4f, (-12 + i * 9.6f, 18), (-14 + i * 10, 32 - MathF.Abs(i - 1.4f)),
                        (-13 + i * 9.6f, 45 - MathF.Abs(i - 1.4f) * 2.4f));
                break;
            case Grasp.Relaxed:
                Finger(g, 9.4f, (12, 22), (15, 40), (12, 55));
                Finger(g, 10.4f, (6, 24), (9, 46), (4, 64));
                Finger(g, 11, (-1, 25), (1, 50), (-4, 70));
                Finger(g, 11, (-9, 24), (-10, 46), (-12, 62));
                Finger(g, 11.6f, (-7, 4), (-19, 19), (-21, 35), (-17, 45));
                Palm(g, Back, true);
                break;
            case Grasp.Open or Grasp.Flat:
                float fan = grasp == Grasp.Open ? 1 : .42f;
                (float X, float Angle, float Long, float Wide)[] fingers = [(12.5f, -21, 32, 9.4f), (4.5f, -7, 41, 10.4f), (-4, 4, 44, 11),
                    (-12, 15, 39, 10.8f)];
                foreach (var (x, angle, length, wide) in fingers)
                {
                    var way = Dot.Round(0, 0, -length, angle * fan);
                    Finger(g, wide, (x * .94f, 22), (x + way.X * .5f - angle * .08f, 26 + way.Y * .5f), (x + way.X, 26 + way.Y));
                }
                Finger(g, 12.4f, (-6, 6), (-21, 15), (-27 - 6 * fan, 31 - 5 * fan), (-27 - 10 * fan, 41 - 9 * fan));
                Palm(g, Back, true);
                if (grasp == Grasp.Open)
                {
                    g.Seam(Shape.Smooth([(-13, 21), (-3, 17), (2, 2)], false), skin.Shade, 2.2f, .9f);
                    g.Seam(Shape.Smooth([(-4, 24), (6, 20), (14, 20)], false), skin.Shade, 1.8f, .8f);
                }
                break;
            case Grasp.Curl or Grasp.Hip:
                Finger(g, 9.6f, (12, 22), (15, 36), (9, 45));
                Finger(g, 10.6f, (5, 24), (8, 42), (1, 53));
                Finger(g, 11, (-3, 25), (-1, 44), (-8, 56));
                Finger(g, 11, (-10, 24), (-11, 41), (-17, 50));
                if (grasp == Grasp.Curl)
                    Finger(g, 11.6f, (-6, 4), (-20, 16), (-25, 31));
                Palm(g, Back, true);
                break;
            case Grasp.Chin:
                Finger(g, 9.8f, (12, 22), (13, 36), (5, 39));
                Finger(g, 10.6f, (5, 24), (6, 41), (-3, 44));
                Finger(g, 11, (-2, 25), (-1, 45), (-9, 47));
                Finger(g, 11, (-10, 24), (-12, 44), (-15, 62));
                Finger(g, 11.8f, (-6, 4), (-23, 16), (-35, 30), (-38, 42));
                Palm(g, Back, true);
                break;
            default:
                if (grasp == Grasp.None)
                    break;
                int straight = grasp == Grasp.Victory ? 2 : grasp == Grasp.Point ? 1 : 0;
                if (straight > 1)
                    Finger(g, 11, (-3, 24), (0, 46), (5, 68));
                if (straight > 0)
                    Finger(g, 11, (-11, 23), (-13 - straight, 44), (-11 - straight * 4, 64));
                Palm(g, Back);
                for (int i = 3; i >= straight; i--)
                    Finger(g, 11 - i * .4f, (-12.4f + i * 8.5f, 20), (-12.6f + i * 8.5f, 33 - MathF.Abs(i - 1.3f)),
                        (-11.4f + i * 8, 38 - MathF.Abs(i - 1.3f) * 1.6f));
                if (grasp == Grasp.Thumb)
                    Finger(g, 13, (-9, 16), (-23, 15), (-33, 6), (-41, -3));
                else
                    Finger(g, 12, (-12, 7), (-18, 20), (-10, 33), (2, 33));
                g.Pane(Shape.Smooth([(-12, 0), (-15, 12), (-8, 17), (0, 8)]), skin.Base);
                break;
        }
    }

    /// <summary>The back of the hand; <paramref name="joined"/> to fingers drawn before, it has an edge only at its sides.</summary>
    void Palm(SKCanvas g, Dot[] points, bool joined = false)
    {
        Shape palm = Shape.Smooth(points);
        if (!joined)
            g.Seam(palm, line, 1.8f, .8f);
        g.Pane(palm, skin.Base);
        g.Inside(palm, () => g.Pane([(5, -20), (30, -20), (30, 40), (13, 40), (4, 14)], skin.Shade, .6f));
        if (!joined)
            return;
        g.Seam(Shape.Smooth([(10, -9), (15, 8), (17, 22)], false), line, 1.6f, .8f);
        g.Seam(Shape.Smooth([(-5, 28), (-4.6f, 33)], false), line, 1.5f, .8f);
        g.Seam(Shape.Smooth([(2.6f, 28), (3, 33)], false), line, 1.5f, .8f);
        g.Seam(Shape.Smooth([(10, 26), (11, 30)], false), line, 1.5f, .8f);
    }

    void Finger(SKCanvas g, float width, params Dot[] bones)
    {
        var band = new Strand(bones, width, width * 1.02f, width * .78f);
        Dot tip = band.Past(1 + .34f * width / MathF.Max(12, (bones[^1] - bones[0]).Length), 0);
        Shape finger = Shape.Smooth([
            band.At(0, 1) with { Corner = true }, band.At(.3f, 1), band.At(.62f, 1), band.At(.96f, .94f), tip,
            band.At(.96f, -.94f), band.At(.62f, -1), band.At(.3f, -1), band.At(0, -1) with { Corner = true }]);
        g.Seam(finger, line, 1.9f, .9f);
        g.Pane(finger, skin.Base);
        float dark = band.At(.5f, 1).X > band.At(.5f, -1).X ? 1 : -1;
        g.Inside(finger, () => g.Pane([band.At(0, dark * .5f), band.At(.5f, dark * .2f), band.At(1, dark * .5f), band.Past(1.3f, dark * 2),
            band.At(0, dark * 2)], skin.Shade, .7f));
    }
}
