namespace GlassTide.Builder;

/// <summary>Saws beside each other through one filter: strings, brass, pads, bass and singing leads.</summary>
sealed class Ensemble : Instrument
{
    public int Voices { get; set; } = 3;

    /// <summary>How far the voices are out of tune, as a part of the pitch.</summary>
    public double Detune { get; set; } = 0.004;

    public double Attack { get; set; } = 0.2;
    public double Release { get; set; } = 0.4;

    /// <summary>Seconds until a held note has fallen to <see cref="Sustain"/>; 0 holds it.</summary>
    public double Decay { get; set; }
    public double Sustain { get; set; } = 0.5;

    /// <summary>The filter's cut-off in Hz, and how much further it opens at the attack.</summary>
    public double Cutoff { get; set; } = 2000;
    public double Open { get; set; }
    public double OpenTime { get; set; } = 0.2;
    public double Quality { get; set; } = 0.7;

    /// <summary>Depth of a vibrato that comes late, as a player's does.</summary>
    public double Vibrato { get; set; }

    /// <summary>Level of a sine an octave below.</summary>
    public double Sub { get; set; }

    /// <summary>Sings a vowel instead of a plain filter: a, e, i, o, u.</summary>
    public string Vowel { get; set; } = "";

    protected override double Tail(Note note) => Release;

    protected override void Render(Note note, Span<float> samples)
    {
        var chance = new Random(note.Seed);
        var table = Waves.Saw(note.Hertz);
        Span<uint> phases = stackalloc uint[Voices];
        Span<double> steps = stackalloc double[Voices];
        for (int voice = 0; voice < Voices; voice++)
        {
            phases[voice] = (uint)chance.NextInt64(1L << 32);
            double place = Voices == 1 ? 0 : 2.0 * voice / (Voices - 1) - 1;
            steps[voice] = Waves.Step(note.Hertz * (1 + place * Detune + (chance.NextDouble() - 0.5) * Detune * 0.3));
        }
        uint sub = 0, subStep = Waves.Step(note.Hertz / 2);
        uint sway = (uint)chance.NextInt64(1L << 32), swayStep = Waves.Step(5.1 + chance.NextDouble() * 0.4);
        var filter = new Filter();
        var throat = Vowel.Length > 0 ? new Throat(Vowel[0], 1.05, 2.5) : null;
        float gain = (float)(note.Strength * 0.6 / Math.Sqrt(Voices));
        double level = 0;
        const int Span = 16;
        for (int start = 0; start < samples.Length; start += Span)
        {
            double time = (start + Span) / (double)Tape.Rate;
            double newLevel = Swell(time, note.Length, Attack, Release);
            if (Decay > 0)
                newLevel *= Sustain + (1 - Sustain) * Math.Exp(-3 * time / Decay);
            double open = Math.Exp(-time / OpenTime) * Math.Min(1, time / 0.01);
            filter.Tune(Cutoff * (0.5 + 0.5 * note.Strength) * (1 + Open * open) + note.Hertz * 0.5, Quality);
            double bend = 1 + Vibrato * Math.Clamp(time * 2.5 - 0.6, 0, 1) * Waves.Sine(sway += swayStep * Span);
            int count = Math.Min(Span, samples.Length - start);
            for (int i = 0; i < count; i++)
            {
                float sample = 0;
                for (int voice = 0; voice < phases.Length; voice++)
                    sample += Waves.At(table, phases[voice] += (uint)(steps[voice] * bend));
                if (Sub > 0)
                    sample += (float)Sub * 2 * Waves.Sine(sub += subStep);
                filter.Pass(sample * gain);
                samples[start + i] = (float)(filter.Low * (level + (newLevel - level) * i / Span));
            }
            level = newLevel;
        }
        throat?.Shape(samples);
    }
}
