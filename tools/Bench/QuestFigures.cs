using GlassTide.Gallery;
using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>A whole quest without a window, from the hand-off to the return, at 60 frames a second: what every test of a battle pays.</summary>
sealed class QuestFigures : IFigures
{
    const string Stage = "q1_5";

    /// <summary>The first rounds run code that the JIT compiler has not optimised yet.</summary>
    const int WarmUpRounds = 4, Rounds = 5;

    public IEnumerable<Figure> Measure()
    {
        var battle = new BattlePlayer(new Player());
        var shares = new List<double>();
        double seconds = 0;
        for (int round = 0; round < WarmUpRounds + Rounds; round++)
        {
            double start = Clock.RealNow;
            double milliseconds = Stopclock.ProcessorMilliseconds(() =>
            {
                battle.HandOver(Stage, BattlePlayer.WithoutTalks);
                battle.PlayToTheEnd();
            });
            seconds = Clock.RealNow - start;
            shares.Add(milliseconds / 1000 / seconds);
        }
        double share = Stopclock.Median([.. shares.Skip(WarmUpRounds)]);
        yield return new Figure("a quest without a window, percent of its real time", share * 100, 1,
            FormattableString.Invariant($"{seconds:0} s of play, {1 / share:0} times faster; the first of a process {1 / shares[0]:0} times"));
    }
}
