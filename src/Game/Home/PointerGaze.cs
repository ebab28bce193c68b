using System.Numerics;

namespace GlassTide;

/// <summary>
/// Lets everybody on the stage follow the pointer with their heads while it moves, and look at the player again when it rests.
/// They look at its own object, which it moves.
/// </summary>
public sealed class PointerGaze : Component
{
    /// <summary>The part of the way that is left after a second.</summary>
    const float Lag = .01f;

    /// <summary>How far from the camera the pointer seems to be, as a part of the way to the stage. Nearer to 1, heads turn further.</summary>
    const float Nearness = .6f;

    /// <summary>Seconds that a resting pointer stays interesting.</summary>
    const float Interest = 2.5f;

    /// <summary>Models are only borrowed: they go back without these.</summary>
    readonly Dictionary<SceneObject, LookAt> looks = [];

    float interest;

    protected override void OnUpdate()
    {
        if (ADVCmds.curCam is not { IsRunning: true } camera)
            return;
        var pointer = ADVCmds.PrimaryTouch;
        interest = pointer.Delta != Vector2.Zero || pointer.IsDown ? Interest : interest - Clock.Delta;
        var eye = camera.Owner.Position;
        var wanted = interest > 0 ? camera.ScreenToWorld(new Vector3(pointer.Point, eye.Length() * Nearness)) : eye;
        Owner.Position = looks.Count == 0 ? wanted : Vector3.Lerp(wanted, Owner.Position, MathF.Pow(Lag, Clock.Delta));
        foreach (var member in ADVCmds.castDic.Values)
            if (member.go is { } model && model && !looks.ContainsKey(model))
                looks[model] = model.Add<LookAt>(look => (look.Target, look.HeadShare, look.BodyShare, look.Limit) = (Owner, .6f, .15f, new(45, 22)));
    }

    protected override void OnDestroyed()
    {
        foreach (var look in looks.Values)
            look.Destroy();
    }
}
