/*
 * Spoils, locks or blocks files in the player's folder between two starts and checks what the next
 * start does about it. Most tests go the same way: InstallToHome plays a first start and quits,
 * the test does its damage, StartAgain launches and touches the title, and CloseNotice or
 * ReachHome shows the outcome. Log lines that the damage causes have to be accepted through
 * ExpectLog or ExpectComplaints.
 */
namespace GlassTide.Tests;

/// <summary>Damaged files are replaced where an original exists; otherwise the player is told, once, and gets home.</summary>
public class DamageTests : BootTest
{
    /// <summary>
    /// Empty while no error window is open, so CloseNotice can ask for it in every step without
    /// looking for a window that does not exist.
    /// </summary>
    static string Title => ErrDlg.IsOpening() ? string.Concat(SceneObject.Find("Errors")!.GetAllBelow<Label>().Select(label => label.Text)) : "";

    [Fact]
    public void Zeroed_copies_of_a_script_and_a_bundle_are_made_again()
    {
        InstallToHome();
        Zero("scripts/lib/bridge.js");
        Zero("ch_nagi01.bundle");
        StartAgain();
        ReachHome();
    }

    [Theory]
    [InlineData("savedata.data", "記録を読めません")]
    [InlineData("playerdata.data", "記録の一部を読めません")]
    public void A_file_that_is_lost_with_its_backup_is_kept_and_reported_once(string file, string says)
    {
        InstallToHome();
        File.WriteAllText(Path.Combine(Home, file), "damaged");
        File.WriteAllText(Path.Combine(Home, file + ".bak"), "damaged too");
        // Both files are beyond use, so the start has to set them aside under ".bad" names, where
        // their contents can still be compared below.
        StartAgain();
        CloseNotice(says);
        ReachHome();
        Assert.Equal("damaged", File.ReadAllText(Path.Combine(Home, file + ".bad")));
        Assert.Equal("damaged too", File.ReadAllText(Path.Combine(Home, file + ".bak.bad")));
        ExpectComplaints(file);

        // No notice is closed in this second start: a repeated one would be left standing in the
        // way home.
        World.Quit();
        StartAgain();
        ReachHome();
    }

    [Fact]
    public void A_hollow_save_gives_way_to_its_backup()
    {
        InstallToHome();
        string save = Path.Combine(Home, "savedata.data");
        File.Copy(save, save + ".bak", overwrite: true);
        // This is valid JSON, but without "charas". The backup has to win because of what is
        // missing, not because of a parse error.
        File.WriteAllText(save, """{"edit_start":{}}""");
        StartAgain();
        ReachHome();
        Assert.NotEmpty(LocalSave.Read()["edit_start"]!["charas"]!.Items);
        ExpectComplaints("savedata.data");
    }

    [Theory]
    [InlineData("savedata.data")]
    [InlineData("playerdata.data")]
    [InlineData("settings.json")]
    public void A_file_that_another_program_holds_ends_the_game_and_keeps_all_progress(string file)
    {
        InstallToHome();
        byte[] before = File.ReadAllBytes(Path.Combine(Home, file));
        // FileShare.None makes other attempts to open the file fail until the block ends. The
        // comparison of its bytes therefore comes after the block.
        using (new FileStream(Path.Combine(Home, file), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Launch(withRealHub: true);
            // Touches once per second of play until the refusal appears, since the files are not
            // all read at the same point of the start. Real time limits the loop to 60 seconds.
            for (double end = Clock.RealNow + 60; !SceneObject.All<StartRefusal>().Any() && Clock.RealNow < end; Player.Wait(1))
                Touch();
            Assert.Contains(file, SceneObject.Find("Message")!.Get<Label>()!.Text);
            Touch();
            Assert.Equal((true, 1), (World.HasQuit, World.ExitCode));
        }
        ExpectComplaints(file);
        Assert.Equal(before, File.ReadAllBytes(Path.Combine(Home, file)));
        // A file that is held is not a damaged one, so nothing may have been set aside.
        Assert.Empty(Directory.GetFiles(Home, "*.bad"));
        StartAgain();
        ReachHome();
    }

    [Fact]
    public void A_file_of_another_user_is_not_said_to_be_in_use()
    {
        LaunchToTitle();
        // The inner exception decides the wording: UnauthorizedAccessException has to lead to the
        // text about permission. The error is only logged here, and the step after it brings up
        // the message.
        Log.Error("a read", new FileHeldException(Path.Combine(Home, "savedata.data"), new UnauthorizedAccessException("denied")));
        Step();
        Assert.Contains("許可がないため、「savedata.data」を読めません", SceneObject.Find("Message")!.Get<Label>()!.Text);
        ExpectComplaints("savedata.data");
    }

    [Fact]
    public void A_folder_in_which_nothing_can_be_saved_is_reported_before_home()
    {
        InstallToHome();
        // A directory under the name of the probe's temporary file makes the trial save fail,
        // while the rest of the folder stays writable.
        Directory.CreateDirectory(Path.Combine(Home, "savedata.probe.new"));
        StartAgain();
        CloseNotice("書きこめないため");
        ReachHome();
        ExpectComplaints("could not be saved");
    }

    [Fact]
    public void A_crash_leaves_a_report_and_an_exit_code_and_the_next_start_points_to_the_report()
    {
        Install();
        LaunchToTitle();
        Log.Info("what happened before");
        Log.Error("a coroutine", new InvalidOperationException("broken"));
        Step();
        Assert.Equal((true, AppController.CrashExitCode), (World.HasQuit, World.ExitCode));
        string report = File.ReadAllText(Path.Combine(Home, "crash.txt"));
        // The report has to hold the log line written before the error as well, not just the
        // error.
        Assert.All([Device.Version, "2026-04-01", "broken", "what happened before"], part => Assert.Contains(part, report));
        ExpectLog("broken");

        StartAgain();
        CloseNotice(Home);
        ReachHome();
    }

    [Fact]
    public void An_error_that_no_frame_outlives_is_reported_unless_it_follows_from_another()
    {
        AppController.ReportUnhandled(new InvalidOperationException("the first"));
        // The exit code already tells of a crash, so the second error counts as a consequence and
        // must not replace the report on the first.
        World.ExitCode = AppController.CrashExitCode;
        AppController.ReportUnhandled(new InvalidOperationException("the second"));
        Assert.Contains("the first", File.ReadAllText(Path.Combine(Home, "crash.txt")));
    }

    [Fact]
    public void Shipped_files_that_are_damaged_or_missing_are_found_and_named()
    {
        Assert.Empty(ShippedFiles.Damaged(Folders.Program));
        // Without the list nothing can be compared, so the list itself is the one name returned.
        Assert.Equal([ShippedFiles.ListFile], ShippedFiles.Damaged(Path.Combine(Home, "nothing")));
        // The list does not name itself, so it is added to make the copy complete. Any damage
        // found later is then the damage done here.
        string[] names = [.. Json.Parse(File.ReadAllText(Path.Combine(Folders.Program, ShippedFiles.ListFile)))!.Keys, ShippedFiles.ListFile];
        foreach (string name in names)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(Home, name))!);
            File.Copy(Path.Combine(Folders.Program, name), Path.Combine(Home, name));
        }
        Zero("parameter/mst_chara_array.json");
        File.Delete(Path.Combine(Home, "scenes/MyPageV2.xml"));
        Zero("scripts/modes/home.js");
        var damaged = ShippedFiles.Damaged(Home);
        // Zero keeps size and time, so the two zeroed files can only be found by their contents.
        Assert.Equal(["parameter/mst_chara_array.json", "scenes/MyPageV2.xml", "scripts/modes/home.js"], damaged);

        StartRefusal.ShowDamage(damaged);
        ExpectLog("install it again");
        Assert.Contains("scenes/MyPageV2.xml", SceneObject.Find("Message")!.Get<Label>()!.Text);
        Touch();
        Assert.Equal((true, 1), (World.HasQuit, World.ExitCode));
    }

    [Fact]
    public void Only_one_process_at_a_time_holds_the_folder()
    {
        using (var first = new FolderLock(Home))
        {
            using var second = new FolderLock(Home);
            // Both locks live in one process, so the lock has to keep out a second holder there
            // too.
            Assert.Equal((false, true), (first.IsHeldByAnother, second.IsHeldByAnother));
        }
        var closing = new FolderLock(Home);
        // The hook releases the old lock at the moment the new one pauses, so the new one must try
        // again after a pause instead of giving up at once.
        SafeFile.Pause = _ => closing.Dispose();
        using var next = new FolderLock(Home);
        Assert.False(next.IsHeldByAnother);
    }

    void InstallToHome()
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        ReachHome();
        World.Quit();
    }

    void StartAgain()
    {
        LaunchToTitle(withRealHub: true);
        Touch();
    }

    void CloseNotice(string says)
    {
        Player.StepUntil(() => Title.Contains(says), 20, $"a notice with \"{says}\"");
        Player.TapWhenReady("Errors/Button1");
    }

    /// <summary>Fills a file with zeros and keeps its size and time, as a power cut does.</summary>
    void Zero(string name)
    {
        // Size and time are taken before the write, because the write changes the time that has to
        // be put back.
        var file = new FileInfo(Path.Combine(Home, name));
        var written = file.LastWriteTimeUtc;
        File.WriteAllBytes(file.FullName, new byte[file.Length]);
        file.LastWriteTimeUtc = written;
    }

    void ExpectComplaints(string part)
    {
        Assert.NotEmpty(Complaints);
        // ToList takes a copy, so ExpectLog may change Complaints during the loop. Lines without
        // the part stay unaccepted.
        foreach (string line in Complaints.Where(line => line.Contains(part)).ToList())
            ExpectLog(line);
    }
}
