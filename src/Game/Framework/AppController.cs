using System.Collections.Concurrent;
using System.Globalization;

namespace GlassTide;

/// <summary>
/// Ends the game after an exception that nobody expected: what comes after it can no longer be trusted. The player's folder then
/// holds a crash.txt that says what happened, and the next start points to it. A file that another program holds is no crash: the
/// game says so and ends.
/// </summary>
public class AppController : Component
{
    public const int CrashExitCode = 70;

    const int KeptLogLines = 50;

    /// <summary>Gets the text of the crash, to send it to the makers.</summary>
    public static Action<string>? act;

    /// <summary>Worker threads write to the log, too.</summary>
    static readonly ConcurrentQueue<LogLine> RecentLog = [];

    static AppController() => World.ResetsStaticsOf(typeof(AppController));

    static string CrashFile => Path.Combine(Folders.Player, "crash.txt");

    /// <summary>For an error that no frame outlives: before the first scene, beside the components, or on another thread.</summary>
    public static void ReportUnhandled(object error)
    {
        if (World.ExitCode != CrashExitCode) // otherwise this one follows from the first, which is in the file
            SafeFile.Write(CrashFile, Report($"{error}"));
    }

    protected override void OnCreated() => Log.Written += HandleLog;

    protected override void OnDestroyed() => Log.Written -= HandleLog;

    [Message]
    public void CallbackUncaughtHandler(string val)
    {
        // First onto the disk: a message that is only on its way ends with the program.
        if (SafeFile.Write(CrashFile, Report(val)))
        {
            Log.Info($"The game ends because of an error; the report is in {CrashFile}");
            Notices.Add(Notices.Crashed);
        }
        act?.Invoke(val);
        World.ExitCode = CrashExitCode;
        World.Quit();
    }

    static string Report(string error) => string.Join('\n',
    [
        $"GLASS TIDE {Device.Version} on {Device.System}",
        Clock.UtcNow.ToString("u", CultureInfo.InvariantCulture),
        "",
        error,
        "",
        "The last lines of the log:",
        .. RecentLog.Select(line => $"{line.Level}: {line.Text}"),
    ]);

    void HandleLog(LogLine line)
    {
        RecentLog.Enqueue(line);
        if (RecentLog.Count > KeptLogLines)
            RecentLog.TryDequeue(out _);
        if (line.Error == null || World.HasQuit)
            return;
        if (FindHeldFile(line.Error) is { } held)
            Inbox.Post(() => StartRefusal.ShowHeldFile(held));
        else
            Inbox.Post(() => Owner.Send(nameof(CallbackUncaughtHandler), line.Text));
    }

    static FileHeldException? FindHeldFile(Exception? error) => error switch
    {
        null => null,
        FileHeldException held => held,
        _ => FindHeldFile(error.InnerException),
    };
}
