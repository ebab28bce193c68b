/*
 * Checks small components that need no loaded model: prop sets, followers, a frozen background,
 * turning decorations, a view turned by finger, and screen capture. Each test builds its objects
 * by hand, adds the component, and steps a chosen number of frames, often with a chosen length so
 * that time can be reckoned exactly. It then reads the state of the objects or the shared clock
 * and material.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class SmallComponentTests : HeadlessTest
{
    [Fact]
    public void Of_prop_sets_with_one_id_the_first_shows_and_an_unknown_id_shows_nothing()
    {
        var model = new SceneObject("Model") { Layer = 11 };
        SceneObject sword = new("sword"), fan = new("fan");
        // Both sets are called "a" and the first wins. It is shown on being added, takes the
        // model's layer 11, and its null entry must be passed over.
        var props = model.Add<CADSetlist>(list => list.cadsets = [new() { id = "a", cads = [sword, null] }, new() { id = "a", cads = [fan] }]);
        Assert.True(sword is { Active: true, Layer: 11 } && !fan.Active);
        props.Set("b");
        Assert.False(sword.Active || fan.Active);
    }

    [Fact]
    public void A_follower_hides_with_its_target_and_is_back_in_place_the_moment_that_is()
    {
        var target = new SceneObject("Target");
        var follower = new SceneObject("Follower").Add<SyncTrans>(sync => sync.target = target);
        target.Active = false;
        Step();
        Assert.False(follower.Owner.Active);
        (target.LocalPosition, target.Active) = (Vector3.One, true);
        // There is no step in between: the follower reacts to the target's becoming active, so it
        // is not seen in its old place for a frame.
        Assert.True(follower.Owner.Active && follower.Owner.LocalPosition == Vector3.One);
        target.DestroyNow();
        Step();
        Assert.True(follower == null);
    }

    [Fact]
    public void A_frozen_background_keeps_its_time_and_thaws_only_what_was_moving()
    {
        var top = new SceneObject("Background");
        // The second player is off before the freeze, so the thaw must leave it off.
        ClipPlayer moving = top.Add<ClipPlayer>(), still = top.Add<ClipPlayer>(player => player.Enabled = false);
        var background = top.Add<SDBGCtrl>();
        Step(10, .1);
        background.bStop = true;
        Step(10, .1);
        Assert.False(moving.Enabled);
        background.bStop = false;
        Step(10, .1);
        Assert.True(moving.Enabled && !still.Enabled);
        // Of three stretches of ten steps at .1 the middle one is frozen, which leaves 2 seconds
        // on the background's clock.
        Assert.Equal(2, Material.Common.GetVector("_SDBGTime").Y, .001);
    }

    [Fact]
    public void A_decoration_turns_about_its_own_axes_by_frames_and_a_pendant_points_down_however_it_is_carried()
    {
        var bearer = new SceneObject("Bearer") { Rotation = Angle.Turn(new Vector3(90, 0, 0)) };
        bearer.Add<AutoRotate_koi>(turning => turning.z = 30);
        var pendant = new SceneObject("Pendant", bearer).Add<SpringLookAtGround>(spring => spring.flagLeft = true);
        // Three frames at 30 degrees make 90, whatever their length. About the bearer's own Z axis
        // this takes X to Y, which its tilt of 90 degrees about X then carries to Z.
        Step(3, .05);
        Assert.Equal(0, Vector3.Distance(Vector3.UnitZ, Vector3.Transform(Vector3.UnitX, bearer.Rotation)), .001);
        // The direction is given in the world, so it holds although the bearer is tilted and
        // turning.
        var down = Vector3.Normalize(new Vector3(.2f, -1, .2f));
        Assert.Equal(0, Vector3.Distance(down, Vector3.Transform(Vector3.UnitZ, pendant.Owner.Rotation)), .001);
    }

    [Fact]
    public void A_finger_turns_the_view_of_a_figure_only_by_its_way_sideways()
    {
        var view = new SceneObject("View").Add<CameraPostion>(turning => turning.speed = .5f).Owner;
        Player.TapAt(new Vector2(300, 0));
        Player.Drag(Vector2.Zero, new Vector2(180, 120));
        // The drag of 180 sideways at a speed of .5 turns the view by 90 degrees, from Z to X. The
        // tap and the 120 along the other axis add nothing.
        Assert.Equal(0, Vector3.Distance(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, view.Rotation)), .001);
    }

    [Fact]
    public void A_capture_numbers_its_pictures_and_evens_out_time_while_it_runs()
    {
        string before = Folders.Program;
        List<string> shots = [];
        Screen.Shooting += shots.Add;
        try
        {
            Folders.Program = Path.Combine(Home, "content");
            var capture = new SceneObject("Capture").Add<CaptCtrl>(made => (made.rec, made.fileName) = (true, ""));
            Step(2, .09);
            // While recording, each step counts as a thirtieth of a second although .09 has
            // passed; once rec is off, the real length applies again.
            Assert.Equal(1 / 30f, Clock.Delta);
            capture.rec = false;
            Step(2, .09);
            Assert.Equal(.09f, Clock.Delta);
            // One picture per recorded frame, in a folder beside the program's.
            Assert.Equal([Path.Combine(Home, "capture", "captImage0000.png"), Path.Combine(Home, "capture", "captImage0001.png")], shots);
        }
        finally
        {
            // The event and the program folder are static and would otherwise carry over into
            // later tests, also after a failed check.
            Screen.Shooting -= shots.Add;
            Folders.Program = before;
        }
    }
}
