/*
 * Adds reverberation and echoes to stereo samples. Room returns the reflections alone, on a new
 * tape as long as the input, so the input needs silence at its end if the hall is to die away.
 * Echo writes into the tape it is given. The delays are ring buffers: the value at the current
 * place is read before it is overwritten, so it is exactly one buffer length old.
 */
namespace GlassTide.Builder;

/// <summary>Walls around a sound.</summary>
static class Space
{
    /// <summary>The answer of a hall: each reflection feeds all others.</summary>
    public static Tape Room(Tape sound, double seconds, double damping = 5200)
    {
        ReadOnlySpan<int> sizes = [1909, 2134, 2489, 2737, 3001, 3198, 3489, 3729];
        ReadOnlySpan<int> diffusers = [225, 341, 441, 556];
        const int Lines = 8;
        var answer = new Tape(sound.Length);
        var lines = new float[Lines][];
        var (places, dull, keep) = (new int[Lines], new double[Lines], new double[Lines]);
        for (int i = 0; i < Lines; i++)
        {
            lines[i] = new float[sizes[i]];
            // Gain for one trip through the line, chosen so that 60 dB are gone after the given
            // seconds, whatever the line's length. With 1909 samples and 2 seconds it is 10^-0.06,
            // about 0.87, and some 50 trips make 0.001.
            keep[i] = Math.Pow(10, -3.0 * sizes[i] / Tape.Rate / seconds);
        }
        var (left, right) = (new Diffuser[diffusers.Length], new Diffuser[diffusers.Length]);
        for (int i = 0; i < diffusers.Length; i++)
            (left[i], right[i]) = (new Diffuser(diffusers[i]), new Diffuser(diffusers[i] + 23));
        double dulling = 1 - Math.Exp(-Math.Tau * damping / Tape.Rate);
        int delay = Tape.Rate / 50;
        Span<double> heard = stackalloc double[Lines];
        for (int i = delay; i < sound.Length; i++)
        {
            double fromLeft = sound.Left[i - delay], fromRight = sound.Right[i - delay];
            for (int k = 0; k < left.Length; k++)
            {
                fromLeft = left[k].Pass(fromLeft);
                fromRight = right[k].Pass(fromRight);
            }
            double sum = 0;
            for (int k = 0; k < Lines; k++)
            {
                dull[k] += dulling * (lines[k][places[k]] - dull[k]);
                sum += heard[k] = dull[k] * keep[k];
            }
            // A quarter of the sum, taken from each of the eight lines, mixes them without
            // changing their energy: a lone 1 comes back as 0.75 and seven times -0.25, whose
            // squares add up to 1. Only the damping and the gains below 1 let the hall fade, so
            // another number of lines needs this same ratio of 2 to the count.
            sum /= Lines / 2;
            for (int k = 0; k < Lines; k++)
            {
                lines[k][places[k]] = (float)((k % 2 == 0 ? fromLeft : fromRight) + heard[k] - sum);
                if (++places[k] == lines[k].Length)
                    places[k] = 0;
            }
            answer.Left[i] = (float)((heard[0] + heard[2] - heard[4] + heard[6]) / 2);
            answer.Right[i] = (float)((heard[1] - heard[3] + heard[5] + heard[7]) / 2);
        }
        return answer;
    }

    /// <summary>Echoes that jump from side to side, each duller than the last.</summary>
    public static void Echo(Tape sound, double seconds, double level)
    {
        int delay = Tape.Samples(seconds), at = 0;
        var (left, right) = (new float[delay], new float[delay]);
        float dullLeft = 0, dullRight = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            var (wetLeft, wetRight) = (left[at], right[at]);
            dullLeft += 0.4f * (wetLeft - dullLeft);
            dullRight += 0.4f * (wetRight - dullRight);
            // Must run before the echoes are added to the sound below, or they would enter the
            // loop a second time. The input goes to the left line only; the right one repeats it a
            // delay later, and 0.38 of that returns to the left.
            left[at] = (sound.Left[i] + sound.Right[i]) / 2 + dullRight * 0.38f;
            right[at] = dullLeft;
            if (++at == delay)
                at = 0;
            sound.Left[i] += wetLeft * (float)level;
            sound.Right[i] += wetRight * (float)level;
        }
    }

    /// <summary>Smears a click without colouring it.</summary>
    struct Diffuser(int size)
    {
        readonly float[] line = new float[size];
        int at;

        /// <summary>
        /// An all-pass: a lone 1 leaves as 0.6, then 0.64, then -0.384, one line length apart, with
        /// its energy unchanged. The place is stored in a struct, so call this on the array element
        /// itself; a copy would advance alone.
        /// </summary>
        public double Pass(double sample)
        {
            double old = line[at], kept = sample - 0.6 * old;
            line[at] = (float)kept;
            if (++at == line.Length)
                at = 0;
            return old + 0.6 * kept;
        }
    }
}
