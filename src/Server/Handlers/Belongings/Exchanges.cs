/*
 * Lists what medals and other items can be exchanged for, and carries out an exchange. Both
 * operations find their offers in the shipped rows and name them through IdOf, which is also the
 * key under which the account counts how often each was taken.
 */
namespace GlassTide.Server;

/// <summary>The medal list and the item list. State: how often each offer was taken, by its id.</summary>
static class Exchanges
{
    static IReadOnlyList<Json> Offers => Shipped.Rows("exchanges", "offer");

    [Operation("privilege/get_privilege_list")]
    static Json List(Json request)
    {
        var account = Account.Read();
        // Any type but "item" asks for the medal list.
        bool wantsMedalList = request.GetText("type") != "item";
        // This compares two truths: whether the offer costs medals, and whether the medal list is
        // wanted. The item list thus gets every offer with another price.
        var offers = Offers.Where(offer => offer.GetText("item") == Items.Medal == wantsMedalList);
        return new() { ["player"] = account.Player, ["privileges"] = offers.Select(offer => Listed(account, offer)).ToJson() };
    }

    [Operation("privilege/get_privilege")]
    static Json Take(Json request) => Account.Change(account =>
    {
        string id = request.GetText("mst_privilege_id");
        long count = JsonUtil.GetInt(request, "count", 1);
        Refusal.If(count < 1, Status.BadRequest, "the count is below 1");
        var offer = Offers.FirstOrDefault(offer => IdOf(offer) == id) ?? throw new Refusal(Status.NoSuchOffer, $"there is no offer \"{id}\"");
        long taken = account.Topic("exchange").Increase(id, count);
        // The total already includes this request. With a limit of 3 and 2 taken before, a count
        // of 1 passes and a count of 2 is refused.
        Refusal.If(offer.Has("limit") && taken > offer.GetLong("limit"), Status.NoSuchOffer, "the offer is used up");
        var goods = offer.List("rewards").Select(reward => Rewards.Counted(reward, reward.GetLong("count") * count)).ToList();
        var entries = Rewards.DescribeAll(account, goods);
        foreach (var reward in goods)
        {
            // Each reward is tested just before it is put, so the goods put earlier in this loop
            // already take up their room.
            Refusal.If(!Rewards.Fits(account, reward), Rewards.IsCard(reward) ? Status.NoRoomForCards : Status.TooManyItems, "the goods do not fit");
            Rewards.Put(account, reward);
        }
        account.Items.Pay(offer.GetText("item"), offer.GetLong("price") * count);
        return new Json { ["privileges"] = Json.Array(new Json { ["mst_privilege_id"] = id, ["rewards"] = entries }) };
    }).WithState();

    /// <summary>
    /// The id is built from the price item and the first reward. Changing either one starts a new
    /// count, and offers that share both share one count.
    /// </summary>
    static string IdOf(Json offer) => $"ex_{offer.GetText("item")}_{offer.List("rewards")[0].GetText("name")}";

    static Json Listed(Account account, Json offer)
    {
        var goods = offer.List("rewards")[0];
        long count = goods.GetLong("count");
        // The reward that fits least often decides ex_room: if one fits 4 times and another 2
        // times, it is 2.
        var row = new Json
        {
            ["mst_privilege_id"] = IdOf(offer), ["title"] = goods.GetText("viewstr") + (count > 1 ? $" ×{count}" : ""),
            ["text"] = Explain(goods.GetText("name")), ["mst_item_id"] = offer["item"], ["need_point"] = offer["price"],
            ["ex_count"] = account.Topic("exchange").GetLong(IdOf(offer)), ["ex_limit"] = offer.GetLong("limit"),
            ["ex_room"] = offer.List("rewards").Min(reward => Rewards.HowOftenFits(account, reward)),
            ["rewards"] = Rewards.DescribeAll(account, offer.List("rewards")),
        };
        if (Shipped.Rows("exchanges", "source").FirstOrDefault(source => source.GetText("item") == offer.GetText("item")) is { } source)
            row["url"] = source["url"];
        return row;
    }

    /// <summary>
    /// The first text found wins: the item's, then the card's, then that of the sub card's
    /// character.
    /// </summary>
    static string Explain(string id) => ParamWatcher.mst_item_array[id]?.text ?? ParamWatcher.mst_persona_array[id]?.voice_serif
        ?? ParamWatcher.mst_subchara_array[ParamWatcher.mst_subpersona_array[id]?.mst_chara_id]?.text ?? "";
}
