namespace GlassTide.Builder;

/// <summary>How loud sounds seem, and what brings them to one level: the ear hears highs better than lows.</summary>
static class Loudness
{
    /// <summary>The level in dB of what is not silence, by the ear's weighting.</summary>
    public static double Whole(Tape tape) => Gated(Blocks(tape, 0.4));

    /// <summary>The loudness of a whole programme in LUFS, as ITU-R BS.1770 measures it.</summary>
    public static double Programme(Tape tape)
    {
        const double Silence = 1e-7, Background = 0.1;
        // The standard adds up what comes from both sides, and calls a full sine -3.01.
        double[] blocks = [.. Blocks(tape, 0.4).Select(power => power * 2 / 1.1724).Where(power => power > Silence)];
        double border = blocks.DefaultIfEmpty(Silence).Average() * Background;
        return Decibel(blocks.Where(power => power > border).DefaultIfEmpty(0).Average());
    }

    /// <summary>The highest peak in dB, also between the samples, where a sound card finds it.</summary>
    public static double TruePeak(Tape tape)
    {
        const int Between = 4, Reach = 8;
        var weights = new float[Between][];
        for (int step = 0; step < Between; step++)
        {
            weights[step] = new float[2 * Reach];
            for (int i = 0; i < 2 * Reach; i++)
            {
                double x = i - Reach + 1 - (double)step / Between;
                weights[step][i] = (float)(x == 0 ? 1 : Math.Sin(Math.PI * x) / (Math.PI * x) * Math.Pow(Math.Cos(Math.PI / 2 * x / (Reach + 1)), 2));
            }
        }
        float peak = 0;
        foreach (float[] side in new[] { tape.Left, tape.Right })
            for (int i = 0; i + 2 * Reach <= side.Length; i++)
                foreach (float[] between in weights)
                    peak = Math.Max(peak, Math.Abs(Tape.Product(side.AsSpan(i, 2 * Reach), between)));
        return 20 * Math.Log10(peak + 1e-9);
    }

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
