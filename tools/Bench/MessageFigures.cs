/*
 * Compares the cost of Listener.Receive, which finds a method by its name, with a dictionary of
 * delegates that call the same three methods. Stopclock.Pair gets both loops, and Measure reports
 * the ratio of their times. The methods do one integer operation each, so finding and calling them
 * makes up most of the work.
 */
namespace GlassTide.Bench;

/// <summary>A message by name, against looking up a delegate in a map and calling it.</summary>
sealed class MessageFigures : IFigures
{
    const int Calls = 100_000;

    public IEnumerable<Figure> Measure()
    {
        var listener = new SceneObject("Listener").Add<Listener>();
        var map = new Dictionary<string, Action<Listener, int>>
        {
            ["Hit"] = static (listener, strength) => listener.Hit(strength),
            ["Heal"] = static (listener, strength) => listener.Heal(strength),
            ["OnTapCard"] = static (listener, card) => listener.OnTapCard(card),
        };
        string[] names = [.. map.Keys];
        // Boxed once, outside both loops, so no call pays for boxing; the reference loop still
        // unboxes it each time.
        object argument = 1;
        var (ours, reference) = Stopclock.Pair(300,
            () => Stopclock.ProcessorMilliseconds(() =>
            {
                for (int i = 0; i < Calls; i++)
                    listener.Receive(names[i % 3], argument);
            }),
            () => Stopclock.ProcessorMilliseconds(() =>
            {
                for (int i = 0; i < Calls; i++)
                    map[names[i % 3]](listener, (int)argument);
            }));
        // Milliseconds for 100,000 calls become nanoseconds for one: 2 ms * 1e6 / 100,000 = 20 ns.
        yield return new Figure("message by name against a map of delegates", ours / reference, 2,
            $"{ours * 1e6 / Calls:0} and {reference * 1e6 / Calls:0} ns");
    }
}

sealed class Listener : Component
{
    public int Strength { get; private set; }

    [Message] public void Hit(int strength) => Strength += strength;
    [Message] public void Heal(int strength) => Strength -= strength;
    [Message] public void OnTapCard(int card) => Strength ^= card;
}
