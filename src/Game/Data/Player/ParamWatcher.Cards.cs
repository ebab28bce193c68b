namespace GlassTide;

// Cards by id: their rows, their strength at a level, and the levels that experience reaches.
public partial class ParamWatcher
{
    /// <summary>The row of a card, sub card or enemy card as a JSON object that the caller may change.</summary>
    public static Json? GetPersonality(string? id) =>
        mst_persona_array.GetJsonObject(id) ?? mst_subpersona_array.GetJsonObject(id) ?? mst_enemy_persona_array.GetJsonObject(id);

    public static bool haveSpecialMagic(string? persona_id) => SpecialId(persona_id) is not (null or "");

    /// <summary>The power that a card lends as a booster.</summary>
    public static int GetPersonaBoost(string? persona_id, int persona_lv) => mst_persona_array[persona_id] is not { } card ? 0
        : (int)((int)card.boost * ((int)card.grow_boost * (persona_lv - 1) / 100f + 1));

    public static int GetPersonaBoostInExp(string? persona_id, int persona_exp) =>
        GetPersonaBoost(persona_id, GetPersonaLvInExp(persona_exp, 1));

    public static int GetPersonaBoostHp(string? persona_id, int persona_lv) => GetPersonaBoost(persona_id, persona_lv) / 10;

    public static int GetPersonaBoostHpInExp(string? persona_id, int persona_exp) => GetPersonaBoostInExp(persona_id, persona_exp) / 10;

    /// <summary>How often the card's highest level was raised, by ten each time.</summary>
    public static int GetPersonaLimitbreakCount(string? mst_persona_id, int persona_max_level) =>
        mst_persona_array[mst_persona_id] is { } card ? GetPersonaLimitbreakCount((int)card.lv_max, persona_max_level)
        : mst_subpersona_array.ContainsKey(mst_persona_id) || mst_enemy_persona_array.ContainsKey(mst_persona_id)
            ? GetPersonaLimitbreakCount(1, persona_max_level)
        : 0;

    public static int GetPersonaLimitbreakCount(int mst_persona_lv_max, int persona_max_level) =>
        Math.Max(persona_max_level - mst_persona_lv_max, 0) / 10;

    /// <summary>What the card's special magic turns its character into.</summary>
    public static Json? GetMetamor(string? id) => mst_metamor_array.GetJsonObject(
        mst_magic_array[mst_persona_array[id]?.special_id ?? mst_enemy_persona_array[id]?.special_id]?.mst_metamor_id);

    public static int GetCharaLvInExp(int exp, int defaultLv) => mst_lvup_chara_array.GetLvInExp(exp, defaultLv);

    public static int GetPersonaLvInExp(int exp, int defaultLv) => mst_lvup_persona_array.GetLvInExp(exp, defaultLv);

    public static int GetPersonaSpeedLvInExp(int exp, int defaultLv) => mst_lvup_persona_spd_array.GetLvInExp(exp, defaultLv);

    public static int GetPersonaSkillLvInExp(int exp, int defaultLv) => mst_lvup_persona_skill_array.GetLvInExp(exp, defaultLv);

    public static float CulcFillAmountPlayer(ref int lv, double exp) => CulcFillAmountPlayer(ref lv, exp, out _);

    public static float CulcFillAmountPlayer(ref int lv, double exp, out double rest) =>
        mst_lvup_player_array.CulcFillAmount(ref lv, exp, out rest);

    public static float CulcFillAmountChar(ref int lv, double exp) => CulcFillAmountChar(ref lv, exp, out _);

    public static float CulcFillAmountChar(ref int lv, double exp, out double rest) =>
        mst_lvup_chara_array.CulcFillAmount(ref lv, exp, out rest);

    /// <summary>What a sub card of that growth needs for a level, and brings at it; null past its highest.</summary>
    public static MstSubpersonaGrow? GetSubCardGrowth(string? growth, int level) => mst_subpersona_grow_array[$"{growth}_{level:00}"];

    static string? SpecialId(string? id) =>
        mst_persona_array[id]?.special_id ?? mst_subpersona_array[id]?.special_id ?? mst_enemy_persona_array[id]?.special_id;
}
