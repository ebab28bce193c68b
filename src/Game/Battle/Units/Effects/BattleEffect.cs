using System.Numerics;

namespace GlassTide;

/// <summary>
/// The root of an effect on the battle field. Effects are authored for a fighter one metre tall who stands on the left, with the opponents
/// towards +x: this turns one to the camera, mirrors it on the right side and sizes it for the fighter that it hangs on.
/// </summary>
public sealed class BattleEffect : Component
{
    const float SmallestScale = .9f, LargestScale = 1.6f;

    /// <summary>Its life; with 0 it stays until somebody destroys it.</summary>
    public float Seconds = 1;

    /// <summary>Null for an effect that was only placed somewhere.</summary>
    public FighterLook? Fighter => Owner.GetAbove<FighterLook>();

    /// <summary>How high the fighter's centre is, in the effect's own space.</summary>
    public float CentreHeight => Fighter is { } fighter ? fighter.CentreHeight / Scale : .5f;

    float Scale => Fighter is { } fighter ? Math.Clamp(fighter.Height, SmallestScale, LargestScale) : 1;

    // Not when it is created: the spawner sets its pose after that.
    protected override void OnStarted()
    {
        // The anchor tells the side, since a fighter crosses the middle when it runs in or out.
        var anchor = Fighter?.Owner.Parent ?? Owner;
        Owner.Rotation = Quaternion.Identity;
        Owner.LocalScale *= new Vector3(anchor.Position.X > 0 ? -Scale : Scale, Scale, Scale);
        if (Seconds > 0)
            Owner.Destroy(Seconds);
    }
}

/// <summary>Puts a part of a <see cref="BattleEffect"/> in front of the fighter's centre, facing the camera.</summary>
public sealed class BeforeFighter : Component
{
    /// <summary>Degrees that the battle camera looks down.</summary>
    const float CameraPitch = 15;

    /// <summary>Metres towards the camera; negative for something behind the fighter.</summary>
    public float Distance = .5f;

    protected override void OnStarted()
    {
        // In a cut-in it stays where it was put.
        if (Owner.GetAbove<BattleEffect>() is not { } effect)
            return;
        Owner.LocalAngles = new Vector3(CameraPitch, 0, 0);
        Owner.LocalPosition += new Vector3(0, effect.CentreHeight, 0) - Vector3.Transform(Vector3.UnitZ, Owner.LocalRotation) * Distance;
    }
}

/// <summary>Flies from the attacker to where it was authored, its up axis ahead.</summary>
public sealed class Missile : Component
{
    /// <summary>Where it starts when nobody is known to have shot it.</summary>
    static readonly Vector3 FromOffstage = new(3, 0, 0);

    Vector3 from, to;
    float age;

    public float Seconds = .15f;

    /// <summary>Metres that the middle of its way lies above the straight line.</summary>
    public float Rise;

    /// <summary>Of its tail, in metres. It grows out of the weapon.</summary>
    public float Length = 1;

    protected override void OnStarted()
    {
        var attacker = Owner.GetAbove<FighterLook>()?.Attacker;
        to = Owner.LocalPosition;
        from = attacker ? Owner.Parent!.ToLocal(attacker.MuzzleTowards(Owner.Position)) : FromOffstage;
        Fly();
    }

    protected override void OnUpdate()
    {
        age += Clock.Delta;
        Fly();
    }

    void Fly()
    {
        float part = MathF.Min(age / Seconds, 1);
        Owner.LocalPosition = Vector3.Lerp(from, to, part) + Vector3.UnitY * (Rise * 4 * part * (1 - part));
        var heading = to - from + Vector3.UnitY * (Rise * 4 * (1 - 2 * part));
        Owner.LocalAngles = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(-heading.X, heading.Y)));
        Owner.LocalScale = new Vector3(1, Math.Clamp(Vector3.Distance(from, to) * part / Length, .05f, 1), 1);
    }
}
