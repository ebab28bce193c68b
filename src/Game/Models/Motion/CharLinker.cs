namespace GlassTide;

/// <summary>The places of a model that effects and props may be hung on, by name. Of two with one name the first counts.</summary>
public class CharLinker : Component
{
    public SceneObject?[] linkers = [];

    /// <summary>Nodes of the <see cref="Figure"/>: they are made with it, so no file can refer to them.</summary>
    public string[] linker_names = [];

    readonly Dictionary<string, SceneObject> dictionary = [];

    public SceneObject? GetLinker(string? id) => id == null ? null : dictionary.GetValueOrDefault(id);

    protected override void OnCreated()
    {
        foreach (var point in linkers.Concat(linker_names.Select(name => Get<Figure>()?.Node(name))))
            if (point)
                dictionary.TryAdd(point.Name, point);
    }
}
