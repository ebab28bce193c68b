using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Puts its object at an edge or corner of the screen, or of the widget above it, when it starts.</summary>
public sealed class Anchor : Component
{
    public Pivot Side { get; set; } = Pivot.Centre;
    public Vector2 Offset { get; set; }

    /// <summary>Means the nearest widget on an object above, not the screen.</summary>
    public bool Inside { get; set; }

    protected override void OnStarted() => Place();

    public void Place()
    {
        var side = new Vector2((int)Side % 3 - 1, 1 - (int)Side / 3);
        Vector3 place;
        if (Inside && Owner.Parent?.GetAbove<Widget>() is { } frame)
        {
            var (left, bottom, right, top) = frame.Edges;
            var edge = new Vector2(left + right, bottom + top) / 2 + new Vector2(right - left, top - bottom) / 2 * side;
            place = frame.Owner.ToWorld(new Vector3(edge + Offset, 0));
        }
        else if (!Inside && Owner.GetAbove<UiRoot>() is { } root)
            place = root.Owner.ToWorld(new Vector3(new Vector2(root.HalfWidth, Screen.Height / 2f) * side + Offset, 0));
        else
        {
            Log.Warn($"{this} finds no {(Inside ? "widget" : "UiRoot")} above it");
            return;
        }
        float depth = Owner.LocalPosition.Z;
        Owner.Position = place;
        Owner.LocalPosition = Owner.LocalPosition with { Z = depth };
    }
}
