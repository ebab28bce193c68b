using System.Collections;

namespace GlassTide;

/// <summary>
/// The home screen. The people on it and their words are the page's (content/scripts/modes/home.js); this is the frame round them.
/// <list type="bullet">
/// <item>MyPageV2.cs: its phases, from loading to leaving</item>
/// <item>MyPageV2.Menu.cs: the main menu's reply: the home deck, marks and counts</item>
/// <item>MyPageV2.Signs.cs: the banners and the gacha fever</item>
/// <item>MyPageV2.Input.cs: buttons, links, touches, the back key</item>
/// <item>MyPageV2.Ways.cs: which name leads to which screen</item>
/// </list>
/// </summary>
public partial class MyPageV2 : Component
{
    public const string Scene = "MyPageV2";

    const int FadingIn = 1, FadingOut = 2;

    /// <summary>The tutorial's last step, and the first with events.</summary>
    const int LastLesson = 900;

    [Required] public ADVMPS2 advmps = null!;
    [Required] public StatusBar stBar = null!;
    [Required] public MainMenuMain m_MainMenuMain = null!;
    [Required] public TweenCtrl fadeCtrl = null!;

    /// <summary>Takes all touches during a fade.</summary>
    [Required] public Widget maskCtrl = null!;

    [Required] public SceneObject m_tour_button_root = null!;

    /// <summary>Tells that the guide's window sends a friend some praise.</summary>
    [Required] public SceneObject touch_good = null!;

    Phase ph;
    bool isInfoWebViewOpened;

    /// <summary>The name of the button or link that decides the next screen.</summary>
    string btnName = "";

    /// <summary>The tutorial's step that plays in place of the menu, and whether its script is over.</summary>
    Tutorial.Progress? tutorialProg;
    bool tutoEnd;

    Camera? curCam;
    float fieldOfView0;

    readonly LoadingSteps loading = new();

    enum Phase
    {
        Store = 0, Menu = 1, Page = 3, Staging = 4, LoadingScreen = 5, Appear = 20, Appearing = 21, Idle = 30, Recovering = 31,
        Leave = 40, Vanishing = 41, Closing = 42, Left = 43, Dispatch = 44, Praising = 50, ToNews = 60, VanishingToNews = 61,
    }

    /// <summary>From the loader's "Go" until the player has chosen a way.</summary>
    public bool isGo { get; private set; }

    /// <summary>Whether buttons work.</summary>
    public bool IsIdle => isGo && ph == Phase.Idle;

    static SceneLoader Loader => SceneLoader.s_inst!;

    /// <summary>The loader's answer: the loading screen is gone.</summary>
    [Message] public void Go() => isGo = true;

    protected override void OnCreated()
    {
        maskCtrl.Owner.Active = false;
        Loader.FadeIn(0);
        DelayedLoading.Begin();
    }

    protected override void OnStarted()
    {
        ShortCutCtrl.SetActive(true);
        JoinShortcuts();
        ADVCore.SetUp();
        m_MainMenuMain.EventTarget = Owner;
        loading.Begin();
        tutorialProg = Tutorial.GetProgress();
        if (tutorialProg != null)
            LockForLesson(tutorialProg);
        Enter(Phase.Store, "the player's state");
    }

    protected override void OnUpdate()
    {
        StepArrival();
        StepDeparture();
        WatchBackKey();
    }

    // Once more: the fade goes on after this component's update, and its end shall not cost a frame.
    protected override void OnLateUpdate() => StepDeparture();

    protected override void OnDestroyed()
    {
        if (SceneLoader.s_inst)
        {
            // A link may have led away from under the news.
            Loader.FadePostionSet(0, 0);
            Loader.FadeOut(0);
        }
        RestoreMainDeck();
    }

    void Enter(Phase next, string waitsFor = "") => Log.Phase(this, ph = next, waitsFor);

    void StepArrival()
    {
        switch (ph)
        {
            case Phase.Store when ParamWatcher.IsOK():
                Enter(Phase.Menu, "the main menu's reply and the page");
                StartTask(tutorialProg == null ? LoadMenu() : LoadLesson(tutorialProg));
                break;
            case Phase.Page when ADVCmds.IsReady():
                BeginScript();
                break;
            case Phase.Staging when advmps.isSetUpOk:
                Enter(Phase.LoadingScreen, "the loading screen");
                LoadingTC.s_inst!.EndTC(() => Enter(Phase.Appear));
                break;
            case Phase.Staging:
                loading.FollowPage(ownSteps: 3, spare: 1);
                break;
            case Phase.Appear:
                Appear();
                break;
            case Phase.Appearing when !fadeCtrl.IsExec():
                maskCtrl.Owner.Active = false;
                advmps.ResetGuideBtn();
                Enter(Phase.Idle);
                break;
            case Phase.Idle:
                StepIdle();
                break;
        }
    }

    void StepDeparture()
    {
        switch (ph)
        {
            case Phase.Leave when isQuitDialog:
                isGo = true;
                Enter(Phase.Idle);
                break;
            case Phase.Leave:
                WayOf(btnName)?.ReadAhead?.Invoke();
                Fade(FadingOut, Phase.Vanishing);
                break;
            case Phase.Vanishing when !fadeCtrl.IsExec():
                maskCtrl.Owner.Active = false;
                GuideWin.Clear();
                advmps.EndMyPage();
                Enter(Phase.Closing, "the page to close the menu");
                break;
            case Phase.Closing when advmps.isEndMyPage && tutorialProg != null:
                Enter(Phase.Left);
                Tutorial.SaveAndCheckNext(() => Enter(Phase.Dispatch));
                break;
            case Phase.Closing when advmps.isEndMyPage:
            case Phase.Dispatch:
                Enter(Phase.Left);
                NextScene();
                break;
            case Phase.ToNews:
                Fade(FadingOut, Phase.VanishingToNews);
                break;
            case Phase.VanishingToNews when !fadeCtrl.IsExec():
                maskCtrl.Owner.Active = false;
                Settings.SetInt(MyPageV2Kicker.FromBootKey, 1);
                isGo = true;
                Enter(Phase.Appear);
                break;
        }
    }

    void StepIdle()
    {
        WatchCamera();
        if (tutorialProg == null)
        {
            WatchTouch();
            StepBanner();
        }
        else if (tutoEnd && tutorialProg.m_no == LastLesson)
            LeaveWith("mypageKicker");
        tutoEnd = false;
        StepFever();
    }

    /// <summary>A camera that the page leaves gets back the angle that it had before the page zoomed it.</summary>
    void WatchCamera()
    {
        if (curCam == ADVCmds.curCam)
            return;
        if (curCam)
            curCam.FieldOfView = fieldOfView0;
        curCam = ADVCmds.curCam;
        fieldOfView0 = curCam ? curCam.FieldOfView : 0;
    }

    void LockForLesson(Tutorial.Progress step)
    {
        Hide(m_tour_button_root);
        BtnHolder.SetActiveAll(false);
        if (step.m_no < LastLesson && SceneObject.Find(EventItem) is { } events)
            Hide(events);
    }

    /// <summary>In a grid, the others close the gap.</summary>
    static void Hide(SceneObject button)
    {
        button.Active = false;
        button.Parent!.Get<Grid>()?.Place();
    }

    IEnumerator LoadLesson(Tutorial.Progress step)
    {
        if (step.m_json1Path != "")
        {
            yield return Loader.DownloadJson(step.m_json1Path);
            ParamWatcher.SetData(Loader.m_loadedJson);
        }
        Hide(presentIcon);
        OpenPage();
    }

    void OpenPage()
    {
        CountLoadStep();
        stBar.Reset();
        advmps.Init(null, tutorialProg == null ? ADVCore.Mode.TOP : ADVCore.Mode.TUTORIAL, () =>
        {
            if (tutorialProg != null)
                TutorialADV.AddCmds();
            Enter(Phase.Page, "the page's \"ready\"");
        });
    }

    void BeginScript()
    {
        ADVCore.LoadWatchOn();
        CountLoadStep();
        Enter(Phase.Staging, "the page's \"fadein\"");
        if (tutorialProg == null)
        {
            advmps.GetGuideText(GuidePlace);
            advmps.StartMyPage();
            return;
        }
        TutorialADV.s_endAct = () => tutoEnd = true;
        TutorialADV.Step(tutorialProg.m_no);
    }

    void CountLoadStep() => loading.Reach(loading.Reached + 1);

    void Appear()
    {
        bool isFromBoot = Settings.GetInt(MyPageV2Kicker.FromBootKey) == 1;
        Settings.Remove(MyPageV2Kicker.FromBootKey);
        if (isFromBoot && tutorialProg == null)
            OpenNews();
        else
            StartFever();
        Loader.ForceKickoffCallback(Owner);
        VOXEMan.PlayBGMDirect("sounds/bgm/mypage");
        Fade(FadingIn, Phase.Appearing);
    }

    void OpenNews()
    {
        isInfoWebViewOpened = true;
        Webbase.callFunc = FollowNewsLink;
        Webbase.Open(Webbase.WebDisplayMode.STARTINFO, LeaveNews);
    }

    void FollowNewsLink(SceneObject page, string link)
    {
        CallFromInfoWebView(link);
        if (!isGo)
            Webbase.exitFunc?.Invoke(page);
    }

    void LeaveNews(Webbase page)
    {
        isInfoWebViewOpened = false;
        if (page.isShortCut)
            NotifySC();
        else
        {
            // The page had taken the shortcut menu over.
            JoinShortcuts();
            StartFever();
            // Nobody has read the guide's greeting behind the news.
            if (isGo)
                advmps.GetGuideText(GuidePlace);
        }
        Settings.Remove(MyPageV2Kicker.FromBootKey);
    }

    void Fade(int group, Phase meanwhile)
    {
        maskCtrl.Owner.Active = true;
        fadeCtrl.Play(group);
        Enter(meanwhile, "its fade");
    }

    void LeaveWith(string name, Phase by = Phase.Leave)
    {
        btnName = name;
        isGo = false;
        Enter(by);
    }
}
