using System.Numerics;

namespace GlassTide.Builder;

/// <summary>What rings after a blow: glass, bars, bells, piano strings. A row of partials, each dying in its own time.</summary>
sealed class Struck : Instrument
{
    /// <summary>Partials as multiples of the pitch and their levels: "1:1 2.756:0.2". Empty: those of a string.</summary>
    public string Partials { get; set; } = "";

    /// <summary>Number of a string's partials, how fast they weaken, and how far they are stretched by its stiffness.</summary>
    public int Overtones { get; set; } = 12;
    public double Slope { get; set; } = 1.5;
    public double Stretch { get; set; } = 0.0003;

    /// <summary>Seconds until 60 dB are gone, at 440 Hz; low notes ring longer.</summary>
    public double Ring { get; set; } = 2;

    /// <summary>How much sooner the upper partials die.</summary>
    public double Damping { get; set; } = 0.5;

    /// <summary>Seconds until silence after the note's end; 0 lets it ring.</summary>
    public double Release { get; set; }

    /// <summary>A second string beside the first, out of tune by this part of the pitch.</summary>
    public double Beat { get; set; }

    /// <summary>Level of the hammer's noise.</summary>
    public double Knock { get; set; }

    public double Attack { get; set; } = 0.002;

    (double Ratio, double Level)[]? partials;

    double RingOf(Note note) => Ring * Math.Pow(440 / note.Hertz, 0.5);

    protected override double Tail(Note note) => Release > 0 ? Release : Math.Max(0.05, RingOf(note) * 0.9 - note.Length);

    protected override void Render(Note note, Span<float> samples)
    {
        partials ??= Partials.Length > 0 ? [.. Partials.Split(' ').Select(Partial)] : [.. Enumerable.Range(1, Overtones).Select(StringPartial)];
        var chance = new Random(note.Seed);
        double ring = RingOf(note), soft = 1 - note.Strength;
        foreach (var (ratio, level) in partials)
        {
            double hertz = note.Hertz * ratio, decay = ring / (1 + Damping * (ratio - 1));
            double loud = level * Math.Pow(ratio, -0.9 * soft) * note.Strength;
            if (hertz > 18000 || decay < 0.01)
                continue;
            if (Beat > 0)
            {
                Partial(samples, hertz * (1 - Beat / 2), loud * 0.5, decay, chance.NextDouble());
                Partial(samples, hertz * (1 + Beat / 2), loud * 0.5, decay * 0.8, chance.NextDouble());
            }
            else
                Partial(samples, hertz, loud, decay, chance.NextDouble());
        }
        if (Knock > 0)
            Hammer(note, samples);
        int rise = Tape.Samples(Attack), end = Tape.Samples(note.Length);
        for (int i = 0; i < Math.Min(rise, samples.Length); i++)
            samples[i] *= i / (float)rise;
        if (Release > 0)
            for (int i = end; i < samples.Length; i++)
                samples[i] *= (float)Math.Exp(-6.9 * (i - end) / (double)Tape.Rate / Release);
    }

    /// <summary>A sine that dies away, several samples at a time.</summary>
    static void Partial(Span<float> samples, double hertz, double level, double decay, double phase)
    {
        int lanes = Vector<float>.Count, count = Math.Min(samples.Length, Tape.Samples(decay * 1.2));
        double turn = Math.Tau * hertz / Tape.Rate, shrink = -6.9 / decay / Tape.Rate;
        Span<float> sines = stackalloc float[lanes], cosines = stackalloc float[lanes];
        for (int i = 0; i < lanes; i++)
        {
            sines[i] = (float)(level * Math.Exp(shrink * i) * Math.Sin(turn * i + phase * Math.Tau));
            cosines[i] = (float)(level * Math.Exp(shrink * i) * Math.Cos(turn * i + phase * Math.Tau));
        }
        var sine = new Vector<float>(sines);
        var cosine = new Vector<float>(cosines);
        float ahead = (float)(Math.Exp(shrink * lanes) * Math.Cos(turn * lanes)), aside = (float)(Math.Exp(shrink * lanes) * Math.Sin(turn * lanes));
        for (int i = 0; i + lanes <= count; i += lanes)
        {
            var place = samples[i..];
            (new Vector<float>(place) + sine).CopyTo(place);
            (sine, cosine) = (sine * ahead + cosine * aside, cosine * ahead - sine * aside);
        }
    }

    void Hammer(Note note, Span<float> samples)
    {
        uint seed = Seed(note);
        var filter = new Filter();
        filter.Tune(Math.Min(6000, note.Hertz * 3 + 400), 0.8);
        int count = Math.Min(samples.Length, Tape.Samples(0.04));
        for (int i = 0; i < count; i++)
        {
            filter.Pass(Noise(ref seed));
            samples[i] += (float)(filter.Band * Knock * note.Strength * Math.Exp(-i * 10.0 / count));
        }
    }

    static (double, double) Partial(string text)
    {
        int colon = text.IndexOf(':');
        return (Words.Number(text[..colon]), Words.Number(text[(colon + 1)..]));
    }

    /// <summary>A hammer at an eighth of the string leaves every eighth partial out.</summary>
    (double, double) StringPartial(int number) =>
        (number * Math.Sqrt(1 + Stretch * number * number), Math.Pow(number, -Slope) * (0.15 + Math.Abs(Math.Sin(Math.PI * number / 8))));
}
