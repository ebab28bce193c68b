namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>What one action does to one unit. It is stored on the target when the action starts, and played back at the hit.</summary>
    public class RecvActionResult
    {
        /// <summary>What was evaded: the main hit, or only the sub status.</summary>
        public enum EvasionType { None, Main, Sub }

        public int m_actionNo;
        public MagicData.typeID m_magicType;
        public CharaInfo.Status m_status;
        public float m_statusKeepTime, m_statusInterval;
        public bool m_isSpecial;

        /// <summary>Negative for recovery and absorbed damage.</summary>
        public long m_damage;

        /// <summary>Position in the chain, 1 outside of one.</summary>
        public int m_linkCount;

        /// <summary>The ratio applied, and the multiplier and addend that it was made with.</summary>
        public float m_linkRatio, m_linkRatioX, m_linkRatioAdd;

        /// <summary>Strength of the status in percent; for poison and regeneration the HP of a tick.</summary>
        public float m_percent;

        public int m_prevHP, m_nextHP;
        public float m_elementMerits;
        public bool m_deathStatusOn;
        public AntiDamageStatus m_antiDamageStatus;

        /// <summary>Damage sent back, or absorbed SP in ten-thousandths of a bar.</summary>
        public long m_antiDamage;

        /// <summary>The status sent back to <see cref="m_reflectTarget"/>, with its values below.</summary>
        public CharaInfo.Status m_antiStatus;

        public float m_antiKeepTime, m_antiInterval, m_antiPercent;

        /// <summary>Position id of the acting unit.</summary>
        public string m_reflectTarget = "";

        public int m_drainDamage;

        /// <summary>Shows a recovery number even for 0.</summary>
        public bool m_isDispZero;

        public string m_magicId = "";

        /// <summary>HP changed by a share of the current HP; <see cref="m_rateDamage"/> is negative when it rose.</summary>
        public bool m_rateStatus;

        public int m_rateDamage;
        public EvasionType m_evasioned;

        /// <summary>The status was evaded together with the hit.</summary>
        public bool m_evasioned_status;

        public RecvActionResult() { }

        public RecvActionResult(int actionNo, MagicData magic) => SetBaseParam(actionNo, magic);

        public RecvActionResult(int actionNo, MagicInfo info)
        {
            m_actionNo = actionNo;
            m_magicType = info.m_type;
            m_magicId = info.m_id;
        }

        public void SetBaseParam(int actionNo, MagicData magic)
        {
            m_actionNo = actionNo;
            m_magicType = magic.m_type;
            m_magicId = magic.m_id;
            m_isDispZero = false;
        }

        internal void SetStatus(CharaInfo.Status status, float percent, MagicInfo.MagicStatus? times)
        {
            m_status = status;
            m_percent = percent;
            m_statusKeepTime = times?.m_statusKeepTime ?? 0;
            m_statusInterval = times?.m_statusInterval ?? 0;
        }
    }
}
