using System.Collections;

namespace GlassTide;

/// <summary>
/// The team menu: in deck mode the way to decks, power-ups, sales, boosters and sub cards, in depot mode the way to the depot. It keeps
/// the card list loaded for all those screens. Whoever opens it sets the three statics first.
/// <list type="bullet">
/// <item>here: set-up, tabs, the panel of the sub medals</item>
/// <item>.Ways: the buttons that leave</item>
/// <item>.Dialogs: taking off all boosters or sub cards, and adding a depot</item>
/// </list>
/// </summary>
public partial class Character_Top : MenuScreen
{
    public const string Scene = "Character_Top", TabKey = "CharacterTopSelectTab";

    /// <summary>The name of the medal panel's scene and of its object.</summary>
    const string MedalScene = "Sub_Medal";

    public static Character_Top? s_inst;

    /// <summary>The scene that it goes back to.</summary>
    public static string s_returnSceneName = "";

    public static selectTabNo s_selectTabNo;
    public static CharacterTopMode s_CharacterTopMode;

    [Required] public ADVStd Script = null!;
    [Required] public Backdrop Backdrop = null!;
    [Required] public Label Title = null!;
    [Required] public StatusBar m_Status = null!;
    [Required] public AndroidEscapeKeyToBack BackKey = null!;

    /// <summary>Takes all taps during the set-up and below a dialog.</summary>
    [Required] public SceneObject m_Mask = null!;

    /// <summary>The buttons of the two modes.</summary>
    [Required] public SceneObject DeckGroup = null!, DepotGroup = null!;

    /// <summary>By <see cref="selectTabNo"/>.</summary>
    [Required] public TabGO[] m_Tabs = [];

    [Required] public Button m_depotIn = null!, m_depotOut = null!;

    /// <summary>The medal panel, and the layer that dims the menu behind it.</summary>
    StageMedalUI? smu;

    TweenCtrl? smb;
    Tutorial.Progress? tutoProg;
    int depotCount;

    static Character_Top() => World.ResetsStaticsOf(typeof(Character_Top));

    public enum selectTabNo { Main, Sub, Count }

    public enum CharacterTopMode { CTM_NONE, CTM_DECK, CTM_DEPOT }

    /// <summary>One tab.</summary>
    [SceneRecord]
    public class TabGO
    {
        public SceneObject root = null!;

        /// <summary>Its pictures are named after its object, with "_on" and "_off".</summary>
        public Sprite button = null!;

        /// <summary>Shown while the tab is chosen.</summary>
        public SceneObject members = null!;
    }

    public override bool CanAct => base.CanAct && !m_Mask.Active && !isReturnTutorial && smu is not { isSubMedalDialog: true };

    protected override ShortCutCtrl.Location Location =>
        IsDepot ? ShortCutCtrl.Location.DepotTop : s_selectTabNo == selectTabNo.Main ? ShortCutCtrl.Location.DeckTopMain : ShortCutCtrl.Location.DeckTopSub;

    protected override string BackFromTalks => IsDepot ? "DepotTop" : "DeckTopMain";

    static bool IsDepot => s_CharacterTopMode == CharacterTopMode.CTM_DEPOT;

    public static selectTabNo loadTabNo() => (selectTabNo)Settings.GetInt(TabKey);

    public static void saveTabNo(selectTabNo type) => Settings.SetInt(TabKey, (int)type);

    [Message]
    public void OnPressTab(SceneObject go)
    {
        if (CanAct && Array.FindIndex(m_Tabs, tab => tab.root == go) is >= 0 and var index)
            SwitchTab((selectTabNo)index, must: false);
    }

    [Message]
    public void OnClickCardSubMedal()
    {
        if (CanAct)
            StageMedalBlackOn();
    }

    public void StageMedalBlackOn()
    {
        if (!smu)
            return;
        smb?.Play(TweenGroup.In);
        StartTask(smu.OnClickMedalOpen());
    }

    public void StageMedalBlackOff() => smb?.Play(TweenGroup.Out);

    protected override void OnCreated()
    {
        if (!s_inst)
            s_inst = this;
        m_Mask.Active = true;
        DeckGroup.Active = !IsDepot;
        DepotGroup.Active = IsDepot;
        Title.Text = IsDepot ? "倉庫" : "編成";
        Backdrop.Place = IsDepot ? "bg_area_library_night" : "bg_area_workshop_night";
    }

    protected override void OnStarted()
    {
        if (s_CharacterTopMode == CharacterTopMode.CTM_DECK)
            tutoProg = Tutorial.GetProgress();
        if (tutoProg != null)
            BtnHolder.SetActiveAll(false);
        JoinShortcuts();
        StartTask(_init());
    }

    // After all updates, so that the key press which closes a window over the menu does not leave the menu as well.
    protected override void OnLateUpdate() => BackKey.Enabled = CanAct;

    protected override void OnDestroyed() => DialogScreen.Destroy();

    protected override bool CheckSC() => tutoProg == null && CanAct;

    IEnumerator _init()
    {
        yield return Arrive(Script);
        Log.Phase(this, "Loading", "the team and the card list");
        yield return tutoProg == null ? _init_EndPointsCard() : LoadTutorialPlayer(tutoProg);
        while (!Backdrop.IsShown)
            yield return null;
        m_Status.Reset();
        SwitchTab(s_selectTabNo, must: true);
        if (tutoProg != null)
            GiveLesson(tutoProg);
        else if (s_CharacterTopMode != CharacterTopMode.CTM_NONE)
            Script.GetGuideText(IsDepot ? "depotTop" : "teamTop");
        PlayMusic(ShortCutCtrl.s_inst?.m_DeckBGMStr);
        m_Mask.Active = false;
        Reveal();
        Log.Phase(this, "Open");
    }

    IEnumerator _init_EndPointsCard()
    {
        // Only a screen behind this menu leaves the card list alive; a reply that any other screen has kept may be out of date.
        yield return TeamMenu.Load(keepsReply: Character_CardSelect.s_inst);
        Character_CardDetail.SelectIDInfo.inst?.HideCardDetail();
        if (IsDepot)
            yield return LoadDepots();
        yield return Scenes.LoadAdditive(MedalScene);
        var medals = SceneObject.Find(MedalScene)!;
        smb = medals.GetAllBelow<TweenCtrl>().Find(control => control.Owner.Name == "black");
        smu = medals.GetBelow<StageMedalUI>();
    }

    IEnumerator LoadDepots()
    {
        yield return TeamMenu.LoadDepots();
        int? count = Character_CardSelect.s_inst!.mCardDepotManager.depotListjsonArray?.Count;
        depotCount = count ?? depotCount;
        m_depotIn.Enabled = count > 0;
        m_depotOut.Enabled = count > 0;
    }

    static IEnumerator LoadTutorialPlayer(Tutorial.Progress step)
    {
        if (step.m_json1Path == "")
            yield break;
        yield return Loader.DownloadJson(step.m_json1Path);
        if (Loader.m_loadedJson?["player"] is { } player)
            ParamWatcher.UpdatePlayer(player, null);
    }

    static void GiveLesson(Tutorial.Progress step)
    {
        TutorialADV.AddCmds();
        ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
        {
            TutorialADV.s_endAct = static () => { };
            TutorialADV.Step(step.m_no);
        });
    }

    void SwitchTab(selectTabNo type, bool must)
    {
        if (!must && type == s_selectTabNo)
            return;
        s_selectTabNo = type;
        saveTabNo(type);
        foreach (var (index, tab) in m_Tabs.Index())
        {
            bool isChosen = index == (int)type;
            tab.button.Picture = tab.button.Owner.Name + (isChosen ? "_on" : "_off");
            tab.members.Active = isChosen;
        }
        CardWindows.ShowWindow(IsDepot ? DepotGroup : m_Tabs[(int)type].members);
    }
}
