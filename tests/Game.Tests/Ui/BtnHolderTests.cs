/*
 * Checks the locks that BtnHolder lays on named elements and how each kind of BtnElem turns a lock
 * into a state of its button, sprite, camera or list. Requests go by name or to all, and are
 * remembered for elements that are added afterwards. Most tests lock, try a touch, unlock and try
 * again. Elements take part after a step, which is why Add makes one before it returns.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class BtnHolderTests : KitTest
{
    /// <summary>
    /// A request for all wipes out the earlier ones by name: x was switched off, yet a new x is on
    /// after SetActiveAll(true). Elements may share a name and are then switched together.
    /// </summary>
    [Fact]
    public void Elements_that_come_later_follow_what_was_asked_for_until_a_scene_is_loaded()
    {
        BtnHolder.SetActiveAll(false);
        BtnHolder.SetActive("free", true);
        Assert.Equal((false, true), (Add("a").isEnable, Add("free").isEnable));
        BtnHolder.SetActive("x", false);
        BtnHolder.SetActiveAll(true);
        Assert.Equal((true, true), (BtnHolder.Get("a")![0].isEnable, Add("x").isEnable));

        BtnHolder.SetActive("x", false);
        var second = Add("x");
        Assert.Equal([false, false], BtnHolder.Get("x")!.Select(element => element.isEnable));
        // When one x is destroyed, the request for that name goes with it, so the next x begins
        // switched on.
        second.Owner.DestroyNow();
        Assert.True(Add("x").isEnable);

        BtnHolder.SetActiveAll(false);
        // Showing a scene empties the holder and ends the lock on all, as the null and the new
        // enabled x show.
        Show("");
        Assert.Null(BtnHolder.Get("x"));
        Assert.True(Add("x").isEnable);
    }

    /// <summary>
    /// Nothing changes until the step is over, and then false wins as the later request. It is
    /// remembered too, since an element added afterwards is off.
    /// </summary>
    [Fact]
    public void Of_late_requests_the_last_one_counts_after_the_updates()
    {
        var element = Add("button_cp");
        BtnHolder.SetActiveLate("button_cp", true);
        BtnHolder.SetActiveLate("button_cp", false);
        Assert.True(element.isEnable);
        Step();
        Assert.Equal((false, false), (element.isEnable, Add("button_cp").isEnable));
    }

    /// <summary>
    /// The second value is how the locked button looks: some elements block the touch and leave it
    /// Normal, others show it as Disabled. Either way no tap may come through until the lock ends.
    /// </summary>
    [Theory]
    [InlineData("<BtnElem/><BtnOpe autoDisable='false'/>", ButtonState.Normal)]
    [InlineData("<BtnElem_BoxCollider/>", ButtonState.Normal)]
    [InlineData("<BtnElem_Status/>", ButtonState.Normal)]
    [InlineData("<BtnElem_MyPagePresent hit='#.' spr='#.' lab='#Label'/>", ButtonState.Normal)]
    [InlineData("<BtnElem_UIButton/>", ButtonState.Disabled)]
    [InlineData("<BtnElem_UIButton2/>", ButtonState.Disabled)]
    [InlineData("<BtnElem_UIButton3/>", ButtonState.Disabled)]
    [InlineData("<BtnElem_ButtonMember/>", ButtonState.Disabled)]
    [InlineData("<BtnElem_MyPageMenu/>", ButtonState.Disabled)]
    [InlineData("<BtnElem_MyPageMenu2/>", ButtonState.Disabled)]
    public void A_locked_button_takes_no_tap(string element, ButtonState looks)
    {
        Show($"<use template='button' tap='#Ear.Note'>{element}</use>");
        BtnHolder.SetActiveAll(false);
        Player.TapAt(OnScreen(0, 0));
        Assert.Equal((0, looks), (Heard.Count, The<Button>("button").State));
        BtnHolder.SetActiveAll(true);
        Player.TapAt(OnScreen(0, 0));
        Assert.Single(Heard);
    }

    /// <summary>
    /// With the flag set, the BtnElem_UIButton2 button keeps working through the lock, while
    /// without it the same element is Disabled in the theory above. A menu button with bLock set
    /// stays off when the lock ends, and the figure hands both changes on to its other components.
    /// </summary>
    [Fact]
    public void Some_keep_out_of_a_lock_or_of_its_end_and_others_pass_it_on()
    {
        Character_CardDetail.s_DisableTutorial = true;
        Show("""
            <use template="button" name="exempt"><BtnElem_UIButton2/></use>
            <use template="button" name="closed"><BtnElem_MyPageMenu/></use>
            <object name="figure"><KitEar/><BtnElem_CharaDetail/><CameraPostion/><BtnElem_CameraPostion/></object>
            <object name="arrow"><Sprite/><BtnElem_UIWidget/><BtnElem_UISprite disabledColor="#ff0000"/></object>
            """);
        BtnHolder.SetActiveAll(false);
        Assert.Equal((true, false), (The<Button>("exempt").Enabled, The<CameraPostion>("figure").Enabled));
        Assert.Equal((false, new Colour(1, 0, 0)), (The<Sprite>("arrow").Enabled, The<Sprite>("arrow").Colour));
        The<BtnElem_MyPageMenu>("closed").bLock = true;
        BtnHolder.SetActiveAll(true);
        Assert.False(The<Button>("closed").Enabled);
        Assert.Equal(["touch False", "touch True"], The<KitEar>("figure").Heard);
    }

    /// <summary>
    /// Twenty cells make the list long enough to scroll. While they are locked, no gesture may move
    /// it.
    /// </summary>
    [Theory]
    [InlineData("<use template='drag_cell'/>")]
    [InlineData("<object><Sprite width='660' height='62'/><Button/><BtnElem_UIButton3/></object>")]
    [InlineData("<use template='cards/list_cell'/>")]
    public void Locked_cells_hold_their_list_still_and_during_a_tutorial_also_afterwards(string cell)
    {
        Show($"<use template='grid_list'>{Times(20, _ => cell)}</use>");
        BtnHolder.SetActiveAll(false);
        Assert.False(Scrolls());
        // With this setting the end of the lock does not free the list. After its removal
        // SetActiveAll(true) is called again, as the cells take the setting into account when they
        // are switched.
        Settings.SetInt("SupportSelectScroll", 1);
        BtnHolder.SetActiveAll(true);
        Assert.False(Scrolls());
        Settings.Remove("SupportSelectScroll");
        BtnHolder.SetActiveAll(true);
        Assert.True(Scrolls());

        // On a cell, in the gap below it, and by the wheel.
        bool Scrolls()
        {
            // All three gestures are tried before the place is read, so false means that none of
            // them moved the list, and true that at least one did.
            Player.Drag(OnScreen(0, -21), new Vector2(0, 100));
            Player.Drag(OnScreen(0, -56), new Vector2(0, 100));
            Input.PushWheel(-2);
            Player.Wait(.5);
            return The<ScrollView>("View").Part.Y > .001f;
        }
    }

    static BtnElem Add(string name)
    {
        var element = new SceneObject(name).Add<BtnElem>();
        Step();
        return element;
    }
}
