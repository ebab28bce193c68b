namespace GlassTide.Builder;

/// <summary>Wave forms by phase: a whole round is 2^32, so that phases wrap by themselves.</summary>
static class Waves
{
    const int Bits = 11;
    const int Size = 1 << Bits;

    static readonly float[] SineTable = Table(1);

    /// <summary>A saw for each octave with only the overtones that fit below half the sample rate: none folds back as a false tone.</summary>
    static readonly float[][] SawTables = [.. Enumerable.Range(0, 11).Select(octave => Table(Math.Max(1, 1024 >> octave)))];

    public static uint Step(double hertz) => (uint)(hertz / Tape.Rate * 4294967296.0);

    public static float Sine(uint phase) => At(SineTable, phase);

    public static float[] Saw(double hertz) =>
        SawTables[Math.Clamp((int)Math.Ceiling(Math.Log2(1024 * hertz * 2 / Tape.Rate)), 0, SawTables.Length - 1)];

    public static float At(float[] table, uint phase)
    {
        int index = (int)(phase >> 32 - Bits);
        float part = (phase & (1u << 32 - Bits) - 1) * (1f / (1u << 32 - Bits));
        return table[index] + (table[index + 1] - table[index]) * part;
    }

    static float[] Table(int overtones)
    {
        var table = new float[Size + 1];
        for (int overtone = 1; overtone <= overtones; overtone++)
        {
            // The last ones fade: a hard end rings.
            double level = 1.0 / overtone * (overtones == 1 ? 1 : Math.Pow(Math.Cos(Math.PI / 2 * (overtone - 1) / overtones), 0.5));
            for (int i = 0; i <= Size; i++)
                table[i] += (float)(level * Math.Sin(Math.Tau * overtone * i / Size));
        }
        return table;
    }
}
