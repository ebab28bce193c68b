/*
 * Checks the encrypted settings of PlayerPrefsEnc and the battle record that CrashWatch keeps with
 * their help. The tests pause and reset the world, then look at which settings are left.
 */
namespace GlassTide.Tests;

public class CrashWatchTests : HeadlessTest
{
    static CrashWatch StartWatch() => new SceneObject("Watch").Add<CrashWatch>();

    [Fact]
    public void A_hidden_setting_comes_back_only_as_it_was_written()
    {
        PlayerPrefsEnc.SetString("key", "潮", out string hash, 1);
        Assert.Equal("BHeoFON4fzwt4QpdKMj69w==", Settings.GetString("key"));
        Assert.Equal("潮", PlayerPrefsEnc.GetString("key", hash, 1, "none"));
        Assert.Equal("潮", PlayerPrefsEnc.GetString("key", null, 1, "none"));
        // A wrong hash gives the default, as a missing key does, while a null hash skips the
        // comparison. Text that cannot be deciphered gives null instead.
        Assert.Equal("none", PlayerPrefsEnc.GetString("key", PlayerPrefsEnc.Hash("凪"), 1, "none"));
        Assert.Equal("none", PlayerPrefsEnc.GetString("other", null, 1, "none"));
        Settings.SetString("key", "no cipher!");
        Assert.Null(PlayerPrefsEnc.GetString("key", hash, 1, "none"));
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Only_a_death_in_the_foreground_is_a_crash(bool wasAway, bool isCrash)
    {
        StartWatch();
        CrashWatch.SetData0(new() { ["stage"] = "q1_1" }, out _);
        Settings.SetString("nkstrings2", "progress");
        Settings.Save();
        World.Pause(wasAway);
        // The settings outlive the reset, as they would the death of the process, and the second
        // watch judges by them.
        World.Reset();

        StartWatch();
        Assert.Equal((isCrash, isCrash), (CrashWatch.IsCrashed(), Settings.Has("nkstrings2")));
    }

    [Fact]
    public void The_record_returns_with_the_window_unless_the_battle_is_over()
    {
        StartWatch();
        CrashWatch.SetData0(new() { ["stage"] = "q1_1" }, out string hash);
        // Only the last pause counts here: the player ends up away, so the record is blanked.
        Switch(true, false, true);
        Assert.Equal("", Settings.GetString("nkstrings"));
        Switch(false);
        // The record is stored without its opening brace.
        Assert.Equal("q1_1", Json.Parse("{" + PlayerPrefsEnc.GetString("nkstrings", hash))!.GetText("stage"));
        // Once deleted, the record must not be written back by another switch.
        CrashWatch.DelPrefs();
        Switch(true, false);
        Assert.False(Settings.Has("nkstrings"));

        static void Switch(params bool[] pauses)
        {
            Array.ForEach(pauses, World.Pause);
            Step(2);
        }
    }
}
