namespace GlassTide.Engine;

// What screens are doing: one that waits for ever shows nothing, so the log has to say what for.
public static partial class Log
{
    /// <summary>Real seconds that a screen may wait for anything but the player.</summary>
    const double Patience = 20;

    static readonly List<Waiting> Phases = [];

    sealed record Waiting(Component Screen, object Phase, string What, double Since);

    /// <summary>
    /// Logs that a screen enters a phase. Name what it waits for unless that is the player: after 20 seconds in the same phase a
    /// warning says so.
    /// </summary>
    public static void Phase(Component screen, object phase, string waitsFor = "")
    {
        Debug($"{screen.GetType().Name}: {phase}{(waitsFor.Length > 0 ? $", waits for {waitsFor}" : "")}");
        Phases.RemoveAll(waiting => ReferenceEquals(waiting.Screen, screen));
        if (waitsFor.Length > 0)
            Phases.Add(new Waiting(screen, phase, waitsFor, Clock.RealNow));
    }

    internal static void WatchPhases()
    {
        for (int i = Phases.Count - 1; i >= 0; i--)
        {
            var (screen, phase, what, since) = Phases[i];
            bool isGone = !screen || !screen.Owner.ActiveInScene;
            if (!isGone && Clock.RealNow - since < Patience)
                continue;
            Phases.RemoveAt(i);
            if (!isGone)
                Warn($"{screen} has been in the phase {phase} for {Patience} s: it still waits for {what}");
        }
    }
}
