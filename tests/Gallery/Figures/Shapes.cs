using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Simple meshes for exhibits and measurements.</summary>
static class Shapes
{
    public static Mesh Cube()
    {
        var vertices = new List<MeshVertex>();
        var indices = new List<ushort>();
        foreach (var normal in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ })
        {
            var up = MathF.Abs(normal.Y) > 0.5f ? Vector3.UnitZ : Vector3.UnitY;
            var right = Vector3.Cross(up, -normal); // as seen from outside
            int first = vertices.Count;
            foreach (var (x, y) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
                vertices.Add(new MeshVertex
                {
                    Position = (normal + right * x + up * y) / 2,
                    Normal = normal,
                    Uv = new Vector2((x + 1) / 2f, (1 - y) / 2f),
                    Colour = uint.MaxValue,
                });
            foreach (int corner in new[] { 0, 1, 2, 0, 2, 3 })
                indices.Add((ushort)(first + corner));
        }
        return new Mesh("cube", [.. vertices], [.. indices]);
    }

    /// <summary>A body of revolution about y: radii from the bottom up. Its corners hang on as many bones as it has rings.</summary>
    public static Mesh Turned(string name, float height, params float[] radii)
    {
        const int Sides = 24;
        var vertices = new List<MeshVertex>();
        var indices = new List<ushort>();
        for (int ring = 0; ring < radii.Length; ring++)
            for (int side = 0; side <= Sides; side++)
            {
                float angle = side * MathF.Tau / Sides, slope = radii[Math.Max(ring - 1, 0)] - radii[Math.Min(ring + 1, radii.Length - 1)];
                var outwards = new Vector3(MathF.Sin(angle), 0, -MathF.Cos(angle));
                vertices.Add(new MeshVertex
                {
                    Position = outwards * radii[ring] + Vector3.UnitY * height * ring / (radii.Length - 1),
                    Normal = Vector3.Normalize(outwards + Vector3.UnitY * slope * (radii.Length - 1) / height / 2),
                    Uv = new Vector2(side / (float)Sides, 1 - ring / (radii.Length - 1f)),
                    Colour = uint.MaxValue,
                    Bones = (uint)ring,
                    Weights = 255,
                });
                if (ring == 0 || side == 0)
                    continue;
                int here = vertices.Count - 1, below = here - Sides - 1;
                foreach (int corner in new[] { below - 1, below, here, below - 1, here, here - 1 })
                    indices.Add((ushort)corner);
            }
        return new Mesh(name, [.. vertices], [.. indices]);
    }
}
