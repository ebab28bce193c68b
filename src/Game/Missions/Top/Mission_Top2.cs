using System.Collections;

namespace GlassTide;

/// <summary>
/// The mission top: the lists of chapters, events and tours. This file has the set-up; the others:
/// <list type="bullet">
/// <item>Context: the static choices that the mission screens hand on</item>
/// <item>List, Banners: building the entries from the reply</item>
/// <item>Tabs: switching tabs and scrolling back to the last entry</item>
/// <item>Dispatch, Tours: where a tap on an entry leads</item>
/// <item>Header: the head's buttons, the information page, the reset of an enemy level</item>
/// <item>Lessons: tutorial steps and the guide</item>
/// </list>
/// </summary>
public partial class Mission_Top2 : MissionScreen
{
    static readonly Dictionary<ListMode, ListLook> Lists = new()
    {
        [ListMode.LM_STORY] = new(0, 0, "title_mission", "bg_island_morning", "MissionTop"),
        [ListMode.LM_EVENT] = new(1, 2, "title_event", "bg_island_dusk", "EventTop"),
        [ListMode.LM_TOUR] = new(2, 3, "title_training", "bg_area_steps_morning", "TourTop"),
    };

    /// <summary>The player's level and counters in the head.</summary>
    [Required] public StatusBar m_Status = null!;

    [Required] public Sprite m_Title = null!;

    /// <summary>What stands above the list: for the story, for events, for tours.</summary>
    [Required] public SceneObject[] m_TabRoots = [];

    /// <summary>Takes all taps while the list is built or laid out.</summary>
    [Required] public SceneObject m_GUIMask = null!;

    /// <summary>A tap on the list or on a tab is being handled, in a tutorial or not: other taps are ignored.</summary>
    bool isReturnTutorial;

    /// <summary>What an event's information button opens.</summary>
    InformationPage infoPage = null!;

    /// <param name="RequestType">What the server is asked for.</param>
    /// <param name="HubName">The hub's name for the way back to this list.</param>
    sealed record ListLook(int TabRoot, int RequestType, string Title, string Place, string HubName);

    /// <summary>The list has been shown.</summary>
    public bool m_isLoadEnd => IsOpen;

    public override bool CanAct => base.CanAct && IsOpen && !infoPage.IsOpen;

    static ListLook Look => Lists.GetValueOrDefault(s_ListMode) ?? Lists[ListMode.LM_STORY];

    static bool IsTourList => s_ListMode == ListMode.LM_TOUR;

    protected override void OnCreated()
    {
        infoPage = Owner.Add<InformationPage>(page => page.Covers = ShowHead);
        s_selectTabNo = loadTabNo(ListMode.LM_NONE);
        if (!Lists.ContainsKey(s_ListMode))
            s_ListMode = ListMode.LM_STORY;
        // The stored tab may be any number.
        if (s_ListMode == ListMode.LM_EVENT && s_selectTabNo != selectTabNo.Campaign)
            s_selectTabNo = selectTabNo.Events;
        // Who opens 任務 wants to go on with the story, and a new player has nothing to read again.
        if (s_ListMode == ListMode.LM_STORY && !s_opensOnStoryViews)
            s_selectTabNo = selectTabNo.Chapters1;
        s_opensOnStoryViews = false;
        m_TabRoots[Look.TabRoot].Active = true;
        m_Title.Picture = Look.Title;
        m_Title.TakePictureSize();
        Backdrop.Place = Look.Place;
    }

    protected override void OnStarted()
    {
        ForgetLastMission();
        initTab();
        JoinShortcuts();
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.Top);
        if (s_ListMode == ListMode.LM_STORY)
            tutoProg = Tutorial.GetProgress();
        if (tutoProg != null)
            LockForLesson(true);
        Script.dicBanners.Clear();
        StartTask(Open(SetUp()));
    }

    protected override void OnDestroyed() => GuideWin.ResetWinText();

    /// <summary>For whoever chooses anew. The number of decks and the cost stay: the choice sets them.</summary>
    public static void ForgetLastMission()
    {
        Mission_FinalCheck.isPointEvent = false;
        Mission_FinalCheck.eventPlannningType = null;
        Mission_FinalCheck_Add.s_addinfo = null;
        Mission_FinalCheck_Add.s_backToSceneName = null;
        Mission_SupportSelect2_Add.s_missionReturnSceneName = null;
        Mission_SupportSelect2.s_ListModeSub = 0;
        TeamInfo.s_supportjsontext = null;
    }

    /// <summary>The next list asks the server again.</summary>
    static void ForgetReply() => Mission_FinalCheck_Add.s_eventjsontext = null;

    protected override void Appear()
    {
        m_GUIMask.Active = false;
        // A lesson began when the list was laid out, and uncovers the screen itself.
        if (tutoProg != null)
            return;
        SendBannersToGuide();
        base.Appear();
    }

    IEnumerator SetUp()
    {
        yield return _init_EndPoints();
        m_Status.Reset();
        PlayMissionMusic();
        yield return initSub();
    }

    IEnumerator _init_EndPoints()
    {
        if (tutoProg != null)
        {
            yield return Loader.DownloadJson(tutoProg.m_json1Path);
            ParamWatcher.UpdatePlayer(Loader.m_loadedJson?.GetObject("player"), null);
            Mission_FinalCheck_Add.s_eventjsontext = Loader.m_loadedJson?.ToText();
            yield break;
        }
        // The screen of an event keeps its own reply there.
        if (Json.Parse(Mission_FinalCheck_Add.s_eventjsontext)?.Has("chapters") == true)
            yield break;
        ForgetReply();
        string? reply = null;
        yield return Request(Service.chapters(Look.RequestType, s_ListMode != ListMode.LM_STORY), answer => reply = answer.ToText());
        if (reply != null && IsTourList)
            yield return ReloadDecks(reply, 0, merged => reply = merged);
        if (reply == null)
            yield break;
        if (IsTourList)
            TeamInfo.jsontext = reply;
        ParamWatcher.SetData(reply);
        Mission_FinalCheck_Add.s_eventjsontext = reply;
    }
}

/// <summary>A tab of the mission top.</summary>
public class Mission_TopTab : Component
{
    public SceneObject? m_target;

    [Message] void OnClick() => m_target?.Send(nameof(Mission_Top2.OnPressTab), Owner);
}

/// <summary>The mission top's companion, for event screens that keep a chapter beside its context.</summary>
public class Mission_Top2_Add : Component
{
    public static Mission_Top2_Add? s_inst;
    public static Json? s_chapterJson;

    static Mission_Top2_Add() => World.ResetsStaticsOf(typeof(Mission_Top2_Add));

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }
}
