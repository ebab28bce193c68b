/*
 * Adds up a sine, three partials and filtered noise for one note. Render works in blocks of 16
 * samples: pitch, loudness and breath are reckoned once a block, while the phase and the filter
 * run on with every sample. Tail returns the same Release that Render gives to Swell.
 */
namespace GlassTide.Builder;

/// <summary>Breath over an edge: flute, ocarina, whistle, the festival's bamboo flute.</summary>
sealed class Pipe : Instrument
{
    /// <summary>Levels of the second, third and fourth partial.</summary>
    public double Second { get; set; } = 0.25;
    public double Third { get; set; } = 0.1;
    public double Fourth { get; set; } = 0.03;

    public double Breath { get; set; } = 0.06;
    public double Attack { get; set; } = 0.05;
    public double Release { get; set; } = 0.12;
    public double Vibrato { get; set; } = 0.005;

    /// <summary>How far below its pitch a note begins, as a part of it.</summary>
    public double Scoop { get; set; } = 0.01;

    protected override double Tail(Note note) => Release;

    protected override void Render(Note note, Span<float> samples)
    {
        uint phase = 0, sway = 0, swayStep = Waves.Step(5.2), seed = Seed(note);
        var air = new Filter();
        air.Tune(note.Hertz * 2, 3);
        const int Span = 16;
        double level = 0;
        for (int start = 0; start < samples.Length; start += Span)
        {
            // Taken at the end of the block, where the level has to arrive. The vibrato waits:
            // late is 0 until 0.23 s and full from 0.68 s.
            double time = (start + Span) / (double)Tape.Rate, late = Math.Clamp(time * 2.2 - 0.5, 0, 1);
            float wave = Waves.Sine(sway += swayStep * Span);
            uint step = Waves.Step(note.Hertz * (1 + Vibrato * late * wave - Scoop * Math.Exp(-time * 30)));
            double newLevel = note.Strength * Swell(time, note.Length, Attack, Release) * (1 + 0.12 * late * wave);
            double breath = Breath * (1 + 3 * Math.Exp(-time * 25));
            double bright = 0.5 + 0.5 * note.Strength;
            int count = Math.Min(Span, samples.Length - start);
            for (int i = 0; i < count; i++)
            {
                // Overflow only drops whole turns, so the multiples below stay in tune.
                phase += step;
                air.Pass(Noise(ref seed));
                double above = Second * Waves.Sine(phase * 2) + Third * Waves.Sine(phase * 3) + Fourth * Waves.Sine(phase * 4);
                // The level slides from the last block's value to this one's, so there is no jump
                // at the border.
                samples[start + i] = (float)((Waves.Sine(phase) + bright * above + breath * air.Band) * (level + (newLevel - level) * i / Span));
            }
            level = newLevel;
        }
    }
}
