namespace GlassTide;

/// <summary>What the mission lists and the event screens hand on to the final check.</summary>
public class Mission_FinalCheck_Add : Component
{
    public static Mission_FinalCheck_Add? s_inst;

    /// <summary>The event screen to return to after the battle; null for the mission top.</summary>
    public static string? s_backToSceneName;

    /// <summary>The reply that the lists are built from. Whoever clears it makes the next list fetch a new one.</summary>
    public static string? s_eventjsontext;

    /// <summary>Extra data of the request: the tour, a dungeon's level or a recapture's cycle.</summary>
    public static Json? s_addinfo;

    static Mission_FinalCheck_Add() => World.ResetsStaticsOf(typeof(Mission_FinalCheck_Add));

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }
}
