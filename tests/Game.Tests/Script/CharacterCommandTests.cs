/*
 * Tests the script commands that bring figures on stage, move, turn, tint, fade and remove them,
 * there and in the guide window. A figure hangs under a mover named with "_move", which carries
 * its place, and ADVCmds.castDic knows it by name. Models come from CModelHolder and go back
 * there, so one model can serve again and must not keep colour, fade or pose. Commands that wait
 * are sent with Send or Post when a test has to act while they are still running.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class CharacterCommandTests : StageTest
{
    [Fact]
    public void Somebody_who_is_there_already_is_only_placed_and_another_model_takes_the_old_ones_place()
    {
        const string Large = "trans: { pos: [1, 0, 2], sc: [2, 2, 2] }";
        Play($"{{ command: 'char', name: 'nagi', {Large} }}");
        var (nagi, mover) = (Model("nagi"), Model("nagi").Parent!);
        // On entering, the position from trans is used but not the scale. Only the second command,
        // for somebody already there, applies both.
        Assert.Equal(("nagi", "nagi_move", Vector3.One, new Vector3(1, 0, 2)), (nagi.Name, mover.Name, nagi.WorldScale, nagi.Position));
        Play($"{{ command: 'char', name: 'nagi', {Large} }}");
        Assert.Same(mover, Model("nagi").Parent);
        Assert.Equal(new Vector3(2), nagi.WorldScale);
        Play("{ command: 'setpos', posid: 'nagi', pos: 'left', ignore: 7 }");
        // With ignore: 7 the mover changes its parent to the marker but keeps its place and scale
        // in the world.
        Assert.Equal(("left", new Vector3(2)), (mover.Parent!.Name, nagi.WorldScale));
        AssertNear(new Vector3(1, 0, 2), nagi.Position);

        Play("{ command: 'char', name: 'nagi', pos: 'left', model_id: 'CH_iori01' }");
        Assert.Equal("CH_iori01", Model("nagi").Get<Figure>()!.ModelName);
        // The old mover is destroyed, while the old model is only switched off.
        Assert.True(mover.IsDestroyed && !nagi.ActiveInScene);
    }

    [Fact]
    public void Who_has_left_comes_back_in_the_same_model_opaque_and_untinted()
    {
        var nagi = Enter("nagi");
        Play("{ command: 'changeColor', name: 'nagi', col: [255, 0, 51] }");
        // The channels are divided by 255, so 51 becomes .2. The dictionary keeps the values as
        // they were written.
        Assert.Equal((new Colour(1, 0, .2f), "255 0 51"), (ColourOf(nagi), ADVCmds.dicChangeColor["nagi"]));
        // The second delchar finds nobody and must do no harm.
        Play("{ command: 'fadeoutChara', name: 'nagi', frame: 0, wait: true }", "{ command: 'delchar', name: 'nagi' }", "{ command: 'delchar', name: 'nagi' }");
        Assert.Same(nagi, Enter("nagi"));
        Assert.Equal((Colour.White, true), (ColourOf(nagi), nagi.ActiveInScene));
        Assert.Empty(ADVCmds.dicChangeColor);
    }

    [Fact]
    public void A_model_that_cannot_be_had_is_refused_and_one_that_comes_too_late_goes_back()
    {
        Assert.False(Do("{ command: 'char', name: 'nagi', pos: 'left', model_id: 'CH_nobody' }"));
        ExpectLog("CH_nobody");
        Post("{ command: 'char', name: 'gen', pos: 'left' }");
        // The queue is cancelled while the model is still being loaded. When it arrives nobody
        // wants it, so it must end up in the holder unused and not in the cast.
        Player.StepUntil(() => ADVCore.ph == ADVCore.Phase.Wait);
        ADVCore.CancelCmdAll();
        Player.Wait(1);
        Assert.Empty(ADVCmds.castDic);
        Assert.False(Assert.Single(CModelHolder.s_inst!.dicOthers.Values).used);
    }

    [Fact]
    public void Immediate_commands_act_on_somebody_who_is_still_on_the_way()
    {
        var nagi = Enter("nagi", "left");
        int move = Send("{ command: 'movepos', name: 'nagi', pos: 'right', frame: 30, ignore: 2 }");
        Post("[{ command: 'imLookAt', name: 'nagi', pos: 'off_right' }, { command: 'imCAnime', name: 'nagi', param: 'pose', value: 1038, faceShape: 1003 }]");
        Player.Wait(.5);
        // The move is still under way, so the pose and face below were set beside it and not after
        // it.
        Assert.False(IsAnswered(move));
        Assert.Equal((1038, 1003), (nagi.Get<CharMotionCtrl_c>()!.poseNo, nagi.Get<FacialEvent>()!.shapeIDn));
        AnswerTo(move, .7);
        // The look direction set during the move must outlast it: the figure arrives at the marker
        // still facing right.
        AssertNear(Vector3.UnitX, nagi.Forward);
        AssertNear(ADVCmds.Marker("right")!.Position, nagi.Position);
        Play("{ command: 'lookAt', name: 'nagi', pos: 'off_left', frame: 10, wait: true }");
        AssertNear(-Vector3.UnitX, nagi.Forward);
        Assert.Equal("1038", nagi.Get<Animator>()!.Current.Tag);
    }

    [Fact]
    public void A_fade_goes_on_behind_the_script_and_who_has_faded_out_wakes_without_the_old_pose()
    {
        var nagi = Enter("nagi");
        Play("{ command: 'c_anime', name: 'nagi', param: 'pose', value: 1012, faceCol: 'head_pink_on' }", "{ command: 'fadeoutChara', name: 'nagi' }");
        Play("{ command: 'setCAD', name: 'nagi', cadset: 'normal' }");
        Player.Wait(.45);
        var weapon = nagi.GetAllBelow<Figure>().Single(figure => figure.Owner != nagi).Owner;
        // The weapon is a figure of its own below the body. It must fade along with it, or it
        // would hang in the air alone.
        Assert.All([nagi, weapon], part => Assert.InRange(ColourOf(part).A, .4, .6));
        Play("{ command: 'fadeCharaWait' }");
        Assert.False(nagi.Active);
        Play("{ command: 'fadeinChara', name: 'nagi', frame: 6, wait: true }");
        var motion = nagi.Get<CharMotionCtrl_c>()!;
        // Waking resets the pose and face colour set before the fade, so the figure doesn't come
        // back in the middle of an old gesture.
        Assert.Equal((true, 1, 0, ""), (nagi.Active, ColourOf(nagi).A, motion.poseNo, motion.currentFCAnime));
    }

    [Fact]
    public void A_page_reaches_messages_of_a_model_and_no_other_method()
    {
        var nagi = Enter("nagi");
        Play("{ command: 'sendCharCmd', name: 'nagi', cmd: 'SetFCAnime', param: 'head_pink_on' }");
        Play("{ command: 'sendCharCmd', name: 'nagi', cmd: 'CharaColor_Set', param: '0 0 0' }");
        // CharaColor_Set has no effect when a page sends it, so the colour stays white, while
        // SetFCAnime does reach the model.
        Assert.Equal(("head_pink_on", Colour.White), (nagi.Get<CharMotionCtrl_c>()!.currentFCAnime, ColourOf(nagi)));
    }

    [Fact]
    public void The_one_in_the_guide_window_is_changed_placed_and_faded()
    {
        GuideWin.SetIconParam(Stage.guideIcon, Stage.guideIconCam);
        GuideWin.SetUpChara(null);
        var window = GuideWin.s_inst!.winChar;
        // The figure for the window arrives some frames later, and the commands need it to be
        // there.
        Player.StepUntil(() => window.winChar);
        Play("{ command: 'fadeoutChara', name: 'winChar', frame: 3, wait: true }");
        Assert.False(window.winChar!.Active);
        Play("{ command: 'changeWinChar', name: 'riku' }", "{ command: 'setWinCharPos', trans: { pos: [0, -1, 3] } }");
        // The name winChar stands for whoever is in the window, so after the change it means riku.
        Play("{ command: 'c_anime', name: 'winChar', faceShape: 1002 }", "{ command: 'fadeoutChara', name: 'winChar', frame: 3, wait: true }");
        var riku = window.winChar;
        Assert.Equal(("CH_riku01", 1002, false), (riku.Get<Figure>()!.ModelName, riku.Get<FacialEvent>()!.shapeIDn, riku.Active));
        // The position is set on the window's own holder and not on the model; the rotation, which
        // trans leaves out, is the identity.
        Assert.Equal((new Vector3(0, -1, 3), Quaternion.Identity), (window.winCharPos.LocalPosition, window.winCharPos.LocalRotation));
    }

    [Fact]
    public void Deleting_everybody_leaves_a_shared_model_and_the_holders_pool_alone()
    {
        var nagi = Enter("nagi");
        // An alias entry shares the model of another one, so deleting it may only remove the entry
        // and must not switch off the model that nagi still uses.
        ADVCmds.castDic["twin"] = new CModelHolder.CharModelInfo { go = nagi, alias = true };
        ADVCmds.DelChar("twin");
        Assert.True(nagi.ActiveInScene);
        CModelHolder.s_inst!.Collect();
        Play("{ command: 'deleteAllChara' }");
        // Deleting everybody comes after the holder has collected its models. The pool belongs to
        // the holder and must survive for later figures.
        Assert.False(CModelHolder.s_inst.pool.IsDestroyed);
    }
}
