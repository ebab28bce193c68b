namespace GlassTide.Builder;

/// <summary>A plucked string: harp, koto, guitar, pizzicato. Its wave runs round in a loop as long as the string and loses its edge.</summary>
sealed class Strung : Instrument
{
    /// <summary>Seconds until 60 dB are gone, at 440 Hz.</summary>
    public double Ring { get; set; } = 2.5;

    /// <summary>0 is dull, 1 is bright.</summary>
    public double Bright { get; set; } = 0.6;

    /// <summary>Where it is plucked, as a part of the string: near its end it sounds thin.</summary>
    public double Pluck { get; set; } = 0.2;

    /// <summary>Seconds until silence after the note's end; 0 lets it ring.</summary>
    public double Release { get; set; }

    double RingOf(Note note) => Ring * Math.Pow(440 / note.Hertz, 0.5);

    protected override double Tail(Note note) => Release > 0 ? Release : Math.Max(0.05, RingOf(note) - note.Length);

    protected override void Render(Note note, Span<float> samples)
    {
        double turn = Math.Tau * note.Hertz / Tape.Rate, dull = 0.5 * (1 - Bright) * Math.Min(1, 700 / note.Hertz) + 0.02;
        // The dulling filter delays a little, too: the loop is shorter by that.
        double delay = Math.Atan2(dull * Math.Sin(turn), 1 - dull + dull * Math.Cos(turn)) / turn;
        double period = Tape.Rate / note.Hertz - delay;
        int size = (int)(period - 0.3);
        double rest = period - size, pass = (1 - rest) / (1 + rest);
        double keep = Math.Exp(-6.9 / (RingOf(note) * note.Hertz));
        var loop = new double[size];
        Excite(note, loop);
        int release = Release > 0 ? Tape.Samples(note.Length) : int.MaxValue;
        double damped = Release > 0 ? Math.Exp(-6.9 / (Release * note.Hertz)) : 1;
        double before = 0, heard = 0, passed = 0;
        for (int i = 0, at = 0; i < samples.Length; i++)
        {
            double sample = loop[at];
            samples[i] = (float)(sample * note.Strength);
            double dulled = ((1 - dull) * sample + dull * before) * keep;
            before = sample;
            if (i > release)
                dulled *= damped;
            // An all-pass holds the part of a sample that the loop cannot: without it high strings are out of tune.
            passed = pass * (dulled - passed) + heard;
            heard = dulled;
            loop[at] = passed;
            if (++at == size)
                at = 0;
        }
    }

    /// <summary>A finger draws the string to a corner and lets go. Its skin adds a little noise.</summary>
    void Excite(Note note, double[] loop)
    {
        uint seed = Seed(note);
        // The thicker the string, the softer the finger beside it.
        double edge = note.Hertz * (4 + 30 * Bright * (0.4 + 0.6 * note.Strength)), soft = 1 - Math.Exp(-Math.Tau * edge / Tape.Rate);
        double smooth = 0, smoother = 0;
        for (int i = -loop.Length; i < loop.Length; i++)
        {
            double corner = (i + loop.Length) % loop.Length < loop.Length * Pluck ? 1 - Pluck : -Pluck;
            smooth += soft * (corner + 0.12 * Noise(ref seed) - smooth);
            smoother += soft * (smooth - smoother);
            loop[Math.Max(i, 0)] = smoother / Math.Sqrt(Pluck);
        }
    }
}
