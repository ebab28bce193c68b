using System.Diagnostics;
using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>What standing at home costs in a real window of 1280 x 720: a frame with its drawing, and the memory of the process.</summary>
sealed class HomeFrameFigures : IFigures
{
    /// <summary>The argument that turns this program into one such visit; a process of its own holds nothing of other measurements.</summary>
    public const string OneVisit = "--stand-at-home";

    const int Frames = 150;

    /// <summary>Under software GL on the developers' machine: at 60 frames a second that is two of its eight cores.</summary>
    const double MostMilliseconds = 35, MostMegabytes = 340;

    /// <summary>By the clock: sixty frames a second.</summary>
    const double MostWallMilliseconds = 1000 / 60.0;

    public IEnumerable<Figure> Measure()
    {
        double[] values = WindowVisit.Run(OneVisit);
        yield return new Figure("a frame of home, processor milliseconds of all threads", values[0], MostMilliseconds, "software GL");
        yield return new Figure("the same frame, milliseconds by the wall clock", values[1], MostWallMilliseconds, $"{1000 / values[1]:0} frames a second");
        yield return new Figure("memory at home, megabytes", values[2], MostMegabytes, $"{values[3]:0} of them managed");
    }

    /// <summary>Plays a first start up to home, and writes processor and wall milliseconds a frame, then resident and managed megabytes.</summary>
    public static int VisitOnce()
    {
        using var window = WindowVisit.OpenAtHome();
        using var self = Process.GetCurrentProcess();
        var before = self.TotalProcessorTime;
        double wall = Stopclock.Milliseconds(() => new Player(() => window.Frame()).Step(Frames));
        self.Refresh();
        double processor = (self.TotalProcessorTime - before).TotalMilliseconds;
        WindowVisit.Report(processor / Frames, wall / Frames, self.WorkingSet64 / 1e6, GC.GetTotalMemory(false) / 1e6);
        return 0;
    }
}
