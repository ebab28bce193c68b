namespace GlassTide.Tests;

/// <summary>A monkey rages from the first frame of the program on. MONKEYS=1-500 tries more seeds.</summary>
public class MonkeyTests : MonkeyTest
{
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("MONKEYS")?.Split('-') is [var first, var last]
        ? [.. Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1)]
        : [1, 2, 3];

    [Theory, MemberData(nameof(Seeds))]
    public void After_any_rage_the_way_home_is_open(int seed)
    {
        Release(seed);
        try
        {
            for (int rage = 0; rage < 3; rage++)
            {
                if (rage == 0 || World.HasQuit || Dice.Next(6) == 0)
                    LaunchOnASlowMachine();
                Rage(Dice.Next(2, 25));
                GoHome();
            }
        }
        catch (Exception fault)
        {
            throw new PlayFault($"Repeat with: MONKEYS={seed}-{seed} ./test --filter After_any_rage\n{Describe(fault)}");
        }
    }
}
