namespace GlassTide.Engine;

/// <summary>
/// A thing in a scene: a name, a place in the tree, a pose, and components that give it looks and behaviour.
/// <list type="bullet">
/// <item>SceneObject.cs: name, tag, layer, active flag, tree, destruction</item>
/// <item>SceneObject.Pose.cs: position, rotation and scale</item>
/// <item>SceneObject.Components.cs: adding, finding and messaging components</item>
/// <item>SceneObject.Find.cs: finding objects, by path or over all scenes</item>
/// </list>
/// </summary>
public sealed partial class SceneObject : Destroyable
{
    readonly List<SceneObject> children = [];
    bool active = true;
    int layer;

    /// <summary>Makes an object below <paramref name="parent"/>, or at the root of the active scene.</summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent)
        {
            Parent = parent;
            parent.children.Add(this);
            layer = parent.layer;
        }
        else
            Enter(Scenes.Active);
        ActiveInScene = ShouldBeActive;
    }

    SceneObject() => Name = "";

    /// <summary>An object outside of every scene: a template, or a tree still being built. <see cref="Place"/> brings it in.</summary>
    internal static SceneObject Unplaced(string name) => new() { Name = name };

    /// <summary>Case-sensitive; any character goes, "/" and spaces too.</summary>
    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31: which cameras see it. Not inherited after the object is made.</summary>
    public int Layer { get => layer; set => layer = Math.Clamp(value, 0, 31); }

    /// <summary>The object's own flag. It is active in the scene only if all above it are, too.</summary>
    public bool Active
    {
        get => active && !IsDestroyed;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            RefreshActive();
        }
    }

    public bool ActiveInScene { get; private set; }

    public SceneObject? Parent { get; private set; }

    /// <summary>In the order in which they were added.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    /// <summary>The scene it belongs to; null for templates and destroyed objects.</summary>
    public Scene? Scene { get; private set; }

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>
    /// Moves it below another object, or with null to the root of its scene.
    /// Without <paramref name="keepPose"/> the local values stay as they are.
    /// </summary>
    public void SetParent(SceneObject? parent, bool keepPose = true)
    {
        if (IsDestroyed || ReferenceEquals(parent, Parent) && parent)
            return;
        if (parent && parent.IsBelow(this))
        {
            Log.Error($"{Path} cannot go below {parent.Path}: that lies below itself");
            return;
        }
        var pose = (Position, Rotation, WorldScale);
        var scene = parent ? parent.Scene : Scene ?? Scenes.Active;
        Leave();
        Parent = parent ? parent : null;
        if (parent)
        {
            parent.children.Add(this);
            SetScene(scene);
        }
        else
            Enter(scene);
        MovedInTree();
        if (keepPose)
            (Position, Rotation, WorldScale) = pose;
        TellParentsChanged();
        RefreshActive();
    }

    /// <summary>Whether it is <paramref name="other"/> or lies below it.</summary>
    public bool IsBelow(SceneObject other)
    {
        for (var above = this; above is not null; above = above.Parent)
            if (ReferenceEquals(above, other))
                return true;
        return false;
    }

    /// <summary>Lets it and all below it outlive scene loads.</summary>
    public void Survive()
    {
        if (!IsDestroyed && Scene != Scenes.Surviving)
        {
            if (Parent)
                SetParent(null);
            Leave();
            Enter(Scenes.Surviving);
        }
    }

    /// <summary>
    /// A deep copy of this tree with its authored values, below <paramref name="parent"/> or at the root of the active scene. It
    /// keeps the exact name, and its created hooks have run when the call returns, if it is active there.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => Copier.Copy(this, parent);

    public override void DestroyNow()
    {
        if (IsDestroyed || dying)
            return;
        dying = true;
        if (ActiveInScene)
            Deactivate();
        var roots = Parent is null ? Scene?.Roots : null;
        DestroyTree();
        roots?.Remove(this);
        Leave();
    }

    /// <summary>Notifies the active components here and below that what lies above them has changed.</summary>
    internal void TellParentsChanged()
    {
        if (!ActiveInScene)
            return;
        for (int i = 0; i < components.Count; i++)
            components[i].ParentsChanged();
        for (int i = 0; i < children.Count; i++)
            children[i].TellParentsChanged();
    }

    /// <summary>Names from the root down, for messages to people.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public override string ToString() => IsDestroyed ? $"{Name} (destroyed)" : Path;

    bool dying;

    bool ShouldBeActive => active && (Parent is null ? Scene != null : Parent.ActiveInScene);

    void DestroyTree()
    {
        dying = true;
        for (int i = 0; i < children.Count;)
        {
            var child = children[i];
            child.DestroyTree();
            i = After(children, i, child);
        }
        for (int i = 0; i < components.Count;)
        {
            var component = components[i];
            component.Die();
            i = After(components, i, component);
        }
        // Whoever still refers to one destroyed object keeps no others in memory.
        components.Clear();
        children.Clear();
        IsDestroyed = true;
        ActiveInScene = false;
        Scene = null;
    }

    void Enter(Scene? scene)
    {
        scene?.Roots.Add(this);
        SetScene(scene);
    }

    void Leave()
    {
        if (Parent is not null)
            Parent.children.Remove(this);
        else
            Scene?.Roots.Remove(this);
        Parent = null;
    }

    void SetScene(Scene? scene)
    {
        if (Scene == scene)
            return;
        Scene = scene;
        foreach (var child in children)
            child.SetScene(scene);
    }

    /// <summary>Puts a tree that was built outside into a scene and wakes it.</summary>
    internal void Place(SceneObject? parent, Scene? scene = null)
    {
        if (parent)
        {
            Parent = parent;
            parent.children.Add(this);
            SetScene(parent.Scene);
        }
        else
            Enter(scene ?? Scenes.Active);
        MovedInTree();
        RefreshActive();
    }

    /// <summary>For builders of trees outside of scenes.</summary>
    internal void AddChild(SceneObject child)
    {
        child.Parent = this;
        children.Add(child);
    }

    internal void RefreshActive()
    {
        bool should = ShouldBeActive;
        if (should == ActiveInScene)
            return;
        if (should)
            Activate();
        else
            Deactivate();
    }

    void Activate()
    {
        ActiveInScene = true;
        RefreshBelow(true);
    }

    void Deactivate()
    {
        ActiveInScene = false;
        RefreshBelow(false);
    }

    void RefreshBelow(bool nowActive)
    {
        // Hooks may add, destroy, move or switch what comes next, so every step looks again.
        for (int i = 0; i < components.Count && ActiveInScene == nowActive;)
        {
            var component = components[i];
            component.RefreshRunning();
            if (!nowActive)
                component.EndTasks();
            i = After(components, i, component);
        }
        for (int i = 0; i < children.Count && ActiveInScene == nowActive;)
        {
            var child = children[i];
            child.RefreshActive();
            i = After(children, i, child);
        }
    }

    /// <summary>
    /// The next place in a list whose items run hooks:
    /// one that has left it, or let another leave, must not make the next one be passed over.
    /// </summary>
    static int After<T>(List<T> list, int place, T done) where T : class => place < list.Count && ReferenceEquals(list[place], done) ? place + 1 : place;
}
