namespace GlassTide.Engine;

/// <summary>Whom the end of a frame destroys, and when.</summary>
static class DestroyQueue
{
    static readonly List<(Destroyable Thing, double Due)> Waiting = [];

    public static void Add(Destroyable thing, float seconds)
    {
        if (thing)
            Waiting.Add((thing, Clock.Now + seconds));
    }

    /// <summary>Destroy hooks may destroy more: those go in the same sweep.</summary>
    public static void Sweep()
    {
        int kept = 0;
        for (int i = 0; i < Waiting.Count; i++)
        {
            var entry = Waiting[i];
            if (entry.Due <= Clock.Now)
                entry.Thing.DestroyNow();
            else
                Waiting[kept++] = entry;
        }
        Waiting.RemoveRange(kept, Waiting.Count - kept);
    }

    public static void Reset() => Waiting.Clear();
}
