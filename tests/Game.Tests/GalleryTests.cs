/*
 * Opens the gallery's scenes and pages by name, lets them run and draws them, and also checks the
 * gallery's own helpers: the player's values on a lone screen, the scene check and the messages of
 * the player that taps widgets. The list of rooms comes from the content, so a new scene or page
 * is tested without a change here.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>Everything that the content holds can be opened, runs and is drawn without a complaint.</summary>
public class GalleryTests : HeadlessTest
{
    public static TheoryData<string> Everything => new(Rooms.Scenes.Concat(Rooms.Pages.Select(page => "gallery/" + page)));

    [Theory]
    [MemberData(nameof(Everything))]
    public void Every_scene_and_page_runs_and_draws(string name)
    {
        Rooms.Open(name);
        // Each frame is stepped and then drawn, so a complaint from either side fails the room it
        // belongs to.
        for (int i = 0; i < 60; i++)
        {
            Step();
            Renderer.Draw();
        }
    }

    [Fact]
    public void A_screen_that_is_opened_alone_shows_the_player_s_values()
    {
        Rooms.Open(MenuTop.Scene);
        Player.Wait(1);
        var bar = SceneObject.All<StatusBar>().Single();
        Assert.Equal(("150", "999"), (bar.lvLabel!.Text, bar.bpLabel!.Text));
    }

    [Fact]
    public void All_scenes_and_templates_are_free_of_faults()
    {
        Rooms.Offer();
        Assert.Empty(SceneCheck.All());
    }

    [Fact]
    public void A_player_finds_widgets_by_name_and_is_told_what_is_there_instead()
    {
        Rooms.Open("gallery/dialogs");
        Player.Step(2);
        Player.Wait(0.5);
        // The dialog's Dim covers the button, so the tap must fail, name what lies on top and list
        // what can be touched instead.
        var fault = Assert.Throws<PlayFault>(() => Player.Tap("big"));
        Assert.Contains("big at 848,440 cannot be touched: screen/Root/dialog_middle/Dim lies over it", fault.Message);
        Assert.Contains("To touch: Dim, stop, draw", fault.Message);
        Player.Tap("dialog_middle/stop");
        // Once the dialog has closed, the very same tap has to go through.
        Player.StepUntil(() => SceneObject.Find("dialog_middle") == null, 1);
        Player.Tap("big");
        Player.Tap(Player.WaitFor("cell1"));
        Assert.Equal("strip_gold", SceneObject.Find("cell1")!.Get<Sprite>()!.Picture);
    }
}
