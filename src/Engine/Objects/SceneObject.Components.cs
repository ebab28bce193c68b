namespace GlassTide.Engine;

public sealed partial class SceneObject
{
    readonly List<Component> components = [];

    public IReadOnlyList<Component> Components => components;

    /// <summary>Adds a component. Its fields are filled by <paramref name="fill"/> before the created hook sees them.</summary>
    public T Add<T>(Action<T>? fill = null) where T : Component, new()
    {
        var component = new T();
        fill?.Invoke(component);
        Attach(component);
        component.RefreshRunning();
        return component;
    }

    public Component Add(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        component.RefreshRunning();
        return component;
    }

    /// <summary>The first component of that type or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component && component is T found)
                return found;
        return null;
    }

    /// <summary>The first on this object or below it, depth first.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        return inactiveToo || ActiveInScene ? FirstBelow<T>(inactiveToo) : null;
    }

    /// <summary>All on this object and below it, depth first.</summary>
    public List<T> GetAllBelow<T>(bool inactiveToo = false) where T : class => GetAllBelow(new List<T>(), inactiveToo);

    /// <summary>The same into a list that is emptied first: for code of every frame.</summary>
    public List<T> GetAllBelow<T>(List<T> found, bool inactiveToo = false) where T : class
    {
        found.Clear();
        if (inactiveToo || ActiveInScene)
            Collect(found, inactiveToo);
        return found;
    }

    /// <summary>The nearest on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var above = this; above is not null; above = above.Parent)
            if (above.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Calls the method marked <see cref="MessageAttribute"/> on every component here, enabled or not. Nobody listening is no error.</summary>
    public void Send(string method, object? argument = null)
    {
        for (int i = 0; i < components.Count;)
        {
            var component = components[i];
            component.Receive(method, argument);
            i = After(components, i, component);
        }
    }

    /// <summary>The same for a message that must be handled: the log says when it is not.</summary>
    public void SendRequired(string method, object? argument = null)
    {
        if (!IsDestroyed && !components.Exists(component => component.Kind.Messages.Has(method)))
            Log.WarnOnce($"Nothing on {this} hears \"{method}\": one of its components needs a method of that name, marked [Message]");
        Send(method, argument);
    }

    internal void Attach(Component component)
    {
        component.Owner = this;
        components.Add(component);
    }

    internal void Detach(Component component) => components.Remove(component);

    // Children are asked for their own flag: in a created hook those below are about to wake, and count.
    internal void Collect<T>(List<T> found, bool inactiveToo) where T : class
    {
        foreach (var component in components)
            if (component && component is T match)
                found.Add(match);
        foreach (var child in children)
            if (inactiveToo || child.Active)
                child.Collect(found, inactiveToo);
    }

    T? FirstBelow<T>(bool inactiveToo) where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
            if ((inactiveToo || child.Active) && child.FirstBelow<T>(inactiveToo) is { } found)
                return found;
        return null;
    }
}
