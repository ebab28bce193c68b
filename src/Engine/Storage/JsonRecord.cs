/*
 * Maps the public instance fields of an object to the members of a JSON object and back, by
 * reflection. Both directions walk the same field list from Fields. Reading goes from Fill to
 * Value, which converts one member and calls Fill again for a nested record; writing goes from
 * ToJson to Node and back to ToJson. An unsupported field type throws only when a field of it
 * meets a value that is not null.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace GlassTide.Engine;

/// <summary>
/// Plain records from and to JSON: the public fields are the keys, inherited ones first. A field may be a text, a number, a flag,
/// an enum (as its number), another record, or an array of these.
/// </summary>
public static class JsonRecord
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    public static T Read<T>(Json json) where T : new()
    {
        // Boxed once and kept as an object: with a struct T, Fill would otherwise set the fields
        // of a temporary copy.
        object record = new T();
        Fill(record, json);
        return (T)record;
    }

    /// <summary>
    /// Overwrites only the fields that the text names; keys without a field are passed over. An invalid text is an
    /// <see cref="ArgumentException"/>.
    /// </summary>
    public static void Fill(object record, string text) => Fill(record, Parse(text, record.GetType()));

    public static void Fill(object record, Json json)
    {
        // A JSON null counts as absent, so {"a":null} leaves the field a as it was. If json is no
        // object, its indexer returns null for each name and nothing changes.
        foreach (var field in Fields(record.GetType()))
            if (json[field.Name] is { Kind: not JsonKind.Null } value)
                field.SetValue(record, Value(field.FieldType, value, field.GetValue(record), field));
    }

    /// <summary>Every field, set or not: an unset text is "", an unset array [], an unset record {}.</summary>
    public static Json ToJson(object record)
    {
        var json = new Json();
        foreach (var field in Fields(record.GetType()))
            json[field.Name] = Node(field.FieldType, field.GetValue(record), field);
        return json;
    }

    static Json Parse(string text, Type type) =>
        Json.Parse(text) is { Kind: JsonKind.Object } json ? json
        : throw new ArgumentException($"A {type.Name} needs a JSON object, not \"{(text.Length > 60 ? text[..60] + "..." : text)}\"");

    static FieldInfo[] Fields(Type type) => Known.GetOrAdd(type, static type =>
    {
        // Declared fields only, since the recursion below fetches the inherited ones and puts them
        // first; it ends at object, which has no base type.
        var own = type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).Where(field => !field.IsInitOnly);
        return [.. type.BaseType == null ? [] : Fields(type.BaseType), .. own];
    });

    static object? Value(Type type, Json json, object? old, FieldInfo field)
    {
        if (type == typeof(string))
            return json.Kind == JsonKind.Text ? json.Text : json.ToText();
        if (type == typeof(int))
            return JsonUtil.GetInt(json, (int)old!);
        // A JSON number keeps its 64 bits; a text such as "12" is parsed as a double, exact up to
        // 2^53.
        if (type == typeof(long))
            return json.Kind == JsonKind.Number ? json.Long : (long)JsonUtil.GetDouble(json, (long)old!);
        if (type == typeof(uint))
            return (uint)json.Long;
        if (type == typeof(float))
            return JsonUtil.GetFloat(json, (float)old!);
        if (type == typeof(double))
            return JsonUtil.GetDouble(json, (double)old!);
        if (type == typeof(bool))
            return JsonUtil.GetBoolean(json, (bool)old!);
        if (type.IsEnum)
            return json.Kind == JsonKind.Number ? Enum.ToObject(type, json.Long) : old;
        if (type.IsArray)
            return json.Kind == JsonKind.Array ? ReadArray(type.GetElementType()!, json, field) : old;
        if (!IsRecord(type))
            throw Unfit(field);
        if (json.Kind != JsonKind.Object)
            return old;
        // An existing nested record is filled in place, so fields its JSON leaves out keep their
        // values. For a struct, old is a boxed copy that the caller stores back.
        old ??= Activator.CreateInstance(type)!;
        Fill(old, json);
        return old;
    }

    static Array ReadArray(Type type, Json json, FieldInfo field)
    {
        // The array replaces the old one whole. A null item keeps the element type's default:
        // [1,null,3] becomes 1, 0, 3 in an int[].
        var array = Array.CreateInstance(type, json.Count);
        for (int i = 0; i < array.Length; i++)
            if (json[i].Kind != JsonKind.Null)
                array.SetValue(Value(type, json[i], array.GetValue(i), field), i);
        return array;
    }

    /// <summary>
    /// The declared type matters for null, which has no type of its own: a null in a string[]
    /// becomes "".
    /// </summary>
    static Json Node(Type type, object? value, FieldInfo field) => value switch
    {
        null => type == typeof(string) ? "" : type.IsArray ? Json.Array() : new Json(),
        string text => text,
        int number => number,
        uint number => (long)number,
        long number => number,
        float number => number,
        double number => number,
        bool flag => flag,
        Enum => Convert.ToInt64(value),
        Array array => Json.Array(array.Cast<object?>().Select(item => Node(type.GetElementType()!, item, field))),
        _ when IsRecord(type) => ToJson(value),
        _ => throw Unfit(field),
    };

    /// <summary>
    /// Also true for strings, enums and arrays, so callers must handle those first.
    /// </summary>
    static bool IsRecord(Type type) => type is { IsPrimitive: false, IsGenericType: false, IsAbstract: false } && type != typeof(object);

    static InvalidOperationException Unfit(FieldInfo field) =>
        new($"{field.DeclaringType?.Name}.{field.Name} is a {field.FieldType.Name}: "
            + "JSON records hold texts, int, uint, long, float, double, bool, enums, records and arrays of them");
}
