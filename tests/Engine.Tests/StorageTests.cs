/*
 * Checks that saved data outlives damage, locks, a full disk and a killed process, and that names
 * from outside cannot lead out of their folder. The files lie in the test's Home folder; SafeFile
 * writes and reads them, keeping the previous content as a backup beside the current one.
 * SafeFile.Pause, called between attempts, is replaced by the tests: it counts the waiting instead
 * of sleeping, or clears the obstacle so that the next attempt succeeds. Settings and SafePath are
 * tested on their own at the end.
 */
namespace GlassTide.Tests;

public sealed class StorageTests : EngineTest
{
    string Save => Path.Combine(Home, "save.json");

    /// <summary>
    /// The parser decides what is damaged: text that it cannot read sends SafeFile to the backup.
    /// </summary>
    Json? Read() => SafeFile.Read(Save, text => Json.Parse(text));

    [Fact]
    public void A_damaged_file_is_set_aside_and_the_backup_is_read()
    {
        Assert.Null(Read());
        Assert.True(SafeFile.Write(Save, """{"day":1}"""));
        Assert.True(SafeFile.Write(Save, """{"day":2}"""));
        // Two rounds show that reading from the backup does not use it up, and that a second
        // damaged file gets a name of its own instead of replacing the first.
        for (int i = 0; i < 2; i++)
        {
            File.WriteAllText(Save, """{"day":""");
            Assert.Equal("""{"day":1}""", Read()!.ToText());
            ExpectLog("is damaged");
            ExpectLog("backup");
        }
        Assert.True(SafeFile.Write(Save, """{"day":3}"""));
        Assert.Equal("""{"day":3}""", Read()!.ToText());
        Assert.Equal(["save.json", "save.json.bad", "save.json.bad2", "save.json.bak"], Directory.EnumerateFiles(Home).Select(Path.GetFileName).Order());
        SafeFile.Delete(Save);
        // The backup has to go too, or the deleted content would come back from it.
        Assert.Null(Read());
    }

    [Fact]
    public void A_file_that_another_program_holds_is_not_damaged()
    {
        Assert.True(SafeFile.Write(Save, "[1]"));
        Assert.True(SafeFile.Write(Save, "[2]"));
        // FileShare.None keeps others from opening the file for as long as the holder lives.
        var holder = new FileStream(Save, FileMode.Open, FileAccess.Read, FileShare.None);
        double waited = 0;
        SafeFile.Pause = time => waited += time.TotalSeconds;
        Assert.Equal(Save, Assert.Throws<FileHeldException>(Read).File);
        // The attempts give up after one second of waiting in all; here that is only added up.
        Assert.Equal(1, waited, .001);

        // The holder lets go during the first wait. Reading [2] and not the backup's [1], with no
        // .bad file left behind, shows that the file was not taken for damaged.
        SafeFile.Pause = _ => holder.Dispose();
        Assert.Equal("[2]", Read()!.ToText());
        Assert.Equal(["save.json", "save.json.bak"], Directory.EnumerateFiles(Home).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void A_file_that_may_not_be_replaced_for_a_moment_is_saved_all_the_same()
    {
        Assert.True(SafeFile.Write(Save, "[1]"));
        // A folder in the place of the new content: replacing the file with it is denied, as for one that is held.
        string staged = SafeFile.StagedPath(Save);
        Directory.CreateDirectory(staged);
        // Makes sure that the obstacle really raises the error which MoveIn has to live through.
        Assert.Throws<UnauthorizedAccessException>(() => File.Replace(staged, Save, null));
        SafeFile.Pause = _ =>
        {
            Directory.Delete(staged);
            File.WriteAllText(staged, "[2]");
        };
        Assert.True(SafeFile.MoveIn(Save));
        Assert.Equal("[2]", Read()!.ToText());
    }

    [Fact]
    public void A_full_disk_loses_nothing_and_says_so()
    {
        if (!OperatingSystem.IsLinux())
            return; // only there a file can lie on a disk that is always full
        Assert.True(SafeFile.Write(Save, "[1]"));
        // New content is first written beside the file under this name. The link leads it to a
        // device on which each write fails for want of space.
        File.CreateSymbolicLink(Save + ".new", "/dev/full");
        Assert.False(SafeFile.Write(Save, "[2]"));
        ExpectLog("The disk is full");
        Assert.Equal("[1]", Read()!.ToText());
        // This can only succeed if the link no longer catches the new content.
        Assert.True(SafeFile.Write(Save, "[3]"));
    }

    [Fact]
    public void A_killed_writer_leaves_a_whole_file()
    {
        for (int round = 0; round < 3; round++)
        {
            // Numbers run on from round to round, 0 to 5, then 6 to 11, then 12 to 17, so no
            // writer meets a file of an earlier one.
            var writers = Enumerable.Range(round * 6, 6).ToDictionary(i => Path.Combine(Home, $"hard{i}"), i => HardWriter.Start(Home, $"hard{i}"));
            try
            {
                foreach (var (file, writer) in writers)
                {
                    // Before its first file is there, a killed writer would leave nothing to
                    // check.
                    RealTime.Until(() => File.Exists(file), $"that {file} is there");
                    writer.Kill();
                    // The file is read only once the process has ended and can no longer change
                    // it.
                    writer.WaitForExit();
                    Assert.True(HardWriter.IsWhole(File.ReadAllText(file)));
                }
            }
            finally
            {
                // When an assertion fails, writers not yet reached are still running and would go
                // on writing into Home.
                foreach (var writer in writers.Values)
                {
                    writer.Kill();
                    writer.WaitForExit();
                }
            }
        }
    }

    [Fact]
    public void Settings_survive_the_program_and_a_damaged_file()
    {
        Settings.SetInt("volume", 3);
        Settings.SetFloat("speed", 0.1f);
        Settings.SetString("name", "凪\n");
        string file = Path.Combine(Home, "settings.json");
        // Setting a value only changes memory; the file comes with the next frame.
        Assert.False(File.Exists(file));
        Step();
        World.Reset();
        Assert.Equal((3, 0.1f, "凪\n"), (Settings.GetInt("volume"), Settings.GetFloat("speed"), Settings.GetString("name")));
        // A value of another type is treated like a missing one, and the given default comes back.
        Assert.Equal((7, "?"), (Settings.GetInt("name", 7), Settings.GetString("volume", "?")));
        // This makes a second stored state, so the first one, with volume 3, becomes the backup.
        // That is why 3 comes back below and not the default 9.
        Settings.Remove("volume");
        World.Quit();
        File.WriteAllText(file, "{ oops");
        World.Reset();
        Assert.Equal(3, Settings.GetInt("volume", 9)); // the one before the last
        ExpectLog("is damaged");
        ExpectLog("backup");
    }

    /// <summary>
    /// Both kinds of slash separate folders, and a good name need not exist yet. Refused are names
    /// that climb out, start at a root, carry a drive, scheme or stream, have an empty part or a
    /// null character, or name a Windows device, whatever system runs the test. Links count by
    /// where they lead.
    /// </summary>
    [Theory]
    [InlineData("save.json", true)]
    [InlineData("cards/ps_nagi.png", true)]
    [InlineData("cards\\ps_nagi.png", true)]
    [InlineData("イベント/灯 1.json", true)]
    [InlineData("inside/file", true)]
    [InlineData("", false)]
    [InlineData(".", false)]
    [InlineData("..", false)]
    [InlineData("cards/../../x", false)]
    [InlineData("cards\\..\\..\\x", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("//host/share", false)]
    [InlineData("C:\\x", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("https://example.org/x", false)]
    [InlineData("x.json:stream", false)]
    [InlineData("a//b", false)]
    [InlineData("a\0b", false)]
    [InlineData("cards/nul.txt", false)]
    [InlineData("cards/.. /x", false)]
    [InlineData("outside/x", false)]
    [InlineData("far", false)]
    [InlineData("circle/x", false)]
    public void Names_from_outside_stay_below_their_folder(string name, bool isGood)
    {
        string below = Directory.CreateDirectory(Path.Combine(Home, "below")).FullName;
        Directory.CreateDirectory(Path.Combine(below, "cards"));
        // Link targets are relative to the link: this one stays below the folder, the next one
        // leaves it, and circle leads to itself without end.
        Directory.CreateSymbolicLink(Path.Combine(below, "inside"), "cards");
        Directory.CreateSymbolicLink(Path.Combine(below, "outside"), "../elsewhere");
        File.CreateSymbolicLink(Path.Combine(below, "far"), "/etc/passwd");
        Directory.CreateSymbolicLink(Path.Combine(below, "circle"), "circle");
        string? path = SafePath.Below(below, name);
        Assert.Equal(isGood, path != null);
        // The separator at the end matters: without it a neighbour such as "below2" would pass as
        // well.
        if (isGood)
            Assert.StartsWith(below + Path.DirectorySeparatorChar, path);
        else
            ExpectLog("is refused");
    }
}
