/*
 * Plays whole stretches of a fight to check how fighters enter, are replaced, fall, flee, change
 * element and revive. A test starts a still fight, often with a changed server reply, brings about
 * one event with Kill, Attack or MakeReady, and steps the game until the outcome shows. Changes to
 * the reply must be passed to StartStill, because the fighters are built from it; changes to a
 * fighter itself come after that.
 */
using System.Numerics;
using static GlassTide.BattleCtrl2;
using Element = GlassTide.PersonalityInfo.Element;
using MoveType = GlassTide.BattleInfo2.MoveInOutType;
using Param = GlassTide.ParamType.Type;

namespace GlassTide.Tests;

/// <summary>The rarer ways in which fighters come, change and go, in a real fight.</summary>
public sealed class UnitWayTests : FightTest
{
    /// <summary>
    /// Gives a change of the reply that writes one value into the first enemy of the first wave.
    /// </summary>
    static Action<Json> FirstEnemy(string key, Json value) => reply => reply["stage"]!["wave"]![0]!["enemy"]![0]![key] = value;

    [Theory]
    [InlineData(MoveType.Fly)]
    [InlineData(MoveType.Levitate)]
    [InlineData(MoveType.Warp)]
    public void Everybody_stands_on_the_slot_when_a_wave_begins_and_the_party_leaves_at_the_end(MoveType move)
    {
        StartStill("q1_2", FirstWaves(2), StageKey("move_type_player", (int)move), StageKey("move_type_enemy", (int)move));
        AssertInPlace();
        Kill(Enemies);
        Battle.FightUntil(() => Info.stageIndex == 1 && Battle.Phase == ProcPhase.Battle);
        AssertInPlace();
        Kill(Enemies);
        // The party's own move is under way with a negative phase, which is the way out; the way
        // in was checked by AssertInPlace.
        Battle.FightUntil(() => Party[0].m_moveType == move && Party[0].m_movePhase < 0);
        Battle.PlayToTheEnd();

        // At rest means no offset from the slot, no move in progress, and a visible model.
        static void AssertInPlace() => Assert.All(Controller.Fighters, unit =>
            Assert.Equal((Vector3.Zero, MoveType.None, true, true), (unit.Owner.LocalPosition, unit.m_moveType, unit.m_moveIn, unit.m_model!.m_top!.Active)));
    }

    [Fact]
    public void The_next_deck_inherits_the_gauges_and_the_lasting_skills_of_its_positions()
    {
        StartStill("t7");
        var first = Party[0];
        // The gauge is set by hand to a number that a fresh fighter would not show by chance.
        SetGauge(first, 77);
        first.ApplySkill(new SkillInfo.AddParam { m_type = Param.Offense, m_value = 50 }, 1, 1);
        first.ApplySkill(new SkillInfo.AddParam { m_type = Param.Reflect, m_percent = 30 }, 1, 1);
        // With a keepWave of 0 this one must not reach the next deck, unlike the two before it.
        first.ApplySkill(new SkillInfo.AddParam { m_type = Param.Defense, m_value = 50 }, 0, 1);
        int position = first.posNo;
        Kill(Enemies);
        Battle.FightUntil(() => Info.stageIndex == 1 && Battle.Phase == ProcPhase.Battle, attacks: false);

        var heir = Party.Single(unit => unit.posNo == position);
        Assert.NotSame(first, heir);
        // The heir is another object found by its position. Its gauge may have run on for a few
        // frames, hence the range.
        Assert.InRange(heir.m_activeTime, 77, 78);
        // The lasting reflect is handed on as a status and is not in the list of skills.
        Assert.Equal([Param.Offense], heir.m_appliedSkills.Select(skill => skill.m_param.m_type));
        Assert.Equal(CharaInfo.Status.Reflect, heir.antiDamageStatus);
    }

    [Theory]
    [InlineData(false, "Base Layer.SDCH_retreat_L")]
    [InlineData(true, "Base Layer.SDCH_dead_boss")]
    public void A_raid_boss_withdraws_while_it_has_shared_hp_and_falls_when_that_is_gone(bool breaks, string state)
    {
        // Killing the boss uses up shared HP of ManyHp, while twice as much leaves a remainder and
        // the boss retreats.
        StartStill("r2", StageKey("raid_hp", breaks ? ManyHp : 2 * ManyHp));
        var boss = Enemies.Single(unit => unit.IsRaidBoss());
        Kill(boss);
        Player.Wait(.5);
        Assert.Equal(Animator.Hash(state), boss.m_model!.m_meca!.animator!.Current.Hash);
        Player.StepUntil(boss.IsDown, 6, "the end of the fall");
        Battle.PlayToTheEnd();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_dying_attack_is_made_unless_the_enemy_could_not_move(bool isStopped)
    {
        StartStill(FirstEnemy("dead_atk", "atk"));
        var foe = Enemies[0];
        if (isStopped)
            foe.SetStatus(CharaInfo.Status.Stop, 100, 60, 0, 0);
        Kill(foe);
        Player.StepUntil(foe.IsDown, 8, "the end of the fall");
        // The fight is still otherwise, so lost HP in the party can only come from the dying
        // attack.
        Assert.Equal(!isStopped, Party.Any(unit => unit.hp < ManyHp));
    }

    /// <summary>
    /// The mark itself does not count as below: at 30,000 the enemy stays and attacks, at 29,999 it
    /// flees and nobody is hurt.
    /// </summary>
    [Theory]
    [InlineData(30_000, false)]
    [InlineData(29_999, true)]
    public void An_enemy_flees_at_its_turn_once_its_hp_is_below_the_mark(int hp, bool flees)
    {
        StartStill(reply =>
        {
            var entry = reply["stage"]!["wave"]![0]["enemy"]![0];
            entry["actions"] = Json.Array(); // each of these would have an escape of its own
            entry["escape"] = "normal";
            entry["escape_value"] = 30;
        });
        var foe = Enemies[0];
        foe.SetHP(hp);
        MakeReady(foe);
        Player.Wait(5);
        Assert.Equal((flees, flees, !flees), (foe.escaped, foe.IsDown(), Party.Any(unit => unit.hp < ManyHp)));
    }

    /// <summary>
    /// The list begins with the present element, so the first attack moves to Darkness and the
    /// second to Light. The third meets StopChanging and leaves Light in place.
    /// </summary>
    [Fact]
    public void An_element_moves_on_with_each_action_until_the_list_says_stop()
    {
        StartStill();
        var hero = Party[0];
        hero.m_model!.m_pinfo!.m_changeElements = [hero.element, Element.Darkness, Element.Light, Element.StopChanging];
        hero.InitUI(CharCtrl2.PersonaCheck.useElementChange);
        foreach (var expected in (Element[])[Element.Darkness, Element.Light, Element.Light])
        {
            Attack(hero);
            Assert.Equal(expected, hero.element);
        }
    }

    [Fact]
    public void The_marks_and_loops_of_a_captain_are_back_after_a_revival()
    {
        StartStill("t4");
        var captain = Enemies.Single(unit => unit.IsCaptain());
        captain.passive = new MstPassive { type = "evasion" };
        CharCtrl2.SwitchPassiveEffect(false, true);
        captain.SetStatus(CharaInfo.Status.Reraise, 50, 60, 0, 0);
        Kill(captain);
        Player.StepUntil(() => !captain.IsDead(), 8, "the revival");
        // The captain counts as alive before its effects are back, so they get two more seconds.
        Player.Wait(2);
        Assert.True(captain.m_captain_mark && captain.m_captain_mark.ActiveInScene);
        Assert.True(captain.evasionEffect && captain.evasionEffect.ActiveInScene);
    }
}
