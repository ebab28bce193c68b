using System.Globalization;
using System.Text.RegularExpressions;

namespace GlassTide.Engine;

/// <summary>
/// Puts a template's parameters into its texts: <c>{width}</c>, and with one sum <c>{width-36}</c> or <c>{height/2}</c>, so that
/// whatever depends on a size follows it.
/// </summary>
static partial class Placeholders
{
    [GeneratedRegex(@"\{(\w+)(?:([-+*/])([\d.]+))?\}")]
    private static partial Regex Pattern { get; }

    /// <summary>The first parameter that has no value. Numbers are no parameters: the code fills those in later.</summary>
    public static string? Unfilled(string text) => !text.Contains('{') ? null
        : Pattern.Matches(text).Select(match => match.Groups[1].Value).FirstOrDefault(name => !char.IsDigit(name[0]));

    public static string Fill(string text, Dictionary<string, string> parameters)
    {
        if (parameters.Count == 0 || !text.Contains('{'))
            return text;
        return Pattern.Replace(text, match =>
        {
            if (!parameters.TryGetValue(match.Groups[1].Value, out string? value))
                return match.Value;
            if (!match.Groups[2].Success || !float.TryParse(value, CultureInfo.InvariantCulture, out float number))
                return value;
            float by = float.Parse(match.Groups[3].Value, CultureInfo.InvariantCulture);
            number = match.Groups[2].Value switch { "+" => number + by, "-" => number - by, "*" => number * by, _ => number / by };
            return number.ToString(CultureInfo.InvariantCulture);
        });
    }
}
