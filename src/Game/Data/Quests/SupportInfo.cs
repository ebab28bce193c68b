/*
 * Turns the support entry of a reply into a record, and a record back into JSON under the same
 * keys. Find picks the entry out of a whole reply and hands it to ReadJson, which expects the
 * entry itself; ConvJson goes the other way, and ReadJson can read its result again.
 * BoosterDeck.SetData builds the support character's slots from m_boosters, but only when that is
 * not null.
 */
namespace GlassTide;

/// <summary>A player who lends a character, or stands against one: the leader with its card and boosters.</summary>
public class SupportInfo
{
    public int m_user_id;
    public string m_nickname = "";
    public int m_user_exp;
    public string m_last_login = "", m_mst_chara_id = "";
    public int m_chara_exp;

    /// <summary>Which card of that player's it is. Elsewhere such ids are texts.</summary>
    public int m_persona_id;

    public string m_mst_persona_id = "";
    public int m_persona_exp, m_persona_skill_exp, m_persona_spd_exp;
    public bool m_is_friend;

    /// <summary>-1: the reply does not say.</summary>
    public int m_rank_point = -1, m_send_request = -1;

    public BoosterDeck.Persona[]? m_boosters;
    /// <summary>
    /// ReadJson sets it; a record made by hand starts with false.
    /// </summary>
    public bool m_initialized;

    /// <summary>The kind of card in the costume slot; empty for none.</summary>
    public string CostumeCard => m_boosters?.FirstOrDefault(card => card.m_position == BoosterDeck.POS_COSTUME)?.m_mst_persona_id ?? "";

    public static SupportInfo? Find(Json? jsonObj) => ReadJson(jsonObj?.GetObject("support"));

    /// <summary>
    /// A null entry gives null. Otherwise absent texts become empty and absent numbers 0 or -1,
    /// while a missing or an empty booster list both become null.
    /// </summary>
    public static SupportInfo? ReadJson(Json? jsonObj)
    {
        return jsonObj == null ? null : new()
        {
            m_user_id = Int("user_id"), m_nickname = Text("nickname"), m_user_exp = Int("user_exp"), m_last_login = Text("last_login"),
            m_mst_chara_id = Text("mst_chara_id"), m_chara_exp = Int("chara_exp"),
            m_persona_id = Int("persona_id"), m_mst_persona_id = Text("mst_persona_id"), m_persona_exp = Int("persona_exp"),
            m_persona_skill_exp = Int("persona_skill_exp"), m_persona_spd_exp = Int("persona_spd_exp"),
            m_is_friend = JsonUtil.GetBoolean(jsonObj, "is_friend"),
            m_rank_point = Int("rank_point", -1), m_send_request = Int("send_request", -1),
            m_boosters = BoosterDeck.ReadBoosters(jsonObj) is { Count: > 0 } boosters ? [.. boosters] : null,
            m_initialized = true,
        };

        string Text(string key) => JsonUtil.GetString(jsonObj, key, "");
        int Int(string key, int fallback = 0) => JsonUtil.GetInt(jsonObj, key, fallback);
    }

    public static Json ConvJson(SupportInfo info)
    {
        var json = new Json
        {
            ["user_id"] = info.m_user_id, ["nickname"] = info.m_nickname, ["user_exp"] = info.m_user_exp,
            ["last_login"] = info.m_last_login,
            ["mst_chara_id"] = info.m_mst_chara_id, ["chara_exp"] = info.m_chara_exp, ["persona_id"] = info.m_persona_id,
            ["persona_exp"] = info.m_persona_exp, ["persona_skill_exp"] = info.m_persona_skill_exp,
            ["persona_spd_exp"] = info.m_persona_spd_exp, ["mst_persona_id"] = info.m_mst_persona_id, ["is_friend"] = info.m_is_friend,
            ["rank_point"] = info.m_rank_point,
        };
        // Left out while unknown, so reading the JSON again falls back to -1. The rank points are
        // written even at -1 and come back the same.
        if (info.m_send_request >= 0)
            json["send_request"] = info.m_send_request;
        // Null goes out as an empty array, which ReadJson turns into null again.
        json["boosters"] = Json.Array((info.m_boosters ?? []).Select(booster => booster.ToJson()));
        return json;
    }
}
