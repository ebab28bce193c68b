namespace GlassTide.Tests;

/// <summary>
/// A <see cref="Monkey"/>'s memory: how often it has tried each thing, and what it could choose from afterwards. It prefers what is new,
/// and otherwise what is the fewest steps away from something new.
/// </summary>
public sealed class Curiosity(Random dice)
{
    /// <summary>What is left of a thing's appeal one step further away.</summary>
    const double Discount = .85;

    /// <summary>After this many tries among things of a kind, such as the cells of a list, the others are half as new.</summary>
    const double AlikeTries = 2;

    const double Whim = .1;

    readonly Dictionary<string, Option> options = [];
    readonly Dictionary<string, Kind> kinds = [];
    Option? last;

    public int Seen => options.Count;

    public int Tried => options.Values.Count(option => option.Tries > 0);

    /// <summary>Returns the index of the option to try now, and counts it as tried.</summary>
    public int Choose(IEnumerable<(string Name, string Kind)> choices)
    {
        Option[] offered = [.. choices.Select(choice => Find(choice.Name, choice.Kind))];
        last?.Next = offered;
        foreach (var option in options.Values.Reverse())
            option.Rate();
        int best = Enumerable.Range(0, offered.Length).MaxBy(i => offered[i].Appeal * (1 + Whim * dice.NextDouble()));
        last = offered[best];
        last.Tries++;
        last.Kind.Tries++;
        return best;
    }

    /// <summary>What comes next is not a consequence of the last choice.</summary>
    public void LoseTrack() => last = null;

    Option Find(string name, string kind)
    {
        if (options.TryGetValue(name, out var known))
            return known;
        kinds.TryAdd(kind, new());
        return options[name] = new(kinds[kind]);
    }

    sealed class Kind
    {
        public int Tries;
    }

    sealed class Option(Kind kind)
    {
        public readonly Kind Kind = kind;
        public int Tries;
        public Option[] Next = [];
        public double Appeal;

        public void Rate()
        {
            Appeal = 1.0 / (1 + Tries * Tries * 8) / (1 + Kind.Tries / AlikeTries);
            foreach (var next in Next)
                if (next != this)
                    Appeal = Math.Max(Appeal, next.Appeal * Discount);
        }
    }
}
