namespace GlassTide;

/// <summary>A screen's own controller, which the screen reaches through its class: <c>ADVStd.s_inst</c>.</summary>
public abstract class ScreenCmds<TSelf> : ADVCmds where TSelf : ScreenCmds<TSelf>
{
    static TSelf? newest;

    public static TSelf? s_inst => newest ? newest : null;

    protected override void OnCreated()
    {
        BecomeCurrent();
        base.OnCreated();
    }

    protected void BecomeCurrent() => newest = (TSelf)this;

    /// <summary>The keyword "camera" for a screen that shows the stage between its own cameras.</summary>
    protected static bool CameraAt(int depth)
    {
        CmdFunc_Camera();
        if (curCam)
            curCam.Depth = depth;
        return true;
    }
}
