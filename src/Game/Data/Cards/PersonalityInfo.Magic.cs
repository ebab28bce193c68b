/*
 * Reads a card's magics from its row and works out their attack and combo figures by level.
 * ReadMagics builds a chain: the special magic is the base of the synchro magic, and that one of
 * the partner's, both only if the row names a partner character. Attack figures join the power in
 * the magic table with the card's own ratio.
 */
namespace GlassTide;

public partial class PersonalityInfo
{
    /// <summary>One magic as this card does it.</summary>
    public class Magic
    {
        public string m_id = "", m_seqAssetName = "";

        /// <summary>Percent, and percent more for each level.</summary>
        public float m_attack, m_growRate, m_comboRate, m_comboRateGrow;

        public bool m_isSynchro;

        /// <summary>Who brings the combo bonus; null for everyone.</summary>
        public CharaInfo.StatusScope[]? m_comboRateScope;

        /// <summary>
        /// The copy is shallow and shares the m_comboRateScope array with its source, so replace
        /// that array, as ReadMagic does, and don't write into it.
        /// </summary>
        internal Magic As(string id, string asset)
        {
            var copy = (Magic)MemberwiseClone();
            copy.m_id = id;
            copy.m_seqAssetName = asset;
            return copy;
        }

        /// <summary>
        /// Level 1 adds no growth. With m_attack 150 and m_growRate 10, level 3 gives 1.5 * 1.2 =
        /// 1.8.
        /// </summary>
        public float CalcAttackRatio(int lv) => (float)(m_attack / 100.0 * (1 + (lv - 1) * (double)m_growRate / 100));

        public float CalcComboRatio(int lv) => m_comboRate == 0 ? 1 : m_comboRate / 100 * (1 + (lv - 1) * m_comboRateGrow / 100);

        /// <summary>
        /// Whole percent: fractions are cut from both rates first and from the quotient last. Rate
        /// 125 with growth 5 at level 4 gives 125 * 115 / 100 = 143, where CalcComboRatio gives
        /// 1.4375.
        /// </summary>
        public int CalcComboRatioI(int lv) => m_comboRate == 0 ? 100 : (int)m_comboRate * ((lv - 1) * (int)m_comboRateGrow + 100) / 100;
    }

    public float GetNAttack(int lv) => Power(m_normalMagic, lv);

    public float GetSAttack(int lv) => Power(m_specialMagic, lv);

    public float GetNComboRatio(int lv) => m_normalMagic.CalcComboRatio(lv);

    public float GetSComboRatio(int lv) => m_specialMagic.CalcComboRatio(lv);

    public float GetPComboRatio(int lv) => m_synchroMagic?.CalcComboRatio(lv) ?? 1;

    /// <summary>
    /// An id that the magic table lacks counts as 0 power.
    /// </summary>
    static float Power(Magic magic, int lv) => MagicInfo.Find(magic.m_id) is { } info ? info.m_pow * magic.CalcAttackRatio(lv) : 0;

    void ReadMagics(Json? row)
    {
        string normal = Text("normal_id"), special = Text("special_id"), partner = Text("partner_special_id");
        m_normalMagic = ReadMagic(row, "n", normal, Text("normal_data", "N_" + normal));
        m_specialMagic = ReadMagic(row, "s", special, Text("special_data", "S_" + special));
        m_partnerCharaId = Text("partner_chara_id");
        if (m_partnerCharaId == "")
            return;
        // Set before the copies below, which take the flag over from here.
        m_specialMagic.m_isSynchro = true;
        m_synchroMagic = ReadMagic(row, "synchro", Text("synchro_special_id", special),
            Text("synchro_special_data", m_specialMagic.m_seqAssetName), m_specialMagic);
        // Only id and asset differ; rates and combo scope stay those of the synchro magic.
        m_partnerMagic = m_synchroMagic.As(partner, Text("partner_special_data", "S_" + partner));

        string Text(string key, string fallback = "") => JsonUtil.GetString(row, key, fallback);
    }

    /// <summary>What the row leaves out is as in the other magic.</summary>
    static Magic ReadMagic(Json? row, string keys, string id, string asset, Magic? other = null)
    {
        var magic = (other ?? new Magic()).As(id, asset);
        magic.m_attack = JsonUtil.GetFloat(row, keys + "_atk_rate", magic.m_attack);
        magic.m_growRate = JsonUtil.GetFloat(row, keys + "_grow_rate", magic.m_growRate);
        magic.m_comboRate = JsonUtil.GetFloat(row, keys + "_combo_rate", magic.m_comboRate);
        magic.m_comboRateGrow = JsonUtil.GetFloat(row, keys + "_combo_grow", magic.m_comboRateGrow);
        // Without a scope the copied one stays, or null if there was no other magic.
        if (JsonUtil.GetString(row, keys + "_combo_scope", "") is { Length: > 0 } scope)
            magic.m_comboRateScope = CharaInfo.ReadStatusScope(scope);
        return magic;
    }
}
