namespace GlassTide.Engine;

/// <summary>When a figure's pose is computed. Its time always goes on, so that nobody waits for ever for one that is not seen.</summary>
public enum Culling
{
    /// <summary>Only while some camera sees its layer.</summary>
    WhenSeen,

    /// <summary>Also when nobody looks: something hangs on its hand, or its place is asked for.</summary>
    Always,
}

/// <summary>Moves the figure that it belongs to by clips, or, without one, the objects below its own.</summary>
public abstract class Mover : Component
{
    readonly List<Clip> left = [];
    Rig? rig;

    public Culling Culling { get; set; }

    internal Rig Rig => rig ? rig : rig = Rig.Of(Owner);

    /// <summary>Mixes this frame's pose.</summary>
    internal abstract void Pose(Rig rig);

    /// <summary>A clip is over: what only that one moved goes back with the next pose.</summary>
    private protected void Leave(Clip? clip)
    {
        if (clip != null && !left.Contains(clip))
            left.Add(clip);
    }

    private protected void Mix(Rig rig, in Played from, in Played to, float weight)
    {
        foreach (var clip in left)
            rig.Mix(clip, 0, from.Clip, from.Time, 1);
        left.Clear();
        rig.Mix(from.Clip, from.Time, to.Clip, to.Time, weight);
    }

    protected override void OnCreated() => Rig.Join(this);

    protected override void OnDestroyed() => Rig.Leave(this);

    /// <summary>A clip and the place that it has reached.</summary>
    private protected struct Played(Clip? clip, bool loops)
    {
        public Clip? Clip { get; } = clip;

        /// <summary>Seconds since it began.</summary>
        public float Seconds { get; set; }

        /// <summary>A pose that is held counts as one second.</summary>
        public readonly float Length => Clip is { Length: > 0 } ? Clip.Length : 1;

        public readonly bool Loops => loops;
        public readonly bool IsOver => !loops && Seconds >= Length;
        public readonly float Time => loops ? Seconds % Length : MathF.Min(Seconds, Length);
    }
}
