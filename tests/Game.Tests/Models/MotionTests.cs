/*
 * Checks how borrowed models move and react: poses, blinking, mouth and mood, tints, touch, and
 * the controller of small figures in battle. The tests send messages by name or call the
 * component, step frames, and read the tag of the animator's current state. Where no tag tells the
 * face apart, Corners serves as its fingerprint, since bones do not move the vertices it reads.
 * Poses and faces blend over several frames, so most checks wait for a state with a time limit
 * instead of reading it at once.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class MotionTests : ModelsTest
{
    [Fact]
    public void A_pose_waits_for_the_running_blend_and_is_finished_when_its_gesture_is()
    {
        var model = Stage(Load("nagi"));
        var (poses, body) = (model.Get<CharMotionCtrl_c>()!, model.Get<Animator>()!);
        model.Send("SetPose", 1004);
        Step(2);
        model.Send("SetPose", 1020);
        // Two frames into the blend to 1004 the new pose can only be noted in nextPoseNo. It
        // becomes poseNo when its turn comes.
        Assert.Equal((1004, 1020), (poses.poseNo, poses.nextPoseNo));
        Player.StepUntil(() => poses.poseNo == 1020, 1);
        // Having started is not having finished: isFinish follows once the state has run through,
        // at a Time above 1.
        Assert.False(poses.isFinish);
        Player.StepUntil(() => poses.isFinish, 1.5);
        Assert.True(body.Current is { Tag: "1020", Time: > 1 });

        // Of two poses the later one counts, also when the earlier one is still waiting.
        Player.StepUntil(() => body.IsChanging, 1);
        // Set in the middle of a blend, 1008 has to wait. 1014 arrives just as the blend ends,
        // when 1008 would be due.
        poses.SetPose(1008);
        Player.StepUntil(() => !body.IsChanging, 1);
        poses.SetPose(1014);
        Step(40);
        Assert.Equal("1014", body.Current.Tag);
    }

    [Fact]
    public void A_pose_that_the_model_lacks_is_over_at_once_and_is_no_hindrance_to_the_next()
    {
        var poses = Stage(Load("nagi")).Get<CharMotionCtrl_c>()!;
        poses.SetPose(777);
        Step(4);
        // Were it not reported as finished, a script waiting for the pose would hang.
        Assert.True(poses.isFinish);
        ExpectLog("no pose 777");
        poses.SetPose(1020);
        Player.StepUntil(() => poses.isFinish, 1.5);
        Assert.Equal("1020", poses.animator!.Current.Tag);
    }

    [Fact]
    public void Those_who_enter_together_blink_briefly_every_few_seconds_and_each_at_his_own_time()
    {
        var models = new[] { Load("nagi"), Load("nagi") }.Select(Stage).ToList();
        Player.Wait(.5);
        // The reference with open eyes. Corners rounds to a ten-thousandth, so plain equality is
        // enough to compare the frames with it.
        var open = models.ConvertAll(Corners);
        List<int>[] shut = [[], []];
        // Sixteen seconds at sixty frames each. A frame whose corners differ from the reference
        // counts as shut.
        for (int frame = 0; frame < 16 * 60; frame++)
        {
            Step();
            foreach (var (i, model) in models.Index())
                if (!Corners(model).AsSpan().SequenceEqual(open[i]))
                    shut[i].Add(frame);
        }
        Assert.NotEqual(shut[0], shut[1]);
        foreach (var frames in shut)
        {
            // A blink begins at a shut frame whose predecessor was open: shut frames 200 to 204
            // give the single start 200.
            var blinks = frames.FindAll(frame => !frames.Contains(frame - 1));
            // With gaps of three to five seconds, sixteen seconds hold at least 16/5, about 3, and
            // at most 6 blinks. Each lasts 4 to 6 frames on average, and the gaps may be off by
            // one frame.
            Assert.InRange(blinks.Count, 3, 6);
            Assert.InRange((float)frames.Count / blinks.Count, 4, 6);
            Assert.All(blinks.Zip(blinks.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 3 * 60 - 1, 5 * 60 + 1));
        }
    }

    [Fact]
    public void The_mouth_moves_for_its_time_in_whichever_face_is_shown()
    {
        var model = Stage(Load("nagi"));
        var face = model.Get<FacialEvent>()!;
        model.Send("FacialMouth", 1f);
        // The same face has two states, 1001 with the mouth at rest and 2001 with it moving. A
        // change to 1004 while it moves therefore shows 2004, and 1004 once the time is up.
        Shows("2001");
        model.Send("FacialShape", 1004);
        Shows("2004");
        Player.Wait(.8);
        Shows("1004");
        Step();
        Assert.Equal(0, face.meca!.GetInt("Shape"));

        model.Send("FacialMouth", 60f);
        Shows("2004");
        model.Send("FacialMouthStop");
        Shows("1004");
        model.Send("FacialShape", 2002);
        model.Send("FacialMouth", 1f);
        // 2002 already is a face with a moving mouth, so the message starts nothing.
        Assert.False(face.isMouth);

        void Shows(string shape) => Player.StepUntil(() => face.meca!.Current.Tag == shape, .3, shape);
    }

    [Fact]
    public void A_blush_outlasts_changes_of_mood_and_expressions_leave_no_trace_on_a_parked_face()
    {
        var lent = Load("nagi");
        var model = Stage(lent);
        var plain = FaceAfter();
        var blushing = FaceAfter(("SetFCAnime", "head_pink_on"));
        Assert.NotEqual(plain, blushing);
        // The mood goes to 1007 and back to 1001, and the blush must still be there.
        FaceAfter(("FacialShape", 1007));
        Assert.Equal(blushing, FaceAfter(("FacialShape", 1001)));
        Assert.Equal(plain, FaceAfter(("SetFCAnime", "")));
        // Laugh, extra clip and blush are left on when the model is given back, so the last
        // comparison fails if any of them survives the parking.
        Assert.NotEqual(plain, FaceAfter(("Facial", "laugh"), ("PlayExtraAnime", "glance"), ("SetFCAnime", "head_pink_on")));
        Do(CModelHolder.Cmd.Dest, lent);
        Stage(Load("nagi"));
        Assert.Equal(plain, FaceAfter());

        // Before its first blink.
        Vector3[] FaceAfter(params (string Message, object With)[] messages)
        {
            // Switched off and on before each reading, so that .8 seconds later, well short of the
            // three seconds between blinks, the eyes are still open.
            model.Active = false;
            model.Active = true;
            foreach (var (message, with) in messages)
                model.Send(message, with);
            Player.Wait(.8);
            return Corners(model);
        }
    }

    [Fact]
    public void A_tint_colours_figure_and_weapon_and_leaves_their_fading_alone()
    {
        var model = Load("toma").go!;
        var surfaces = model.GetAllBelow<MeshRenderer>(inactiveToo: true).SelectMany(renderer => renderer.Parts).Select(part => part.Material).ToList();
        // Half transparent beforehand, which shows whether a tint overwrites the alpha.
        surfaces.ForEach(surface => surface.Colour = surface.Colour.WithAlpha(.5f));
        // Only the first text is a full colour. The one with two numbers and the one with a word
        // must leave the red as it is, and the latter is logged.
        foreach (string tint in new[] { "255 0 0", "0 255", "0 255 blue" })
            model.Get<CharaColor>()!.CharaColor_Set(tint);
        // Makes sure that the weapon has a surface at all; otherwise the check of all surfaces
        // would say nothing about it.
        Assert.NotNull(model.Get<CharLinker>()!.GetLinker("weapon")!.Get<MeshRenderer>());
        Assert.All(surfaces, surface => Assert.Equal(new Colour(1, 0, 0, .5f), surface.Colour));
        ExpectLog("cannot be tinted \"0 255 blue\"");
    }

    /// <summary>
    /// Each row gives a linker, a height above or below it, and the part expected there. Null means
    /// that the ray meets no part, though it still has to hit the object tagged "CharaRoot".
    /// </summary>
    [Theory]
    [InlineData("face", .15f, "COL_HeadAbove")]
    [InlineData("face", -.06f, "COL_HeadBelow")]
    [InlineData("chest", 0, "COL_Spine1")]
    [InlineData("hips", -.3f, null)]
    public void A_touch_meets_the_part_of_the_body_that_is_there_in_the_pose_of_the_moment(string near, float above, string? part)
    {
        var model = Stage(Load("riku"));
        model.Send("SetPose", 1008);
        Player.Wait(1.5);
        var hits = new List<RayHit>();
        // The ray starts 3 in front of the linker and runs back along Z, through the body in its
        // pose after 1.5 seconds.
        var point = model.Get<CharLinker>()!.GetLinker(near)!.Position + new Vector3(0, above, 3);
        Rays.Find(new Ray(point, -Vector3.UnitZ), 1 << CModelHolder.StoryLayer, hits);
        Assert.Contains(hits, hit => hit.Object.Tag == "CharaRoot");
        Assert.Equal(part, hits.Select(hit => hit.Object.Name).FirstOrDefault(name => name.StartsWith("COL_", StringComparison.Ordinal)));
    }

    [Fact]
    public void An_opponent_moves_by_the_battles_controller_until_it_is_on_the_players_side_again()
    {
        var battle = new SceneObject("Battle") { Active = false }; // it has no stage to run on
        var left = battle.Add<BattleCtrl2>().m_animL = AnimatorController.Read("left", """{"start":"a","fallback":"a","states":[{"path":"a"}]}""");
        BattleCtrl2.s_inst = battle.Get<BattleCtrl2>();
        var (row, flipped) = (new CharaInfo { m_hp = 90, m_spd = 7 }, new PersonalityInfo { m_isFlip = true });
        var figure = LoadSD("nagi").go!.Get<SDModel>()!;
        var own = figure.Get<Animator>()!.Controller;
        figure.Init("SD_nagi01", false, row, CharaInfo.Type.Monolith, flipped, 1);
        // The second Init finds the battle's controller already in place and must not remember it
        // as the figure's own, or Term could not give the right one back.
        figure.Init("SD_nagi01", false, row, CharaInfo.Type.Monolith, flipped, 1);
        // The row has a speed of 7, but a Monolith gets 0; the Human below gets the 7.
        Assert.Equal((left, 90, 0, "SDCH_gauge02"), (figure.m_meca!.animator.Controller, figure.m_baseHP, figure.m_agi, figure.m_gauge02!.Name));

        // Lent while the first figure still runs on the battle's controller, the copy must
        // nevertheless have its own. On the player's side it is also not flipped, whatever the
        // personality says.
        var copy = LoadSD("nagi").go!.Get<SDModel>()!;
        copy.Init("SD_nagi01", true, row, CharaInfo.Type.Human, flipped, 1);
        Assert.Equal((own, false, 7), (copy.m_meca!.animator.Controller, copy.m_flip, copy.m_agi));
        figure.Term();
        Assert.Same(own, figure.m_meca.animator.Controller);
    }

    /// <summary>Only the face moves them: the bones are applied in drawing.</summary>
    static Vector3[] Corners(SceneObject model) =>
        [.. model.Get<MeshRenderer>()!.Parts.SelectMany(part => part.Mesh!.Vertices).Select(corner => Vector3.Round(corner.Position * 1e4f))];
}
