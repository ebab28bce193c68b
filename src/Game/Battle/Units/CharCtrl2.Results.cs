using Evasion = GlassTide.CharCtrl2.RecvActionResult.EvasionType;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

public partial class CharCtrl2
{
    static readonly string[] EvadableWords =
    [
        "atkdown", "defdown", "spddown", "stun", "death", "hpset", "drainatk", "nowhpset", "nospecial", "dispel", "poison", "stop", "sleep",
        "antistatus", "mentaldown", "mentaldown_atk", "mentaldown_def", "mentaldown_spd", "dispel_reflect", "dispel_drainhp",
        "dispel_drainsp", "dispel_downreflect", "dispel_counter", "dispel_nospecial", "dispel_reraise", "dispel_regene", "dispel_poison",
    ];

    /// <summary>The results of actions aimed at this unit, by action number.</summary>
    [NotAuthored] public Dictionary<int, RecvActionResult> m_recvActionResults = [], m_recvSubStatusResults = [];

    /// <summary>The killing hit had the element advantage, which earns the bonus drops.</summary>
    public bool m_advantageKilled;

    /// <summary>One member's use of a magic: what is the same for all of its targets.</summary>
    sealed class Cast
    {
        public required int ActionNo;
        public required CharCtrl2 Exe;
        public required MagicData Magic;
        public required MagicInfo? Info;

        /// <summary>Position in the chain from 1; 0 outside of one.</summary>
        public required int ComboCount;

        public required float TranceRatio;
        public required bool RealtimeDispel;
        public required IReadOnlyList<BattleCtrl2.AdvDamageCmdParam.One>? Commands;

        /// <summary>A dispel has landed in this action: guards and reflections no longer hold against the rest of it.</summary>
        public required bool Dispelled;

        public float ComboRatio, ComboAdd;
        public long RaidDamage;
        public bool RaidBreak;

        public int LinkCount => Math.Max(ComboCount, 1);

        public float LinkRatio
        {
            get
            {
                float ratio = BattleCtrlParam2.GetLinkDamageRatio(LinkCount - 1);
                return ComboCount >= 1 ? ratio * ComboRatio + ComboAdd : ratio;
            }
        }

        /// <summary>The factors of the page's damage commands that name the target.</summary>
        public IEnumerable<float> ScriptFactors(CharCtrl2 target) =>
            Commands?.Where(command => command.CheckTargets(target.m_posIdStr)).Select(command => command.m_value) ?? [];

        public long ScaleByScript(long amount, CharCtrl2 target) => ScriptFactors(target).Aggregate(amount, Scale);

        public float ScaleByScript(float percent, CharCtrl2 target) => ScriptFactors(target).Aggregate(percent, (value, factor) => value * factor);
    }

    /// <summary>
    /// Computes what the magic does to each target, stores the results on the targets and moves their HP at once. Returns the running
    /// total of raid damage.
    /// </summary>
    public long CalcActionResult(
        int actionNo, CharCtrl2 exe, CharCtrl2[]? targets, MagicData? magic, int comboActionCount, float comboDamageRatio, float addComboRario,
        float tranceRatio, IReadOnlyList<BattleCtrl2.AdvDamageCmdParam.One>? advDamageCmd, bool realtime_dispel, long raid_damage,
        ref bool action_dispel)
    {
        if (!magic || targets == null)
            return raid_damage;
        var cast = new Cast
        {
            ActionNo = actionNo, Exe = exe, Magic = magic, Info = GetMagicInfo(magic.m_id), ComboCount = comboActionCount,
            ComboRatio = comboDamageRatio, ComboAdd = addComboRario, TranceRatio = tranceRatio, Commands = advDamageCmd,
            RealtimeDispel = realtime_dispel, Dispelled = action_dispel, RaidDamage = raid_damage,
        };
        if (magic.m_type == MagicData.typeID.attack)
            CalcAttack(cast, targets);
        else if (magic.m_type is MagicData.typeID.recover or MagicData.typeID.statusOnly)
        {
            bool heals = magic.m_type == MagicData.typeID.recover && magic.m_status == Status.None;
            foreach (var target in targets)
                target.AddRecvActionResult(heals ? CalcRecoveryResult(cast, target) : CalcStatusResult(cast, target));
        }
        action_dispel = cast.Dispelled;
        return cast.RaidDamage;
    }

    /// <summary>Stores the result of one poison or regeneration tick.</summary>
    public void CalcVitalStatus(int actionNo)
    {
        if (m_vitalStatus == VitalStatus.None)
            return;
        bool poisoned = m_vitalStatus == VitalStatus.Poison;
        long amount = (long)m_vitalStatusAdd;
        var result = new RecvActionResult { m_actionNo = actionNo, m_prevHP = m_hp, m_status = vitalStatus, m_damage = poisoned ? amount : -amount };
        result.m_nextHP = CalcHP(result.m_damage);
        m_hp = result.m_nextHP;
        if (poisoned && IsRaidBoss())
            Fight.EstimateRaidHpBreak(result.m_damage);
        if (poisoned && IsDead())
            m_deadActionNo = actionNo;
        AddRecvActionResult(result);
    }

    /// <summary>Rolls the target's evasion passive.</summary>
    public bool GetEvasion(CharCtrl2 tgt) => tgt.passiveType == PassiveType.Evasion && BUtil.per_check(tgt.m_passive!.value);

    /// <summary>Whether a status is evaded together with its hit: whatever harms, and what else an opponent would cast.</summary>
    public bool EvasionStatus(Status mstatus) => mstatus.IsHarmful() || EvadableWords.Contains(CharaInfo.GetStatusTypeStr(mstatus));

    public static string[] GetEvasionType(FromType fromType) => [.. EvadableWords];

    public void AddRecvActionResult(RecvActionResult recv) => m_recvActionResults[recv.m_actionNo] = recv;

    public RecvActionResult? FindRecvActionResult(int actionNo) => m_recvActionResults.GetValueOrDefault(actionNo);

    public void RemoveRecvActionResult(int actionNo) => m_recvActionResults.Remove(actionNo);

    public bool FindRecvActionState(Status status) => HoldsStatus(m_recvActionResults, status);

    /// <summary>Whether an earlier action has yet to hit this unit.</summary>
    public bool FindLessRecvActionNo(int no)
    {
        foreach (var (actionNo, _) in m_recvActionResults)
            if (actionNo < no)
                return true;
        return false;
    }

    RecvActionResult CalcRecoveryResult(Cast cast, CharCtrl2 target)
    {
        long amount = BattleCtrlParam2.CalcRecovery(cast.Magic, this, target);
        if (SideHpRate > 0)
            amount = Scale(amount, SideHpRate);
        if (cast.ComboCount >= 1)
            amount = Scale(amount, cast.LinkRatio);
        amount = cast.ScaleByScript(Scale(amount, cast.TranceRatio), target);
        var result = NewHpResult(cast, target, -Math.Min(amount, BattleCtrl2.ATTACK_DAMAGE_MAX));
        result.m_isDispZero = true;
        target.m_hp = result.m_nextHP;
        return result;
    }

    /// <summary>The result of a status-only magic, or of a recovery magic that carries a status.</summary>
    RecvActionResult CalcStatusResult(Cast cast, CharCtrl2 target)
    {
        var magic = cast.Magic;
        var result = new RecvActionResult(cast.ActionNo, magic)
        {
            m_prevHP = target.m_hp, m_nextHP = target.m_hp, m_linkRatio = 1, m_linkCount = cast.LinkCount, m_isSpecial = IsSpecialMove(magic),
        };
        if (cast.Info?.m_magic_status is not { } part || (part.m_status != Status.Trance && !target.IsInScope(part, cast.Exe.m_playerSide)))
            return result;
        if (GetEvasion(target))
        {
            result.m_evasioned = Evasion.Main;
            result.m_evasioned_status = EvasionStatus(magic.m_status);
            if (result.m_evasioned_status)
                return result;
        }
        float percent = BattleCtrlParam2.CalcStatusPercent(magic, this, target) * cast.TranceRatio;
        result.SetStatus(magic.m_status, cast.ScaleByScript(percent, target), part);
        if (magic.m_type == MagicData.typeID.statusOnly)
        {
            // A special's share of HP is taken at the hit, by the status itself; only an assist's is taken now.
            bool takesHpNow = !IsSpecialMove(magic) || magic.m_assistPosition != "";
            ResolveStatusOnly(cast, target, result, part, takesHpNow);
        }
        FinishPercent(cast, target, result);
        return result;
    }

    /// <summary>The parts of a status-only result that act at once: dispel, death, reflection and HP by share.</summary>
    void ResolveStatusOnly(Cast cast, CharCtrl2 target, RecvActionResult result, MagicInfo.MagicStatus part, bool takesHpNow)
    {
        var status = result.m_status;
        if (status == Status.Dispel && !target.IsGuarded(status))
            cast.Dispelled = true;
        bool blocked = target.Blocks(status, cast);
        if (status == Status.Death)
        {
            if (!BUtil.per_check((int)MathF.Round(result.m_percent)))
                result.m_status = Status.None;
            else if (!blocked)
            {
                target.m_deadActionNo = cast.ActionNo;
                target.m_hp = 0;
                ReportFinishingBlow(cast, onlyByDefeat: true);
            }
        }
        target.DispelDownReflectNow(cast, status);
        if (target.ReflectsDebuff(status) && !cast.Dispelled)
            ReflectStatus(cast, target, result, status, result.m_percent, part);
        else if (status == Status.NowHpSet && !blocked && takesHpNow)
        {
            result.m_rateDamage = ShareOfHp(target.m_hp, result.m_percent / 100);
            result.m_rateStatus = true;
            result.m_nextHP = target.CalcHP(result.m_rateDamage);
            target.m_hp = result.m_nextHP;
        }
    }

    /// <summary>Turns the status back on this unit; the engine sets it from the result.</summary>
    void ReflectStatus(Cast cast, CharCtrl2 target, RecvActionResult result, Status status, float percent, MagicInfo.MagicStatus? times)
    {
        result.m_reflectTarget = m_posIdStr;
        result.m_antiDamageStatus = AntiDamageStatus.DownReflect;
        result.m_antiStatus = status;
        result.m_antiPercent = ReflectedPercent(percent, status, cast.Magic.m_assistPosition, target);
        result.m_antiKeepTime = times?.m_statusKeepTime ?? 0;
        result.m_antiInterval = times?.m_statusInterval ?? 0;
        result.m_status = Status.None;
        result.m_percent = 0;
    }

    float ReflectedPercent(float percent, Status status, string assist, CharCtrl2 reflector) =>
        percent * CalcTokuseiResult(status, assist) * CalcTokuseiBarrierResult(status) * reflector.CalcTokuseiBarrierResult(status)
        * reflector.m_antiDamagePercent;

    /// <summary>Scales the status by this unit's traits and the target's resistance.</summary>
    void FinishPercent(Cast cast, CharCtrl2 target, RecvActionResult result) => result.m_percent =
        result.m_percent * CalcTokuseiResult(result.m_status, cast.Magic.m_assistPosition) * target.CalcTokuseiBarrierResult(result.m_status);

    /// <summary>Tells the battle who ended it, if this action did.</summary>
    void ReportFinishingBlow(Cast cast, bool onlyByDefeat)
    {
        if (!m_playerSide)
            return;
        bool isLastStage = Quest.isRelay ? Quest.IsRelayLastStage() : Quest.IsLastStage();
        bool dead = isLastStage && CountStanding(playerSide: false) == 0;
        bool raid = !onlyByDefeat && cast.RaidBreak;
        bool monolith = !onlyByDefeat && Quest.isMonolithCode && Fight.IsMonolithDestroyed(false);
        bool captain = !onlyByDefeat && Quest.isCaptain && Fight.IsCaptainDestroyed(false);
        if (!dead && !raid && !monolith && !captain)
            return;
        Fight.SetLastAttackChara(m_posIdStr);
        Fight.SetSpecialFinishChara(IsSpecialMove(cast.Magic) ? m_posIdStr : "", dead, raid, monolith, captain);
    }

    /// <summary>A trait's guard always holds; that of a magic or skill only until the action has dispelled.</summary>
    bool Blocks(Status status, Cast cast) =>
        CheckStatusAntiStatus(m_tokuseiAntiStatus, status) || (CheckStatusAntiStatus(m_antiStatus, status) && !cast.Dispelled);

    bool HoldsDownReflect => m_antiDamageStatus == AntiDamageStatus.DownReflect && m_oneAntiDamageStatus == AntiDamageStatus.DownReflect;

    bool ReflectsDebuff(Status status) => HoldsDownReflect && status.Lowers();

    /// <summary>Lets later members of a chain get past a reflection that this member's hit is going to dispel.</summary>
    void DispelDownReflectNow(Cast cast, Status status)
    {
        if (cast.RealtimeDispel && HoldsDownReflect && status is Status.Dispel or Status.DispelDReflect)
            m_oneAntiDamageStatus = AntiDamageStatus.None;
    }

    void ClearResults()
    {
        m_recvActionResults.Clear();
        m_recvSubStatusResults.Clear();
    }

    static RecvActionResult NewHpResult(Cast cast, CharCtrl2 target, long damage) => new(cast.ActionNo, cast.Magic)
    {
        m_prevHP = target.m_hp, m_damage = damage, m_nextHP = target.CalcHP(damage), m_isSpecial = IsSpecialMove(cast.Magic),
        m_linkCount = cast.LinkCount, m_linkRatio = cast.LinkRatio, m_linkRatioX = cast.ComboRatio, m_linkRatioAdd = cast.ComboAdd,
    };

    /// <summary>Damage for a positive share, rounded down; healing, as a negative number, for any other, rounded up.</summary>
    static int ShareOfHp(int hitPoints, float share)
    {
        float amount = MathF.Abs(share * hitPoints);
        return share > 0 ? (int)MathF.Floor(amount) : -(int)MathF.Ceiling(amount);
    }

    static long Scale(long amount, float factor) => (long)(amount * (double)factor);

    static bool HoldsStatus(Dictionary<int, RecvActionResult> results, Status status)
    {
        foreach (var (_, result) in results)
            if (result.m_status == status)
                return true;
        return false;
    }
}
