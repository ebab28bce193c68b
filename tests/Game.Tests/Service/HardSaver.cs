using System.Diagnostics;

namespace GlassTide.Tests;

/// <summary>
/// A process that counts up in the save and in the snapshot by turns, and tells every number that both have taken, until somebody kills
/// it in the middle. It does not outlive the tests: when they end, however they do, so does its input.
/// </summary>
static class HardSaver
{
    public const string Counter = "count";

    /// <summary>The argument with which it counts in all three files, in one commit.</summary>
    public const string Together = "together";

    static void Main(string[] arguments)
    {
        new Thread(() =>
        {
            Console.In.ReadToEnd();
            Environment.Exit(0);
        }).Start();
        Encryption.Init();
        for (long count = LocalSave.Read()["edit_start"]!.GetLong(Counter) + 1; ; count++)
            if (arguments is [Together] ? SaveTogether(count) : SaveByTurns(count))
                Console.WriteLine(count);
    }

    static bool SaveByTurns(long count) =>
        LocalSave.Change(owned => owned[Counter] = count) && AccountSnapshot.ChangePlayer(player => player[Counter] = count);

    static bool SaveTogether(long count)
    {
        var snapshot = AccountSnapshot.Read();
        var save = LocalSave.Read();
        snapshot["edit_start"]!["player"]![Counter] = count;
        save["edit_start"]![Counter] = count;
        return SaveCommit.Write(save, snapshot, new() { [Counter] = count });
    }

    /// <summary>Lets one work for a moment and kills it; answers the last number that it told.</summary>
    public static long Kill(string home, int afterMicroseconds, params string[] arguments)
    {
        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, ["exec", typeof(HardSaver).Assembly.Location, .. arguments])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, Environment = { ["GLASSTIDE_HOME"] = home },
        };
        using var saver = Process.Start(start)!;
        string told = saver.StandardOutput.ReadLine() + "\n";
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalMicroseconds < afterMicroseconds;)
            Thread.Yield();
        saver.Kill();
        saver.WaitForExit();
        return Convert.ToInt64((told + saver.StandardOutput.ReadToEnd()).Split('\n')[^2].Trim(), 10);
    }
}
