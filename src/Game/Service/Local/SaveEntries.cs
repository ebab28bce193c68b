using System.Globalization;

namespace GlassTide;

/// <summary>The forms that cards, characters and deck members have in the save. A new player's first save is made with them, too.</summary>
public static class SaveEntries
{
    /// <summary>What a limit break adds to the highest level of a card or sub card. A new sub card has as many.</summary>
    public const int LevelsPerBreak = 10;

    const int SupportPosition = 5;

    static readonly string[] Growth = ["persona_exp", "persona_max_level", "persona_skill_exp", "persona_spd_exp"];
    static readonly string[] TraitNumbers = ["tokusei1_available", "tokusei1_count", "tokusei2_available", "tokusei2_count", "tokusei_lv"];

    /// <summary>A card that nobody has raised yet.</summary>
    public static Json Card(MstPersona row, long id, bool isWorn)
    {
        // Battles skip an effect that is not available, and nothing makes it so later. The second still waits for its trait level.
        int available = string.IsNullOrEmpty(row.mst_tokusei_id) ? 0 : 1;
        return new()
        {
            ["mst_chara_id"] = row.mst_chara_id, ["mst_persona_id"] = row.mst_persona_id, ["persona_id"] = $"{id:x}",
            ["persona_max_level"] = row.lv_max, ["persona_exp"] = 0, ["persona_skill_exp"] = 0, ["persona_spd_exp"] = 0,
            ["is_equip"] = isWorn ? 1 : 0, ["locked"] = false,
            ["tokusei1_available"] = available, ["tokusei1_count"] = 0, ["tokusei2_available"] = available, ["tokusei2_count"] = 0,
            ["tokusei_lv"] = 1,
        };
    }

    /// <summary>The number that a card's id spells in hexadecimal; 0 if it spells none.</summary>
    public static long NumberOf(Json card) =>
        long.TryParse(card.GetText("persona_id"), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out long id) ? id : 0;

    /// <summary>A sub card that nobody has raised yet.</summary>
    public static Json SubCard(MstSubpersona row, long id) => new()
    {
        ["user_subpersona_id"] = id, ["mst_subpersona_id"] = row.mst_subpersona_id, ["mst_chara_id"] = row.mst_chara_id, ["level"] = 1,
        ["max_level"] = LevelsPerBreak, ["lb_count"] = 0, ["locked"] = false,
    };

    /// <summary>Writes into a character, member or booster which card it is, and how far that has grown.</summary>
    public static Json Wear(Json entry, Json card)
    {
        entry["persona_id"] = card.GetText("persona_id");
        entry["mst_persona_id"] = card.GetText("mst_persona_id");
        return TakeNumbers(entry, card, Growth);
    }

    /// <summary>Gives a character a card. Sub cards belong to the card: they leave with the old one and come with the new.</summary>
    public static void PutOn(Json chara, Json card)
    {
        if (chara.GetText("persona_id") != card.GetText("persona_id") && (chara.Has("subpersona_infos") || card.Has("subpersona_infos")))
            chara["subpersona_infos"] = card.GetArray("subpersona_infos") ?? Json.Array();
        TakeNumbers(Wear(chara, card), card, "tokusei_lv");
    }

    public static Json Booster(Json card, string position) => Wear(new() { ["position"] = position }, card);

    /// <summary>Somebody on the home screen. What the player does not own is left out.</summary>
    public static Json HomeMember(Json? chara, Json? card, long position)
    {
        var member = new Json();
        if (card != null)
        {
            TakeNumbers(Wear(member, card), card, "tokusei_lv");
            member["is_locked"] = card.GetBool("locked");
        }
        if (chara != null)
        {
            member["mst_chara_id"] = chara.GetText("mst_chara_id");
            TakeNumbers(member, chara, "chara_exp", "dp", "max_dp");
        }
        member["position"] = position;
        member["is_support"] = false;
        return member;
    }

    /// <summary>Somebody in a deck, with boosters and sub cards.</summary>
    /// <param name="traitId">The card's; empty if it has none.</param>
    public static Json Member(Json? chara, Json? card, long position, string traitId)
    {
        var member = HomeMember(chara, card, position);
        if (chara != null)
            member["boosters"] = chara.GetArray("boosters") ?? Json.Array();
        // A character's sub cards are those of the card that he wears, and a deck may give him another.
        bool isOtherCard = card != null && card.GetText("persona_id") != chara?.GetText("persona_id");
        if (((isOtherCard ? null : chara?.GetArray("subpersona_infos")) ?? card?.GetArray("subpersona_infos")) is { } subs)
            member["subpersona_infos"] = subs;
        member["is_support"] = 0;
        member["is_tokusei"] = 0;
        if (traitId != "")
            member["tokusei"] = Trait(member.GetText("mst_chara_id"), traitId, card);
        return member;
    }

    /// <summary>A card's trait; without a card, the one that does nothing.</summary>
    public static Json Trait(string charaId, string traitId, Json? card) =>
        TakeNumbers(new() { ["mst_chara_id"] = charaId, ["mst_tokusei_id"] = traitId }, card ?? new(), TraitNumbers);

    /// <summary>The deck's trait stays with whoever had it. Only a deck that never had one takes the first that it finds.</summary>
    public static Json Deck(string leader, long number, long type, long isSelected, Json members, Json? traitBefore)
    {
        var deck = new Json
        {
            ["leader"] = leader, ["deck_num"] = number, ["deck_type"] = type, ["deck_lv"] = 0, ["homedeck_setting"] = 0,
            ["is_selected"] = isSelected, ["charas"] = EndPoints.sort_deck_charas(members),
        };
        string? had = traitBefore?.GetText("mst_chara_id");
        if (members.Items.FirstOrDefault(member => member.Has("tokusei") && (had == null || member.GetText("mst_chara_id") == had)) is { } holder)
            (holder["is_tokusei"], deck["tokusei"]) = (1, holder["tokusei"]);
        return deck;
    }

    /// <summary>Makes a normal deck the chosen one, with that character's trait. False, and nothing changed, without such a deck.</summary>
    /// <param name="owned">The save's "edit_start".</param>
    public static bool ChooseDeck(Json owned, long number, string? traitCharaId)
    {
        var decks = owned.GetArray("decks")?.Items ?? [];
        if (decks.LastOrDefault(IsAsked) is not { } chosen)
            return false;
        foreach (var deck in decks.Where(deck => deck.Kind == JsonKind.Object))
            deck["is_selected"] = IsAsked(deck) ? 1 : 0;
        foreach (var member in chosen.GetArray("charas")?.Items ?? [])
            if (member.GetObject("tokusei") is { } trait)
            {
                bool isHolder = trait.GetText("mst_chara_id") == traitCharaId;
                member["is_tokusei"] = isHolder ? 1 : 0;
                if (isHolder)
                    chosen["tokusei"] = trait;
            }
        if (string.IsNullOrEmpty(traitCharaId))
            chosen["tokusei"] = Trait("", "", null);
        owned["deck"] = chosen;
        return true;

        bool IsAsked(Json deck) => deck.Has("deck_num") && deck.GetLong("deck_num") == number && deck.GetLong("deck_type") == 0;
    }

    /// <summary>A copy of the deck with a support in the fifth place.</summary>
    public static Json WithSupport(Json deck, Json support)
    {
        var member = support.Copy();
        member["dp"] = 0;
        member["max_dp"] = 100;
        member["is_tokusei"] = 0;
        member["position"] = SupportPosition;
        member["is_support"] = 1;
        var joined = deck.Copy();
        joined.GetArray("charas")?.Add(member);
        return joined;
    }

    /// <param name="setting">1: the home screen shows these, not the chosen deck.</param>
    public static Json HomeDeck(Json members, long setting) => new()
    {
        ["charas"] = members, ["homedeck_setting"] = setting, ["leader"] = members.Count > 0 ? members[0].GetText("mst_chara_id") : "",
    };

    static Json TakeNumbers(Json entry, Json from, params string[] keys)
    {
        foreach (string key in keys)
            entry[key] = from.GetLong(key);
        return entry;
    }
}
