/*
 * Gives statuses, skills and traits straight to the fighters of a running fight and checks what
 * they report afterwards. The tests call Begin first, since Hero, Friend, Foe and OtherFoe are
 * read from the fight that it starts and rounds off. A trait is entered with Trait and then worked
 * in with Rebuild, while a status can be read right after Give. Time passes through Player.Wait,
 * and a new wave is a direct call of StartStage.
 */
using Param = GlassTide.ParamType.Type;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide.Tests;

public class UnitStatusTests : UnitTest
{
    [Fact]
    public void A_status_is_only_strengthened_by_its_own_kind_and_replaced_by_any_other()
    {
        Begin();
        Assert.True(Give(Hero, "atkup", 30));
        Assert.False(Give(Hero, "atkup", 20));
        Assert.True(Give(Hero, "atkdown", 150));
        // At 150 percent down the factor would be 1 - 1.5 = -0.5; it stops at zero.
        Assert.Equal(0, Hero.GetOffenseStatusCoef());
        Hero.ResetAT(50);
        Give(Hero, "stun", 30);
        // Stun takes its 30 off the gauge of 50 at once and leaves no status behind; the atkdown
        // is gone as well.
        Assert.Equal(20, Hero.m_activeTime, 3);
        Assert.Equal(Status.None, Hero.status);

        Give(Hero, "reflect", 50, seconds: 4);
        Assert.True(Give(Hero, "reflect", 60, seconds: 9));
        // The stronger reflect brings its share of 0.6, but the time stays at the 4 seconds of the
        // first.
        Assert.Equal((.6f, 4f), (Hero.antiDamagePercent, Hero.m_antiDamageKeepTime));
        Skill(Hero, Param.Reflect, 30);
        Assert.False(Give(Hero, "reflect", 90));
    }

    [Fact]
    public void Statuses_end_on_time_except_a_buff_that_lasts_through_the_waves()
    {
        Begin();
        Give(Hero, "spdup", 20, seconds: 1, keepWave: 1);
        Give(Friend, "sleep", seconds: 1, keepWave: 1);
        Give(Foe, "nospecial", seconds: 1);
        Give(OtherFoe, "defup", 20, seconds: 5);
        Player.Wait(1.2);
        // The statuses of one second are over after 1.2, except spdup: keepWave does not save
        // sleep from its end.
        Assert.Equal((Status.AgiUp, Status.None, false, Status.DefenseUp), (Hero.status, Friend.status, Foe.specialMagicForbidden, OtherFoe.status));
        Hero.StartStage(1, CharCtrl2.StartType.Normal);
        OtherFoe.StartStage(1, CharCtrl2.StartType.Normal);
        // The defup still had 3.8 seconds, but with a keepWave of zero it goes when the wave
        // begins.
        Assert.Equal((Status.AgiUp, Status.None), (Hero.status, OtherFoe.status));
    }

    [Fact]
    public void Poison_ticks_after_its_interval_and_wakes_a_sleeper()
    {
        Begin();
        Give(Foe, "sleep");
        Give(Foe, "poison", 70);
        Player.Wait(2.5);
        Assert.Equal((1000, Status.Sleep), (Foe.hp, Foe.status));
        Player.Wait(1.5);
        // One tick has come by now, 1000 - 70 = 930, and its damage ended the sleep.
        Assert.Equal((930, Status.None), (Foe.hp, Foe.status));
    }

    [Fact]
    public void Guards_clear_and_block_what_they_list_and_only_a_trait_guard_holds_against_a_dispel()
    {
        Begin();
        Give(Hero, "reflect");
        Give(Hero, "poison", 10);
        Give(Hero, "antidebuff");
        Assert.Equal((Status.Reflect, Status.None), (Hero.antiDamageStatus, Hero.vitalStatus));
        Assert.Equal((false, true), (Give(Hero, "atkdown", 10), Give(Hero, "atkup", 10)));
        Assert.Equal((true, false), (Skill(Hero, Param.ATBGauge, -10), Skill(Hero, Param.ATBGauge, 10)));
        Assert.True(Give(Hero, "dispel"));
        Assert.Equal(Status.None, Hero.antiInfo);

        Trait(Friend, Param.AntiStatus);
        Rebuild(Friend);
        Assert.False(Give(Friend, "dispel"));
    }

    /// <summary>
    /// A positive hpset only lifts, so 800 stays and 300 becomes 500, while -25 lowers to 75
    /// percent. nowhpset goes by the present HP: 801 is halved to 400.5, which ends as 401, and 401
    /// grows by half to 601.5, which ends as 602.
    /// </summary>
    [Fact]
    public void Hp_is_set_by_shares_and_a_huge_heal_does_not_wrap()
    {
        Begin();
        (int Before, string Status, int Percent, int After)[] cases =
        [
            (800, "hpset", 50, 800), (300, "hpset", 50, 500), (1000, "hpset", -25, 750), (801, "nowhpset", 50, 401), (401, "nowhpset", -50, 602),
        ];
        foreach (var one in cases)
        {
            Hero.SetHP(one.Before);
            Give(Hero, one.Status, one.Percent);
            Assert.Equal(one, one with { After = Hero.hp });
        }
        // The last case left 602 HP, and a 32-bit sum with int.MaxValue would turn negative.
        Hero.SkillRecovery(int.MaxValue, false);
        Assert.Equal(1000, Hero.hp);
    }

    [Fact]
    public void Skills_and_traits_add_to_the_base_and_a_wave_or_a_dispel_takes_only_skills()
    {
        Begin();
        Skill(Hero, Param.Offense, 20, level: 3);
        Skill(Hero, Param.Offense, 10, keepWave: 1);
        Trait(Hero, Param.Offense, value: 50);
        Trait(Hero, Param.MaxHP, 10);
        Rebuild(Hero);
        // Percentages count on the base of 100, without the 50 of the trait. Level 3 is two steps
        // of 10 percent above level 1: 20 * 1.2 = 24.
        Assert.Equal((100 + 50 + 24 + 10, 1100), (Hero.offense, Hero.hpmax));
        Hero.StartStage(1, CharCtrl2.StartType.Normal);
        Assert.Equal(100 + 50 + 10, Hero.offense);
        Skill(Hero, Param.Dispel, 0);
        Assert.Equal((100 + 50, 1100), (Hero.offense, Hero.hpmax));
    }

    [Fact]
    public void Traits_scale_statuses_and_a_debuff_guard_undoes_only_the_harmful_ones()
    {
        Begin();
        Trait(Hero, Param.StateDownDefDown, 50, ownSide: false);
        Trait(Foe, Param.BarrierDefDown, 25);
        Trait(Foe, Param.BarrierAtkUp, 40, ownSide: false);
        Trait(Foe, Param.DefDown, 50, ownSide: false);
        Rebuild(Hero);
        Rebuild(Foe);
        var result = Cast(Hero, Magic(state: "defdown", percent: 40), Foe);
        // The hero's trait halves the 40 percent and the foe's barrier takes a quarter: 40 * 0.5 *
        // 0.75 = 15. The DefDown trait makes the damage 210 * 1.5 = 315; the defdown that this
        // blow carries does not add to it.
        Assert.Equal((315L, 15f), (result.m_damage, result.m_percent));
        Trait(Foe, Param.AntiDebuff);
        Rebuild(Foe);
        Assert.Equal((.75f, 1f, 1f), (Foe.m_tokuseiBarrierDefDown, Foe.m_tokuseiBarrierAtkUp, Foe.tokuseiDefDown));
    }

    [Fact]
    public void A_level_trait_regrows_the_fighter_and_shuts_out_an_opponents_one()
    {
        Begin();
        Trait(Hero, Param.LevelUp, value: 5);
        Trait(Hero, Param.LevelUp, value: -1, ownSide: false);
        Rebuild(Hero);
        // If the opponent's -1 counted too, this would be the offense of four levels up, not five.
        Assert.Equal(ParamWatcher.CulcCharaParam(Hero.cid, Hero.GetLevel() + 5, "")!.m_offense, Hero.offense);
    }

    [Fact]
    public void A_status_passive_reaches_its_scope_and_comes_back_from_a_reflector()
    {
        Begin();
        Hero.passive = new MstPassive { type = "spddown", rate = 40, scope = "enemy_all", state_scope = "element_light" };
        OtherFoe.m_element = PersonalityInfo.Element.Light;
        Assert.Equal(CharCtrl2.PassiveStatusChanged.Enemy, Hero.PassiveSetStatus());
        Assert.Equal((Status.None, Status.AgiDown), (Foe.status, OtherFoe.status));
        Give(OtherFoe, "downreflect", 50);
        Assert.Equal(CharCtrl2.PassiveStatusChanged.Player, Hero.PassiveSetStatus());
        // Half of the 40 percent comes back: 0.4 * 0.5 = 0.2.
        Assert.Equal((Status.AgiDown, .2f), (Hero.status, Hero.statusPercent));
    }

    [Fact]
    public void An_enemy_script_compares_jumps_back_and_survives_a_broken_resume_record()
    {
        Begin();
        Foe.param.m_actions = [new(1, "hp", "under", 50, 0, 11, 12, "", 0, null), new(2, "player", "over", 0, 30, 21, 22, "normal", 1, null)];
        Foe.SetEnemyStatForCR(new Json { ["hp"] = 99999, ["actionStep"] = -4 });
        Assert.Equal(1000, Foe.hp);
        // With full HP "under 50" fails, which gives 12 and not 11; the second row holds and gives
        // 21.
        Assert.Equal([12, 21], new[] { Foe.ActionCtrl(0), Foe.ActionCtrl(0) });
        Assert.Equal(CharCtrl2.EscapeType.Immediate, Foe.escapeType);
        Foe.m_hpmax = 2_000_000_000;
        Foe.SetHP(999_999_999);
        // The script is back at its first row. The HP is one below half, which needs an exact
        // comparison: as a float 999,999,999 becomes 1,000,000,000, and times 100 it overflows 32
        // bits.
        Assert.Equal(11, Foe.ActionCtrl(0));
    }
}
