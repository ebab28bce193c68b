namespace GlassTide;

/// <summary>
/// Keeps the calls of a fight few, so that each is worth hearing and none hides a blow. A fight has breath for three calls in a
/// row and regains one every four seconds: what matters less waits until there is more of it.
/// </summary>
public static class BattleCalls
{
    const double MostBreath = 3, SecondsForBreath = 4;

    /// <summary>Seconds in which nothing is said again, and in which nobody answers himself: a deck may hold one person twice.</summary>
    const double SameLinePause = 20, SamePersonPause = 2;

    /// <summary>The breath that must be there. Kinds that are not listed need one, as they cost. The last blows use it up, so a victory needs none.</summary>
    static readonly Dictionary<string, double> Needs = new() { ["Ready"] = 3, ["Damage"] = 3, ["Critical"] = 2, ["Pinch"] = 2, ["Victory"] = 0 };

    /// <summary>When each line was last heard, and each person. It lasts from fight to fight: some lines have one turn in each.</summary>
    static readonly Dictionary<string, double> heard = [];

    static double breath = MostBreath, breathTime;

    static BattleCalls()
    {
        World.ResetsStaticsOf(typeof(BattleCalls));
        World.Resetting += heard.Clear;
    }

    /// <summary>A fight runs. Nobody else has to save breath: after two cards that were tuned, thanks are heard twice.</summary>
    public static bool IsFight { get; set; }

    /// <summary>Which of a person's lines is to be heard now; null for silence.</summary>
    /// <param name="lines">The bank ids of the lines of that kind.</param>
    /// <param name="wish">The line to take if it is still fresh; -1 for any.</param>
    public static int? Choose(string person, string kind, IReadOnlyList<string?> lines, int wish = -1)
    {
        Breathe();
        if (breath < Needs.GetValueOrDefault(kind, 1) || !IsFresh(person, SamePersonPause))
            return null;
        int[] fresh = [.. Enumerable.Range(0, lines.Count).Where(i => lines[i] != null && IsFresh(lines[i]!, SameLinePause))];
        if (fresh.Length == 0)
            return null;
        int chosen = wish >= 0 ? fresh.MinBy(i => Math.Abs(i - wish)) : fresh.MinBy(i => heard.GetValueOrDefault(lines[i]!));
        Speak(lines[chosen]!);
        heard[person] = Clock.RealNow;
        return chosen;
    }

    /// <summary>Whether the line of a special is to be heard. It needs no breath, but those after it wait.</summary>
    public static bool Announce(string line)
    {
        Breathe();
        bool isFresh = IsFresh(line, SameLinePause);
        if (isFresh)
            Speak(line);
        return isFresh;
    }

    static void Breathe()
    {
        breath = Math.Min(MostBreath, breath + (Clock.RealNow - breathTime) / SecondsForBreath);
        breathTime = Clock.RealNow;
    }

    static void Speak(string line)
    {
        breath--;
        heard[line] = Clock.RealNow;
    }

    static bool IsFresh(string what, double pause) => !heard.TryGetValue(what, out double time) || Clock.RealNow - time >= pause;
}
