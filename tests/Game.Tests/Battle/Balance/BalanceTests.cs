using System.Globalization;
using Xunit.Abstractions;

namespace GlassTide.Tests;

/// <summary>
/// Plays the shipped stages in the real battle, as different players with different cards. The numbers behind them are in
/// content/tables (quests, characters, curves) and content/replies/events.xml. To tune a stage, print its line of the table:
/// STAGES="q2_4 r1" TRIES=10 ./test --filter Table_of_stages --logger "console;verbosity=detailed"
/// </summary>
public sealed class BalanceTests(ITestOutputHelper output)
{
    const double ShortestQuest = 60, ShortestFirstQuest = 40, LongestQuest = 180;

    /// <summary>A stage that asks for more is played so often, and the majority counts: one lucky fight proves nothing.</summary>
    const int Tries = 3;

    [Theory]
    [InlineData("q1_1", ShortestFirstQuest), InlineData("q1_2"), InlineData("q1_3"), InlineData("q1_4"), InlineData("q1_5")]
    [InlineData("e1_1"), InlineData("e1_2"), InlineData("e1_3")]
    public void A_new_player_who_only_clicks_wins_the_first_stories_with_ease(string stage, double shortest = ShortestQuest)
    {
        var result = Play(stage, Deck.First, Style.Clicks);
        Assert.True(result is { IsWon: true, HpLeft: > .4 }, $"{result}");
        Assert.InRange(result.Seconds, shortest, LongestQuest);
    }

    [Theory]
    [InlineData("q2_1"), InlineData("q2_2"), InlineData("q2_3"), InlineData("q2_4"), InlineData("q2_5"), InlineData("e2_3")]
    public void Raised_cards_and_chains_win_the_later_stories(string stage)
    {
        var wins = Results(stage, Deck.Raised, Style.Chains).Where(result => result.IsWon).Take(Tries / 2 + 1).ToList();
        Assert.True(wins.Count > Tries / 2, $"Only {wins.Count} of {Tries} tries were won");
        Assert.InRange(wins.Average(result => result.Seconds), ShortestQuest, LongestQuest);
    }

    /// <summary>
    /// Measured by the HP that the chapter's typical player loses when he only clicks. Chance moves the average of some tries by a few
    /// percent, so a quest may be that much easier than the one before.
    /// </summary>
    [Theory]
    [InlineData("q1", Deck.First), InlineData("q2", Deck.Raised)]
    public void Each_quest_of_a_chapter_asks_a_little_more_than_the_one_before(string chapter, Deck deck)
    {
        const double Luck = .05, Wall = .4;
        var quests = Enumerable.Range(1, 5).Select(number => Results($"{chapter}_{number}", deck, Style.Clicks).ToList()).ToList();
        var lost = quests.ConvertAll(tries => 1 - tries.Average(result => result.HpLeft));
        string curve = string.Join(", ", lost.Select(share => $"{share:0%}"));
        output.WriteLine(curve);
        Assert.True(lost.Zip(lost.Skip(1), (before, after) => after - before).All(step => step is > -Luck and < Wall), $"HP lost: {curve}");
        Assert.True(quests.TrueForAll(tries => tries.TrueForAll(result => result.Ambushes == 0)), "Enemies begin with a ready special");
    }

    [Theory]
    [InlineData("q2_5", Deck.First, Style.Chains), InlineData("q2_5", Deck.Raised, Style.Clicks)]
    [InlineData("e2_3", Deck.First, Style.Clicks), InlineData("d1_30", Deck.Raised, Style.Clicks)]
    [InlineData("duel/203", Deck.First, Style.Chains), InlineData("duel/213", Deck.Raised, Style.Chains), InlineData("duel/224", Deck.Best, Style.Chains)]
    public void The_last_stages_and_the_stronger_rivals_ask_for_more(string stage, Deck deck, Style style) =>
        Assert.Equal(Tries / 2 + 1, Results(stage, deck, style).Where(result => !result.IsWon).Take(Tries / 2 + 1).Count());

    [Theory]
    [InlineData("t1"), InlineData("t2"), InlineData("t3"), InlineData("t4"), InlineData("t5"), InlineData("t7")]
    [InlineData("a1_1"), InlineData("d1_1"), InlineData("e2_1"), InlineData("e3_1"), InlineData("l1_1"), InlineData("tr_toma")]
    public void Every_event_begins_within_reach_of_a_new_player(string stage) => Assert.True(Play(stage, Deck.First, Style.Clicks).IsWon);

    [Theory]
    [InlineData("duel/201", Deck.First, Style.Clicks, 3 * Tries), InlineData("duel/202", Deck.First, Style.Chains)]
    [InlineData("duel/207", Deck.Raised, Style.Chains), InlineData("duel/218", Deck.Best, Style.Chains), InlineData("duel/224", Deck.Full, Style.Chains)]
    public void Every_player_finds_a_rival_to_beat(string rival, Deck deck, Style style, int tries = Tries) =>
        Assert.Equal(tries / 2 + 1, Results(rival, deck, style, tries).Where(result => result.IsWon).Take(tries / 2 + 1).Count());

    /// <summary>Whatever helpers, traits and cards they bring: the list calls those with the higher deck level stronger.</summary>
    [Fact]
    public void The_rivals_get_stronger_from_one_part_of_their_list_to_the_next()
    {
        int[] rivals = [204, 208, 212, 216, 220];
        var left = rivals.Select(rival => Results($"duel/{rival}", Deck.Best, Style.Clicks).Average(result => result.HpLeft)).ToList();
        Assert.True(left.Zip(left.Skip(1)).All(pair => pair.First > pair.Second), $"HP left: {string.Join(", ", left.Select(share => $"{share:0%}"))}");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_new_player_beats_the_weakest_rival_by_hand_and_on_auto(bool isAuto)
    {
        for (int seed = 0; seed < Tries; seed++)
        {
            using var trial = new Trial("duel/201", Deck.First, Style.Chains, seed) { IsAuto = isAuto };
            var result = trial.Play();
            Assert.True(result is { IsWon: true, HpLeft: > 0 }, $"Try {seed}: {result}");
        }
    }

    /// <summary>Golden hearts catch the first blow of a chain: it heals them or comes back.</summary>
    [Fact]
    public void A_light_tap_first_is_the_answer_to_golden_hearts()
    {
        double chains = HpLeft(Style.Chains), taps = HpLeft(Style.Taps);
        Assert.True(taps > chains + .2, $"With a tap first {taps:0%} of the HP are left, without {chains:0%}");

        static double HpLeft(Style style) => Results("d1_28", Deck.First, style).Average(result => result.HpLeft);
    }

    [Fact]
    public void The_best_cards_reach_the_bottom_of_the_dungeon() => Assert.Contains(Results("d1_30", Deck.Best, Style.Chains), result => result.IsWon);

    [Theory]
    [InlineData("r1"), InlineData("r2"), InlineData("t6")]
    public void A_raid_takes_several_battles_and_fewer_with_chains_and_better_cards(string stage)
    {
        var clicks = Play(stage, Deck.First, Style.Clicks);
        double first = clicks.RaidShare, raised = Play(stage, Deck.Raised, Style.Chains).RaidShare;
        Assert.True(first > 0 && raised > 2 * first && raised is > .05 and < .8, $"One battle takes {first:0%} and {raised:0%}");
        Assert.InRange(clicks.Seconds, ShortestQuest, LongestQuest);
    }

    /// <summary>The designer's tool. It fails only when a battle hangs or complains.</summary>
    [StagesFact]
    public void Table_of_stages()
    {
        int tries = int.Parse(Environment.GetEnvironmentVariable("TRIES") ?? "1", CultureInfo.InvariantCulture);
        foreach (string stage in StagesFactAttribute.Stages)
            foreach (var deck in Enum.GetValues<Deck>())
                foreach (var style in Enum.GetValues<Style>())
                {
                    var results = Results(stage, deck, style, tries).ToList();
                    output.WriteLine($"{stage,-8} {deck,-6} {style,-6} won {results.Count(one => one.IsWon)} of {tries}"
                        + $" in {results.Average(one => one.Seconds),3:0} s, HP left {results.Average(one => one.HpLeft),4:0%},"
                        + $" raid gauge {results.Average(one => one.RaidShare),4:0%}");
                }
    }

    /// <summary>Each is played only when it is asked for.</summary>
    static IEnumerable<TrialResult> Results(string stage, Deck deck, Style style, int tries = Tries) =>
        Enumerable.Range(0, tries).Select(seed => Play(stage, deck, style, seed));

    static TrialResult Play(string stage, Deck deck, Style style, int seed = 0)
    {
        using var trial = new Trial(stage, deck, style, seed);
        return trial.Play();
    }

    /// <summary>Nobody reads the table of a run that has asked for none.</summary>
    sealed class StagesFactAttribute : FactAttribute
    {
        public static readonly string[] Stages =
            (Environment.GetEnvironmentVariable("STAGES") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

        public StagesFactAttribute()
        {
            if (Stages.Length == 0)
                Skip = "STAGES names no stage";
        }
    }
}
