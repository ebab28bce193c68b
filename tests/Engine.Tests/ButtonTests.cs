/*
 * Presses, disables, copies and clicks a button by code, and checks the picture, scale and colour
 * that its sprite is left with. AddButton builds a sprite and a button on one object, and its
 * handler notes each click in a list that the last test reads.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class ButtonTests : WidgetTest
{
    readonly List<string> heard = [];

    Button AddButton(string name, float x = 0, SceneObject? parent = null)
    {
        var sprite = Add(name, x, parent: parent).Add<Sprite>(sprite => sprite.Picture = "plain");
        var button = sprite.Owner.Add<Button>(button =>
            (button.PressedPicture, button.DisabledPicture, button.DisabledTint) = ("pressed", "disabled", new Colour(1, 1, 1, 0.5f)));
        button.Clicked = () => heard.Add(name);
        return button;
    }

    [Fact]
    public void It_shows_its_state_and_comes_back_to_what_others_made_of_it()
    {
        var button = AddButton("button");
        var sprite = button.Get<Sprite>()!;
        Step();
        Input.PushDown(new Vector2(568, 320));
        Player.Wait(0.2);
        // The press itself shrinks the object, from 1 to 0.96.
        Assert.Equal((ButtonState.Pressed, "pressed", 0.96f), (button.State, sprite.Picture, button.Owner.LocalScale.X));
        // Meanwhile a tween lets it grow and somebody changes its colour.
        button.Owner.LocalScale = new Vector3(2);
        sprite.Colour = Colour.Black;
        Input.PushUp(new Vector2(568, 320));
        Player.Wait(0.2);
        // Release takes back only the press: a button that restored remembered values would end at
        // scale 1 and lose the black.
        Assert.Equal(("plain", 2, Colour.Black), (sprite.Picture, button.Owner.LocalScale.X, sprite.Colour));
        button.Enabled = false;
        Assert.Equal((ButtonState.Disabled, "disabled", 0.5f), (button.State, sprite.Picture, sprite.Alpha));
        // Copied while disabled, so the copy must also carry what it needs to look enabled again:
        // alpha 1, not 0.5.
        var copy = button.Owner.Copy(Root).Get<Button>()!;
        copy.Enabled = true;
        Player.Wait(0.2);
        Assert.Equal(("plain", 1, 2), (copy.Get<Sprite>()!.Picture, copy.Get<Sprite>()!.Alpha, copy.Owner.LocalScale.X));
    }

    [Fact]
    public void One_disabled_on_a_hidden_page_looks_so_when_the_page_comes()
    {
        var page = Add("page");
        var button = AddButton("button", parent: page);
        page.Active = false;
        button.Enabled = false;
        page.Active = true;
        // No step runs in between, so the look must be right as soon as the page is active.
        Assert.Equal("disabled", button.Get<Sprite>()!.Picture);
    }

    [Fact]
    public void Code_runs_its_handlers_as_a_tap_would()
    {
        var button = AddButton("button");
        var bell = button.Owner.Add<Recorder>();
        // The list is static and may hold entries from elsewhere.
        Recorder.Heard.Clear();
        button.Tap.Add(new Binding { Target = bell.Owner, Method = "Hit", Argument = 3 });
        button.Click();
        button.Enabled = false;
        // Disabled by now, so this adds no second "button" to the list.
        button.Click();
        Assert.Equal(["button"], heard);
        Assert.Contains("hit 3", Recorder.Heard);
    }
}
