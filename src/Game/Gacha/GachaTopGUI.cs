using System.Collections;

namespace GlassTide;

/// <summary>
/// The gacha screen: a list of banners in four tabs, the draw and its presentation, and the stamp sheet.
/// <list type="bullet">
/// <item>here: the set-up, the list request, the balances, leaving</item>
/// <item>.Records: the gachas and banners of the list reply, and the drawn cards</item>
/// <item>.Tabs: the tabs, and where the list stands</item>
/// <item>.Banners: builds banners and ticket cells from the reply</item>
/// <item>.Confirm: the dialogs before a draw</item>
/// <item>.Draw: the draw request and its reply</item>
/// <item>.Show: the phases of the presentation; .Result: the drawn cards in their slots, and their detail</item>
/// <item>.Sheet: fetches, builds and changes stamp sheets</item>
/// <item>.Fever, .Tutorial: the fever's end, the lesson</item>
/// </list>
/// </summary>
public partial class GachaTopGUI : MenuScreen
{
    public const string Scene = "GachaTop3";

    const string OkSound = "sys_ok", Jewel = "jewel", SupportPoint = "support_point", EffectsBundle = "GUIParticleEffects";

    /// <summary>The argument of the list request: at the set-up, and after a draw.</summary>
    const int FirstList = -1, ListAfterDraw = 2;

    /// <summary>The current tab. An opener may ask for one; else the screen chooses its first tab that has banners.</summary>
    public static selectTabNo selectTab = selectTabNo.None;

    /// <summary>The asset name of the banner that the list scrolls to once.</summary>
    public static string? s_JumpBaner;

    /// <summary>A stamp sheet is shown: the screen ignores its other buttons.</summary>
    public static bool isSheetOn;

    /// <summary>False during a draw.</summary>
    public static bool m_SheetOnBurner = true;

    [NotAuthored] public GachaTop? m_root;
    [NotAuthored] public ADVGacha m_ADVGacha = null!;
    [NotAuthored] public string m_BGMDataStr = "";
    [NotAuthored] public EffectSetForParticle? particleSet;

    /// <summary>The cameras below and above the stage on which a gacha's host stands.</summary>
    [Required] public SceneObject m_UICameraBG = null!, m_UICamera = null!;

    /// <summary>Takes all taps while the list is built.</summary>
    [Required] public SceneObject m_GUIMask = null!;

    [Required] public Balances m_presentButton = null!;

    /// <summary>The last successful list reply.</summary>
    Json? m_gachasJson;

    /// <summary>The local time of the last list reply; the minimum after a failed request.</summary>
    DateTime m_gachasGetTime;

    /// <summary>The status and the text of the last operation.</summary>
    int epSt;
    string epTxt = "";

    /// <summary>What a banner's information button opens.</summary>
    InformationPage infoPage = null!;

    bool isADVGachaInitDone, isLoading = true, isRevealed;

    /// <summary>Ends when the script controller has its cut-ins.</summary>
    GameTask? scriptArrival;

    static GachaTopGUI() => World.ResetsStaticsOf(typeof(GachaTopGUI));

    public enum selectTabNo { None = -1, Special, Event, Ticket, Normal }

    /// <summary>The currency display.</summary>
    [SceneRecord]
    public class Balances
    {
        public SceneObject root = null!;

        /// <summary>The jewels, and the support points.</summary>
        public Label m_ItemName = null!, m_Data = null!;
    }

    public override bool CanAct => IsFree && !infoPage.IsOpen;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.Gacha;

    /// <summary>Nothing has the screen to itself, except perhaps the information page.</summary>
    bool IsFree => base.CanAct && isRevealed && !isLoading && !isSheetOn && !isMsgDlgOpened && !MsgDlg.IsOpening() && !isPlayEffect;

    public static int GetJewelCount() => ParamWatcher.GetJewelCount();

    public static int GetItemCount(string itemId) => ParamWatcher.GetItemCount(itemId);

    public static int GetSupportPoint() => GetItemCount(SupportPoint);

    public static int GetGachaTicketCount() => GetItemCount("gacha_ticket");

    public static void SetButtonElemActive(SceneObject go, bool fl) => go.Get<BtnElem>()?.SetActive(fl);

    public void init()
    {
        PrepareTutorial();
        initTab(allOff: tutoProg != null);
        m_cardList.Active = false;
        m_carddisp.Owner.Active = false;
        m_bannerButtons.Active = false;
        StartTask(_init());
    }

    public void SetJewelCount(int cnt) => ShowBalance(m_presentButton.m_ItemName, cnt);

    public void SetSupportPoint(int cnt) => ShowBalance(m_presentButton.m_Data, cnt);

    public void UpdateJewelCount() => SetJewelCount(GetJewelCount());

    public void UpdateSupportPoint() => SetSupportPoint(GetSupportPoint());

    [Message]
    public void OnClickReturn()
    {
        // A sheet covers the button, so this is the back key: it stands for the tap that the sheet's script waits for.
        if (isSheetOn)
            m_ADVGacha.nextBtn?.Click();
        if (!IsFree)
            return;
        if (infoPage.IsOpen)
            infoPage.GoBack();
        else
            LeaveFor(MyPageV2Kicker.Scene);
    }

    /// <summary>The button is named after its page.</summary>
    [Message]
    public void OnClickItemInfo(SceneObject go)
    {
        if (tutoProg != null || !CanAct)
            return;
        VOXEMan.Play(OkSound);
        ShowInfoWeb(go.Name);
    }

    public void ShowInfoWeb(string webURL) => infoPage.Open(webURL);

    protected override void OnCreated()
    {
        infoPage = Owner.Add<InformationPage>(page => page.Covers = isCovered => m_presentButton.root.Active = !isCovered);
        m_SheetOnBurner = true;
        isSheetOn = false;
        GachaSheet.isChangeOK = true;
        GachaSheet.isDsplaySheet = false;
        DelayedLoading.Begin();
        m_fever_tabfx.Active = false;
        m_fever_basefx?.Active = false;
        m_carddisp.ShowSkipButton(false);
        m_SideMask.Active = false;
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        gacha_ticketbase.InitTextures();
    }

    protected override void OnUpdate()
    {
        StepShow();
        TakeShowTaps();
        StepFever();
    }

    protected override void OnDestroyed()
    {
        selectTab = selectTabNo.None;
        gacha_ticketbase.TermTextures();
        GuideWin.ResetWinText();
        // The player may leave from the detail of a drawn card, before the clean-up.
        if (isPlayEffect)
            DeleteAllTextures();
    }

    protected override bool CheckSC() => tutoProg == null && IsFree && infoPage.MakeWayForShortcuts();

    static void ShowBalance(Label label, int count)
    {
        if (count >= 0)
            label.Text = Texts.Fill("{0}", count);
    }

    IEnumerator _init()
    {
        Log.Phase(this, "Arriving", "the list of gachas and their cut-ins");
        yield return _init_EndPoints();
        if (m_gachasJson == null)
        {
            yield return DelayedLoading.End();
            LeaveFor(MyPageV2Kicker.Scene);
        }
        else
        {
            PlayMusic(m_BGMDataStr);
            yield return initSub();
        }
        Log.Phase(this, "Arrived");
    }

    IEnumerator _init_EndPoints()
    {
        AssetBundleMan.ReadAhead(EffectsBundle);
        yield return ADVCore.CorSetUp();
        while (!ParamWatcher.IsOK())
            yield return null;
        yield return _Gachas(FirstList);
        if (m_gachasJson != null)
            scriptArrival = StartTask(Callback.Await(ready => m_ADVGacha.Init(m_gachasJson, true, () =>
            {
                OnScriptReady();
                ready();
            })));
        yield return AssetBundleMan.Download<SceneObject>(EffectsBundle, template => particleSet = template?.Copy(Owner).Get<EffectSetForParticle>());
    }

    void OnScriptReady()
    {
        if (tutoProg != null)
            TutorialADV.AddCmds();
        isADVGachaInitDone = true;
    }

    IEnumerator initSub()
    {
        m_premium1Dlg.Owner.Active = false;
        m_GUIMask.Active = true;
        UpdateJewelCount();
        UpdateSupportPoint();
        buildTab(tutoProg != null ? selectTabNo.None : selectTab, tutorialMode: tutoProg != null);
        if (tutoProg == null)
            CurrentTabOn();
        m_bannerButtons.Active = true;
        yield return buildBanners();
        CheckDispFeverEndTime();
        m_ADVGacha.gsbcom = m_SheetBack;
        m_ADVGacha.gsdb = m_SheetDumyBG;
        m_SheetDumyBG.Active = false;
        // The banners are built while the cut-ins load.
        yield return scriptArrival;
        if (tutoProg == null)
            yield return Callback.Await(ready => ADVCore.ChangeMode(ADVCore.Mode.TOP, ready));
        else
            BeginTutorial();
        SendBannersToGuide();
        LayOutList();
        isLoading = false;
    }

    IEnumerator LoadingGUIEnd()
    {
        yield return DelayedLoading.End();
        Reveal();
        m_GUIMask.Active = false;
        isRevealed = true;
    }

    /// <summary>A coroutine that runs an operation; <see cref="epSt"/> and <see cref="epTxt"/> hold its outcome.</summary>
    IEnumerator Call(IEnumerator operation) => Service.ExCall(operation, EpAct, isCount: true);

    void EpAct(int _st, string _txt)
    {
        epSt = _st;
        epTxt = _txt;
    }

    /// <summary>Fetches the list. After a failure and its dialog the last list stays.</summary>
    IEnumerator _Gachas(int testNo)
    {
        yield return Call(Service.gachas(testNo));
        if (epSt != 0)
        {
            m_gachasGetTime = DateTime.MinValue;
            yield return ErrDlg.OpenSAErr(epSt);
            yield break;
        }
        m_gachasGetTime = Clock.LocalNow;
        m_gachasJson = Json.Parse(epTxt) ?? new();
        ParamWatcher.SetData(m_gachasJson);
    }

    /// <summary>Fetches the list again and rebuilds balances, tabs and banners.</summary>
    IEnumerator RefreshList()
    {
        var before = m_gachasJson;
        yield return _Gachas(ListAfterDraw);
        // The fever of an old reply would begin again if its span were counted from now.
        if (m_gachasJson == before)
            yield break;
        UpdateJewelCount();
        UpdateSupportPoint();
        initTab(allOff: tutoProg != null);
        buildTab(selectTab, tutorialMode: false);
        if (tutoProg == null)
            CurrentTabOn();
        yield return buildBanners();
        m_ADVGacha.SetGachasJson(m_gachasJson);
        CheckDispFeverEndTime();
    }
}
