/*
 * Starts the built program as a process of its own from a copy of its folder in which the native
 * libraries are empty files, and checks its message and exit code. A separate process is needed
 * because a library is loaded once per process.
 */
using System.Diagnostics;
using GlassTide.Desktop;

namespace GlassTide.Tests;

public class MissingLibraryTests : HeadlessTest
{
    [Fact]
    public void A_program_without_the_libraries_of_its_folder_says_what_to_do()
    {
        string folder = Path.GetDirectoryName(typeof(GameWindow).Assembly.Location)!;
        foreach (string file in Directory.GetFiles(folder, "*.dll").Concat(Directory.GetFiles(folder, "GlassTide.*.json")))
            File.Copy(file, Path.Combine(Home, Path.GetFileName(file)));
        // The host wants to see the files. This is how a power cut leaves them.
        foreach (string library in Directory.GetFiles(folder, "lib*"))
            File.WriteAllText(Path.Combine(Home, Path.GetFileName(library)), "");

        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, ["exec", Path.Combine(Home, "GlassTide.dll")])
        {
            RedirectStandardError = true, Environment = { ["GLASSTIDE_HOME"] = Home },
        };
        using var game = Process.Start(start)!;
        // The error stream is read to its end before waiting for the exit: a child that fills the
        // pipe would otherwise wait for a reader, and the test for the child.
        Assert.StartsWith("GLASS TIDE could not load raylib: keep all files of its folder together", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }
}
