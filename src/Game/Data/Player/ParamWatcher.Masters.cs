using System.Runtime.CompilerServices;

namespace GlassTide;

public partial class ParamWatcher
{
    public static QuorinMaster.Master<MstChara, string> mst_chara_array = new("mst_chara_id");
    public static QuorinMaster.Master<MstSubchara, string> mst_subchara_array = new("mst_subchara_id");
    public static QuorinMaster.Master<MstPersona, string> mst_persona_array = new("mst_persona_id");
    public static QuorinMaster.Master<MstSubpersona, string> mst_subpersona_array = new("mst_subpersona_id");
    public static QuorinMaster.Master<MstSubpersonaGrow, string> mst_subpersona_grow_array = new("mst_subpersona_grow_id");
    public static QuorinMaster.Master<MstEnemyPersona, string> mst_enemy_persona_array = new("mst_enemy_persona_id");
    public static QuorinMaster.Master<MstCostume, string> mst_costume_array = new("mst_costume_id");
    public static QuorinMaster.Master<MstSkill, string> mst_skill_array = new("mst_skill_id");
    public static QuorinMaster.Master<MstItem, string> mst_item_array = new("mst_item_id");
    public static QuorinMaster.Master<MstEnemy, string> mst_enemy_array = new("mst_enemy_id");
    public static QuorinMaster.Master<MstGrowCharacters, string> mst_grow_characters_array = new("mst_grow_id");
    public static QuorinMaster.Master<MstItemSet, string> mst_item_set_array = new("mst_item_set_id");
    public static QuorinMaster.Master<MstMagic, string> mst_magic_array = new("mst_magic_id");
    public static QuorinMaster.Master<MstMental, string> mst_mental_array = new("mental_id");
    public static QuorinMaster.Master<MstPassive, string> mst_passive_array = new("mst_passive_id");
    public static QuorinMaster.Master<MstInformation, string> mst_information_array = new("mst_information_id");
    public static QuorinMaster.Master<MstTokusei, string> mst_tokusei_array = new("mst_tokusei_id");
    public static QuorinMaster.Master<MstTokuseiGrow, string> mst_tokusei_grow_array = new("mst_tokusei_grow_id");
    public static QuorinMaster.Master<MstRewardTypetable, string> mst_reward_typetable_array = new("reward_type");
    public static QuorinMaster.Master<MstLvupUrank, string> mst_lvup_urank_array = new("mst_lvup_urank_id");
    public static QuorinMaster.Master<MstMetamor, string> mst_metamor_array = new("mst_metamor_id");
    public static QuorinMaster.Master<MstDeckRule, string> mst_deck_rule_array = new("mst_deck_rule_id");
    public static QuorinMaster.Master<MstCommunityArea, string> mst_community_area_array = new("mst_community_area_id");
    public static QuorinMaster.Master<MstTactics, string> mst_tactics_array = new("mst_tactics_id");
    public static QuorinMaster.Master<MstElementReinforce, string> mst_element_reinforce_array = new("mst_element_reinforce_id");
    public static QuorinMaster.MasterLv<MstLvupPlayer> mst_lvup_player_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_chara_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_skill_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_spd_array = new();

    /// <summary>Builds all tables anew from the texts that the game service has read.</summary>
    internal static void ReadMasters()
    {
        Read(ref mst_chara_array);
        Read(ref mst_subchara_array);
        Read(ref mst_persona_array);
        Read(ref mst_subpersona_array);
        Read(ref mst_subpersona_grow_array);
        Read(ref mst_enemy_persona_array);
        Read(ref mst_costume_array);
        Read(ref mst_skill_array);
        Read(ref mst_item_array);
        Read(ref mst_enemy_array);
        Read(ref mst_grow_characters_array);
        Read(ref mst_item_set_array);
        Read(ref mst_magic_array);
        Read(ref mst_mental_array);
        Read(ref mst_passive_array);
        Read(ref mst_information_array);
        Read(ref mst_tokusei_array);
        Read(ref mst_tokusei_grow_array);
        Read(ref mst_reward_typetable_array);
        Read(ref mst_lvup_urank_array);
        Read(ref mst_metamor_array);
        Read(ref mst_deck_rule_array);
        Read(ref mst_community_area_array);
        Read(ref mst_tactics_array);
        Read(ref mst_element_reinforce_array);
        Read(ref mst_lvup_player_array);
        Read(ref mst_lvup_chara_array);
        Read(ref mst_lvup_persona_array);
        Read(ref mst_lvup_persona_skill_array);
        Read(ref mst_lvup_persona_spd_array);
    }

    static void Read<TRow>(ref QuorinMaster.Master<TRow, string> table, [CallerArgumentExpression(nameof(table))] string name = "")
        where TRow : class, new() => table = new(ref Text(name), table.indexName, true);

    static void Read<TRow>(ref QuorinMaster.MasterLv<TRow> table, [CallerArgumentExpression(nameof(table))] string name = "")
        where TRow : MstLvup, new() => table = new(ref Text(name));

    static ref string? Text(string table)
    {
        var texts = EndPoints.api_get_master.master;
        return ref (texts.TryGetValue(table, out var text) ? text : new ApiMasterData()).data;
    }
}
