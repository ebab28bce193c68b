namespace GlassTide;

// Every screen can show how far the player is.
public partial class ParamWatcher
{
    /// <summary>The template of the level window.</summary>
    public SceneObject? plvwin;

    public void DispPlayerLvInfo()
    {
        MsgDlg.OpenBg();
        var meter = plvwin!.Copy(SceneLoader.s_inst!.m_loadTop).GetBelow<ADVPlayerLvMeterSt>()!;
        meter.SetValue();
        meter.DispOn(DispPlayerLvInfoEnd);
    }

    /// <summary>The window calls it when it closes.</summary>
    public void DispPlayerLvInfoEnd() => MsgDlg.CloseBg();
}
