using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>Reads the XML files in content. What is wrong with a file as a whole is told with its place, whoever reads it.</summary>
public static class SourceFile
{
    /// <summary>The rows of a table; each may be there only once.</summary>
    public static XElement Read(string top, string file)
    {
        var root = Parse(top, file);
        var seen = new Dictionary<(string Kind, string Id), int>();
        foreach (var element in root.Descendants())
        {
            // Where rows have no id, they are found by their name.
            string? id = element.Attribute("id")?.Value
                ?? (element.Attribute("name") is { } name ? $"{element.Attribute("folder")?.Value}/{name.Value}" : null);
            if (id == null || seen.TryAdd((element.Name.LocalName, id), Line(element)))
                continue;
            int first = seen[(element.Name.LocalName, id)];
            string remedy = !int.TryParse(id, CultureInfo.InvariantCulture, out _) ? "rename or remove one of them"
                : $"{FreeNumber(root.Descendants().Select(other => other.Attribute("id")?.Value))} is free";
            throw new ContentException($"line {first} has a {element.Name.LocalName} \"{id.TrimStart('/')}\" already: {remedy}", file, Line(element));
        }
        return root;
    }

    /// <summary>A number above all others: saves may still know one that has gone.</summary>
    public static int FreeNumber(IEnumerable<string?> ids) =>
        ids.Max(id => int.TryParse(id, CultureInfo.InvariantCulture, out int number) ? number : 0) + 1;

    public static int Line(XElement element) => ((IXmlLineInfo)element).LineNumber;

    public static int Column(XElement element) => ((IXmlLineInfo)element).LinePosition;

    public static XElement Parse(string top, string file)
    {
        try
        {
            return XDocument.Load(FileAddress.Of(Path.Combine(top, file)), LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentException($"this is no XML: {e.Message}", file, e.LineNumber);
        }
    }
}
