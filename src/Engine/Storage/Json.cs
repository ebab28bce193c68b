using System.Globalization;

namespace GlassTide.Engine;

public enum JsonKind : byte { Text, Number, Object, Array, Bool, Null }

/// <summary>
/// A JSON value. Objects and arrays are shared, not copied: a node may belong to several parents, and a change is seen by all who
/// hold it. Reading what is absent or of another kind returns a default: "" for texts, NaN for numbers, false, or null for objects
/// and arrays.
/// </summary>
public sealed partial class Json
{
    static readonly Json Nothing = new(JsonKind.Null);
    static readonly Json Yes = new(JsonKind.Bool) { bits = 1 };
    static readonly Json No = new(JsonKind.Bool);
    static readonly Json EmptyText = new(JsonKind.Text, "");

    readonly object? content; // string, List<Json> or OrderedDictionary<string, Json>
    readonly bool isWhole;    // a number that came as a 64-bit integer: kept as one, since a double would round large ids
    long bits;

    Json(JsonKind kind, object? content = null, long bits = 0, bool isWhole = false) =>
        (Kind, this.content, this.bits, this.isWhole) = (kind, content, bits, isWhole);

    /// <summary>An empty object.</summary>
    public Json() : this(JsonKind.Object, new OrderedDictionary<string, Json>()) { }

    public static Json Array(params IEnumerable<Json?> items) => new(JsonKind.Array, new List<Json>(items.Select(item => item ?? Nothing)));

    public static implicit operator Json(string? text) => text == null ? Nothing : text.Length == 0 ? EmptyText : new(JsonKind.Text, text);
    public static implicit operator Json(bool flag) => flag ? Yes : No;
    public static implicit operator Json(long number) => new(JsonKind.Number, null, number, true);
    public static implicit operator Json(double number) => new(JsonKind.Number, null, BitConverter.DoubleToInt64Bits(number));

    /// <summary>Takes the number as it prints: 0.1, not 0.10000000149011612.</summary>
    public static implicit operator Json(float number) =>
        number == MathF.Truncate(number) ? (double)number
        : double.Parse(number.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);

    public JsonKind Kind { get; }

    public string Text => content as string ?? "";
    public bool Bool => Kind == JsonKind.Bool && bits != 0;
    public double Number => Kind != JsonKind.Number ? double.NaN : isWhole ? bits : BitConverter.Int64BitsToDouble(bits);

    /// <summary>The number without its fraction, exact up to 64 bits; 0 if it is none.</summary>
    public long Long => Kind != JsonKind.Number ? 0 : isWhole ? bits : (long)Number;

    OrderedDictionary<string, Json>? Map => content as OrderedDictionary<string, Json>;
    List<Json>? List => content as List<Json>;

    /// <summary>How many members or items it has.</summary>
    public int Count => Map?.Count ?? List?.Count ?? 0;

    /// <summary>Names of the members, in the order in which they were first added.</summary>
    public IReadOnlyList<string> Keys => Map is { } map ? map.Keys : [];

    /// <summary>The items of an array, or the members' values in order.</summary>
    public IReadOnlyList<Json> Items => List ?? (Map is { } map ? map.Values : (IReadOnlyList<Json>)[]);

    /// <summary>A member, null if there is none. Setting one that exists replaces it in its place; null becomes a JSON null.</summary>
    public Json? this[string key]
    {
        get => Map?.GetValueOrDefault(key);
        set => Need(Map, "object")[key] = value ?? Nothing;
    }

    public Json this[int index]
    {
        get => Items[index];
        set => Need(List, "array")[index] = value ?? Nothing;
    }

    public bool Has(string key) => Map?.ContainsKey(key) == true;

    public bool Remove(string key) => Map?.Remove(key) == true;

    public void Add(Json? item) => Need(List, "array").Add(item ?? Nothing);

    public void RemoveAt(int index) => Need(List, "array").RemoveAt(index);

    /// <summary>Empties this object or array for everyone who holds it; what was in it stays as it is.</summary>
    public void Clear()
    {
        Map?.Clear();
        List?.Clear();
    }

    /// <summary>A copy that shares nothing with this one.</summary>
    public Json Copy()
    {
        if (List is { } list)
            return new Json(JsonKind.Array, list.ConvertAll(item => item.Copy()));
        if (Map is not { } map)
            return this; // a text or number never changes
        var copy = new OrderedDictionary<string, Json>(map.Count);
        foreach (var (key, value) in map)
            copy.Add(key, value.Copy());
        return new Json(JsonKind.Object, copy);
    }

    public string GetText(string key) => this[key]?.Text ?? "";
    public double GetNumber(string key) => this[key]?.Number ?? double.NaN;
    public long GetLong(string key) => this[key]?.Long ?? 0;
    public bool GetBool(string key) => this[key]?.Bool ?? false;
    public Json? GetObject(string key) => this[key] is { Kind: JsonKind.Object } value ? value : null;
    public Json? GetArray(string key) => this[key] is { Kind: JsonKind.Array } value ? value : null;

    T Need<T>(T? part, string what) where T : class =>
        part ?? throw new InvalidOperationException($"This JSON value is no {what} but a {Kind}: {ToString()}");
}
