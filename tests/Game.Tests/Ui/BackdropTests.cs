/*
 * Checks that a backdrop loads the layers of its Place as a child object, changes them over when
 * Place changes, and moves them over time.
 */
namespace GlassTide.Tests;

public class BackdropTests : HeadlessTest
{
    [Fact]
    public void Another_place_takes_over_and_near_layers_drift_more_than_far_ones()
    {
        var owner = new SceneObject("place");
        var backdrop = owner.Add<Backdrop>(added => added.Place = "bg_area_pier_dusk");
        Player.StepUntil(() => owner.Children.Count == 1);
        backdrop.Place = "bg_area_hall_night";
        Player.StepUntil(() => owner.Children.Any(child => child.Name == "bg_area_hall_night"));
        // Old and new stand side by side during the change; the old one goes when the new one has
        // taken over.
        Assert.Equal(2, owner.Children.Count);
        Player.StepUntil(() => owner.Children.Count == 1);

        var layers = owner.Children[0].Children;
        float far = layers[0].LocalPosition.X, near = layers[^1].LocalPosition.X;
        Player.Wait(2);
        // The first layer is the farthest and must not move at all in two seconds, while the last
        // has to move by more than one unit.
        Assert.Equal(far, layers[0].LocalPosition.X);
        Assert.True(MathF.Abs(near - layers[^1].LocalPosition.X) > 1);

        backdrop.Place = "";
        Player.StepUntil(() => owner.Children.Count == 0);
    }
}
