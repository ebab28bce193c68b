using System.Collections;

namespace GlassTide;

// Templates and controllers: loaded once, and kept while a model that was built from them lives.
public partial class CModelHolder
{
    /// <summary>By name: figures, controllers of bodies, controllers of faces.</summary>
    public readonly Dictionary<string, ObjRef> modelDic = [], animDic = [], BSDic = [];

    public class ObjRef(object obj)
    {
        public readonly object obj = obj;

        /// <summary>How many models were built from it.</summary>
        public int c;
    }

    /// <summary>What is on its way: who needs it meanwhile waits for the same download.</summary>
    readonly Dictionary<string, GameTask> fetches = [];

    IEnumerator Fetch<T>(Dictionary<string, ObjRef> assets, string? name, int prio = 0) where T : class
    {
        if (string.IsNullOrEmpty(name) || assets.ContainsKey(name))
            yield break;
        if (fetches.GetValueOrDefault(name) is not { IsDone: false } fetch)
            fetches[name] = fetch = StartTask(AssetBundleMan.Download<T>(name, asset =>
            {
                if (asset != null)
                    assets[name] = new ObjRef(asset);
            }, prio));
        yield return fetch;
        fetches.Remove(name);
    }

    static T? Use<T>(Dictionary<string, ObjRef> assets, string? name) where T : class
    {
        if (name == null || !assets.TryGetValue(name, out var asset))
            return null;
        asset.c++;
        return (T)asset.obj;
    }

    static void LetGo(Dictionary<string, ObjRef> assets, string? name)
    {
        if (name == null || !assets.TryGetValue(name, out var asset) || --asset.c > 0)
            return;
        assets.Remove(name);
        if (asset.obj is SceneObject template)
            Release(ModelsOf(template));
    }

    /// <summary>Drops what was preloaded for a screen that left before it was needed.</summary>
    void LetGoUnused()
    {
        foreach (var assets in new[] { modelDic, animDic, BSDic })
            foreach (var (name, asset) in assets)
                if (asset.c == 0)
                    LetGo(assets, name);
    }

    /// <summary>Frees the GPU's memory. The template itself may be shared with whoever has its bundle open.</summary>
    static void Release(List<Model> models) => models.ForEach(static model => model.Release());

    static List<Model> ModelsOf(SceneObject figure) => [.. figure.GetAllBelow<Figure>(inactiveToo: true).Select(static part => part.Model).OfType<Model>()];
}
