namespace GlassTide;

/// <summary>
/// Recording a battle to share it: a service of phones, which the desktop leaves to the player's own tools. Callers are told that there is
/// no recorder, and take their way without one.
/// </summary>
public static class ReplayVideo
{
    public static void Init() { }
    public static bool IsSupported() => false;
    public static void SetEnable(bool flg) { }
    public static bool IsEnabled() => false;
    public static bool StartRecording() => Device.StartRecording();
    public static bool StopRecording() => Device.StopRecording();
    public static bool IsRecording() => false;
    public static void Pause() { }
    public static void Resume() { }
    public static bool IsPaused() => false;
    public static void SetTitle(string str) { }
    public static void SetLevelAndScore(string level, int score) { }
    public static void SetMetadata(string key, string val, double num = 0) { }
    public static void ShowReplayAndSharingView() { }
}
