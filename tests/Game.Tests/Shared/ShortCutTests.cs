using static GlassTide.ShortCutCtrl;

namespace GlassTide.Tests;

/// <summary>The shortcut menu over a screen that has only its tab; the hub is an empty scene here.</summary>
public class ShortCutTests : ServicesTest
{
    bool allows = true;
    /// <summary>
    /// Counts how often the menu has told the screen of a choice. Choose expects exactly 1, so it
    /// can be used only once in a test.
    /// </summary>
    int notices;

    public ShortCutTests()
    {
        // Takes the place of the real hub, and its one object lets Choose see that the scene has
        // come.
        SceneFiles.Offer("scenes/MyPageV2Kicker.xml", """<scene><object name="Hub"/></scene>""");
        SceneFiles.Offer("templates/test_tab.xml", """<template name="test_tab"><use template="screen"><use template="shortcut_tab"/></use></template>""");
        SceneFiles.Template("test_tab")!.Copy();
        // Without a depot count, buttons 015 and 016 would be grey.
        ParamWatcher.player = new() { ["depot_count"] = 1 };
        SetActive(true);
        SetUp(Location.Others, () => allows, () => notices++);
        Step();
    }

    /// <summary>
    /// The buttons are inactive while the menu is closed, so they have to be looked for among
    /// inactive objects too.
    /// </summary>
    IEnumerable<ShortCutBtn> Buttons => Services.GetAllBelow<ShortCutBtn>(inactiveToo: true);

    /// <summary>
    /// Counts a button only if it is both switched off and tinted, so one that merely looks grey or
    /// merely does not react is missing from the list.
    /// </summary>
    string Grey => string.Join(' ', Buttons
        .Where(button => !button.Get<BtnOpe>()!.IsActive() && button.label!.Colour != Colour.White).Select(button => button.Owner.Name));

    [Theory]
    [InlineData("001", "", "", "")]
    [InlineData("002", "GachaTop", "", "")]
    [InlineData("003", "EventTop", "", "")]
    [InlineData("004", "MissionTop", "", "")]
    [InlineData("005", "CommuSelect", "", "")]
    [InlineData("006", "Character_TopDumy", "deck_choice", "CTD_DECKEDIT")]
    [InlineData("007", "Character_TopDumy", "deck_choice", "CTD_POWERUPMAIN")]
    [InlineData("008", "Character_TopDumy", "deck_choice", "CTD_SALEMAIN")]
    [InlineData("009", "Character_TopDumy", "deck_choice", "CTD_TOKUSEIUP")]
    [InlineData("010", "Character_TopDumy", "deck_choice", "CTD_TOPSUB")]
    [InlineData("011", "Ranking", "", "RM_FLTEXCHANGE ShopLoader MyPageV2Kicker")]
    [InlineData("012", "Ranking", "", "RM_ITEMEXCHANGE ShopLoader MyPageV2Kicker")]
    [InlineData("013", "Notice", "", "MENUINFO")]
    [InlineData("014", "MenuTop", "", "")]
    [InlineData("015", "Character_TopDumy", "deck_choice", "CTD_DEPOTIN")]
    [InlineData("016", "Character_TopDumy", "deck_choice", "CTD_DEPOTOUT")]
    public void A_choice_tells_the_hub_where_to_go(string button, string next, string music, string parameters)
    {
        // Old values show that a choice overwrites the destination and removes mv2kBack instead of
        // leaving a way back from an earlier trip.
        Settings.SetString("mv2kNext", "old");
        Settings.SetString("mv2kBack", "old");
        Choose(button);
        Assert.Equal((next, music, false), (Settings.GetString("mv2kNext"), Settings.GetString("mv2kBGM"), Settings.Has("mv2kBack")));
        // The statics of the different destinations are joined in one line, so a single text can
        // cover a deck mode, a web page, or a ranking mode together with the two places to return
        // to.
        Assert.Contains(parameters,
            $"{Character_TopDumy.s_characterTopDumyMode} {Webbase.displayMode} {Ranking.s_RankingMode} {Ranking.s_RankingFrom} {ShopLoader.s_ShopLoaderFrom}");
    }

    [Theory]
    [InlineData(Location.Mission, MissionPh.SupportSel, "004", "サポート選択", "SupportSel")]
    [InlineData(Location.Mission, MissionPh.FinalCheck, "004", "最終確認", "FinalCheck")]
    [InlineData(Location.Event, MissionPh.CommuEvent, "003", "コミュイベント", "CommuEventSelect")]
    [InlineData(Location.Event, MissionPh.OpponentSel2, "003", "対戦者選択", "Ranking")]
    [InlineData(Location.Event, MissionPh.EventExtensionBase + 2, "003", "深い海", "EventExtension2")]
    [InlineData(Location.Tour, MissionPh.FinalCheck, "004", "任務", "MissionTop")]
    public void An_areas_button_leads_back_to_where_the_player_left_it(Location area, MissionPh reached, string button, string caption, string next)
    {
        CommuSelCtrl3.eventNew = false;
        // The number above EventExtensionBase is the index into these texts: 2 gives the caption
        // 深い海 and the destination EventExtension2.
        ShortCutCtrl_Add.s_MissionPhTexts = ["", "", "深い海"];
        SetLocation(area);
        // The phase is credited to the area set just before, so the order matters. Moving on to
        // Gacha must not lose it. A tour is no such area, so its button keeps the plain caption
        // and leads to MissionTop.
        SetMissionPh(reached);
        SetLocation(Location.Gacha);
        Assert.Equal(caption, Buttons.First(one => one.Owner.Name == button).label!.Text);
        Choose(button);
        Assert.Equal((next, area == Location.Tour ? "" : "battle_choice"), (Settings.GetString("mv2kNext"), Settings.GetString("mv2kBGM")));
        // Only the CommuEvent phase marks the event as new, and only the choice of an opponent
        // selects the pvp ranking.
        Assert.Equal((reached == MissionPh.CommuEvent, next == "Ranking"), (CommuSelCtrl3.eventNew, Ranking.s_RankingID == "pvp"));
    }

    [Theory]
    [InlineData(Location.Tour)]
    [InlineData(Location.Others)]
    public void A_screen_outside_missions_and_events_renames_no_button(Location place)
    {
        string[] captions = [.. Buttons.Select(button => button.label!.Text)];
        SetLocation(place);
        SetMissionPh(MissionPh.SupportSel);
        Assert.Equal(captions, Buttons.Select(button => button.label!.Text));
    }

    [Fact]
    public void Where_the_player_is_the_button_is_grey_and_an_empty_depot_too()
    {
        // The deck screens count as one place, so all five of their buttons turn grey together.
        SetLocation(Location.DeckTopSub);
        Assert.Equal("006 007 008 009 010", Grey);
        SetLocation(Location.MyPage);
        ParamWatcher.player!.Remove("depot_count");
        // LastLocation keeps the present place, as the grey 001 shows, but works the buttons out
        // again, so that the missing depot count takes effect on 015 and 016.
        SetLocation(Location.LastLocation);
        Assert.Equal("001 013 015 016", Grey);
        PullOut();
        Assert.Throws<PlayFault>(() => Player.Tap("001"));
    }

    [Fact]
    public void The_tab_opens_it_when_pulled_or_held_if_the_screen_allows()
    {
        var tab = Player.PlaceOf("shortcut_tab");
        // Two separate reasons to stay shut: first the screen's callback refuses, then the menu is
        // inactive while the callback agrees.
        allows = false;
        Player.Tap("shortcut_tab");
        allows = true;
        SetActive(false);
        Player.Tap("shortcut_tab");
        SetActive(true);
        Assert.False(IsMenuDispOn());

        Player.Drag(tab, new(200, 0));
        Player.Wait(.5);
        Assert.True(IsMenuDispOn() && MsgDlg.IsBgOpening());
        Player.Press(Key.Escape);
        Player.Wait(.5);

        // Holding the tab opens the menu without a release: not yet after .45 seconds, but within
        // the second that follows.
        Input.PushDown(tab);
        Player.Wait(.45);
        Assert.False(IsMenuDispOn());
        Player.Wait(1);
        // Letting go of the tab is no tap beside the buttons.
        Input.PushUp(tab);
        Player.Wait(.5);
        Assert.True(IsMenuDispOn());
    }

    [Fact]
    public void A_tap_beside_the_buttons_closes_it_but_not_one_that_slipped_off_a_button()
    {
        PullOut();
        // Pressed on button 002 and let go 700 units further on, which must neither choose the
        // button nor count as a tap beside it.
        Player.Drag(Player.PlaceOf("002"), new(700, 0));
        Player.Wait(.5);
        Assert.True(IsMenuDispOn());
        // Down and up within one frame, as a touchpad taps.
        Input.PushDown(new(900, 300));
        Input.PushUp(new(900, 300));
        Player.Wait(.5);
        // Closing is no choice, so the screen hears nothing, and the menu can be pulled out again
        // afterwards.
        Assert.Equal((false, false, 0), (IsMenuDispOn(), MsgDlg.IsBgOpening(), notices));
        PullOut();
    }

    [Fact]
    public void The_first_choice_stands_even_if_it_comes_while_the_panel_opens()
    {
        Player.Tap("shortcut_tab");
        // Seven frames leave the panel still on its way when 004 is tapped. The second choice
        // calls Click directly, so it reaches button 002 whatever covers it and must be ignored by
        // the menu itself.
        Step(7);
        Player.Tap("004");
        SceneObject.Find("002")!.Get<Button>()!.Click();
        Player.StepUntil(() => notices == 1, 1);
        Assert.False(MayOpen());
        // Once a choice is made, switching the menu off must not cancel it: Jump still goes where
        // 004 leads.
        SetActive(false);
        Jump();
        Assert.Equal("MissionTop", Settings.GetString("mv2kNext"));
    }

    void PullOut()
    {
        Player.Tap("shortcut_tab");
        Player.Wait(.5);
        Assert.True(IsMenuDispOn());
    }

    /// <summary>
    /// Goes the whole way of a choice. The menu and its background must be closed, and the screen
    /// told once, before Jump is called, for the scene change waits for that call.
    /// </summary>
    void Choose(string button)
    {
        PullOut();
        Player.Tap(button);
        Player.Wait(.5);
        Assert.Equal((1, false, false), (notices, IsMenuDispOn(), MsgDlg.IsBgOpening()));
        Jump();
        Player.WaitFor("Hub", 1);
    }
}
