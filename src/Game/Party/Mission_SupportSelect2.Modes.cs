/*
 * Describes each mode of the screen by one row of a table: what the list shows, which kind of deck
 * it edits, and its title, background, guide, shortcuts and hint. The rest of the class asks that
 * row through Look, and tests the mode itself only for exceptions. ShowControls applies the row to
 * the scene, and for decks goes on to size the grid. Both move or widen things relative to where
 * they stand, so they must run once for each opening of the scene. DeckMode and CharacterMode lead
 * from a deck to its list of characters and back, within the same kind of deck.
 */
using System.Numerics;
using static GlassTide.Mission_SupportSelect2.ListMode;
using static GlassTide.ShortCutCtrl.Location;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    const string Pier = "bg_area_pier_night", Library = "bg_area_library_night", Steps = "bg_area_steps_dusk", Dorm = "bg_area_dorm_dusk",
        Cafe = "bg_area_cafe_night";

    /// <summary>Decks stand a little further apart than the cells of a list.</summary>
    const float DeckGap = 10;

    /// <summary>How far the list of players moves down, since no guide stands below it.</summary>
    const float PlayersDrop = 22;

    /// <summary>
    /// Needs a row for each ListMode, because Look throws for a mode without one. The rows of a
    /// FIRST and its LATER mode differ just in the shortcut location.
    /// </summary>
    static readonly Dictionary<ListMode, ModeLook> Looks = new()
    {
        [LM_SUPPORT] = new(Content.Supports, Family.None, "support_select", Pier, Hint: "五人目をえらんでください。レベルの高い人は、デッキに合わせてくれます。"),
        [LM_DECK_FIRST] = new(Content.Decks, Family.Battle, "member_select", Library, "teamDeck", DeckMemberMain),
        [LM_DECK_LATER] = new(Content.Decks, Family.Battle, "member_select", Library, "teamDeck"),
        [LM_CHARALIST] = new(Content.Characters, Family.Battle, "member_change", Library, "teamSelect"),
        [LM_TOUR_DECK_FIRST] = new(Content.Decks, Family.Tour, "title_team", Steps, "tourDeck", TourMemberMain),
        [LM_TOUR_DECK_LATER] = new(Content.Decks, Family.Tour, "title_team", Steps, "tourDeck"),
        [LM_TOUR_CHARALIST] = new(Content.Characters, Family.Tour, "member_change", Steps, "tourSelect"),
        [LM_TOUR_RESULT] = new(Content.Decks, Family.Tour, "title_rewardget", Steps, Hint: "おかえりなさい。特訓の成果です。"),
        [LM_FRIENDLIST] = new(Content.Friends, Family.None, "friend_manage", Cafe),
        [LM_FRIENDREQUEST] = new(Content.Friends, Family.None, "friend_agreement", Cafe),
        [LM_FRIENDREQUEST_FROMTOP] = new(Content.Friends, Family.None, "friend_agreement", Cafe),
        [LM_PVPLOAD] = new(Content.Opponent, Family.None, "title_opponent", Pier),
        [LM_PVPDECK] = new(Content.Opponent, Family.None, "title_opponent", Pier),
        [LM_HOME_DECK_FIRST] = new(Content.Decks, Family.Home, "title_mypage", Dorm, "homeDeck", HomeMemberMain),
        [LM_HOME_DECK_LATER] = new(Content.Decks, Family.Home, "title_mypage", Dorm, "homeDeck"),
        [LM_HOME_CHARALIST] = new(Content.Characters, Family.Home, "member_change", Dorm, Hint: "ホームで待っていてほしい人をえらんでください。"),
    };

    [Required] public Sprite m_title = null!;
    [Required] public SceneObject m_return = null!, m_scrollbar = null!, GuidtextArea = null!;
    /// <summary>
    /// The two share a place: s_ListModeSub 0 shows the first in the list of supports, any other
    /// value the second.
    /// </summary>
    [Required] public StatusBar m_Status = null!, m_StatusEP = null!;
    [Required] public decknumber_status m_decknumber = null!, m_teamnumber = null!;

    /// <summary>Leads nowhere from the result of a tour, which every click ends.</summary>
    [Required] public SceneObject ShortcutTab = null!;

    /// <summary>The line at the foot of lists without the guide, on its panel.</summary>
    [Required] public Label Hint = null!;

    /// <summary>The help beside the guide, in the lists of characters.</summary>
    [Required] public SceneObject CharacterHelp = null!;

    /// <summary>A FIRST mode is opened by another screen, a LATER mode by the list of characters.</summary>
    public enum ListMode
    {
        LM_SUPPORT, LM_DECK_FIRST, LM_DECK_LATER, LM_CHARALIST, LM_TOUR_DECK_FIRST, LM_TOUR_DECK_LATER, LM_TOUR_CHARALIST, LM_TOUR_RESULT,
        LM_FRIENDLIST, LM_FRIENDREQUEST, LM_FRIENDREQUEST_FROMTOP, LM_PVPLOAD, LM_PVPDECK, LM_HOME_DECK_FIRST, LM_HOME_DECK_LATER,
        LM_HOME_CHARALIST,
    }

    /// <summary>
    /// Decides what a press does. Supports and Friends both list other players, so they share cells
    /// and loading.
    /// </summary>
    enum Content { Supports, Friends, Decks, Characters, Opponent }

    /// <summary>The kind of deck that a mode edits.</summary>
    enum Family { None, Battle, Tour, Home }

    /// <summary>
    /// A row has a guide or a hint, or neither, but not both: the hint is the text for lists where
    /// no guide speaks.
    /// </summary>
    sealed record ModeLook(Content Shows, Family Team, string Title, string Place, string? GuidePlace = null,
        ShortCutCtrl.Location Location = LastLocation, string Hint = "");

    /// <summary>
    /// The list of supports ignores its row and keeps the location of the base class, with Tour
    /// turned into Others. Tour is a shortcut location here, not the Family.
    /// </summary>
    protected override ShortCutCtrl.Location Location =>
        mode != LM_SUPPORT ? Look.Location : base.Location == Tour ? Others : base.Location;

    /// <summary>
    /// Looked up at each use, so it follows when the opponent's screen changes the mode while open.
    /// </summary>
    ModeLook Look => Looks[mode];

    /// <summary>
    /// The result of a tour shows a deck too, but it is only looked at: no dragging, arrows or deck
    /// number.
    /// </summary>
    bool EditsDecks => Look.Shows == Content.Decks && mode != LM_TOUR_RESULT;

    /// <summary>
    /// A LATER mode, since the way to it leads through the list of characters. Family.None would
    /// fall to the battle deck, as in CharacterMode.
    /// </summary>
    ListMode DeckMode => Look.Team switch { Family.Tour => LM_TOUR_DECK_LATER, Family.Home => LM_HOME_DECK_LATER, _ => LM_DECK_LATER };

    ListMode CharacterMode => Look.Team switch { Family.Tour => LM_TOUR_CHARALIST, Family.Home => LM_HOME_CHARALIST, _ => LM_CHARALIST };

    void ShowControls()
    {
        Backdrop.Place = Look.Place;
        m_title.Picture = Look.Title;
        m_title.TakePictureSize();
        m_return.Active = mode != LM_TOUR_RESULT;
        ShortcutTab.Active = mode != LM_TOUR_RESULT;
        // "And" binds before "or": an opponent shows this bar whatever s_ListModeSub is, the
        // supports only when it is 0. The next line covers the other values, so the two bars are
        // never shown together.
        m_Status.Owner.Active = Look.Shows == Content.Opponent || mode == LM_SUPPORT && s_ListModeSub == 0;
        m_StatusEP.Owner.Active = mode == LM_SUPPORT && s_ListModeSub != 0;
        m_scrollbar.Active = mode == LM_SUPPORT && tutoProg == null;
        GuidtextArea.Active = Look.GuidePlace != null || tutoProg != null;
        // The home list of characters has no guide, hence no help beside one.
        CharacterHelp.Active = Look is { Shows: Content.Characters, GuidePlace: not null };
        Hint.Text = Look.Hint;
        // The parent is the panel behind the text; it goes too, so that no empty panel stays.
        Hint.Owner.Parent!.Active = Look.Hint != "" && tutoProg == null;
        m_decknumber.Owner.Active = EditsDecks && Look.Team == Family.Battle;
        m_teamnumber.Owner.Active = EditsDecks && Look.Team == Family.Tour;
        m_HomedeckSetting_root.Active = EditsDecks && Look.Team == Family.Home;
        m_freindManagement.Owner.Active = mode == LM_FRIENDLIST;
        m_freindAllagreement.Owner.Active = Look.Shows == Content.Friends && mode != LM_FRIENDLIST;
        ShowHomedeckSetting();
        if (mode == LM_SUPPORT)
            PlayMissionMusic();
        // A relative move: a second call would lower the list by 22 again.
        if (Look.Shows is Content.Supports or Content.Friends && tutoProg == null)
            m_ListPanel.Owner.Parent!.LocalPosition -= Vector3.UnitY * PlayersDrop;
        if (Look.Shows == Content.Decks)
            SetUpDeckGrid();
    }

    void SetUpDeckGrid()
    {
        // Must come before the clip size, which is reckoned from the widened cell. A width of 200
        // becomes 210, and 4 slots then need 210 × 4 + 2 = 842.
        m_ListGrid.cellWidth += DeckGap;
        mCenter.itemCountInPanel = DeckEditing.SlotCount;
        m_ListPanel.ClipSize = m_ListPanel.ClipSize with { X = m_ListGrid.cellWidth * DeckEditing.SlotCount + 2 };
        m_ListPanel.Softness = Vector2.One;
        // Decks turn through SwitchDeck, which also changes Team.DeckNo; a page dragged by hand
        // would leave that number behind.
        m_ListPanel.Get<ScrollView>()!.Untouchable = true;
    }
}
