/*
 * Reads a scene or template file into unplaced objects and notes what has to wait. ReadScene and
 * ReadTemplate both go down through ReadChild, ReadObject and ReadUse, which call each other for
 * nested elements, and end with Resolve. A Scope travels along and says which file and parameters
 * an element's texts belong to; ReadUse opens a new one for each template. Attribute texts pass
 * through Expand before SetObject reads them. Faults are added to the findings, mostly by Report,
 * and reading continues where it can.
 */
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace GlassTide.Engine;

/// <summary>
/// Turns scene and template files into objects and components. It goes on after a fault, so that one pass finds them all.
/// <list type="bullet">
/// <item>SceneReader.cs: objects, templates and their parameters</item>
/// <item>SceneReader.Members.cs: components and their fields</item>
/// <item>SceneReader.References.cs: what waits until the whole scene is there</item>
/// </list>
/// </summary>
sealed partial class SceneReader(List<Finding> findings)
{
    /// <summary>Attributes that belong to the object, whatever template it comes from.</summary>
    static readonly HashSet<string> ObjectAttributes = ["name", "tag", "layer", "active", "at", "scale", "angles"];

    /// <summary>
    /// Stands in for a file name when code asks for a template. Report stops there on its way
    /// outwards, as there is no file to point to.
    /// </summary>
    const string InCode = "code";

    readonly List<Reference> references = [];
    readonly List<(Binding Binding, Scope Scope, XElement Element)> bindings = [];
    readonly List<(Component Component, Scope Scope, XElement Element)> components = [];
    readonly List<SceneObject> roots = [];
    /// <summary>
    /// Names of the templates whose bodies are being read right now; ReadUse looks here to stop a
    /// template that contains itself.
    /// </summary>
    readonly List<string> openTemplates = [];

    /// <summary>The file that an element comes from, the values of its template's parameters and what fills its slot.</summary>
    sealed record Scope(string File, Dictionary<string, string> Parameters, XElement? Slot = null, Scope? SlotScope = null);

    /// <summary>A place that waits for the object it names.</summary>
    readonly record struct Reference(SceneObject From, Type Wanted, string Text, Action<object> Set, Scope Scope, XElement Element);

    /// <summary>
    /// Null comes back only if the file cannot be opened. Other faults still give a list of roots,
    /// so the caller has to look at the findings as well.
    /// </summary>
    public List<SceneObject>? ReadScene(string name)
    {
        string path = $"scenes/{name}.xml";
        if (SceneFiles.Open(path, findings) is not { } root)
        {
            // Open gets the findings too; if there is already one, this general sentence is left
            // out.
            if (findings.Count == 0)
                findings.Add(new Finding(path, 0, $"there is no scene \"{name}\"{Hint.Nearest(name, SceneFiles.Names("scenes"))}"));
            return null;
        }
        var scope = new Scope(path, []);
        if (root.Attributes().FirstOrDefault(attribute => attribute.Name != "name" || attribute.Value != name) is { } odd)
            Report(root, scope, $"{odd} says nothing here: a scene has only a name, that of its file");
        foreach (var element in root.Elements())
            ReadChild(element, null, scope);
        // Only now, since a reference may name an object that stands further down in the file.
        Resolve();
        return roots;
    }

    public SceneObject? ReadTemplate(string name)
    {
        // A <use> made in memory sends code the same way as a scene file, with the same checks and
        // parameters.
        var made = ReadUse(new XElement("use", new XAttribute("template", name)), null, new Scope(InCode, []));
        // ReadUse does not enter roots itself, and Resolve searches and lists names from there.
        if (made != null)
            roots.Add(made);
        Resolve();
        return made;
    }

    void ReadChild(XElement element, SceneObject? parent, Scope scope)
    {
        switch (element.Name.LocalName)
        {
            case "object":
                Add(ReadObject(element, parent, scope));
                break;
            case "use":
                if (ReadUse(element, parent, scope) is { } used)
                    Add(used);
                break;
            case "slot":
                // The fillings come from the <use> element and are read in its scope, so their
                // placeholders mean the user's parameters, while their parent is the object around
                // the slot. A slot among the fillings passes on what the next <use> outwards
                // holds.
                if (scope.Slot != null)
                    foreach (var filling in scope.Slot.Elements().Where(IsObject))
                        ReadChild(filling, parent, scope.SlotScope!);
                break;
            default:
                if (parent is null)
                    Report(element, scope, $"<{element.Name}> cannot stand here: a scene consists of <object> and <use>");
                else
                    ReadComponent(element, parent, scope);
                break;
        }

        // An object with a parent was already hung there by ReadObject.
        void Add(SceneObject made)
        {
            if (parent is null)
                roots.Add(made);
        }
    }

    SceneObject ReadObject(XElement element, SceneObject? parent, Scope scope)
    {
        var made = SceneObject.Unplaced(Expand(element.Attribute("name")?.Value ?? "", element, scope));
        if (parent is not null)
        {
            // The parent's layer comes first, so that the object's own attribute can replace it;
            // children are read last and inherit the result.
            made.Layer = parent.Layer;
            parent.AddChild(made);
        }
        foreach (var attribute in element.Attributes())
            if (ObjectAttributes.Contains(attribute.Name.LocalName))
                SetObject(made, attribute.Name.LocalName, Expand(attribute.Value, element, scope), element, scope);
            else
                Report(element, scope, $"an object has no \"{attribute.Name}\"{Hint.Nearest(attribute.Name.LocalName, ObjectAttributes)}");
        foreach (var child in element.Elements())
            ReadChild(child, made, scope);
        return made;
    }

    SceneObject? ReadUse(XElement element, SceneObject? parent, Scope scope)
    {
        string name = Expand(element.Attribute("template")?.Value ?? "", element, scope);
        string path = $"templates/{name}.xml";
        if (openTemplates.Contains(name))
        {
            Report(element, scope, $"template \"{name}\" uses itself");
            return null;
        }
        if (SceneFiles.Open(path, findings) is not { } template)
        {
            Report(element, scope, $"there is no template \"{name}\"{Hint.Nearest(name, SceneFiles.Names("templates"))}");
            return null;
        }
        if (template.Elements().Count() != 1 || template.Elements().First().Name.LocalName is not ("object" or "use"))
        {
            Report(template, new Scope(path, []), "a template holds exactly one <object> or <use>");
            return null;
        }

        if (template.Attribute("name")?.Value != name)
            Report(template, new Scope(path, []), $"a template has the name of its file: name=\"{name}\"");
        // The attributes of the template's root element are its parameters, with their default
        // values.
        var parameters = template.Attributes().Where(a => a.Name != "name").ToDictionary(a => a.Name.LocalName, a => a.Value);
        var own = new List<(string Name, string Value)>();
        foreach (var attribute in element.Attributes())
        {
            string key = attribute.Name.LocalName, value = Expand(attribute.Value, element, scope);
            // A parameter goes before an object attribute of the same name: if the template
            // declares "scale", the value only fills {scale} and does not scale the object
            // directly.
            if (parameters.ContainsKey(key))
                parameters[key] = value;
            else if (ObjectAttributes.Contains(key))
                own.Add((key, value));
            else if (key != "template")
                Report(element, scope, $"template \"{name}\" has no parameter \"{key}\"{Hint.Nearest(key, parameters.Keys.Concat(ObjectAttributes))}");
        }

        // Slot and SlotScope are set together; ReadChild and Report rely on having both.
        var inner = new Scope(path, parameters, element, scope);
        openTemplates.Add(name);
        var body = template.Elements().First();
        var made = body.Name == "use" ? ReadUse(body, parent, inner) : ReadObject(body, parent, inner);
        // The name is open only while the body is read, so the same template can be used again
        // beside this one.
        openTemplates.Remove(name);
        if (made is null)
            return null;
        // Set after the body was read, so that what the <use> says wins over the template's own
        // attributes.
        foreach (var (key, value) in own)
            SetObject(made, key, value, element, scope);
        // Objects fill the slot, if there is one; components always belong to the template's root.
        bool hasSlot = template.Descendants("slot").Any();
        foreach (var child in element.Elements())
            if (!hasSlot || !IsObject(child))
                ReadChild(child, made, scope);
        return made;
    }

    /// <summary>
    /// A slot counts as an object, so that a template can hand its own fillings on to another
    /// template's slot.
    /// </summary>
    static bool IsObject(XElement element) => element.Name.LocalName is "object" or "use" or "slot";

    /// <summary>
    /// Takes text that is already expanded. A value that cannot be read leaves the object as it was
    /// and gives one finding at the end.
    /// </summary>
    void SetObject(SceneObject made, string attribute, string value, XElement element, Scope scope)
    {
        string? fault = null;
        switch (attribute)
        {
            case "name":
                made.Name = value;
                break;
            case "tag":
                made.Tag = value;
                break;
            case "layer":
                int layer = Styles.Layer(value);
                // Names go first; -1 means none fits, and then the text has to be a number. "31"
                // passes, "32" parses but is refused.
                if (layer < 0 && (!int.TryParse(value, out layer) || layer is < 0 or > 31))
                    fault = $"there is no layer \"{value}\": write 0 to 31 or a name of style.xml{Hint.Nearest(value, Styles.LayerNames)}";
                else
                    SetLayer(made, made.Layer, layer);
                break;
            case "active":
                if (ValueReader.Read(typeof(bool), value, out fault) is bool active)
                    made.Active = active;
                break;
            case "at":
                if (ValueReader.Read(typeof(Vector3), value, out fault) is Vector3 place)
                    made.LocalPosition = place;
                break;
            case "scale":
                // "2" scales all three axes. "2,3" would be read with Z 0 and flatten the object,
                // so Z becomes 1; "2,3,4" stays as it is.
                if (ValueReader.Numbers(value, 1) is { } one)
                    made.LocalScale = new Vector3(one[0]);
                else if (ValueReader.Read(typeof(Vector3), value, out fault) is Vector3 scale)
                    made.LocalScale = value.Count(c => c == ',') == 1 ? scale with { Z = 1 } : scale;
                break;
            case "angles":
                // A single number turns about Z: "90" gives 0,0,90.
                if (ValueReader.Numbers(value, 1) is { } turn)
                    made.LocalAngles = new Vector3(0, 0, turn[0]);
                else if (ValueReader.Read(typeof(Vector3), value, out fault) is Vector3 angles)
                    made.LocalAngles = angles;
                break;
        }
        if (fault != null)
            Report(element, scope, $"{attribute}: {fault}");
    }

    /// <summary>A template's objects lie on one layer; placing it elsewhere takes them along, but not those that say their own.</summary>
    static void SetLayer(SceneObject made, int from, int to)
    {
        // Stops at an object on another layer, with all that is below it. Moving from 0 to 3
        // leaves a child on 5 and its children alone.
        if (made.Layer != from)
            return;
        made.Layer = to;
        foreach (var child in made.Children)
            SetLayer(child, from, to);
    }

    /// <summary>
    /// A parameter may bring in a style value: "{tint}" filled with "$ink" is expanded once more to
    /// what $ink stands for. That second call ends in the first branch, so it cannot go on for
    /// ever. An unknown $name is reported and stays as written.
    /// </summary>
    string Expand(string text, XElement element, Scope scope)
    {
        if (text.StartsWith('$'))
        {
            if (Styles.Value(text[1..]) is { } value)
                return value;
            Report(element, scope, $"style.xml has no value \"{text[1..]}\"{Hint.Nearest(text[1..], Styles.ValueNames)}");
            return text;
        }
        text = Placeholders.Fill(text, scope.Parameters);
        // Added directly, not by Report, which would move the finding out to the <use>; the
        // unknown name stands in this element's own file.
        if (Placeholders.Unfilled(text) is { } unknown)
            findings.Add(new Finding(scope.File, ((IXmlLineInfo)element).LineNumber,
                $"there is no parameter \"{unknown}\"{Hint.Nearest(unknown, scope.Parameters.Keys)}"));
        return text.StartsWith('$') ? Expand(text, element, scope) : text;
    }

    void Report(XElement element, Scope scope, string text)
    {
        // What a template's parameter brought in has to be mended where the template is used.
        string through = "";
        // Climbs from <use> to <use> as long as the element has an attribute with a placeholder.
        // If a template passes {size} on to a second one, the finding ends up where the outer
        // template is used, and "through" names the last template left behind.
        while (scope.SlotScope is { File: not InCode } user && element.Attributes().Any(attribute => attribute.Value.Contains('{')))
        {
            through = $" (through {scope.File})";
            element = scope.Slot!;
            scope = user;
        }
        findings.Add(new Finding(scope.File, ((IXmlLineInfo)element).LineNumber, text + through));
    }

    /// <summary>
    /// Several components of one type are named once.
    /// </summary>
    static string Listed(IEnumerable<string> names)
    {
        string all = string.Join(", ", names.Distinct());
        return all.Length == 0 ? "nothing" : all;
    }
}
