namespace GlassTide;

/// <summary>
/// Copies of the program's files in the player's folder. One is made when it is missing, and again when it differs from the
/// original: after an update, or after damage. Nothing else in that folder is ever touched: the saves lie there, too.
/// </summary>
public static class ShippedData
{
    /// <summary>What is read in the player's folder only.</summary>
    static readonly string[] Folders = ["scripts", "web"];

    /// <summary>Two pictures of the same card are opened side by side: the second waits for the first one's copy.</summary>
    static readonly Lock Renewing = new();

    /// <summary>The bytes that all copies take once the player has seen everything, with the sounds in the cache.</summary>
    public static long Size() =>
        Folders.Concat(["AssetBundles", "sounds"]).Select(folder => new DirectoryInfo(Path.Combine(NetworkConfig.LocalSAPath, folder)))
            .Where(folder => folder.Exists).SelectMany(folder => folder.EnumerateFiles("*", SearchOption.AllDirectories)).Sum(file => file.Length);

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
            lock (Renewing)
                if (IsOld(source, copy) && !Renew(source, copy))
                    return null;
        return File.Exists(copy) ? copy : null;
    }

    static bool Renew(string source, string copy)
    {
        // Whole or not at all: a copy that was interrupted would count as good.
        string aside = copy + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            WriteThrough(source, aside);
            File.Move(aside, copy, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{copy} cannot be made from {source}: {e.Message}");
            SafeFile.Delete(aside); // on a full disk it would keep the last room from the save
            return false;
        }
    }

    static void WriteThrough(string source, string copy)
    {
        using var from = File.OpenRead(source);
        using var to = File.Create(copy);
        from.CopyTo(to);
        to.Flush(SafeFile.FlushesToDisk);
    }

    /// <summary>Compares the bytes: a power cut can leave a file with the right size and time that holds only zeros.</summary>
    static bool IsOld(string source, string copy)
    {
        try
        {
            return File.Exists(source) && !(File.Exists(copy) && HaveSameBytes(source, copy));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    static bool HaveSameBytes(string first, string second)
    {
        const int ChunkBytes = 32 << 10;
        using var a = File.OpenRead(first);
        using var b = File.OpenRead(second);
        if (a.Length != b.Length)
            return false;
        Span<byte> fromA = stackalloc byte[ChunkBytes], fromB = stackalloc byte[ChunkBytes];
        while (a.Read(fromA) is > 0 and var count)
        {
            b.ReadExactly(fromB[..count]);
            if (!fromA[..count].SequenceEqual(fromB[..count]))
                return false;
        }
        return true;
    }
}
