using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Whether a GPU draws the open window, or the processor.</summary>
static class GpuInfo
{
    const int Renderer = 0x1F01;

    /// <summary>How drivers without a GPU call themselves.</summary>
    static readonly string[] Software = ["llvmpipe", "softpipe", "swrast", "Software", "SwiftShader", "GDI Generic", "Basic Render"];

    public static bool IsThere =>
        Name is { Length: > 0 } name && !Software.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Empty where the driver does not tell.</summary>
    static unsafe string Name => Gl.GetString == null ? "" : Marshal.PtrToStringUTF8(Gl.GetString(Renderer)) ?? "";
}
