using static GlassTide.MagicData;

namespace GlassTide;

/// <summary>The families of a magic's scopes.</summary>
static class MagicScopes
{
    public static bool AimsAtEnemies(this scopeID scope) => scope is scopeID.enemy or scopeID.enemyAll or scopeID.enemyElement;

    public static bool AimsAtFriends(this scopeID scope) => scope is (>= scopeID.friend and <= scopeID.myself) or scopeID.friendElement;

    /// <summary>One opponent or all of them, whatever their elements.</summary>
    public static bool IsPlainEnemy(this scopeID scope) => scope is scopeID.enemy or scopeID.enemyAll;

    public static bool LeavesOutUser(this scopeID scope) => scope is scopeID.friendOther or scopeID.friendOtherAll;
}
