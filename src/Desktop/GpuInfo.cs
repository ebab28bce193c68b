using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Whether a GPU draws the open window, or the processor. GLASSTIDE_GPU overrules the driver, to see what other players see.</summary>
static class GpuInfo
{
    const string Variable = "GLASSTIDE_GPU";

    const int Renderer = 0x1F01;

    /// <summary>How drivers without a GPU call themselves.</summary>
    static readonly string[] Software = ["llvmpipe", "softpipe", "swrast", "Software", "SwiftShader", "GDI Generic", "Basic Render"];

    public static bool IsThere => Environment.GetEnvironmentVariable(Variable) switch
    {
        null or "" => Name is { Length: > 0 } name && !Software.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)),
        "yes" => true,
        "no" => false,
        var other => throw new NoWindowException(
            $"{Variable} is \"{other}\": set it to yes to draw as with a GPU, to no to draw as without, or leave it out and the driver decides"),
    };

    /// <summary>Empty where the driver does not tell.</summary>
    static unsafe string Name => Gl.GetString == null ? "" : Marshal.PtrToStringUTF8(Gl.GetString(Renderer)) ?? "";
}
