using System.Collections;

namespace GlassTide;

/// <summary>
/// The hub. It shows nothing: every way home and every jump between the great screens passes through it, behind the wipe. It
/// checks the login, and goes on to the tutorial's step or to the screen that the settings name (MyPageV2Kicker.Next.cs).
/// </summary>
public partial class MyPageV2Kicker : Component
{
    public const string Scene = "MyPageV2Kicker";

    /// <summary>What of the login's reply is no part of the bonus itself.</summary>
    static readonly string[] BesideBonus = ["support_point", "settings", "player"];

    Json jobj = new();
    Phase ph;
    int progOrg;

    enum Phase { Store = 0, LoginCheck = 1, Notices = 2, TutorialStart = 5, TutorialRouting = 6, LoginBonus = 10, Page = 11, Left }

    static SceneLoader Loader => SceneLoader.s_inst!;

    protected override void OnStarted()
    {
        ADVCore.SetUp();
        progOrg = Loader.GetProgressPersent();
        Loader.UpdateProgressAdd(progOrg + 2);
        // The screen is covered, so a garbage collection does not show. Pictures and models are freed with their last user, without one.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        Enter(Phase.Store, "the player's state");
    }

    protected override void OnUpdate()
    {
        switch (ph)
        {
            case Phase.Store when ParamWatcher.IsOK():
                Enter(Phase.LoginCheck, "the login check");
                Loader.UpdateProgressAdd(progOrg + 8);
                if (!Loader.m_LoadingGUID || Loader.m_LoadingGUID.Get<IDownloadScreen>() == null)
                    Loader.FadeOut(0);
                StartTask(EndPoints.s_inst!.ExCall(EndPoints.s_inst.login_check(false), TakeLogin, true));
                break;
            case Phase.TutorialStart:
                if (!Tutorial.IsInitialized())
                    Tutorial.Init(JsonUtil.GetInt(ParamWatcher.playerInfo, "tutorialend") == 0
                        ? JsonUtil.GetInt(ParamWatcher.playerInfo, "tutorial_seq") : Tutorial.PROGRESS_END_NO);
                Enter(Phase.TutorialRouting, "the tutorial's progress");
                break;
            case Phase.TutorialRouting when Tutorial.IsInitialized():
                RouteTutorial();
                break;
            case Phase.LoginBonus:
                Enter(Phase.Page, "the page's top mode");
                StartTask(CheckLoginBouns());
                break;
        }
    }

    /// <summary>After the login: leaves for the login bonus, which goes on to the next screen itself.</summary>
    public void GoLoginBouns()
    {
        // The hub's tasks would go on to another scene and clear the bonus.
        StopTasks();
        TakeLoginBonus();
        Enter(Phase.Left);
        Loader.GoLoginBonus();
    }

    void Enter(Phase next, string waitsFor = "") => Log.Phase(this, ph = next, waitsFor);

    void TakeLogin(int status, string reply)
    {
        if (ErrDlg.FindSAErr(status) is { } error)
        {
            Enter(Phase.LoginCheck);
            ErrDlg.Open(error, _ => SceneLoader.GoHomeWithLogin());
            return;
        }
        jobj = Json.Parse(reply) ?? new();
        ParamWatcher.SetData(jobj);
        autojoin_root3.SetState(reply);
        Loader.UpdateProgress(progOrg + 10);
        StartTask(ShowNotices());
    }

    /// <summary>The login check has read the saves, so it is known by now whether they are sound.</summary>
    IEnumerator ShowNotices()
    {
        if (Settings.GetInt(FromBootKey) == 1)
            Notices.CheckSaveFolder();
        Enter(Phase.Notices);
        if (Notices.IsAnyPending)
            yield return Notices.ShowAll();
        Enter(Phase.TutorialStart);
    }

    void RouteTutorial()
    {
        if (Tutorial.GetProgress() is not { } step)
        {
            if (!Settings.Has(BootLoader2.TitleAssetKey))
                Settings.SetString(BootLoader2.TitleAssetKey, "");
            Enter(Phase.LoginBonus);
            return;
        }
        Enter(Phase.Left);
        bool isFirstPass = Tutorial.GetState() == Tutorial.State.BootCheck;
        if (isFirstPass)
            Tutorial.Run();
        string scene = isFirstPass ? step.m_scene : Scene;
        if (scene == ADVCtrl.Scene)
        {
            ADVCtrl.isNormalCommu = true;
            ADVCtrl.skip_btn_on = false;
            Scenes.Load(ADVCtrl.Scene);
        }
        else if (!Loader.TryGoToTutorialScene(scene))
            Loader.GoMyPage();
    }

    /// <summary>While the page changes its mode it may read what the login brought.</summary>
    IEnumerator CheckLoginBouns()
    {
        var shared = TakeLoginBonus();
        var script = Owner.Add<ADVMPV2K>();
        yield return null;
        bool isReady = false;
        script.Init(() => isReady = true);
        while (!isReady)
            yield return null;
        shared.Clear();
        Enter(Phase.Left);
        GoToNext();
    }

    /// <summary>Hands over what the login brought, and returns the object that holds it.</summary>
    Json TakeLoginBonus()
    {
        var shared = ParamWatcher.loginBonus ??= new();
        var bonus = new Json();
        shared.Clear();
        foreach (string key in jobj.Keys)
            (BesideBonus.Contains(key) ? shared : bonus)[key] = jobj[key]!.Copy();
        shared["login_bonus"] = bonus;
        return shared;
    }
}
