namespace GlassTide;

/// <summary>
/// Moves the stage camera beside it up for tall people and down for short ones, so that one shot fits everybody:
/// it goes by the tallest in its picture.
/// </summary>
public sealed class Headroom : Component
{
    /// <summary>The part of the way that is left after a second.</summary>
    const float Lag = .02f;

    /// <summary>How far it comes down for short people, in metres.</summary>
    const float MostDrop = .1f;

    /// <summary>How tall those are whom the shot was made for, in metres.</summary>
    public float height = 1.49f;

    float home, lift;
    bool wasWatching;

    protected override void OnCreated() => home = Owner.LocalPosition.Y;

    protected override void OnLateUpdate()
    {
        float? tallest = Get<Camera>() is { IsRunning: true } camera ? Tallest(camera) : null;
        if (tallest is { } top)
        {
            // The camera moves smoothly only if it was already watching somebody: after a cut, a jump does not show.
            float wanted = MathF.Max(-MostDrop, top - height);
            lift = wasWatching ? BUtil.Lowpass(wanted, lift, MathF.Pow(Lag, Clock.Delta)) : wanted;
            Owner.LocalPosition = Owner.LocalPosition with { Y = home + lift };
        }
        wasWatching = tallest != null;
    }

    static float? Tallest(Camera camera)
    {
        float? tallest = null;
        foreach (var member in ADVCmds.castDic.Values)
            if (member.go is { ActiveInScene: true } model && model.Get<Collider>() is { } body
                && camera.WorldToViewport(model.Position).X is >= 0 and <= 1)
                tallest = MathF.Max(tallest ?? 0, body.Size.Y);
        return tallest;
    }
}
