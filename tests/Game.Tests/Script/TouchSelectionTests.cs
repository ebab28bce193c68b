/*
 * Checks how 'selChara' turns a press on the stage into the name of a character and, where known,
 * the part that was hit. Points are taken from world heights through the current camera, then
 * pressed through the input or handed straight to ADVCmds.GetTouchChara. The constructor sets the
 * camera before nagi enters.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class TouchSelectionTests : StageTest
{
    const string Selection = "{ command: 'selChara', question: 'だれと帰る？', icon: 'nagi' }";

    public TouchSelectionTests()
    {
        Play("{ command: 'camera', name: 'full' }");
        Enter("nagi");
    }

    /// <summary>
    /// Projects a point on the world's vertical axis, so it hits only a character who stands at the
    /// origin.
    /// </summary>
    static Vector2 PointAt(float height) => ADVCmds.curCam!.WorldToScreen(Vector3.UnitY * height).AsVector2();

    [Theory]
    [InlineData(1.42f, "COL_HeadAbove")]
    [InlineData(1.13f, "COL_HeadBelow")]
    [InlineData(.92f, "COL_Spine1")]
    [InlineData(.3f, "")]
    public void The_press_selects_and_tells_the_part(float height, string part)
    {
        int id = Send(Selection);
        Step();
        Assert.Equal(("ナギ", false), (Stage.labelNameArea!.Text, ADVCmds.CSTouched));
        Input.PushDown(PointAt(height));
        var answer = AnswerTo(id, .1);
        // A hit without a known part, as at height .3, still selects, but the answer then has no
        // "part" key at all.
        Assert.Equal(("nagi", part, part != ""), (answer.GetText("select"), answer.GetText("part"), answer.Has("part")));
        Assert.Equal(("", true, 1), (Stage.labelNameArea.Text, ADVCmds.CSTouched, Stage.backLog.Count));
    }

    [Fact]
    public void A_head_counts_before_a_nearer_body()
    {
        // Raised by 0.9 and moved along z, gen's body lies in front of nagi's head at 1.42.
        Play("{ command: 'char', name: 'gen', trans: { pos: [0, 0.9, -1] } }");
        Assert.Equal(("nagi", "COL_HeadAbove"), (ADVCmds.GetTouchChara(ADVCmds.curCam, PointAt(1.42f), out string? part)!.Name, part));
    }

    [Fact]
    public void What_the_player_sees_over_the_stage_covers_it()
    {
        bool IsHit() => ADVCmds.GetTouchChara(ADVCmds.curCam, PointAt(1), out _) != null;
        // The name decides: the same touch area lets the press through as "fullscreenBtn" and
        // stops it as "window", unless its panel has alpha 0.
        var cover = new SceneObject("fullscreenBtn", Stage.panel!.Owner);
        var panel = cover.Add<Panel>();
        cover.Add<TouchArea>().Size = new Vector2(400);
        Assert.True(IsHit());
        cover.Name = "window";
        Assert.False(IsHit());
        panel.Alpha = 0;
        Assert.True(IsHit());
        Play("{ command: 'fadeoutTop', frame: 3 }");
        Assert.False(IsHit());
        Play("{ command: 'fadeinTop', frame: 3 }");
        Assert.True(IsHit());
    }

    [Fact]
    public void A_miss_shows_its_glint_at_the_finger_in_a_window_of_any_size_and_selects_nobody()
    {
        Screen.Fit(2272, 1280);
        Stage.Owner.Root.DestroyNow();
        NewScreen().SetCmdSet();
        int id = Send(Selection);
        Player.TapAt(new Vector2(100, 500));
        // The glint counts from the middle of a 1136 x 640 screen: 100 - 568 = -468 and 500 - 320
        // = 180.
        Assert.Equal(new Vector3(-468, 180, 0), SceneObject.Find("touch_glint")!.LocalPosition);
        Player.Wait(.6);
        Assert.False(SceneObject.Find("touch_glint") || IsAnswered(id));
    }

    [Fact]
    public void The_screen_may_select_but_nothing_is_kept_from_while_input_was_ignored()
    {
        int id = Send(Selection);
        // Both ways of selecting are tried while input is ignored; the steps after it show that
        // neither was queued.
        ADVCmds.touchIgnore = true;
        Stage.Owner.Send("Rcv_SelCharaTouch", "gen");
        Player.TapAt(PointAt(1));
        ADVCmds.touchIgnore = false;
        Step(5);
        Assert.False(IsAnswered(id));
        Stage.Owner.Send("Rcv_SelCharaTouch", "toma");
        Assert.Equal("toma", AnswerTo(id).GetText("select"));
    }
}
