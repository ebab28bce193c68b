using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// World: x right, y up, z forward (left-handed). Angles are degrees, applied z, x, y.
/// The world matrix is computed when asked for and kept until the pose or the tree changes.
/// </summary>
public sealed partial class SceneObject
{
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 world = Matrix4x4.Identity;
    bool worldIsOld = true;

    public Vector3 LocalPosition { get => localPosition; set { localPosition = value; Moved(); } }
    public Quaternion LocalRotation { get => localRotation; set { localRotation = value; Moved(); } }
    public Vector3 LocalScale { get => localScale; set { localScale = value; Moved(); } }

    /// <summary>Degrees about x, y and z, read back as 0 to 360.</summary>
    public Vector3 LocalAngles { get => Angle.Read(localRotation); set => LocalRotation = Angle.Turn(value); }

    public Vector3 Position
    {
        get => Parent is null ? localPosition : World.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 Angles { get => Angle.Read(Rotation); set => Rotation = Angle.Turn(value); }

    /// <summary>The product of all scales above: exact where nothing between is turned.</summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? localScale : Parent.WorldScale * localScale;
        set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(Part(value.X, above.X), Part(value.Y, above.Y), Part(value.Z, above.Z));
            static float Part(float whole, float by) => by == 0 ? 0 : whole / by;
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>From the object's own space to the world's; row vectors, as everywhere here.</summary>
    public ref readonly Matrix4x4 World
    {
        get
        {
            if (worldIsOld)
                ComputeWorld();
            return ref world;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 inWorld) => Matrix4x4.Invert(World, out var back) ? Vector3.Transform(inWorld, back) : Vector3.Zero;

    /// <summary>Turns so that forward points there.</summary>
    public void LookAt(Vector3 point)
    {
        var way = point - Position;
        if (way.LengthSquared() < 1e-12f)
            return;
        way = Vector3.Normalize(way);
        float pitch = -MathF.Asin(Math.Clamp(way.Y, -1, 1)), yaw = MathF.Atan2(way.X, way.Z);
        Rotation = Quaternion.CreateFromYawPitchRoll(yaw, pitch, 0);
    }

    /// <summary>Row by row: this runs for every bone in every frame, and single numbers written into a matrix stall the reads of its rows.</summary>
    void ComputeWorld()
    {
        var (x, y, z, w) = (localRotation.X, localRotation.Y, localRotation.Z, localRotation.W);
        var right = new Vector4(1 - 2 * (y * y + z * z), 2 * (x * y + z * w), 2 * (x * z - y * w), 0) * localScale.X;
        var up = new Vector4(2 * (x * y - z * w), 1 - 2 * (z * z + x * x), 2 * (y * z + x * w), 0) * localScale.Y;
        var forward = new Vector4(2 * (x * z + y * w), 2 * (y * z - x * w), 1 - 2 * (y * y + x * x), 0) * localScale.Z;
        var local = Matrix4x4.Create(right, up, forward, new Vector4(localPosition, 1));
        world = Parent is null ? local : local * Parent.World;
        worldIsOld = false;
    }

    void Moved()
    {
        // What lies below an old matrix is old already, so a still tree costs nothing.
        if (worldIsOld)
            return;
        worldIsOld = true;
        foreach (var child in children)
            child.Moved();
    }

    /// <summary>The parent changed: whatever was known is wrong, though the parent may not know it yet.</summary>
    void MovedInTree()
    {
        worldIsOld = false;
        Moved();
    }
}

/// <summary>Degrees to rotations and back.</summary>
public static class Angle
{
    const float ToRadians = MathF.PI / 180;

    public static Quaternion Turn(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Vector3 Read(Quaternion q)
    {
        float sinX = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        float x = MathF.Asin(sinX), y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // Straight up or down, y and z turn the same way: all of it is told as y.
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new Vector3(Wrap(x / ToRadians), Wrap(y / ToRadians), Wrap(z / ToRadians));
    }

    /// <summary>0 up to, not including, 360.</summary>
    public static float Wrap(float degrees)
    {
        float wrapped = degrees % 360;
        if (wrapped < 0)
            wrapped += 360;
        return wrapped >= 360 ? 0 : wrapped;
    }
}
