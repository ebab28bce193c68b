using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>
/// The list that the mission screens show, for every stage the file with which its battle begins, and what the server has to know of
/// the stages. Chapters and story events are made here, all else in Missions.Events.cs.
/// </summary>
sealed partial class Missions(string top, Book book, Topics topics)
{
    readonly List<Quest> quests = Quests.Read(top, book);
    readonly Json chapters = Json.Array(), events = Json.Array(), trainings = Json.Array();
    readonly List<Json> storyViews = [];
    readonly List<(string, Json)> starts = [];

    /// <summary>The stages of which the server keeps something.</summary>
    readonly Json settled = Json.Array();

    public IEnumerable<(string, Json)> Files()
    {
        foreach (var group in quests.GroupBy(quest => quest.Chapter))
            AddStory(group);
        foreach (var row in Row.All(top, ReplyMaker.Folder + "events.xml", "event", "training"))
            AddEvent(row);
        foreach (var view in storyViews)
            events.Add(view);
        var tours = Json.Array(Row.All(top, ReplyMaker.Folder + "tours.xml").Select(Tour));
        return
        [
            .. starts, ("server/stages", new() { ["stage"] = settled }),
            ("chapter_select", new() { ["chapters"] = chapters, ["events"] = events, ["training"] = trainings, ["tour"] = tours }),
        ];
    }

    void AddStory(IGrouping<Row, Quest> group)
    {
        bool isEvent = IsEvent(group.First());
        var list = isEvent ? events : chapters;
        int number = list.Count + 1;
        var stages = Json.Array(group.Select(Listed));
        var entry = isEvent ? StoryEvent(group.Key, number, stages) : Chapter(group.Key, number, stages);
        entry["place"] = group.First().Place;
        list.Add(entry);
        foreach (var (index, quest) in group.Index())
        {
            storyViews.Add(StoryView(quest, $"{(isEvent ? entry.GetText("name") : $"第{number}章")}・{index + 1}", FirstStoryView + storyViews.Count));
            AddStart(quest.Id, Stage(quest, number));
            settled.Add(new() { ["id"] = quest.Id, ["settle"] = "quest", ["name"] = quest.Row["name"] });
        }
    }

    static bool IsEvent(Quest quest) => quest.Chapter.Kind == "event";

    static Json Chapter(Row row, int number, Json stages) => new()
    {
        ["number"] = number, ["name"] = row["name"], ["text"] = row["text"], ["assetname"] = "chapter_" + row["id"], ["stages"] = stages,
    };

    static Json Banner(Row row, int number, string type) => new()
    {
        ["mst_event_id"] = row["id"], ["number"] = number, ["type"] = type, ["event_tab"] = "event", ["name"] = row["name"],
        ["text"] = row["text"], ["assetname"] = "event_" + row["id"], ["url"] = $"event_{row["id"]}.html",
    };

    Json StoryEvent(Row row, int number, Json stages)
    {
        var entry = Banner(row, number, "story_battle");
        entry["point_mst_item_id"] = row.Pick("point", book.All<MstItem>().Select(item => item.mst_item_id));
        entry["stages"] = stages;
        return entry;
    }

    static Json Listed(Quest quest, int index)
    {
        float cost = quest.Row.Number("cost");
        return Listed(quest.Row, index, IsEvent(quest) ? 0 : cost, IsEvent(quest) ? cost : 0);
    }

    /// <summary>The quest's scenes, to be read again. The server lists them once it is won.</summary>
    static Json StoryView(Quest quest, string title, int number) => new()
    {
        ["mst_event_id"] = "story_" + quest.Id, ["story"] = quest.Id, ["number"] = number, ["type"] = "_SCENE_EvPComuKicker",
        ["event_tab"] = "storyview", ["name"] = $"{quest.Row["name"]} {title}", ["text"] = quest.Row["text"],
        ["assetname"] = "story_" + quest.Id, ["place"] = quest.Place,
        ["point_community"] = Json.Array(new Json { ["point"] = 0, ["script"] = "story=" + quest.Id }),
    };

    /// <summary>Battles begun are not counted: the server marks the next quest as new, and fills in wins and medals.</summary>
    static Json Listed(Row row, int index, float bp, float ep) => new()
    {
        ["mst_stage_id"] = row["id"], ["number"] = index + 1, ["name"] = row["name"], ["text"] = row["text"],
        ["bp"] = bp, ["ep"] = ep, ["battle_num"] = 1, ["clear_num"] = 0, ["medal_num"] = 0,
    };

    Json AddStart(string id, Json stage)
    {
        var start = new Json { ["battle_id"] = id, ["mst_wave_id"] = id, ["stage"] = stage };
        starts.Add(("battle_start/" + id, start));
        return start;
    }

    /// <param name="number">Of its chapter or event.</param>
    Json Stage(Quest quest, int number)
    {
        var stage = EventStage(quest.Row["name"], quest.Place, number);
        AddWaves(stage, quest.Id, quest.Waves);
        AddEntrance(stage, quest.Row);
        stage["talk1"] = $"story={quest.Id}_a";
        stage["talk2"] = $"story={quest.Id}_b";
        stage["limittime"] = quest.Row.Number("limit", 0);
        if (IsEvent(quest))
            return stage;
        stage["type"] = "story";
        stage["bgm"] = "battle";
        if (quest == quests.FindLast(other => !IsEvent(other)))
            stage["bgm_boss"] = "battle_boss_last";
        return stage;
    }

    static Json EventStage(string name, string place, int number) => new()
    {
        ["name"] = name, ["type"] = "event", ["bgid"] = place, ["location"] = 1, ["talk1"] = "", ["talk2"] = "", ["limittime"] = 0,
        ["bgm"] = $"battle_event{2 - number % 2:00}", ["bgm_boss"] = "battle_boss",
    };

    /// <summary>How a side of enemies comes in, where it does not walk.</summary>
    static readonly Dictionary<string, int> Entrances = new() { ["warp"] = 1, ["levitate"] = 2, ["fly"] = 3 };

    static void AddEntrance(Json stage, Row row)
    {
        if (row.Get("enter") != "")
            stage["move_type_enemy"] = row.Pick("enter", Entrances);
    }

    static void AddWaves(Json stage, string id, Foe[][] waves)
    {
        // The battle marks these enemies as what the quest is after: with a crowd of common ones there is nothing to tell apart.
        stage["enemy_icon"] = Array.Find(waves[^1], foe => foe.IsBoss)?.Enemy.mst_enemy_id ?? "";
        stage["wave"] = Json.Array(waves.Select((wave, i) => new Json { ["id"] = i + 1, ["enemy"] = Json.Array(Enemies(wave, $"{id}_{i + 1}")) }));
    }

    static IEnumerable<Json> Enemies(Foe[] wave, string waveId)
    {
        var places = Places(wave).ToList();
        foreach (var (foe, place) in wave.Zip(places))
        {
            var shelters = wave.Zip(places).Where(other => other.First.Habits.Shelters.Contains(foe.Enemy.mst_enemy_id));
            yield return Enemy(foe, IdAt(place), place, shelters.Select(other => IdAt(other.Second)));
        }

        string IdAt(int place) => $"{waveId}_{place}";
    }

    /// <summary>Four stand in two pairs, unless one of them is the boss whom the others surround.</summary>
    static IEnumerable<int> Places(Foe[] wave) =>
        wave.Length == 4 && wave.Count(foe => foe.IsBoss) != 1 ? [1, 2, 4, 5] : Enumerable.Range(1, wave.Length);

    /// <param name="shelters">The ids of those in the wave who protect this one.</param>
    static Json Enemy(Foe foe, string id, int position, IEnumerable<string> shelters) => new()
    {
        ["mst_enemy_id"] = foe.Enemy.mst_enemy_id, ["mst_wave_enemy_id"] = id, ["position"] = position,
        ["lv"] = foe.Level, ["persona_id"] = foe.CardId, ["card_lv"] = foe.Level, ["grow_type"] = foe.Enemy.mst_grow_id,
        ["chara_type"] = TypeOf(foe), ["use_sp_rate"] = foe.Habits.Specials, ["boss"] = (int)foe.Standing,
        ["dead_atk"] = foe.Habits.LastBlow, ["shield_id"] = string.Join(',', shelters),
        ["actions"] = Actions(foe),
    };

    /// <summary>A boss is none of the small reflections that can be shown the way home.</summary>
    static string TypeOf(Foe foe) => foe.IsBoss && foe.Habits.Type == "spirit" ? "etc" : foe.Habits.Type;

    /// <summary>Nobody enters with a ready special: the party sees each one coming. A boss that has lost half its HP gets desperate.</summary>
    static Json Actions(Foe foe)
    {
        int rate = foe.Habits.Specials;
        Json[] steps =
        [
            new() { ["step"] = 1 },
            new()
            {
                ["step"] = 2, ["func"] = "hp", ["type"] = "under", ["param"] = 50,
                ["sp_rate_true"] = foe.IsBoss ? Math.Min(2 * rate, 100) : rate, ["sp_rate_false"] = rate,
            },
        ];
        // A step that says nothing of leaving would make it stay.
        foreach (var step in foe.Habits.FleesBelow > 0 ? steps : [])
        {
            step["escape"] = "action";
            step["escape_value"] = foe.Habits.FleesBelow;
        }
        return Json.Array(steps);
    }
}
