using System.Globalization;
using System.Reflection;
using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>Reads the small words of sound recipes; what is wrong is told with file and line.</summary>
static class Words
{
    /// <summary>Copies attributes into the properties of the same names. <paramref name="others"/> are read elsewhere.</summary>
    public static T Fill<T>(T target, XElement element, params string[] others) where T : class
    {
        var properties = target.GetType().GetProperties().Where(property => property.SetMethod != null).ToArray();
        var names = properties.Select(property => property.Name.ToLowerInvariant());
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (others.Contains(name))
                continue;
            var property = properties.FirstOrDefault(property => property.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                ?? throw Fault(element, $"<{element.Name}> has no \"{name}\"{Hint.Nearest(name, names)}");
            property.SetValue(target, Value(element, attribute.Value, property));
        }
        return target;
    }

    /// <summary>Where attributes are read one by one, any other would do nothing.</summary>
    public static void Only(XElement element, params string[] names)
    {
        if (element.Attributes().Select(attribute => attribute.Name.LocalName).FirstOrDefault(name => !names.Contains(name)) is { } unread)
            throw Fault(element, $"<{element.Name}> has no \"{unread}\", only {string.Join(", ", names)}");
    }

    /// <summary>The same for the elements in an element.</summary>
    public static void OnlyRows(XElement element, params string[] kinds)
    {
        if (element.Elements().FirstOrDefault(row => !kinds.Contains(row.Name.LocalName)) is { } unread)
            throw Fault(unread, $"<{unread.Name}> is unknown; there are {string.Join(", ", kinds)}");
    }

    static object Value(XElement element, string text, PropertyInfo property) =>
        property.PropertyType == typeof(string) ? text
        : property.PropertyType == typeof(int) ? (object)(int)Number(text, element)
        : Number(text, element);

    public static double Number(string text, XElement? element = null) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) ? number
        : throw Fault(element, $"\"{text}\" is no number");

    public static double Number(XElement element, string name, double otherwise) =>
        element.Attribute(name) is { } attribute ? Number(attribute.Value, element) : otherwise;

    /// <summary>The number of a key on the piano: "f#5" is 78, "a4" is 69.</summary>
    public static int Key(string text, XElement? element = null)
    {
        int key = text.Length < 2 ? -1 : "c d ef g a b".IndexOf(text[0]);
        if (key < 0 || text[0] == ' ' || !int.TryParse(text[^1..], out int octave) || text.Length > 3 || text.Length == 3 && text[1] is not ('#' or 'b'))
            throw Fault(element, $"\"{text}\" is no note; notes look like a4, f#5, bb3");
        return key + 12 * (octave + 1) + (text.Length < 3 ? 0 : text[1] == '#' ? 1 : -1);
    }

    public static ContentException Fault(XElement? element, string what) =>
        element == null ? new(what) : new(what, FileOf(element), SourceFile.Line(element));

    static string FileOf(XElement element) => element.Document is { BaseUri.Length: > 0 } file ? new Uri(file.BaseUri).LocalPath : "";

    public static XElement Load(string file) => SourceFile.Read("", file);
}
