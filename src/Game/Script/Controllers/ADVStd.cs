namespace GlassTide;

/// <summary>The controller of the menu screens: there the page lends the guide her words, and leads through tutorials.</summary>
public class ADVStd : ScreenCmds<ADVStd>
{
    /// <summary>A screen's own camera has to lie below this, or it paints over the guide's figure.</summary>
    public const int GuideDepth = 51;

    const int NoDepth = 1000, HighestDepth = 100;

    /// <summary>The depth for the next stage camera that the page chooses, and only for that one.</summary>
    [NotAuthored] public int camDepth = NoDepth;

    /// <summary>Call it when the screen has built itself; the action runs when pages can be asked.</summary>
    public void Init(Action? act)
    {
        BecomeCurrent();
        InitWithGuide(GuideDepth, act);
    }

    protected override void RegisterOwn()
    {
        RemoveKeywords("fadein", "fadeout");
        Keyword("fadeinTop", () => AfterLoading(CmdFunc_FadeInTop));
        Keyword("camera", CmdFunc_Camera2);
        Keyword("end", CmdFunc_Dummy);
    }

    bool CmdFunc_Camera2()
    {
        int depth = camDepth;
        camDepth = NoDepth;
        return depth <= HighestDepth ? CameraAt(depth) : CmdFunc_Camera();
    }
}
