using System.Numerics;

namespace GlassTide;

/// <summary>
/// Carries a figure or a 2D panel, which is its child, and makes all changes to it that take time: moves from marker to marker,
/// turns, fades, and blends of colour. Commands only start them and ask whether they are over.
/// </summary>
public class ADVMovePos2 : Component
{
    /// <summary>The bits of "ignore": what a move leaves as it is.</summary>
    public const int KeepPosition = 1, KeepRotation = 2, KeepScale = 4;

    /// <summary>A renderer of this name is a blush whose alpha belongs to the figure's own animation.</summary>
    const string Blush = "head_pink";

    readonly Queue<MoveInfo> que = new();
    MoveInfo? curInf;
    float tc;
    Vector3 org_p, org_s;
    Quaternion org_r;

    SceneObject? chara;
    List<MeshRenderer> renderers = [];
    AutoEffect? autoef;

    // Both kinds of fade share one clock; it runs backwards in a fade-out.
    FadeStat fadeStat;
    float fadeTime, fadeTC;
    bool fade2fl;
    (Colour From, Colour To) fade2Col = (Colour.White, Colour.White);

    Quaternion lookAt0, lookAt1;
    float lookAtTime, lookAtTC;
    bool isLookAt;

    enum FadeStat { Idle, FadingIn, FadedIn, FadingOut }

    public sealed record MoveInfo(string pos, float sec, int ignore);

    /// <summary>Gives a model its name and a mover of its own, "name_move", which stands on the marker without taking its scale.</summary>
    public static ADVMovePos2 Carry(SceneObject model, string name, SceneObject? marker)
    {
        var mover = new SceneObject(name + "_move", marker) { WorldScale = Vector3.One }.Add<ADVMovePos2>();
        model.Name = name;
        mover.SetChara(model);
        return mover;
    }

    /// <summary>The mover that carries a model, if there is one.</summary>
    public static ADVMovePos2? Of(SceneObject? model) => model ? model.Parent?.Get<ADVMovePos2>() : null;

    /// <summary>Takes the model and makes it opaque. Props that are hidden now fade with it, should they be shown later.</summary>
    public void SetChara(SceneObject go)
    {
        go.SetParent(Owner, keepPose: false);
        go.LocalPosition = Vector3.Zero;
        go.LocalRotation = Quaternion.Identity;
        chara = go;
        renderers = go.GetAllBelow<MeshRenderer>(inactiveToo: true);
        autoef = go.GetBelow<AutoEffect>();
        Paint(1, static (alpha, colour, _) => colour.WithAlpha(alpha));
    }

    /// <summary>Puts it on a marker at once.</summary>
    public void Place(SceneObject marker, int ignore = 0)
    {
        Owner.SetParent(marker);
        if ((ignore & KeepPosition) == 0)
            Owner.LocalPosition = Vector3.Zero;
        if ((ignore & KeepRotation) == 0)
            Owner.LocalRotation = Quaternion.Identity;
        if ((ignore & KeepScale) == 0)
            Owner.LocalScale = Vector3.One;
    }

    /// <summary>Queues a move. A name that no marker has leads back to the marker that it stands on.</summary>
    public void Set(string pos, int frame, int ignore = 0) => que.Enqueue(new MoveInfo(pos, frame / CmdArgs.FramesPerSecond, ignore));

    public bool IsMoving() => curInf != null || que.Count > 0;

    /// <summary>A model that has faded out is switched off.</summary>
    public void Fade(bool b_in, float time)
    {
        (fadeStat, fadeTime, fadeTC) = b_in ? (FadeStat.FadingIn, time, 0) : (FadeStat.FadingOut, time, time);
        chara?.Active = true;
        if (!b_in && autoef)
            autoef.SetEffectActive(false);
    }

    /// <summary>Blends to a colour, from the one at which the last blend has ended.</summary>
    public void Fade2(Colour col1, float time)
    {
        fadeTime = time;
        fadeTC = 0;
        fade2Col.To = col1;
        fade2fl = true;
        chara?.Active = true;
    }

    public void Fade2(Colour col0, Colour col1, float time)
    {
        Tint(fade2Col.From = col0);
        Fade2(col1, time);
    }

    public bool IsFade() => fade2fl || fadeStat is FadeStat.FadingIn or FadeStat.FadingOut;

    public bool IsAlpha0() => renderers.Exists(renderer => renderer.Parts.Exists(part => part.Material.Colour.A == 0));

    public void LookAt(SceneObject tf, int frame)
    {
        lookAt0 = Owner.Rotation;
        Owner.LookAt(tf.Position);
        lookAt1 = Owner.Rotation;
        lookAtTime = frame / CmdArgs.FramesPerSecond;
        lookAtTC = 0;
        isLookAt = frame != 0;
        if (isLookAt)
            Owner.Rotation = lookAt0;
    }

    public bool IsLookAt() => isLookAt;

    protected override void OnUpdate()
    {
        float dt = Clock.Delta;
        if (fadeStat == FadeStat.FadingOut)
            StepFadeOut(dt);
        else if (fadeStat == FadeStat.FadingIn)
            StepFadeIn(dt);
        if (fade2fl)
            StepColour(dt);
        if (isLookAt)
            StepTurn(dt);
        // Each move hands the time that it has not used to the next.
        while (curInf != null || BeginMove())
        {
            dt = Move(dt);
            if (curInf != null)
                break;
        }
    }

    void StepFadeOut(float dt)
    {
        fadeTC -= dt;
        float level = fadeTime > 0 ? MathF.Max(0, fadeTC / fadeTime) : 0;
        Paint(level, static (alpha, colour, isBlush) => isBlush && colour.A == 0 ? colour : colour.WithAlpha(alpha));
        if (level > 0)
            return;
        fadeStat = FadeStat.Idle;
        chara?.Active = false;
    }

    void StepFadeIn(float dt)
    {
        float level = Part(fadeTC += dt, fadeTime);
        Paint(level, static (alpha, colour, isBlush) => isBlush ? colour : colour.WithAlpha(alpha));
        if (level < 1)
            return;
        fadeStat = FadeStat.FadedIn;
        if (autoef)
            autoef.SetEffectActive(true);
    }

    void StepColour(float dt)
    {
        float part = Part(fadeTC += dt, fadeTime);
        if (part >= 1)
        {
            fade2fl = false;
            fade2Col.From = fade2Col.To;
        }
        Tint(Colour.Lerp(fade2Col.From, fade2Col.To, part));
    }

    void StepTurn(float dt)
    {
        float part = Part(lookAtTC += dt, lookAtTime);
        Owner.Rotation = Quaternion.Lerp(lookAt0, lookAt1, part);
        isLookAt = part < 1;
    }

    bool BeginMove()
    {
        if (!que.TryDequeue(out curInf))
            return false;
        org_p = Owner.Position;
        org_r = Owner.Rotation;
        org_s = Owner.LocalScale;
        tc = 0;
        if (ADVCmds.Marker(curInf.pos) is { } marker)
            Owner.SetParent(marker);
        return true;
    }

    /// <summary>Returns the seconds that are left over.</summary>
    float Move(float dt)
    {
        var (_, sec, ignore) = curInf!;
        float part = Part(tc += dt, sec);
        var goal = Owner.Parent ?? Owner;
        if ((ignore & KeepPosition) == 0)
            Owner.Position = Vector3.Lerp(org_p, goal.Position, part);
        if ((ignore & KeepRotation) == 0)
            Owner.Rotation = Quaternion.Lerp(org_r, goal.Rotation, part);
        if ((ignore & KeepScale) == 0)
            Owner.LocalScale = Vector3.Lerp(org_s, Vector3.One, part);
        if (part < 1)
            return 0;
        curInf = null;
        return tc - MathF.Max(sec, 0);
    }

    /// <summary>What takes no time is over at once, also in a frame in which none passes.</summary>
    static float Part(float spent, float whole) => spent >= whole ? 1 : spent / whole;

    void Tint(Colour all) => Paint(all, static (tint, _, _) => tint);

    /// <param name="paint">From the value, a surface's colour and whether it is the blush, to its new colour.</param>
    void Paint<T>(T value, Func<T, Colour, bool, Colour> paint)
    {
        foreach (var renderer in renderers)
            foreach (var part in renderer.Parts)
                part.Material.Colour = paint(value, part.Material.Colour, renderer.Owner.Name == Blush);
    }
}
