namespace GlassTide;

// The records of the action queue.
public partial class BattleCtrl2_Main
{
    /// <summary>One queued action: a tap attack, a chain, a special, a status tick, the end of a transformation or a revival.</summary>
    public sealed class ActionData
    {
        public enum Type { Normal, Special, ParadeEnd, VitalStatus, Reraise }

        public enum State { Wait, TargetScript, Exec, Done, Cancel }

        /// <summary>What the page's target script answered.</summary>
        public enum TargetCheck { None, NoTarget, Selected }

        public int m_no;
        public bool m_playerSide;

        /// <summary>The members in the order in which they act.</summary>
        public readonly List<One> m_exe = [];

        public Type m_type;

        /// <summary>A member deals the blow that ends the battle.</summary>
        public bool m_lastAttack;

        /// <summary>An enemy strikes as it dies.</summary>
        public bool m_isDeadAttack;

        /// <summary>The executions still to come, and how many the Repeat passive granted; both are 0 without it.</summary>
        public int m_actionCount, m_actionRepeat;

        /// <summary>SP that is reserved, but not yet shown as spent.</summary>
        public SpGauge? m_spGauge, m_assistSpGauge;

        public State m_state;

        /// <summary>The member whose targets the page is choosing.</summary>
        public One? m_scriptOne;

        /// <summary>The position id of the fighter that the AI aimed at, if any.</summary>
        public string? m_aiTarget;

        /// <summary>The pause key that it holds while it executes; empty for none.</summary>
        public string m_pauseKey = "";

        /// <summary>The coroutine that executes it.</summary>
        public GameTask? m_task;

        /// <summary>A repeating action that has run at least once.</summary>
        public bool IsRepetition => m_actionRepeat != 0 && m_actionCount != m_actionRepeat;

        /// <summary>One fighter's or one sub card's share of an action.</summary>
        public sealed class One
        {
            public CharCtrl2 m_cc = null!;

            /// <summary>In a combo special only the last fighter's is <see cref="Type.Special"/>.</summary>
            public Type m_type;

            /// <summary>Null for anything but attacks and specials.</summary>
            public MagicData? m_magic;

            public string? m_partnerPosId;
            public float m_comboRatio = 1;

            /// <summary>Unique in the battle: the targets store their results under it.</summary>
            public int m_actionNo;

            public string m_cardId = "";
            public int m_cardLv;

            /// <summary>The member's own magic, also when <see cref="m_magic"/> is a copied special.</summary>
            public string m_magicId = "";

            /// <summary>The trance magic that a copied special replaced.</summary>
            public MagicData? m_magicTrance;

            public string? m_copyPosId;
            public Json? m_tranceJson;
            public float m_trancePercent = 1;

            /// <summary>A sub card's special, or the special of a fighter whose sub cards joined in.</summary>
            public bool m_assistIs;

            public int m_assistNo;
            public CharCtrl2[]? m_mainTargets, m_subTargets;
            public bool m_isRealTimeDispel;

            /// <summary>The enemy's special has been announced.</summary>
            public bool m_isSpecialEffected;

            public TargetCheck m_scriptTargeted;
            public BattleCtrl2.AdvEffectCmdParam? m_advEffectCmd;
            public BattleCtrl2.AdvDamageCmdParam? m_advDamageCmd;
            public BattleCtrl2.AdvCharaStatusCmdParam? m_advCharaStatusCmd;

            /// <summary>It uses the magic of a sub card.</summary>
            public bool IsAssistCard => m_magic is { IsAssist: true };

            public MagicInfo? Info => m_magic is null ? null : m_cc.GetMagicInfo(m_magic.m_id);
        }

        /// <summary>An SP reservation: the points taken, the points left, and the HUD's update number for showing that.</summary>
        public sealed class SpGauge
        {
            public int m_use, m_gaugeAfter, m_index;
        }
    }

    /// <summary>A request that waits to become an action.</summary>
    public sealed class ActionReserveData
    {
        public ActionData.Type m_type;
        public List<CharCtrl2> m_charas = [];
        public string? m_aiTarget;
        public bool m_deadAttack;
    }

    /// <summary>The progress of one member while its action executes.</summary>
    public sealed class ActionUpdateParam2
    {
        public ActionData.Type m_type;
        public int m_actionNo;
        public CharCtrl2 m_exe = null!;
        public MagicData m_magic = null!;

        /// <summary>Which hits have been dealt. Kept here, not on the magic: a trance can play the same magic twice in one action.</summary>
        public bool[] m_damageFlag = [];

        /// <summary>Seconds until the special's presentation starts.</summary>
        public float m_specialDelay;

        public bool m_specialPlay;

        /// <summary>Seconds since the attack started; negative before.</summary>
        public float m_sec = -1;

        /// <summary>When it ends, when the next member starts, and when the effect on the targets is shown (negative: never).</summary>
        public float m_totalSec, m_linkSec, m_subEffectSec;

        /// <summary>Its place in the action from 1; 0 when it acts alone.</summary>
        public int m_linkCount;

        public bool m_enabled, m_end, m_isSynchro;

        /// <summary>It is a fighter of a combo, not a sub card.</summary>
        public bool m_chain;

        public bool m_assistIs;
        public int m_assistNo;
        public bool m_isCombo;
        public CharCtrl2[] m_mainTargets = [], m_subTargets = [];
        public MagicData? m_magicTrance;
        public Json? m_tranceJson;
        public float m_trancePercent = 1;
        public ADVBattle.CutInPlayList? m_seqParam;
        public BattleCtrl2.AdvEffectCmdParam? m_advEffectCmd;
        public BattleCtrl2.AdvDamageCmdParam? m_advDamageCmd;
        public BattleCtrl2.AdvCharaStatusCmdParam? m_advCharaStatusCmd;

        public MagicInfo? Info => m_exe.GetMagicInfo(m_magic.m_id);
    }

    /// <summary>What one target sends back to the attacker.</summary>
    public sealed class ReflectActionParam
    {
        public CharCtrl2 m_cc = null!;
        public long m_damage;
        public CharaInfo.Status m_status, m_antiStatus;
        public float m_antiPercent, m_antiKeepTime, m_antiInterval;
    }

    /// <summary>The SP regeneration or drain of one side.</summary>
    public sealed class SpGaugeStatus(bool playerSide)
    {
        /// <summary>Percent of a bar for each tick; negative drains.</summary>
        public float m_add;

        /// <summary>Seconds left; 0 or less for no limit.</summary>
        public float m_keepTime;

        public float m_interval, m_intervalCount;

        /// <summary>Not 0: it survives the start of a wave.</summary>
        public int m_keepWave;

        public readonly bool m_playerSide = playerSide;
    }

    /// <summary>The last finished special of a side: what a trance magic copies.</summary>
    public sealed class SpHistory
    {
        public string m_cardId = "";
        public int m_cardLv;
        public string m_magicId = "";
        public bool m_noTrance;
        public CharCtrl2.StatusScopeCheckParam m_checkParam = null!;
        public int m_uid;
    }

    /// <summary>The running effect and sound of a transformation.</summary>
    public readonly record struct ChangeSet(string name, string? se, SceneObject? obj);

    /// <summary>What the player did last, for the tutorial.</summary>
    public sealed class LastActionDataForTutorial
    {
        public bool m_initialized;
        public CharCtrl2.ActionType m_type;
        public CharCtrl2[] m_exe = [];
    }

    public enum TargetReason { None, Tap, Skill }

    /// <summary>The answer of the end test: <see cref="Wait"/> while the field settles, later values are final.</summary>
    public enum EndState { None, Wait, Giveup, Lose, Win, Timeup, Timeout, ForceWin }
}
