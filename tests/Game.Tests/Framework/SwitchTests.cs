/*
 * Follows the SceneLoader from one screen to the next and checks which scenes are loaded and what
 * the new screen is told. Tests offer tiny scenes, set the names of the first and last scene,
 * start the switch and let a few steps pass before they look. Further tests cover the shortcuts,
 * the loading screen, a full restart with new services and the relay scene.
 */
namespace GlassTide.Tests;

public class SwitchTests : ServicesTest
{
    static SceneLoader Loader => SceneLoader.s_inst!;

    public SwitchTests()
    {
        // Each scene holds one object, because Loaded leaves out scenes that are empty.
        foreach (string name in (string[])["First", "Second", "Last"])
            SceneFiles.Offer($"scenes/{name}.xml", $"<scene><object name=\"{name}Thing\"/></scene>");
    }

    [Fact]
    public void A_switch_replaces_the_old_screen_and_the_last_scene_joins_the_first()
    {
        Go(null, "Last");
        Assert.Equal("Last", Loaded());
        Go("First", "Last");
        Assert.Equal("First, Last", Loaded());
        Go("Second", null);
        Assert.Equal("Second", Loaded());
        // Nothing was cleared: the same again.
        Loader.KickoffBuiltinScene = "Last";
        // The first scene is still "Second" from the switch before, as a switch does not clear the
        // names. Two calls in a row must still begin with the same two scenes.
        Loader.Go();
        Loader.Go();
        Step(4);
        Assert.StartsWith("Second, Last", Loaded());
        (Loader.AdditionBuiltinScene, Loader.KickoffBuiltinScene) = (null, "First");
        // With no first scene set, the last one stands alone and replaces both old ones.
        Loader.GoBattle();
        Step(4);
        Assert.Equal("First", Loaded());
    }

    [Fact]
    public void Shortcuts_tell_the_next_screen_how_to_open()
    {
        foreach (string name in (string[])["Character_Top", "CommuSelect3", "UseScriptsInAssetBundle"])
            SceneFiles.Offer($"scenes/{name}.xml", "<scene><object name=\"x\"/></scene>");
        Loader.GoCharacter_TopSub("Home");
        Step(4);
        // The choices are left in static fields for the next screen to read, so the return scene
        // of this later call must replace "Home".
        Loader.GoCharacterDepot_Top("Shop");
        Step(4);
        Assert.Equal(("Shop", Character_Top.selectTabNo.Sub, Character_Top.CharacterTopMode.CTM_DEPOT),
            (Character_Top.s_returnSceneName, Character_Top.s_selectTabNo, Character_Top.s_CharacterTopMode));
        Loader.GoTrainingSelect();
        Step(4);
        Assert.Equal(CommuSelCtrl3.Mode.Training, CommuSelCtrl3.mode);
        // This shortcut loads two scenes, with the one for scripts first.
        Assert.Equal("UseScriptsInAssetBundle, CommuSelect3", Loaded());
    }

    [Fact]
    public void The_new_screen_is_told_to_go_when_the_loading_screen_closes()
    {
        var screen = new SceneObject("Home").Add<HomeScreen>();
        Loader.LoadingGUIOn(true);
        Step(2);
        Loader.Owner.Send("ForceKickoffCallback", screen.Owner);
        Assert.True(screen.Went);
        Assert.False(Loader.IsLoadingGUIOn());
        screen.Went = false;
        // The loading screen is closed already, yet the new screen must be told again.
        Loader.Owner.Send("ForceKickoffCallback", screen.Owner);
        Assert.True(screen.Went);
    }

    [Fact]
    public void A_full_restart_brings_new_services_and_the_first_scene()
    {
        var old = Services;
        // Left open on purpose: after the restart no dimmer may remain from it.
        MsgDlg.Open("battle_cont_0", null, true);
        Step(2);
        // With 2 the old services stay alive; the call with 0 further down replaces them.
        Loader.finish_error(2);
        Step(2);
        Assert.True(old);
        Inbox.Post(static () => Loader.finish_error(0));
        Step(6);
        // The variable still holds a reference, so this relies on the comparison of SceneObject,
        // which treats a destroyed object as null. Assert.Null would look at the reference alone.
        Assert.True(old == null);
        Assert.Equal("Boot", Scenes.Active.Name);
        Assert.Equal((true, true, true, false), ((bool)SceneLoader.s_inst!, MsgDlg.IsValid(), ErrDlg.IsValid(), MsgDlg.IsBgOpening()));
        Assert.Null(SceneLoader.s_inst!.SceneName);

        // It works without anything left, too.
        SceneObject.Find("DontDestroyOnLoadObjects")!.DestroyNow();
        // Static, so it can be called when no loader is left. Exactly one must exist afterwards.
        SceneLoader.GoHomeWithLogin();
        Step(6);
        Assert.Single(SceneObject.All<SceneLoader>());
    }

    [Fact]
    public void The_relay_scene_runs_what_was_left_for_it_once()
    {
        int runs = 0;
        SceneRelay.act = () => runs++;
        var relay = new SceneObject("relay").Add<SceneRelay>();
        Step(2);
        // The relay switches itself off after running. Switched on again it finds nothing to run,
        // so the count stays at 1.
        relay.Enabled = true;
        Step();
        Assert.Equal((1, false), (runs, relay.Enabled));
    }

    /// <summary>
    /// Either name may be null, which leaves that scene out. The four steps give the switch time to
    /// finish.
    /// </summary>
    void Go(string? first, string? last)
    {
        (Loader.AdditionBuiltinScene, Loader.KickoffBuiltinScene) = (first, last);
        Loader.Go();
        Step(4);
    }

    /// <summary>
    /// Names the scenes in the order in which they are loaded, without the surviving one that holds
    /// the services.
    /// </summary>
    static string Loaded() => string.Join(", ", Scenes.Loaded.Where(scene => scene != Scenes.Surviving && scene.Objects.Count > 0).Select(scene => scene.Name));

    sealed class HomeScreen : Component
    {
        public bool Went;

        [Message] void Go() => Went = true;
    }
}
