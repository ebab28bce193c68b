using System.Collections;

namespace GlassTide;

// From one screen to the next. A screen that leaves says what comes: the four names stay until someone writes others.
public partial class SceneLoader
{
    /// <summary>The bundle that brings the script engine's parts; a built-in scene of that name is loaded before the screen's own.</summary>
    public const string ScriptScene = "UseScriptsInAssetBundle";

    /// <summary>A built-in scene that comes first and replaces all others.</summary>
    [NotAuthored] public string? AdditionBuiltinScene { get; set; }

    /// <summary>A scene out of the bundle of the same name.</summary>
    [NotAuthored] public string? SceneName { get; set; }

    /// <summary>Bundles whose templates are placed in the new scene.</summary>
    [NotAuthored] public string[]? AssetBundleNames { get; set; }

    /// <summary>A built-in scene that comes last; it joins the others if there are any.</summary>
    [NotAuthored] public string? KickoffBuiltinScene { get; set; }

    /// <summary>The last scene always joins what is there.</summary>
    [NotAuthored] public bool SeeneLoadAdditive { get; set; }

    /// <summary>To a built-in scene that needs no bundles.</summary>
    /// <param name="before">A scene that is loaded first.</param>
    public void GoTo(string scene, string? before = null)
    {
        SceneName = null;
        AssetBundleNames = null;
        AdditionBuiltinScene = before;
        KickoffBuiltinScene = scene;
        Backdrop.ReadAhead(scene);
        Go();
    }

    public void Go() => StartTask(DownloadScene());

    /// <param name="loadingGUI">Shows the loading screen meanwhile.</param>
    public void Go(bool loadingGUI)
    {
        if (loadingGUI)
            LoadingGUIOn(true);
        Go();
    }

    /// <summary>A fight is a scene like any other.</summary>
    public void GoBattle() => Go();

    public IEnumerator DownloadScene()
    {
        // What is to come is read now: the old screen may go and others may write theirs while this one still loads.
        var first = AdditionBuiltinScene;
        var bundled = SceneName;
        var bundles = AssetBundleNames ?? [];
        var last = KickoffBuiltinScene;
        Log.Phase(this, "Leaving",
            $"the scenes and bundles {string.Join(", ", new[] { first, bundled, last }.Concat(bundles).Where(name => !string.IsNullOrEmpty(name)))}");
        // Not awaited: scenes come in the order in which they are asked for, and a frame later at the latest.
        if (!string.IsNullOrEmpty(first))
            Scenes.Load(first);
        yield return LoadAssetBundleScene(bundled, additive: !string.IsNullOrEmpty(first));
        foreach (string name in bundles)
        {
            if (name == "CH_shader")
            {
                yield return LoadShader(name);
                continue;
            }
            yield return LoadAsset<SceneObject>(name, "");
            if (m_loadedAsset is SceneObject template)
                template.Copy().Name = name;
        }
        if (!string.IsNullOrEmpty(last))
            yield return string.IsNullOrEmpty(first) && string.IsNullOrEmpty(bundled) && !SeeneLoadAdditive ? Scenes.Load(last) : Scenes.LoadAdditive(last);
        Log.Phase(this, "Arrived");
    }

    /// <summary>The new screen is set up: the loading screen goes, and the screen receives "Go".</summary>
    [Message]
    public void ForceKickoffCallback(SceneObject KickoffObject)
    {
        LoadingGUIOff(true);
        KickoffObject.Send("Go");
    }

    [Message]
    public void KickoffCallback(SceneObject KickoffObject)
    {
        LoadingGUIOff(false);
        KickoffObject.Send("Go");
    }

    /// <summary>Begins anew from the first scene: every service goes and comes again. For errors that nothing else mends.</summary>
    public static void GoHomeWithLogin()
    {
        ParamWatcher.isSetUp = false;
        SceneObject.Find("DontDestroyOnLoadObjects")?.Destroy();
        Scenes.Load(0);
    }

    /// <summary>The answer to "the download failed": start anew, or try again.</summary>
    public void finish_error(int result)
    {
        if (result == 0)
            GoHomeWithLogin();
        else if (result == 1)
        {
            m_ErrorMessage = "";
            m_Retry = true;
        }
    }
}
