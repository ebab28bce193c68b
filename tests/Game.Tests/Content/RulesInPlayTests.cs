using GlassTide.Builder;
using GlassTide.Builder.Tables;

namespace GlassTide.Tests;

/// <summary>
/// What no card and no enemy does is a rule that no player ever meets. Whoever takes the last use of one out of content/tables or
/// content/replies reads its name here, and finds it a new place.
/// </summary>
public sealed class RulesInPlayTests
{
    [Fact]
    public void Every_rule_of_a_fight_is_in_play()
    {
        BuiltTables.Load();
        string[] idle = [.. IdleStates(), .. IdleEffects("skill"), .. IdleEffects("trait"), .. IdleGuards(), .. IdlePassives(), .. IdleHabits()];
        Assert.Empty(idle);
    }

    static IEnumerable<string> IdleStates() => StatusKinds.All.Where(kind => kind.Status is not (CharaInfo.Status.None or CharaInfo.Status.Count))
        .Select(kind => kind.Word).Except(ParamWatcher.mst_magic_array.SelectMany(magic => new[] { magic.state, magic.state2 }))
        .Select(word => $"state {word}");

    /// <summary>Those that have a sentence.</summary>
    static IEnumerable<string> IdleEffects(string use) => Row.All(BuiltTables.Top, TableMaker.Folder + "words.xml")
        .Where(row => row.Kind == "what" && new EffectKind(row).WorksIn(use)).Select(row => row["id"])
        .Except(use == "skill" ? ParamWatcher.mst_skill_array.Select(skill => skill.skill_type1)
            : ParamWatcher.mst_tokusei_array.SelectMany(trait => new[] { trait.tokusei_type1, trait.tokusei_type2 }))
        .Select(word => $"{use} {word}");

    /// <summary>A trait that weakens what enemies do, though none of them does it.</summary>
    static IEnumerable<string> IdleGuards()
    {
        var given = ParamWatcher.mst_enemy_persona_array.Where(card => ParamWatcher.mst_enemy_array.ContainsKey(card.mst_chara_id))
            .SelectMany(card => new[] { card.normal_id, card.special_id })
            .Select(id => ParamWatcher.mst_magic_array[id]).SelectMany(magic => new[] { magic?.state, magic?.state2 }).ToHashSet();
        return ParamWatcher.mst_tokusei_array.SelectMany(trait => new[] { trait.tokusei_type1, trait.tokusei_type2 }).Distinct()
            .Where(word => word.Split('_') is ["barrier" or "statedown", var state] && !given.Contains(state))
            .Select(word => $"trait {word}: no enemy weakens like that");
    }

    static IEnumerable<string> IdlePassives() => CharCtrl2.PassiveWords.Keys.Where(word => word != "")
        .Except(ParamWatcher.mst_persona_array.Select(card => card.mst_passive_id)
            .Concat(ParamWatcher.mst_enemy_persona_array.Select(card => card.mst_passive_id))
            .Select(id => ParamWatcher.mst_passive_array[id]?.type ?? ""), StringComparer.OrdinalIgnoreCase)
        .Select(word => $"passive {word}");

    static IEnumerable<string> IdleHabits()
    {
        var stages = Directory.EnumerateFiles(Path.Combine(Folders.Program, "api", "battle_start"), "*.json")
            .Select(file => Json.Parse(File.ReadAllText(file))!["stage"]).OfType<Json>().ToList();
        var enemies = stages.SelectMany(stage => stage.GetArray("wave")?.Items ?? []).SelectMany(wave => wave["enemy"]!.Items).ToList();
        var entrances = stages.Select(stage => (BattleInfo2.MoveInOutType)stage.GetLong("move_type_enemy")).ToHashSet();
        (string Habit, bool IsInPlay)[] habits =
        [
            ("flees", enemies.Exists(enemy => enemy["actions"]!.Items.Any(step => step.GetText("escape") != ""))),
            ("is sheltered", enemies.Exists(enemy => enemy.GetText("shield_id") != "")),
            ("strikes as it falls", enemies.Exists(enemy => enemy.GetText("dead_atk") != "")),
            ("is the last boss", enemies.Exists(enemy => enemy.GetLong("boss") == 2)),
            ("becomes another", ParamWatcher.mst_enemy_array.Any(enemy => enemy.change_enemy_id != "")),
            ("changes its element", ParamWatcher.mst_enemy_persona_array.Any(card => card.element_change != "")),
            .. Enum.GetValues<BattleInfo2.MoveInOutType>().Select(way => ($"comes in by {way}", entrances.Contains(way))),
        ];
        return habits.Where(habit => !habit.IsInPlay).Select(habit => $"no enemy {habit.Habit}");
    }
}
