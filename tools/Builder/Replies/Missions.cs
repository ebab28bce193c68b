using GlassTide.Builder.Art;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>The list that the mission screens show, and for every quest the file with which its battle begins.</summary>
sealed class Missions(string top, Book book)
{
    readonly List<Quest> quests = Quests.Read(top, book);

    public IEnumerable<(string, Json)> Files()
    {
        Json chapters = Json.Array(), events = Json.Array();
        foreach (var group in quests.GroupBy(quest => quest.Chapter))
        {
            bool isEvent = IsEvent(group.First());
            var list = isEvent ? events : chapters;
            int number = list.Count + 1;
            var stages = Json.Array(group.Select(Listed));
            list.Add(isEvent ? StoryEvent(group.Key, number, stages) : Chapter(group.Key, number, stages));
            foreach (var quest in group)
                yield return Start(quest.Id, Stage(quest, number));
        }
        var byId = quests.ToDictionary(quest => quest.Id);
        foreach (var trial in Row.All(top, ReplyMaker.Folder + "trials.xml"))
        {
            events.Add(Trial(trial, events.Count + 1));
            var stages = trial.Words("quests").ToDictionary(id => $"{trial["id"]}_{id}", id => trial.Pick("quests", byId, id));
            yield return ("battle_start/" + trial["id"], new() { ["stages"] = ReplyMaker.Texts(stages.Keys) });
            foreach (var (id, quest) in stages)
            {
                var stage = Stage(quest, 1);
                (stage["name"], stage["talk1"], stage["talk2"]) = (trial.Words("name")[0], "", "");
                yield return Start(id, stage);
            }
        }
        yield return ("chapter_select", new() { ["chapters"] = chapters, ["events"] = events });
    }

    static bool IsEvent(Quest quest) => quest.Chapter.Kind == "event";

    static Json Chapter(Row row, int number, Json stages) => new()
    {
        ["number"] = number, ["name"] = row["name"], ["text"] = row["text"], ["assetname"] = "chapter_" + row["id"], ["stages"] = stages,
    };

    static Json Event(Row row, int number, string type) => new()
    {
        ["mst_event_id"] = row["id"], ["number"] = number, ["type"] = type, ["event_tab"] = "event", ["name"] = row["name"],
        ["assetname"] = "event_" + row["id"],
    };

    static Json StoryEvent(Row row, int number, Json stages)
    {
        var entry = Event(row, number, "story_battle");
        (entry["text"], entry["point_mst_item_id"], entry["stages"]) = (row["text"], row["point"], stages);
        return entry;
    }

    static Json Trial(Row row, int number)
    {
        var entry = Event(row, number, "battle");
        (entry["mst_stage_id"], entry["bp"]) = (row["id"], row.Numbers("cost")[0]);
        (entry["event_level"], entry["event_lv_min"], entry["level_limit"]) = (row.Numbers("level")[0], 1, row.Numbers("most")[0]);
        return entry;
    }

    /// <summary>Battles are not counted, so no quest is marked: neither as new for ever, nor as cleared before it was.</summary>
    static Json Listed(Quest quest, int index)
    {
        float cost = quest.Row.Numbers("cost")[0];
        var entry = new Json
        {
            ["mst_stage_id"] = quest.Id, ["number"] = index + 1, ["name"] = quest.Row["name"], ["text"] = quest.Row["text"],
            ["bp"] = IsEvent(quest) ? 0 : cost, ["ep"] = IsEvent(quest) ? cost : 0, ["battle_num"] = 1, ["clear_num"] = 0, ["medal_num"] = 0,
        };
        if (quest.Row.Get("rule") is not "" and var rule)
            entry["mst_deck_rule_id"] = rule;
        return entry;
    }

    static (string, Json) Start(string id, Json stage) =>
        ("battle_start/" + id, new() { ["battle_id"] = id, ["mst_wave_id"] = id, ["stage"] = stage });

    /// <param name="number">Of its chapter or event.</param>
    Json Stage(Quest quest, int number) => new()
    {
        ["name"] = quest.Row["name"], ["type"] = IsEvent(quest) ? "event" : "story", ["bgid"] = quest.Row["place"], ["location"] = 1,
        ["talk1"] = $"story={quest.Id}_a", ["talk2"] = $"story={quest.Id}_b", ["limittime"] = quest.Row.Numbers("limit", 0)[0],
        ["enemy_icon"] = quest.Waves[^1][0].Enemy.mst_enemy_id,
        ["bgm"] = IsEvent(quest) ? $"battle_event{2 - number % 2:00}" : "battle",
        ["bgm_boss"] = quest == quests.FindLast(other => !IsEvent(other)) ? "battle_boss_last" : "battle_boss",
        ["wave"] = Json.Array(quest.Waves.Select((wave, i) =>
            new Json { ["id"] = i + 1, ["enemy"] = Json.Array(wave.Select((foe, place) => Enemy(foe, $"{quest.Id}_{i + 1}", place + 1))) })),
    };

    static Json Enemy(Foe foe, string wave, int position) => new()
    {
        ["mst_enemy_id"] = foe.Enemy.mst_enemy_id, ["mst_wave_enemy_id"] = $"{wave}_{position}", ["position"] = position,
        ["lv"] = foe.Level, ["persona_id"] = foe.CardId, ["card_lv"] = foe.Level, ["grow_type"] = foe.Enemy.mst_grow_id,
        ["chara_type"] = foe.Type, ["use_sp_rate"] = foe.SpecialRate, ["boss"] = foe.IsBoss ? 1 : 0,
    };
}
