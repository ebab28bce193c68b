/*
 * Turns the state of the battle in a Situation into a Choice by looking for one kind of opening at
 * a time: finishing the enemy team, a useful status, barriers to wear down, friends to heal, or a
 * single kill. The rules keep no state; they filter the fighter lists of the Situation and judge
 * them with the shared measures, such as CheckKillThemAll and CheckTeamStat. UseStatuses goes
 * deepest: it tries FindProtectionToRemove for a normal attack, then CheckStatusSpUse for a
 * special. Several rules pick at random among equals, so the same field can give different
 * choices.
 */
using ActType = GlassTide.BtlTouchCtrl.ActType;
using AntiDamageType = GlassTide.BattlePVP.TeamStat.AntiDamageType;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// The rules that make a single fighter act at once, without waiting for a chain. Each returns null when it does not apply.
public partial class BattlePVP
{
    /// <summary>HP ratios below which a team, or one fighter, is worth a healing special.</summary>
    const float HurtTeam = 0.7f, HurtFighter = 0.6f;

    static Choice? WipeOutBySpecial(in Situation field)
    {
        // A single-target special passes only against one remaining enemy, since CheckKillThemAll
        // accepts two or more kills only from a scope of enemyAll or all.
        var finishers = field.Casters.Where(field.Targets, static (cc, targets) =>
            cc.GetSpecialMagic() is { m_type: MagicData.typeID.attack } special && CheckKillThemAll(targets, cc, special).m_killThemAll);
        return Choose(finishers.Random(), ActType.Special);
    }

    static Choice? WipeOutByAttack(in Situation field)
    {
        // The type of the normal magic is not tested here; the damage estimate alone decides.
        var finishers = field.Ready.Where(field.Targets, static (cc, targets) =>
            cc.GetNormalMagic() is { } magic && CheckKillThemAll(targets, cc, magic).m_killThemAll);
        return Choose(finishers.Random(), ActType.Attack);
    }

    /// <summary>A normal attack that removes a protection, or a special whose status is needed now.</summary>
    static Choice? UseStatuses(in Situation field)
    {
        var casters = field.Casters;
        foreach (var cc in field.Ready)
        {
            // Tried before the special, so a fighter whose normal attack can strip a protection
            // does not spend its special. The first fighter in Ready order with either use ends
            // the search.
            if (FindProtectionToRemove(cc, field.Targets) is { } target)
                return Choose(cc, ActType.Attack, target);
            if (casters.IndexOf(cc) >= 0 && !field.SavesForCombo(cc) && UseStatusSpecial(field, cc) is { } special)
                return special;
        }
        return null;
    }

    static Choice? UseStatusSpecial(in Situation field, CharCtrl2 cc)
    {
        var history = BattleCtrl2.s_inst!.GetSpHistory(field.Side);
        // The check can find the normal attack just as good; m_attack then changes the action but
        // keeps the target.
        return CheckStatusSpUse(cc, cc.GetSpecialMagic(), true, field.Own, field.Targets, history) is { } use
            ? new Choice(new FighterList(cc), use.m_attack ? ActType.Attack : ActType.Special, use.m_targetPosId)
            : null;
    }

    static CharCtrl2? FindProtectionToRemove(CharCtrl2 cc, FighterList targets)
    {
        if (cc.GetNormalMagic() is not { } magic || !magic.m_scope.IsPlainEnemy() || cc.GetMagicInfo(magic.m_id) is not { } info)
            return null;
        var stat = CheckTeamStat(targets);
        bool side = cc.m_playerSide;
        if (RemovesBarriers(magic))
        {
            // Barrier holders go first; buffed or regenerating targets are considered only when no
            // barrier is within reach.
            var reached = InScope(stat.m_statusAppends, info, side);
            return reached.Where(HasBarrier).Random() ?? reached.Where(IsStrengthened).Random();
        }
        // A dispel of one kind looks only for holders of the status it ends, so other protections
        // do not attract it.
        return magic.m_status switch
        {
            Status.DispelReflect => CheckDispelReflect(info, stat, magic.m_status, Status.Reflect, side).Random(),
            Status.DispelAbsorbHp => CheckDispelReflect(info, stat, magic.m_status, Status.AbsorbHp, side).Random(),
            Status.DispelAbsorbSp => CheckDispelReflect(info, stat, magic.m_status, Status.AbsorbSp, side).Random(),
            Status.DispelDReflect => CheckDispelReflect(info, stat, magic.m_status, Status.DownReflect, side).Random(),
            Status.DispelCounter => CheckDispelReflect(info, stat, magic.m_status, Status.Counter, side).Random(),
            Status.DispelReraise => CheckDispelReraise(info, stat, magic.m_status, side).Random(),
            Status.DispelRegene => CheckDispelVital(info, stat, magic.m_status, Status.Regene, side).Random(),
            _ => null,
        };
    }

    /// <summary>A barrier from a skill works once: the weakest attack uses it up, unless a teammate can dispel it.</summary>
    static Choice? DrawOutBarriers(in Situation field)
    {
        // Counters are included here, although they do not cancel damage; timed barriers are not.
        var guarded = CheckTeamStat(field.Targets).GetAppendAntiDamage(AntiDamageType.Once);
        if (guarded.IsEmpty)
            return null;
        bool areAllGuarded = guarded.Count == field.Targets.Count;
        var sweeper = field.Ready.Where(static cc => HasWideAttack(cc) && cc.GetNormalMagic()!.m_status == Status.AntiStatus).Last();
        var specialSweeper = field.Casters.Where(static cc => HasWideSpecial(cc) && cc.GetSpecialMagic()!.m_status == Status.AntiStatus).Last();
        // A wide AntiStatus attack or special at hand overrides the waiting.
        if (!sweeper && !specialSweeper && WaitsForDispel(field, areAllGuarded))
            return null;
        if (guarded.Count >= 2)
        {
            // One wide hit meets several barriers at once, so the sweepers come first and then the
            // weakest wide attacker, who wastes the least damage.
            var wide = Choose(sweeper, ActType.Attack) ?? Choose(specialSweeper, ActType.Special)
                ?? Choose(field.Own.Where(HasWideAttack).MinBy(AttackPower), ActType.Attack);
            if (wide != null)
                return wide;
        }

        var attackers = field.Own.Where(static cc => cc.GetNormalMagic() is { m_type: MagicData.typeID.attack });
        var bait = new FighterList();
        // The ordinary weakling is listed only when there is no better use for attacks. With three
        // targets and one guarded, neither condition holds and only a fighter that cuts HP can be
        // the bait.
        if ((areAllGuarded || (field.Own.Any(HasWideSpecial) && field.Targets.Count < 3)) && attackers.Except(CutsHp).MinBy(AttackPower) is { } weakest)
            bait.Add(weakest);
        if (attackers.Where(CutsHp).MinBy(AttackPower) is { } cutter)
            bait.Add(cutter);
        // List order matters: the weakling precedes the cutter, who steps in when the other cannot
        // act. No stronger attacker is sent instead.
        return bait.Where(static cc => cc.IsActionEnable()).First() is { } chosen
            ? Choose(chosen, ActType.Attack, CheckTeamHP(guarded)?.m_lowest ?? guarded.Random())
            : null;
    }

    /// <summary>
    /// A Dispel on a normal attack is always worth waiting for. One on a special is not when all
    /// targets are guarded and the side has no SP.
    /// </summary>
    static bool WaitsForDispel(in Situation field, bool areAllGuarded) => field.Own.Any(static cc => cc.GetNormalMagic() is { m_status: Status.Dispel })
        || (field.Own.Any(static cc => cc.GetSpecialMagic() is { m_status: Status.Dispel }) && !(areAllGuarded && field.Sp == 0));

    /// <summary>Its normal attack takes a share of the target's HP, whatever its power.</summary>
    static bool CutsHp(CharCtrl2 cc) => cc.GetNormalMagic() is { m_status: Status.NowHpSet };

    static Choice? Heal(in Situation field)
    {
        var healers = field.Casters.Where(static cc => cc.GetSpecialMagic() is { m_type: MagicData.typeID.recover, m_status: Status.None });
        var hp = CheckTeamHP(field.Own);
        // Stays false when the team is empty or nobody is hurt, because a comparison with null is
        // false.
        bool isOneHurt = hp?.m_lowest?.GetHPf() < HurtFighter;
        var forAll = healers.Where(static cc => cc.GetSpecialMagic()!.m_scope == MagicData.scopeID.friendAll);
        // Ratios of 1, 1 and 0.5 have a mean of 0.83, yet the 0.5 triggers the group heal. Three
        // at 0.65 trigger it by their mean, but would not justify a single heal.
        if (!forAll.IsEmpty && (isOneHurt || hp?.m_teamRatio < HurtTeam))
            return Choose(forAll.Random(), ActType.Special);
        return isOneHurt ? Choose(healers.Where(static cc => cc.GetSpecialMagic()!.m_scope == MagicData.scopeID.friend).Random(), ActType.Special) : null;
    }

    static Choice? KillByAttack(in Situation field)
    {
        // Only timed barriers rule out wide attacks; those from a skill are used up by one hit.
        bool isWideRisky = field.Targets.Any(static cc => CancelsDamage(cc) && !cc.antiDamageFromSkill);
        foreach (var cc in field.Ready)
        {
            if (cc.GetNormalMagic() is not { } magic || (isWideRisky && magic.m_scope == MagicData.scopeID.enemyAll))
                continue;
            // The victim is null unless the hit kills. Among kills the largest excess wins: 30
            // below zero is preferred to exactly zero.
            if (CheckKillThemAll(field.Targets, cc, magic).GetKillsMinHP() is { } victim)
                return Choose(cc, ActType.Attack, victim);
        }
        return null;
    }
}
