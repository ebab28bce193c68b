using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// Draws an object to a place, fast at first and gently at the end. One with a scroll view scrolls its content there instead.
/// </summary>
public sealed class Spring : Component
{
    Vector3 place;
    float strength;
    Action? ended;

    /// <summary>
    /// Starts a motion to that local position; <paramref name="strength"/> is the part of the way that is covered per second at
    /// the start. <paramref name="ended"/> always comes exactly once and in a later frame: when it has arrived, also if nothing
    /// had to move, and when something else ended the motion.
    /// </summary>
    public static Spring Move(SceneObject what, Vector3 place, float strength = 10, Action? ended = null)
    {
        var spring = what.Get<Spring>() ?? what.Add<Spring>(spring => spring.Enabled = false);
        spring.End();
        spring.place = place;
        spring.strength = strength;
        spring.ended = ended;
        spring.Enabled = true;
        if (!spring.IsRunning)
            spring.End();
        return spring;
    }

    /// <summary>Leaves it where it is.</summary>
    public void End()
    {
        Enabled = false;
        Tell();
    }

    protected override void OnUpdate()
    {
        var way = place - Owner.LocalPosition;
        bool near = way.LengthSquared() < 0.01f;
        if (!near)
            way *= 1 - MathF.Exp(-strength * Clock.UnscaledDelta);
        if (Owner.Get<ScrollView>() is { } view)
            view.MoveBy(new Vector2(way.X, way.Y));
        else
            Owner.LocalPosition += way;
        if (near)
            End();
    }

    protected override void OnDisabled() => Tell();

    void Tell()
    {
        if (ended == null)
            return;
        Inbox.Post(ended);
        ended = null;
    }
}
