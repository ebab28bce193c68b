using System.Globalization;

namespace GlassTide.Tests;

/// <summary>
/// Whole battles with random decks and random play. The default is one round, in which every pool is used up once; for more:
/// BATTLES=2000 FIRST_BATTLE=0 ./test --filter RandomBattleTests
/// </summary>
public sealed class RandomBattleTests(PoolUse pools, Xunit.Abstractions.ITestOutputHelper output) : IClassFixture<PoolUse>
{
    public static TheoryData<int> Seeds => [.. Enumerable.Range(Setting("FIRST_BATTLE", 0), Setting("BATTLES", RandomQuest.Round))];

    [Theory, MemberData(nameof(Seeds))]
    public void It_never_breaks(int seed)
    {
        Play(seed);
        if (pools.IsRoundPlayed(seed))
            Assert.Empty(pools.UnusedInRoundOf(seed));
    }

    [Fact]
    public void The_same_seed_gives_the_same_fight() => Assert.Equal(Play(0), Play(0));

    List<string> Play(int seed)
    {
        try
        {
            using var battle = new RandomBattle(seed, pools);
            var history = battle.Play();
            output.WriteLine(battle.Summary);
            return history;
        }
        catch (Exception fault)
        {
            throw new PlayFault($"Repeat with: FIRST_BATTLE={seed} BATTLES=1 ./test --filter It_never_breaks\n{fault}");
        }
    }

    static int Setting(string name, int fallback) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out int value) ? value : fallback;
}
