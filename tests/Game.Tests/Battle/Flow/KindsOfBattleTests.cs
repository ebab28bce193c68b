/*
 * Plays shipped stages of each kind and checks how they are won, lost or timed out, and what they
 * leave behind. A test starts a stage, often with strong decks or a shortened clock, plays to a
 * phase or presses a dialog's buttons, and mostly ends with Finish. Finish fights to the result,
 * checks it, takes the win record and plays back to the scene after the battle. Later fights in
 * the same test then see what the server kept, such as raid hp or event levels.
 */
using static GlassTide.BattleCtrl2;

namespace GlassTide.Tests;

/// <summary>Each kind of battle with its shipped stage, played from the hand-off to the scene that it returns to.</summary>
public class KindsOfBattleTests : BattleTest
{
    /// <summary>The shipped legs cost nothing, so only a debt is too little for them.</summary>
    const int TooLittleBP = -1;

    [Theory]
    [InlineData("e1_1", "event")]
    [InlineData("t1", "event")]
    [InlineData("t2", "event")]
    [InlineData("t3", "event_timeout")]
    [InlineData("d1_5", "exploration")]
    [InlineData("a1_5", "event")]
    public void A_quest_without_rules_of_its_own_is_won_by_killing_everybody(string stage, string type)
    {
        StartFight(stage, StrongDecks);
        // The enemies of all waves are counted before the fight, and the record must name just as
        // many killed.
        int enemies = Info.questInfo!.stages!.Sum(wave => wave.m_enemy.Length);
        var record = Finish(Result.Win);
        Assert.Equal((type, enemies), (Info.questType, record.killenemies.Length));
    }

    [Fact]
    public void Holding_out_wins_a_timed_quest()
    {
        // Nobody attacks, so only the clock can end the quest; the record still reports 1, a win.
        StartFight("q2_2", StrongDecks, StageKey("limittime", 5));
        Assert.Equal(1, Finish(Result.Timeup, attacks: false).result);
    }

    [Fact]
    public void The_clock_loses_a_time_out_quest_and_a_continue_winds_it_up_again()
    {
        StartFight("t3", StrongDecks, StageKey("limittime", 5));
        Battle.PlayUntil(ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        // This accepts the offer to continue, after which the clock must show its full 5 seconds
        // again.
        Player.TapWhenReady("button_yes_m");
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.Equal(5, Controller.m_battleMain.m_timelimit, .1f);
    }

    [Theory]
    [InlineData("t4")]
    [InlineData("t5")]
    public void The_fall_of_their_captain_or_monolith_wins_with_others_still_standing(string stage)
    {
        StartFight(stage, StrongDecks);
        // Each side has exactly one such unit, or Single fails.
        var (ours, theirs) = (Controller.m_player.Single(IsKey), Controller.m_enemy.Single(IsKey));
        Assert.Equal(4, ours.posNo);
        theirs.SetHP(1);
        // The tap puts the sight on the weakened unit, so it falls first. A record with a single
        // kill then shows that the others were still standing.
        Player.TapAt(Gallery.BattlePlayer.PlaceOf(theirs));
        Assert.Single(Finish(Result.ForceWin).killenemies);
    }

    [Theory]
    [InlineData("t4")]
    [InlineData("t5")]
    public void The_fall_of_our_captain_or_monolith_loses(string stage)
    {
        StartFight(stage, StrongDecks);
        Controller.m_player.Single(IsKey).SetHP(1);
        Battle.PlayUntil(ProcPhase.StageResult_Lose, attacks: false);
        // Somebody is still alive, so the defeat came from the fall of this one unit and not from
        // that of the whole party.
        Assert.Contains(Controller.m_player, unit => !unit.IsDead());
    }

    [Fact]
    public void Two_decks_take_the_waves_in_turn_and_keep_their_wounds()
    {
        StartFight("t7", StrongDecks);
        string first = Party();
        // The first deck is hurt in wave 0, sits out wave 1 and returns in wave 2. Its first
        // fighter must then be neither healed to 1 nor dead.
        Controller.m_player[0].SetHP(Controller.m_player[0].hpmax / 2);
        FightToWave(1);
        Assert.NotEqual(first, Party());
        FightToWave(2);
        Assert.Equal(first, Party());
        Assert.InRange(Controller.m_player[0].GetHPf(), .1f, .9f);
        Assert.Equal("", Finish(Result.Win).mvp);

        static string Party() => string.Join(' ', Controller.m_player.Select(unit => unit.m_cid));
    }

    [Fact]
    public void A_kill_count_ends_with_its_clock()
    {
        StartFight("k1", StrongDecks, StageKey("limittime", 20));
        // The time runs out before all enemies have fallen, so the upper bound has to stay below
        // their full number.
        Assert.InRange(Finish(Result.Timeup).killenemies.Length, 5, 39);
    }

    [Fact]
    public void A_skill_that_lengthens_the_time_limit_does_so_once_a_battle()
    {
        Battle.Cards = ["ps_gen02"];
        StartFight("k1", StrongDecks);
        // The limit is read after the skill has lengthened it. Were it lengthened again in the
        // second wave, it would rise above this value.
        float limit = Controller.m_battleMain.m_timelimit;
        Assert.InRange(limit, 100, 110);
        FightToWave(1);
        Assert.InRange(Controller.m_battleMain.m_timelimit, 0, limit);
    }

    [Fact]
    public void The_clock_of_a_challenge_counts_up()
    {
        StartFight("e3_1", StrongDecks);
        var record = Finish(Result.Win);
        Assert.InRange(record.cleartime, 1, 120);
        Assert.InRange(record.resthp, 1, 100);
    }

    [Theory]
    [InlineData("r1")]
    [InlineData("r2")]
    [InlineData("t6")]
    public void The_wounds_of_a_raid_boss_last_to_the_next_battle(string stage)
    {
        StartFight(stage, StageKey("limittime", 12));
        int before = Controller.m_raidHP;
        long left = Finish(Result.Timeup).raid_hp;
        // The boss must have lost something in these 12 seconds without being broken. The next
        // fight has to begin with no more than what was reported.
        Assert.InRange(left, 1, before - 1);
        StartFight(stage);
        Assert.InRange(Controller.m_raidHP, 1, left);
    }

    [Fact]
    public void Breaking_a_raid_boss_wins()
    {
        // So few hp make the break come quickly; it counts as ForceWin, with nothing left in the
        // record.
        StartFight("r2", StrongDecks, StageKey("raid_hp", 100));
        Assert.Equal(0, Finish(Result.ForceWin).raid_hp);
    }

    [Fact]
    public void A_relay_goes_on_by_the_chosen_legs_with_the_same_party()
    {
        StartFight("l1_1", StrongDecks);
        var party = Controller.m_player;
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        // The second leg on offer is chosen here, which leads to l1_2b. Without a choice, go_on
        // takes the first, as the test about BP shows with l1_2a.
        Player.TapWhenReady(SceneObject.All<BattleRelaySelect>()[1].Owner);
        Player.Wait(.5);
        Player.TapWhenReady("go_on");
        Battle.PlayUntil(ProcPhase.Battle);
        // The party is an array and compared by reference, so it must be carried over and not
        // built anew for the next leg.
        Assert.Equal(("l1_2b", 4, party), (Info.questId, Controller.m_enemy.Length, Controller.m_player));
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Player.TapWhenReady("go_on");
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.Equal("l1_3", Info.questId);
        // The record adds up the kills of all three legs, 16 in all.
        Assert.Equal(5 + 7 + 4, Finish(Result.Win).killenemies.Length);
    }

    [Fact]
    public void Retiring_from_a_relay_asks_first_and_shows_the_results()
    {
        StartFight("l1_1", StrongDecks);
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Player.TapWhenReady("retire");
        // Button1 takes the question back and leads to the choice again; only Button2 really
        // retires.
        Player.TapWhenReady("Button1");
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Player.TapWhenReady("retire");
        Player.TapWhenReady("Button2");
        Battle.FightUntil(() => SceneObject.All<Label>().Exists(label => label.Text == "ひとやすみ"));
        // Retiring ends with the result Win while the win flag stays false, so both have to be
        // looked at to tell it from a won relay.
        Assert.Equal((Result.Win, false), (Controller.m_questResult, Controller.m_winFlag));
        Battle.PlayUntil(ProcPhase.QuestResult_End);
        Battle.PlayToTheEnd();

        // That was no defeat, after which the guide would tell how to become stronger.
        Scenes.Load(Mission_Top2.Scene);
        Player.StepUntil(() => Gallery.Pupil.GuideWords().Contains("次の任務"), 10, "the guide");
    }

    [Fact]
    public void A_party_that_is_short_of_BP_recovers_it_and_goes_on_with_the_relay()
    {
        StartFight("l1_1", StrongDecks, reply => reply["player"]!["bp"] = TooLittleBP);
        int jewels = ParamWatcher.GetJewelCount();
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Player.TapWhenReady("go_on");
        // Declining the recovery must cost nothing, which the unchanged number of jewels shows
        // before the second try.
        Player.TapWhenReady("Button1");
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Assert.Equal(jewels, ParamWatcher.GetJewelCount());
        Player.TapWhenReady("go_on");
        Player.TapWhenReady("Button2");
        Player.Wait(1);
        Player.TapWhenReady("Button1");
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Player.Wait(.5);
        Player.TapWhenReady("go_on");
        Battle.PlayUntil(ProcPhase.Battle);
        // The recovery was paid for with 5 jewels, and the relay went on to its first leg on
        // offer.
        Assert.Equal(("l1_2a", jewels - 5), (Info.questId, ParamWatcher.GetJewelCount()));
    }

    [Fact]
    public void A_relay_whose_event_has_ended_meanwhile_closes_with_its_results()
    {
        StartFight("l1_1", StrongDecks, reply =>
        {
            reply["player"]!["bp"] = TooLittleBP;
            // Without items the party has no other means to recover, and the end date below lies
            // in the past, so go_on can only lead to the results.
            reply["player"]!["items"] = Json.Array();
        });
        Info.SetEventData(new() { ["enddate"] = "2001/01/01 00:00:00" });
        Battle.PlayUntil(ProcPhase.Relay_ActionSelect);
        Player.TapWhenReady("go_on");
        Player.TapWhenReady("Button2");
        Player.TapWhenReady("Button1");
        Finish(Result.Win, isWon: false);
    }

    [Fact]
    public void Each_win_raises_the_level_of_an_event_once_however_often_it_is_reported()
    {
        var levels = new List<int>();
        for (int round = 0; round < 3; round++)
        {
            StartFight("t1", StrongDecks, FirstWaves(1));
            levels.Add(Controller.m_enemy[0].GetLevel());
            // Finish has already reported this record while it played through the results, so this
            // is the second report. The level must still rise by one a round, such as 10, 11, 12.
            Ask(Service.event_battlewin(Finish(Result.Win)));
        }
        Assert.Equal([levels[0], levels[0] + 1, levels[0] + 2], levels);
    }

    [Fact]
    public void A_training_pays_experience_once_however_often_it_is_reported()
    {
        StartFight("tr_toma", StrongDecks);
        Assert.Equal(BGM_TRAINING, Music);
        // Both values are read before the win is settled. They rise by 400 once, and must be the
        // same after the record is sent again.
        var (nagi, player) = Experience();
        var record = Finish(Result.Win);
        Assert.Equal((nagi + 400, player + 400), Experience());
        Service.StartTask(Service.ExCall(Service.trainingwin(record), null, false));
        Player.Wait(1);
        Assert.Equal((nagi + 400, player + 400), Experience());

        static (long Nagi, long Player) Experience() =>
            (Owned["charas"]!.Items.First(chara => chara.GetText("mst_chara_id") == "nagi").GetLong("chara_exp"), ParamWatcher.player!.GetLong("exp"));
    }

    [Fact]
    public void A_duel_plays_itself_faster_and_gives_the_clock_back()
    {
        Battle.HandOver("duel", reply =>
        {
            StrongDecks(reply);
            // The scale is given in percent, so 200 makes the clock run at 2. It must be back at 1
            // after the duel, or the screens after it would run fast too.
            reply["stage"]!["timescale"] = 200;
        }, BattleInfo2.NPCCmd.Auto);
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.Equal(2, Clock.Scale);
        Assert.Equal(1, Finish(Result.Win, attacks: false).result);
        Assert.Equal(1, Clock.Scale);
        Assert.True(ParamWatcher.player!.GetLong("rank_point") > 0, "the win was not settled");
    }

    [Fact]
    public void A_lost_duel_offers_no_continue_and_still_shows_its_result()
    {
        StartFight("duel");
        Battle.FightUntil(() => SceneObject.All<Label>().Exists(label => label.Text == "参りました"), attacks: false);
        // The record reports a defeat as 2, where the wins above report 1.
        Assert.Equal((Result.Lose, 2), (Controller.m_questResult, Controller.MakeWinRecord().result));
        Battle.PlayUntil(ProcPhase.QuestResult_End);
        Battle.PlayToTheEnd();
    }

    static bool IsKey(CharCtrl2 unit) => unit.IsCaptain() || unit.IsMonolith();

    /// <summary>
    /// The index counts from 0, so 1 is the second wave. The phase is awaited as well, since the
    /// new wave's fighters are not ready to be looked at before it.
    /// </summary>
    void FightToWave(int index) => Battle.FightUntil(() => Info.stageIndex == index && Battle.Phase == ProcPhase.Battle);

    /// <summary>Plays through the results and back; returns what was reported.</summary>
    EndPoints.battlewin_arg Finish(Result expected, bool attacks = true, bool isWon = true)
    {
        // The fight stops at the first of these phases, where the result is decided but the battle
        // still exists.
        Battle.FightUntil(() => Battle.Phase is ProcPhase.QuestResult_Send or ProcPhase.QuestResult_DestroyObjects or ProcPhase.StageResult_Lose, attacks);
        Assert.Equal((expected, isWon), (Controller.m_questResult, Controller.m_winFlag));
        // The record is made from the live battle, so it has to be taken before the results are
        // played through and the scene is left.
        var record = Controller.MakeWinRecord();
        Battle.PlayUntil(ProcPhase.QuestResult_End);
        Battle.PlayToTheEnd();
        return record;
    }
}
