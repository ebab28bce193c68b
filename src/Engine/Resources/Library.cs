namespace GlassTide.Engine;

/// <summary>The loaded assets of one kind, for those who can only name them: scene files and other assets.</summary>
public sealed class Library<T> where T : class
{
    readonly string kind;
    readonly Dictionary<string, T> byName = [];

    internal Library(string kind)
    {
        this.kind = kind;
        World.Resetting += byName.Clear;
    }

    public void Add(string name, T asset) => byName[name] = asset;

    public void Remove(string name, T asset)
    {
        if (ReferenceEquals(byName.GetValueOrDefault(name), asset))
            byName.Remove(name);
    }

    public bool Has(string name) => byName.ContainsKey(name);

    /// <summary>Null for an empty name, and with a line in the log for an unknown one.</summary>
    public T? Find(string name)
    {
        if (byName.TryGetValue(name, out var asset))
            return asset;
        if (name.Length > 0)
            Log.WarnOnce($"There is no {kind} \"{name}\"{Hint.Nearest(name, byName.Keys)}");
        return null;
    }
}
