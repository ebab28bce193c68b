using System.Diagnostics;
using GlassTide.Desktop;
using Raylib_cs;

namespace GlassTide.Bench;

/// <summary>From the start of the process to the first picture and to the title that takes a touch, against a program that only opens a window.</summary>
sealed class StartFigures : IFigures
{
    /// <summary>The argument that turns this program into the reference.</summary>
    public const string EmptyWindow = "--empty-window";

    public IEnumerable<Figure> Measure()
    {
        string game = typeof(GameWindow).Assembly.Location, bench = typeof(StartFigures).Assembly.Location;
        var (ours, reference) = Until(BootLoader2.Phase.CheckingData);
        yield return new Figure("start to the first frame against an empty window", ours / reference, 3, $"{ours:0} and {reference:0} ms");
        double show = IntendedShow();
        (ours, reference) = Until(BootLoader2.Phase.Title);
        yield return new Figure("start to the usable title, without its show, against the same", (ours - show) / reference, 3,
            $"{ours:0} ms of which logos and dawn are meant to take {show:0}, and {reference:0} ms");

        (double, double) Until(BootLoader2.Phase phase) => Stopclock.Pair(4, () => Start(game, "--until", $"{phase}"), () => Start(bench, EmptyWindow));

        double Start(string program, params string[] arguments)
        {
            var info = new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardOutput = true };
            info.Environment["GLASSTIDE_HOME"] = Folders.Player;
            long start = Stopwatch.GetTimestamp();
            using var process = Process.Start(info)!;
            while (process.StandardOutput.ReadLine() is { } line && line != GameWindow.Shown) { }
            double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            process.WaitForExit();
            return process.ExitCode == 0 ? time : throw new InvalidOperationException($"{program} failed: see above");
        }
    }

    public static int ShowEmptyWindow()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(1280, 720, "empty");
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        Raylib.EndDrawing();
        Console.WriteLine(GameWindow.Shown);
        Raylib.CloseWindow();
        return 0;
    }

    /// <summary>Milliseconds of the game's own clock from the first frame to the title, on a machine that never misses a frame.</summary>
    static double IntendedShow()
    {
        Beginning.Prepare();
        Scenes.Load(0);
        World.Step(0);
        var boot = SceneObject.All<BootLoader2>().Single();
        double start = Clock.RealNow;
        while (boot.ph != BootLoader2.Phase.Title)
            World.Step(1 / 60.0);
        double seconds = Clock.RealNow - start;
        World.Reset();
        return seconds * 1000;
    }
}
