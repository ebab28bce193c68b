/*
 * Turns the text of an attribute into a value of the wanted type, independent of the machine's
 * language settings. Read tries the type's own parser and falls through to one common fault, which
 * Describe words for the author of the file. Numbers splits comma lists for the vectors and also
 * serves callers that accept a single number.
 */
using System.Globalization;
using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Texts of scene files to values. References to objects are not read here: they wait for the whole scene.</summary>
static class ValueReader
{
    /// <summary>The value, or null with a sentence on what was expected.</summary>
    public static object? Read(Type type, string text, out string? fault)
    {
        // Stays null on success. Each test below joins type and parsing, so a text that does not
        // fit, like a type not handled here, reaches the end.
        fault = null;
        var culture = CultureInfo.InvariantCulture;
        // A string cannot fail; a backslash followed by n becomes a line break.
        if (type == typeof(string))
            return text.Replace("\\n", "\n");
        if (type == typeof(bool) && bool.TryParse(text, out bool flag))
            return flag;
        // Only digits and a leading sign: "-5" is read, "1,000" and "2.0" are not.
        if (type == typeof(int) && int.TryParse(text, NumberStyles.AllowLeadingSign, culture, out int whole))
            return whole;
        if (type == typeof(long) && long.TryParse(text, NumberStyles.AllowLeadingSign, culture, out long big))
            return big;
        if (type == typeof(float) && float.TryParse(text, NumberStyles.Float, culture, out float single))
            return single;
        if (type == typeof(double) && double.TryParse(text, NumberStyles.Float, culture, out double number))
            return number;
        if (type == typeof(Colour) && Colour.TryParse(text, out var colour))
            return colour;
        // A text that begins with a digit is refused, so "2" does not pass as an enum value; the
        // fallback '0' refuses empty text in the same way.
        if (type.IsEnum && !char.IsAsciiDigit(text.FirstOrDefault('0')) && Enum.TryParse(type, text, ignoreCase: true, out object? named))
            return named;
        if (type == typeof(Vector2) && Numbers(text, 2) is { } two)
            return new Vector2(two[0], two[1]);
        // Two numbers are enough: "1,2" becomes 1,2,0.
        if (type == typeof(Vector3) && (Numbers(text, 3) ?? Numbers(text, 2)) is { } three)
            return new Vector3(three[0], three[1], three.Length > 2 ? three[2] : 0);
        if (type == typeof(Vector4) && Numbers(text, 4) is { } four)
            return new Vector4(four[0], four[1], four[2], four[3]);
        fault = $"\"{text}\" is no {Describe(type)}";
        return null;
    }

    /// <summary>
    /// Null unless there are exactly count parts and each is a number. "1,2," has three parts, the
    /// last one empty, and fails for 2 as well as for 3. Blanks around a number do no harm.
    /// </summary>
    public static float[]? Numbers(string text, int count)
    {
        string[] parts = text.Split(',');
        if (parts.Length != count)
            return null;
        var numbers = new float[count];
        for (int i = 0; i < count; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }

    /// <summary>
    /// Completes the sentence "... is no ...", so each text has to fit behind it.
    /// </summary>
    static string Describe(Type type) =>
        type == typeof(bool) ? "true or false"
        : type == typeof(int) || type == typeof(long) ? "whole number"
        : type == typeof(float) || type == typeof(double) ? "number"
        : type == typeof(Colour) ? "colour: write #RRGGBB or #RRGGBBAA"
        : type == typeof(Vector2) ? "pair of numbers like 1,2"
        : type == typeof(Vector3) ? "point like 1,2 or 1,2,3"
        : type.IsEnum ? $"{type.Name}: there are {string.Join(", ", Enum.GetNames(type))}"
        : type.Name;
}
