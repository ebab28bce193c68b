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

    /// <summary>Where the camera has to be, in the rig's space.</summary>
    Vector3 Framed()
    {
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var point in outline)
        {
            least = Vector3.Min(least, Seen(point));
            most = Vector3.Max(most, Seen(point));
        }
        Vector3 middle = (least + most) / 2, half = (most - least) / 2;
        float slope = MathF.Tan(float.DegreesToRadians(Rig.fieldOfView / 2)), aspect = (float)Screen.Width / Screen.Height;
        float distance = MathF.Max(middle.Z, MathF.Max(half.Y, half.X / aspect) / (slope * (Highest - Lowest)));
        float aside = 2 * Aside * distance * slope * aspect, below = (1 - Highest - Lowest) * distance * slope;
        return new(middle.X - Math.Clamp(middle.X, -aside, aside), middle.Y + below, middle.Z - distance);
    }

    Vector3 Seen(Vector3 point) => Vector3.Transform(point - Rig.position, Quaternion.Inverse(Rig.rotation));
}
