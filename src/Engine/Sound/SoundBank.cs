using System.Text;

namespace GlassTide.Engine;

/// <summary>
/// A file with one or more named sounds. A header lists them; then come their data, each a whole QOA file.
/// </summary>
public sealed class SoundBank
{
    public const string Ending = ".zmb.bytes";

    static ReadOnlySpan<byte> Mark => "GTSB"u8;

    SoundBank(string name, List<Sound> sounds) => (Name, Sounds) = (name, sounds);

    public string Name { get; }
    public IReadOnlyList<Sound> Sounds { get; }

    /// <summary>One of its sounds as a bank. The only one has the bank's name; one of several has it before its own: "nagi/attack1".</summary>
    public SoundBank Only(Sound sound) => Sounds.Count == 1 ? this : new SoundBank($"{Name}/{sound.Name}", [sound]);

    /// <summary>Opens a bank on disk: only its header is read. Null, and a line in the log, if there is none or it is damaged.</summary>
    public static SoundBank? Open(string path)
    {
        string name = Path.GetFileName(path);
        name = name.EndsWith(Ending, StringComparison.Ordinal) ? name[..^Ending.Length] : name;
        try
        {
            using var file = File.OpenRead(path);
            return Read(name, file, (start, length) => () =>
            {
                using var again = File.OpenRead(path);
                again.Position = start;
                var data = new byte[length];
                again.ReadExactly(data);
                return data;
            });
        }
        catch (Exception e) // damaged numbers lead anywhere
        {
            Log.WarnOnce($"The sound bank {path} cannot be read: {e.Message}");
            return null;
        }
    }

    /// <summary>A bank that came as part of something else. Null, and a line in the log, if it is damaged.</summary>
    public static SoundBank? Read(string name, byte[] data)
    {
        try
        {
            return Read(name, new MemoryStream(data), (start, length) => () => data[start..(start + length)]);
        }
        catch (Exception e)
        {
            Log.WarnOnce($"The sound bank {name} cannot be read: {e.Message}");
            return null;
        }
    }

    /// <summary>The bytes of a bank. Each sound's data is a QOA file; a loop's end of 0 means that it does not loop.</summary>
    public static byte[] Write(IReadOnlyList<(string Name, byte[] Qoa, int LoopStart, int LoopEnd)> sounds)
    {
        var bank = new MemoryStream();
        using var writer = new BinaryWriter(bank);
        writer.Write(Mark);
        writer.Write(sounds.Count);
        int start = 8 + sounds.Sum(sound => 1 + Encoding.UTF8.GetByteCount(sound.Name) + 16);
        foreach (var (name, data, loopStart, loopEnd) in sounds)
        {
            writer.Write((byte)Encoding.UTF8.GetByteCount(name));
            writer.Write(Encoding.UTF8.GetBytes(name));
            writer.Write(loopStart);
            writer.Write(loopEnd);
            writer.Write(start);
            writer.Write(data.Length);
            start += data.Length;
        }
        foreach (var sound in sounds)
            writer.Write(sound.Qoa);
        writer.Flush();
        return bank.ToArray();
    }

    static SoundBank Read(string name, Stream file, Func<int, int, Func<byte[]>> load)
    {
        using var reader = new BinaryReader(file);
        if (!reader.ReadBytes(4).AsSpan().SequenceEqual(Mark))
            throw new InvalidDataException("it is no sound bank");
        var entries = new (string Name, int LoopStart, int LoopEnd, int Start, int Length)[reader.ReadInt32()];
        for (int i = 0; i < entries.Length; i++)
            entries[i] = (Encoding.UTF8.GetString(reader.ReadBytes(reader.ReadByte())),
                reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
        var sounds = new List<Sound>();
        foreach (var entry in entries)
        {
            if (entry.Start + entry.Length > file.Length)
                throw new InvalidDataException("its end is missing");
            file.Position = entry.Start;
            var (channels, rate, length) = Qoa.ReadHeader(reader.ReadBytes(Qoa.HeaderSize));
            if (entry.LoopStart < 0 || entry.LoopEnd > length || entry.LoopEnd > 0 && entry.LoopStart >= entry.LoopEnd)
                throw new InvalidDataException($"the loop of \"{entry.Name}\" lies outside of it");
            sounds.Add(new Sound(entry.Name, channels, rate, length, entry.LoopStart, entry.LoopEnd, load(entry.Start, entry.Length)));
        }
        return new SoundBank(name, sounds);
    }
}
