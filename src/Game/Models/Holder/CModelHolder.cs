using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// Owns the figures that screens show, lends them out and keeps them across scenes. Whoever needs one queues a command and polls its
/// tag; one command runs at a time, so that no two loads overlap.
/// <list type="bullet">
/// <item>CModelHolder.cs: commands, their queue, scene changes</item>
/// <item>CModelHolder.Load.cs: finding or building a story model</item>
/// <item>CModelHolder.Parking.cs: taking story models back, and letting them go</item>
/// <item>CModelHolder.Assets.cs: what they are built from, counted by who needs it</item>
/// <item>CModelHolder.Pools.cs: the small figures of battles</item>
/// </list>
/// </summary>
public partial class CModelHolder : Component
{
    /// <summary>Story models lie on this layer unless somebody shows them through a camera of his own.</summary>
    public const int StoryLayer = 8;

    /// <summary>Models of these names belong to the guide window and to the loading screen: a scene change leaves them alone.</summary>
    public const string WindowName = "winChar", LoadingName = "loadChar";

    public static CModelHolder? s_inst;

    /// <summary>Switched off: what waits below it is not seen and costs no time.</summary>
    [Required] public SceneObject pool = null!;

    /// <summary>Story models by whom they show: a member of the deck, the guide, anybody else.</summary>
    public readonly Dictionary<SceneObject, CharModelInfo> dicDeck = [], dicImoto = [], dicOthers = [];

    readonly Queue<CmdTag> qCmd = new();
    GameTask? running;

    public enum Cmd { None, Load, LoadBtl, LoadWin, Dest, Withdraw, UpdateDeckChara, SDLoad, SDPreload, SDDest, SDDestBtl, SDDestPool }

    /// <summary>The figure that a command is about.</summary>
    public class ModelInfo
    {
        /// <summary>Null before the load, and after one that failed.</summary>
        public SceneObject? go;

        public bool used;
    }

    public class CmdTag : IRequest
    {
        public Cmd cmd;
        public ModelInfo? mi;

        /// <summary>Done, also when it failed: the caller polls it, or yields the tag.</summary>
        public bool fin;

        bool IRequest.IsDone => fin;
    }

    IEnumerable<Dictionary<SceneObject, CharModelInfo>> Maps => [dicDeck, dicImoto, dicOthers];

    /// <summary>A copy: whoever walks it may file records anew.</summary>
    List<CharModelInfo> Records => [.. Maps.SelectMany(map => map.Values)];

    public CmdTag CmdEntry(Cmd cmd, ModelInfo? mi)
    {
        var tag = new CmdTag { cmd = cmd, mi = mi };
        qCmd.Enqueue(tag);
        return tag;
    }

    /// <summary>One that still waits is passed over and never gets its <see cref="CmdTag.fin"/>; one that runs goes on.</summary>
    public void CmdCancel(CmdTag tag) => tag.cmd = Cmd.None;

    /// <summary>The running one is not counted.</summary>
    public int GetCmdCountRemain() => qCmd.Count;

    protected override void OnCreated() => s_inst = this;

    protected override void OnEnabled() => Scenes.Leaving += Rescue;

    protected override void OnDisabled() => Scenes.Leaving -= Rescue;

    protected override void OnUpdate()
    {
        // A frame without commands follows each load: its caller has seen the result before anything else happens to it.
        if (running != null)
        {
            if (running.IsDone)
                running = null;
            return;
        }
        while (running == null && qCmd.TryDequeue(out var tag))
            if (tag.cmd != Cmd.None && StartTask(Execute(tag)) is { IsDone: false } task)
                running = task;
    }

    protected override void OnSceneLoaded(string scene) => new SceneObject(nameof(CModelHolderODF)).Add<CModelHolderODF>();

    /// <summary>What is lent out may hang below something that outlives the holder.</summary>
    protected override void OnDestroyed()
    {
        foreach (var record in Records)
            DestChara(record);
        foreach (var lent in dicSD_GO_ID.Keys)
            lent.Destroy();
        foreach (var figures in dicSD_ID_SMD.Values)
            figures.Dest();
        if (ReferenceEquals(s_inst, this))
            s_inst = null;
    }

    /// <summary>A coroutine, so that a command that fails is logged and finished like any other.</summary>
    IEnumerator Execute(CmdTag tag)
    {
        try
        {
            ForgetDestroyed();
            switch (tag.cmd, tag.mi)
            {
                case (Cmd.Load or Cmd.LoadBtl or Cmd.LoadWin, CharModelInfo request):
                    yield return LoadChara(request, tag.cmd);
                    break;
                case (Cmd.Dest, _):
                    TakeBack(tag.mi as CharModelInfo);
                    tag.mi = null;
                    break;
                case (Cmd.Withdraw, _):
                    Withdraw();
                    break;
                case (Cmd.UpdateDeckChara, _):
                    UpdateDeckChara();
                    break;
                case (Cmd.SDLoad, SDModelInfo request):
                    yield return LoadSDChara_S0(request.sdmodel_id);
                    request.go = LendSD(request.sdmodel_id);
                    break;
                case (Cmd.SDPreload, SDModelInfo request):
                    yield return LoadSDChara_S0(request.sdmodel_id);
                    break;
                case (Cmd.SDDest or Cmd.SDDestBtl, _):
                    TakeBackSD(tag.mi as SDModelInfo, sparesDeck: tag.cmd == Cmd.SDDest);
                    tag.mi = null;
                    break;
                case (Cmd.SDDestPool, SDModelInfo request):
                    DropPool(request.sdmodel_id);
                    break;
                default:
                    Log.Error($"The model holder cannot {tag.cmd} {tag.mi?.GetType().Name ?? "nothing"}: "
                        + "story models take a CharModelInfo, small ones an SDModelInfo");
                    break;
            }
        }
        finally
        {
            tag.fin = true;
        }
    }

    /// <summary>Whatever a screen has put into its scene would go down with it. The Withdraw that follows parks it properly.</summary>
    void Rescue()
    {
        foreach (var model in Maps.SelectMany(map => map.Keys).Concat(dicSD_GO_ID.Keys).ToList())
            if (model && model.Scene != Scenes.Surviving && !OutlastsScenes(model))
                Stow(model, pool);
    }

    static bool OutlastsScenes(SceneObject model) => model.Name is WindowName or LoadingName;

    static void Stow(SceneObject model, SceneObject pool)
    {
        model.SetParent(pool, keepPose: false);
        model.LocalPosition = Vector3.Zero;
        model.LocalRotation = Quaternion.Identity;
    }
}

/// <summary>Lies in every scene and goes with it: that is how the holder learns that all it has lent out is due.</summary>
public class CModelHolderODF : Component
{
    protected override void OnDestroyed()
    {
        if (CModelHolder.s_inst != null)
            CModelHolder.s_inst.CmdEntry(CModelHolder.Cmd.Withdraw, null);
    }
}
