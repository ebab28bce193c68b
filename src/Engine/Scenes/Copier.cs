/*
 * Copies an object tree in two passes. Grow first makes every object and component of the copy and
 * notes each pair, old to new, in twins. Only then does Fill carry the authored values over,
 * because a component may refer to one that comes later in the tree. Twin decides for each value
 * whether it is shared, copied or exchanged for its counterpart.
 */
using System.Collections;

namespace GlassTide.Engine;

/// <summary>
/// Deep copies of object trees with their authored values. References to something inside the tree point into the copy,
/// references to the outside stay.
/// </summary>
static class Copier
{
    public static SceneObject Copy(SceneObject source, SceneObject? parent)
    {
        var twins = new Dictionary<Destroyable, Destroyable>();
        var copy = Grow(source, twins);
        // The plain values of scene objects were already set by Grow, so only components are left
        // to fill.
        foreach (var (old, twin) in twins)
            if (old is Component)
                Fill(old, twin, twins);
        // Placed last, when all values and references are in.
        copy.Place(parent);
        return copy;
    }

    static SceneObject Grow(SceneObject source, Dictionary<Destroyable, Destroyable> twins)
    {
        var copy = SceneObject.Unplaced(source.Name);
        copy.Tag = source.Tag;
        copy.Layer = source.Layer;
        copy.Active = source.Active;
        copy.LocalPosition = source.LocalPosition;
        copy.LocalRotation = source.LocalRotation;
        copy.LocalScale = source.LocalScale;
        twins[source] = copy;
        foreach (var component in source.Components)
        {
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            copy.Attach(twin);
            twins[component] = twin;
        }
        foreach (var child in source.Children)
            copy.AddChild(Grow(child, twins));
        return copy;
    }

    static void Fill(object source, object copy, Dictionary<Destroyable, Destroyable> twins)
    {
        foreach (var member in AuthoredType.Of(source.GetType()).Members)
            member.Set(copy, Twin(member.Get(source), twins));
    }

    static object? Twin(object? value, Dictionary<Destroyable, Destroyable> twins)
    {
        switch (value)
        {
            case Destroyable thing:
                // Not in twins means outside the copied tree: the reference stays as it is.
                return twins.GetValueOrDefault(thing, thing);
            case null or string or ValueType:
                return value;
            case Array array:
                var newArray = Array.CreateInstance(array.GetType().GetElementType()!, array.Length);
                for (int i = 0; i < array.Length; i++)
                    newArray.SetValue(Twin(array.GetValue(i), twins), i);
                return newArray;
            case IList list:
                // Made from the list's own type, since the member takes no other; the items go
                // through Twin one by one.
                var newList = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (object? item in list)
                    newList.Add(Twin(item, twins));
                return newList;
            // Records are not noted in twins: one that two members share becomes two copies. An
            // object of any other class is shared with the source.
            default:
                if (!value.GetType().IsDefined(typeof(SceneRecordAttribute), true))
                    return value;
                object record = Activator.CreateInstance(value.GetType())!;
                Fill(value, record, twins);
                return record;
        }
    }
}
