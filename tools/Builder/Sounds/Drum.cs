namespace GlassTide.Builder;

/// <summary>A tone that falls and a burst of noise: every drum, rattle and cymbal is some of both.</summary>
sealed class Drum : Instrument
{
    /// <summary>The skin's tone in Hz: at the blow, at rest, and the seconds in between. 0 has no tone.</summary>
    public double Blow { get; set; }
    public double Tone { get; set; }
    public double Fall { get; set; } = 0.03;

    /// <summary>Seconds until 60 dB of the tone are gone.</summary>
    public double Ring { get; set; } = 0.4;

    /// <summary>Level of the noise, its seconds until 60 dB are gone, and its band in Hz.</summary>
    public double Noisy { get; set; }
    public double Hiss { get; set; } = 0.15;
    public double Low { get; set; } = 200;
    public double High { get; set; } = 12000;

    /// <summary>Level of a few clashing partials: metal instead of skin.</summary>
    public double Metal { get; set; }

    public double Attack { get; set; } = 0.001;

    protected override double Tail(Note note) => Math.Max(Tone > 0 ? Ring : 0, Noisy > 0 || Metal > 0 ? Hiss : 0) + Attack - note.Length;

    protected override void Render(Note note, Span<float> samples)
    {
        uint phase = 0, seed = Seed(note);
        Filter low = new(), high = new();
        high.Tune(Low, 0.8);
        low.Tune(High * (0.5 + 0.5 * note.Strength), 0.8);
        Span<uint> metal = stackalloc uint[6], steps = stackalloc uint[6];
        ReadOnlySpan<double> clashing = [1, 1.342, 1.2312, 1.6532, 1.9523, 2.1523];
        for (int i = 0; i < steps.Length; i++)
            steps[i] = Waves.Step(2650 * clashing[i]);
        double toneShrink = Math.Exp(-6.9 / Ring / Tape.Rate), hissShrink = Math.Exp(-6.9 / Hiss / Tape.Rate);
        double fallShrink = Math.Exp(-1 / Fall / Tape.Rate);
        double tone = Tone > 0 ? 1 : 0, hiss = 1, fall = Blow > 0 ? Blow - Tone : 0;
        int rise = Math.Max(1, Tape.Samples(Attack));
        for (int i = 0; i < samples.Length; i++)
        {
            double sample = 0;
            if (tone > 0)
            {
                phase += Waves.Step(Tone + fall);
                sample = tone * Waves.Sine(phase);
                tone *= toneShrink;
                fall *= fallShrink;
            }
            if (Noisy > 0 || Metal > 0)
            {
                float rough = (float)Noisy * Noise(ref seed);
                if (Metal > 0)
                    for (int k = 0; k < metal.Length; k++)
                        rough += (metal[k] += steps[k]) < 1u << 31 ? (float)Metal * 0.3f : (float)Metal * -0.3f;
                low.Pass(rough);
                high.Pass(low.Low);
                sample += hiss * high.High(low.Low);
                hiss *= hissShrink;
            }
            samples[i] = (float)(sample * note.Strength * Math.Min(1, (i + 1) / (double)rise));
        }
    }
}
