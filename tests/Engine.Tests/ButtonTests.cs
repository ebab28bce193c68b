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
        Assert.Equal((ButtonState.Pressed, "pressed", 0.96f), (button.State, sprite.Picture, button.Owner.LocalScale.X));
        // Meanwhile a tween lets it grow and somebody changes its colour.
        button.Owner.LocalScale = new Vector3(2);
        sprite.Colour = Colour.Black;
        Input.PushUp(new Vector2(568, 320));
        Player.Wait(0.2);
        Assert.Equal(("plain", 2, Colour.Black), (sprite.Picture, button.Owner.LocalScale.X, sprite.Colour));
        button.Enabled = false;
        Assert.Equal((ButtonState.Disabled, "disabled", 0.5f), (button.State, sprite.Picture, sprite.Alpha));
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
        Assert.Equal("disabled", button.Get<Sprite>()!.Picture);
    }

    [Fact]
    public void Code_runs_its_handlers_as_a_tap_would()
    {
        var button = AddButton("button");
        var bell = button.Owner.Add<Recorder>();
        Recorder.Heard.Clear();
        button.Tap.Add(new Binding { Target = bell.Owner, Method = "Hit", Argument = 3 });
        button.Click();
        button.Enabled = false;
        button.Click();
        Assert.Equal(["button"], heard);
        Assert.Contains("hit 3", Recorder.Heard);
    }

    [Fact]
    public void Toggles_of_a_group_let_go_of_each_other()
    {
        var changes = new List<string>();
        Toggle AddToggle(string name, SceneObject parent) =>
            AddArea<Toggle>(name, parent.Children.Count * 100, parent: parent).Owner.Get<Toggle>()!;
        var (tabs, cells) = (Add("tabs"), Add("cells", y: 200));
        Toggle[] all = [AddToggle("a", tabs), AddToggle("b", tabs), AddToggle("c", cells)];
        foreach (var toggle in all)
        {
            toggle.Group = 1;
            toggle.Changed = on => changes.Add($"{toggle.Owner.Name} {on}");
        }
        all[0].On = all[2].On = true;
        Step();
        Player.Tap("b");
        Player.Tap("b");
        Assert.Equal([false, true, true], all.Select(toggle => toggle.On));
        Assert.Equal("c True, a True, a False, b True", string.Join(", ", changes));
    }

    [Fact]
    public void A_slider_follows_the_finger_in_its_steps()
    {
        var values = new List<float>();
        var bed = Add("slider").Add<Sprite>(sprite => (sprite.Width, sprite.Height) = (200, 10));
        var slider = bed.Owner.Add<Slider>(slider => (slider.Steps, slider.Changed) = (5, values.Add));
        Step();
        Player.Drag(new Vector2(568, 320), new Vector2(120, 0));
        Assert.Equal([0.5f, 0.75f, 1], values);
        Assert.Equal(1, slider.Value);
    }
}
