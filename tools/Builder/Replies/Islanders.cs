using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>The friend list and the list of supports.</summary>
static class Islanders
{
    const int PlayerId = 1, FirstHelperId = 910_000;

    public static IEnumerable<(string, Json)> Files(string top, Book book)
    {
        var rows = Row.All(top, ReplyMaker.Folder + "islanders.xml", "friend", "passerby").ToList();
        CheckIds([.. rows, .. Row.All(top, Pupils.Source).Where(row => row.Kind == "pupil")]);
        var all = rows.ConvertAll(row => Islander(book, row));
        var friends = all.FindAll(islander => islander.GetLong("is_friend") == 1);
        float most = book.All<MstLvupPlayer>().Last().max_friend;
        yield return ("support_select", new() { ["support"] = Json.Array(all) });
        yield return ("get_friends", new()
        {
            ["friend_status"] = new Json
            {
                ["friends_count"] = friends.Count, ["max_friends"] = most, ["recv_request_count"] = 0, ["max_recv_request"] = most,
            },
            ["friends"] = Json.Array(friends),
        });
    }

    /// <summary>Saves know friends by their ids, so each row names its own, and nobody takes one that somebody has.</summary>
    static void CheckIds(List<Row> people)
    {
        var owners = new Dictionary<long, string>();
        foreach (var row in people)
        {
            if (row.Get("id") == "")
                throw Fault("\"id\" is missing");
            long id = row.Whole("id");
            if (id <= PlayerId)
                throw Fault($"{PlayerId} is the player, and ids begin after it");
            if (!owners.TryAdd(id, row["name"]))
                throw Fault($"id {id} is that of {owners[id]}");

            ContentException Fault(string what) => row.Fault($"{what}: {SourceFile.FreeNumber(people.Select(other => other.Get("id")))} is free");
        }
    }

    static Json Islander(Book book, Row row)
    {
        var card = row.Pick("card", book.All<MstPersona>().ToDictionary(card => card.mst_persona_id));
        return Person(book, row, card, CardsFor([card.mst_chara_id], book, row, "costume"), "level");
    }

    /// <summary>The cards that a row gives to some of these characters, by whose they are. A card of somebody else would do nothing.</summary>
    public static Dictionary<string, MstPersona> CardsFor(string[] characters, Book book, Row row, string attribute)
    {
        var theirs = book.All<MstPersona>().Where(card => characters.Contains(card.mst_chara_id)).ToDictionary(card => card.mst_persona_id);
        var named = row.Words(attribute).Select(id => row.Pick(attribute, theirs, id)).ToLookup(card => card.mst_chara_id);
        return named.ToDictionary(own => own.Key, own => own.Count() == 1 ? own.First()
            : throw row.Fault($"{attribute} names two cards of {own.Key}"));
    }

    /// <summary>The slots beside a character's card: only the one for the costume is in use.</summary>
    public static Json Boosters(string character, Dictionary<string, MstPersona> costumes) => Json.Array(
        from costume in costumes where costume.Key == character
        select SaveEntries.Booster(SaveEntries.Card(costume.Value, 0, isWorn: false), BoosterDeck.POS_COSTUME));

    /// <summary>Somebody as every list of people shows them, with the card that their leader wears and the helpers beside it.</summary>
    /// <param name="cardLevel">The row's attribute with the card's level.</param>
    public static Json Person(Book book, Row row, MstPersona card, Dictionary<string, MstPersona> costumes, string cardLevel)
    {
        long id = row.Whole("id");
        return new()
        {
            ["user_id"] = id, ["user_code"] = $"{100_000_000 + id}", ["nickname"] = row["name"], ["salutation"] = row["says"],
            ["user_exp"] = book.Experience("player", row), ["rank_point"] = row.Number("points"), ["last_login"] = "",
            ["is_friend"] = row.Kind == "friend" ? 1 : 0, ["mst_chara_id"] = card.mst_chara_id, ["chara_exp"] = book.Experience("chara", row),
            ["persona_id"] = $"{900_000 + id}", ["mst_persona_id"] = card.mst_persona_id,
            ["persona_exp"] = book.Experience("persona", row, cardLevel),
            ["persona_spd_exp"] = 0, ["persona_skill_exp"] = 0, ["persona_max_level"] = card.lv_max, ["tokusei_lv"] = 1,
            ["boosters"] = Boosters(card.mst_chara_id, costumes),
            ["subpersona_infos"] = Json.Array(Helpers(book, row, cardLevel)),
        };
    }

    /// <summary>They have grown with the card, as far as helpers can without a limit break.</summary>
    static IEnumerable<Json> Helpers(Book book, Row row, string cardLevel)
    {
        string[] places = [SubDeck.POS_AP1, SubDeck.POS_AP2], names = row.Words("helpers");
        row.End(names, places.Length);
        var kinds = book.All<MstSubpersona>().ToDictionary(kind => kind.mst_subpersona_id);
        foreach (var (i, name) in names.Index())
        {
            var helper = SaveEntries.SubCard(row.Pick("helpers", "sp_", kinds, name), FirstHelperId + i);
            helper["level"] = Math.Min(row.Number(cardLevel), SaveEntries.LevelsPerBreak);
            helper["position"] = places[i];
            helper["costumed"] = false;
            yield return helper;
        }
    }
}
