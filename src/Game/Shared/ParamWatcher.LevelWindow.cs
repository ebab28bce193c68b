namespace GlassTide;

// The window with the player's level, which every menu screen can open.
public partial class ParamWatcher
{
    /// <summary>The template of the level window.</summary>
    public SceneObject? plvwin;

    public static void DispPlayerLvInfo()
    {
        MsgDlg.OpenBg();
        var meter = s_inst!.plvwin!.Copy(SceneLoader.s_inst!.m_loadTop).GetBelow<ADVPlayerLvMeterSt>()!;
        meter.SetValue();
        meter.DispOn(DispPlayerLvInfoEnd);
    }

    /// <summary>The window calls it when it closes.</summary>
    public static void DispPlayerLvInfoEnd() => MsgDlg.CloseBg();
}
