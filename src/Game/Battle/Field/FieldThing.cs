using System.Numerics;

namespace GlassTide;

/// <summary>Something that stands on a battlefield: behind the fighters, or before all of them. The <see cref="Battlefield"/> makes it.</summary>
sealed class FieldThing : Drawable
{
    /// <summary>What stands in the foreground has faded away when a special shows it larger by that share: it would hide who is hit.</summary>
    const float Gone = .1f;

    public Battlefield Field = null!;

    /// <summary>In units of the screen, with <see cref="Battlefield.FootRoom"/>.</summary>
    public Vector2 Size;

    /// <summary>Where its picture begins in the field's texture.</summary>
    public float TextureLeft;

    // Right after the floor, or after everything: neither has to be compared with the depth of the fighters.
    public FieldThing() => Depth = -999;

    public override DrawStage Stage => IsNear ? DrawStage.Flat : DrawStage.Solid;

    bool IsNear => Owner.LocalPosition.Z < 0;

    public override void Draw(DrawList list)
    {
        float alpha = IsNear ? Math.Clamp(1 - (Enlargement(list.Camera) - 1) / Gone, 0, 1) : 1;
        if (alpha > 0)
            Field.DrawThing(list.Quads, this, alpha);
    }

    // In a duel the rival's gauge covers that corner.
    protected override void OnStarted() => Owner.Active = !(IsNear && BattleInfo2.s_inst is { isPVP: true });

    /// <summary>Against what the resting camera sees.</summary>
    float Enlargement(Camera camera)
    {
        float distance = -Vector3.Transform(Owner.Position, camera.View).Z, slope = MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        return FieldView.UnitAt(Owner.LocalPosition.Z) / (distance * slope / 320);
    }
}
