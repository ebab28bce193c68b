using System.Collections;
using System.Numerics;
using static GlassTide.Character_CardDetail;
using static GlassTide.Character_CardSelect.ListMode;

namespace GlassTide;

/// <summary>
/// The card list: one long-lived screen that serves everybody who needs a card picked or browsed. A host loads its scene additively
/// once (<see cref="LoadHidden"/>); it then waits unseen among the services. To open it, set <see cref="s_ListMode"/> and call
/// UICameraON; <see cref="isCenterFinished"/> tells when it stands. It answers with messages to objects that it finds by name.
/// <list type="bullet">
/// <item>here: set-up, activation, fades</item>
/// <item>.Modes: which controls each mode shows</item>
/// <item>.Contents: which cards each mode lists</item>
/// <item>.Grid: the cells near the view, and scrolling</item>
/// <item>.Marks: veils, ticks and tags of cells; the skill panels</item>
/// <item>.Pictures: the art of cells, of materials and of the base</item>
/// <item>.Selection: what a tap does</item>
/// <item>.Lock: the lock mode</item>
/// <item>.Visits: sort, filter, trait window, card detail, sub-card editor</item>
/// <item>.Exits: OK, return, the shortcut menu, the tear-down</item>
/// <item>Depot/.Depot: storing and taking out</item>
/// </list>
/// </summary>
public partial class Character_CardSelect : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Character_CardSelect";

    /// <summary>Settings keys: the team member whose card is chosen from the deck, and from the list of characters.</summary>
    public const string SelectCharaIndexKey = "SelectCharaIndex", SelectCharaIndex2Key = "SelectCharaIndex2";

    const float FadeTime = CardWindows.FadeTime;

    /// <summary>Below every screen, where the tutorial's camera shows nothing.</summary>
    const float HiddenDepth = -1;

    static readonly Vector3 ParkedPlace = new(2000, 0, 0);

    public static Character_CardSelect? s_inst;
    public static ListMode s_ListMode = LM_RESET;

    /// <summary>The list was started by a step of the tutorial.</summary>
    public static bool isTutoMode;

    /// <summary>Switches the per-frame upkeep of the cells. Whoever covers, leaves or rebuilds the list clears it.</summary>
    public static bool isCardUpdateOK;

    [Required] public SceneObject m_GUIRoot = null!, m_ADVStd = null!;
    [Required] public Camera GuiCam = null!, tutoCam = null!;
    [Required] public TweenCtrl m_fadeBlack = null!, m_fadeWhite = null!;

    /// <summary>Swallows all touches.</summary>
    [Required] public SceneObject m_fadeMask = null!;

    [Required] public AndroidEscapeKeyToBack m_backKey = null!;

    /// <summary>The caller clears it before it opens the list, and waits for it.</summary>
    [NotAuthored] public bool isCenterFinished = true;

    [NotAuthored] public CardDetailTutorialMode advtype;
    [NotAuthored] public BoosterParam? m_boosterParam;
    [NotAuthored] public CardDepotManager mCardDepotManager = null!;
    [NotAuthored] public Card_Collection? mCardCollectionScr;
    [NotAuthored] public CharacterCardPowUpGUI? m_cardPowUpGUI;
    [NotAuthored] public CharacterCardSale? m_cardSale;

    /// <summary>The owned cards are loaded; a rebuild waits for that.</summary>
    [NotAuthored] public bool isInitSubSelectEnd;

    /// <summary>A flow of the screen runs: taps and commands are ignored.</summary>
    [NotAuthored] public bool isProc;

    Tutorial.Progress? tutoProg;
    GameTask? rebuild;
    List<TouchArea> disabledAreas = [];
    bool isFromUICameraON;

    /// <summary>The next placement leaves the screen covered, since another screen follows.</summary>
    bool staysCovered;

    static Character_CardSelect() => World.ResetsStaticsOf(typeof(Character_CardSelect));

    public enum ListMode
    {
        LM_NORMAL, LM_FROMCHARALIST, LM_HOMENORMAL, LM_FROMHOMECHARALIST, LM_MASTER, LM_MATERIAL, LM_SALE, LM_EXCHANGE, LM_BOOSTERDECK,
        LM_SELECTEDONLY, LM_RESET, LM_HOMERESET, LM_COLLECTION, LM_DEPOTIN, LM_DEPOTINSELECTEDONLY, LM_DEPOTOUT, LM_DEPOTOUTSELECTEDONLY,
        LM_PROPERTYSELECT, LM_NOSELECT, LM_COLLECTIONLOAD, LM_SUB_MAIN, LM_SUB_NORMAL, LM_SUB_MASTER, LM_SUB_MATERIAL, LM_SUB_EXCHANGE,
        LM_SUB_SELECTEDONLY,
    }

    /// <summary>The booster slot that <see cref="LM_BOOSTERDECK"/> fills.</summary>
    public class BoosterParam
    {
        public string m_mst_chara_id = "", m_position = "";
        public int m_teamMemberIndex;
    }

    /// <summary>False while it waits outside the view.</summary>
    public bool IsShown => m_GUIRoot.LocalPosition.X == 0;

    static SceneLoader Loader => SceneLoader.s_inst!;
    static TeamInfo Team => TeamInfo.s_inst!;
    static bool IsCollection => s_ListMode is LM_COLLECTION or LM_COLLECTIONLOAD;

    /// <summary>A coroutine that loads the list unless it is there, and ends when it has loaded the owned cards.</summary>
    /// <param name="idleMode"><see cref="LM_RESET"/>, <see cref="LM_HOMERESET"/> or <see cref="LM_COLLECTIONLOAD"/>.</param>
    public static IEnumerator LoadHidden(ListMode idleMode = LM_RESET)
    {
        if (!s_inst)
        {
            s_ListMode = idleMode;
            s_CardDetailMode = CardDetailMode.CM_LOAD;
            yield return Scenes.LoadAdditive(Scene);
        }
        while (s_inst && !s_inst.isInitSubSelectEnd)
            yield return null;
    }

    /// <summary>Opens the list in <see cref="s_ListMode"/>.</summary>
    [Message] public void UICameraON(CardDetailTutorialMode advtype) => UICameraON(advtype, true);

    public void UICameraON(CardDetailTutorialMode advtype, bool isSelectReset)
    {
        JoinShortcuts();
        this.advtype = advtype;
        isLeaving = false;
        initGUI(isSelectReset);
        isFromUICameraON = true;
        Rebuild(isSaveSelect: true, isRenew: true);
    }

    /// <summary>A coroutine that opens the list in another mode and ends when it stands.</summary>
    public IEnumerator Reopen(ListMode mode, CardDetailTutorialMode advtype, bool isSelectReset = true)
    {
        s_ListMode = mode;
        isCenterFinished = false;
        UICameraON(advtype, isSelectReset);
        while (this && !isCenterFinished)
            yield return null;
    }

    [Message] public void SetBoosterParam(BoosterParam param) => m_boosterParam = param;

    public void init() => StartTask(_init());

    /// <summary>Covers the list with black, or uncovers it. Yield the result to wait for the end.</summary>
    public GameTask fadeBrack(bool on, Action? act = null) => StartTask(_fade(m_fadeBlack, on, act));

    public GameTask fadeWhite(bool on, Action? act = null) => StartTask(_fade(m_fadeWhite, on, act));

    /// <summary>Disables the touch areas that are enabled now, or enables exactly those again.</summary>
    public void SetCardSelectBoxCollider(bool enable)
    {
        if (!enable)
            disabledAreas = Owner.GetAllBelow<TouchArea>().FindAll(area => !area.Untouchable);
        foreach (var area in disabledAreas)
            area.Untouchable = !enable;
    }

    /// <summary>Moves the interface out of the view.</summary>
    public void Park() => m_GUIRoot.LocalPosition = ParkedPlace;

    public void Unpark() => m_GUIRoot.LocalPosition = Vector3.Zero;

    protected override void OnCreated()
    {
        s_ListViewHightOrg = s_ListViewHightCarib = ViewHeight;
        if (!s_inst)
            s_inst = this;
        mCardDepotManager = Get<CardDepotManager>()!;
        // A list that is loaded to wait unseen is never placed, and so would never end the indicator: its host has one of its own.
        if (s_ListMode is not (LM_RESET or LM_HOMERESET))
            DelayedLoading.Begin();
        m_fadeMask.Active = false;
        ListenToScrolling();
        returnPowUp();
    }

    protected override void OnStarted()
    {
        CardSort.initDef(IsCollection);
        oldSortKey = CardSort.m_sortItem;
        oldRefinementKey = CardSort.m_refinementName;
        if (s_ListMode == LM_COLLECTIONLOAD)
            mCardCollectionScr = SceneObject.Find(Card_Collection.Scene)?.Get<Card_Collection>();
        initGUI(true);
        tutoProg = Tutorial.GetProgress();
        if (tutoProg != null)
        {
            StartInTutorial();
            return;
        }
        Owner.SetParent(SceneObject.Find(nameof(DontDestroyOnLoadObjects)));
        Hide();
        init();
    }

    protected override void OnUpdate()
    {
        s_ListViewHightCarib = ViewHeight;
        cellWidth = Math.Max(1, (int)(s_ListViewHightCarib / s_ListViewHightOrg * BaseCellWidth));
        if (isCardUpdateOK)
            cardPostionCheck();
        StepRestingCard();
    }

    // After all updates, so that the key press which closes a window over the list does not leave the list as well.
    protected override void OnLateUpdate() => m_backKey.Enabled = CanReturn;

    protected override void OnDestroyed()
    {
        oldCheckIdx = -1;
        CheckedCashClear();
        PowerUpMasterClear();
    }

    void StartInTutorial()
    {
        isTutoMode = true;
        m_ADVStd.Active = true;
        BtnHolder.SetActiveAll(false);
        // The guide's window lies over them.
        m_sortItemRoot.Parent!.Active = false;
        m_ADVStd.GetBelow<ADVStd>()!.Init(() =>
        {
            RaiseGuide();
            TutorialADV.AddCmds();
            init();
        });
    }

    IEnumerator _init()
    {
        if (!IsCollection)
            yield return OwnedCards.Load(isHome: s_ListMode == LM_HOMERESET);
        initSubSelect();
        if (tutoProg is not { } step)
        {
            s_CardDetailMode = CardDetailMode.CM_LOAD;
            yield return Scenes.LoadAdditive(Character_CardDetail.Scene);
            isInitSubSelectEnd = true;
            yield break;
        }
        isInitSubSelectEnd = true;
        ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
        {
            TutorialADV.s_endAct = static () => isTutoMode = false;
            TutorialADV.Step(step.m_no);
        });
    }

    /// <summary>A later rebuild replaces one that is still waiting.</summary>
    void Rebuild(bool isSaveSelect, bool isRenew)
    {
        rebuild?.Stop();
        rebuild = StartTask(reinitSubSelect(isSaveSelect, isRenew));
    }

    /// <summary>Completes a placement: shows the list and uncovers the screen.</summary>
    IEnumerator deleteMemberImageDownloadKick()
    {
        if (isFromUICameraON)
            Show();
        isFromUICameraON = false;
        isCardUpdateOK = true;
        if (isOpenCardSort)
        {
            isOpenCardSort = false;
            yield return fadeBrack(false);
        }
        else if (!staysCovered)
            yield return Reveal();
        m_fadeMask.Active = false;
        isCenterFinished = true;
    }

    void Show()
    {
        Unpark();
        tutoCam.Depth = HiddenDepth;
        tutoCam.Enabled = true;
        GuiCam.Enabled = true;
    }

    void Hide()
    {
        Park();
        tutoCam.Depth = HiddenDepth;
        tutoCam.Enabled = false;
        GuiCam.Enabled = false;
    }

    /// <summary>At her usual depth the list would paint over the guide.</summary>
    internal static void RaiseGuide() => GuideWin.s_inst?.winCharCam?.Depth = ADVGacha.GuideDepth;

    static IEnumerator Reveal()
    {
        bool hasEnded = false;
        Loader.UpdateProgress(100);
        LoadingTC.s_inst!.EndTC(() => hasEnded = true);
        // Whoever begins or ends the indicator meanwhile takes the callback away.
        while (!hasEnded && LoadingTC.s_inst.IsExec())
            yield return null;
        Loader.LoadingGUIOff(true);
        Loader.FadeIn(FadeTime);
    }

    static IEnumerator _fade(TweenCtrl cover, bool on, Action? act)
    {
        cover.Play(on ? TweenGroup.In : TweenGroup.Out);
        while (cover.IsExec())
            yield return null;
        act?.Invoke();
    }
}
