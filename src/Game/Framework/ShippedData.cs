namespace GlassTide;

/// <summary>
/// Copies of the program's files in the player's folder. One is made when it is missing, and again when the program brings another
/// version. Nothing else in that folder is ever touched: the saves lie there, too.
/// </summary>
public static class ShippedData
{
    /// <summary>What is read in the player's folder only.</summary>
    static readonly string[] Folders = ["scripts", "web"];

    /// <summary>The files whose copies are missing or old, by their names from the program's content on.</summary>
    public static List<string> Due() =>
        [.. Folders.Select(folder => Path.Combine(NetworkConfig.LocalSAPath, folder)).Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            .Select(file => Path.GetRelativePath(NetworkConfig.LocalSAPath, file))
            .Where(name => IsOld(Path.Combine(NetworkConfig.LocalSAPath, name), Path.Combine(NetworkConfig.PersistentPath, name)))];

    /// <summary>Where the copy lies, made anew if need be; null if there is none and none can be made. Any thread may call it.</summary>
    /// <param name="name">From the program's content on.</param>
    /// <param name="target">From the player's folder on.</param>
    public static string? Copy(string name, string target)
    {
        if (SafePath.Below(NetworkConfig.LocalSAPath, name) is not { } source || SafePath.Below(NetworkConfig.PersistentPath, target) is not { } copy)
            return null;
        if (IsOld(source, copy))
        {
            // Whole or not at all: a copy that was interrupted would count as good.
            string aside = copy + ".new";
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(source, aside, overwrite: true);
                File.Move(aside, copy, overwrite: true);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"{copy} cannot be made from {source}: {e.Message}");
                SafeFile.Delete(aside); // on a full disk it would keep the last room from the save
                return null;
            }
        }
        return File.Exists(copy) ? copy : null;
    }

    /// <summary>A copy has the size and the time of its original.</summary>
    static bool IsOld(string source, string copy)
    {
        var (original, there) = (new FileInfo(source), new FileInfo(copy));
        return original.Exists && !(there.Exists && there.Length == original.Length && there.LastWriteTimeUtc == original.LastWriteTimeUtc);
    }
}
