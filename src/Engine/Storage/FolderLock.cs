namespace GlassTide.Engine;

/// <summary>Keeps a second process from using a folder. The system releases the lock when the process ends, also after a kill.</summary>
public sealed class FolderLock : IDisposable
{
    const int UnixWouldBlock = 11, MacWouldBlock = 35, WindowsSharingViolation = unchecked((int)0x80070020);

    readonly FileStream? file;

    public FolderLock(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            // Whoever starts again right after closing the window meets a process that is still saving.
            file = SafeFile.Insist(() =>
                new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // In a folder that cannot be written, two processes cannot overwrite each other either.
            IsHeldByAnother = e.HResult is UnixWouldBlock or MacWouldBlock or WindowsSharingViolation;
        }
    }

    public bool IsHeldByAnother { get; }

    public void Dispose() => file?.Dispose();
}
