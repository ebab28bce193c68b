using System.Collections;

namespace GlassTide;

// Bundles, and single assets and scenes out of them. Results are left in fields in the very last step, where the waiting caller
// takes them at once: loads that run side by side do not mix them up.
public partial class SceneLoader
{
    /// <summary>What the last <see cref="LoadAssetBundle"/> opened: whoever asked for it closes it. Null for one that does not exist.</summary>
    public Bundle? loadedAssetBundle => m_loadedAssetBundle;

    /// <summary>What the last <see cref="LoadAsset"/> found; null for nothing.</summary>
    public object? loadedAsset => m_loadedAsset;

    /// <summary>
    /// A coroutine that opens a bundle: the player's copy, the program's own, or one from the asset server. With a server it goes on until
    /// the bundle is there.
    /// </summary>
    /// <param name="cachingOnly">Only fetches what would have to be fetched.</param>
    public IEnumerator LoadAssetBundle(string assetBundleName, bool cachingOnly)
    {
        // Who waits goes on even when a restart stops the load: not with what the last one has opened.
        m_loadedAssetBundle = null;
        yield return SetAssetVersions();
        Bundle? opened = null;
        yield return AndroidLoadAsset(assetBundleName, (_, bundle) => opened = bundle);
        if (opened == null && SafePath.Below(NetworkConfig.LocalSAPath, "AssetBundles/" + Bundle.FileName(assetBundleName)) is { } shipped
            && File.Exists(shipped))
        {
            var opening = Bundle.Open(shipped);
            yield return opening;
            opened = opening.Result;
        }
        if (opened == null && NetworkConfig.HasAssetServer)
            yield return FetchBundle(assetBundleName, cachingOnly, bundle => opened = bundle);
        else if (opened == null)
            Log.WarnOnce($"There is no bundle \"{assetBundleName}\": what it should show stays away");
        m_loadedAssetBundle = opened;
    }

    /// <summary>A coroutine that opens the copy in the player's folder, made or renewed from what the program brought along.</summary>
    internal static IEnumerator AndroidLoadAsset(string assetBundleName, Action<bool, Bundle?> act)
    {
        string file = Bundle.FileName(assetBundleName);
        var opening = Bundle.Open(file, () => ShippedData.Copy("AssetBundles/" + file, file));
        yield return opening;
        act(opening.Result != null, opening.Result);
    }

    /// <summary>A coroutine that loads a scene out of the bundle of the same name.</summary>
    public IEnumerator LoadAssetBundleScene(string? sceneName, bool additive)
    {
        if (string.IsNullOrEmpty(sceneName))
            yield break;
        yield return LoadAssetBundle(sceneName, false);
        var bundle = m_loadedAssetBundle;
        yield return additive ? Scenes.LoadAdditive(sceneName) : Scenes.Load(sceneName);
        yield return null;
        bundle?.Close();
        m_loadedAssetBundle = null;
    }

    /// <summary>A coroutine that takes one asset out of a bundle; without a name the main one.</summary>
    public IEnumerator LoadAsset<T>(string assetBundleName, string? assetName) where T : class
    {
        yield return SetAssetVersions();
        bool isConnecting = true;
        StartTask(ConnectingIconDispCor(() => isConnecting = false));
        using var dimmer = new Dimmer();
        T? found;
        while (true)
        {
            m_ErrorMessage = "";
            yield return LoadAssetBundle(assetBundleName, false);
            var bundle = m_loadedAssetBundle;
            m_loadedAssetBundle = null;
            var loading = bundle?.Load<T>(string.IsNullOrEmpty(assetName) ? bundle.MainName : assetName);
            yield return loading;
            found = loading?.Result;
            bundle?.Close();
            // What the program itself brought along is no better the next time.
            if (found != null || !NetworkConfig.HasAssetServer)
                break;
            m_AutoRetry = 0;
            yield return TryAgain(dimmer, fault: "AssetBundle Broken");
        }
        ConnectingIconSetTerm(true);
        while (isConnecting)
            yield return null;
        m_loadedAsset = found;
    }

    /// <summary>The desktop's shaders are part of the program: there is nothing to load.</summary>
    public IEnumerator LoadShader(string assetBundleName)
    {
        yield break;
    }

    IEnumerator FetchBundle(string name, bool cachingOnly, Action<Bundle?> opened)
    {
        string address = $"{DownloadURL}{name}.bundle", file = BundleCache.PathOf(address, NetworkConfig.SAVersion);
        m_AutoRetry = 3;
        using var dimmer = new Dimmer();
        while (true)
        {
            m_ErrorMessage = "";
            if (!File.Exists(file))
            {
                var fetch = new HttpCall(address) { Timeout = m_Timeout * 2 }.Send();
                yield return _WaitForTimeout(fetch);
                if (!fetch.IsDone)
                {
                    fetch.Stop();
                    m_ErrorMessage = "Connection Timeout. ";
                }
                else if (fetch.Code != 200)
                    Report("storage1", $"{fetch.Fault}{fetch.Code}\n{address}");
                else
                {
                    var storing = Background.Run(file, () => Store(file, fetch.Bytes));
                    yield return storing;
                    if (storing.Result!.Fault is { Length: > 0 } fault)
                        Report("storage1", $"{fault}\n{address}");
                }
            }
            if (File.Exists(file))
            {
                if (cachingOnly)
                    yield break;
                var opening = Bundle.Open(file);
                yield return opening;
                if (opening.Result != null)
                {
                    opened(opening.Result);
                    yield break;
                }
                SafeFile.Delete(file);
            }
            yield return TryAgain(dimmer);
        }
    }
}
