/*
 * Looks up OpenGL functions by name when the class is first used and keeps their addresses as
 * unmanaged function pointers. Find turns a missing library or function into 0, so a field has to
 * be compared with null before it is called. Nothing checks the declared signatures against the
 * driver's.
 */
using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>The few calls of OpenGL that the window's library does not pass on. Each is null where the system does not offer it.</summary>
static unsafe class Gl
{
    public const int Texture2D = 0x0DE1, MinFilter = 0x2801, MagFilter = 0x2800, Linear = 0x2601, WrapAcross = 0x2802, WrapDown = 0x2803, Clamp = 0x812F;

    public static readonly delegate* unmanaged<int, nint> GetString = (delegate* unmanaged<int, nint>)Find("glGetString");
    public static readonly delegate* unmanaged<int, void> Clear = (delegate* unmanaged<int, void>)Find("glClear");
    public static readonly delegate* unmanaged<int, void> DepthFunc = (delegate* unmanaged<int, void>)Find("glDepthFunc");
    public static readonly delegate* unmanaged<void> ReleaseShaderCompiler = (delegate* unmanaged<void>)Find("glReleaseShaderCompiler");
    public static readonly delegate* unmanaged<int, int, int, void> TexParameter = (delegate* unmanaged<int, int, int, void>)Find("glTexParameteri");

    /// <summary>
    /// With null as its last argument it sets size and format without filling in pixels, as
    /// ImageCopier.CreateTexture does.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage2D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Find("glTexImage2D");

    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void> CopyTexSubImage2D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void>)Find("glCopyTexSubImage2D");

    /// <summary>
    /// On Windows opengl32.dll exports only OpenGL 1.1, so this is null there and KeptImage.Copy
    /// draws with the shader instead.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> BlitFramebuffer =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void>)Find("glBlitFramebuffer");

    /// <summary>
    /// The nint is an offset in bytes into the bound index buffer: quad 170 begins at 170 * 6 * 2 =
    /// 2040.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, nint, void> DrawRangeElements =
        (delegate* unmanaged<int, int, int, int, int, nint, void>)Find("glDrawRangeElements");

    static nint Find(string name)
    {
        string library = OperatingSystem.IsWindows() ? "opengl32.dll"
            : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1";
        // Neither call throws, and the library is not freed, so the addresses stay valid.
        return NativeLibrary.TryLoad(library, out nint gl) && NativeLibrary.TryGetExport(gl, name, out nint call) ? call : 0;
    }
}
