using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Whether there is a screen at all. The window's library does not fail without one: it takes the program down.</summary>
sealed partial class Display : IDisposable
{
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

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
