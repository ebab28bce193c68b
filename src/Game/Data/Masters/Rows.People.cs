/*
 * Gives the row types for characters, enemies, their growth, costumes and moods. They only carry
 * data, and other rows name them by id, as a card does with mst_chara_id and mst_costume_id.
 */
namespace GlassTide;

// Characters, enemies and what they wear. Field names are the keys of the table files.

public class MstChara
{
    public string mst_chara_id = "", name = "", reading = "", shortName = "";
    public float number;
    public string sex = "";
    public float hp, atk, def, spd;
    public string mst_persona_id = "", tour_persona_id = "", mst_grow_id = "", apply_date = "";
    public int lastupdate, createtime;
}

/// <summary>
/// The inherited fields belong to the row too, and reflection finds them as it finds its own. Keyed
/// by mst_chara_id, enemies that share a character would replace each other in the index, which
/// mst_enemy_id avoids.
/// </summary>
public class MstEnemy : MstChara
{
    public string mst_enemy_id = "", mst_enemy_persona_id = "";
    public int action_step;
    public string change_enemy_id = "", change_persona_id = "", change_effect = "";
    public bool isHalt;
}

public class MstSubchara
{
    public string mst_subchara_id = "", name = "", reading = "", shortname = "";
    public float number;
    public string text = "", mst_item_id = "";
    public int lastupdate, createtime;
}

public class MstGrowCharacters
{
    public string mst_grow_id = "";
    public float hp, atk, def, spd, grow2_lv, grow2_hp, grow2_atk, grow2_def, grow2_spd, grow3_lv, grow3_hp, grow3_atk,
        grow3_def, grow3_spd, grow4_lv, grow4_hp, grow4_atk, grow4_def, grow4_spd;
}

public class MstCostume
{
    public string mst_costume_id = "", mst_chara_id = "", cos_type = "", model_id = "", sdmodel_id = "", linker = "";
    public int anime_ctrl;
    public string anime_talk_ctrl = "", anime_shape_ctrl = "", battle_voicedata = "";
}

/// <summary>
/// Tells which stats a mood changes, where StatusKinds only says Several.
/// </summary>
public class MstMental
{
    public int spd_min, def_min;
    public string mental_id = "";
    public int def_max, atk_min, spd_max, atk_max;
}
