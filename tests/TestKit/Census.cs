using System.Collections;
using System.Reflection;

namespace GlassTide.Tests;

/// <summary>
/// Counts whatever could pile up: objects, what lies on the GPU, and the entries and handlers in every static field and in
/// every field of a component. Take one, go round in a circle, and ask what has grown.
/// </summary>
public sealed class Census
{
    const BindingFlags Any = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, long> counts = [];

    /// <param name="code">Whose static fields count beside the engine's.</param>
    public Census(Assembly code)
    {
        Bytes = LiveBytes();
        Texture.FreeForgotten();
        TextureBytes = ((NoGpu)Texture.Gpu).TextureBytes;
        counts["textures and meshes"] = ((NoGpu)Texture.Gpu).Alive;
        foreach (var type in code.GetTypes().Concat(typeof(World).Assembly.GetTypes()).Where(one => !one.ContainsGenericParameters && !one.Name.Contains('<')))
            Count(type, null);
        foreach (var component in SceneObject.All<Component>(inactiveToo: true))
        {
            // A panel forgets those that have left when it is next drawn or asked.
            _ = (component as Panel)?.Widgets;
            Add(component.GetType().Name, 1);
            for (var type = component.GetType(); type != null; type = type.BaseType)
                Count(type, component);
        }
    }

    /// <summary>Memory in use after a full collection.</summary>
    public long Bytes { get; }

    public long TextureBytes { get; }

    /// <summary>Everything that there is at least so much more of than before.</summary>
    public List<string> GrownSince(Census before, int by) =>
        [.. counts.Where(count => count.Value - before.counts.GetValueOrDefault(count.Key) >= by)
            .Select(count => $"{count.Key}: {before.counts.GetValueOrDefault(count.Key)} to {count.Value}")];

    /// <summary>
    /// What all live objects take, to the byte. <see cref="GC.GetTotalMemory"/> also counts the 8 KB that any thread, even one of the test
    /// platform, reserves when it makes an object.
    /// </summary>
    public static long LiveBytes()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
        var heap = GC.GetGCMemoryInfo(GCKind.FullBlocking);
        return heap.HeapSizeBytes - heap.FragmentedBytes;
    }

    void Count(Type type, object? owner)
    {
        foreach (var field in type.GetFields(Any | (owner == null ? BindingFlags.Static : BindingFlags.Instance)).Where(field => !field.FieldType.IsValueType))
            Add($"{type.Name}.{field.Name}", field.GetValue(owner) switch
            {
                Delegate handlers => handlers.GetInvocationList().Length,
                Array => 0,
                IEnumerable many when many.GetType().GetProperty("Count")?.GetValue(many) is int count => count,
                _ => 0,
            });
    }

    void Add(string what, long count) => counts[what] = counts.GetValueOrDefault(what) + count;
}
