/*
 * Keeps the game's master tables in static fields and fills them from texts that are looked up by
 * table name. The object in each field carries that name and, except in the level tables, the name
 * of its index. ReadMasters reads both from the old object, builds a new table from the text and
 * puts it into the same field. Forget takes the same path with no texts, which empties the tables.
 * As each call swaps the objects, ask the field anew instead of keeping a table.
 */
namespace GlassTide;

public partial class ParamWatcher
{
    /// <summary>
    /// The first string must equal the key of the table's text in the dictionary, for Text looks it
    /// up by that. The field cannot be readonly, since ReadMasters passes it on by ref.
    /// </summary>
    public static QuorinMaster.Master<MstChara, string> mst_chara_array = new("mst_chara_array", "mst_chara_id");
    public static QuorinMaster.Master<MstSubchara, string> mst_subchara_array = new("mst_subchara_array", "mst_subchara_id");
    public static QuorinMaster.Master<MstPersona, string> mst_persona_array = new("mst_persona_array", "mst_persona_id");
    public static QuorinMaster.Master<MstSubpersona, string> mst_subpersona_array = new("mst_subpersona_array", "mst_subpersona_id");
    public static QuorinMaster.Master<MstSubpersonaGrow, string> mst_subpersona_grow_array = new("mst_subpersona_grow_array", "mst_subpersona_grow_id");
    public static QuorinMaster.Master<MstEnemyPersona, string> mst_enemy_persona_array = new("mst_enemy_persona_array", "mst_enemy_persona_id");
    public static QuorinMaster.Master<MstCostume, string> mst_costume_array = new("mst_costume_array", "mst_costume_id");
    public static QuorinMaster.Master<MstSkill, string> mst_skill_array = new("mst_skill_array", "mst_skill_id");
    public static QuorinMaster.Master<MstItem, string> mst_item_array = new("mst_item_array", "mst_item_id");
    public static QuorinMaster.Master<MstEnemy, string> mst_enemy_array = new("mst_enemy_array", "mst_enemy_id");
    /// <summary>
    /// The index name does not follow from the table's name, so it is written out: here it is
    /// "mst_grow_id", without "characters".
    /// </summary>
    public static QuorinMaster.Master<MstGrowCharacters, string> mst_grow_characters_array = new("mst_grow_characters_array", "mst_grow_id");
    public static QuorinMaster.Master<MstItemSet, string> mst_item_set_array = new("mst_item_set_array", "mst_item_set_id");
    public static QuorinMaster.Master<MstMagic, string> mst_magic_array = new("mst_magic_array", "mst_magic_id");
    public static QuorinMaster.Master<MstMental, string> mst_mental_array = new("mst_mental_array", "mental_id");
    public static QuorinMaster.Master<MstPassive, string> mst_passive_array = new("mst_passive_array", "mst_passive_id");
    public static QuorinMaster.Master<MstInformation, string> mst_information_array = new("mst_information_array", "mst_information_id");
    public static QuorinMaster.Master<MstTokusei, string> mst_tokusei_array = new("mst_tokusei_array", "mst_tokusei_id");
    public static QuorinMaster.Master<MstTokuseiGrow, string> mst_tokusei_grow_array = new("mst_tokusei_grow_array", "mst_tokusei_grow_id");
    /// <summary>
    /// Rows are found by "reward_type", which has neither the usual prefix nor "_id".
    /// </summary>
    public static QuorinMaster.Master<MstRewardTypetable, string> mst_reward_typetable_array = new("mst_reward_typetable_array", "reward_type");
    public static QuorinMaster.Master<MstLvupUrank, string> mst_lvup_urank_array = new("mst_lvup_urank_array", "mst_lvup_urank_id");
    public static QuorinMaster.Master<MstMetamor, string> mst_metamor_array = new("mst_metamor_array", "mst_metamor_id");
    public static QuorinMaster.Master<MstDeckRule, string> mst_deck_rule_array = new("mst_deck_rule_array", "mst_deck_rule_id");
    public static QuorinMaster.Master<MstCommunityArea, string> mst_community_area_array = new("mst_community_area_array", "mst_community_area_id");
    public static QuorinMaster.Master<MstTactics, string> mst_tactics_array = new("mst_tactics_array", "mst_tactics_id");
    public static QuorinMaster.Master<MstElementReinforce, string> mst_element_reinforce_array = new("mst_element_reinforce_array", "mst_element_reinforce_id");
    /// <summary>
    /// A level table has no index name: it is asked by experience, as UpdatePlayer does with
    /// GetLvInExp.
    /// </summary>
    public static QuorinMaster.MasterLv<MstLvupPlayer> mst_lvup_player_array = new("mst_lvup_player_array");
    /// <summary>
    /// This table and the three below share one row type, so the compiler would not notice two
    /// swapped names. The name alone decides which text a table gets.
    /// </summary>
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_chara_array = new("mst_lvup_chara_array");
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_array = new("mst_lvup_persona_array");
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_skill_array = new("mst_lvup_persona_skill_array");
    public static QuorinMaster.MasterLv<MstLvup> mst_lvup_persona_spd_array = new("mst_lvup_persona_spd_array");

    /// <summary>Builds all tables anew from their texts, which it takes.</summary>
    internal static void ReadMasters(Dictionary<string, ApiMasterData> texts)
    {
        // A table needs a line here besides its field, or it keeps its old rows on a new reading
        // and in Forget. The fields change one after another: an exception on the way leaves the
        // earlier ones new and the later ones old.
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
        ReadLevels(ref mst_lvup_player_array);
        ReadLevels(ref mst_lvup_chara_array);
        ReadLevels(ref mst_lvup_persona_array);
        ReadLevels(ref mst_lvup_persona_skill_array);
        ReadLevels(ref mst_lvup_persona_spd_array);

        // The right side is finished before the field changes, so name and index can still come
        // from the old object. Name is set here because the constructor is not given it, and the
        // next call needs it to find the text.
        void Read<TRow>(ref QuorinMaster.Master<TRow, string> table) where TRow : class, new() =>
            table = new(ref Text(table.Name), table.indexName, clear: true) { Name = table.Name };

        void ReadLevels<TRow>(ref QuorinMaster.MasterLv<TRow> table) where TRow : MstLvup, new() =>
            table = new(ref Text(table.Name)) { Name = table.Name };

        // Gives back the place of the text, not its value, so that a constructor can change the
        // caller's own ApiMasterData.
        ref string? Text(string table)
        {
            if (texts.TryGetValue(table, out var text))
                return ref text.data;
            // Forget passes an empty dictionary on purpose, so that case stays silent. With 29 of
            // the 30 texts there, one warning names the missing table and the others are still
            // read.
            if (texts.Count > 0)
                Log.Warn($"The table {table} stays empty: nobody has read its file{Hint.Nearest(table, texts.Keys)}");
            // A ref to a local could not leave the method; the field of a fresh object can.
            return ref new ApiMasterData().data;
        }
    }
}
