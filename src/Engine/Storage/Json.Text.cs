using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace GlassTide.Engine;

// Json as text: reading and writing.
public sealed partial class Json
{
    const int Deepest = 128;

    static readonly JsonReaderOptions Reading = new() { MaxDepth = Deepest };
    static readonly JsonWriterOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, MaxDepth = Deepest };
    static readonly JsonWriterOptions Indented = Compact with { Indented = true };

    // Tables repeat the same few names in every row. Two threads may overwrite each other's slot: the loser makes its name anew.
    static readonly string?[] Names = new string?[1024];

    // Kept from one text to the next: growing a buffer to the size of a save leaves more garbage than the save itself.
    [ThreadStatic] static ArrayBufferWriter<byte>? scratch;

    /// <summary>The value that the text holds, or null for an invalid text.</summary>
    public static Json? Parse(string? text)
    {
        if (text == null)
            return null;
        byte[] buffer = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        try
        {
            return Parse(buffer.AsSpan(0, Encoding.UTF8.GetBytes(text, buffer)));
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    public static Json? Parse(ReadOnlySpan<byte> utf8)
    {
        if (utf8.StartsWith(Encoding.UTF8.Preamble))
            utf8 = utf8[3..];
        try
        {
            var reader = new Utf8JsonReader(utf8, Reading);
            reader.Read();
            var value = Read(ref reader);
            reader.Read(); // complains of anything behind the value
            return value;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) // the latter: half a surrogate pair
        {
            return null;
        }
    }

    /// <summary>Turns "\u3042" left inside a text into the character: some replies escape twice.</summary>
    public static string Decode(string text) =>
        text.Contains("\\u") ? StrayEscape().Replace(text, found => ((char)Convert.ToInt32(found.Groups[1].Value, 16)).ToString()) : text;

    [GeneratedRegex(@"\\u([0-9a-fA-F]{4})")]
    private static partial Regex StrayEscape();

    public override string ToString() => ToText();

    public string ToText(bool indented = false) => Encoding.UTF8.GetString(Written(indented));

    public byte[] ToUtf8(bool indented = false) => Written(indented).ToArray();

    /// <summary>Good until this thread writes the next value.</summary>
    ReadOnlySpan<byte> Written(bool indented)
    {
        (scratch ??= new(1024)).ResetWrittenCount();
        using (var writer = new Utf8JsonWriter(scratch, indented ? Indented : Compact))
            Write(writer);
        return scratch.WrittenSpan;
    }

    static Json Read(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var map = new OrderedDictionary<string, Json>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string name = Name(ref reader);
                    reader.Read();
                    map[name] = Read(ref reader);
                }
                return new Json(JsonKind.Object, map);
            case JsonTokenType.StartArray:
                var list = new List<Json>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    list.Add(Read(ref reader));
                return new Json(JsonKind.Array, list);
            case JsonTokenType.String:
                return reader.GetString();
            case JsonTokenType.Number:
                return reader.TryGetInt64(out long whole) ? (Json)whole : reader.GetDouble();
            case JsonTokenType.True or JsonTokenType.False:
                return reader.TokenType == JsonTokenType.True;
            default:
                return Nothing;
        }
    }

    static string Name(ref Utf8JsonReader reader)
    {
        if (reader.ValueIsEscaped)
            return reader.GetString()!;
        var bytes = reader.ValueSpan;
        uint hash = (uint)bytes.Length;
        foreach (byte b in bytes)
            hash = hash * 31 + b;
        ref string? slot = ref Names[hash % Names.Length];
        string? known = slot;
        return known != null && Ascii.Equals(bytes, known) ? known : slot = reader.GetString()!;
    }

    void Write(Utf8JsonWriter writer)
    {
        switch (Kind)
        {
            case JsonKind.Object:
                writer.WriteStartObject();
                foreach (var (key, value) in Map!)
                {
                    writer.WritePropertyName(key);
                    value.Write(writer);
                }
                writer.WriteEndObject();
                break;
            case JsonKind.Array:
                writer.WriteStartArray();
                foreach (var item in List!)
                    item.Write(writer);
                writer.WriteEndArray();
                break;
            case JsonKind.Text:
                writer.WriteStringValue(Text);
                break;
            case JsonKind.Number when isWhole:
                writer.WriteNumberValue(bits);
                break;
            case JsonKind.Number when double.IsFinite(Number):
                WriteNumber(writer, Number);
                break;
            case JsonKind.Bool:
                writer.WriteBooleanValue(Bool);
                break;
            default:
                writer.WriteNullValue(); // JSON knows no NaN; a null reads as one
                break;
        }
    }

    static void WriteNumber(Utf8JsonWriter writer, double number)
    {
        // 1E+16 is a valid number, but not every reader of whole numbers takes it.
        if (Math.Abs(number) < 1e18 && number == Math.Truncate(number))
            writer.WriteNumberValue((long)number);
        else
            writer.WriteNumberValue(number);
    }
}
