/*
 * Checks how Loader gets bundles: copied from the program's folder to the player's, or downloaded
 * when the program lacks them. Results come through static members, loadedAsset and
 * loadedAssetBundle, so a test must read them after its own load and before the next. ShipBundle
 * puts a bundle into the program's folder; UseAssetServer takes "Far" out of it and answers by
 * itself, with asked recording the addresses and isUp deciding between data and a 503. Log lines
 * that a failure is bound to write are claimed with ExpectLog.
 */
using System.Net;
using System.Net.Sockets;

namespace GlassTide.Tests;

public class BundleLoadTests : DownloadTest
{
    /// <summary>What the asset server was asked for, and whether it answers.</summary>
    readonly List<string> asked = [];
    /// <summary>
    /// Starts as false, so a download fails until the test switches the server on.
    /// </summary>
    bool isUp;

    static string Copy(string name) => Path.Combine(Folders.Player, Bundle.FileName(name));

    /// <summary>It has the bundle "Far", which the program lacks, and gives that for every address.</summary>
    void UseAssetServer()
    {
        Settings.SetString("SAHOST", "http://assets.test");
        // The host is set before init, which takes it over from the settings.
        NetworkConfig.init();
        // The bytes must be read before the file is deleted on the next line; afterwards only the
        // server has them.
        byte[] bundle = File.ReadAllBytes(ShipBundle("Far"));
        File.Delete(Path.Combine(Folders.Program, "AssetBundles/far.bundle"));
        Http.Server = call =>
        {
            // Requests to other hosts get an empty object and are not counted.
            if (!call.Address.StartsWith("http://assets.test"))
                return new HttpReply(200, "{}");
            asked.Add(call.Address);
            return isUp ? new HttpReply(200, bundle) : new HttpReply(503, "");
        };
    }

    string? Note(string name)
    {
        Run(Loader.LoadAsset<string>(name, "note"));
        return Loader.loadedAsset as string;
    }

    [Fact]
    public void A_bundle_is_copied_to_the_player_once_and_again_when_a_new_one_is_shipped()
    {
        ShipBundle("Ps_Nagi");
        Assert.Equal("灯", Note("Ps_Nagi"));
        var longAgo = new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // The old time serves as a mark: a second copy would overwrite it, so finding it unchanged
        // after another load proves that the copy was reused.
        File.SetLastWriteTimeUtc(Copy("Ps_Nagi"), longAgo);
        Assert.Equal("灯", Note("Ps_Nagi"));
        Assert.Equal(longAgo, File.GetLastWriteTimeUtc(Copy("Ps_Nagi")));
        ShipBundle("Ps_Nagi", "新しい灯");
        Assert.Equal("新しい灯", Note("Ps_Nagi"));
        // Without a name the bundle's main asset is loaded, here a picture.
        Run(Loader.LoadAsset<Texture>("Ps_Nagi", null));
        Assert.Equal(8, ((Texture)Loader.loadedAsset!).Width);
        // With the shipped folder gone, the player's copy alone must do.
        Directory.Delete(Path.Combine(Folders.Program, "AssetBundles"), true);
        Assert.Equal("新しい灯", Note("Ps_Nagi"));
    }

    [Fact]
    public void A_load_that_is_stopped_leaves_nothing_of_the_one_before()
    {
        ShipBundle("Near");
        ShipBundle("Far");
        Run(Loader.LoadAssetBundle("Near", false));
        Assert.Equal("Near", Loader.loadedAssetBundle!.Name);
        // The task is stopped right after its start. By then the result of "Near" must already be
        // cleared, or a caller would take it for "Far".
        Loader.StartTask(Loader.LoadAssetBundle("Far", false)).Stop();
        Assert.Null(Loader.loadedAssetBundle);
    }

    [Fact]
    public void A_switch_brings_a_scene_and_templates_out_of_bundles()
    {
        Pack("Room", Ship("Room.xml", """<scene name="Room"><object name="Bed"/></scene>"""));
        Pack("Lamp", Ship("Lamp.xml", """<template name="Lamp"><object name="Light"/></template>"""));
        SceneFiles.Offer("scenes/Last.xml", """<scene><object name="Door"/></scene>""");
        (Loader.SceneName, Loader.AssetBundleNames, Loader.KickoffBuiltinScene) = ("Room", ["CH_shader", "Lamp"], "Last");
        var old = new SceneObject("Old");
        Run(Loader.DownloadScene());
        // A destroyed object compares equal to null, though the variable still refers to it.
        Assert.True(old == null);
        // The names found are listed in this fixed order, so the check says that all three exist,
        // not in which order they came.
        Assert.Equal(["Bed", "Lamp", "Door"], ((string[])["Bed", "Lamp", "Door"]).Where(name => SceneObject.Find(name)));
        Assert.False(SceneFiles.HasScene("Room")); // its bundle is closed
    }

    [Fact]
    public void What_does_not_exist_is_nothing_with_one_line_in_the_log()
    {
        // Two loads, but one log line is claimed below: the lack of a bundle is reported once per
        // name.
        for (int i = 0; i < 2; i++)
            Assert.Null(Note("none"));
        Run(Loader.LoadAssetBundle("../../etc", false));
        Assert.Null(Loader.loadedAssetBundle);
        Assert.False(ErrDlg.IsBgOpening());
        ExpectLog("There is no bundle \"none\"");
        ExpectLog("is refused as a file name");
        ExpectLog("There is no bundle \"../../etc\"");
    }

    [Fact]
    public void An_asset_server_is_asked_until_it_answers_and_then_never_again()
    {
        UseAssetServer();
        var task = Loader.StartTask(Loader.LoadAssetBundle("Far", cachingOnly: true));
        Player.StepUntil(ErrDlg.IsOpening, 2, "the question");
        // Four tries are made before the player is asked.
        Assert.Equal(4, asked.Count);
        isUp = true;
        Player.Wait(.7);
        Player.Tap("Button2");
        Player.Wait(.7);
        Assert.True(task.IsDone);
        // With cachingOnly the bundle is stored but not kept open.
        Assert.Null(Loader.loadedAssetBundle);
        Assert.Equal("灯", Note("Far"));
        // Four failed tries and one good one make five. The load of the note in between adds none,
        // because it reads the stored bundle.
        Assert.Equal(Enumerable.Repeat("http://assets.test/assets/7/win/Far.bundle", 5), asked);
        Assert.True(BundleCache.IsVersionCached(asked[0], NetworkConfig.SAVersion));
        for (int i = 0; i < 4; i++)
            ExpectLog("A download failed (storage1)");
        ExpectLog("A download fails until the player has it tried again: 503");
    }

    [Fact]
    public void One_answer_lets_all_downloads_go_on_that_wait_for_it()
    {
        UseAssetServer();
        var tasks = new[] { "Far", "Farther", "Farthest" }.Select(name => Loader.StartTask(Loader.LoadAssetBundle(name, cachingOnly: true))).ToList();
        Player.Wait(2);
        Player.Tap("Button2"); // too early: they are asked about once more
        Player.Wait(2);
        isUp = true;
        Player.Tap("Button2");
        Player.Wait(1);
        Assert.All(tasks, task => Assert.True(task.IsDone));
        Assert.False(ErrDlg.IsOpening());
        // How many tries failed depends on the timing, so the lines are claimed until none is
        // left; any other complaint fails the test.
        while (Complaints.Any())
            ExpectLog("A download fail");
    }

    [Fact]
    public void A_server_that_keeps_silent_is_asked_four_times_while_the_player_sees_that_it_takes_long()
    {
        // The listener takes connections but never answers, so each try runs into its timeout.
        // Port 0 lets the system pick a free one.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        Settings.SetString("SAHOST", $"http://{silent.LocalEndpoint}");
        NetworkConfig.init();
        AssetBundleMan.s_inst!.Load("Far", null, 0);
        Player.Wait(9.5);
        Assert.False(Loader.IsConnectingIconOn());
        // This makes 119 seconds in all: the icon is on, but the last try is still running. Two
        // seconds later, at 121, all four have timed out and the question appears.
        Player.Wait(109.5);
        Assert.Equal((true, false), (Loader.IsConnectingIconOn(), ErrDlg.IsOpening()));
        Player.Wait(2);
        Assert.True(ErrDlg.IsOpening());
        ExpectLog("Connection Timeout");
    }
}
