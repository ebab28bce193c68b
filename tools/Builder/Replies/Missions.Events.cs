using GlassTide.Builder.Tables;
using static GlassTide.Mission_Top2;

namespace GlassTide.Builder.Replies;

// The banners of events.xml and tours.xml, and their stages.
sealed partial class Missions
{
    /// <summary>Cells are named by their number, so these count from where no event comes.</summary>
    const int FirstTraining = 101, FirstTour = 201, FirstStoryView = 301;

    /// <summary>What the battle reads as it stands, of the stage and of the event.</summary>
    static readonly string[] BattleKeys = ["type", "limittime", "clear_telop", "raid_hp_max", "basepoint_name", "subtotal_name", "othertotal_name"],
        DeckKeys = ["deck_type", "use_decks_count"];

    readonly WaveReader waves = new(top, book);
    readonly Dictionary<string, Json> rankings = Row.All(top, Pupils.Source).Where(row => row.Kind == "ranking").ToDictionary(row => row["id"],
        row => new Json { ["mst_ranking_id"] = row["id"], ["label"] = row["label"], ["counts"] = row["counts"], ["rank"] = 0, ["point"] = 0 });

    /// <summary>A stage of an event: its row, all that is known of it, and its battle's start.</summary>
    sealed record EventPart(Row Row, Json Facts, Json Start)
    {
        public int WaveCount => Start["stage"]!["wave"]!.Count;
    }

    void AddEvent(Row row)
    {
        bool isTraining = row.Kind == "training";
        int number = isTraining ? FirstTraining + trainings.Count : events.Count + 1;
        var entry = Overlay(Banner(row, number, row["type"]), topics.Read(row, new("", EventWords.OfEvent(row))));
        entry.Remove("id");
        (isTraining ? trainings : events).Add(entry);
        if (entry.Has("rankings"))
            entry["rankings"] = Json.Array(row.Words("rankings").Select(id => row.Pick("rankings", rankings, id)));
        if (row.Rows.Any(child => child.Kind == "talk"))
            AddTalks(row, entry);
        if (entry.Has("quests"))
            AddDrawnStages(row, entry);

        var parts = row.Rows.Where(child => child.Kind == "stage").Select((stage, i) => AddStage(row, entry, stage, i)).ToList();
        if (WayOf(row["type"]) is EventWay.Battle or EventWay.Duel && !entry.Has("quests") && parts.FirstOrDefault()?.Row["id"] != row["id"])
            throw row.Fault($"its banner starts the stage \"{row["id"]}\": call its first stage so");
        if (parts.Count == 0)
            return;
        if (isTraining && parts.Count > CommuSelCtrl3.MostPartners)
            throw parts[^1].Row.Fault($"the screen has room for {CommuSelCtrl3.MostPartners} trainers: replace one of them");
        if (entry.Has("point_community") && parts.Find(part => !BattleCtrl2.HasPointStories(part.Start["stage"]!.GetText("type"))) is { } silent)
            throw silent.Row.Fault("no talks follow a battle of its type");
        entry["place"] = parts[0].Facts["place"];
        if (parts[0].Row["id"] == row["id"])
            entry["mst_stage_id"] = row["id"];
        if (parts[0].Facts["raid_hp_max"] is { } hp)
        {
            entry["raid_hp"] = entry["raid_hp_max"] = hp;
            entry["limittime"] = parts[0].Facts["limittime"];
        }
        if (row["type"] == "story_battle_challenge")
            entry["stages"] = Json.Array(parts.Select((part, i) => Listed(part.Row, i, part.Facts.GetLong("bp"), part.Facts.GetLong("ep"))));
        if (row["type"] == "relay")
            LinkLegs(entry, parts);
    }

    /// <summary>A talk plays a scene that is called like the event, with the talk's number: a quest's would call for its battle.</summary>
    void AddTalks(Row row, Json entry)
    {
        if (!entry.Has("point_mst_item_id") || !entry.Has("enddate"))
            throw row.Fault("its talks need a \"point_mst_item_id\", which counts for them, and an \"enddate\", until which the game remembers them");
        var talks = row.Rows.Where(child => child.Kind == "talk").ToList();
        var scripts = talks.Select((_, i) => $"story={row["id"]}_{i + 1}").ToList();
        entry["point_community"] = Json.Array(talks.Select(talk =>
        {
            talk.Pick("script", scripts);
            return topics.Read(talk, new("#point script"));
        }));
    }

    void AddDrawnStages(Row row, Json entry)
    {
        var byId = quests.ToDictionary(quest => quest.Id);
        var stages = row.Words("quests").ToDictionary(id => $"{row["id"]}_{id}", id => row.Pick("quests", byId, id));
        entry["mst_stage_id"] = row["id"];
        starts.Add(("battle_start/" + row["id"], new() { ["stages"] = ReplyMaker.Texts(stages.Keys) }));
        foreach (var (id, quest) in stages)
        {
            var stage = EventStage(row.Words("name", "a name", more: Row.Any)[0], quest.Place, 1);
            AddWaves(stage, quest.Id, quest.Waves);
            AddStart(id, stage);
        }
    }

    EventPart AddStage(Row banner, Json entry, Row row, int index)
    {
        var facts = new Json { ["event"] = banner["id"], ["number"] = index + 1, ["name"] = banner.Words("name", "a name", more: Row.Any)[0] };
        var common = banner.Rows.FirstOrDefault(child => child.Kind == "stages");
        string settle = row.Get("settle", common?.Get("settle") ?? "");
        string words = EventWords.OfStages(banner, row, settle);
        if (common != null)
            Overlay(facts, topics.Read(common, new("", words)));
        Overlay(facts, topics.Read(row, new("", words + EventWords.OfStage(settle))));
        if (EventWords.Needed(settle).FirstOrDefault(name => !facts.Has(name)) is { } missing)
            throw row.Fault($"\"{missing}\" is missing, here and in <stages>");
        var stage = EventStage(facts.GetText("name"), facts.GetText("place"), (int)entry.GetLong("number"));
        foreach (string key in BattleKeys.Where(facts.Has))
            stage[key] = facts[key];
        foreach (string key in DeckKeys.Where(entry.Has))
            stage[key] = entry[key];
        // Without music of its own, a training plays the battle's tune for trainings.
        if (stage.GetText("type") == "training")
            stage["bgm"] = "";
        if (facts["raid_hp_max"] is { } hp)
            stage["raid_hp"] = hp;
        if (facts.Has("settle"))
            settled.Add(facts);
        // A duel has no waves and no file: the server begins it, with the opponent's deck.
        if (settle == EventWords.Duel)
            return new(row, facts, facts["start"] = new Json { ["stage"] = stage });

        var foes = waves.Read(row, row.Pick("tide", Characters.TideNames, row.Get("tide", "1")));
        AddWaves(stage, row["id"], foes);
        AddEntrance(stage, row);
        facts["wave_count"] = foes.Length;
        facts["enemy_icon"] = foes[^1][0].Enemy.mst_enemy_id;
        facts["element"] ??= book.All<MstEnemyPersona>().First(card => card.mst_enemy_persona_id == foes[^1][0].CardId).element;
        var start = AddStart(row["id"], stage);
        var last = stage["wave"]!.Items[^1]["enemy"]![0];
        string[] roles = row.Words("boss");
        if (settle == "raid" && !roles.Contains("raid"))
            throw row.Fault("a raid needs boss=\"raid\"");
        foreach (string role in roles)
            MarkBoss(row, last, role);
        if (facts["drops"] is { } drops)
        {
            start["rewards"] = drops;
            last["stagereward"] = Json.Array(Enumerable.Range(0, drops.Count).Select(place => (Json)place));
        }
        return new(row, facts, start);
    }

    void MarkBoss(Row row, Json enemy, string role)
    {
        if (role == "captain")
            enemy["is_captain"] = 1;
        else if (role == "monolith")
            enemy["chara_type"] = "monolith";
        else if (role == "raid")
            MarkRaidBoss(row, enemy);
        else
            throw row.Fault($"boss \"{role}\" is unknown; there are captain, monolith, raid");
    }

    void MarkRaidBoss(Row row, Json enemy)
    {
        string id = enemy.GetText("mst_enemy_id"), growId = Characters.RaidGrowId(id);
        if (book.All<MstGrowCharacters>().All(growth => growth.mst_grow_id != growId))
            throw row.Fault($"{id} cannot be a raid's boss: give it the attribute \"raid\" in characters.xml");
        enemy["raid_boss"] = 1;
        enemy["grow_type"] = growId;
    }

    /// <summary>Tells every leg of a relay how many waves lie before it and what follows. Legs stand before those that follow them.</summary>
    static void LinkLegs(Json entry, List<EventPart> legs)
    {
        long total = 0;
        foreach (var (i, leg) in legs.Index())
        {
            var later = legs.Skip(i + 1).ToDictionary(other => other.Row["id"]);
            leg.Start["relay_current_waves"] ??= 0;
            long fought = leg.Start.GetLong("relay_current_waves") + leg.WaveCount;
            var next = leg.Row.Words("next").Select(id => leg.Row.Pick("next", later, id)).ToList();
            foreach (var following in next)
                following.Start["relay_current_waves"] = fought;
            leg.Facts["next_relay"] = Point(fought, next);
            total = Math.Max(total, fought);
        }
        foreach (var leg in legs)
            leg.Start["relay_waves"] = total;
        entry["relay_waves"] = total;
        entry["default_relay"] = Point(0, [legs[0]]);

        Json Point(long fought, List<EventPart> choices) => new()
        {
            ["relay_id"] = entry["mst_event_id"], ["wave"] = fought,
            ["relay_stage_info"] = Json.Array(choices.Select(leg => new Json
            {
                ["mst_stage_id"] = leg.Row["id"], ["name"] = leg.Row["name"], ["bp"] = leg.Facts["bp"],
                ["is_last_wave"] = leg.Row.Get("next") == "" ? 1 : 0,
            })),
        };
    }

    Json Tour(Row row, int index)
    {
        var entry = Overlay(Banner(row, FirstTour + index, "tour"), topics.Read(row, Topics.TourWords));
        entry.Remove("id");
        entry["tour_info"] = new Json
        {
            ["mst_tour_schedule_id"] = row["id"], ["mst_tour_id"] = row["id"], ["tour_status"] = 0, ["deck_num"] = 0,
            ["consume_type"] = "bp", ["consume_num"] = 1, ["minutes"] = entry["minutes"], ["return_date"] = "",
        };
        return entry;
    }

    static Json Overlay(Json json, Json over)
    {
        foreach (string key in over.Keys)
            json[key] = over[key];
        return json;
    }
}
