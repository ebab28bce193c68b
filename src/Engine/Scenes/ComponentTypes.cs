using System.Reflection;

namespace GlassTide.Engine;

/// <summary>The component classes that scene files may name, by their bare class name.</summary>
public static class ComponentTypes
{
    static readonly Dictionary<string, Type> ByName = [];
    static readonly HashSet<Assembly> Added = [];

    static ComponentTypes() => Add(typeof(Component).Assembly);

    public static IEnumerable<string> Names => ByName.Keys;

    public static IEnumerable<string> Messages => ByName.Values.SelectMany(type => ComponentKind.Of(type).Messages.Names);

    /// <summary>Makes all components of an assembly known; once is enough.</summary>
    public static void Add(Assembly assembly)
    {
        if (!Added.Add(assembly))
            return;
        foreach (var type in assembly.GetTypes())
            if (type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !ByName.TryAdd(type.Name, type))
                throw new InvalidOperationException($"{type} and {ByName[type.Name]} have the same bare name: scene files could not tell them apart");
    }

    public static Type? Find(string name) => ByName.GetValueOrDefault(name);
}
