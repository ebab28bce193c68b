namespace GlassTide.Engine;

/// <summary>Who knows which sprites, sounds, texts, ... exist: the checker asks here for every name in a member marked <see cref="NamesAttribute"/>.</summary>
public static class ContentNames
{
    static readonly Dictionary<string, Func<IEnumerable<string>>> Kinds = [];

    static ContentNames() => World.Resetting += Kinds.Clear;

    public static void Register(string kind, Func<IEnumerable<string>> names) => Kinds[kind] = names;

    /// <summary>What is wrong with that name, or null. A kind that nobody has registered accepts every name.</summary>
    public static string? Fault(string kind, string name)
    {
        if (name.Length == 0 || !Kinds.TryGetValue(kind, out var names))
            return null;
        var known = names();
        return known.Contains(name) ? null : $"there is no {kind} \"{name}\"{Hint.Nearest(name, known)}";
    }
}
