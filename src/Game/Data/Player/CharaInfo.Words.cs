/*
 * Translates the words that the tables use for sex, kind, status effect, scope and grade into enum
 * values or numbers, and some of them back. Each vocabulary is a static Words list, made of a
 * value for words outside the list and the pairs it knows, and the small Get methods only ask
 * these lists. A new word therefore needs its enum value and its pair, while the words of status
 * effects come from StatusKinds.
 */
namespace GlassTide;

public partial class CharaInfo
{
    /// <summary>
    /// Count has to stay last here and in the enums below, where its number equals the number of
    /// values before it.
    /// </summary>
    public enum Sex { None, Male, Female, Count }

    public enum Type { Human, VTank, UAV, Spirit, NoMove, Monolith, Etc, Count }

    /// <summary>Every status effect: magics, traits, passives, fighters and card texts speak of these.</summary>
    public enum Status
    {
        None, AgiUp, AgiDown, Stun, DefenseUp, DefenseDown, OffenseUp, OffenseDown, Death, Dispel, Reflect, Revival, Reraise,
        SpecialMagicForbidden, HpSet, Poison, Regene, AbsorbHp, AbsorbSp, Trance, Stop, DrainAtk, Sleep, Awake, DownReflect, Counter,
        NowHpSet, AntiStatus, AntiDebuff, MentalUpNormal, MentalUpOffense, MentalUpDefense, MentalUpAgi, MentalDownNormal,
        MentalDownOffense, MentalDownDefense, MentalDownAgi, StunUp, DispelReflect, DispelAbsorbHp, DispelAbsorbSp, DispelDReflect,
        DispelCounter, DispelForbidden, DispelReraise, DispelRegene, DispelPoison, Count,
    }

    /// <summary>One word that limits a status effect or a combo bonus to some characters.</summary>
    public class StatusScope
    {
        /// <summary>The word itself. For <see cref="Type.CharaId"/> it is the character's id.</summary>
        public string m_typeStr = "";

        /// <summary>
        /// Inside this class Type means the nested enum below, not the character kinds of
        /// CharaInfo.
        /// </summary>
        public Type m_type;

        public enum Type
        {
            CharaId, Sex_Male, Sex_Female, Sex_None, Element_None, Element_Magic, Element_Military, Element_Spirit, Element_Light,
            Element_Darkness, Chara_Human, Chara_UAV, Chara_VTank, Chara_Spirit, Chara_NoMove, Chara_Monolith, Chara_Captain, Halt,
        }
    }

    static readonly Words<Sex> Sexes = new(Sex.None, ("male", Sex.Male), ("female", Sex.Female));

    /// <summary>
    /// Etc is both the value for unlisted words and a listed word itself, so GetTypeStr has a word
    /// for it as well.
    /// </summary>
    static readonly Words<Type> Types = new(Type.Etc,
        ("normal", Type.Human), ("tank", Type.VTank), ("uav", Type.UAV), ("spirit", Type.Spirit), ("no_move", Type.NoMove),
        ("monolith", Type.Monolith), ("etc", Type.Etc));

    /// <summary>
    /// Copied from StatusKinds.All once, when the static fields are set up.
    /// </summary>
    static readonly Words<Status> Statuses = new(Status.None, [.. StatusKinds.All.Select(kind => (kind.Word, kind.Status))]);

    /// <summary>
    /// CharaId has no word of its own: a word that is not listed here counts as a character's id. A
    /// misspelt scope word thus becomes an id that matches nobody by that name.
    /// </summary>
    static readonly Words<StatusScope.Type> StatusScopes = new(StatusScope.Type.CharaId,
        ("sex_male", StatusScope.Type.Sex_Male), ("sex_female", StatusScope.Type.Sex_Female), ("sex_none", StatusScope.Type.Sex_None),
        ("element_none", StatusScope.Type.Element_None), ("element_magic", StatusScope.Type.Element_Magic),
        ("element_military", StatusScope.Type.Element_Military), ("element_spirit", StatusScope.Type.Element_Spirit),
        ("element_light", StatusScope.Type.Element_Light), ("element_darkness", StatusScope.Type.Element_Darkness),
        ("chara_normal", StatusScope.Type.Chara_Human), ("chara_uav", StatusScope.Type.Chara_UAV),
        ("chara_tank", StatusScope.Type.Chara_VTank), ("chara_spirit", StatusScope.Type.Chara_Spirit),
        ("chara_no_move", StatusScope.Type.Chara_NoMove), ("chara_monolith", StatusScope.Type.Chara_Monolith),
        ("chara_captain", StatusScope.Type.Chara_Captain), ("halt", StatusScope.Type.Halt));

    /// <summary>
    /// The position is the grade's number, from 0 for E to 5 for S, so the order matters.
    /// </summary>
    static readonly string[] Grades = ["E", "D", "C", "B", "A", "S"];

    public static Sex GetSex(string? word) => Sexes.Value(word);

    public static Type GetType(string? word) => Types.Value(word);

    public static string GetTypeStr(Type type) => Types.Word(type);

    public static Status GetStatusType(string? word) => Statuses.Value(word);

    public static string GetStatusTypeStr(Status status) => Statuses.Word(status);

    public static StatusScope.Type GetStatusScopeType(string? word) => StatusScopes.Value(word);

    /// <summary>The words of a scope text, null when it limits nothing.</summary>
    public static StatusScope[]? ReadStatusScope(string? scopeStr) =>
        WordList.Split(scopeStr) is { Length: > 0 } words
            ? [.. words.Select(word => new StatusScope { m_typeStr = word, m_type = GetStatusScopeType(word) })]
            : null;

    /// <summary>
    /// IndexOf gives -1 for null or an unknown word, which Max lifts to 0, the same as "E". "B"
    /// gives 3, while a lower-case "b" gives 0.
    /// </summary>
    public static int _GetGrade(string? grade) => Math.Max(Array.IndexOf(Grades, grade), 0);

    /// <summary>
    /// Keeps a computed grade within the list: 7 becomes 5 and -1 becomes 0.
    /// </summary>
    public static int TrimGrade(int grade) => Math.Clamp(grade, 0, Grades.Length - 1);
}
