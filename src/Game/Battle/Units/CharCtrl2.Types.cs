namespace GlassTide;

public partial class CharCtrl2
{
    public delegate void EventFunc();

    public enum GuestType { None, Friend, Passerby }

    public enum ActionType { None, SingleNormal, ChainNormal, Special, All }

    public enum FromType { None, Special, Skill, Tokusei }

    public enum AntiDamageStatus { None, Reflect, AbsorbHp, AbsorbSp, DownReflect, Counter }

    public enum VitalStatus { None = 0, Regene = 1, Poison = -1 }

    public enum ReraiseType { None, Special, Skill, DeadTF }

    public enum AntiStatus { None, Status, Debuff }

    public enum PassiveType { None, Repeat, Stealth, Evasion, Spy, ComboUp, Status, ScaleDefense, ScaleDamage }

    [Flags]
    public enum PassiveStatusChanged { None = 0, Player = 1, Enemy = 2, Anti = 4 }

    /// <summary>Which attacks do no damage to a unit of the tutorial.</summary>
    public enum DamageFilter { None, Normal, Special, Combo, All }

    public enum EscapeHPState { None, NG, OK }

    public enum EscapeType { None, Immediate, Attack, Special, Action }

    /// <summary>The attack that a unit makes as it dies.</summary>
    public enum DeadAtkType { None, Attack, Special }

    [Flags]
    public enum PersonaCheck { useNone = 0, useElementChange = 1, useTrance = 2 }

    public enum StartType { Normal, Retry, Revival }

    public enum ActionTargetType { AliveOnly, DeadOk, DeadOnly }

    /// <summary>The magics of one card, and which of them plays which role.</summary>
    public class MagicSet
    {
        public MagicData?[]? m_magics;
        public MagicData? m_magicN, m_magicSp, m_magicSynchro, m_magicPartner;
    }

    /// <summary>A skill effect in force, kept so that it survives each rebuild of the stats.</summary>
    public class AppliedSkill
    {
        public SkillInfo.AddParam m_param = null!;
        public int m_skillLv;

        /// <summary>Not 0: it lasts through wave changes.</summary>
        public int m_keep;
    }

    /// <summary>A trait effect in force.</summary>
    public class AppliedTokusei
    {
        public TokuseiInfo.AddParam? m_param;
        public int m_tokuseiLv, m_headcount, m_releaseLv;

        /// <summary>It comes from the unit's own side.</summary>
        public bool m_side;

        /// <summary>The power last computed, for the script pages.</summary>
        public float m_result;
    }

    /// <summary>A guard: immunity to the statuses and effects whose keywords it lists.</summary>
    public class AntiStatusParam
    {
        public AntiStatus m_antiStatus;
        public float m_antiPercent, m_antiKeepTime;
        public FromType m_antiFromType;
        public int m_antiKeepWave;
        public List<string> m_antiList = [];
    }

    /// <summary>A passive's status that a target sends back to the passive's owner.</summary>
    public class PassiveAntiParam
    {
        public CharaInfo.Status m_status;
        public CharCtrl2 m_cc = null!;
        public float m_percent, m_keeptime, m_interval;
    }

    /// <summary>The attributes of a unit that status scopes are matched against.</summary>
    public class StatusScopeCheckParam
    {
        public string m_charaId = "", m_alias = "", m_scopeKey = "", m_posId = "";
        public bool m_playerSide;
        public PersonalityInfo.Element m_element;
        public CharaInfo.Sex m_sex;
        public CharaInfo.Type m_charaType;
        public bool m_isDead, m_isCaptain, m_isHalt;
    }

    /// <summary>One drop of an enemy.</summary>
    public class DropParam
    {
        public enum DropType { Card, FLT, Present, Sion, Relic, Coin, Zero, Sub, Etc, Point }

        public DropType m_type;
        public string m_id = "";

        /// <summary>The amount; for a card its filtered rarity.</summary>
        public int m_count;

        public int m_rank;
        public bool m_initialized;

        /// <summary>The amount of the bonus drop that <see cref="m_advantage"/> promises for a kill with element advantage.</summary>
        public int m_additional;

        public bool m_advantage;

        public DropParam() { }

        public DropParam(string id, DropType type, int count, int additional, bool advantage, int rank = 0) =>
            Init(id, type, count, additional, advantage, rank);

        public DropType type => m_type;
        public string id => m_id;
        public int count => m_count;
        public int rank => m_rank;
        public bool initialized => m_initialized;
        public int additional => m_additional;
        public bool advantage => m_advantage;

        /// <summary>Event rarities count as their plain ones; SP becomes -1.</summary>
        public static int RarityFilter(PersonalityInfo.Rarity rarity) =>
            rarity >= PersonalityInfo.Rarity.SP ? rarity - PersonalityInfo.Rarity.NE : (int)rarity;

        public void Init(string id, DropType type, int count, int additional, bool advantage, int rank)
        {
            m_id = id;
            m_type = type;
            m_count = count;
            m_additional = additional;
            m_advantage = advantage;
            m_rank = rank;
            m_initialized = true;
        }
    }
}
