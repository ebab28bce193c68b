using System.Collections;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace GlassTide.Engine;

/// <summary>
/// Turns scene and template files into objects and components. It goes on after a fault, so that one pass finds them all.
/// </summary>
sealed class SceneReader(List<Finding> findings)
{
    /// <summary>Attributes that belong to the object, whatever template it comes from.</summary>
    static readonly HashSet<string> ObjectAttributes = ["name", "tag", "layer", "active", "at", "scale", "angles"];

    const string InCode = "code";

    readonly List<Reference> references = [];
    readonly List<(Binding Binding, Scope Scope, XElement Element)> bindings = [];
    readonly List<(Component Component, Scope Scope, XElement Element)> components = [];
    readonly List<SceneObject> roots = [];
    readonly List<string> openTemplates = [];

    /// <summary>The file that an element comes from, the values of its template's parameters and what fills its slot.</summary>
    sealed record Scope(string File, Dictionary<string, string> Parameters, XElement? Slot = null, Scope? SlotScope = null);

    /// <summary>A place that waits for the object it names.</summary>
    readonly record struct Reference(SceneObject From, Type Wanted, string Text, Action<object> Set, Scope Scope, XElement Element);

    public List<SceneObject>? ReadScene(string name)
    {
        string path = $"scenes/{name}.xml";
        if (SceneFiles.Open(path, findings) is not { } root)
        {
            if (findings.Count == 0)
                findings.Add(new Finding(path, 0, $"there is no scene \"{name}\"{Hint.Nearest(name, SceneFiles.Names("scenes"))}"));
            return null;
        }
        var scope = new Scope(path, []);
        foreach (var element in root.Elements())
            ReadChild(element, null, scope);
        Resolve();
        return roots;
    }

    public SceneObject? ReadTemplate(string name)
    {
        var made = ReadUse(new XElement("use", new XAttribute("template", name)), null, new Scope(InCode, []));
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

        var parameters = template.Attributes().Where(a => a.Name != "name").ToDictionary(a => a.Name.LocalName, a => a.Value);
        var own = new List<(string Name, string Value)>();
        foreach (var attribute in element.Attributes())
        {
            string key = attribute.Name.LocalName, value = Expand(attribute.Value, element, scope);
            if (parameters.ContainsKey(key))
                parameters[key] = value;
            else if (ObjectAttributes.Contains(key))
                own.Add((key, value));
            else if (key != "template")
                Report(element, scope, $"template \"{name}\" has no parameter \"{key}\"{Hint.Nearest(key, parameters.Keys.Concat(ObjectAttributes))}");
        }

        var inner = new Scope(path, parameters, element, scope);
        openTemplates.Add(name);
        var body = template.Elements().First();
        var made = body.Name == "use" ? ReadUse(body, parent, inner) : ReadObject(body, parent, inner);
        openTemplates.Remove(name);
        if (made is null)
            return null;
        foreach (var (key, value) in own)
            SetObject(made, key, value, element, scope);
        // Objects fill the slot, if there is one; components always belong to the template's root.
        bool hasSlot = template.Descendants("slot").Any();
        foreach (var child in element.Elements())
            if (!hasSlot || !IsObject(child))
                ReadChild(child, made, scope);
        return made;
    }

    static bool IsObject(XElement element) => element.Name.LocalName is "object" or "use" or "slot";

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
                if (ValueReader.Numbers(value, 1) is { } one)
                    made.LocalScale = new Vector3(one[0]);
                else if (ValueReader.Read(typeof(Vector3), value, out fault) is Vector3 scale)
                    made.LocalScale = value.Count(c => c == ',') == 1 ? scale with { Z = 1 } : scale;
                break;
            case "angles":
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
        if (made.Layer != from)
            return;
        made.Layer = to;
        foreach (var child in made.Children)
            SetLayer(child, from, to);
    }

    void ReadComponent(XElement element, SceneObject owner, Scope scope)
    {
        string name = element.Name.LocalName;
        if (ComponentTypes.Find(name) is not { } type)
        {
            Report(element, scope, $"there is no component \"{name}\"{Hint.Nearest(name, ComponentTypes.Names)}");
            return;
        }
        Component component;
        try
        {
            component = (Component)Activator.CreateInstance(type)!;
        }
        catch (Exception e)
        {
            Report(element, scope, $"{name} could not be made: {(e.InnerException ?? e).Message}");
            return;
        }
        owner.Attach(component);
        if (element.Attribute("style") is { } style && AuthoredType.Of(type).Find("style") == null)
        {
            string wanted = Expand(style.Value, element, scope);
            if (Styles.Set(wanted) is { } set)
                ReadMembers(set, component, owner, new Scope("style.xml", []), skip: "name");
            else if (wanted.Length > 0)
                Report(element, scope, $"style.xml has no style \"{wanted}\"{Hint.Nearest(wanted, Styles.SetNames)}");
        }
        ReadMembers(element, component, owner, scope, skip: "style");
        components.Add((component, scope, element));
    }

    static bool IsEmpty(object? value) => value is null or "" or ICollection { Count: 0 };

    /// <summary>Attributes and nested elements of a component or record into its members.</summary>
    void ReadMembers(XElement element, object target, SceneObject owner, Scope scope, string? skip = null)
    {
        var type = AuthoredType.Of(target.GetType());
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (name == skip && type.Find(name) == null)
                continue;
            if (type.Find(name) is not { } member)
            {
                Report(element, scope, $"{target.GetType().Name} has no \"{name}\"{Hint.Nearest(name, type.Members.Select(m => m.Name))}");
                continue;
            }
            string text = Expand(attribute.Value, element, scope);
            if (member.ItemType == null)
                ReadValue(member.Type, text, value => Set(member, target, value, element, scope), owner, element, scope, member);
            else
                foreach (string part in text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
                    ReadItem(member, target, part, owner, element, scope);
        }
        foreach (var child in element.Elements())
        {
            string name = child.Name.LocalName;
            if (type.Find(name) is not { } member)
            {
                Report(child, scope, $"{target.GetType().Name} has no \"{name}\"{Hint.Nearest(name, type.Members.Select(m => m.Name))}");
                continue;
            }
            var itemType = member.ItemType ?? member.Type;
            if (child.Attribute("value") is { } value && AuthoredType.Of(itemType).Find("value") == null)
            {
                string text = Expand(value.Value, child, scope);
                if (member.ItemType == null)
                    ReadValue(member.Type, text, read => Set(member, target, read, child, scope), owner, child, scope, member);
                else
                    ReadItem(member, target, text, owner, child, scope);
            }
            else if (itemType.IsDefined(typeof(SceneRecordAttribute), true))
            {
                object record = Activator.CreateInstance(itemType)!;
                ReadMembers(child, record, owner, scope);
                if (member.ItemType == null)
                    member.Set(target, record);
                else
                    Append(member, target, record);
            }
            else
                Report(child, scope, $"{name} needs a value: <{name} value=\"...\"/>");
        }
    }

    void ReadItem(AuthoredMember member, object target, string text, SceneObject owner, XElement element, Scope scope)
    {
        int index = Append(member, target, member.ItemType!.IsValueType ? Activator.CreateInstance(member.ItemType) : null);
        ReadValue(member.ItemType!, text, value => ((IList)member.Get(target)!)[index] = value, owner, element, scope, member);
    }

    /// <summary>Makes room for one more item and returns its place; references fill it later.</summary>
    static int Append(AuthoredMember member, object target, object? item)
    {
        var list = (IList?)member.Get(target);
        if (member.Type.IsArray)
        {
            int count = list?.Count ?? 0;
            var longer = Array.CreateInstance(member.ItemType!, count + 1);
            list?.CopyTo(longer, 0);
            longer.SetValue(item, count);
            member.Set(target, longer);
            return count;
        }
        if (list == null)
            member.Set(target, list = (IList)Activator.CreateInstance(member.Type)!);
        return list.Add(item);
    }

    void ReadValue(Type type, string text, Action<object> set, SceneObject owner, XElement element, Scope scope, AuthoredMember member)
    {
        if (type == typeof(Binding))
        {
            // A template's parameter that nobody has filled.
            if (text.Length == 0)
                return;
            var (target, method, argument) = Binding.Split(text);
            var binding = new Binding { Method = method, Argument = argument };
            set(binding);
            references.Add(new Reference(owner, typeof(Binding), target, found => binding.Target = (SceneObject)found, scope, element));
            bindings.Add((binding, scope, element));
        }
        else if (type.IsSubclassOf(typeof(Mortal)))
        {
            if (text.Length > 0)
                references.Add(new Reference(owner, type, text, set, scope, element));
        }
        else if (ValueReader.Read(type, text, out string? fault) is { } value)
        {
            set(value);
            if (member.NamedKind != null && value is string name && ContentNames.Fault(member.NamedKind, name) is { } unknown)
                Report(element, scope, $"{member.Name}: {unknown}");
        }
        else
            Report(element, scope, $"{member.Name}: {fault}");
    }

    void Set(AuthoredMember member, object target, object value, XElement element, Scope scope)
    {
        try
        {
            member.Set(target, value);
        }
        catch (Exception e)
        {
            Report(element, scope, $"{member.Name} does not take {value}: {(e.InnerException ?? e).Message}");
        }
    }

    void Resolve()
    {
        foreach (var reference in references)
        {
            if (Locate(reference) is not { } found)
                continue;
            if (reference.Wanted == typeof(SceneObject) || reference.Wanted == typeof(Binding))
                reference.Set(found);
            else if (found.Components.FirstOrDefault(reference.Wanted.IsInstanceOfType) is { } component)
                reference.Set(component);
            else
                Report(reference.Element, reference.Scope, $"{reference.Text} has no {reference.Wanted.Name}; it has {Listed(found.Components.Select(c => c.GetType().Name))}");
        }
        foreach (var (binding, scope, element) in bindings)
            if (binding.Target is not null && !binding.Target.Components.Any(c => c.Kind.Messages.Has(binding.Method)))
            {
                var messages = binding.Target.Components.SelectMany(c => c.Kind.Messages.Names).ToList();
                Report(element, scope, $"nothing on {binding.Target.Name} hears \"{binding.Method}\"; its messages are {Listed(messages)}{Hint.Nearest(binding.Method, messages)}");
            }
        foreach (var (component, scope, element) in components)
            foreach (var member in AuthoredType.Of(component.GetType()).Members)
                if (member.IsRequired && IsEmpty(member.Get(component)))
                    Report(element, scope, $"{component.GetType().Name}.{member.Name} has to be filled");
    }

    SceneObject? Locate(Reference reference)
    {
        string text = reference.Text;
        if (text.StartsWith('@'))
        {
            var template = SceneFiles.Template(text[1..]);
            if (template is null)
                Report(reference.Element, reference.Scope, $"there is no template \"{text[1..]}\"{Hint.Nearest(text[1..], SceneFiles.Names("templates"))}");
            return template;
        }
        if (!text.StartsWith('#'))
        {
            Report(reference.Element, reference.Scope, $"\"{text}\" names no object: write #name, #path/below, #. for the own object or @template");
            return null;
        }
        if (text == "#.")
            return reference.From;
        var found = Nearest(reference.From, text[1..]);
        if (found is null)
        {
            var names = new List<string>();
            foreach (var root in roots)
                Collect(root, names);
            Report(reference.Element, reference.Scope, $"there is no object \"{text}\"{Hint.Nearest(text[1..], names)}");
        }
        return found;
    }

    /// <summary>Templates bring the same names many times over: the one with the nearest common ancestor is meant.</summary>
    SceneObject? Nearest(SceneObject from, string path)
    {
        SceneObject? searched = null;
        for (var above = from; above is not null; above = above.Parent)
        {
            if (Below(above, path, searched) is { } found)
                return found;
            searched = above;
        }
        foreach (var root in roots)
            if (Below(root, path, searched) is { } found)
                return found;
        return null;
    }

    static SceneObject? Below(SceneObject item, string path, SceneObject? searched)
    {
        if (ReferenceEquals(item, searched))
            return null;
        if (item.Name == path)
            return item;
        int slash = path.IndexOf('/');
        if (slash > 0 && item.Name.Length == slash && path.StartsWith(item.Name, StringComparison.Ordinal) && item.Child(path[(slash + 1)..]) is { } further)
            return further;
        foreach (var child in item.Children)
            if (Below(child, path, searched) is { } found)
                return found;
        return null;
    }

    static void Collect(SceneObject item, List<string> names)
    {
        names.Add(item.Name);
        foreach (var child in item.Children)
            Collect(child, names);
    }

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
        return text.StartsWith('$') ? Expand(text, element, scope) : text;
    }

    void Report(XElement element, Scope scope, string text)
    {
        // What a template's parameter brought in has to be mended where the template is used.
        string through = "";
        while (scope.SlotScope is { File: not InCode } user && element.Attributes().Any(attribute => attribute.Value.Contains('{')))
        {
            through = $" (through {scope.File})";
            (element, scope) = (scope.Slot!, user);
        }
        findings.Add(new Finding(scope.File, ((IXmlLineInfo)element).LineNumber, text + through));
    }

    static string Listed(IEnumerable<string> names)
    {
        string all = string.Join(", ", names.Distinct());
        return all.Length == 0 ? "nothing" : all;
    }
}
