namespace GlassTide;

/// <summary>What the effects of skills and traits and the states of a fighter act on.</summary>
public static class ParamType
{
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

    static readonly Words<Type> Known = new(Type.Unknown,
        ("offense", Type.Offense), ("defense", Type.Defense), ("agi", Type.Agi), ("sp_gauge", Type.SpGauge), ("atb_gauge", Type.ATBGauge),
        ("damage", Type.Damage), ("recover", Type.Recover), ("revival", Type.Revival), ("decoy", Type.Decoy), ("timer", Type.Timer),
        ("nospecial", Type.SpecialMagicForbidden), ("reflect", Type.Reflect), ("dispel", Type.Dispel), ("regene", Type.Regene),
        ("poison", Type.Poison), ("element_up", Type.ElementUp), ("elementup", Type.ElementUp), ("element_down", Type.ElementDown),
        ("elementdown", Type.ElementDown), ("drainhp", Type.AbsorbHp), ("drain_hp", Type.AbsorbHp), ("drainsp", Type.AbsorbSp),
        ("drain_sp", Type.AbsorbSp), ("reraise", Type.Reraise), ("sp_regene", Type.SpRegene), ("stop", Type.Stop), ("sleep", Type.Sleep),
        ("awake", Type.Awake), ("maxhp", Type.MaxHP), ("statedown_stun", Type.StateDownStun), ("statedown_stunup", Type.StateDownStunUp),
        ("statedown_atkdown", Type.StateDownAtkDown), ("statedown_defdown", Type.StateDownDefDown),
        ("statedown_spddown", Type.StateDownSpdDown), ("statedown_atkup", Type.StateDownAtkUp), ("statedown_defup", Type.StateDownDefUp),
        ("statedown_spdup", Type.StateDownSpdUp), ("barrier_stun", Type.BarrierStun), ("barrier_stunup", Type.BarrierStunUp),
        ("barrier_atkdown", Type.BarrierAtkDown), ("barrier_defdown", Type.BarrierDefDown), ("barrier_spddown", Type.BarrierSpdDown),
        ("barrier_atkup", Type.BarrierAtkUp), ("barrier_defup", Type.BarrierDefUp), ("barrier_spdup", Type.BarrierSpdUp),
        ("defdown", Type.DefDown), ("lvup", Type.LevelUp), ("expup", Type.ExpUp), ("downreflect", Type.DownReflect),
        ("counter", Type.Counter), ("antistatus", Type.AntiStatus), ("antidebuff", Type.AntiDebuff), ("cadskill", Type.CadSkill),
        ("pointup", Type.PointUp), ("untiskill", Type.UntiSkill), ("mentalup", Type.MentalUpNormal), ("mentalup_atk", Type.MentalUpOffense),
        ("mentalup_def", Type.MentalUpDefense), ("mentalup_spd", Type.MentalUpAgi), ("mentaldown", Type.MentalDownNormal),
        ("mentaldown_atk", Type.MentalDownOffense), ("mentaldown_def", Type.MentalDownDefense), ("mentaldown_spd", Type.MentalDownAgi));

    public static Type GetParamType(string? str) => Known.Value(str);

    public static string GetParamTypeStr(Type type) => Known.Word(type);
}
