/*
 * Checks that the save data and the player snapshot survive writing, reading and deleting, and
 * that an unreadable snapshot is moved out of the way. Encryption.Init runs first in each test,
 * before any file is read or written.
 */
namespace GlassTide.Tests;

public class SaveTests : HeadlessTest
{
    [Fact]
    public void Both_files_are_read_back_and_deleted()
    {
        Encryption.Init();
        // Missing files are told differently: empty text for the save data, null for the snapshot.
        // The last assertion expects the same after deletion.
        Assert.Equal(("", null), (ParamWatcher.GetSaveData(), ParamWatcher.GetPlayerData()));
        var save = Json.Parse("""{"edit_start":{"player":{"nickname":"澪"},"charas":[{}]}}""")!;
        ParamWatcher.UpdateSaveData(save);
        ParamWatcher.UpdatePlayerData(save);
        Assert.Equal((save.ToText(), save.ToText()), (ParamWatcher.GetSaveData(), ParamWatcher.GetPlayerData()));
        // A readable key in the file would mean that the snapshot was written as plain text.
        Assert.DoesNotContain("nickname", File.ReadAllText(Path.Combine(Folders.Player, "playerdata.data")));
        ParamWatcher.DeleteSaveData();
        ParamWatcher.DeletePlayerData();
        Assert.Equal(("", null), (ParamWatcher.GetSaveData(), ParamWatcher.GetPlayerData()));
    }

    [Fact]
    public void A_snapshot_that_cannot_be_deciphered_is_set_aside()
    {
        Encryption.Init();
        LocalSaveManager.writeText(Path.Combine(Folders.Player, "playerdata.data"), "no cipher");
        // Reading gives null as if there were no snapshot, and it also renames the file, so the
        // damaged content is kept under the .bad name.
        Assert.Null(ParamWatcher.GetPlayerData());
        Assert.True(File.Exists(Path.Combine(Folders.Player, "playerdata.data.bad")));
        ExpectLog("cannot be understood");
        ExpectLog("is damaged");
    }
}
