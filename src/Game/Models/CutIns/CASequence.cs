using System.Numerics;

namespace GlassTide;

/// <summary>
/// A cut-in: the root of its template. A copy waits for a frame, runs, holds its last picture when its time is over, and gives its actor
/// back as it got him when it is ended. How to write one stands in docs/figures.md.
/// <list type="bullet">
/// <item>CASequence.cs: from waking to the end</item>
/// <item>CASequence.Commands.cs: the pass over the timelines, and what commands ask for: cameras, fields, captions, jumps</item>
/// <item>CASequence.Resources.cs: its effects and sounds</item>
/// </list>
/// </summary>
public partial class CASequence : Component
{
    /// <summary>Frames of a timeline in a second.</summary>
    public const int Rate = 30;

    const int RestPose = 9999, CameraDepth = 57;

    /// <summary>Stands for the actor.</summary>
    public CastCtrl? atChr;

    /// <summary>The one camera that draws; it follows whichever a command has made active.</summary>
    public Camera? seqCam;

    /// <summary>In frames.</summary>
    public int duration = 60;

    /// <summary>What stays of the captions in a part of the screen, for UI roots whose camera has a <see cref="CASCam"/>.</summary>
    public Vector2 trimmingOfs;

    /// <summary>It needs a layer of its own, a UI root for captions.</summary>
    public bool isCamUse, isUIRootUse;

    // What the manager lends it.
    internal SceneObject? owner_go;
    internal int? lentLayer;
    internal LinkedListNode<UiRoot>? llnUIRoot;
    internal Camera? uiRootCam;
    internal Anchor? uiAnchor;

    AnimatorController? animctrl_back, animctrl_face_back;
    double startTime, orgTime;
    int setFrame;
    bool isEnded;

    /// <summary>It has begun.</summary>
    public bool current { get; protected set; }

    /// <summary>Seconds on its timelines.</summary>
    public float time { get; protected set; }

    /// <summary>It ends with its next frame.</summary>
    public bool destfl { get; private set; }

    /// <summary>False while it has to wait: it never begins in the frame that asked for it.</summary>
    public bool ManualStart()
    {
        if (setFrame == Clock.Frame)
            return false;
        if (!owner_go)
        {
            Dest();
            return true;
        }
        Owner.Active = true;
        BUtil.MoveToLayer(Owner, owner_go.Layer);
        Owner.Position = owner_go.Position;
        Owner.Rotation = owner_go.Rotation;
        if (atChr)
            TakeActor(atChr, owner_go);
        current = true;
        time = 0;
        startTime = Clock.Now;
        orgTime = Clock.Now;
        ExecTimeLine();
        seqCam?.Depth = CameraDepth;
        FollowCamera();
        SetCullingMask();
        uiRootCam?.Get<CASCam>()?.offset = trimmingOfs;
        return true;
    }

    /// <summary>By the clock, not by the timelines: a loop does not make it longer.</summary>
    public bool IsExec() => !isEnded && (Clock.Now - orgTime) * Rate < duration;

    public void SetDest()
    {
        seqCam?.Enabled = false;
        destfl = true;
    }

    public void Cancel()
    {
        FadeSounds();
        Dest();
    }

    public void ResetEye()
    {
        if (atChr?.anim && owner_go)
            owner_go.Get<CharMotionCtrl_c>()?.SetPose(RestPose);
    }

    /// <summary>An actor who has gone back to the holder's pool does not move, and would never get there.</summary>
    internal bool IsResetEye() => atChr?.anim is not { IsRunning: true } body || !body.IsChanging && body.Current.Tag == $"{RestPose}";

    /// <summary>Gives back the actor and all that was lent, once.</summary>
    public void Dest()
    {
        if (isEnded)
            return;
        isEnded = true;
        activeCam = null;
        uiAnchor = null;
        if (atChr)
            GiveActorBack(atChr);
        if (owner_go)
            BUtil.MoveToLayer(owner_go, CModelHolder.StoryLayer);
        // At once: the root may be lent again, and mirrored or not, before this frame is over.
        uiRootCam?.Get<CamFlip>()?.DestroyNow();
        CASeqMan.ReleaseUIRoot(llnUIRoot);
        if (lentLayer is { } layer)
            CASeqMan.ReleaseLayer(layer);
        Owner.Destroy();
    }

    protected override void OnCreated()
    {
        setFrame = Clock.Frame;
        if (tls.Count == 0)
            tls = Owner.GetAllBelow<CASTimeLine>();
        if (seqCam)
        {
            seqCam.Get<CASCam>()?.DestroyNow();
            if (!seqCam.Get<Aspect16_9>())
                seqCam.Owner.Add<Aspect16_9>();
        }
        Owner.Active = false;
        CASeqMan.Entry(this);
    }

    protected override void OnUpdate()
    {
        if (destfl)
            Dest();
        if (isEnded || duration < (int)(time * Rate))
            return;
        time = (float)(Clock.Now - startTime);
        ExecTimeLine();
        FollowCamera();
    }

    /// <summary>Actors outlive scenes: one that ends in the middle of a cut-in must not leave him with its moves.</summary>
    protected override void OnDestroyed() => Dest();

    void TakeActor(CastCtrl cast, SceneObject actor)
    {
        cast.Owner.Position = actor.Position;
        cast.Owner.Rotation = actor.Rotation;
        cast.SetParams(actor);
        cast.cadset?.Reset();
        animctrl_back = cast.anim?.Controller;
        animctrl_face_back = cast.Face?.Controller;
        cast.anim?.Culling = Culling.Always;
        actor.Get<Blinking>()?.Enabled = false; // his face is acted to the frame
    }

    void GiveActorBack(CastCtrl cast)
    {
        if (cast.anim)
        {
            cast.anim.Controller = animctrl_back;
            cast.anim.Culling = Culling.WhenSeen;
            cast.Face?.Controller = animctrl_face_back;
        }
        if (cast.cadset)
            cast.cadset.Reset();
        cast.go?.Get<Blinking>()?.Enabled = true;
    }
}

/// <summary>A sequence without an end and without a camera that follows: it poses its actor from a table until its object is destroyed.</summary>
public sealed class CASequence_c : CASequence
{
    public CharaAnimeSet? charaAnimeSet;

    protected override void OnStarted()
    {
        current = true;
        time = 0;
        ExecTimeLine();
    }

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        ExecTimeLine();
    }
}
