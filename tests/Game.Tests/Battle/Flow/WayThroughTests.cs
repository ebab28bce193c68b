/*
 * Drives quests through the real scenes and checks what each way out leaves behind: win, loss,
 * continue, giving up, a cut-off and a refused report. Tests shape the quest reply with changes
 * such as StrongDecks, FirstWaves or StageKey, step the game to a phase or condition, and then
 * read the controller, the shared Info, the saved settings or the server state. Changes to the
 * reply must be passed in when the fight starts, because the waves are built from it.
 */
using static GlassTide.BattleCtrl2;

namespace GlassTide.Tests;

/// <summary>Every way through a story quest, from the hand-off to the scene that it returns to.</summary>
public class WayThroughTests : BattleTest
{
    [Fact]
    public void A_scripted_special_gets_its_extra_resources_before_the_fight_and_missing_ones_hold_nobody_up()
    {
        // The row sits in a shared table, so the finally block resets it even when the fight fails
        // to start. The spaces round the separators are part of the test.
        var special = ParamWatcher.mst_magic_array[ParamWatcher.mst_persona_array["ps_nagi01"]!.special_id]!;
        special.js_extend = "zmb: nosound , tex: emote , prefab: nobundle";
        try
        {
            StartFight("q1_1");
        }
        finally
        {
            special.js_extend = "";
        }
        // Reaching this line means that the fight began despite the missing bundle, which only
        // shows up in the log.
        ExpectLog("\"nobundle\"");
    }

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
        // The party must be the same fighters in the second wave, while the enemies are replaced.
        Assert.Equal(party, Controller.m_player);
        Assert.Equal("W2E1 W2E2 W2E3", Positions(Controller.m_enemy));

        Battle.PlayUntil(ProcPhase.QuestResult_AdvWait);
        var record = Controller.MakeWinRecord();
        // Five kills are the two enemies of the first wave and the three of the second.
        Assert.Equal((Result.Win, BGM_RESULT, 1, 5), (Controller.m_questResult, Music, record.result, record.killenemies.Length));
        Assert.Contains(record.mvp, record.alive);
        Assert.Contains("support", record.alive);

        Battle.FightUntil(() => Scenes.Active.Name == ADVCtrl.Scene);
        // Null and -1 mean that neither a quest nor a supporter is held any more. The closing talk
        // is still to come.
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
        // One enemy is weakened and targeted so that it dies before the party loses. The wounds
        // then include a zero, and the continue must not revive that enemy.
        enemies[0].SetHP(1);
        Player.TapAt(Gallery.BattlePlayer.PlaceOf(enemies[0]));
        Battle.FightUntil(enemies[0].IsDead);
        Battle.PlayUntil(ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        Assert.Equal(BGM_LOSE, Music);
        int[] wounds = [.. enemies.Select(unit => unit.hp)];

        Player.StepUntil(() => SceneObject.All<BtlRetryWindow>().Any(), 2, "the offer");
        Assert.DoesNotContain("共鳴石", SceneObject.All<BtlRetryWindow>().Single().labText.Text);
        Player.TapWhenReady("button_yes_m");
        Battle.PlayUntil(ProcPhase.Battle);
        Assert.All(Controller.m_player, unit => Assert.Equal(unit.hpmax, unit.hp));
        Assert.Equal(wounds, Controller.m_enemy.Select(unit => unit.hp));
        Assert.Equal(BGM_MAIN, Music);
        // The stored text lacks its opening brace, so one is put in front before it is parsed. The
        // record has to match the wounds after the continue, not the full health at the start.
        var progress = Json.Parse("{" + PlayerPrefsEnc.Decode(Settings.GetString(CrashWatch.Progress), 1))!;
        Assert.Equal(wounds, progress["enemy"]!.Items.Select(entry => (int)entry.GetLong("hp")));

        // The survivors are left with one HP to end the wave quickly. The count of three covers
        // the whole first wave, so the kill from before the continue is still counted, and only
        // once.
        foreach (var unit in enemies.Skip(1))
            unit.SetHP(1);
        Battle.FightUntil(() => Info.stageIndex == 1 && Battle.Phase == ProcPhase.Battle);
        Assert.Equal(3, Controller.m_killEnemies.Count);
    }

    [Fact]
    public void A_loss_without_a_continue_returns_without_results_or_the_closing_talk()
    {
        // The quest is given a closing talk on purpose, as otherwise there would be none to skip.
        StartFight("q1_1", StrongEnemies, StageKey("talk2", "story=q1_1_b"));
        Battle.PlayUntil(ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        Player.TapWhenReady("button_no_m");
        Player.TapWhenReady("Button2");
        AssertLeavesAtOnce();

        // The guide tells what would help, but only once.
        foreach (string words in (string[])["「カード強化」", "次の任務"])
        {
            Scenes.Load(Mission_Top2.Scene);
            Player.StepUntil(() => Gallery.Pupil.GuideWords().Contains(words), 10, words);
        }
    }

    [Fact]
    public void Giving_up_returns_at_once()
    {
        StartFight("q1_1");
        GiveUp();
        AssertLeavesAtOnce();
    }

    [Fact]
    public void A_battle_that_names_no_way_back_ends_at_home()
    {
        BtlNextSc.Exec(new BtlNextSc.ExecParam());
        Player.StepUntil(() => Scenes.Active.Name == MyPageV2Kicker.Scene, 5, "home");
        ExpectLog("names no screen to return to");
    }

    [Fact]
    public void An_earlier_failure_of_the_service_does_not_cost_the_win()
    {
        StartFight("q1_1", StrongDecks, FirstWaves(1));
        // The refusal falls between the start of the fight and its result, so the win has to get
        // through after it.
        Service.Refuse();
        Battle.PlayUntil(ProcPhase.QuestResult_AdvWait);
        Assert.Equal(Result.Win, Controller.m_questResult);
    }

    /// <summary>
    /// The expected wins depend on whether the cleared wave was the last: with one wave the win is
    /// recorded, with two the same moment records none.
    /// </summary>
    [Theory]
    [InlineData("q1_1", 1, 1)]
    [InlineData("q1_1", 2, 0)] // another wave would follow
    [InlineData("l1_1", 1, 1)]
    public void A_window_that_closes_right_after_the_last_hit_does_not_cost_the_win(string stage, int waves, int wins)
    {
        StartFight(stage, StrongDecks, FirstWaves(waves));
        // This stops in the gap where the fight is decided but no result is set yet, which the
        // next assertion confirms. Closing the window any later would not test that gap.
        Battle.FightUntil(Controller.BattleIsUp);
        Assert.Equal(Result.None, Controller.GetStageResult());
        CloseWindow();
        Assert.Equal(wins, SaveCommit.ReadServerState()["battles"]?.GetLong("wins") ?? 0);
    }

    /// <summary>
    /// Someone who has already asked becomes a friend at once and appears in the friend list.
    /// Anyone else gets a request, which appears in the list of sent ones.
    /// </summary>
    [Theory]
    [InlineData("q1_1", false, "申請を行いました")]
    [InlineData("tr_toma", true, "フレンドになりました")]
    public void A_stranger_who_helped_can_be_asked_to_be_a_friend(string quest, bool hasAsked, string answer)
    {
        long stranger = Shipped("support_select")["support"]!.Items.First(person => person.GetLong("is_friend") == 0).GetLong("user_id");
        // The bond is written before the fight, so that the state is known when the request is
        // made at the end.
        SaveCommit.Write(null, null, new() { ["friends"] = new Json { [$"{stranger}"] = new Json { ["bond"] = hasAsked ? "Asking" : "Stranger" } } });
        Battle.TakesStranger = true;
        StartFight(quest, StrongDecks, FirstWaves(1));
        Assert.Equal(stranger, Info.supportUserId);
        Battle.PlayUntil(ProcPhase.QuestResult_ReqFriend_Wait);
        Player.TapWhenReady("request");
        Player.StepUntil(() => SceneObject.All<Label>().Any(label => label.Text.Contains(answer)), 3, "the answer");
        Player.TapWhenReady("Button1");
        Battle.PlayToTheEnd();
        Assert.Contains(Ask(hasAsked ? Service.friendlist() : Service.friendrequestsendlist())["friends"]!.Items,
            person => person.GetLong("user_id") == stranger);
    }

    [Fact]
    public void A_battle_that_is_cut_off_costs_nothing_and_leaves_nothing_to_the_next()
    {
        Battle.HandOver("q1_2", StrongEnemies);
        // What the player owns is kept as text and compared after the cut-off, so a continue that
        // was charged for would show.
        string belongings = Owned.ToText();
        Battle.PlayUntil(ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        Player.TapWhenReady("button_yes_m");
        Battle.PlayUntil(ProcPhase.Battle);
        Scenes.Load(Gallery.BattlePlayer.ReturnScene);
        Player.Wait(1);
        // The progress entry survives a cut-off, unlike a regular end. The next fight must start
        // at full health all the same.
        Assert.Equal((belongings, true), (Owned.ToText(), Settings.Has(CrashWatch.Progress)));
        StartFight("q1_2");
        Assert.All(Controller.Fighters, unit => Assert.Equal(unit.hpmax, unit.hp));
    }

    [Fact]
    public void A_report_that_is_refused_is_told_and_restarts_the_game()
    {
        // The changed id makes the service refuse the report of the win, though the fight itself
        // runs normally.
        StartFight("tr_toma", StrongDecks, FirstWaves(1), reply => reply["battle_id"] = "unknown");
        Battle.FightUntil(ErrDlg.IsOpening);
        Player.TapWhenReady("Errors/Button1");
        Player.StepUntil(() => Scenes.Active.Name == Scenes.First);
    }

    [Fact]
    public void A_point_story_that_is_due_follows_the_closing_talk()
    {
        StartFight("e1_1", StrongDecks, FirstWaves(1), StageKey("talk2", "story=q1_1_b"));
        // The story asks for zero points, so it is due without any being earned, and the far-off
        // end date keeps the event open.
        var story = new Json { ["point"] = 0, ["script"] = "story=q1_1_a" };
        Info.SetEventData(new() { ["point_mst_item_id"] = "ev_stamp", ["enddate"] = "9999/12/31 00:00:00", ["point_community"] = Json.Array(story) });
        Battle.FightUntil(() => Scenes.Active.Name == SceneRelay.Scene);
        Player.StepUntil(() => Scenes.Active.Name == ADVCtrl.Scene);
        Assert.Equal((Gallery.BattlePlayer.ReturnScene, false), (ADVCtrl.nextScene, ADVCtrl.skip_btn_on));
        Assert.Contains("q1_1_a", ADVCtrl.s_htmlUrl);
    }

    [Fact]
    public void A_progress_record_takes_a_battle_up_where_it_was_left()
    {
        // Index 1 is the second wave, hence the W2 names. An enemy with 0 HP stays in its place as
        // dead, and the damage total is too large for 32 bits, so it must be carried as a long.
        var record = Json.Parse("""
            {"stageIndex": 1, "killCount": 3, "sp": 1.5, "killenemies": ["a", "b", "c"], "rewardInterim": {"Present": 2},
             "player": {"P1": {"damageTotal": 5000000000}}, "enemy": {"W2E1": {"hp": 7}, "W2E2": {"hp": 0}, "W2E3": {"hp": 9}}}
            """);
        StartFight("q1_2", _ =>
        {
            // Both values are set while the reply is being changed, so they are in place before
            // the fighters are made.
            Settings.SetString(CrashWatch.Progress, "kept");
            CrashWatch.jo1 = record;
        });
        Assert.Equal([7, 0, 9], Controller.m_enemy.Select(unit => unit.hp));
        Assert.Equal((3, 1.5f, 2), (Controller.m_killEnemies.Count, Controller.GetSpGaugeCountF(true), Controller.m_rewardInterim.m_numPresent));
        Assert.Equal(5_000_000_000, Controller.m_player[0].m_damageTotal);
        Battle.PlayToTheEnd();
    }

    [Fact]
    public void A_battle_that_is_torn_down_gives_back_what_it_held()
    {
        // The altered time scale must be back at 1 after the scene is dropped, the quest let go
        // and the card's asset unloaded. The fight that follows shows that everything can be
        // loaded again.
        StartFight("duel", StageKey("timescale", 300));
        Scenes.Load(Gallery.BattlePlayer.ReturnScene);
        Player.Wait(1);
        Assert.Equal((1, null), (Clock.Scale, Info.questInfo));
        Assert.Null(AssetBundleMan.s_inst!.FindAsset("S_ps_nagi01_s"));
        StartFight("q1_1", FirstWaves(1));
        Battle.PlayToTheEnd();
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
        // This first pass ends without a battle. Afterwards only the quest and supporter ids are
        // set, so the loader has to fetch the rest.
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
        // The first fights still meet lines that nobody has said yet.
        After(4);
        // The measure is taken after a single further quest, and the second one after the chosen
        // number of rounds. Memory may grow by 4 MiB at most (4 << 20 = 4,194,304 bytes), however
        // many rounds are played.
        var before = After(1);
        var after = After(rounds);
        Assert.Equal("", string.Join("\n", after.GrownSince(before, by: rounds)));
        Assert.InRange(after.Bytes, 0, before.Bytes + (4 << 20));

        Census After(int quests)
        {
            for (int i = 0; i < quests; i++)
            {
                // The same fight each time: a move that a figure has not made before binds more of its bones, once.
                Chance.Seed(0);
                StartFight("q1_4", StrongDecks);
                Battle.Special(1);
                Battle.PlayToTheEnd();
                Player.Wait(3);
            }
            return new Census(typeof(Beginning).Assembly);
        }
    }

    /// <summary>
    /// A name such as W2E3 stands for the third enemy of the second wave, so the joined text checks
    /// number, order and wave at once.
    /// </summary>
    static string Positions(CharCtrl2[] side) => string.Join(' ', side.Select(unit => unit.posId));

    void AssertLeavesAtOnce()
    {
        // Waiting ends when the battle is gone or when a result screen exists. In the second case
        // the active scene would still be the battle's, so the next assertion fails if results are
        // shown.
        Battle.FightUntil(() => !BattleCtrl2.s_inst || Controller.m_resultCtrl, attacks: false);
        Assert.Equal(BtlNextSc.Scene, Scenes.Active.Name);
        Battle.PlayToTheEnd();
        Assert.False(Settings.Has(CrashWatch.Progress));
    }
}
