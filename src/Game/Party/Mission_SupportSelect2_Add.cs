namespace GlassTide;

/// <summary>What the mission screens hand to the support list.</summary>
public partial class Mission_SupportSelect2_Add : Component
{
    /// <summary>The scene that the support list returns to.</summary>
    public static string? s_missionReturnSceneName;

    static Mission_SupportSelect2_Add() => World.ResetsStaticsOf(typeof(Mission_SupportSelect2_Add));
}
