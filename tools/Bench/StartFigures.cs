using System.Diagnostics;
using GlassTide.Desktop;
using Raylib_cs;

namespace GlassTide.Bench;

/// <summary>From the start of the process to the first frame of the title, against a program that only opens a window.</summary>
sealed class StartFigures : IFigures
{
    /// <summary>The argument that turns this program into the reference.</summary>
    public const string EmptyWindow = "--empty-window";

    public IEnumerable<Figure> Measure()
    {
        string game = typeof(GameWindow).Assembly.Location, bench = typeof(StartFigures).Assembly.Location;
        string home = Directory.CreateTempSubdirectory("glasstide").FullName;
        var (ours, reference) = Stopclock.Pair(8, () => Start(game, "--until", "Title"), () => Start(bench, EmptyWindow));
        Directory.Delete(home, true);
        yield return new Figure("start to the title's first frame against an empty window", ours / reference, 3, $"{ours:0} and {reference:0} ms");

        double Start(string program, params string[] arguments)
        {
            var info = new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardOutput = true };
            info.Environment["GLASSTIDE_HOME"] = home;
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
}
