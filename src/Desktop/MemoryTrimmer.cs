using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>
/// Returns memory to the system after a screen has loaded. Decoded pictures are large and die as soon as they are uploaded; left
/// alone, the runtime and the C library keep their room for a long time.
/// </summary>
sealed unsafe class MemoryTrimmer
{
    /// <summary>Uploads after which the runtime's own heap is cleaned up, which takes longer than a frame.</summary>
    const long WorthwhileBytes = 32 << 20;

    /// <summary>
    /// The C library gives blocks of this size back as soon as they are freed.
    /// By itself it soon stops doing so, and software drivers keep their textures there.
    /// </summary>
    const int LargeBlock = 1 << 20;

    /// <summary>
    /// What may stay free at the heap's end. Once the other threshold is set this one stays at 128 KB, and a software driver's buffers
    /// would be returned to the system and faulted in again in every frame.
    /// </summary>
    const int KeptFree = 64 << 20;

    const int TrimThreshold = -1, MmapThreshold = -3;

    /// <summary>Frames without an upload, after which the loading counts as over.</summary>
    const int QuietFrames = 20;

    // Null where the C library has no such function.
    static readonly delegate* unmanaged<nuint, int> TrimNativeHeap = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
    static readonly delegate* unmanaged<int, int, int> SetOption = (delegate* unmanaged<int, int, int>)Find("mallopt");

    long uploadedBytes;
    int framesSinceUpload;

    public MemoryTrimmer()
    {
        if (SetOption == null)
            return;
        _ = SetOption(MmapThreshold, LargeBlock);
        _ = SetOption(TrimThreshold, KeptFree);
    }

    public void CountUpload(int bytes)
    {
        uploadedBytes += bytes;
        framesSinceUpload = 0;
    }

    /// <summary>Call it between two frames.</summary>
    public void Step()
    {
        if (++framesSinceUpload != QuietFrames)
            return;
        if (uploadedBytes >= WorthwhileBytes)
        {
            uploadedBytes = 0;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            Texture.FreeForgotten();
            // Most shaders are compiled by now. The driver loads its compiler again for the next one.
            if (Gl.ReleaseShaderCompiler != null)
                Gl.ReleaseShaderCompiler();
        }
        // Takes two milliseconds, so that small loads may end with it, too.
        if (TrimNativeHeap != null)
            TrimNativeHeap(0);
    }

    static nint Find(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint libc) && NativeLibrary.TryGetExport(libc, name, out nint call) ? call : 0;
}
