using System.Diagnostics;
using GlassTide.Gallery;
using SkiaSharp;

namespace GlassTide.Tests;

/// <summary>
/// The whole way in a real window, by the scripts that ./look follows. Every start is a process of its own: that is what a kill ends,
/// and a graphics driver inside the test host brings later tests down.
/// </summary>
public class RealWindowTests : HeadlessTest
{
    string Picture => Path.Combine(Home, "home.png");

    [Fact]
    public void A_player_gets_home_after_a_kill_in_the_first_copy_on_the_next_day_and_with_a_damaged_save()
    {
        Play("killed");
        Assert.NotEmpty(ShippedData.Due());
        Assert.NotEmpty(Directory.GetFiles(Path.Combine(Home, "scripts"), "*", SearchOption.AllDirectories));

        Assert.Equal("", GetHome("new-player"));
        Assert.Empty(ShippedData.Due());
        Assert.Equal("", GetHome("later-start"));

        File.WriteAllText(Path.Combine(Home, "savedata.data"), "{\"edit_start\": {\"cha");
        Assert.Contains("is read from its backup", GetHome("later-start"));
    }

    [Fact]
    public void A_new_player_plays_the_first_quest_and_gets_home() => Assert.Equal("", GetHome("first-quest"));

    /// <summary>Returns what the game complained of.</summary>
    string GetHome(string script)
    {
        File.Delete(Picture);
        var (log, fault) = Play(script);
        Assert.True(fault == "", fault + log);

        // Panes of the menu, each in a colour of its own: neither covered nor missing.
        using var seen = SKBitmap.Decode(Picture);
        SKColor mission = seen.GetPixel(680, 330), @event = seen.GetPixel(960, 190), talk = seen.GetPixel(920, 515);
        Assert.True(mission.Blue > mission.Red + 60 && @event.Red > @event.Blue + 60 && talk.Green > talk.Red + 60, $"{mission} {@event} {talk}");
        return string.Join('\n', log.Split('\n').Where(line => line.StartsWith("Warning") || line.StartsWith("Error")));
    }

    (string Log, string Fault) Play(string script)
    {
        string own = Path.Combine(Home, "own game");
        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, ["exec", typeof(Rooms).Assembly.Location, script, Picture])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { [Rooms.HomeVariable] = Home, ["GLASSTIDE_HOME"] = own },
        };
        using var game = Process.Start(start)!;
        string fault = "";
        game.ErrorDataReceived += (_, line) => fault += line.Data;
        game.BeginErrorReadLine();
        string log = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.False(Directory.Exists(own));
        return (log, game.ExitCode is 0 or 2 ? "" : $"{script} ended with {game.ExitCode}: {fault}\n");
    }
}
