using System.Text.RegularExpressions;

namespace GlassTide.Engine;

/// <summary>Turns names that come from data, pages or replies into paths; every such name goes through here.</summary>
public static partial class SafePath
{
    const int MostLinks = 40;

    /// <summary>
    /// The path of a file below <paramref name="folder"/>, or null, with a line in the log, for a name that could lead elsewhere:
    /// rooted, with a scheme, with ".." or through a link that leaves the folder. The file need not exist.
    /// </summary>
    public static string? Below(string folder, string name)
    {
        string[] parts = name.Split('/', '\\');
        if (parts.All(IsPlain))
        {
            string path = Path.Combine([folder, .. parts]);
            if (Holds(folder, path))
                return path;
        }
        Log.WarnOnce($"\"{name}\" is refused as a file name: it has to lie below {folder}");
        return null;
    }

    /// <summary>Whether the path, all links followed, lies below the folder.</summary>
    public static bool Holds(string folder, string path) =>
        Real(Path.GetFullPath(path)) is { } real && Real(Path.GetFullPath(folder)) is { } top
        && real.StartsWith(Path.TrimEndingDirectorySeparator(top) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>One part of a name that means itself on every system.</summary>
    static bool IsPlain(string part) =>
        part.Length is > 0 and < 256 && !part.EndsWith('.') && !part.EndsWith(' ') // also "." and ".."; Windows drops both at the end
        && !part.AsSpan().ContainsAny(Forbidden) && !Device().IsMatch(part);

    static readonly System.Buffers.SearchValues<char> Forbidden =
        System.Buffers.SearchValues.Create([.. Enumerable.Range(0, 32).Select(code => (char)code), '\x7f', ':', '*', '?', '"', '<', '>', '|']);

    [GeneratedRegex(@"^(con|prn|aux|nul|com\d|lpt\d)(\.|$)", RegexOptions.IgnoreCase)]
    private static partial Regex Device();

    /// <summary>The path without links; null if they go in a circle.</summary>
    static string? Real(string path)
    {
        for (int links = 0; links < MostLinks; links++)
        {
            string root = Path.GetPathRoot(path)!, current = root;
            string[] parts = path[root.Length..].Split(Path.DirectorySeparatorChar, StringSplitOptions.RemoveEmptyEntries);
            string? followed = null;
            for (int i = 0; i < parts.Length && followed == null; i++)
            {
                string next = Path.Combine(current, parts[i]);
                FileSystemInfo info = Directory.Exists(next) ? new DirectoryInfo(next) : new FileInfo(next);
                if (info.LinkTarget is { } target)
                    followed = Path.GetFullPath(Path.Combine([current, target, .. parts[(i + 1)..]]));
                current = next;
            }
            if (followed == null)
                return current;
            path = followed;
        }
        return null;
    }
}
