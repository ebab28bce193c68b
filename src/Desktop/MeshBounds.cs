using System.Numerics;

namespace GlassTide.Desktop;

/// <summary>A box around the vertices of each bone of a mesh, from which the posed mesh's place on the screen follows.</summary>
sealed class MeshBounds
{
    const int NoBone = MeshRenderer.MostBones;

    /// <summary>Room for morph targets, which move vertices a little after the bounds are made: a part of the box's half diagonal.</summary>
    const float Slack = .1f;

    readonly (int Bone, Vector3 Centre, Vector3 Reach)[] boxes;

    public MeshBounds(ReadOnlySpan<MeshVertex> vertices)
    {
        var found = new (Vector3 Min, Vector3 Max)?[NoBone + 1];
        foreach (ref readonly var vertex in vertices)
            for (int shift = 0; shift < 32; shift += 8)
            {
                if (shift > 0 && (byte)(vertex.Weights >> shift) == 0)
                    continue;
                ref var box = ref found[vertex.Weights == 0 ? NoBone : Math.Min((int)(vertex.Bones >> shift & 0xff), NoBone)];
                var (min, max) = box ?? (vertex.Position, vertex.Position);
                box = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
            }
        boxes = [.. found.Index().Where(box => box.Item != null).Select(box => Loosened(box.Index, box.Item!.Value.Min, box.Item.Value.Max))];

        static (int, Vector3, Vector3) Loosened(int bone, Vector3 min, Vector3 max) =>
            (bone, (min + max) / 2, (max - min) / 2 + new Vector3((max - min).Length() / 2 * Slack));
    }

    /// <summary>Widens <paramref name="area"/>, in normalised device coordinates, so that it holds the mesh.</summary>
    /// <param name="corners">Gets the corners of all boxes, from which follows how far each part of the mesh has moved.</param>
    public void AddTo(ref ScreenArea area, Matrix4x4[]? bones, in Matrix4x4 toView, in Matrix4x4 projection, List<Vector2>? corners = null)
    {
        foreach (var (bone, centre, reach) in boxes)
        {
            var posed = bones != null && bone < bones.Length && bone != NoBone ? bones[bone] * toView : toView;
            var toPicture = posed * projection;
            for (int corner = 0; corner < 8; corner++)
            {
                var direction = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
                var clip = Vector4.Transform(new Vector4(centre + reach * direction, 1), toPicture);
                area.Add(clip);
                corners?.Add(new Vector2(clip.X, clip.Y) / clip.W);
            }
        }
    }
}

/// <summary>A rectangle in normalised device coordinates that grows to hold points.</summary>
struct ScreenArea()
{
    public Vector2 Min = new(float.MaxValue), Max = new(float.MinValue);

    public readonly bool IsVisible => Min.X < 1 && Min.Y < 1 && Max.X > -1 && Max.Y > -1;

    /// <summary>A point behind the camera has no place on the screen, so the area becomes the whole screen.</summary>
    public void Add(Vector4 clip)
    {
        bool isInFront = clip.W > 1e-4f;
        var point = new Vector2(clip.X, clip.Y) / clip.W;
        Min = Vector2.Min(Min, isInFront ? point : -Vector2.One);
        Max = Vector2.Max(Max, isInFront ? point : Vector2.One);
    }

    public void Add(ScreenArea other)
    {
        Min = Vector2.Min(Min, other.Min);
        Max = Vector2.Max(Max, other.Max);
    }

    /// <summary>The pixels of a viewport that it covers, with a margin for contours.</summary>
    public readonly PixelBox Within(in PixelBox viewport)
    {
        const int Margin = 8;
        var size = new Vector2(viewport.Width, viewport.Height);
        var low = Vector2.Clamp((Min + Vector2.One) / 2 * size - new Vector2(Margin), Vector2.Zero, size);
        var high = Vector2.Clamp((Max + Vector2.One) / 2 * size + new Vector2(Margin), low, size);
        return new PixelBox(viewport.Left + (int)low.X, viewport.Bottom + (int)low.Y, viewport.Left + (int)high.X, viewport.Bottom + (int)high.Y);
    }
}
