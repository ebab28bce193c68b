/*
 * Simulates fights with Skirmish to judge whether quests and event stages suit the player who
 * meets them. Play fights one quest 40 times with changing teams and returns the share of wins and
 * the mean duration. The quest test carries experience from quest to quest, so the order of the
 * quests decides the level at which each is played, while the event test starts every stage at a
 * fixed level. Both read the built tables through ParamWatcher, which World.Reset clears before
 * and after.
 */
using System.Globalization;
using GlassTide.Builder.Tables;
using Xunit.Abstractions;

namespace GlassTide.Tests;

/// <summary>
/// Plays every quest many times with typical decks, somebody who goes from quest to quest. The table that it prints is the designer's:
/// dotnet test --filter BalanceTests --logger "console;verbosity=detailed".
/// </summary>
public sealed class BalanceTests(ITestOutputHelper output) : IDisposable
{
    const int Fights = 40;

    /// <summary>What raised cards have gathered by the end of the first chapter.</summary>
    const int RaisedExp = 6000;

    /// <summary>
    /// Four heroes each; Play adds a fifth. Forty fights over three teams give 14, 13 and 13
    /// fights.
    /// </summary>
    static readonly string[][] Teams =
        [["nagi", "imoto", "toma", "kanon"], ["nagi", "riku", "iori", "gen"], ["toma", "gen", "kanon", "imoto"]];

    public void Dispose() => World.Reset();

    [Fact]
    public void The_first_chapter_is_for_everybody_and_the_second_asks_for_better_cards()
    {
        World.Reset();
        BuiltTables.Load();
        var quests = Quests.Read(BuiltTables.Top, TableMaker.Make(BuiltTables.Top));
        var faults = new List<string>();
        // What the player has earned so far, which sets the level for the next quest.
        int exp = 0;
        output.WriteLine("quest  level  first cards        R and SR, raised");
        foreach (var quest in quests)
        {
            bool isFirstChapter = quest.Id.StartsWith("q1", StringComparison.Ordinal), isEvent = quest.Id[0] == 'e';
            // An event does not continue from the last quest of the list: experience is set back
            // to the sum of all quests before q2_1.
            if (isEvent) // whoever has finished the first chapter goes to the festival
                exp = quests.TakeWhile(other => other.Id != "q2_1").Sum(other => other.Exp);
            var plain = Play(quest, exp, FirstCard, 0);
            var raised = Play(quest, exp, BetterCard, RaisedExp);
            int level = ParamWatcher.mst_lvup_chara_array.GetLvInExp(exp, 1);
            output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{quest.Id}   {level,3}   {plain}     {raised}"));
            // Added after both plays, so a quest is fought at the level reached without its own
            // reward.
            exp += quest.Exp;

            // At least 36 of 40 fights must be won with first cards; later quests may be harder.
            if (plain.Won < .9 && (isFirstChapter || isEvent))
                faults.Add($"{quest.Id} is too hard for somebody who begins");
            // Raised cards need 28 wins of 40, and a fight may take four minutes on average.
            if (raised.Won < .7 || raised.Seconds > 240)
                faults.Add($"{quest.Id} is too hard or too long even with raised cards");
            // The opposite check: if first cards win more than 20 of 40, better ones would not be
            // needed.
            if (plain.Won > .5 && quest.Id == "q2_5")
                faults.Add("the last quest asks for nothing better than the first cards");
        }
        // Faults are gathered and reported together, so one run shows the whole balance and not
        // just the first bad quest.
        Assert.True(faults.Count == 0, string.Join("\n", faults.Append("See content/tables: quests.xml, characters.xml, curves.xml")));
    }

    /// <summary>Raids are left out: nobody is meant to win them at one go.</summary>
    [Fact]
    public void Every_event_begins_within_reach_of_a_new_player()
    {
        const int FirstLevel = 12;
        World.Reset();
        BuiltTables.Load();
        var waves = new WaveReader(BuiltTables.Top, TableMaker.Make(BuiltTables.Top));
        int exp = ParamWatcher.mst_lvup_chara_array.GetExpInLv(FirstLevel);
        output.WriteLine("stage    first cards        R and SR, raised");
        // Index counts after the filter, so i is 0 for a banner's first stage that has waves and
        // is no raid.
        foreach (var banner in Builder.Art.Row.All(BuiltTables.Top, "content/replies/events.xml"))
            foreach (var (i, row) in banner.Rows.Where(row => row.Get("waves") != "" && row.Get("raid_hp_max") == "").Index())
            {
                var stage = new Quest(row, banner, waves.Read(row, row.Get("tide", "1")));
                var raised = Play(stage, exp, BetterCard, RaisedExp);
                output.WriteLine($"{stage.Id,-8} {Play(stage, exp, FirstCard, 0)}     {raised}");
                // Only the first stage has to be winnable, in 36 of 40 fights with raised cards;
                // the later ones are just printed.
                Assert.True(i > 0 || raised.Won >= .9, $"{stage.Id} is too hard: content/replies/events.xml");
            }
    }

    readonly record struct Outcome(double Won, double Seconds)
    {
        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Won,4:0%} in {Seconds,4:0} s");
    }

    static string FirstCard(MstChara hero) => hero.mst_persona_id;

    /// <summary>
    /// Takes the last matching card in table order and throws if a hero has none of rarity 3 or 5.
    /// </summary>
    static string BetterCard(MstChara hero) =>
        ParamWatcher.mst_persona_array.Last(card => card.mst_chara_id == hero.mst_chara_id && card.rare is 3 or 5).mst_persona_id;

    static Outcome Play(Quest quest, int exp, Func<MstChara, string> cardOf, int cardExp)
    {
        int level = ParamWatcher.mst_lvup_chara_array.GetLvInExp(exp, 1);
        // Cards gain half of what the characters earn on top of their head start: 6000 and a
        // character experience of 1000 give 6500.
        int cardLevel = ParamWatcher.mst_lvup_persona_array.GetLvInExp(cardExp + exp / 2, 1);
        float limit = quest.Row.Numbers("limit", 600)[0], won = 0, seconds = 0;
        for (int i = 0; i < Fights; i++)
        {
            var team = Teams[i % Teams.Length].Append("sorane") // the fifth is a friend's
                .Select(id => ParamWatcher.mst_chara_array[id]!).Select(hero => Fighter(hero, cardOf(hero), level, cardLevel)).ToArray();
            // A head start of 0 marks the player with first cards, who goes without helpers.
            if (cardExp > 0)
                Array.ForEach(team, Equip);
            // Fighters and foes are built anew for each fight, so no damage carries over to the
            // next.
            var fight = new Skirmish(team);
            if (fight.Win(quest.Waves.Select(wave => wave.Select(Fighter).ToArray()), limit))
                won++;
            // Lost fights count too, so the mean is the time spent per attempt and not per win.
            seconds += fight.Seconds;
        }
        return new Outcome(won / Fights, seconds / Fights);
    }

    static Skirmish.Fighter Fighter(MstChara row, string card, int level, int cardLevel) => new()
    {
        Who = CharaInfo.ApplyLevel(CharaInfo.ReadMaster(row), level, ""),
        Card = PersonalityInfo.ReadJson(ParamWatcher.GetPersonality(card))!,
        CardLevel = cardLevel,
    };

    static Skirmish.Fighter Fighter(Foe foe)
    {
        // A foe has one level, which serves for the character and the card alike.
        var fighter = Fighter(foe.Enemy, foe.CardId, foe.Level, foe.Level);
        fighter.SpecialRate = foe.SpecialRate;
        return fighter;
    }

    /// <summary>A helper card, and two cards that lend their strength as HP.</summary>
    static void Equip(Skirmish.Fighter fighter)
    {
        var helper = ParamWatcher.mst_subpersona_array["sp_yoshino01"]!;
        // The product is formed before the whole-number division: a boost of 55 gives 2 * 55 / 10
        // = 11, not 10.
        fighter.Who.m_hp += (int)helper.hp + 2 * (int)ParamWatcher.mst_persona_array["ps_nagi02"]!.boost / 10;
        fighter.Who.m_offense += (int)helper.atk;
        fighter.Who.m_defense += (int)helper.def;
    }
}
