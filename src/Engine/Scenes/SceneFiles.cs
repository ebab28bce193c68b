using System.Xml;
using System.Xml.Linq;

namespace GlassTide.Engine;

/// <summary>
/// Where scenes and templates come from: scenes/NAME.xml, templates/NAME.xml and style.xml below <see cref="Folder"/>, or texts
/// that an open bundle or a test offers.
/// </summary>
public static class SceneFiles
{
    const string StyleFile = "style.xml";

    static readonly Dictionary<string, string> Offered = [];
    static readonly Dictionary<string, XElement?> Parsed = [];
    static readonly Dictionary<string, SceneObject> Prototypes = [];
    static readonly HashSet<string> InMaking = [];
    static string folder = "";
    static bool stylesRead;

    public static string Folder
    {
        get => folder;
        set
        {
            folder = value;
            Forget();
        }
    }

    /// <summary>Makes a file known that is not in the folder, by its path: "scenes/Menu.xml".</summary>
    public static void Offer(string path, string xml)
    {
        Offered[path] = xml;
        Forget(path);
    }

    public static void Withdraw(string path)
    {
        Offered.Remove(path);
        Forget(path);
    }

    public static bool HasScene(string name) => Text($"scenes/{name}.xml") != null;

    /// <summary>What a scene's own file gives an attribute of the elements of one kind: to prepare for the scene before it is loaded.</summary>
    public static IEnumerable<string> ValuesIn(string scene, string element, string attribute) =>
        Open($"scenes/{scene}.xml", [])?.Descendants(element).Attributes(attribute).Select(found => found.Value) ?? [];

    /// <summary>
    /// The template of that name as an object outside of every scene: <see cref="SceneObject.Copy"/> places it. Null if there is none.
    /// </summary>
    public static SceneObject? Template(string name)
    {
        if (Prototypes.TryGetValue(name, out var prototype) && prototype)
            return prototype;
        if (!InMaking.Add(name))
        {
            Log.Error($"templates/{name}.xml: the template refers to itself");
            return null;
        }
        var findings = new List<Finding>();
        var made = new SceneReader(findings).ReadTemplate(name);
        Tell(findings);
        InMaking.Remove(name);
        if (made is not null)
            Prototypes[name] = made;
        return made;
    }

    /// <summary>
    /// Reads a scene for nothing but speed: its files are parsed and its classes known, and the load that follows takes a tenth of the
    /// time. A program does it while its window opens.
    /// </summary>
    public static void WarmUp(string name) => new SceneReader([]).ReadScene(name);

    /// <summary>Reads a scene's objects, not yet placed. Null if there is no such scene or its file cannot be read; the log says why.</summary>
    internal static List<SceneObject>? ReadScene(string name)
    {
        var findings = new List<Finding>();
        var roots = new SceneReader(findings).ReadScene(name);
        Tell(findings);
        return roots;
    }

    /// <summary>The root element of a file, parsed once; null if there is none or it is no XML.</summary>
    internal static XElement? Open(string path, List<Finding> findings)
    {
        ReadStyles(findings);
        if (Parsed.TryGetValue(path, out var root))
            return root;
        try
        {
            if (Text(path) is { } text)
                root = XDocument.Parse(text, LoadOptions.SetLineInfo).Root;
        }
        catch (Exception e) when (e is XmlException or IOException or UnauthorizedAccessException)
        {
            findings.Add(new Finding(path, (e as XmlException)?.LineNumber ?? 0, $"the file cannot be read: {e.Message}"));
        }
        Parsed[path] = root;
        return root;
    }

    /// <summary>Reads style.xml, once: everything else refers to it.</summary>
    internal static void ReadStyles(List<Finding>? findings = null)
    {
        if (stylesRead)
            return;
        stylesRead = true;
        var found = findings ?? [];
        if (Open(StyleFile, found) is { } styles)
            Styles.Read(styles, StyleFile, found);
        if (findings == null)
            Tell(found);
    }

    /// <summary>Names of all scenes or templates, for hints and the checker.</summary>
    internal static List<string> Names(string kind)
    {
        var names = Offered.Keys.Where(path => path.StartsWith(kind + "/", StringComparison.Ordinal)).Select(path => path[(kind.Length + 1)..]);
        string below = Path.Combine(folder, kind);
        if (folder.Length > 0 && Directory.Exists(below))
            names = names.Concat(
                Directory.EnumerateFiles(below, "*.xml", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(below, file).Replace('\\', '/')));
        return [.. names.Select(path => Path.ChangeExtension(path, null)).Distinct().Order(StringComparer.Ordinal)];
    }

    /// <summary>Reads everything anew when it is next asked for.</summary>
    internal static void Forget()
    {
        Parsed.Clear();
        Prototypes.Clear();
        Styles.Clear();
        stylesRead = false;
    }

    /// <summary>Bundles come and go while the game runs: only what a changed file is part of is read anew.</summary>
    static void Forget(string path)
    {
        Parsed.Remove(path);
        Prototypes.Clear();
        if (path == StyleFile)
            Forget();
    }

    internal static void Reset()
    {
        Offered.Clear();
        Forget();
    }

    static string? Text(string path)
    {
        if (Offered.TryGetValue(path, out string? text))
            return text;
        return folder.Length > 0 && SafePath.Below(folder, path) is { } file && File.Exists(file) ? File.ReadAllText(file) : null;
    }

    static void Tell(List<Finding> findings)
    {
        foreach (var finding in findings)
            Log.Error(finding.ToString());
    }
}
