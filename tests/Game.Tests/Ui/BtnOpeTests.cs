/*
 * Checks BtnOpe, which keeps a button switched off as long as any numbered reason holds, and which
 * switches it off by itself after a click. SetActive blocks touches, SetActiveColor changes the
 * look, and the two are counted apart. A click also locks the related buttons until
 * ReleaseAutoDisable is called or the object is shown again. The counter clicks is shared by all
 * buttons of a test and tells how many clicks got through.
 */
namespace GlassTide.Tests;

public class BtnOpeTests : HeadlessTest
{
    int clicks;

    /// <summary>
    /// Reasons 0 and 1 are both set, so lifting 0 leaves the button off because 1 still holds.
    /// SetActive(true, 33) makes it touchable although 1 was not lifted by its own number.
    /// </summary>
    [Fact]
    public void A_button_works_while_no_reason_holds()
    {
        var (button, operated) = Make("a");
        operated.autoDisable = false;
        operated.SetActive(false, 0);
        operated.SetActive(false, 1);
        Assert.Equal(ButtonState.Normal, button.State);
        operated.SetActiveColor(false, 0);
        Assert.Equal(ButtonState.Disabled, button.State);
        operated.SetActive(true, 0);
        Assert.Equal((true, false), (button.Untouchable, operated.IsActive()));
        operated.SetActive(true, 33);
        Assert.Equal((false, true), (button.Untouchable, operated.IsActive()));
        operated.SetActiveColor(true, 0);
        Assert.Equal(ButtonState.Normal, button.State);
    }

    /// <summary>
    /// Releasing the clicked button frees its relations as well. Hiding and showing its object
    /// frees that button alone, so the related one stays off until it is released itself.
    /// </summary>
    [Fact]
    public void A_click_switches_it_and_its_relations_off_until_they_are_released_or_shown_again()
    {
        var (button, first) = Make("a");
        var (other, second) = Make("b");
        first.relations = [second];
        Step();
        button.Click();
        Assert.Equal((1, true, true, false, false), (clicks, button.Untouchable, other.Untouchable, first.IsActive(), second.IsActive()));
        first.ReleaseAutoDisable();
        Assert.Equal((false, false), (button.Untouchable, other.Untouchable));

        button.Click();
        button.Owner.Active = false;
        button.Owner.Active = true;
        Assert.Equal((false, true), (button.Untouchable, other.Untouchable));
        second.ReleaseAutoDisable();
        button.Enabled = false;
        // A click on a button that is not enabled does nothing: the count stays at 2 and the
        // relation is not locked again.
        button.Click();
        Assert.Equal((2, true), (clicks, second.IsActive()));
    }

    [Fact]
    public void A_handler_that_refuses_the_click_can_release_the_button_at_once()
    {
        var (button, operated) = Make("a");
        // The release runs inside the click, so it lasts only if the lock is laid before the
        // handlers are called; the other way round the button would end up locked.
        button.Clicked += operated.ReleaseAutoDisable;
        Step();
        button.Click();
        Assert.True(operated.IsActive());
    }

    [Fact]
    public void A_button_of_a_status_bar_goes_off_without_looking_so()
    {
        var button = new SceneObject("status").Add<Button>(button => button.Clicked = () => clicks++);
        button.Owner.Add<BtnOpe_Status>();
        Step();
        button.Click();
        // The second click is not counted, so the button is off although its state still says
        // Normal.
        button.Click();
        Assert.Equal((1, ButtonState.Normal), (clicks, button.State));
    }

    (Button, BtnOpe) Make(string name)
    {
        // The button is added before BtnOpe, which works on the button of its own object. Tests
        // that click make a step first, so that BtnOpe has started.
        var thing = new SceneObject(name);
        var button = thing.Add<Button>(button => button.Clicked = () => clicks++);
        return (button, thing.Add<BtnOpe>());
    }
}
