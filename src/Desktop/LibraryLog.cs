using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// What the window's library complains of. Where no window can open, it says so and goes on with one that is not there, which takes the
/// program down. So the game ends as soon as it is said: nothing can be thrown through the library.
/// </summary>
static unsafe class LibraryLog
{
    const string NoOpenGl = "the graphics driver has to offer OpenGL 3.3", NoMonitor = "no monitor is switched on";

    /// <summary>What it says then, and what that means. The numbers stand for no OpenGL, a version that is too old, and no fitting format.</summary>
    static readonly (string Words, string Reason)[] Obstacles =
    [
        ("Error: 65542", NoOpenGl), ("Error: 65543", NoOpenGl), ("Error: 65545", NoOpenGl),
        ("Failed to determine Monitor", NoMonitor), ("Failed to get primary monitor", NoMonitor),
    ];

    /// <summary>Later the same numbers are harmless: a clipboard without text has no fitting format either.</summary>
    static bool isOpening;

    public static void Listen()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Hear);
    }

    /// <summary>Opens the window, or ends the program and says why.</summary>
    public static void OpenWindow(int width, int height, string title)
    {
        isOpening = true;
        Raylib.InitWindow(width, height, title);
        isOpening = false;
        if (!Raylib.IsWindowReady())
            throw new NoWindowException(Refusal(NoOpenGl));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* values)
    {
        string line = Logging.GetLogMessage((nint)text, (nint)values);
        if (isOpening && Array.Find(Obstacles, obstacle => line.Contains(obstacle.Words)) is { Reason: { } reason })
        {
            StartFailure.Show($"{Refusal(reason)} ({line})");
            Environment.Exit(1);
        }
        // Where there is no sound, the game's own line stands for thirty of these.
        if (!line.StartsWith("AUDIO:", StringComparison.Ordinal) && !line.StartsWith("miniaudio:", StringComparison.Ordinal))
            Log.Info(line);
    }

    static string Refusal(string reason) => $"GLASS TIDE could not open a window: {reason}";
}
