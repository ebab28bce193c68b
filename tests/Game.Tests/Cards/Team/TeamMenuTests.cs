/*
 * Plays the team menu from its buttons: the ways to other screens and back, the resets, the
 * purchase of a depot and the entry through Character_TopDumy. Most tests open the menu with
 * OpenMenu, act through the player's taps and then compare the menu's static state, the team data
 * or the saved account. Questions go through Agree, whose double tap also shows that an action is
 * carried out once. Card list and team data outlive the single screens and are dropped on the way
 * home.
 */
using static GlassTide.Character_Top;
using static GlassTide.Character_TopDumy;

namespace GlassTide.Tests;

public class TeamMenuTests : TeamMenuTest
{
    [Fact]
    public void Every_pane_leads_to_its_screen_and_back_to_its_tab()
    {
        OpenMenu();
        Assert.StartsWith("カードは、潮から", GuideWords);
        var list = List;
        (selectTabNo Tab, string Button, string Scene)[] ways =
        [
            (selectTabNo.Main, "deck", Mission_SupportSelect2.Scene), (selectTabNo.Main, "powerup", CharacterCardPowUpGUI.Scene),
            (selectTabNo.Main, "traits", CharacterCardPowUpGUI.Scene), (selectTabNo.Main, "sale", CharacterCardSale.Scene),
            (selectTabNo.Main, "boosters", CardFilter.Scene), (selectTabNo.Sub, "subcards", Character_DepotEdit.Scene),
            (selectTabNo.Sub, "subpowerup", CharacterCardPowUpGUI.SubScene), (selectTabNo.Sub, "subexchange", CharacterCardSale.SubScene),
        ];
        foreach (var (tab, button, scene) in ways)
        {
            // The tab is tapped every time, since the buttons of the other tab are not at hand.
            Player.Tap(tab == selectTabNo.Main ? "tab_main" : "tab_sub");
            Player.TapWhenReady($"button_{button}");
            // The menu's instance must be gone as well, or the later wait for the menu could be
            // met by the old one.
            Player.StepUntil(() => !Character_Top.s_inst && IsOpen(scene), 10, scene);
            Player.Wait(3);
            Player.Press(Key.Escape);
            AwaitMenu();
            // The button stands on both sides just to name the failing way; what is compared is
            // the current tab and the stored one.
            Assert.Equal((button, tab, tab), (button, s_selectTabNo, loadTabNo()));
        }
        // The same list object has survived all the detours, so the cards were not loaded anew for
        // each screen.
        Assert.Same(list, List);
        Player.Press(Key.Escape);
        AwaitScene(MyPageV2Kicker.Scene);
        Assert.False(List || Character_CardDetail.SelectIDInfo.inst || TeamInfo.jsontext != null);
    }

    [Fact]
    public void Another_screens_reply_is_not_taken_for_the_team()
    {
        OpenMenu();
        int cards = Team.m_MemberCardList.Count;
        // With the team dropped, the menu finds only a foreign reply in the shared text. It has to
        // recognise that and fetch the team, so the card count matches the earlier one.
        Team.TeamInfoDelete();
        TeamInfo.jsontext = """{"ranking":[]}""";
        OpenMenu();
        Assert.Equal(cards, Team.m_MemberCardList.Count);
    }

    [Fact]
    public void The_back_key_closes_only_the_medals()
    {
        var menu = OpenMenu(tab: selectTabNo.Sub);
        Player.Tap("button_medals");
        Player.Wait(1);
        // While the medals are open the menu refuses input, so the back key reaches them and not
        // the way home.
        Assert.False(menu.CanAct);
        Player.Press(Key.Escape);
        Player.Wait(1);
        Assert.True(menu.CanAct);
    }

    [Fact]
    public void The_resets_ask_first_and_spare_the_costume()
    {
        OpenMenu();
        // One costume and one HP booster are set, because the reset must remove the second and
        // keep the first.
        foreach (var (position, id) in new[] { (BoosterDeck.POS_COSTUME, NagiRare), (BoosterDeck.POS_HP1, Akari) })
            BoosterDeck.SetPersona("nagi", new() { m_position = position, m_persona_id = id, m_mst_persona_id = CardOf(id).name });
        Team.TeamInfoUpload(null);
        Ask(Service.subcardsave(Nagi, [new() { m_user_subpersona_id = 1, m_position = SubDeck.POS_AP1 }]));
        Player.Tap("button_unboost");
        Player.Wait(.6);
        // Escape declines the question, so the boost has to be still there.
        Player.Press(Key.Escape);
        AwaitMenu();
        Assert.True(BoosterDeck.GetBoostHP("nagi") > 0);

        Agree("button_unboost", "AskBoosters");
        Assert.Equal((0, NagiRare), (BoosterDeck.GetBoostHP("nagi"), BoosterDeck.GetCostumePersona("nagi")?.m_persona_id));
        // The booster reset leaves the sub card in place; only the second reset, on the other tab,
        // takes it off.
        Assert.Single(CardOf(Nagi).scs!);
        Player.Tap("tab_sub");
        Assert.Contains("取り外しました", Agree("button_subclear", "AskSubCards"));
        Assert.Empty(CardOf(Nagi).scs ?? []);
    }

    [Fact]
    public void A_reset_that_cannot_be_saved_is_told_and_restarts_the_game()
    {
        Ask(Service.subcardsave(Nagi, [new() { m_user_subpersona_id = 1, m_position = SubDeck.POS_AP1 }]));
        OpenMenu(tab: selectTabNo.Sub);
        // The save file stays blocked until the error dialog opens, so the write fails; its button
        // is tapped after the block has ended.
        WhileBlocked("savedata.data", () =>
        {
            Player.Tap("button_subclear");
            Player.Wait(.6);
            Player.Tap("AskSubCards/button_yes");
            Player.StepUntil(ErrDlg.IsOpening);
        });
        Player.TapWhenReady("Button1");
        AwaitScene("Boot");
    }

    [Fact]
    public void A_depot_is_bought_once_and_the_limit_is_told_before_the_price()
    {
        OpenMenu(CharacterTopMode.CTM_DEPOT);
        int price = ParamWatcher.GetUseItemCount("depot_extension");
        int jewels = ParamWatcher.GetJewelCount();
        int depots = List.mCardDepotManager.Depots.Count;
        Assert.Contains($"→ {depots + 1} 個", Agree("button_extend", "AskDepot"));
        // Agree has tapped twice, yet the price is taken once and one depot is added.
        Assert.Equal((jewels - price, depots + 1), (ParamWatcher.GetJewelCount(), List.mCardDepotManager.Depots.Count));

        // The new price equals the jewels held before the purchase, which is more than what is
        // left now. The refusal comes without a question, so ReadOutcome is enough.
        ParamWatcher.GetUseItemJO("depot_extension")!["count"] = jewels;
        Player.Tap("button_extend");
        Assert.StartsWith("共鳴石が不足", ReadOutcome());
        // The limit now equals the depots owned while the price is still out of reach. Both
        // reasons apply, and the limit must be the one told.
        ParamWatcher.settings["depot_no_max"] = depots + 1;
        Player.Tap("button_extend");
        Assert.StartsWith("これ以上", ReadOutcome());
    }

    [Fact]
    public void A_refused_depot_is_not_reported_as_bought()
    {
        OpenMenu(CharacterTopMode.CTM_DEPOT);
        // The account is emptied of items after the menu has opened, so the refusal comes from the
        // service and not from what the menu shows.
        AccountSnapshot.ChangePlayer(player => player["items"] = Json.Array([]));
        Assert.DoesNotContain("増やしました", Agree("button_extend", "AskDepot"));
    }

    /// <summary>
    /// Each row gives the code, the screen it opens, the mode the menu must have on the way back
    /// and the scene behind the menu. The depot row alone ends in MenuTop2.
    /// </summary>
    [Theory]
    [InlineData(CharacterTopDumyMode.CTD_DECKEDIT, "Mission_SupportSelect", CharacterTopMode.CTM_DECK, "MyPageV2Kicker")]
    [InlineData(CharacterTopDumyMode.CTD_TOKUSEIUP, "CharacterCardPowUp", CharacterTopMode.CTM_DECK, "MyPageV2Kicker")]
    [InlineData(CharacterTopDumyMode.CTD_SALEMAIN, "CharacterCardSale", CharacterTopMode.CTM_DECK, "MyPageV2Kicker")]
    [InlineData(CharacterTopDumyMode.CTD_CADEDIT, "CardFilter2", CharacterTopMode.CTM_DECK, "MyPageV2Kicker")]
    [InlineData(CharacterTopDumyMode.CTD_DEPOTIN, "Character_DepotEdit", CharacterTopMode.CTM_DEPOT, "MenuTop2")]
    public void The_side_door_opens_a_screen_whose_way_back_leads_through_the_menu(
        CharacterTopDumyMode code, string scene, CharacterTopMode mode, string beyond)
    {
        // OpenMenu is not used here, so this test itself sets neither the menu's mode nor its
        // return scene.
        s_characterTopDumyMode = code;
        SceneLoader.s_inst!.GoTo(Character_TopDumy.Scene);
        Player.StepUntil(() => IsOpen(scene) && !SceneObject.Find(Character_TopDumy.Scene));
        Player.Wait(3);
        Player.Press(Key.Escape);
        AwaitMenu();
        Assert.Equal(mode, s_CharacterTopMode);
        Player.Press(Key.Escape);
        AwaitScene(beyond);
    }
}
