/*
 * Draws eight numbers at a time to show that seeding from the system changes the random sequence,
 * while World.Reset brings back the one a test begins with.
 */
namespace GlassTide.Tests;

public class ChanceTests : HeadlessTest
{
    [Fact]
    public void A_player_s_luck_is_new_with_every_start_and_a_test_s_never()
    {
        string known = Draw();
        Chance.SeedFromSystem();
        string first = Draw();
        Chance.SeedFromSystem();
        Assert.Equal(3, new[] { known, first, Draw() }.Distinct().Count());
        World.Reset();
        Assert.Equal(known, Draw());
    }

    static string Draw() => string.Join(" ", Enumerable.Range(0, 8).Select(_ => Chance.Range(0, 1000)));
}
