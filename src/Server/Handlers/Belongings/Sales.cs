namespace GlassTide.Server;

/// <summary>Cards are sold for gold or exchanged for medals and relics.</summary>
static class Sales
{
    const string Limit = "sell_select_count";

    /// <summary>The relics that come back for the traits of exchanged cards. Those over the item's limit are lost: the screen has asked.</summary>
    public static void ReturnRelics(Account account, List<TeamInfo.MemberCards> cards)
    {
        var steps = Grouped(ParamWatcher.mst_tokusei_grow_array, row => row.tokusei_grow_id, row => row.mst_tokusei_grow_id);
        var sets = Grouped(ParamWatcher.mst_item_set_array, row => row.item_set_id, row => row.mst_item_set_id);
        TeamInfo.GetRelicExchage(cards, steps, sets, out int third, out int second, out int first);
        account.Items.Fill("tokusei_reric01", first);
        account.Items.Fill("tokusei_reric02", second);
        account.Items.Fill("tokusei_reric03", third);
    }

    [Operation("card/card_sell")]
    static Json Sell(Json request) => Account.Change(account =>
    {
        var cards = Take(account.Hand, request, kind => kind.m_sellOk != 0);
        account.Items.Add(Items.Gold, TeamInfo.GetPriceSell(cards));
    }).WithState();

    [Operation("card/card_exchange")]
    static Json Exchange(Json request) => Account.Change(account =>
    {
        var cards = Take(account.Hand, request, kind => kind.m_exchangeOk != 0);
        account.Items.Add(Items.Medal, TeamInfo.GetPriceExchage(cards));
        ReturnRelics(account, cards);
    }).WithState();

    /// <summary>Sub cards go even if a card carries them: the screen has warned of that.</summary>
    [Operation("card/subcard_sell")]
    static Json SellSubCards(Json request) => Account.Change(account =>
    {
        var subs = request.ChosenCards("subpersonas", Limit, Status.NothingToSell)
            .ConvertAll(id => account.Hand.SubCard(id, Status.NothingToSell));
        subs.ForEach(sub => Locks.CheckSpendable(account.Hand, sub, Status.SoldCardInUse));
        account.Items.Add(Items.BlankSubMedal, TeamInfo.GetPriceExchageSub(Composition.ForPrices(subs)));
        subs.ForEach(account.Hand.RemoveSubCard);
    }).WithState();

    /// <summary>Checks the named cards and takes them out of the hand.</summary>
    static List<TeamInfo.MemberCards> Take(Hand hand, Json request, Func<PersonalityInfo, bool> isWanted)
    {
        var cards = request.ChosenCards("personas", Limit, Status.NothingToSell).ConvertAll(id => hand.Card(id, Status.NothingToSell));
        Refusal.If(!cards.Select(Hand.Kind).All(isWanted), Status.CannotBeSold, "nobody takes such a card");
        cards.ForEach(card => Locks.CheckSpendable(hand, card, Status.SoldCardInUse));
        hand.Remove(cards);
        return Composition.ForPrices(cards);
    }

    static Dictionary<string, List<string>> Grouped<T>(IEnumerable<T> rows, Func<T, string> group, Func<T, string> id) =>
        rows.GroupBy(group, id).ToDictionary(ids => ids.Key, ids => ids.ToList());
}
