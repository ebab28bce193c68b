using System.Numerics;

namespace GlassTide;

/// <summary>Lets a model look at something; at the camera that sees it, if nothing is named.</summary>
public class IKLookAt : Component
{
    public SceneObject? lookAtObj;
    public float lookAtWeight = 1, bodyWeight = .1f, headWeight = .6f;

    /// <summary>0 follows all the way round, 1 does not turn at all.</summary>
    public float clampWeight = .4f;

    LookAt? look;

    protected override void OnStarted()
    {
        look = Get<LookAt>() ?? Owner.Add<LookAt>();
        if (!lookAtObj)
            lookAtObj = Renderer.Cameras.FirstOrDefault(camera => camera.Sees(Owner.Layer))?.Owner;
    }

    protected override void OnUpdate()
    {
        look!.Target = lookAtObj;
        look.Weight = lookAtWeight;
        look.BodyShare = bodyWeight;
        look.HeadShare = headWeight;
        look.Limit = new Vector2(180, 90) * (1 - clampWeight);
    }

    protected override void OnDisabled() => look?.Weight = 0;
}

/// <summary>The same with a switch. While it is off the target waits straight ahead, so that the next look begins from there.</summary>
public class LookTargetIK : Component
{
    public bool IKActive = true;
    public SceneObject? Target;
    public float bodyWeight = .05f, headWeight = .6f;

    LookAt? look;

    protected override void OnStarted() => look = Get<LookAt>() ?? Owner.Add<LookAt>();

    protected override void OnUpdate()
    {
        look!.Target = Target;
        look.Weight = IKActive ? 1 : 0;
        look.BodyShare = bodyWeight;
        look.HeadShare = headWeight;
        if (!IKActive && Target)
            Target.Position = (Get<Figure>()?.Node("hips") ?? Owner).Position + Vector3.Transform(new Vector3(0, .5f, 1), Owner.Rotation);
    }

    protected override void OnDisabled() => look?.Weight = 0;
}
