/*
 * Covers the copying of shipped files into the player's folder: the question before it, failure, a
 * kill halfway, an update, and the emptying of the cache. Tests launch to the title, touch and
 * answer there, and then compare the files on disk with ShippedData.Due, which lists what is still
 * to be copied. A file is written under its name plus ".new" first, so leftovers of that name show
 * an unfinished copy.
 */
using static GlassTide.BootLoader2;

namespace GlassTide.Tests;

public class CopyTests : BootTest
{
    const string Copied = "COMPLETED_LOAD_OBB";

    string Save => Path.Combine(Home, "savedata.data");
    string StartPage => Path.Combine(Home, "scripts", "start.html");

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Without_room_or_consent_nothing_is_copied(long bytesShort, bool hasRoom)
    {
        LaunchToTitle();
        // With 0 bytes short the space is exactly the size needed, and that is enough: the copy is
        // offered and declined with 2. One byte less, and it is not offered.
        Device.FreeSpace = _ => ShippedData.Size() - bytesShort;
        Touch();
        Answer("空き容量", hasRoom ? 2 : 1);
        Assert.Equal(hasRoom, Message.Contains("準備を実行"));
        // The back reference \1 demands the same figure twice, as in 0.25 and 0.25: a single
        // missing byte is lost in the rounding to GB.
        Assert.Matches(@"約(0\.[0-4]\d?)GB　空き容量：約\1GB", Message);
        Assert.Equal((Phase.Title, false), (Boot.ph, File.Exists(StartPage)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_that_fails_is_told_is_not_marked_as_done_and_can_be_tried_again(bool isDiskFull)
    {
        LaunchToTitle();
        TouchAndCopy();
        // The obstacle comes only after consent, so it hits the copy and not the check before it.
        // A directory named start.html stops the file from taking its place.
        if (isDiskFull)
            Device.FreeSpace = static _ => 10;
        else
            Directory.CreateDirectory(StartPage);
        Answer(isDiskFull ? "空き容量が不足" : "書きこめません", 1);
        Assert.Equal((Phase.Title, 0), (Boot.ph, Settings.GetInt(Copied)));

        Device.FreeSpace = static _ => 50L << 30;
        if (!isDiskFull)
        {
            ExpectLog("start.html cannot be made");
            // The half-way file must be gone too, though its last step failed.
            Assert.False(File.Exists(StartPage + ".new"));
            Directory.Delete(StartPage);
        }
        Player.Wait(.5);
        PassFirstStart();
        ReachHub();
    }

    [Fact]
    public void Killed_in_the_middle_of_the_copy_the_next_start_finishes_it()
    {
        LaunchToTitle();
        int all = ShippedData.Due().Count;
        TouchAndCopy();
        // Half is a whole number: with 9 files due, the kill comes when 4 are left.
        Player.StepUntil(() => ShippedData.Due().Count == all / 2);
        // A torn file is planted for the next one due, as a write cut short leaves it. The second
        // launch without quitting stands for the kill.
        string torn = Path.Combine(Home, ShippedData.Due()[0] + ".new");
        Directory.CreateDirectory(Path.GetDirectoryName(torn)!);
        File.WriteAllText(torn, "half a fi");

        LaunchToTitle();
        Assert.Equal(0, Settings.GetInt(Copied));
        PassFirstStart();
        ReachHub();
        Assert.Empty(ShippedData.Due());
        Assert.False(File.Exists(torn));
    }

    [Fact]
    public void An_update_is_copied_without_a_question_and_leaves_the_save_alone()
    {
        Install();
        File.WriteAllText(StartPage, "of an older version");
        File.WriteAllText(Save, "mine");
        LaunchToTitle();
        Touch();
        ReachHub();
        Assert.Equal(File.ReadAllText(Path.Combine(Folders.Program, "scripts", "start.html")), File.ReadAllText(StartPage));
        Assert.Equal("mine", File.ReadAllText(Save));
    }

    [Fact]
    public void Several_threads_may_want_the_same_copy_at_once()
    {
        SafeFile.FlushesToDisk = true;
        // The query is lazy and runs at ToList below: 16 requests on up to 8 threads, each of
        // which must return the path of the finished copy.
        var copies = Enumerable.Range(0, 16).AsParallel().WithDegreeOfParallelism(8).Select(_ => ShippedData.Copy("scripts/start.html", "scripts/start.html"));
        Assert.All(copies.ToList(), copy => Assert.Equal(StartPage, copy));
    }

    [Fact]
    public void Clearing_the_cache_empties_the_cache_and_nothing_else()
    {
        Install();
        LaunchToTitle();
        File.WriteAllText(Save, "mine");
        // The link leads out of the cache. Emptying has to remove the link without following it,
        // or scripts would be due again at the end of this test.
        Directory.CreateSymbolicLink(Path.Combine(Folders.Cache, "link"), Path.Combine(Home, "scripts"));
        Player.Tap("button_cache");
        Answer("キャッシュ", 1);
        Assert.True(Directory.Exists(Path.Combine(Folders.Cache, "sounds")));
        Choose("button_cache");
        Answer("キャッシュ", 2);
        Assert.Empty(Directory.GetFileSystemEntries(Folders.Cache));

        // Called on the player's folder itself, clearDirectory must refuse with a log line, and
        // the save and all copies must stay.
        clearDirectory(Home);
        ExpectLog("is not emptied");
        Assert.Equal("mine", File.ReadAllText(Save));
        Assert.Empty(ShippedData.Due());
        Player.Wait(.5);
        Touch();
        ReachHub();
    }
}
