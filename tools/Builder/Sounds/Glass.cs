namespace GlassTide.Builder;

/// <summary>The voice of the game: a sine that another one bends for a moment, and the faint ring of a glass bar above it.</summary>
sealed class Glass : Instrument
{
    /// <summary>Pitch of the bending sine as a multiple of the note's.</summary>
    public double Ratio { get; set; } = 3.5;

    /// <summary>How far it bends at the blow and afterwards.</summary>
    public double Blow { get; set; } = 1;
    public double Colour { get; set; } = 0.35;

    /// <summary>Seconds until 60 dB are gone, at 440 Hz.</summary>
    public double Ring { get; set; } = 2;

    /// <summary>Seconds until silence after the note's end; 0 lets it ring.</summary>
    public double Release { get; set; }

    /// <summary>Level of the bar's own partials.</summary>
    public double Bar { get; set; } = 0.2;

    /// <summary>0 dies away; up to 1 it stays as long as the note, like a bowed glass.</summary>
    public double Hold { get; set; }

    public double Vibrato { get; set; }
    public double Attack { get; set; } = 0.002;

    double RingOf(Note note) => Ring * Math.Pow(440 / note.Hertz, 0.35);

    protected override double Tail(Note note) => Release > 0 ? Release : Math.Max(0.05, RingOf(note) * 0.9 - note.Length);

    protected override void Render(Note note, Span<float> samples)
    {
        // High notes bend less: their side tones would fold back below half the sample rate.
        double room = Math.Clamp((20000 / note.Hertz - 1) / (2 * Ratio), 0, 1);
        double ring = RingOf(note), blow = Blow * (0.4 + 0.6 * note.Strength) * room, colour = Colour * room;
        uint phase = 0, bender = 0, low = 0, high = 0, sway = 0;
        uint step = Waves.Step(note.Hertz), swayStep = Waves.Step(4.8);
        bool bar = note.Hertz * 5.404 < 18000;
        // Envelopes move slowly: every 16th sample is exact, the others lie between.
        const int Span = 16;
        double level = 0, bend = 0, lowLevel = 0, highLevel = 0;
        for (int start = 0; start < samples.Length; start += Span)
        {
            double time = (start + Span) / (double)Tape.Rate;
            double fall = Math.Exp(-6.9 * time / ring);
            double newLevel = note.Strength * Math.Min(1, time / Attack) * (Hold + (1 - Hold) * fall);
            if (Release > 0 && time > note.Length)
                newLevel *= Math.Exp(-6.9 * (time - note.Length) / Release);
            double newBend = colour * Math.Exp(-3 * time) + blow * Math.Exp(-18 * time);
            double newLow = newLevel * Bar * Math.Exp(-6 * time), newHigh = newLevel * Bar * 0.35 * Math.Exp(-10 * time);
            double vibrato = Vibrato * Math.Clamp(time * 2 - 0.7, 0, 1) * Waves.Sine(sway += swayStep * Span);
            uint vibratoStep = (uint)(step * (1 + vibrato));
            int count = Math.Min(Span, samples.Length - start);
            for (int i = 0; i < count; i++)
            {
                double part = i / (double)Span;
                double bent = (bend + (newBend - bend) * part) * Waves.Sine(bender);
                double sample = (level + (newLevel - level) * part) * Waves.Sine(phase + (uint)(long)(bent * (4294967296 / Math.Tau)));
                if (bar)
                {
                    sample += (lowLevel + (newLow - lowLevel) * part) * Waves.Sine(low);
                    sample += (highLevel + (newHigh - highLevel) * part) * Waves.Sine(high);
                    low += (uint)(vibratoStep * 2.756);
                    high += (uint)(vibratoStep * 5.404);
                }
                samples[start + i] = (float)sample;
                phase += vibratoStep;
                bender += (uint)(vibratoStep * Ratio);
            }
            (level, bend, lowLevel, highLevel) = (newLevel, newBend, newLow, newHigh);
        }
    }
}
