using System.Numerics;
using static GlassTide.MagicData;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide.Tests;

public sealed class ActionTests : FightTest
{
    public ActionTests()
    {
        StartStill();
        foreach (var cc in Controller.Fighters)
            Recast(cc, cc.GetNormalMagic()!, typeID.attack, scopeID.enemy);
    }

    [Fact]
    public void An_enemy_waits_for_the_end_of_a_chain_and_attacks_whom_its_script_prefers()
    {
        MakeReady(Party);
        Click(Party[0], Party[1]);
        var chain = NextAction();
        Enemies[0].m_useSpNext = false;
        Enemies[0].m_actionDelay = 0;
        Enemies[0].m_actionTarget = Party[2].m_cid;
        MakeReady(Enemies[0]);
        Player.StepUntil(() => chain.m_state == BattleCtrl2_Main.ActionData.State.Done, 10);
        Assert.All(Party, cc => Assert.Equal(ManyHp, cc.hp));
        PlayQueue();
        Assert.Equal(Party[2].m_cid, Party.Single(cc => cc.hp < ManyHp).m_cid);
    }

    [Fact]
    public void Reflected_damage_hits_the_last_of_the_chain_and_uses_up_the_barrier_of_a_skill()
    {
        Click(Enemies[0]);
        Enemies[0].SetAntiDamageStatus(Status.Reflect, 1, 0, true, 0);
        Attack(Party[0], Party[1]);
        Assert.Equal(ManyHp, Enemies[0].hp);
        Assert.Equal([Party[1]], Party.Where(cc => cc.hp < ManyHp));
        Assert.Equal(Status.None, Enemies[0].antiDamageStatus);
    }

    [Fact]
    public void A_repeat_passive_acts_that_often_and_nobody_else_meanwhile()
    {
        Party[0].passive = new MstPassive { type = "repeat", value = 3, param = 1 };
        Click(Enemies[0]);
        MakeReady(Party);
        Click(Party[0]);
        NextAction();
        Click(Party[1]);
        HashSet<int> hps = [];
        Player.StepUntil(() => hps.Add(Enemies[0].hp) is var _ && Fight.m_actions.Count == 0, 20);
        Assert.Equal(3, hps.Count);
        Assert.True(Party[1].IsActionEnable());
    }

    [Fact]
    public void A_trance_copies_the_last_special_and_is_free_without_one()
    {
        Recast(Party[0], Party[0].GetSpecialMagic()!, typeID.statusOnly, scopeID.myself, Status.Trance);
        Recast(Party[1], Party[1].GetSpecialMagic()!, typeID.attack, scopeID.enemyAll);
        Controller.SetSpGaugeForTutorial(3);
        Assert.False(Special(Party[0]).m_tranceJson!.GetBool("result"));
        Assert.Equal(300, Fight.m_playerSp);
        Special(Party[1]);
        int hp = Enemies[0].hp;
        Assert.Equal(Party[1].GetSpecialMagic(), Special(Party[0]).m_magic);
        Assert.Equal(100, Fight.m_playerSp);
        Assert.True(Enemies[0].hp < hp);
    }

    [Fact]
    public void A_special_that_is_cancelled_while_the_page_chooses_targets_gives_back_its_sp_and_the_field()
    {
        Party[0].GetMagicInfo(Party[0].GetSpecialMagic()!.m_id)!.m_targetScript = "weakest";
        Controller.SetSpGaugeForTutorial(1);
        MakeReady(Party[0]);
        Flick(Party[0]);
        Assert.Equal(BattleCtrl2_Main.ActionData.State.TargetScript, NextAction().m_state);
        Kill(Party[0]);
        PlayQueue();
        Assert.Equal(100, Fight.m_playerSp);
        Attack(Party[1]);
        Assert.Contains(Enemies, enemy => enemy.hp < ManyHp);
    }

    [Fact]
    public void A_fighter_that_falls_during_a_chain_uses_one_revival()
    {
        Party[2].SetReraiseStatus(2, 0.5f, 0, CharCtrl2.ReraiseType.Skill, 0, null, null, false);
        MakeReady(Party);
        Click(Party[0], Party[1]);
        NextAction();
        Kill(Party[2]);
        PlayQueue();
        Assert.Equal(ManyHp / 2, Party[2].hp);
        Assert.Equal(1, Party[2].reraiseStatus);
    }

    [Fact]
    public void Sp_regenerates_by_ticks_until_its_time_is_over()
    {
        Fight.SetSpGaugeStatus(true, 25, keepTime: 3.5f, interval: 1, keep_wave: 0);
        Player.Wait(6);
        Assert.Equal(75, Fight.m_playerSp);
        Controller.AddSpGauge(true, -2, false, Vector3.Zero);
        Assert.Equal(0, Fight.m_playerSp);
    }

    [Fact]
    public void The_pages_commands_reach_the_living_and_malformed_ones_are_dropped()
    {
        Kill(Enemies[1]);
        Controller.AdvSkillCB(Json.Parse("""
            { "effect": [{ "posA": "P1", "posDs": ["W1E1", 5, "W1E9", "W1E2"], "state": "defdown", "param": 20 },
                         { "posA": "P1", "posDs": "W1E3", "state": "defdown", "param": 0 },
                         { "posA": "P9", "posDs": "W1E4", "state": "defdown", "param": 20 }],
              "damage": { "posA": "P1", "posDs": "W1E5", "param": 150.7 },
              "charaStatus": { "posA": "P1", "posD": "W1E5", "js_atk": 1.5 } }
            """));
        Assert.Equal([Enemies[0]], Enemies.Where(enemy => enemy.status == Status.DefenseDown));
        Assert.Equal(ManyHp - 150, Enemies[4].hp);
        Assert.Equal(1.5f, Enemies[4].js_atk);
    }

    [Fact]
    public void Skills_before_a_wave_follow_each_other_after_1_4_seconds()
    {
        double begin = Clock.Now;
        Controller.m_advSkill = false;
        Controller.AdvSkillCB(Json.Parse("""
            { "com": "skill2", "skillArray": [{ "pos": "P1", "sid": "ps_nagi01_k" }, { "pos": "P9", "sid": "ps_nagi01_k" },
                                              { "pos": "P2", "sid": "ps_nagi01_k" }, { "pos": "P3", "sid": "ps_nagi01_k" }] }
            """));
        Player.StepUntil(() => Controller.m_advSkill, 9);
        Assert.InRange(Clock.Now - begin, .15 + 2 * 1.4, .15 + 2 * 1.4 + .3);
    }

    [Fact]
    public void A_damage_skill_comes_back_from_a_reflection_and_from_a_counter()
    {
        Enemies[0].SetAntiDamageStatus(Status.Reflect, 0.5f, 0, true, 0);
        Enemies[1].SetAntiDamageStatus(Status.Counter, 0.5f, 0, true, 0);
        var skill = SkillInfo.ReadJson("""{ "mst_skill_id": "k", "skill_type1": "damage", "skill_value1": 1000, "skill_scope1": "enemy_all" }""");
        var task = Controller.StartTask(Controller._ApplySkill(skill, "", Party[0], Party, Enemies));
        Player.StepUntil(() => task.IsDone, 3);
        Assert.Equal([0, 1000, 1000, 1000], new[] { Enemies[0], Enemies[1], Enemies[2], Party[0] }.Select(cc => ManyHp - cc.hp));
    }

    [Theory]
    [InlineData("myself,friend_all", false, "P2 P1 P3 P4 P5")]
    [InlineData("friend_all", true, "P1 P2 P3 P4 P5")]
    [InlineData("friend_other_all", true, "P3 P4 P5")]
    [InlineData("enemy_chara_spirit", false, "W1E4 W1E5")]
    [InlineData("en_uo", false, "W1E1 W1E2 W1E3")]
    [InlineData("enemy_over_lv,enemy_less_lv", false, "W1E1 W1E2 W1E3 W1E4 W1E5")]
    public void Scopes_select(string words, bool livingOnly, string expected)
    {
        Kill(Party[0]);
        var selected = BattleCtrl2.GetScopeList(Party[1], [.. ScopeType.MakeList(words)], Enemies[0].GetLevel(), Party, Enemies, livingOnly)!;
        Assert.Equal(expected, string.Join(' ', selected.Select(cc => cc.posId)));
    }

    BattleCtrl2_Main.ActionData.One Special(CharCtrl2 cc)
    {
        MakeReady(cc);
        Flick(cc);
        var member = NextAction().m_exe[^1];
        PlayQueue();
        return member;
    }
}
