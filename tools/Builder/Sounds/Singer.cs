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

    /// <summary>Level of the glass tone.</summary>
    public double Glass { get; set; } = 0.12;

    /// <summary>How a consonant begins its syllable, in seconds and Hz.</summary>
    /// <param name="Closed">The mouth is shut that long.</param>
    /// <param name="Hum">Level of the voice meanwhile.</param>
    /// <param name="Hiss">Noise after it: that long, around that pitch.</param>
    /// <param name="From">The vowel from which the mouth glides.</param>
    readonly record struct Onset(double Closed, double Hum, double Hiss = 0, double Pitch = 0, char From = ' ');

    static readonly Dictionary<string, Onset> Onsets = new()
    {
        [""] = new(0, 1), ["k"] = new(0.04, 0, 0.025, 1900), ["g"] = new(0.03, 0.3, 0.012, 1700), ["t"] = new(0.035, 0, 0.016, 4300), ["d"] = new(0.03, 0.3, 0.01, 3600),
        ["p"] = new(0.04, 0, 0.012, 1100), ["b"] = new(0.035, 0.35, 0.008, 900), ["ch"] = new(0.035, 0, 0.055, 3700), ["ts"] = new(0.035, 0, 0.05, 5600),
        ["s"] = new(0.03, 0, 0.07, 6200), ["sh"] = new(0.03, 0, 0.08, 3500), ["z"] = new(0.03, 0.4, 0.04, 5600), ["j"] = new(0.03, 0.35, 0.045, 3500),
        ["h"] = new(0.02, 0, 0.06, 1700), ["f"] = new(0.02, 0, 0.06, 1300), ["m"] = new(0.055, 0.5, From: 'n'), ["n"] = new(0.05, 0.5, From: 'n'),
        ["r"] = new(0.022, 0.35), ["y"] = new(0, 1, From: 'i'), ["w"] = new(0, 1, From: 'u'),
        ["ry"] = new(0.022, 0.35, From: 'i'), ["ky"] = new(0.04, 0, 0.03, 2600, 'i'), ["by"] = new(0.035, 0.35, From: 'i'), ["hy"] = new(0.02, 0, 0.07, 2800, 'i'), ["gy"] = new(0.03, 0.3, 0.012, 2300, 'i'),
    };

    /// <param name="syllables">"o ha yo o": an n alone is hummed.</param>
    /// <param name="tune">Half tones from the singer's note, spread over the syllables.</param>
    public Tape Sing(string syllables, double[] tune, double strength, double slow, int seed)
    {
        string[] parts = syllables.Split(' ');
        double shortOne = Pace * slow, tail = Math.Min(0.2, shortOne * 1.5);
        var tape = new Tape(Tape.Samples(shortOne * (parts.Length + 1.2) + tail + 0.05));
        var voice = new float[tape.Length];
        var throat = new Throat('n', Size);
        Filter veil = new(), hiss = new();
        uint phase = 0, sway = 0, noise = (uint)seed * 2654435761 | 1;
        double pitch = Words.Key(Key) + tune[0] - 1.5, level = 0, start = 0.01, baseKey = Words.Key(Key);
        var chance = new Random(seed);
        var bell = new Glass { Ring = Math.Min(1.2, shortOne * 6), Blow = 0.4 };
        for (int i = 0; i < parts.Length; i++)
        {
            var (onset, vowel) = Split(parts[i]);
            double length = i == parts.Length - 1 ? shortOne * 2 : shortOne * (0.92 + 0.16 * chance.NextDouble());
            double aim = baseKey + tune[(int)Math.Round(i * (tune.Length - 1.0) / Math.Max(1, parts.Length - 1))];
            bool last = i == parts.Length - 1;
            if (Glass > 0)
                bell.Play(tape, new Note(start + onset.Closed + onset.Hiss, 0.1, Note.Pitch(aim + 12), Glass * strength, seed + i));
            hiss.Tune(onset.Pitch, 2.5);
            for (int at = Tape.Samples(start); at < Math.Min(tape.Length, Tape.Samples(start + length + (last ? tail : 0))); at++)
            {
                double time = at / (double)Tape.Rate - start, open = time - onset.Closed - onset.Hiss;
                if (at % 32 == 0)
                {
                    char mouth = open < 0 ? onset.From == ' ' ? vowel : onset.From : open < 0.02 && onset.From != ' ' ? onset.From : vowel;
                    throat.Move(mouth, onset.From is 'i' or 'u' ? 0.03 : 0.06);
                    pitch += (aim - pitch) * 0.035;
                    veil.Tune((1400 + 5500 * Bright) * (0.6 + 0.5 * strength), 0.7);
                }
                double wanted = open < 0 ? onset.Hum : time > length - 0.02 && !last ? 0.75 : last && time > length * 0.6 ? Math.Max(0, 1 - (time - length * 0.6) / (length * 0.4 + tail * 0.6)) : 1;
                if (vowel == 'n')
                    wanted *= 0.6;
                level += (wanted - level) * 0.0035;
                double late = last ? Math.Clamp(time * 5 - 0.5, 0, 1) : 0;
                phase += Waves.Step(Note.Pitch(pitch) * (1 + Vibrato * late * Waves.Sine(sway += Waves.Step(5.4))));
                float air = Instrument.Noise(ref noise);
                veil.Pass(Waves.At(Waves.Saw(Note.Pitch(pitch)), phase) * (1 - (float)Breath * 0.5f) + air * (float)Breath * 0.6f);
                double sound = throat.Pass(veil.Low * level);
                hiss.Pass(air);
                if (open < 0 && time > onset.Closed)
                    sound += hiss.Band * 0.4 * Math.Sin(Math.PI * (time - onset.Closed) / onset.Hiss);
                voice[at] = (float)(sound * strength);
            }
            start += length;
        }
        Biquad.Shelf(1500, 5 + 7 * Bright).Pass(voice);
        // Vowels differ by far more than a singer would let them: the loud ones come down.
        Even(voice);
        Tape.Add(tape.Left, voice, 1);
        Tape.Add(tape.Right, voice, 1);
        return tape;
    }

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
        : syllable is "k" or "s" or "t" or "p" ? (new Onset(9, 0), 'u') // a held breath
        : Onsets.TryGetValue(syllable[..^1], out var onset) ? (onset, syllable[^1])
        : throw Words.Fault(null, $"nobody can sing \"{syllable}\"; consonants are {string.Join(' ', Onsets.Keys)}");
}
