using static System.FormattableString;

// A namespace of its own: in GlassTide the name would hide System.Diagnostics.Stopwatch from every project.
namespace GlassTide.Timing;

/// <summary>A lap timer for developers. Its rich-text lines go to the debug log.</summary>
public sealed class Stopwatch
{
    const float MillisecondsPerFrame = 30;

    static readonly System.Diagnostics.Stopwatch _sw = new();
    static readonly Stopwatch stopWatch = new();

    /// <summary>The elapsed milliseconds at the last <see cref="Print"/>.</summary>
    static long laptime;

    Stopwatch() { }

    public static Stopwatch Instance => stopWatch;

    public static bool IsRunning => _sw.IsRunning;

    public static void Reset(string? mes = null)
    {
        _sw.Reset();
        laptime = 0;
    }

    public static void Start(string? mes = null) => _sw.Start();

    /// <summary>Does nothing; use <see cref="Reset"/> and <see cref="Start"/>.</summary>
    public static void StartNew(string? mes = null) { }

    public static void Stop(string? mes = null)
    {
        _sw.Stop();
        long elapsed = _sw.ElapsedMilliseconds;
        string total = Invariant($"Total {elapsed / 1000f:F3} sec , {getFrame(elapsed):F1} f");
        Log.Debug($"<color=green> * SW: <STOP> </color> <color={getTimeColor(elapsed)}>{total}</color>");
    }

    public static void Print(string mes)
    {
        long elapsed = _sw.ElapsedMilliseconds;
        long lap = elapsed - laptime;
        long heap = GC.GetTotalMemory(false);
        string time = Invariant($"{elapsed / 1000f:F3} sec (Lap {lap / 1000f:F3}, {getFrame(lap):F1} f) ");
        string memory = Invariant($"Heap {heap / (float)(1 << 20):F2} MB");
        Log.Debug($"<color=green> * SW: {mes}</color> <color={getTimeColor(lap)}>{time}</color> <color={getTimeColor(heap >> 20)}>{memory}</color>");
        laptime = elapsed;
    }

    public static float getFrame(long msec) => msec / MillisecondsPerFrame;

    /// <summary>Near white for a short duration, deep red for a long one.</summary>
    public static string getTimeColor(long lap)
    {
        long shade = Math.Max(256 - (long)getFrame(lap), 0);
        return Invariant($"#ff{shade:x2}{shade:x2}ff");
    }
}
