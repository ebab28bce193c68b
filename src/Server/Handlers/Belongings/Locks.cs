/*
 * Sets and clears the lock on cards and sub cards, and offers the check that other handlers run
 * before they use a card up.
 */
namespace GlassTide.Server;

/// <summary>Locks, which keep cards from being used up.</summary>
static class Locks
{
    /// <summary>Refuses a card that must not be used up.</summary>
    public static void CheckSpendable(Hand hand, Json card, Status inUse)
    {
        // Sub cards are checked here as well, so the test for use runs only on a card with a
        // persona_id.
        Refusal.If(card.Has("persona_id") && hand.IsInUse(card), inUse, "a card is in use");
        Refusal.If(card.GetBool("locked"), Status.CardLocked, "a card is locked");
    }

    [Operation("card/card_lock")]
    static Json LockCards(Json request) => Set(request, "personas", (hand, id) =>
        hand.PointCards.FirstOrDefault(card => card.GetText("mst_persona_id") == id) ?? hand.Card(id, Status.BadRequest));

    [Operation("card/subcard_lock")]
    static Json LockSubCards(Json request) => Set(request, "subpersonas", (hand, id) => hand.SubCard(id, Status.BadRequest));

    static Json Set(Json request, string list, Func<Hand, string, Json> find) => Account.Change(account =>
    {
        foreach (string id in request.Ids($"lock_{list}"))
            find(account.Hand, id)["locked"] = true;
        // Unlocking comes second, so an id in both lists ends up unlocked.
        foreach (string id in request.Ids($"unlock_{list}"))
            find(account.Hand, id)["locked"] = false;
    });
}
