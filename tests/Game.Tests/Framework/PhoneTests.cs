/*
 * Covers what ties the game to its device and server: the name of the installation, local
 * reminders, the handling of unexpected exceptions and the server addresses. The test class is
 * itself the push service: it implements LocalPush and writes each call into pushed, so requests
 * and cancellations can be compared in order. Much of the state lies in Settings or in static
 * members, which the tests set before they call the code.
 */
namespace GlassTide.Tests;

public class PhoneTests : ServicesTest, LocalPush
{
    readonly List<string> pushed = [];

    /// <summary>
    /// The two overloads differ only in the type of time. This one writes a shorter line, so a call
    /// that lands here by mistake shows in the comparison.
    /// </summary>
    void LocalPush.RequestLocalNotification(string title, string subtitle, string text, string subtext, string info,
        bool sound, bool badge, int time, int key) =>
        pushed.Add($"{key} {title} {time}");

    void LocalPush.RequestLocalNotification(string title, string subtitle, string text, string subtext, string info,
        bool sound, bool badge, string time, int key) =>
        pushed.Add($"{key} {title} {text} {sound} {badge} {time}");

    /// <summary>
    /// A cancellation is the key with a minus sign, so the first key gives "-0".
    /// </summary>
    void LocalPush.RequestCancel(int key) => pushed.Add($"-{key}");

    [Fact]
    public void An_installation_has_one_name_until_it_is_reset_or_damaged()
    {
        // Reading never makes a name; create makes one the first time and returns the same one
        // after that.
        Assert.Null(UIID.get());
        string made = UIID.create()!;
        Assert.Equal(made, UIID.create());
        Assert.Equal(made, UIID.get());
        Assert.Matches("^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$", made);
        Assert.Equal(64, Settings.GetString("GUID").Length);
        UIID.reset();
        Assert.NotEqual(made, UIID.create());
        // Three kinds of damage: unreadable, too short and cut off. Each gives null and a log line
        // once, and the next create succeeds, so the damaged value does not stay in the way.
        foreach (string damaged in (string[])["?", "AAAA", Settings.GetString("GUID")[..44]])
        {
            Settings.SetString("GUID", damaged);
            Assert.Null(UIID.create());
            ExpectLog("id is damaged");
            Assert.NotNull(UIID.create());
        }
    }

    [Fact]
    public void A_reminder_replaces_the_one_of_its_kind_and_goes_with_its_tour()
    {
        LocalNotificationManager.push = this;
        var record = Json.Parse("""{"mst_id":"3","situation_type":"end","push_title":"灯","push_text":"出航","event_date":"2026-05-01","is_use_sound":1}""")!;
        // The 5 is no record and is passed over. The second record is of the same kind as the
        // first, so key 0 is cancelled and key 1 takes its place.
        LocalNotificationManager.Notify("12", Json.Array(record, 5, record));
        LocalNotificationManager.Notify("112", Json.Array(record));
        // Without the id of a tour nothing is requested.
        LocalNotificationManager.Notify("", Json.Array(record));
        Assert.Equal(["0 灯 出航 True False 2026-05-01", "-0", "1 灯 出航 True False 2026-05-01", "2 灯 出航 True False 2026-05-01"], pushed);
        pushed.Clear();
        // Only key 1 goes. Key 2 belongs to tour 112, whose id merely ends in 12.
        LocalNotificationManager.Cancel("12", "3");
        Assert.Equal(["-1"], pushed);
        LocalNotificationManager.Reset();
        // The first Reset cancels the remaining key 2, and the second finds nothing left to
        // cancel.
        LocalNotificationManager.Reset();
        Assert.Equal(["-1", "-2"], pushed);
        Assert.False(Settings.Has("LocalNotificationHistory") || Settings.Has("LocalNotificationKey"));
    }

    [Fact]
    public void An_unexpected_exception_is_written_down_told_and_ends_the_game_but_a_fault_does_not()
    {
        new SceneObject("watch").Add<AppController>();
        string told = "";
        AppController.act = text => told = text;
        // An error logged without an exception is a mere fault and the game runs on; one with an
        // exception ends it.
        Log.Error("a fault");
        Step();
        Assert.False(World.HasQuit);
        Log.Error("a task", new InvalidOperationException("broken"));
        Step();
        Assert.True(World.HasQuit);
        Assert.Contains("broken", told);
        Assert.Contains(told!, File.ReadAllText(Path.Combine(Folders.Player, "crash.txt")));
        ExpectLog("a fault");
        ExpectLog("broken");
    }

    [Fact]
    public void A_server_under_review_has_a_cache_beside_it()
    {
        // As long as no server is set, the address is a path without a host.
        Assert.Equal("/assets/7/win/", NetworkConfig.SAURL);
        Settings.SetString("GAMEDOMAIN", "tide.test");
        NetworkConfig.OverwriteServer("game-s.tide.test");
        // Here game-s.tide.test turns into game.cache.tide.test for the assets, while the API
        // keeps the host it was given.
        Assert.Equal(("https://game-s.tide.test", "http://game.cache.tide.test/assets/7/win/", true),
            (NetworkConfig.APIHost, NetworkConfig.SAURL, NetworkConfig.InReview));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", NetworkConfig.GetHash("", ""));
        string page = NetworkConfig.ORVARegistURL; // names the installation, and makes that name if need be
        Assert.Equal($"/ntv/32/reg/top?UUID={UIID.get()}&type=2", page);
    }
}
