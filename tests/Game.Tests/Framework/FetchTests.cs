/*
 * Loads files, JSON and the index of files through the SceneLoader, from a program folder that
 * each test fills itself. Index says which names and hashes are known, Ship puts the content
 * there, and Run steps the game until the load has ended. A file ends up in the cache or in the
 * player's folder, and the path handed to the callback shows which. The last tests cover bundle
 * names and the copying of shipped pages.
 */
namespace GlassTide.Tests;

public class FetchTests : DownloadTest
{
    /// <summary>
    /// The index lists this file as sounds/se/x: the ending .zmb.bytes is left off when a name is
    /// looked up.
    /// </summary>
    const string Sound = "sounds/se/x.zmb.bytes";

    /// <summary>
    /// Holds one entry for each finished load; null means that there is no file.
    /// </summary>
    readonly List<string?> brought = [];

    void Fetch(string name) => Run(Loader.DownloadFile(name, brought.Add, true));

    static string Cached(string name) => Path.Combine(Folders.Cache, name);
    static string Kept(string name) => Path.Combine(Folders.Player, name);

    [Fact]
    public void A_file_comes_into_the_cache_or_mends_a_broken_copy_in_the_players_folder()
    {
        // Hashes the UTF-8 bytes. File.WriteAllText writes UTF-8 without a byte order mark, so the
        // shipped file has the same hash.
        string hash = Convert.ToHexString(System.Security.Cryptography.MD5.HashData("潮"u8));
        Index(("sounds/se/x", hash), ("api/y.json", hash));
        Ship(Sound, "潮");
        Ship("api/y.json", "潮");
        Fetch(Sound);
        Assert.Equal("潮", File.ReadAllText(Cached(Sound)));
        Directory.CreateDirectory(Kept("api"));
        // The content does not match the hash, so the copy counts as broken. It is replaced where
        // it lies and not put into the cache.
        File.WriteAllText(Kept("api/y.json"), "潮が");
        Fetch("api/y.json");
        Assert.Equal("潮", File.ReadAllText(Kept("api/y.json")));
        Assert.Equal([Cached(Sound), Kept("api/y.json")], brought);
        Assert.Equal(Kept("api/y.json"), Loader.m_FilePath);
    }

    [Fact]
    public void What_the_index_does_not_know_or_what_leads_elsewhere_is_nothing_at_once()
    {
        // Listing ../up makes sure that the path itself is refused and not merely an unknown name.
        // The other file is the opposite case: shipped, but not listed.
        Index(("../up", "d41d8cd98f00b204e9800998ecf8427e"));
        Ship("there.json", "{}");
        Fetch("there.json");
        Fetch("../up");
        Assert.Equal([null, null], brought);
        ExpectLog("is refused as a file name");
    }

    [Fact]
    public void A_download_that_fails_asks_the_player_and_goes_on_when_he_wants()
    {
        // Listed but not shipped yet, so the first attempt and the first retry both fail, which
        // makes the two log lines at the end.
        Index(("late.json", Convert.ToHexString(System.Security.Cryptography.MD5.HashData("{}"u8))));
        var task = Loader.StartTask(Loader.DownloadFile("late.json", brought.Add, false));
        Player.StepUntil(ErrDlg.IsOpening, 2, "the question");
        Player.Wait(1);
        Assert.True(ErrDlg.IsBgOpening());
        Player.Tap("Button2");
        Player.Wait(1);
        Assert.True(ErrDlg.IsOpening());
        // With the file in place, the second tap on the retry button lets the same task finish.
        Ship("late.json", "{}");
        Player.Tap("Button2");
        Player.Wait(1);
        Assert.True(task.IsDone);
        Assert.Equal([Cached("late.json")], brought);
        Assert.False(ErrDlg.IsBgOpening());
        ExpectLog("late.json answers 404");
        ExpectLog("late.json answers 404");
    }

    [Fact]
    public void Json_is_read_from_the_program_or_fetched()
    {
        Ship("api/a.json", """{"here":1}""");
        Run(Loader.DownloadJson("api/a.json"));
        Assert.Equal(1, Loader.m_loadedJson!.GetNumber("here"));
        // A load that finds nothing clears m_loadedJson, so the result of the load before cannot
        // be mistaken for it.
        Run(Loader.DownloadJson("api/none.json"));
        Assert.Null(Loader.m_loadedJson);
    }

    [Fact]
    public void The_index_is_read_once_an_hour_and_a_damaged_one_leaves_the_last()
    {
        Assert.False(AssetFiles.canUse);
        Index(("a", "1"));
        Run(Loader.SetAssetVersions());
        Assert.Equal(("1", null, 0u), (AssetFiles.getFile("a.zmb.bytes"), AssetFiles.getFile("b"), AssetFiles.getAsset("a")));
        Index(("b", "2"));
        Run(Loader.SetAssetVersions());
        // The clock has not moved since the first reading, so the new index is not looked at until
        // an hour is added.
        Assert.Null(AssetFiles.getFile("b"));
        Clock.UtcNow += TimeSpan.FromHours(1);
        Run(Loader.SetAssetVersions());
        Assert.Equal("2", AssetFiles.getFile("b"));
        AssetFiles.updateIndex(0, "<html>");
        ExpectLog("The index of files is damaged");
        Assert.Equal("2", AssetFiles.getFile("b"));
        Assert.True(AssetFiles.canUse);
    }

    [Fact]
    public void A_bundle_for_phones_is_named_after_its_content()
    {
        // The folder repeats the first two characters of the name. Both arguments go into it, so
        // another number gives another file.
        Assert.Equal("12/12a74ee9919f47ec2229995c524cbbeb", SceneLoader.createrealname("abc", 7));
        Assert.NotEqual(SceneLoader.createrealname("abc", 7), SceneLoader.createrealname("abc", 8));
    }

    [Fact]
    public void Shipped_pages_are_copied_when_they_are_new_and_saves_are_left_alone()
    {
        Ship("web/help.html", "v1");
        Ship("scripts/a/b.js", "1");
        Ship("savedata.data", "shipped");
        // The player has a save already, so the shipped one is neither due nor copied over it.
        SafeFile.Write(Kept("savedata.data"), "mine");
        CopyAll();
        Assert.Empty(ShippedData.Due());
        // The changed page is dated 1970, older than its copy, and must be found due all the same.
        File.SetLastWriteTimeUtc(Ship("web/help.html", "v2"), DateTime.UnixEpoch);
        Assert.Equal(["web/help.html"], ShippedData.Due());
        CopyAll();
        Assert.Equal(("v2", "1", "mine"),
            (File.ReadAllText(Kept("web/help.html")), File.ReadAllText(Kept("scripts/a/b.js")), File.ReadAllText(Kept("savedata.data"))));

        static void CopyAll() => ShippedData.Due().ForEach(name => Assert.NotNull(ShippedData.Copy(name, name)));
    }
}
