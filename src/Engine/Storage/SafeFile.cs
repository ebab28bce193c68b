using System.Text;

namespace GlassTide.Engine;

/// <summary>
/// Files that a player must not lose. A write replaces the old file only when the new one lies whole on the disk, and keeps the old
/// one as NAME.bak. A file whose content makes no sense is set aside as NAME.bad and the backup is read instead.
/// <para>Virus scanners and backup programs hold a file for a moment. That is no damage: whatever fails then is tried again for a
/// second, and a read ends with a <see cref="FileHeldException"/> after that.</para>
/// </summary>
public static class SafeFile
{
    const int UnixDiskFull = 28, WindowsDiskFull = unchecked((int)0x80070070);
    const int MostTries = 21;

    static readonly TimeSpan BetweenTries = TimeSpan.FromSeconds(.05);

    static SafeFile() => World.Resetting += () => Pause = null;

    /// <summary>How to wait until a held file is tried again. Without it (tests) that is at once.</summary>
    public static Action<TimeSpan>? Pause { get; set; }

    /// <summary>Off in tests: waiting for the disk protects only against a power cut.</summary>
    public static bool FlushesToDisk { get; set; } = true;

    /// <summary>False if it could not be written: the old file is then untouched, and the log says what to do.</summary>
    public static bool Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static bool Write(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, out _);

    /// <param name="isFull">Whether a failure is due to a full disk.</param>
    public static bool Write(string path, ReadOnlySpan<byte> bytes, out bool isFull)
    {
        if (Stage(path, bytes, out isFull) && MoveIn(path))
            return true;
        Unstage(path);
        return false;
    }

    /// <summary>Where new content lies between <see cref="Stage"/> and <see cref="MoveIn"/>.</summary>
    public static string StagedPath(string path) => path + ".new";

    /// <summary>The first half of a write: puts the new content beside the file, flushed to the disk.</summary>
    public static bool Stage(string path, ReadOnlySpan<byte> bytes, out bool isFull)
    {
        isFull = false;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using var file = Insist(() => new FileStream(StagedPath(path), FileMode.Create, FileAccess.Write, FileShare.None, 0));
            file.Write(bytes);
            file.Flush(FlushesToDisk);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            isFull = IsDiskFull(e);
            ReportUnsaved(path, e);
            return false;
        }
    }

    /// <summary>The second half of a write: the staged content becomes the file, and the file its backup.</summary>
    public static bool MoveIn(string path)
    {
        try
        {
            Insist(() =>
            {
                if (File.Exists(path))
                    File.Replace(StagedPath(path), path, path + ".bak", ignoreMetadataErrors: true);
                else
                    File.Move(StagedPath(path), path);
            });
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            ReportUnsaved(path, e);
            return false;
        }
    }

    /// <summary>Drops staged content, if there is any.</summary>
    public static void Unstage(string path) => TryDelete(StagedPath(path));

    /// <summary>
    /// What <paramref name="read"/> makes of the file's text, or of the backup's if it returns null or throws; null if neither is good.
    /// </summary>
    /// <exception cref="FileHeldException">It could not be read, so nobody knows what it holds.</exception>
    public static T? Read<T>(string path, Func<string, T?> read) where T : class
    {
        if (TryRead(path, read) is { } value)
            return value;
        if (File.Exists(path))
            SetAside(path);
        value = TryRead(path + ".bak", read);
        if (value != null)
            Log.Warn($"{path} is read from its backup");
        else if (File.Exists(path + ".bak"))
            SetAside(path + ".bak"); // later writes would replace it
        return value;
    }

    /// <summary>Whether there is anything to read: the file or its backup.</summary>
    public static bool Exists(string path) => File.Exists(path) || File.Exists(path + ".bak");

    /// <summary>Removes the file and its backup, or <see cref="Read"/> would bring it back.</summary>
    public static void Delete(string path)
    {
        TryDelete(path);
        TryDelete(path + ".bak");
    }

    static bool IsDiskFull(Exception e) => e.HResult is UnixDiskFull or WindowsDiskFull;

    static void ReportUnsaved(string path, Exception e) =>
        Log.Error($"{path} could not be saved; the last saved one is kept. {(IsDiskFull(e) ? "The disk is full: make some room and save again" : e.Message)}");

    static T? TryRead<T>(string path, Func<string, T?> read) where T : class
    {
        if (ReadText(path) is not { } text)
            return null;
        try
        {
            return read(text);
        }
        catch (Exception e)
        {
            Log.Warn($"{path} cannot be understood: {e.Message}");
            return null;
        }
    }

    /// <summary>Null for a file that is missing.</summary>
    static string? ReadText(string path)
    {
        try
        {
            return File.Exists(path) ? Insist(() => File.ReadAllText(path)) : null;
        }
        catch (FileNotFoundException)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Pause = null; // the game ends now, and whoever else asks until then need not wait as long again
            throw new FileHeldException(path, e);
        }
    }

    /// <summary>Moves or deletes a file. Windows may call one that is held a matter of rights; to open one, a denial is final.</summary>
    static void Insist(Action act) => Insist(() =>
    {
        act();
        return true;
    }, evenIfDenied: true);

    /// <summary>Does what fails as long as somebody else holds a file, and tries again for a second.</summary>
    internal static T Insist<T>(Func<T> act, bool evenIfDenied = false)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return act();
            }
            catch (Exception e) when (tries < MostTries && (e is IOException || evenIfDenied && e is UnauthorizedAccessException)
                && e is not FileNotFoundException && !IsDiskFull(e))
            {
                Pause?.Invoke(BetweenTries);
            }
        }
    }

    static void SetAside(string path)
    {
        string bad = path + ".bad";
        for (int i = 2; File.Exists(bad); i++)
            bad = $"{path}.bad{i}";
        try
        {
            Insist(() => File.Move(path, bad));
            Log.Warn($"{path} is damaged; it is kept as {Path.GetFileName(bad)}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} is damaged and cannot be set aside: {e.Message}");
        }
    }

    static void TryDelete(string path)
    {
        try
        {
            if (File.Exists(path))
                Insist(() => File.Delete(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} cannot be deleted: {e.Message}");
        }
    }
}
