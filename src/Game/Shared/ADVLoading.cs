using System.Collections;

namespace GlassTide;

/// <summary>
/// The controller of the download screen, on that screen's object: ソラネ keeps the player company. Nobody waits for her; the next screen's
/// controller takes the page over while she still stands there, and she goes with her screen.
/// </summary>
public class ADVLoading : ScreenCmds<ADVLoading>
{
    const string CastName = CModelHolder.LoadingName;
    const int LeavingFrames = 3;

    /// <summary>Pixels of her picture to a unit of the screen.</summary>
    const int Fineness = 2;

    /// <summary>Where she stands, and where she waits unseen.</summary>
    [Required] public SceneObject dispPos = null!, hidePos = null!;

    [Required] public Camera charCam = null!;

    /// <summary>Shows what the camera sees: so she fades with the screen, and messages lie above her.</summary>
    [Required] public TextureWidget picture = null!;

    [NotAuthored] public bool isInitOk;

    readonly CModelHolder.CharModelInfo company = new()
    {
        model = "CH_sorane01", talkAnim = "ACT_FemaleAnimatorController", blendShape = "ShapeFemaleAnimatorController",
    };

    /// <summary>The action runs when she is ready to come on; the page is not started yet.</summary>
    public GameTask Init(Action? act) => StartTask(Init_Cor(act));

    /// <summary>Cuts her short. The action runs when the page has said its last word.</summary>
    public void LoadEnd(Action? act)
    {
        ADVCore.CutShort();
        StartPhase(new Json { ["com"] = "loading_end" }, act, fsend: true);
    }

    public void EndProc()
    {
        if (IsStaged)
            ADVMovePos2.Of(company.go)?.Set(nameof(hidePos), LeavingFrames);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        var texture = Texture.ForCamera(CastName, (int)picture.Width * Fineness, (int)picture.Height * Fineness);
        picture.Texture = charCam.Target = texture;
        texture.Release();
    }

    /// <summary>Not the base's teardown: stage and cast are the next screen's by now, whether its controller has come or not.</summary>
    protected override void OnDestroyed()
    {
        if (IsStaged)
            DelChar(CastName);
        if (isInitOk && ADVCore.cur_mode == ADVCore.Mode.LOADING)
            ReleaseCmdSet();
    }

    protected override void RegisterOwn()
    {
        Keyword("text", () => Text(KnownSpeaker));
        Keyword("text2", () => Text2(KnownSpeaker));
        Keyword("setLoadingText", CmdFunc_SetLoadingText);
        Keyword("end", CmdFunc_End);
        RegisterSel2();
    }

    bool IsStaged => castDic.GetValueOrDefault(CastName) == company;

    /// <summary>Before the tables are read, nobody's name can be looked up.</summary>
    static string? KnownSpeaker => ParamWatcher.IsOK() ? Args.Text("icon") : null;

    IEnumerator Init_Cor(Action? act)
    {
        ADVCore.ph = ADVCore.Phase.Idle;
        SetCmdSet();
        isInitOk = true;
        posDic[nameof(dispPos)] = dispPos;
        posDic[nameof(hidePos)] = hidePos;
        curCam = charCam;
        yield return LoadChar(CastName, company, hidePos);
        act?.Invoke();
    }

    bool CmdFunc_SetLoadingText()
    {
        if (Args.Int("idx") is not { } index)
            return Refuse();
        Owner.Send(nameof(downloading_root.RcvLoadingTextReq), index);
        return true;
    }
}
