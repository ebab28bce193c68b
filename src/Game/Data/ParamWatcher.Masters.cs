/*
 * Holds the game's master tables as static fields, so that cards, characters, items and level
 * curves can be looked up from anywhere by id or by experience. The fields start as tables that
 * know only their key column, and ReadMasters replaces each with one built from the text that Text
 * finds in the game service's answer. The builds run in parallel without a lock, because each
 * assigns a field of its own, and Parallel.Invoke returns only when they have all ended. That
 * answer must therefore have been read first. Code that keeps a table in a variable goes on using
 * the old one after a reload.
 */
namespace GlassTide;

public partial class ParamWatcher
{
    /// <summary>
    /// GetMstChara and GetName look here before the enemies, so an id found in both tables gives
    /// this row. DefaultCard asks the enemies first.
    /// </summary>
    public static QuorinMaster.Master<MstChara, string> mst_chara_array = new("mst_chara_id");
    /// <summary>
    /// Rows here give a name and a place in lists and satisfy CheckCID, but GetMstChara does not
    /// look here, so CulcCharaParam returns null for an id that only this table has.
    /// </summary>
    public static QuorinMaster.Master<MstSubchara, string> mst_subchara_array = new("mst_subchara_id");
    /// <summary>
    /// First of the three card tables that GetPersonality tries. GetPersonaBoost reads this one
    /// alone, so a sub card or enemy card lends 0.
    /// </summary>
    public static QuorinMaster.Master<MstPersona, string> mst_persona_array = new("mst_persona_id");
    public static QuorinMaster.Master<MstSubpersona, string> mst_subpersona_array = new("mst_subpersona_id");
    /// <summary>
    /// The key joins growth and level, the level padded to two digits: growth "x" at level 5 is
    /// looked up as "x_05", at level 12 as "x_12".
    /// </summary>
    public static QuorinMaster.Master<MstSubpersonaGrow, string> mst_subpersona_grow_array = new("mst_subpersona_grow_id");
    public static QuorinMaster.Master<MstEnemyPersona, string> mst_enemy_persona_array = new("mst_enemy_persona_id");
    /// <summary>
    /// Reached in two ways: by the mst_costume_id of a card's row, or by a key put together as cs_,
    /// character id and costume kind.
    /// </summary>
    public static QuorinMaster.Master<MstCostume, string> mst_costume_array = new("mst_costume_id");
    public static QuorinMaster.Master<MstSkill, string> mst_skill_array = new("mst_skill_id");
    public static QuorinMaster.Master<MstItem, string> mst_item_array = new("mst_item_id");
    /// <summary>
    /// An enemy row is also a MstChara, which lets GetMstChara return either kind and ReadMaster
    /// fill in the enemy's extra fields.
    /// </summary>
    public static QuorinMaster.Master<MstEnemy, string> mst_enemy_array = new("mst_enemy_id");
    /// <summary>
    /// FindGrowData reads the row as JSON, since its bands are numbered columns (grow2_lv, grow3_lv
    /// and so on) and end at the first one missing or below 1.
    /// </summary>
    public static QuorinMaster.Master<MstGrowCharacters, string> mst_grow_characters_array = new("mst_grow_id");
    public static QuorinMaster.Master<MstItemSet, string> mst_item_set_array = new("mst_item_set_id");
    /// <summary>
    /// The link between a card and its transformation: the card's special_id finds a row here,
    /// whose mst_metamor_id finds the row in mst_metamor_array.
    /// </summary>
    public static QuorinMaster.Master<MstMagic, string> mst_magic_array = new("mst_magic_id");
    /// <summary>
    /// The key column has no mst_ prefix here. Each key name is written twice, here and in
    /// ReadMasters, and the two must agree.
    /// </summary>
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
    /// <summary>
    /// The level tables take no key column, as they are asked by experience and not by id.
    /// </summary>
    public static QuorinMaster.MasterLv<MstLvupPlayer> mst_lvup_player_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_chara_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_skill_array = new();
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_spd_array = new();

    /// <summary>Builds all tables side by side from the texts that the game service has read.</summary>
    internal static void ReadMasters() => Parallel.Invoke(
        () => mst_chara_array = new(ref Text("mst_chara_array"), "mst_chara_id", true),
        () => mst_subchara_array = new(ref Text("mst_subchara_array"), "mst_subchara_id", true),
        () => mst_persona_array = new(ref Text("mst_persona_array"), "mst_persona_id", true),
        () => mst_subpersona_array = new(ref Text("mst_subpersona_array"), "mst_subpersona_id", true),
        () => mst_subpersona_grow_array = new(ref Text("mst_subpersona_grow_array"), "mst_subpersona_grow_id", true),
        () => mst_enemy_persona_array = new(ref Text("mst_enemy_persona_array"), "mst_enemy_persona_id", true),
        () => mst_costume_array = new(ref Text("mst_costume_array"), "mst_costume_id", true),
        () => mst_skill_array = new(ref Text("mst_skill_array"), "mst_skill_id", true),
        () => mst_item_array = new(ref Text("mst_item_array"), "mst_item_id", true),
        () => mst_enemy_array = new(ref Text("mst_enemy_array"), "mst_enemy_id", true),
        () => mst_grow_characters_array = new(ref Text("mst_grow_characters_array"), "mst_grow_id", true),
        () => mst_item_set_array = new(ref Text("mst_item_set_array"), "mst_item_set_id", true),
        () => mst_magic_array = new(ref Text("mst_magic_array"), "mst_magic_id", true),
        () => mst_mental_array = new(ref Text("mst_mental_array"), "mental_id", true),
        () => mst_passive_array = new(ref Text("mst_passive_array"), "mst_passive_id", true),
        () => mst_information_array = new(ref Text("mst_information_array"), "mst_information_id", true),
        () => mst_tokusei_array = new(ref Text("mst_tokusei_array"), "mst_tokusei_id", true),
        () => mst_tokusei_grow_array = new(ref Text("mst_tokusei_grow_array"), "mst_tokusei_grow_id", true),
        () => mst_reward_typetable_array = new(ref Text("mst_reward_typetable_array"), "reward_type", true),
        () => mst_lvup_urank_array = new(ref Text("mst_lvup_urank_array"), "mst_lvup_urank_id", true),
        () => mst_metamor_array = new(ref Text("mst_metamor_array"), "mst_metamor_id", true),
        () => mst_deck_rule_array = new(ref Text("mst_deck_rule_array"), "mst_deck_rule_id", true),
        () => mst_community_area_array = new(ref Text("mst_community_area_array"), "mst_community_area_id", true),
        () => mst_tactics_array = new(ref Text("mst_tactics_array"), "mst_tactics_id", true),
        () => mst_element_reinforce_array = new(ref Text("mst_element_reinforce_array"), "mst_element_reinforce_id", true),
        () => mst_lvup_player_array = new(ref Text("mst_lvup_player_array")),
        () => mst_lvup_chara_array = new(ref Text("mst_lvup_chara_array")),
        () => mst_lvup_persona_array = new(ref Text("mst_lvup_persona_array")),
        () => mst_lvup_persona_skill_array = new(ref Text("mst_lvup_persona_skill_array")),
        () => mst_lvup_persona_spd_array = new(ref Text("mst_lvup_persona_spd_array")));

    /// <summary>
    /// Returns a reference to the data field itself, not a copy of the text, so the table's
    /// constructor works on the service's own field and can change it.
    /// </summary>
    static ref string? Text(string table)
    {
        var texts = EndPoints.api_get_master.master;
        // A table that the answer lacks gets a fresh ApiMasterData, so the reference is still
        // valid and a write through it touches nothing shared.
        return ref (texts.TryGetValue(table, out var text) ? text : new ApiMasterData()).data;
    }
}
