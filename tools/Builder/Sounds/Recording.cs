namespace GlassTide.Builder;

/// <summary>A finished sound. A loop's end of 0 means that it does not loop.</summary>
sealed record Recording(Tape Tape, int LoopStart = 0, int LoopEnd = 0)
{
    /// <summary>A loop is cut out of the second round: so its beginning already holds what rings on from its end.</summary>
    public static int Overlap(double hall) => Round(Math.Max(3, hall * 1.6));

    /// <summary>A little more than the loop is recorded, to prove that its end runs into its beginning.</summary>
    public const double Proof = 0.2;

    /// <summary>Cuts the loop and compares what follows its end with what follows its start.</summary>
    public static Recording Loop(Tape tape, int start, int end)
    {
        double error = 0, power = 1e-9;
        for (int i = 0; i < Tape.Samples(Proof); i++)
        {
            error += Math.Pow(tape.Left[start + i] - tape.Left[end + i], 2);
            power += Math.Pow(tape.Left[start + i], 2);
        }
        if (error / power > 1e-4)
            throw new ContentException($"its loop has a seam: {10 * Math.Log10(error / power):0} dB");
        return new Recording(tape.Cut(0, end), start, end);
    }

    /// <summary>The length of a loop in samples: whole ones at both rates, that of the synthesiser and that of stored music.</summary>
    public static int Round(double seconds) => 3 * (int)Math.Round(seconds * Tape.Rate / 3);

    /// <summary>The data for a bank, at two thirds of the synthesiser's rate: a third smaller, and still all below 15 kHz.</summary>
    public (string Name, byte[] Qoa, int LoopStart, int LoopEnd) Store(string name)
    {
        float side = 0;
        for (int i = 0; i < Tape.Length; i++)
            side = Math.Max(side, Math.Abs(Tape.Left[i] - Tape.Right[i]));
        int channels = side < 0.002 ? 1 : 2;
        float[] left = Thin(Tape.Left), right = channels == 1 ? left : Thin(Tape.Right);
        var samples = new short[left.Length * channels];
        for (int i = 0; i < left.Length; i++)
        {
            samples[i * channels] = Whole(left[i]);
            samples[i * channels + channels - 1] = Whole(right[i]);
        }
        return (name, Qoa.Write(samples, channels, Tape.Rate / 3 * 2), LoopStart / 3 * 2, LoopEnd / 3 * 2);
    }

    static short Whole(float sample) => (short)Math.Clamp(Math.Round(sample * 32767), -32768, 32767);

    /// <summary>Two samples for every three. What the lower rate cannot hold goes first, or it would come back as false tones.</summary>
    static float[] Thin(float[] samples)
    {
        const int Reach = 40;
        const double Cut = 15000.0 / Tape.Rate;
        var kernels = new float[2][];
        for (int phase = 0; phase < 2; phase++)
        {
            kernels[phase] = new float[2 * Reach];
            for (int i = 0; i < 2 * Reach; i++)
            {
                double x = i - Reach + 1 - phase * 0.5, wave = x == 0 ? 2 * Cut : Math.Sin(Math.Tau * Cut * x) / (Math.PI * x);
                kernels[phase][i] = (float)(wave * Math.Pow(Math.Cos(Math.PI / 2 * x / (Reach + 0.5)), 2));
            }
        }
        var padded = new float[samples.Length + 2 * Reach + 2];
        samples.CopyTo(padded, Reach);
        var thin = new float[samples.Length / 3 * 2];
        for (int i = 0; i < thin.Length; i++)
            thin[i] = Tape.Product(padded.AsSpan(i / 2 * 3 + i % 2 + 1, 2 * Reach), kernels[i % 2]);
        // A sound card draws straight lines between the samples of another rate, which dulls the highs: they get it in advance.
        const float Edge = 0.17f;
        float before = 0;
        for (int i = 0; i < thin.Length - 1; i++)
            (before, thin[i]) = (thin[i], thin[i] * (1 + 2 * Edge) - Edge * (before + thin[i + 1]));
        return thin;
    }
}
