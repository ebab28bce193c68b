using System.Collections;

namespace GlassTide;

/// <summary>A game server's answer to the question which tables it has.</summary>
public class ApiCheckUpdate
{
    public int status_code;

    /// <summary>Table name to the digest of its text.</summary>
    public Dictionary<string, string> digests = [];

    public static ApiCheckUpdate Read(string text)
    {
        var reply = Json.Parse(text);
        var digests = reply?.GetObject("digests") ?? new();
        return new() { status_code = JsonUtil.GetInt(reply, "status_code"), digests = digests.Keys.ToDictionary(table => table, digests.GetText) };
    }
}

// Tables that come from a game server: which of them have changed, and the encrypted file that keeps them between two starts.
public partial class EndPoints
{
    const string CacheEnding = ".byte";

    /// <summary>Without the ending that the file has on the disk.</summary>
    public static string get_master_cache_filename() => NetworkConfig.TemporaryPath + "/get_master.json";

    /// <summary>Forgets the tables' texts, too: <see cref="masterdata2"/> has to run again.</summary>
    public static void delete_master_cache()
    {
        SafeFile.Delete(get_master_cache_filename() + CacheEnding);
        api_get_master = new();
    }

    public static void save_master_cache(string filename, string str) => SafeFile.Write(filename + CacheEnding, Encryption.EncryptStringToByte(str));

    /// <summary>Empty if there is no cache. One that cannot be read is deleted.</summary>
    public static string load_master_cache(string filename)
    {
        string path = filename + CacheEnding;
        try
        {
            return File.Exists(path) ? Encryption.DecryptStringFromByte(File.ReadAllBytes(path)) : "";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or System.Security.Cryptography.CryptographicException)
        {
            Log.Warn($"{path} cannot be read and is thrown away: {e.Message}");
            delete_master_cache();
            return "";
        }
    }

    /// <summary>For a look at a table's text.</summary>
    public static void DebugFileWrite(string filename, string data) => SafeFile.Write(filename, data);

    /// <summary>Asks quietly first, and with the usual error windows if the server refuses.</summary>
    public IEnumerator masterversions2(Action<ApiCheckUpdate> take)
    {
        if (m_isUseLocalMst)
        {
            take(new());
            yield break;
        }
        m_RequestURL = Address("master/check_update");
        m_RequestArgs = null;
        yield return Request(isDirect: true);
        if (ApiCheckUpdate.Read(m_Text).status_code != 0)
            yield return Ask("master/check_update");
        take(ApiCheckUpdate.Read(m_Text));
    }

    /// <summary>The tables that the server has in another version; all, if nothing is known of one side.</summary>
    public static List<string> list_changed_master(ApiCheckUpdate? acu, ApiGetMaster? agm) =>
    [
        .. MasterList.Where(table =>
            acu == null || agm == null || acu.digests.GetValueOrDefault(table, "") != (agm.master.GetValueOrDefault(table)?.digest ?? "")),
    ];

    public static bool checkMasterDigest(ApiCheckUpdate? acu, ApiGetMaster? agm) => list_changed_master(acu, agm).Count == 0;
}
