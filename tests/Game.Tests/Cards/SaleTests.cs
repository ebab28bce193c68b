/*
 * Sells and exchanges cards through the sale screen and checks the shown amounts against the
 * account. Each test opens the screen in one mode, ticks cards and answers the question that
 * follows. Await then returns once the screen takes taps again, which is also when the labels and
 * the save may be compared. Locked cards, cards in use and refused sales are covered along with
 * the ways out of the screen.
 */
using GlassTide.Gallery;
using static GlassTide.CharacterCardSale;

namespace GlassTide.Tests;

public sealed class SaleTests : CardTest
{
    [Fact]
    public void A_sale_brings_the_shown_gold_once_and_spares_locked_cards_and_those_in_use()
    {
        var screen = Open(CardSaleMode.CSM_SALE);
        int gold = Gold, held = OwnedCards.CountHeld(false);
        TapCards(Akari, Nagi);
        // The first press starts the lock mode, in which taps lock cards instead of ticking them;
        // the second press ends it. Nagi was ticked before and must lose the tick by being locked.
        Player.Tap("button_lock");
        TapCards(Nagi, NagiRare);
        Player.Tap("button_lock");
        Await<CharacterCardSale>();
        // Two locked cards and one in the team: no tap takes hold, and Akari stays the only one
        // ticked.
        TapCards(Nagi, NagiRare, Team.m_TeamMembers[0].CardOrDefault);
        Assert.Equal([Akari], Team.Ticked.Select(card => card.ID));
        string price = screen.m_needpoint.Text;

        Player.Tap("button_sell");
        Player.TapWhenReady("AskSale/button_yes");
        // A second click after the confirmation, which must not sell or pay again.
        screen.OnClickPowUpOK();
        Await<CharacterCardSale>();
        Assert.Equal((price, $"{Gold}", $"{held - 1}"), ($"{Gold - gold}", screen.m_haspoint.Text, screen.m_hascard.Text));
        Assert.Null(Saved(Akari));
        Assert.True(Saved(Nagi)!.GetBool("locked"));
    }

    [Fact]
    public void An_exchange_brings_the_shown_medals_and_relics_and_its_mode_is_remembered()
    {
        var screen = Open(CardSaleMode.CSM_SALE);
        Player.Tap("button_lock");
        Player.TapWhenReady("button_toggle");
        Await<CharacterCardSale>();
        // The card must have a trait to bring relics, and must be free, as a card in use could not
        // be ticked.
        string withTrait = List.lstCards.Last(card => OwnedCards.HasTrait(card) && card.PowerUpIndex == TeamInfo.MemberCards.Free).ID;
        // The first tap locks the card and the second unlocks it, so it can be exchanged
        // afterwards and nothing is ticked meanwhile.
        TapCards(withTrait);
        TapCards(withTrait);
        Assert.Equal((true, 0, false), (List.m_isLockMode, screen.selectCount, screen.m_exchage.Enabled));
        Player.Tap("button_lock");
        Await<CharacterCardSale>();
        TapCards(withTrait);
        string medals = screen.m_needmedal.Text;
        // Noted before the exchange: 5 held and 2 gained must give 7.
        int relics = relic_root.s_hasN + relic_root.s_getN;
        Assert.True(relic_root.s_getN > 0);
        Player.Tap("button_exchange");
        Player.TapWhenReady("AskExchangeTrait/button_yes");
        Await<CharacterCardSale>();
        Assert.Equal((medals, relics), (screen.m_hasmedal.Text, ParamWatcher.GetItemCount("tokusei_reric01")));

        Player.Press(Key.Escape);
        AwaitScene(Character_Top.Scene);
        // Asks for the sale again, yet the list has to open for the exchange, the mode chosen
        // last.
        Open(CardSaleMode.CSM_SALE);
        Assert.Equal(Character_CardSelect.ListMode.LM_EXCHANGE, Character_CardSelect.s_ListMode);
    }

    [Fact]
    public void Exchanged_sub_cards_leave_the_list()
    {
        var screen = Open(CardSaleMode.CSM_SUB_EXCHANGE);
        string id = KindOf("sp_kai01").ID;
        int medals = ParamWatcher.GetItemCount(submedal_root.ZeroMedal);
        TapCards(id);
        string gain = screen.m_getzeromedal.Text;
        Player.Tap("button_subexchange");
        Player.TapWhenReady("button_yes");
        Await<CharacterCardSale>();
        Assert.DoesNotContain(List.lstCards, card => card.ID == id);
        Assert.Equal(gain, $"{ParamWatcher.GetItemCount(submedal_root.ZeroMedal) - medals}");
    }

    [Fact]
    public void Escape_cancels_the_question_and_a_refusal_keeps_the_selection()
    {
        var screen = Open(CardSaleMode.CSM_SALE);
        TapCards(Akari);
        Player.Tap("button_sell");
        // The question needs time to come up; Escape should then close it and not the screen.
        Player.Wait(1.5);
        Player.Press(Key.Escape);
        Await<CharacterCardSale>();
        Assert.Equal(1, screen.selectCount);

        // Locks the card through the service without telling the screen, which still offers it.
        // The sale is thus refused only when it is carried out.
        Ask(Service.cardlock([Akari], [], false));
        Player.Tap("button_sell");
        Player.TapWhenReady("AskSale/button_yes");
        Assert.Contains("4115", AwaitDialog());
        Answer(1);
        Await<CharacterCardSale>();
        Assert.Equal((1, true), (screen.selectCount, Saved(Akari) != null));
    }

    [Fact]
    public void The_shortcut_menu_leaves_through_the_relay_scene_with_nothing_ticked()
    {
        Open(CardSaleMode.CSM_SALE);
        TapCards(Akari);
        Player.Tap("shortcut_tab");
        Player.TapWhenReady("002");
        AwaitScene(Character_TopDumy.Scene);
        Assert.Equal(Character_TopDumy.CharacterTopDumyMode.CTD_RETURN_SC, Character_TopDumy.s_characterTopDumyMode);
        Assert.Empty(Team.Ticked);
    }

    CharacterCardSale Open(CardSaleMode mode)
    {
        CardRooms.OpenSale(mode);
        return Await<CharacterCardSale>();
    }
}
