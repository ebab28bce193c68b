/*
 * Reflects over a component class when its first instance is made and caches the result by type,
 * so later instances share it.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace GlassTide.Engine;

/// <summary>What the engine knows of a component class, found once: its hooks, its order and its messages.</summary>
sealed class ComponentKind
{
    static readonly ConcurrentDictionary<Type, ComponentKind> Known = new();

    ComponentKind(Type type)
    {
        // The attribute is inherited: a subclass without its own takes its base class's number.
        Order = type.GetCustomAttribute<UpdateOrderAttribute>()?.Order ?? 0;
        Starts = Overrides(type, "OnStarted");
        Updates = Overrides(type, "OnUpdate");
        LateUpdates = Overrides(type, "OnLateUpdate");
        Messages = new MessageTable(type);
    }

    public int Order { get; }
    public bool Starts { get; }
    public bool Updates { get; }
    public bool LateUpdates { get; }
    public MessageTable Messages { get; }

    public static ComponentKind Of(Type type) => Known.GetOrAdd(type, static type => new ComponentKind(type));

    /// <summary>
    /// An override in an intermediate base class counts too; a hook name that Component lacks would
    /// throw here.
    /// </summary>
    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
