using System.Numerics;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>What a corner follows: one bone, or two of them in parts.</summary>
readonly record struct Hold(string Bone, string? Other = null, float Part = 0)
{
    public static implicit operator Hold(string bone) => new(bone);
}

/// <summary>A corner of a surface. <paramref name="Contour"/> tells how much of the outline's width it gets.</summary>
readonly record struct Corner(Vector3 Place, SKColor Colour, Hold Hold, Vector2 Uv = default, float Contour = 1)
{
    public Vector3 Normal { get; init; }
}

/// <summary>
/// Triangles of one surface in the making. Every piece turns its triangles outwards by itself, and its corners share one normal
/// where they meet, or the contour would tear.
/// </summary>
sealed class Solid(string name)
{
    public string Name => name;
    public List<Corner> Corners { get; } = [];
    public List<int> Triangles { get; } = [];

    /// <summary>For each morph target the corners that it moves.</summary>
    public Dictionary<string, Dictionary<int, Vector3>> Moves { get; } = [];

    public int Add(Corner corner)
    {
        Corners.Add(corner);
        return Corners.Count - 1;
    }

    public void Move(string morph, int corner, Vector3 by)
    {
        if (!Moves.TryGetValue(morph, out var moved))
            Moves[morph] = moved = [];
        if (by.LengthSquared() > 1e-12f)
            moved[corner] = by;
    }

    /// <summary>A net of corners over 0 to 1 both ways; <paramref name="facing"/> for what is open: the way its outside looks.</summary>
    public void Net(int columns, int rows, Func<float, float, Corner> at, Vector3? facing = null)
    {
        int first = Corners.Count, start = Triangles.Count;
        for (int row = 0; row <= rows; row++)
            for (int column = 0; column <= columns; column++)
                Add(at(column / (float)columns, row / (float)rows));
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                int a = first + row * (columns + 1) + column, b = a + columns + 1;
                Triangle(a, a + 1, b);
                Triangle(b, a + 1, b + 1);
            }
        Finish(first, start, facing);
    }

    /// <summary>Flat faces, each in its own tone: cut glass.</summary>
    public void Facets(IEnumerable<(Vector3[] Face, SKColor Colour)> faces, Hold hold, Vector3? facing = null, Vector2 uv = default)
    {
        int first = Corners.Count, start = Triangles.Count;
        foreach (var (face, colour) in faces)
        {
            int corner = Corners.Count;
            foreach (var place in face)
                Add(new Corner(place, colour, hold, uv));
            for (int i = 2; i < face.Length; i++)
                Triangle(corner, corner + i - 1, corner + i);
        }
        Finish(first, start, facing);
    }

    public void Triangle(int a, int b, int c)
    {
        if (Corners[a].Place != Corners[b].Place && Corners[b].Place != Corners[c].Place && Corners[c].Place != Corners[a].Place)
            Triangles.AddRange([a, b, c]);
    }

    /// <summary>Gives the corners from <paramref name="first"/> on their normals, and turns the triangles outwards, or inwards.</summary>
    public void Finish(int first, int start, Vector3? facing, bool isInside = false)
    {
        if (first == Corners.Count)
            return;
        var middle = Vector3.Zero;
        for (int i = first; i < Corners.Count; i++)
            middle += Corners[i].Place / (Corners.Count - first);
        float outwards = 0;
        var normals = new Dictionary<(int, int, int), Vector3>();
        for (int i = start; i < Triangles.Count; i += 3)
        {
            Vector3 a = Corners[Triangles[i]].Place, b = Corners[Triangles[i + 1]].Place, c = Corners[Triangles[i + 2]].Place;
            var normal = Vector3.Cross(b - a, c - a);
            outwards += Vector3.Dot(normal, facing ?? (a + b + c) / 3 - middle);
            foreach (var place in (ReadOnlySpan<Vector3>)[a, b, c])
                normals[Key(place)] = normals.GetValueOrDefault(Key(place)) + normal;
        }
        if (isInside)
            outwards = -outwards;
        if (outwards < 0)
            for (int i = start; i < Triangles.Count; i += 3)
                (Triangles[i + 1], Triangles[i + 2]) = (Triangles[i + 2], Triangles[i + 1]);
        for (int i = first; i < Corners.Count; i++)
        {
            if (Corners[i].Normal != Vector3.Zero)
                continue;
            var normal = normals.GetValueOrDefault(Key(Corners[i].Place)) * MathF.Sign(outwards);
            Corners[i] = Corners[i] with { Normal = normal.LengthSquared() > 1e-20f ? Vector3.Normalize(normal) : facing ?? Vector3.UnitY };
        }
    }

    static (int, int, int) Key(Vector3 p) => ((int)MathF.Round(p.X * 2e4f), (int)MathF.Round(p.Y * 2e4f), (int)MathF.Round(p.Z * 2e4f));
}
