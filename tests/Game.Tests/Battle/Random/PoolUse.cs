namespace GlassTide.Tests;

/// <summary>What the battles of a run have drawn, round by round. The battle that completes a round checks that nothing was left out.</summary>
public sealed class PoolUse
{
    readonly Dictionary<(int Round, string Pool), HashSet<int>> unused = [];
    readonly HashSet<int> seeds = [];

    public void Add(int seed, string pool, int poolSize, int index)
    {
        seeds.Add(seed);
        var key = (RoundOf(seed), pool);
        unused.TryAdd(key, [.. Enumerable.Range(0, poolSize)]);
        unused[key].Remove(index);
    }

    public bool IsRoundPlayed(int seed) => seeds.Count(other => RoundOf(other) == RoundOf(seed)) == RandomQuest.Round;

    /// <summary>A line for each pool that is not used up, with the indexes that nobody drew.</summary>
    public IEnumerable<string> UnusedInRoundOf(int seed)
    {
        foreach (string pool in RandomQuest.Pools)
        {
            if (!unused.TryGetValue((RoundOf(seed), pool), out var left))
                yield return $"{pool}: all";
            else if (left.Count > 0)
                yield return $"{pool}: {string.Join(' ', left)}";
        }
    }

    static int RoundOf(int seed) => seed / RandomQuest.Round;
}
