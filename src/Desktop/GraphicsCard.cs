using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Whether a card draws the open window, or the processor.</summary>
static class GraphicsCard
{
    const int Renderer = 0x1F01;

    /// <summary>How drivers without a card call themselves.</summary>
    static readonly string[] Software = ["llvmpipe", "softpipe", "swrast", "Software", "SwiftShader", "GDI Generic", "Basic Render"];

    public static bool IsThere =>
        Name is { Length: > 0 } name && !Software.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Empty where the driver does not tell.</summary>
    static unsafe string Name
    {
        get
        {
            string library = OperatingSystem.IsWindows() ? "opengl32.dll"
                : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1";
            return NativeLibrary.TryLoad(library, out nint gl) && NativeLibrary.TryGetExport(gl, "glGetString", out nint get)
                ? Marshal.PtrToStringUTF8(((delegate* unmanaged<int, nint>)get)(Renderer)) ?? "" : "";
        }
    }
}
