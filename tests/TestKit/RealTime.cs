using System.Diagnostics;

namespace GlassTide.Tests;

/// <summary>
/// For the few things that take real time: other threads, processes and sockets, and work that has to be quick. Their limits only end
/// a test that would hang or fail for ever; a machine with ten times as much to do stays below them.
/// </summary>
public static class RealTime
{
    public static readonly TimeSpan Longest = TimeSpan.FromMinutes(2);

    const int MostTries = 1000;

    /// <summary>Asks again and again, doing in the question what the other side waits for.</summary>
    public static void Until(Func<bool> condition, string what)
    {
        if (!SpinWait.SpinUntil(condition, Longest))
            throw new PlayFault($"After {Longest.TotalSeconds} s {what} does not hold");
    }

    /// <summary>Fails if the work never gets done that quickly. A busy machine takes more tries, as a try counts only if nothing came between.</summary>
    public static void Within(double milliseconds, Action work)
    {
        double best = double.MaxValue;
        for (int i = 0; i < MostTries && best >= milliseconds; i++)
        {
            long start = Stopwatch.GetTimestamp();
            work();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        if (best >= milliseconds)
            throw new PlayFault($"The quickest of {MostTries} tries took {best:0.000} ms, not {milliseconds}");
    }
}
