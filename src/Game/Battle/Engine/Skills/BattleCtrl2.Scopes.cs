/*
 * Turns the scope words of a skill or trait parameter into the fighters they select. GetScopeList
 * has _GetScopeTargets answer for one scope at a time and merges the answers without duplicates. A
 * scope is settled by the switch there or, for tests on sex, element, kind or level, by the table
 * ScopeTests. Friends and enemies are seen from the caller, who passes both arrays. The scopes for
 * one random fighter draw anew on each call, so whoever needs the same target twice has to keep
 * the result.
 */
using Element = GlassTide.PersonalityInfo.Element;
using Scope = GlassTide.ScopeType.Type;

namespace GlassTide;

// Whom the scope words of a skill or a trait select.
public partial class BattleCtrl2
{
    /// <summary>The scopes that keep those of one side who pass a test; the number is the scope's comparison value.</summary>
    static readonly (Scope OfFriends, Scope OfEnemies, Func<CharCtrl2, float, bool> Test)[] ScopeTests =
    [
        (Scope.FriendMale, Scope.EnemyMale, (cc, _) => cc.param?.GetSex() == CharaInfo.Sex.Male),
        (Scope.FriendFemale, Scope.EnemyFemale, (cc, _) => cc.param?.GetSex() == CharaInfo.Sex.Female),
        (Scope.FriendNone, Scope.EnemyNone, (cc, _) => cc.element == Element.None),
        (Scope.FriendMagic, Scope.EnemyMagic, (cc, _) => cc.element == Element.Magic),
        (Scope.FriendMilitary, Scope.EnemyMilitary, (cc, _) => cc.element == Element.Military),
        (Scope.FriendSpirit, Scope.EnemySpirit, (cc, _) => cc.element == Element.Spirit),
        (Scope.FriendLight, Scope.EnemyLight, (cc, _) => cc.element == Element.Light),
        (Scope.FriendDarkness, Scope.EnemyDarkness, (cc, _) => cc.element == Element.Darkness),
        (Scope.FriendTypeHuman, Scope.EnemyTypeHuman, (cc, _) => cc.GetCharaType() == CharaInfo.Type.Human),
        (Scope.FriendTypeUAV, Scope.EnemyTypeUAV, (cc, _) => cc.GetCharaType() == CharaInfo.Type.UAV),
        (Scope.FriendTypeVTank, Scope.EnemyTypeVTank, (cc, _) => cc.GetCharaType() == CharaInfo.Type.VTank),
        (Scope.FriendTypeSpirit, Scope.EnemyTypeSpirit, (cc, _) => cc.GetCharaType() == CharaInfo.Type.Spirit),
        (Scope.FriendTypeNoMove, Scope.EnemyTypeNoMove, (cc, _) => cc.GetCharaType() == CharaInfo.Type.NoMove),
        (Scope.FriendTypeMonolith, Scope.EnemyTypeMonolith, (cc, _) => cc.IsMonolith()),
        (Scope.FriendTypeCaptain, Scope.EnemyTypeCaptain, (cc, _) => cc.IsCaptain()),
        (Scope.FriendTypeHalt, Scope.EnemyTypeHalt, (cc, _) => cc.IsHalt()),
        (Scope.FriendOverLevel, Scope.EnemyOverLevel, (cc, value) => cc.GetLevel() >= value),
        (Scope.FriendLessLevel, Scope.EnemyLessLevel, (cc, value) => cc.GetLevel() <= value),
        (Scope.FriendOverCardLevel, Scope.EnemyOverCardLevel, (cc, value) => cc.GetCardLv() >= value),
        (Scope.FriendLessCardLevel, Scope.EnemyLessCardLevel, (cc, value) => cc.GetCardLv() <= value),
        (Scope.FriendOverCardSpdLevel, Scope.EnemyOverCardSpdLevel, (cc, value) => cc.GetSpeedLv("") >= value),
        (Scope.FriendLessCardSpdLevel, Scope.EnemyLessCardSpdLevel, (cc, value) => cc.GetSpeedLv("") <= value),
        (Scope.FriendOverCardSkillLevel, Scope.EnemyOverCardSkillLevel, (cc, value) => cc.GetSkillLv("") >= value),
        (Scope.FriendLessCardSkillLevel, Scope.EnemyLessCardSkillLevel, (cc, value) => cc.GetSkillLv("") <= value),
    ];

    /// <summary>Null when the scope selects nobody. The scopes of a whole side return that side's own array, the dead included.</summary>
    public static CharCtrl2[]? _GetScopeTargets(CharCtrl2? exe, ScopeType scope, float value, CharCtrl2[] friends, CharCtrl2[] enemies, bool ignoreDead)
    {
        // These two leave before the filter on the dead, so ignoreDead has no effect on them. An
        // empty side comes back as an empty array, not as null.
        if (scope.m_type is Scope.FriendAll or Scope.EnemyAll)
            return scope.m_type == Scope.FriendAll ? friends : enemies;
        // The last arm looks the type up in both columns of ScopeTests, and the column that
        // matches decides the side: EnemyOverLevel with the value 30 keeps the enemies of level 30
        // and above. A type in neither column selects nobody. With a null exe, Myself selects
        // nobody, while FriendOtherAll leaves nobody out.
        IEnumerable<CharCtrl2> selected = scope.m_type switch
        {
            Scope.Myself => exe ? [exe] : [],
            Scope.All => friends.Concat(enemies),
            Scope.Friend => RandomOne(friends),
            Scope.Enemy => RandomOne(enemies),
            Scope.FriendOther => RandomOne([.. friends.Where(cc => cc != exe)]),
            Scope.FriendOtherAll => friends.Where(cc => cc != exe),
            // Both sides of a duel may have the same people.
            Scope.CharaId => friends.Concat(Info.isPVP ? [] : enemies).Where(cc => IsCalled(cc, scope.m_typeStr)),
            _ => ScopeTests.Where(row => row.OfFriends == scope.m_type || row.OfEnemies == scope.m_type)
                .SelectMany(row => (row.OfFriends == scope.m_type ? friends : enemies).Where(cc => row.Test(cc, value))),
        };
        // The queries built above run here, in ToArray, and an empty outcome becomes null.
        return selected.Where(cc => !ignoreDead || !cc.IsDead()).ToArray() is { Length: > 0 } targets ? targets : null;
    }

    /// <summary>All whom any of the scopes selects, each once; null without scopes. <paramref name="isDead"/> leaves the dead out.</summary>
    public static List<CharCtrl2>? GetScopeList(CharCtrl2? exe, ScopeType[]? scopes, float value, CharCtrl2[] friends, CharCtrl2[] enemies, bool isDead) =>
        scopes is { Length: > 0 } ? [.. scopes.SelectMany(scope => _GetScopeTargets(exe, scope, value, friends, enemies, isDead) ?? []).Distinct()] : null;

    /// <summary>
    /// Gives an array of one or of none, so callers need no special case for an empty side. The
    /// length is tested first because an empty array has no index to draw.
    /// </summary>
    static CharCtrl2[] RandomOne(CharCtrl2[] units) => units.Length > 0 ? [units[Chance.Range(0, units.Length)]] : [];

    /// <summary>
    /// The word has to equal the id, the alias or the scope key as a whole. Monoliths and fighters
    /// without param are never called this way.
    /// </summary>
    static bool IsCalled(CharCtrl2 cc, string word) =>
        cc.param != null && !cc.IsMonolith() && (cc.param.m_id == word || cc.GetAlias() == word || cc.GetScopeKey() == word);
}
