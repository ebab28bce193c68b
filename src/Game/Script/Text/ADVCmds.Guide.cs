using System.Collections;

namespace GlassTide;

// The screen's side of the guide window: what it lends to GuideWin, and the keywords that write there.
public partial class ADVCmds
{
    const float GuideLeaveTime = .14f;

    public Label? guideLabel;

    /// <summary>The rectangle that her figure is drawn in, and the camera that sees the rectangle.</summary>
    public Sprite? guideIcon;
    public Camera? guideIconCam;

    /// <summary>Group 1 shows the window and the figure, group 2 hides them.</summary>
    public TweenCtrl? guideWinTwCtrl, guideWinIconTwCtrl;

    /// <summary>Asks the page, in the mode of the menus, what the guide has to say about a place.</summary>
    public virtual void GetGuideText(string place, Json? param = null) => ADVCore.ChangeMode(ADVCore.Mode.TOP, () => SendGuide(place, param));

    /// <summary>For a screen that covers itself: her window lies above the cover, and would stand there alone.</summary>
    public void SendGuideAway() => Move(Hidden, GuideLeaveTime, guideWinTwCtrl, guideWinIconTwCtrl);

    public bool CmdFunc_DispGuideWin() => PlayWindow(Shown, guideWinTwCtrl, guideWinIconTwCtrl);

    public bool CmdFunc_UndispGuideWin() => PlayWindow(Hidden, guideWinTwCtrl, guideWinIconTwCtrl);

    public static bool CmdFunc_SetGuide() => SetGuide(Args);

    public static bool CmdFunc_IM_SetGuide() => SetGuide(ImArgs);

    public static bool CmdFunc_ClearGuide()
    {
        if (GuideWin.s_inst)
            GuideWin.s_inst.winText.Clear();
        return true;
    }

    protected static void SendGuide(string place, Json? param)
    {
        var message = new Json { ["com"] = "guide", ["place"] = place };
        if (param != null)
            message["param"] = param;
        ADVCore.JsCall(message);
    }

    /// <summary>
    /// How a controller with a guide begins: it lends her the screen's widgets, becomes the active one when her figure is there,
    /// and goes on a frame later.
    /// </summary>
    /// <param name="cameraDepth">Of her figure's camera: just above the one that draws her window.</param>
    protected void InitWithGuide(int cameraDepth, Action? act) => LendToGuide(cameraDepth, () =>
    {
        SetCmdSet();
        StartTask(NextFrame(act));
    });

    /// <summary>Lends the guide the screen's widgets. The action runs when her figure is there.</summary>
    protected void LendToGuide(int cameraDepth, Action ready)
    {
        GuideWin.SetTextArea(guideLabel);
        GuideWin.SetIconParam(guideIcon, guideIconCam);
        GuideWin.SetUpChara(() =>
        {
            // She outlives the screen, which may have been left while she was loading.
            if (!IsDestroyed)
                ready();
        });
        if (GuideWin.s_inst && GuideWin.s_inst.winCharCam)
            GuideWin.s_inst.winCharCam.Depth = cameraDepth;
    }

    void RegisterGuide()
    {
        Keyword("dispGuideWin", CmdFunc_DispGuideWin);
        Keyword("undispGuideWin", CmdFunc_UndispGuideWin);
        Keyword("setGuide", CmdFunc_SetGuide);
        Keyword("clearGuide", CmdFunc_ClearGuide);
        Immediate("imSetGuide", CmdFunc_IM_SetGuide);
    }

    static bool SetGuide(CmdArgs args)
    {
        // A list of its own for each area: showing it uses it up.
        foreach (var area in GuideWin.GetWinText(args.Text("name"), args.Text("bannername")) ?? [])
            if (LinesOf(args.Command["text"]) is { } lines)
                area.Set(lines, fl: args.Text("text") != null);
        return true;
    }

    protected static IEnumerator NextFrame(Action? act)
    {
        yield return null;
        act?.Invoke();
    }
}
