using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace GlassTide;

// Which version of each bundle and file is current.
public partial class SceneLoader
{
    /// <summary>Seconds for which the index counts as fresh, whatever the last reading brought.</summary>
    const int m_AssetCacheTime = 3600;

    DateTime m_AssetTime;

    /// <summary>Where the asset server keeps its bundles.</summary>
    public static string DownloadURL => NetworkConfig.SAURL;

    /// <summary>
    /// The name of a bundle on a server that has it for phones. It changes with the bundle's content, so that no cache on the way
    /// answers with an old one.
    /// </summary>
    public static string createrealname(string orgname, uint crc)
    {
        string hash = Convert.ToHexStringLower(MD5.HashData(Encoding.Unicode.GetBytes(orgname + crc.ToString(CultureInfo.InvariantCulture))));
        return $"{hash[..2]}/{hash}";
    }

    /// <summary>A coroutine that reads the index anew if it is stale.</summary>
    public IEnumerator SetAssetVersions()
    {
        var service = EndPoints.s_inst;
        if (m_AssetTime > Clock.LocalNow || !service)
            yield break;
        yield return service.ExCall(service.assetversions2(), AssetFiles.updateIndex, false);
        UpdateProgressPlus(1);
        m_AssetTime = Clock.LocalNow.AddSeconds(m_AssetCacheTime);
    }
}
