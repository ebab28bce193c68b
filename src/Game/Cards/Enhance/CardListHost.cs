using System.Collections;
using static GlassTide.Character_CardDetail;
using static GlassTide.Character_CardSelect;
using static GlassTide.Character_TopDumy;

namespace GlassTide;

/// <summary>
/// The base of the power-up and sale screens. They lie over the card list, which does the browsing and ticking, and add their own
/// head, panels, buttons and questions. The template cards/host has the parts that both share.
/// </summary>
public abstract class CardListHost : MenuScreen
{
    /// <summary>The most cards of one request, unless the server's settings say otherwise.</summary>
    protected const int UsualSelectMax = 30;

    [Required] public Camera GUICamera = null!;
    [Required] public Sprite m_title = null!;
    [Required] public Label m_hastext = null!, m_hascard = null!, m_totalcard = null!;

    /// <summary>Swallows all touches while the view changes.</summary>
    [Required] public SceneObject m_cardSelectMask = null!;

    /// <summary>The notice of the list's lock mode.</summary>
    [Required] public SceneObject m_lockIcon = null!;

    [Required] public AndroidEscapeKeyToBack m_backKey = null!;

    /// <summary>The questions about sub cards that are carried, and that are fully broken.</summary>
    [Required] public SceneObject m_windowCationE = null!, m_windowCationLBM = null!;

    protected Character_CardSelect m_cardSelect = null!;
    protected CardDetailTutorialMode advtype = CardDetailTutorialMode.CTM_NORMAL;

    /// <summary>A change of view, a question, a request or an effect is under way; so is the set-up at first.</summary>
    protected bool isPlayEffect = true;

    /// <summary>The lesson that is being given.</summary>
    Tutorial.Progress? prog;

    /// <summary>The window that waits for an answer.</summary>
    SceneObject? question;

    /// <summary>The number of ticked cards. The list sets it.</summary>
    [NotAuthored]
    public int selectCount
    {
        get;
        set
        {
            field = value;
            setButtonEnable();
        }
    }

    public override bool CanAct => base.CanAct && !isPlayEffect && !m_cardSelect.IsBusy;

    protected static TeamInfo Team => TeamInfo.s_inst!;

    protected abstract bool IsForSubCards { get; }

    /// <summary>Asking the guide for her usual words would end the lesson's script.</summary>
    protected bool IsInLesson => prog != null;

    /// <summary>The keyword of the screen's lesson; null for none.</summary>
    protected abstract string? Lesson { get; }

    protected bool IsLockMode => m_cardSelect && m_cardSelect.m_isLockMode;

    /// <summary>Enables the buttons that the selection allows; in the lock mode none.</summary>
    public abstract void setButtonEnable();

    /// <summary>The list has entered or left its lock mode.</summary>
    public void ShowLockMode(bool isOn, int tweenGroup)
    {
        BUtil.PlayTweensInChildren(m_lockIcon, tweenGroup);
        setButtonEnable();
    }

    /// <summary>The player has used the shortcut menu, and the list has hidden itself.</summary>
    [Message] public void ReturnFromCardSelectSC() => NotifySC();

    protected override bool CheckSC() => prog == null && CanAct;

    protected override void NotifySC() => Close(Character_TopDumy.Scene, CharacterTopDumyMode.CTD_RETURN_SC);

    protected override void OnCreated()
    {
        Sub_Member.s_OffOtherGUICamera = GUICamera;
        DelayedLoading.Begin();
    }

    protected override void OnStarted() => StartTask(_init());

    // After all updates, so that the key press which closes a window over the screen does not leave the screen as well.
    protected override void OnLateUpdate() => m_backKey.Enabled = CanAct && GUICamera.Enabled && !CardDetailLink.IsOpen;

    protected override void OnDestroyed()
    {
        if (m_cardSelect)
            m_cardSelect.checkSC_ex = null;
        Sub_Member.s_OffOtherGUICamera = null;
    }

    /// <summary>Starts the screen's script controller.</summary>
    protected abstract void InitScript(Action ready);

    /// <summary>A coroutine that binds the list, fills the panels and opens the first view. The owned cards are loaded.</summary>
    protected abstract IEnumerator initSub();

    protected void ShowCardCount()
    {
        m_hastext.Text = IsForSubCards ? "SUBカード所持数" : "カード所持数";
        m_hascard.Text = $"{OwnedCards.CountHeld(IsForSubCards)}";
        m_totalcard.Text = $"{OwnedCards.Capacity(IsForSubCards)}";
    }

    /// <summary>Runs a flow with all input refused; the flow ends with <see cref="Resume"/> or with a question.</summary>
    protected void Run(IEnumerator flow)
    {
        isPlayEffect = true;
        isCardUpdateOK = false;
        m_cardSelectMask.Active = true;
        StartTask(flow);
    }

    protected void Resume()
    {
        isPlayEffect = false;
        isCardUpdateOK = true;
        m_cardSelectMask.Active = false;
    }

    protected IEnumerator ShowList(ListMode mode) => m_cardSelect.Reopen(mode, advtype);

    /// <summary>A coroutine that shows only the ticked cards, with a window that asks what to do.</summary>
    protected IEnumerator Ask(SceneObject window)
    {
        yield return m_cardSelect.fadeWhite(true);
        m_cardSelect.ListViewPositionPush();
        yield return ShowList(IsForSubCards ? ListMode.LM_SUB_SELECTEDONLY : ListMode.LM_SELECTEDONLY);
        CardWindows.ShowWindow(window);
        yield return m_cardSelect.fadeWhite(false);
        yield return CardWindows.WaitForTweens(window);
        question = window;
        m_cardSelectMask.Active = false;
    }

    /// <summary>Closes the question and runs the flow. Only the first answer counts, so that a double click sends nothing twice.</summary>
    protected void Answer(IEnumerator flow)
    {
        if (!question || m_cardSelect.isOpenCardSort || CardDetailLink.CoversList)
            return;
        question.Active = false;
        question = null;
        Run(flow);
    }

    /// <summary>The question about the ticked sub cards that deserve one; null if none does.</summary>
    protected SceneObject? SubCardCaution() =>
        Team.Ticked.Any(OwnedCards.IsFullyBrokenSubCard) ? m_windowCationLBM
        : Team.Ticked.Any(OwnedCards.IsCarried) ? m_windowCationE
        : null;

    /// <summary>The way back to the team menu.</summary>
    protected void Return(string? scene)
    {
        if (!CanAct || CardDetailLink.CoversList)
            return;
        isCardUpdateOK = false;
        Character_Top.s_selectTabNo = IsForSubCards ? Character_Top.selectTabNo.Sub : Character_Top.selectTabNo.Main;
        Close(string.IsNullOrEmpty(scene) ? Character_Top.Scene : scene, CharacterTopDumyMode.CTD_RETURN);
    }

    /// <summary>Takes back all that the screen has lent to the list.</summary>
    protected virtual void ReleaseList()
    {
        m_cardSelect._isListViewPosition = false;
        m_cardSelect.returnFromCardSelect(false);
        Team.ClearNormalSelect();
    }

    void Close(string scene, CharacterTopDumyMode relayMode) => Leave(() =>
    {
        ReleaseList();
        s_characterTopDumyMode = relayMode;
        Scenes.Load(scene);
    });

    IEnumerator _init()
    {
        ShortCutCtrl.SetLocation(Location);
        prog = Lesson == null ? null : Tutorial.GetSoloProgress(Lesson);
        if (prog != null)
            BtnHolder.SetActiveAll(false);
        yield return Arrive(null);
        bool hasScript = false;
        InitScript(() => hasScript = true);
        yield return LoadHidden();
        m_cardSelect = Character_CardSelect.s_inst!;
        m_cardSelect.checkSC_ex = CheckSC;
        yield return OwnedCards.Load(isHome: false);
        if (Get<SoundZMBTypeSet>() is { } sounds)
            yield return sounds.EntryCor();
        while (!hasScript)
            yield return null;
        RaiseGuide();
        OwnedCards.MarkCardsInUse();
        ShowCardCount();
        if (prog != null)
            GiveLesson(prog);
        yield return initSub();
        Resume();
    }

    void GiveLesson(Tutorial.Progress lesson)
    {
        TutorialADV.AddCmds();
        advtype = CardDetailTutorialMode.CTM_ALREADY;
        ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
        {
            TutorialADV.s_endAct = () =>
            {
                Tutorial.SaveSoloProgress(lesson.m_no, 1, null);
                prog = null;
                ADVCore.ChangeMode(ADVCore.Mode.TOP, static () => BtnHolder.SetActiveAll(true));
            };
            TutorialADV.Step(lesson.m_no);
        });
    }
}
