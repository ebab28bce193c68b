/*
 * Checks what one cast does to caster and target, on fighters with 1000 hit points and a plain
 * blow (Blow) of 210. Cast works out the action and at once changes hit points, while a status of
 * the magic waits in a result stored under ActionNo until reaction plays it. Begin comes first in
 * every test, since Hero, Friend, Foe and OtherFoe belong to the fight it sets up. The later tests
 * turn to who can be hit: evasion, stealth, shields and the choice of whom to heal.
 */
using Answer = GlassTide.CharCtrl2.AntiDamageStatus;
using Scope = GlassTide.MagicData.scopeID;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide.Tests;

public class ActionResultTests : UnitTest
{
    [Fact]
    public void Hp_moves_when_the_action_starts_and_the_status_arrives_with_the_hit()
    {
        Begin();
        var magic = Magic(state: "defdown", percent: 20);
        // The third of a chain hits twice as hard.
        var result = Cast(Hero, magic, Foe, link: 3);
        // Two blows of 210 take 420, so 1000 becomes 580 before any reaction, and the status is
        // still missing.
        Assert.Equal((2L * Blow, 1000, 580, 580), (result.m_damage, result.m_prevHP, result.m_nextHP, Foe.hp));
        Assert.Equal(Status.None, Foe.status);
        Foe.reaction(magic, ActionNo, true, null);
        // The 20 percent of the magic is held as the fraction .2, and the hit points don't move a
        // second time.
        Assert.Equal((580, Status.DefenseDown, .2f), (Foe.hp, Foe.status, Foe.statusPercent));
        // Playing the reaction uses up the stored result, so the same action can't be applied
        // again.
        Assert.Null(Foe.FindRecvActionResult(ActionNo));
    }

    [Fact]
    public void Each_anti_damage_state_answers_a_hit_in_its_own_way_unless_the_hit_dispels_it()
    {
        // Taken is what Foe loses, so the -105 of drainhp is a gain: half of 210 raises 500 to
        // 605. A status given at 50 percent likewise sends back 105 for reflect and counter.
        Begin();
        (string Held, string Carried, Answer Answer, long Taken, long Returned)[] cases =
        [
            ("reflect", "", Answer.Reflect, 0, 105), ("counter", "", Answer.Counter, Blow, 105), ("drainhp", "", Answer.AbsorbHp, -105, 0),
            ("drainsp", "", Answer.AbsorbSp, 0, 5000), ("downreflect", "atkdown", Answer.DownReflect, Blow, 0),
            ("downreflect", "poison", Answer.None, Blow, 0), ("reflect", "dispel_reflect", Answer.None, Blow, 0),
            ("reflect", "dispel_counter", Answer.Reflect, 0, 105), ("drainhp", "dispel", Answer.None, Blow, 0),
        ];
        foreach (var one in cases)
        {
            // Each case needs a foe without the state of the case before, and with room both to
            // lose 210 and to gain 105.
            Foe.RemoveStatusByDispel();
            Foe.SetHP(500);
            Give(Foe, one.Held, 50);
            var result = Cast(Hero, Magic(state: one.Carried, percent: 20), Foe);
            Assert.Equal(one, (one.Held, one.Carried, result.m_antiDamageStatus, result.m_damage, result.m_antiDamage));
            Assert.Equal(500 - one.Taken, Foe.hp);
        }
    }

    [Fact]
    public void A_reflected_debuff_goes_back_weakened_and_a_dispel_earlier_in_the_chain_prevents_that()
    {
        Begin();
        Give(Foe, "downreflect", 50);
        var slow = Magic("state_only", "spddown", 40);
        var result = Cast(Hero, slow, Foe);
        // The debuff of 40 returns at the 50 percent of the downreflect, as 20, and names Hero's
        // place as its target. Foe itself gets no status.
        Assert.Equal((Status.None, Status.AgiDown, 20f, Hero.posId), (result.m_status, result.m_antiStatus, result.m_antiPercent, result.m_reflectTarget));
        // No reaction is played between these casts, so the second one has to reckon with a dispel
        // that is still waiting.
        Cast(Friend, Magic("state_only", "dispel_downreflect", 100), Foe);
        Assert.Equal(Status.AgiDown, Cast(Hero, slow, Foe).m_status);
    }

    [Fact]
    public void Draining_heals_the_attacker_and_healing_never_raises_the_fallen()
    {
        Begin();
        Hero.SetHP(100);
        // 25 % of 210 is 52.5, which rounds to the even neighbour.
        Cast(Hero, Magic(state: "drainatk", percent: 25), Foe);
        // 100 and the drained 52 make 152.
        Assert.Equal((152, 52), (Hero.hp, Hero.CheckDrainRecovery(Foe, ActionNo)));
        var heal = Magic("recover");
        Cast(Friend, heal, Hero);
        // The heal is worth 140, so 152 becomes 292.
        Assert.Equal(292, Hero.hp);
        Hero.SetHP(0);
        // The result still reports the 140 as negative damage, but the fallen fighter stays at 0.
        Assert.Equal(-140, Cast(Friend, heal, Hero).m_damage);
        Assert.Equal(0, Hero.hp);
    }

    [Fact]
    public void Sudden_death_fells_at_once_but_not_through_a_guard()
    {
        Begin();
        var death = Magic(state: "death", percent: 100);
        var result = Cast(Hero, death, Foe);
        // m_nextHP tells what the blow alone would leave, 790, while hp is already 0.
        Assert.Equal((0, 1000 - Blow, true, ActionNo), (Foe.hp, result.m_nextHP, result.m_deathStatusOn, Foe.deadActionNo));
        Give(OtherFoe, "antidebuff");
        // The result names the death even here; only the hit points show that the guard held, as
        // the blow costs its usual 210.
        Assert.Equal(Status.Death, Cast(Hero, death, OtherFoe).m_status);
        Assert.Equal(1000 - Blow, OtherFoe.hp);
    }

    [Fact]
    public void A_second_status_takes_its_share_of_hp_only_once()
    {
        Begin();
        var magic = Magic("state_only", more: row => (row.state2, row.percent2) = ("nowhpset", 30));
        Hero.CalcSubStatusResult(ActionNo, Hero, [Foe], Hero.GetMagicInfo(magic.m_id), magic, 0, 1, 1, false, false, null);
        // 30 percent of 1000 is gone before the reaction. If the reaction took a share too, the
        // next check would find less than 700.
        Assert.Equal(700, Foe.hp);
        Foe.reactionSubStatus(ActionNo, false, null);
        Assert.Equal(700, Foe.hp);
        Assert.Null(Foe.FindRecvSubStatusResult(ActionNo));
    }

    [Fact]
    public void An_evader_dodges_harm_but_takes_help()
    {
        Begin();
        // At 100 the dodge is certain, so the test doesn't hang on luck.
        Foe.passive = new MstPassive { type = "evasion", value = 100 };
        Hit(Hero, Magic(state: "defdown", percent: 20), Foe);
        Assert.Equal((1000, Status.None), (Foe.hp, Foe.status));
        // This magic comes from Foe's own side and carries a benefit, so the evasion must let it
        // through.
        Hit(OtherFoe, Magic("state_only", "atkup", 20), Foe);
        Assert.Equal(Status.OffenseUp, Foe.status);
    }

    [Fact]
    public void Stealth_and_shields_keep_a_unit_out_of_reach_while_somebody_covers_it()
    {
        Begin();
        Foe.passive = new MstPassive { type = "stealth" };
        // Stealth hides Foe from a magic for a single enemy as long as OtherFoe can be chosen, but
        // not from one that hits them all.
        Assert.Equal([OtherFoe], Candidates(Scope.enemy));
        Assert.Equal([Foe, OtherFoe], Candidates(Scope.enemyAll));
        // A shield is named by enemy id: whoever is called "wall" covers Foe, even if Foe is
        // picked directly.
        OtherFoe.param.enemyId = "wall";
        Foe.param.m_shield_id = ["wall"];
        Assert.Empty(Hero.SelectTarget(Magic(), Foe, CharCtrl2.ActionTargetType.AliveOnly, false));
        OtherFoe.SetHP(0);
        // With OtherFoe at 0 neither the shield nor the stealth helps, as Foe is the only one
        // left.
        Assert.Equal([Foe], Candidates(Scope.enemy));
        // Within a chain the shield holds until its death has begun.
        Assert.Empty(Candidates(Scope.enemy, isCombo: true));

        static CharCtrl2[] Candidates(Scope scope, bool isCombo = false) =>
            Hero.GetTargetCandidates(MagicData.typeID.attack, scope, null, CharCtrl2.ActionTargetType.AliveOnly, isCombo);
    }

    [Fact]
    public void A_heal_chooses_the_most_hurt_friend()
    {
        Begin();
        Hero.SetHP(500);
        Friend.SetHP(400);
        // Both are hurt, so it's the lower 400 that decides, not merely the fact of being wounded.
        Assert.Same(Friend, Hero.SelectTargetOne(MagicData.typeID.recover, Scope.friend, CharCtrl2.ActionTargetType.AliveOnly, false));
    }
}
