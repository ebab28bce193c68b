using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The guide, alive inside her window. She stands far above every stage before a camera of her own, which draws exactly where a
/// placeholder of the interface lies. The template guide_figure brings the camera and her place.
/// </summary>
public class Win3DChar : Component
{
    public const int WindowLayer = 10;

    [Required] public Camera winCharCam = null!;
    [Required] public SceneObject winCharPos = null!;

    /// <summary>The placeholder, and the camera that draws it. Without them the window shows nobody.</summary>
    public Widget? winCharIcon;
    public Camera? uiIconCam;

    /// <summary>The model that is shown.</summary>
    [NotAuthored] public SceneObject? winChar;

    [NotAuthored] public GuideIdentity identity = GuideIdentity.First;

    /// <summary>The load of the model that is shown or on its way.</summary>
    CModelHolder.CmdTag? load;

    /// <summary>The colour that lies over the model now.</summary>
    Vector4 veil;

    /// <param name="act">Called when she is there, or when it is clear that nobody will be.</param>
    public void SetUp(Action? act) => StartTask(SetUpCor(act));

    /// <summary>Takes her down, also while she is still on her way.</summary>
    public void DestChara(bool sisterfl)
    {
        winCharCam.Enabled = false;
        if (load != null && CModelHolder.s_inst is { } holder)
        {
            if (winChar)
            {
                SetVeil(Vector4.Zero);
                BUtil.MoveToLayer(winChar, CModelHolder.StoryLayer);
                holder.SetActive(winChar, false);
            }
            holder.CmdEntry(CModelHolder.Cmd.Dest, load.mi);
        }
        load = null;
        winChar = null;
    }

    /// <summary>While the window shows nobody, the next <see cref="SetUp"/> brings the new one.</summary>
    public void ChangeChara(Action? act, string? cid, string? costype, string? model_id, string? anime_ctrl, string? anime_talk, string? anime_shape)
    {
        var wanted = new GuideIdentity(cid, costype, model_id, anime_ctrl, anime_talk, anime_shape);
        if (wanted != identity && wanted.Request().model != "")
        {
            identity = wanted;
            CModelHolder.s_inst!.SetWinCharID(cid, costype, model_id, anime_ctrl, anime_talk, anime_shape);
            if (load != null)
            {
                if (winChar)
                    winChar.Name = "_" + CModelHolder.WindowName;
                DestChara(false);
                SetUp(act);
                return;
            }
        }
        act?.Invoke();
    }

    protected override void OnCreated() => winCharCam.Owner.Position = new Vector3(0, 300, 0);

    /// <summary>Late, when a window that slides has got to its place.</summary>
    protected override void OnLateUpdate()
    {
        if (!winCharIcon || !uiIconCam)
            return;
        Span<Vector3> corners = stackalloc Vector3[4];
        winCharIcon.GetCorners(corners);
        Vector3 from = uiIconCam.WorldToViewport(corners[0]), to = uiIconCam.WorldToViewport(corners[2]);
        winCharCam.Viewport = new Vector4(from.X, from.Y, to.X - from.X, to.Y - from.Y);
        SetVeil(Dimmer.Over(winCharIcon));
    }

    /// <summary>Her camera draws after the screen's, so a window of the screen cannot dim her.</summary>
    void SetVeil(Vector4 colour)
    {
        if (!winChar || colour == veil)
            return;
        veil = colour;
        foreach (var material in MaterialsOf(winChar))
            material.Set("veil", colour);
    }

    static IEnumerable<Material> MaterialsOf(SceneObject model) =>
        model.GetAllBelow<MeshRenderer>(inactiveToo: true).SelectMany(renderer => renderer.Parts).Select(part => part.Material);

    IEnumerator SetUpCor(Action? act)
    {
        bool hasPlace = winCharIcon && uiIconCam;
        if (hasPlace && !winChar)
        {
            // Whoever asks while she is on her way waits for the same one.
            if (load is not { fin: false })
            {
                DestChara(false);
                load = CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.LoadWin, identity.Request());
            }
            var awaited = load;
            while (!awaited.fin)
                yield return null;
            if (awaited == load && awaited.mi!.go is { } model)
                Show(model);
        }
        winCharCam.Enabled = hasPlace && winChar;
        act?.Invoke();
    }

    void Show(SceneObject model)
    {
        winChar = model;
        veil = Vector4.Zero;
        model.Name = CModelHolder.WindowName;
        model.SetParent(winCharPos, keepPose: false);
        model.LocalPosition = Vector3.Zero;
        model.LocalRotation = Quaternion.Identity;
        model.LocalScale = Vector3.One;
        BUtil.MoveToLayer(model, WindowLayer);
        // A talk may have ended with her faded out.
        foreach (var material in MaterialsOf(model))
            material.Colour = material.Colour.WithAlpha(1);
    }
}
