using System.Collections;

namespace GlassTide;

/// <summary>
/// The talk scene "CommuMain": it plays one talk or one story scene of the script page and then loads the next scene. Whoever opens it
/// writes the static fields first.
/// <list type="bullet">
/// <item>ADVCtrl.cs: the hand-off, the phases, loading and skipping</item>
/// <item>ADVCtrl.Page.cs: what the page is told when it starts</item>
/// <item>ADVCtrl.End.cs: reporting the talk, and the way to the next scene</item>
/// <item>ADVCtrl.Commands.cs: the keywords, meters, shakes and gestures</item>
/// <item>ADVCtrl.Shows.cs: cards, the title of a special talk, the result of an event talk</item>
/// </list>
/// </summary>
public partial class ADVCtrl : CardThumbCmds<ADVCtrl>
{
    public const string Scene = "CommuMain";

    /// <summary>Groups of the scene's cover.</summary>
    const int FadedIn = 1, FadedOut = 2;

    /// <summary>The reason for which the skip button's operator is locked.</summary>
    const int SkipLock = 0;

    /// <summary>The loading bar expects this many steps until the page has told of its loads.</summary>
    const int ExpectedSteps = 8;

    const float SkipFadeTime = .3f;

    /// <summary>What the page plays: pairs such as "story=q1_1_a", joined by "&amp;"; or the address of a page.</summary>
    public static string? s_htmlUrl;

    /// <summary>Loaded when the talk is over; without one the finished talk stays.</summary>
    public static string? nextScene;

    /// <summary>From the reply that started the talk; it goes back with the result.</summary>
    public static string talk_id = "";

    /// <summary>The character that the talk is with.</summary>
    public static string target = "";

    /// <summary>For the page: the background, the name of the present, the title of a topic.</summary>
    public static string bg_name = "", present = "", topic_title = "";

    public static int present_rank = 1;

    /// <summary>What a comment on the present topic costs.</summary>
    public static int require_cp;

    /// <summary>Not 0 while an event talk runs in chance time.</summary>
    public static int isChanceTime;

    public static bool isCommuEvent;

    /// <summary>The end of this talk is reported to the game service.</summary>
    public static bool isNormalCommu;

    public static bool skip_btn_on = true;

    /// <summary>Further keys for the page; emptied when it has them.</summary>
    public static readonly Json optParams = new();

    /// <summary>The reply that started the talk: who is missing from its "charas" is new afterwards.</summary>
    public static Json? start_jo;

    [Required] public BtnOpe skip_btn = null!;

    [NotAuthored] public EffectSetForParticle? particleSet;
    [NotAuthored] public Phase ph;

    readonly LoadingSteps loading = new(ExpectedSteps);

    /// <summary>Steps of the loading bar that come before the page's loads.</summary>
    int ownSteps = 2;

    Tutorial.Progress? tutoProg;

    static ADVCtrl()
    {
        World.ResetsStaticsOf(typeof(ADVCtrl));
        World.Resetting += optParams.Clear;
    }

    public enum Phase { SetUp = 0, WaitForState = 1, Playing = 10, Skipping = 90, End = 100, Reporting = 101, Finished = 102, NextTutorialStep = 110 }

    static SceneLoader Loader => SceneLoader.s_inst!;

    bool IsSkipOffered => skip_btn_on && tutoProg == null && !string.IsNullOrEmpty(nextScene);

    bool HasFadedIn => fadeCtrl!.curGN == FadedIn && !fadeCtrl.IsExec();

    bool CanSkip => ph == Phase.Playing && HasFadedIn && !Loader.IsFadeExec() && Loader.twcWipe?.curGN != TweenGroup.Out;

    public static void SetUrl(string? url) => s_htmlUrl = url;

    /// <summary>The page is chosen by <see cref="SetUrl"/> alone.</summary>
    public override void SetURL(string url) { }

    [Message]
    public void CBSkipBtn()
    {
        if (!CanSkip)
            return;
        skip_btn.SetActive(false, SkipLock);
        Enter(Phase.Skipping);
        ADVCore.CancelCmdAll();
        ADVCore.StopEntryCmd(true);
        fadeCtrl!.Play(FadedOut, SkipFadeTime);
    }

    protected override void OnCreated()
    {
        Loader.FadeIn(0);
        tutoProg = Tutorial.GetProgress();
        retSA = !isNormalCommu && !string.IsNullOrEmpty(nextScene) && tutoProg == null;
        skip_btn.Owner.Active = IsSkipOffered;
        skip_btn.SetActive(false, SkipLock);
        GuideWin.SetIconParam(null, null);
        GuideWin.SetUpChara(null);
        base.OnCreated();
    }

    protected override void OnStarted() => StartTask(SetUp());

    protected override void OnUpdate()
    {
        switch (ph)
        {
            case Phase.WaitForState when ParamWatcher.IsOK():
                Begin();
                break;
            case Phase.Playing:
                UpdatePlaying();
                break;
            case Phase.Skipping when !fadeCtrl!.IsExec():
                ClearStage();
                break;
            case Phase.End:
                BeginEnd();
                break;
            case Phase.Reporting when okSA:
                Finish();
                break;
            case Phase.NextTutorialStep:
                GoToNextTutorialStep();
                break;
        }
        UpdateGestureAnime();
        base.OnUpdate();
    }

    protected override void OnDestroyed()
    {
        ForgetTalk();
        start_jo?.Clear();
        start_jo = null;
        skip_btn_on = true;
        isNormalCommu = isCommuEvent = false;
        CommuSelCtrl3.boost_scale = 1;
        ADVCore.mode_extra_jo.Clear();
        base.OnDestroyed();
        if (Loader)
            Loader.FadeOut(0);
    }

    void Enter(Phase next, string waitsFor = "")
    {
        ph = next;
        Log.Phase(this, next, waitsFor);
    }

    IEnumerator SetUp()
    {
        Enter(Phase.SetUp, "its sounds and effects");
        ADVCore.SetUp();
        DelayedLoading.Begin();
        nextBtn?.Off();
        ShowTouchGuides(dekopin: false, nadenade: false);
        foreach (var banks in Owner.GetAllBelow<SoundZMBTypeSet>())
            yield return banks.EntryCor();
        yield return Download<SceneObject>("CommuParticleEffects", effects => particleSet = effects?.Copy(Owner).Get<EffectSetForParticle>());
        loading.Begin();
        Enter(Phase.WaitForState, "the player's state");
    }

    void Begin()
    {
        dere_p = JsonUtil.GetInt(TargetChara, "dp");
        charaLvMeter.exp = JsonUtil.GetInt(TargetChara, "chara_exp");
        charaLvMeter.UpdateDispExp();
        SetCmdSet();
        ADVCore.LoadWatchOn();
        Enter(Phase.Playing);
        OpenPage();
        optParams.Clear();
    }

    void UpdatePlaying()
    {
        WatchPage();
        if (fadeCtrl!.curGN == TweenGroup.Rest && LoadingTC.s_inst!.IsExec())
            loading.FollowPage(ownSteps, spare: 1);
        if (!IsSkipOffered || !CanSkip)
            return;
        skip_btn.SetActive(true, SkipLock);
        if (Input.WasReleased(Key.Escape) && !IsAsking && !MsgDlg.IsBgOpening() && !ErrDlg.IsOpening())
            CBSkipBtn();
    }

    void ClearStage()
    {
        DelCharAll();
        DelStage();
        Enter(Phase.End);
    }

    static void ForgetTalk() => target = talk_id = bg_name = present = topic_title = "";
}
