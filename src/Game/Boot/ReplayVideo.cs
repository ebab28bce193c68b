namespace GlassTide;

/// <summary>Recording a battle to share it: a service of phones, which the desktop leaves to the player's own tools.</summary>
public static partial class ReplayVideo
{
    public static bool StartRecording() => Device.StartRecording();
    public static bool StopRecording() => Device.StopRecording();
    public static void Pause() { }
    public static void Resume() { }
    public static void SetTitle(string str) { }
    public static void ShowReplayAndSharingView() { }
}
