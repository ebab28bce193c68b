/*
 * Buys from the exchange while a file is blocked, a move is obstructed or the process is killed,
 * then compares points, cards and the amount taken. Belongings reads one of these from each file
 * anew, so a half-made change shows as a tuple that does not fit. One purchase turns (1000, 11, 0)
 * into (800, 12, 1).
 */
namespace GlassTide.Tests;

/// <summary>Gold, cards and the server's state lie in three files. A change is in all of them or in none.</summary>
public sealed class CommitTests : ServerTest
{
    const string Offer = "ex_support_point_mt_sand";

    (long Points, int Cards, long Taken) Belongings => (Count("support_point"), LocalSave.Read()["edit_start"]!["personas"]!.Count,
        SaveCommit.ReadServerState()["exchange"]?.GetLong(Offer) ?? 0);

    [Theory]
    [InlineData("savedata.data")]
    [InlineData("playerdata.data")]
    [InlineData("server.data")]
    [InlineData("commit.data")]
    public void A_purchase_that_cannot_be_written_whole_has_not_happened(string file)
    {
        WhileBlocked(file, () => AssertRefused(EndPoints.NotSaved, Service.privilegeopen(Offer, 1)));
        Assert.Equal((1000, 11, 0), Belongings);
        Assert.Empty(Directory.GetFiles(Home, "*.new"));
        Get(Service.privilegeopen(Offer, 1));
        Assert.Equal((800, 12, 1), Belongings);
    }

    [Fact]
    public void A_commit_whose_files_cannot_all_be_moved_in_counts_and_is_finished_later()
    {
        File.Delete(SnapshotPath + ".bak");
        // A directory under the backup's name keeps the snapshot from being moved in. The purchase
        // counts all the same, but further changes are refused until the move succeeds.
        var obstacle = Directory.CreateDirectory(SnapshotPath + ".bak");
        Get(Service.privilegeopen(Offer, 1));
        Assert.Equal((800, 12, 1), Belongings);
        AssertRefused(EndPoints.NotSaved, Service.privilegeopen(Offer, 1));
        AssertRefused(EndPoints.NotSaved, Service.updatenickname("凪"));
        // Reading needs commit.data to learn of the unfinished change, so while it is held the
        // read throws instead of giving old numbers.
        using (new FileStream(Path.Combine(Home, "commit.data"), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.Throws<FileHeldException>(() => Belongings);

        obstacle.Delete();
        // This read finishes the commit, after which no commit file is left.
        Assert.Equal((800, 12, 1), Belongings);
        Assert.Empty(Directory.GetFiles(Home, "*.new").Concat(Directory.GetFiles(Home, "commit*")));
        ExpectFailedWrites();
    }

    [Fact]
    public void A_killed_process_leaves_all_three_files_at_the_same_change()
    {
        const int Homes = 4, Kills = 10;
        string[] homes = [.. Enumerable.Range(0, Homes).Select(i => Path.Combine(Home, $"player{i}"))];
        for (int round = 0; round < Kills; round++)
        {
            // ToList ends all four runs before the first folder is read; AsOrdered keeps each
            // count beside its home for Zip.
            var told = homes.AsParallel().AsOrdered().Select((home, i) => HardSaver.Kill(home, (round * Homes + i) * 250, HardSaver.Together)).ToList();
            foreach (var (home, count) in homes.Zip(told))
            {
                Folders.Move(home);
                Json[] files = [LocalSave.Read()["edit_start"]!, AccountSnapshot.ReadPlayer()!, SaveCommit.ReadServerState()];
                // Single over Distinct demands one counter value in all three files. It may be one
                // ahead of the count that Kill returned.
                Assert.InRange(Assert.Single(files.Select(file => file.GetLong(HardSaver.Counter)).Distinct()), count, count + 1);
            }
        }
    }

    [Fact]
    public void A_lost_snapshot_comes_back_with_name_and_items_of_the_last_change()
    {
        Get(Service.updatenickname("ミオ"));
        Get(Service.privilegeopen(Offer, 2));
        ParamWatcher.DeletePlayerData();
        Assert.Equal((600, 13, 2), Belongings);
        Assert.Equal("ミオ", Me.GetText("nickname"));
    }
}
