using System.Collections;
using System.Numerics;

namespace GlassTide;

// The tabs, and where the list stands when it is shown.
public partial class Mission_Top2
{
    /// <summary>The settings key of the chapter that was chosen last; with a tab's name behind it, of that tab's banner.</summary>
    const string LastEntryKey = "SELECTCNAME";

    /// <summary>By <see cref="tabNoToGUIIndex"/>.</summary>
    [Required] public TabGO[] m_Tabs = [];

    [Required] public SceneObject m_scrollbar = null!;

    /// <summary>Lies behind the entries and is as high as all of them.</summary>
    [Required] public Widget m_scrollBG = null!;

    bool isTabChenge;

    [SceneRecord]
    public class TabGO
    {
        /// <summary>Null for a kind of tab that no list fills.</summary>
        public SceneObject? root;

        /// <summary>Shows the sprite of its object's name with "_on", "_off" or "_disable".</summary>
        public Sprite button = null!;

        public Sprite newicon = null!;

        /// <summary>The most chapters that the tab lists.</summary>
        public int itemmaxcount;

        /// <summary>The tab's unplayed stages, and its entries.</summary>
        [NotAuthored] public int newcount, typecount;

        /// <summary>How far the list was scrolled when the tab was left.</summary>
        [NotAuthored] public Vector3 scrollPos;
    }

    Panel ListPanel => m_ListView.Get<Panel>()!;

    Vector3 Scrolled => m_ListView.Owner.LocalPosition - scrollPosOrg;

    /// <summary>Whether any of the widget's height lies in the list's window.</summary>
    public bool IsInView(Widget widget)
    {
        var (_, bottom, _, top) = widget.Edges;
        float middle = m_ListView.Owner.ToLocal(widget.Owner.Position).Y - ListPanel.ClipCentre.Y;
        float reach = ListPanel.ClipSize.Y / 2;
        return middle + top >= -reach && middle + bottom <= reach;
    }

    [Message]
    public void OnPressTab(SceneObject go)
    {
        if (!CanAct || isReturnTutorial || isTrainingsTuto || !SwitchTabByClick(go))
            return;
        isReturnTutorial = true;
        isTabChenge = true;
        if (tutoProg == null)
            SendBannersToGuide();
        StartTask(resetSub());
    }

    /// <summary>Call it before the player leaves for something that they only look at and come back from.</summary>
    void KeepPlaces()
    {
        s_opensOnStoryViews = s_selectTabNo == selectTabNo.Chapters2;
        s_places = new(Scrolled, [.. m_Tabs.Select(tab => tab.scrollPos)]);
    }

    void initTab()
    {
        foreach (var (index, tab) in m_Tabs.Index())
        {
            tab.newcount = 0;
            tab.typecount = 0;
            tab.scrollPos = s_places?.OfTabs[index] ?? default;
            ShowTab(tab, isChosen: false);
        }
    }

    bool SwitchTabByClick(SceneObject go) =>
        Array.FindIndex(m_Tabs, tab => tab.root == go) is >= 0 and var index && SwitchTab(tabGUIIndexToNo(index), must: false);

    bool SwitchTab(selectTabNo type, bool must)
    {
        int chosen = tabNoToGUIIndex(type);
        if (chosen == -1 || (!must && type == s_selectTabNo))
            return false;
        m_Tabs[tabNoToGUIIndex(s_selectTabNo)].scrollPos = Scrolled;
        saveTabNo(type);
        foreach (var (index, tab) in m_Tabs.Index())
            ShowTab(tab, index == chosen);
        if (m_Tabs[chosen].typecount > 0)
            s_selectTabNo = type;
        return true;
    }

    static void ShowTab(TabGO tab, bool isChosen)
    {
        if (!tab.root)
            return;
        bool hasEntries = tab.typecount > 0;
        tab.button.Picture = tab.button.Owner.Name + (!hasEntries ? "_disable" : isChosen ? "_on" : "_off");
        tab.root.Get<TouchArea>()!.Untouchable = !hasEntries;
        tab.newicon.Owner.Active = tab.newcount > 0;
    }

    /// <summary>Shows the entries of the current tab and lays them out.</summary>
    IEnumerator resetSub()
    {
        foreach (var child in m_ListGrid.Owner.Children)
            child.Active = child.GetBelow<ListEntry>(inactiveToo: true) is { } entry && IsOnCurrentTab(entry);
        m_ListGrid.onReposition = OnReposition;
        m_ListGrid.Reposition();
        yield return null;
    }

    /// <summary>Story views and trainings have no tab of their own: they are shown on the tab that they are counted for.</summary>
    static bool IsOnCurrentTab(ListEntry entry) =>
        entry.m_types.Index().Any(type => type.Item > 0 && tabNoToGUIIndex((selectTabNo)type.Index) == tabNoToGUIIndex(s_selectTabNo));

    void OnReposition()
    {
        var (low, high) = Widget.BoundsOf(m_ListGrid.Owner) ?? default;
        m_scrollBG.Height = high.Y - low.Y;
        m_scrollBG.Owner.LocalPosition = m_scrollBG.Owner.LocalPosition with { Y = (high.Y + low.Y) / 2 };
        m_ListView.MoveTo(Vector2.Zero);
        scrollPosOrg = m_ListView.Owner.LocalPosition;
        if (tutoProg != null)
            ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, ContinueLesson);
        else if (s_selectTabNo == selectTabNo.Events && s_hasNewEvent)
            s_hasNewEvent = false;
        else if (isTabChenge)
            ScrollBy(m_Tabs[tabNoToGUIIndex(s_selectTabNo)].scrollPos.Y);
        else if (s_places != null && !m_ListGrid.Owner.Children.Any(IsBack))
            m_ListView.MoveBy(new Vector2(0, s_places.Shown.Y));
        else if (s_selectTabNo != selectTabNo.Campaign)
            ScrollToLastEntry();
        s_places = null;
        isTabChenge = false;
        isReturnTutorial = false;
    }

    void ScrollToLastEntry()
    {
        var entries = m_ListGrid.Owner.Children.Where(child => child.Active).ToList();
        Sort(entries);
        string wanted = !string.IsNullOrEmpty(s_JumpBaner) ? s_JumpBaner
            : entries.Find(IsBack) is { } returned ? RememberedName(returned)
            : Settings.GetString(LastEntryKeyOfTab());
        s_JumpBaner = null;
        int above = entries.FindIndex(entry => RememberedName(entry) == wanted);
        // The chapter before the remembered one stays in sight: it is the next to be played.
        if (s_selectTabNo == selectTabNo.Chapters1)
            above--;
        ScrollBy(entries.Take(above).Sum(entry => entry.GetBelow<UIGridExCellSize>()?.m_size.Y ?? 0));
    }

    void ScrollBy(float offset) =>
        m_ListView.MoveBy(new Vector2(0, Math.Clamp(offset, 0, Math.Max(0, m_scrollBG.Height - ListPanel.ClipSize.Y))));

    protected virtual void Sort(List<SceneObject> list) => UIGridEx.SortSteadily(list, UIGridEx.SortByName);

    static string LastEntryKeyOfTab() => s_selectTabNo == selectTabNo.Chapters1 ? LastEntryKey : LastEntryKey + s_selectTabNo;

    static string RememberedName(SceneObject entry) => (entry.GetBelow<UIGridExCellSize>()?.Owner ?? entry).Name;
}
