/*
 * Turns the "player" object of a reply into a flat snapshot and answers how many of an item it
 * lists. Find picks the object out of a whole reply and hands it to ReadJson, which fills the
 * fields by key with a fallback for each. Item counts are summed from the list as it was read, so
 * they do not follow later changes.
 */
namespace GlassTide;

/// <summary>
/// The player as one reply tells it. It stays as it was read: what is true now stands in <see cref="ParamWatcher.player"/>.
/// </summary>
public class PlayerInfo
{
    public string m_account = "";
    public int m_usercode;
    public string m_nickname = "";
    public int m_level, m_exp, m_max_bp, m_bp;
    public string m_bp_time = "";
    public int m_cp, m_max_cp, m_ep, m_max_ep;
    public string m_last_login = "";
    public int m_tutorial_end, m_max_personas;
    public string m_salutation = "";
    public List<Item> m_items = [];
    /// <summary>
    /// ReadJson sets it, so a player that was read can be told from one made with a plain new().
    /// </summary>
    public bool m_initialized;

    public class Item
    {
        public string m_id = "";
        public int m_count;
    }

    public static PlayerInfo? Find(Json? reply) => ReadJson(reply?.GetObject("player"));

    /// <summary>
    /// A null object gives null, not a player full of defaults. Entries without an id or with a
    /// count of 0 are left out of m_items.
    /// </summary>
    public static PlayerInfo? ReadJson(Json? player)
    {
        return player == null ? null : new()
        {
            m_account = Text("account"), m_usercode = Int("user_code", 1), m_nickname = Text("nickname"),
            m_level = Int("level", 1), m_exp = Int("exp"),
            m_max_bp = Int("max_bp"), m_bp = Int("bp"), m_bp_time = Text("bp_time"),
            m_cp = Int("cp"), m_max_cp = Int("max_cp"), m_ep = Int("ep"), m_max_ep = Int("max_ep"),
            m_last_login = Text("last_login"), m_tutorial_end = Int("tutorialend"), m_max_personas = Int("max_personas"),
            m_salutation = Text("salutation"),
            m_items = [.. (player.GetArray("items")?.Items ?? []).Select(ReadItem).Where(item => item.m_id != "" && item.m_count != 0)],
            m_initialized = true,
        };

        string Text(string key) => JsonUtil.GetString(player, key, "");
        int Int(string key, int fallback = 0) => JsonUtil.GetInt(player, key, fallback);
    }

    static Item ReadItem(Json item) =>
        new() { m_id = JsonUtil.GetString(item, "mst_item_id", ""), m_count = JsonUtil.GetInt(item, "count") };

    /// <summary>
    /// Adds up duplicates: entries of 2 and 3 for the same id give 5. An id that is not listed
    /// gives 0.
    /// </summary>
    public int GetItemNum(string itemId) => m_items.Where(item => item.m_id == itemId).Sum(item => item.m_count);

    public int GetJewelNum() => GetItemNum("jewel");
}
