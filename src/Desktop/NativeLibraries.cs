using System.Runtime.InteropServices;

namespace GlassTide.Desktop;

/// <summary>The libraries that lie beside the program: without them no window opens that could tell the player so.</summary>
static class NativeLibraries
{
    const string Advice = "ゲームのファイルがこわれているか、見つかりません。\n"
        + "GlassTide.exe だけを取り出さず、もとのフォルダーの中で開いてください。\nZIP ファイルは、先にすべて展開してください。";

    /// <summary>Loads them, or tells the player what to do and returns false.</summary>
    public static bool Load()
    {
        foreach (string name in (string[])["raylib", "libSkiaSharp"])
        {
            try
            {
                NativeLibrary.Load(name, typeof(NativeLibraries).Assembly, null);
            }
            catch (Exception e) when (e is DllNotFoundException or BadImageFormatException)
            {
                StartFailure.Show($"GLASS TIDE could not load {name}: keep all files of its folder together.{LinuxRemedy} {e.Message}", Advice);
                return false;
            }
        }
        return true;
    }

    static string LinuxRemedy => OperatingSystem.IsLinux()
        ? " It needs Debian 12, Ubuntu 22.04 or a later system, and there: apt-get install libfontconfig1."
        : "";
}
