using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>Cut glass: every face has a tone of its own.</summary>
static class Gems
{
    static readonly float[] Tones = [.42f, .1f, -.16f, .24f, -.3f, .02f, .32f, -.08f];

    /// <summary>The tone of the n-th face.</summary>
    public static SKColor Face(this SKColor colour, int number, float strength = 1)
    {
        float tone = Tones[number % Tones.Length] * strength;
        return tone > 0 ? colour.Light(tone) : colour.Deep(-tone);
    }

    /// <summary>
    /// A long crystal from <paramref name="from"/> along <paramref name="way"/>, pointed at both ends and flat by <paramref
    /// name="flat"/>.
    /// </summary>
    public static void Shard(this Solid to, Vector3 from, Vector3 way, float wide, SKColor colour, Hold hold, int sides = 6,
        float belly = .35f, float flat = 1, float blunt = 0)
    {
        var down = Vector3.Normalize(way);
        var a = Vector3.Normalize(Vector3.Cross(down, MathF.Abs(down.Z) > .9f ? Vector3.UnitY : Vector3.UnitZ));
        var b = Vector3.Cross(a, down);
        Vector3[] Ring(float along, float size) => [.. Enumerable.Range(0, sides).Select(i =>
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
            return from + way * along + (a * cos + b * sin * flat) * wide * size;
        })];
        Vector3[] belt = Ring(belly, 1), start = Ring(0, blunt);
        var faces = new List<(Vector3[], SKColor)>();
        for (int i = 0; i < sides; i++)
        {
            int next = (i + 1) % sides;
            faces.Add((blunt > 0 ? [start[i], start[next], belt[next], belt[i]] : [from, belt[next], belt[i]], colour.Face(i * 3 + 1)));
            faces.Add(([belt[i], belt[next], from + way], colour.Face(i * 3)));
        }
        if (blunt > 0)
            faces.Add((start, colour.Face(2)));
        to.Facets(faces, hold, uv: Cloths.Blank);
    }

    /// <summary>A gem that sits on something and looks along <paramref name="facing"/>.</summary>
    public static void Gem(this Solid to, Vector3 at, Vector3 facing, float size, SKColor colour, Hold hold, float tall = 1.25f)
    {
        var front = Vector3.Normalize(facing);
        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(front.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, front));
        var up = Vector3.Cross(front, side);
        Vector3 P(float x, float y, float z) => at + side * x * size + up * y * size * tall + front * z * size;
        Vector3[] edge = [P(0, 1, 0), P(.86f, 0, 0), P(0, -1, 0), P(-.86f, 0, 0)],
            table = [P(0, .42f, .42f), P(.36f, 0, .42f), P(0, -.42f, .42f), P(-.36f, 0, .42f)];
        var faces = new List<(Vector3[], SKColor)> { (table, colour.Light(.55f)) };
        for (int i = 0; i < 4; i++)
            faces.Add(([edge[i], edge[(i + 1) % 4], table[(i + 1) % 4], table[i]],
                i is 3 or 0 ? colour.Light(.3f - i * .02f) : colour.Deep(.12f * i)));
        to.Facets(faces, hold, front, Cloths.Blank);
    }

    /// <summary>A disc with corners, its rim and its face in two colours: lenses, medals.</summary>
    public static void Disc(this Solid to, Vector3 at, Vector3 facing, float size, float thick, SKColor rim, SKColor face, Hold hold,
        int sides = 6)
    {
        var front = Vector3.Normalize(facing);
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(front.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, front));
        var up = Vector3.Cross(front, right);
        Vector3 P(int i, float r, float z)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
            return at + (right * cos + up * sin) * r * size + front * z * thick;
        }
        var faces = new List<(Vector3[], SKColor)> { ([.. Enumerable.Range(0, sides).Select(i => P(sides - i, 1, -1))], rim.Deep(.3f)) };
        for (int i = 0; i < sides; i++)
        {
            faces.Add(([P(i, 1, -1), P(i + 1, 1, -1), P(i + 1, .96f, 1), P(i, .96f, 1)], rim.Deep(.14f)));
            faces.Add(([P(i, .96f, 1), P(i + 1, .96f, 1), P(i + 1, .72f, 1.1f), P(i, .72f, 1.1f)], rim.Light(i < sides / 2 ? .3f : 0)));
            faces.Add(([P(i, .72f, 1.1f), P(i + 1, .72f, 1.1f), at + front * thick * 1.5f], face.Face(i)));
        }
        to.Facets(faces, hold, uv: Cloths.Blank);
    }

    /// <summary>A thin pane of any outline, the same from both sides.</summary>
    public static void Pane(this Solid to, Vector3[] outline, SKColor colour, Hold hold, float thick = .003f)
    {
        var normal = Vector3.Normalize(Vector3.Cross(outline[1] - outline[0], outline[^1] - outline[0])) * thick / 2;
        var middle = outline.Aggregate(Vector3.Zero, (sum, p) => sum + p) / outline.Length;
        var faces = new List<(Vector3[], SKColor)>();
        for (int i = 0; i < outline.Length; i++)
        {
            Vector3 a = outline[i], b = outline[(i + 1) % outline.Length];
            var tone = colour.Face(i, .7f);
            faces.Add(([a, b, middle + normal * 3], tone));
            faces.Add(([b, a, middle - normal * 3], tone.Deep(.1f)));
        }
        to.Facets(faces, hold, uv: Cloths.Blank);
    }

    /// <summary>A round rod or ring along a path; radius by place.</summary>
    public static void Rod(this Solid to, Vector3[] path, Func<float, float> radius, SKColor colour, Func<float, Hold> hold,
        int sides = 6, int steps = 0)
    {
        steps = steps > 0 ? steps : (path.Length - 1) * 3;
        to.Net(sides, steps, (u, v) =>
        {
            var at = Forms.Along(path, v);
            var way = Vector3.Normalize(Forms.Along(path, v + .01f) - Forms.Along(path, v - .01f));
            var a = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Z) > .9f ? Vector3.UnitY : Vector3.UnitZ));
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float end = v is <= 0 or >= 1 ? .02f : 1;
            return new Corner(at + (a * cos + Vector3.Cross(way, a) * sin) * radius(v) * end,
                sin > .3f ? colour.Light(.25f) : sin < -.4f ? colour.Deep(.25f) : colour, hold(v), Cloths.Blank);
        });
    }
}
