using System.Numerics;

namespace GlassTide;

/// <summary>On a screen's back button: as on a window's, and not behind the loading screen, the shortcut menu or the wipe either.</summary>
public class AndroidEscapeKeyToBack : AndroidEscapeKeyToBackForDlg
{
    protected override bool Listens => base.Listens && SceneLoader.s_inst && !SceneLoader.s_inst.IsLoadingGUIOn() && !ShortCutCtrl.IsMenuDispOn();

    /// <summary>A wipe that was moved aside leaves the bar with the back button free.</summary>
    protected override bool IsCovered =>
        SceneLoader.s_inst!.sprWipe is { IsRunning: true, Fill: > 0 and < 2 } wipe && wipe.Colour != Colour.Clear && wipe.Owner.LocalPosition == Vector3.Zero;
}
