using System.Security.Cryptography;
using System.Text;

namespace GlassTide;

/// <summary>
/// Settings that the player should neither read nor change. The writer keeps the digest elsewhere and so knows his own text again.
/// There are two patterns, 0 and 1, each with a key of its own.
/// </summary>
public static class PlayerPrefsEnc
{
    /// <summary>Used unless the settings PREFSKEY0, PREFSIV0, PREFSKEY1 and PREFSIV1 name others.</summary>
    static readonly (string Key, string IV)[] Patterns =
    [
        ("c2f90a6e3d18b57f04e9a2c6d3b18e57f29a0c4e61d5c93f07ae9c24d6b1f05e", "b8c15e2f07a94d63e1f0a82c5d96b37e"),
        ("41f8c26e0b97d35a1c4e8f0a62d7b39e05c18a4f7e2b96d30f5a1c8e49b27d60", "3a7f0c91e52bd84c6f19a07e3d52c8b1"),
    ];

    public static void SetString(string key, string value, out string hash, int pat = 0)
    {
        hash = Hash(value);
        Settings.SetString(key, Encode(value, pat));
    }

    /// <summary>The default for a text that is absent or not the one that was written; null for one that cannot be deciphered.</summary>
    /// <param name="hash">Null takes any text.</param>
    public static string? GetString(string key, string? hash, int pat = 0, string defaultvalue = "")
    {
        if (!Settings.Has(key))
            return defaultvalue;
        string? text = Decode(Settings.GetString(key), pat);
        return hash == null || text == null || Hash(text) == hash ? text : defaultvalue;
    }

    public static string Encode(string value, int pat)
    {
        using var aes = Cipher(pat);
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(value), aes.IV));
    }

    public static string? Decode(string value, int pat)
    {
        using var aes = Cipher(pat);
        try
        {
            return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(value), aes.IV));
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return null;
        }
    }

    public static string Hash(string value) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(value)));

    static Aes Cipher(int pat)
    {
        var aes = Aes.Create();
        aes.Key = Convert.FromHexString(Settings.GetString($"PREFSKEY{pat}", Patterns[pat].Key));
        aes.IV = Convert.FromHexString(Settings.GetString($"PREFSIV{pat}", Patterns[pat].IV));
        return aes;
    }
}
