using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>A place as a battlefield. Battles are fought on the risen tide: a little water lies on every floor.</summary>
/// <param name="Foot">How far down the place's picture the floor begins; 262 units above it are seen.</param>
/// <param name="Behind">What stands behind the floor, in the place's own units. Nothing may be cut at the foot.</param>
public sealed record Arena(float Foot, Action<SKCanvas> Behind, Action<Ground> Floor)
{
    public ArenaThing[] Things { get; init; } = [];
}

/// <summary>
/// Something that stands on the floor of a battlefield. <paramref name="Draw"/> has its foot at (0, 0), in units of the screen.
/// </summary>
/// <param name="X">Where it stands, in units from the left edge of the screen.</param>
/// <param name="Height">With 10 units below the foot; what is higher is cut.</param>
/// <param name="IsNear">
/// In the foreground: what is higher than 60 units may reach to 45 only, or it covers the enemies' feet. Otherwise behind the fighters,
/// who leave the middle free, from 450 to 620.
/// </param>
public sealed record ArenaThing(float X, float Width, float Height, Action<SKCanvas> Draw, bool IsNear = false)
{
    /// <summary>Metres behind the front row.</summary>
    public float Z => IsNear ? -.95f : 5;
}
