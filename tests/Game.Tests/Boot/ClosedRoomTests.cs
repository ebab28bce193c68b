/*
 * Drives the scenes whose file contains "closed_room" through the loader's fade, kickoff and
 * loading screen, then checks what stands in the room and how the player leaves it. The
 * constructor offers a hub scene with a single object, so coming home is seen by "Hub" being
 * found. Enter works the loader and returns the room's root object, from which both tests search.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The screens that stand in for others, reached behind wipe and loading screen; the hub is an empty scene here.</summary>
public class ClosedRoomTests : OperationTest
{
    public ClosedRoomTests()
    {
        SceneFiles.Offer("scenes/MyPageV2Kicker.xml", """<scene><object name="Hub"/></scene>""");
        Status(Service.masterdata2());
        ShortCutCtrl.SetActive(true);
    }

    /// <summary>
    /// The cases are read from the scene files themselves, so a scene that gains or loses the text
    /// "closed_room" joins or leaves the theory without an edit here.
    /// </summary>
    public static TheoryData<string> Closed =>
        new(Rooms.Scenes.Where(scene => File.ReadAllText(Path.Combine(Folders.Program, "scenes", scene + ".xml")).Contains("closed_room")));

    static SceneLoader Loader => SceneLoader.s_inst!;

    [Theory]
    [MemberData(nameof(Closed))]
    public void It_uncovers_itself_has_the_guide_say_so_and_leads_home(string scene)
    {
        var room = Enter(scene);
        Assert.Contains(room.GetAllBelow<Label>(), label => label.Text.Contains("まだ開いて"));
        Assert.All(room.GetAllBelow<RoomSign>(), sign =>
            Assert.True(File.Exists(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(sign.Place))), sign.Place));
        // A value is planted first, so that its absence at the hub proves that going home removed
        // it.
        Settings.SetString("mv2kNext", "MissionSel");
        Player.Tap("button_home");
        Player.WaitFor("Hub", 1);
        Assert.False(Settings.Has("mv2kNext"));
    }

    [Fact]
    public void It_is_named_after_its_mode_and_the_back_key_closes_one_thing_at_a_time()
    {
        Ranking.s_RankingMode = Ranking.RankingMode.RM_FLTEXCHANGE;
        var room = Enter("Ranking");
        Assert.Equal(("メダル交換", ShortCutCtrl.Location.FLTExchange), (room.Get<ClosedRoom>()!.Titles[0].Text, ShortCutCtrl.location));
        foreach (string opener in (string[])["button_level", "shortcut_tab"])
        {
            Player.Tap(opener);
            Player.Wait(.6);
            Assert.True(MsgDlg.IsBgOpening(), opener);
            Player.Press(Key.Escape);
            Player.Wait(.6);
            // Escape may close the window only: the room itself has to be alive still, and only
            // the next Escape leads to the hub.
            Assert.True(room && !MsgDlg.IsBgOpening(), opener);
        }
        Player.Press(Key.Escape);
        Player.WaitFor("Hub", 1);
    }

    SceneObject Enter(string scene)
    {
        Loader.FadeOut(0);
        Loader.KickoffBuiltinScene = scene;
        Loader.Go(loadingGUI: true);
        Player.StepUntil(() => !Loader.IsLoadingGUIOn(), 5, "the end of the loading screen");
        Player.Wait(1.5);
        return SceneObject.Find("ClosedRoom")!;
    }
}
