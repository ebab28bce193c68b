using System.Security.Cryptography;
using System.Text;

namespace GlassTide;

/// <summary>Bundles that came from the asset server, by address and version, so that each comes once.</summary>
public static class BundleCache
{
    const long MostBytes = 1L << 30;

    static readonly TimeSpan Expiry = TimeSpan.FromDays(30);

    static string Folder => Path.Combine(NetworkConfig.TemporaryPath, "bundles");

    public static bool IsVersionCached(string address, uint version) => File.Exists(PathOf(address, version));

    /// <summary>Where it lies or is to lie.</summary>
    public static string PathOf(string address, uint version) =>
        Path.Combine(Folder, $"{Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(address)))}.{version}");

    /// <summary>Removes what came long ago, and the oldest of what is more than the cache may hold.</summary>
    public static void Trim()
    {
        if (!Directory.Exists(Folder))
            return;
        long bytes = 0;
        foreach (var file in new DirectoryInfo(Folder).EnumerateFiles().OrderByDescending(file => file.LastWriteTimeUtc).ToList())
            if ((bytes += file.Length) > MostBytes || file.LastWriteTimeUtc < Clock.UtcNow - Expiry)
                SafeFile.Delete(file.FullName);
    }

    public static void Clear()
    {
        if (Directory.Exists(Folder))
            foreach (string file in Directory.GetFiles(Folder))
                SafeFile.Delete(file);
    }
}
