using System.Numerics;

namespace GlassTide.Engine;

public enum ColliderShape { Box, Sphere, Capsule }

/// <summary>A body that <see cref="Rays"/> can hit. It moves with its object: below a figure's node it follows the bone.</summary>
public sealed class Collider : Component
{
    static readonly List<Collider> Running = [];

    public ColliderShape Shape { get; set; }
    public Vector3 Centre { get; set; }

    /// <summary>Width, height and depth; a sphere has only a width, a capsule stands upright with rounded ends.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    internal static List<Collider> All => Running;

    /// <summary>How far along the ray it is hit from outside; a ray that begins inside hits at 0.</summary>
    internal float? Hit(Ray ray)
    {
        if (!Matrix4x4.Invert(Owner.World, out var toOwn))
            return null;
        // Distances along the ray stay what they are, whatever the object's scale does to its direction.
        var from = Vector3.Transform(ray.Origin, toOwn) - Centre;
        var way = Vector3.TransformNormal(ray.Direction, toOwn);
        float radius = Size.X / 2, rise = Shape == ColliderShape.Capsule ? MathF.Max(0, Size.Y / 2 - radius) : 0;
        return Shape == ColliderShape.Box ? Box(from, way, Size / 2)
            : rise == 0 ? Sphere(from, way, radius)
            : Nearest(Tube(from, way, radius, rise),
                Nearest(Sphere(from - new Vector3(0, rise, 0), way, radius), Sphere(from + new Vector3(0, rise, 0), way, radius)));
    }

    protected override void OnEnabled() => Running.Add(this);
    protected override void OnDisabled() => Running.Remove(this);

    static float? Nearest(float? a, float? b) => a == null || b < a ? b : a;

    static float? Box(Vector3 from, Vector3 way, Vector3 half)
    {
        float enter = 0, leave = float.PositiveInfinity;
        for (int axis = 0; axis < 3; axis++)
        {
            if (way[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > half[axis])
                    return null;
                continue;
            }
            float a = (-half[axis] - from[axis]) / way[axis], b = (half[axis] - from[axis]) / way[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }
        return enter <= leave ? enter : null;
    }

    static float? Sphere(Vector3 from, Vector3 way, float radius) =>
        Enter(way.LengthSquared(), Vector3.Dot(from, way), from.LengthSquared() - radius * radius);

    /// <summary>The side of an upright cylinder, without its ends.</summary>
    static float? Tube(Vector3 from, Vector3 way, float radius, float rise)
    {
        Vector2 start = new(from.X, from.Z), flat = new(way.X, way.Z);
        float? at = Enter(flat.LengthSquared(), Vector2.Dot(start, flat), start.LengthSquared() - radius * radius);
        return at is { } t && MathF.Abs(from.Y + way.Y * t) <= rise ? t : null;
    }

    /// <summary>The first t from 0 on with a t² + 2 b t + c at most 0.</summary>
    static float? Enter(float a, float b, float c)
    {
        if (c <= 0)
            return 0;
        float under = b * b - a * c;
        return b < 0 && under >= 0 ? (-b - MathF.Sqrt(under)) / a : null;
    }
}
