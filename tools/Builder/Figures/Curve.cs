using System.Numerics;

namespace GlassTide.Builder.Figures;

/// <summary>A smooth line through given points, read at any place: profiles of bodies, edges of lids.</summary>
readonly struct Curve
{
    readonly (float X, float Y)[] points;

    public Curve(params (float X, float Y)[] points) => this.points = points;

    public float this[float x]
    {
        get
        {
            int last = points.Length - 1;
            if (x <= points[0].X)
                return points[0].Y;
            if (x >= points[last].X)
                return points[last].Y;
            int i = 0;
            while (x > points[i + 1].X)
                i++;
            var (a, b) = (points[i], points[i + 1]);
            float width = b.X - a.X, t = (x - a.X) / width;
            float before = Slope(i) * width, after = Slope(i + 1) * width;
            return a.Y + t * (before + t * (3 * (b.Y - a.Y) - 2 * before - after + t * (2 * (a.Y - b.Y) + before + after)));
        }
    }

    /// <summary>Never steeper than its neighbours allow, so that the line has no bumps between its points.</summary>
    float Slope(int i)
    {
        if (i == 0 || i == points.Length - 1)
        {
            int a = i == 0 ? 0 : i - 1;
            return (points[a + 1].Y - points[a].Y) / (points[a + 1].X - points[a].X);
        }
        float left = (points[i].Y - points[i - 1].Y) / (points[i].X - points[i - 1].X);
        float right = (points[i + 1].Y - points[i].Y) / (points[i + 1].X - points[i].X);
        return left * right <= 0 ? 0 : 2 * left * right / (left + right);
    }
}

/// <summary>Small helps for shapes.</summary>
static class Forms
{
    public static float Step(float from, float to, float x)
    {
        x = Math.Clamp((x - from) / (to - from), 0, 1);
        return x * x * (3 - 2 * x);
    }

    /// <summary>A closed path of so many places around a middle.</summary>
    public static T[] Ring<T>(int count, Func<float, float, T> at) => [.. Enumerable.Range(0, count + 1).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
        return at(sin, cos);
    })];

    public static Vector3 Flip(this Vector3 v, int side) => side < 0 ? v with { X = -v.X } : v;

    /// <summary>A place on a smooth path through points, 0 to 1.</summary>
    public static Vector3 Along(Vector3[] path, float t)
    {
        float at = Math.Clamp(t, 0, 1) * (path.Length - 1);
        int i = Math.Min((int)at, path.Length - 2);
        Vector3 a = path[Math.Max(i - 1, 0)], b = path[i], c = path[i + 1], d = path[Math.Min(i + 2, path.Length - 1)];
        float u = at - i;
        return b + u * .5f * (c - a + u * (2 * a - 5 * b + 4 * c - d + u * (3 * b - a - 3 * c + d)));
    }
}
