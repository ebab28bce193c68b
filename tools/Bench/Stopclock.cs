using System.Diagnostics;
using System.Runtime.InteropServices;

namespace GlassTide.Bench;

/// <summary>Measures a thing and its reference in turn, so that whatever else the machine does hits both alike.</summary>
static partial class Stopclock
{
    const int ThreadTime = 3;

    /// <summary>Median milliseconds of each, over as many rounds.</summary>
    public static (double Ours, double Reference) Pair(int rounds, Func<double> ours, Func<double> reference)
    {
        double[] a = new double[rounds], b = new double[rounds];
        for (int i = -rounds / 4; i < rounds; i++) // the first quarter warms up
        {
            double first = ours(), second = reference();
            if (i >= 0)
                (a[i], b[i]) = (first, second);
        }
        return (Median(a), Median(b));
    }

    public static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }

    public static double Milliseconds(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Time that this thread had a processor: waiting for others does not count.</summary>
    public static double ProcessorMilliseconds(Action action)
    {
        if (!OperatingSystem.IsLinux())
            return Milliseconds(action);
        double start = ThreadMilliseconds();
        action();
        return ThreadMilliseconds() - start;
    }

    static double ThreadMilliseconds()
    {
        _ = GetTime(ThreadTime, out var time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    struct TimeSpec
    {
        public long Seconds, Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);
}
