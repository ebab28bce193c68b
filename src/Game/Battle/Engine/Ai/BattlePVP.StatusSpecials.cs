/*
 * Judges whether a special's status is useful now and names the position to aim at.
 * CheckStatusSpUse is the way in: it settles which magic is meant, turns down wide attacks that
 * barriers would waste, and hands the rest to the rule in Cast that fits the status. Cast bundles
 * the user, the magic and both teams, so its rules share the same filters for scope, immunity and
 * barriers. The rules only read the battle, but many choose at random, so asking twice can give
 * two targets.
 */
using static GlassTide.MagicData;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// Whether a special is worth its SP for the status that it gives, and at whom it should aim. Null is a refusal.
public partial class BattlePVP
{
    /// <summary>A stun is wasted on a team whose mean gauge ratio is no higher, a haste on a gauge of this many points.</summary>
    const float StunWorthyGauge = 0.4f, HasteWorthyGauge = 80;

    /// <summary>With <paramref name="m_attack"/> the normal attack would do as much, and should be used in its place.</summary>
    public readonly record struct CheckStatusSpUseResult(bool m_ok, string m_targetPosId, bool m_attack = false);

    /// <summary>
    /// The empty position id approves the special without naming a target.
    /// </summary>
    static CheckStatusSpUseResult AtAnybody => new(true, "");

    /// <summary>
    /// Without a magic the fighter's own special is judged. With checkType false the status is not
    /// dispatched, and only the rule for buffs and debuffs can approve.
    /// </summary>
    public static CheckStatusSpUseResult? CheckStatusSpUse(
        CharCtrl2 exe, MagicData? magic, bool checkType, FighterList charas, FighterList targets, BattleCtrl2_Main.SpHistory? spHistory)
    {
        magic ??= exe.GetSpecialMagic();
        if (!magic)
            return null;
        // CheckOneDispel makes an exception for a magic that ends at least half of the cancelling
        // barriers: two of three pass, one of three does not.
        if (IsWideAttack(magic) && !RemovesBarriers(magic) && targets.Any(CancelsDamage) && !CheckOneDispel(exe, magic, CheckTeamStat(targets)))
            return null;
        var cast = new Cast(exe, magic, charas, targets);
        // Arms are tried from the top, so a status named early keeps its own rule even if a later
        // condition would match it too. What no arm claims ends in BuffOrDebuff, which refuses
        // anything that is neither.
        return !checkType ? cast.BuffOrDebuff() : magic.m_status switch
        {
            Status.Stun => cast.Stun(),
            Status.Death => At(cast.Healthiest()),
            Status.Dispel => cast.Dispel(),
            _ when magic.m_status.IsBarrier() => cast.Barrier(),
            Status.Revival => At(Array.Find(BattleCtrl2.s_inst!.GetPlayers(exe.m_playerSide), static cc => cc.IsDeadForResult())),
            Status.Reraise => At(cast.OpenToHelp(Reach(exe, charas, targets, magic.m_scope)).Where(static cc => cc.reraiseStatus <= 0).Random()),
            Status.SpecialMagicForbidden => cast.Seal(),
            Status.Poison => cast.Poison(),
            Status.Regene => cast.Regene(),
            Status.Trance => cast.Trance(spHistory),
            Status.Stop or Status.Sleep => cast.Halt(),
            Status.DrainAtk => AtAnybody,
            Status.NowHpSet => cast.CutHp(),
            Status.AntiStatus or Status.AntiDebuff => CheckAntiStatus(exe, charas, targets, magic, magic.m_status) is { } posId ? new(true, posId) : null,
            _ when magic.m_status.Kind().Slot == StatusSlot.Mood => cast.Mental(),
            Status.StunUp => cast.Haste(),
            _ when magic.m_status.Kind().Dispels != Status.None => cast.DispelOne(),
            _ => cast.BuffOrDebuff(),
        };
    }

    /// <summary>
    /// Turns a search without result into a refusal, so the rules can pass on what Random, First or
    /// MaxBy found without testing it.
    /// </summary>
    static CheckStatusSpUseResult? At(CharCtrl2? target) => target ? new CheckStatusSpUseResult(true, target.posId) : null;

    /// <summary>A special that is being considered, with a rule for each status.</summary>
    readonly record struct Cast(CharCtrl2 Exe, MagicData Magic, FighterList Own, FighterList Targets)
    {
        /// <summary>An immunity stops all of it; an attack would still do its damage.</summary>
        bool IsStatusOnly => Magic.m_type == typeID.statusOnly;

        bool IsAttack => Magic.m_type == typeID.attack;

        /// <summary>
        /// Removes the user where the scope leaves it out, before the conditions of the master
        /// record are tested.
        /// </summary>
        FighterList FriendsInScope => InScope(Magic.m_scope.LeavesOutUser() ? Own.Without(Exe) : Own, Exe, Magic);

        /// <summary>
        /// Only a pure status special is wasted on those who refuse all statuses; others keep their
        /// remaining effect.
        /// </summary>
        public FighterList OpenToHelp(FighterList units) => IsStatusOnly ? units.Except(RefusesAllStatuses) : units;

        /// <summary>
        /// Compares HP in points, not as a ratio: 3000 of 6000 beats 2000 of 2000.
        /// </summary>
        public CharCtrl2? Healthiest() => OpenToHarm(GetTargetScope(Exe, Own, Targets, Magic)).MaxBy(Hp);

        public CheckStatusSpUseResult? Stun()
        {
            // Gauges of 0.1 and 0.6 average 0.35 and are refused, however close the second fighter
            // is to acting.
            if (CheckTeamAT(Targets) is not { m_teamRatio: > StunWorthyGauge, m_highest: var fullest })
                return null;
            if ((IsWideAttack(Magic) && Targets.Any(CancelsDamage)) || (Magic.m_scope == scopeID.enemy && CancelsDamage(fullest)))
                return null;
            // When everybody turns harm away, the fullest gauge remains the target rather than the
            // special being refused.
            return At(IsStatusOnly && TurnsHarmAway(fullest) ? Targets.Except(TurnsHarmAway).Random() ?? fullest : fullest);
        }

        public CheckStatusSpUseResult? Dispel()
        {
            var carriers = CheckTeamStat(Targets).m_statusAppends;
            // A barrier outranks buffs, regeneration and immunities, which are looked at only when
            // no target has one.
            return At(carriers.Where(HasBarrier).Random() ?? carriers.Where(static cc => IsStrengthened(cc) || IsProtected(cc)).Random());
        }

        public CheckStatusSpUseResult? Barrier()
        {
            // The range test relies on the order of the scopeID members from friend to myself.
            if (Magic.m_scope is < scopeID.friend or > scopeID.myself)
                return AtAnybody;
            var bare = OpenToHelp(Magic.m_scope == scopeID.myself ? new FighterList(Exe) : FriendsInScope).Except(HasBarrier);
            // A single-target scope must name its friend; a wide one, or one on the user, only
            // needs somebody without a barrier.
            if (Magic.m_scope is scopeID.friend or scopeID.friendOther)
                return At(bare.Random());
            return bare.IsEmpty ? null : AtAnybody;
        }

        /// <summary>Seals the most dangerous special first.</summary>
        public CheckStatusSpUseResult? Seal()
        {
            var open = Unbarred(OpenToHarm(Targets)).Except(static cc => cc.specialMagicForbidden);
            // If no opponent has a status special, wide attack specials are the ones to seal. If
            // some have but none of them is open, the rule refuses.
            if (CheckTeamStat(Targets).m_statusHaves.IsEmpty)
                return At(open.Where(HasWideSpecial).Random() ?? open.Random());
            var casters = CheckTeamStat(open).m_statusHaves;
            // The second search collects all who share the highest rank, so that a tie is settled
            // at random.
            return casters.MaxBy(Danger) is { } worst ? At(casters.Where(Danger(worst), static (cc, danger) => Danger(cc) == danger).Random()) : null;
        }

        /// <summary>
        /// Poison goes first to a regenerating target. Otherwise it is refused only when every
        /// target is already poisoned.
        /// </summary>
        public CheckStatusSpUseResult? Poison() =>
            At(Unbarred(OpenToHarm(Targets)).Where(Regenerates).Random()) ?? (!Targets.IsEmpty && Targets.Except(IsPoisoned).IsEmpty ? null : AtAnybody);

        /// <summary>Regeneration also ends poison.</summary>
        public CheckStatusSpUseResult? Regene()
        {
            var friends = OpenToHelp(InScope(Own, Exe, Magic));
            var hp = CheckTeamHP(friends);
            // Poison on one friend is reason enough, whatever the team's HP. The aim is still the
            // most hurt friend, and the poisoned one only when nobody is hurt.
            if (friends.Where(IsPoisoned).First() is { } poisoned)
                return At(hp?.m_lowest ?? poisoned);
            return !friends.Any(Regenerates) && hp?.m_teamRatio < HurtTeam ? At(hp?.m_lowest) : null;
        }

        /// <summary>
        /// Needs a recorded special that is not marked m_noTrance, and tests the parameters kept
        /// with it against this magic's own conditions.
        /// </summary>
        public CheckStatusSpUseResult? Trance(BattleCtrl2_Main.SpHistory? history) =>
            history is { m_magicId.Length: > 0, m_noTrance: false } && Exe.GetMagicInfo(Magic.m_id)?.m_magic_status is { } conditions
            && CharCtrl2.CheckStatusScope(history.m_checkParam, conditions.m_status, conditions.m_statusScope, Exe.m_playerSide, false, true)
                ? AtAnybody
                : null;

        /// <summary>Stops or puts to sleep a strengthened target, or else the fastest.</summary>
        public CheckStatusSpUseResult? Halt()
        {
            // Targets that are already helpless are left out, as another stop would gain nothing.
            var awake = OpenToHarm(Targets).Except(static cc => cc.IsHelpless());
            if (awake.Where(IsStrengthened).Random() is { } strengthened)
                return At(strengthened);
            // The random fighter is put at the head of the list, which can matter only between
            // equal speeds.
            return awake.Random() is { } anybody
                ? At(new FighterList(anybody).Concat(awake).MaxBy(static cc => BattleCtrlParam2.CalcActiveTimeSpeed(cc)))
                : null;
        }

        public CheckStatusSpUseResult? CutHp()
        {
            if (Targets.IsEmpty || Healthiest() is not { } target)
                return null;
            long percent = BattleCtrlParam2.CalcStatusPercent(Magic, Exe, target);
            long cut = Math.Abs(percent * target.hp / 100);
            // With 50 percent and 3000 HP the cut is 1500, so a normal attack of 1500 or more
            // replaces the special. The test for at least 1 percent keeps a cut of zero from
            // making any attack look as good.
            bool isAttackAsGood = percent >= 1 && Exe.GetNormalMagic() is { } normal && Exe.CalcDamage(target, normal, false, -1) >= cut;
            return new CheckStatusSpUseResult(true, target.posId, isAttackAsGood);
        }

        /// <summary>First somebody with the opposite state or a weaker one of the same kind; else somebody without any.</summary>
        public CheckStatusSpUseResult? Mental()
        {
            bool raises = Magic.m_status.Raises();
            // A raising status must aim at friends and a lowering one at enemies; any other
            // pairing is refused.
            if (raises ? !Magic.m_scope.AimsAtFriends() : !Magic.m_scope.AimsAtEnemies())
                return null;
            var calm = new FighterList();
            foreach (var cc in raises ? FriendsInScope : InScope(Targets, Exe, Magic))
            {
                // The first fighter in list order with a replaceable state wins at once, even over
                // calm ones met earlier. mentalPercent is a ratio, hence the division: 0.2 gives
                // way to 30 percent, 0.3 does not.
                if (cc.mentalStatus == Status.None)
                    calm.Add(cc);
                else if (cc.mentalStatus.Raises() != raises || cc.mentalPercent < MentalPercent(cc) / 100f)
                    return At(cc);
            }
            // With nobody left to affect, a lowering attack is still approved.
            return At(calm.Random()) ?? (!raises && IsAttack ? AtAnybody : null);
        }

        /// <summary>
        /// Picks the emptiest gauge below the limit and refuses when all friends have reached it.
        /// </summary>
        public CheckStatusSpUseResult? Haste() =>
            Magic.m_scope.AimsAtFriends() ? At(Own.Where(static cc => cc.m_activeTime < HasteWorthyGauge).MinBy(static cc => cc.m_activeTime)) : null;

        /// <summary>Frees a friend of a harmful status, or takes a helpful one from an enemy.</summary>
        public CheckStatusSpUseResult? DispelOne()
        {
            // The kind of status removed decides the side, and the scope must point to that same
            // side.
            bool frees = Magic.m_status.Kind().Dispels.IsHarmful();
            if (frees ? !Magic.m_scope.AimsAtFriends() : !Magic.m_scope.AimsAtEnemies())
                return null;
            return At(InScope(frees ? Own : Targets, Exe, Magic).Where(Magic.m_status, HoldsTargetOf).Random());
        }

        /// <summary>A fighter has one such status at a time: best is one whose opposite status it replaces, then one that has none.</summary>
        public CheckStatusSpUseResult? BuffOrDebuff()
        {
            bool harms = Magic.m_scope.IsPlainEnemy() && IsDebuff(Magic.m_status);
            bool helps = Magic.m_scope is >= scopeID.friend and <= scopeID.friendOtherAll && IsBuff(Magic.m_status);
            if (!harms && !helps)
                return null;
            var candidates = InScope(harms ? Targets : Own, Exe, Magic);
            var stat = CheckTeamStat(candidates);
            // With no status among the candidates there is nothing to replace or avoid, so no
            // target is singled out.
            if (stat.m_statusAppends.IsEmpty)
                return candidates.IsEmpty ? null : AtAnybody;
            var opposed = harms
                ? Unbarred(IsStatusOnly ? candidates.Except(TurnsHarmAway) : candidates).Where(static cc => IsBuff(cc.status))
                : OpenToHelp(candidates).Where(static cc => IsDebuff(cc.status));
            // If all candidates carry a status and none has an opposite one, nobody is left and
            // the special is refused.
            return At(opposed.First() ?? (Magic.m_scope.LeavesOutUser() ? stat.m_statusNeutral.Without(Exe) : stat.m_statusNeutral).Random());
        }

        static bool TurnsHarmAway(CharCtrl2 cc) => IsProtected(cc) || cc.antiDamageStatus == Status.DownReflect;

        /// <summary>
        /// The numbers serve only as ranks. Callers must pass fighters that have a special, which
        /// m_statusHaves ensures.
        /// </summary>
        static double Danger(CharCtrl2 cc) => cc.GetSpecialMagic()!.m_status switch
        {
            Status.SpecialMagicForbidden => 5,
            Status.Dispel => 4,
            var status when status.IsBarrier() => 3,
            Status.Stun => 2,
            Status.AgiDown => 1,
            _ => 0,
        };

        FighterList OpenToHarm(FighterList units) => IsStatusOnly ? units.Except(IsProtected) : units;

        /// <summary>
        /// Barriers that cancel damage disqualify a target only for attacks, not for specials that
        /// give a status alone.
        /// </summary>
        FighterList Unbarred(FighterList units) => IsAttack ? units.Except(CancelsDamage) : units;

        /// <summary>
        /// An attack uses the percentage of the magic as it stands; other types have it calculated
        /// for each target.
        /// </summary>
        int MentalPercent(CharCtrl2 cc) => IsAttack ? Magic.m_percent : BattleCtrlParam2.CalcStatusPercent(Magic, Exe, cc);
    }
}
