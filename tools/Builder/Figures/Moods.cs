using GlassTide.Builder.Art;

namespace GlassTide.Builder.Figures;

/// <summary>The portraits' moods as clips for a figure's face: held, and speaking. Blinks are not in them, or all would blink in step.</summary>
static class Moods
{
    /// <summary>Face shape numbers count from here in the order of the names.</summary>
    public const int First = 1001;

    public static readonly string[] Names = Mood.Talk;

    /// <summary>One round of syllables.</summary>
    const float Length = 1.1f;

    public static IEnumerable<(string Name, bool Loops, Dictionary<float, float[]> Keys)> Clips(Person person)
    {
        foreach (string name in Names)
        {
            var still = Weights(person, Mood.All[name]);
            yield return (name, true, new() { [0] = List(still), [Length] = List(still) });
            yield return (name + "_talk", true, Speak(still));
        }
        yield return ("head_pink_init", false, Blush(.001f, 0, .04f));
        yield return ("head_pink_on", false, Blush(0, 1, .5f));
        yield return ("head_pink_off", false, Blush(1, 0, .5f));
        yield return ("blink", false, Moment("eyesShut", .1f, .06f));
        yield return ("glance", false, Moment("lookSide", .16f, .9f));
        yield return ("look_down", false, Moment("lookDown", .25f, 1.1f));
        yield return ("brows_up", false, Moment("browsUp", .14f, .6f));
    }

    static Dictionary<string, float> Weights(Person person, Mood mood)
    {
        float tired = person.Eyes.Lid * .5f;
        var all = new Dictionary<string, float>
        {
            ["eyesShut"] = mood.Lids == Lids.Lowered ? 1 : MathF.Max(0, 1 - mood.Open) * (1.3f - tired),
            ["eyesHappy"] = mood.Lids == Lids.Happy ? 1 : 0,
            ["eyesWide"] = MathF.Min(1, MathF.Max(0, mood.Open - 1) * 4),
            ["lookSide"] = mood.Gaze.X / .17f,
            ["lookDown"] = mood.Gaze.Y / .16f,
            ["browsUp"] = -mood.Brow / 10,
            ["browsSad"] = MathF.Max(0, -mood.Frown) / 13,
            ["browsAngry"] = MathF.Max(0, mood.Frown) / 13,
            ["blush"] = Math.Clamp(mood.Blush - .95f, 0, 1),
        };
        foreach (var (morph, weight) in person.Mouths.GetValueOrDefault(mood.Mouth, mood.Mouth) switch
        {
            "smile" => new[] { ("smile", 1f) },
            "grin" => [("smile", .6f), ("laugh", .5f)],
            "smirk" => [("smile", .65f), ("firm", .2f)],
            "laugh" => [("laugh", 1)],
            "sad" => [("sad", 1)],
            "aside" => [("firm", .7f)],
            "oh" => [("mouthO", .75f)],
            "wavy" => [("wavy", 1)],
            "firm" => [("firm", 1)],
            _ => [],
        })
            all[morph] = weight;
        return all;
    }

    static float[] List(IReadOnlyDictionary<string, float> weights) =>
        [.. Features.Morphs.Select(morph => weights.GetValueOrDefault(morph))];

    static Dictionary<float, float[]> Speak(Dictionary<string, float> still)
    {
        (float At, string Sound, float Wide)[] sounds =
            [(.09f, "mouthA", .8f), (.2f, "mouthI", .5f), (.29f, "mouthE", .7f), (.4f, "mouthO", .6f), (.5f, "", 0), (.6f, "mouthU", .7f),
                (.7f, "mouthA", .65f), (.82f, "mouthE", .4f), (.92f, "mouthI", .7f), (Length, "", 0)];
        var keys = new Dictionary<float, float[]>();
        foreach (var (at, sound, wide) in sounds)
        {
            // The mood's own mouth gives way, or both would add up.
            var now = still.ToDictionary(pair => pair.Key,
                pair => pair.Key is "laugh" or "mouthO" or "sad" or "firm" or "wavy" ? pair.Value * .25f : pair.Key == "smile"
                ? pair.Value * .5f : pair.Value);
            if (sound.Length > 0)
                now[sound] = wide;
            keys[at] = List(now);
        }
        keys[0] = keys[Length];
        return Sorted(keys);
    }

    static Dictionary<float, float[]> Blush(float from, float to, float seconds) => new()
    {
        [0] = List(new Dictionary<string, float> { ["blush"] = from }),
        [seconds] = List(new Dictionary<string, float> { ["blush"] = to }),
    };

    /// <summary>There and back again, on top of any mood.</summary>
    static Dictionary<float, float[]> Moment(string morph, float way, float stay)
    {
        float[] rest = List(new Dictionary<string, float>()), moved = List(new Dictionary<string, float> { [morph] = 1 });
        return new() { [0] = rest, [way] = moved, [way + stay] = moved, [way * 2 + stay] = rest };
    }

    static Dictionary<float, float[]> Sorted(Dictionary<float, float[]> keys) =>
        keys.OrderBy(pair => pair.Key).ToDictionary(pair => pair.Key, pair => pair.Value);
}
