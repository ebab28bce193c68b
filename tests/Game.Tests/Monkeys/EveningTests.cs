using System.Collections;
using System.Globalization;
using Xunit.Abstractions;

namespace GlassTide.Tests;

/// <summary>
/// A curious monkey plays the whole game, in sittings that end with a rage and then at home, or with a kill. The short round stops when it has
/// seen every scene. A long evening: EVENING=600 (minutes of game time) EVENING_SEED=2 EVENING_LOG=evening.txt ./test --filter EveningTests
/// </summary>
public sealed partial class EveningTests(ITestOutputHelper output) : MonkeyTest
{
    const int ShortRoundMinutes = 45;
    const double MostGrowth = 1.5;
    const long Megabyte = 1 << 20;

    /// <summary>Scenes that no tap leads to, though the game knows their names.</summary>
    static readonly string[] OutOfReach =
    [
        LIBonus.Scene, "ModelLoader", // no screen opens them
        CharaGetCtrl.Scene, // a new player has all characters
        SceneRelay.Scene, // no battle has both a closing talk and stories for points
        "Changename", // opened by a script command that no story uses
        CommuExTelop.Scene, // opens the talks that wait for a high デレ度
        CommuSelKicker.Scene, TrainingSelCtrl.Scene, CommentSelCtrl.Scene, // the hub knows these names and opens the selection itself
    ];

    static readonly int? Minutes = Setting("EVENING");
    static readonly int Seed = Setting("EVENING_SEED") ?? 1;

    readonly SaveInvariants invariants = new();
    readonly List<string> faults = [];
    int launches, kills, homecomings;

    static EndPoints Service => EndPoints.s_inst!;

    [Fact]
    public void Every_scene_is_reached_and_home_from_everywhere()
    {
        string[] wanted = [.. ScenesWithAWay().Except(OutOfReach).Append("ex_recapture").Order()];
        double end = (Minutes ?? ShortRoundMinutes) * 60;
        bool IsOver() => Played >= end || Minutes == null && Reached.IsSupersetOf(wanted);

        Release(Seed);
        LaunchOnASlowMachine();
        GoHome();
        TakeCommonPictures();
        _ = TakeCensus(); // counting wakes classes up that nobody has used yet
        var first = TakeCensus();
        while (!IsOver())
        {
            // The second half is one run of the program, so that whatever piles up has time to.
            Survive(() => Sit(IsOver, mayRestart: Played < end / 2));
            Tell($"{Played / 60:0} min, {Frames} frames, {launches} restarts of which {kills} kills, {homecomings} times home, "
                + $"tried {Monkey.Memory.Tried} of {Monkey.Memory.Seen}, {GC.GetTotalMemory(Minutes != null) / Megabyte} MB, "
                + $"not reached: {string.Join(' ', wanted.Except(Reached))}");
        }
        Survive(ComeHome);
        var withParked = TakeCensus();
        DropParkedFigures();
        var last = TakeCensus();
        Tell($"Memory: {InWords(first)}, then {InWords(withParked)}, without parked figures {InWords(last)}");
        Tell($"Grown: {string.Join("; ", last.GrownSince(first, by: 20))}");

        if (wanted.Except(Reached).ToList() is { Count: > 0 } missed)
            faults.Add($"Never reached: {string.Join(", ", missed)}. If taps lead there, write them into a line of "
                + $"Errand.cs: curiosity alone may take hours. If none shall, name the scene in {nameof(OutOfReach)} and say why");
        if (last.Bytes + last.TextureBytes > (first.Bytes + first.TextureBytes) * MostGrowth)
            faults.Add($"Memory grew from {InWords(first)} to {InWords(last)}");
        if (faults.Count > 0)
            Assert.Fail($"Repeat with: {(Minutes == null ? "" : $"EVENING={Minutes} ")}EVENING_SEED={Seed} ./test --filter EveningTests\n"
                + $"{string.Join("\n\n", faults)}");
    }

    /// <summary>
    /// Those that the game's code or an event names: to a new scene, or one for developers, nothing leads. A constant counts only where it
    /// is used.
    /// </summary>
    static IEnumerable<string> ScenesWithAWay()
    {
        var named = CodeTexts.Of(typeof(Beginning).Assembly);
        string events = File.ReadAllText(Path.Combine(Folders.Program, "api/chapter_select.json"));
        return Directory.GetFiles(Path.Combine(Folders.Program, "scenes"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file))
            .Where(scene => named.Contains(scene) || events.Contains($"_SCENE_{scene}\""));
    }

    static int? Setting(string name) => int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out int value) ? value : null;

    static string InWords(Census census) => $"{census.Bytes / Megabyte} MB + {census.TextureBytes / Megabyte} MB of textures";

    /// <summary>They stay once they are drawn. Whoever has seen every screen has them all, which is no growth.</summary>
    static void TakeCommonPictures()
    {
        foreach (string name in Sprites.Names)
            _ = Sprites.Find(name)!.Texture.Id;
    }

    static Census TakeCensus() => new(typeof(Beginning).Assembly);

    /// <summary>They are a cache of a fixed size, whose filling depends on the last screens and would hide what really grows.</summary>
    void DropParkedFigures()
    {
        var holder = CModelHolder.s_inst!;
        foreach (var record in holder.dicDeck.Values.Where(record => !record.used).ToList())
            holder.DestChara(record);
        holder.Reduce(0);
        Player.Step(2);
    }

    void Sit(Func<bool> isOver, bool mayRestart)
    {
        // Long frames buy game time; the long evening has all speeds.
        Monkey.FrameLength = 1.0 / (Minutes == null ? 10 : Dice.GetItems([10, 10, 15, 15, 30, 60], 1)[0]);
        if (NextErrand() is { } errand)
            Run(errand);
        for (int spell = Minutes == null ? 1 : Dice.Next(1, 4); spell > 0; spell--)
        {
            Monkey.Explore(Minutes == null ? 12 : Dice.Next(20, 150), isOver);
            if (Dice.Next(2) == 0)
                Rage(Dice.Next(1, Minutes == null ? 4 : 12));
        }
        if (mayRestart && Dice.Next(5) == 0)
        {
            if (Dice.Next(2) == 0)
                World.Quit();
            Restart();
        }
        ComeHome();
    }

    void ComeHome()
    {
        GoHome();
        while (World.HasQuit)
        {
            Restart();
            GoHome();
        }
        homecomings++;
        SaveInvariants.CheckCards();
        SaveInvariants.CheckItems();
        var home = Ask(Service.mainmenu(false), asObject: true);
        SaveInvariants.CheckFriends(home, Ask(Service.friendlist()), Ask(Service.friendrequestlist()), Ask(Service.support_select("")));
        invariants.CheckExperience(home);
        if (ServerTest.Box.Count > 0)
            Assert.Equal(ServerTest.Box.Count, home.GetLong("giftbox_num"));
    }

    /// <summary>A new process some hours later. Unless the old one has quit, it was killed.</summary>
    void Restart()
    {
        launches++;
        if (World.HasQuit)
            World.Finish();
        else
            kills++;
        var later = Clock.UtcNow.AddMinutes(Dice.Next(30 * 60));
        LaunchOnASlowMachine();
        Clock.UtcNow = later;
    }

    /// <summary>A fault is noted and the evening goes on, so that one run finds many.</summary>
    void Survive(Action play)
    {
        try
        {
            play();
        }
        catch (Exception fault)
        {
            faults.Add($"Minute {Played / 60:0}. {Describe(fault)}");
            Tell($"FAULT {faults[^1]}");
            Restart();
            foreach (string complaint in Complaints.ToList())
                ExpectLog(complaint);
            GoHome();
        }
    }

    Json Ask(IEnumerator operation, bool asObject = false)
    {
        Json? answer = null;
        Service.StartTask(asObject
            ? Service.ExCall2(operation, (_, json) => answer = json, false)
            : Service.ExCall(operation, (_, text) => answer = Json.Parse(text), false));
        Player.StepUntil(() => answer != null, 5, "the answer");
        return answer!;
    }

    /// <summary>The test's output appears only at its end, so a long evening can be followed in a file.</summary>
    void Tell(string line)
    {
        output.WriteLine(line);
        if (Environment.GetEnvironmentVariable("EVENING_LOG") is { } file)
            File.AppendAllLines(file, [line]);
    }
}
