using System.Collections;

namespace GlassTide;

/// <summary>
/// The character detail: models, values and booster slots of one character, loaded additively over the party list or the booster
/// editing scene. The opener fills <see cref="SelectIDInfo"/>, and hears "OnCloseCardDetail" or "OnCloseCardDetailSC".
/// <list type="bullet">
/// <item>here: set-up, models, closing</item>
/// <item>.Values: the deck panel, the panel of the character's own stats, the home panel</item>
/// <item>.Boosters: the three slots and the round trip through the card list</item>
/// </list>
/// </summary>
public partial class Character_CharaDetail2 : Component
{
    /// <summary>Its scene. Its object has the name of this class.</summary>
    public const string Scene = "Character_CharaDetail3";

    /// <summary>The <see cref="SelectIDInfo.pID"/> of the player's own characters.</summary>
    public const int OwnCharacter = -1;

    const string LessonKey = "charadetail";
    const int LessonStageDepth = 30;

    /// <summary>The stage of the talk model, its place, and its camera with the object that turns it.</summary>
    [Required] public SceneObject m_CharaRoot = null!, m_CharaPostion = null!;

    [Required] public CameraPostion m_CharaCameraRoot = null!;
    [Required] public Camera m_CharaCamera = null!;

    /// <summary>The stage of the battle model.</summary>
    [Required] public SceneObject m_Chara2DRoot = null!;

    [Required] public SDChara SmallModel = null!;
    [Required] public SceneObject m_DeckRoot = null!, m_HomeRoot = null!;
    [Required] public Sprite m_title = null!;
    [Required] public AndroidEscapeKeyToBack BackKey = null!;
    [Required] public SceneObject LessonTemplate = null!;

    Mode m_mode;
    bool isInitProcEnd;

    /// <summary>Deck and Direct allow editing the boosters; Direct arrives behind a covered screen; HomeDeck shows the card instead of values.</summary>
    public enum Mode { Etc, Deck, Direct, HomeDeck }

    /// <summary>The character to show.</summary>
    public static partial class SelectIDInfo
    {
        /// <summary>The master ids of the character and of the card that it wears, and the id of that card.</summary>
        public static string pname = "", cname = "", cID = "";

        /// <summary>The id of the player who owns it, or <see cref="OwnCharacter"/>.</summary>
        public static int pID;

        public static int plv, clv, pexp, cexp, dpoint, speed, tutoOther;
        public static bool leader;
        public static float power;

        /// <summary>Its place in <see cref="TeamInfo.m_TeamMembers"/>.</summary>
        public static int teamMemberIndex = -1;

        /// <summary>Holds for one opening.</summary>
        public static Mode mode;

        static SelectIDInfo() => World.ResetsStaticsOf(typeof(SelectIDInfo));
    }

    static SceneLoader Loader => SceneLoader.s_inst!;
    static bool IsOwn => SelectIDInfo.pID == OwnCharacter;

    bool CanAct => isInitProcEnd && !m_boosterReloading && !MsgDlg.IsBgOpening() && !IsStatePanelMoving;

    public bool CheckSC() => CanAct;

    public void NotifySC()
    {
        isInitProcEnd = false;
        TellOpeners("OnCloseCardDetailSC");
    }

    /// <summary>The shortcut menu was used in the card list, during the choice of a booster.</summary>
    [Message] public void ReturnFromCardSelectSC() => NotifySC();

    /// <summary>Tutorials lock the turning of the model with the buttons.</summary>
    [Message] public void SetBtnElem3dModelTouchEnabled(bool isOn) => m_CharaCameraRoot.Enabled = isOn;

    [Message]
    public void OnClickReturn()
    {
        if (CanAct)
            StartTask(Close());
    }

    protected override void OnCreated()
    {
        m_mode = SelectIDInfo.mode;
        SelectIDInfo.mode = Mode.Etc;
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        bool isHome = m_mode == Mode.HomeDeck;
        m_DeckRoot.Active = !isHome;
        m_HomeRoot.Active = isHome;
        CardWindows.ShowTitle(m_title, isHome ? "title_model" : "chara_detail");
        StartTask(SetUp());
    }

    // After all updates, so that the key press which closes the card list or the stats panel does not close the detail as well.
    protected override void OnLateUpdate() => BackKey.Enabled = CanAct && !m_charaStateBack.Active;

    void JoinShortcuts() => ShortCutCtrl.SetUp(ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);

    /// <summary>An unknown card leaves the panels empty; the detail can be left all the same.</summary>
    IEnumerator SetUp()
    {
        if (PersonalityInfo.Find(SelectIDInfo.cname) is { } card)
        {
            yield return m_mode == Mode.HomeDeck ? initSubHome(card) : initSub(card);
            yield return InitCharaModelCor();
        }
        m_CharaCamera.Enabled = true;
        SmallModel.m_Chara2DCamera.Enabled = true;
        if (m_mode == Mode.Direct)
            Loader.FadeIn(CardWindows.FadeTime);
        if (IsOwn && m_mode != Mode.HomeDeck && Tutorial.GetSoloProgress(LessonKey) is { } step)
            yield return OverlayLesson.Give(LessonTemplate, step, LessonStageDepth);
        isInitProcEnd = true;
    }

    IEnumerator InitCharaModelCor()
    {
        string? boosted = m_mode == Mode.HomeDeck ? null : Boosters?.GetCostumeId();
        string? costumeId = string.IsNullOrEmpty(boosted) ? PersonalityInfo.Find(SelectIDInfo.cname)?.m_cosId : boosted;
        if (ParamWatcher.mst_costume_array[costumeId] is not { } costume)
            yield break;
        AnimatorController? talk = null;
        if (costume.anime_talk_ctrl != "")
            yield return AssetBundleMan.Download<AnimatorController>(costume.anime_talk_ctrl, loaded => talk = loaded);
        yield return SDChara.ShowModel(m_CharaPostion, costume.model_id, model => Pose(model, talk));
        if (m_mode != Mode.HomeDeck)
            yield return SmallModel.Show(costume.sdmodel_id);
    }

    void Pose(SceneObject model, AnimatorController? talk)
    {
        model.Tag = "CharaRoot";
        if (talk != null)
            model.Get<Animator>()?.Controller = talk;
        // CharMotionCtrl plays battle states, which the talk's animator controller lacks.
        model.Get<CharMotionCtrl>()?.Enabled = false;
        model.Get<CADSetlist>()?.Set("CADoff");
        m_CharaCameraRoot.m_charaTop = model.Child("CH_Top");
    }

    IEnumerator Close()
    {
        isInitProcEnd = false;
        // In this mode nothing lies behind the detail.
        if (m_mode == Mode.Direct)
            yield return CardWindows.CoverScreen();
        TellOpeners("OnCloseCardDetail");
        Owner.Destroy();
    }

    void TellOpeners(string message)
    {
        SceneObject.Find(Character_CardDetail.PartyList)?.Send(message, Owner);
        SceneObject.Find(Character_CADEdit.Scene)?.Send(message, Owner);
    }
}
