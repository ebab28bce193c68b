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

    /// <summary>Without a GPU, images stand in for what does not move. Nobody is to see that: only edges and reduced pictures differ a little.</summary>
    const double MostPercent = .1;

    [Fact]
    public void A_new_player_plays_the_first_quest_and_sees_the_same_with_and_without_a_GPU()
    {
        Assert.Equal("", GetHome("first-quest", gpu: "yes"));
        Assert.Equal("", GetHome("first-quest", gpu: "no"));
        string[] pictures = Directory.GetFiles(HomeOf("yes"), "*.png");
        Assert.Equal(7, pictures.Length);
        Assert.All(pictures, picture => Assert.InRange(PercentThatDiffers(picture, Path.Combine(HomeOf("no"), Path.GetFileName(picture))), 0, MostPercent));
    }

    [Fact]
    public void All_that_cameras_can_do_looks_the_same_with_and_without_a_GPU()
    {
        Assert.Equal("", Play("gallery/cameras", gpu: "yes").Fault + Play("gallery/cameras", gpu: "no").Fault);
        Assert.InRange(PercentThatDiffers(PictureOf("yes"), PictureOf("no")), 0, MostPercent);

        // Of the two boxes in the mirrored view the right one keeps its picture, which begins with red and ends with blue.
        using var seen = SKBitmap.Decode(PictureOf("no"));
        Assert.Equal((SKColors.Blue, SKColors.Red), (seen.GetPixel(828, 119), seen.GetPixel(1084, 118)));
    }

    [Fact]
    public void A_choice_that_is_neither_with_nor_without_a_GPU_is_refused()
    {
        string fault = Play("home", gpu: "maybe").Fault;
        Assert.Contains("ended with 1: GLASSTIDE_GPU is \"maybe\"", fault);
    }

    [Fact]
    public void A_driver_that_is_too_old_for_the_game_is_named_as_the_reason()
    {
        if (!OperatingSystem.IsLinux())
            return; // only there a driver can be told to be an old one
        try
        {
            Environment.SetEnvironmentVariable("__GLX_VENDOR_LIBRARY_NAME", "mesa");
            Environment.SetEnvironmentVariable("MESA_GL_VERSION_OVERRIDE", "2.1");
            Assert.Contains("ended with 1: GLASS TIDE could not open a window: the graphics driver has to offer OpenGL 3.3", Play("home").Fault);
        }
        finally
        {
            Environment.SetEnvironmentVariable("__GLX_VENDOR_LIBRARY_NAME", null);
            Environment.SetEnvironmentVariable("MESA_GL_VERSION_OVERRIDE", null);
        }
    }

    /// <summary>Returns what the game complained of.</summary>
    string GetHome(string script, string gpu = "")
    {
        string picture = PictureOf(gpu);
        File.Delete(picture);
        var (log, fault) = Play(script, gpu);
        Assert.True(fault == "", fault + log);

        // Panes of the menu, each in a colour of its own: neither covered nor missing.
        using var seen = SKBitmap.Decode(picture);
        SKColor mission = seen.GetPixel(680, 330), @event = seen.GetPixel(960, 190), talk = seen.GetPixel(920, 515);
        Assert.True(mission.Blue > mission.Red + 60 && @event.Red > @event.Blue + 60 && talk.Green > talk.Red + 60, $"{mission} {@event} {talk}");
        return string.Join('\n', log.Split('\n').Where(line => line.StartsWith("Warning") || line.StartsWith("Error")));
    }

    (string Log, string Fault) Play(string script, string gpu = "")
    {
        string own = Path.Combine(Home, "own game");
        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, ["exec", typeof(Rooms).Assembly.Location, script, PictureOf(gpu)])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { [Rooms.HomeVariable] = HomeOf(gpu), ["GLASSTIDE_HOME"] = own, ["GLASSTIDE_GPU"] = gpu },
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

    /// <summary>Each way to draw has a player of its own.</summary>
    string HomeOf(string gpu) => Directory.CreateDirectory(Path.Combine(Home, gpu)).FullName;

    string PictureOf(string gpu) => Path.Combine(HomeOf(gpu), "home.png");

    /// <summary>How many pixels of two pictures clearly differ in colour.</summary>
    static double PercentThatDiffers(string file, string other)
    {
        const int Clearly = 32;
        using SKBitmap one = SKBitmap.Decode(file), two = SKBitmap.Decode(other);
        return 100.0 * one.Pixels.Zip(two.Pixels, Difference).Count(static difference => difference >= Clearly) / one.Pixels.Length;

        static int Difference(SKColor a, SKColor b) =>
            Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
    }
}
