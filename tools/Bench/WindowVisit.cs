using System.Diagnostics;
using System.Globalization;
using GlassTide.Desktop;
using GlassTide.Server;
using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>A measurement in a real window of 1280 x 720, in a process of its own with a new player's data.</summary>
static class WindowVisit
{
    /// <summary>Starts this program with that argument, and returns the numbers that it gave to <see cref="Report"/>.</summary>
    public static double[] Run(string argument)
    {
        string home = Directory.CreateTempSubdirectory("glasstide-").FullName;
        var info = new ProcessStartInfo("dotnet", [typeof(WindowVisit).Assembly.Location, argument]) { RedirectStandardOutput = true };
        info.Environment["GLASSTIDE_HOME"] = home;
        using var process = Process.Start(info)!;
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Directory.Delete(home, true);
        if (process.ExitCode != 0)
            throw new InvalidOperationException("The visit failed: see above");
        return [.. output.Split('\n')[^1].Split(' ').Select(value => double.Parse(value, CultureInfo.InvariantCulture))];
    }

    public static void Report(params double[] values) =>
        Console.Write("\n" + string.Join(' ', values.Select(value => value.ToString(CultureInfo.InvariantCulture))));

    /// <summary>Opens the window and plays a first start until home has come to rest.</summary>
    public static GameWindow OpenAtHome()
    {
        var window = new GameWindow(new WindowOptions { Smooth = true, Paced = false, Step = 1 / 60.0, Meanwhile = Beginning.PrepareAhead });
        var player = new Player(() => window.Frame(draws: Clock.Frame % 10 == 0));
        GameServer.Install();
        Beginning.OpenPictures();
        Scenes.Load(0);
        Beginning.PrepareBesideLogos();
        var boot = player.WaitFor(nameof(BootLoader2)).Get<BootLoader2>()!;
        player.StepUntil(() => boot.ph == BootLoader2.Phase.Title, 30);
        player.Wait(.3);
        player.TapAt(new(568, 120));
        player.TapWhenReady("Button1");
        player.TapWhenReady("agree");
        player.TapWhenReady("Webbase/button_back", 60);
        player.Wait(10);
        return window;
    }
}
