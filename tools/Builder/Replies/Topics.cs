/*
 * Turns the data files listed in ServerFiles into JSON and refuses rows that don't fit. Files
 * groups a file's rows by kind and hands each to Read, which holds it against a Known; Value
 * checks ids and splits lists, and Reward builds what a row gives. The id tables are filled when
 * the object is made, and the later checks look into them. Files is lazy, so a mistake in a row
 * throws only while its result is walked.
 */
using GlassTide.Builder.Art;
using GlassTide.Builder.Tables;
using static GlassTide.Mission_Top2;

namespace GlassTide.Builder.Replies;

/// <summary>
/// Turns rows into JSON attribute by attribute, and checks every id on the way. An attribute's name says what it holds: rewards, an id
/// of a table, or else a number or a text.
/// </summary>
sealed partial class Topics(string top, Book book)
{
    /// <summary>The attributes that mean something in a row, numbers with a #. The optional ones may be left out.</summary>
    public sealed record Known(string Needed, string Optional = "");

    /// <summary>
    /// Has to stand above ServerFiles: static fields are filled from top to bottom, and below it
    /// the tours entry would hold null.
    /// </summary>
    public static readonly Known TourWords = new("id name text place #minutes #exp rewards");

    /// <summary>Their rows become replies as they stand.</summary>
    public static readonly Dictionary<string, Dictionary<string, Known>> ServerFiles = new()
    {
        ["exchanges"] = new() { ["source"] = new("item url"), ["offer"] = new("item #price rewards", "#limit") },
        ["gachas"] = new()
        {
            ["gacha"] = new("id name chara item", "#usual banner tab #order url"), ["draw"] = new("label seq_name"),
            ["sheet"] = new("gacha assetname #side #change_from #fever_minutes rewards"),
        },
        ["modes"] = new()
        {
            ["friends"] = new("#answer_seconds"), ["medals"] = new("rewards"), ["duel"] = new("#rivals win_rewards loss_rewards streak_item"),
            ["training"] = new("#cp #bonus_cp"), ["support"] = new("friend_rewards stranger_rewards"), ["layer"] = new("#level bgid keys"),
            ["recapture"] = new("#quota #pace hand_rewards box_rewards cycle_rewards"),
            ["special"] = new("chara #from"), ["talks"] = new("#points #chance_every #chance_minutes #round"), ["point_reward"] = new("event #point rewards"),
        },
        ["presents"] = new()
        {
            ["welcome"] = new("title text rewards", "#card_level #breaks"), ["code"] = new("id text rewards"), ["label"] = new("id title text"),
        },
        ["tours"] = new() { ["tour"] = TourWords },
    };

    /// <summary>
    /// The keys decide which ids are known, the names become a reward's viewstr. An id that comes
    /// twice makes ToDictionary throw.
    /// </summary>
    readonly Dictionary<string, string> items = book.All<MstItem>().ToDictionary(row => row.mst_item_id, row => row.name);
    readonly Dictionary<string, string> cards = book.All<MstPersona>().ToDictionary(row => row.mst_persona_id, row => row.name);
    readonly Dictionary<string, string> subCards = book.All<MstSubpersona>().ToDictionary(row => row.mst_subpersona_id, row => row.name);
    readonly Dictionary<string, string> rules = book.All<MstDeckRule>().ToDictionary(row => row.mst_deck_rule_id, row => row.name);
    readonly Dictionary<string, string> areas = book.All<MstCommunityArea>().ToDictionary(row => row.mst_community_area_id, row => row.name);

    readonly Dictionary<string, string> heroes =
        book.All<MstChara>().Where(row => row is not MstEnemy).ToDictionary(row => row.mst_chara_id, row => row.name);

    /// <summary>
    /// Read ahead of the conversion, so a sheet may name a gacha that stands further down in the
    /// file.
    /// </summary>
    readonly List<string> gachas = [.. Rows(top, "gacha").Select(row => row["id"])];

    /// <summary>The events whose points have rewards.</summary>
    readonly List<string> talks = [.. Rows(top, "event").Where(row => WayOf(row["type"]) == EventWay.Talks).Select(row => row["id"])];

    /// <summary>
    /// "gacha" reads gachas.xml. Row.All gets no list of kinds here, so draws and sheets are passed
    /// over instead of refused.
    /// </summary>
    static IEnumerable<Row> Rows(string top, string kind) => Row.All(top, $"{ReplyMaker.Folder}{kind}s.xml").Where(row => row.Kind == kind);

    /// <summary>Each file lists its rows under the name of their element.</summary>
    public IEnumerable<(string, Json)> Files()
    {
        foreach (var (name, kinds) in ServerFiles)
        {
            var file = new Json();
            // Elements with a name outside kinds are refused. A kind without rows gets no key in
            // the JSON, not an empty list.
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
            // Only the first reward counts, without its number: "gold*500 gem" gives gold, so a
            // second offer for the same item with "gold*900" is refused.
            string item = offer["item"], goods = offer.Words("rewards", "what it gives", more: Row.Any)[0].Split('*')[0];
            if (!seen.Add((item, goods)))
                throw offer.Fault($"{item} buys {goods} already: the game could not tell the two offers apart");
        }
    }

    /// <summary>Any other attribute than the known ones is told as one that nobody reads.</summary>
    public Json Read(Row row, Known known)
    {
        // Looks at the row's own attributes, so a value lent by another row would not count. An
        // empty one counts as present.
        if (Names(known.Needed).Except(row.Attributes).FirstOrDefault() is { } missing)
            throw row.Fault($"\"{missing}\" is missing");
        var json = new Json();
        // Keeps the # marks for the loop: "#minutes" makes minutes="30" the number 30, while place
        // goes to Value.
        string words = $"{known.Needed} {known.Optional}";
        // Having looks up every known name, also those the row lacks, so that Row.Unread counts
        // them as asked for. It returns the ones present, in the row's order; an optional one left
        // out gets no key.
        foreach (string name in row.Having(Names(words)))
            json[name] = words.Split(' ').Contains("#" + name) ? row.Whole(name) : Value(row, name);
        return json;
    }

    static string[] Names(string words) => words.Replace("#", "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    Json Value(Row row, string name)
    {
        if (name.EndsWith("rewards", StringComparison.Ordinal) || name is "drops" or "keys")
            return Json.Array(row.Words(name).Select(word => Reward(row, word)));
        // Each word is checked by itself, so an attribute may name several ids, and an empty one
        // passes. The check leaves the value as it is.
        if (IdsFor(name) is { } known)
            foreach (string id in row.Words(name))
                row.Pick(name, known, id);
        if (name == "hosts")
            row.End(row.Words(name), CommuSelCtrl3.MostHosts);
        if (name is "hosts" or "next" or "rankings")
            return ReplyMaker.Texts(row.Words(name));
        return row[name];
    }

    /// <summary>
    /// Null means that Value does no id check, so a new attribute that holds ids needs a line here.
    /// </summary>
    IEnumerable<string>? IdsFor(string attribute) => attribute switch
    {
        "item" or "streak_item" or "point_mst_item_id" or "other_mst_item_id" => items.Keys,
        "chara" or "hosts" => heroes.Keys,
        "area" => areas.Keys,
        "place" => PlaceMaker.ByName.Keys,
        "element" => Elements.Words,
        "event" => talks,
        "gacha" => gachas,
        "mst_deck_rule_id" => rules.Keys,
        "size" => Enum.GetNames<MsgDlgCore.WindowSize>(),
        "backKey" => ["true", "false"],
        _ => null,
    };

    /// <summary>"gold*500", or an id alone for one. A card is as far as the row's card_level and breaks say.</summary>
    Json Reward(Row row, string word)
    {
        string[] parts = word.Split('*');
        string id = parts[0];
        int count = 1;
        // An id alone keeps the count of 1. "gold*", "gold*0" and "gold*5*2" are refused.
        if (parts.Length > 2 || (parts.Length == 2 && (!int.TryParse(parts[1], out count) || count < 1)))
            throw row.Fault($"\"{word}\" should read like: gold*500");
        row.Pick("reward", [.. items.Keys, .. cards.Keys, .. subCards.Keys, .. heroes.Keys], id);
        // The order decides for an id that is in several tables. Item can be the rest because Pick
        // has let through only ids of these four.
        var (type, table) = cards.ContainsKey(id) ? ("persona", cards) : subCards.ContainsKey(id) ? ("subpersona", subCards)
            : heroes.ContainsKey(id) ? ("chara", heroes) : ("item", items);
        var reward = new Json { ["reward_type"] = type, ["name"] = id, ["count"] = count, ["viewstr"] = table[id] };
        // Left out and empty are alike: the reward gets no such key.
        if (row.Get("card_level") != "")
            reward["persona_exp"] = book.Experience("persona", row, "card_level");
        if (row.Get("breaks") != "")
            reward["limitbreak_num"] = row.Number("breaks");
        return reward;
    }
}
