/*
 * Starts battles through Service and checks what they are made of: stages, decks, supports, traits
 * and enemy levels. The first test goes through the shipped battle files and follows their
 * references to bundles, music and enemy cards. The later ones use a few stages and watch what a
 * battle leaves behind in the save and in battlelevel.data, the file where event levels are kept
 * between battles.
 */
namespace GlassTide.Tests;

public class LocalBattleTests : LocalTest
{
    [Fact]
    public void Every_listed_stage_begins_a_battle_with_every_support()
    {
        var list = Ask(Service.chapters());
        // A group without a list of stages stands for itself, so an event that is directly
        // playable is counted too. Entries without a stage id and those of type pvp are dropped.
        var stages = list["chapters"]!.Items.Concat(list["events"]!.Items).SelectMany(group => group.GetArray("stages")?.Items ?? [group])
            .Where(stage => stage.Has("mst_stage_id") && stage.GetText("type") != "pvp");
        var supports = Ask(Service.support_select(""));
        Assert.Equal((true, false), (supports.Has("decks"), supports.Has("personas")));
        TeamInfo.jsontext = supports.ToText();
        var files = Directory.GetFiles(Path.Combine(Folders.Program, "api", "battle_start")).Select(Path.GetFileNameWithoutExtension).ToList();
        // The first argument is the larger set: each listed stage needs a file, but a file may
        // exist without being listed. The loop plays those as well.
        Assert.Subset(files.ToHashSet(), stages.Select(stage => (string?)stage.GetText("mst_stage_id")).ToHashSet());
        foreach (var (i, id) in files.Index())
        {
            // The remainder goes round the supports: with three of them, files 0 to 4 borrow 0, 1,
            // 2, 0 and 1. Every support gets its turn if there are at least as many files.
            var lent = supports["support"]![i % supports["support"]!.Count];
            var quest = QuestInfo.ReadJson(Ask(Service.battle(id!, JsonUtil.GetInt(lent, "user_id"))))!;
            Assert.True(quest.IsAvailable(), id);
            Assert.Equal([1, 2, 3, 4, 5], quest.deck!.m_charas!.Select(chara => chara.m_position));
            // The borrowed character takes the fifth place, after the player's own four.
            Assert.Equal((lent.GetText("mst_persona_id"), 1), (quest.deck.m_charas![4].m_cardId, quest.deck.m_charas[4].m_isSupport));
            Assert.True(File.Exists(Path.Combine(Folders.Program, "AssetBundles", $"bg_{quest.bgId}.bundle")), quest.bgId);
            // A stage without music of its own plays the usual tunes.
            Assert.All(new[] { quest.bgm, quest.bgmBoss }.Where(music => music != ""),
                music => Assert.True(File.Exists($"{BuiltTables.Top}/content/sounds/music/{music}.xml"), music));
            foreach (var wave in quest.stages!)
                Assert.All(wave.m_enemy, enemy => Assert.True(
                    ParamWatcher.mst_enemy_persona_array[enemy.m_cardId]?.mst_chara_id == enemy.m_id && enemy is { m_pos: >= 1 and <= 5, m_lv: > 0 }, id));
        }
        // The support joins for the battle only, so the saved deck still has four members after
        // all of them.
        Assert.Equal((4, 4), (Owned["deck"]!["charas"]!.Count, Ask(Service.deckload(0))["deck"]!["charas"]!.Count));
    }

    [Fact]
    public void A_battle_begins_with_the_asked_deck_and_trait()
    {
        // The hundreds of a slot tell its deck: 101 and 102 belong to decks[1], which gets number
        // 2 below, and 201 to decks[2], which gets 1002.
        var arg = LocalDeckTests.Decks((101, "nagi", Give("ps_nagi04", "a0")), (102, "gen", Give("ps_gen03", "a1")), (201, "toma", "5"));
        (arg.decks[1], arg.decks[2]) = (2, 1002);
        Ask(Service.decksave(arg, 2));
        var deck = Ask(Service.battle("q1_1", -1, "gen", null, 2))["deck"]!;
        // The trait follows the name asked for, not the order in the deck: gen stands second and
        // has it.
        Assert.Equal(("gen", "nagi 0, gen 1"), (deck["tokusei"]!.GetText("mst_chara_id"), Listed(deck["charas"], "mst_chara_id", "is_tokusei")));
        Assert.Equal([true, true], QuestInfo.ReadDeck(deck).m_tokusei!.tokusei_available);
        Assert.Equal("0, 1, 0", Listed(Owned["decks"], "is_selected"));

        // With an empty name nobody carries the trait, and its id is empty.
        deck = Ask(Service.battle("q1_1", -1, "", null, 2))["deck"]!;
        Assert.Equal(("", "0, 0"), (deck["tokusei"]!.GetText("mst_tokusei_id"), Listed(deck["charas"], "is_tokusei")));

        // An ordinary battle, even one that asks for deck 7, leaves the save text as it was when
        // won and creates no level file. Only event battles count levels.
        string before = ParamWatcher.GetSaveData();
        Ask(Service.battle("q1_1", -1, "gen", null, 7));
        Ask(Service.battlewin(new()));
        Assert.Equal(before, ParamWatcher.GetSaveData());
        Assert.False(File.Exists(Path.Combine(Home, "battlelevel.data")));
    }

    [Fact]
    public void A_list_of_stages_is_followed_once()
    {
        // Thirty picks are gathered because each gives just one stage; sorting makes the order in
        // which they turn up irrelevant.
        Assert.Equal(["t1_e1_1", "t1_e1_2", "t1_e2_1"], Enumerable.Range(0, 30).Select(_ => Service.BattleStageSelect("t1")).Distinct().Order());
        Ship("api/battle_start/outer.json", """{"stages":["t1"]}""");
        Ship("api/battle_start/none.json", """{"stages":[]}""");
        // The list in outer names t1, which is a list itself, and t1 comes back unopened. An empty
        // list gives back the name that was asked for.
        Assert.Equal(("t1", "none"), (Service.BattleStageSelect("outer"), Service.BattleStageSelect("none")));
    }

    [Fact]
    public void The_enemies_of_an_event_grow_with_every_win()
    {
        BattleInfo2.s_inst!.SetEventData(Ask(Service.chapters())["events"]!.Items.Single(entry => entry.GetText("mst_event_id") == "t1"));
        Assert.Equal(5, Level());
        // The win raises the level from 5 to 6, and the defeat after it takes nothing away.
        Ask(Service.event_battlewin(new()));
        Ask(Service.battlelose("t1", 0));
        Assert.Equal(6, Level());
        // A win whose level cannot be written is reported as not saved.
        WhileBlocked("battlelevel.data", () => Ask(Service.event_battlewin(new()), EndPoints.NotSaved));
        // A level given outright is taken as it is, even below the one reached.
        EndPoints.SaveEventBattleLevel("t1", 3);
        Assert.Equal(3, Level());

        // Single also demands that all enemies of all waves, and their cards, share one level.
        int Level() => QuestInfo.ReadJson(Ask(Service.event_battle("t1", -1)))!.stages!.SelectMany(wave => wave.m_enemy)
            .SelectMany(enemy => new[] { enemy.m_lv, enemy.m_cardLv }).Distinct().Single();
    }

    [Fact]
    public void Levels_are_kept_from_the_first_question_on()
    {
        string file = Path.Combine(Home, "battlelevel.data");
        // The parts run from left to right: an empty name gives the default, the save without a
        // file returns false, and neither creates the file.
        Assert.Equal((7, false, false), (EndPoints.LoadEventBattleLevel("", 7), EndPoints.SaveEventBattleLevel("s"), File.Exists(file)));
        File.WriteAllText(file, "{");
        // The damaged file is treated as empty. The first question stores its default of 2, so the
        // second gets 2 and not its own 9.
        Assert.Equal((2, 2), (EndPoints.LoadEventBattleLevel("t", 2), EndPoints.LoadEventBattleLevel("t", 9)));
        ExpectLog("is damaged");
        EndPoints.SaveEventBattleLevel("s");
        // The call that returned false earlier now finds a file and enters s with 1, beside the
        // level of t.
        Assert.Equal("""{"t":2,"s":1}""", File.ReadAllText(file));
        EndPoints.DeleteEventBattleLevel();
        // With the stored 2 gone, the default counts again.
        Assert.Equal(9, EndPoints.LoadEventBattleLevel("t", 9));
    }
}
