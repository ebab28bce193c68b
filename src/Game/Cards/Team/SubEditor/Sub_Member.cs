namespace GlassTide;

/// <summary>
/// The editor of the sub cards that a main card carries, loaded additively. It edits the owned card <see cref="selectPersonaIDIndex"/>,
/// or, when that is -1, only shows another player's card. A slot is filled by a round trip through the card list, which destroys the
/// editor and loads it again: its state lives in statics. Changes are made in memory and saved when it closes.
/// <list type="bullet">
/// <item>here: the statics, the widgets, life cycle, zoom and voice</item>
/// <item>.Views: the set-up of cards, models and stats</item>
/// <item>.Slots: choosing a sub card or a costume; the long press</item>
/// <item>.Exits: saving and leaving</item>
/// </list>
/// </summary>
public partial class Sub_Member : CardShowcase
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Sub_Member";

    /// <summary>In all indices: no card, no slot.</summary>
    const int None = -1;

    /// <summary>The place of the main card in <see cref="TeamInfo.m_MemberCardList"/>.</summary>
    public static int selectPersonaIDIndex = None;

    /// <summary>The same of the sub card that the card list has chosen for the slot <see cref="_selectSubIndex"/>.</summary>
    public static int selectSubPersonaIDIndex = None;

    /// <summary>The slot whose choice the next set-up applies.</summary>
    public static int _selectSubIndex = None;

    /// <summary>The slot whose sub card lends its costume.</summary>
    public static int selectCostumedIndex = None;

    /// <summary>The card in each slot: its place among the owned cards, or for another player's card in <see cref="s_scs"/>.</summary>
    public static int[] s_selectSubPersonaIDIndexs = [None, None];

    /// <summary>The sub cards as they were when the editing began; null when nothing is being edited.</summary>
    public static List<SubDeck.SubPersona>? orgscs;

    /// <summary>The card that they belong to. Another one may be selected by the time that they are saved.</summary>
    public static string? orgCard;

    /// <summary>The sub cards may be changed.</summary>
    public static bool s_isEdit;

    /// <summary>The screens that led here. The party list, if set, hears of the return instead of the card list.</summary>
    public static Character_CardSelect? s_CardSelect;

    public static Mission_SupportSelect2? s_SupportSelect;
    public static Character_CardDetail? s_CardDetail;

    /// <summary>Another player's card: its cell in the party list, and the player's id.</summary>
    public static SceneObject? s_SupportSelectGB;

    public static int s_selectSupport = None;

    /// <summary>That card's master id and values, as the card detail hands them over.</summary>
    public static string? s_cname;

    public static int s_clv, s_MaxLevel, s_pexp, s_cexp, s_power, s_speed;
    public static List<SubDeck.SubPersona>? s_scs;

    /// <summary>The place in <see cref="s_scs"/> of the sub card whose detail is opened.</summary>
    public static int s_scs_select;

    /// <summary>The mode and the choice that the card list comes back to after the choice of a sub card.</summary>
    public static Character_CardSelect.ListMode s_ReturnListMode;

    public static int checkIndex = None, oldCheckIdx = None;

    /// <summary>The camera of the power-up or sale screen, which the editor switches off while it is open.</summary>
    public static Camera? s_OffOtherGUICamera;

    static Sub_Member? s_inst;

    [Required] public SUBCard[] SUBCards = [];

    /// <summary>The main character, then the character of each slot.</summary>
    [Required] public SDChara[] SDCharas = [];

    [Required] public SceneObject m_mask = null!;
    [Required] public AndroidEscapeKeyToBack BackKey = null!;

    /// <summary>Controls are ignored: during the set-up, and from the first press that leaves the editor.</summary>
    bool isLoad = true;

    static Sub_Member() => World.ResetsStaticsOf(typeof(Sub_Member));

    /// <summary>One slot.</summary>
    [SceneRecord]
    public class SUBCard
    {
        public string m_position = "";
        public SceneObject m_CardRoot = null!;
        public Card m_Card = null!;

        /// <summary>The invitation to tap, seen while the slot is empty and may be filled.</summary>
        public SceneObject m_touch = null!;

        public Button Button = null!;
        public Label m_naem = null!;
    }

    public static bool IsOpen => s_inst;

    public static bool isCardZoom => s_inst && s_inst.IsZoomed;

    static SceneLoader Loader => SceneLoader.s_inst!;
    static TeamInfo Team => TeamInfo.s_inst!;

    /// <summary>The edited card; null for another player's.</summary>
    static TeamInfo.MemberCards? MainCard => Team.GetCardItem(selectPersonaIDIndex);

    static List<SubDeck.SubPersona> SubCardsOfMain => (MainCard is { } own ? own.scs : s_scs) ?? [];

    /// <summary>The party list loads the card list without the team menu, which sets the link.</summary>
    static Character_CardSelect? CardList => s_CardSelect ? s_CardSelect : Character_CardSelect.s_inst;

    bool IsBusy => isLoad || isTweeningCard || isLongPress || MsgDlg.IsBgOpening();

    /// <summary>Forgets the edited slot.</summary>
    /// <param name="doBackup">Also keeps a copy of the main card's sub cards in <see cref="orgscs"/>.</param>
    public static void initSelectSubPersonaIDIndex(bool doBackup)
    {
        _selectSubIndex = None;
        if (!doBackup || MainCard is not { } card)
            return;
        orgCard = card.ID;
        orgscs = (card.scs ?? []).ConvertAll(CopyOf);
    }

    /// <summary>Switches the back key of the party list that led here.</summary>
    public static void SupportSelectCameraCtrl(bool isEnable)
    {
        if (s_SupportSelect)
            s_SupportSelect.m_AndroidBackKey?.Enabled = isEnable;
    }

    /// <summary>Forgets the screens that led here.</summary>
    public static void ClearLinks()
    {
        s_CardDetail = null;
        s_CardSelect = null;
        s_SupportSelect = null;
    }

    public void init() => StartTask(initSub());

    public void mask(bool sw) => m_mask.Active = sw;

    public void SwitchSDCharasCamera(bool sw)
    {
        foreach (var place in SDCharas)
            place.m_Chara2DCamera.Enabled = sw;
    }

    [Message]
    public void OnClickCard()
    {
        if (!IsBusy)
            ToggleZoom();
    }

    [Message] public void OnClickPlaySound() => PlayVoice();

    protected override void OnCreated()
    {
        s_inst = this;
        FigureCameras = [.. SDCharas.Select(place => place.m_Chara2DCamera)];
        SwitchOtherCamera(false);
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        foreach (var (index, slot) in SUBCards.Index())
            slot.Button.Pressed += isDown => TrackPress(index, isDown);
        init();
    }

    // After all updates, so that the key press which closes a sub card's detail does not close the editor as well.
    protected override void OnLateUpdate() => BackKey.Enabled = !IsBusy;

    static SubDeck.SubPersona CopyOf(SubDeck.SubPersona sub)
    {
        var copy = new SubDeck.SubPersona();
        copy.Set(sub);
        return copy;
    }

    static void SwitchOtherCamera(bool isOn)
    {
        if (s_OffOtherGUICamera)
            s_OffOtherGUICamera.Enabled = isOn;
    }

    void JoinShortcuts() => ShortCutCtrl.SetUp(ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);

    void Act(Action action)
    {
        if (!IsBusy)
            ActOrZoomOut(action);
    }
}
