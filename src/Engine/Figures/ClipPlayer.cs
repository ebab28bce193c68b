namespace GlassTide.Engine;

/// <summary>
/// Plays single clips of the figure that it belongs to, by name: expressions, blushes. Several on one figure lie over its
/// animators, and over each other in the order in which they were made.
/// </summary>
[UpdateOrder(-200)]
public sealed class ClipPlayer : Mover
{
    Played now, next;
    string name = "";
    float fade, faded;
    bool isHeld;

    /// <summary>Whether a clip is on its way; one that does not loop stops at its end and leaves things as they are then.</summary>
    public bool IsPlaying => name.Length > 0;

    /// <summary>The clip that plays, or that it fades into; "" for none.</summary>
    public string Current => name;

    public bool Has(string clip) => Find(clip) != null;

    /// <summary>Plays a clip from its beginning, at once or fading over from the one before. An unknown name does nothing and returns false.</summary>
    /// <param name="holds">Goes on showing its last moment, over whatever lies below, until the next clip.</param>
    public bool Play(string clip, float fadeSeconds = 0, bool holds = false)
    {
        if (Find(clip) is not { } found)
            return false;
        // A fade that is cut short begins anew from where it led.
        if (next.Clip != null)
            Arrive();
        next = new Played(found, found.Loops);
        name = clip;
        fade = fadeSeconds;
        faded = 0;
        isHeld = holds;
        if (fadeSeconds <= 0)
            Arrive();
        return true;
    }

    /// <summary>Stops, and what its clips have moved goes back.</summary>
    public void Clear()
    {
        Leave(now.Clip);
        Leave(next.Clip);
        now = default;
        next = default;
        name = "";
    }

    internal override void Pose(Rig rig)
    {
        if (IsPlaying || now.Clip == null)
            Mix(rig, now, next, next.Clip == null ? 0 : faded / fade);
    }

    protected override void OnLateUpdate()
    {
        // Its last pose was shown a frame ago.
        if (next.Clip == null && now.IsOver && !isHeld)
            name = "";
        if (!IsPlaying)
            return;
        now.Seconds += Clock.Delta;
        if (next.Clip == null)
            return;
        next.Seconds += Clock.Delta;
        faded += Clock.Delta;
        if (faded >= fade)
            Arrive();
    }

    void Arrive()
    {
        Leave(now.Clip);
        now = next;
        next = default;
    }

    Clip? Find(string clip) => Rig.Figure?.Model?.Clips.GetValueOrDefault(clip);
}
