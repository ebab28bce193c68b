/*
 * Turns a scope text from the tables into a list of typed entries, one for each word. MakeList
 * cuts the text with WordList, GetScopeType looks each word up in Known, and the entry keeps both
 * the value found and the word. The word has to stay, because CharaId alone does not tell which
 * character is meant. Picking the fighters that an entry reaches is left to whoever asks for the
 * list.
 */
namespace GlassTide;

/// <summary>Whom an effect of a skill or trait reaches: one word of a scope text.</summary>
public class ScopeType
{
    /// <summary>
    /// Left unset, this is Myself, the first value and so 0, not a mark for "unknown". MakeList
    /// sets it together with m_typeStr, and the two must stay a pair.
    /// </summary>
    public Type m_type;

    /// <summary>The word itself. For <see cref="Type.CharaId"/> it is the character that is meant.</summary>
    public string m_typeStr = "";

    /// <summary>
    /// Each value but CharaId has exactly one word in Known. A value added here without a pair
    /// there cannot come out of a text, since its word would be read as CharaId. FriendOther and
    /// FriendOtherAll have no counterpart among the enemies.
    /// </summary>
    public enum Type
    {
        Myself, All,
        Friend, FriendAll, FriendMale, FriendFemale, FriendNone, FriendMagic, FriendMilitary, FriendSpirit, FriendLight, FriendDarkness,
        FriendOther, FriendOtherAll, FriendTypeHuman, FriendTypeUAV, FriendTypeVTank, FriendTypeSpirit, FriendTypeNoMove,
        FriendTypeMonolith, FriendTypeCaptain, FriendTypeHalt,
        Enemy, EnemyAll, EnemyMale, EnemyFemale, EnemyNone, EnemyMagic, EnemyMilitary, EnemySpirit, EnemyLight, EnemyDarkness,
        EnemyTypeHuman, EnemyTypeUAV, EnemyTypeVTank, EnemyTypeSpirit, EnemyTypeNoMove, EnemyTypeMonolith, EnemyTypeCaptain, EnemyTypeHalt,
        CharaId,
        FriendOverLevel, FriendLessLevel, FriendOverCardLevel, FriendLessCardLevel,
        FriendOverCardSpdLevel, FriendLessCardSpdLevel, FriendOverCardSkillLevel, FriendLessCardSkillLevel,
        EnemyOverLevel, EnemyLessLevel, EnemyOverCardLevel, EnemyLessCardLevel,
        EnemyOverCardSpdLevel, EnemyLessCardSpdLevel, EnemyOverCardSkillLevel, EnemyLessCardSkillLevel,
    }

    /// <summary>
    /// CharaId stands first as the answer for a word that is not listed. The words cannot be built
    /// from the names of the values: friend_chara_normal is FriendTypeHuman, and enemy_chara_tank
    /// is EnemyTypeVTank. Mind that friend_spirit and friend_chara_spirit are two scopes,
    /// FriendSpirit and FriendTypeSpirit.
    /// </summary>
    static readonly Words<Type> Known = new(Type.CharaId,
        ("myself", Type.Myself), ("all", Type.All), ("friend_other", Type.FriendOther), ("friend_other_all", Type.FriendOtherAll),
        ("friend", Type.Friend), ("enemy", Type.Enemy),
        ("friend_all", Type.FriendAll), ("enemy_all", Type.EnemyAll),
        ("friend_male", Type.FriendMale), ("enemy_male", Type.EnemyMale),
        ("friend_female", Type.FriendFemale), ("enemy_female", Type.EnemyFemale),
        ("friend_none", Type.FriendNone), ("enemy_none", Type.EnemyNone),
        ("friend_magic", Type.FriendMagic), ("enemy_magic", Type.EnemyMagic),
        ("friend_military", Type.FriendMilitary), ("enemy_military", Type.EnemyMilitary),
        ("friend_spirit", Type.FriendSpirit), ("enemy_spirit", Type.EnemySpirit),
        ("friend_light", Type.FriendLight), ("enemy_light", Type.EnemyLight),
        ("friend_darkness", Type.FriendDarkness), ("enemy_darkness", Type.EnemyDarkness),
        ("friend_chara_normal", Type.FriendTypeHuman), ("enemy_chara_normal", Type.EnemyTypeHuman),
        ("friend_chara_uav", Type.FriendTypeUAV), ("enemy_chara_uav", Type.EnemyTypeUAV),
        ("friend_chara_tank", Type.FriendTypeVTank), ("enemy_chara_tank", Type.EnemyTypeVTank),
        ("friend_chara_spirit", Type.FriendTypeSpirit), ("enemy_chara_spirit", Type.EnemyTypeSpirit),
        ("friend_chara_no_move", Type.FriendTypeNoMove), ("enemy_chara_no_move", Type.EnemyTypeNoMove),
        ("friend_chara_monolith", Type.FriendTypeMonolith), ("enemy_chara_monolith", Type.EnemyTypeMonolith),
        ("friend_chara_captain", Type.FriendTypeCaptain), ("enemy_chara_captain", Type.EnemyTypeCaptain),
        ("friend_halt", Type.FriendTypeHalt), ("enemy_halt", Type.EnemyTypeHalt),
        ("friend_over_lv", Type.FriendOverLevel), ("enemy_over_lv", Type.EnemyOverLevel),
        ("friend_less_lv", Type.FriendLessLevel), ("enemy_less_lv", Type.EnemyLessLevel),
        ("friend_over_cardlv", Type.FriendOverCardLevel), ("enemy_over_cardlv", Type.EnemyOverCardLevel),
        ("friend_less_cardlv", Type.FriendLessCardLevel), ("enemy_less_cardlv", Type.EnemyLessCardLevel),
        ("friend_over_cardspdlv", Type.FriendOverCardSpdLevel), ("enemy_over_cardspdlv", Type.EnemyOverCardSpdLevel),
        ("friend_less_cardspdlv", Type.FriendLessCardSpdLevel), ("enemy_less_cardspdlv", Type.EnemyLessCardSpdLevel),
        ("friend_over_cardskilllv", Type.FriendOverCardSkillLevel), ("enemy_over_cardskilllv", Type.EnemyOverCardSkillLevel),
        ("friend_less_cardskilllv", Type.FriendLessCardSkillLevel), ("enemy_less_cardskilllv", Type.EnemyLessCardSkillLevel));

    /// <summary>Any word that is no scope names a character.</summary>
    public static Type GetScopeType(string? word) => Known.Value(word);

    /// <summary>
    /// Entries keep the order in which WordList.Split gives the words. The words myself and
    /// enemy_over_lv become Myself and EnemyOverLevel; abc, which Known lacks, becomes CharaId with
    /// abc in m_typeStr.
    /// </summary>
    public static List<ScopeType> MakeList(string? scopeStr) =>
        [.. WordList.Split(scopeStr).Select(word => new ScopeType { m_type = GetScopeType(word), m_typeStr = word })];
}
