namespace GlassTide.Builder;

/// <summary>A finished sound. A loop's end of 0 means that it does not loop.</summary>
sealed record Recording(Tape Tape, int LoopStart = 0, int LoopEnd = 0)
{
    /// <summary>A loop is cut out of the second round: so its beginning already holds what rings on from its end.</summary>
    /// <param name="ring">Seconds until the slowest echo is gone.</param>
    public static int Overlap(double ring) => Round(Math.Max(3, ring * 1.25));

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

    /// <summary>The length of a loop in samples: whole ones at all rates in which sounds are stored.</summary>
    public static int Round(double seconds) => 6 * (int)Math.Round(seconds * Tape.Rate / 6);

    /// <summary>
    /// The data for a bank. Two thirds of the synthesiser's rate still hold all below 15 kHz; a dark sound needs only half of it.
    /// The coding's noise then lies closer to the sound: a short one hides it, music keeps its full rate.
    /// </summary>
    public (string Name, byte[] Qoa, int LoopStart, int LoopEnd) Store(string name, bool isMusic = false)
    {
        float side = 0;
        for (int i = 0; i < Tape.Length; i++)
            side = Math.Max(side, Math.Abs(Tape.Left[i] - Tape.Right[i]));
        int channels = side < 0.002 ? 1 : 2;
        var (up, down) = isMusic ? (1, 1) : IsDark() ? (1, 2) : (2, 3);
        float[] left = Thin(Tape.Left, up, down), right = channels == 1 ? left : Thin(Tape.Right, up, down);
        var samples = new short[left.Length * channels];
        for (int i = 0; i < left.Length; i++)
        {
            samples[i * channels] = Whole(left[i]);
            samples[i * channels + channels - 1] = Whole(right[i]);
        }
        return (name, Qoa.Write(samples, channels, Tape.Rate / down * up), LoopStart / down * up, LoopEnd / down * up);
    }

    bool IsDark()
    {
        Biquad first = Biquad.HighPass(10500), second = first;
        double high = 0, all = 0;
        foreach (float sample in Tape.Left)
        {
            high += Math.Pow(second.Pass(first.Pass(sample)), 2);
            all += sample * sample;
        }
        return high < all * 2.5e-4;
    }

    static short Whole(float sample) => (short)Math.Clamp(Math.Round(sample * 32767), -32768, 32767);

    /// <summary>Fewer samples for the same sound. What the lower rate cannot hold goes first, or it would come back as false tones.</summary>
    static float[] Thin(float[] samples, int up, int down)
    {
        if (up == down)
            return samples;
        const int Reach = 40;
        double cut = 0.47 * up / down;
        var kernels = new float[up][];
        for (int phase = 0; phase < up; phase++)
        {
            kernels[phase] = new float[2 * Reach];
            for (int i = 0; i < 2 * Reach; i++)
            {
                double x = i - Reach + 1 - (double)phase / up, wave = x == 0 ? 2 * cut : Math.Sin(Math.Tau * cut * x) / (Math.PI * x);
                kernels[phase][i] = (float)(wave * Math.Pow(Math.Cos(Math.PI / 2 * x / (Reach + 0.5)), 2));
            }
        }
        var padded = new float[samples.Length + 2 * Reach + 2];
        samples.CopyTo(padded, Reach);
        var thin = new float[samples.Length / down * up];
        for (int i = 0; i < thin.Length; i++)
            thin[i] = Tape.Product(padded.AsSpan(i * down / up + 1, 2 * Reach), kernels[i * down % up]);
        // A sound card draws straight lines between the samples of another rate, which dulls the highs: they get it in advance.
        const float Edge = 0.17f;
        float before = 0;
        for (int i = 0; i < thin.Length - 1; i++)
            (before, thin[i]) = (thin[i], thin[i] * (1 + 2 * Edge) - Edge * (before + thin[i + 1]));
        return thin;
    }
}
