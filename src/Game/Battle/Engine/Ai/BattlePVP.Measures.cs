using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// What the AI looks at. A barrier is an anti-damage status; a cancelling one (reflect, absorb) lets no damage through.
public partial class BattlePVP
{
    /// <summary>The mean HP ratio, and the fighter that is hurt most; null when nobody is hurt.</summary>
    public readonly record struct TeamHP(float m_teamRatio, CharCtrl2? m_lowest);

    /// <summary>The mean gauge, and the fighter with the fullest.</summary>
    public readonly record struct TeamAT(float m_teamRatio, CharCtrl2 m_highest);

    /// <summary>A team by its statuses.</summary>
    public readonly struct TeamStat(FighterList units)
    {
        /// <summary>Cancelling barriers of any source; or those and counters, from a special (timed) or from a skill (working once).</summary>
        public enum AntiDamageType { Both, Timer, Once }

        /// <summary>Those whose special gives a status.</summary>
        public FighterList m_statusHaves => units.Where(static cc => cc.GetSpecialMagic() is { m_status: not Status.None });

        /// <summary>Those that carry any status.</summary>
        public FighterList m_statusAppends => units.Where(CarriesStatus);

        public FighterList m_statusNeutral => units.Except(CarriesStatus);

        public CharCtrl2? m_highestAtk => units.MaxBy(AttackPower);

        public CharCtrl2? m_lowestAtk => units.MinBy(AttackPower);

        public FighterList GetAppendAntiDamage(AntiDamageType type) => type == AntiDamageType.Both
            ? units.Where(CancelsDamage)
            : units.Where(type == AntiDamageType.Once, static (cc, once) =>
                (CancelsDamage(cc) || cc.antiDamageStatus == Status.Counter) && cc.antiDamageFromSkill == once);
    }

    /// <summary>Whom one magic would kill.</summary>
    public readonly record struct CheckKillResult(bool m_killThemAll, FighterList m_kills, CharCtrl2? Overkilled)
    {
        /// <summary>The target that would be left with the lowest HP.</summary>
        public CharCtrl2? GetKillsMinHP() => Overkilled;
    }

    public static TeamHP? CheckTeamHP(FighterList units)
    {
        if (units.IsEmpty)
            return null;
        float sum = 0;
        foreach (var cc in units)
            sum += cc.GetHPf();
        return new TeamHP(sum / units.Count, units.Where(static cc => cc.hpmax != 0 && cc.GetHPf() < 1).MinBy(static cc => cc.GetHPf()));
    }

    public static TeamAT? CheckTeamAT(FighterList units)
    {
        if (units.MaxBy(Gauge) is not { } highest)
            return null;
        float sum = 0;
        foreach (var cc in units)
            sum += cc.GetActiveTimeRatio();
        return new TeamAT(sum / units.Count, highest);
    }

    public static TeamStat CheckTeamStat(FighterList units) => new(units);

    /// <summary>The HP that the target would have left; 0 or less is a kill.</summary>
    public static int CheckKill(CharCtrl2 target, CharCtrl2 exe, MagicData magic) => int.CreateSaturating(target.hp - EstimateDamage(target, exe, magic));

    public static CheckKillResult CheckKillThemAll(FighterList targets, CharCtrl2 exe, MagicData magic)
    {
        var kills = new FighterList();
        CharCtrl2? overkilled = null;
        int lowest = 1;
        foreach (var target in targets)
        {
            int left = CheckKill(target, exe, magic);
            if (left <= 0)
                kills.Add(target);
            if (left >= lowest)
                continue;
            lowest = left;
            overkilled = target;
        }
        bool reachesAll = kills.Count < 2 || magic.m_scope is MagicData.scopeID.enemyAll or MagicData.scopeID.all;
        return new CheckKillResult(kills.Count == targets.Count && reachesAll, kills, overkilled);
    }

    public static bool IsWideAttack(MagicData? magic) => magic is { m_type: MagicData.typeID.attack, m_scope: MagicData.scopeID.enemyAll };

    static long EstimateDamage(CharCtrl2 target, CharCtrl2 exe, MagicData magic) => exe.CalcDamage(target, magic, RemovesBarriers(magic), -1);

    static bool RemovesBarriers(MagicData magic) => magic.m_status is Status.Dispel or Status.AntiStatus;

    static double AttackPower(CharCtrl2 cc) => cc.GetAboutNormalAttackPower();

    static double Gauge(CharCtrl2 cc) => cc.GetActiveTimeRatio();

    static double Hp(CharCtrl2 cc) => cc.hp;

    static bool HasWideAttack(CharCtrl2 cc) => IsWideAttack(cc.GetNormalMagic());

    static bool HasWideSpecial(CharCtrl2 cc) => IsWideAttack(cc.GetSpecialMagic());

    static bool HasBarrier(CharCtrl2 cc) => cc.antiDamageStatus != Status.None;

    static bool CancelsDamage(CharCtrl2 cc) => cc.antiDamageZeroStatus != Status.None;

    /// <summary>Whether it raises a stat for a while.</summary>
    static bool IsBuff(Status status) => status.Kind().Slot == StatusSlot.Main && status.Raises();

    static bool IsDebuff(Status status) => status.Kind().Slot == StatusSlot.Main && status.Lowers();

    static bool IsPoisoned(CharCtrl2 cc) => cc.vitalStatus == Status.Poison;

    static bool Regenerates(CharCtrl2 cc) => cc.vitalStatus == Status.Regene;

    static bool IsStrengthened(CharCtrl2 cc) => IsBuff(cc.status) || Regenerates(cc);

    static bool IsWeakened(CharCtrl2 cc) => IsDebuff(cc.status) || IsPoisoned(cc) || cc.specialMagicForbidden;

    /// <summary>Immune to all statuses or to the harmful ones.</summary>
    static bool IsProtected(CharCtrl2 cc) => cc.antiInfo != Status.None || cc.tokuseiAntiInfo != Status.None;

    /// <summary>Immune to helpful statuses too.</summary>
    static bool RefusesAllStatuses(CharCtrl2 cc) => cc.antiInfo == Status.AntiStatus || cc.tokuseiAntiInfo == Status.AntiStatus;

    static bool CarriesStatus(CharCtrl2 cc) =>
        cc.status != Status.None || cc.specialMagicForbidden || HasBarrier(cc) || cc.vitalStatus != Status.None || cc.antiInfo == Status.AntiStatus;

    /// <summary>Whether the fighter has what that kind of dispel removes.</summary>
    static bool HoldsTargetOf(CharCtrl2 cc, Status dispel) => cc.Carries(dispel.Kind().Dispels);

    /// <summary>Those that meet the conditions of the magic's main status; nobody when it has no master record.</summary>
    static FighterList InScope(FighterList units, MagicInfo? magic, bool exePlayerSide) => magic == null
        ? default
        : units.Where((magic.m_magic_status, exePlayerSide), static (cc, from) => cc.IsInScope(from.m_magic_status, from.exePlayerSide));

    static FighterList InScope(FighterList units, CharCtrl2 exe, MagicData magic) => InScope(units, exe.GetMagicInfo(magic.m_id), exe.m_playerSide);
}
