using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>Tells the player why no window opens.</summary>
static partial class StartFailure
{
    const uint ErrorIcon = 0x10;

    public static void Show(string reason, string advice = "ゲームの画面を開けませんでした。\nグラフィックスドライバーを更新してから、もう一度お試しください。")
    {
        ConsoleLog.WriteError(reason);
        // Who starts the game by a double click sees no console.
        if (OperatingSystem.IsWindows())
            _ = MessageBox(0, $"{advice}\n\n{reason}", "GLASS TIDE", ErrorIcon);
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string caption, uint type);
}
