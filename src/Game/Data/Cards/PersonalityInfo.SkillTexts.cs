/*
 * Puts the figures of a level into the tables' texts for skills, traits and passives. Skills and
 * traits compute their powers and pass them through Fill, which replaces each "%d" in order, while
 * a passive's text has a named mark for each figure. The methods only read tables and return the
 * finished text.
 */
namespace GlassTide;

/// <summary>Skills, traits and passives in words: the tables' texts with the figures of a level put in.</summary>
public partial class PersonalityInfo
{
    public static string GetCardSkilFomatedText(string? skillid, int lv)
    {
        // An unknown skill id gives an empty text.
        if (ParamWatcher.mst_skill_array.GetJsonObject(skillid) is not { } row)
            return "";
        // Collects one figure per effect until the first skill_type column that is missing. An
        // empty type is skipped without a figure, so with types 1 and 3 filled, the second "%d"
        // shows effect 3.
        var values = new List<string>();
        for (int k = 1; row.Has($"skill_type{k}"); k++)
            if (row.GetText($"skill_type{k}") != "")
                values.Add(Number(SkillInfo.CalcSkillPower(lv, JsonUtil.GetInt(row, $"grow_rate{k}"),
                    JsonUtil.GetInt(row, $"skill_value{k}"), JsonUtil.GetInt(row, $"skill_percent{k}"))));
        return Fill(JsonUtil.GetString(row, "text", ""), values);
    }

    /// <summary>The text of the trait's effect number <paramref name="no"/>, which grows from the release level on.</summary>
    public static string GetCardTokuseiFomatedText(Json? tokusei, int no, int lv, int release)
    {
        string text = JsonUtil.GetString(tokusei, $"tokusei_text{no}", "");
        // An effect without a type has no figure, and Fill takes the marks out of its text.
        if (JsonUtil.GetString(tokusei, $"tokusei_type{no}", "") == "")
            return Fill(text, []);
        return Fill(text, [Number(TokuseiInfo.CalcTokuseiPower(lv, JsonUtil.GetInt(tokusei, $"grow_rate{no}"),
            JsonUtil.GetInt(tokusei, $"tokusei_value{no}"), JsonUtil.GetInt(tokusei, $"tokusei_percent{no}"), 1, release))]);
    }

    public static string GetCardPassiveFormattedText(Json? passive)
    {
        const string Wave = "（WAVE中継続）";
        string text = JsonUtil.GetString(passive, "text", "").Replace("%%", "%")
            .Replace("%v", $"{JsonUtil.GetInt(passive, "value")}")
            .Replace("%p", $"{JsonUtil.GetInt(passive, "param")}")
            .Replace("%r", Number(JsonUtil.GetFloat(passive, "rate")));
        float keepTime = JsonUtil.GetFloat(passive, "keeptime"), interval = JsonUtil.GetFloat(passive, "interval");
        // An interval of 0 stands for the general one and is replaced before the division below
        // uses it.
        if (interval == 0)
            interval = StatusKinds.Interval;
        bool ticks = JsonUtil.GetString(passive, "type", "") is "regene" or "poison";
        // A negative time means the whole wave: the mark goes, with its brackets if it has them,
        // and the wave note is appended. Zero takes the general duration. Otherwise regeneration
        // and poison show whole ticks, 10 seconds at an interval of 3 giving 3, and other types
        // show seconds.
        text = keepTime switch
        {
            < 0 => text.Replace("（%k秒）", "").Replace("%k", "") + Wave,
            0 => text.Replace("%k", Number(StatusKinds.KeepTime)),
            _ => text.Replace("%k", ticks ? $"{(int)MathF.Floor(keepTime / interval)}" : Number(keepTime)),
        };
        return text.Replace("%i", Number(interval));
    }

    /// <summary>Like <see cref="GetCardMagicFormatedText"/>, but a text without any value loses its marks too.</summary>
    static string Fill(string text, List<string> values) => GetCardMagicFormatedText(text, [.. values, ""]);
}
