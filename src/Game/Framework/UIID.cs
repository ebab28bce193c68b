using System.Security.Cryptography;
using System.Text;

namespace GlassTide;

/// <summary>The random name by which game servers know this installation, kept encrypted in the settings.</summary>
public static class UIID
{
    const string Entry = "GUID";

    // One for all installations: whoever copies his settings to another machine stays the same player.
    static readonly byte[] Key = "glass tide: an installation's id"u8.ToArray(), Vector = "sixteen of water"u8.ToArray();

    /// <summary>Null if there is none yet.</summary>
    public static string? get() => Settings.GetString(Entry) is { Length: > 0 } kept ? decode(kept) : null;

    /// <summary>Makes one if there is none. Null after a damaged one, which is thereby forgotten: the next call makes a new one.</summary>
    public static string? create()
    {
        if (Settings.GetString(Entry).Length > 0)
            return get();
        string made = Guid.NewGuid().ToString();
        Settings.SetString(Entry, encode(made));
        return made;
    }

    public static void reset() => Settings.Remove(Entry);

    public static string encode(string instr)
    {
        using var aes = Aes.Create();
        aes.Key = Key;
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(instr), Vector));
    }

    public static string? decode(string instr)
    {
        try
        {
            using var aes = Aes.Create();
            aes.Key = Key;
            return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(instr), Vector));
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            Log.Warn($"The installation's id is damaged and forgotten: {e.Message}");
            reset();
            return null;
        }
    }
}
