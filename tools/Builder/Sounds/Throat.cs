namespace GlassTide.Builder;

/// <summary>Mouth and throat: five resonances in a row make a vowel out of a buzz.</summary>
sealed class Throat
{
    static readonly double[] Widths = [90, 110, 160, 250, 350];

    readonly double size, blur;
    readonly double[] places = new double[5];
    readonly (double Gain, double Near, double Far, double Last, double Before)[] rings = new (double, double, double, double, double)[5];

    /// <param name="size">1 is a grown woman; children are above, men below.</param>
    /// <param name="blur">More than 1 is a choir: many throats, none quite like the other.</param>
    public Throat(char vowel, double size, double blur = 1)
    {
        (this.size, this.blur) = (size, blur);
        Move(vowel, 1);
    }

    /// <summary>
    /// Goes a part of the way to another vowel. Who sings higher than a vowel's lowest resonance opens the mouth until both meet:
    /// below its own pitch a voice has nothing to resound.
    /// </summary>
    public void Move(char vowel, double part, double hertz = 0)
    {
        ReadOnlySpan<double> aim = vowel switch
        {
            'a' => [850, 1350, 2850, 3900, 4900],
            'i' => [320, 2600, 3250, 3950, 5000],
            'u' => [360, 1300, 2550, 3800, 4900],
            'e' => [520, 2200, 2950, 3900, 4900],
            'o' => [500, 900, 2700, 3800, 4900],
            _ => [280, 1150, 2400, 3500, 4700], // lips closed: n, m
        };
        for (int i = 0; i < places.Length; i++)
        {
            places[i] += (Math.Max(aim[i] * size, i == 0 ? hertz : 0) - places[i]) * part;
            double width = Math.Exp(-Math.PI * Widths[i] * blur / Tape.Rate), far = -width * width;
            double near = 2 * width * Math.Cos(Math.Tau * places[i] / Tape.Rate);
            rings[i] = rings[i] with { Gain = 1 - near - far, Near = near, Far = far };
        }
    }

    public double Pass(double sample)
    {
        for (int i = 0; i < rings.Length; i++)
        {
            ref var ring = ref rings[i];
            sample = ring.Gain * sample + ring.Near * ring.Last + ring.Far * ring.Before;
            (ring.Before, ring.Last) = (ring.Last, sample);
        }
        return sample;
    }

    public void Shape(Span<float> samples)
    {
        foreach (ref float sample in samples)
            sample = (float)Pass(sample);
    }
}
