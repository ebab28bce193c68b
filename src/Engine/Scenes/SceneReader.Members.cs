/*
 * Turns an XML element into a component on its owner, and attributes and nested elements into the
 * values of its authored members. ReadComponent makes and attaches the component, then ReadMembers
 * runs once for each style and once for the element itself. ReadMembers finds members by name and
 * hands the expanded text to ReadValue, directly or through ReadItem for lists and arrays; nested
 * records go through ReadMembers again. References to objects are only noted in the references
 * list, to be set later. A fault is reported and reading goes on with the next value.
 */
using System.Collections;
using System.Xml.Linq;

namespace GlassTide.Engine;

// Components and their fields, from attributes and nested elements.
sealed partial class SceneReader
{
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
            // Reflection wraps what a constructor throws: the inner exception has the message that
            // helps.
            Report(element, scope, $"{name} could not be made: {(e.InnerException ?? e).Message}");
            return;
        }
        owner.Attach(component);
        // A component with a member of its own called style keeps the attribute for that member.
        if (element.Attribute("style") is { } style && AuthoredType.Of(type).Find("style") == null)
        {
            // Of several styles the later ones win.
            foreach (string wanted in Expand(style.Value, element, scope).Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (Styles.Set(wanted) is { } set)
                    ReadMembers(set, component, owner, new Scope("style.xml", []), skip: "name");
                else
                    Report(element, scope, $"style.xml has no style \"{wanted}\"{Hint.Nearest(wanted, Styles.SetNames)}");
        }
        // After the styles, so that the element's own values replace theirs. Items of lists and
        // arrays are added behind those of the styles instead.
        ReadMembers(element, component, owner, scope, skip: "style");
        components.Add((component, scope, element));
    }

    /// <summary>
    /// Zero and false count as filled.
    /// </summary>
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
            // For a list or array, white space parts the items: "a b c" appends three.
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
            // For a list or array, each nested element is one item, so the same name may be
            // repeated.
            var itemType = member.ItemType ?? member.Type;
            if (child.Attribute("value") is { } value && AuthoredType.Of(itemType).Find("value") == null)
            {
                // Not split here: an item written this way may contain spaces.
                string text = Expand(value.Value, child, scope);
                if (member.ItemType == null)
                    ReadValue(member.Type, text, read => Set(member, target, read, child, scope), owner, child, scope, member);
                else
                    ReadItem(member, target, text, owner, child, scope);
            }
            else if (itemType.IsDefined(typeof(SceneRecordAttribute), true))
            {
                // A new record replaces one that the member already held, so nothing from a style
                // or default is mixed in.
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
        // The place is taken before the value is known, so items keep the order of the file even
        // where references arrive later. Value types start with their default, other items with
        // null, and stay so if the text cannot be read.
        int index = Append(member, target, member.ItemType!.IsValueType ? Activator.CreateInstance(member.ItemType) : null);
        ReadValue(member.ItemType!, text, value => ((IList)member.Get(target)!)[index] = value, owner, element, scope, member);
    }

    /// <summary>Makes room for one more item and returns its place; references fill it later.</summary>
    static int Append(AuthoredMember member, object target, object? item)
    {
        var list = (IList?)member.Get(target);
        if (member.Type.IsArray)
        {
            // Arrays cannot grow: one of two items is exchanged for one of three, and the new
            // item's index is 2. Whoever sets an item later must therefore get the array from the
            // member again, as ReadItem does.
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

    /// <summary>
    /// Calls set at once for plain values and bindings, later for references, and not at all for an
    /// empty reference or a text that cannot be read; the member then keeps what it had.
    /// </summary>
    void ReadValue(Type type, string text, Action<object> set, SceneObject owner, XElement element, Scope scope, AuthoredMember member)
    {
        if (type == typeof(Binding))
        {
            // A template's parameter that nobody has filled.
            if (text.Length == 0)
                return;
            // "#MenuTop.OnTapTab(2)" gives the target "#MenuTop", the method "OnTapTab" and the
            // int 2; a bare "OnTap" gets the target "#.". The binding is set right away, and only
            // its Target waits for the reference.
            var (target, method, argument) = Binding.Split(text);
            var binding = new Binding { Method = method, Argument = argument };
            set(binding);
            references.Add(new Reference(owner, typeof(Binding), target, found => binding.Target = (SceneObject)found, scope, element));
            bindings.Add((binding, scope, element));
        }
        else if (type.IsSubclassOf(typeof(Destroyable)))
        {
            if (text.Length > 0)
                references.Add(new Reference(owner, type, text, set, scope, element));
        }
        else if (ValueReader.Read(type, text, out string? fault) is { } value)
        {
            set(value);
            // An unknown name is reported, but the member keeps it.
            if (member.NamedKind != null && value is string name && ContentNames.Fault(member.NamedKind, name) is { } unknown)
                Report(element, scope, $"{member.Name}: {unknown}");
        }
        else
            Report(element, scope, $"{member.Name}: {fault}");
    }

    /// <summary>
    /// Property setters may throw. The catch is in here, not around ReadValue, so that it also
    /// covers references, which are set after ReadValue has returned.
    /// </summary>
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
}
