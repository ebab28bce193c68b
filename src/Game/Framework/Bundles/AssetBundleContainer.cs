using System.Collections;

namespace GlassTide;

/// <summary>One open bundle of <see cref="AssetBundleMan"/>, shared by all who asked for it.</summary>
public class AssetBundleContainer : Component
{
    [NotAuthored] public string m_name = "";

    /// <summary>Null before it is open, and for good if there is no such bundle.</summary>
    [NotAuthored] public Bundle? m_data;

    /// <summary>How many requests hold it.</summary>
    [NotAuthored] public int m_sema;

    /// <summary>What the last <see cref="LoadAsset"/> found.</summary>
    [NotAuthored] public object? AssetObj;

    /// <summary>A coroutine that finds an asset of that type, or else the bundle's main asset, whatever it is.</summary>
    public IEnumerator LoadAsset<T>(string? assetName) where T : class
    {
        if (m_data is not { } bundle)
            yield break;
        AssetObj = null;
        if (!string.IsNullOrEmpty(assetName) && bundle.Has<T>(assetName))
        {
            var named = bundle.Load<T>(assetName);
            yield return named;
            AssetObj = named.Result;
        }
        else
        {
            var main = bundle.Load<object>(bundle.MainName);
            yield return main;
            AssetObj = main.Result;
        }
    }

    /// <summary>Closes the bundle; what was loaded from it stays.</summary>
    public void UnloadAsset()
    {
        m_data?.Close();
        m_data = null;
    }

    protected override void OnDestroyed() => UnloadAsset();
}
