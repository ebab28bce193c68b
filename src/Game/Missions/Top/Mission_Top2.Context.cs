using System.Numerics;

namespace GlassTide;

// The player's choices, which the mission screens hand from scene to scene.
public partial class Mission_Top2
{
    public const string Scene = "Mission_Top3";

    /// <summary>The value of <see cref="s_selectChapter"/> that makes the quest list show a story event.</summary>
    public const int EventChapter = -1;

    const string ModeKey = "MissionTopListMode", TabKey = "MissionTopSelectTab2";

    public static ListMode s_ListMode;
    public static selectTabNo s_selectTabNo = selectTabNo.Chapters1;

    /// <summary>An index into the reply's "chapters", or <see cref="EventChapter"/>.</summary>
    public static int s_selectChapter;

    /// <summary>The id of the chosen stage, tour or trainer.</summary>
    public static string? s_selectQuest;

    /// <summary>-1 for a stage that names no cost.</summary>
    public static int s_selectBP;

    /// <summary>0 for a stage that is fought with one deck.</summary>
    public static int s_selectUseDecksCount;

    /// <summary>The chosen event, if it has a scene of its own. That scene clears it.</summary>
    public static Json? s_eventJSON;

    /// <summary>The name of the cell that the next list scrolls to.</summary>
    public static string? s_JumpBaner;

    public static bool s_hasNewEvent, s_hasNewStrory;

    /// <summary>The status of the tour that each team is on, by the team's number from 1.</summary>
    public static Dictionary<int, int> s_dicTourDeckNums = [];

    /// <summary>Where the list stands before it is scrolled.</summary>
    public static Vector3 scrollPosOrg;

    /// <summary>The next story list opens on the story views, not on the chapters: after one was read, or for a link to them.</summary>
    public static bool s_opensOnStoryViews;

    /// <summary>Set while the player looks at something beside the list, such as a ranking: the next list opens as this one was left.</summary>
    public static Places? s_places;

    static Mission_Top2()
    {
        World.ResetsStaticsOf(typeof(Mission_Top2));
        World.Resetting += s_dicTourDeckNums.Clear;
        Backdrop.Choices[Scene] = () => Look.Place;
    }

    /// <summary>How far the shown list is scrolled, and how far that of each tab was when it was left.</summary>
    public sealed record Places(Vector3 Shown, Vector3[] OfTabs);

    public enum ListMode { LM_NONE, LM_STORY, LM_EVENT, LM_TOUR }

    public enum selectTabNo { Non = -1, Chapters1, Chapters2, Chapters3, Events, Campaign, Training, Story, Tour, Count }

    /// <summary>The tab that a list opens with; <see cref="ListMode.LM_NONE"/> stands for the current list.</summary>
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

    /// <summary>Stores the current list, and that tab for it.</summary>
    public static void saveTabNo(selectTabNo type)
    {
        if (tabNoToGUIIndex(type) != -1)
            Settings.SetInt(s_ListMode == ListMode.LM_STORY ? TabKey : $"{TabKey}{(int)s_ListMode}", (int)type);
        Settings.SetInt(ModeKey, (int)s_ListMode);
    }

    /// <summary>The index of the tab on the screen that shows this kind of entry; -1 for none.</summary>
    public static int tabNoToGUIIndex(selectTabNo no) => (int)(no switch
    {
        selectTabNo.Training => selectTabNo.Events,
        selectTabNo.Story => selectTabNo.Chapters2,
        selectTabNo.Tour => selectTabNo.Non,
        _ => no,
    });

    public static selectTabNo tabGUIIndexToNo(int index) => (selectTabNo)index;

    public static string getJSONKeyNameByTabNo(selectTabNo no) => no.ToString().ToLowerInvariant();
}
