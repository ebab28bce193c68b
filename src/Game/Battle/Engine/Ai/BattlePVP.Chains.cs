using ActType = GlassTide.BtlTouchCtrl.ActType;
using AntiDamageType = GlassTide.BattlePVP.TeamStat.AntiDamageType;

namespace GlassTide;

// When nothing is urgent: wait for a teammate to make a longer chain, or go now; and who strikes last.
public partial class BattlePVP
{
    /// <summary>Gauge ratios of the next teammate: below the first nobody waits for it, above the second everybody does.</summary>
    const float FarFromReady = 0.6f, AlmostReady = 0.75f;

    /// <summary>HP ratios: of a team that dares not wait, and of a lone healer that heals itself.</summary>
    const float DesperateTeam = 0.3f, HurtHealer = 0.65f;

    /// <summary>Terms of the order key: the highest key strikes last, with the highest chain ratio.</summary>
    const int ComboSpecialKey = 1_000_000, ComboRatioKey = 500_000, WideKey = 20_000, KeyPerRatio = 10_000, KeyPerRarity = 2000, HighRarity = 6;

    Choice? WaitOrGo(in Situation field, int fullSp)
    {
        if (field.Own.Except(static cc => cc.IsActionEnable()).MaxBy(Gauge) is not { } next)
            return Go(field, fullSp);
        bool wouldHitBarrier = HasWideAttack(next) && !CheckTeamStat(field.Targets).GetAppendAntiDamage(AntiDamageType.Timer).IsEmpty;
        bool isWorthWaitingFor = !next.IsHelpless() && !wouldHitBarrier;
        bool goNow = !isWorthWaitingFor || next.GetActiveTimeRatio() < FarFromReady || IsRaceLost(field, next);

        // A fighter's chances are looked at once each time it becomes ready.
        Choice? kill = null;
        foreach (var cc in field.Ready.Except(static cc => cc.aiActionInit))
        {
            cc.aiActionInit = true;
            kill ??= KillBySpecial(field, cc);
            goNow |= cc.IsSpecialMagicUsable() && CanTransform(cc);
        }
        if (kill != null)
            return kill;
        if (goNow && isWorthWaitingFor && next.GetActiveTimeRatio() > AlmostReady)
            goNow = field.Own.Count >= 3 && field.Casters.Any(CanTransform);
        return goNow ? Go(field, fullSp) : null;
    }

    /// <summary>An opponent will be ready before the teammate, and the team cannot take another blow.</summary>
    static bool IsRaceLost(in Situation field, CharCtrl2 next) =>
        field.Targets.MaxBy(Gauge)?.GetActiveTimeRemainCount() is >= 0 and var theirWait
        && next.GetActiveTimeRemainCount() > theirWait && CheckTeamHP(field.Own)?.m_teamRatio < DesperateTeam;

    static Choice? KillBySpecial(in Situation field, CharCtrl2 cc) =>
        field.Casters.IndexOf(cc) >= 0 && CheckKillThemAll(field.Targets, cc, cc.GetSpecialMagic()!).GetKillsMinHP() is { } victim
            ? Choose(cc, ActType.Special, victim)
            : null;

    static bool CanTransform(CharCtrl2 cc) => !cc.m_paradeStatus && cc.param?.m_metamorInfo != null;

    /// <summary>A special when there is no chain to lose or no more SP to gain; else all who are ready attack.</summary>
    Choice Go(in Situation field, int fullSp)
    {
        var first = field.Ready[0];
        bool considersSpecial = (field.Ready.Count == 1 || field.Sp == fullSp) && field.Casters.IndexOf(first) >= 0
            && (first != LastSpecialUser(field.Side) || BUtil.per_check(100 / field.Own.Count));
        if (considersSpecial && (UseSpareSp(field, first) ?? Choose(CanTransform(first) ? first : null, ActType.Special)) is { } special)
            return special;
        return new Choice(field.Ready, ActType.Attack, "");
    }

    static Choice? UseSpareSp(in Situation field, CharCtrl2 cc)
    {
        bool isAlone = field.Ready.Count == 1;
        return cc.GetSpecialMagic() switch
        {
            { m_type: MagicData.typeID.recover, m_status: CharaInfo.Status.None } => isAlone && cc.GetHPf() < HurtHealer ? Choose(cc, ActType.Special) : null,
            { m_type: MagicData.typeID.attack } => !field.SavesForCombo(cc) && CheckAttackSpUse(cc, field.Own, field.Targets) is { } use
                ? new Choice(new FighterList(cc), ActType.Special, use.m_targetPosId)
                : null,
            _ => isAlone ? UseStatusSpecial(field, cc) : null,
        };
    }

    /// <summary>Null when barriers would cancel the whole chain.</summary>
    static Choice? OrderChain(in Situation field, Tactics? tactics, FighterList units)
    {
        var stat = CheckTeamStat(field.Targets);
        if (stat.GetAppendAntiDamage(AntiDamageType.Both).Count == field.Targets.Count)
            return null;
        if (!stat.GetAppendAntiDamage(AntiDamageType.Timer).IsEmpty)
            units = units.Except(HasWideAttack);
        if (units.Count < 2)
            return new Choice(units, ActType.Attack, "");

        bool hasFinisher = false;
        foreach (var cc in units)
        {
            bool canFinish = CheckComboSpUsable(field.Side, cc, true) && !(HasWideSpecial(cc) && field.Targets.Any(CancelsDamage));
            cc.aiSortVal = canFinish ? (int)(cc.GetComboDamageRatioS() * KeyPerRatio) + ComboSpecialKey : OrderKey(cc, field.Targets);
            hasFinisher |= canFinish;
        }
        units = SortCharas(units, false);
        bool endsInSpecial = hasFinisher && CheckComboSpUsable(field.Side, units.Last()!, true);
        return new Choice(units, endsInSpecial ? ActType.ComboSpecialFinish : ActType.Attack, GetAttackTarget(tactics, units, field.Targets));
    }

    static int OrderKey(CharCtrl2 cc, FighterList targets)
    {
        var magic = cc.GetNormalMagic();
        if (CutsHp(cc) || (magic is { m_type: MagicData.typeID.statusOnly } && magic.m_scope.AimsAtEnemies()))
            return 0;
        if (cc.GetComboDamageRatioN() is > 1 and var ratio)
            return (int)(ratio * KeyPerRatio) + ComboRatioKey;
        int rarity = (int)cc.GetMainCardRarity();
        int key = cc.GetAboutNormalAttackPower() + (rarity >= HighRarity ? KeyPerRarity * rarity : 0);
        if (magic is not { m_scope: MagicData.scopeID.enemyAll })
            return key;
        // A wide attack that will meet some one-time barriers goes early, while it is weak.
        int guarded = CheckTeamStat(targets).GetAppendAntiDamage(AntiDamageType.Once).Count;
        if (IsWideAttack(magic) && guarded > 0 && guarded < targets.Count)
            return 1;
        return targets.Count >= 2 ? key + WideKey : key;
    }

    /// <summary>Null for a wide attack that would only meet timed barriers.</summary>
    static Choice? AimSingleAttack(in Situation field, Tactics? tactics, in Choice choice)
    {
        var stat = CheckTeamStat(field.Targets);
        if (HasWideAttack(choice.Units[0]) && field.Targets.Any(CancelsDamage) && stat.GetAppendAntiDamage(AntiDamageType.Once).IsEmpty)
            return null;
        // The rule for one-time barriers may name a fighter that the queue would refuse.
        if (!choice.Units[0].IsActionEnable())
            return null;
        return choice.Target != "" ? choice : choice with { Target = GetAttackTarget(tactics, choice.Units, field.Targets) };
    }
}
