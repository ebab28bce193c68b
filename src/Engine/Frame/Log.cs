namespace GlassTide.Engine;

public enum LogLevel { Debug, Info, Warning, Error }

/// <summary>One line of the log; an exception that was caught comes along.</summary>
public readonly record struct LogLine(LogLevel Level, string Text, Exception? Error = null);

/// <summary>The program's log. Listeners decide where lines go: the console, a file, a test that expects silence.</summary>
public static partial class Log
{
    static readonly Lock Gate = new();
    static readonly HashSet<string> Told = [];
    static Action<LogLine>? listeners;

    /// <summary>Lines below this level are dropped before anyone receives them.</summary>
    public static LogLevel Least { get; set; } = LogLevel.Info;

    public static event Action<LogLine> Written
    {
        add { lock (Gate) listeners += value; }
        remove { lock (Gate) listeners -= value; }
    }

    public static void Debug(string text) => Write(LogLevel.Debug, text);
    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warn(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>An exception that was caught so that the frame goes on: <paramref name="what"/> says whose it was.</summary>
    public static void Error(string what, Exception error) =>
        Write(LogLevel.Error, $"{what}: {error.GetType().Name}: {error.Message}\n{error.StackTrace}", error);

    /// <summary>A warning that a frame loop would repeat for ever: told once until the world is reset.</summary>
    public static void WarnOnce(string text)
    {
        lock (Gate)
            if (!Told.Add(text))
                return;
        Warn(text);
    }

    internal static void Reset()
    {
        Phases.Clear();
        lock (Gate)
            Told.Clear();
    }

    static void Write(LogLevel level, string text, Exception? error = null)
    {
        if (level < Least)
            return;
        Action<LogLine>? told;
        lock (Gate)
            told = listeners;
        told?.Invoke(new LogLine(level, text, error));
    }
}
