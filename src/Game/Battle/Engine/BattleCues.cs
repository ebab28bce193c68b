namespace GlassTide;

/// <summary>The names of the effects that the fight itself shows.</summary>
static class FightEffect
{
    public const string SpecialCall = "hatsudou_spc_01", Nullified = "dmg_invalidate", InstantDeath = "dmg_sokushi";
    public const string Reflecting = "dmg_tor_hansha_B", Reflected = "dmg_tor_hansha_C";
    public const string PlayerAim = "mark_atk_01", EnemyAim = "mark_atk_02";
    public const string Landing = "cha_landing", TakeOff = "hatsudou_c01";
    public const string SkillUp = "skl_up_01", SkillDown = "skl_down_01", SkillDamage = "skl_hpdown_01";
    public const string Evade = "skl_afterimage", EvasionLoop = "skl_wind_loop", StealthLoop = "skl_covert_loop";
    public const string StatusChange = "dmg_henkan", BossDeath = "dmg_boss_01";
}

/// <summary>The names of the sounds that the fight itself plays.</summary>
static class FightSound
{
    public const string Tap = "bt_attack", Target = "bt_target", SpecialCall = "bt_spattack", SpecialFailed = "spattack_fail";
    public const string Blocked = "bt_skill_reflection02", Reflected = "bt_skill_reflection03";
    public const string SkillUp = "bt_skill_up", SkillDown = "bt_skill_down", SkillDamage = "bt_skill_damage";
    public const string SkillRecovery = "bt_skill_hpup", Revival = "bt_skill_revive";
    public const string TransformStart = "bt_henshin_a", TransformEnd = "bt_henshin_a02";

    const int HighestLink = 4;

    /// <summary>For the tap that joins a chain of that length.</summary>
    public static string Link(int length) => $"bt_attacklink0{Math.Min(length, HighestLink)}";
}
