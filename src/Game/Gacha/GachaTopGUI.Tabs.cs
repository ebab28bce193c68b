using System.Numerics;

namespace GlassTide;

// The tabs, and where the list stands when it is shown.
public partial class GachaTopGUI
{
    /// <summary>The indices of <see cref="m_Tabs"/>. The names of a set's sprites begin with its index + <see cref="FirstTabSprite"/>.</summary>
    const int TutorialTabs = 0, UsualTabs = 2, FirstTabSprite = 2;

    /// <summary>The position of the scroll view at the top of the list.</summary>
    public static Vector3 scrollPosOrg;

    [Required] public tabView[] m_Tabs = [];
    [Required] public ScrollView m_ListView = null!;
    [Required] public Panel m_ListViewPanel = null!;
    [Required] public UIGridEx m_ListGrid = null!;
    [Required] public SceneObject m_scrollbar = null!;

    /// <summary>The banners, and all that is hidden with them during a draw.</summary>
    [Required] public SceneObject m_bannerButtons = null!, m_List = null!;

    /// <summary>Stands in the place of a list without cells.</summary>
    [Required] public SceneObject EmptyNote = null!;

    string selectTabName = "";
    int displayTabType = -1;

    /// <summary>The next layout returns to where the current tab was left.</summary>
    bool isTabChenge;

    [SceneRecord]
    public class tabView
    {
        public SceneObject? root;

        /// <summary>By <see cref="selectTabNo"/>.</summary>
        public TabGO[] bodys = [];
    }

    [SceneRecord]
    public class TabGO
    {
        public SceneObject? root;
        public Sprite button = null!, newicon = null!;

        /// <summary>The tab's new banners, and all of them.</summary>
        [NotAuthored] public int newcount, typecount;

        /// <summary>How far the list was scrolled when the tab was left.</summary>
        [NotAuthored] public Vector3 scrollPos;
    }

    TabGO[] Tabs => m_Tabs[displayTabType].bodys;

    TabGO CurrentTab => Tabs[(int)selectTab];

    /// <summary>The tab that opens when <paramref name="wanted"/> is asked for, given the number of banners of each kind.</summary>
    public static selectTabNo ChooseTab(selectTabNo wanted, int special, int events, int normal, bool tutorialMode) => wanted switch
    {
        < 0 when special > 0 => selectTabNo.Special,
        < 0 when events > 0 => selectTabNo.Event,
        < 0 => tutorialMode ? selectTabNo.Normal : selectTabNo.Ticket,
        selectTabNo.Event when events == 0 => selectTabNo.Special,
        selectTabNo.Ticket when tutorialMode => selectTabNo.Special,
        selectTabNo.Normal when normal == 0 => selectTabNo.Special,
        > selectTabNo.Normal => selectTab,
        _ => wanted,
    };

    public static void Sort(List<SceneObject> cells) => UIGridEx.SortSteadily(cells, UIGridEx.SortByName);

    [Message] public void OnClickTab2(SceneObject go) => OnClickTab(go, isrepos: true, must: false);

    /// <param name="isrepos">Lays the list out again.</param>
    /// <param name="must">The screen itself chooses: also the current tab, and also while it is busy.</param>
    public void OnClickTab(SceneObject go, bool isrepos, bool must)
    {
        if (!must && (!CanAct || go.Name == selectTabName))
            return;
        if (tutoProg == null)
        {
            isTabChenge = isrepos;
            if (isrepos)
                CurrentTab.scrollPos = m_ListView.Owner.LocalPosition - scrollPosOrg;
            SelectTab(go.Name);
        }
        resetSub(isrepos);
    }

    void initTab(bool allOff)
    {
        foreach (var (set, view) in m_Tabs.Index())
        {
            view.root?.Active = !allOff;
            foreach (var tab in view.bodys.Where(tab => tab.root))
            {
                tab.newcount = 0;
                tab.typecount = 0;
                tab.scrollPos = Vector3.Zero;
                tab.newicon.Enabled = false;
                ShowTab(tab, set, isChosen: false);
            }
        }
    }

    void buildTab(selectTabNo _selectTab, bool tutorialMode)
    {
        if (m_gachasJson == null)
            return;
        selectTabNo[] counted = tutorialMode ? [selectTabNo.Normal, selectTabNo.Special] : [selectTabNo.Normal, selectTabNo.Event, selectTabNo.Special];
        displayTabType = tutorialMode ? TutorialTabs : UsualTabs;
        foreach (var tab in counted)
            Tabs[(int)tab].typecount = Entries(m_gachasJson, "view").Count(view => FirstTabOf(view) == tab);
        Tabs[(int)selectTabNo.Ticket].typecount = tutorialMode ? 0 : 1;
        selectTab = ChooseTab(_selectTab, Count(selectTabNo.Special), Count(selectTabNo.Event), Count(selectTabNo.Normal), tutorialMode);
        m_Tabs[displayTabType].root?.Active = true;
        OnClickTab(CurrentTab.root!, isrepos: false, must: true);

        selectTabNo FirstTabOf(Json view) => counted.FirstOrDefault(tab => NamesTab(view.GetText("type"), tab), selectTabNo.None);

        int Count(selectTabNo tab) => Tabs[(int)tab].typecount;
    }

    void CurrentTabOn()
    {
        foreach (var (set, view) in m_Tabs.Index())
            view.root?.Active = set == displayTabType;
    }

    static bool NamesTab(string text, selectTabNo tab) => text.Contains(tab.ToString(), StringComparison.OrdinalIgnoreCase);

    void SelectTab(string name)
    {
        foreach (var (index, tab) in Tabs.Index().Where(entry => entry.Item.root))
        {
            bool isChosen = tab.root!.Name == name;
            if (isChosen)
            {
                selectTabName = name;
                selectTab = (selectTabNo)index;
            }
            tab.newicon.Enabled = tab.newcount > 0;
            ShowTab(tab, displayTabType, isChosen);
        }
    }

    static void ShowTab(TabGO tab, int set, bool isChosen)
    {
        bool isOpen = isChosen || tab.typecount > 0;
        string state = isChosen ? "on" : isOpen ? "off" : "disable";
        tab.button.Picture = $"{set + FirstTabSprite}_{tab.button.Owner.Name}_{state}";
        tab.button.Get<TouchArea>()!.Untouchable = !isOpen;
    }

    /// <summary>Shows the cells of the current tab.</summary>
    void resetSub(bool isrepos)
    {
        foreach (var cell in m_ListGrid.Owner.Children)
        {
            cell.Child(GachaBanner.Effect)?.Active = false;
            cell.Active = NamesTab(cell.Name, selectTab);
        }
        foreach (var ticket in lstGachaTicketBtn)
            ticket.Get<gacha_ticketbase>()!.InitByTime();
        if (isrepos)
            LayOutList();
    }

    /// <summary>In this frame, so that nobody sees the cells of a new tab in their old places.</summary>
    void LayOutList()
    {
        m_ListGrid.onReposition = OnReposition;
        m_ListGrid.Reposition();
    }

    void OnReposition()
    {
        var cells = m_ListGrid.Owner.Children.Where(cell => cell.Active).ToList();
        Sort(cells);
        m_ListView.MoveTo(Vector2.Zero);
        scrollPosOrg = m_ListView.Owner.LocalPosition;
        foreach (var cell in cells)
            cell.Child(GachaBanner.Effect)?.Active = true;
        EmptyNote.Active = cells.Count == 0;

        float offset = isTabChenge ? CurrentTab.scrollPos.Y : HeightAbove(cells, s_JumpBaner);
        float overhang = cells.Sum(HeightOf) - m_ListViewPanel.ClipSize.Y;
        if (offset > 0 && overhang > 0)
            m_ListView.MoveBy(new Vector2(0, Math.Min(offset, overhang)));
        isTabChenge = false;
        s_JumpBaner = null;
        if (!isRevealed)
            StartTask(LoadingGUIEnd());
    }

    /// <summary>0 if the banner is not among the cells.</summary>
    static float HeightAbove(List<SceneObject> cells, string? assetName) =>
        cells.Take(cells.FindIndex(cell => cell.Get<GachaBanner>() is { } banner && banner.m_assetName == assetName)).Sum(HeightOf);

    static float HeightOf(SceneObject cell) => cell.GetBelow<UIGridExCellSize>()?.m_size.Y ?? 0;
}
