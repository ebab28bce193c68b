using System.Collections;
using static GlassTide.Character_CardDetail.CardDetailMode;

namespace GlassTide;

/// <summary>
/// The card detail: an overlay that shows one card. Loaded in the mode <see cref="CM_LOAD"/> it waits unseen among the services and is
/// opened with <see cref="DispCardDetail"/>; loaded in any other mode it opens at once and destroys itself when it is closed. Either
/// way the opener fills <see cref="SelectIDInfo"/> first, and hears "OnCloseCardDetail" or "OnCloseCardDetailSC".
/// <list type="bullet">
/// <item>here: opening, hiding, and the trait window that it lends to other screens</item>
/// <item>.Modes: who hears of the closing in each mode</item>
/// <item>.Buttons: return, zoom, voice, trait, passive skill, sub cards, the shortcut menu</item>
/// <item>Character_CardDetail_Objects: the widgets of one view; CardLevels: where the level data come from</item>
/// </list>
/// </summary>
public partial class Character_CardDetail : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Character_CardDetail";

    /// <summary>The camera depth at which it covers every opener.</summary>
    public const int TopDepth = 70;

    /// <summary>The indices of <see cref="m_objs"/>.</summary>
    const int MainView = 0, SubView = 1;

    const string LessonKey = "carddetail";
    const int LessonStageDepth = 53;
    const float RevealTime = .1f;

    /// <summary>Set while its tutorial must not be offered.</summary>
    public static bool s_DisableTutorial;

    /// <summary>The mode of the next opening, and the one to come back to after the detail of a sub card.</summary>
    public static CardDetailMode s_CardDetailMode, s_MainCardDetailMode;

    /// <summary>The index of the shown card among the owned cards; -1 for none.</summary>
    public static int selectPersonaIDIndex = -1;

    /// <summary>The views of a main card and of a sub card.</summary>
    [Required] public Character_CardDetail_Objects[] m_objs = [];

    [Required] public property_window m_Property = null!, m_Passive = null!;
    [Required] public Button m_ToSub = null!;
    [Required] public Camera m_camera = null!;
    [Required] public SceneObject m_mask = null!;
    [Required] public SDChara SDCharas = null!;
    [Required] public SceneObject LessonTemplate = null!;

    /// <summary>The waiting copy that this one has replaced in <see cref="SelectIDInfo.inst"/>.</summary>
    Character_CardDetail? replaced;

    Tutorial.Progress? tutoProg;
    CardLevels levels = new();
    GameTask? setUp;
    bool isPersistent;

    /// <summary>Buttons are ignored: during the set-up, and from the closing to the next opening.</summary>
    bool isLoading = true;

    static Character_CardDetail() => World.ResetsStaticsOf(typeof(Character_CardDetail));

    public enum CardDetailMode
    {
        CM_LOAD, CM_COLLECTION, CM_BASE, CM_LVUP, CM_CARDSELECT, CM_SUPPORTSELECT, CM_DECKEDIT, CM_DEPOTOUT, CM_PROPERTYONLY, CM_SUB_BASE,
        CM_SUB_LVUP, CM_SUB_CARDSELECT, CM_SUB_CARDSELECT2, CM_SUB_CARDSELECT3, CM_SUB_DEPOTOUT, CM_SUB_COLLECTION,
    }

    /// <summary>The script controller of the opener, which gets the page back after the lesson.</summary>
    public enum CardDetailTutorialMode { CTM_NONE, CTM_NORMAL, CTM_POWERUP, CTM_ALREADY }

    /// <summary>The card to show.</summary>
    public static partial class SelectIDInfo
    {
        /// <summary>The waiting copy, while there is one.</summary>
        public static Character_CardDetail? inst;

        /// <summary>The master id, and the id of the owned card: empty for a card of the books or of a draw.</summary>
        public static string cname = "", cID = "";

        public static int clv, cexp, pexp, spexp, skexp, power, speed, MaxLevel;
        public static property_window.propertyInfo ti;
        public static List<SubDeck.SubPersona>? scs;
        public static CardDetailTutorialMode tutoOther;

        static SelectIDInfo() => World.ResetsStaticsOf(typeof(SelectIDInfo));

        /// <summary>Each opener begins with it, so that nothing of the card before is left.</summary>
        public static void Begin(string card, string ownedCard)
        {
            cname = card;
            cID = ownedCard;
            clv = cexp = pexp = spexp = skexp = power = speed = MaxLevel = 0;
            ti = default;
            scs = null;
        }
    }

    static SceneLoader Loader => SceneLoader.s_inst!;

    Character_CardDetail_Objects View => m_objs[CardDetailModeGUINo()];

    /// <param name="cameraDepth">-1 keeps the depth.</param>
    public void DispCardDetail(int cameraDepth)
    {
        if (cameraDepth != -1)
            m_camera.Depth = cameraDepth;
        Open();
    }

    public void HideCardDetail()
    {
        setUp?.Stop();
        isLoading = true;
        HideViews();
        m_camera.Enabled = false;
    }

    /// <summary>Call it again after a screen below has taken the shortcut menu for itself.</summary>
    public void JoinShortcuts() => ShortCutCtrl.SetUp(ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);

    /// <summary>Switches the mask that takes all taps.</summary>
    public void mask(bool sw) => m_mask.Active = sw;

    /// <summary>Hides the card, ready for the trait window.</summary>
    public void DispCardProperty()
    {
        HideViews();
        m_camera.Enabled = true;
    }

    /// <summary>Opens the window of the trait; <paramref name="closeCB"/> runs when it has closed.</summary>
    public void DispProperty(SceneObject? o, Action? closeCB) => m_Property.Open(property_window.Modal, true, null, closeCB);

    public void DispPropertyWithoutRelic(SceneObject? o, Action? closeCB) => m_Property.Open(property_window.Modal, false, null, closeCB);

    public void DispPropertyWithoutBGRelic(SceneObject? o, Action? closeCB) => m_Property.Open(property_window.Embedded, false, null, closeCB);

    public void HideProperty(SceneObject? o) => m_Property.Close();

    public void UpdateNowTokuseiLv(SceneObject? o, TokuseiInfo tokuseiInfo, int tlv) => m_Property.UpdateNowTokuseiLv(tokuseiInfo, tlv);

    public void PlayTGProperty(SceneObject? o, int tg) => m_Property.PlayTG(tg);

    protected override void OnCreated()
    {
        selectPersonaIDIndex = -1;
        isPersistent = s_CardDetailMode == CM_LOAD;
        if (isPersistent)
        {
            replaced = SelectIDInfo.inst;
            SelectIDInfo.inst = this;
        }
        m_objs[SubView].FigureCameras = [SDCharas.m_Chara2DCamera];
        m_Property.makeTokuseiGrowItemSets();
    }

    protected override void OnStarted()
    {
        if (isPersistent)
            Owner.SetParent(SceneObject.Find(nameof(DontDestroyOnLoadObjects)));
        else
            Open();
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(SelectIDInfo.inst, this))
            SelectIDInfo.inst = replaced ? replaced : null;
    }

    void HideViews()
    {
        destroyCharaModel();
        foreach (var view in m_objs)
            view.Hide();
    }

    void destroyCharaModel()
    {
        SDCharas.Clear();
        SDCharas.m_Chara2DCamera.Enabled = false;
    }

    void Open()
    {
        HideCardDetail();
        if (s_CardDetailMode == CM_LOAD)
            return;
        JoinShortcuts();
        tutoProg = s_DisableTutorial ? null : Tutorial.GetSoloProgress(LessonKey);
        View.m_CardDetaiRoot.Active = true;
        // The power-up screen goes on with its show until the content is ready.
        m_camera.Enabled = !IsPowerUpResult;
        setUp = StartTask(initSub());
    }

    IEnumerator initSub()
    {
        var view = View;
        var card = PersonalityInfo.Find(SelectIDInfo.cname);
        levels = CardLevels.Read(card, Json.Parse(TeamInfo.jsontext));
        view.Fill(card, levels);
        m_ToSub.Owner.Active = card is { IsSubCardAddOk: true };
        m_ToSub.Enabled = CardDetailSubMenberMode();
        if (card != null)
            yield return CardShowcase.LoadArt(view.m_Card, card.m_id, SelectIDInfo.speed, levels.Level, SelectIDInfo.power, Card.ThumbTypeClass.ThumbType.FULL);
        m_camera.Enabled = true;
        if (IsPowerUpResult)
            SceneObject.Find(CharacterCardPowUpGUI.ObjectName)?.Send("OnLodeEndCardDetail", s_CardDetailMode == CM_LVUP ? levels.Progress : 0f);
        if (CardDetailModeGUINo() == SubView)
            yield return InitCharaModelCor(SelectIDInfo.cname);
        Loader.FadeIn(RevealTime);
        if (tutoProg != null)
            yield return OverlayLesson.Give(LessonTemplate, tutoProg, LessonStageDepth, ScriptOfPowerUp());
        tutoProg = null;
        isLoading = false;
    }

    IEnumerator InitCharaModelCor(string id)
    {
        yield return SDCharas.ShowSubCard(PersonalityInfo.Find(id));
        SDCharas.m_Chara2DCamera.Depth = m_camera.Depth + 1;
        SDCharas.m_Chara2DCamera.Enabled = true;
    }

    /// <summary>Initialises the controller of the power-up screen, if that is the opener.</summary>
    static Action<Action>? ScriptOfPowerUp() =>
        SelectIDInfo.tutoOther is CardDetailTutorialMode.CTM_POWERUP or CardDetailTutorialMode.CTM_ALREADY && ADVGacha.s_inst is { } script
            ? ready => script.Init(CharacterCardPowUpGUI.Actor, CharacterCardPowUpGUI.CutIn, ready)
            : null;
}
