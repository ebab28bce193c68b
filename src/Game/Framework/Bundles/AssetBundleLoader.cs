using System.Collections;

namespace GlassTide;

/// <summary>
/// Takes one asset out of a bundle anywhere, for tools: by its full address, without the index, and trying only once.
/// <see cref="Obj"/> is empty when that failed.
/// </summary>
public class AssetBundleLoader
{
    public object? Obj { get; protected set; }

    /// <summary>A coroutine. Without a name it takes the main asset.</summary>
    public virtual IEnumerator LoadBundle<T>(string url, uint version, string? assetName) where T : class
    {
        Obj = null;
        var opening = new AssetBundleSceneLoader();
        yield return opening.LoadBundle(url, version);
        if (opening.assetBundle is not { } bundle)
            yield break;
        var loading = bundle.Load<T>(string.IsNullOrEmpty(assetName) ? bundle.MainName : assetName);
        yield return loading;
        bundle.Close();
        Obj = loading.Result;
    }
}

/// <summary>The same for assets with a name; without one it does nothing and keeps what it had.</summary>
public class AssetBundleLoaderPro : AssetBundleLoader
{
    public override IEnumerator LoadBundle<T>(string url, uint version, string? assetName)
    {
        if (!string.IsNullOrEmpty(assetName))
            yield return base.LoadBundle<T>(url, version, assetName);
    }
}

/// <summary>Opens a bundle anywhere, to load a scene out of it; whoever asked closes it.</summary>
public class AssetBundleSceneLoader
{
    public Bundle? assetBundle { get; private set; }

    public IEnumerator LoadBundle(string url, uint version)
    {
        assetBundle = null;
        // A file of this machine is read where it lies: a copy would hide the next attempt of whoever works on it.
        bool isLocal = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.IsFile;
        string file = isLocal ? address!.LocalPath : BundleCache.PathOf(url, version);
        if (!isLocal && !File.Exists(file))
        {
            var fetch = new HttpCall(url).Send();
            yield return fetch;
            if (fetch.Code != 200)
            {
                Log.Warn($"{url} cannot be loaded: {fetch.State}, code {fetch.Code}");
                yield break;
            }
            yield return Background.Run(file, () => SafeFile.Write(file, fetch.Bytes) ? file : null);
        }
        var opening = Bundle.Open(file);
        yield return opening;
        assetBundle = opening.Result;
    }
}
