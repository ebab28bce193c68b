namespace GlassTide;

/// <summary>A model's sets of props, of which one shows at a time. The first is the default.</summary>
public class CADSetlist : Component
{
    public Data[] cadsets = [];

    [NotAuthored] public string? curid = "", defaultid = "";

    [SceneRecord]
    public class Data
    {
        public string id = "";
        public SceneObject?[] cads = [];
    }

    /// <summary>An id that no set has, such as the empty one, shows nothing.</summary>
    public void Set(string? id)
    {
        curid = id;
        foreach (var prop in cadsets.SelectMany(set => set.cads))
            if (prop)
                prop.Active = false;
        foreach (var prop in GetCADSet(id) ?? [])
            if (prop)
            {
                prop.Active = true;
                BUtil.MoveToLayer(prop, Owner.Layer);
            }
    }

    public void Reset() => Set(defaultid);

    public SceneObject?[]? GetCADSet(string? id) => Array.Find(cadsets, set => set.id == id)?.cads;

    protected override void OnCreated()
    {
        defaultid = cadsets.FirstOrDefault()?.id ?? "";
        Reset();
    }
}
