/*
 * Drives the main menu by taps, typing and the back key, and checks which scene, dialog or stored
 * value comes of it. A test usually opens MenuTop with Open, acts through Tap, Escape or Answer,
 * and then reads the result from Settings, the account snapshot or the active scene. Tap and
 * Escape wait 0.6 seconds after their input, so an assertion can follow directly. Static fields
 * such as Webbase.displayMode pass the mode or callback to a screen, and where a test sets one
 * before loading the scene, that order matters.
 */
namespace GlassTide.Tests;

public class MainMenuTests : MenuTest
{
    /// <summary>
    /// Reads the stored snapshot anew on each access, so a comparison shows what was saved and not
    /// what a screen displays.
    /// </summary>
    static string Nickname => AccountSnapshot.ReadPlayer()!.GetText("nickname");

    [Theory]
    [InlineData("button_depot", "Character_Top")]
    [InlineData("button_presentitem", "Card_Collection")]
    [InlineData("button_playerrank", "FriendData")]
    [InlineData("button_option2", "Webbase")]
    [InlineData("button_autojoin", "Webbase")]
    [InlineData("button_credit", "Webbase")]
    [InlineData("button_policy", "Webbase")]
    public void A_button_leads_to_its_screen_and_the_back_key_returns(string button, string scene)
    {
        ShippedData.Copy("web/credit.html", "web/credit.html");
        ShippedData.Copy("web/titleterms.html", "web/titleterms.html");
        Open<MenuTop>(MenuTop.Scene);
        Tap(button);
        AwaitScene(scene);
        Player.Wait(3);
        Escape();
        Await<MenuTop>();
    }

    /// <summary>
    /// Both presses call the handler directly, with no step between them. Tap would wait after the
    /// first, and the second would then meet a scene that had already changed.
    /// </summary>
    [Fact]
    public void A_page_that_opens_lets_nothing_else_open()
    {
        var menu = Open<MenuTop>(MenuTop.Scene);
        foreach (string button in (string[])["button_option2", "button_mypage"])
            menu.OnPressItem(SceneObject.Find(button)!);
        AwaitScene(Webbase.Scene);
        // A second press that was wrongly accepted would need time to replace the scene. Without
        // this pause the assertion could pass too early.
        Player.Wait(1);
        Assert.Equal(Webbase.Scene, Scenes.Active.Name);
    }

    [Fact]
    public void The_home_deck_opens_with_its_card_list()
    {
        Open<MenuTop>(MenuTop.Scene);
        Tap("button_mypage");
        AwaitScene(Mission_SupportSelect2.Scene);
        // The mode tells this way into the scene from others that share it.
        Assert.Equal(Mission_SupportSelect2.ListMode.LM_HOME_DECK_FIRST, Mission_SupportSelect2.s_ListMode);
        Assert.True(Character_CardSelect.s_inst);
    }

    [Theory]
    [InlineData("button_version", "VersionDialog")]
    [InlineData("button_stoneinformation", "JewelDialog")]
    [InlineData("button_playerinformation", "PlayerDialog")]
    [InlineData("button_twitter", "LevelDialog")]
    public void A_preselected_dialog_opens_once_and_the_back_key_closes_only_it(string button, string dialog)
    {
        // The key has to be stored before the scene loads. Scenes.Load stands in for Open, which
        // would go on to await the menu, while here the dialog comes first.
        Settings.SetString(MenuTop.PreselectKey, button);
        Scenes.Load(MenuTop.Scene);
        var window = Player.WaitFor(dialog);
        Player.Wait(1);
        // The key is used up by opening the dialog. If it stayed, the next visit to the menu would
        // open the dialog again.
        Assert.False(Settings.Has(MenuTop.PreselectKey));
        Escape();
        Assert.False(window.Active);
        Assert.True(SceneObject.All<MenuTop>().Single().CanAct);
    }

    /// <summary>
    /// A null result means that the name is refused and the earlier one stays. Spaces and a
    /// backslash around a name are only cut off, while a colour code in brackets, an emoji and a
    /// blank name are refused.
    /// </summary>
    [Theory]
    [InlineData(" 瀬名\\ ", "瀬名")]
    [InlineData("[FF00aa]", null)]
    [InlineData("海🌊", null)]
    [InlineData("  ", null)]
    public void A_name_is_trimmed_and_saved_or_refused_with_another_try(string typed, string? saved)
    {
        string before = Nickname;
        Open<MenuTop>(MenuTop.Scene);
        Tap("button_changename");
        Player.Type(typed);
        Tap("button_send");
        Assert.Equal(saved ?? before, Nickname);
        if (saved != null)
            return;
        Assert.Contains("4005", DialogWords);
        Answer(1);
        // The refused text is still in the field. Selecting it makes the new name replace it;
        // otherwise the two would be joined, and the emoji, for one, would be refused again.
        TextInput.Focused!.SelectAll();
        Player.Type("ナギ");
        Tap("button_send");
        Assert.Equal("ナギ", Nickname);
    }

    [Fact]
    public void A_script_gets_its_name_dialog_back()
    {
        Open<MenuTop>(MenuTop.Scene);
        bool isClosed = false;
        Scenes.LoadAdditive("Changename");
        Player.Wait(.5);
        // The callback stands for the script that opened the dialog. It must have run by the time
        // the dialog's scene object is gone.
        Changename.act = () => isClosed = true;
        Player.Type("あかり");
        Player.Press(Key.Enter);
        Player.Wait(.5);
        Assert.Equal((true, "あかり", null), (isClosed, Nickname, SceneObject.Find("Changename")));
    }

    /// <summary>
    /// The callback receives 0 and the trimmed text on success, or the error's status and the text
    /// as typed on refusal.
    /// </summary>
    [Theory]
    [InlineData(" しずか\\", 0, "しずか")]
    [InlineData("海🌊", 4072, "海🌊")]
    public void A_comment_has_one_try_and_reports_what_became_of_it(string typed, int status, string sent)
    {
        Open<MenuTop>(MenuTop.Scene);
        // Neither row expects -1, so a callback that never runs fails the test.
        var report = (Status: -1, Text: "");
        window_inputcomment.titleStr = "海";
        Scenes.LoadAdditive(InputComment.Scene);
        Player.Wait(.5);
        InputComment.act = (code, text) => report = (code, text);
        Player.Type(typed);
        Tap("button_send");
        // Only a refusal shows a message to answer. After it the window is gone, unlike the name
        // dialog, which lets the player try again.
        if (status != 0)
            Answer(1);
        Assert.Equal((status, sent, null), (report.Status, report.Text, SceneObject.Find(InputComment.Scene)));
    }

    [Fact]
    public void Outside_services_have_a_button_only_with_an_address_and_never_block_for_good()
    {
        Open<MenuTop>(MenuTop.Scene);
        Assert.Null(SceneObject.Find("button_inquiry"));
        Assert.Null(SceneObject.Find("button_changephone"));

        Settings.SetString("ORVAINQUIRY", "https://support.example/main.php?la=ja");
        Uri? opened = null;
        // The assignment records the address and yields true, which tells the caller that the
        // browser opened.
        Device.Browser = address => (opened = address) != null;
        var menu = Open<MenuTop>(MenuTop.Scene);
        Tap("button_inquiry");
        // The menu is blocked right after the tap. The Await below then has to succeed without a
        // back key or an answer.
        Assert.Equal(("support.example", false), (opened?.Host, menu.CanAct));
        Await<MenuTop>();
    }

    [Fact]
    public void Event_levels_stop_at_their_bounds_and_are_kept_only_when_saved()
    {
        var counter = Open<MenuTop>(MenuTop.Scene).m_battle_debug.m_battle_captain;
        Tap("button_twitter");
        int first = counter.level;
        // A step of 100 down passes the lower bound, so the counter stops at min. Closing without
        // saving drops this, and the next opening shows the first level again.
        Tap("Captain/down100");
        Assert.Equal(counter.min, counter.level);
        Tap("close");
        Tap("button_twitter");
        Assert.Equal(first, counter.level);
        Tap("Captain/up1");
        Tap("button_save");
        Tap("close");
        Tap("button_twitter");
        Assert.Equal(first + 1, counter.level);
        Tap("close");
        // Wins lead beyond what anybody would choose.
        EndPoints.SaveEventBattleLevel("t4", 150);
        Tap("button_twitter");
        Assert.Equal(150, counter.level);
        // The menu's first column stays usable beside it. What lies partly below it is not hit by accident.
        Assert.DoesNotContain(Player.Touchable(), item => item.Name is "button_help" or "button_depot");
        // The level dialog is still open here, so this tap proves that the button beside it works.
        Tap("button_playerrank");
        AwaitScene(FriendData.Scene);
    }

    [Fact]
    public void Saving_asks_first_and_leaves_its_date()
    {
        Open<MenuTop>(MenuTop.Scene);
        Tap("button_storage");
        Answer(2);
        Answer(1);
        Await<MenuTop>();
        // The question comes a second time, now with the date that the first save left in the
        // player data.
        Tap("button_storage");
        Assert.Contains(Json.Parse(ParamWatcher.GetPlayerData())!["save_date"]!.Text, DialogWords);
    }

    [Fact]
    public void Options_are_stored_at_once_and_skips_count_from_off()
    {
        Webbase.displayMode = Webbase.WebDisplayMode.MENUOPTION;
        Open<Webbase>(Webbase.Scene);
        Tap("Music/off");
        // The default of -1 tells a stored 0 from a missing key. Effects stay at 100, so switching
        // the music off touches only the music.
        Assert.Equal((0, 0, 100, ""), (Settings.GetInt("SOUNDBGM", -1), VOXEMan.bgmSwitch, Settings.GetInt("SOUNDSE"), Music));
        Tap("Music/on");
        Assert.Equal("sounds/bgm/mypage", Music);

        Webbase.displayMode = Webbase.WebDisplayMode.MENUOPTION2;
        Open<Webbase>(Webbase.Scene);
        Assert.False(BattleInfo2.IsSPMagicSkipEnable());
        // The meaning is turned round: "off" for the specials switches skipping them on.
        Tap("Specials/off");
        Assert.True(BattleInfo2.IsSPMagicSkipEnable());
    }

    /// <summary>
    /// The clock stands at the 21st, 6:00. A start on the 20th at 4:59 still belongs to the 19th,
    /// which gives 19, 20 and 21, so 3 days. One minute later it counts as the 20th and gives 2. A
    /// start on the 25th lies ahead of the clock and gives 1, the least there is.
    /// </summary>
    [Theory]
    [InlineData(20, 4, 59, 3)]
    [InlineData(20, 5, 0, 2)]
    [InlineData(25, 5, 0, 1)]
    public void A_day_of_play_begins_at_five_and_the_first_is_one(int day, int hour, int minute, int days) =>
        Assert.Equal(days, window_playerinformation.DaysPlayed(new(2019, 10, day, hour, minute, 0), new(2019, 10, 21, 6, 0, 0)));
}
