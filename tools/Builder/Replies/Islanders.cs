using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>The friend list and the list of supports.</summary>
static class Islanders
{
    const int FirstId = 101;

    public static IEnumerable<(string, Json)> Files(string top, Book book)
    {
        var all = Row.All(top, ReplyMaker.Folder + "islanders.xml", "friend", "passerby").Select((row, i) => Islander(book, row, FirstId + i)).ToList();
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

    static Json Islander(Book book, Row row, int id) =>
        Person(book, row, id, row.Pick("card", book.All<MstPersona>().ToDictionary(card => card.mst_persona_id)), "level");

    /// <summary>Somebody as every list of people shows them, with the card that their leader wears.</summary>
    /// <param name="cardLevel">The row's attribute with the card's level.</param>
    public static Json Person(Book book, Row row, int id, MstPersona card, string cardLevel)
    {
        return new()
        {
            ["user_id"] = id, ["user_code"] = $"{100_000_000 + id}", ["nickname"] = row["name"], ["salutation"] = row["says"],
            ["user_exp"] = book.Experience("player", row), ["rank_point"] = row.Number("points"), ["last_login"] = "",
            ["is_friend"] = row.Kind == "friend" ? 1 : 0, ["mst_chara_id"] = card.mst_chara_id, ["chara_exp"] = book.Experience("chara", row),
            ["persona_id"] = $"{900_000 + id}", ["mst_persona_id"] = card.mst_persona_id,
            ["persona_exp"] = book.Experience("persona", row, cardLevel),
            ["persona_spd_exp"] = 0, ["persona_skill_exp"] = 0, ["persona_max_level"] = card.lv_max, ["tokusei_lv"] = 1,
            ["boosters"] = Json.Array(),
        };
    }
}
