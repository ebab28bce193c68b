namespace GlassTide.Engine;

/// <summary>Orders the frame updates of a component class: lower numbers first, 0 where nothing is said, then order of making.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UpdateOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>
/// A piece of looks or behaviour on one <see cref="SceneObject"/>. Override the hooks you need; one that fails is logged and
/// disturbs nothing else. A constructor sees no owner and no scene fields: start in <see cref="OnCreated"/>.
/// </summary>
public abstract class Component : Destroyable
{
    bool enabled = true;
    bool dead;

    protected Component() => Kind = ComponentKind.Of(GetType());

    internal ComponentKind Kind { get; }
    /// <summary>The created hook has run, or is running.</summary>
    internal bool IsCreated { get; private set; }

    internal bool Started { get; private set; }
    internal bool WaitsForStart { get; set; }
    internal int OpenTasks { get; set; }

    public SceneObject Owner { get; internal set; } = null!;

    /// <summary>The component's own flag.</summary>
    public bool Enabled
    {
        get => enabled && !IsDestroyed;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (Owner is not null)
                RefreshRunning();
            EnabledChanged();
        }
    }

    /// <summary>Enabled, on an object that is active in the scene: it gets frame updates.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Once, inside the call that made it active for the first time, with all scene fields filled; also when it is disabled.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }
    protected virtual void OnDisabled() { }

    /// <summary>Once, before its first frame update.</summary>
    protected virtual void OnStarted() { }

    protected virtual void OnUpdate() { }

    /// <summary>After all frame updates and tasks.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>Once; only for a component that was created.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>The window lost the focus or was minimised, or is back.</summary>
    protected virtual void OnPaused(bool paused) { }

    /// <summary>The program ends. What is started here gets the frames that it needs if <see cref="IsFinishing"/> asks for them.</summary>
    protected virtual void OnQuitting() { }

    /// <summary>Something is on its way that the program has to finish before it ends, such as a save.</summary>
    protected internal virtual bool IsFinishing => false;

    /// <summary>A scene took the place of the others.</summary>
    protected virtual void OnSceneLoaded(string scene) { }

    /// <summary>Starts a task. Its first step runs inside this call.</summary>
    public GameTask StartTask(System.Collections.IEnumerator steps) => Tasks.Start(this, steps);

    /// <summary>Ends all tasks of this component that run the method of that name.</summary>
    public void StopTask(string method) => Tasks.Stop(this, method);

    public void StopTasks() => Tasks.Stop(this, null);

    /// <summary>Sends a message to this component alone after that many scaled seconds, even while it is disabled.</summary>
    public void CallLater(string method, float seconds, object? argument = null) => Tasks.CallLater(this, method, seconds, argument);

    /// <summary>Forgets what <see cref="CallLater"/> has waiting: one method, or all.</summary>
    public void CancelCalls(string? method = null) => Tasks.CancelCalls(this, method);

    public T? Get<T>() where T : class => Owner.Get<T>();

    /// <summary>Calls a method marked <see cref="MessageAttribute"/> on this component alone; says whether it has one.</summary>
    public bool Receive(string method, object? argument = null) => !IsDestroyed && Kind.Messages.Call(this, method, argument);

    public override void DestroyNow()
    {
        if (dead)
            return;
        Owner.Detach(this);
        Die();
    }

    public override string ToString() => $"{GetType().Name} on {Owner?.ToString() ?? "nothing"}";

    internal void RefreshRunning()
    {
        if (Owner.ActiveInScene && !IsCreated && !dead)
        {
            IsCreated = true;
            Run(static self => self.OnCreated(), nameof(OnCreated));
        }
        bool should = enabled && !dead && Owner.ActiveInScene;
        if (should == IsRunning)
            return;
        IsRunning = should;
        RunningChanged();
        if (should)
        {
            Updates.Add(this);
            Run(static self => self.OnEnabled(), nameof(OnEnabled));
        }
        else
            Run(static self => self.OnDisabled(), nameof(OnDisabled));
    }

    /// <summary>For engine components that are listed somewhere while they run; game code has the enabled and disabled hooks.</summary>
    internal virtual void RunningChanged() { }

    /// <summary>The own flag was switched, also on an inactive object.</summary>
    internal virtual void EnabledChanged() { }

    /// <summary>Something above the object is no longer what it was, while the object is active.</summary>
    internal virtual void ParentsChanged() { }

    /// <summary>Gives back what it holds, whether it was ever created or not.</summary>
    internal virtual void LetGo() { }

    internal void Die()
    {
        if (dead)
            return;
        dead = true;
        RefreshRunning();
        EndTasks();
        CancelCalls();
        if (IsCreated)
            Run(static self => self.OnDestroyed(), nameof(OnDestroyed));
        LetGo();
        IsDestroyed = true;
        Updates.SomeoneDied();
    }

    internal void EndTasks()
    {
        if (OpenTasks > 0)
            Tasks.Stop(this, null);
    }

    internal void Start()
    {
        Started = true;
        if (Kind.Starts)
            Run(static self => self.OnStarted(), nameof(OnStarted));
    }

    internal void Pause(bool paused) => Run(self => self.OnPaused(paused), nameof(OnPaused));
    internal void Quit() => Run(static self => self.OnQuitting(), nameof(OnQuitting));
    internal void SceneLoaded(string scene) => Run(self => self.OnSceneLoaded(scene), nameof(OnSceneLoaded));

    // The two that run every frame go without a delegate.
    internal void Update()
    {
        long since = SlowFrame.Now;
        try { OnUpdate(); } catch (Exception e) { Fail(nameof(OnUpdate), e); }
        SlowFrame.Blame(since, this, nameof(OnUpdate));
    }

    internal void LateUpdate()
    {
        long since = SlowFrame.Now;
        try { OnLateUpdate(); } catch (Exception e) { Fail(nameof(OnLateUpdate), e); }
        SlowFrame.Blame(since, this, nameof(OnLateUpdate));
    }

    /// <summary>The hook is given its component, so that the frequent ones are static lambdas and allocate nothing.</summary>
    void Run(Action<Component> hook, string name)
    {
        // Whoever notifies all components may come to one that another's hook has just destroyed.
        if (IsDestroyed)
            return;
        long since = SlowFrame.Now;
        try
        {
            hook(this);
        }
        catch (Exception e)
        {
            Fail(name, e);
        }
        SlowFrame.Blame(since, this, name);
    }

    void Fail(string hook, Exception e) => Log.Error($"{this}, {hook}", e);
}
