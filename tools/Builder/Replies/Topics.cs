using GlassTide.Builder.Art;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>
/// Turns rows into JSON attribute by attribute, and checks every id on the way. An attribute's name says what it holds: rewards, an id
/// of a table, or else a number or a text.
/// </summary>
sealed class Topics(string top, Book book)
{
    public const string TourWords = "id name text place #minutes #exp rewards";

    /// <summary>Their rows become replies as they stand: these are the attributes that the server reads of each kind, numbers with a #.</summary>
    public static readonly Dictionary<string, Dictionary<string, string>> ServerFiles = new()
    {
        ["exchanges"] = new() { ["offer"] = "item #price rewards #limit url" },
        ["gachas"] = new()
        {
            ["gacha"] = "id name chara item #usual banner tab #order url", ["draw"] = "label seq_name",
            ["sheet"] = "gacha assetname #side #change_from #fever_minutes rewards",
        },
        ["modes"] = new()
        {
            ["friends"] = "#answer_seconds", ["medals"] = "rewards", ["duel"] = "#rivals win_rewards loss_rewards streak_item",
            ["training"] = "friend_rewards stranger_rewards #cp #bonus_cp", ["layer"] = "#level bgid keys",
            ["recapture"] = "#quota #pace hand_rewards box_rewards cycle_rewards", ["talks"] = "#points #chance_every #chance_minutes #round",
            ["point_reward"] = "event #point rewards",
        },
        ["presents"] = new() { ["welcome"] = "title text rewards #card_level #breaks", ["code"] = "id text rewards", ["label"] = "id title text" },
        ["tours"] = new() { ["tour"] = TourWords },
    };

    readonly Dictionary<string, string> items = book.All<MstItem>().ToDictionary(row => row.mst_item_id, row => row.name);
    readonly Dictionary<string, string> cards = book.All<MstPersona>().ToDictionary(row => row.mst_persona_id, row => row.name);
    readonly Dictionary<string, string> subCards = book.All<MstSubpersona>().ToDictionary(row => row.mst_subpersona_id, row => row.name);
    readonly Dictionary<string, string> rules = book.All<MstDeckRule>().ToDictionary(row => row.mst_deck_rule_id, row => row.name);
    readonly Dictionary<string, string> areas = book.All<MstCommunityArea>().ToDictionary(row => row.mst_community_area_id, row => row.name);

    readonly Dictionary<string, string> heroes =
        book.All<MstChara>().Where(row => row is not MstEnemy).ToDictionary(row => row.mst_chara_id, row => row.name);

    readonly List<string> events = Ids(top, "event"), gachas = Ids(top, "gacha");

    static List<string> Ids(string top, string kind) =>
        [.. Row.All(top, $"{ReplyMaker.Folder}{kind}s.xml").Where(row => row.Kind == kind).Select(row => row["id"])];

    /// <summary>Each file lists its rows under the name of their element.</summary>
    public IEnumerable<(string, Json)> Files()
    {
        foreach (var (name, kinds) in ServerFiles)
        {
            var file = new Json();
            foreach (var rows in Row.All(top, $"{ReplyMaker.Folder}{name}.xml", [.. kinds.Keys]).GroupBy(row => row.Kind))
            {
                file[rows.Key] = Json.Array(rows.Select(row => Read(row, kinds[rows.Key])));
                if (rows.Key == "offer")
                    CheckOffers(rows);
            }
            yield return ("server/" + name, file);
        }
    }

    /// <summary>The server knows an offer by its price's item and the first thing that it gives.</summary>
    static void CheckOffers(IEnumerable<Row> offers)
    {
        var seen = new HashSet<(string Item, string Goods)>();
        foreach (var offer in offers)
        {
            string item = offer["item"], goods = offer.Words("rewards", "what it gives", more: Row.Any)[0].Split('*')[0];
            if (!seen.Add((item, goods)))
                throw offer.Fault($"{item} buys {goods} already: the game could not tell the two offers apart");
        }
    }

    /// <param name="known">The attributes that mean something there. Any other is told as one that nobody reads.</param>
    public Json Read(Row row, string known)
    {
        var json = new Json();
        string[] words = known.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (string name in row.Having([.. words.Select(word => word.TrimStart('#'))]))
            json[name] = words.Contains("#" + name) ? row.Whole(name) : Value(row, name);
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
        return row[name];
    }

    IEnumerable<string>? IdsFor(string attribute) => attribute switch
    {
        "item" or "streak_item" or "point_mst_item_id" or "other_mst_item_id" => items.Keys,
        "chara" or "hosts" => heroes.Keys,
        "area" => areas.Keys,
        "place" => PlaceMaker.ByName.Keys,
        "element" => Elements.Words,
        "event" => events,
        "gacha" => gachas,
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
