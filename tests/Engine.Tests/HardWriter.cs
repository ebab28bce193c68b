using System.Diagnostics;

namespace GlassTide.Tests;

/// <summary>
/// A process with a home folder of its own that saves one file again and again, until somebody kills it in the middle. It does not
/// outlive the tests: when they end, however they do, so does its input.
/// </summary>
static class HardWriter
{
    const int Lines = 20_000;

    static void Main(string[] args)
    {
        new Thread(() =>
        {
            Console.In.ReadToEnd();
            Environment.Exit(0);
        }).Start();
        for (int i = 0; ; i++)
            SafeFile.Write(Path.Combine(Folders.Player, args[0]), Text(i));
    }

    public static string Text(int number) => string.Join('\n', Enumerable.Repeat(number.ToString("D8"), Lines));

    public static bool IsWhole(string text) => text.Length == Lines * 9 - 1 && text == Text(int.Parse(text[..8]));

    public static Process Start(string home, string file)
    {
        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, ["exec", typeof(HardWriter).Assembly.Location, file]) { RedirectStandardInput = true };
        start.Environment["GLASSTIDE_HOME"] = home;
        return Process.Start(start)!;
    }
}
