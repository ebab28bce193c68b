using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The present box: what the game server holds for the player, under tabs and ten to a page.
/// <list type="bullet">
/// <item>here: the list, its tabs and pages</item>
/// <item>.Present: one present, and the summary of many</item>
/// <item>.Receive: the dialogs and the request that receives</item>
/// </list>
/// </summary>
public partial class PresentBox : MenuScreen
{
    public const string Scene = "PresentBox";

    const int m_pageItemCountMax = 10;

    /// <summary>The grid sorts by name: rows count up from here, between the two page buttons.</summary>
    const int FirstRowName = 100000;

    const float SpringStrength = 13;

    [Required] public SceneObject m_ListCellPrefab = null!;
    [Required] public ScrollView m_ListView = null!;
    [Required] public UIGridEx m_ListGrid = null!;
    [Required] public PresentPageButton m_prevListButton = null!, m_nextListButton = null!;
    [Required] public Label m_Count = null!, m_CountMaxTop = null!, m_CountMaxCaution = null!;
    [Required] public Button m_allGet = null!;
    [Required] public TabGO[] m_Tabs = [];

    /// <summary>Shown while the selected tab has no presents.</summary>
    [Required] public SceneObject EmptyNotice = null!;

    public PresentBoxTabType m_type = PresentBoxTabType.PBT_All;
    public int m_CountMax = 999;
    public string m_BGMDataStr = "";

    readonly List<PresentButton> m_buttonList = [];
    List<Present> m_presentList = [];

    /// <summary>The server's count, which may differ from the length of the list.</summary>
    int presentCount;

    int m_currentPage;

    /// <summary>The list is being fetched, or a page is being built.</summary>
    bool isLoading = true;

    [SceneRecord]
    public class TabGO
    {
        /// <summary>The object with the button and the <see cref="PresentBoxTab"/>.</summary>
        public SceneObject root = null!;

        /// <summary>The name of its object is the stem of its pictures.</summary>
        public Sprite button = null!;

        public PresentBoxTabType tabtype;
    }

    public override bool CanAct => !isLoading && !isProc && !IsDialogOpen && base.CanAct;

    List<Present> TabPresents => m_presentList.FindAll(present => present.IsInTab(m_type));

    [Message]
    public void OnPressTab(SceneObject go)
    {
        if (!CanAct || Array.Find(m_Tabs, tab => tab.root == go) is not { } pressed || pressed.tabtype == m_type)
            return;
        m_type = pressed.tabtype;
        StartTask(TurnTo(0));
    }

    [Message] public void OnClickPageUp(SceneObject go) => TurnPage(-1);

    [Message] public void OnClickPageDown(SceneObject go) => TurnPage(1);

    [Message]
    public void OnClickReturn()
    {
        if (CanAct)
            LeaveFor(MyPageV2Kicker.Scene);
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        m_allGet.Enabled = false;
        m_prevListButton.EventTarget = Owner;
        m_nextListButton.EventTarget = Owner;
        m_CountMaxTop.Text = $"{m_CountMax}";
        m_CountMaxCaution.Text = $"{m_CountMax}";
        PresentButton.InitTextures();
        for (int i = 0; i < m_pageItemCountMax; i++)
            m_buttonList.Add(CreateRow($"{FirstRowName + i}"));
        StartTask(SetUp());
    }

    protected override void OnDestroyed() => PresentButton.TermTextures();

    IEnumerator SetUp()
    {
        DelayedLoading.Begin();
        yield return ArriveWithoutGuide();
        yield return FetchList();
        yield return BuildPage(0);
        PlayMusic(m_BGMDataStr);
        yield return DelayedLoading.End();
        Reveal();
        RisingRow.Play(m_ListGrid.Owner);
    }

    PresentButton CreateRow(string name)
    {
        var row = m_ListCellPrefab.Copy(m_ListGrid.Owner).Get<PresentButton>()!;
        row.Owner.Name = name;
        row.Owner.Active = false;
        row.EventTerget = Owner;
        return row;
    }

    /// <summary>Without an answer the list stays as it is known.</summary>
    IEnumerator FetchList()
    {
        isLoading = true;
        yield return Request(Service.giftboxlist(), reply =>
        {
            m_presentList = ReadJsonPresents(reply);
            presentCount = JsonUtil.GetInt(reply, "present_count");
        });
        m_Count.Text = $"{presentCount}";
        m_allGet.Enabled = presentCount > 0;
    }

    void TurnPage(int step)
    {
        if (CanAct)
            StartTask(TurnTo(m_currentPage + step));
    }

    IEnumerator TurnTo(int page)
    {
        yield return BuildPage(page);
        RisingRow.Play(m_ListGrid.Owner);
    }

    /// <summary>Shows that page of the selected tab, or the nearest that it has.</summary>
    IEnumerator BuildPage(int page)
    {
        isLoading = true;
        ShowTabs();
        var pages = TabPresents.Chunk(m_pageItemCountMax).ToList();
        m_currentPage = Math.Max(0, Math.Min(page, pages.Count - 1));
        var presents = pages.ElementAtOrDefault(m_currentPage) ?? [];
        // Different icons load side by side; rows with the same icon wait for the first, and take it from the cache.
        var fills = m_buttonList.Zip(presents).GroupBy(pair => pair.Second.m_iconName).Select(rows => StartTask(Fill(rows))).ToList();
        foreach (var fill in fills)
            yield return fill;

        for (int i = 0; i < m_buttonList.Count; i++)
            m_buttonList[i].Owner.Active = i < presents.Length;
        m_prevListButton.Owner.Active = m_currentPage > 0;
        m_nextListButton.Owner.Active = m_currentPage < pages.Count - 1;
        EmptyNotice.Active = pages.Count == 0;
        m_ListGrid.Reposition();
        m_ListView.Reset();
        isLoading = false;
    }

    static IEnumerator Fill(IEnumerable<(PresentButton, Present)> rows)
    {
        foreach (var (row, present) in rows)
            yield return row.Init(present);
    }

    void ShowTabs()
    {
        foreach (var tab in m_Tabs)
        {
            bool isSelected = tab.tabtype == m_type, hasPresents = m_presentList.Exists(present => present.IsInTab(tab.tabtype));
            tab.button.Picture = tab.button.Owner.Name + (isSelected ? "_on" : hasPresents ? "_off" : "_disable");
            tab.root.Get<Button>()!.Enabled = isSelected || hasPresents;
        }
    }

    /// <summary>Scrolls from the top until that row is the second in view, as far as the list allows.</summary>
    void KeepInView(PresentButton row)
    {
        var shown = m_ListGrid.Owner.Children.Where(cell => cell.Active).ToList();
        int rowsAbove = shown.Count(cell => UIGridEx.SortByName(cell, row.Owner) < 0);
        float hidden = shown.Count * m_ListGrid.cellHeight - m_ListView.Owner.Get<Panel>()!.ClipSize.Y;
        float offset = Math.Min((rowsAbove - 1) * m_ListGrid.cellHeight, hidden);
        if (offset > 0)
            Spring.Move(m_ListView.Owner, m_ListView.Owner.LocalPosition + new Vector3(0, offset, 0), SpringStrength);
    }
}
