using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace GlassTide;

/// <summary>
/// The cipher of saved accounts: AES-256 under a key made from the program's code and the device's model. It keeps curious hands off
/// the file, not attackers: whoever has the program has the key.
/// </summary>
public static class Encryption
{
    const int Rounds = 1000, KeyBits = 256, BlockBits = 128;

    static string PASS = "";

    // Making the key is slow on purpose, and a save should not be.
    static (string Password, string Salt, byte[] Key, byte[] IV) last = ("", "", [], []);

    /// <summary>Makes the password; nothing can be read or written before.</summary>
    public static void Init() =>
        PASS = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(NetworkConfig.AppCode + Device.Model)));

    public static void GenerateKeyFromPassword(int keySize, out byte[] key, int blockSize, out byte[] iv)
    {
        byte[] made = Rfc2898DeriveBytes.Pbkdf2(
            PASS, Encoding.UTF8.GetBytes(NetworkConfig.SaveSalt), Rounds, HashAlgorithmName.SHA1, (keySize + blockSize) / 8);
        key = made[..(keySize / 8)];
        iv = made[(keySize / 8)..];
    }

    public static byte[] EncryptStringToByte(string sourceString) => Encrypt(Encoding.UTF8.GetBytes(sourceString));

    public static string EncryptString(string sourceString) => Convert.ToBase64String(EncryptStringToByte(sourceString));

    public static string DecryptStringFromByte(byte[] strBytes)
    {
        using var aes = Cipher(out byte[] iv);
        return Encoding.UTF8.GetString(aes.DecryptCbc(strBytes, iv));
    }

    /// <summary>What was not encrypted with this key is an error.</summary>
    public static string DecryptString(string sourceString) => DecryptStringFromByte(Convert.FromBase64String(sourceString));

    /// <summary><see cref="EncryptString"/> from UTF-8 to UTF-8, for what is too long to be turned into a string and back.</summary>
    internal static byte[] EncryptToBase64(byte[] text)
    {
        byte[] secret = Encrypt(text), base64 = new byte[Base64.GetMaxEncodedToUtf8Length(secret.Length)];
        Base64.EncodeToUtf8(secret, base64, out _, out _);
        return base64;
    }

    static byte[] Encrypt(byte[] text)
    {
        using var aes = Cipher(out byte[] iv);
        return aes.EncryptCbc(text, iv);
    }

    static Aes Cipher(out byte[] iv)
    {
        if (last.Key.Length == 0 || (last.Password, last.Salt) != (PASS, NetworkConfig.SaveSalt))
        {
            GenerateKeyFromPassword(KeyBits, out last.Key, BlockBits, out last.IV);
            last.Password = PASS;
            last.Salt = NetworkConfig.SaveSalt;
        }
        var aes = Aes.Create();
        aes.Key = last.Key;
        iv = last.IV;
        return aes;
    }
}
