namespace GlassTide.Engine;

/// <summary>
/// Names who made a frame slow. Whatever runs game code takes the time before and calls <see cref="Blame"/> after it. The clock is a
/// coarse one, good to some milliseconds, that costs next to nothing.
/// </summary>
static class SlowFrame
{
    /// <summary>Milliseconds that everybody sees.</summary>
    const long Longest = 50;

    static long begin, worst;
    static object? culprit;
    static string what = "";

    public static long Now => Environment.TickCount64;

    public static void Begin() => (begin, worst, culprit) = (Now, 0, null);

    public static void Blame(long since, object who, string doing = "")
    {
        long took = Now - since;
        // Of those that called each other the innermost is the first to come, and stays unless another one took longer by itself.
        if (took > worst + worst / 2)
            (worst, culprit, what) = (took, who, doing);
    }

    public static void End()
    {
        long whole = Now - begin;
        if (whole >= Longest)
            Log.Info($"Slow frame: {whole} ms{(culprit == null ? "" : $", {worst} of them for {culprit}{(what.Length > 0 ? ", " + what : "")}")}");
        culprit = null;
    }
}
