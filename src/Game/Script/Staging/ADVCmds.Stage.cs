using System.Collections;
using System.Globalization;
using System.Numerics;

namespace GlassTide;

// The stage with its cameras and markers, and the background. The stage hangs on the engine: it stays, unseen, until a page sets another.
public partial class ADVCmds
{
    /// <summary>The layer that no stage camera draws.</summary>
    const int OffStageLayer = 16;

    /// <summary>The camera that pages have chosen. A controller that leaves switches it off, but it stays the current one.</summary>
    public static Camera? curCam;

    public static ADVStage? stg;
    public static string? stgName;

    public static readonly Dictionary<string, CameraEx> camDic = [];

    /// <summary>Markers: the stage's own, and those of <see cref="MakePos"/>. Ask <see cref="Marker"/>: some go with their scene.</summary>
    public static readonly Dictionary<string, SceneObject> posDic = [];

    /// <summary>Shows the picture that a page puts behind everything.</summary>
    public PicturePlane? bgRenderer;

    [NotAuthored] public string? bgName;

    /// <summary>A stage camera, and the layers that it sees unless a screen says otherwise.</summary>
    public sealed record CameraEx(Camera cam, int def_cullingMask);

    public static SceneObject? Marker(string? name) => name != null && posDic.GetValueOrDefault(name) is { IsDestroyed: false } marker ? marker : null;

    /// <summary>Reads "pos", "rot" (degrees) and "sc", three numbers each; what the page leaves out keeps its value.</summary>
    public static void GetTrans(Json jo, ref Vector3 pos, ref Quaternion rot, ref Vector3 sc)
    {
        pos = Triple("pos") ?? pos;
        rot = Triple("rot") is { } angles ? Angle.Turn(angles) : rot;
        sc = Triple("sc") ?? sc;

        Vector3? Triple(string key) => new CmdArgs(jo).Floats(key) is [var x, var y, var z, ..] ? new Vector3(x, y, z) : null;
    }

    /// <summary>The name of a marker with that pose in the world. Poses that agree to a hundredth share one, whatever their scale.</summary>
    public static string MakePos(Json jo)
    {
        var (pos, rot, sc) = PoseOf(jo);
        return MakePos(pos, rot, sc);
    }

    /// <summary>Marks where a screen has done with the stage. It has no effect: the next one may want the same.</summary>
    public static void DelStage() { }

    public static bool CmdFunc_Camera()
    {
        if (Args.Text("name") is not { } name)
            return SwitchTo(null, isOn: false);
        if (camDic.GetValueOrDefault(name) is not { cam.IsDestroyed: false } entry)
            return Refuse();
        if (curCam)
            curCam.Depth = 0;
        return SwitchTo(entry.cam, isOn: !curCam || curCam.Enabled);
    }

    void RegisterStage()
    {
        Keyword("bg", CmdFunc_BG);
        Keyword("stage", CmdFunc_Stage);
        Keyword("camera", CmdFunc_Camera);
        Keyword("s_anime", CmdFunc_StageAnime);
    }

    /// <summary>Leaves the stage as the next screen expects to find it.</summary>
    void TearDownStage()
    {
        s_particles = null;
        if (curCam)
            curCam.Enabled = false;
        if (!stg)
            return;
        foreach (var marker in posDic.Values.Except(stg.ts).ToList())
            marker.Destroy();
        ListMarkers(stg);
        foreach (var (cam, mask) in camDic.Values)
        {
            cam.Mask = mask;
            cam.Depth = 0;
        }
    }

    static void ForgetStage()
    {
        curCam = null;
        stg = null;
        stgName = null;
        s_particles = null;
        camDic.Clear();
        posDic.Clear();
    }

    bool CmdFunc_BG()
    {
        if (!bgRenderer)
            return true;
        if (Args.Text("file") is not { } file)
            return Refuse();
        if (bgRenderer.Texture != null && file == bgName)
            return true;
        bgName = file;
        return WaitFor(Download<Texture>(file, picture =>
        {
            if (bgName == file)
                bgRenderer.Texture = picture;
            picture?.Release();
        }));
    }

    bool CmdFunc_Stage()
    {
        if (Args.Text("file") is not { } file)
            return Refuse();
        if (stg && file == stgName)
            return SwitchTo(stg.cams.FirstOrDefault(), isOn: true);
        StrikeStage();
        stgName = file;
        return WaitFor(LoadStage(file), then: () =>
        {
            if (!stg)
                Refuse();
        });
    }

    static bool CmdFunc_StageAnime()
    {
        if (Args.Name("name") is not { } name || Args.Name("aid") is not { } clip
            || (camDic.GetValueOrDefault(name)?.cam.Owner ?? Marker(name))?.Get<ClipPlayer>() is not { } player)
            return Refuse();
        player.Play(clip);
        return true;
    }

    static bool SwitchTo(Camera? next, bool isOn)
    {
        if (curCam)
            curCam.Enabled = false;
        curCam = next;
        next?.Enabled = isOn;
        return true;
    }

    /// <summary>Who and what stands on the old stage stays where it is, until the page places it anew.</summary>
    void StrikeStage()
    {
        if (stg)
        {
            foreach (var mover in stg.Owner.GetAllBelow<ADVMovePos2>(inactiveToo: true))
                mover.Owner.SetParent(Owner);
            stg.Owner.DestroyNow();
        }
        stg = null;
        camDic.Clear();
        posDic.Clear();
    }

    static IEnumerator LoadStage(string file)
    {
        yield return Download<SceneObject>(file, template =>
        {
            // A cancelled command's download still arrives, maybe after that of the next one.
            if (stg || stgName != file)
                return;
            if (template?.Get<ADVStage>() != null)
                SetStage(template.Copy(ADVCore.s_inst!.Owner).Get<ADVStage>()!);
            else
                Log.Warn($"{ADVCore.PageName}: \"{ADVCore.Excerpt(file)}\" is no stage: that is a bundle with a template whose root has an ADVStage");
        });
        if (stg)
            yield return stg;
    }

    static void SetStage(ADVStage stage)
    {
        stg = stage;
        stage.Owner.Tag = "DisableInShop";
        foreach (var cam in stage.cams)
        {
            cam.Depth = 0;
            cam.Enabled = false;
            cam.Clear = ClearMode.Depth;
            cam.Mask = cam.Mask & ~(1 << OffStageLayer);
            camDic[cam.Owner.Name] = new CameraEx(cam, cam.Mask);
        }
        curCam = stage.cams.FirstOrDefault();
        curCam?.Enabled = true;
        ListMarkers(stage);
    }

    static void ListMarkers(ADVStage stage)
    {
        posDic.Clear();
        foreach (var marker in stage.ts)
            posDic[marker.Name] = marker;
    }

    /// <summary>The name of the marker that a command gives by "pos", or else by "trans".</summary>
    static string? PlaceOf(CmdArgs args) => args.Text("pos") ?? (args.Object("trans") is { } trans ? MakePos(trans) : null);

    static (Vector3 Position, Quaternion Rotation, Vector3 Scale) PoseOf(Json trans)
    {
        var pos = Vector3.Zero;
        var rot = Quaternion.Identity;
        var sc = Vector3.One;
        GetTrans(trans, ref pos, ref rot, ref sc);
        return (pos, rot, sc);
    }

    static string MakePos(Vector3 pos, Quaternion rot, Vector3 sc)
    {
        var angles = Angle.Read(rot);
        string name = string.Concat(Figure(pos.X), Figure(pos.Y), Figure(pos.Z), Degrees(angles.X), Degrees(angles.Y), Degrees(angles.Z));
        if (!Marker(name))
            posDic[name] = new SceneObject(name, stg ? stg.Owner : null) { Position = pos, Rotation = rot, LocalScale = sc };
        return name;

        // "-0.00" and "0.00" are the same place.
        static string Figure(float value) => value.ToString("f2", CultureInfo.InvariantCulture).Replace("-0.00", "0.00");
        static string Degrees(float angle) => Figure(angle).Replace("360.00", "0.00");
    }
}
