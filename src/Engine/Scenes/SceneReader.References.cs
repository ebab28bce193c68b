/*
 * Finishes a scene once its objects stand: Resolve gives each waiting reference the object or
 * component it names, then checks the messages of bindings and the members of components. Locate
 * turns the written text into an object, with Nearest climbing from the asking object and Below
 * searching downwards. The checks have to come after the references, because they look at targets
 * and required members that a reference may just have filled. Faults go to Report and the pass
 * continues with the next entry.
 */
using System.Reflection;
using System.Xml.Linq;

namespace GlassTide.Engine;

// References to objects, the messages of bindings and required fields: they wait until the whole scene is there.
sealed partial class SceneReader
{
    /// <summary>The messages of all components; only the checker sets it.</summary>
    public IReadOnlySet<string>? KnownMessages { get; init; }

    void Resolve()
    {
        foreach (var reference in references)
        {
            // Locate has already reported why it found nothing, so a second finding here would
            // only repeat it.
            if (Locate(reference) is not { } found)
                continue;
            // These two take the object itself. Any other type takes the object's first component
            // that is an instance of it, so a base class or an interface matches too.
            if (reference.Wanted == typeof(SceneObject) || reference.Wanted == typeof(Binding))
                reference.Set(found);
            else if (found.Components.FirstOrDefault(reference.Wanted.IsInstanceOfType) is { } component)
                reference.Set(component);
            else
                Report(reference.Element, reference.Scope,
                    $"{reference.Text} has no {reference.Wanted.Name}; it has {Listed(found.Components.Select(c => c.GetType().Name))}");
        }
        foreach (var (binding, scope, element) in bindings)
            CheckMessage(binding.Target, binding.Method, element, scope);
        foreach (var (component, scope, element) in components)
            CheckMembers(component, element, scope);
    }

    void CheckMembers(Component component, XElement element, Scope scope)
    {
        var type = AuthoredType.Of(component.GetType());
        foreach (var member in type.Members)
        {
            if (member.IsRequired && IsEmpty(member.Get(component)))
                Report(element, scope, $"{component.GetType().Name}.{member.Name} has to be filled");
            if (member.MessageTarget == null || member.Get(component) is not string { Length: > 0 } message)
                continue;
            // A receiver that is set can be asked directly; this also covers one that a reference
            // has filled a moment ago in Resolve.
            if (type.Find(member.MessageTarget)?.Get(component) is SceneObject target)
                CheckMessage(target, message, element, scope);
            // Code sets the receiver later, so only the name can be checked. That reads every class: too slow for a running game.
            else if (KnownMessages is { } known && !known.Contains(message))
                Report(element, scope, $"{member.Name}: no component handles \"{message}\"{Hint.Nearest(message, known)}");
        }
    }

    void CheckMessage(SceneObject? target, string message, XElement element, Scope scope)
    {
        // Without a target there is nothing to check, and one component that has the message is
        // enough.
        if (target is null || target.Components.Any(c => c.Kind.Messages.Has(message)))
            return;
        var messages = target.Components.SelectMany(c => c.Kind.Messages.Names).ToList();
        const BindingFlags Anywhere = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        // A member of that name, even a private one, means that only the mark is missing;
        // otherwise the finding lists what the object does hear.
        string remedy = target.Components.FirstOrDefault(c => c.GetType().GetMember(message, Anywhere).Length > 0) is { } forgetful
            ? $"mark {forgetful.GetType().Name}.{message} with [Message]"
            : $"its messages are {Listed(messages)}{Hint.Nearest(message, messages)}";
        Report(element, scope, $"nothing on {target.Name} hears \"{message}\"; {remedy}");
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
        // Has to come before Nearest, which would look for an object named ".".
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
        // The subtree that the previous step went through, so that each step up searches only what
        // is new. With two lamps that each have a "bulb", a component in the second lamp finds its
        // own bulb before the climb reaches the first.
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
        // The whole path is tried as a name first, then as a parent's name with the rest below it.
        if (item.Name == path)
            return item;
        int slash = path.IndexOf('/');
        // For "door/handle" the slash is at 4, so only an item whose name is exactly "door" is
        // asked for its child "handle". If it has none, the search goes on among its children.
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
}
