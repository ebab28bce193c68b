/*
 * Checks the rules behind the card screens directly on the loaded cards: sort order, stored sort
 * keys, filter keys and the auto-composition settings. The constructor loads the player's cards,
 * and the tests then call CardSort, CardFilter and autojoin_root3. These keep their state in
 * static members, so a test sets the key or mode it depends on before it calls them. Only the last
 * test opens a page.
 */
using static GlassTide.CardFilter;

namespace GlassTide.Tests;

/// <summary>The rules of sorting, filtering and the auto-composition, without their screens.</summary>
public sealed class CardRuleTests : CardTest
{
    /// <summary>
    /// xUnit makes a new instance for each case, so the cards are loaded afresh every time. The
    /// loading runs as a task and needs steps to finish.
    /// </summary>
    public CardRuleTests()
    {
        var loading = Team.StartTask(OwnedCards.Load(isHome: false));
        Player.StepUntil(() => loading.IsDone);
    }

    [Theory]
    [InlineData("level_h", true)]
    [InlineData("rare_l", false)]
    [InlineData("magics_h", true)]
    [InlineData("propertylevel_l", false)]
    [InlineData("element", false)]
    [InlineData("create_date", false)]
    public void The_order_does_not_depend_on_the_one_before_and_point_cards_stand_at_one_end(string key, bool pointCardsFirst)
    {
        CardSort.m_sortItem = key;
        // The same cards are sorted from two opposite starting orders. The results agree only if
        // the comparison settles every pair; ties would keep a trace of the order before.
        List<TeamInfo.MemberCards> cards = [.. Team.m_MemberCardList], reversed = [.. Enumerable.Reverse(cards)];
        CardSort.Sort(cards);
        reversed.Sort(CardSort.SortProc2);
        Assert.Equal(cards, reversed);
        Assert.Equal(pointCardsFirst, CardSort.isPointCardTop());
        // Depending on the key, the three cards at the start or at the end must be point cards.
        Assert.All(pointCardsFirst ? cards[..3] : cards[^3..], card => Assert.True(card.m_pi!.IsPointCard));
    }

    /// <summary>
    /// spd_h is offered in CM_ORDER and stays. create_date is not offered there, nor spd_h in the
    /// other two modes, so rare_l takes its place and is also written back to the setting.
    /// </summary>
    [Theory]
    [InlineData(CardSort.CharaSelectMode.CM_ORDER, "spd_h", "spd_h")]
    [InlineData(CardSort.CharaSelectMode.CM_ORDER, "create_date", "rare_l")]
    [InlineData(CardSort.CharaSelectMode.CM_ORDERPOINT, "spd_h", "rare_l")]
    [InlineData(CardSort.CharaSelectMode.CM_ORDERHOME, "spd_h", "rare_l")]
    public void A_stored_sort_key_holds_only_where_it_is_offered(CardSort.CharaSelectMode mode, string stored, string loaded)
    {
        Settings.SetString("CSCM_NORMAL", stored);
        CardSort.s_CardSortMode = mode;
        CardSort.loadSortItem();
        Assert.Equal((loaded, loaded), (CardSort.m_sortItem, Settings.GetString("CSCM_NORMAL")));
    }

    /// <summary>
    /// Each row names a key, a card that passes it and one that does not, so a key that lets
    /// everything or nothing through fails.
    /// </summary>
    [Theory]
    [InlineData("Rarity_N", "ps_nagi01", "ps_nagi02")]
    [InlineData("nagi", "ps_nagi02", "ps_imoto01")]
    [InlineData("ATBGauge_Up", "ps_nagi01", "ps_nagi02")]
    [InlineData("SkillSpeedUp", "ps_nagi02", "ps_nagi01")]
    [InlineData("SpecialAttackEnemyall", "ps_nagi02", "ps_nagi01")]
    [InlineData("SpecialSpddown", "ps_nagi02", "ps_nagi01")]
    [InlineData("SpecialAttackUp", "ps_imoto04", "ps_imoto02")]
    [InlineData("Expup", "mt_sand", "ps_nagi01")]
    [InlineData("Speedup", "pt_spd", "pt_exp")]
    [InlineData("Lockoff", "ps_nagi01", "pt_exp")]
    [InlineData("Multiple", "ps_nagi01", "mt_sand")]
    [InlineData("Propertyon", "ps_sorane03", "ps_nagi01")]
    [InlineData("Reinforce02", "ps_imoto04", "ps_sorane03")]
    [InlineData("ReinforceLight", "ps_nagi03", "ps_nagi01")]
    [InlineData("ModelOn", "ps_nagi01", "mt_sand")]
    public void A_key_tells_cards_apart(string key, string passes, string fails) =>
        Assert.Equal((true, false), (subRefinementItem(KindOf(passes), key), subRefinementItem(KindOf(fails), key)));

    [Fact]
    public void A_key_is_offered_once_the_games_cards_differ_in_it()
    {
        // With no passive on any card, neither Passiveon nor Passiveoff would divide the cards, so
        // neither is offered. A single card with a passive brings both back.
        foreach (var card in ParamWatcher.mst_persona_array)
            card.mst_passive_id = "";
        Assert.Equal(["Rarity_SR", "LimitBreak", "Lockon"], Offered("Rarity_SR", "Rarity_SR2", "LimitBreak", "Lockon", "Passiveon", "Passiveoff"));
        ParamWatcher.mst_persona_array["ps_nagi01"]!.mst_passive_id = "pv_canopy";
        Assert.Equal(["Passiveon", "Passiveoff"], Offered("Passiveon", "Passiveoff"));

        // Intersect keeps the order of the keys asked for, so the expected lists follow the
        // arguments and not the window.
        static IEnumerable<string> Offered(params string[] keys) => keys.Intersect(KeysOf(CharaSelectMode.CM_MATERIAL).Select(key => key.key));
    }

    [Fact]
    public void The_auto_composition_page_edits_the_servers_settings_and_ignores_absurd_rarities()
    {
        autojoin_root3.SetState("""
            {"game_setting": {"auto_point_exchange": 1,
                "auto_composite_rarity": [{"rarity": 1, "setting": 2}, {"rarity": 3, "setting": 0}, {"rarity": 2000000000, "setting": 1}]}}
            """);
        // Index 0 holds the point exchange and index n the setting for rarity n. Rarity 2 is
        // missing and becomes -1; the huge rarity is skipped and does not lengthen the array.
        Assert.Equal([1, 2, -1, 0], autojoin_root3.s_states!);
        Webbase.displayMode = Webbase.WebDisplayMode.MENUAUTOJION;
        Scenes.Load(Webbase.Scene);
        Player.TapWhenReady("Rarity3/AJBT_EXCHANGE");
        // A rarity at -1 gets no row on the page.
        Assert.False(SceneObject.Find("Rarity2"));
        CloseWindow();
        // Cleared so that the values below can only come from the server's answer, where the tap
        // has turned rarity 3 from 0 to 3.
        autojoin_root3.s_states = null;
        autojoin_root3.SetState(Ask(Service.login_check(false)).ToText());
        Assert.Equal([1, 2, -1, 3], autojoin_root3.s_states!);
    }
}
