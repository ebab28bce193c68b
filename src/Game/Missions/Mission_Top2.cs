namespace GlassTide;

/// <summary>The top of the missions. Whoever opens it says here which it lists.</summary>
public partial class Mission_Top2 : Component
{
    public static ListMode s_ListMode;

    static Mission_Top2() => World.Resetting += static () => s_ListMode = default;

    public enum ListMode { LM_NONE, LM_STORY, LM_EVENT, LM_TOUR }
}
