using System.Globalization;

namespace GlassTide.Engine;

/// <summary>
/// Tolerant reading of replies, where a number may come as a text and a flag as a number: every call names its own default.
/// Two arguments read a value itself, three look a member up first.
/// </summary>
public static class JsonUtil
{
    public static string GetString(Json? value, string fallback = "") =>
        value is { Kind: JsonKind.Text, Text.Length: > 0 } ? Json.Decode(value.Text) : fallback;

    /// <summary>Like <see cref="GetString(Json?, string)"/>, but any other value returns its JSON text: the number 5 gives "5".</summary>
    public static string GetStringForce(Json? value, string fallback = "") =>
        value == null || value.Kind == JsonKind.Text ? GetString(value, fallback) : value.ToText();

    public static int GetInt(Json? value, int fallback = 0) => value switch
    {
        { Kind: JsonKind.Number } when !double.IsNaN(value.Number) => (int)Math.Clamp(value.Long, int.MinValue, int.MaxValue),
        { Kind: JsonKind.Text } when int.TryParse(value.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) => number,
        _ => fallback,
    };

    public static double GetDouble(Json? value, double fallback = 0) => value switch
    {
        { Kind: JsonKind.Number } when !double.IsNaN(value.Number) => value.Number,
        { Kind: JsonKind.Text } when double.TryParse(value.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) => number,
        _ => fallback,
    };

    public static float GetFloat(Json? value, float fallback = 0) => (float)GetDouble(value, fallback);

    public static bool GetBoolean(Json? value, bool fallback = false) => value switch
    {
        { Kind: JsonKind.Bool } => value.Bool,
        { Kind: JsonKind.Number } when !double.IsNaN(value.Number) => value.Number != 0,
        { Kind: JsonKind.Text } when value.Text.Equals("TRUE", StringComparison.OrdinalIgnoreCase) => true,
        { Kind: JsonKind.Text } when value.Text.Equals("FALSE", StringComparison.OrdinalIgnoreCase) => false,
        _ => fallback,
    };

    public static string GetString(Json? json, string key, string fallback) => GetString(json?[key], fallback);
    public static string GetStringForce(Json? json, string key, string fallback) => GetStringForce(json?[key], fallback);
    public static int GetInt(Json? json, string key, int fallback = 0) => GetInt(json?[key], fallback);
    public static float GetFloat(Json? json, string key, float fallback = 0) => GetFloat(json?[key], fallback);
    public static double GetDouble(Json? json, string key, double fallback = 0) => GetDouble(json?[key], fallback);
    public static bool GetBoolean(Json? json, string key, bool fallback = false) => GetBoolean(json?[key], fallback);

    /// <summary>A new array of the object's values in the order of its keys; null for no object.</summary>
    public static Json? HashtableToArray(Json? json) => json == null ? null : Json.Array(json.Items);

    public static int GetHashtableLength(Json? json) => json?.Count ?? 0;
}
