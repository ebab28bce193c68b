using System.Numerics;

namespace GlassTide.Tests;

public class SmallComponentTests : HeadlessTest
{
    [Fact]
    public void Of_prop_sets_with_one_id_the_first_shows_and_an_unknown_id_shows_nothing()
    {
        var model = new SceneObject("Model") { Layer = 11 };
        SceneObject sword = new("sword"), fan = new("fan");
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
        Assert.True(follower.Owner.Active && follower.Owner.LocalPosition == Vector3.One);
        target.DestroyNow();
        Step();
        Assert.True(follower == null);
    }

    [Fact]
    public void A_frozen_background_keeps_its_time_and_thaws_only_what_was_moving()
    {
        var top = new SceneObject("Background");
        ClipPlayer moving = top.Add<ClipPlayer>(), still = top.Add<ClipPlayer>(player => player.Enabled = false);
        var background = top.Add<SDBGCtrl>();
        Step(10, .1);
        background.bStop = true;
        Step(10, .1);
        Assert.False(moving.Enabled);
        background.bStop = false;
        Step(10, .1);
        Assert.True(moving.Enabled && !still.Enabled);
        Assert.Equal(2, Material.Common.GetVector("_SDBGTime").Y, .001);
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
            Assert.Equal(1 / 30f, Clock.Delta);
            capture.rec = false;
            Step(2, .09);
            Assert.Equal(.09f, Clock.Delta);
            Assert.Equal([Path.Combine(Home, "capture", "captImage0000.png"), Path.Combine(Home, "capture", "captImage0001.png")], shots);
        }
        finally
        {
            Screen.Shooting -= shots.Add;
            Folders.Program = before;
        }
    }
}
