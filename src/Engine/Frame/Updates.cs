namespace GlassTide.Engine;

/// <summary>
/// Who gets frame updates, in order of class number, then of making. A component made in the middle of a frame is started and
/// updated before that frame is drawn: <see cref="CatchUp"/> sees to it after every pass that may make some.
/// </summary>
static class Updates
{
    static readonly List<Component> Started = [];
    static readonly List<Component> Waiting = [];
    static readonly List<Component> Batch = [];
    static bool someDied;

    static readonly Comparison<Component> InOrder = static (a, b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Serial.CompareTo(b.Serial);

    /// <summary>Called each time a component begins to run.</summary>
    public static void Add(Component component)
    {
        if (!component.Started && !component.WaitsForStart)
        {
            component.WaitsForStart = true;
            Waiting.Add(component);
        }
    }

    /// <summary>Comes before the pointer's events, so that a tap in a scene's first frame meets only what has started.</summary>
    public static void Start()
    {
        while (StartWaiting()) { }
    }

    public static void Update()
    {
        Start();
        for (int i = 0; i < Started.Count; i++)
            if (Started[i].Kind.Updates && Started[i].IsRunning)
                Started[i].Update();
        CatchUp(late: false);
    }

    public static void LateUpdate()
    {
        for (int i = 0; i < Started.Count; i++)
            if (Started[i].Kind.LateUpdates && Started[i].IsRunning)
                Started[i].LateUpdate();
        CatchUp(late: true);
    }

    /// <summary>Starts and updates what was made since the last pass, and what that makes, too.</summary>
    public static void CatchUp(bool late)
    {
        while (StartWaiting())
        {
            foreach (var component in Batch)
                if (component.Kind.Updates && component.IsRunning && component.Started)
                    component.Update();
            if (!late)
                continue;
            foreach (var component in Batch)
                if (component.Kind.LateUpdates && component.IsRunning && component.Started)
                    component.LateUpdate();
        }
    }

    public static void SomeoneDied() => someDied = true;

    public static void Tidy()
    {
        if (someDied)
            Started.RemoveAll(static component => component.IsDestroyed);
        someDied = false;
    }

    public static void Reset()
    {
        Started.Clear();
        Waiting.Clear();
        Batch.Clear();
    }

    /// <summary>A fight starts effects all the time: sorting the whole list for each would cost more than their updates.</summary>
    static void InsertInOrder(Component component)
    {
        int place = Started.Count;
        while (place > 0 && InOrder(Started[place - 1], component) > 0)
            place--;
        Started.Insert(place, component);
    }

    /// <summary>Starts those who wait; <see cref="Batch"/> then holds them. Start hooks may make more: ask again.</summary>
    static bool StartWaiting()
    {
        Batch.Clear();
        if (Waiting.Count == 0)
            return false;
        Waiting.Sort(InOrder);
        Batch.AddRange(Waiting);
        Waiting.Clear();
        foreach (var component in Batch)
        {
            component.WaitsForStart = false;
            // Switched off again meanwhile: it comes back when it runs again.
            if (!component.IsRunning)
                continue;
            component.Start();
            if (component.Kind.Updates || component.Kind.LateUpdates)
                InsertInOrder(component);
        }
        return true;
    }
}
