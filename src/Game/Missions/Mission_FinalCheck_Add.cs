namespace GlassTide;

/// <summary>What event screens hand on to the last check before a mission.</summary>
public partial class Mission_FinalCheck_Add : Component
{
    public static string? s_eventjsontext;

    static Mission_FinalCheck_Add() => World.Resetting += static () => s_eventjsontext = null;
}
