using static GlassTide.RewardInfo;

namespace GlassTide.Server;

/// <summary>What is done without asking with a card that is won, if the player has its kind already. The login check tells the choice back.</summary>
static class AutoComposition
{
    const string Block = "game_setting";

    enum Choice { Keep, Compose, Sell, Exchange }

    /// <summary>Uses the card up as the player has chosen. None if it is to be kept.</summary>
    public static AutoActioin Apply(Account account, Json card)
    {
        var setting = account.Save.GetObject(Block) ?? new();
        var kind = Hand.Kind(card);
        if (setting.GetLong("auto_point_exchange") != 0 && kind.IsExpPintCardMatch(PersonalityInfo.PersonaType.Expup) && TryGather(account.Hand, card))
            return AutoActioin.PointExchange;

        long rare = (long)kind.m_rarity + 1;
        var choice = (Choice)(setting.List("auto_composite_rarity").FirstOrDefault(row => row.GetLong("rarity") == rare)?.GetLong("setting") ?? 0);
        var priced = Composition.ForPrices([card]);
        switch (choice)
        {
            case Choice.Compose when kind.IsCompositeMasterOK && TryCompose(account.Hand, card):
                return AutoActioin.Composite;
            case Choice.Sell when kind.m_sellOk != 0:
                Rewards.Grant(account, Rewards.Item(Items.Gold, TeamInfo.GetPriceSell(priced)));
                return AutoActioin.Sale;
            case Choice.Exchange when kind.m_exchangeOk != 0:
                Rewards.Grant(account, Rewards.Item(Items.Medal, TeamInfo.GetPriceExchage(priced)));
                Sales.ReturnRelics(account, priced);
                return AutoActioin.ItemExchange;
            default:
                return AutoActioin.None;
        }
    }

    [Operation("menu/game_setting")]
    static Json Choose(Json request) => Account.Change(account =>
    {
        foreach (string key in (string[])["auto_point_exchange", "auto_composite_rarity", "auto_composite_rate"])
            if (request[key] is { } chosen)
                account.Save.Child(Block)[key] = chosen;
    });

    static bool TryGather(Hand hand, Json card) =>
        hand.PointCards.FirstOrDefault(points => Hand.Kind(points).m_personaType == PersonalityInfo.PersonaType.Expup) is { } pointCard
        && Composition.TryGather(pointCard, [card]);

    /// <summary>
    /// Feeds the most experienced card of the same kind.
    /// False if there is none or it cannot grow: the new one is not given away for nothing.
    /// </summary>
    static bool TryCompose(Hand hand, Json card)
    {
        if (hand.Cards.Where(own => own.GetText("mst_persona_id") == card.GetText("mst_persona_id")).MaxBy(own => own.GetLong("persona_exp")) is not { } target)
            return false;
        string before = target.ToText();
        Composition.Feed(target, [card]);
        return target.ToText() != before;
    }
}
