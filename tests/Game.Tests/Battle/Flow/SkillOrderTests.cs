/*
 * Checks which statuses remain on each side once the skills of a wave's start, a duel or a
 * continue have run. Each test names its cards, blanks the skill of the cards it doesn't name,
 * starts a fight and compares a whole side as one string. The card table is edited before the
 * fight starts, and a side's string exists only if its fighters agree, so a skill that reaches
 * just some of them fails the test.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>What the skills at a wave's start leave on both sides, with the game's own page and cards.</summary>
public sealed class SkillOrderTests : BattleTest
{
    /// <summary>Its first wave drinks the first blow, and its second reflects it.</summary>
    const string Guarded = "d1_28";

    const string Rain = "ps_iori05", Bell = "ps_sorane04", Lullaby = "ps_riku05", Homework = "ps_gen04", Lesson = "ps_gen01", Lifeline = "ps_nagi05";

    static string OnParty => StateOf(Controller.m_player);
    static string OnEnemies => StateOf(Controller.m_enemy);

    /// <summary>
    /// Without the Rain card the first wave keeps AbsorbHp and the second Reflect. With it, placed
    /// first or last, both vanish while Sleep and Poison stay, so card order must not matter.
    /// </summary>
    [Theory]
    [InlineData($"{Lullaby} {Homework}", "Sleep AbsorbHp Poison", "Sleep Reflect Poison")]
    [InlineData($"{Lullaby} {Homework} {Rain}", "Sleep Poison", "Sleep Poison")]
    [InlineData($"{Rain} {Lullaby} {Homework}", "Sleep Poison", "Sleep Poison")]
    public void A_dispel_takes_the_barriers_of_each_wave_but_nothing_that_teammates_do(string cards, string first, string second)
    {
        StartWith(cards);
        Assert.Equal(first, OnEnemies);
        NextWave();
        Assert.Equal(second, OnEnemies);
    }

    [Fact]
    public void After_a_continue_the_skills_keep_their_order()
    {
        StartWith($"{Homework} {Rain}", StrongEnemies);
        // The party holds back its attacks, so the strong enemies win and the retry offer comes
        // up.
        Battle.PlayUntil(BattleCtrl2.ProcPhase.StageResult_RetrySelect_Wait, attacks: false);
        Player.TapWhenReady("button_yes_m");
        Battle.PlayUntil(BattleCtrl2.ProcPhase.Battle);
        Assert.Equal("Poison", OnEnemies);
    }

    /// <summary>
    /// Rows come in pairs with the sides swapped, and the expected states swap with them.
    /// </summary>
    [Theory]
    [InlineData(Bell, Lullaby, "", "")]
    [InlineData(Lullaby, Bell, "", "")]
    [InlineData(Lesson, Rain, "", "")]
    [InlineData(Rain, Lesson, "", "")]
    [InlineData($"{Homework} {Rain}", $"{Lesson} {Rain}", "", "Poison")]
    [InlineData($"{Lesson} {Rain}", $"{Homework} {Rain}", "Poison", "")]
    public void A_duel_is_fair_to_both_sides(string cards, string rivals, string onParty, string onRivals)
    {
        // Both decks go in as one list, or the rivals' skills would be blanked too.
        KeepSkillsOf($"{cards} {rivals}");
        Battle.Cards = cards.Split(' ');
        StartFight("duel/201", reply => BattlePlayer.GiveCards(reply["vs_deck"]!["charas"]!.Items, rivals.Split(' ')));
        Assert.Equal((onParty, onRivals), (OnParty, OnEnemies));
    }

    [Fact]
    public void Who_rises_as_a_wave_begins_gets_what_teammates_give()
    {
        StartWith($"{Lesson} {Lifeline}");
        // The fallen fighter must be up again and carry Defense as well, since differing states
        // within the party fail in StateOf.
        Kill(Controller.m_player[2]);
        NextWave();
        Assert.Equal("Defense", OnParty);
    }

    void StartWith(string cards, Action<Json>? change = null)
    {
        KeepSkillsOf(cards);
        Battle.Cards = cards.Split(' ');
        StartFight(Guarded, change ?? StrongDecks);
    }

    static void KeepSkillsOf(string cards)
    {
        foreach (var card in ParamWatcher.mst_persona_array.Where(card => !cards.Contains(card.mst_persona_id)))
            card.mst_skill_id = "";
    }

    void NextWave()
    {
        // The index is noted before the kill, because the phase alone may still be Battle from the
        // old wave.
        int wave = Info.stageIndex;
        Kill(Controller.m_enemy);
        Battle.FightUntil(() => Info.stageIndex > wave && Battle.Phase == BattleCtrl2.ProcPhase.Battle);
    }

    static void Kill(params CharCtrl2[] fighters) => Array.ForEach(fighters, cc => cc.SkillDamage(cc.hp, false));

    /// <summary>The statuses and stat changes that all of a side have.</summary>
    static string StateOf(CharCtrl2[] side) => Assert.Single(side.Select(StateOf).Distinct());

    /// <summary>
    /// The order is fixed: status, barrier, vital status, then applied skills, as in "Sleep
    /// AbsorbHp Poison". A None is dropped, so an untouched fighter gives an empty text.
    /// </summary>
    static string StateOf(CharCtrl2 cc) => string.Join(' ', new object[] { cc.status, cc.antiDamageStatus, cc.vitalStatus }
        .Where(status => !status.Equals(CharaInfo.Status.None)).Concat(cc.m_appliedSkills.Select(skill => (object)skill.m_param.m_type)));
}
