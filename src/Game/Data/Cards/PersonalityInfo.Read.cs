/*
 * Turns a JSON row of the card tables into a PersonalityInfo. Both Find methods locate a row and
 * pass it to ReadJson, which takes the id through GetPersonaId, refuses rows without id or name,
 * fills the record and then adds the rarity letters and the magics. GetPersonaId also sets the
 * static isSUB, which ReadJson uses to choose how the character is found. That flag is shared and
 * holds only until the next call, so it must be read right after the id.
 */
namespace GlassTide;

public partial class PersonalityInfo
{
    /// <summary>Whether the last id read by <see cref="GetPersonaId"/> was that of a sub card.</summary>
    public static bool isSUB;

    /// <summary>
    /// The sub cards are searched only when the main table has no such row, so a main card wins if
    /// both know the id.
    /// </summary>
    public static PersonalityInfo? Find(string? id) =>
        ReadJson(ParamWatcher.mst_persona_array.GetJsonObject(id) ?? ParamWatcher.mst_subpersona_array.GetJsonObject(id));

    /// <summary>From a JSON text of cards by id.</summary>
    public static PersonalityInfo? Find(string? listJsonText, string id) => ReadJson(Json.Parse(listJsonText ?? "")?[id]);

    /// <summary>
    /// Tries the main card's id, then the enemy card's, then the sub card's. Besides returning the
    /// id it sets isSUB, which is also true when no id was found at all, so callers should check
    /// for an empty result first.
    /// </summary>
    public static string GetPersonaId(Json? row)
    {
        isSUB = false;
        string id = JsonUtil.GetString(row, "mst_persona_id", JsonUtil.GetString(row, "mst_enemy_persona_id", ""));
        if (id != "")
            return id;
        isSUB = true;
        return JsonUtil.GetString(row, "mst_subpersona_id", "");
    }

    public static string ReadCharaId(Json? row) => JsonUtil.GetString(row, "mst_chara_id", "");

    public static string ReadCostumeId(Json? row) => JsonUtil.GetString(row, "mst_costume_id", "");

    /// <summary>
    /// The element stays a word here: ReadJson turns it into an Element, while GetMonolithCardId
    /// appends it, so "light" leads to "monolith_light".
    /// </summary>
    public static string ReadElementStr(Json? row) => JsonUtil.GetString(row, "element", "");

    /// <summary>The card that shows a character's monolith: there is one for each element.</summary>
    public static string GetMonolithCardId(string? mst_chara_id, string? mst_persona_id) =>
        ParamWatcher.GetPersonality(mst_persona_id) is { } row ? "monolith_" + ReadElementStr(row) : "";

    /// <summary>
    /// Gives null for a row without id or name, so callers have to expect that no card comes back.
    /// </summary>
    public static PersonalityInfo? ReadJson(Json? row)
    {
        // The id has to be read before the record is built, because this call sets the isSUB that
        // m_isSUB and m_cid depend on.
        string id = GetPersonaId(row), name = Text("name");
        if (id == "" || name == "")
            return null;
        // The rarities count from 1 in the tables and from 0 in the enum, hence the subtraction:
        // "rare" 1 becomes N, 3 becomes R and 100 becomes SP. The casts do not check the range.
        // "is_flip" accepts any number but 0, whereas "is_pointpersona" must be exactly 1.
        var info = new PersonalityInfo
        {
            m_id = id, m_name = name, m_reading = Text("reading"), m_cardImageName = id,
            m_isSUB = isSUB, m_cid = isSUB ? SubCharaId(id, row) : ReadCharaId(row), m_cosId = ReadCostumeId(row),
            m_haveCutin = Int("have_cutin"), m_cadId = Text("cad_id", "normal"),
            m_spdDefault = Int("spd_default"), m_spdMax = Int("spd_max"), m_btl_pow = Int("btl_pow"),
            m_skillId = Text("mst_skill_id"), m_specialSkillId = Text("mst_spskill_id", Text("sp_mst_skill_id")),
            m_tokuseiId = Text("mst_tokusei_id"), m_passiveId = Text("mst_passive_id"), m_spCardParams = Text("sp_card_params"),
            m_subEequip = Int("sub_equip"), m_lvMax = Int("lv_max", 1), m_limitbreak = Int("limitbreak_num"),
            m_voiceFile = Text("voice_file"), m_voiceText = Text("voice_serif"), m_isFlip = Int("is_flip") != 0,
            m_boost = Int("boost"), m_boostGrow = Int("grow_boost"),
            m_sellOk = Int("is_sell"), m_sellPrice = Int("price"),
            m_exchangeOk = Int("is_exchange"), m_exchangePrice = Int("exchange_point"),
            m_compositeOk = Int("is_composite"), m_compositePrice = Int("composite_price"),
            m_compositeCardExp = Int("get_card_exp"), m_compositeSpdExp = Int("get_spd_exp"), m_compositeSkillExp = Int("get_skill_exp"),
            m_compositeLimitBreak = Int("is_limitbreak"), m_compositeLimitRare = Int("limitbreak_rare", 1) - 1,
            m_number = Int("number"), m_charaname = Text("charaname"), m_credits = Text("credits"),
            m_rarity = (Rarity)(Int("rare", 1) - 1),
            m_element = GetElement(ReadElementStr(row)), m_changeElements = ReadElements(Text("element_change")),
            m_comboSpGaugeCount = Int("combo_sp"),
            m_element_reinforce = Reinforce(Text("mst_element_reinforce_id")),
            captain_asset = Text("captain_asset", CaptainBaseAsset), target_asset = Text("captain_asset", TargetBaseAsset),
            m_subpersona_grow_id = Text("subpersona_grow_id"),
            m_hp = Float("hp"), m_hp_grow = Float("hp_grow"), m_atk = Float("atk"), m_atk_grow = Float("atk_grow"),
            m_def = Float("def"), m_def_grow = Float("def_grow"), m_sdmodel_id = Text("sdmodel_id"),
            m_personaType = (PersonaType)Int("persona_type"), m_isPointpersona = Int("is_pointpersona") == 1,
        };
        // Follows from m_rarity, so it can only be set once the record exists.
        info.m_rare = GetRarityStr(info.m_rarity);
        info.ReadMagics(row);
        return info;

        // These helpers bind the row and supply the default that a key gets unless the call names
        // another, such as 1 for "lv_max".
        string Text(string key, string fallback = "") => JsonUtil.GetString(row, key, fallback);
        int Int(string key, int fallback = 0) => JsonUtil.GetInt(row, key, fallback);
        float Float(string key) => JsonUtil.GetFloat(row, key);
    }

    /// <summary>Sub cards belong to sub characters; one without such a row keeps the id that it names.</summary>
    static string SubCharaId(string id, Json? row)
    {
        // The card table's row for this id counts before the row being read, which serves only
        // when the table has none.
        string named = ReadCharaId(ParamWatcher.GetPersonality(id) ?? row);
        return ParamWatcher.mst_subchara_array[named]?.mst_subchara_id ?? named;
    }

    /// <summary>
    /// An unknown id gives an empty record with all factors at 0 instead of null, so
    /// m_element_reinforce can be used without a check.
    /// </summary>
    static ElementReinforce Reinforce(string id) => ParamWatcher.mst_element_reinforce_array[id] is not { } row ? new() : new()
    {
        mst_reinforce_id = row.mst_element_reinforce_id, advantage_atk = row.advantage_atk, advantage_def = row.advantage_def,
        disadvantage_atk = row.disadvantage_atk, disadvantage_def = row.disadvantage_def,
    };
}
