namespace GlassTide;

/// <summary>
/// Which booster cards every character wears: one for the costume and two for HP. The support character of the next battle has an
/// entry of its own.
/// <list type="bullet">
/// <item>BoosterDeck.cs: the registry of all characters</item>
/// <item>BoosterDeck.Chara.cs: one character's slots</item>
/// <item>in Cards, BoosterDeck.DeckSave.cs: what goes to the game service</item>
/// </list>
/// </summary>
public static partial class BoosterDeck
{
    public const string POS_COSTUME = "costume", POS_HP1 = "hp1", POS_HP2 = "hp2", SUPPORT_KEY = "support";

    /// <summary>Character id to slots, as in the last reply that named characters; null before the first one.</summary>
    public static OrderedDictionary<string, Chara>? s_dic;

    static BoosterDeck() => World.Resetting += ClearData;

    /// <summary>Takes all slots anew: characters that the reply leaves out wear none.</summary>
    public static void SetData(Json? api_ret)
    {
        if (api_ret == null)
            return;
        s_dic = [];
        foreach (var chara in api_ret.GetArray("charas")?.Items ?? [])
            if (JsonUtil.GetString(chara, "mst_chara_id", "") is not "" and var id)
                s_dic[id] = new() { m_mst_chara_id = id, m_personas = ReadBoosters(chara) };
        if (SupportInfo.Find(api_ret) is { m_boosters: { } boosters } support)
            s_dic[SUPPORT_KEY] = new() { m_mst_chara_id = support.m_mst_chara_id, m_personas = [.. boosters], m_is_support = true };
    }

    public static void SetData(string? api_ret) => SetData(Json.Parse(api_ret));

    public static void ClearData() => s_dic = null;

    public static List<Persona>? ReadBoosters(Json? jsonObj) => SubDeck.ReadList(jsonObj?["boosters"], ReadPersona);

    public static Persona ReadPersona(Json? jsonObj) => new()
    {
        m_mst_persona_id = JsonUtil.GetString(jsonObj, "mst_persona_id", ""),
        m_persona_id = JsonUtil.GetString(jsonObj, "persona_id", ""),
        m_exp = JsonUtil.GetInt(jsonObj, "persona_exp"),
        m_spd_exp = JsonUtil.GetInt(jsonObj, "persona_spd_exp"),
        m_skill_exp = JsonUtil.GetInt(jsonObj, "persona_skill_exp"),
        m_position = JsonUtil.GetString(jsonObj, "position", ""),
        m_max_lv = JsonUtil.GetInt(jsonObj, "persona_max_level"),
    };

    public static Chara? GetChara(string? mst_chara_id) =>
        string.IsNullOrEmpty(mst_chara_id) ? null : s_dic?.GetValueOrDefault(mst_chara_id);

    public static Chara? GetSupportChara() => GetChara(SUPPORT_KEY);

    public static Chara[]? GetCharas() => s_dic is { Count: > 0 } ? [.. s_dic.Values] : null;

    public static Persona? GetPersona(string? mst_chara_id, string position) => GetChara(mst_chara_id)?.GetPersona(position);

    public static Persona? GetSupportPersona(string position) => GetPersona(SUPPORT_KEY, position);

    /// <summary>Puts a card into a slot. One without ids empties it.</summary>
    public static void SetPersona(string mst_chara_id, Persona? persona) => Entry(mst_chara_id, mst_chara_id).SetPersona(persona);

    public static void SetSupportPersona(string mst_chara_id, Persona? persona)
    {
        var support = Entry(SUPPORT_KEY, mst_chara_id);
        support.m_mst_chara_id = mst_chara_id;
        support.SetPersona(persona);
    }

    public static Persona? GetCostumePersona(string? mst_chara_id) => GetPersona(mst_chara_id, POS_COSTUME);

    public static string GetCostumePersonaId(string? mst_chara_id) => GetCostumePersona(mst_chara_id)?.m_mst_persona_id ?? "";

    public static string GetCostumeId(string? mst_chara_id) => GetChara(mst_chara_id)?.GetCostumeId() ?? "";

    public static int GetBoostHP(string? mst_chara_id) => GetChara(mst_chara_id)?.GetBoostHP() ?? 0;

    /// <summary>Who wears that card of the player's, the support character included.</summary>
    public static Chara? CheckEquiped(string persona_id) =>
        s_dic?.Values.FirstOrDefault(chara => chara.GetPersonaByInstanceId(persona_id) != null);

    /// <summary>The slot in which the character wears the card: "" for none, null for a character without an entry.</summary>
    public static string? CheckEquipedPosition(string? mst_chara_id, string persona_id) =>
        GetChara(mst_chara_id)?.CheckEquipedPosition(persona_id);

    public static Json? GetBoostersJson(string? mst_chara_id) => GetChara(mst_chara_id)?.ToJson();

    /// <summary>
    /// The card that a character of a deck or a wave shows: the costume it wears, if that is one of its own, or else the card it
    /// fights with.
    /// </summary>
    public static string? GetCostumePersonaIDFromCharaData(Json? d)
    {
        string chara = JsonUtil.GetString(d, "mst_chara_id", JsonUtil.GetString(d, "mst_enemy_id", ""));
        foreach (var booster in d?.GetArray("boosters")?.Items ?? [])
        {
            string card = JsonUtil.GetString(booster, "mst_persona_id", "");
            if (chara != "" && card != "" && JsonUtil.GetString(booster, "position", "") == POS_COSTUME
                && PersonalityInfo.ReadCharaId(ParamWatcher.GetPersonality(card)) == chara)
                return card;
        }
        return (d?["mst_persona_id"] ?? d?["persona_id"])?.Text;
    }

    static Chara Entry(string key, string mst_chara_id)
    {
        s_dic ??= [];
        if (!s_dic.TryGetValue(key, out var chara))
            s_dic[key] = chara = new() { m_mst_chara_id = mst_chara_id, m_personas = [], m_is_support = key == SUPPORT_KEY };
        return chara;
    }
}
