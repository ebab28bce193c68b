using System.Globalization;
using GlassTide.Builder.Art;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>
/// Turns rows into JSON attribute by attribute, and checks every id on the way. An attribute's name says what it holds: rewards, an id
/// of a table, or else a number or a text.
/// </summary>
sealed class Topics(string top, Book book)
{
    /// <summary>Their rows become replies as they stand. Who reads them is not known here: ReplyNameRule of the tests looks for it.</summary>
    public static readonly string[] ServerFiles = ["exchanges", "gachas", "modes", "presents", "tours"];

    readonly Dictionary<string, string> items = book.All<MstItem>().ToDictionary(row => row.mst_item_id, row => row.name);
    readonly Dictionary<string, string> cards = book.All<MstPersona>().ToDictionary(row => row.mst_persona_id, row => row.name);
    readonly Dictionary<string, string> subCards = book.All<MstSubpersona>().ToDictionary(row => row.mst_subpersona_id, row => row.name);
    readonly Dictionary<string, string> rules = book.All<MstDeckRule>().ToDictionary(row => row.mst_deck_rule_id, row => row.name);
    readonly Dictionary<string, string> areas = book.All<MstCommunityArea>().ToDictionary(row => row.mst_community_area_id, row => row.name);

    readonly Dictionary<string, string> heroes =
        book.All<MstChara>().Where(row => row is not MstEnemy).ToDictionary(row => row.mst_chara_id, row => row.name);

    /// <summary>Each file lists its rows under the name of their element.</summary>
    public IEnumerable<(string, Json)> Files()
    {
        foreach (string name in ServerFiles)
        {
            var file = new Json();
            foreach (var rows in Row.All(top, $"{ReplyMaker.Folder}{name}.xml").GroupBy(row => row.Kind))
                file[rows.Key] = Json.Array(rows.Select(Read));
            yield return ("server/" + name, file);
        }
    }

    public Json Read(Row row)
    {
        var json = new Json();
        foreach (string name in row.Attributes)
            json[name] = Value(row, name);
        return json;
    }

    Json Value(Row row, string name)
    {
        if (name.EndsWith("rewards", StringComparison.Ordinal) || name is "drops" or "keys")
            return Json.Array(row.Words(name).Select(word => Reward(row, word)));
        if (IdsFor(name) is { } known)
            foreach (string id in row.Words(name))
                row.Pick(name, known, id);
        if (name is "hosts" or "next" or "rankings")
            return ReplyMaker.Texts(row.Words(name));
        return long.TryParse(row[name], CultureInfo.InvariantCulture, out long number) ? number : row[name];
    }

    IEnumerable<string>? IdsFor(string attribute) => attribute switch
    {
        "item" or "streak_item" or "point_mst_item_id" or "other_mst_item_id" => items.Keys,
        "chara" or "hosts" => heroes.Keys,
        "area" => areas.Keys,
        "place" => PlaceMaker.ByName.Keys,
        "mst_deck_rule_id" => rules.Keys,
        _ => null,
    };

    /// <summary>"gold*500", or an id alone for one. A card is as far as the row's card_level and breaks say.</summary>
    Json Reward(Row row, string word)
    {
        string[] parts = word.Split('*');
        string id = parts[0];
        int count = 1;
        if (parts.Length > 2 || (parts.Length == 2 && (!int.TryParse(parts[1], out count) || count < 1)))
            throw row.Fault($"\"{word}\" should read like: gold*500");
        var (type, table) = cards.ContainsKey(id) ? ("persona", cards) : subCards.ContainsKey(id) ? ("subpersona", subCards)
            : heroes.ContainsKey(id) ? ("chara", heroes) : ("item", items);
        var reward = new Json { ["reward_type"] = type, ["name"] = id, ["count"] = count, ["viewstr"] = row.Pick("reward", table, id) };
        if (row.Get("card_level") != "")
            reward["persona_exp"] = book.Experience("persona", row, "card_level");
        if (row.Get("breaks") != "")
            reward["limitbreak_num"] = row.Number("breaks");
        return reward;
    }
}
