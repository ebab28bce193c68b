namespace GlassTide.Builder.Art;

/// <summary>
/// How a head is turned, in degrees: <paramref name="yaw"/> to the viewer's left, <paramref name="pitch"/> down. Faces and hair are
/// placed on a round skull and seen through this, so that one drawing serves every angle.
/// Head units: x 0 is the middle, y 0 the eye line, the chin lies at 94, the crown at -142; z points to the viewer.
/// </summary>
public readonly struct Turn(float yaw, float pitch)
{
    readonly float sinYaw = MathF.Sin(yaw * MathF.PI / 180), cosYaw = MathF.Cos(yaw * MathF.PI / 180);
    readonly float sinPitch = MathF.Sin(pitch * MathF.PI / 180), cosPitch = MathF.Cos(pitch * MathF.PI / 180);

    public float Yaw { get; } = yaw;
    public float Pitch { get; } = pitch;

    public (float X, float Y, float Z) Point(float x, float y, float z)
    {
        (x, z) = (x * cosYaw - z * sinYaw, x * sinYaw + z * cosYaw);
        y += 20;
        return (x, y * cosPitch + z * sinPitch - 20, z * cosPitch - y * sinPitch);
    }

    /// <summary>A point on the face as it lies in the front view.</summary>
    public Dot Face(float x, float y)
    {
        float bulge = MathF.Sqrt(MathF.Max(0, 1 - x * x / 13200)), slope = (y - 10) / 150;
        var p = Point(x, y, 84 * bulge - 22 * slope * slope);
        return (p.X + 8 * sinYaw, p.Y);
    }
}
