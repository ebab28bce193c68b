namespace GlassTide.Builder;

/// <summary>Brings a mix near to the colour that all pieces share: full, clear, with air above.</summary>
static class Balance
{
    static readonly double[] Borders = [250, 1000, 2000, 4500];

    /// <summary>Levels of the bands in dB, as they came out well.</summary>
    static readonly double[] Wanted = [-24, -23, -29, -33, -37];

    /// <param name="bright">dB that the highest bands may lie above the shared colour.</param>
    public static void Match(Tape tape, double bright)
    {
        double[] bands = Bands(tape);
        double[] lift = new double[bands.Length];
        for (int i = 0; i < bands.Length; i++)
            lift[i] = 0.75 * (Wanted[i] - bands[i] + bright * Math.Clamp(i - 1, 0, 2) / 2);
        for (int i = 0; i < Borders.Length; i++)
        {
            double step = Math.Clamp(lift[i + 1] - lift[i], -5, 6);
            Biquad.Shelf(Borders[i], step).Pass(tape.Left);
            Biquad.Shelf(Borders[i], step).Pass(tape.Right);
        }
    }

    public static double[] Bands(Tape tape)
    {
        var powers = new double[Borders.Length + 1];
        // Each border twice: through a flat slope the strong middle would pass for a bass.
        var (filters, lows, highs) = (new Filter[Borders.Length], new Filter[Borders.Length], new Filter[Borders.Length]);
        for (int i = 0; i < filters.Length; i++)
        {
            filters[i].Tune(Borders[i], 0.7);
            lows[i] = highs[i] = filters[i];
        }
        for (int i = 0; i < tape.Length; i++)
        {
            float rest = tape.Left[i] + tape.Right[i];
            for (int band = 0; band < filters.Length; band++)
            {
                filters[band].Pass(rest);
                float high = filters[band].High(rest);
                lows[band].Pass(filters[band].Low);
                highs[band].Pass(high);
                powers[band] += lows[band].Low * lows[band].Low;
                rest = highs[band].High(high);
            }
            powers[^1] += rest * rest;
        }
        return [.. powers.Select(power => 10 * Math.Log10(power / tape.Length / 4 + 1e-12))];
    }
}
