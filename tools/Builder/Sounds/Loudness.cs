namespace GlassTide.Builder;

/// <summary>How loud sounds seem, and what brings them to one level: the ear hears highs better than lows.</summary>
static class Loudness
{
    /// <summary>The level in dB of what is not silence, by the ear's weighting.</summary>
    public static double Whole(Tape tape) => Gated(Blocks(tape, 0.4));

    /// <summary>The level of the loudest fifth of a second: shorter sounds seem softer.</summary>
    public static double Loudest(Tape tape) => Decibel(Blocks(tape, 0.2).Max());

    /// <summary>Holds peaks below a ceiling: the gain goes down just before them and comes back slowly.</summary>
    public static void Limit(Tape tape, double ceiling)
    {
        const int Span = 128;
        float limit = (float)Math.Pow(10, ceiling / 20);
        int count = tape.Length / Span + 1;
        var allowed = new float[count];
        for (int block = 0; block < count; block++)
        {
            float peak = limit;
            for (int i = block * Span; i < Math.Min(tape.Length, (block + 1) * Span); i++)
                peak = Math.Max(peak, Math.Max(Math.Abs(tape.Left[i]), Math.Abs(tape.Right[i])));
            allowed[block] = limit / peak;
        }
        // The gain at a block's borders suits both neighbours; between them it runs straight.
        float gain = allowed[0];
        for (int block = 0; block < count; block++)
        {
            float next = Math.Min(Math.Min(allowed[block], allowed[Math.Min(count - 1, block + 1)]), gain + (1 - gain) * 0.03f);
            for (int i = block * Span; i < Math.Min(tape.Length, (block + 1) * Span); i++)
            {
                float now = gain + (next - gain) * (i - block * Span) / Span;
                tape.Left[i] *= now;
                tape.Right[i] *= now;
            }
            gain = next;
        }
    }

    /// <summary>Rounds peaks off. In a drum the ear takes that for force; left alone they would push everything else down.</summary>
    public static void Soften(Tape tape, float ceiling)
    {
        foreach (float[] side in new[] { tape.Left, tape.Right })
            for (int i = 0; i < side.Length; i++)
                side[i] = ceiling * MathF.Tanh(side[i] / ceiling);
    }

    static double Decibel(double power) => 10 * Math.Log10(power + 1e-12);

    static double Gated(List<double> blocks)
    {
        double mean = blocks.Average();
        return Decibel(blocks.Where(block => block > mean / 10).DefaultIfEmpty(0).Average());
    }

    static List<double> Blocks(Tape tape, double seconds)
    {
        int size = Tape.Samples(seconds), step = size / 4;
        var powers = new double[tape.Length / step + 1];
        foreach (float[] side in new[] { tape.Left, tape.Right })
        {
            var ear = new Biquad(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
            var lows = new Biquad(1, -2, 1, -1.99004745483398, 0.99007225036621);
            for (int i = 0; i < side.Length; i++)
            {
                double heard = lows.Pass(ear.Pass(side[i]));
                powers[i / step] += heard * heard / size / 2;
            }
        }
        return [.. Enumerable.Range(0, powers.Length).Select(i => powers.AsSpan(i, Math.Min(4, powers.Length - i)).ToArray().Sum())];
    }
}
