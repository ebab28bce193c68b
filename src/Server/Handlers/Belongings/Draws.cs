namespace GlassTide.Server;

/// <summary>
/// Counts the draws, which are local and tell the server nothing: a draw gives the card with the next id, so every card in the hand
/// above the highest known id was drawn. State, in the gacha's: {known, unstamped}.
/// </summary>
static class Draws
{
    /// <summary>Adds the draws since the last look to those that wait for their stamp.</summary>
    public static void CountNew(Account account)
    {
        var state = account.Topic("gacha");
        long known = state["known"]?.Long ?? Shipped.File("init/init_personas").List("personas").Count;
        int drawn = account.Hand.Cards.Count(card => SaveEntries.NumberOf(card) > known);
        if (drawn > 0)
            state.Increase("unstamped", drawn);
        if (known != account.Hand.HighestId)
            MarkAllAsKnown(account);
    }

    public static void MarkAllAsKnown(Account account) => account.Topic("gacha")["known"] = account.Hand.HighestId;

    /// <summary>Returns how many draws wait for their stamp, and forgets them.</summary>
    public static long TakeUnstamped(Account account)
    {
        CountNew(account);
        var state = account.Topic("gacha");
        long count = state.GetLong("unstamped");
        state.Remove("unstamped");
        return count;
    }
}
