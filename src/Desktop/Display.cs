using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Whether there is a screen at all. The window's library does not fail without one: it takes the program down.</summary>
static partial class Display
{
    /// <summary>What the player can do about a missing display; null if there is one.</summary>
    public static string? Fault()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        string name = Environment.GetEnvironmentVariable("DISPLAY") ?? "";
        if (name.Length == 0)
            return "GLASS TIDE needs a display, and DISPLAY is not set. Start it from a desktop, or on a virtual screen: xvfb-run -a ./play";
        try
        {
            nint display = XOpenDisplay(0);
            if (display == 0)
                return $"GLASS TIDE cannot reach the display {name}. Is the desktop running, and may you use it? (DISPLAY names it)";
            _ = XCloseDisplay(display);
            return null;
        }
        catch (DllNotFoundException)
        {
            return "GLASS TIDE needs the library libX11 to open a window. On Debian and Ubuntu: apt-get install libx11-6 libgl1";
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
