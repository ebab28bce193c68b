/*
 * Script commands that steer the ADVViewerChara on a staged figure's parent. Each handler gets it
 * through GetModelViewChara and refuses when that finds no figure with a parent.
 */
namespace GlassTide;

// Lets the player turn a figure in the hands. The first of these commands that names somebody gives them a viewer, switched on.
public partial class ADVCmds
{
    void RegisterViewer()
    {
        Keyword("resetModelViewPos", CmdFunc_ResetModelViewPosition);
        Keyword("setModelViewEnabled", CmdFunc_SetModelViewEnabled);
        Keyword("setModelViewControlParam", CmdFunc_SetModelViewControlParam);
    }

    static bool CmdFunc_ResetModelViewPosition()
    {
        if (GetModelViewChara() is not { } viewer)
            return Refuse();
        // Zeroes position and rotation of root and model; speeds and limits stay as set.
        viewer.ResetTransform();
        return true;
    }

    static bool CmdFunc_SetModelViewEnabled()
    {
        // The flag is read first, so a command without "enabled" refuses before a viewer is added.
        if (Args.Flag("enabled") is not { } isOn || GetModelViewChara() is not { } viewer)
            return Refuse();
        viewer.Enabled = isOn;
        return true;
    }

    static bool CmdFunc_SetModelViewControlParam()
    {
        if (GetModelViewChara() is not { } viewer)
            return Refuse();
        Take("move_spd", ref viewer.updownSpeed);
        Take("rot_spd", ref viewer.rotateSpeed);
        Take("tilt_spd", ref viewer.pitchSpeed);
        // New limits don't move the figure at once; the next tilt clamps to them.
        Take("tilt_top", ref viewer.pitchMin);
        Take("tilt_bottom", ref viewer.pitchMax);
        Take("zoom_spd", ref viewer.scalingSpeedRatio);
        Take("zoom_near", ref viewer.scalingNearLimitModelZ);
        Take("zoom_far", ref viewer.scalingFarLimitModelZ);
        return true;

        // An absent key keeps the old value: "rot_spd" 40 alone changes only rotateSpeed.
        static void Take(string key, ref float value) => value = Args.Float(key) ?? value;
    }

    /// <summary>
    /// Searching inactive objects too avoids adding a second viewer.
    /// </summary>
    static ADVViewerChara? GetModelViewChara() => Staged(Args.Text("name")) is { Parent: { } root } model
        ? root.GetBelow<ADVViewerChara>(inactiveToo: true) ?? root.Add<ADVViewerChara>(viewer => viewer.SetChara(root, model))
        : null;
}
