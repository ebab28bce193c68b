namespace GlassTide;

/// <summary>Tells the shortcut menu, the hub and the battle how to come back to an event's own screen.</summary>
public static class EventPhase
{
    /// <param name="caption">What the shortcut menu's event button reads from now on.</param>
    public static void Enter(string caption, string scene, int index)
    {
        ShortCutCtrl_Add.s_MissionPhTexts = [.. Enumerable.Repeat(caption, index + 1)];
        ShortCutCtrl_Add.s_NextSceneNames = [.. Enumerable.Repeat(scene, index + 1)];
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.EventExtensionBase + index);
        Mission_FinalCheck_Add.s_backToSceneName = scene;
    }

    /// <summary>The hub's name for that screen.</summary>
    public static string WayBack(int index) => $"EventExtension{index}";
}
