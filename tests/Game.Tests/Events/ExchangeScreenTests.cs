/*
 * Checks the exchange lists of the Ranking screen: how many exchanges are offered, what is asked
 * and sent before one is paid, and where the back key leads. Most tests first set holdings with
 * Hold or alter a reply with Change, then open a list with Open, since the list is built from what
 * it finds at that moment. Taps then go through Offers, which looks the rows up afresh on each use
 * because a page turn or an exchange may rebuild them.
 */
using static GlassTide.Ranking.RankingMode;

namespace GlassTide.Tests;

public class ExchangeScreenTests : EventTest
{
    static List<exchange_button> Offers => SceneObject.All<exchange_button>();

    /// <summary>
    /// The result is the smaller of owned / price and limit - taken. 25 held at a price of 10 gives
    /// 2; a limit of 5 with 4 taken leaves 1, and with 7 taken gives 0, not -2. A limit of 0 means
    /// no limit, and a price of 0 gives 1 rather than a division by zero.
    /// </summary>
    [Theory]
    [InlineData(25, 10, 0, 0, 2)]
    [InlineData(25, 10, 5, 4, 1)]
    [InlineData(25, 10, 5, 7, 0)]
    [InlineData(25, 0, 0, 0, 1)]
    public void The_count_is_bounded_by_what_is_held_and_by_the_limit(int owned, int price, int limit, int taken, int most) =>
        Assert.Equal(most, Ranking.MostExchanges(owned, price, limit, taken));

    [Fact]
    public void An_exchange_asks_first_pays_and_stays_on_its_page()
    {
        Hold("flt_medal", 10);
        var screen = Open(RM_FLTEXCHANGE);
        // This cell turns to the next page. The single get_privilege_list below shows that the
        // page comes out of the reply already held.
        TapInList(SceneObject.Find("999999999999")!);
        Await<Ranking>();
        Assert.Single(Sent, "get_privilege_list");
        string first = Offers[0].privilegeID;

        TapInList(Offers[0].Owner, "button_exchange");
        Player.TapWhenReady("button_max");
        Player.TapWhenReady("button_yes");
        Player.Wait(.6);
        // The window names the medals before and after: the largest count costs 9 of the 10 held.
        Assert.Contains("10 → 1", DialogWords);
        Answer(1);
        // The first yes only leads to a second question, so nothing may have been sent yet.
        Assert.DoesNotContain("get_privilege", Sent);
        Player.TapWhenReady("button_yes");
        Answer(2);
        Answer(1);
        Await<Ranking>();
        // One medal is left, the same offer still heads the page, so the list did not jump back to
        // its first page, and its button is off.
        Assert.Equal(("1", first, false), (screen.m_ExchangePoint.Text, Offers[0].privilegeID, Offers[0].m_button!.Enabled));
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(0, 1)] // the refusal says why
    public void No_more_is_offered_than_the_player_has_room_for(int room, int most)
    {
        Hold("flt_medal", 60);
        // The limit is set to the cards now held plus room, so it works whatever the account
        // starts with.
        LeaveRoomForCards(room);
        Open(RM_FLTEXCHANGE);
        TapInList(Offers.First(offer => offer.privilegeID == "ex_flt_medal_mt_sand").Owner, "button_exchange");
        // With 60 medals held, room is what bounds the count. No room still gives 1, so that the
        // exchange can be tried and refused.
        Assert.Equal(most, window_powuppoint.s_maxLv);
    }

    [Fact]
    public void A_character_offer_may_have_a_page_and_shows_its_card_when_it_is_taken()
    {
        Hold("flt_medal", 60);
        // The change must be in place before Open, because the reply is altered at the moment it
        // is requested.
        Change("get_privilege_list", reply => reply["privileges"]![0]!["url"] = "help.html");
        var screen = Open(RM_FLTEXCHANGE);
        TapInList(Offers[0].Owner, "button_info");
        Player.Wait(1);
        // While the page is open the list behind it takes no taps; the back key closes the page
        // alone.
        Assert.False(screen.CanAct);
        Player.Press(Key.Escape);
        Await<Ranking>();

        TapInList(Offers[0].Owner, "button_exchange");
        Player.TapWhenReady("button_yes");
        Answer(2);
        Answer(1);
        var window = Player.WaitFor(CharaGetCtrl.GetRootName()).Get<CharaGetCtrl>()!;
        Player.Wait(1);
        Assert.DoesNotContain("キャラクター", window.m_dlgTitleLabel.Text);
        Player.TapWhenReady(window.m_okButton.Owner);
        Await<Ranking>();
        // The text says that no exchange is left, so the row was refreshed after the card was
        // shown.
        Assert.Equal("あと0回", Offers[0].m_limitText!.Text);
    }

    [Theory]
    [InlineData("missing.html")]
    [InlineData("../save.data")]
    public void A_page_that_cannot_be_loaded_is_told_and_the_list_works_again(string page)
    {
        Change("get_privilege_list", reply => reply["privileges"]![0]!["url"] = page);
        var screen = Open(RM_ITEMEXCHANGE);
        TapInList(Offers[0].Owner, "button_info");
        Player.Wait(1);
        // The log is searched for the last part of the path only: "save.data" for "../save.data".
        ExpectLog(Path.GetFileName(page));
        Assert.Contains("読み込みに失敗", DialogWords);
        Answer(1);
        Await<Ranking>();
        Assert.True(screen.m_itemexchangeObj.ActiveInScene);
    }

    [Fact]
    public void The_guide_is_dimmed_with_her_screen()
    {
        Hold("flt_medal", 60);
        Open(RM_FLTEXCHANGE);
        Player.Wait(1);
        // Her material is fetched before the window opens, so the same object is read while she is
        // dimmed and after.
        var surface = GuideWin.s_inst!.winChar.winChar!.GetBelow<MeshRenderer>()!.Material;
        TapInList(Offers[0].Owner, "button_exchange");
        Player.Wait(.6);
        Assert.InRange(surface.GetVector("veil").W, .7f, .8f);
        Player.Tap("button_no");
        Await<Ranking>();
        Assert.Equal(0, surface.GetVector("veil").W);
    }

    [Fact]
    public void The_item_list_has_tabs_and_a_refinement_and_leads_back_to_the_item_exchange()
    {
        // An item bound to the character "nagi" serves as the probe: absent on the first tab,
        // present under gifts, and gone again once the list is refined to "toma".
        var gift = ParamWatcher.mst_item_array.First(item => item.mst_chara_id == "nagi");
        Hold(gift.mst_item_id, 1);
        Open(RM_ITEMEXCHANGE);
        Player.Tap("button_items");
        Player.WaitFor("tab_gift");
        Await<Ranking>();
        Assert.DoesNotContain(SceneObject.All<giftbase>(), row => row.m_itemID == gift.mst_item_id);
        Assert.Contains(SceneObject.All<giftbase>(), row => row.m_itemID == "support_point"); // an offer takes them
        Player.Tap("tab_gift");
        Await<Ranking>();
        Assert.Contains(SceneObject.All<giftbase>(), row => row.m_itemID == gift.mst_item_id);

        Player.Tap("button_refine");
        Player.StepUntil(() => SceneObject.All<filterbutton_root>().Count > 0);
        Player.TapWhenReady(SceneObject.All<filterbutton_root>().First(key => key.m_value == "toma").Owner);
        Await<Ranking>();
        Assert.DoesNotContain(SceneObject.All<giftbase>(), row => row.m_itemID == gift.mst_item_id);

        Player.Press(Key.Escape);
        Player.WaitFor("OfferList");
        // The way back from the exchange itself must survive the detour through the item list.
        Assert.Equal("ShopLoader", Ranking.s_RankingFrom);
    }

    [Fact]
    public void The_item_list_leads_back_to_the_medal_exchange_if_it_was_opened_there()
    {
        Open(RM_FLTEXCHANGE);
        Player.Tap("button_items");
        Player.WaitFor("tab_gift");
        Await<Ranking>();
        Player.Press(Key.Escape);
        Player.WaitFor("MedalList");
    }
}
