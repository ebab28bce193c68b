using System.Collections.Concurrent;

namespace GlassTide.Desktop;

/// <summary>
/// The lines for the console, written by a thread of their own. Where nobody reads them, as behind a full pipe, lines are lost and not
/// frames; a terminal that was closed or a full disk disturbs nobody. The frame loop keeps away from <see cref="Console"/>, where it would
/// wait for the line that is being written.
/// </summary>
public static class ConsoleLog
{
    const int MostWaiting = 1000;

    /// <summary>How long an ending program waits for somebody to read the last lines.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    // One queue for both streams: a terminal shows their lines in the order in which they came.
    static readonly BlockingCollection<Action> Waiting = new(MostWaiting);

    static ConsoleLog()
    {
        _ = new WorkerThread(WriteAll);
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Finish();
        AppDomain.CurrentDomain.UnhandledException += static (_, _) => Finish();
    }

    public static void WriteLine(string line) => Waiting.TryAdd(() => Console.Out.WriteLine(line));

    public static void WriteError(string line) => Waiting.TryAdd(() => Console.Error.WriteLine(line));

    /// <summary>Waits until the lines so far are written, but not for long.</summary>
    public static void Finish()
    {
        var written = new ManualResetEventSlim();
        if (Waiting.TryAdd(written.Set, Patience))
            written.Wait(Patience);
    }

    static void WriteAll()
    {
        foreach (var write in Waiting.GetConsumingEnumerable())
        {
            try
            {
                write();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The place where this would be told is the one that has failed.
            }
        }
    }
}
