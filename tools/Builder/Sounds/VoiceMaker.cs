using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>
/// Lets everybody of content/sounds/voices.xml sing. Each singer gets a bank with all calls of a battle and the syllables that
/// accompany written words; lines with a folder of their own become banks of their own.
/// </summary>
sealed class VoiceMaker : IMaker
{
    const string Source = "content/sounds/voices.xml";

    /// <summary>How a kind of call is sung by anybody.</summary>
    sealed class Call
    {
        public string Name { get; set; } = "";

        /// <summary>Half tones from the singer's note.</summary>
        public string Tune { get; set; } = "0";
        public double Strength { get; set; } = 0.7;
        public double Slow { get; set; } = 1;

        /// <summary>How often it is recorded, each time so many half tones higher: "link2".</summary>
        public int Times { get; set; } = 1;
        public double Rise { get; set; }

        /// <summary>What those sing who have no words for it.</summary>
        public string Sings { get; set; } = "a";
    }

    public IEnumerable<Job> Jobs(string top)
    {
        string file = Path.Combine(top, Source);
        var voices = Words.Load(file);
        var calls = voices.Elements("call").Select(element => Words.Fill(new Call(), element)).ToList();
        string manners = string.Concat(voices.Elements("call"));
        foreach (var element in voices.Elements("singer"))
        {
            var singer = Words.Fill(new Singer(), element, [.. calls.Select(call => call.Name)]);
            yield return SoundMaker.Bank($"sounds/voice/{singer.Name}", manners + element, () => [.. Calls(singer, element, calls), .. Blips(singer)]);
            foreach (var line in element.Elements("line"))
            {
                string name = line.Attribute("name")!.Value;
                yield return SoundMaker.Bank($"sounds/{line.Attribute("folder")!.Value}/{name}", element.ToString(), () => [Record(singer, name, line.Attribute("sings")!.Value,
                    Tune(line.Attribute("tune")?.Value ?? "0 2 0"), 0.65, Words.Number(line, "slow", 1.1), 0)]);
            }
        }
    }

    static IEnumerable<(string, byte[], int, int)> Calls(Singer singer, XElement element, List<Call> calls)
    {
        foreach (var call in calls)
            for (int time = 0; time < call.Times; time++)
                yield return Record(singer, call.Times == 1 ? call.Name : $"{call.Name}{time + 1}", element.Attribute(call.Name)?.Value ?? call.Sings,
                    [.. Tune(call.Tune).Select(step => step + time * call.Rise)], call.Strength, call.Slow, time);
    }

    /// <summary>One short vowel for each sound of the kana: they tick along with written words.</summary>
    static IEnumerable<(string, byte[], int, int)> Blips(Singer singer)
    {
        string vowels = "aiueon";
        for (int i = 0; i < vowels.Length; i++)
            yield return Record(singer, vowels[i].ToString(), vowels[i].ToString(), [i % 3], 0.5, 0.35, i, level: -26);
    }

    static double[] Tune(string text) => [.. text.Split(' ').Select(step => Words.Number(step))];

    static (string, byte[], int, int) Record(Singer singer, string name, string sings, double[] tune, double strength, double slow, int seed, double level = -19)
    {
        var tape = singer.Sing(sings, tune, strength, slow, seed + name.Length);
        return Effect.Finish(tape, level + 3 * (strength - 0.7), room: 0, hall: 0).Store(name);
    }
}
