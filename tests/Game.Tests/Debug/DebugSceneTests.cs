/*
 * Works the tool scenes the way a user does, with keys, taps, drags and the wheel. Open loads a
 * scene, waits for its component and hands it to the test, which sends input and then reads the
 * component's fields or counts objects in the scene. OpenViewer adds the wait for the first model.
 * Effects and cut-ins need time, so many checks come only after a wait or a change of state.
 */
using System.Numerics;
using GlassTide.Gallery;

namespace GlassTide.Tests;

public sealed class DebugSceneTests : HeadlessTest
{
    [Fact]
    public void The_damage_test_plays_once_in_a_frame_on_the_chosen_dummies_and_wraps_around()
    {
        var test = Open<DamageTestCtrl>(DamageTestCtrl.Scene);
        // Enter goes down without a frame of its own, so it meets Space in the same one. Two
        // triggers must still give one effect.
        Input.PushKey(Key.Enter, true);
        Player.Press(Key.Space);
        Assert.Equal((0, 1, 0), (test.m_playIndex, Hits(test.m_posR!), Hits(test.m_posL!)));
        // The background camera keeps its field of view and serves as the measure: the main camera
        // zooms in during the effect and is back after three seconds.
        Assert.True(test.m_mainCam.FieldOfView < test.m_bgCam!.FieldOfView);
        Player.Wait(3);
        Assert.Equal(test.m_bgCam.FieldOfView, test.m_mainCam.FieldOfView);

        Player.Tap("L_all");
        Assert.Equal((0, 3), (Hits(test.m_posR!), Hits(test.m_posL!)));
        Player.Wait(3);
        // Jumps to the last effect, so that Next has to go round to index 0.
        test.m_playIndex = test.m_effect!.m_effects.Length - 1;
        Player.Tap("Next");
        Assert.Equal((0, 1, 1), (test.m_playIndex, Hits(test.m_posR!), Hits(test.m_posL!)));

        // Effects without a Fighter are left out of the count.
        static int Hits(SceneObject side) => side.GetAllBelow<BattleEffect>().Count(effect => effect.Fighter);
    }

    [Theory]
    [InlineData(CutInTest.Scene, 1)]
    [InlineData(SynchroCutInTest.Scene, 2)]
    public void A_cut_in_starts_and_is_cleared_by_a_confirmation_but_not_while_it_loads_or_plays(string scene, int sequences)
    {
        var test = Open<CutInPlayer>(scene);
        // Pressed while the cut-in still loads; it must not start one, so the phase goes on to
        // Ready.
        Player.Press(Key.Enter);
        Player.StepUntil(() => test.ph == CutInPlayer.Ready, 2);
        // The second round shows that a cleared cut-in can be started again.
        for (int round = 0; round < 2; round++)
        {
            Player.Press(Key.Enter);
            // A tap during the play must change nothing; the same tap after the end clears the
            // sequences.
            Player.TapAt(new Vector2(500, 300));
            Assert.Equal(CutInPlayer.Playing, test.ph);
            Player.StepUntil(() => test.ph == CutInPlayer.Finished);
            Assert.Equal(sequences, SceneObject.All<CASequence>().Count);
            Player.TapAt(new Vector2(500, 300));
            Step(2);
            Assert.Empty(SceneObject.All<CASequence>());
        }
    }

    [Fact]
    public void The_touch_test_hears_gestures_and_a_key_switches_one_gauge()
    {
        var test = Open<BtlTouchTest>(BtlTouchTest.Scene);
        var party = test.m_player;
        // The labels count from 1 while the arrays count from 0, so tapping party[2] and then
        // party[0] reads as P3 and P1.
        Player.TapAt(BattlePlayer.PlaceOf(party[2]));
        Player.TapAt(BattlePlayer.PlaceOf(party[0]));
        Player.Wait(0.5);
        Assert.Equal("Attack P3 P1", test.LastResult);
        Player.Drag(BattlePlayer.PlaceOf(party[0]), new Vector2(-80, 20), frames: 3);
        Step(2);
        Assert.Equal("Special P1", test.LastResult);
        Player.TapAt(BattlePlayer.PlaceOf(test.m_enemy[1]));
        Assert.Equal("Target W1E2", test.LastResult);
        Assert.Empty(test.m_battleMain.m_actions);

        // The first pass holds both keys down in one frame, the second lets them go. Only the
        // gauge of Digit2 is emptied, and a second press fills it again.
        foreach (bool isDown in new[] { true, false })
        {
            Input.PushKey(Key.Digit4, isDown);
            Input.PushKey(Key.Digit2, isDown);
            Step();
        }
        Assert.Equal([100, 0, 100, 100, 100], party.Select(cc => cc.m_activeTime));
        Player.Press(Key.Digit2);
        Assert.Equal(100, party[1].m_activeTime);
    }

    [Fact]
    public void The_viewer_steps_round_its_models_and_ignores_a_field_without_a_number()
    {
        var viewer = OpenViewer();
        string first = viewer.ModelFileName.Text;
        // Going back from the first model leads round to another whose name sorts after it; the
        // next step returns to the first.
        Player.Tap("model/previous");
        Player.StepUntil(() => !viewer.isLoaded);
        Assert.True(string.CompareOrdinal(viewer.ModelFileName.Text, first) > 0);
        Player.Tap("model/next");
        Player.StepUntil(() => !viewer.isLoaded);
        // Single also proves that the model shown before is gone.
        var model = Assert.Single(SceneObject.All<CharMotionCtrl_c>());
        Assert.Equal(first, model.Owner.Name);

        Player.Tap("male");
        Assert.Same(viewer.MaleCtrl, model.animator!.Controller);
        viewer.inputMotion.Text = "1004";
        Player.Tap("play_pose");
        // "joy" is no number, so the step leaves the text and the pose 1004 as they are. The face
        // field still moves on.
        viewer.inputMotion.Text = "joy";
        Player.Tap("pose/next");
        Player.Tap("face/next");
        Player.Wait(1);
        Assert.Equal((1004, "joy", "1002"), (model.poseNo, viewer.inputMotion.Text, viewer.inputFace.Text));
    }

    [Fact]
    public void The_viewer_pauses_and_single_steps_a_cut_in_and_comes_back_after_it()
    {
        var viewer = OpenViewer();
        Player.Tap("play_cut_in");
        Player.Tap("Pause");
        double paused = Clock.Now;
        // Player.Wait runs on while Clock.Now stands still, so it can be used during the pause.
        Player.Wait(0.5);
        Assert.Equal(paused, Clock.Now);
        Player.Tap("frame");
        Player.Wait(0.5);
        // Half a second was waited, but the clock moved by no more than 0.04 seconds: the button
        // lets through a single step.
        Assert.InRange(Clock.Now - paused, 0.01, 0.04);
        Player.Tap("Pause");
        Player.StepUntil(() => viewer.canvas.Active);
        Assert.Equal((1, false), (Clock.Scale, viewer.cutin.Active));
    }

    [Fact]
    public void The_loader_brings_its_model_and_camera_into_the_background_scene_and_leaves_with_it()
    {
        var loader = Open<CharAssetBundleLoader>(CharAssetBundleLoader.Scene);
        Player.StepUntil(() => loader.m_assetBundleGO);
        Assert.Equal(loader.m_assetBundleBGName, Scenes.Active.Name);
        var orbit = Assert.Single(SceneObject.All<MouseOrbitWheel>());
        // Far more than the camera can use, so it stops at its nearest distance of 0.8.
        Input.PushWheel(100);
        Step();
        Assert.Equal(0.8f, Vector3.Distance(orbit.Owner.Position, orbit.target!.Position), 1e-4f);
        Scenes.Load(BattlePlayer.ReturnScene);
        Step(2);
        // A component converts to false once it is destroyed, which the change of scene must have
        // done.
        Assert.False(loader);
    }

    [Fact]
    public void A_key_of_the_pose_test_changes_the_pose()
    {
        var test = Open<TalkAnimMotion>(TalkAnimMotion.Scene);
        Player.Press(Key.D);
        Player.StepUntil(() => test.Get<Animator>()!.Current.Tag == "1004", 2);
    }

    /// <summary>
    /// Clamping 370 directly would give 80; taking off the full turn first gives 10. An angle of
    /// 100 is within one turn and is only clamped.
    /// </summary>
    [Theory]
    [InlineData(370, 10)]
    [InlineData(-370, -10)]
    [InlineData(100, 80)]
    public void An_orbit_angle_is_unwound_before_it_is_clamped(float angle, float expected) => Assert.Equal(expected, OrbitCamera.ClampAngle(angle, -80, 80));

    /// <summary>
    /// T may be a base class: both cut-in scenes are found as CutInPlayer. The three extra frames
    /// let the new component begin its work before a test uses it.
    /// </summary>
    T Open<T>(string scene) where T : Component
    {
        Rooms.Open(scene);
        Player.StepUntil(() => SceneObject.All<T>().Count > 0, 10, $"the tool of {scene}");
        var tool = SceneObject.All<T>()[0];
        Step(3);
        return tool;
    }

    CharAssetBundleLoaderPro OpenViewer()
    {
        var viewer = Open<CharAssetBundleLoaderPro>(CharAssetBundleLoaderPro.Scene);
        // Despite its name, isLoaded is true while a model is still on its way, so the wait is for
        // false.
        Player.StepUntil(() => !viewer.isLoaded);
        return viewer;
    }
}
