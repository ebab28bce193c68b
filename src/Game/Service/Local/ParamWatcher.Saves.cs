namespace GlassTide;

// The texts of two files of the game server inside the program: its save, and the encrypted account snapshot.
public partial class ParamWatcher
{
    /// <summary>False if it could not be written; the old file is then untouched.</summary>
    public static bool UpdateSaveData(Json d) => SaveFile.Save.Write(d);

    /// <summary>Empty before the first save.</summary>
    public static string GetSaveData() => SaveFile.Save.Peek()?.ToText() ?? "";

    /// <summary>The embedded server's state goes with it: its depot, presents and records belong to that save.</summary>
    public static void DeleteSaveData()
    {
        SaveCommit.Finish();
        LocalSaveManager.delete(SaveFile.Save.Path);
        LocalSaveManager.delete(SaveFile.Server.Path);
    }

    /// <summary>False if it could not be written; the old file is then untouched.</summary>
    public static bool UpdatePlayerData(Json d) => SaveFile.Snapshot.Write(d);

    /// <summary>Null if there is none, or none that this program can decipher.</summary>
    public static string? GetPlayerData() => SaveFile.Snapshot.Peek()?.ToText();

    public static void DeletePlayerData() => LocalSaveManager.delete(SaveFile.Snapshot.Path);
}
