using System.Globalization;
using System.Numerics;

namespace GlassTide;

// Textures and templates that a page loads for one sequence and shows behind its stage. "end" removes them all.
public partial class ADVBattle
{
    [Required] public Panel exPanel = null!;

    /// <summary>By name: a texture, a template, or null for what could not be loaded.</summary>
    public readonly Dictionary<string, object?> dicExAsset = [];

    /// <summary>What is shown, by "name@number".</summary>
    public readonly Dictionary<string, SceneObject> dicExGO = [];

    /// <summary>The depth of the next texture.</summary>
    int exDepth;

    /// <summary>The instance that the command is about; null without a name.</summary>
    static string? ExKey => Args.Text("name") is { } name ? string.Create(CultureInfo.InvariantCulture, $"{name}@{Args.Int("num") ?? 0}") : null;

    static Vector3? ExPosition => Args.Floats("pos") is [var x, var y, ..] ? new Vector3(x, y, 0) : null;

    static bool WaitsForEx => Args.Flag("wait") ?? true;

    void RegisterExAssets()
    {
        Keyword("loadExAsset", CmdFunc_loadExAsset);
        Keyword("unloadExAsset", CmdFunc_unloadExAsset);
        Keyword("dispExTex", CmdFunc_dispExTex);
        Keyword("undispExTex", CmdFunc_undispExTex);
        Keyword("dispExAsset", CmdFunc_dispExAsset);
        Keyword("undispExAsset", CmdFunc_UndispExAsset);
        Keyword("waitExAsset", CmdFunc_WaitExAsset);
    }

    bool CmdFunc_loadExAsset()
    {
        if (Args.Text("name") is not { } name || dicExAsset.ContainsKey(name))
            return true;
        // Bundles have plain names; a page may not reach for files.
        if (name.AsSpan().ContainsAny('/', '\\', ':'))
            return Refuse();
        return WaitFor(Download<object>(name, asset =>
        {
            UnloadEx(name);
            dicExAsset[name] = asset;
        }));
    }

    bool CmdFunc_unloadExAsset()
    {
        if (Args.Text("name") is { } name)
            UnloadEx(name);
        return true;
    }

    bool CmdFunc_dispExTex()
    {
        if (NewInstance<Texture>() is not var (key, texture))
            return Refuse();
        var widget = new SceneObject(key, exPanel.Owner) { LocalPosition = ExPosition ?? Vector3.Zero }.Add<TextureWidget>();
        widget.Texture = texture;
        widget.Depth = exDepth++;
        (widget.Width, widget.Height) = Args.Floats("size") is [var width, var height, ..] ? ((int)width, (int)height) : (texture.Width, texture.Height);
        dicExGO[key] = widget.Owner;
        return true;
    }

    bool CmdFunc_undispExTex()
    {
        if (ExKey is not { } key || !dicExGO.Remove(key, out var shown) || !shown)
            return Refuse();
        shown.Destroy();
        return true;
    }

    bool CmdFunc_dispExAsset()
    {
        if (NewInstance<SceneObject>() is not var (key, template))
            return Refuse();
        var shown = Telop.Place(template, exPanel.Owner);
        dicExGO[key] = shown;
        shown.Name = key;
        shown.LocalPosition = ExPosition ?? shown.LocalPosition;
        shown.Send(nameof(TweenCtrl2.PlayGroup), TweenGroup.In);
        return !WaitsForEx || WaitForEx(key, shown);
    }

    bool CmdFunc_UndispExAsset()
    {
        if (ExKey is not { } key)
            return Refuse();
        if (LiveInstance(key) is not { } shown)
            return true;
        shown.Send(nameof(TweenCtrl2.PlayGroup), TweenGroup.Out);
        // One whose tweens are over and which is still there will never destroy itself.
        return !WaitsForEx || WaitUntil(() => AnyTweensRun(shown) != true, then: () =>
        {
            shown.Destroy();
            dicExGO.Remove(key);
        });
    }

    bool CmdFunc_WaitExAsset() => ExKey is not { } key ? Refuse() : LiveInstance(key) is not { } shown || WaitForEx(key, shown);

    /// <summary>The key and the asset of the command, if that asset is loaded, is of this kind and is not shown under that key.</summary>
    (string Key, T Asset)? NewInstance<T>() where T : class =>
        ExKey is { } key && !dicExGO.GetValueOrDefault(key) && dicExAsset.GetValueOrDefault(Args.Text("name")!) is T asset ? (key, asset) : null;

    /// <summary>Drops the entry of an instance that has destroyed itself.</summary>
    SceneObject? LiveInstance(string key)
    {
        if (dicExGO.GetValueOrDefault(key) is { IsDestroyed: false } shown)
            return shown;
        dicExGO.Remove(key);
        return null;
    }

    bool WaitForEx(string key, SceneObject shown) =>
        AnyTweensRun(shown) == null || WaitUntil(() => AnyTweensRun(shown) != true, then: () => LiveInstance(key));

    /// <summary>A widget that still shows the texture holds it until it goes.</summary>
    void UnloadEx(string name)
    {
        if (dicExAsset.Remove(name, out object? asset) && asset is Texture texture)
            texture.Release();
    }

    void ClearExAssets()
    {
        foreach (var shown in dicExGO.Values)
            shown.Destroy();
        dicExGO.Clear();
        foreach (string name in dicExAsset.Keys.ToList())
            UnloadEx(name);
        exDepth = 0;
    }
}
