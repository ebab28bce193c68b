/*
 * Checks components that turn the head or restart clips on a loaded "nagi" standing before a
 * camera. The constructor borrows and stages her for each test. The tests of looking first measure
 * how the head is turned by itself, then compare later readings with that value, because the idle
 * pose need not face exactly ahead. The clip tests step through long waits and read the ClipPlayer
 * of her child "extra".
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The small components that need a real figure.</summary>
public class LookingTests : ModelsTest
{
    readonly SceneObject model;

    public LookingTests() => model = Stage(Load("nagi"));

    /// <summary>Degrees to the side.</summary>
    float HeadTurn
    {
        get
        {
            // Two frames let a changed target or switch reach the bones before the angle is read.
            // It is positive towards +X.
            Step(2);
            var ahead = Vector3.Transform(Vector3.UnitZ, model.Get<Figure>()!.Node("head")!.Rotation);
            return float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Z));
        }
    }

    [Fact]
    public void A_model_looks_at_the_camera_that_sees_it_as_far_as_its_clamp_lets_it()
    {
        float straight = HeadTurn;
        var camera = model.Parent!;
        model.SetParent(null);
        camera.Position = new Vector3(50, 1.4f, 50);
        var look = model.Add<IKLookAt>();
        // The camera at 50,50 lies 45 degrees to the side, and the head takes .7 of that, 31.5
        // degrees.
        Assert.Equal(straight + 45 * .7, HeadTurn, 3.0);
        // A clamp of .9 leaves a tenth of 180 degrees, so the look stops at 18 and the head turns
        // by 12.6.
        look.clampWeight = .9f;
        Assert.Equal(straight + 18 * .7, HeadTurn, 3.0);
        look.Enabled = false;
        Assert.Equal(straight, HeadTurn, 1.0);
    }

    [Fact]
    public void A_look_that_is_switched_off_leaves_its_target_straight_ahead()
    {
        float straight = HeadTurn;
        var look = model.Add<LookTargetIK>(made => made.Target = new SceneObject("Target") { Position = new Vector3(-50, 1.4f, 50) });
        Assert.Equal(straight - 45 * .65, HeadTurn, 3.0);
        look.IKActive = false;
        Assert.Equal(straight, HeadTurn, 1.0);
        // Switching on again does not turn the head back, because switching off has moved the
        // target itself to the front.
        look.IKActive = true;
        Assert.Equal(straight, HeadTurn, 3.0);
    }

    [Fact]
    public void The_idle_clip_comes_back_once_a_minute_and_for_a_cut_in()
    {
        var clips = model.Child("extra")!.Get<ClipPlayer>()!;
        model.Add<InitAnimKicker>(kicker => (kicker.anime, kicker.anime_str) = (clips, "glance"));
        for (int minute = 0; minute < 2; minute++)
        {
            // 590 steps of .1 make 59 seconds without the clip; it must then start within 1.5
            // seconds. The second round shows that the wait begins anew.
            Step(590, .1);
            Assert.False(clips.IsPlaying);
            Player.StepUntil(() => clips.Current == "glance", 1.5);
        }
        clips.Clear();
        model.Send("InitAnimKicker_EndExec");
        Assert.Equal(Culling.WhenSeen, clips.Culling);
        model.Send("InitAnimKicker_StartExec");
        Assert.Equal(("glance", Culling.Always), (clips.Current, clips.Culling));
    }

    [Fact]
    public void Clips_that_are_led_back_by_hand_go_on_unseen()
    {
        var extra = model.Child("extra")!;
        extra.Add<InitAnimFromAnimator>().InitAnime("glance");
        Assert.True(extra.Get<ClipPlayer>() is { Current: "glance", Culling: Culling.Always });
    }
}
