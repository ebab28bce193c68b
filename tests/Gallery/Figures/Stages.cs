using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>A page with figures of the model holder, and small buttons to direct them.</summary>
abstract class Stage : Component
{
    protected static CModelHolder Holder => CModelHolder.s_inst!;

    protected static IEnumerable<string> Cast =>
        ParamWatcher.mst_costume_array.Where(row => row.model_id != "").Select(row => row.mst_chara_id).Distinct();

    protected override void OnCreated()
    {
        if (ParamWatcher.IsOK())
            return;
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
    }

    /// <summary>Lines of buttons from the object's place on, each named as it is labelled.</summary>
    protected static void Offer(SceneObject at, int perLine, string kind, IEnumerable<(string Text, Action Do)> choices)
    {
        foreach (var (i, (text, act)) in choices.Index())
        {
            var button = SceneFiles.Template("gallery_choice_" + kind)!.Copy(at);
            (button.Name, button.LocalPosition) = (text, new Vector3(i % perLine * 113, i / perLine * -39, 0));
            BUtil.MoveToLayer(button, at.Layer);
            var label = button.GetBelow<Label>()!;
            (label.Text, label.Size) = (text, text.Length > 10 ? 12 : label.Size);
            button.Get<Button>()!.Clicked = act;
        }
    }

    protected static (string, Action) Choice(string text, Action act) => (text, act);

    protected static IEnumerator Ask(CModelHolder.Cmd cmd, CModelHolder.ModelInfo about)
    {
        var tag = Holder.CmdEntry(cmd, about);
        while (!tag.fin)
            yield return null;
    }
}

sealed class CastStage : Stage
{
    /// <summary>Poses count in twos from 1000, faces in ones from 1001.</summary>
    static readonly string[] PoseNames = ("立つ 話す 喜ぶ 驚く 悲しむ 照れる 考える 手を振る 怒る 指さす "
            + "うなずく おじぎ 首を振る 差し出す 肩すくめ 腕組み 応援 手を組む 聞く 歩く 胸に手 腰に手 ようこそ").Split(' '),
        FaceNames = "ふつう ほほえみ 笑顔 悲しみ 思案 驚き 照れ 真剣 目を閉じる".Split(' ');

    [Required] public SceneObject Place = null!, People = null!, Poses = null!, Faces = null!, Extras = null!;
    [Required] public Camera Eye = null!;
    [Required] public Label Note = null!;

    readonly List<RayHit> hits = [];
    CModelHolder.CharModelInfo? shown;
    string who = "nagi", outfit = "01";
    bool isClose;

    protected override void OnStarted()
    {
        Offer(People, 4, "milk", Cast.Select(id => Choice(ParamWatcher.GetShortName(id), () => Bring(id))));
        Offer(Poses, 4, "azure", PoseNames.Select((name, i) => Choice(name, () => Send("SetPose", 1000 + i * 2))));
        Offer(Faces, 4, "milk", FaceNames.Select((name, i) => Choice(name, () => Send("FacialShape", FacialEvent.NeutralShape + i))));
        Offer(Extras, 4, "azure",
        [
            Choice("しゃべる", () => Send("FacialMouth", 3f)), Choice("だまる", () => Send("FacialMouthStop", null)),
            Choice("頬を染める", () => Send("SetFCAnime", "head_pink_on")), Choice("頬をもどす", () => Send("SetFCAnime", "")),
            Choice("まばたき", () => Send("PlayExtraAnime", "blink")), Choice("よそ見", () => Send("PlayExtraAnime", "glance")),
            Choice("伏し目", () => Send("PlayExtraAnime", "look_down")), Choice("眉を上げる", () => Send("PlayExtraAnime", "brows_up")),
            Choice("武器を持つ", () => shown?.go?.Get<CADSetlist>()?.Reset()), Choice("しまう", () => shown?.go?.Get<CADSetlist>()?.Set("CADoff")),
            Choice("夜の色", () => Tint("120 135 215")), Choice("もとの色", () => Tint(CharaColor.Untinted)),
            Choice("寄る・引く", () => isClose = !isClose), Choice("着がえる", Change),
        ]);
        Bring(who);
    }

    protected override void OnUpdate()
    {
        float height = isClose && shown?.go?.Get<CharLinker>()?.GetLinker("face") is { } face ? face.Position.Y - Place.Position.Y - .08f : .86f;
        Eye.Owner.LocalPosition = Vector3.Lerp(Eye.Owner.LocalPosition, new Vector3(0, height, isClose ? -2.2f : -5), .15f);
        if (Input.Touches.FirstOrDefault(touch => touch.Began) is not { } finger || Eye.ScreenToViewport(finger.Point).X is < 0 or > 1)
            return;
        Rays.Find(Eye, finger.Point, hits);
        Note.Text = hits.Select(hit => hit.Object).OrderBy(part => part.Tag == "CharaRoot").FirstOrDefault()?.Name ?? "";
    }

    void Bring(string id)
    {
        (who, outfit) = (id, "01");
        StartTask(Show());
    }

    /// <summary>Into the next outfit, and from the last to the first.</summary>
    void Change()
    {
        string[] outfits = [.. ParamWatcher.mst_costume_array.Where(row => row.mst_chara_id == who && row.model_id != "").Select(row => row.cos_type)];
        outfit = outfits[(Array.IndexOf(outfits, outfit) + 1) % outfits.Length];
        StartTask(Show());
    }

    IEnumerator Show()
    {
        if (shown != null)
            Holder.CmdEntry(CModelHolder.Cmd.Dest, shown);
        var asked = shown = (GuideIdentity.First with { win_cid = who, win_costype = outfit }).Request();
        yield return Ask(CModelHolder.Cmd.Load, asked);
        if (asked == shown)
            asked.go?.SetParent(Place, keepPose: false);
    }

    void Send(string message, object? argument) => shown?.go?.Send(message, argument);

    void Tint(string colour) => shown?.go?.Get<CharaColor>()?.CharaColor_Set(colour);
}

sealed class FighterStage : Stage
{
    static readonly (string Id, float X, float Z)[] Line =
    [
        ("toma", .55f, .3f), ("nagi", 1.1f, -1.2f), ("iori", 1.85f, 1.2f), ("kanon", 2.35f, -.4f),
        ("en_shizuku", -.7f, -1.1f), ("en_shizuku", -1.25f, 1f), ("en_kasa", -2.1f, .2f),
    ];

    static readonly string[] Triggers = ("standby run walk guard side_step invocation attack magic special win "
        + "damage damage_heavy down revival dead retreat warp_out warp_in").Split(' ');

    [Required] public SceneObject Field = null!, Moves = null!;

    readonly List<Animator> fighters = [];

    protected override void OnStarted()
    {
        Offer(Moves, 8, "azure", Triggers.Select(move => Choice(move, () => fighters.ForEach(fighter => fighter.Trigger(move)))));
        foreach (var (id, x, z) in Line)
            StartTask(Bring($"SD_{id}01", new Vector3(x, 0, z)));
    }

    IEnumerator Bring(string id, Vector3 place)
    {
        var asked = new CModelHolder.SDModelInfo { sdmodel_id = id };
        yield return Ask(CModelHolder.Cmd.SDLoad, asked);
        var figure = asked.go!;
        figure.SetParent(Field);
        (figure.LocalPosition, figure.LocalAngles) = (place, new Vector3(0, place.X > 0 ? 235 : 125, 0));
        fighters.Add(figure.Get<CharMotionCtrl>()!.animator);
    }
}

sealed class GuideStage : Stage
{
    [Required] public Win3DChar Guide = null!;
    [Required] public SceneObject People = null!, Window = null!;

    float height = -170;

    protected override void OnStarted()
    {
        Offer(People, 8, "milk", Cast.Select(id => Choice(ParamWatcher.GetShortName(id), () => Guide.ChangeChara(Speak, id, "", "", "", "", ""))));
        Show();
    }

    protected override void OnUpdate() => Window.LocalPosition = Vector3.Lerp(Window.LocalPosition, Window.LocalPosition with { Y = height }, .15f);

    [Message] void Show() => Guide.SetUp(Speak);
    [Message] void Hide() => Guide.DestChara(false);
    [Message] void Move() => height = -220 - height;

    [Message]
    void Speak()
    {
        if (!Guide.winChar)
            return;
        Guide.winChar.Send("SetPose", 1002);
        Guide.winChar.Send("FacialShape", 1002);
        Guide.winChar.Send("FacialMouth", 2f);
    }
}
