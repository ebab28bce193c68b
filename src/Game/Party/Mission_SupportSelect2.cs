using System.Collections;
using System.Numerics;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

/// <summary>
/// The party list: one paged row of character cells that serves as support list, deck editor, friend list and view of an opponent.
/// Whoever opens it sets <see cref="s_ListMode"/> first.
/// <list type="bullet">
/// <item>here: the input fields, the set-up and the data of each mode</item>
/// <item>.Modes: the table of modes, and the controls that each shows</item>
/// <item>.Players: the lists of supports and friends; rejecting all requests</item>
/// <item>.Members: the deck pages and the list of characters</item>
/// <item>.Paging: arrows, the wheel, and the pictures near the shown page</item>
/// <item>.Presses: what a click and a long press on a cell do</item>
/// <item>.Editing: auto-set, dragging a member off, the home deck's switch</item>
/// <item>.TourResult: rewards and experience after a tour</item>
/// <item>.Opponent: the deck of an opponent, inside the ranking screen</item>
/// <item>.Exits: the way back, the shortcut menu, the answers of overlays</item>
/// </list>
/// </summary>
public partial class Mission_SupportSelect2 : MissionScreen
{
    public const string Scene = "Mission_SupportSelect";

    /// <summary>The scene that the ranking screen adds to itself, and the name of the list's object there.</summary>
    public const string PvpScene = "Pvp_EnemySelect", PvpObject = "Mission_enemySelect";

    static readonly Vector3 ParkedPlace = new(2000, 0, 0);

    public static ListMode s_ListMode;

    /// <summary>The stamina that the support list shows: 0 for BP, 1 for EP.</summary>
    public static int s_ListModeSub;

    /// <summary>The scene that the lists of decks and tour teams return to.</summary>
    public static string? s_characterReturnSceneName;

    /// <summary>The reply with the deck of the chosen opponent.</summary>
    public static string? s_EnemyDeckJson;

    /// <summary>The home screen shows the home deck, not the main one.</summary>
    public static bool s_HomedeckSetting;

    /// <summary>The name of the cell whose card is being chosen in the card list.</summary>
    public static string s_SelectCharaObjectName = "";

    /// <summary>The owned card that is chosen in the card list for the edited character; -1 for none.</summary>
    public static int selectPersonaIDIndex = -1;

    /// <summary>The mask swallows all touches while the list is busy.</summary>
    [Required] public SceneObject m_GUIMask = null!, m_GUIRoot = null!, m_ListCellPrefab = null!;

    [Required] public AndroidEscapeKeyToBack m_AndroidBackKey = null!;
    [Required] public UIGridEx m_ListGrid = null!;
    [Required] public Panel m_ListPanel = null!;
    [Required] public UICenterOnChildEx mCenter = null!;

    /// <summary>The ranking screen waits for it.</summary>
    [NotAuthored] public bool isPVPLOADInitDone;

    /// <summary>The mode on show: <see cref="s_ListMode"/> names the next one as soon as the list begins to leave.</summary>
    ListMode mode;

    static Mission_SupportSelect2()
    {
        World.ResetsStaticsOf(typeof(Mission_SupportSelect2));
        Backdrop.Choices[Scene] = () => Looks[s_ListMode].Place;
    }

    public override bool CanAct => base.CanAct && IsOpen && !isDetailOpen && ChengingOFF == 0 && !m_GUIMask.Active && IsShown;

    static TeamInfo Team => TeamInfo.s_inst!;

    bool IsShown => m_GUIRoot.LocalPosition.X == 0;

    IEnumerable<chararoot> Cells => m_ListGrid.Owner.Children.Select(child => child.Get<chararoot>()!);

    protected override void OnCreated()
    {
        mode = s_ListMode;
        if (Look.Shows == Content.Opponent)
            m_GUIRoot.LocalPosition = ParkedPlace;
    }

    protected override void OnStarted()
    {
        selectPersonaIDIndex = -1;
        JoinTutorial();
        ShowControls();
        BindShortcuts();
        if (Look.Shows == Content.Opponent)
            isPVPLOADInitDone = true;
        else
            StartTask(Open(SetUp(), Look.GuidePlace == null && tutoProg == null ? ArriveWithoutGuide() : null));
    }

    // After all updates, so that the key press which closes an overlay does not leave the list as well.
    protected override void OnLateUpdate() => m_AndroidBackKey.Enabled = CanAct;

    protected override void Appear()
    {
        m_GUIMask.Active = false;
        if (tutoProg == null && Look.GuidePlace is { } place)
            Script.GetGuideText(place, new Json { ["charas"] = Json.Parse(TeamInfo.jsontext)?["charas"] });
        base.Appear();
        if (mode == LM_TOUR_RESULT)
            StartTask(ShowTourResult());
    }

    IEnumerator SetUp()
    {
        yield return _init_EndPoints();
        if (!IsLeaving)
            yield return Look.Shows switch
            {
                Content.Supports => initSubMission(),
                Content.Friends => initSubFriend(),
                Content.Decks => initSubSallyMember(),
                _ => initSubMemberSelect(),
            };
    }

    IEnumerator _init_EndPoints()
    {
        bool isLesson = tutoProg != null && (mode == LM_SUPPORT || Look.Team == Family.Battle);
        if (isLesson || mode is LM_DECK_FIRST or LM_DECK_LATER)
            Settings.SetInt(BtnElem.ListsHeldKey, 1);
        if (isLesson && tutoProg!.m_json1Path != "")
        {
            yield return Loader.DownloadJson(tutoProg.m_json1Path);
            TeamInfo.jsontext = Loader.m_loadedJson?.ToText();
        }
        if (Look.Shows == Content.Friends)
            yield return LoadFriends();
        else if (Look.Shows != Content.Supports)
            yield return LoadTeam();
        else if (!isLesson)
            yield return LoadSupports();
    }

    IEnumerator LoadSupports()
    {
        if (TeamInfo.s_supportjsontext is { } kept)
        {
            TeamInfo.s_supportjsontext = null;
            yield return ReloadDecks(kept, DeckCallType(), merged => TeamInfo.jsontext = merged);
            if (TeamInfo.jsontext == null)
            {
                Leave(SceneLoader.GoHomeWithLogin);
                yield break;
            }
        }
        // Other screens leave their own replies there.
        if (Json.Parse(TeamInfo.jsontext)?.Has("support") == true)
            yield break;
        yield return LoadList(Service.support_select(Mission_Top2.s_selectQuest ?? ""), Mission_Top2.Scene);
    }

    IEnumerator LoadFriends()
    {
        yield return LoadList(mode == LM_FRIENDLIST ? Service.friendlist() : Service.friendrequestlist(), FriendsReturnScene);
        if (TeamInfo.jsontext != null)
            ParamWatcher.SetData(TeamInfo.jsontext);
    }

    /// <summary>Asks for a list of players. Without one there is nothing to show: after the error dialog the screen is left.</summary>
    IEnumerator LoadList(IEnumerator operation, string sceneAfterFailure)
    {
        TeamInfo.jsontext = null;
        yield return Request(operation, reply => TeamInfo.jsontext = reply.ToText());
        if (TeamInfo.jsontext != null)
            yield break;
        yield return EndLoading();
        LeaveFor(sceneAfterFailure);
    }

    IEnumerator LoadTeam()
    {
        bool isTour = Look.Team == Family.Tour, isHome = Look.Team == Family.Home;
        // Built from another screen's reply, the list would have no decks, and leaving it would save that.
        if (tutoProg == null && TeamInfo.jsontext != null && Entries(Json.Parse(TeamInfo.jsontext), "decks").Count == 0)
            Team.TeamInfoDelete();
        if (isTour && TeamInfo.jsontext != null)
        {
            Team.TeamInfoInit();
            yield return Team._init_charas(false);
        }
        else
            yield return OwnedCards.Load(isHome);
        // The tour screens leave their team chosen.
        if (Team.DeckNo >= (isTour ? Team.DeckCount : TeamInfo.s_DeckMaxCount))
            Team.DeckNo = -1;
        yield return Team._init_DeckNo(isTour, isHome);
        if (tutoProg == null && mode != LM_TOUR_RESULT)
            Team.SaveEdits = isHome ? static () => Team._HomeInfoUpload(s_HomedeckSetting, null) : static () => Team._TeamInfoUpload(null);
    }

    chararoot CellAt(int index) => m_ListGrid.Owner.Children[index].Get<chararoot>()!;

    chararoot AddCell(string name)
    {
        var cell = m_ListCellPrefab.Copy(m_ListGrid.Owner).Get<chararoot>()!;
        cell.Owner.Name = name;
        cell.EventTerget = Owner;
        cell.m_loading.Active = true;
        return cell;
    }
}
