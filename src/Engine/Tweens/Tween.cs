using System.Diagnostics.CodeAnalysis;

namespace GlassTide.Engine;

public enum TweenStyle { Once, Loop, PingPong }

/// <summary>
/// Moves one value of its object over time while it is enabled. It runs on when the game's time stands still, unless told
/// otherwise: menus move over a paused fight.
/// </summary>
public abstract class Tween : Component
{
    float part, waited;
    bool backwards, finishing;

    public float Duration { get; set; } = 1;

    /// <summary>Seconds before it begins; until then it leaves the value alone.</summary>
    public float Delay { get; set; }

    public Curve Curve { get; set; }

    /// <summary>A tween that runs once switches itself off at its end.</summary>
    public TweenStyle Style { get; set; }

    /// <summary>Tweens with the same number play together: <see cref="PlayGroup"/>.</summary>
    public int Group { get; set; }

    /// <summary>Follows the game's time scale.</summary>
    public bool Scaled { get; set; }

    /// <summary>Sent when it has ended by itself.</summary>
    public Binding? End { get; set; }

    internal TweenGroup? PlaysIn { get; set; }

    /// <summary>
    /// Plays all tweens with that number on the object and below it from their beginning. Without any the group ends at once,
    /// inside this call.
    /// </summary>
    public static TweenGroup PlayGroup(SceneObject root, int group, Action? ended = null, bool forward = true)
    {
        var tweens = root.GetAllBelow<Tween>();
        tweens.RemoveAll(tween => tween.Group != group);
        return new TweenGroup(tweens, ended, forward);
    }

    /// <summary>From the beginning to the end, or back.</summary>
    public void Play(bool forward = true)
    {
        backwards = !forward;
        Reset();
        Enabled = true;
    }

    /// <summary>Back to where it starts from, delay included; the flag stays as it is.</summary>
    public void Reset()
    {
        if (Style != TweenStyle.Once)
            backwards = false;
        part = backwards ? 1 : 0;
        waited = 0;
        Show();
    }

    /// <summary>Sets the value for that part of the way; below 0 and above 1 for curves that swing over.</summary>
    protected abstract void Apply(float part);

    /// <summary>What it moves: a component on the same object.</summary>
    protected bool Find<T>([NotNullWhen(true)] ref T? target) where T : Component
    {
        if (target)
            return true;
        target = Owner.Get<T>();
        if (!target)
            Log.WarnOnce($"{this} has nothing to move: its object has no {typeof(T).Name}");
        return target;
    }

    protected override void OnEnabled()
    {
        // It may be switched on after the updates of this frame: without this the old value would flash up once.
        if (Delay <= 0)
            Show();
    }

    protected override void OnUpdate()
    {
        float seconds = Scaled ? Clock.Delta : Clock.UnscaledDelta;
        if (waited < Delay)
        {
            waited += seconds;
            if (waited < Delay)
                return;
            seconds = waited - Delay;
        }
        part += (backwards ? -1 : 1) * (Duration > 0 ? seconds / Duration : 1);
        bool over = false;
        switch (Style)
        {
            case TweenStyle.Loop:
                part -= MathF.Floor(part);
                break;
            case TweenStyle.PingPong when part is < 0 or > 1:
                // An even number of turns ends in the old direction; a frame longer than the whole way changes nothing.
                backwards = part > 1;
                part = part > 1 ? MathF.Max(0, 2 - part) : MathF.Min(1, -part);
                break;
            case TweenStyle.Once:
                over = backwards ? part <= 0 : part >= 1;
                part = Math.Clamp(part, 0, 1);
                break;
        }
        Show();
        if (over)
            Finish();
    }

    internal override void RunningChanged()
    {
        if (!IsRunning && !finishing)
            PlaysIn?.Look();
    }

    void Show() => Apply(Curves.At(Curve, part));

    void Finish()
    {
        // Off first: whoever is notified of the end may start it again.
        finishing = true;
        Enabled = false;
        finishing = false;
        End?.Send();
        PlaysIn?.Look();
    }
}

/// <summary>A tween between two values of the same type.</summary>
public abstract class Tween<T> : Tween where T : struct
{
    public T From { get; set; }
    public T To { get; set; }

    protected abstract void Set(T value);

    protected abstract T Mix(T from, T to, float part);

    protected sealed override void Apply(float part) => Set(Mix(From, To, part));
}

/// <summary>Tweens that play together: yield it from a task to wait for their end. Those that run for ever do not count.</summary>
public sealed class TweenGroup : IRequest
{
    readonly List<Tween> tweens;
    Action? ended;

    internal TweenGroup(List<Tween> tweens, Action? ended, bool forward)
    {
        this.tweens = tweens;
        this.ended = ended;
        // Where several move the same value one after the other, the first one decides where it begins: it is reset last.
        tweens.Sort(static (a, b) => a.Delay != b.Delay ? b.Delay.CompareTo(a.Delay) : b.Serial.CompareTo(a.Serial));
        foreach (var tween in tweens)
        {
            tween.PlaysIn = this;
            tween.Play(forward);
        }
        tweens.RemoveAll(static tween => tween.Style != TweenStyle.Once);
        Look();
    }

    public bool IsDone { get; private set; }

    /// <summary>Switched off or gone counts as ended: nobody waits for ever.</summary>
    internal void Look()
    {
        if (IsDone)
            return;
        foreach (var tween in tweens)
            if (tween && tween.IsRunning && tween.PlaysIn == this)
                return;
        IsDone = true;
        var told = ended;
        ended = null;
        told?.Invoke();
    }
}
