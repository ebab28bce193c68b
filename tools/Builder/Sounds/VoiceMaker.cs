using System.Xml.Linq;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder;

/// <summary>
/// Lets everybody of content/sounds/voices.xml sing. Each singer gets a bank with all calls of a battle; lines with a folder of
/// their own become banks of their own.
/// </summary>
sealed class VoiceMaker : IMaker
{
    const string Source = "content/sounds/voices.xml";

    /// <summary>What is sung, and how.</summary>
    sealed class Call
    {
        public string Name { get; set; } = "";

        /// <summary>Where a line lies that has a bank of its own.</summary>
        public string Folder { get; set; } = "";

        /// <summary>Syllables. For a kind of call, what those sing who have no words for it; several wordings stand between strokes.</summary>
        public string Sings { get; set; } = "";

        /// <summary>Half tones from the singer's note.</summary>
        public string Tune { get; set; } = "0";
        public double Strength { get; set; } = 0.7;
        public double Slow { get; set; } = 1;
        public double Level { get; set; } = -19;

        /// <summary>How often it is recorded at least, with its wordings in turn, each time so many half tones higher: "link2".</summary>
        public int Times { get; set; } = 1;
        public double Rise { get; set; }
    }

    /// <summary>What a battle loads for that voice. Not the bare name: a foe's picture has that.</summary>
    public static string BundleOf(string singer) => "Voice_" + singer;

    public IEnumerable<Job> Jobs(string top)
    {
        var voices = Words.Load(Path.Combine(top, Source));
        Words.OnlyRows(voices, "call", "singer");
        var calls = voices.Elements("call").Select(element => Words.Fill(new Call(), element)).ToList();
        string manners = string.Concat(voices.Elements("call"));
        var singers = voices.Elements("singer").Select(element => element.Attribute("name")?.Value).ToHashSet();
        if (Characters.Enemies(top).Find(enemy => !singers.Contains(Characters.BodyOf(enemy))) is { } mute)
            throw mute.Fault($"{mute["id"]} has no voice: add a singer to {Source}");
        foreach (var element in voices.Elements("singer"))
        {
            Words.OnlyRows(element, "line");
            var singer = Words.Fill(new Singer(), element, [.. calls.Select(call => call.Name)]);
            yield return SoundMaker.Bank($"bundles/{BundleOf(singer.Name)}/{singer.Name}", manners + element,
                () => [.. Calls(singer, element, calls)]);
            foreach (var line in element.Elements("line"))
            {
                var call = Words.Fill(new Call { Tune = "0 2 0", Strength = 0.65, Slow = 1.1 }, line);
                yield return SoundMaker.Bank($"sounds/{call.Folder}/{call.Name}", element.ToString(),
                    () => [Record(singer, line, call, call.Sings, call.Name)]);
            }
        }
    }

    /// <summary>Who has no words for a kind of call, and finds none with the call itself, keeps silent.</summary>
    static IEnumerable<(string, byte[], int, int)> Calls(Singer singer, XElement element, List<Call> calls)
    {
        foreach (var call in calls)
        {
            string[] wordings = (element.Attribute(call.Name)?.Value ?? call.Sings)
                .Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            for (int time = 0; time < Math.Max(call.Times, wordings.Length) && wordings.Length > 0; time++)
                yield return Record(singer, element, call, wordings[time % wordings.Length], $"{call.Name}{time + 1}", time);
        }
    }

    /// <param name="source">The element that a fault in its words is reported for.</param>
    static (string, byte[], int, int) Record(Singer singer, XElement source, Call call, string sings, string name, int time = 0)
    {
        try
        {
            double[] tune = [.. call.Tune.Split(' ').Select(step => Words.Number(step) + time * call.Rise)];
            var tape = singer.Sing(sings, tune, call.Strength, call.Slow, seed: time + call.Name.Length);
            return Effect.Finish(tape, call.Level + 3 * (call.Strength - 0.7), room: 0, hall: 0).Store(name);
        }
        catch (ContentException fault) when (fault.Finding.File == "")
        {
            throw Words.Fault(source, fault.Message);
        }
    }
}
