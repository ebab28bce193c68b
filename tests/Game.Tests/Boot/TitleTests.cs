/*
 * Checks what the title screen does apart from starting the game: the back key, the menu, web
 * pages, the id label and the account buttons. Most tests open something over the title, close it
 * again and finish with Touch and Reach(Phase.CopyAsked), which shows that the title still takes a
 * touch and had not started meanwhile. The last test needs no screen and only sets the clock.
 */
using static GlassTide.BootLoader2;

namespace GlassTide.Tests;

public class TitleTests : BootTest
{
    [Fact]
    public void The_back_key_asks_on_the_title_only_and_the_answer_counts()
    {
        Launch();
        // Pressed before the title stands. The key must have no effect then, and must not be kept
        // and answered once the title is reached.
        Player.Press(Key.Escape);
        Reach(Phase.Title);
        Assert.False(MsgDlg.IsBgOpening());
        Player.Press(Key.Escape);
        Player.Wait(.6);
        Assert.Contains("終了しますか", Message);
        // With the question open, the key closes it and the game goes on. The next press asks
        // anew, and only answer 2 quits.
        Player.Press(Key.Escape);
        Player.Wait(.6);
        Assert.False(MsgDlg.IsBgOpening() || World.HasQuit);
        Player.Press(Key.Escape);
        Answer("終了しますか", 2);
        Assert.True(World.HasQuit);
    }

    [Fact]
    public void The_menu_tells_the_id_and_touches_meanwhile_leave_the_title_alive()
    {
        LaunchToTitle();
        Player.Tap("button_menu");
        // Calls the handler directly, so the background gets its click whatever window lies above
        // it.
        Boot.OnClickBG();
        Choose("player_id");
        Player.Wait(1);
        Boot.OnClickBG();
        Assert.Equal("100000001", Boot.m_offline_playerid.m_playerId.Text);
        Player.Tap("IdWindow/ok");
        Choose("button_menu");
        Player.Wait(.6);
        Player.Press(Key.Escape);
        Player.Wait(.6);
        Assert.Equal((Phase.Title, false, false), (Boot.ph, MsgDlg.IsBgOpening(), Boot.m_offline_menu.Owner.Active));
        Touch();
        Reach(Phase.CopyAsked);
    }

    [Fact]
    public void A_page_opens_once_and_can_be_read_before_the_first_copy()
    {
        LaunchToTitle();
        // The second and third calls come while the first page is still on its way, yet one
        // Webbase may exist in the end.
        for (int i = 0; i < 3; i++)
        {
            Boot.OnClickOpenURL();
            Player.Step();
        }
        Player.Wait(.5);
        Assert.Single(SceneObject.All<Webbase>());
        Assert.False(ErrDlg.IsOpening());
        Player.Press(Key.Escape);
        Player.Wait(.5);
        Assert.Empty(SceneObject.All<Webbase>());
        // The key that closed the page must not also bring up the question about quitting.
        Assert.False(MsgDlg.IsBgOpening());
        Touch();
        Reach(Phase.CopyAsked);
    }

    [Fact]
    public void A_touch_on_the_id_copies_it_and_starts_nothing()
    {
        Install();
        Launch();
        Settings.SetString("UCID", "100000001");
        Reach(Phase.Title);
        Choose("PlayerID");
        Answer("コピーしました", 1);
        Assert.Equal(("100000001", Phase.Title), (Device.Clipboard, Boot.ph));
    }

    [Fact]
    public void The_account_service_is_offered_only_where_there_is_one()
    {
        LaunchToTitle();
        Player.Tap("button_menu");
        Player.Wait(1);
        Assert.All((string[])["button_regist", "button_bridge", "button_info", "stones", "take_over", "refund_info", "refund_form"],
            name => Assert.False(SceneObject.Find(name), name));

        // Until here the test has stored no host and none of the buttons may exist. The new launch
        // after Quit is what picks the setting up.
        Settings.SetString("ORVAHOST", "https://accounts.example");
        World.Quit();
        Uri? opened = null;
        LaunchToTitle();
        // Keeps the address instead of opening it; the comparison with null makes the delegate
        // return true.
        Device.Browser = address => (opened = address) != null;
        Player.Tap("button_regist");
        Choose("register");
        Assert.Equal(("accounts.example", true), (opened!.Host, MsgDlg.IsBgOpening()));
        // Imitates the player going to the browser and coming back, after which the title must
        // take touches again.
        World.Pause(true);
        Player.Step();
        World.Pause(false);
        Player.Wait(.5);
        Touch();
        Reach(Phase.CopyAsked);
    }

    /// <summary>
    /// Japan is nine hours ahead of UTC, so 15:00:00Z is midnight there. Each pair of rows takes
    /// the last second before a change and the first one after it.
    /// </summary>
    [Theory]
    [InlineData("2019-10-24T14:59:59Z", 0)]
    [InlineData("2019-10-24T15:00:00Z", 1)]
    [InlineData("2020-03-15T14:59:59Z", 1)]
    [InlineData("2020-03-15T15:00:00Z", 2)]
    public void The_period_of_the_notice_is_counted_in_Japan(string now, int period)
    {
        Clock.UtcNow = DateTimeOffset.Parse(now, System.Globalization.CultureInfo.InvariantCulture).UtcDateTime;
        Assert.Equal(period, TimePeriod());
    }
}
