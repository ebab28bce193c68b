using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>
/// Returns memory to the system after a screen has loaded. Decoded pictures are large and die as soon as they are uploaded; left
/// alone, the runtime and the C library keep their room for a long time.
/// </summary>
sealed unsafe class MemoryTrimmer
{
    const long WorthwhileBytes = 32 << 20;

    /// <summary>Frames without an upload, after which the loading counts as over.</summary>
    const int QuietFrames = 20;

    /// <summary>Null where the C library has no such function.</summary>
    static readonly delegate* unmanaged<nuint, int> TrimNativeHeap = (delegate* unmanaged<nuint, int>)FindTrim();

    long uploadedBytes;
    int framesSinceUpload;

    public void CountUpload(int bytes)
    {
        uploadedBytes += bytes;
        framesSinceUpload = 0;
    }

    /// <summary>Call it between two frames.</summary>
    public void Step()
    {
        if (uploadedBytes < WorthwhileBytes || ++framesSinceUpload < QuietFrames)
            return;
        uploadedBytes = 0;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Texture.FreeForgotten();
        if (TrimNativeHeap != null)
            TrimNativeHeap(0);
    }

    static nint FindTrim() =>
        OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint libc) && NativeLibrary.TryGetExport(libc, "malloc_trim", out nint trim) ? trim : 0;
}
