using System.Security.Cryptography;

namespace GlassTide;

/// <summary>Checks the small files that no screen works without (scenes, scripts, tables, texts, atlases) against the builder's checksums.</summary>
public static class ShippedFiles
{
    /// <summary>A JSON object from file name to <see cref="Checksum"/>.</summary>
    public const string ListFile = "checksums.json";

    public static string Checksum(byte[] content) => Convert.ToHexStringLower(MD5.HashData(content));

    /// <summary>The names of the files below <paramref name="folder"/> that are missing or differ. Any thread may call it.</summary>
    public static List<string> Damaged(string folder)
    {
        if (Read(folder, ListFile) is not { } text || Json.Parse(text) is not { Count: > 0 } list)
            return [ListFile];
        return [.. list.Keys.Where(name => Read(folder, name) is not { } content || Checksum(content) != list.GetText(name))];
    }

    static byte[]? Read(string folder, string name)
    {
        try
        {
            return File.ReadAllBytes(Path.Combine(folder, name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
