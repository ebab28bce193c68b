namespace GlassTide;

/// <summary>
/// The one service that moves the game from screen to screen, and everything the player sees or waits for on the way. It lives
/// below the persistent root of the boot scene.
/// <list type="bullet">
/// <item>SceneLoader.cs: what several topics share, life cycle</item>
/// <item>SceneLoader.Switch.cs: from one screen to the next, the full restart</item>
/// <item>in Shared, SceneLoader.Shortcuts.cs: the ways to the screens that others ask for by name</item>
/// <item>SceneLoader.Fade.cs: the wipe that covers the screen meanwhile</item>
/// <item>SceneLoader.Loading.cs: loading screens and their progress</item>
/// <item>SceneLoader.Icons.cs: the small signs for loading and for a slow connection</item>
/// <item>SceneLoader.Versions.cs: which version of each bundle and file is current</item>
/// <item>SceneLoader.Fetch.cs: verified downloads that try again</item>
/// <item>SceneLoader.Bundles.cs: bundles, and single assets and scenes out of them</item>
/// </list>
/// </summary>
public partial class SceneLoader : Component
{
    public static SceneLoader? s_inst;

    // What the last load left behind: the next step of its caller takes it from here.
    Bundle? m_loadedAssetBundle;
    object? m_loadedAsset;

    /// <summary>Why a download failed.</summary>
    string m_ErrorMessage = "";

    /// <summary>False while the player is asked whether to try again. His answer is for all downloads that have failed by then.</summary>
    bool m_Retry = true;

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
        if (wizWipe)
            wizWipe.Owner.Active = false;
        BundleCache.Trim();
    }

    protected override void OnUpdate()
    {
        StepDownloadScreen();
        StepFade();
    }
}
