namespace GlassTide;

/// <summary>How one character has fared in one stage so far. Who came home alive once holds the stage's medal.</summary>
public class MedalInfo
{
    public bool m_initialized;
    public string m_cid = "";
    public int m_alive, m_mvp, m_total, m_win;

    /// <summary>All "medals" of a reply, with null in the place of each without a character; null if it has none.</summary>
    public static List<MedalInfo?>? GetList(Json? reply) => RewardInfo.ReadPlaces(reply?["medals"], ReadJson);

    public static MedalInfo? ReadJson(Json? json) => JsonUtil.GetString(json, "mst_chara_id", "") is not "" and var id ? new()
    {
        m_initialized = true, m_cid = id, m_alive = JsonUtil.GetInt(json, "alive"), m_mvp = JsonUtil.GetInt(json, "mvp"),
        m_total = JsonUtil.GetInt(json, "total"), m_win = JsonUtil.GetInt(json, "win"),
    } : null;
}
