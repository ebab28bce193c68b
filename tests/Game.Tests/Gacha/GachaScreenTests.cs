/*
 * Checks how the gacha screen opens, scrolls, switches tabs and is left, mostly without finishing
 * a draw. What home asks for is passed in static fields that must be set before Open, and changes
 * to the server's answers must come before it too, since the list is fetched on opening. Visitor
 * waits until the list takes taps, after which the tests tap by name and read positions or visible
 * cells. One test lets a monkey tap at random and demands that the way home stays open.
 */
namespace GlassTide.Tests;

public class GachaScreenTests : GachaScreenTest
{
    [Fact]
    public void Each_tab_shows_its_own_cells_and_the_back_key_leaves()
    {
        Open();
        Assert.Equal($"{Memory} {Dawn}", ShownCells);
        Assert.Equal($"{Count("jewel")}", Gui.m_presentButton.m_ItemName.Text);
        foreach (var (tab, cells) in new[] { ("tab_event", "000030_Event"), ("tab_ticket", "0000_ticket"), ("tab_normal", "000040_Normal") })
        {
            Player.Tap($"Tabs/{tab}");
            Assert.Equal(cells, ShownCells);
        }
        Assert.False(Gui.m_ListGrid.Owner.Child("000040_Normal/buttons/button_info")!.Get<Button>()!.Enabled);
        Player.Press(Key.Escape);
        Player.StepUntil(static () => Scenes.Active.Name == MyPageV2Kicker.Scene);
    }

    [Theory]
    [InlineData(GachaTopGUI.selectTabNo.Event, "000030_Event/button1")]
    [InlineData(GachaTopGUI.selectTabNo.Ticket, "0000_ticket")]
    public void The_tab_that_a_sign_at_home_asks_for_holds_for_one_visit(GachaTopGUI.selectTabNo tab, string button)
    {
        // Button1 declines the draw, and the list must come back on the tab it was left on.
        // Opening the screen again without a new request then shows the first tab.
        GachaTopGUI.selectTab = tab;
        Open();
        Player.Tap(button);
        Player.TapWhenReady("Button1");
        Visitor.AwaitList();
        Player.Tap("Tabs/tab_normal");
        Player.Tap("000040_Normal/button1");
        Player.TapWhenReady("Button1");
        Visitor.AwaitList();
        Open();
        Assert.Equal($"{Memory} {Dawn}", ShownCells);
    }

    [Fact]
    public void The_list_opens_at_the_banner_that_home_asks_for_once()
    {
        PutAllOnFirstTab();
        Open();
        // The height of the first banner's button serves as the mark: after the jump, the
        // requested banner's button must stand there, within 10 units.
        var top = Player.PlaceOf(Gui.FindBanner("banner_memory")!.Owner.Child("buttons/button1")!);
        GachaTopGUI.s_JumpBaner = "banner_dawn";
        Open();
        Assert.Equal(top.Y, Player.PlaceOf(Gui.FindBanner("banner_dawn")!.Owner.Child("buttons/button1")!).Y, 10f);
        Assert.Null(GachaTopGUI.s_JumpBaner);
    }

    [Fact]
    public void The_guide_has_left_when_the_place_of_the_draw_covers_the_list()
    {
        Open();
        var window = Gui.m_ADVGacha.guideWinTwCtrl!.Get<Panel>()!;
        // Her window must have been fully visible first, or the zero at the end would prove
        // nothing.
        Player.StepUntil(() => window.Alpha == 1, 5, "her words");
        Player.Tap($"{Memory}/button1");
        Player.TapWhenReady("Button2");
        Visitor.Await(GachaTopGUI.Phase.Request);
        Assert.Equal(0, window.Alpha);
    }

    [Fact]
    public void After_a_draw_a_tap_on_the_guide_s_words_goes_on()
    {
        Open();
        Visitor.DrawUntilResult($"{Memory}/button1");
        Player.StepUntil(static () => SceneObject.Find("GuideTap") is { ActiveInScene: true }, 5, "her words");
        Player.Wait(1);
        Player.TapAt(Player.PlaceOf("GuideTap"));
        Visitor.AwaitList();
    }

    [Fact]
    public void A_tab_is_found_again_where_it_was_left()
    {
        // The normal tab keeps its own banner, so that there is another tab to go to and come back
        // from.
        PutAllOnFirstTab(exceptTab: "normal");
        Open();
        float top = Gui.m_ListView.Owner.LocalPosition.Y;
        Player.Wheel("Banners/View", -2);
        Player.Wait(1);
        float left = Gui.m_ListView.Owner.LocalPosition.Y;
        Assert.True(left > top + 20);
        Player.Tap("Tabs/tab_normal");
        Player.Wait(.5);
        // The other tab starts at the top, although this one was scrolled: each keeps its own
        // position.
        Assert.Equal(top, Gui.m_ListView.Owner.LocalPosition.Y, 1f);
        Player.Tap("Tabs/tab_special");
        Player.Wait(.5);
        Assert.Equal(left, Gui.m_ListView.Owner.LocalPosition.Y, 1f);
    }

    [Fact]
    public void The_back_key_closes_the_information_page_and_not_the_screen()
    {
        Open();
        Player.Tap($"{Memory}/gacha.html");
        Player.Wait(1);
        // The button is hidden while the page is open, so its return shows that Escape closed the
        // page and left the screen standing.
        Assert.False(Gui.m_presentButton.root.Active);
        Player.Press(Key.Escape);
        Visitor.AwaitList();
        Assert.True(Gui.m_presentButton.root.Active);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_monkey_breaks_nothing_and_the_way_out_stays_open(int seed)
    {
        ShortCutCtrl.SetActive(false);
        // The two buttons spared are kept out of the monkey's reach. A fixed seed makes its
        // choices repeatable, and the diary is printed when a round fails.
        var monkey = new Monkey(seed, seconds => Step(1, seconds)) { Spares = static item => item.Name is "button_back" or "shortcut_tab" };
        for (int round = 0; round < 4; round++)
        {
            Open();
            // Round 0 stays at the list, rounds 1 and 3 start at the reveal of ten cards, and
            // round 2 at that of a single one.
            Gui.AmendDraw = round % 2 == 1 ? Gallery.Draws.MakeTen : null;
            if (round > 0)
                Visitor.DrawUntilReveal($"{Dawn}/button1");
            monkey.Rage(25);
            // Wherever the monkey stopped, up to 80 tries lead home: a tap on a button that
            // carries a draw onward if one can be touched, otherwise Escape.
            for (int tries = 0; tries < 80 && !HasLeft(); tries++)
            {
                Player.Wait(.7);
                if (Player.Touchable().Find(item => item.Name is "fullscreenBtn" or "ok") is { } next)
                    Player.Tap(next);
                else
                    Player.Press(Key.Escape);
            }
            Assert.True(!Complaints.Any() && HasLeft(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
        }

        static bool HasLeft() => Scenes.Active.Name == MyPageV2Kicker.Scene;
    }

    [Fact]
    public void Without_a_list_the_player_is_told_and_led_back()
    {
        Refuse("gacha/gacha_list");
        // Loads the scene directly, because Open waits for a list that never comes here.
        Scenes.Load(GachaTopGUI.Scene);
        Player.TapWhenReady("Button1");
        Player.StepUntil(static () => Scenes.Active.Name == MyPageV2Kicker.Scene);
    }

    /// <summary>The shipped banners fit without scrolling.</summary>
    static void PutAllOnFirstTab(string exceptTab = "none") => ChangeList(reply =>
    {
        // A banner whose type contains exceptTab, in upper or lower case, keeps its tab; all
        // others move to the first.
        foreach (var view in reply["view"]!.Items.Where(view => !view.GetText("type").Contains(exceptTab, StringComparison.OrdinalIgnoreCase)))
            view["type"] = "special";
    });
}
