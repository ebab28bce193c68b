namespace GlassTide.Builder;

/// <summary>
/// A throat, not an actor: it sings the syllables of a line in its own pitch and temper. A glass tone an octave above keeps it
/// in the game's sound.
/// </summary>
sealed class Singer
{
    public string Name { get; set; } = "";

    /// <summary>The note around which it speaks.</summary>
    public string Key { get; set; } = "a4";

    /// <summary>1 is a grown woman; children are above, men below, whales far below.</summary>
    public double Size { get; set; } = 1;

    /// <summary>How much air is in the voice.</summary>
    public double Breath { get; set; } = 0.15;

    /// <summary>Seconds of a short syllable.</summary>
    public double Pace { get; set; } = 0.13;

    /// <summary>0 is veiled, 1 is bright.</summary>
    public double Bright { get; set; } = 0.5;

    public double Vibrato { get; set; } = 0.006;

    /// <summary>Level of the noise in consonants: a deep voice needs less of it, or it spits.</summary>
    public double Hiss { get; set; } = 0.4;

    /// <summary>Level of the glass tone.</summary>
    public double Glass { get; set; } = 0.12;

    /// <summary>How a consonant begins its syllable, in seconds and Hz.</summary>
    /// <param name="Closed">The mouth is shut that long.</param>
    /// <param name="Hum">Level of the voice meanwhile.</param>
    /// <param name="Hiss">Noise after it: that long, around that pitch.</param>
    /// <param name="From">The vowel from which the mouth glides.</param>
    readonly record struct Onset(double Closed, double Hum, double Hiss = 0, double Pitch = 0, char From = ' ');

    readonly record struct Syllable(Onset Onset, char Vowel, double Length, double Key, bool IsLast)
    {
        public double Opens => Onset.Closed + Onset.Hiss;
    }

    static readonly Dictionary<string, Onset> Onsets = new()
    {
        [""] = new(0, 1),
        ["k"] = new(0.04, 0, 0.025, 1900), ["ky"] = new(0.04, 0, 0.03, 2600, 'i'),
        ["g"] = new(0.03, 0.3, 0.012, 1700), ["gy"] = new(0.03, 0.3, 0.012, 2300, 'i'),
        ["t"] = new(0.035, 0, 0.016, 4300), ["ch"] = new(0.035, 0, 0.055, 3700), ["ts"] = new(0.035, 0, 0.05, 5600),
        ["d"] = new(0.03, 0.3, 0.01, 3600),
        ["p"] = new(0.04, 0, 0.012, 1100),
        ["b"] = new(0.035, 0.35, 0.008, 900), ["by"] = new(0.035, 0.35, From: 'i'),
        ["s"] = new(0.03, 0, 0.07, 6200), ["sh"] = new(0.03, 0, 0.08, 3500),
        ["z"] = new(0.03, 0.4, 0.04, 5600), ["j"] = new(0.03, 0.35, 0.045, 3500),
        ["h"] = new(0.02, 0, 0.06, 1700), ["hy"] = new(0.02, 0, 0.07, 2800, 'i'), ["f"] = new(0.02, 0, 0.06, 1300),
        ["m"] = new(0.055, 0.5, From: 'n'), ["n"] = new(0.05, 0.5, From: 'n'),
        ["r"] = new(0.022, 0.35), ["ry"] = new(0.022, 0.35, From: 'i'),
        ["y"] = new(0, 1, From: 'i'), ["w"] = new(0, 1, From: 'u'),
    };

    /// <param name="words">Syllables: "o ha yo o". An n alone is hummed, another consonant alone holds the breath.</param>
    /// <param name="tune">Half tones from the singer's note, spread over the syllables.</param>
    public Tape Sing(string words, double[] tune, double strength, double slow, int seed)
    {
        double pace = Pace * slow, tail = Math.Min(0.2, pace * 1.5), start = 0.01;
        var syllables = Read(words.Split(' '), tune, pace, new Random(seed));
        var tape = new Tape(Tape.Samples(start + syllables.Sum(syllable => syllable.Length) + tail));
        var voice = new float[tape.Length];
        var bell = new Glass { Ring = Math.Min(1.2, pace * 6), Blow = 0.4 };
        var throat = new Throat('n', Size);
        Filter veil = new(), hiss = new();
        veil.Tune((1400 + 5500 * Bright) * (0.6 + 0.5 * strength), 0.7);
        uint phase = 0, step = 0, sway = 0, noise = (uint)seed * 2654435761 | 1;
        double key = syllables[0].Key - 1.5, level = 0;
        foreach (var syllable in syllables)
        {
            bell.Play(tape, new Note(start + syllable.Opens, 0.1, Note.Pitch(syllable.Key + 12), Glass * strength, seed));
            hiss.Tune(syllable.Onset.Pitch, 2.5);
            int first = Tape.Samples(start), end = syllable.IsLast ? tape.Length : Tape.Samples(start + syllable.Length);
            for (int i = first; i < end; i++)
            {
                double time = (i - first) / (double)Tape.Rate;
                if (i % 32 == 0)
                {
                    throat.Move(Mouth(syllable, time), syllable.Onset.From is 'i' or 'u' ? 0.03 : 0.06, Note.Pitch(key));
                    key += (syllable.Key - key) * 0.02;
                    double late = syllable.IsLast ? Math.Clamp(time * 5 - 0.5, 0, 1) : 0;
                    step = Waves.Step(Note.Pitch(key) * (1 + Vibrato * late * Waves.Sine(sway += Waves.Step(5.4) * 32)));
                }
                // A voice swells up softly, and stops sooner.
                double aim = Level(syllable, time, tail);
                level += (aim - level) * (aim > level ? 0.0016 : 0.0035);
                float air = Instrument.Noise(ref noise), buzz = Waves.At(Waves.Saw(Note.Pitch(syllable.Key)), phase += step);
                veil.Pass(buzz * (1 - (float)Breath * 0.5f) + air * (float)Breath * 0.6f);
                hiss.Pass(air);
                double sound = throat.Pass(veil.Low * level);
                if (time > syllable.Onset.Closed && time < syllable.Opens)
                    sound += hiss.Band * Hiss * Math.Sin(Math.PI * (time - syllable.Onset.Closed) / syllable.Onset.Hiss);
                voice[i] = (float)(sound * strength);
            }
            start += syllable.Length;
        }
        Biquad.Shelf(1500, 8 + 6 * Bright).Pass(voice);
        Even(voice);
        Tape.Add(tape.Left, voice, 1);
        Tape.Add(tape.Right, voice, 1);
        return tape;
    }

    List<Syllable> Read(string[] words, double[] tune, double pace, Random chance)
    {
        var syllables = new List<Syllable>();
        for (int i = 0; i < words.Length; i++)
        {
            var (onset, vowel) = Split(words[i]);
            bool isLast = i == words.Length - 1;
            double key = Fitting(Words.Key(Key) + tune[(int)Math.Round(i * (tune.Length - 1.0) / Math.Max(1, words.Length - 1))]);
            syllables.Add(new Syllable(onset, vowel, isLast ? pace * 2 : pace * (0.92 + 0.16 * chance.NextDouble()), key, isLast));
        }
        return syllables;
    }

    /// <summary>The nearest of the five notes that every piece of music has; a cry between two keys is meant to be out of tune.</summary>
    static double Fitting(double key)
    {
        const int D = 2, E = 4, FSharp = 6, A = 9, B = 11;
        return key != Math.Round(key) ? key
            : Enumerable.Range((int)key - 1, 3).Where(near => near % 12 is D or E or FSharp or A or B).MinBy(near => Math.Abs(near - key));
    }

    static char Mouth(Syllable syllable, double time) =>
        syllable.Onset.From != ' ' && time < syllable.Opens + 0.02 ? syllable.Onset.From : syllable.Vowel;

    /// <summary>How loud the voice is at a moment of a syllable. The last one dies away.</summary>
    static double Level(Syllable syllable, double time, double tail)
    {
        double level = syllable.Vowel == 'n' ? 0.6 : 1, fade = syllable.Length * 0.6;
        if (time < syllable.Opens)
            return level * syllable.Onset.Hum;
        if (syllable.IsLast)
            return time < fade ? level : level * Math.Max(0, 1 - (time - fade) / (syllable.Length * 0.4 + tail * 0.6));
        return time > syllable.Length - 0.02 ? level * 0.75 : level;
    }

    /// <summary>Vowels differ by far more than a singer would let them: the loud ones come down.</summary>
    static void Even(float[] voice)
    {
        double power = 0;
        float peak = 1e-6f;
        foreach (float sample in voice)
            peak = Math.Max(peak, Math.Abs(sample));
        for (int i = 0; i < voice.Length; i++)
        {
            power += (Math.Pow(voice[i] / peak, 2) - power) * 0.0008;
            voice[i] = (float)(voice[i] / peak / Math.Pow(0.003 + power, 0.25) * 0.35);
        }
    }

    static (Onset, char) Split(string syllable) =>
        syllable == "n" ? (Onsets[""], 'n')
        : syllable is "k" or "s" or "t" or "p" ? (new Onset(9, 0), 'u')
        : Onsets.TryGetValue(syllable[..^1], out var onset) ? (onset, syllable[^1])
        : throw Words.Fault(null, $"nobody can sing \"{syllable}\"; consonants are {string.Join(' ', Onsets.Keys)}");
}
