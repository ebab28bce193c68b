/*
 * Checks that the two files of a player, the save and the snapshot, survive kills, full disks,
 * damage and loss. A write goes to a ".new" file first and the previous state stays as ".bak"; a
 * file that cannot be read is set aside as ".bad". Most tests spoil or block a file, ask for an
 * ordinary operation and compare its reply with the state before. Complaints in the log are part
 * of the outcome and are taken up with ExpectLog, ExpectAll or ExpectDamage.
 */
namespace GlassTide.Tests;

public class LocalSaveTests : LocalTest
{
    [Fact]
    public void The_first_reply_makes_both_files_and_later_ones_write_nothing()
    {
        var player = Ask(Service.login_check(false))["player"]!;
        Assert.Equal("999 999 999 999 999999999 1 999 999",
            Listed(Json.Array(player), "bp", "cp", "max_bp", "max_cp", "exp", "tutorialend", "max_personas", "max_subpersonas"));
        // The player's items are looked for in the save and in the reply, which must agree from
        // the first reply on.
        Assert.Equal(Owned["player"]!["items"]!.ToText(), player["items"]!.ToText());
        Assert.Equal(1, Owned["player"]!.GetLong("initialized"));
        var snapshot = Json.Parse(ParamWatcher.GetPlayerData())!;
        Assert.Equal(0, snapshot["persona_collection"]!["collection"]!.Count);
        Assert.Equal(ParamWatcher.DateTimeToUnixTime(Clock.UtcNow) * 1000L, snapshot["account_info"]!["player_detail"]!.GetLong("play_start_date"));
        // Both files start with the UTF-8 byte order mark.
        Assert.All([SavePath, SnapshotPath], path => Assert.Equal([0xEF, 0xBB, 0xBF], File.ReadAllBytes(path)[..3]));

        Block(SavePath, SnapshotPath); // a write would be heard in the log
        Assert.Equal(player.ToText(), Ask(Service.deckload(0))["player"]!.ToText());
    }

    [Fact]
    public void A_hundred_kills_lose_nothing_that_was_saved()
    {
        const int Homes = 4, Kills = 25;
        string[] homes = [.. Enumerable.Range(0, Homes).Select(i => Path.Combine(Home, $"player{i}"))];
        // Each home is killed 25 times and goes on from what the last kill left. The number handed
        // to Kill runs from 0 to 4950 in steps of 50, so no two of the hundred are alike. ToList
        // waits for the whole round before Folders.Move changes the folder that all readers share.
        for (int round = 0; round < Kills; round++)
            foreach (var (home, told) in homes.AsParallel().Select((home, i) => (home, HardSaver.Kill(home, (round * Homes + i) * 50))).ToList())
            {
                Folders.Move(home);
                // A kill can fall after a write but before it was told, so one more than told is
                // right. One less would be a lost save.
                Assert.InRange(LocalSave.Read()["edit_start"]!.GetLong(HardSaver.Counter), told, told + 1);
                Assert.InRange(AccountSnapshot.ReadPlayer()!.GetLong(HardSaver.Counter), told, told + 1);
            }
    }

    [Fact]
    public void What_could_not_be_written_is_a_failure_and_changes_nothing()
    {
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        string before = Ask(Service.deckload(0)).ToText();
        (Func<System.Collections.IEnumerator> Operation, string File)[] changes =
        [
            (() => Service.deckload(8), SavePath), (() => Service.decksave(new(), 0), SavePath), (() => Service.homedecksave(new(), true), SavePath),
            (() => Service.subcardsave("1", []), SavePath), (() => Service.gacha("", false, "", 1), SavePath),
            (() => Service.battle("q1_1", 0, deck_num: 2), SavePath), (() => Service.updatenickname("凪"), SnapshotPath),
        ];
        // The operations are kept as functions, so each is created when its turn comes, after its
        // file was blocked. The file beside it is the one it has to write.
        foreach (var (operation, file) in changes)
        {
            Block(file);
            Ask(operation(), EndPoints.NotSaved);
            ExpectLog("could not be saved");
            // The reply must be the old one in full, so a failed change may not linger in memory
            // either.
            Assert.Equal(before, Ask(Service.deckload(0)).ToText());
        }
        Assert.Equal("灯守", ParamWatcher.player!.GetText("nickname"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("""{"edit_start":{"charas":[""")]
    [InlineData("{}")]
    [InlineData("AAAAAAAAAAAAAAAAAAAAAA==")]
    public void Damaged_files_give_way_to_the_last_good_ones(string damage)
    {
        // The backup is one write older than the file. After two names and two cards it therefore
        // holds the first of each, 凪 and a0, which is what the reply must show once both files are
        // damaged.
        foreach (string name in (string[])["凪", "澪"])
            Ask(Service.updatenickname(name));
        Give("ps_gen03", "a0");
        Give("ps_gen03", "a1");
        File.WriteAllText(SavePath, damage);
        File.WriteAllText(SnapshotPath, damage);
        var reply = Ask(Service.deckload(0));
        Assert.Equal(("凪", "a0"), (reply["player"]!.GetText("nickname"), reply["personas"]!.Items[^1].GetText("persona_id")));
        // The state that was rescued must also lie on the disk again, not just in the reply.
        Assert.Equal(reply["personas"]!.ToText(), Owned["personas"]!.ToText());
        Assert.Equal([damage, damage], [File.ReadAllText(SavePath + ".bad"), File.ReadAllText(SnapshotPath + ".bad")]);
        ExpectDamage();
    }

    [Fact]
    public void Either_file_can_be_lost_with_its_backup()
    {
        AccountSnapshot.ChangePlayer(player => player["items"] = Json.Array());
        // Only the save goes. The emptied items come back from the snapshot, while the eight
        // characters are those of a new start.
        ParamWatcher.DeleteSaveData();
        var reply = Ask(Service.deckload(0));
        Assert.Equal((0, 8), (reply["player"]!["items"]!.Count, reply["charas"]!.Count));

        Give("ps_gen03", "a0");
        // Now the snapshot and its backup are both unreadable: the player's values start anew at
        // 999, and the card stays because it lies in the save.
        File.WriteAllText(SnapshotPath, "no cipher");
        File.WriteAllText(SnapshotPath + ".bak", "none either");
        reply = Ask(Service.deckload(0));
        Assert.Equal((999, "a0"), (reply["player"]!.GetLong("bp"), reply["personas"]!.Items[^1].GetText("persona_id")));
        ExpectDamage();
    }

    [Fact]
    public void No_hollow_save_is_made_from_a_damaged_program()
    {
        string cards = EndPoints.LoadLocalJson("api/init/init_personas.json").ToText();
        // The list of cards is cut off in the middle. Login still ends with status 0 but without a
        // player, saving is refused, and neither file may appear, since a save without cards would
        // outlive the repair.
        Ship("api/init/init_personas.json", "{\"personas\":[");
        Assert.False(Ask(Service.login_check(false)).Has("player"));
        Ask(Service.decksave(new(), 0), EndPoints.NotSaved);
        Assert.False(File.Exists(SavePath) || File.Exists(SnapshotPath));
        ExpectAll("install the game again");

        Ship("api/init/init_personas.json", cards);
        // A missing list of sub cards is tolerated, unlike the cards: the list is empty and the
        // log says so.
        Ship("api/init/init_subpersonas.json", null);
        Assert.Equal("[]", Ask(Service.deckload(0))["subpersonas"]!.ToText());
        ExpectLog("init_subpersonas.json cannot be read");
    }

    [Fact]
    public void The_save_command_keeps_a_picture_of_the_game_and_says_how_it_went()
    {
        // Fixes the zone nine hours east, in which save_date is expected below.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("east", TimeSpan.FromHours(9), null, null);
        Ask(Service.updatenickname("凪"));
        Assert.Equal("プレイヤーデータを保存しました。", Save());
        string saved = ParamWatcher.GetPlayerData()!;
        var snapshot = Json.Parse(saved)!;
        Assert.Equal(["login_check", "mainmenu", "persona_collection", "account_info", "edit_start", "chapter_select", "save_date"], snapshot.Keys);
        // Player, cards and friends may stand in edit_start alone; a second copy elsewhere could
        // contradict it.
        Assert.Equal(["edit_start"], snapshot.Keys.Where(key => snapshot[key]!.Keys.Intersect(["player", "personas", "friends"]).Any()));
        Assert.Equal(Owned["personas"]!.Items.DistinctBy(card => card.GetText("mst_persona_id")).Count(), snapshot["persona_collection"]!["collection"]!.Count);
        Assert.StartsWith("2026/04/01 09:00:", snapshot.GetText("save_date"));
        var detail = Ask(Service.playerdetail());
        Assert.Equal(("凪", 1), (detail["player"]!.GetText("nickname"), detail["login_check"]!.GetLong("total_login_count")));

        Block(SnapshotPath);
        Assert.Equal("プレイヤーデータを保存できませんでした。", Save());
        ExpectLog("could not be saved");
        // The failed command must leave the previous snapshot readable and unchanged.
        Assert.Equal(saved, ParamWatcher.GetPlayerData());

        // Runs the command with its window and returns the message shown. The wait after closing
        // lets the window go before the next call looks for one.
        string Save()
        {
            Service.StartTask(Service.player_data_save(true));
            Player.StepUntil(MsgDlg.IsOpening, 2, "the window that tells");
            Player.Wait(1);
            string message = SceneObject.Find("Message")!.Get<Label>()!.Text;
            MsgDlg.Close();
            Player.Wait(1);
            return message;
        }
    }

    /// <summary>Makes the next write of these files fail: with a full disk where the system has one to offer.</summary>
    static void Block(params string[] paths)
    {
        // Writing to /dev/full fails for lack of space; elsewhere a directory occupies the name of
        // the staged file. CreateSymbolicLink throws if the name is taken, so a file can be
        // blocked again only after the earlier link has gone.
        foreach (string path in paths)
            if (OperatingSystem.IsLinux())
                File.CreateSymbolicLink(path + ".new", "/dev/full");
            else
                Directory.CreateDirectory(path + ".new");
    }

    void ExpectDamage()
    {
        ExpectLog("is damaged");
        ExpectAll(".data");
    }

    void ExpectAll(string part)
    {
        // Asks for at least one such line and then takes up the rest. The loop ends because
        // ExpectLog removes the line it finds from Complaints.
        do
            ExpectLog(part);
        while (Complaints.Any(line => line.Contains(part)));
    }
}
