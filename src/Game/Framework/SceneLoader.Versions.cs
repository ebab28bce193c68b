using System.Collections;

namespace GlassTide;

// Which version of each bundle and file is current.
public partial class SceneLoader
{
    /// <summary>Seconds for which the index counts as fresh, whatever the last reading brought.</summary>
    const int m_AssetCacheTime = 3600;

    DateTime m_AssetTime;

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
