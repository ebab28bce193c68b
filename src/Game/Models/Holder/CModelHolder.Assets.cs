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

    static IEnumerator Fetch<T>(Dictionary<string, ObjRef> assets, string? name) where T : class
    {
        if (string.IsNullOrEmpty(name) || assets.ContainsKey(name))
            yield break;
        yield return AssetBundleMan.Download<T>(name, asset =>
        {
            if (asset != null)
                assets[name] = new ObjRef(asset);
        });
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

    /// <summary>Frees the GPU's memory. The template itself may be shared with whoever has its bundle open.</summary>
    static void Release(List<Model> models) => models.ForEach(static model => model.Release());

    static List<Model> ModelsOf(SceneObject figure) => [.. figure.GetAllBelow<Figure>(inactiveToo: true).Select(static part => part.Model).OfType<Model>()];
}
