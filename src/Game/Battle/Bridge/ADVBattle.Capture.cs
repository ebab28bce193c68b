using System.Collections;

namespace GlassTide;

// A battle on hold: two full-screen layers, each with a camera of its own, stand in for it while its cameras are off. Only this file
// changes which cameras are off and how far the layers' fade is.
public partial class ADVBattle
{
    /// <summary>Cameras with this tag stay on during a capture.</summary>
    const string CaptureTag = "CaptCam";

    /// <summary>Groups of <see cref="fadeCaptCtrl"/>: the upper layer goes, and comes back.</summary>
    const int Uncover = 1, Cover = 2;

    /// <summary>Cameras from this depth on stay on during a cut-in: the upper layer, the pause dialog, messages.</summary>
    const int LowestDialogDepth = 65;

    /// <summary>Seconds of a fade that the page asks for, and of the one after a cut-in or a special.</summary>
    const float UsualFadeTime = .5f, UncoverTime = .25f;

    static readonly Colour CoverTint = new(.01f, .01f, .01f);

    /// <summary>The lower layer, behind what a page stages, and the upper one, over it. The upper one's object has the fade control.</summary>
    [Required] public TextureWidget uiTex0 = null!, uiTex1 = null!;

    /// <summary>Backgrounds that pages switch on by their index.</summary>
    public SceneObject[] specialBG = [];

    /// <summary>Cameras that <see cref="RenderTextureCapture"/> records.</summary>
    public Camera[] captureCamera = [];

    /// <summary>The cameras of the two layers.</summary>
    [NotAuthored] public Camera[] capCam = [];

    /// <summary>Cameras that the capture has switched off.</summary>
    public readonly List<Camera> lstCam = [];

    [NotAuthored] public FadeState fadestate;

    /// <summary>A capture, or the HUD's mask, is on the screen. The background stands still meanwhile.</summary>
    [NotAuthored] public bool capture_fl;

    /// <summary>Its groups have to end with <see cref="CBFadeIO"/>.</summary>
    TweenCtrl fadeCaptCtrl = null!;

    /// <summary>What both layers show.</summary>
    Texture? tex;

    Texture? captureRenderTexture;

    /// <summary>The layers are up; the HUD's mask alone sets only <see cref="capture_fl"/>.</summary>
    bool isCovered;

    /// <summary>The page has stopped the background.</summary>
    bool bSDBGStop_scr;

    public enum FadeState { Idle, FadingIn, Shown, FadingOut }

    /// <summary>The camera on the nearest object above that has one.</summary>
    public static Camera? SeekParentCam(SceneObject? t) => t?.Parent?.GetAbove<Camera>();

    /// <summary>The layers only ever show their tint, so one white pixel serves every screen size.</summary>
    public void CreateCapTex() => tex ??= new Texture("battle cover", 1, 1, [255, 255, 255, 255]);

    /// <summary>A task that puts both layers up at the end of the frame.</summary>
    /// <param name="fl">Switches all other cameras off.</param>
    public IEnumerator CorCapture(bool fl)
    {
        yield return Wait.EndOfFrame;
        if (fl)
            StopCameras(camera => camera.Owner.Tag != CaptureTag);
        CreateCapTex();
        foreach (var (layer, camera) in new[] { uiTex0, uiTex1 }.Zip(capCam))
        {
            layer.Texture = tex;
            layer.Colour = CoverTint;
            camera.Enabled = true;
        }
        isCovered = true;
        Hold();
    }

    /// <summary>Stops the background and covers the fight with the HUD's mask.</summary>
    public void CorMask()
    {
        Hold();
        ShowMask(true);
    }

    /// <summary>A task for the pause dialog.</summary>
    public IEnumerator PauseCaptureStart()
    {
        CorMask();
        yield return null;
        HideLayers();
    }

    public void PauseCaptureEnd() => EndCapture();

    public void UpdateSDBGStop() => SceneObject.All<SDBGCtrl>().FirstOrDefault()?.bStop = capture_fl || bSDBGStop_scr;

    [Message]
    public void CBFadeIO() => fadestate = fadestate switch
    {
        FadeState.FadingIn => FadeState.Shown,
        FadeState.FadingOut => FadeState.Idle,
        _ => fadestate,
    };

    /// <summary>A task that records one frame of the cut-in, the result and <see cref="captureCamera"/>, and shows it on both layers.</summary>
    public IEnumerator RenderTextureCapture()
    {
        captureRenderTexture?.Release();
        var picture = Texture.ForCamera("battle capture", Screen.Box.Width, Screen.Box.Height);
        captureRenderTexture = picture;
        var named = new[] { "CASequenceCam", "_ResultCtrl" }.Select(name => SceneObject.Find(name)?.GetBelow<Camera>());
        var cameras = named.OfType<Camera>().Concat(captureCamera).OrderBy(camera => camera.Depth).ToList();
        yield return Wait.EndOfFrame;
        SetCameraTargetTexture(cameras, picture);
        foreach (var camera in cameras.Where(camera => camera.IsRunning))
            Renderer.Draw(camera);
        SetCameraTargetTexture(cameras, null);
        uiTex0.Texture = picture;
        uiTex1.Texture = picture;
    }

    public static void SetCameraTargetTexture(IEnumerable<Camera> cameras, Texture? tex)
    {
        foreach (var camera in cameras)
            camera.Target = tex;
    }

    void SetUpCapture()
    {
        CreateCapTex();
        capCam = [SeekParentCam(uiTex0.Owner)!, SeekParentCam(uiTex1.Owner)!];
        HideLayers();
        fadeCaptCtrl = uiTex1.Get<TweenCtrl>()!;
    }

    /// <summary>Cameras of dialogs outlive the battle: they must not stay off.</summary>
    void TearDownCapture()
    {
        RestartCameras();
        tex?.Release();
        captureRenderTexture?.Release();
    }

    void RegisterCapture()
    {
        Keyword("capture", CmdFunc_Capture);
        Keyword("endCapture", CmdFunc_EndCapture);
        Keyword("fadeInBTL", CmdFunc_FadeInCapt);
        Keyword("fadeOutBTL", CmdFunc_FadeOutCapt);
        Keyword("dispCaptureBg", CmdFunc_DispCaptBG);
        Keyword("specialBg", CmdFunc_SpecialBG);
        Keyword("stopBG", CmdFunc_StopSDBG);
        Keyword("setBackColor", CmdFunc_SetBackColor);
    }

    bool CmdFunc_Capture()
    {
        if (capture_fl)
            return true;
        CorMask();
        return WaitFrames(1);
    }

    bool CmdFunc_EndCapture()
    {
        EndCapture();
        return WaitFrames(1);
    }

    bool CmdFunc_FadeInCapt()
    {
        if (fadestate != FadeState.Idle)
            return true;
        fadestate = FadeState.FadingIn;
        fadeCaptCtrl.Play(Uncover, FadeTime(UsualFadeTime));
        return WaitUntil(() => fadestate == FadeState.Shown);
    }

    bool CmdFunc_FadeOutCapt()
    {
        if (fadestate != FadeState.Shown)
            return true;
        if (spMagicMode)
            return WaitFor(LeaveSpecial(FadeTime(UncoverTime)));
        fadestate = FadeState.FadingOut;
        fadeCaptCtrl.Play(Cover, FadeTime(UsualFadeTime));
        return WaitUntil(() => fadestate == FadeState.Idle);
    }

    /// <summary>Clears away what the page has staged for a special, and fades back to the fight.</summary>
    IEnumerator LeaveSpecial(float seconds)
    {
        CorMask();
        yield return null;
        DropCamera();
        SeatCast();
        CloseWindows();
        BeginUncovering(seconds);
        while (fadestate == FadeState.FadingIn)
            yield return null;
        DropCover();
    }

    bool CmdFunc_DispCaptBG()
    {
        uiTex0.Enabled = Args.Flag("on") ?? true;
        return true;
    }

    bool CmdFunc_SpecialBG()
    {
        if (specialBG.ElementAtOrDefault(Args.Int("type") ?? 0) is not { } background)
            return Refuse();
        background.Active = Args.Flag("on") ?? false;
        return true;
    }

    bool CmdFunc_StopSDBG()
    {
        bSDBGStop_scr = Args.Flag("fl") ?? bSDBGStop_scr;
        UpdateSDBGStop();
        return true;
    }

    bool CmdFunc_SetBackColor()
    {
        if (Args.Text("col") is not { } text)
            return true;
        if (!Colour.TryParse(text, out var colour))
            return Refuse();
        capCam[0].Background = colour.WithAlpha(1);
        return true;
    }

    static float FadeTime(float usual) => MathF.Max(Args.Seconds() ?? usual, 0);

    void Hold()
    {
        capture_fl = true;
        UpdateSDBGStop();
    }

    /// <summary>Clears the view for a cut-in.</summary>
    void UncoverAtOnce()
    {
        capCam[0].Enabled = false;
        fadestate = FadeState.Idle;
        fadeCaptCtrl.Play(Uncover, .001f);
    }

    /// <summary>The battle is drawn again, and the upper layer fades away over it.</summary>
    void BeginUncovering(float seconds)
    {
        RestartCameras();
        capCam[0].Enabled = false;
        fadestate = FadeState.FadingIn;
        fadeCaptCtrl.Play(Uncover, seconds);
    }

    /// <summary>Back to the fight, whatever a fade was doing.</summary>
    void DropCover()
    {
        EndCapture();
        fadestate = FadeState.Idle;
    }

    void EndCapture()
    {
        RestartCameras();
        HideLayers();
        capture_fl = false;
        isCovered = false;
        UpdateSDBGStop();
        ShowMask(false);
        captureRenderTexture?.Release();
        captureRenderTexture = null;
    }

    void HideLayers()
    {
        foreach (var camera in capCam)
            camera.Enabled = false;
    }

    /// <summary>A cut-in fills the screen: the HUD must not lie over it, and drawing the field below it would be wasted.</summary>
    void ShowBattle(bool on)
    {
        bool isHidden = lstCam.Count > 0;
        if (on)
            RestartCameras();
        else if (!isHidden)
            StopCameras(camera => camera.Depth < LowestDialogDepth && !camera.Owner.GetAbove<CASeqMan>());
    }

    void StopCameras(Func<Camera, bool> which)
    {
        foreach (var camera in Renderer.Cameras.Where(which).ToList())
        {
            camera.Enabled = false;
            lstCam.Add(camera);
        }
    }

    void RestartCameras()
    {
        foreach (var camera in lstCam)
            if (camera)
                camera.Enabled = true;
        lstCam.Clear();
    }

    /// <summary>The script switches its cameras on and off itself.</summary>
    void LeaveScriptCamerasOff() => lstCam.RemoveAll(camera => camera == pvpFlipCam || camDic.Values.Any(staged => staged.cam == camera));

    static void ShowMask(bool on)
    {
        if (BattleUI2.s_inst)
            BattleUI2.s_inst.SetMask(on);
    }
}
