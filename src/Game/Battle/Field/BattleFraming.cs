using System.Numerics;

namespace GlassTide;

/// <summary>
/// Carries the battle camera. Its rig aims at the floor where the struck fighter or a neighbour stands. This moves the camera until the
/// bodies that a special hits are in the middle of the picture, and back from those who would not fit in with their gauges.
/// </summary>
[UpdateOrder(-10)] // before the HUD asks where the fighters are seen
public sealed class BattleFraming : Component
{
    /// <summary>The part of the picture that bodies may fill, from below: the gauges on their heads stay under the counters at the top.</summary>
    const float Lowest = .08f, Highest = .82f;

    /// <summary>How far from the middle they may be, as a share of the picture's width: the more one sees of their neighbours.</summary>
    const float Aside = .08f;

    readonly List<Vector3> outline = [];

    [Required] public BattleCamera2 Rig = null!;

    /// <summary>Metres above the rig while the whole field is seen.</summary>
    public float Height = .8f;

    /// <summary>What the next zoom shows.</summary>
    public void Aim(CharCtrl2[] bodies)
    {
        outline.Clear();
        foreach (var body in bodies)
        {
            outline.Add(body.Owner.Position);
            outline.Add((body.m_model?.m_gauge02 ?? body.Owner).Position);
        }
    }

    protected override void OnLateUpdate()
    {
        var rest = new Vector3(0, Height, 0);
        Owner.LocalPosition = outline.Count > 0 ? Vector3.Lerp(rest, Framed(), Rig.Closeness) : rest;
    }

    /// <summary>
    /// Where the camera has to be, in the rig's space. Each point sets a limit to its place, which grows with the distance: it goes back until
    /// the limits leave room, and then into the middle between them.
    /// </summary>
    Vector3 Framed()
    {
        float slope = MathF.Tan(float.DegreesToRadians(Rig.fieldOfView / 2)), aspect = (float)Screen.Width / Screen.Height;
        float up = (2 * Highest - 1) * slope, down = (2 * Lowest - 1) * slope, side = (Highest - Lowest) * slope * aspect;
        float top = float.MinValue, bottom = float.MaxValue, right = float.MinValue, left = float.MaxValue, nearest = float.MaxValue;
        foreach (var point in outline)
        {
            var seen = Seen(point);
            top = MathF.Max(top, seen.Y - up * seen.Z);
            bottom = MathF.Min(bottom, seen.Y - down * seen.Z);
            right = MathF.Max(right, seen.X - side * seen.Z);
            left = MathF.Min(left, seen.X + side * seen.Z);
            nearest = MathF.Min(nearest, seen.Z);
        }
        float back = MathF.Max(0, MathF.Max((top - bottom) / (up - down), (right - left) / (2 * side)));
        float middle = (right + left) / 2, aside = 2 * Aside * (nearest + back) * slope * aspect;
        return new(middle - Math.Clamp(middle, -aside, aside), (top + bottom - (up + down) * back) / 2, -back);
    }

    Vector3 Seen(Vector3 point) => Vector3.Transform(point - Rig.position, Quaternion.Inverse(Rig.rotation));
}
