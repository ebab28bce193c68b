/*
 * Tries out small tools one by one: the level window, the bundle loaders, the camera and label
 * helpers, the loading sign, nesting and the clearing of old bundles. Most tests build a scene
 * object, add the component in question and read the result from its neighbours. Loads are
 * coroutines and go through Run, which steps the game until they are over.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The small things beside the large services.</summary>
public class ToolTests : ServicesTest
{
    [Fact]
    public void The_level_window_shows_the_player_above_the_dimmed_screen_until_a_touch_or_the_back_key()
    {
        // With 150 points the player is past the 100 of level 2 and lacks 300 - 150 = 150 for
        // level 3, so total and remainder happen to be equal.
        Tables.Read(("mst_lvup_player_array", """{"lv":1,"exp":0},{"lv":2,"exp":100},{"lv":3,"exp":300}"""));
        ParamWatcher.player = new Json { ["nickname"] = "瀬名ミオ", ["exp"] = 150 };
        // One round closes the window with the back key and the other with a touch on the empty
        // screen.
        foreach (bool byKey in (bool[])[true, false])
        {
            ParamWatcher.DispPlayerLvInfo();
            Player.Wait(.5);
            Assert.Equal(("瀬名ミオ", "2", "150", "150"), (Text("Name"), Text("Level"), Text("Total"), Text("Next")));
            Assert.True(MsgDlg.IsBgOpening());
            if (byKey)
                Player.Press(Key.Escape);
            else
                Player.TapAt(new(50, 50));
            Player.Wait(.5);
            Assert.Null(SceneObject.Find("player_level"));
            Assert.False(MsgDlg.IsBgOpening());
        }
        // The player is static and would otherwise stay set for later tests.
        ParamWatcher.player = null;
    }

    [Fact]
    public void Tools_take_assets_out_of_any_bundle_once()
    {
        string good = FileAddress.Of(Path.Combine(Folders.Program, "AssetBundles", "bg_area_pier_dusk.bundle"));
        var loader = new AssetBundleLoader();
        Run(loader.LoadBundle<object>(good, 0, null));
        Assert.NotNull(loader.Obj);
        // The same loader is used again, so a failed load must also clear the object of the one
        // before.
        Run(loader.LoadBundle<object>(good.Replace("pier", "nowhere"), 0, null));
        Assert.Null(loader.Obj);
        ExpectLog("There is no bundle");

        var byName = new AssetBundleLoaderPro();
        var scenes = new AssetBundleSceneLoader();
        Run(scenes.LoadBundle(good, 0));
        // The name comes from the bundle that the scene loader holds open, which is why that one
        // is closed only afterwards.
        Run(byName.LoadBundle<object>(good, 0, scenes.assetBundle!.MainName));
        scenes.assetBundle.Close();
        var kept = byName.Obj;
        // Loading again without a name must give the very same object, not a second copy.
        Run(byName.LoadBundle<object>(good, 0, ""));
        Assert.True(kept != null && ReferenceEquals(kept, byName.Obj));
    }

    /// <summary>
    /// At a field of view of 90 degrees the vertical scale is 1 and the horizontal one 1 / aspect.
    /// A 4:3 screen must keep the horizontal 9/16 of a 16:9 one, so its vertical scale becomes 9/16
    /// * 4/3 = 0.75. At 2:1 nothing is corrected.
    /// </summary>
    [Theory]
    [InlineData(4f / 3, 9f / 16 * 4 / 3)]
    [InlineData(2, 1)]
    public void Narrow_screens_keep_the_width_of_a_wide_one(float aspect, float height)
    {
        // Built while inactive, so that the camera has its values before the components start.
        var thing = new SceneObject("eye") { Active = false };
        var camera = thing.Add<Camera>(camera => (camera.FieldOfView, camera.Aspect) = (90, aspect));
        thing.Add<Aspect16_9>();
        thing.Active = true;
        var wide = new Vector2(1 / MathF.Max(aspect, 16f / 9), height);
        Assert.Equal(wide.X, camera.Projection.M11, 1e-4);
        Assert.Equal(wide.Y, camera.Projection.M22, 1e-4);
        // The correction has to follow a later change as well: 60 degrees scale by 1 / tan 30 =
        // √3, and drawing brings the matrix up to date.
        camera.FieldOfView = 60;
        Renderer.Draw(camera);
        Assert.Equal(wide.Y * MathF.Sqrt(3), camera.Projection.M22, 1e-4);
    }

    [Theory]
    [InlineData("Regular", FontWeight.Regular)]
    [InlineData("Unknown", FontWeight.Bold)]
    public void Labels_take_their_typeface_by_name(string name, FontWeight weight)
    {
        // The holder knows Regular only, so an unknown name has no typeface to take and the label
        // ends up Bold.
        new SceneObject("AssetBundlesetterUILabelFonts").Add<AssetBundlesetterUILabelFonts>(holder => holder.m_fonts = [FontWeight.Regular]);
        var thing = new SceneObject("label");
        var label = thing.Add<Label>();
        thing.Add<AssetBundlesetterUILabelSetter>(setter => setter.m_fontName = name);
        Assert.Equal(weight, label.Weight);
    }

    [Fact]
    public void A_scenes_own_loading_sign_is_switched_by_messages()
    {
        var sign = new SceneObject("sign") { Active = false };
        var loading = new SceneObject("loading").Add<Loading>();
        loading.Owner.Send("LoadingOn"); // a scene may have none
        loading.m_Loading = sign;
        loading.Owner.Send("LoadingOn");
        Assert.True(sign.Active);
        loading.Owner.Send("LoadingOff");
        Assert.False(sign.Active);
    }

    [Fact]
    public void What_is_nested_takes_its_place_in_the_world_along_as_its_place_in_the_parent()
    {
        var parent = new SceneObject("parent") { LocalPosition = new Vector3(100, 0, 0) };
        var child = new SceneObject("child") { LocalPosition = new Vector3(10, 0, 0), LocalScale = new Vector3(2) };
        // The child's 10 is kept as its place within the parent, so in the world it moves to 100 +
        // 10 = 110. Its scale stays 2.
        BUtil.Nest(parent, child, false);
        Assert.Equal((new Vector3(110, 0, 0), new Vector3(2)), (child.Position, child.LocalScale));
    }

    [Fact]
    public void Fetched_bundles_that_nobody_renewed_for_a_month_go_when_the_game_starts()
    {
        string old = BundleCache.PathOf("old", 1), young = BundleCache.PathOf("young", 1);
        foreach (var (file, days) in new[] { (old, 31), (young, 29) })
        {
            SafeFile.Write(file, "bundle");
            // Age is judged by the time of the last write, so 31 and 29 days lie on either side of
            // the limit.
            File.SetLastWriteTimeUtc(file, Clock.UtcNow.AddDays(-days));
        }
        // Adding a second loader is enough to start the clearing, and it is done without a step.
        new SceneObject("again").Add<SceneLoader>();
        Assert.Equal((false, true), (File.Exists(old), File.Exists(young)));
    }

    /// <summary>
    /// Looks below the level window only, so a label of the same name elsewhere is not read by
    /// mistake.
    /// </summary>
    static string Text(string name) => SceneObject.Find("player_level")!.Child(name)!.Get<Label>()!.Text;

    void Run(System.Collections.IEnumerator steps)
    {
        var task = SceneLoader.s_inst!.StartTask(steps);
        // Fails the test when the load takes longer than 5 seconds.
        Player.StepUntil(() => task.IsDone, 5, "the load is over");
    }
}
