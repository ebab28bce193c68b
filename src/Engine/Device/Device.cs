using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>
/// Answers every question about the machine and its system. Some of what the game asks for is natural to phones, and a desktop has it
/// in its own way or not at all: nobody but this class decides which.
/// </summary>
public static class Device
{
    /// <summary>What game servers are told: they know phones only, and this one has a back key.</summary>
    public const int Kind = 2;

    /// <summary>Saves are encrypted with it: it never changes, or no player could read his own.</summary>
    public const string Model = "GLASS TIDE Desktop";

    /// <summary>A <see cref="SleepTimeout"/> that never ends.</summary>
    public const int NeverSleep = -1;

    static readonly Version Built = typeof(Device).Assembly.GetName().Version!;

    static Device() => World.ResetsStaticsOf(typeof(Device));

    /// <summary>Escape.</summary>
    public static bool HasBackKey => true;

    /// <summary>Phones may have to fetch the larger part of the data after the program.</summary>
    public static bool HasAllData => true;

    /// <summary>Phones ask the player before a program may write files.</summary>
    public static bool HasPermission => true;

    /// <summary>Seconds without a touch after which a phone dims its screen. A desktop's power settings are the player's: it is only kept.</summary>
    public static int SleepTimeout { get; set; }

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static string Version => Built.ToString(3);
    public static int VersionCode => Built.Major * 10000 + Built.Minor * 100 + Built.Build;
    public static string System => RuntimeInformation.OSDescription;

    public static string Clipboard { get => TextInput.Paste(); set => TextInput.Copy(value); }

    /// <summary>What opens an address outside of the game; false if it could not. Tests listen here.</summary>
    public static Func<Uri, bool> Browser { get; set; } = OpenInBrowser;

    /// <summary>Shows a web page in the player's browser. Anything but http and https is refused: it could start a program.</summary>
    public static bool Browse(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https")
            return Browser(uri);
        Log.Warn($"\"{address}\" is no web address: it is not opened");
        return false;
    }

    /// <summary>Bytes that the player may still write where a folder is or will be. Tests fill the disk here.</summary>
    public static Func<string, long> FreeSpace { get; set; } = MeasureFreeSpace;

    /// <summary>As much as there can be if the system does not tell.</summary>
    static long MeasureFreeSpace(string folder)
    {
        string? there = Path.GetFullPath(folder);
        while (there != null && !Directory.Exists(there))
            there = Path.GetDirectoryName(there);
        try
        {
            return new DriveInfo(OperatingSystem.IsWindows() ? Path.GetPathRoot(there)! : there!).AvailableFreeSpace;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return long.MaxValue; // a disk on the network: writing will show
        }
    }

    /// <summary>Statistics go to the log and nowhere else.</summary>
    public static void TrackEvent(string happening, Json values) => Log.Info($"Event {happening}: {values}");

    // What only phones have. The game goes on calling it; here nothing comes of it.

    public static string PushToken => "";
    public static void ScheduleNotification(int id, string title, string text, string due) { }
    public static void CancelNotification(int id) { }
    public static void TrackAdvert(int happening) { }
    public static bool StartRecording() => false;
    public static bool StopRecording() => false;
    public static bool SignIn() => false;

    static bool OpenInBrowser(Uri uri)
    {
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception e) when (e is Win32Exception or PlatformNotSupportedException)
        {
            Log.Warn($"No browser could be started for {uri}: {e.Message}");
            return false;
        }
    }
}
