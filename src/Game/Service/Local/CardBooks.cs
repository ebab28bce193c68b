namespace GlassTide;

/// <summary>The save's two card books, which list every kind of card that the player has ever held.</summary>
static class CardBooks
{
    /// <summary>Enters what is held now. Done before each write, so that nobody who gives a card has to think of it.</summary>
    public static void Enter(Json save)
    {
        Enter(save, "persona_collection", "personas", "mst_persona_id");
        Enter(save, "subpersona_collection", "subpersonas", "mst_subpersona_id");
    }

    static void Enter(Json save, string book, string cards, string kind)
    {
        if (save.GetObject(book)?.GetArray("collection") is not { } listed)
            return;
        var known = listed.Items.Select(entry => entry.Text).ToHashSet();
        foreach (var card in save.GetObject("edit_start")?.GetArray(cards)?.Items ?? [])
            if (known.Add(card.GetText(kind)))
                listed.Add(card.GetText(kind));
    }
}
