/*
 * Recursive filters that take one sample at a time and carry two state values on to the next.
 * Filter is tuned before use and may be tuned again while it runs; Biquad keeps the weights it was
 * built with, from Shelf, HighPass or a caller. Both are mutable structs: a copy goes on with its
 * own state, and each channel needs its own filter.
 */
namespace GlassTide.Builder;

/// <summary>Low, band and high pass in one; its cut-off may move with every sample.</summary>
struct Filter
{
    float first, second;
    float speed, damping, sum;

    public float Low { get; private set; }
    public float Band { get; private set; }
    /// <summary>
    /// Call it after Pass with the same sample, since it subtracts that step's Band and Low.
    /// </summary>
    public readonly float High(float sample) => sample - damping * Band - Low;

    /// <param name="quality">0.7 is flat, more rings.</param>
    public void Tune(double hertz, double quality)
    {
        // The tangent grows without bound towards half the sample rate, so the clamp stops at 0.48
        // of it. State stays untouched, so the sound runs on through a new tuning.
        speed = (float)Math.Tan(Math.PI * Math.Clamp(hertz, 5, Tape.Rate * 0.48) / Tape.Rate);
        damping = (float)(1 / quality);
        sum = 1 / (1 + speed * (speed + damping));
    }

    public void Pass(float sample)
    {
        float rest = sample - second;
        Band = sum * (first + speed * rest);
        Low = second + speed * Band;
        first = 2 * Band - first;
        second = 2 * Low - second;
    }
}

/// <summary>A filter with fixed weights.</summary>
struct Biquad(double b0, double b1, double b2, double a1, double a2)
{
    double first, second;

    public double Pass(double sample)
    {
        double result = b0 * sample + first;
        first = b1 * sample - a1 * result + second;
        second = b2 * sample - a2 * result;
        return result;
    }

    /// <summary>Lifts or lowers everything above a frequency.</summary>
    public static Biquad Shelf(double hertz, double decibel)
    {
        // a is the square root of the gain: 6 dB gives about 1.41, and the highs rise by its
        // square, about 2.
        double a = Math.Pow(10, decibel / 40), w = Math.Tau * hertz / Tape.Rate, cos = Math.Cos(w);
        double alpha = Math.Sin(w) / Math.Sqrt(2), root = 2 * Math.Sqrt(a) * alpha;
        double a0 = a + 1 - (a - 1) * cos + root;
        return new Biquad(a * (a + 1 + (a - 1) * cos + root) / a0, -2 * a * (a - 1 + (a + 1) * cos) / a0, a * (a + 1 + (a - 1) * cos - root) / a0,
            2 * (a - 1 - (a + 1) * cos) / a0, (a + 1 - (a - 1) * cos - root) / a0);
    }

    /// <summary>Takes away everything below a frequency.</summary>
    public static Biquad HighPass(double hertz)
    {
        double w = Math.Tau * hertz / Tape.Rate, cos = Math.Cos(w), alpha = Math.Sin(w) / Math.Sqrt(2), a0 = 1 + alpha;
        // The first three weights add up to zero, so a constant offset dies away.
        return new Biquad((1 + cos) / 2 / a0, -(1 + cos) / a0, (1 + cos) / 2 / a0, -2 * cos / a0, (1 - alpha) / a0);
    }

    public void Pass(float[] samples)
    {
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (float)Pass(samples[i]);
    }
}
