/*
 * Turns item rows, from the master table or from any JSON object that holds items by id, into
 * typed records. The Find overloads and GetList all end in ReadJson, which decides whether a row
 * counts as an item. Each call builds a new record, so changing one does not alter the row or
 * another caller's record.
 */
namespace GlassTide;

/// <summary>One item that a player can own: currencies, tickets, points, relics, medals.</summary>
public class ItemInfo
{
    /// <summary>
    /// Set by ReadJson alone, which tells a record that was read from one made with a bare new.
    /// </summary>
    public bool m_initialized;
    public string m_id = "", m_name = "";

    /// <summary>The most that a player may hold.</summary>
    public int m_maxNum;

    /// <summary>
    /// The word as the row has it. It keeps differences that m_type loses, such as "jewel" and
    /// "jewel_free".
    /// </summary>
    public string m_typeStr = "";
    public Type m_type;
    public string m_typeName = "", m_assetName = "", m_text = "";

    /// <summary>The character whom the item belongs to.</summary>
    public string m_targetChara = "";

    public int m_dereUp, m_no;

    /// <summary>Picks the glow of a gift in gift lists.</summary>
    public int m_presentRank;

    /// <summary>
    /// ReadJson falls back to 1 when the row has no rank, unlike the other numbers, which fall back
    /// to 0.
    /// </summary>
    public int m_tokuseiRank;

    /// <summary>Not 0: present lists show the item's own icon.</summary>
    public int m_dispPresentList;

    public int m_startDate, m_endDate, m_lastUpdate, m_createTime;

    public enum Type
    {
        Present, Jewel, Gold, SupportPoint, EventPoint, Gacha, GachaTicket, FeverTicket, FLTMedal, Relic, Coin, JewelFragment, BPRecover,
        ZeroMedal, SubMedal, AreaPoint, SubPoint, Unknown,
    }

    /// <summary>
    /// Several words differ from their enum names, such as "privilege" for FLTMedal and "tokusei"
    /// for Relic, so names cannot stand in for words.
    /// </summary>
    static readonly Words<Type> Types = new(Type.Unknown,
        ("present", Type.Present), ("jewel", Type.Jewel), ("jewel_free", Type.Jewel), ("gold", Type.Gold),
        ("support_point", Type.SupportPoint), ("event_point", Type.EventPoint), ("gacha", Type.Gacha), ("gacha_ticket", Type.GachaTicket),
        ("fever_ticket", Type.FeverTicket), ("privilege", Type.FLTMedal), ("tokusei", Type.Relic), ("coin", Type.Coin),
        ("jewel_fragment", Type.JewelFragment), ("bp_recover", Type.BPRecover), ("submedal_zero", Type.ZeroMedal),
        ("submedal_chara", Type.SubMedal), ("area_point", Type.AreaPoint), ("sub_point", Type.SubPoint));

    public static Type GetType(string? word) => Types.Value(word);

    public static string GetTypeStr(Json? item) => JsonUtil.GetString(item, "type", "");

    public static bool IsInitialGachaTicket(string? itemId) => itemId == "gacha_initial_ticket";

    /// <summary>
    /// Judges by the id. The initial ticket needs its own test because "gacha_initial_ticket" does
    /// not contain "gacha_ticket". A null id gives false.
    /// </summary>
    public static bool IsGachaTicket(string? itemId) => IsInitialGachaTicket(itemId) || itemId?.Contains("gacha_ticket") == true;

    /// <summary>
    /// Judges by the row's type word and ignores the id, so it can answer differently from the
    /// overload above.
    /// </summary>
    public static bool IsGachaTicket(Json? item) => GetType(GetTypeStr(item)) == Type.GachaTicket;

    public static ItemInfo? Find(string? id) => ReadJson(ParamWatcher.mst_item_array.GetJsonObject(id));

    /// <summary>From items by id.</summary>
    public static ItemInfo? Find(Json? list, string id) => ReadJson(list?[id]);

    /// <summary>
    /// Null text is parsed as empty text.
    /// </summary>
    public static ItemInfo? Find(string? listJsonText, string id) => Find(Json.Parse(listJsonText ?? ""), id);

    /// <summary>All items of an object that holds them by id, the highest number first.</summary>
    public static List<ItemInfo> GetList(Json? list) =>
        [.. (list?.Items ?? []).Select(ReadJson).OfType<ItemInfo>().OrderByDescending(item => item.m_no)];

    /// <summary>
    /// Null when the row is missing or has no mst_item_id. The id comes from inside the row, not
    /// from the key it was found under, so a row without it is dropped from GetList too.
    /// </summary>
    public static ItemInfo? ReadJson(Json? row)
    {
        string id = Text("mst_item_id");
        return id == "" ? null : new()
        {
            m_id = id, m_name = Text("name"), m_maxNum = Int("max_num"), m_typeStr = GetTypeStr(row), m_type = GetType(GetTypeStr(row)),
            m_typeName = Text("type_name"), m_assetName = Text("assetname"), m_text = Text("text"), m_targetChara = Text("mst_chara_id"),
            m_dereUp = Int("dere_up"), m_no = Int("number"), m_presentRank = Int("present_rank"), m_tokuseiRank = Int("tokusei_rank", 1),
            m_dispPresentList = Int("disp_presentlist"), m_startDate = Int("startdate"), m_endDate = Int("enddate"),
            m_lastUpdate = Int("lastupdate"), m_createTime = Int("createtime"), m_initialized = true,
        };

        string Text(string key) => JsonUtil.GetString(row, key, "");
        int Int(string key, int fallback = 0) => JsonUtil.GetInt(row, key, fallback);
    }
}
