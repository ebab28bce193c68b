using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;

namespace GlassTide.Engine;

/// <summary>Scene files fill this member though it is not public, or copies share its value though scene files cannot write it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Belongs to the running game: scene files and copies leave this public member alone.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>The checker reports scenes that leave this member empty.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class RequiredAttribute : Attribute;

/// <summary>This text names something of that kind ("sprite", "sound", ...); the checker asks <see cref="ContentNames"/> whether it exists.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesAttribute(string kind) : Attribute
{
    public string Kind { get; } = kind;
}

/// <summary>This text names a message for the object in the member <paramref name="target"/>; the checker reports one that nothing there handles.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class MessageToAttribute(string target) : Attribute
{
    public string Target { get; } = target;
}

/// <summary>A plain class that scene files write as a nested element and copies copy whole.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneRecordAttribute : Attribute;

/// <summary>One field or property that scene files fill.</summary>
public sealed class AuthoredMember
{
    readonly FieldInfo? field;
    readonly PropertyInfo? property;

    internal AuthoredMember(MemberInfo member)
    {
        field = member as FieldInfo;
        property = member as PropertyInfo;
        Name = member.Name;
        Type = field?.FieldType ?? property!.PropertyType;
        IsRequired = member.IsDefined(typeof(RequiredAttribute));
        NamedKind = member.GetCustomAttribute<NamesAttribute>()?.Kind;
        MessageTarget = member.GetCustomAttribute<MessageToAttribute>()?.Target;
        ItemType = Type.IsArray ? Type.GetElementType()
            : Type.IsGenericType && Type.GetGenericTypeDefinition() == typeof(List<>) ? Type.GetGenericArguments()[0]
            : null;
    }

    public string Name { get; }
    public Type Type { get; }

    /// <summary>For lists and arrays: the type of one item.</summary>
    public Type? ItemType { get; }

    public bool IsRequired { get; }
    public string? NamedKind { get; }

    /// <summary>For the name of a message: the member that holds its receiver.</summary>
    public string? MessageTarget { get; }

    public object? Get(object owner) => field != null ? field.GetValue(owner) : property!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (field != null)
            field.SetValue(owner, value);
        else
            property!.SetValue(owner, value);
    }
}

/// <summary>
/// The members of a class that scene files fill and copies carry over: public fields and properties that can be written and
/// have a type that a file can hold. Found once per class.
/// </summary>
public sealed class AuthoredType
{
    static readonly ConcurrentDictionary<Type, AuthoredType> Known = new();
    readonly Dictionary<string, AuthoredMember> byName = new(StringComparer.OrdinalIgnoreCase);

    AuthoredType(Type type)
    {
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // From the base down, so that members are set in the order in which the classes build on each other.
        var levels = new Stack<Type>();
        for (var level = type; level != null && level != typeof(Component) && level != typeof(object); level = level.BaseType)
            levels.Push(level);
        foreach (var level in levels)
            foreach (var member in level.GetMembers(All))
                if (IsAuthored(member) && !byName.ContainsKey(member.Name))
                    Add(new AuthoredMember(member));
        if (type.IsSubclassOf(typeof(Component)))
            Add(new AuthoredMember(typeof(Component).GetProperty(nameof(Component.Enabled))!));
    }

    public List<AuthoredMember> Members { get; } = [];

    public static AuthoredType Of(Type type) => Known.GetOrAdd(type, static type => new AuthoredType(type));

    /// <summary>By name; the case does not matter, so that Width may be written width.</summary>
    public AuthoredMember? Find(string name) => byName.GetValueOrDefault(name);

    void Add(AuthoredMember member)
    {
        Members.Add(member);
        byName[member.Name] = member;
    }

    static bool IsAuthored(MemberInfo member)
    {
        if (member.IsDefined(typeof(NotAuthoredAttribute)))
            return false;
        if (member.IsDefined(typeof(AuthoredAttribute)))
            return true;
        return member switch
        {
            FieldInfo field => field.IsPublic && !field.IsInitOnly && !field.IsLiteral && CanHold(field.FieldType),
            PropertyInfo property => property.SetMethod is { IsPublic: true } && property.GetMethod is { IsPublic: true }
                && property.GetIndexParameters().Length == 0 && CanHold(property.PropertyType),
            _ => false,
        };
    }

    static bool CanHold(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(Colour)
        || type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Vector4)
        || type.IsSubclassOf(typeof(Destroyable)) || type.IsDefined(typeof(SceneRecordAttribute))
        || type.IsArray && CanHold(type.GetElementType()!)
        || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && CanHold(type.GetGenericArguments()[0]);
}
