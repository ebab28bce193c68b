namespace GlassTide.Engine;

/// <summary>One sound of a bank: short or long, once or round and round.</summary>
public sealed class Sound
{
    readonly Func<byte[]> load;

    internal Sound(string name, int channels, int rate, int length, int loopStart, int loopEnd, Func<byte[]> load)
    {
        (Name, Channels, Rate, Length, LoopStart, LoopEnd) = (name, channels, rate, length, loopStart, loopEnd);
        this.load = load;
    }

    public string Name { get; }
    public int Channels { get; }

    /// <summary>Samples a second, of each channel.</summary>
    public int Rate { get; }

    /// <summary>Samples of each channel.</summary>
    public int Length { get; }

    /// <summary>The sample that follows <see cref="LoopEnd"/> in a sound that loops.</summary>
    public int LoopStart { get; }

    /// <summary>0 in a sound that ends.</summary>
    public int LoopEnd { get; }

    public bool Loops => LoopEnd > 0;

    /// <summary>How long it sounds when it does not loop.</summary>
    public double Seconds => (double)Length / Rate;

    /// <summary>Begins to read its samples. A sound from a file is fetched now and not kept, unless it is <see cref="InMemory"/>.</summary>
    public SoundReader Read() => new(this, load());

    /// <summary>The same sound, fetched beside the frame loop and kept, so that the frame which plays it does not wait for the disk.</summary>
    public Sound InMemory()
    {
        if (Sounds.Output == null)
            return this;
        var data = Background.Ahead(load);
        return new Sound(Name, Channels, Rate, Length, LoopStart, LoopEnd, () => data.Value);
    }
}
