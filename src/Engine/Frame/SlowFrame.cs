namespace GlassTide.Engine;

/// <summary>
/// Names who made a frame slow. Whatever runs game code takes the time before and calls <see cref="Blame"/> after it. The clock is a
/// coarse one, good to some milliseconds, that costs next to nothing.
/// </summary>
public static class SlowFrame
{
    static long begin, worst;
    static object? culprit;
    static string what = "";

    /// <summary>Milliseconds from which on a frame is told; 0 for none. The program sets it: tests have no real frames.</summary>
    public static int Limit { get; set; }

    /// <summary>Milliseconds of real time; a test gives its own.</summary>
    internal static Func<long> Watch { get; set; } = SystemWatch;

    internal static long Now => Watch();

    internal static long SystemWatch() => Environment.TickCount64;

    internal static void Begin()
    {
        begin = Now;
        worst = 0;
        culprit = null;
    }

    internal static void Blame(long since, object who, string doing = "")
    {
        long took = Now - since;
        // Of those that called each other the innermost is the first to come, and stays unless another one took longer by itself.
        if (took > worst + worst / 2)
        {
            worst = took;
            culprit = who;
            what = doing;
        }
    }

    internal static void End()
    {
        long whole = Now - begin;
        if (Limit > 0 && whole >= Limit)
            Log.Info($"Slow frame: {whole} ms{(culprit == null ? "" : $", {worst} of them for {culprit}{(what.Length > 0 ? ", " + what : "")}")}");
        culprit = null;
    }
}
