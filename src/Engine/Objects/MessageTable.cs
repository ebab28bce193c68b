using System.Reflection;
using System.Runtime.CompilerServices;

namespace GlassTide.Engine;

/// <summary>Marks a method that messages reach by name: from code, scene files and pages. It takes no or one argument.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MessageAttribute : Attribute;

/// <summary>The messages of one component class, by name.</summary>
sealed class MessageTable
{
    const int Lately = 8;

    readonly Dictionary<string, Entry> entries = [];
    readonly (string? Name, Entry? Entry)[] lately = new (string?, Entry?)[Lately];

    public MessageTable(Type type)
    {
        // The most derived class comes first, so an override or a new method hides the one below.
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType)
            foreach (var method in level.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (method.IsDefined(typeof(MessageAttribute), true))
                    Add(method);
    }

    /// <summary>Whether a binding to that method would be handled.</summary>
    public bool Has(string method) => entries.ContainsKey(method);

    public IEnumerable<string> Names => entries.Keys;

    public bool Call(Component target, string method, object? argument)
    {
        if (Find(method) is not { } entry)
            return false;
        try
        {
            // With overloads the number of arguments decides; a single method takes what it can use.
            if (entry.WithOne != null && (argument != null || entry.WithNone == null))
                entry.One!.Call(target, argument);
            else
                entry.None!.Call(target, null);
        }
        catch (InvalidCastException) when (entry.One != null && !entry.One.Takes(argument))
        {
            Log.Error($"{target}: {method} was sent {argument ?? "nothing"} ({argument?.GetType().Name}), it takes {entry.One.Wanted.Name}");
        }
        catch (Exception e)
        {
            Log.Error($"{target}, message {method}", e);
        }
        return true;
    }

    /// <summary>Senders name a message by the same text object each time, and comparing references is cheaper than hashing letters.</summary>
    Entry? Find(string method)
    {
        if (method.Length == 0)
            return null;
        ref var seen = ref lately[(method.Length + method[^1]) % Lately];
        if (!ReferenceEquals(method, seen.Name))
            seen = (method, entries.GetValueOrDefault(method));
        return seen.Entry;
    }

    void Add(MethodInfo method)
    {
        var parameters = method.GetParameters();
        if (parameters.Length > 1)
            throw new InvalidOperationException($"{method.DeclaringType!.Name}.{method.Name}: a message takes one argument at most");
        if (!entries.TryGetValue(method.Name, out var entry))
            entries[method.Name] = entry = new Entry();
        if (parameters.Length == 0)
            entry.WithNone ??= method;
        else
            entry.WithOne ??= method;
    }

    /// <summary>The calls are made when they are first needed: most messages of most classes never come.</summary>
    sealed class Entry
    {
        Caller? none, one;

        public MethodInfo? WithNone { get; set; }
        public MethodInfo? WithOne { get; set; }

        public Caller? None => none ??= WithNone == null ? null : Caller.Make(typeof(Caller.OfNone<>), WithNone, WithNone.DeclaringType!);

        public Caller? One => one ??= WithOne == null ? null
            : Caller.Make(typeof(Caller.OfOne<,>), WithOne, WithOne.DeclaringType!, WithOne.GetParameters()[0].ParameterType);
    }

    /// <summary>A typed delegate behind an untyped call: far cheaper than invoking by reflection.</summary>
    abstract class Caller
    {
        public abstract Type Wanted { get; }
        public abstract void Call(Component target, object? argument);
        public virtual bool Takes(object? argument) => true;

        public static Caller Make(Type kind, MethodInfo method, params Type[] types) =>
            (Caller)Activator.CreateInstance(kind.MakeGenericType(types), method)!;

        // A result is of no use to a sender, but it must not keep a method from being a message.
        static Delegate Bind(MethodInfo method, Type action, Type function, Type[] types) =>
            method.ReturnType == typeof(void)
                ? method.CreateDelegate(action.MakeGenericType(types))
                : method.CreateDelegate(function.MakeGenericType([.. types, method.ReturnType]));

        public sealed class OfNone<T>(MethodInfo method) : Caller where T : Component
        {
            readonly Action<T> call = Bind(method, typeof(Action<>), typeof(Func<,>), [typeof(T)]) is Action<T> action
                ? action
                : target => method.Invoke(target, null);

            public override Type Wanted => typeof(void);
            // The table belongs to the target's class, so no cast has to look.
            public override void Call(Component target, object? argument) => call(Unsafe.As<T>(target));
        }

        public sealed class OfOne<T, TArgument>(MethodInfo method) : Caller where T : Component
        {
            readonly Action<T, TArgument> call =
                Bind(method, typeof(Action<,>), typeof(Func<,,>), [typeof(T), typeof(TArgument)]) is Action<T, TArgument> action
                ? action
                : (target, argument) => method.Invoke(target, [argument]);

            public override Type Wanted => typeof(TArgument);
            public override bool Takes(object? argument) => Convert(argument, out _);

            public override void Call(Component target, object? argument)
            {
                if (argument is TArgument same)
                    call(Unsafe.As<T>(target), same);
                else if (Convert(argument, out var converted))
                    call(Unsafe.As<T>(target), converted);
                else
                    throw new InvalidCastException();
            }

            static bool Convert(object? argument, out TArgument converted)
            {
                converted = default!;
                if (argument is TArgument same)
                {
                    converted = same;
                    return true;
                }
                if (argument is null)
                    return true;
                var wanted = typeof(TArgument);
                if (argument is Enum && wanted == typeof(int))
                    converted = (TArgument)(object)System.Convert.ToInt32(argument, null);
                else if (argument is int number && wanted.IsEnum)
                    converted = (TArgument)Enum.ToObject(wanted, number);
                else if (argument is int or float or double or long && (wanted == typeof(int) || wanted == typeof(float) || wanted == typeof(double)))
                    converted = (TArgument)System.Convert.ChangeType(argument, wanted, System.Globalization.CultureInfo.InvariantCulture);
                else
                    return false;
                return true;
            }
        }
    }
}
