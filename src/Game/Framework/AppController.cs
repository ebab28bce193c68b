namespace GlassTide;

/// <summary>
/// Ends the game after an exception that nobody expected: what comes after it can no longer be trusted. The player's folder then
/// holds a crash.txt that says what happened.
/// </summary>
public class AppController : Component
{
    /// <summary>Gets the text of the crash, to send it to the makers.</summary>
    public static Action<string>? act;

    static AppController() => World.Resetting += () => act = null;

    static string CrashFile => Path.Combine(Folders.Player, "crash.txt");

    protected override void OnCreated() => Log.Written += HandleLog;

    protected override void OnDestroyed() => Log.Written -= HandleLog;

    [Message]
    public void CallbackUncaughtHandler(string val)
    {
        // First onto the disk: a message that is only on its way ends with the program.
        SafeFile.Write(CrashFile, val);
        act?.Invoke(val);
        World.Quit();
    }

    void HandleLog(LogLine line)
    {
        if (line.Error != null && !World.HasQuit)
            Inbox.Post(() => Owner.Send(nameof(CallbackUncaughtHandler), line.Text));
    }
}
