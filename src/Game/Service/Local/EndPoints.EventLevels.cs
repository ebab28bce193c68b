namespace GlassTide;

// The enemies of an event stage grow by one level with every win. A small file of its own keeps the level of each stage.
public partial class EndPoints
{
    static string LevelFile => Path.Combine(Folders.Player, "battlelevel.data");

    /// <summary>The level that the stage has reached. One that is asked for the first time begins at <paramref name="event_level"/>.</summary>
    public static int LoadEventBattleLevel(string? stage_id, int event_level)
    {
        if (string.IsNullOrEmpty(stage_id))
            return event_level;
        var levels = ReadLevels() ?? new();
        if (levels.Has(stage_id))
            return JsonUtil.GetInt(levels, stage_id);
        levels[stage_id] = event_level;
        LocalSaveManager.writeText(LevelFile, levels.ToText());
        return event_level;
    }

    /// <summary>Does nothing before any level was loaded. False if it was not stored.</summary>
    /// <param name="eventlevel">0: one more than so far.</param>
    public static bool SaveEventBattleLevel(string? stage_id, int eventlevel = 0)
    {
        if (string.IsNullOrEmpty(stage_id) || ReadLevels() is not { } levels)
            return false;
        levels[stage_id] = eventlevel == 0 ? levels.GetLong(stage_id) + 1 : eventlevel;
        return LocalSaveManager.writeText(LevelFile, levels.ToText());
    }

    /// <summary>After a win. True, too, for a battle without levels.</summary>
    static bool RaiseEventBattleLevel(string? stage_id) => string.IsNullOrEmpty(stage_id) || ReadLevels() == null || SaveEventBattleLevel(stage_id);

    public static void DeleteEventBattleLevel() => LocalSaveManager.delete(LevelFile);

    /// <summary>In an event with levels, gives every enemy of a battle's start the stage's level.</summary>
    static void ManagedEventBattleLevel(string stage_id, Json reply)
    {
        if (BattleInfo2.s_inst?.GetEventCondition()?["event_level"] is not { } first)
            return;
        int level = LoadEventBattleLevel(stage_id, JsonUtil.GetInt(first));
        foreach (var enemy in Entries(reply["stage"], "wave").SelectMany(wave => Entries(wave, "enemy")))
            enemy["lv"] = enemy["card_lv"] = level;
    }

    static Json? ReadLevels() => SafeFile.Read(LevelFile, text => Json.Parse(text) is { Kind: JsonKind.Object } levels ? levels : null);
}
