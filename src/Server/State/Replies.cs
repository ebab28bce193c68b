namespace GlassTide.Server;

/// <summary>What replies carry besides their own keys.</summary>
static class Replies
{
    /// <summary>Adds the player with all cards and decks, as they lie on the disk: for use after a change, not inside it.</summary>
    public static Json WithState(this Json reply)
    {
        AddDeckLevels(EndPoints.LoadPlayerData(reply));
        return reply;
    }

    /// <summary>The levels of a deck's characters and of their cards, summed up.</summary>
    public static long DeckLevel(Json deck) => deck.List("charas").Sum(member =>
        ParamWatcher.GetCharaLvInExp(JsonUtil.GetInt(member, "chara_exp"), 1) + ParamWatcher.GetPersonaLvInExp(JsonUtil.GetInt(member, "persona_exp"), 1));

    [Amends("deckload")]
    static void AmendDecks(Json asked, Json reply) => AddDeckLevels(reply);

    static void AddDeckLevels(Json reply)
    {
        if (reply.GetObject("deck") is { } chosen)
            reply["deck"] = WithLevel(chosen);
        if (reply.Has("decks"))
            reply["decks"] = reply.List("decks").Select(WithLevel).ToJson();

        static Json WithLevel(Json deck) => new Json().With(deck).With(new() { ["deck_lv"] = DeckLevel(deck) });
    }
}
