namespace GlassTide.Builder;

/// <summary>Noise in a band that wanders: wind, a breaking wave, steam, the swish of a window.</summary>
sealed class Air : Instrument
{
    /// <summary>The band's middle in Hz at the beginning and at the end. A note's own pitch counts as a factor of A4.</summary>
    public double From { get; set; } = 500;
    public double To { get; set; } = 5000;

    /// <summary>More is narrower: from a rush to a whistle.</summary>
    public double Quality { get; set; } = 1.2;

    /// <summary>Where in its length it is loudest, 0 to 1.</summary>
    public double Crest { get; set; } = 0.5;

    /// <summary>How much the band trembles by itself.</summary>
    public double Gusts { get; set; }

    protected override double Tail(Note note) => 0;

    protected override void Render(Note note, Span<float> samples)
    {
        var chance = new Random(note.Seed);
        uint seed = Seed(note);
        Filter first = new(), second = new();
        double factor = note.Hertz / 440, gust = 0, aim = 0;
        const int Span = 32;
        double level = 0;
        for (int start = 0; start < samples.Length; start += Span)
        {
            double part = Math.Min(1, (start + Span) / (double)samples.Length);
            if (Gusts > 0 && start % (Span * 500) == 0)
                aim = chance.NextDouble() * 2 - 1;
            gust += (aim - gust) * 0.004;
            double hertz = factor * From * Math.Pow(To / From, part) * Math.Pow(2, Gusts * gust);
            first.Tune(hertz, Quality);
            second.Tune(hertz * 1.1, Quality);
            double way = part < Crest ? part / Crest : (1 - part) / (1 - Crest);
            double newLevel = note.Strength * Math.Pow(Math.Sin(Math.PI / 2 * Math.Clamp(way, 0, 1)), 2) * (1 + 0.5 * Gusts * gust);
            int count = Math.Min(Span, samples.Length - start);
            for (int i = 0; i < count; i++)
            {
                first.Pass(Noise(ref seed));
                second.Pass(first.Band);
                samples[start + i] = (float)(second.Band * (level + (newLevel - level) * i / Span));
            }
            level = newLevel;
        }
    }
}
