/*
 * Turns the words by which the tables class a magic's type, rank and scope into enum values, with
 * one word table per enum. MagicInfo reads its rows through GetType, GetRank and GetScope, the
 * scope once each for the main and the sub status.
 */
namespace GlassTide;

// The vocabulary that classifies magics everywhere.
public partial class MagicData
{
    public enum typeID { attack, recover, statusOnly }

    public enum rankID { E, D, C, B, A, S }

    public enum scopeID
    {
        enemy, enemyAll, friend, friendAll, friendOther, friendOtherAll, myself, all, enemyElement, friendElement, element,
    }

    const string GiantEnemy = "敵巨大";

    /// <summary>
    /// Both skill_only and state_only become statusOnly, so the value no longer tells which word
    /// the row had.
    /// </summary>
    static readonly Words<typeID> Types = new(typeID.attack,
        ("attack", typeID.attack), ("recover", typeID.recover), ("skill_only", typeID.statusOnly), ("state_only", typeID.statusOnly));

    static readonly Words<rankID> Ranks = new(rankID.E,
        ("E", rankID.E), ("D", rankID.D), ("C", rankID.C), ("B", rankID.B), ("A", rankID.A), ("S", rankID.S));

    static readonly Words<scopeID> Scopes = new(scopeID.enemy,
        ("enemy", scopeID.enemy), ("enemy_all", scopeID.enemyAll), (GiantEnemy, scopeID.enemyAll),
        ("friend", scopeID.friend), ("friend_all", scopeID.friendAll),
        ("friend_other", scopeID.friendOther), ("friend_other_all", scopeID.friendOtherAll),
        ("myself", scopeID.myself), ("all", scopeID.all),
        ("enemy_element", scopeID.enemyElement), ("friend_element", scopeID.friendElement), ("element", scopeID.element));

    public static typeID GetType(string? word) => Types.Value(word);

    public static rankID GetRank(string? word) => Ranks.Value(word);

    public static scopeID GetScope(string? word) => Scopes.Value(word);

    /// <summary>
    /// Needs the raw word, such as m_scopeStr, because GetScope turns this word and enemy_all alike
    /// into enemyAll.
    /// </summary>
    public static bool IsLargeEffect(string? word) => word == GiantEnemy;
}
