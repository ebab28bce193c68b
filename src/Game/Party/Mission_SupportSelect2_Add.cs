namespace GlassTide;

/// <summary>What the mission screens hand to the support list.</summary>
public class Mission_SupportSelect2_Add : Component
{
    public static Mission_SupportSelect2_Add? s_inst;

    /// <summary>The scene that the support list returns to.</summary>
    public static string? s_missionReturnSceneName;

    static Mission_SupportSelect2_Add() => World.ResetsStaticsOf(typeof(Mission_SupportSelect2_Add));

    protected override void OnCreated()
    {
        if (!s_inst)
            s_inst = this;
    }
}
