using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Puts its object at an edge or corner of the screen when it starts, wherever its parents are.</summary>
public sealed class Anchor : Component
{
    public Pivot Side { get; set; } = Pivot.Centre;
    public Vector2 Offset { get; set; }

    protected override void OnStarted() => Place();

    public void Place()
    {
        if (Owner.GetAbove<UiRoot>() is not { } root)
        {
            Log.Warn($"{this} finds no UiRoot above it");
            return;
        }
        var edge = new Vector2(((int)Side % 3 - 1) * root.HalfWidth, (1 - (int)Side / 3) * Screen.Height / 2f);
        var place = root.Owner.ToWorld(new Vector3(edge + Offset, 0));
        float depth = Owner.LocalPosition.Z;
        Owner.Position = place;
        Owner.LocalPosition = Owner.LocalPosition with { Z = depth };
    }
}
