/*
 * Tests how a wave ends: by victory, defeat, time, captains, monoliths or the raid gauge, and what
 * can still undo or delay the end. Most tests start a still fight, bring about the deciding state
 * directly and then let Outcome step until a result is set. Between the two lies a phase in which
 * BattleIsUp already holds but the result is still None, and several tests act in it. Where the
 * fight has to go on, a further attack proves that the controls work again.
 */
using static GlassTide.BattleCtrl2;

namespace GlassTide.Tests;

public sealed class EndTests : FightTest
{
    [Fact]
    public void The_wave_is_won_when_the_last_enemy_has_finished_falling()
    {
        StartStill();
        Kill(Enemies);
        Step(2);
        Assert.True(Controller.BattleIsUp());
        // Two steps after the deaths the end is noticed but not yet decided, because the enemies
        // are still falling.
        Assert.Equal(Result.None, Controller.m_stageResult);
        Assert.Equal(Result.Win, Outcome(5));
        Assert.All(Enemies, enemy => Assert.True(enemy.IsDown()));
    }

    [Fact]
    public void An_end_that_a_running_action_undoes_gives_the_controls_back()
    {
        StartStill();
        Kill(Enemies[1..]);
        Enemies[0].SetHP(0);
        Step(2);
        Assert.True(Controller.BattleIsUp());
        // Giving the HP back stands for an action that undoes the death after the end was noticed.
        Enemies[0].SetHP(ManyHp);
        Attack(Party[0]);
        Assert.True(Controller.IsWaveBattleRunning() && BattleUI2.s_inst!.IsPauseButtonEnable());
    }

    [Fact]
    public void Both_sides_wiped_out_is_a_loss()
    {
        StartStill();
        // Both sides fall at once, so this fixes which check wins: the loss.
        Kill([.. Controller.Fighters]);
        Assert.Equal(Result.Lose, Outcome(5));
    }

    [Fact]
    public void A_wiped_out_party_fights_on_when_one_of_it_revives()
    {
        StartStill();
        Party[1].SetReraiseStatus(1, 1, 0, CharCtrl2.ReraiseType.Skill, 0, null, null, false);
        Kill(Party);
        // The revival comes as a queued action, so it is awaited before looking at the state of
        // the battle.
        PlayQueue();
        Step(2);
        Assert.False(Controller.BattleIsUp());
        Assert.Empty(Controller.m_pauseKeys);
        Attack(Party[1]);
    }

    [Fact]
    public void The_party_can_attack_again_when_an_enemy_stands_up_while_the_last_one_escapes()
    {
        // Without normal actions and specials, the only thing left for the first enemy to do is
        // its escape.
        StartStill(EnemyKey("actions", Json.Array()), EnemyKey("escape", "atk"), EnemyKey("use_sp_rate", 0));
        Array.ForEach(Enemies[1..], enemy => enemy.SetHP(0));
        MakeReady(Enemies[0]);
        NextAction();
        // The escape is already queued here, so the fight would end with it if nobody stood up.
        Enemies[1].SetHP(ManyHp);
        Player.StepUntil(() => Enemies[0].IsEscape() && Fight.m_actions.Count == 0);
        Attack(Party[0]);
        Assert.InRange(Enemies[1].hp, 1, ManyHp - 1);
    }

    [Fact]
    public void The_last_enemy_makes_its_dead_attack_before_it_falls()
    {
        StartStill(EnemyKey("dead_atk", "atk"));
        Kill(Enemies[1..]);
        Enemies[0].SetHP(1);
        Attack(Party[0]);
        Assert.Equal(Result.Win, Outcome());
        // The party starts at ManyHp and nobody else is alive to hit it, so missing HP comes from
        // the dead attack.
        Assert.Contains(Party, cc => cc.hp < ManyHp);
    }

    [Theory]
    [InlineData("en_kasa", "en_kasa")]
    [InlineData("en_nobody", null)]
    public void An_enemy_that_transforms_comes_back_unless_its_next_form_is_unknown(string nextForm, string? survivor)
    {
        // The row is changed before the start, so that the enemy is set up with this next form.
        var row = ParamWatcher.mst_enemy_array["en_boushi"]!;
        row.change_enemy_id = nextForm;
        row.change_persona_id = "ep_kasa1";
        StartStill(EnemyKey("mst_enemy_id", "en_boushi"), EnemyKey("persona_id", "ep_boushi1"));
        Kill(Enemies);
        Player.Wait(3);
        Assert.Equal(survivor, Controller.GetAlives(false)?.Single().m_cid);
        // For the unknown form nobody is left, and the list may be null.
        Kill(Controller.GetAlives(false) ?? []);
        Assert.Equal(Result.Win, Outcome(5));
    }

    [Theory]
    [InlineData("story", Result.Timeup)]
    [InlineData("event_timeout", Result.Lose)]
    public void The_clock_stands_during_a_chain_and_ends_the_wave(string type, Result result)
    {
        StartStill(StageKey("limittime", 3), StageKey("type", type));
        MakeReady(Party);
        Click(Party[0], Party[1]);
        float before = Fight.m_timelimit;
        PlayQueue();
        // Playing the chain takes longer than this tolerance, so a running clock would be noticed.
        Assert.Equal(before, Fight.m_timelimit, 0.05f);
        Assert.Equal(result, Outcome(5));
    }

    [Fact]
    public void Status_ticks_do_not_hold_up_the_end_of_the_time()
    {
        StartStill(StageKey("limittime", 1));
        // One step between the two keeps their ticks from falling into the same frame.
        foreach (var cc in Party[..2])
        {
            cc.SetVitalStatus(CharaInfo.Status.Regene, 1, 60, 1.1f, 0);
            Step();
        }
        Player.Wait(.6);
        MakeReady(Party[2]);
        Click(Party[2]);
        Assert.Equal(Result.Timeup, Outcome(5));
    }

    [Theory]
    [InlineData("t4", true, Result.Lose)]
    [InlineData("t4", false, Result.ForceWin)]
    [InlineData("t5", true, Result.Lose)]
    [InlineData("t5", false, Result.ForceWin)]
    public void Captains_and_monoliths_decide_the_wave(string stage, bool playerSide, Result result)
    {
        // Only the last wave is kept, so the fight opens with the captain or monolith in it.
        StartStill(stage, reply => reply["stage"]!["wave"] = Json.Array(reply["stage"]!["wave"]!.Items.TakeLast(1)));
        Kill(Controller.GetPlayers(playerSide).Single(cc => cc.IsCaptain() || cc.IsMonolith()));
        Assert.Equal(result, Outcome(6));
    }

    [Fact]
    public void Breaking_the_raid_gauge_wins_and_counts_as_high_score()
    {
        StartStill("r1", reply => reply["stage"]!["wave"] = Json.Array(reply["stage"]!["wave"]!.Items.TakeLast(1)));
        Controller.m_raidHP = 1;
        Click(Enemies.Single(enemy => enemy.IsRaidBoss()));
        Attack(Party[0]);
        Assert.Equal(Result.ForceWin, Outcome(6));
        Assert.True(Controller.m_hiscore > 0);
        // Points added after the win must not refill the gauge.
        Controller.AddRaidHP(500);
        Assert.Equal(0, Controller.GetRaidHP());
    }

    [Fact]
    public void Ending_a_wave_in_the_middle_of_a_special_leaves_nothing_held()
    {
        StartStill();
        Controller.SetSpGaugeForTutorial(1);
        MakeReady(Party[0]);
        Flick(Party[0]);
        Fight.term(TermStageType.Retry);
        Assert.Empty(Controller.m_pauseKeys);
        Assert.True(Party[0].IsActionEnable());
        // Retry sets up the same wave again, and the attack would get stuck if the broken-off
        // special still held anything.
        Fight.setup(0, true);
        Attack(Party[0]);
    }

    /// <summary>
    /// Changes only the first enemy of the first wave, which the tests find as Enemies[0].
    /// </summary>
    static Action<Json> EnemyKey(string key, Json value) => reply => reply["stage"]!["wave"]![0]["enemy"]![0][key] = value;
}
