using System.Globalization;
using GlassTide.Desktop;
using GlassTide.Gallery;
using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>The frames of the fullest fight: five against five with clicks, chains and specials.</summary>
sealed class FightFrameFigures : IFigures
{
    /// <summary>The argument that turns this program into one such fight.</summary>
    public const string OneFight = "--fight-in-a-window";

    /// <summary>Its first wave has five enemies, three of which hit the whole party.</summary>
    const string Stage = "q2_5";

    const int Rounds = 2;
    const double SecondsOfClicks = 6, SecondsAtHome = 40;

    /// <summary>
    /// Processor milliseconds under software GL on the developers' machine, which has eight cores. At 60 frames a second that is three of
    /// them while the camera stands, and five with the specials, which move it.
    /// </summary>
    const double MostStanding = 50, MostOfAll = 88;

    public IEnumerable<Figure> Measure()
    {
        double[] values = WindowVisit.Run(OneFight);
        yield return new Figure("a frame of the fullest fight, drawing aside: ms", values[2], .1, $"{values[0]:0.000} ms at home");
        yield return new Figure("a frame of the fullest fight, processor ms", values[3], MostOfAll, $"of all threads; {values[1]:0.0} ms at home");
        yield return new Figure("the same frame while the camera stands, processor ms", values[8], MostStanding, $"{values[9]:0} such frames");
        yield return new Figure("bytes allocated in a fight's frame in which nothing begins", values[4], 0,
            $"{values[5]:0} such frames; {values[6]:0%} of all frames allocate nothing");
        yield return new Figure("frames of a wave that read or write a file", values[7], 0, "from the first frame of a process's first fight");
    }

    public static int FightOnce()
    {
        using var window = WindowVisit.OpenAtHome();
        Sounds.Use(new SilentDevice()); // only now: the machine's own device comes some frames after the window
        var meter = new Meter(window);
        var player = new Player(() => meter.Frame());
        player.Wait(SecondsAtHome); // until the JIT compiler has optimised the code
        var home = meter = new Meter(window);
        player.Wait(SecondsAtHome);

        meter = new Meter(window);
        var battle = new BattlePlayer(player);
        battle.HandOver(Stage, BattlePlayer.WithoutTalks);
        battle.PlayUntil(BattleCtrl2.ProcPhase.Battle);
        foreach (var unit in BattleCtrl2.s_inst!.Fighters)
            MakeLast(unit);
        Background.UsesThreads = true;
        var first = meter = new Meter(window);
        Fight(player, battle);
        var fight = meter = new Meter(window);
        Fight(player, battle);

        WindowVisit.Report(home.StepTime, home.DrawnTime, fight.StepTime, fight.DrawnTime,
            fight.QuietBytes / Math.Max(1.0, fight.QuietFrames), fight.QuietFrames, (double)fight.FramesWithoutGarbage / fight.SteppedFrames,
            first.FramesOnDisk + fight.FramesOnDisk, fight.StandingTime, fight.StandingFrames);
        return 0;
    }

    /// <summary>Nobody falls, so that the field stays full.</summary>
    static void MakeLast(CharCtrl2 unit)
    {
        unit.SetMaxHP(unit.hpmax * 1000);
        unit.SetHP(unit.hpmax);
    }

    static void Fight(Player player, BattlePlayer battle)
    {
        for (int round = 0; round < Rounds; round++)
        {
            double end = Clock.RealNow + SecondsOfClicks;
            battle.FightUntil(() => Clock.RealNow >= end);
            battle.Chain(5);
            player.Wait(1);
            battle.Special(position: round + 1);
        }
    }

    /// <summary>Opens sounds as an audio device does, so that a machine without one measures that, too.</summary>
    sealed class SilentDevice : IAudioDevice, ISoundVoice
    {
        public static int Started { get; private set; }

        public ISoundVoice Start(Sound sound, float volume, float pan)
        {
            sound.Read();
            Started++;
            return this;
        }

        public void Feed() { }
        public void Pause(bool paused) { }
        public void Set(float volume, float pan) { }
        public void Stop() { }
    }

    /// <summary>
    /// Runs frames and adds up what they cost. Drawing takes so long without a GPU that only some frames are drawn: always some in a row,
    /// since a frame costs less after one that looked alike.
    /// </summary>
    sealed class Meter(GameWindow window)
    {
        const int Cycle = 60, DrawnInARow = 6, FirstCounted = 2;

        /// <summary>Counting is itself a read.</summary>
        static readonly long OwnFileCalls = -FileCalls() + FileCalls();

        double stepTime, drawnTime, standingTime;
        int frames, drawnFrames, lastViews;
        bool wasIdle;

        /// <summary>Those that were not drawn.</summary>
        public int SteppedFrames { get; private set; }

        public int FramesWithoutGarbage { get; private set; }
        public int FramesOnDisk { get; private set; }
        public int QuietFrames { get; private set; }
        public long QuietBytes { get; private set; }

        /// <summary>Mean processor milliseconds of the main thread for the world's step.</summary>
        public double StepTime => stepTime / SteppedFrames;

        /// <summary>Mean processor milliseconds of all threads for a frame with its picture.</summary>
        public double DrawnTime => drawnTime / drawnFrames;

        /// <summary>The same for the frames in which no camera moves: a cut-in has one of its own.</summary>
        public double StandingTime => standingTime / StandingFrames;

        public int StandingFrames { get; private set; }

        public void Frame()
        {
            int inCycle = frames++ % Cycle;
            if (inCycle < DrawnInARow)
            {
                wasIdle = false;
                Draw(isCounted: inCycle >= FirstCounted);
                return;
            }
            SteppedFrames++;
            var before = Beginnings();
            int collections = GC.CollectionCount(0);
            long calls = FileCalls();
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            stepTime += Stopclock.ProcessorMilliseconds(static () => World.Step(1 / 60.0));
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            calls = FileCalls() - calls;
            // The garbage collector asks the kernel's files how much memory is free. Counting allocates, too, and may set it off.
            if (GC.CollectionCount(0) == collections && calls > OwnFileCalls)
                FramesOnDisk++;
            if (bytes == 0)
                FramesWithoutGarbage++;
            if (wasIdle && IsIdle() && Beginnings() == before)
            {
                QuietFrames++;
                QuietBytes += bytes;
            }
            wasIdle = IsIdle();
        }

        void Draw(bool isCounted)
        {
            var start = Environment.CpuUsage.TotalTime;
            window.Frame();
            double time = (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
            int views = Renderer.Cameras.Aggregate(0, static (hash, camera) => HashCode.Combine(hash, camera.View));
            bool isStanding = views == lastViews;
            lastViews = views;
            if (!isCounted)
                return;
            drawnFrames++;
            drawnTime += time;
            if (isStanding)
            {
                StandingFrames++;
                standingTime += time;
            }
        }

        /// <summary>No action is queued, no chain is being built, the page commands nothing, no drop is about to arrive and the pointer is up.</summary>
        static bool IsIdle() => BattleCtrl2.s_inst && BattleCtrl2.s_inst.m_battleMain.m_actions.Count == 0 && !BattleCtrl2.IsPause()
            && ADVCore.ph == ADVCore.Phase.Idle && BattleUI2.s_inst!.GetDropItemDispCount() == 0 && !Input.Touches.Any(touch => touch.IsDown || touch.Ended);

        /// <summary>Changes when an effect, a sound or a fighter's turn begins, and when a gauge comes back into the picture.</summary>
        static (long, int, int) Beginnings() =>
            (Destroyable.MadeCount, SilentDevice.Started, BattleCtrl2.s_inst ? BattleCtrl2.s_inst.Fighters.Aggregate(0, AddStateOf) : 0);

        /// <summary>Two bits for each: several turns may begin and end in one frame. A turn begins with the full gauge, though enemies wait a little.</summary>
        static int AddStateOf(int bits, CharCtrl2 unit) =>
            bits << 2 | (unit.m_activeTime >= unit.m_activeTimeFull ? 1 : 0) | (unit.m_ui is { m_visible: true } ? 2 : 0);

        /// <summary>The read and write calls of this thread so far, as Linux counts them; 0 on other systems.</summary>
        static long FileCalls() => !OperatingSystem.IsLinux() ? 0 : File.ReadAllLines("/proc/thread-self/io")
            .Where(line => line.StartsWith("sysc", StringComparison.Ordinal))
            .Sum(line => long.Parse(line.Split(' ')[1], CultureInfo.InvariantCulture));
    }
}
