/*
 * Checks the colours of the lap timer and how a battle treats its debug switches.
 */
namespace GlassTide.Tests;

public sealed class DebugToolTests : HeadlessTest
{
    [Theory]
    [InlineData(29, "#ff100100ff")]
    [InlineData(3000, "#ff9c9cff")]
    [InlineData(9000, "#ff0000ff")]
    public void A_longer_lap_is_redder(long milliseconds, string colour) => Assert.Equal(colour, Timing.Stopwatch.getTimeColor(milliseconds));

    [Fact]
    public void Cheats_are_forced_off_and_toggles_outlive_the_scene()
    {
        var first = new SceneObject("first").Add<Battle>(battle => battle.m_playerWin = true);
        Step();
        Assert.False(first.m_playerWin);
        // The first battle is destroyed before the second exists, so the switch must be kept
        // outside the component.
        first.HpDebugOn(true);
        first.Owner.DestroyNow();
        Assert.True(new SceneObject("second").Add<Battle>().m_hpDispOn);
    }
}
