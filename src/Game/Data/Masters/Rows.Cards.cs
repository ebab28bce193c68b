/*
 * Gives the card tables their row types, plain holders without logic that QuorinMaster.Master can
 * fill from a file. Master finds the key field by reflection, so a key must stay a public field,
 * not a property, and have the key type of its table. Rows refer to each other by id text alone,
 * as the three kinds of card do with mst_element_reinforce_id, and nothing here checks that the
 * other row exists.
 */
namespace GlassTide;

// Cards of players and enemies. Field names are the keys of the table files.

public class MstPersona
{
    public string mst_persona_id = "", name = "", charaname = "", mst_chara_id = "", element = "", mst_costume_id = "";
    public int number;
    public float have_cutin;
    public string cad_id = "";
    public float rare, lv_max, limitbreak_num, n_combo_rate, n_combo_grow, n_atk_rate, n_grow_rate, combo_sp, s_combo_rate, s_combo_grow,
        s_atk_rate, s_grow_rate, boost, grow_boost, spd_default, spd_max;
    public string normal_id = "", normal_data = "", special_id = "", special_data = "", mst_skill_id = "";
    /// <summary>
    /// A float holds whole numbers exactly only up to 16,777,216, and 16,777,217 is already
    /// rounded. Add up large prices or experience in a wider type.
    /// </summary>
    public float price, is_sell, composite_price, is_composite, get_card_exp, get_spd_exp, exchange_point, is_exchange, get_skill_exp,
        is_limitbreak, persona_type;
    public int lastupdate, createtime;
    public string mst_tokusei_id = "", voice_file = "", voice_serif = "", credits = "";
    public float synchro_atk_rate, synchro_grow_rate;
    public string partner_chara_id = "", synchro_special_id = "", synchro_special_data = "", partner_special_id = "",
        partner_special_data = "", mst_element_reinforce_id = "";
    public float limitbreak_rare, is_pointpersona, sub_equip;
    public string text = "", mst_passive_id = "", sp_card_params = "";
}

public class MstSubpersona
{
    public string mst_subpersona_id = "", name = "", mst_chara_id = "";
    public float rare;
    public string element = "", mst_element_reinforce_id = "", subpersona_grow_id = "";
    public float hp, hp_grow, atk, atk_grow, def, def_grow, s_atk_rate, s_grow_rate;
    public string special_id = "", special_data = "", sdmodel_id = "";
    public int lastupdate, createtime;
}

/// <summary>
/// A table keyed by subpersona_grow_id would find only the last row for each value, because Master
/// overwrites equal keys in its index. To see all levels of one group, walk the rows and compare
/// that field.
/// </summary>
public class MstSubpersonaGrow
{
    public string mst_subpersona_grow_id = "", subpersona_grow_id = "";
    public int level;
    public float count_zero, count_sub, sell_zero, sell_sub;
    public int lastupdate, createtime;
}

/// <summary>
/// Shares many field names with MstPersona but no base class, so code for both kinds of card needs
/// a branch for each, and a field added to one does not appear in the other.
/// </summary>
public class MstEnemyPersona
{
    public string mst_enemy_persona_id = "", name = "", reading = "", mst_chara_id = "", element = "", mst_costume_id = "", cad_id = "";
    public float rare, n_atk_rate, n_grow_rate, s_atk_rate, s_grow_rate, spd_default, spd_max;
    public string normal_id = "", normal_data = "", special_id = "", special_data = "", mst_skill_id = "";
    public int lastupdate, createtime;
    public float is_flip;
    public string element_change = "";
    public float synchro_atk_rate, synchro_grow_rate;
    public string partner_chara_id = "", synchro_special_id = "", synchro_special_data = "", partner_special_id = "",
        partner_special_data = "", mst_tokusei_id = "", mst_shield_id = "", captain_asset = "", mst_element_reinforce_id = "",
        mst_passive_id = "";
}

public class MstMetamor
{
    public string mst_metamor_id = "", mst_persona_id = "", mst_grow_id = "";
    public float metamor_time, metamor_grow_time;
}

public class MstElementReinforce
{
    public string mst_element_reinforce_id = "";
    public float advantage_atk, advantage_def, disadvantage_atk, disadvantage_def;
}
