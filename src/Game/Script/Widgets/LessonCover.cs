using System.Numerics;

namespace GlassTide;

/// <summary>
/// An unseen cover over the whole screen for the time of a lesson. It takes the click that turns the guide's page, draws arrows at
/// what the player is to click, and lets clicks through only there. Message dialogs lie above it, and it goes with its scene.
/// </summary>
public class LessonCover : TouchArea
{
    const string Template = "lesson/cover";

    /// <summary>An arrow stands above its target, unless that lies higher on the screen than this.</summary>
    const float HighestBelowArrow = 160;

    public static LessonCover? s_inst;

    [Required] public SceneObject ArrowTemplate = null!, Arrows = null!, Prompt = null!;
    [Required] public Camera Camera = null!;

    readonly List<(SceneObject Target, SceneObject Arrow)> marks = [];

    /// <summary>Counts clicks on the targets.</summary>
    int hits;

    static LessonCover() => World.ResetsStaticsOf(typeof(LessonCover));

    /// <summary>Whether the lesson waits for a click anywhere.</summary>
    public bool IsWaiting => Prompt.Active;

    /// <summary>Where the arrows point, in units of the screen.</summary>
    public IEnumerable<Vector2> Places => marks.Where(mark => mark.Target).Select(mark => PlaceOf(mark.Target));

    public static void AddCmds()
    {
        ADVCmds.cmdDic["ttCover"] = CmdFunc_Cover;
        ADVCmds.cmdDic["ttClick"] = CmdFunc_Click;
        ADVCmds.cmdDic["ttPoint"] = CmdFunc_Point;
    }

    public override bool Contains(Vector2 point) =>
        base.Contains(point) && !IsOnTarget(Camera.WorldToScreen(Owner.ToWorld(new Vector3(point, 0))).AsVector2());

    protected override void OnClick() => Prompt.Active = false;

    protected override void OnLateUpdate()
    {
        foreach (var (target, arrow) in marks)
        {
            arrow.Active = target && target.ActiveInScene;
            if (!arrow.Active)
                continue;
            var place = ToOwnSpace(PlaceOf(target));
            arrow.LocalPosition = place;
            // A fighter has its gauges above it.
            bool isFromBelow = place.Y > HighestBelowArrow || !target.Get<TouchArea>();
            arrow.LocalScale = new Vector3(1, isFromBelow ? -1 : 1, 1);
        }
    }

    /// <summary>"ttCover": covers the screen and removes the arrows; with "on" false the screen takes clicks again.</summary>
    static bool CmdFunc_Cover()
    {
        Reset(covers: ADVCmds.Args.Flag("on") ?? true);
        return true;
    }

    /// <summary>"ttClick": waits for a click anywhere.</summary>
    static bool CmdFunc_Click()
    {
        var cover = Reset(covers: true);
        cover.ShowPrompt();
        return ADVCmds.WaitUntil(() => !cover || !cover.IsWaiting);
    }

    /// <summary>
    /// "ttPoint": waits for the objects of "names", unlocks them and points at them; with "wait" until one is clicked. Fighters have no
    /// touch area for which a hole could be left, so pointing at them takes the cover away.
    /// </summary>
    static bool CmdFunc_Point()
    {
        string[] names = [.. (ADVCmds.jsonCmd.GetArray("names")?.Items ?? []).Select(name => name.Text ?? "")];
        if (names.Length == 0)
            return ADVCmds.Refuse();
        bool waits = ADVCmds.Args.Flag("wait") == true;
        var cover = Reset(covers: true);
        return ADVCmds.WaitUntil(() =>
        {
            if (cover && cover.marks.Count == 0 && Array.TrueForAll(names, name => SceneObject.Find(name)))
                Array.ForEach(names, name => cover.PointAt(SceneObject.Find(name)!));
            return !cover || cover.marks.Count > 0 && (!waits || cover.hits > 0);
        });
    }

    static LessonCover Reset(bool covers)
    {
        if (!s_inst)
            s_inst = SceneFiles.Template(Template)!.Copy().GetBelow<LessonCover>()!;
        foreach (var (target, arrow) in s_inst.marks)
        {
            arrow.Destroy();
            if (target && target.Get<TouchArea>() is { } area)
                area.Pressed -= s_inst.CountHit;
        }
        s_inst.marks.Clear();
        s_inst.hits = 0;
        s_inst.Prompt.Active = false;
        s_inst.Untouchable = !covers;
        return s_inst;
    }

    /// <summary>Screens that lie over each other see the same layers, so the camera of the object's own screen comes first.</summary>
    static Camera CameraOf(SceneObject target) =>
        target.GetAbove<UiRoot>()?.Camera ?? Renderer.Cameras.First(camera => camera.Sees(target.Layer) && camera.Target == null);

    static Vector2 PlaceOf(SceneObject target)
    {
        var middle = target.Get<TouchArea>() is { } area ? new Vector3(area.Middle, 0) : target.GetBelow<Collider>()?.Centre ?? Vector3.Zero;
        return CameraOf(target).WorldToScreen(target.ToWorld(middle)).AsVector2();
    }

    Vector3 ToOwnSpace(Vector2 screenPoint) => Owner.ToLocal(Camera.ScreenToWorld(new Vector3(screenPoint, 0))) with { Z = 0 };

    /// <summary>At the upper right corner of the guide's window, wherever the screen has that.</summary>
    void ShowPrompt()
    {
        Prompt.Active = true;
        if (ADVCmds.Active?.guideWinTwCtrl?.Owner is not { } window || window.GetBelow<Sprite>() is not { } face)
            return;
        var corner = face.Owner.ToWorld(new Vector3(face.Width / 2, face.Height / 2, 0));
        Prompt.LocalPosition = ToOwnSpace(CameraOf(window).WorldToScreen(corner).AsVector2());
    }

    void PointAt(SceneObject target)
    {
        marks.Add((target, ArrowTemplate.Copy(Arrows)));
        for (var part = target; part; part = part.Parent)
            part.Get<BtnElem>()?.SetActive(true);
        target.GetAllBelow<BtnElem_UISprite>().ForEach(shaded => shaded.SetActive(true));
        if (target.Get<TouchArea>() is { } area)
            area.Pressed += CountHit;
        else
            Untouchable = true;
    }

    void CountHit(bool isDown)
    {
        if (!isDown)
            hits++;
    }

    bool IsOnTarget(Vector2 screenPoint) => marks.Exists(mark => mark.Target && mark.Target.Get<TouchArea>() is { } area
        && area.IsReachedBy(CameraOf(mark.Target).ScreenToRay(screenPoint)));
}
