namespace GlassTide;

/// <summary>
/// What the battle's camera sees of the field while it rests, in units of a picture 640 high. The content builder paints floors and
/// things for this view; the pose is that of the template battle/field and of <see cref="BattleFraming"/>.
/// </summary>
public static class FieldView
{
    /// <summary>Degrees by which the camera looks down.</summary>
    public const float Lean = 15;

    /// <summary>Metres above the floor and before the front row; the height of the picture in degrees.</summary>
    const float EyeHeight = 3.34f, EyeDistance = 8.27f, FieldOfView = 20;

    static readonly float Slope = MathF.Tan(float.DegreesToRadians(FieldOfView / 2));

    /// <summary>Metres for a unit of the picture, at that distance behind the front row.</summary>
    public static float UnitAt(float z)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Lean));
        return ((z + EyeDistance) * cos + EyeHeight * sin) * Slope / 320;
    }

    /// <summary>Units from the lower edge of the picture to the floor there.</summary>
    public static float HeightAt(float z) =>
        320 * (1 + MathF.Tan(float.DegreesToRadians(Lean) - MathF.Atan(EyeHeight / (z + EyeDistance))) / Slope);
}
