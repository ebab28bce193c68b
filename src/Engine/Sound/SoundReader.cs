namespace GlassTide.Engine;

/// <summary>Reads the samples of a sound in order: to its end, or for ever where it loops, exact to the sample.</summary>
public sealed class SoundReader
{
    readonly Sound sound;
    readonly byte[] data;
    readonly short[] frame;
    int frameNumber = -1;
    int position;

    internal SoundReader(Sound sound, byte[] data)
    {
        if (data.Length < Qoa.FileSize(sound.Channels, sound.Length))
            throw new InvalidDataException("its end is missing");
        (this.sound, this.data) = (sound, data);
        frame = new short[Qoa.FrameLength * sound.Channels];
    }

    /// <summary>
    /// Fills <paramref name="samples"/>, channel beside channel, and returns how many of each channel there were: fewer than
    /// asked for at the end.
    /// </summary>
    public int Read(Span<short> samples)
    {
        int channels = sound.Channels;
        int wanted = samples.Length / channels, done = 0;
        int end = sound.Loops ? sound.LoopEnd : sound.Length;
        while (done < wanted && position < end)
        {
            int number = position / Qoa.FrameLength, offset = position % Qoa.FrameLength;
            if (number != frameNumber)
                Qoa.ReadFrame(data, channels, frameNumber = number, frame);
            int count = Math.Min(Math.Min(Qoa.FrameLength - offset, end - position), wanted - done);
            frame.AsSpan(offset * channels, count * channels).CopyTo(samples[(done * channels)..]);
            done += count;
            position += count;
            if (position == end && sound.Loops)
                position = sound.LoopStart;
        }
        return done;
    }
}
