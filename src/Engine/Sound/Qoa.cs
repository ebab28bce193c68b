using System.Buffers.Binary;

namespace GlassTide.Engine;

/// <summary>
/// Reads and writes QOA sound: a fifth of the size of plain samples, quick to read, and every frame stands alone, so that a
/// loop may jump to any of them.
/// </summary>
public static class Qoa
{
    public const int FrameLength = 256 * SliceLength;
    const int SliceLength = 20;
    const int FileHeader = 8;
    internal const int HeaderSize = 16;

    static readonly int[] Steps = [.. Enumerable.Range(1, 16).Select(i => (int)Math.Round(Math.Pow(i, 2.75)))];
    static readonly int[] Levels = [.. Steps.SelectMany(step => new[] { 0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7 }
        .Select(level => (int)Math.Round(level * step, MidpointRounding.AwayFromZero)))];

    /// <summary>The codes by their levels, from -7 to 7 steps.</summary>
    static ReadOnlySpan<byte> Codes => [7, 5, 3, 1, 0, 2, 4, 6];

    /// <summary>Which of them is nearest to a difference of -8 to 8 steps.</summary>
    static ReadOnlySpan<byte> Nearest => [0, 0, 0, 1, 1, 2, 2, 3, 4, 4, 5, 5, 6, 6, 7, 7, 7];

    /// <summary>What the first <see cref="HeaderSize"/> bytes of a file tell.</summary>
    internal static (int Channels, int Rate, int Length) ReadHeader(ReadOnlySpan<byte> header)
    {
        if (header.Length < HeaderSize || !header[..4].SequenceEqual("qoaf"u8) || header[FileHeader] is 0 or > 2)
            throw new InvalidDataException("a sound's data are damaged");
        int rate = BinaryPrimitives.ReadInt32BigEndian(header[FileHeader..]) & 0xffffff;
        return (header[FileHeader], rate, BinaryPrimitives.ReadInt32BigEndian(header[4..]));
    }

    /// <summary>Writes one frame's samples, channel beside channel, and returns how many there are of each channel.</summary>
    public static int ReadFrame(ReadOnlySpan<byte> file, int channels, int frame, Span<short> samples)
    {
        var data = file[(FileHeader + frame * FrameSize(channels, FrameLength))..];
        int length = Math.Min((int)BinaryPrimitives.ReadUInt16BigEndian(data[4..]), FrameLength);
        int at = 8 + channels * 16;
        for (int channel = 0; channel < channels; channel++)
        {
            var guess = Predictor.Read(data[(8 + channel * 16)..]);
            int slice = at + channel * 8;
            for (int start = 0; start < length; start += SliceLength, slice += channels * 8)
            {
                ulong bits = BinaryPrimitives.ReadUInt64BigEndian(data[slice..]);
                int step = (int)(bits >> 60) * 8;
                int end = Math.Min(start + SliceLength, length) * channels;
                for (int i = start * channels + channel; i < end; i += channels)
                {
                    int difference = Levels[step + (int)(bits >> 57 & 7)];
                    int sample = Math.Clamp(guess.Next + difference, short.MinValue, short.MaxValue);
                    guess.Learn(sample, difference);
                    samples[i] = (short)sample;
                    bits <<= 3;
                }
            }
        }
        return length;
    }

    /// <summary>A whole file of samples, channel beside channel.</summary>
    public static byte[] Write(ReadOnlySpan<short> samples, int channels, int rate)
    {
        int length = samples.Length / channels;
        int frames = (length + FrameLength - 1) / FrameLength;
        int last = length - (frames - 1) * FrameLength;
        var file = new byte[FileSize(channels, length)];
        "qoaf"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(4), length);
        var attempts = new Attempt[channels];
        Array.Fill(attempts, new Attempt { Guess = Predictor.Fresh });
        for (int frame = 0; frame < frames; frame++)
        {
            int count = frame == frames - 1 ? last : FrameLength;
            var data = file.AsSpan(FileHeader + frame * FrameSize(channels, FrameLength));
            BinaryPrimitives.WriteInt32BigEndian(data, channels << 24 | rate);
            BinaryPrimitives.WriteUInt16BigEndian(data[4..], (ushort)count);
            BinaryPrimitives.WriteUInt16BigEndian(data[6..], (ushort)FrameSize(channels, count));
            for (int channel = 0; channel < channels; channel++)
                attempts[channel].Guess.Write(data[(8 + channel * 16)..]);
            int at = 8 + channels * 16;
            for (int start = 0; start < count; start += SliceLength)
                for (int channel = 0; channel < channels; channel++, at += 8)
                {
                    var slice = samples.Slice((frame * FrameLength + start) * channels);
                    int rest = Math.Min(SliceLength, count - start);
                    ulong bits = WriteSlice(slice, channel, channels, rest, ref attempts[channel]);
                    BinaryPrimitives.WriteUInt64BigEndian(data[at..], bits);
                }
        }
        return file;
    }

    internal static int FileSize(int channels, int length) =>
        FileHeader + length / FrameLength * FrameSize(channels, FrameLength) + (length % FrameLength == 0 ? 0 : FrameSize(channels, length % FrameLength));

    static int FrameSize(int channels, int length) => 8 + channels * 16 + (length + SliceLength - 1) / SliceLength * channels * 8;

    /// <summary>Tries every step size, with the two best attempts at each sample, and keeps the one whose noise is heard least.</summary>
    static ulong WriteSlice(ReadOnlySpan<short> samples, int channel, int channels, int count, ref Attempt last)
    {
        var none = new Attempt { Stray = long.MaxValue };
        var best = none;
        for (int turn = 0; turn < 16; turn++)
        {
            // The last slice's step is the likeliest: found first, it ends the other tries early.
            int step = turn + last.Step & 15;
            var first = last with { Step = step, Bits = (ulong)step, Stray = 0 };
            var second = none;
            for (int i = 0; i < count && first.Stray < best.Stray; i++)
            {
                int sample = samples[i * channels + channel];
                Attempt nextFirst = none, nextSecond = none;
                first.Continue(sample, ref nextFirst, ref nextSecond);
                if (second.Stray < best.Stray)
                    second.Continue(sample, ref nextFirst, ref nextSecond);
                first = nextFirst;
                second = nextSecond;
            }
            if (first.Stray < best.Stray)
                best = first;
        }
        last = best;
        return best.Bits << (SliceLength - count) * 3;
    }

    static int Divide(int value, int by) => (2 * value + Math.Sign(value) * by) / (2 * by);

    /// <summary>One way to write the samples so far.</summary>
    struct Attempt
    {
        public Predictor Guess;
        public int Step;
        public ulong Bits;

        /// <summary>How much is heard of the noise in this slice.</summary>
        public long Stray;

        int error, errorBefore;

        /// <summary>Tries the nearest level and its neighbours, and keeps the two best of all attempts.</summary>
        public readonly void Continue(int sample, ref Attempt first, ref Attempt second)
        {
            int expected = Guess.Next;
            long unrest = 2 * Guess.Unrest;
            // Half of the error before the last is taken back. That moves noise from the middle of the spectrum, around 10 kHz in
            // music, to both ends: the bass covers it, and above 15 kHz nobody hears it.
            int middle = Nearest[Math.Clamp(Divide(sample - expected - errorBefore / 2, Steps[Step]), -8, 8) + 8];
            for (int i = Math.Max(middle - 1, 0); i <= Math.Min(middle + 1, 7); i++)
            {
                int code = Codes[i], difference = Levels[Step * 8 + code];
                int heard = Math.Clamp(expected + difference, short.MinValue, short.MaxValue);
                long noise = 2 * (sample - heard) - errorBefore;
                long stray = Stray + noise * noise + unrest * unrest;
                if (stray >= second.Stray)
                    continue;
                var next = this;
                next.Stray = stray;
                next.Bits = Bits << 3 | (uint)code;
                next.errorBefore = error;
                next.error = sample - heard;
                next.Guess.Learn(heard, difference);
                if (stray < first.Stray)
                {
                    second = first;
                    first = next;
                }
                else
                    second = next;
            }
        }
    }

    /// <summary>Guesses the next sample from the last four and learns from its error.</summary>
    struct Predictor
    {
        int sample0, sample1, sample2, sample3, weight0, weight1, weight2, weight3;

        public static Predictor Fresh => new() { weight2 = -(1 << 13), weight3 = 1 << 14 };

        public readonly int Next => (sample0 * weight0 + sample1 * weight1 + sample2 * weight2 + sample3 * weight3) >> 13;

        /// <summary>Grows when the weights run away: they have to fit into 16 bits.</summary>
        public readonly long Unrest
        {
            get
            {
                long sum = (long)weight0 * weight0 + (long)weight1 * weight1 + (long)weight2 * weight2 + (long)weight3 * weight3;
                return Math.Max(0, (sum >> 18) - 0x8ff);
            }
        }

        public void Learn(int sample, int difference)
        {
            int change = difference >> 4;
            weight0 += sample0 < 0 ? -change : change;
            weight1 += sample1 < 0 ? -change : change;
            weight2 += sample2 < 0 ? -change : change;
            weight3 += sample3 < 0 ? -change : change;
            sample0 = sample1;
            sample1 = sample2;
            sample2 = sample3;
            sample3 = sample;
        }

        public static Predictor Read(ReadOnlySpan<byte> data)
        {
            static int Number(ReadOnlySpan<byte> data, int index) => BinaryPrimitives.ReadInt16BigEndian(data[(index * 2)..]);
            return new Predictor
            {
                sample0 = Number(data, 0), sample1 = Number(data, 1), sample2 = Number(data, 2), sample3 = Number(data, 3),
                weight0 = Number(data, 4), weight1 = Number(data, 5), weight2 = Number(data, 6), weight3 = Number(data, 7),
            };
        }

        public readonly void Write(Span<byte> data)
        {
            ReadOnlySpan<int> numbers = [sample0, sample1, sample2, sample3, weight0, weight1, weight2, weight3];
            for (int i = 0; i < numbers.Length; i++)
                BinaryPrimitives.WriteInt16BigEndian(data[(i * 2)..], (short)numbers[i]);
        }
    }
}
