/*
 * Lists the boxes, shows what one holds, and moves cards between the hand and a box or between two
 * boxes. Move takes the cards out of their source, measures the room at the destination and then
 * adds them. Box checks the number whenever a single box is opened, against the count that
 * BoxCount derives.
 */
namespace GlassTide.Server;

/// <summary>Boxes for cards that are not needed in the hand. State: {next, boxes: {"1": [cards]}}.</summary>
static class Depot
{
    /// <summary>
    /// Stands for the hand in a move. Boxes are numbered from 1, so Box refuses this number.
    /// </summary>
    const int TheHand = 0;

    public static IEnumerable<Json> AllCards(Account account) => Boxes(account).Items.SelectMany(box => box.Items);

    [Operation("deck/depot_list")]
    static Json List(Json request)
    {
        var account = Account.Read();
        var depots = Enumerable.Range(1, BoxCount(account)).Select(number => new Json { ["depot_no"] = number, ["depot_count"] = Box(account, number).Count });
        return new() { ["depots"] = depots.ToJson() };
    }

    [Operation("deck/depot_load")]
    static Json Load(Json request) => new() { ["personas"] = Box(Account.Read(), request.GetLong("depot_no")), ["charas"] = Json.Array() };

    [Operation("deck/depot_save")]
    static Json Move(Json request) => Account.Change(account =>
    {
        long from = request.GetLong("depot_no_from"), to = request.GetLong("depot_no");
        var ids = request.ChosenCards("personas", "depot_select_count", Status.BadRequest);
        Refusal.If(from == to, Status.NotAllowed, "the cards are there already");
        var cards = from == TheHand ? TakeFromHand(account, ids) : TakeFromBox(Box(account, from), ids);
        // The room is measured before the cards go in. A limit of 100 with 98 cards in the box
        // leaves room for 2, so a move of 3 is refused as a whole.
        long room = to == TheHand ? account.Hand.Room : Shipped.Settings.GetLong("depot_card_count") - Box(account, to).Count;
        Refusal.If(cards.Count > room, Status.NoRoomForCards, $"there is room for {room} cards");
        cards.ForEach(to == TheHand ? account.Hand.Add : Box(account, to).Add);
    });

    /// <summary>A stored card gets an id of the depot's, because the draw uses ids again that have left the hand.</summary>
    static List<Json> TakeFromHand(Account account, List<string> ids)
    {
        // Every id is looked up and checked for use before the first card leaves the hand.
        var cards = ids.ConvertAll(id => account.Hand.Card(id, Status.NotAllowed));
        Refusal.If(cards.Exists(account.Hand.IsInUse), Status.NotAllowed, "a card is in use");
        account.Hand.Remove(cards);
        foreach (var card in cards)
        {
            card.Remove("subpersona_infos");
            card["persona_id"] = $"depot-{account.Topic("depot").Increase("next")}";
        }
        return cards;
    }

    static List<Json> TakeFromBox(Json box, List<string> ids)
    {
        // The cards are picked first and removed afterwards, so an unknown id is refused before
        // the box changes.
        var cards = ids.ConvertAll(id => EndPoints.pick_deck_persona(id, box) ?? throw new Refusal(Status.NotAllowed, $"the box holds no card \"{id}\""));
        cards.ForEach(box.RemoveItem);
        return cards;
    }

    static Json Boxes(Account account) => account.Topic("depot").Child("boxes");

    static Json Box(Account account, long number)
    {
        // With a depot_count of 2 and cards in box 4, BoxCount is 4, so box 3 opens as well, even
        // if it is empty.
        Refusal.If(number < 1 || number > BoxCount(account), Status.NotAllowed, $"there is no box {number}");
        return Boxes(account).ChildList($"{number}");
    }

    /// <summary>A box that holds cards is always there, even if the player's count was lost with the snapshot.</summary>
    static int BoxCount(Account account) => Boxes(account).Keys.Where(number => Boxes(account).List(number).Count > 0)
        .Select(number => JsonUtil.GetInt(number)).Append(JsonUtil.GetInt(account.Player, "depot_count")).Max();
}
