namespace GlassTide.Engine;

public sealed partial class SceneObject
{
    /// <summary>A child by its name, or an object further down by its path "a/b/c". Inactive ones count.</summary>
    public SceneObject? Child(string path)
    {
        // Names may hold "/" themselves, so the whole text is tried first, then ever shorter beginnings.
        foreach (var child in children)
            if (child.Name == path)
                return child;
        for (int slash = path.LastIndexOf('/'); slash > 0; slash = path.LastIndexOf('/', slash - 1))
        {
            string first = path[..slash], rest = path[(slash + 1)..];
            foreach (var child in children)
                if (child.Name == first && child.Child(rest) is { } found)
                    return found;
        }
        return null;
    }

    /// <summary>The first active object of exactly that name, over all scenes and the surviving objects.</summary>
    public static SceneObject? Find(string name) => First(item => item.Name == name);

    public static SceneObject? FindByTag(string tag) => First(item => item.Tag == tag);

    /// <summary>All components of a type in the loaded scenes and on surviving objects.</summary>
    public static List<T> All<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                if (inactiveToo || root.Active)
                    root.Collect(found, inactiveToo);
        return found;
    }

    static SceneObject? First(Func<SceneObject, bool> fits)
    {
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                if (root.FirstActive(fits) is { } found)
                    return found;
        return null;
    }

    SceneObject? FirstActive(Func<SceneObject, bool> fits)
    {
        if (!ActiveInScene)
            return null;
        if (fits(this))
            return this;
        foreach (var child in children)
            if (child.FirstActive(fits) is { } found)
                return found;
        return null;
    }
}
