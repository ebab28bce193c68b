namespace GlassTide.Engine;

/// <summary>Where an <see cref="Animator"/> is. <paramref name="Time"/> counts lengths of the state: 1 is its end, 2.5 the middle of the third round.</summary>
public readonly record struct AnimatorPlace(string Path, int Hash, string Tag, float Time);

/// <summary>
/// A state machine that plays clips: set numbers, flags and triggers, and ask where it is. What is set takes effect after the frame
/// updates. It runs without a window, and its time goes on when nobody sees it.
/// </summary>
[UpdateOrder(-200)]
public sealed class Animator : Mover
{
    readonly Dictionary<string, int> numbers = [];
    readonly HashSet<string> triggers = [];
    readonly List<string> clips = [];
    AnimatorController? controller;
    Stay now, next;
    string? unknown;
    float fade, faded;
    bool isNews;

    /// <summary>One visit to a state.</summary>
    struct Stay
    {
        public AnimatorState? State;
        public string Path;
        public int Hash;
        public Played Played;
    }

    /// <summary>For scene files: which of the loaded controllers it begins with.</summary>
    [Names("animator")]
    public string ControllerName
    {
        get;
        set
        {
            field = value;
            // At once: a template is read while its bundle is open, but may be copied when it is closed.
            if (AnimatorController.Library.Has(value))
                Controller = AnimatorController.Library.Find(value);
        }
    } = "";

    /// <summary>Setting one, even the same, forgets all numbers and triggers and begins at its start state.</summary>
    [Authored]
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            controller = value?.Bind();
            Restart();
        }
    }

    /// <summary>During a fade still the state that is being left.</summary>
    public AnimatorPlace Current => Place(now);

    /// <summary>The state that it fades into; the empty place when there is none.</summary>
    public AnimatorPlace Next => Place(next);

    public bool IsChanging => next.State != null;

    /// <summary>The names of the clips that are playing now: one, or two during a fade.</summary>
    public IReadOnlyList<string> Clips => clips;

    /// <summary>A number for a path or tag, always the same: comparing it is cheaper than comparing texts.</summary>
    public static int Hash(string text)
    {
        uint hash = 2166136261;
        foreach (char letter in text)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    public void Set(string name, int value)
    {
        numbers[name] = value;
        isNews = true;
    }

    public void Set(string name, bool value) => Set(name, value ? 1 : 0);

    public int GetInt(string name) => numbers.GetValueOrDefault(name);

    public bool GetBool(string name) => GetInt(name) != 0;

    /// <summary>Stays set until a change uses it up, unless the controller lets the latest trigger win.</summary>
    public void Trigger(string name)
    {
        if (controller == null)
            return;
        if (controller.LatestTriggerWins)
        {
            if (controller.Knows(name) && !Allows(name))
                return;
            triggers.Clear();
            unknown = null;
        }
        if (controller.Knows(name))
            triggers.Add(name);
        else if (controller.Fallback != null)
            unknown = name;
        else
            Log.WarnOnce($"Animator controller {controller.Name} knows no trigger \"{name}\" and names no fallback state");
        isNews = true;
    }

    /// <summary>Back to the start state, with nothing set.</summary>
    public void Restart()
    {
        Leave(now.Played.Clip);
        Leave(next.Played.Clip);
        numbers.Clear();
        triggers.Clear();
        unknown = null;
        next = default;
        // Its clip is looked up with the first step: the figure may not have its model yet.
        now = controller == null ? default : new Stay { State = controller.Start, Path = controller.Start.Path, Hash = Hash(controller.Start.Path) };
        isNews = true;
        clips.Clear();
    }

    internal override void Pose(Rig rig) => Mix(rig, now.Played, next.Played, IsChanging ? faded / fade : 0);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (controller == null)
            Controller = AnimatorController.Library.Find(ControllerName);
    }

    protected override void OnLateUpdate()
    {
        if (now.State == null)
            return;
        if (clips.Count == 0)
        {
            now.Played = Play(now.State);
            NameClips();
        }
        // The game must have seen the end before the next state may begin. The end of a state that is being left says nothing of the next.
        bool wasOver = now.Played.IsOver && !IsChanging;
        if (!IsChanging)
            Advance(ref now);
        else
        {
            now.Played.Seconds += Clock.Delta;
            faded += Clock.Delta;
            Advance(ref next);
            if (IsChanging && faded >= fade)
                Arrive();
        }
        if (now.State != null && !IsChanging)
            Choose(wasOver);
    }

    void Advance(ref Stay stay)
    {
        float before = stay.Played.Seconds, after = stay.Played.Seconds += Clock.Delta;
        float length = stay.Played.Length;
        bool loops = stay.Played.Loops;
        foreach (var message in stay.State!.Messages)
        {
            float at = message.At;
            if (loops)
                at += MathF.Max(0, MathF.Ceiling((before - at) / length)) * length;
            if (at >= before && at < after)
                Owner.Send(message.Send, message.With);
        }
    }

    void Choose(bool wasOver)
    {
        if (isNews)
        {
            isNews = false;
            foreach (var change in controller!.Changes)
            {
                if (!Fits(change))
                    continue;
                if (change.Trigger != null)
                    triggers.Remove(change.Trigger);
                // Told to do what it does all the time anyway.
                if (change.ToState == now.State && now.State.Loop)
                    continue;
                Go(change.ToState, change.ToState.Path, change.Fade);
                return;
            }
            if (unknown != null)
            {
                var fallback = controller.Fallback!;
                Go(fallback, fallback.Path.Replace("{trigger}", unknown), fallback.Fade);
                unknown = null;
                return;
            }
        }
        if (wasOver && now.State!.NextState is { } then)
            Go(then, then.Path, now.State.Fade);
    }

    bool Fits(AnimatorChange change)
    {
        if (change.FromState != null && change.FromState != now.State)
            return false;
        if (change.Trigger != null ? !triggers.Contains(change.Trigger) : change.ToState == now.State)
            return false;
        return ConditionsHold(change);
    }

    bool Allows(string trigger)
    {
        foreach (var change in controller!.Changes)
            if (change.Trigger == trigger && ConditionsHold(change))
                return true;
        return false;
    }

    bool ConditionsHold(AnimatorChange change)
    {
        foreach (var (name, value) in change.If)
            if (GetInt(name) != value)
                return false;
        return true;
    }

    void Go(AnimatorState state, string path, float seconds)
    {
        next = new Stay { State = state, Path = path, Hash = Hash(path), Played = Play(state) };
        fade = seconds;
        faded = 0;
        if (seconds <= 0)
            Arrive();
        else
            NameClips();
    }

    void Arrive()
    {
        Leave(now.Played.Clip);
        now = next;
        next = default;
        // Something may have been set meanwhile, or fit only the new state.
        isNews = true;
        NameClips();
    }

    Played Play(AnimatorState state) => new(controller!.ClipOf(state, Rig.Figure?.Model), state.Loop);

    void NameClips()
    {
        clips.Clear();
        clips.Add(now.Played.Clip?.Name ?? now.Path);
        if (IsChanging)
            clips.Add(next.Played.Clip?.Name ?? next.Path);
    }

    static AnimatorPlace Place(in Stay stay) =>
        stay.State == null
            ? new AnimatorPlace("", 0, "", 0)
            : new AnimatorPlace(stay.Path, stay.Hash, stay.State.Tag, stay.Played.Seconds / stay.Played.Length);
}
