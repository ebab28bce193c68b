using System.IO.Compression;

namespace GlassTide.Engine;

static class ZipReading
{
    const int Largest = 256 << 20; // a damaged file may claim any length

    /// <summary>A whole entry in one piece.</summary>
    public static byte[] ReadAll(this ZipArchive zip, string name)
    {
        var entry = zip.GetEntry(name) ?? throw new InvalidDataException($"there is no {name} inside");
        if (entry.Length > Largest)
            throw new InvalidDataException($"{name} claims {entry.Length} bytes");
        byte[] bytes = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }
}
