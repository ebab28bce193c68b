namespace GlassTide;

// The two files of the game server inside the program: its save, and the enciphered account snapshot.
public partial class ParamWatcher
{
    static string SavePath => Path.Combine(Folders.Player, "savedata.data");
    static string SnapshotPath => Path.Combine(Folders.Player, "playerdata.data");

    public static void UpdateSaveData(Json d) => LocalSaveManager.writeText(SavePath, d.ToText());

    /// <summary>Empty before the first save.</summary>
    public static string GetSaveData() => LocalSaveManager.readText(SavePath);

    public static void DeleteSaveData() => LocalSaveManager.delete(SavePath);

    public static void UpdatePlayerData(Json d) => LocalSaveManager.writeText(SnapshotPath, Encryption.EncryptString(d.ToText()));

    /// <summary>Null if there is none, or none that this program can decipher.</summary>
    public static string? GetPlayerData() => SafeFile.Read(SnapshotPath, text => text == "" ? null : Encryption.DecryptString(text));

    public static void DeletePlayerData() => LocalSaveManager.delete(SnapshotPath);
}
