/*
 * Works out the levels, power and gains of a card from the JSON of its reward. The constructor
 * does it in one pass: it settles the card's id, takes starting values from the card's own data,
 * lets values in the reply replace them, and derives levels, power and flags from the result. The
 * order matters, as later steps read fields that earlier ones have set.
 */
namespace GlassTide;

public partial class RewardInfo
{
    /// <summary>How strong a card is that the player gets, and what of it lies above a fresh one.</summary>
    public class CardAdditionalInfo
    {
        public int m_exp, m_spdExp, m_skillExp, m_maxLevel, m_limitbreakNum;

        /// <summary>The speed level of a fresh card.</summary>
        public int m_spdDefault;

        public int m_lv = 1, m_speed, m_skil, m_power, m_tokusei;
        public UpItem m_uped;

        [Flags]
        public enum UpItem { None = 0, Exp = 1, SpeedExp = 2, SkilExp = 4, LimitBreak = 8 }

        public CardAdditionalInfo(Json? json)
        {
            string type = JsonUtil.GetString(json, "reward_type", ""), id = JsonUtil.GetString(json, "name", "");
            // Only the two card types go on without a "name", because for them "reward_name" is
            // tried next.
            if (id == "" && type is not ("persona" or "subpersona"))
                return;
            if (id == "")
                id = JsonUtil.GetString(json, "reward_name", "");
            if (PersonalityInfo.Find(id) is { } card)
            {
                m_spdDefault = card.m_spdDefault;
                m_spdExp = ParamWatcher.mst_lvup_persona_spd_array.GetExpInLv(card.m_spdDefault);
                m_maxLevel = card.m_lvMax;
            }
            m_exp = JsonUtil.GetInt(json, "persona_exp");
            // The value from the lookup above is the fallback, so this must come after it. The
            // same holds for m_maxLevel.
            m_spdExp = JsonUtil.GetInt(json, "persona_spd_exp", m_spdExp);
            m_skillExp = JsonUtil.GetInt(json, "persona_skill_exp");
            m_maxLevel = JsonUtil.GetInt(json, "persona_max_level", m_maxLevel);
            m_tokusei = JsonUtil.GetInt(json, "tokusei_lv");
            m_limitbreakNum = JsonUtil.GetInt(json, "limitbreak_num");
            // A sub card derives no levels: m_lv stays 1, which GetPersonaBoost then gets, and
            // m_speed and m_skil stay 0.
            if (type != "subpersona")
            {
                m_lv = ParamWatcher.GetPersonaLvInExp(m_exp, 1);
                m_speed = ParamWatcher.GetPersonaSpeedLvInExp(m_spdExp, 1);
                m_skil = ParamWatcher.GetPersonaSkillLvInExp(m_skillExp, 1);
            }
            m_power = ParamWatcher.GetPersonaBoost(id, m_lv);
            // Gains combine as bits: m_exp 0, m_skillExp 5, m_limitbreakNum 1 and a speed not
            // above the default give 4 | 8 = 12.
            m_uped = (m_exp >= 1 ? UpItem.Exp : 0) | (m_speed > m_spdDefault ? UpItem.SpeedExp : 0)
                | (m_skillExp >= 1 ? UpItem.SkilExp : 0) | (m_limitbreakNum >= 1 ? UpItem.LimitBreak : 0);
        }
    }
}
