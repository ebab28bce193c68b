using static GlassTide.MagicData;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// Whether an attack special, a combo special, a dispel or an immunity is worth using. The checks change nothing; null is a refusal.
public partial class BattlePVP
{
    public readonly record struct CheckAttackSpUseResult(bool m_ok, string m_targetPosId);

    public static bool CheckComboSpUsable(bool playerSide, CharCtrl2 cc, bool checkGauge) => cc.GetSpecialMagicGaugeUseCountForCombo() is >= 1 and var need
        && (!checkGauge || BattleCtrl2.s_inst!.GetSpGaugeCount(playerSide) >= need) && cc.IsSpecialMagicUsable();

    /// <summary>Those whom the magic reaches and who hold that barrier, if the magic's status is that dispel.</summary>
    public static FighterList CheckDispelReflect(MagicInfo magic, TeamStat ts, Status t_status, Status c_status, bool playerside) =>
        Dispellable(magic, ts, t_status, playerside).Where(c_status, static (cc, barrier) => cc.antiDamageStatus == barrier);

    public static FighterList CheckDispelReraise(MagicInfo magic, TeamStat ts, Status t_status, bool playerside) =>
        Dispellable(magic, ts, t_status, playerside).Where(static cc => cc.reraiseStatus > 0);

    public static FighterList CheckDispelVital(MagicInfo magic, TeamStat ts, Status t_status, Status c_status, bool playerside) =>
        Dispellable(magic, ts, t_status, playerside).Where(c_status, static (cc, vital) => cc.vitalStatus == vital);

    /// <summary>Whether the magic dispels at least half of the cancelling barriers that it would meet.</summary>
    public static bool CheckOneDispel(CharCtrl2 exe, MagicData spdata, TeamStat ts)
    {
        if (exe.GetMagicInfo(spdata.m_id) == null)
            return false;
        var guarded = ts.GetAppendAntiDamage(TeamStat.AntiDamageType.Both);
        var covered = InScope(guarded, exe, spdata).Where(spdata.m_status.Kind().Dispels, static (cc, ended) => cc.antiDamageStatus == ended);
        return covered.Count >= guarded.Count - covered.Count;
    }

    /// <summary>
    /// The position id for a special that gives the immunity <paramref name="check"/>. It also clears what its target carries, so it
    /// goes to a friend who is badly off or to an opponent who is well off.
    /// </summary>
    public static string? CheckAntiStatus(CharCtrl2 exe, FighterList charas, FighterList targets, MagicData spdata, Status check)
    {
        var candidates = Reach(exe, charas, targets, spdata.m_scope).Where(check, static (cc, check) => cc.antiInfo != check);
        int weight = spdata.m_scope.IsPlainEnemy() ? -1 : 1;
        var needy = candidates.Where((weight, check), static (cc, given) => given.weight * Fortune(cc, given.check) < 1);
        bool isWide = spdata.m_scope is scopeID.enemyAll or scopeID.friendAll or scopeID.friendOtherAll or scopeID.all;
        if (!needy.IsEmpty && (!isWide || needy.Count >= candidates.Count - needy.Count))
            return needy.Random()!.posId;
        return check == Status.AntiDebuff ? candidates.Random()?.posId : null;
    }

    /// <summary>A wide special is for many targets and a single one for few, when a teammate has the other kind.</summary>
    public static CheckAttackSpUseResult? CheckAttackSpUse(CharCtrl2 exe, FighterList charas, FighterList targets)
    {
        if (exe.GetSpecialMagic() is not { } special || !HasSensibleTarget(special, targets))
            return null;
        var mates = charas.Without(exe);
        bool isRefused;
        if (special.m_scope == scopeID.enemy)
            isRefused = targets.Count > 2 && (mates.Any(HasWideSpecial) || !(CheckTeamHP(targets)?.m_lowest?.GetHPf() < HurtFighter));
        else
            isRefused = targets.Count <= 2 && mates.Any(static cc => cc.GetSpecialMagic() is { m_type: typeID.attack, m_scope: scopeID.enemy })
                && BUtil.per_check(50);
        return isRefused ? null : new CheckAttackSpUseResult(true, "");
    }

    static FighterList Dispellable(MagicInfo magic, TeamStat stat, Status dispel, bool playerSide) =>
        magic.m_magic_status.m_status == dispel ? InScope(stat.m_statusAppends, magic, playerSide) : default;

    /// <summary>Those among whom a scope chooses; the scopes by element are not considered.</summary>
    static FighterList Reach(CharCtrl2 exe, FighterList own, FighterList targets, scopeID scope) => scope switch
    {
        scopeID.friend or scopeID.friendAll => own,
        scopeID.friendOther or scopeID.friendOtherAll => own.Without(exe),
        scopeID.myself => new FighterList(exe),
        scopeID.all => own.Concat(targets),
        scopeID.enemy or scopeID.enemyAll => targets,
        _ => default,
    };

    /// <summary>The helpful things that a fighter carries, less the harmful ones.</summary>
    static int Fortune(CharCtrl2 cc, Status newImmunity)
    {
        var otherImmunity = newImmunity == Status.AntiStatus ? Status.AntiDebuff : Status.AntiStatus;
        ReadOnlySpan<bool> helpful = [IsBuff(cc.status), HasBarrier(cc), Regenerates(cc), cc.reraiseStatus > 0, cc.antiInfo == otherImmunity];
        ReadOnlySpan<bool> harmful = [IsDebuff(cc.status) || cc.IsHelpless(), cc.specialMagicForbidden, IsPoisoned(cc)];
        return helpful.Count(true) - harmful.Count(true);
    }

    /// <summary>An attack is wasted on barriers, and a dispelling one would cure the weakened.</summary>
    static bool HasSensibleTarget(MagicData special, FighterList targets)
    {
        bool dispels = special.m_status == Status.Dispel;
        int unfit = targets.Where(dispels ? IsWeakened : CancelsDamage).Count;
        return special.m_scope switch
        {
            scopeID.enemy when dispels && unfit > 0 => !CheckTeamStat(targets).m_statusAppends.Except(IsWeakened).IsEmpty,
            scopeID.enemy => unfit < targets.Count,
            scopeID.enemyAll => dispels ? unfit * 2 < targets.Count : unfit == 0 && !targets.IsEmpty,
            _ => !targets.IsEmpty,
        };
    }
}
