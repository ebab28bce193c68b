using System.Numerics;

namespace GlassTide;

/// <summary>
/// Plays cut-ins: lends each a layer for its actor and a UI root for its captions, and splits the screen when several run. Callers start
/// one, wait while <see cref="IsExec"/>, let the actors rest (<see cref="ResetEye"/>) and end them (<see cref="DestSeq"/>).
/// The template "cutin/stage" is one of these with all it needs.
/// </summary>
public sealed class CASeqMan : Component
{
    /// <summary>Actors get the layers above this one, as far as those of the fields.</summary>
    const int LayerBase = 10, MostActors = 5;

    static readonly Vector4 WholeScreen = new(0, 0, 1, 1);
    static readonly List<CASequence> seqLst = [];
    static readonly Queue<UiRoot> uiRootPool = [];
    static readonly LinkedList<UiRoot> uiRootUsed = [];
    static CASeqMan? inst;
    static int usedlayer;
    static bool isSynchro;

    public UiRoot[] uiRoots = [];

    /// <summary>Where the running cut-ins are kept, if not at the scene's root.</summary>
    public SceneObject? folderObject;

    /// <summary>Those that begin with the next frame.</summary>
    public static List<CASequence> seqStartLst { get; } = [];

    /// <summary>Some cut-in shows a picture of its own.</summary>
    public static bool isCamActive { get; private set; }

    /// <summary>Plays a copy of that template, from the next frame on. In joint mode all actors share one layer and the screen is not split.</summary>
    public static void StartAction2(CASequence seq, SceneObject owner_go, bool flip, bool synchro)
    {
        if (!inst)
        {
            Log.Error($"The cut-in {seq.Owner.Name} cannot play: the scene needs <use template=\"cutin/stage\"/>");
            return;
        }
        // Or the new one would take the old one's moves for the actor's own, and leave him with them for good.
        seqLst.FindAll(earlier => earlier && earlier.owner_go == owner_go).ForEach(earlier => earlier.Dest());
        var copy = seq.Owner.Copy().Get<CASequence>()!;
        copy.owner_go = owner_go;
        isSynchro = synchro;
        if (copy.isCamUse)
        {
            if ((copy.lentLayer = LendLayer()) is { } layer)
                BUtil.MoveToLayer(owner_go, layer);
            if (flip)
                Mirror(copy.seqCam);
        }
        if (copy.isUIRootUse && (copy.llnUIRoot = LendUIRoot())?.Value.Owner is { } root)
        {
            copy.uiAnchor = root.GetBelow<Anchor>();
            copy.uiRootCam = root.GetBelow<Camera>();
            copy.uiRootCam?.Enabled = true;
            if (flip)
                Mirror(copy.uiRootCam);
        }
        if (inst.folderObject)
            copy.Owner.SetParent(inst.folderObject);
    }

    public static void Entry(CASequence seq) => seqStartLst.Add(seq);

    /// <summary>Whether one waits to begin or has not had its time yet.</summary>
    public static bool IsExec() => seqStartLst.Exists(seq => seq) || seqLst.Exists(seq => seq && !seq.destfl && seq.IsExec());

    /// <summary>Those that have begun end with their next frame.</summary>
    public static void DestSeq() => Begun().ForEach(seq => seq.SetDest());

    /// <summary>Those that have begun end now, and their sounds fade.</summary>
    public static void Cancel() => Begun().ForEach(seq => seq.Cancel());

    public static void ResetEye() => Begun().ForEach(seq => seq.ResetEye());

    public static bool IsResetEye() => seqLst.TrueForAll(seq => !seq || seq.IsResetEye());

    /// <summary>A line of the voices that lie beside the manager, if any do.</summary>
    public static void PlayBtVoice(string cid, string type) => inst?.Get<BattleVoiceSet>()?.Play(cid, type, -1);

    /// <summary>Null when all are lent.</summary>
    public static LinkedListNode<UiRoot>? LendUIRoot() => uiRootPool.TryDequeue(out var root) ? uiRootUsed.AddLast(root) : null;

    public static void ReleaseUIRoot(LinkedListNode<UiRoot>? lent)
    {
        if (lent?.List == null)
            return;
        uiRootUsed.Remove(lent);
        uiRootPool.Enqueue(lent.Value);
        // A joint attack gets no viewport, and must not inherit half a screen.
        if (lent.Value.Owner.GetBelow<Camera>() is { } camera)
        {
            camera.Enabled = false;
            camera.Viewport = WholeScreen;
        }
    }

    internal static void ReleaseLayer(int layer) => usedlayer &= ~(1 << layer - LayerBase);

    protected override void OnCreated()
    {
        if (inst)
            return;
        Forget();
        inst = this;
        foreach (var root in uiRoots)
            uiRootPool.Enqueue(root);
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(inst, this))
            Forget();
    }

    protected override void OnUpdate()
    {
        for (int i = 0; inst == this && i < seqStartLst.Count; i++)
        {
            var seq = seqStartLst[i];
            if (seq && !seq.ManualStart())
                continue;
            seqStartLst.RemoveAt(i--);
            seqLst.Add(seq);
        }
    }

    protected override void OnLateUpdate()
    {
        if (inst != this)
            return;
        seqLst.RemoveAll(seq => !seq);
        int count = seqLst.Count(seq => seq.activeCam), i = 0;
        isCamActive = count > 0;
        if (isSynchro)
            return;
        foreach (var seq in seqLst)
            if (seq.activeCam)
            {
                var share = Share(i++, count);
                seq.seqCam?.Viewport = share;
                seq.uiRootCam?.Viewport = share;
            }
    }

    static Vector4 Share(int i, int count) => count switch
    {
        2 => new(0, i / 2f, 1, .5f),
        3 => new(i / 3f, 0, 1 / 3f, 1),
        4 => new(i / 2 * .5f, i % 2 * .5f, .5f, .5f),
        _ => WholeScreen,
    };

    static int? LendLayer()
    {
        for (int n = 1; n <= MostActors; n++)
            if (isSynchro || (usedlayer >> n & 1) == 0)
            {
                usedlayer |= 1 << n;
                return LayerBase + n;
            }
        return null;
    }

    static void Mirror(Camera? camera) => camera?.Owner.Add<CamFlip>(mirror => mirror.flip = true);

    static List<CASequence> Begun() => seqLst.FindAll(seq => seq);

    static void Forget()
    {
        seqStartLst.Clear();
        seqLst.Clear();
        uiRootPool.Clear();
        uiRootUsed.Clear();
        inst = null;
        usedlayer = 0;
        isSynchro = false;
        isCamActive = false;
    }
}
