using System.Numerics;

namespace GlassTide;

// Touching the people on the stage: who is under the finger, and "selChara", which waits for that.
public partial class ADVCmds
{
    static readonly string[] BodyParts = ["COL_HeadAbove", "COL_HeadBelow", "COL_Spine1"];
    static readonly List<RayHit> Hits = [];

    /// <summary>The <see cref="touchCoverCams"/> of the controller that was made last.</summary>
    public static Camera[] s_TCCams = [];

    /// <summary>The screen's own buttons or dialogs have the input: "selChara" takes none, and keeps none for later.</summary>
    public static bool touchIgnore;

    /// <summary>False while a "selChara" waits.</summary>
    public static bool CSTouched;

    /// <summary>Shown at the finger; it has to destroy itself after its group 1.</summary>
    public SceneObject? touchEF;

    /// <summary>Whatever these see under the finger covers the stage there.</summary>
    public Camera[] touchCoverCams = [];

    /// <summary>The selection was made by touching a figure; or it came from the screen.</summary>
    [NotAuthored] public bool b_touch, b_rcv_touch;

    /// <summary>Who was selected last, and the part of the body, if one was hit.</summary>
    [NotAuthored] public string touch_cid = "", touch_part = "";

    /// <summary>The first finger, or else the mouse.</summary>
    public static Touch PrimaryTouch => Input.Touches[Input.Touches.Count > 1 ? 1 : 0];

    public static Vector2 GetTouchPos() => PrimaryTouch.Point;

    public static SceneObject? GetTouchChara(Camera? cam, out string? part) => GetTouchChara(cam, GetTouchPos(), out part);

    /// <summary>The model at a point of the screen. A head or a chest counts before anybody's body, however near that is.</summary>
    public static SceneObject? GetTouchChara(Camera? cam, Vector2 pos, out string? part)
    {
        part = null;
        if (!cam || IsCovered(pos))
            return null;
        Rays.Find(cam, pos, Hits);
        SceneObject? body = null;
        foreach (var (hit, _) in Hits)
            if (hit.Tag == "CharaRoot")
                body ??= hit;
            else if (BodyParts.Contains(hit.Name) && ModelAbove(hit) is { } model)
            {
                part = hit.Name;
                return model;
            }
        return body;

        static SceneObject? ModelAbove(SceneObject? below) => below is null or { Tag: "CharaRoot" } ? below : ModelAbove(below.Parent);
    }

    public void DispTouchEffect(Vector2 pos, SceneObject? ef)
    {
        if (!ef || !panel)
            return;
        var copy = ef.Copy(panel.Owner);
        copy.LocalPosition = new Vector3(pos, 0) * scvec - hscvec;
        copy.Send("PlayGroup", 1);
        EffectAttach.PlayInChildren(copy, group: -1, nolink: true, copy);
    }

    /// <summary>The screen has a button for that person, and it was pressed.</summary>
    [Message] public void Rcv_SelCharaTouch(string str)
    {
        touch_cid = str;
        b_rcv_touch = true;
    }

    public bool CmdFunc_SelChara()
    {
        ShowQuestion(NameOf(Args.Text("icon")));
        Init_SelCharaTouch();
        return WaitUntil(() => !Exec_SelCharaTouch(), cancelled: ClearQuestion, then: () =>
        {
            CSTouched = true;
            Reply("select", touch_cid);
            if (touch_part.Length > 0)
                Reply("part", touch_part);
            ClearQuestion();
        });
    }

    protected void Init_SelCharaTouch()
    {
        b_touch = false;
        b_rcv_touch = false;
        touch_cid = "";
        touch_part = "";
        CSTouched = false;
    }

    /// <summary>True while nobody is selected.</summary>
    protected bool Exec_SelCharaTouch()
    {
        if (touchIgnore || MsgDlg.IsBgOpening())
            b_rcv_touch = false;
        else if (!b_rcv_touch && PrimaryTouch.Began)
        {
            DispTouchEffect(GetTouchPos(), touchEF);
            if (GetTouchChara(curCam, out string? part) is { } model && castDic.ContainsKey(model.Name))
            {
                touch_cid = model.Name;
                touch_part = part ?? "";
                b_touch = true;
            }
        }
        return !b_touch && !b_rcv_touch;
    }

    void RegisterTouch() => Keyword("selChara", CmdFunc_SelChara);

    void SetUpTouch() => s_TCCams = touchCoverCams;

    void TearDownTouch()
    {
        StopNadeDeko();
        if (s_TCCams == touchCoverCams)
            s_TCCams = [];
    }

    static void ForgetTouch()
    {
        s_TCCams = [];
        touchIgnore = false;
        CSTouched = false;
        Hits.Clear();
    }

    void ClearQuestion()
    {
        ShowName("");
        textFuncWin.Init();
        textDispWin.Clear();
    }

    static bool IsCovered(Vector2 point)
    {
        // The wipe fills the screen for as long as it is there.
        if (SceneLoader.s_inst && SceneLoader.s_inst.twcWipe is { Owner.ActiveInScene: true })
            return true;
        foreach (var cover in s_TCCams.Where(cam => cam))
        {
            Rays.Find(cover, point, Hits);
            if (Hits.Exists(hit => hit.Object.Name != "fullscreenBtn"))
                return true;
        }
        return false;
    }
}
