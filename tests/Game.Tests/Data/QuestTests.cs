/*
 * Checks how QuestInfo.ReadJson turns the reply that starts a battle into decks, waves, enemies,
 * rewards and conditions. Read wraps a stage and optional further members into a whole reply with
 * one playable character, and Enemy narrows that to the first enemy of the first wave, so a test
 * writes only the JSON it is about. Levels come from the experience curves that StateTest sets up.
 */
namespace GlassTide.Tests;

public class QuestTests : StateTest
{
    /// <summary>
    /// By the curves of StateTest this gives character level 2 (100), card level 3 (250) and
    /// booster level 2 (100). It serves as the own deck and as the opponent's.
    /// </summary>
    const string Mio = """
        {"mst_chara_id":"mio","mst_persona_id":"mio1","chara_exp":100,"persona_exp":250,"persona_max_level":50,"position":2,
          "boosters":[{"persona_id":"4","persona_exp":100}]}
        """;

    /// <summary>
    /// The further members are put right behind the stage, so they must begin with a comma.
    /// </summary>
    static QuestInfo Read(string stage, string more = "") =>
        QuestInfo.ReadJson($$"""{"battle_id":"b1","mst_wave_id":"w","deck":{"charas":[{{Mio}}]},"stage":{{stage}}{{more}}}""")!;

    static StageInfo.Enemy Enemy(string members) =>
        Read($$"""{"bgid":"bg","wave":[{"enemy":[{"mst_enemy_id":"crab",{{members}}}]}]}""").stages![0].m_enemy[0];

    [Fact]
    public void Waves_are_numbered_and_hold_only_enemies_with_an_id()
    {
        var quest = Read("""{"bgid":"bg","wave":[{"enemy":[{"mst_enemy_id":"crab"},{"lv":5},7]},{"id":7},{}]}""");
        Assert.True(quest.IsAvailable());
        // A wave without an id takes its place counted from 1, so the third is 3 although the
        // second calls itself 7. Enemies without mst_enemy_id, and entries that are no objects,
        // are dropped, but a wave left without enemies stays.
        Assert.Equal([(1, 1), (7, 0), (3, 0)], quest.stages!.Select(wave => (wave.m_id, wave.m_enemy.Length)));
        var enemy = quest.stages![0].m_enemy[0];
        Assert.Equal(("w", -1, 1, null, null),
            (quest.stages[0].m_mst_wave_id, enemy.m_pos, enemy.m_cardLv, enemy.m_reward, enemy.m_shield_id));
    }

    [Fact]
    public void A_match_is_one_wave_of_the_other_players_deck()
    {
        // There is no wave list here, so the opponent's deck becomes the only wave. The entry for
        // ren names neither a card nor a position and is left out.
        var quest = Read("""{"bgid":"bg"}""", $$"""
            ,"vs_deck":{"tactics":"t","charas":[{{Mio}},{"mst_chara_id":"ren"}]},"vs_player":{"nickname":"蓮"}
            """);
        var enemy = Assert.Single(Assert.Single(quest.stages!).m_enemy);
        // Level 2 and card level 3 come from the experience in the deck, the grow type g from the
        // character's master row.
        Assert.Equal(("mio", 2, 3, 10, "normal", "g", 2),
            (enemy.m_id, enemy.m_lv, enemy.m_cardLv, enemy.m_spUse, enemy.m_charaTypeStr, enemy.m_growType, enemy.m_pos));
        Assert.Equal(("4", 2), (enemy.m_boosterCards![0].m_persona_id, enemy.m_boosterCards[0].m_lv));
        Assert.Equal(("t", "", "蓮"), (quest.pvpTacticsE, quest.pvpTacticsP, quest.vsuser!.m_nickname));
    }

    /// <summary>
    /// Null means that no quest was read at all, for want of a usable battle_id or of an object.
    /// False means that a quest exists but lacks what a fight needs, so callers have to handle
    /// both.
    /// </summary>
    [Theory]
    [InlineData("""{"battle_id":"b"}""", false)]
    [InlineData("""{"battle_id":""}""", null)]
    [InlineData("""{"battle_id":"b","stage":{"bgid":"bg"},"deck":{"charas":[{"mst_chara_id":"mio"}]}}""", false)]
    [InlineData("""
        {"battle_id":"b","stage":[],"deck":5,"decks":[1,{}],"charas":{},"rewards":"x","medals":1,"vs_deck":[],"enemy_tokusei":3}
        """, false)]
    [InlineData("[1]", null)]
    public void What_cannot_be_fought_is_not_available(string reply, bool? isAvailable) =>
        Assert.Equal(isAvailable, QuestInfo.ReadJson(reply)?.IsAvailable());

    /// <summary>
    /// The value is divided by 100. A missing speed becomes -1, which keeps it apart from a real 0.
    /// </summary>
    [Theory]
    [InlineData("150", 1.5)]
    [InlineData("1", 0.01)]
    [InlineData("0", 0)]
    [InlineData("null", -1)]
    public void Speed_is_in_percent(string timescale, float speed) =>
        Assert.Equal(speed, Read($$"""{"timescale":{{timescale}}}""").timescale);

    [Fact]
    public void Lists_keep_their_places_and_empty_decks_are_left_out()
    {
        // An empty reward stays as null so that later ones keep their index, whereas an empty deck
        // vanishes and leaves deck 4 alone.
        var quest = Read("{}", $$"""
            ,"rewards":[{"reward_type":"item"},{},{"reward_type":"cp"}],"medals":[{"mst_chara_id":"mio","win":2},{}],
            "decks":[{},{"deck_num":4,"charas":[{{Mio}}]}],
            "enemy_tokusei":{"mst_chara_id":"a","mst_wave_enemy_id":"e","tokusei1_available":0}
            """);
        Assert.Null(quest.rewards![1]);
        Assert.True(quest.rewards[2]!.IsCp());
        Assert.Equal((2, 2, 4), (quest.medals!.Length, quest.medals[0]!.m_win, Assert.Single(quest.decks!).m_no));
        // The wave enemy's ID wins over the character's. The 0 for tokusei1 is not heeded in
        // enemy_tokusei, but it is when ReadTokusei is called with false; a missing flag counts as
        // available.
        Assert.Equal(("e", true), (quest.stageTokusei!.m_exe_id, quest.stageTokusei.tokusei_available[0]));
        Assert.Equal([false, true], QuestInfo.ReadTokusei(Parse("""{"tokusei1_available":0}"""), false)!.tokusei_available);
    }

    /// <summary>
    /// A single number becomes a list of one, so 1.2 gives 2 alone. An empty list stays empty, and
    /// only null gives null.
    /// </summary>
    [Theory]
    [InlineData("1.2", new[] { 2 })]
    [InlineData("[0,2.5]", new[] { 0, 3 })]
    [InlineData("[]", new int[0])]
    [InlineData("null", null)]
    public void Drops_are_rounded_up(string places, int[]? expected) => Assert.Equal(expected, Enemy($"\"stagereward\":{places}").m_reward);

    /// <summary>
    /// The text is split at commas and trimmed, the wide blank included; nothing follows the last
    /// comma, which still gives a third, empty entry.
    /// </summary>
    [Fact]
    public void Shields_are_a_list_with_blanks_and_a_last_comma_counts() =>
        Assert.Equal(["a", "b", ""], Enemy("\"shield_id\":\"a, b　,\"").m_shield_id!);

    /// <summary>
    /// Under and over are strict, so 30 itself fails both. Without a type the values must be equal,
    /// and without a param every tested value passes. Function names heed case: HP in capitals is
    /// read as NONE, yet its comparison still works.
    /// </summary>
    [Theory]
    [InlineData("""{"func":"hp","type":"under","param":30}""", StageInfo.Enemy.Func.HP, 29, 30)]
    [InlineData("""{"func":"HP","type":"over","param":30}""", StageInfo.Enemy.Func.NONE, 31, 30)]
    [InlineData("""{"func":"enemy","param":1}""", StageInfo.Enemy.Func.ENEMY, 1, 2)]
    [InlineData("{}", StageInfo.Enemy.Func.NONE, 99, null)]
    public void Actions_test_how_the_fight_goes(string action, StageInfo.Enemy.Func func, int passes, int? fails)
    {
        var read = Assert.Single(Enemy($"\"actions\":[{action}]").m_actions!);
        Assert.Equal((func, true), (read.m_func, read.TypeParam(passes)));
        if (fails != null)
            Assert.False(read.TypeParam(fails.Value));
    }
}
