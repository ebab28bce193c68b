namespace GlassTide;

/// <summary>The skill of a card: a lasting bonus.</summary>
public class SkillInfo
{
    public string m_id = "", m_name = "", m_reading = "", m_text = "";

    /// <summary>Not 0: it lasts through all waves.</summary>
    public int m_is_all_wave;

    public AddParam[]? m_param;

    public class AddParam : EffectParam
    {
        /// <summary>Set by battle scripts that choose the targets themselves.</summary>
        public string[]? m_targetsFromScript;

        internal static AddParam[]? Read(Json row) => ReadAll<AddParam>(row, "skill");
    }

    public static SkillInfo? Find(string? id) => ReadJson(ParamWatcher.mst_skill_array.GetJsonObject(id));

    public static SkillInfo? ReadJson(string? jsonText) => ReadJson(Json.Parse(jsonText ?? ""));

    public static SkillInfo? ReadJson(Json? row) => JsonUtil.GetString(row, "mst_skill_id", "") is not { Length: > 0 } id ? null : new()
    {
        m_id = id, m_name = JsonUtil.GetString(row, "name", ""), m_reading = JsonUtil.GetString(row, "reading", ""),
        m_text = JsonUtil.GetString(row, "text", ""), m_is_all_wave = JsonUtil.GetInt(row, "is_all_wave"),
        m_param = AddParam.Read(row!),
    };

    public static float CalcSkillPower(int skillLv, float growRate, float addValue, float percent) =>
        EffectParam.Power(growRate, addValue, percent, skillLv - 1);

    /// <summary>The amount itself, or the percentage of a base value.</summary>
    public static float CalcSkillPowerForBattle(int skillLv, float growRate, float baseValue, float addValue, float percent)
    {
        float power = CalcSkillPower(skillLv, growRate, addValue, percent);
        return addValue != 0 ? power : power * baseValue / 100;
    }
}
