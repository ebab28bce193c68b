using System.Collections;

namespace GlassTide;

public partial class EndPoints
{
    /// <summary>The table texts that wait for <see cref="ParamWatcher"/>; it takes each one once.</summary>
    public static ApiGetMaster api_get_master = new();

    /// <summary>All master tables, in the order in which their files are read.</summary>
    public static readonly string[] MasterList =
    [
        "mst_chara_array", "mst_subchara_array", "mst_persona_array", "mst_subpersona_array", "mst_subpersona_grow_array",
        "mst_enemy_persona_array", "mst_costume_array", "mst_skill_array", "mst_item_array", "mst_enemy_array",
        "mst_grow_characters_array", "mst_item_set_array", "mst_magic_array", "mst_mental_array", "mst_passive_array",
        "mst_information_array", "mst_tokusei_array", "mst_tokusei_grow_array", "mst_deck_rule_array", "mst_community_area_array",
        "mst_tactics_array", "mst_element_reinforce_array", "mst_reward_typetable_array", "mst_lvup_urank_array", "mst_metamor_array",
        "mst_lvup_player_array", "mst_lvup_chara_array", "mst_lvup_persona_array", "mst_lvup_persona_skill_array",
        "mst_lvup_persona_spd_array",
    ];

    /// <summary>Reads the tables that the program brought along. Leaves no reply.</summary>
    public IEnumerator masterdata2()
    {
        build_local_master(api_get_master);
        yield return null;
    }

    /// <summary>A table whose file cannot be read gets the empty text.</summary>
    public static void build_local_master(ApiGetMaster agm)
    {
        foreach (string table in MasterList)
            agm.master[table] = new() { data = ReadShipped($"parameter/{table}.json") };
    }
}
