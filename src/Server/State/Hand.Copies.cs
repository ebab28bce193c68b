namespace GlassTide.Server;

// Characters, boosters, decks and the home deck hold copies of cards, and a battle reads only those.
sealed partial class Hand
{
    IEnumerable<Json> AllDecks => [Deck, .. Decks, account.Save["mainmenu"]?.GetObject("homedeck") ?? new()];

    IEnumerable<Json> Members => AllDecks.SelectMany(deck => deck.List("charas"));

    /// <summary>Every entry that names a card of the hand.</summary>
    IEnumerable<Json> Wearers => Characters.Concat(Members).SelectMany(entry => entry.List("boosters").Prepend(entry));

    /// <summary>A card's own "is_equip" is not kept up to date, and is never asked.</summary>
    public bool IsInUse(Json card) => Wearers.Any(entry => entry.GetText("persona_id") == card.GetText("persona_id"));

    /// <summary>Makes every copy equal to its card, sub card or character.</summary>
    public void RefreshCopies()
    {
        var cards = Cards.ToLookup(card => card.GetText("persona_id"));
        foreach (var entry in Wearers)
            if (cards[entry.GetText("persona_id")].FirstOrDefault() is { } card)
                RefreshCard(entry, card);
        foreach (var member in Members)
            if (EndPoints.pick_deck_chara(member.GetText("mst_chara_id"), owned["charas"]) is { } chara)
                foreach (string key in (string[])["chara_exp", "dp", "max_dp"])
                    member[key] = chara.GetLong(key);
        foreach (var deck in AllDecks)
            RefreshTrait(deck);
        var subCards = SubCards.ToLookup(sub => sub.GetLong("user_subpersona_id"));
        foreach (var carrier in Cards.Concat(Characters).Concat(Members).Where(entry => entry.Has("subpersona_infos")))
            carrier["subpersona_infos"] = carrier.List("subpersona_infos")
                .SelectMany(slot => subCards[slot.GetLong("user_subpersona_id")].Take(1).Select(slot.With)).ToJson();
    }

    static void RefreshCard(Json entry, Json card)
    {
        SaveEntries.Wear(entry, card);
        if (entry.Has("tokusei_lv"))
            entry["tokusei_lv"] = card.GetLong("tokusei_lv");
        if (entry.Has("is_locked"))
            entry["is_locked"] = card.GetBool("locked");
        if (entry.GetObject("tokusei") is { } trait)
            entry["tokusei"] = SaveEntries.Trait(trait.GetText("mst_chara_id"), trait.GetText("mst_tokusei_id"), card);
    }

    static void RefreshTrait(Json deck)
    {
        string? holder = deck["tokusei"]?.GetText("mst_chara_id");
        if (deck.List("charas").FirstOrDefault(member => member.Has("tokusei") && member.GetText("mst_chara_id") == holder) is { } member)
            deck["tokusei"] = member["tokusei"];
    }
}
