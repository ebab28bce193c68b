using System.Diagnostics;
using System.Globalization;
using GlassTide.Server;
using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>
/// From the touch on the title to the home screen, on a later start. Each start is a new process, as cold as a player's, without a window.
/// Frames come at a player's pace, since what other threads read ahead takes time, too.
/// </summary>
sealed class HomeFigures : IFigures
{
    /// <summary>The argument that turns this program into one such start.</summary>
    public const string OneStart = "--touch-to-home";

    /// <summary>
    /// After <see cref="OneStart"/>: that start goes on to the talks and the gacha,
    /// or to the menus, which the missions must not have warmed up.
    /// </summary>
    const string ToTalks = "--to-talks", ToMenus = "--to-menus";

    const int Rounds = 3;
    const double Frame = 1 / 60.0;

    public IEnumerable<Figure> Measure()
    {
        Start(); // the first start copies the data and makes the save
        var starts = Enumerable.Range(0, Rounds).Select(_ => Start()).ToList();
        var visits = Enumerable.Range(0, Rounds).Select(_ => Start(ToTalks)).ToList();
        var menuVisits = Enumerable.Range(0, Rounds).Select(_ => Start(ToMenus)).ToList();
        yield return new Figure("touch on the title to home, processor seconds", Median(0), 2,
            $"{Median(1):0.00} s by the wall clock; {Median(2):0.00} s at 60 frames a second, with its fades");
        foreach (var (index, screen) in MissionWay.Screens.Index())
            yield return new Figure($"click to the {screen} / title to home", Median(3 + index) / Median(2), .25,
                $"{Median(3 + index):0.00} s at 60 frames a second, fades aside");
        foreach (var (index, (quest, goal)) in BattleWay.Quests.Index())
        {
            double seconds = Median(3 + MissionWay.Screens.Length + index);
            yield return new Figure($"start of the {quest} to its first wave / title to home", seconds / Median(2), goal,
                $"{seconds:0.00} s at 60 frames a second, fades aside");
        }
        foreach (var (screen, seconds) in Medians(TalkAndDrawWay.Screens, visits).Concat(Medians(MenuWay.Screens, menuVisits)))
            yield return new Figure($"click to the {screen} / title to home", seconds / Median(2), .25,
                $"{seconds:0.00} s at 60 frames a second, fades aside");

        static IEnumerable<(string, double)> Medians(IEnumerable<string> screens, List<double[]> rounds) =>
            screens.Select((screen, index) => (screen, Stopclock.Median([.. rounds.Select(times => times[3 + index])])));

        double Median(int column) => Stopclock.Median([.. starts.Select(times => times[column])]);

        double[] Start(params string[] way)
        {
            var info = new ProcessStartInfo("dotnet", [typeof(HomeFigures).Assembly.Location, OneStart, .. way]) { RedirectStandardOutput = true };
            info.Environment["GLASSTIDE_HOME"] = Folders.Player;
            using var process = Process.Start(info)!;
            string times = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            return process.ExitCode == 0 ? [.. times.Split(' ').Select(time => double.Parse(time, CultureInfo.InvariantCulture))]
                : throw new InvalidOperationException("A start failed: see above");
        }
    }

    /// <summary>Home fades its own parts out; all other screens use the loader's cover.</summary>
    static bool IsFading() => (SceneLoader.s_inst && SceneLoader.s_inst.IsFadeExec()) || SceneObject.All<MyPageV2>().Exists(home => home.fadeCtrl.IsExec());

    /// <summary>
    /// Writes the processor time of all threads and wall time, loading included, and what a player waits, for whom no frame is shorter
    /// than a 60th.
    /// </summary>
    public static int StartOnce(string? way)
    {
        double waited = 0, waitedWithoutFades = 0;
        var player = new Player(() =>
        {
            double seconds = Stopclock.Milliseconds(() => World.Step(Frame)) / 1000;
            if (seconds < Frame)
                Thread.Sleep(TimeSpan.FromSeconds(Frame - seconds));
            waited += Math.Max(seconds, Frame);
            if (!IsFading())
                waitedWithoutFades += Math.Max(seconds, Frame);
        });
        Background.UsesThreads = true;
        Beginning.PrepareAhead();
        var (running, begun) = (Stopwatch.StartNew(), Clock.RealNow);
        GameServer.Install();
        Beginning.OpenPictures();
        Scenes.Load(0);
        Beginning.PrepareBesideLogos();
        var boot = player.WaitFor(nameof(BootLoader2)).Get<BootLoader2>()!;
        player.StepUntil(() => boot.ph == BootLoader2.Phase.Title);
        player.Wait(.3);
        // What the game prepares beside its logos gets the time that these take for a player.
        SpinWait.SpinUntil(() => running.Elapsed.TotalSeconds >= Clock.RealNow - begun);
        bool isFirst = ShippedData.Due().Count > 0;
        waited = 0;
        var before = Environment.CpuUsage.TotalTime;
        running.Restart();
        player.TapAt(new(568, 120));
        if (isFirst)
        {
            Answer(MsgDlg.IsOpening, "Button1");
            Answer(() => boot.ph == BootLoader2.Phase.TermsAsked, "agree");
        }
        var screen = player.WaitFor(nameof(MyPageV2), 30).Get<MyPageV2>()!;
        player.StepUntil(() => screen.IsIdle);
        double work = (Environment.CpuUsage.TotalTime - before).TotalSeconds;
        Console.Write(FormattableString.Invariant($"{work} {running.Elapsed.TotalSeconds} {waited}"));
        player.Wait(1.5);
        var times = way switch
        {
            ToTalks => TalkAndDrawWay.Walk(player, () => waitedWithoutFades),
            ToMenus => MenuWay.Walk(player, () => waitedWithoutFades),
            _ => MissionWay.Walk(player, () => waitedWithoutFades).Concat(BattleWay.Walk(player, () => waitedWithoutFades)),
        };
        foreach (double seconds in times)
            Console.Write(FormattableString.Invariant($" {seconds}"));
        World.Quit();
        return 0;

        void Answer(Func<bool> isAsked, string button)
        {
            player.StepUntil(isAsked);
            player.Wait(.8);
            player.Tap(button);
        }
    }
}
