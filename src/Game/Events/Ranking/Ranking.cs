using System.Collections;
using static GlassTide.Ranking.RankingMode;

namespace GlassTide;

/// <summary>
/// One screen for many lists; whoever opens it says which in <see cref="s_RankingMode"/>. This file has the set-up and the ways out.
/// <list type="bullet">
/// <item>List: the refresh, pages and row pictures that all modes share</item>
/// <item>Table, Opponents, Exchange, Items, Achievements: what each mode fetches and shows</item>
/// </list>
/// </summary>
public partial class Ranking : MissionScreen
{
    public const string Scene = "Ranking";

    public static RankingMode s_RankingMode;

    /// <summary>Which ranking, and the scene that it goes back to.</summary>
    public static string s_RankingID = "", s_RankingFrom = "";

    /// <summary>The exchange from which the player went on to the owned items.</summary>
    static RankingMode s_exchange = RM_ITEMEXCHANGE;

    [Required] public Label m_title = null!;

    /// <summary>The groups that the modes show.</summary>
    [Required] public SceneObject m_rankingRootObjs = null!, m_rankingObjs = null!, m_pvpObjs = null!, m_exchangeObjs = null!;
    [Required] public SceneObject m_itemexchangeRootObjs = null!, m_achievementObjs = null!, m_itemlistRootObjs = null!;

    /// <summary>The list in use. Modes with a list of their own put it here when the screen starts.</summary>
    [Required] public ScrollView m_ListView = null!;
    [Required] public ScrollView m_ListView_ME = null!, m_ListView_IE = null!, m_ListView_IL = null!, m_ListView_AC = null!;

    /// <summary>A refresh runs.</summary>
    [NotAuthored] public bool isLoading = true;

    /// <summary>A profile or an opponent's deck lies over the list.</summary>
    [NotAuthored] public bool isItemSelect;

    /// <summary>The mode of this visit: the static one may already name the next.</summary>
    ListMode mode = null!;

    /// <summary>What an offer's information button opens.</summary>
    InformationPage infoPage = null!;

    static Ranking() => World.ResetsStaticsOf(typeof(Ranking));

    public enum RankingMode { RM_RANKING, RM_PVP, RM_PVP_SELECTED, RM_FLTEXCHANGE, RM_ITEMEXCHANGE, RM_ACHIEVEMENT, RM_ITEMLIST }

    public bool isReturnOK => IsLeaving;

    public override bool CanAct => !infoPage.IsOpen && !IsBusy;

    protected override ShortCutCtrl.Location Location => mode.Location;

    protected override string BackFromTalks => Scene;

    /// <summary>Of lists that belong to the screen that opened them. After a visit to the talks the last location is no longer that.</summary>
    ShortCutCtrl.Location OpenersLocation => s_RankingFrom == Mission_Top2.Scene ? base.Location : ShortCutCtrl.Location.Menu;

    bool IsBusy => !base.CanAct || isLoading || isExchangeItem || isItemSelect || isOpenCardSort;

    [Message]
    public void OnClickReturn()
    {
        if (IsBusy)
            return;
        if (infoPage.IsOpen)
        {
            infoPage.GoBack();
            return;
        }
        string from = s_RankingFrom;
        s_RankingFrom = from == Scene ? ShopLoader.Scene : "";
        if (from == Scene)
            s_RankingMode = s_exchange;
        TeamInfo.jsontext = null;
        LeaveFor(string.IsNullOrEmpty(from) ? MyPageV2Kicker.Scene : from);
    }

    [Message]
    public void OnClickGoItemList()
    {
        if (!CanAct)
            return;
        s_exchange = mode.Kind;
        s_RankingMode = RM_ITEMLIST;
        s_RankingFrom = Scene;
        TeamInfo.jsontext = null;
        LeaveFor(Scene);
    }

    public override void OnClickCP()
    {
        if (!CanAct)
            return;
        PutReplyAside();
        base.OnClickCP();
    }

    /// <summary>Opens the profile of somebody in the list.</summary>
    public void OpenProfile(int userId, FriendData.DialogMode dialogMode)
    {
        if (!CanAct)
            return;
        isItemSelect = true;
        VOXEMan.Play(ChoiceSound);
        FriendData.s_friendUID = userId;
        FriendData.s_DialogMode = dialogMode;
        Scenes.LoadAdditive(FriendData.Scene);
    }

    [Message]
    public void OnCloseFriendData(SceneObject go)
    {
        JoinShortcuts();
        go.Destroy();
        isItemSelect = false;
    }

    [Message]
    public void OnCloseFriendDataSC()
    {
        isItemSelect = false;
        NotifySC();
    }

    protected override void OnStarted()
    {
        infoPage = Owner.Add<InformationPage>(page => page.Covers = isCovered => m_itemexchangeObj.Active = !isCovered);
        mode = ModeOf(s_RankingMode);
        wasChosen = s_RankingMode == RM_PVP_SELECTED;
        s_RankingMode = mode.Kind;
        m_title.Text = mode.Title;
        Backdrop.Place = mode.Place;
        m_ListView = mode.List;
        m_ListGrid = m_ListView.Owner.GetBelow<UIGridEx>(inactiveToo: true)!;
        foreach (var group in mode.Groups)
            group.Active = true;
        window_powuppoint.s_PowupPointMode = window_powuppoint.PowupPointMode.PPM_ITEM;
        JoinShortcuts();
        StartTask(Open(SetUp()));
    }

    protected override void OnDestroyed() => excNeedItem.Clear();

    protected override bool CheckSC() => !IsBusy && infoPage.MakeWayForShortcuts();

    protected override void NotifySC()
    {
        s_RankingFrom = "";
        PutReplyAside();
        base.NotifySC();
    }

    protected override void Appear()
    {
        isLoading = false;
        if (isItemSelect)
        {
            // The player comes back to an opponent: the list stays covered until that deck lies over it.
            ShowOpponentDeck();
            return;
        }
        base.Appear();
        RisingRow.Play(m_ListGrid.Owner);
    }

    ListMode ModeOf(RankingMode kind) => kind switch
    {
        RM_PVP or RM_PVP_SELECTED => new(RM_PVP, "相手をえらぶ", "bg_area_hall_dusk", ShortCutCtrl.Location.Event,
            m_ListView, [m_rankingRootObjs, m_pvpObjs], FetchOpponents, AddOpponentRows),
        RM_FLTEXCHANGE => new(kind, "メダル交換", "bg_area_cafe_dusk", ShortCutCtrl.Location.FLTExchange,
            m_ListView_ME, [m_exchangeObjs], FetchOffers, () => AddOfferRows(ExchangeRow)),
        RM_ITEMEXCHANGE => new(kind, "アイテム交換", "bg_area_cafe_night", ShortCutCtrl.Location.ItemExchange,
            m_ListView_IE, [m_itemexchangeRootObjs], FetchOffers, () => AddOfferRows(ItemExchangeRow)),
        RM_ACHIEVEMENT => new(kind, "実績", "bg_area_library_dusk", OpenersLocation,
            m_ListView_AC, [m_achievementObjs], FetchAchievements, AddAchievementRows),
        RM_ITEMLIST => new(kind, "所持アイテム", "bg_area_dorm_dusk",
            s_RankingFrom == Scene ? ShortCutCtrl.Location.MenuItemExchange : OpenersLocation,
            m_ListView_IL, [m_itemlistRootObjs], FetchItems, AddItemRows),
        _ => new(RM_RANKING, "番付", "bg_area_hall_night", OpenersLocation,
            m_ListView, [m_rankingRootObjs, m_rankingObjs], FetchBlock, AddTableRows),
    };

    IEnumerator SetUp()
    {
        if (mode.Kind == RM_RANKING)
            yield return FindRankings();
        else if (mode.Kind == RM_PVP)
            PlayMusic(m_PVPBGMDataStr);
        yield return BuildList(isUpdate: true);
        if (mode.Kind != RM_ITEMLIST && Owner.Get<SoundZMBTypeSet>() is { } banks)
            yield return banks.EntryCor();
        if (mode.Kind == RM_PVP)
            yield return LoadDeckView();
    }

    /// <param name="Fetch">A coroutine that fills <see cref="accountsArray"/>; with false it may use what it has.</param>
    sealed record ListMode(RankingMode Kind, string Title, string Place, ShortCutCtrl.Location Location, ScrollView List, SceneObject[] Groups,
        Func<bool, IEnumerator> Fetch, Action AddRows)
    {
        /// <summary>It holds all its rows and shows them a page at a time.</summary>
        public bool HasPages => Kind is not (RM_RANKING or RM_PVP);
    }
}
