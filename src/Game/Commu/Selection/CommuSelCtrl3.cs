using System.Collections;

namespace GlassTide;

/// <summary>
/// The talk selection "CommuSelect3": the player picks a character for a talk, a training, the question of the day or an event's talk.
/// The script page stages the characters and takes the pick; the screen has the list, the panels and everything after the pick.
/// <list type="bullet">
/// <item>CommuSelCtrl3.cs: the modes, the phases, starting the page</item>
/// <item>CommuSelCtrl3.Listing.cs: fetching the list of each mode</item>
/// <item>CommuSelCtrl3.SetUp.cs: loading effects and icons, filling the panels</item>
/// <item>CommuSelCtrl3.Panels.cs: showing the panels and their effects</item>
/// <item>CommuSelCtrl3.Buttons.cs: the way back, the status bar, BP recovery</item>
/// <item>CommuSelCtrl3.Partners.cs: changing the place, calling a character</item>
/// <item>CommuSelCtrl3.Options.cs: the option panel, the lists of presents and boosts</item>
/// <item>CommuSelCtrl3.HandOff.cs: starting the talk or the training</item>
/// <item>CommuSelCtrl3.Event.cs: an event's points, rewards and chance time</item>
/// </list>
/// </summary>
public partial class CommuSelCtrl3 : SelectionPageHost
{
    public const string Scene = "CommuSelect3";

    /// <summary>Groups of the page's cover.</summary>
    const int FadedIn = 1, FadedOut = 2;

    /// <summary>The loading bar expects this many steps until the page has told of its loads.</summary>
    const int ExpectedSteps = 14;

    public static Mode mode;

    /// <summary>The screen opens at the start of a chance time.</summary>
    public static bool chanceTime1st;

    /// <summary>The event is entered from outside, so its list is fetched instead of taken from <see cref="joEvent"/>.</summary>
    public static bool eventNew = true;

    /// <summary>The event's record from the mission list, and its banner's own parameters.</summary>
    public static Json? eventInfo, eventInfo2;

    /// <summary>The list of the event's talks, kept while one of them is played; null outside event talks.</summary>
    public static Json? joEvent;

    /// <summary>The count of event points that was shown last.</summary>
    public static int eventpoint0;

    /// <summary>How many times the usual cost the player pays for a talk, and gains from it.</summary>
    public static int boost_scale = 1;

    /// <summary>For the picker of a character to call: who is called already.</summary>
    public static string? strNomination;

    /// <summary>For the same picker: who cannot be called.</summary>
    public static HashSet<string> hsDisables = [];

    [Required] public ADVComuSel adv = null!;

    /// <summary>The titles of the head, in the order of <see cref="Title"/>.</summary>
    [Required] public SceneObject[] infobar_title = [];

    /// <summary>Objects that only the normal talks have.</summary>
    public SceneObject[] trainingOffBtn = [];

    /// <summary>The CP counter's button. It leads to the normal talks, so it is off there.</summary>
    [Required] public TouchArea m_bcCP = null!;

    public string bgm_commu = "", bgm_training = "", bgm_event = "", bgm_comment = "";

    [NotAuthored] public Phase ph;

    readonly LoadingSteps loading = new(ExpectedSteps);

    /// <summary>Steps of the loading bar that came before the page's loads.</summary>
    int ownSteps;

    Tutorial.Progress? tutoProg;

    static CommuSelCtrl3() => World.ResetsStaticsOf(typeof(CommuSelCtrl3));

    public enum Mode { Commu, Training, Event, Comment }

    /// <summary>What the screen waits for. Whatever happens between two waits is a coroutine.</summary>
    public enum Phase
    {
        Listing, SettingUp, FadingIn,

        /// <summary>The page leads: it shows an event's rewards, or waits for the pick.</summary>
        Picking,

        Options, Gifts, Boosts,

        /// <summary>A dialog, a recovery or the picker of a character lies over the screen, or the page is being restarted.</summary>
        Busy,

        StartingTalk, Leaving,
    }

    enum Title { Commu, Gifts, Training, Comment, Event, Boosts }

    /// <summary>The page waits for a character to be touched.</summary>
    public bool IsPicking => ph == Phase.Picking && ADVCore.jsonCmd?.GetText("command") == "selChara" && !ADVCmds.CSTouched;

    public override bool CanAct => base.CanAct && (IsPicking || ph is Phase.Options or Phase.Gifts or Phase.Boosts);

    protected override ShortCutCtrl.Location Location => mode == Mode.Commu ? ShortCutCtrl.Location.Commu : ShortCutCtrl.Location.Event;

    ModeTraits Traits => mode switch
    {
        Mode.Training => new(Title.Training, bgm_training, ShortCutCtrl.MissionPh.Training, TrainingSelCtrl.Scene,
            StartSA_mT, SetUp_mT, () => adv.StartScript_mT(StartTraining)),
        Mode.Event => new(Title.Event, bgm_event, ShortCutCtrl.MissionPh.CommuEvent, CommuEventSelCtrl.Scene,
            StartSA_mE, SetUp_mE, StartEventPage),
        Mode.Comment => new(Title.Comment, bgm_comment, ShortCutCtrl.MissionPh.Comment, CommentSelCtrl.Scene,
            StartSA_mC, SetUp_mC, () => adv.StartScript_mC(StartComment)),
        _ => new(Title.Commu, bgm_commu, null, CommuSelKicker.Scene,
            StartSA, SetUp, () => adv.StartScript(OpenOptions)),
    };

    TweenCtrl Cover => adv.fadeCtrl!;

    protected override void OnCreated()
    {
        Loader.FadeIn(0);
        DelayedLoading.Begin();
    }

    protected override void OnStarted()
    {
        tutoProg = Tutorial.GetProgress();
        m_bcCP.Enabled = mode != Mode.Commu;
        Array.ForEach(trainingOffBtn, button => button.Active = mode == Mode.Commu);
        ShowTitle(Traits.Title);
        JoinShortcuts();
        if (Traits.MissionPh is { } reached)
            ShortCutCtrl.SetMissionPh(reached);
        loading.Begin();
        StartTask(Open());
    }

    protected override void OnUpdate()
    {
        if (ph == Phase.FadingIn)
            UpdateFadingIn();
        if (mode == Mode.Event && ph > Phase.SettingUp)
            UpdateEvent();
    }

    protected override void OnDestroyed()
    {
        hsDisables.Clear();
        strNomination = null;
        ADVCmds.touchIgnore = false;
        ReleaseIcons();
    }

    void Enter(Phase next, string waitsFor = "")
    {
        ph = next;
        Log.Phase(this, next, waitsFor);
    }

    IEnumerator Open()
    {
        yield return Arrive(null);
        Enter(Phase.Listing, "the list and the guide");
        yield return Traits.FetchList();
        if (IsLeaving)
            yield break;
        if (epSt != 0)
        {
            DelayedLoading.Cancel();
            yield return ErrDlg.OpenSAErr(epSt);
            GoBack();
            yield break;
        }
        Enter(Phase.SettingUp, "effects, icons and sounds");
        yield return Traits.SetUp();
        ADVCore.LoadWatchOn();
        ownSteps = loading.Reached;
        AwaitFadeIn();
        if (tutoProg != null && mode == Mode.Commu)
            StartLesson(tutoProg);
        else
            Traits.StartPage();
        PlayMusic(Traits.Music);
    }

    void AwaitFadeIn()
    {
        ADVCmds.touchIgnore = true;
        Enter(Phase.FadingIn, "the page's \"fadein\"");
    }

    /// <summary>The page's "end" and the lesson's both lead to the options; the one that comes second is ignored.</summary>
    void StartLesson(Tutorial.Progress step)
    {
        BtnHolder.SetActiveAll(false);
        TutorialADV.AddCmds();
        ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
        {
            adv.endAct = _ => ShowOptions();
            TutorialADV.s_endAct = ShowOptions;
            TutorialADV.Step(step.m_no);
        });

        void ShowOptions()
        {
            adv.endAct = _ => { };
            TutorialADV.s_endAct = () => { };
            select_root.Active = true;
            Enter(Phase.Options);
            if (TutorialADV.s_nextScript is { } next && next.IsValid())
                TutorialADV.ChangeTag(next);
        }
    }

    void UpdateFadingIn()
    {
        // A chance time's caption holds the command longer than the fade.
        if (Cover.curGN != FadedIn || Cover.IsExec() || ADVCore.jsonCmd?.GetText("command") == "fadein")
        {
            if (LoadingTC.s_inst!.IsExec())
                loading.FollowPage(ownSteps, spare: 1);
            return;
        }
        if (iconsLoad is { IsDone: false })
            return;
        chanceTime1st = false;
        PlaceEffects();
        if (strangers.Count > 0)
            StartTask(Interrupt(TellOfStrangers()));
        else
            ResumePicking();
    }

    void ResumePicking()
    {
        ADVCmds.touchIgnore = false;
        Enter(Phase.Picking);
    }

    /// <summary>A coroutine that keeps the page from taking a pick while the steps run. They may lead to another phase; else the pick goes on.</summary>
    IEnumerator Interrupt(IEnumerator steps)
    {
        ADVCmds.touchIgnore = true;
        Enter(Phase.Busy);
        yield return steps;
        if (ph == Phase.Busy)
            ResumePicking();
    }

    /// <summary>Stops the page's script. It no longer owes its "end".</summary>
    void CancelPage()
    {
        ADVCore.CancelCmdAll();
        adv.endAct = null;
    }

    IEnumerator CoverPage(float seconds = FadeTime)
    {
        if (Cover.curGN == FadedIn)
            Cover.Play(FadedOut, seconds);
        while (Cover.IsExec())
            yield return null;
    }

    void Exit(Action next)
    {
        CancelPage();
        DelayedLoading.Cancel();
        Enter(Phase.Leaving);
        Leave(next);
    }

    void ShowTitle(Title shown)
    {
        foreach (var (index, title) in infobar_title.Index())
            title.Active = index == (int)shown;
    }

    /// <summary>A coroutine that shows a message dialog, its text filled with the values, until a button is pressed.</summary>
    static IEnumerator Ask(string id, object[] values, Action<int>? answered = null)
    {
        var text = MsgDlg.Find(id)!;
        text.m_message = Texts.Fill(text.m_message, values);
        return Dialogs.Ask(text, answered);
    }

    /// <param name="Entry">The scene, and the hub's destination, that opens the screen in this mode.</param>
    /// <param name="FetchList">A coroutine that fills <see cref="SelectionPageHost.jobj"/>.</param>
    /// <param name="SetUp">A coroutine that loads what the list needs and fills the panels.</param>
    /// <param name="StartPage">Lets the page lead up to the pick.</param>
    readonly record struct ModeTraits(Title Title, string Music, ShortCutCtrl.MissionPh? MissionPh, string Entry,
        Func<IEnumerator> FetchList, Func<IEnumerator> SetUp, Action StartPage);
}
