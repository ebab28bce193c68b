using System.Collections;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// An outline to fill, draw or clip with. Write corners, <c>[(0, 0), (20, 4), (12, 30)]</c>, or path data, <c>"M0 0L20 4Z"</c>,
/// wherever a shape is wanted.
/// </summary>
[CollectionBuilder(typeof(Shape), nameof(Of))]
public readonly struct Shape(SKPath path) : IEnumerable<Dot>
{
    public SKPath Path { get; } = path;

    public static Shape Of(ReadOnlySpan<Dot> corners)
    {
        var builder = new SKPathBuilder();
        builder.AddPoly([.. corners.ToArray().Select(c => new SKPoint(c.X, c.Y))], true);
        return new Shape(builder.Detach());
    }

    /// <summary>A curve through the points; those marked <c>(x, y, true)</c> are corners.</summary>
    public static Shape Smooth(Dot[] points, bool closed = true, float tension = .34f)
    {
        int n = points.Length;
        var path = new SKPathBuilder();
        path.MoveTo(points[0]);
        for (int i = 0; i < (closed ? n : n - 1); i++)
        {
            Dot p = At(i), q = At(i + 1), from = Way(i), to = Way(closed ? (i + 1) % n : i + 1);
            if (from == default && to == default)
            {
                path.LineTo(q);
                continue;
            }
            float length = (q - p).Length;
            Dot a = from == default ? p + (q - p) * .25f : p + from * (length * tension);
            Dot b = to == default ? q - (q - p) * .25f : q - to * (length * tension);
            path.CubicTo(a, b, q);
        }
        if (closed)
            path.Close();
        return new Shape(path.Detach());

        Dot At(int i) => closed ? points[(i + n) % n] : points[Math.Clamp(i, 0, n - 1)];

        Dot Way(int i)
        {
            if (At(i).Corner || !closed && (i <= 0 || i >= n - 1))
                return default;
            var way = At(i + 1) - At(i - 1);
            return way * (1 / MathF.Max(.001f, way.Length));
        }
    }

    /// <summary>A rectangle with corners cut at 45 degrees: the game's panel, never a round one.</summary>
    public static Dot[] Cut(float x, float y, float w, float h, float cut) =>
    [
        (x + cut, y), (x + w - cut, y), (x + w, y + cut), (x + w, y + h - cut),
        (x + w - cut, y + h), (x + cut, y + h), (x, y + h - cut), (x, y + cut),
    ];

    public static Shape Box(float x, float y, float w, float h) => [(x, y), (x + w, y), (x + w, y + h), (x, y + h)];

    /// <summary>An even polygon; the first corner stands <paramref name="turn"/> degrees clockwise from the top.</summary>
    public static Dot[] Ring(float x, float y, float radius, int corners = 6, float turn = 0) =>
        [.. Enumerable.Range(0, corners).Select(i => Dot.Round(x, y, radius, turn + i * 360f / corners))];

    /// <summary>A star: corners alternate between the two radii.</summary>
    public static Dot[] Star(float x, float y, float outer, float inner, int points = 4, float turn = 0) =>
        [.. Enumerable.Range(0, points * 2).Select(i => Dot.Round(x, y, i % 2 == 0 ? outer : inner, turn + i * 180f / points))];

    public static implicit operator Shape(string data) =>
        new(SKPath.ParseSvgPathData(data) ?? throw new FormatException($"Not a path: {data}"));

    public static implicit operator Shape(Dot[] corners) => Of(corners);

    public IEnumerator<Dot> GetEnumerator() => Path.Points.Select(p => new Dot(p.X, p.Y)).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A point of a shape. In curves, a corner breaks the flow.</summary>
public readonly record struct Dot(float X, float Y, bool Corner = false)
{
    public float Length => MathF.Sqrt(X * X + Y * Y);

    /// <summary>The point at a distance from (x, y), by degrees clockwise from the top.</summary>
    public static Dot Round(float x, float y, float distance, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new Dot(x + sin * distance, y - cos * distance);
    }

    public static Dot operator +(Dot a, Dot b) => new(a.X + b.X, a.Y + b.Y);
    public static Dot operator -(Dot a, Dot b) => new(a.X - b.X, a.Y - b.Y);
    public static Dot operator *(Dot a, float by) => new(a.X * by, a.Y * by);

    public static implicit operator Dot((float X, float Y) p) => new(p.X, p.Y);
    public static implicit operator Dot((float X, float Y, bool Corner) p) => new(p.X, p.Y, p.Corner);
    public static implicit operator SKPoint(Dot p) => new(p.X, p.Y);
}
