/*
 * Covers the spoken lines of a battle: BattleVoiceSet loads the voices of a person and plays a
 * line by kind and index, while BattleCalls decides whether a line may be heard now and which.
 * LinesOf connects the two, since Choose returns an index into the list it is given, or null for
 * silence. Load starts all its coroutines together and steps until each has called back.
 */
namespace GlassTide.Tests;

public class BattleVoiceTests : SoundTest
{
    const string Nagi = "Voice_nagi";

    readonly BattleVoiceSet voices;

    public BattleVoiceTests() => voices = new SceneObject("Voices").Add<BattleVoiceSet>();

    [Fact]
    public void A_line_is_the_one_asked_for_or_any_of_its_kind()
    {
        Load(Nagi);
        // Stopping each line straight after reading its bank keeps repeated requests from piling
        // up in the manager.
        string Say(string kind, int index)
        {
            string? id = voices.Play(Nagi, kind, index);
            string bank = VOXEMan.GetPlayInfo(id)?.rid ?? "";
            VOXEMan.Stop(id);
            return bank;
        }
        string Many(string kind, int index) => string.Join(' ', Enumerable.Range(0, 40).Select(_ => Say(kind, index)).Distinct().Order());
        // Indexes count from zero, so 1 gives link2. A negative index or one past the end, such as
        // 7 with three attacks, draws any line of the kind. Forty draws make it very unlikely that
        // one of three evenly drawn lines is missed.
        Assert.Equal("nagi/link2", Many("Link", 1));
        Assert.Equal("nagi/attack1 nagi/attack2 nagi/attack3", Many("Attack", -1));
        Assert.Equal("nagi/attack1 nagi/attack2 nagi/attack3", Many("Attack", 7));
        // "Critical" is served by the damageL recordings, and an unknown kind gives no sound
        // instead of an error.
        Assert.Equal(("nagi/damage2", "nagi/damageL2", ""), (Say("Damage", 1), Say("Critical", 1), Say("Song", 0)));
        VOXEMan.voiceSwitch = 0;
        Assert.Equal("", Say("Start", 0));
    }

    [Fact]
    public void Every_load_calls_back_and_nothing_stays_behind()
    {
        int banks = VOXEMan.entries.Count;
        // A repeated, an empty and an unknown name must call back too, or Load would keep waiting.
        // Only the two real voices are kept.
        Load(Nagi, Nagi, "Voice_toma", "", "Voice_nobody", "ps_nagi01_s");
        ExpectLog("nobody");
        Load(Nagi);
        Assert.Equal([Nagi, "Voice_toma"], voices.GetDataNames());
        // One Remove is enough although the voice was loaded three times, since loads of the same
        // name are not counted up.
        voices.Remove(Nagi);
        Assert.Equal("", voices.Play(Nagi, "Start", 0));
        voices.DestroyNow();
        Step(2);
        Assert.Equal(banks, VOXEMan.entries.Count);
        Assert.Null(AssetBundleMan.s_inst!.FindAsset(Nagi));
    }

    /// <summary>The worst minute: every half second one of five pupils has something to say, and now and then a special is let go.</summary>
    [Fact]
    public void A_fight_has_few_calls_and_none_twice_in_a_row()
    {
        string[] people = ["nagi", "imoto", "toma", "iori", "gen"], kinds = ["Ready", "Attack", "Link", "Damage", "Critical", "Pinch"];
        var heard = new List<(double Time, string Line)>();
        // 600 steps of half a second make five minutes. The two index formulas run through all 30
        // pairs of person and kind every 15 seconds, and i % 3 - 1 wishes for any, the first or
        // the second line in turn.
        for (int i = 0; i < 600; i++)
        {
            string person = people[i * 7 % people.Length], kind = kinds[i * 5 % kinds.Length];
            string?[] lines = [$"{person}/{kind}1", $"{person}/{kind}2"];
            if (BattleCalls.Choose(person, kind, lines, i % 3 - 1) is { } line)
                heard.Add((Clock.RealNow, lines[line]!));
            // A special comes every 7.5 seconds and the two alternate, so each is asked for again
            // after 15 seconds, inside the 20 seconds in which no line may repeat.
            if (i % 15 == 0 && BattleCalls.Announce($"special{i % 2}"))
                heard.Add((Clock.RealNow, $"special{i % 2}"));
            Step(1, 0.5);
        }
        Assert.All(heard, call => Assert.InRange(heard.Count(other => other.Time >= call.Time && other.Time < call.Time + 60), 1, 25));
        Assert.All(heard, call => Assert.DoesNotContain(heard, other => other.Line == call.Line && other.Time > call.Time && other.Time < call.Time + 20));
        // The upper bound is the limit of 25 a minute over five minutes. The lower one catches
        // rules so strict that the fight falls silent.
        Assert.InRange(heard.Count, 50, 125);
        Assert.Contains(heard, call => call.Line.Contains("Attack"));
    }

    [Fact]
    public void A_victory_is_cheered_however_much_was_called_out_before()
    {
        string[] people = ["nagi", "imoto", "toma", "iori"];
        // All four ask at the same moment: three are let through and the fourth is refused. The
        // victory of that same person then passes in spite of it.
        Assert.Equal([0, 0, 0, null], people.Select(person => BattleCalls.Choose(person, "Attack", [$"{person}/attack1"])));
        Assert.Equal(0, BattleCalls.Choose("iori", "Victory", ["iori/victory1"]));
    }

    [Fact]
    public void Over_a_few_fights_every_recording_gets_its_turn()
    {
        string[] cast = [.. "nagi imoto sorane riku toma iori kanon gen".Split(' ').Select(who => "Voice_" + who)];
        Load(cast);
        string[] duringFight = ["Ready", "Attack", "Damage", "Critical", "Pinch", "Dead"];
        foreach (string person in cast)
        {
            var silent = duringFight.Concat(["Start", "Link", "Victory"]).SelectMany(kind => voices.LinesOf(person, kind)).ToHashSet();
            // Without this, a voice whose lines were not found would pass the final check with an
            // empty set.
            Assert.True(silent.Count > 16);
            for (int fight = 0; fight < 3; fight++)
            {
                Call("Start");
                for (int length = 1; length <= 4; length++)
                    Call("Link", length - 1);
                foreach (string kind in duringFight)
                    Call(kind);
                Call("Victory");
            }
            Assert.Empty(silent);

            void Call(string kind, int wish = -1)
            {
                // Twenty seconds between calls keep the pauses between lines from refusing them,
                // so what stays silent was never picked.
                Step(1, 20);
                var lines = voices.LinesOf(person, kind);
                if (BattleCalls.Choose(person, kind, lines, wish) is { } line)
                    silent.Remove(lines[line]);
            }
        }
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    public void Only_a_fight_keeps_a_line_from_being_said_again(bool isFight, int times)
    {
        // The second play follows three seconds after the first: in a fight it is swallowed, and
        // outside one both are heard.
        BattleCalls.IsFight = isFight;
        string line = Register("cutin_imoto_tuned", VOXEMan.soundType.VOICE);
        var cutIn = new SceneObject("CutIn").Add<CASequence>();
        for (int i = 0; i < 2; i++)
        {
            cutIn.PlayZMB(line);
            Player.Wait(3);
        }
        Assert.Equal(times, Voices.Count);
    }

    void Load(params string[] names)
    {
        int open = names.Length;
        foreach (string name in names)
            voices.StartTask(voices.LoadCor(name, () => open--, 100));
        Player.StepUntil(() => open == 0);
    }
}
