/*
 * Gives the row types for what cards do: magic, skills, passives, and traits with their growth.
 * SkillInfo and TokuseiInfo do not use the skill and trait rows directly; Master turns a row back
 * into JSON, and they read that by key. A renamed field therefore breaks their lookups without a
 * compile error.
 */
namespace GlassTide;

// What cards do. Field names are the keys of the table files.

public class MstMagic
{
    /// <summary>
    /// The first effect has no digit and the second ends in 2, unlike skills and traits, where the
    /// first ends in 1.
    /// </summary>
    public string mst_magic_id = "", name = "", reading = "", type = "", scope = "";
    public float pow, dmgMin, dmgMax;
    public string dead_effect = "", rank = "";
    public int[] damage_frame = [];
    public int combo_damage_frame, damage_frame_total, percent;
    public string state = "", js_extend = "", state_scope = "", target_script = "", text = "";
    public float state_time, state_interval;
    public int no_trance, damage_se;
    public string mst_metamor_id = "";
    public float add_timer;
    public string state2 = "";
    public float state_time2, state_interval2;
    public string scope2 = "", state_scope2 = "";
    public int percent2;
    public string text2 = "";
}

public class MstSkill
{
    public string mst_skill_id = "", name = "", skill_type1 = "";
    public float skill_value1, grow_rate1;
    public string skill_scope1 = "", text = "", reading = "";
    public float skill_percent1;
    public string skill_type2 = "";
    public float skill_percent2, grow_rate2;
    public string skill_scope2 = "";
    public float skill_value2, is_all_wave, interval2, interval1;
}

public class MstPassive
{
    public string mst_passive_id = "", name = "", text = "", type = "";
    public int value, param;
    public float rate, keeptime, interval;
    public string scope = "", state_scope = "";
}

/// <summary>
/// The final digit is the number of the effect. TokuseiInfo.AddParam.ReadMore builds its keys from
/// it, so n = 2 reads tokusei_rateup2 and asset2.
/// </summary>
public class MstTokusei
{
    public string mst_tokusei_id = "", tokusei_grow_id = "", tokusei_type1 = "";
    public float tokusei_percent1, grow_rate1;
    public string tokusei_scope1 = "", tokusei_text1 = "";
    public float tokusei_value1;
    public string tokusei_rateup1 = "", tokusei_type2 = "";
    public float tokusei_value2, grow_rate2;
    public string tokusei_scope2 = "", tokusei_rateup2 = "", tokusei_text2 = "";
    public float tokusei_scope_value1, tokusei_percent2, tokusei_scope_value2, tokusei_rateup_value1, tokusei_rateup_value2;
    public string asset1 = "", asset2 = "";
    public float tokusei_limit1, tokusei_limit_reset1, tokusei_limit2, tokusei_limit_reset2;
}

public class MstTokuseiGrow
{
    public string mst_tokusei_grow_id = "", tokusei_grow_id = "";
    /// <summary>
    /// TokuseiInfo needs the rows of a group in rising level order. Levels 2 to 5 with releases at
    /// 3 and 5 give the windows 1-3, 4-5 and 6-6.
    /// </summary>
    public int level, is_release;
    public string com_item_set_id = "", sel_item_set_id = "";
    public int lastupdate, createtime;
}
