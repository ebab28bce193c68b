using static GlassTide.Mission_Top2;

namespace GlassTide.Builder.Replies;

/// <summary>
/// The attributes that mean something in events.xml. They go into the replies as they stand, and each way from a banner and each way to
/// settle a stage reads its own: any other would be lost without a word.
/// </summary>
static class EventWords
{
    /// <summary>The settling of a stage without waves: there the opponent's deck fights.</summary>
    public const string Duel = "duel";

    const string Leg = "leg", Points = "point_mst_item_id other_mst_item_id event_planning_type", Rules = Points + " mst_deck_rule_id";

    /// <summary>What an event has besides the words of all, and how its stages are settled.</summary>
    static readonly Dictionary<EventWay, (string Words, string[] Settles)> Ways = new()
    {
        [EventWay.Talks] = ("area hosts " + Points, []), [EventWay.OwnScene] = ("area", ["training"]), [EventWay.Duel] = ("#bp " + Points, [Duel]),
        [EventWay.Battle] = ("#bp raid_boss_name #event_level #event_lv_min #level_limit " + Rules, ["quest", "raid", "kills"]),
        [EventWay.Quests] = (Rules, ["quest"]), [EventWay.Relay] = (Rules, [Leg]), [EventWay.Dungeon] = (Rules, ["level"]),
        [EventWay.Extension] = ("assetother " + Rules, ["area"]),
    };

    /// <summary>What a stage has besides the words of all.</summary>
    static readonly Dictionary<string, string> Settled = new()
    {
        ["quest"] = "#bp #ep text", ["level"] = "#ep rewards", ["area"] = "#bp element", ["raid"] = "#raid_hp_max #pupils_take",
        ["kills"] = "", [Leg] = "#bp", ["training"] = "#bp chara element #exp drops rewards", [Duel] = "",
    };

    public static string OfEvent(Row row)
    {
        var way = WayOf(row["type"]);
        if (way == EventWay.Tour || (way == EventWay.Extension && row.Get("assetother") == ""))
            throw row.Fault($"the type \"{row["type"]}\" leads nowhere: tours stand in tours.xml, and a new type needs an \"assetother\"");
        string[] kinds = way switch { EventWay.Talks => ["talk"], EventWay.Battle => ["stage", "stages", "talk"], _ => ["stage", "stages"] };
        var stages = row.Only(kinds).FindAll(child => child.Kind != "talk");
        string words = "id type name text event_tab startdate enddate rankings " + Ways[way].Words;
        // The banner shows the place of the first stage, if there is one.
        if (stages.Count == 0)
            words += way == EventWay.Battle ? " place quests" : " place";
        else if (way is EventWay.Battle or EventWay.Relay)
            words += " deck_type #use_decks_count";
        // Whoever settles a stage pays for it, too: only a relay and a plain battle leave the first win to the event.
        if (way == EventWay.Relay)
            words += " rewards";
        if (way == EventWay.Battle && stages.All(stage => stage.Get("settle") == ""))
            words += " rewards win_rewards";
        // The game looks at rarities only where a rule is named.
        return row.Attributes.Contains("mst_deck_rule_id") ? words + " #total_rare_max" : words;
    }

    /// <summary>What the stages of an event may have in common.</summary>
    public static string OfStages(Row banner, Row stage, string settle)
    {
        const string common = "type name place settle #limittime #clear_telop basepoint_name subtotal_name othertotal_name ";
        var way = WayOf(banner["type"]);
        bool isPlain = way == EventWay.Battle && settle == "";
        return isPlain ? common : common + Settled[stage.Pick("settle", Ways[way].Settles, settle)];
    }

    /// <summary>What a stage has to say, or its event's stages in common.</summary>
    public static string[] Needed(string settle) => settle switch
    {
        "raid" => ["place", "raid_hp_max"],
        "training" => ["place", "chara"],
        _ => ["place"],
    };

    /// <summary>What only a single stage tells.</summary>
    public static string OfStage(string settle) => settle switch
    {
        Duel => " id",
        Leg => " id #level #tide waves boss enter next",
        _ => " id #level #tide waves boss enter",
    };
}
