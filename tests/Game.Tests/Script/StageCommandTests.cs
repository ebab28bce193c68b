/*
 * Sends stage commands to the running screen and checks the figures, pictures, cameras, markers
 * and shade they leave behind. The base constructor has loaded stage_plain before a test begins.
 * Play demands that a command is carried out, Do tells whether it was, and Send starts one whose
 * answer AnswerTo awaits. What the commands change lies largely in static tables such as castDic,
 * camDic, posDic and dic2DP, so the tests read and sometimes alter these directly.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class StageCommandTests : StageTest
{
    /// <summary>
    /// Worked out anew at each use, so it shows the cameras as the last command left them.
    /// </summary>
    static string[] CamerasOn => [.. ADVCmds.camDic.Where(entry => entry.Value.cam.Enabled).Select(entry => entry.Key)];

    [Fact]
    public void Commands_that_lack_something_or_name_nothing_are_refused_and_change_nothing()
    {
        // One figure and one picture are really there, so a command such as setpos for nagi fails
        // for its missing pos and not for want of a target. gen is never brought in and stands for
        // a known name that is absent.
        var nagi = Enter("nagi");
        Play("{ command: 'load2DP', name: 'nagi_smile' }");
        string[] faulty =
        [
            "'bg'", "'stage'", "'camera', name: 'nowhere'", "'s_anime', name: 'left'", "'s_anime', name: 'left', aid: 'idle'",
            "'char', pos: 'left'", "'char', name: 'nobody', pos: 'left'", "'char', name: 'gen'", "'char', name: 'gen', pos: 'nowhere'", "'delchar'",
            "'setpos', name: 'nagi'", "'setpos', name: 'nagi', pos: 'nowhere'", "'setpos', posid: 'gen', name: 'nagi', pos: 'left'",
            "'movepos', name: 'nagi', pos: 'left'", "'movepos', posid: 'nagi', pos: 'left', frame: 1", "'lookAt', name: 'nagi'",
            "'c_anime', name: 'gen'", "'c_anime', name: 'winChar'", "'c_anime', name: 'nagi', param: 'pose', faceShape: 1003", "'setCAD', name: 'winChar'",
            "'fadeoutChara', name: 'gen'", "'changeWinChar'", "'setWinCharPos'", "'sendCharCmd', name: 'nagi'", "'changeColor', name: 'gen'",
            "'shade', color: [0, 0, 0]", "'setModelViewEnabled', name: 'nagi'", "'setModelViewEnabled', name: 'gen', enabled: true", "'resetModelViewPos'",
            "'load2DP'", "'del2DP'", "'setPos2DP', name: 'nagi_smile', pos: 'nowhere'", "'movePos2DP', name: 'nagi_smile', pos: 'left'",
            "'fadein2DP', name: 'gen_smile'", "'crossFade2DP', old: 'nagi_smile', new: 'gen_smile'", "'wait2DP', name: 'gen_smile'",
        ];
        // The commands run one after another on the same stage, so the checks below cover what all
        // of them together might have changed.
        Assert.DoesNotContain(faulty, command => Do($"{{ command: {command} }}"));
        Assert.Equal(["nagi"], ADVCmds.castDic.Keys);
        // A figure hangs two levels below its marker. The neutral face shows that the refused
        // c_anime did not apply its faceShape of 1003 first.
        Assert.Equal(("centre", FacialEvent.NeutralShape), (nagi.Parent!.Parent!.Name, nagi.Get<FacialEvent>()!.shapeIDn));
        Assert.False(ADVCmds.dic2DP["nagi_smile"].Active);
        Assert.Equal(["medium"], CamerasOn);
    }

    [Fact]
    public void One_camera_is_on_and_the_next_takes_its_state()
    {
        // A depth set by hand makes the handover visible: the camera that is left must fall back
        // to 0.
        ADVCmds.curCam!.Depth = 53;
        Play("{ command: 'camera', name: 'full' }");
        Assert.Equal(["full"], CamerasOn);
        Assert.Equal(0, ADVCmds.camDic["medium"].cam.Depth);
        // Being switched off is taken over as well, so after the change to two no camera is on at
        // all.
        ADVCmds.curCam.Enabled = false;
        Play("{ command: 'camera', name: 'two' }");
        Assert.Empty(CamerasOn);
        // Without a name the command is valid, and after it the next camera comes on again.
        Play("{ command: 'camera' }", "{ command: 'camera', name: 'close' }");
        Assert.Equal(["close"], CamerasOn);
        // Asking for the stage that already stands keeps the same object but goes back to its
        // medium camera.
        var stage = ADVCmds.stg;
        Play("{ command: 'stage', file: 'stage_plain' }");
        Assert.Equal(["medium"], CamerasOn);
        Assert.Same(stage, ADVCmds.stg);
    }

    [Fact]
    public void People_end_behind_a_text_window_as_long_as_it_is_there()
    {
        // Cut is a share of the screen's height, hence the product below. The twenty steps let the
        // six frames run out before it is read.
        Play("{ command: 'dispTextWin', frame: 6 }");
        Step(20);
        // Its lower edge lies 18 units above that of the screen, its text higher.
        Assert.InRange(ADVCmds.curCam!.Cut * Screen.Height, 20, 60);
        Play("{ command: 'undispTextWin', frame: 6 }");
        Step(20);
        Assert.Equal(0, ADVCmds.curCam.Cut);
    }

    [Fact]
    public void A_new_stage_is_complete_when_it_is_answered_and_keeps_who_and_what_stood_on_the_old_one()
    {
        var (old, nagi) = (ADVCmds.stg!, Enter("nagi", "right"));
        // Noted before the change, because the marker nagi stands on goes with the old stage.
        var place = nagi.Position;
        Play("{ command: 'load2DP', name: 'gen_smile' }", "{ command: 'setPos2DP', name: 'gen_smile', trans: { pos: [1, 0, 0] } }");
        Play("{ command: 'stage', file: 'stage_pier_dusk' }");
        Assert.True(old.IsDestroyed);
        Assert.Equal("DisableInShop", ADVCmds.stg!.Owner.Tag);
        // Nothing is stepped in between, so the scenery must be there as soon as the command is
        // answered.
        Assert.NotEmpty(ADVCmds.stg.Owner.GetAllBelow<TextureWidget>());
        // Whoever is kept now hangs two levels below the controller's object instead of below a
        // marker of the stage, and must still stand at the same place in the world.
        Assert.All([nagi, ADVCmds.dic2DP["gen_smile"]], kept => Assert.Same(Stage.Owner, kept.Parent!.Parent));
        AssertNear(place, nagi.Position);
        // Markers of the old stage must be gone from the table, leaving just those the new one
        // brings, in their order.
        Assert.Equal(ADVCmds.stg.ts, ADVCmds.posDic.Values);
    }

    [Fact]
    public void Figures_and_scenery_are_drawn_once_each_below_the_interface_and_go_with_the_camera()
    {
        Play("{ command: 'stage', file: 'stage_home_night' }");
        var nagi = Enter("nagi", "home_1");
        var (camera, scenery) = (ADVCmds.curCam!, ADVCmds.stg!.sceneryCam!);
        // If a second camera saw the figure's layer, the figure would be drawn twice.
        Assert.Equal([camera], Renderer.Cameras.Where(any => any.Sees(nagi.Layer)));
        Assert.Equal(["Eye", "SceneryCamera", "home", "Camera", "Camera"], Renderer.Cameras.Select(any => any.Owner.Name));
        // The scenery's camera follows in the next step, with a depth less than one below that of
        // the figures' camera, here between 29.1 and 29.9. Being switched off reaches it a step
        // later, too.
        camera.Depth = 30;
        Step();
        Assert.InRange(scenery.Depth, 29.1, 29.9);
        camera.Enabled = false;
        Step();
        Assert.False(scenery.Enabled);
    }

    [Theory]
    [InlineData("medium")]
    [InlineData("close")]
    public void Short_and_tall_people_have_the_same_room_above_their_heads(string camera)
    {
        Play($"{{ command: 'camera', name: '{camera}' }}");
        // Each person is measured while alone on the stage, and the spread runs the two in order:
        // imoto first, then gen.
        float[] crowns = [.. new[] { "imoto", "gen" }.Select(who =>
        {
            Play("{ command: 'deleteAllChara' }");
            // The pattern with "is var" matches whatever the height is and merely gives it a name,
            // so the 0 is never used. The collider's height, taken as a point above the origin, is
            // the crown of the head.
            return Enter(who).Get<Collider>()!.Size.Y is var height ? ADVCmds.curCam!.WorldToScreen(Vector3.UnitY * height).Y : 0;
        })];
        Assert.InRange(crowns[0], 520, 610);
        Assert.Equal(crowns[0], crowns[1], tolerance: 4);
    }

    [Theory]
    [InlineData("stage_nowhere")]
    [InlineData("CH_nagi01")]
    public void What_is_no_stage_is_refused_and_leaves_none(string file)
    {
        Assert.False(Do($"{{ command: 'stage', file: '{file}' }}"));
        ExpectLog("is no stage");
        // A second complaint does not come in each case. If there is one, it must name the file.
        if (Complaints.Any())
            ExpectLog(file);
        // The plain stage from the constructor is gone as well, whereas a stage command without a
        // file leaves it standing.
        Assert.True(ADVCmds.stg == null && ADVCmds.curCam == null && ADVCmds.posDic.Count == 0);
    }

    [Fact]
    public void A_screen_that_leaves_hands_on_an_empty_stage_with_its_camera_off()
    {
        var (stage, nagi) = (ADVCmds.stg!, Enter("nagi"));
        Play("{ command: 'load2DP', name: 'gen_smile' }", "{ command: 'setPos2DP', name: 'gen_smile', pos: 'left' }",
            "{ command: 'changeColor', name: 'nagi' }");
        // The empty pose makes a marker of its own, which must go with the screen while the
        // stage's own markers stay.
        var made = ADVCmds.Marker(ADVCmds.MakePos(new Json()))!;
        (ADVCmds.curCam!.Depth, ADVCmds.curCam.Mask) = (53, 1);
        // Destroys the whole screen. The stage outlives it and has to be handed on as if nobody
        // had used it.
        Stage.Owner.Root.Destroy();
        Step(2);
        Assert.True(made.IsDestroyed && !nagi.ActiveInScene);
        Assert.Empty(stage.Owner.GetAllBelow<ADVMovePos2>(inactiveToo: true));
        // Counts cannot be negative, so a sum of 0 means that each table is empty.
        Assert.Equal(0, ADVCmds.castDic.Count + ADVCmds.dic2DP.Count + ADVCmds.dicChangeColor.Count + ADVCmds.s_TCCams.Length);
        Assert.Equal(stage.ts, ADVCmds.posDic.Values);
        Assert.Equal((false, 0, 1 << CModelHolder.StoryLayer), (ADVCmds.curCam.Enabled, ADVCmds.curCam.Depth, ADVCmds.curCam.Mask));
    }

    [Fact]
    public void A_background_takes_the_place_of_the_one_before_and_a_failed_one_leaves_none()
    {
        Play("{ command: 'bg', file: 'nagi_smile' }");
        var first = Stage.bgRenderer!.Texture!;
        // The same file again must keep the very texture that is shown.
        Play("{ command: 'bg', file: 'nagi_smile' }");
        Assert.Same(first, Stage.bgRenderer.Texture);
        // The command counts as carried out though the picture cannot be loaded. The failure shows
        // in the log, and the old texture is freed all the same.
        Play("{ command: 'bg', file: 'nothing' }");
        ExpectLog("nothing");
        Assert.True(first.IsFreed && Stage.bgRenderer.Texture == null);
    }

    [Fact]
    public void A_marker_plays_a_clip_unless_a_camera_has_its_name()
    {
        // One object is entered under two names. Since full is also a camera, the name alone
        // decides that the first command is refused.
        var player = (ADVCmds.posDic["prop"] = ADVCmds.posDic["full"] = Enter("nagi")).Get<ClipPlayer>()!;
        Assert.False(Do("{ command: 's_anime', name: 'full', aid: 'head_pink_on' }"));
        Play("{ command: 's_anime', name: 'prop', aid: 'head_pink_on' }");
        Assert.Equal("head_pink_on", player.Current);
    }

    /// <summary>
    /// A name is position and rotation as six numbers of two decimals, strung together. 1.004
    /// becomes 1.00, -0.001 becomes 0.00 without a sign, and -90 degrees becomes 270.00. Scale has
    /// no part in it, so the first two poses share a name.
    /// </summary>
    [Theory]
    [InlineData("""{ "pos": [1, 0, -2.5] }""", "1.000.00-2.500.000.000.00")]
    [InlineData("""{ "pos": [1.004, -0.001, -2.5], "rot": [0, -0.001, 0], "sc": [2, 2, 2] }""", "1.000.00-2.500.000.000.00")]
    [InlineData("""{ "rot": [0, -90, 0] }""", "0.000.000.000.00270.000.00")]
    public void Markers_are_named_by_their_pose_and_made_once(string trans, string name)
    {
        Assert.Equal(name, ADVCmds.MakePos(Json.Parse(trans)!));
        var marker = ADVCmds.Marker(name)!;
        Assert.Same(marker, ADVCmds.Marker(ADVCmds.MakePos(Json.Parse(trans)!)));
        Assert.Same(ADVCmds.stg!.Owner, marker.Parent);
    }

    [Fact]
    public void The_first_shade_rises_in_its_own_hue_and_the_next_blends_from_it()
    {
        var shade = Stage.twShadeScreen!.Get<Widget>()!;
        // Thirty frames last a second, so after 0.4 seconds the alpha is a little under half,
        // while the hue is full red from the start.
        Play("{ command: 'shade', color: [255, 0, 0, 255], frame: 30, wait: false }");
        Player.Wait(.4);
        Assert.Equal(new Colour(1, 0, 0), shade.Colour.WithAlpha(1));
        Assert.InRange(shade.Alpha, .4, .6);
        // The rise has to be over, or the next blend would not start from full red.
        Play("{ command: 'waitShade' }");
        int clearing = Send("{ command: 'shade', color: [0, 0, 255, 0] }");
        Player.Wait(.25);
        // About halfway from red to clear blue, the red part has fallen from 1 to about a half.
        Assert.InRange(shade.Colour.R, .35, .6);
        AnswerTo(clearing, .4);
        Assert.Equal(0, shade.Alpha);
    }
}
