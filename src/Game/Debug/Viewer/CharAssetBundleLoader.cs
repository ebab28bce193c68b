using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// A developers' scene that fetches one background scene and one model from the resource server, or without one from the shipped
/// bundles. All below its root, the camera too, moves on into the background's scene.
/// </summary>
public sealed class CharAssetBundleLoader : Component
{
    public const string Scene = "ModelLoader";

    /// <summary>The base address; the names of the model's bundle and of the background's.</summary>
    public string m_DownloadURL = "", m_assetBundleName = "", m_assetBundleBGName = "";

    /// <summary>The version under which the bundles are cached.</summary>
    [NotAuthored] public uint m_DownloadVersion;

    [NotAuthored] public SceneObject? m_assetBundleGO;

    protected override void OnCreated()
    {
        if (m_DownloadURL == "")
            m_DownloadURL = NetworkConfig.HasAssetServer ? NetworkConfig.SAURL : DebugSetup.ShippedURL;
    }

    protected override void OnStarted() => StartTask(Load());

    IEnumerator Load()
    {
        if (m_assetBundleBGName != "")
            yield return LoadBackground();
        if (m_assetBundleName == "")
            yield break;
        var loader = new AssetBundleLoader();
        yield return loader.LoadBundle<SceneObject>(m_DownloadURL + Bundle.FileName(m_assetBundleName), m_DownloadVersion, m_assetBundleName);
        if (loader.Obj is not SceneObject asset)
            yield break;
        m_assetBundleGO = asset.Copy(Owner);
        m_assetBundleGO.Name = m_assetBundleName;
        m_assetBundleGO.LocalPosition = Vector3.Zero;
    }

    IEnumerator LoadBackground()
    {
        var loader = new AssetBundleSceneLoader();
        yield return loader.LoadBundle(m_DownloadURL + Bundle.FileName(m_assetBundleBGName), m_DownloadVersion);
        if (loader.assetBundle is not { } bundle)
            yield break;
        // Or the change of scenes would destroy the loader before it gets to the model.
        var root = Owner.Root;
        root.Survive();
        yield return Scenes.Load(m_assetBundleBGName);
        root.SetParent(new SceneObject(Scene));
        bundle.Close();
    }
}
