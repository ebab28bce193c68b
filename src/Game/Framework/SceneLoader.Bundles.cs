using System.Collections;

namespace GlassTide;

// Bundles, and single assets out of them. A load leaves what it found in the fields that all topics share.
public partial class SceneLoader
{
    /// <summary>Opens it; whoever asked closes it.</summary>
    public IEnumerator LoadAssetBundle(string assetBundleName, bool cachingOnly)
    {
        m_loadedAssetBundle = null;
        var opened = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(assetBundleName)));
        yield return opened;
        m_loadedAssetBundle = opened.Result;
    }

    /// <summary>One asset of a bundle; without a name its main one.</summary>
    public IEnumerator LoadAsset<T>(string assetBundleName, string assetName) where T : class
    {
        yield return LoadAssetBundle(assetBundleName, false);
        m_loadedAsset = m_loadedAssetBundle is { } bundle ? bundle.Get<T>(assetName.Length > 0 ? assetName : bundle.MainName) : null;
        m_loadedAssetBundle?.Close();
        m_loadedAssetBundle = null;
    }

    /// <summary>The desktop's shaders are part of the program: there is nothing to load.</summary>
    public IEnumerator LoadShader(string assetBundleName)
    {
        yield break;
    }
}
