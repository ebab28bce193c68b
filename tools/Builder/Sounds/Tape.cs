/*
 * Holds two channels of equal, fixed length at 48000 samples a second, and the arithmetic that
 * sounds are mixed with. Times in seconds become indices through one rounding method, so equal
 * times land on equal samples. Mixing and filtering work on several samples at once, as many as
 * the processor's vectors hold.
 */
using System.Numerics;

namespace GlassTide.Builder;

/// <summary>Stereo samples in the making.</summary>
sealed class Tape(int length)
{
    public const int Rate = 48000;

    public readonly float[] Left = new float[length];
    public readonly float[] Right = new float[length];

    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;

    public static int Samples(double seconds) => (int)Math.Round(seconds * Rate);

    public void Clear()
    {
        Left.AsSpan().Clear();
        Right.AsSpan().Clear();
    }

    public void Add(Tape other, double gain)
    {
        Add(Left, other.Left, (float)gain);
        Add(Right, other.Right, (float)gain);
    }

    public void Scale(double gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= (float)gain;
            Right[i] *= (float)gain;
        }
    }

    /// <summary>
    /// The loudest absolute sample of both channels; a silent or empty tape gives 0, so check
    /// before dividing by it.
    /// </summary>
    public float Peak()
    {
        float peak = 0;
        for (int i = 0; i < Length; i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])));
        return peak;
    }

    /// <summary>
    /// Copies the range, so later changes to the part leave this tape alone. A range that reaches
    /// outside the tape throws.
    /// </summary>
    public Tape Cut(int start, int count)
    {
        var part = new Tape(count);
        Left.AsSpan(start, count).CopyTo(part.Left);
        Right.AsSpan(start, count).CopyTo(part.Right);
        return part;
    }

    /// <summary>Adds what fits: a note may begin before the tape or end behind it.</summary>
    public static void Add(Span<float> to, ReadOnlySpan<float> from, float gain)
    {
        // Both spans are matched from their first sample and the longer one's rest is ignored; to
        // place a sound later, pass a slice. With 8 lanes and 19 samples, two vectors cover 16 and
        // the second loop adds the last 3.
        int count = Math.Min(to.Length, from.Length), i = 0;
        for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
            (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * gain).CopyTo(to[i..]);
        for (; i < count; i++)
            to[i] += from[i] * gain;
    }
    /// <summary>The sum of all products: one step of a filter.</summary>
    public static float Product(ReadOnlySpan<float> samples, ReadOnlySpan<float> weights)
    {
        // No loop handles a remainder: the number of weights must be a multiple of the vector
        // size, and there must be at least as many samples, or building a vector throws.
        var sums = Vector<float>.Zero;
        for (int i = 0; i < weights.Length; i += Vector<float>.Count)
            sums += new Vector<float>(samples[i..]) * new Vector<float>(weights[i..]);
        return Vector.Sum(sums);
    }
}
