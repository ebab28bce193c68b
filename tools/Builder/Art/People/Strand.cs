namespace GlassTide.Builder.Art;

/// <summary>
/// A band along a curve whose width changes on the way: locks of hair, arms, fingers, ribbons, tails. Places on it are told by
/// the way along it (0 to 1) and across it (-1 left edge, 1 right edge as seen along the way).
/// </summary>
public sealed class Strand
{
    readonly (Dot At, Dot Side, float Half)[] rings;

    public Strand(Dot[] line, Func<float, float> width, int steps = 10)
    {
        rings = new (Dot, Dot, float)[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            float q = i / (float)steps;
            Dot way = Along(line, MathF.Min(1, q + .02f)) - Along(line, MathF.Max(0, q - .02f));
            float length = MathF.Max(.001f, way.Length);
            rings[i] = (Along(line, q), new Dot(-way.Y / length, way.X / length), width(q) / 2);
        }
    }

    /// <summary>Tapers evenly between the widths.</summary>
    public Strand(Dot[] line, params float[] widths)
        : this(line, q => Between(widths, q)) { }

    public Dot Root => rings[0].At;
    public Dot Tip => rings[^1].At;

    public Dot At(float along, float across = 0)
    {
        float place = Math.Clamp(along, 0, .9999f) * (rings.Length - 1);
        int i = (int)place;
        float t = place - i;
        Dot middle = rings[i].At * (1 - t) + rings[i + 1].At * t, side = rings[i].Side * (1 - t) + rings[i + 1].Side * t;
        return middle + side * ((rings[i].Half * (1 - t) + rings[i + 1].Half * t) * across);
    }

    /// <summary>As <see cref="At"/>, but it goes straight on before the root and after the tip.</summary>
    public Dot Past(float along, float across)
    {
        Dot over = along < 0 ? (At(.1f) - At(0)) * (along * 10) : along > 1 ? (At(1) - At(.9f)) * ((along - 1) * 10) : default;
        return At(along, across) + over;
    }

    /// <summary>The outline; blunt ends keep their width.</summary>
    public Shape Outline(bool pointed = true)
    {
        var left = new List<Dot>();
        var right = new List<Dot>();
        int last = pointed ? rings.Length - 1 : rings.Length;
        for (int i = 0; i < last; i++)
        {
            bool corner = i == 0 || !pointed && i == last - 1;
            var (at, side, half) = rings[i];
            left.Add((at + side * half) with { Corner = corner });
            right.Add((at - side * half) with { Corner = corner });
        }
        if (pointed)
            left.Add(Tip with { Corner = true });
        right.Reverse();
        return Shape.Smooth([.. left, .. right]);
    }

    /// <summary>
    /// The part of the band between two lines across it, from edge <paramref name="from"/> to edge <paramref name="to"/>.
    /// </summary>
    public Shape Part(float start, float end, Func<float, float> from, Func<float, float> to, int steps = 8)
    {
        var one = Enumerable.Range(0, steps + 1).Select(i => start + (end - start) * i / steps).ToArray();
        return Shape.Of([.. one.Select(q => At(q, from(q))), .. one.Reverse().Select(q => At(q, to(q)))]);
    }

    public static float Between(float[] values, float q)
    {
        float place = Math.Clamp(q, 0, .9999f) * (values.Length - 1);
        int i = (int)place;
        return values.Length == 1 ? values[0] : values[i] + (values[i + 1] - values[i]) * (place - i);
    }

    /// <summary>A point on the smooth curve through all points, by the length of the way.</summary>
    public static Dot Along(Dot[] line, float q)
    {
        float whole = 0;
        for (int i = 1; i < line.Length; i++)
            whole += (line[i] - line[i - 1]).Length;
        float way = q * whole;
        int at = 1;
        while (at < line.Length - 1 && way > (line[at] - line[at - 1]).Length)
            way -= (line[at] - line[at++ - 1]).Length;
        float t = Math.Clamp(way / MathF.Max(.001f, (line[at] - line[at - 1]).Length), 0, 1);
        Dot a = line[Math.Max(0, at - 2)], b = line[at - 1], c = line[at], d = line[Math.Min(line.Length - 1, at + 1)];
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * .5f;
    }
}
