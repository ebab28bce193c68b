/*
 * Serves decks from the local save: it loads them, strips boosters or sub cards, and stores either
 * the list of decks or the home deck. Both saves take two steps that share the static
 * m_RequestArgs: a create method flattens the screen's dictionaries into a request, and the
 * matching exec method reads it back, so they must run in that order with no other request
 * between. The exec step dresses the save's characters first, then builds deck members from those
 * updated characters, and writes the save once at the end.
 */
using System.Collections;

namespace GlassTide;

// Loading and saving decks. A save first builds the request that a game server would get, and changes the save from that alone.
public partial class EndPoints
{
    const int TakeOffBoosters = 8, TakeOffSubCards = 9;
    const int SlotsPerDeck = 100, TourDecks = 1000, DeckSize = 4;

    /// <summary>The player's cards, characters and decks. 8 takes all HP boosters off first, 9 all sub cards.</summary>
    public IEnumerator deckload(int call_type)
    {
        if (call_type is TakeOffBoosters or TakeOffSubCards)
            RemoveBooster(call_type == TakeOffBoosters ? "boosters" : "subpersona_infos");
        m_Text = Amended("deckload", LendState(new())).ToText();
        yield break;
    }

    /// <summary>Empties the list of that name for everybody and every card. Costumes stay on, as the dialog promises.</summary>
    public void RemoveBooster(string type) => Report(LocalSave.Change(owned => ExeRemoveBooster(Carriers(owned), type)));

    /// <param name="select">The index of the deck that is shown next time.</param>
    public IEnumerator decksave(decksave_arg arg, int select)
    {
        create_deck_save_request(arg, select);
        exec_deck_save_request();
        yield return _LoadDummyJSON(null);
    }

    public IEnumerator homedecksave(decksave_arg arg, bool homedeckSetting)
    {
        create_homedecksave_request(arg, homedeckSetting);
        exec_homedecksave_request();
        yield return _LoadDummyJSON(null);
    }

    public void create_deck_save_request(decksave_arg arg, int select)
    {
        var decks = Json.Array();
        foreach (var (index, number) in arg.decks)
        {
            var members = RequestedMembers(arg, index);
            bool isTour = number > TourDecks;
            // A normal deck is led by whoever stands at position 1. A tour deck is led by the last
            // member that has a character id, in the order in which the screen's dictionary lists
            // them.
            var leader = members.Items.LastOrDefault(member => isTour ? member.GetText("mst_chara_id") != "" : member.GetLong("position") == 1);
            // Tour numbers lose their offset: 1003 becomes deck_num 3 with deck_type 1. Normal
            // deck 3 has the same deck_num, so only deck_type tells the two apart.
            decks.Add(new()
            {
                ["leader"] = leader?.GetText("mst_chara_id") ?? "", ["charas"] = members, ["deck_num"] = isTour ? number - TourDecks : number,
                ["deck_type"] = isTour ? 1 : 0, ["is_selected"] = index == select ? 1 : 0,
            });
        }
        KeepRequest("deck_save", new() { ["charas"] = RequestedCharas(arg, withBoosters: true), ["deck"] = decks });
    }

    public void exec_deck_save_request()
    {
        // Without a complete request this returns before the save is read, and reports nothing.
        if (m_RequestArgs is not { } request || !request.Has("charas") || !request.Has("deck"))
            return;
        var save = LocalSave.Read();
        if (save["edit_start"] is not { } owned || !Dress(owned, request))
        {
            Report(false);
            return;
        }
        // Must come after Dress, since members are built from the characters as they are now
        // dressed, and before "decks" is replaced, since BuildDeck looks up the old decks' traits
        // there.
        var decks = Json.Array(Entries(request, "deck").Select(deck => BuildDeck(owned, deck)));
        // With a tour deck on show, the normal deck found here is marked too, so one deck of each
        // type is then selected. If none is found, the old fighting deck stays.
        if (FightingDeck(decks, owned["deck"]) is { } selected)
        {
            selected["is_selected"] = 1;
            owned["deck"] = selected;
        }
        // The request's decks replace the whole list: a deck that the screen did not send is gone
        // afterwards.
        owned["decks"] = decks;
        Report(LocalSave.Write(save));
    }

    public void create_homedecksave_request(decksave_arg arg, bool homedeckSetting)
    {
        var deck = new Json();
        // The home deck is a single one, so if several indexes are given, the last one's members
        // stay.
        foreach (int index in arg.decks.Keys)
            deck["charas"] = RequestedMembers(arg, index);
        // Boosters are left out on purpose of this request: Dress then leaves alone what the
        // characters wear.
        KeepRequest("homedeck_save", new()
        {
            ["charas"] = RequestedCharas(arg, withBoosters: false), ["deck"] = deck, ["homedeck_setting"] = Flag(homedeckSetting),
        });
    }

    public void exec_homedecksave_request()
    {
        if (m_RequestArgs is not { } request || !request.Has("charas") || !request.Has("deck"))
            return;
        var save = LocalSave.Read();
        // The menu is checked before Dress, so that a save without one fails before any character
        // is changed.
        if (save["edit_start"] is not { } owned || save.GetObject("mainmenu") is not { } menu || !Dress(owned, request))
        {
            Report(false);
            return;
        }
        var members = Entries(request["deck"], "charas")
            .Select(member => SaveEntries.HomeMember(CharaOf(member, owned), CardOf(member, owned), member.GetLong("position")));
        long setting = request.GetLong("homedeck_setting");
        (menu["homedeck_setting"], menu["homedeck"]) = (setting, SaveEntries.HomeDeck(sort_deck_charas(Json.Array(members)), setting));
        Report(LocalSave.Write(save));
    }

    public static Json? pick_deck_persona(string? pid, Json? personas) => Pick(personas, "persona_id", pid);

    public static Json? pick_deck_chara(string? cid, Json? charas) => Pick(charas, "mst_chara_id", cid);

    /// <summary>The first member at each of the deck's positions. The fifth place is the support's and is never saved.</summary>
    public static Json sort_deck_charas(Json? charas) => Json.Array(Enumerable.Range(1, DeckSize)
        .Select(position => charas?.Items.FirstOrDefault(member => member.GetLong("position") == position)).OfType<Json>());

    /// <summary>The selected normal deck. While a tour team is on show, it is the one that fought before, as it is now.</summary>
    static Json? FightingDeck(Json decks, Json? before)
    {
        var normal = decks.Items.Where(deck => deck.GetLong("deck_type") == 0).ToList();
        // If no old deck is given, the comparison with null matches nothing and the result is
        // null.
        return normal.FindLast(deck => deck.GetLong("is_selected") == 1) ?? normal.Find(deck => deck.GetLong("deck_num") == before?.GetLong("deck_num"));
    }

    static void ExeRemoveBooster(IEnumerable<Json> charas, string type)
    {
        // Filters by position rather than clearing, because costumes sit in the same list as the
        // other cards.
        foreach (var entry in charas)
            entry[type] = Json.Array(Entries(entry, type).Where(card => card.GetText("position") == BoosterDeck.POS_COSTUME));
    }

    /// <summary>Everything in the save that tells what a card carries: deck members, characters, and the cards themselves.</summary>
    static IEnumerable<Json> Carriers(Json owned) =>
    [
        .. Entries(owned["deck"], "charas"), .. Entries(owned, "decks").SelectMany(deck => Entries(deck, "charas")),
        .. Entries(owned, "charas"), .. Entries(owned, "personas"),
    ];

    /// <summary>
    /// Only fills the shared request fields; nothing is sent. Both kinds of request have "charas"
    /// and "deck", so the check in an exec method does not notice a request of the other kind.
    /// </summary>
    static void KeepRequest(string operation, Json arguments)
    {
        m_RequestURL = Address("deck/" + operation);
        m_RequestArgs = arguments;
    }

    static Json RequestedCharas(decksave_arg arg, bool withBoosters)
    {
        var charas = Json.Array();
        foreach (var (id, chara) in arg.charas.Where(entry => entry.Value != null))
        {
            var entry = new Json { ["mst_chara_id"] = id };
            // An empty card id leaves the key out, and Dress then keeps the card that the
            // character has.
            if (!string.IsNullOrEmpty(chara.persona_id))
                entry["persona_id"] = chara.persona_id;
            // Null boosters become an empty list, which takes them all off. That differs from a
            // missing key, which changes nothing.
            if (withBoosters)
                entry["boosters"] = Json.Array((chara.boosters ?? [])
                    .Select(card => new Json { ["persona_id"] = card.persona_id, ["position"] = card.position }));
            charas.Add(entry);
        }
        return charas;
    }

    /// <summary>
    /// A slot key of 203 is deck index 2, position 3. A slot without a card gets an empty
    /// persona_id.
    /// </summary>
    static Json RequestedMembers(decksave_arg arg, int deckIndex) =>
        Json.Array(arg.deck.Where(slot => slot.Key / SlotsPerDeck == deckIndex).Select(slot => new Json
        {
            ["position"] = slot.Key % SlotsPerDeck, ["mst_chara_id"] = slot.Value, ["persona_id"] = arg.deckc.GetValueOrDefault(slot.Key, ""),
        }));

    /// <summary>Gives the characters the cards and boosters that a request names. False for a save without characters or cards.</summary>
    static bool Dress(Json owned, Json request)
    {
        // Checked before the first change, so false means that the save's data is untouched.
        if (owned.GetArray("charas") == null || owned.GetArray("personas") == null)
            return false;
        foreach (var asked in Entries(request, "charas"))
            foreach (var chara in Entries(owned, "charas").Where(chara => chara.GetText("mst_chara_id") == asked.GetText("mst_chara_id")))
            {
                if (CardOf(asked, owned) is { } worn)
                    SaveEntries.PutOn(chara, worn);
                // The new list replaces the old one whole; boosters whose card is not among the
                // player's are dropped.
                if (asked.Has("boosters"))
                    chara["boosters"] = Json.Array(Entries(asked, "boosters")
                        .Select(booster => CardOf(booster, owned) is { } card ? SaveEntries.Booster(card, booster.GetText("position")) : null)
                        .OfType<Json>());
            }
        return true;
    }

    static Json BuildDeck(Json owned, Json asked)
    {
        long number = asked.GetLong("deck_num");
        // The request carries no trait, so the one chosen earlier is taken over from the old deck
        // of that number; otherwise each save would lose it.
        var before = Entries(owned, "decks").LastOrDefault(old => old.GetLong("deck_num") == number && old.Has("tokusei"));
        var members = Json.Array(Entries(asked, "charas").Select(member => BuildMember(owned, member)));
        return SaveEntries.Deck(asked.GetText("leader"), number, asked.GetLong("deck_type"), asked.GetLong("is_selected"), members, before?["tokusei"]);
    }

    static Json BuildMember(Json owned, Json asked)
    {
        var card = CardOf(asked, owned);
        // The trait follows from the card's kind, through two master tables. Without a card, or
        // without a match in either, it ends up as an empty text.
        var trait = ParamWatcher.mst_tokusei_array[ParamWatcher.mst_persona_array[card?.GetText("mst_persona_id")]?.mst_tokusei_id];
        return SaveEntries.Member(CharaOf(asked, owned), card, asked.GetLong("position"), trait?.mst_tokusei_id ?? "");
    }

    static Json? CardOf(Json asked, Json owned) => pick_deck_persona(asked["persona_id"]?.Text, owned["personas"]);

    static Json? CharaOf(Json asked, Json owned) => pick_deck_chara(asked["mst_chara_id"]?.Text, owned["charas"]);

    /// <summary>
    /// The null check matters: an entry that lacks the key also yields null, and would otherwise
    /// count as a match for a missing id.
    /// </summary>
    static Json? Pick(Json? list, string key, string? id) => id == null ? null : list?.Items.FirstOrDefault(entry => entry[key]?.Text == id);
}
