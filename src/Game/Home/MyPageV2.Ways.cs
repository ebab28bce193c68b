/*
 * Turns the name of the pressed button or link into a change of screen. StepDeparture reads a
 * matching row's ReadAhead when home begins to fade out, and calls NextScene once the page has
 * closed. NextScene looks up btnName in the Ways table and runs that row's Go. The Go helpers pass
 * their choices on through static fields of the target screen or through settings, so these are
 * written before the scene is requested. The row's Ends then decides whether the guide's window,
 * the music or neither is ended.
 */
using static GlassTide.Character_TopDumy.CharacterTopDumyMode;
using static GlassTide.Ranking.RankingMode;
using GachaTab = GlassTide.GachaTopGUI.selectTabNo;
using MissionList = GlassTide.Mission_Top2.ListMode;
using MissionTab = GlassTide.Mission_Top2.selectTabNo;
using PeopleList = GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

// Which name of a button or link leads to which screen.
public partial class MyPageV2
{
    /// <summary>
    /// The scene that team and shop screens get as the place they were opened from, and that
    /// GoIntoTeam loads directly.
    /// </summary>
    const string Hub = MyPageV2Kicker.Scene;

    /// <summary>
    /// Each entry becomes a row "menu_" + page, and GoMenu stores it as "button_" + page. These
    /// rows stand late in the table, so a page whose name holds an earlier word, such as "shop" or
    /// "event", would be caught by that word's row.
    /// </summary>
    static readonly string[] MenuPages =
    [
        "playerinformation", "stoneinformation", "changename", "changephone", "help", "policy", "credit", "inquiry", "input", "version",
        "option", "autojoin", "twitter", "every", "google",
    ];

    /// <summary>The first word that the name holds decides, so longer words stand before those that are part of them.</summary>
    static readonly Way[] Ways =
    [
        new("gacha_eventtab", jump => GoGacha(GachaTab.Event, jump), ReadAhead: PlaceOf(GachaTopGUI.Scene)),
        new("gacha_normaltab", _ => GoGacha(GachaTab.Normal), ReadAhead: PlaceOf(GachaTopGUI.Scene)),
        new("gacha_freetab", _ => GoGacha(GachaTab.Ticket), ReadAhead: PlaceOf(GachaTopGUI.Scene)),
        new("gacha", jump => GoGacha(GachaTab.Special, jump), ReadAhead: PlaceOf(GachaTopGUI.Scene)),
        new("duty_eventtab", jump => GoMissions(MissionList.LM_EVENT, MissionTab.Events, jump), Ends.Music),
        new("duty_campaigntab", jump => GoMissions(MissionList.LM_EVENT, MissionTab.Campaign, jump), Ends.Music),
        new("duty_trainingtab", _ => GoMissions(MissionList.LM_EVENT, MissionTab.Training), Ends.Music),
        new("duty_storyviewtab", _ => GoMissions(MissionList.LM_STORY, MissionTab.Chapters2), Ends.Music),
        new("duty_storytab", _ => GoMissions(MissionList.LM_STORY, MissionTab.Chapters1), Ends.Music),
        new("duty", _ => GoMissions(MissionList.LM_STORY), Ends.Music),
        new("event", _ => GoMissions(MissionList.LM_EVENT), Ends.Music),
        new("tour", _ => GoTour(), Ends.Music),
        new("commu", _ => Loader.GoCommuSelect(), Ends.Music, CommuSelCtrl3.ReadAhead),
        new("deck_member_select", _ => GoIntoTeam(CTD_DECKEDIT), Ends.Music),
        new("deck_card_powerup", _ => GoIntoTeam(CTD_POWERUPMAIN), Ends.Music),
        new("deck_card_sell", _ => GoIntoTeam(CTD_SALEMAIN), Ends.Music),
        new("deck_cad_edit", _ => GoIntoTeam(CTD_CADEDIT), Ends.Music),
        new("deckmain", _ => Loader.GoCharacter_TopMain(Hub)),
        new("decksub", _ => Loader.GoCharacter_TopSub(Hub)),
        new("deck", _ => GoTeam()),
        new("depot", _ => Loader.GoCharacterDepot_Top(Hub)),
        new("shop_exchange", _ => GoShop(RM_FLTEXCHANGE)),
        new("shop_itemexchange", _ => GoShop(RM_ITEMEXCHANGE)),
        new("shop", _ => GoShop(null)),
        new("friend_manage", _ => GoFriends(PeopleList.LM_FRIENDLIST)),
        new("friendrequest", _ => GoFriends(PeopleList.LM_FRIENDREQUEST)),
        new("friend_request", _ => GoFriends(PeopleList.LM_FRIENDREQUEST)),
        new("friend_search", _ => GoFriends(null)),
        new("friend", _ => Loader.GoTo(FriendTop.Scene), ReadAhead: PlaceOf(FriendTop.Scene)),
        new("menu_cardcollection", _ => GoCardBook()),
        new("menu_presentitem", _ => GoList(RM_ITEMLIST, MenuTop.Scene)),
        new("menu_ranking", _ => GoList(RM_RANKING, MenuTop.Scene)),
        .. MenuPages.Select(page => new Way("menu_" + page, _ => GoMenu(page))),
        new("menu", _ => GoMenu(null), ReadAhead: PlaceOf(MenuTop.Scene)),
        new("present", _ => Loader.GoTo(PresentBox.Scene), ReadAhead: PlaceOf(PresentBox.Scene)),
        new("mypageKicker", _ => Loader.GoMyPageKicker(), Ends.Nothing),
        new("btltraining", _ => Loader.GoTrainingSelect(), Ends.Music),
        new("comtraining", _ => Loader.GoCommentInpSelect(), Ends.Music),
        new("ranking", _ => GoList(RM_RANKING, MenuTop.Scene)),
        new("shortcut", _ => ShortCutCtrl.Jump(), Ends.Music),
    ];

    /// <summary>What of home does not come along.</summary>
    enum Ends { Guide, Music, Nothing }

    /// <param name="Go">Gets what follows an "@" in the name, the banner to scroll to; null without one.</param>
    /// <param name="ReadAhead">Called when home begins to fade out, for what that screen is sure to need.</param>
    sealed record Way(string Word, Action<string?> Go, Ends Ends = Ends.Guide, Action? ReadAhead = null);

    /// <summary>Reads the place of a scene that always shows the same.</summary>
    static Action PlaceOf(string scene) => () => Backdrop.ReadAhead(scene);

    /// <summary>What is wrong with the name of a button or link, or null.</summary>
    internal static string? FaultOf(string name) =>
        WayOf(name) != null ? null : $"\"{name}\" leads nowhere{Hint.Nearest(name, Ways.Select(known => known.Word))}";

    /// <summary>
    /// The word may stand anywhere in the name, upper and lower case count, and the first matching
    /// row wins. "gacha_eventtab" also contains "gacha" and "event", but its own row comes first. A
    /// name without any known word, the empty one included, gives null.
    /// </summary>
    static Way? WayOf(string name) => Array.Find(Ways, way => name.Contains(way.Word));

    /// <summary>
    /// StepDeparture enters Phase.Left just before this call, so that the call happens once and
    /// OpenPage can still move the phase on for an unknown name.
    /// </summary>
    void NextScene()
    {
        ShortCutCtrl.SetActive(true);
        if (WayOf(btnName) is not { } way)
        {
            Log.Warn($"{FaultOf(btnName)}: the home screen comes back");
            // The page has already been ended by now, so it is set up anew and runs through the
            // arrival phases again from Phase.Page.
            OpenPage();
            return;
        }
        // Only the first "@" splits: "gacha_eventtab@a@b" gives "a@b", while a name without "@"
        // splits into one part and gives null. Rows that ignore the argument drop the banner.
        way.Go(btnName.Split('@', 2) is [_, var jump] ? jump : null);
        if (way.Ends == Ends.Guide)
            GuideWin.DestWinChara(true);
        else if (way.Ends == Ends.Music)
            VOXEMan.StopBGM();
    }

    static void GoGacha(GachaTab tab, string? banner = null)
    {
        GachaTopGUI.selectTab = tab;
        // Without a banner the earlier value stays; it is not cleared here.
        GachaTopGUI.s_JumpBaner = banner ?? GachaTopGUI.s_JumpBaner;
        Loader.GoGachaTop();
    }

    /// <param name="tab">Without one, the list's own last.</param>
    static void GoMissions(MissionList list, MissionTab? tab = null, string? banner = null)
    {
        Mission_Top2.s_ListMode = list;
        Mission_Top2.s_JumpBaner = banner ?? Mission_Top2.s_JumpBaner;
        // Written on every call, so a flag from an earlier visit to the story views does not carry
        // over to another tab.
        Mission_Top2.s_opensOnStoryViews = tab == MissionTab.Chapters2;
        // Without a tab, the stored one is read and saved back. Neither call is told the list, so
        // keep both after the line that sets s_ListMode.
        Mission_Top2.saveTabNo(tab ?? Mission_Top2.loadTabNo(MissionList.LM_NONE));
        // Drops the event text held from before, so the mission screens do not start with it.
        Mission_FinalCheck_Add.s_eventjsontext = null;
        Loader.GoTo(Mission_Top2.Scene);
    }

    static void GoTour()
    {
        // Needs a living TeamInfo: without an instance this throws before the tour is requested.
        TeamInfo.s_inst!.TeamInfoDelete();
        Loader.GoTour_Top();
    }

    /// <summary>At the tab that was open last.</summary>
    static void GoTeam()
    {
        Character_Top.s_returnSceneName = Hub;
        Character_Top.s_CharacterTopMode = Character_Top.CharacterTopMode.CTM_DECK;
        Loader.GoTo(Character_Top.Scene);
    }

    /// <summary>
    /// Takes the detour through the hub, whose GoToNext reads and removes both settings, starts the
    /// music and then opens the screen.
    /// </summary>
    static void GoIntoTeam(Character_TopDumy.CharacterTopDumyMode screen)
    {
        // The hub's entry for this screen only loads the scene, so the mode has to be set here.
        Character_TopDumy.s_characterTopDumyMode = screen;
        // Must match a key of the hub's Destinations exactly; an unknown name leads home with a
        // warning.
        Settings.SetString(MyPageV2Kicker.NextKey, "Character_TopDumy");
        // The bare name only, since the hub puts "sounds/bgm/" before it.
        Settings.SetString(MyPageV2Kicker.MusicKey, ShortCutCtrl.s_inst!.m_DeckBGMStr);
        Scenes.Load(Hub);
    }

    /// <param name="exchange">Without one, the shop's own top.</param>
    static void GoShop(Ranking.RankingMode? exchange)
    {
        // Set for both branches: an exchange list opens Ranking with the shop as its origin, while
        // the shop itself keeps the hub as its own.
        ShopLoader.s_ShopLoaderFrom = Hub;
        if (exchange is { } list)
            GoList(list, ShopLoader.Scene);
        else
            Loader.GoTo(ShopLoader.Scene);
    }

    /// <param name="list">Without one, the search.</param>
    static void GoFriends(PeopleList? list)
    {
        ShortCutCtrl.SetLocation(ShortCutCtrl.Location.Friend);
        // The friend rows keep the default Ends.Guide, so NextScene does not stop this music
        // afterwards.
        VOXEMan.PlayBGMDirect("sounds/bgm/" + ShortCutCtrl.s_inst!.m_DeckBGMStr);
        // The search passes null and leaves the list mode as it was; the next line then picks the
        // search scene instead of the list.
        Mission_SupportSelect2.s_ListMode = list ?? Mission_SupportSelect2.s_ListMode;
        Loader.GoTo(list == null ? FriendSearch.Scene : Mission_SupportSelect2.Scene);
    }

    static void GoCardBook()
    {
        Card_Collection.s_CardCollectionMode = Card_Collection.CardCollectionMode.CCM_PERSONA_COLLECTION;
        Loader.GoTo(Card_Collection.Scene);
    }

    /// <summary>
    /// Shared by the ranking, the present items and the shop's exchanges, which are all modes of
    /// the one Ranking scene.
    /// </summary>
    static void GoList(Ranking.RankingMode list, string from)
    {
        // Overwrites an ID left by an earlier visit, since the static fields outlive the scene.
        Ranking.s_RankingID = "";
        Ranking.s_RankingFrom = from;
        Ranking.s_RankingMode = list;
        Loader.GoTo(Ranking.Scene);
    }

    static void GoMenu(string? page)
    {
        // The setting outlasts this visit, so opening the plain menu has to remove it, or an
        // earlier choice would be preselected. With a page, "menu_help" arrives as "help" and is
        // stored as "button_help".
        if (page == null)
            Settings.Remove(MenuTop.PreselectKey);
        else
            Settings.SetString(MenuTop.PreselectKey, "button_" + page);
        Loader.GoTo(MenuTop.Scene);
    }
}
