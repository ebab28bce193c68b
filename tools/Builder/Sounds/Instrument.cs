namespace GlassTide.Builder;

/// <summary>One note. The same seed sounds the same each time, so that a loop's second round joins the first.</summary>
/// <param name="Strength">0 to 1: a strong note is also a brighter one.</param>
readonly record struct Note(double Start, double Length, double Hertz, double Strength, int Seed, double Pan = 0)
{
    public static double Pitch(double number) => 440 * Math.Pow(2, (number - 69) / 12);
}

/// <summary>Turns notes into samples. Its properties are the attributes of content/sounds/instruments.xml.</summary>
abstract class Instrument
{
    /// <summary>Its name in instruments.xml.</summary>
    public string Name { get; set; } = "";

    /// <summary>0 sounds from one point; above, left and right are played apart, as by different players.</summary>
    public double Width { get; set; }

    /// <summary>How long a note sounds on after its end, in seconds.</summary>
    protected abstract double Tail(Note note);

    /// <summary>Writes the note's samples from its start on; they come cleared.</summary>
    protected abstract void Render(Note note, Span<float> samples);

    public void Play(Tape tape, Note note)
    {
        int start = Tape.Samples(note.Start), length = Tape.Samples(note.Length + Tail(note));
        if (length <= 0 || start < 0 || start >= tape.Length)
            return;
        double angle = (Math.Clamp(note.Pan, -1, 1) + 1) * Math.PI / 4;
        float left = (float)(Math.Cos(angle) * Math.Sqrt(2)), right = (float)(Math.Sin(angle) * Math.Sqrt(2));
        var samples = Sheet(length);
        Render(note, samples);
        Soften(samples);
        if (Width == 0)
        {
            Tape.Add(tape.Left.AsSpan(start), samples, left);
            Tape.Add(tape.Right.AsSpan(start), samples, right);
            return;
        }
        float near = (float)Math.Sqrt((1 + Width) / 2), far = (float)Math.Sqrt((1 - Width) / 2);
        Tape.Add(tape.Left.AsSpan(start), samples, left * near);
        Tape.Add(tape.Right.AsSpan(start), samples, right * far);
        samples.Clear();
        Render(note with { Seed = note.Seed ^ 0x5bd1e995 }, samples);
        Soften(samples);
        Tape.Add(tape.Left.AsSpan(start), samples, left * far);
        Tape.Add(tape.Right.AsSpan(start), samples, right * near);
    }

    [ThreadStatic] static float[]? sheet;

    static Span<float> Sheet(int length)
    {
        if (sheet == null || sheet.Length < length)
            sheet = new float[length * 2];
        var samples = sheet.AsSpan(0, length);
        samples.Clear();
        return samples;
    }

    /// <summary>No note ends with a click, whatever its tail was thought to be.</summary>
    static void Soften(Span<float> samples)
    {
        int count = Math.Min(400, samples.Length);
        for (int i = 0; i < count; i++)
            samples[^(i + 1)] *= i / (float)count;
    }

    /// <summary>Up in a soft curve, along, and down after the note's end.</summary>
    protected static double Swell(double time, double length, double attack, double release)
    {
        double level = time >= attack ? 1 : 0.5 - 0.5 * Math.Cos(Math.PI * time / attack);
        if (time > length)
            level *= time >= length + release ? 0 : 0.5 + 0.5 * Math.Cos(Math.PI * (time - length) / release);
        return level;
    }

    internal static float Noise(ref uint seed)
    {
        seed ^= seed << 13;
        seed ^= seed >> 17;
        seed ^= seed << 5;
        return (int)seed * (1f / int.MaxValue);
    }

    protected static uint Seed(Note note) => (uint)note.Seed * 2654435761 | 1;
}
