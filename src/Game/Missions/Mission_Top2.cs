namespace GlassTide;

/// <summary>The top of the missions. Whoever opens it says here which it lists.</summary>
public partial class Mission_Top2 : Component
{
    const string ModeKey = "MissionTopListMode", TabKey = "MissionTopSelectTab2";

    public static ListMode s_ListMode;

    /// <summary>The banner that the list scrolls to; empty for none.</summary>
    public static string s_JumpBaner = "";

    public static bool s_hasNewEvent, s_hasNewStrory;

    static Mission_Top2() => World.Resetting += static () => (s_ListMode, s_JumpBaner, s_hasNewEvent, s_hasNewStrory) = (default, "", false, false);

    public enum ListMode { LM_NONE, LM_STORY, LM_EVENT, LM_TOUR }

    public enum selectTabNo { Non = -1, Chapters1, Chapters2, Chapters3, Events, Campaign, Training, Story, Tour, Count }

    /// <summary>The tab that a list opens with; <see cref="ListMode.LM_NONE"/> stands for the present list.</summary>
    public static selectTabNo loadTabNo(ListMode lm)
    {
        if (s_ListMode == ListMode.LM_NONE)
            s_ListMode = (ListMode)Settings.GetInt(ModeKey, (int)ListMode.LM_STORY);
        var stored = (selectTabNo)Settings.GetInt($"{TabKey}{(int)s_ListMode}", (int)selectTabNo.Events);
        return (lm == ListMode.LM_NONE ? s_ListMode : lm) switch
        {
            ListMode.LM_TOUR => selectTabNo.Tour,
            ListMode.LM_EVENT => stored == selectTabNo.Training ? selectTabNo.Events : stored,
            _ => selectTabNo.Chapters2,
        };
    }

    /// <summary>Remembers the present list, and that tab for it.</summary>
    public static void saveTabNo(selectTabNo type)
    {
        if (type is not (selectTabNo.Non or selectTabNo.Tour))
            Settings.SetInt(s_ListMode == ListMode.LM_STORY ? TabKey : $"{TabKey}{(int)s_ListMode}", (int)type);
        Settings.SetInt(ModeKey, (int)s_ListMode);
    }
}
