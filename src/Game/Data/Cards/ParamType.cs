/*
 * Translates the type words of effect columns into Type values and back, and links an effect to
 * the status it gives. Given pairs a status kind with the Type member of the same name; Known
 * takes those pairs under the status's word and adds further words by hand. EffectParam.ReadAll
 * fills m_type through GetParamType, and StatusGivenBy can lead from there to the status.
 */
namespace GlassTide;

/// <summary>What the effects of skills and traits and the states of a fighter act on.</summary>
public static class ParamType
{
    /// <summary>
    /// A member whose name equals that of a status kind joins Given by the name alone, so renaming
    /// one side cuts the link without a compile error. Stop and Poison, for example, have no word
    /// in the list below and can get one only that way.
    /// </summary>
    public enum Type
    {
        Unknown, Offense, Defense, Agi, SpGauge, ATBGauge, Damage, Recover, Revival, Decoy, Timer, SpecialMagicForbidden, Reflect,
        Dispel, Regene, Poison, ElementUp, ElementDown, AbsorbHp, AbsorbSp, Reraise, SpRegene, Stop, Sleep, Awake, MaxHP,
        StateDownStun, StateDownStunUp, StateDownAtkDown, StateDownDefDown, StateDownSpdDown,
        StateDownAtkUp, StateDownDefUp, StateDownSpdUp,
        BarrierStun, BarrierStunUp, BarrierAtkDown, BarrierDefDown, BarrierSpdDown, BarrierAtkUp, BarrierDefUp, BarrierSpdUp,
        DefDown, LevelUp, ExpUp, DownReflect, Counter, AntiStatus, AntiDebuff, CadSkill, PointUp, UntiSkill,
        MentalUpNormal, MentalUpOffense, MentalUpDefense, MentalUpAgi, MentalDownNormal, MentalDownOffense, MentalDownDefense, MentalDownAgi,
    }

    /// <summary>An effect that gives a status has its name, and goes by its word.</summary>
    static readonly Dictionary<Type, CharaInfo.Status> Given = StatusKinds.All
        .Where(kind => Enum.IsDefined(typeof(Type), $"{kind.Status}")).ToDictionary(kind => Enum.Parse<Type>($"{kind.Status}"), kind => kind.Status);

    /// <summary>
    /// Has to stay below Given: static fields are initialised in the order of the text, and higher
    /// up Given would still be null.
    /// </summary>
    static readonly Words<Type> Known = new(Type.Unknown,
    [
        .. Given.Select(pair => (pair.Value.Kind().Word, pair.Key)),
        ("offense", Type.Offense), ("defense", Type.Defense), ("agi", Type.Agi), ("sp_gauge", Type.SpGauge), ("atb_gauge", Type.ATBGauge),
        ("damage", Type.Damage), ("recover", Type.Recover), ("decoy", Type.Decoy), ("timer", Type.Timer),
        ("element_up", Type.ElementUp), ("elementup", Type.ElementUp), ("element_down", Type.ElementDown), ("elementdown", Type.ElementDown),
        ("drain_hp", Type.AbsorbHp), ("drain_sp", Type.AbsorbSp), ("sp_regene", Type.SpRegene), ("maxhp", Type.MaxHP),
        ("statedown_stun", Type.StateDownStun), ("statedown_stunup", Type.StateDownStunUp),
        ("statedown_atkdown", Type.StateDownAtkDown), ("statedown_defdown", Type.StateDownDefDown),
        ("statedown_spddown", Type.StateDownSpdDown), ("statedown_atkup", Type.StateDownAtkUp), ("statedown_defup", Type.StateDownDefUp),
        ("statedown_spdup", Type.StateDownSpdUp), ("barrier_stun", Type.BarrierStun), ("barrier_stunup", Type.BarrierStunUp),
        ("barrier_atkdown", Type.BarrierAtkDown), ("barrier_defdown", Type.BarrierDefDown), ("barrier_spddown", Type.BarrierSpdDown),
        ("barrier_atkup", Type.BarrierAtkUp), ("barrier_defup", Type.BarrierDefUp), ("barrier_spdup", Type.BarrierSpdUp),
        ("defdown", Type.DefDown), ("lvup", Type.LevelUp), ("expup", Type.ExpUp), ("cadskill", Type.CadSkill), ("pointup", Type.PointUp),
        ("untiskill", Type.UntiSkill),
    ]);

    public static Type GetParamType(string? str) => Known.Value(str);

    /// <summary>
    /// The spellings element_up and elementup share one value, as do element_down and elementdown,
    /// so a word that went through GetParamType may come back in its other spelling.
    /// </summary>
    public static string GetParamTypeStr(Type type) => Known.Word(type);

    /// <summary>None for an effect of another kind.</summary>
    internal static CharaInfo.Status StatusGivenBy(Type type) => Given.GetValueOrDefault(type);
}
