using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Whether there is a screen at all. The window's library does not fail without one: it takes the program down.</summary>
sealed unsafe partial class Display : IDisposable
{
    static Action? whenLost;

    readonly nint connection;

    /// <summary>
    /// Throws what the player can do about a missing display. Keep it until the window is there: a virtual screen starts anew
    /// when nobody is connected, and would miss the window.
    /// </summary>
    public Display()
    {
        if (!OperatingSystem.IsLinux())
            return;
        string name = Environment.GetEnvironmentVariable("DISPLAY") ?? "";
        if (name.Length == 0)
            throw new NoWindowException(
                "GLASS TIDE needs a display, and DISPLAY is not set. Start it from a desktop, or with xvfb-run on a virtual screen");
        try
        {
            connection = XOpenDisplay(0);
            _ = NativeLibrary.Load("libGL.so.1"); // the window's library finds OpenGL without it, the game's own calls do not
        }
        catch (DllNotFoundException)
        {
            throw new NoWindowException(
                "GLASS TIDE needs the libraries libX11 and libGL to open a window. On Debian and Ubuntu: apt-get install libx11-6 libgl1");
        }
        if (connection == 0)
            throw new NoWindowException($"GLASS TIDE cannot reach the display {name}. Is the desktop running, and may you use it?");
    }

    public void Dispose()
    {
        if (connection != 0)
            _ = XCloseDisplay(connection);
    }

    /// <summary>
    /// A desktop from which somebody logs out may take the display away without a word. The program then ends inside the call that noticed
    /// it, after this act, which must not draw.
    /// </summary>
    public static void WhenLost(Action act)
    {
        whenLost = act;
        if (OperatingSystem.IsLinux())
            XSetIOErrorHandler(&Lose);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Lose(nint display)
    {
        var act = whenLost;
        whenLost = null; // the end of the program may ask for the display again
        act?.Invoke();
        return 0;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
