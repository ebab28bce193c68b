namespace GlassTide;

/// <summary>
/// One character or enemy as the tables define it. Built anew for every caller, who may change it.
/// <list type="bullet">
/// <item>CharaInfo.cs: the record and where it comes from</item>
/// <item>CharaInfo.Growth.cs: what levels add</item>
/// <item>CharaInfo.Words.cs: sex, kind, status effects and their scopes</item>
/// </list>
/// </summary>
public partial class CharaInfo
{
    public string m_id = "", m_name = "", m_reading = "", m_shortName = "";
    public Sex m_sex;
    public string m_sexStr = "";
    public int m_hp, m_offense, m_defense, m_spd;

    /// <summary>The card that the character begins with.</summary>
    public string m_defaultPersonality = "";

    public string m_growType = "", m_alias = "", m_scopeKey = "";

    /// <summary>Place in lists of characters.</summary>
    public int m_no;

    public string m_applyDate = "";
    public int m_action_step = 1;

    /// <summary>What an enemy turns into, with which card and effect; null for characters.</summary>
    public string? m_change_enemy_id, m_change_persona_id, m_change_effect;

    public bool m_isHalt;

    /// <summary>Players' characters only. Enemies are found by <see cref="ParamWatcher.GetMstChara"/>.</summary>
    public static CharaInfo? Find(string? id) => ParamWatcher.mst_chara_array[id] is { } row ? ReadMaster(row) : null;

    public static CharaInfo? Find(string? id, int lv) => Find(id) is { } info ? ApplyLevel(info, lv, "") : null;

    public static List<CharaInfo> GetList() => [.. ParamWatcher.mst_chara_array.Select(ReadMaster).OrderBy(info => info.m_no)];

    public static CharaInfo ReadMaster(MstChara row)
    {
        var info = new CharaInfo
        {
            m_id = row.mst_chara_id, m_name = row.name, m_reading = row.reading, m_shortName = row.shortName,
            m_sex = GetSex(row.sex), m_sexStr = row.sex,
            m_hp = (int)row.hp, m_offense = (int)row.atk, m_defense = (int)row.def, m_spd = (int)row.spd,
            m_defaultPersonality = row.mst_persona_id, m_growType = row.mst_grow_id,
            m_no = (int)row.number, m_applyDate = row.apply_date,
        };
        if (row is not MstEnemy enemy)
            return info;
        if (info.m_id == "")
            info.m_id = enemy.mst_enemy_id;
        if (info.m_defaultPersonality == "")
            info.m_defaultPersonality = enemy.mst_enemy_persona_id;
        info.m_action_step = Math.Max(enemy.action_step, 1);
        info.m_change_enemy_id = enemy.change_enemy_id;
        info.m_change_persona_id = enemy.change_persona_id;
        info.m_change_effect = enemy.change_effect == "" ? "dmg_henshin_a" : enemy.change_effect;
        info.m_isHalt = enemy.isHalt;
        return info;
    }

    public Json ToJson() => new()
    {
        ["mst_chara_id"] = m_id, ["mst_enemy_id"] = m_id, ["name"] = m_name, ["reading"] = m_reading, ["shortName"] = m_shortName,
        ["sex"] = m_sexStr, ["hp"] = m_hp, ["atk"] = m_offense, ["def"] = m_defense, ["spd"] = m_spd,
        ["mst_persona_id"] = m_defaultPersonality, ["mst_enemy_persona_id"] = m_defaultPersonality, ["mst_grow_id"] = m_growType,
        ["number"] = m_no, ["alias"] = m_alias, ["scope_key"] = m_scopeKey, ["apply_date"] = m_applyDate,
        ["action_step"] = m_action_step, ["change_enemy_id"] = m_change_enemy_id, ["change_persona_id"] = m_change_persona_id,
        ["change_effect"] = m_change_effect,
    };
}
