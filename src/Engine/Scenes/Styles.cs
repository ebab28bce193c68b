using System.Xml;
using System.Xml.Linq;

namespace GlassTide.Engine;

/// <summary>
/// The shared look, from style.xml: named values (<c>$ink</c>), styles (sets of attributes that a component takes with
/// <c>style="title"</c>) and the names of the layers.
/// </summary>
public static class Styles
{
    static readonly Dictionary<string, string> Values = [];
    static readonly Dictionary<string, XElement> Sets = [];
    static readonly Dictionary<string, int> Layers = [];

    /// <summary>The value behind <c>$name</c>; null if there is none.</summary>
    public static string? Value(string name) => Known(Values).GetValueOrDefault(name);

    /// <summary>A colour of the palette.</summary>
    public static Colour Colour(string name) => Value(name) is { } text && Engine.Colour.TryParse(text, out var colour) ? colour : Missing(name);

    /// <summary>The number of a layer by its name, -1 if there is none.</summary>
    public static int Layer(string name) => Known(Layers).GetValueOrDefault(name, -1);

    /// <summary>Gives something made in code the attributes of a style, as scene files do by style="name".</summary>
    public static void Apply(string style, Component target)
    {
        if (Set(style) is not { } set)
        {
            Log.WarnOnce($"style.xml has no style \"{style}\"{Hint.Nearest(style, SetNames)}");
            return;
        }
        foreach (var attribute in set.Attributes().Where(attribute => attribute.Name != "name"))
        {
            string text = attribute.Value.StartsWith('$') ? Value(attribute.Value[1..]) ?? "" : attribute.Value;
            string? fault = "there is no such member";
            if (AuthoredType.Of(target.GetType()).Find(attribute.Name.LocalName) is { } member && ValueReader.Read(member.Type, text, out fault) is { } value)
                member.Set(target, value);
            else
                Log.WarnOnce($"style.xml, {style}: {attribute.Name} does not fit {target.GetType().Name}: {fault}");
        }
    }

    internal static IEnumerable<string> ValueNames => Values.Keys;
    internal static IEnumerable<string> LayerNames => Layers.Keys;
    internal static IEnumerable<string> SetNames => Sets.Keys;
    internal static XElement? Set(string name) => Known(Sets).GetValueOrDefault(name);

    internal static void Read(XElement root, string file, List<Finding> findings)
    {
        Clear();
        foreach (var element in root.Elements())
        {
            string? name = element.Attribute("name")?.Value;
            if (name == null)
                Report("every entry needs a name");
            else if (element.Name == "value" && element.Attribute("is") is { } value)
                Values[name] = value.Value.StartsWith('$') ? Value(value.Value[1..]) ?? value.Value : value.Value;
            else if (element.Name == "style")
                Sets[name] = element;
            else if (element.Name == "layer" && int.TryParse(element.Attribute("number")?.Value, out int number) && number is >= 0 and < 32)
                Layers[name] = number;
            else
                Report($"write <value name is>, <style name ...> or <layer name number=\"0 to 31\">, not <{element.Name}>");

            void Report(string text) => findings.Add(new Finding(file, ((IXmlLineInfo)element).LineNumber, text));
        }
    }

    internal static void Clear()
    {
        Values.Clear();
        Sets.Clear();
        Layers.Clear();
    }

    /// <summary>Game code may ask before any scene was read.</summary>
    static Dictionary<string, T> Known<T>(Dictionary<string, T> names)
    {
        SceneFiles.ReadStyles();
        return names;
    }

    static Colour Missing(string name)
    {
        Log.WarnOnce($"style.xml has no colour \"{name}\"{Hint.Nearest(name, Values.Keys)}");
        return Engine.Colour.White;
    }
}
