using System.Collections;

namespace GlassTide;

/// <summary>A developers' tool that hands the animator of its object a pose number for each of the keys A, S, D and Z.</summary>
public sealed class TalkAnimMotion : Component
{
    public const string Scene = "TalkAnimTest";
    public const string Parameter = "Pause";

    /// <summary>Of several held keys the last counts.</summary>
    static readonly (Key Key, int Code)[] Codes = [(Key.A, 1000), (Key.S, 1002), (Key.D, 1004), (Key.Z, 1036)];

    Animator? anim;
    int? pause;

    protected override void OnStarted() => anim = Get<Animator>();

    protected override void OnUpdate()
    {
        foreach (var (key, code) in Codes)
            if (Input.IsDown(key))
                pause = code;
        if (anim && pause is { } chosen)
            anim.Set(Parameter, chosen);
    }
}

/// <summary>Gives the pose test its model. The body controllers wait for "pose" and a trigger, so this passes the number on.</summary>
public sealed class TalkAnimTestSetup : DebugSetup
{
    [Required] public string Card = "";
    [Required] public SceneObject Place = null!;

    TalkAnimMotion tester = null!;

    protected override Component Tool => tester;

    protected override IEnumerator Fill() => LoadActor(Card, Place, actor => tester = actor.Add<TalkAnimMotion>());

    protected override void OnLateUpdate()
    {
        if (!tester)
            return;
        var motion = tester.Get<CharMotionCtrl_c>()!;
        int pose = motion.animator!.GetInt(TalkAnimMotion.Parameter);
        if (pose != motion.poseNo)
            motion.SetPose(pose);
    }
}
