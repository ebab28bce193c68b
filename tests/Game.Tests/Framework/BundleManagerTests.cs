/*
 * Checks AssetBundleMan, which shares loaded bundles among requests, and TexHolder, which keeps
 * pictures for a list. Ask returns the id of a request, and its callback adds the bundle's name to
 * served; WaitFor steps until that id is done. Each id is given back with Unload, and a bundle
 * goes when the last holder has done so. Releases take effect in a later frame, which is why a
 * Step stands between an unload and the check of it.
 */
namespace GlassTide.Tests;

public class BundleManagerTests : DownloadTest
{
    /// <summary>
    /// Holds the names in the order of their callbacks, with an empty string where no container
    /// came.
    /// </summary>
    readonly List<string> served = [];

    static AssetBundleMan Bundles => AssetBundleMan.s_inst!;

    string Ask(string name, int prio = 0) => Bundles.Load(name, container => served.Add(container?.m_name ?? ""), prio);

    void WaitFor(string id) => Player.StepUntil(() => Bundles.CheckRequestEnd(id) == 1, 2, "the bundle");

    [Fact]
    public void Who_asks_for_the_same_shares_it_until_the_last_gives_it_back()
    {
        ShipBundle("a");
        string first = Ask("a"), second = Ask("a");
        Assert.NotEqual(first, second);
        Assert.Empty(served);
        WaitFor(second);
        var container = Bundles.FindAsset("a")!;
        // One container serves both requests, and m_sema counts its two holders.
        Assert.Equal((2, 2), (served.Count, container.m_sema));
        // False means that someone else still holds the bundle, so its data must outlast the next
        // frame.
        Assert.False(Bundles.Unload(first));
        Step();
        Assert.NotNull(container.m_data);
        // The first id was already given back and must not count again; the second one is the last
        // holder, so the result is true.
        Assert.True(Bundles.UnloadArray([second, first]));
        Step();
        Assert.True(container == null);
        Assert.Equal((-1, null), (Bundles.CheckRequestEnd(second), Bundles.FindAsset("a")));
        WaitFor(Ask("a"));
        Assert.NotNull(Bundles.FindAsset("a")!.m_data);
    }

    [Fact]
    public void The_urgent_go_first_and_who_gave_up_hears_nothing()
    {
        foreach (string name in (string[])["a", "b", "c", "d", "e"])
            ShipBundle(name);
        string loading = Ask("a");
        // These frames let "a" begin to load, so that giving it up later hits a running load,
        // while "e" is given up in the queue.
        Step(2);
        Ask("b");
        Ask("c", 100);
        string last = Ask("c", 100);
        Ask("d");
        string waiting = Ask("e");
        Assert.True(Bundles.Unload(loading));
        Assert.True(Bundles.Unload(waiting));
        WaitFor(last);
        // A lower number goes first: "b" and "d" with 0 come before both requests for "c" with
        // 100, although "c" was asked for before "d". "a" and "e" were given up and are not
        // served.
        Assert.Equal(["b", "d", "c", "c"], served);
    }

    [Fact]
    public void Nothing_asked_for_is_nothing_at_once_and_what_is_missing_is_empty()
    {
        // An empty name gets an empty id, and its callback runs within the call.
        Assert.Equal("", Ask(""));
        Assert.Equal([""], served);
        Assert.False(Bundles.Unload("") || Bundles.UnloadArray([]));
        Assert.True(Bundles.Unload("unknown"));
        string id = Ask("none");
        WaitFor(id);
        // A missing bundle still ends its request and leaves a container, but one without data.
        Assert.Null(Bundles.FindAsset("none")!.m_data);
        ExpectLog("There is no bundle \"none\"");
    }

    [Fact]
    public void An_asset_that_is_not_there_is_replaced_by_the_main_one()
    {
        ShipBundle("a");
        WaitFor(Ask("a"));
        var container = Bundles.FindAsset("a")!;
        Run(container.LoadAsset<string>("note"));
        Assert.Equal("灯", container.AssetObj);
        Run(container.LoadAsset<string>("other"));
        Assert.IsType<Texture>(container.AssetObj);
    }

    [Fact]
    public void A_download_ends_also_when_all_requests_are_swept_away_and_holds_nothing_afterwards()
    {
        ShipBundle("a");
        Texture? picture = null;
        Bundles.StartTask(AssetBundleMan.Download<Texture>("a", found => picture = found));
        // All requests are dropped while the download is under way; it must still deliver its
        // picture.
        Bundles.UnloadAll();
        Player.StepUntil(() => picture != null, 2, "the picture");
        Step();
        Assert.Null(Bundles.FindAsset("a"));
    }

    [Fact]
    public void Pictures_stay_until_there_are_too_many_and_then_the_oldest_unused_go()
    {
        var pictures = new SceneObject("list").Add<TexHolder>();
        for (int i = 0; i < 31; i++)
            ShipBundle($"t{i}");
        Texture? come = null;
        // Brings one picture and waits for it, since the holder loads only one at a time.
        void Bring(string name)
        {
            Assert.True(pictures.DL(name, texture => come = texture));
            Player.StepUntil(() => !pictures.IsDL(), 2, name);
        }

        for (int i = 0; i < 30; i++)
            Bring($"t{i}");
        Assert.Equal(8, come!.Width);
        // Gives back t0 to t24, so 25 pictures are unused and t25 to t29 stay in use.
        for (int i = 0; i < 25; i++)
            pictures.Dest($"t{i}");
        Assert.Same(pictures.Get("t0"), pictures.Get("t0")); // shown again, twice
        // Being shown again and given back makes t0 the youngest of the unused, behind t24.
        pictures.Dest("t0");
        pictures.DL("t30", texture => come = texture);
        // Refused, because t30 is still on its way.
        Assert.False(pictures.DL("t1", texture => come = texture));
        Assert.Null(come);
        // The request for t30 drops the oldest unused, t1 to t23. The unused t24 and t0 stay, with
        // t25 to t29 and t30, which counts while it is still loading.
        Assert.Equal([0, 24, .. Enumerable.Range(25, 6)], Enumerable.Range(0, 31).Where(i => pictures.Contains($"t{i}")));
        pictures.Dest("t30"); // scrolled past before it came
        Player.StepUntil(() => !pictures.IsDL(), 2, "t30");
        Assert.NotNull(come);
        Assert.NotNull(pictures.Get("t30"));
        Bring("none");
        Assert.False(pictures.Contains("none"));
        ExpectLog("There is no bundle \"none\"");
    }

    [Fact]
    public void A_list_shows_a_new_picture_every_other_frame()
    {
        var pictures = new SceneObject("list").Add<TexHolder>();
        for (int i = 0; i < 5; i++)
            ShipBundle($"t{i}");
        // Done before the count of frames begins, so that it does not add to it.
        Run(Loader.SetAssetVersions());
        int begin = Clock.Frame, shown = 0;
        // A callback with no picture does not count, and the next one is asked for only when the
        // holder is idle. Five pictures in ten frames make two frames each.
        while (shown < 5)
        {
            if (!pictures.IsDL())
                pictures.DL($"t{shown}", texture => shown += texture == null ? 0 : 1);
            Step();
        }
        Assert.Equal(10, Clock.Frame - begin);

        pictures.DL("t5", _ => { });
        // Closing the list must end the download, or the holder would stay busy when it is opened
        // again.
        pictures.Owner.Active = false; // closed while one is on its way
        Assert.False(pictures.IsDL());
    }
}
