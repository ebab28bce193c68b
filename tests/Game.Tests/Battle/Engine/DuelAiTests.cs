/*
 * Tests how the duel AI chooses between waiting, attacking, chaining and using a special, and how
 * a whole duel runs without any input. The fights are held still by the base class, so a test sets
 * gauges, HP, SP and statuses and then asks for one decision. Decide goes through the whole
 * routine, while other tests call the separate checks of BattlePVP for attack specials, status
 * specials and targets. The second class plays real actions, because it needs a history of used
 * specials or a complete fight.
 */
using static GlassTide.MagicData;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide.Tests;

/// <summary>The AI is asked for our side, whose gauges the tests set; everybody has a plain attack on one enemy and a plain special.</summary>
public sealed class DuelAiTests : FightTest
{
    /// <summary>
    /// The test framework makes a new instance for each test, so the fight starts afresh each time
    /// and the changes of one test do not reach the next.
    /// </summary>
    public DuelAiTests()
    {
        StartStill("duel");
        foreach (var cc in Controller.Fighters)
        {
            Recast(cc, cc.GetNormalMagic()!, typeID.attack, scopeID.enemy);
            Recast(cc, cc.GetSpecialMagic()!, typeID.attack, scopeID.enemy);
            // The chain test raises this count for P2 alone and can therefore expect P2 as the
            // finisher.
            cc.m_model!.m_pinfo!.m_comboSpGaugeCount = 0;
        }
    }

    /// <summary>
    /// Two fighters are ready. At 50 the third is too far off and they attack as a pair; at 70 the
    /// AI returns null, which counts as 0 attackers.
    /// </summary>
    [Theory]
    [InlineData(50, 2)]
    [InlineData(70, 0)]
    public void It_waits_for_a_teammate_who_is_nearly_ready(float gauge, int attackers)
    {
        MakeReady(Party[0], Party[1]);
        SetGauge(Party[2], gauge);
        Assert.Equal(attackers, Decide()?.m_touch.lst.Count ?? 0);
    }

    [Fact]
    public void Waiting_allocates_nothing()
    {
        MakeReady(Party[0], Party[1]);
        SetGauge(Party[2], 70);
        Controller.SetSpGaugeForTutorial(2);
        // This first call proves that the AI waits here, and it also gets one-time allocations out
        // of the way before the counter is read.
        Assert.Null(Decide());
        long before = GC.GetAllocatedBytesForCurrentThread();
        Decide();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_single_dispel_that_could_only_cure_and_a_stun_against_a_barrier_are_saved()
    {
        var special = Party[0].GetSpecialMagic()!;
        CharCtrl2[] own = [Party[0]], targets = Enemies[..2];
        Recast(Party[0], special, typeID.attack, scopeID.enemy, Status.Dispel);
        // A lowered agility is the only thing to dispel, and removing it would help the enemy, so
        // the special is kept until the other target has a barrier.
        targets[0].SetStatus(Status.AgiDown, 20, 60, 0, 0, "");
        Assert.Null(BattlePVP.CheckAttackSpUse(Party[0], own, targets));
        targets[1].SetStatus(Status.Reflect, 50, 60, 0, 0, "");
        Assert.NotNull(BattlePVP.CheckAttackSpUse(Party[0], own, targets));

        Recast(Party[0], special, typeID.statusOnly, scopeID.enemy, Status.Stun);
        // The fuller gauge decides whom to stun. At 60 against 50 that is the target without a
        // barrier; once the barrier's owner leads with 70, the answer is null and not the
        // second-best target.
        SetGauge(targets[0], 60);
        SetGauge(targets[1], 50);
        Assert.Equal(targets[0].posId, BattlePVP.CheckStatusSpUse(Party[0], special, true, own, targets, null)?.m_targetPosId);
        SetGauge(targets[1], 70);
        Assert.Null(BattlePVP.CheckStatusSpUse(Party[0], special, true, own, targets, null));
    }

    [Fact]
    public void A_kill_does_not_wait()
    {
        MakeReady(Party[0]);
        // A teammate at 90 would normally make P1 wait; the enemy with 1 HP is what overrules
        // that.
        SetGauge(Party[1], 90);
        Enemies[2].SetHP(1);
        Assert.Equal($"Attack P1 {Enemies[2].posId}", Decision());
    }

    /// <summary>
    /// At 0.65 the heal goes off although P2 is nearly ready. At 0.75 the team is not hurt enough,
    /// and the AI waits for P2. The heal names no target, so the expected text ends with a blank.
    /// </summary>
    [Theory]
    [InlineData(0.65f, "Special P1 ")]
    [InlineData(0.75f, "")]
    public void It_heals_a_hurt_team(float hp, string decision)
    {
        Recast(Party[0], Party[0].GetSpecialMagic()!, typeID.recover, scopeID.friendAll);
        Array.ForEach(Party, cc => cc.SetHPforTutorial(hp));
        Controller.SetSpGaugeForTutorial(1);
        MakeReady(Party[0]);
        SetGauge(Party[1], 90);
        Assert.Equal(decision, Decision());
    }

    [Fact]
    public void A_chain_ends_with_the_one_who_can_pay_a_combo_special()
    {
        // Position in the party would put P2 second, so finding it last shows that the chain was
        // ordered around the one who can pay.
        Party[1].m_model!.m_pinfo!.m_comboSpGaugeCount = 2;
        Controller.SetSpGaugeForTutorial(2);
        MakeReady(Party);
        var touch = Decide()!.m_touch;
        Assert.Equal((BtlTouchCtrl.ActType.ComboSpecialFinish, "P2", Party.Length), (touch.type, touch.lst[^1], touch.lst.Count));
    }

    [Fact]
    public void It_keeps_away_from_barriers_unless_it_can_dispel_them()
    {
        MakeReady(Party);
        // Only the first enemy is left without a barrier and draws the attack. When it gets one
        // too, nobody attacks until P3's normal attack can dispel exactly that kind.
        Array.ForEach(Enemies[1..], enemy => enemy.SetAntiDamageStatus(Status.Reflect, 1, 60, false, 0));
        Assert.Equal(Enemies[0].posId, Decide()!.m_aiTarget);
        Enemies[0].SetAntiDamageStatus(Status.AbsorbHp, 1, 60, false, 0);
        Assert.Null(Decide());
        Recast(Party[2], Party[2].GetNormalMagic()!, typeID.attack, scopeID.enemy, Status.DispelAbsorbHp);
        Assert.Equal($"Attack P3 {Enemies[0].posId}", Decision());
    }

    /// <summary>
    /// A null target comes from a check that returns no decision, as for Regene on a team with full
    /// HP or DispelReraise when nobody has that status. An empty target is a decision that names
    /// nobody, as for Reflect on oneself.
    /// </summary>
    [Theory]
    [InlineData(Status.Stun, scopeID.enemy, "W1E2")]
    [InlineData(Status.Death, scopeID.enemy, "W1E1")]
    [InlineData(Status.Dispel, scopeID.enemy, "W1E3")]
    [InlineData(Status.Sleep, scopeID.enemy, "W1E3")]
    [InlineData(Status.OffenseDown, scopeID.enemy, "W1E3")]
    [InlineData(Status.OffenseDown, scopeID.friend, null)]
    [InlineData(Status.AgiUp, scopeID.friend, "P2")]
    [InlineData(Status.Poison, scopeID.enemyAll, "")]
    [InlineData(Status.Regene, scopeID.friendAll, null)]
    [InlineData(Status.Revival, scopeID.friend, "P4")]
    [InlineData(Status.Reflect, scopeID.myself, "")]
    [InlineData(Status.DispelReraise, scopeID.enemy, null)]
    [InlineData(Status.Trance, scopeID.myself, null)]
    public void A_status_special_goes_where_it_is_needed(Status status, scopeID scope, string? target)
    {
        // The setup gives the statuses distinct targets to find: W1E2 has the fullest gauge, W1E3
        // a raised offense, P2 a lowered defense, and P4 is dead.
        Array.ForEach(Enemies, enemy => SetGauge(enemy, enemy == Enemies[1] ? 80 : 45));
        Enemies[2].SetStatus(Status.OffenseUp, 20, 60, 0, 0, "");
        Party[1].SetStatus(Status.DefenseDown, 20, 60, 0, 0, "");
        Kill(Party[3]);
        Recast(Party[0], Party[0].GetSpecialMagic()!, typeID.statusOnly, scope, status);
        // P4 is not among the living fighters passed here, so the check has to find the target of
        // a revival by itself.
        Assert.Equal(target, BattlePVP.CheckStatusSpUse(Party[0], null, true, Controller.GetAlives(true)!, Enemies, null)?.m_targetPosId);
    }

    [Fact]
    public void The_opponent_chains_and_pays_for_its_specials()
    {
        MakeReady(Enemies);
        Assert.Equal(Enemies.Length, NextAction().m_exe.Count);
        PlayQueue();
        // One special costs the whole 100, so 0 must be left after it. The hurt party member gives
        // a single attack special a worthwhile target.
        Fight.m_enemySp = 100;
        Party[0].SetHP(Party[0].hpmax / 2);
        MakeReady(Enemies[0]);
        Assert.Equal(BattleCtrl2_Main.ActionData.Type.Special, NextAction().m_type);
        Assert.Equal(0, Fight.m_enemySp);
    }

    [Fact]
    public void The_weakest_attack_uses_up_a_barrier_that_works_once_if_a_wide_special_waits_for_that()
    {
        // Found by power and not by a fixed position, so the test holds whatever cards the party
        // has.
        var weakest = Party.MinBy(cc => cc.GetAboutNormalAttackPower())!;
        Recast(Party[1], Party[1].GetSpecialMagic()!, typeID.attack, scopeID.enemyAll);
        // With 0 and true the barrier ends with its first use; the other tests pass 60 and false
        // for one that lasts.
        Enemies[0].SetAntiDamageStatus(Status.Reflect, 1, 0, true, 0);
        MakeReady(Party);
        Kill(Enemies[3..]);
        // Against three enemies the whole party still chains. Only with two left does the weakest
        // attacker go alone to use up the barrier.
        Assert.Equal(Party.Length, Decide()!.m_touch.lst.Count);
        Kill(Enemies[2]);
        Assert.Equal($"Attack {weakest.posId} {Enemies[0].posId}", Decision());
    }

    [Fact]
    public void With_full_sp_the_first_uses_its_special_and_a_wide_attack_waits_for_the_end_of_a_barrier()
    {
        Kill(Enemies[2..]);
        MakeReady(Party);
        Controller.SetSpGaugeForTutorial(3);
        Assert.Equal("Special P1 ", Decision());
        Controller.SetSpGaugeForTutorial(0);
        Kill(Party[1..]);
        Assert.Equal("P1", Decide()!.m_touch.lst.Single());
        Recast(Party[0], Party[0].GetNormalMagic()!, typeID.attack, scopeID.enemyAll);
        // One barrier among the two targets is enough to hold back a wide attack, even though the
        // other enemy has none.
        Enemies[0].SetAntiDamageStatus(Status.Reflect, 1, 60, false, 0);
        Assert.Null(Decide());
    }

    /// <summary>
    /// Two targets are few enough at full HP. With three, one of them has to be hurt: 0.55 suffices
    /// and 0.65 does not. A wide special needs neither condition.
    /// </summary>
    [Theory]
    [InlineData(scopeID.enemy, 2, 1, true)]
    [InlineData(scopeID.enemy, 3, 0.55f, true)]
    [InlineData(scopeID.enemy, 3, 0.65f, false)]
    [InlineData(scopeID.enemyAll, 3, 1, true)]
    public void A_single_attack_special_is_for_few_targets_or_a_hurt_one(scopeID scope, int targets, float lowestHp, bool isUsed)
    {
        Recast(Party[0], Party[0].GetSpecialMagic()!, typeID.attack, scope);
        Enemies[1].SetHPforTutorial(lowestHp);
        Assert.Equal(isUsed, BattlePVP.CheckAttackSpUse(Party[0], Party, Enemies[..targets]) != null);
    }

    [Fact]
    public void A_status_is_not_given_to_those_who_have_it_or_turn_it_away()
    {
        var own = Party[..3];
        var targets = Enemies[..2];
        // The gauge of 90 would make this enemy the first choice for a stun, but it would turn the
        // status back, so the aim moves to the one at 50.
        targets[0].SetAntiDamageStatus(Status.DownReflect, 1, 60, false, 0);
        SetGauge(targets[0], 90);
        SetGauge(targets[1], 50);
        Assert.Equal(targets[1].posId, Aim(Status.Stun, scopeID.enemy));

        Array.ForEach(targets, cc => cc.SetStatus(Status.Poison, 1, 60, 3, 0, ""));
        Assert.Null(Aim(Status.Poison, scopeID.enemyAll));

        Array.ForEach(own, cc => cc.SetHPforTutorial(0.5f));
        own[1].SetHPforTutorial(0.4f);
        // Regene on P1 alone stops the wide special. The poison on P3 tips the decision again, and
        // the target named is P2, who has the lowest HP, not the poisoned P3.
        own[0].SetStatus(Status.Regene, 1, 60, 3, 0, "");
        Assert.Null(Aim(Status.Regene, scopeID.friendAll));
        own[2].SetStatus(Status.Poison, 1, 60, 3, 0, "");
        Assert.Equal(own[1].posId, Aim(Status.Regene, scopeID.friendAll));

        Array.ForEach(own, cc => cc.SetStatus(Status.MentalUpNormal, 900, 60, 0, 0, ""));
        Assert.Null(Aim(Status.MentalUpNormal, scopeID.friendAll));
        // While everybody has the raised mood the special is saved; one lowered mood makes it
        // worth using, and its owner becomes the target.
        own[2].SetStatus(Status.MentalDownNormal, 20, 60, 0, 0, "");
        Assert.Equal(own[2].posId, Aim(Status.MentalUpNormal, scopeID.friendAll));

        string? Aim(Status status, scopeID scope)
        {
            // The check reads the fighter's own special, so it has to be recast before each
            // question.
            Recast(Party[0], Party[0].GetSpecialMagic()!, typeID.statusOnly, scope, status);
            return BattlePVP.CheckStatusSpUse(Party[0], null, true, own, targets, null)?.m_targetPosId;
        }
    }

    [Fact]
    public void The_tactics_weigh_the_targets_of_a_normal_attack()
    {
        var hurtFirst = new BattlePVP.Tactics(new MstTactics { target_search = [new() { hp = 100 }] });
        var hurtLast = new BattlePVP.Tactics(new MstTactics { target_search = [new() { hp = 100 }, new() { hp = -100 }] });
        // The four get 0.9, 0.8, 0.7 and 0.6 of their HP, so W1E4 is the most hurt and W1E1 the
        // least.
        for (int i = 0; i < 4; i++)
            Enemies[i].SetHPforTutorial(0.9f - 0.1f * i);
        Assert.Equal("W1E4 W1E1", $"{Choose(hurtFirst)} {Choose(hurtLast)}");
        // Sleep on W1E4 and a counter on W1E3 push the choice on to W1E2, the next in HP. With 1
        // HP left, W1E3 is attacked in spite of its counter.
        Enemies[3].SetStatus(Status.Sleep, 1, 60, 0, 0, "");
        Enemies[2].SetAntiDamageStatus(Status.Counter, 1, 60, false, 0);
        Assert.Equal("W1E2", Choose(hurtFirst));
        Enemies[2].SetHP(1);
        Assert.Equal("W1E3", Choose(hurtFirst));

        string Choose(BattlePVP.Tactics tactics) => BattlePVP.GetAttackTarget(tactics, Party, Enemies[..4]);
    }

    static BattlePVP.RoutineResult? Decide() => Fight.m_pvpMain.MainRoutine(Fight, true);

    /// <summary>
    /// Writes a decision as type, attackers and target; waiting gives an empty text.
    /// </summary>
    static string Decision() => Decide() is { } made ? $"{made.m_touch.type} {string.Join(' ', made.m_touch.lst)} {made.m_aiTarget}" : "";
}

/// <summary>
/// Unlike the tests above, these let actions play to their end, since the special history and the
/// course of a duel arise only from that.
/// </summary>
public sealed class AutoPlayTests : FightTest
{
    [Fact]
    public void Who_repeats_the_last_special_waits_for_another_one_before_the_next_time()
    {
        // The cards have to be chosen before the fight is started with them.
        Battle.Cards = ["ps_sorane04", "ps_nagi01"];
        StartStill("duel");
        Assert.False(WouldRepeat());
        Use(2);
        Assert.True(WouldRepeat());
        Use(1);
        Assert.False(WouldRepeat());
        Use(2);
        Assert.True(WouldRepeat());

        // The history is what P1's special depends on: it is refused while empty and right after
        // P1's own use, and allowed after P2's.
        bool WouldRepeat() => BattlePVP.CheckStatusSpUse(Party[0], null, true, Party, Enemies, Controller.GetSpHistory(true)) != null;

        void Use(int position)
        {
            MakeReady(Party);
            Battle.Special(position);
            // The special has to be finished before the history is asked again.
            PlayQueue();
        }
    }

    [Fact]
    public void A_duel_plays_itself_to_an_end()
    {
        Battle.HandOver("duel", tactics: BattleInfo2.NPCCmd.Auto);
        // With attacks off the test gives no commands, so the chains and the damage on both sides
        // must come from the two AIs.
        Battle.PlayUntil(BattleCtrl2.ProcPhase.Battle, attacks: false);
        Battle.FightUntil(() => Controller.m_stageResult != BattleCtrl2.Result.None, attacks: false);
        Assert.Contains(Controller.m_player, cc => cc.m_cntLinkTouch > 0);
        Assert.Contains(Controller.m_enemy, cc => cc.hp < cc.hpmax);
        Assert.Contains(Controller.m_player, cc => cc.hp < cc.hpmax);
    }
}
