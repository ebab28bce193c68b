/*
 * Finds the units that a magic, sub status or passive may hit. The selecting methods go through
 * GetTargetCandidates, which collects the units of the scope, drops those out of reach and then
 * applies stealth and shields; a single scope finally picks one. Element scopes first call
 * SelectTargetOne with a simple scope to find the unit whose element counts, so that recursion
 * ends after one level. Some picks are random, so two equal calls can differ: choose once and keep
 * the result.
 */
using Scope = GlassTide.MagicData.scopeID;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>The unit's side, itself included. The array is the battle's own: never change it.</summary>
    public CharCtrl2[] GetFriends() => Side(m_playerSide);

    public CharCtrl2[] GetEnemies() => Side(!m_playerSide);

    /// <summary>The main targets of a magic. Aiming at a shielded unit gives none.</summary>
    public CharCtrl2[] SelectTarget(MagicData magic, CharCtrl2? target, ActionTargetType targetType, bool isCombo)
    {
        // A chosen enemy is kept while it is within reach, even if stealthy. If a shield covers it
        // the result is empty, with no other unit in its place. Without a usable target the choice
        // is made anew below.
        if (magic.m_scope == Scope.enemy && target && target.IsReachable(targetType))
            return [.. PickupShield([target], isCombo)];
        return _SelectTarget(magic.m_type, magic.m_scope, target, targetType, isCombo);
    }

    public CharCtrl2[] _SelectTarget(MagicData.typeID type, Scope scope, CharCtrl2? target, ActionTargetType targetType, bool isCombo)
    {
        // Single scopes do not use the passed target; SelectTargetOne picks afresh. No candidate
        // gives an empty array, not null.
        if (!IsSingleScope(scope))
            return GetTargetCandidates(type, scope, target, targetType, isCombo);
        return SelectTargetOne(type, scope, targetType, isCombo) is { } one ? [one] : [];
    }

    /// <summary>The targets of a sub status or a passive. A single one is drawn at random, also for a recovery.</summary>
    public CharCtrl2[] SelectTargetSubStatus(MagicData.typeID type, Scope scope, CharCtrl2? target, ActionTargetType targetType, bool isCombo)
    {
        var candidates = GetTargetCandidates(type, scope, target, targetType, isCombo);
        if (!IsSingleScope(scope))
            return candidates;
        return PickRandom(candidates) is { } one ? [one] : [];
    }

    /// <summary>The most hurt friend for a recovery, else a random candidate.</summary>
    public CharCtrl2? SelectTargetOne(MagicData.typeID type, Scope scope, ActionTargetType targetType, bool isCombo)
    {
        var candidates = GetTargetCandidates(type, scope, null, targetType, isCombo);
        bool heals = type == MagicData.typeID.recover && scope is Scope.friend or Scope.friendOther && targetType != ActionTargetType.DeadOnly;
        // Friends with full HP are left out, and on a tie the first in order wins. If nobody is
        // hurt this is null, and the random pick below takes over.
        var mostHurt = heals ? candidates.Where(unit => unit.GetHPf() < 1).MinBy(unit => unit.GetHPf()) : null;
        return mostHurt ?? PickRandom(candidates);
    }

    public CharCtrl2[] GetTargetCandidates(MagicData.typeID type, Scope scope, CharCtrl2? target, ActionTargetType targetType, bool isCombo)
    {
        // Neither reach nor stealth is checked for the unit itself, but a shield over it empties
        // the result.
        if (scope == Scope.myself)
            return [.. PickupShield([this], isCombo)];
        // Empty places in the side are dropped here. ToList makes a copy, which is needed because
        // the guest is moved below and the battle's own array must not change.
        var kept = UnitsOfScope(type, scope, target, targetType, isCombo).Where(unit => unit && unit.IsReachable(targetType)).ToList();
        // The first guest found goes to the end: A, guest, B becomes A, B, guest. The others keep
        // their order.
        if (kept.Find(unit => unit.m_guest != GuestType.None) is { } guest)
        {
            kept.Remove(guest);
            kept.Add(guest);
        }
        // Stealth is judged while shielded units are still in the list, so a shielded unit also
        // counts as somebody else to hit.
        return [.. PickupShield(PickupStealth(kept, scope), isCombo)];
    }

    /// <summary>A new list without the stealthy units, as long as a single attack has somebody else to hit.</summary>
    public static List<CharCtrl2> PickupStealth(IReadOnlyList<CharCtrl2> targets, Scope scope)
    {
        // Scopes that hit a whole side or an element reach stealthy units too, and so does an
        // attack with a single candidate.
        bool hides = scope == Scope.enemy && targets.Count >= 2 && AnyExposed(targets);
        return [.. targets.Where(unit => !hides || unit.passiveType != PassiveType.Stealth)];
    }

    /// <summary>A new list without the shielded units. During a chain a shield holds until its death has begun.</summary>
    public static List<CharCtrl2> PickupShield(IReadOnlyList<CharCtrl2> targets, bool isCombo) =>
        [.. targets.Where(unit => unit.CountShields(isCombo) == 0)];

    /// <summary>
    /// Looks at the whole side, whereas PickupStealth judges only the list it is given.
    /// </summary>
    public static bool IsStealth(CharCtrl2 cc) => !cc.IsDead() && cc.passiveType == PassiveType.Stealth && AnyExposed(cc.GetFriends());

    /// <summary>How many standing units shield this one.</summary>
    public int GetShieldSize() => CountShields(isCombo: false);

    /// <summary>
    /// A null or empty array, or one with only dead units, gives false. Escaped units are not
    /// sorted out here.
    /// </summary>
    public bool IsTargetAlive(CharCtrl2[]? targets) => targets != null && Array.Exists(targets, unit => unit && !unit.IsDead());

    /// <summary>Drops the stored results of a cancelled action member.</summary>
    public void RemoveTarget(BattleCtrl2_Main.ActionData.One one)
    {
        // Results are removed by action number, so those that other actions left on the same unit
        // stay.
        foreach (var target in one.m_mainTargets ?? [])
            target.RemoveRecvActionResult(one.m_actionNo);
        foreach (var target in one.m_subTargets ?? [])
            target.RemoveRecvSubStatusResult(one.m_actionNo);
        // Cleared only after both loops, which need the lists to find the units that hold results.
        one.m_mainTargets = null;
        one.m_subTargets = null;
    }

    IEnumerable<CharCtrl2> UnitsOfScope(MagicData.typeID type, Scope scope, CharCtrl2? target, ActionTargetType targetType, bool isCombo)
    {
        switch (scope)
        {
            case Scope.enemy or Scope.enemyAll:
                return GetEnemies();
            case Scope.friend or Scope.friendAll:
                return GetFriends();
            case Scope.friendOther or Scope.friendOtherAll:
                return GetFriends().Where(unit => unit != this);
            case Scope.all:
                return GetEnemies().Concat(GetFriends());
            case Scope.enemyElement:
                // The passed target sets the element if there is one. In this method no other
                // scope reads it.
                return SameElement(GetEnemies(), target ? target : SelectTargetOne(type, Scope.enemy, targetType, isCombo));
            case Scope.friendElement:
                return SameElement(GetFriends(), SelectTargetOne(type, Scope.friend, targetType, isCombo));
            case Scope.element:
                // Half of the numbers from 0 to 99 are odd, so both sides are equally likely to
                // supply the element. Units of both sides with that element are then hit.
                var side = Chance.Range(0, 100) % 2 == 1 ? Scope.enemy : Scope.friend;
                return SameElement(GetEnemies().Concat(GetFriends()), SelectTargetOne(type, side, targetType, isCombo));
            default:
                return [];
        }
    }

    /// <summary>
    /// A unit that has left or is about to leave is out of reach for every type. The last case
    /// takes the living and also the dead whose fall has not begun.
    /// </summary>
    bool IsReachable(ActionTargetType targetType) => !IsEscape() && targetType switch
    {
        ActionTargetType.AliveOnly => !IsDead(),
        ActionTargetType.DeadOnly => IsDead(),
        _ => !IsPerfectDead(),
    };

    int CountShields(bool isCombo)
    {
        // Without parameters or a list of shield ids nothing can shield the unit.
        if (m_param?.m_shield_id is not { } ids)
            return 0;
        int count = 0;
        // Each match of an id and a friend counts: one id carried by two friends within reach
        // gives 2. In a chain a killed shield still counts until it falls, since its HP are gone
        // before the hit is seen.
        foreach (string id in ids)
            foreach (var friend in GetFriends())
                if (friend && friend.m_param?.enemyId == id && friend.IsReachable(isCombo ? ActionTargetType.DeadOk : ActionTargetType.AliveOnly))
                    count++;
        return count;
    }

    /// <summary>Whether a living unit without stealth is among them.</summary>
    static bool AnyExposed(IReadOnlyList<CharCtrl2> units)
    {
        for (int i = 0; i < units.Count; i++)
            if (units[i] && !units[i].IsDead() && units[i].passiveType != PassiveType.Stealth)
                return true;
        return false;
    }

    /// <summary>
    /// A missing side becomes an empty array, so callers can loop without a null check.
    /// </summary>
    static CharCtrl2[] Side(bool playerSide) => Fight.GetPlayers(playerSide) ?? [];

    static bool IsSingleScope(Scope scope) => scope is Scope.enemy or Scope.friend or Scope.friendOther or Scope.myself;

    /// <summary>
    /// The upper bound has to be exclusive for the index to stay inside the array; an empty array
    /// gives null without a draw.
    /// </summary>
    static CharCtrl2? PickRandom(CharCtrl2[] units) => units.Length > 0 ? units[Chance.Range(0, units.Length)] : null;

    /// <summary>
    /// The unit that sets the element is itself included if it is among the units. Without one the
    /// result is empty.
    /// </summary>
    static IEnumerable<CharCtrl2> SameElement(IEnumerable<CharCtrl2> units, CharCtrl2? like) =>
        like ? units.Where(unit => unit && unit.m_element == like.m_element) : [];
}
