namespace GlassTide;

/// <summary>
/// Plays the tweens of its object by groups: those of one group begin anew, all others stand still. Screens use 1 to show and 3
/// to hide; group 0 runs when the control is made. Put it before the tweens that it drives, or they begin on their own.
/// </summary>
public abstract class TweenCtrlBase : Component, ITweenGroups
{
    /// <summary>Without any in the scene file: all on the same object.</summary>
    public Tween[]? tws;

    /// <summary>The group being played: shown and settled is 1 while <see cref="IsExec"/> is false.</summary>
    [NotAuthored] public int plyGN;

    int nxtGN = -1;
    float dura1 = -1;

    /// <summary>The group last asked for, 0 at first, -1 after a stop. Another number written here plays the last group again.</summary>
    [NotAuthored] public int curGN { get; set; }

    /// <summary>In the frame update that carries a request out.</summary>
    public event Action<int>? GroupBegun;

    /// <summary>Whether its next frame update will begin a group.</summary>
    public bool IsPending => curGN != plyGN || nxtGN != -1;

    /// <summary>Begins with the next frame update: of several requests in a frame the last one counts.</summary>
    public void Play(int gn) => Play(gn, -1);

    /// <summary>Every tween of the group takes that many seconds, also in later plays.</summary>
    public void Play(int gn, float duration)
    {
        curGN = plyGN = nxtGN = gn;
        dura1 = duration;
    }

    [Message] public void PlayGroup(int gn) => Play(gn);
    public void PlayGroup(int gn, float duration) => Play(gn, duration);
    [Message] public void Next() => Play(curGN + 1);

    /// <summary>At once: the group's tweens go back to their beginning and stay there.</summary>
    public void Stop(int gn)
    {
        nxtGN = curGN = plyGN = -1;
        foreach (var tween in tws ?? [])
            if (tween && tween.Group == gn)
            {
                tween.Reset();
                tween.Enabled = false;
            }
    }

    /// <summary>At once: back to the state of rest.</summary>
    public void Init()
    {
        tws ??= [.. Owner.Components.OfType<Tween>()];
        Apply(0, -1);
        nxtGN = -1;
    }

    /// <summary>Whether a request waits or a tween that ends is under way; those that run for ever do not count.</summary>
    public bool IsExec()
    {
        if (IsPending)
            return true;
        foreach (var tween in tws ?? [])
            if (tween && tween.Style == TweenStyle.Once && tween.Enabled)
                return true;
        return false;
    }

    [Message] public void Dest() => Owner.Destroy();

    protected override void OnCreated() => Init();

    protected override void OnUpdate()
    {
        int group = curGN == plyGN ? nxtGN : plyGN;
        if (group == -1)
            return;
        Apply(group, dura1);
        nxtGN = -1;
        dura1 = -1;
        GroupBegun?.Invoke(group);
    }

    void Apply(int group, float duration)
    {
        curGN = plyGN = group;
        foreach (var tween in tws!)
        {
            if (!tween)
                continue;
            if (tween.Group != group)
            {
                tween.Enabled = false;
                continue;
            }
            if (duration >= 0)
                tween.Duration = duration;
            tween.Play();
        }
    }
}

/// <summary>The control that screens use.</summary>
public class TweenCtrl : TweenCtrlBase;

/// <summary>The control of what scripts show: a request may name the one object that it is meant for.</summary>
public class TweenCtrln : TweenCtrlBase
{
    public void Play(int gn, string? name) => Play(gn, -1, name);

    /// <summary>The state of rest is for everybody, whoever is named.</summary>
    public void Play(int gn, float duration, string? name)
    {
        if (gn == 0 || string.IsNullOrEmpty(name) || name == Owner.Name)
            Play(gn, duration);
    }

    /// <summary>Whether the object or one above it has that name.</summary>
    public static bool isExistNameIn(SceneObject? go, string name) => go && (go.Name == name || isExistNameIn(go.Parent, name));
}
