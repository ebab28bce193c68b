using static GlassTide.BattleCtrl2;

namespace GlassTide.Tests;

/// <summary>Every way through a story quest, from the hand-off to the scene that it returns to.</summary>
public class WayThroughTests : BattleTest
{
    [Fact]
    public void A_story_quest_leads_through_its_talks_waves_and_results_and_back()
    {
        Battle.HandOver("q1_1");
        Player.StepUntil(() => Scenes.Active.Name == ADVCtrl.Scene, 5, "the talk before the quest");
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.Equal(("P1 P2 P3 P4 P5", "W1E1 W1E2"), (Positions(Controller.m_player), Positions(Controller.m_enemy)));
        Assert.Equal((BGM_MAIN, false), (Music, SceneLoader.s_inst!.IsLoadingGUIOn()));
        var party = Controller.m_player;

        Battle.FightUntil(() => Info.stageIndex == 1 && Battle.Phase == ProcPhase.Battle);
        Assert.Equal(party, Controller.m_player);
        Assert.Equal("W2E1 W2E2 W2E3", Positions(Controller.m_enemy));

        Battle.PlayUntil(ProcPhase.QuestResult_AdvWait);
        var record = Controller.MakeWinRecord();
        Assert.Equal((Result.Win, BGM_RESULT, 1, 5), (Controller.m_questResult, Music, record.result, record.killenemies.Length));
        Assert.Contains(record.mvp, record.alive);
        Assert.Contains("support", record.alive);

        Battle.FightUntil(() => Scenes.Active.Name == ADVCtrl.Scene);
        Assert.Equal((null, -1), (Info.questInfo, Info.supportUserId));
        Battle.PlayToTheEnd();
        Assert.Empty(Info.GetLoadedVoiceDataNames());
    }

    [Fact]
    public void The_last_wave_brings_its_boss_with_music_of_its_own()
    {
        StartFight("q1_4", StrongDecks);
        Battle.FightUntil(() => Info.IsLastStage() && Battle.Phase == ProcPhase.Battle);
        Assert.True(Controller.IsBossStage());
        Assert.StartsWith(BGM_BOSS, Music);
        Battle.PlayToTheEnd();
    }

    [Fact]
    public void A_continue_brings_the_party_back_whole_and_leaves_the_enemies_as_they_were()
    {
        StartFight("q1_2", StrongEnemies);
        var enemies = Controller.m_enemy;
        enemies[0].SetHP(1);
        Player.TapAt(Gallery.BattlePlayer.PlaceOf(enemies[0]));
        Battle.FightUntil(enemies[0].IsDead);
        Battle.PlayUntil(ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        Assert.Equal(BGM_LOSE, Music);
        int[] wounds = [.. enemies.Select(unit => unit.hp)];

        Player.TapWhenReady("button_yes_m");
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.All(Controller.m_player, unit => Assert.Equal(unit.hpmax, unit.hp));
        Assert.Equal(wounds, Controller.m_enemy.Select(unit => unit.hp));
        Assert.Equal(BGM_MAIN, Music);
        var progress = Json.Parse("{" + PlayerPrefsEnc.Decode(Settings.GetString(CrashWatch.Progress), 1))!;
        Assert.Equal(wounds, progress["enemy"]!.Items.Select(entry => (int)entry.GetLong("hp")));

        foreach (var unit in enemies.Skip(1))
            unit.SetHP(1);
        Battle.FightUntil(() => Info.stageIndex == 1 && Battle.Phase == ProcPhase.Battle);
        Assert.Equal(3, Controller.m_killEnemies.Count);
    }

    [Fact]
    public void A_loss_without_a_continue_returns_without_results_or_the_closing_talk()
    {
        StartFight("q1_1", StrongEnemies, StageKey("talk2", "story=q1_1_b"));
        Battle.PlayUntil(ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        Player.TapWhenReady("button_no_m");
        Player.TapWhenReady("Button2");
        AssertLeavesAtOnce();
    }

    [Fact]
    public void Giving_up_returns_at_once()
    {
        StartFight("q1_1");
        GiveUp();
        AssertLeavesAtOnce();
    }

    [Fact]
    public void An_earlier_failure_of_the_service_does_not_cost_the_win()
    {
        StartFight("q1_1", StrongDecks, FirstWaves(1));
        Service.Refuse();
        Battle.PlayUntil(ProcPhase.QuestResult_AdvWait);
        Assert.Equal(Result.Win, Controller.m_questResult);
    }

    [Fact]
    public void A_reply_without_a_quest_leads_straight_back()
    {
        Battle.HandOver("q1_1", reply => reply.Remove("battle_id"));
        Battle.PlayToTheEnd();
        Assert.False(SceneLoader.s_inst!.m_LoadingGUID);
    }

    [Fact]
    public void Without_a_reply_the_loader_asks_for_the_quest_and_its_support_itself()
    {
        Battle.HandOver("q1_1", reply => reply.Remove("battle_id"));
        Battle.PlayToTheEnd();
        Info.SetQuestIdFromChapter(new() { m_questId = "q1_2", m_supportUserId = Info.supportUserId });
        Battle.OpenLoader();
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.Equal((5, 3), (Controller.m_player.Length, Controller.m_enemy.Length));
    }

    /// <summary>ROUNDS=50 goes on for longer.</summary>
    [Fact]
    public void Quest_after_quest_piles_nothing_up()
    {
        int rounds = int.Parse(Environment.GetEnvironmentVariable("ROUNDS") ?? "2");
        After(1);
        var before = After(1);
        var after = After(rounds);
        Assert.Equal("", string.Join("\n", after.GrownSince(before, by: rounds)));
        Assert.InRange(after.Bytes, 0, before.Bytes + (4 << 20));

        Census After(int quests)
        {
            for (int i = 0; i < quests; i++)
            {
                StartFight("q1_4", StrongDecks);
                Battle.Special(1);
                Battle.PlayToTheEnd();
                Player.Wait(3);
            }
            return new Census(typeof(Beginning).Assembly);
        }
    }

    static string Positions(CharCtrl2[] side) => string.Join(' ', side.Select(unit => unit.posId));

    void AssertLeavesAtOnce()
    {
        Battle.FightUntil(() => !BattleCtrl2.s_inst || Controller.m_resultCtrl, attacks: false);
        Assert.Equal(BtlNextSc.Scene, Scenes.Active.Name);
        Battle.PlayToTheEnd();
        Assert.False(Settings.Has(CrashWatch.Progress));
    }
}
