/*
 * With Scale at 0.5, a three-second hitch gives a Delta of 0.05, yet RealDelta and UtcNow take it
 * whole.
 */
namespace GlassTide.Tests;

public class ClockTests
{
    [Fact]
    public void A_hitch_is_cut_but_the_date_moves_on_whole()
    {
        Clock.Reset();
        var before = Clock.UtcNow;
        Clock.Scale = 0.5f;
        Clock.Advance(3);
        Assert.Equal(0.05f, Clock.Delta, 5);
        Assert.Equal(3, Clock.RealDelta);
        Assert.Equal(3, (Clock.UtcNow - before).TotalSeconds);
    }
}
