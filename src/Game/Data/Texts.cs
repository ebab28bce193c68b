using System.Globalization;
using System.Xml.Linq;

namespace GlassTide;

/// <summary>Reads the files of texts that the program brings along, and fills in their numbers.</summary>
public static class Texts
{
    // A date in its long form is a Japanese one on every machine.
    static readonly CultureInfo Format = new(CultureInfo.InvariantCulture.LCID) { DateTimeFormat = { LongDatePattern = "yyyy年M月d日" } };

    /// <summary>Puts values into a text: "所持 {0:##0} 個".</summary>
    public static string Fill(string text, params object?[] values) => string.Format(Format, text, values);

    /// <summary>The entries of texts/NAME.xml by their ids.</summary>
    public static IEnumerable<(string Id, Entry Entry)> Read(string name)
    {
        var root = XElement.Load(FileAddress.Of(Path.Combine(Folders.Program, "texts", name + ".xml")));
        string prefix = root.Attribute("prefix")?.Value ?? "";
        return root.Elements().SelectMany(element => element.Attribute("id")!.Value.Split(' ').Select(id => (prefix + id, new Entry(element))));
    }

    /// <summary>What an entry does not say holds for all of its file.</summary>
    public readonly struct Entry(XElement element)
    {
        public string this[string attribute] =>
            (element.Attribute(attribute) ?? element.Parent!.Attribute(attribute))?.Value.Replace("\\n", "\n") ?? "";
    }
}
