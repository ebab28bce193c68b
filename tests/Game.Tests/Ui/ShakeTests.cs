/*
 * Checks how far a shake carries its object and that it comes back to its place of rest. The
 * constructor puts a CameraShake2 on an object at Rest, Away measures the present distance from
 * there, and Reaches steps frame by frame until the shake ends and returns the distances it met.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class ShakeTests : HeadlessTest
{
    static readonly Vector3 Rest = new(1, 2, 3);

    readonly CameraShake2 shake;

    public ShakeTests() => shake = new SceneObject("camera") { LocalPosition = Rest }.Add<CameraShake2>();

    float Away => Vector3.Distance(shake.Owner.LocalPosition, Rest);

    /// <summary>
    /// Each turn reaches 0.8 of the one before, as in .1 and .08. A count of 0 still gives one
    /// turn, and half the clock scale halves the reach.
    /// </summary>
    [Theory]
    [InlineData(2, 1, new[] { .1, .08 })]
    [InlineData(0, 1, new[] { .1 })]
    [InlineData(2, .5f, new[] { .05, .04 })]
    public void Every_turn_is_smaller_and_the_last_one_ends_where_it_all_began(int count, float timeScale, double[] reaches)
    {
        (Clock.Scale, shake.m_shakeCount, shake.m_shakeScale) = (timeScale, count, 7);
        shake.DoShake();
        Assert.Equal(reaches, Reaches(shake));
        Assert.Equal(Rest, shake.Owner.LocalPosition);
    }

    [Fact]
    public void A_widget_shakes_three_times()
    {
        var widget = shake.Owner.Add<GUIShake>();
        widget.DoShake();
        Assert.Equal([10, 8, 6.4], Reaches(widget));
    }

    [Fact]
    public void An_endless_one_that_began_during_another_still_knows_the_place_of_rest()
    {
        shake.DoShake();
        Step(3);
        shake.DoShake(-1, .5f, 50);
        Player.Wait(5);
        // The second shake starts while the object is displaced. Had it taken that place for its
        // rest, the distance from Rest would not be .5 here, nor 0 after the stop.
        Assert.Equal(.5f, Away, 3);
        shake.StopShake();
        Assert.Equal((0, false), (Away, shake.IsShaking()));
    }

    [Fact]
    public void Nothing_is_thrown_to_a_place_where_it_never_was()
    {
        shake.StopShake();
        Assert.Equal(0, Away);
        shake.DoShake();
        Step(3);
        // Changing the target in the middle of a shake must return the old object to Rest and the
        // new one to its own origin, not to the place of the other.
        shake.m_target = new SceneObject("other");
        shake.DoShake();
        Player.Wait(1);
        Assert.Equal((0, Vector3.Zero), (Away, shake.m_target.LocalPosition));
    }

    List<double> Reaches(Shake running)
    {
        var reaches = new List<double>();
        for (Step(); running.IsShaking(); Step())
            reaches.Add(Math.Round(Away, 3));
        // Successive frames at the same distance count once, so the list holds one number for each
        // turn.
        return [.. reaches.Distinct()];
    }
}
