/*
 * Runs the start as a state machine held in ph. StepPhase is called once a frame from OnUpdate,
 * handles the current phase and normally names the next, which is acted on in a later frame. A
 * phase that starts a tween, a task or a dialog hands over to a waiting phase, so that the start
 * happens once; the wait ends by polling, or by a callback that sets ph. OnUpdate takes touches
 * after the step, so a touch can replace the phase that the step has just set.
 */
namespace GlassTide;

// The way through the start, from top to bottom.
public partial class BootLoader2
{
    /// <summary>Frames for the system to ask the player, before the title takes touches again.</summary>
    const int PermissionFrames = 30;

    /// <summary>The rating notice and the makers' logos; each may be left out.</summary>
    public TweenCtrl? m_minor, m_logoVellora, m_logoTolvik, m_logoOrlen;

    [Required] public TweenCtrl m_logoBG = null!;
    [Required] public SceneObject m_logoRoot = null!;

    /// <summary>
    /// Set by TakeTouch when a touch cuts the logos short, and cleared at Notice.
    /// </summary>
    bool isSkipLogo;
    /// <summary>
    /// Steps left in PermissionRequested; RequestPermission must fill it before that phase begins.
    /// </summary>
    int isWait;

    /// <summary>In the order in which they come. Two stretches are tested by number: 3 to 6 can be skipped, 11 to 20 hear the back key.</summary>
    public enum Phase
    {
        None = -1,
        CheckData = 6000, CheckingData = 6001, DataMissing = 6002,
        Notice = 7001, NoticeShows = 7002,
        FirstLogo = 1, FirstLogoShows = 2, SecondLogo = 3, SecondLogoShows = 4, ThirdLogo = 5, ThirdLogoShows = 6, LogosOver = 10060,
        MakeTitle = 10171, LeaveLogos = 7, LogosLeave = 8, PlayTitle = 9, TitlePlays = 10, SkipTitle = 10009,
        TitleSounds = 11, TitleSettles = 12, SigningIn = 10012, Title = 13,
        CheckPermission = 10013, PermissionAsked = 10014, RequestPermission = 10015, PermissionRequested = 10016,
        CheckCopy = 10017, CopyAsked = 10018, Copy = 10019, Copying = 10020,
        CheckTerms = 20014, AskTerms = 20016, TermsAsked = 20017, TermsRefused = 20018, Caution = 20019, CautionShows = 20020,
        LeaveTitle = 14,
        KnownAccount = 200, ShowLoading = 2000,
        NewAccount = 20, ReadingIndex = 21, CreatingAccount = 31, Welcome = 32, EndWelcome = 103, OpenDownload = 104, Downloading = 105,
        /// <summary>
        /// LoggingIn is 0 and so the enum's default value, which is why ph is started explicitly at
        /// None.
        /// </summary>
        Login = 999, LoggingIn = 0,
    }

    /// <summary>
    /// The setter of ph passes this to the log at each change; empty means that nothing is named as
    /// awaited.
    /// </summary>
    static string WaitsFor(Phase phase) => phase switch
    {
        Phase.CheckingData => "the check of the game's data",
        Phase.TitleSounds => "the title's sounds",
        Phase.ReadingIndex or Phase.OpenDownload => "the index of bundles and files",
        Phase.Downloading => "the download screen's voices and figure",
        _ => "",
    };

    /// <summary>
    /// A phase without a case, or whose guard is false, changes nothing and is looked at again in
    /// the next frame.
    /// </summary>
    void StepPhase()
    {
        switch (ph)
        {
            case Phase.CheckData:
                StartTask(Service.BootObbManager());
                ph = Phase.CheckingData;
                break;
            case Phase.CheckingData when Service.IsReadyObb == EndPoints.ObbResultType.Installed: ph = Phase.Notice; break;
            // DataMissing has no case, so only the dialog's answer leads on, by a restart.
            case Phase.CheckingData when Service.IsReadyObb == EndPoints.ObbResultType.Uninstalled:
                MsgDlg.Open("obb_error", static _ => SceneLoader.GoHomeWithLogin(), bgOpen: true);
                ph = Phase.DataMissing;
                break;

            case Phase.Notice:
                isSkipLogo = isClickOK = false;
                Show(m_minor, Phase.NoticeShows, without: Phase.FirstLogo);
                break;
            case Phase.NoticeShows: After(m_minor!, Phase.FirstLogo); break;
            case Phase.FirstLogo: Show(m_logoVellora, Phase.FirstLogoShows, without: Phase.SecondLogo); break;
            case Phase.FirstLogoShows: After(m_logoVellora!, Phase.SecondLogo); break;
            case Phase.SecondLogo:
                // A touch during the notice or the first logo skips nothing but still sets
                // isClickOK. Without this reset, the touches that may skip from here on would be
                // ignored.
                isClickOK = false;
                Show(m_logoTolvik, Phase.SecondLogoShows, without: Phase.ThirdLogo);
                break;
            case Phase.SecondLogoShows: After(m_logoTolvik!, Phase.ThirdLogo); break;
            case Phase.ThirdLogo: Show(m_logoOrlen, Phase.ThirdLogoShows, without: Phase.LogosOver); break;
            case Phase.ThirdLogoShows: After(m_logoOrlen!, Phase.LogosOver); break;
            case Phase.LogosOver:
                foreach (var logo in (TweenCtrl?[])[m_logoVellora, m_logoTolvik, m_logoOrlen])
                    logo?.Play(TweenGroup.Rest);
                ph = Phase.MakeTitle;
                break;

            case Phase.MakeTitle: MakeTitle(); break;
            case Phase.LeaveLogos:
                m_logoBG.Play(TweenGroup.Out);
                ph = Phase.LogosLeave;
                break;
            case Phase.LogosLeave: After(m_logoBG, Phase.PlayTitle); break;
            case Phase.PlayTitle or Phase.SkipTitle: StartTitle(); break;
            case Phase.TitlePlays when !IsTitleMoving: ph = Phase.TitleSounds; break;
            case Phase.TitleSounds: Greet(); break;
            case Phase.TitleSettles when !IsTitleMoving:
                // Left before the task starts, or each further frame would start another sign-in.
                ph = Phase.SigningIn;
                StartTask(GooglePlaySignIn(OpenTitle));
                break;
            case Phase.Title: AnswerGreeting(); break;

            case Phase.CheckPermission when PermissionManager.IsPermission(): ph = Phase.CheckCopy; break;
            case Phase.CheckPermission:
                // Set before the dialog opens, so that it cannot overwrite the phase set by the
                // answer. Any answer leads to the request.
                ph = Phase.PermissionAsked;
                MsgDlg.Open("permission_confirm", _ => ph = Phase.RequestPermission, bgOpen: true);
                break;
            case Phase.RequestPermission:
                PermissionManager.RequestPermission();
                isWait = PermissionFrames;
                ph = Phase.PermissionRequested;
                break;
            // The guard counts only while this phase is current. From 30 it reaches 0 at the 30th
            // step and -1 at the 31st, which reopens the title; the next tap checks the permission
            // anew.
            case Phase.PermissionRequested when --isWait < 0: BackToTitle(); break;

            case Phase.CheckCopy: CheckCopy(); break;
            case Phase.Copy:
                ph = Phase.Copying;
                StartTask(LoadStreamingAssetsFile());
                break;

            case Phase.CheckTerms: CheckTerms(); break;
            case Phase.AskTerms: AskTerms(); break;
            case Phase.TermsRefused: After(termsOfService0.m_dialogTween, Phase.Caution); break;
            case Phase.Caution: ShowCaution(); break;

            case Phase.LeaveTitle: LeaveTitle(); break;
            case Phase.KnownAccount: After(m_titleRoot, Phase.ShowLoading); break;
            case Phase.ShowLoading: BeginLogin(); break;
            case Phase.NewAccount when !m_titleRoot.IsExec():
                ph = Phase.ReadingIndex;
                StartTask(_StartReadyAsset(() => StartTask(_StartCreateAccount(""))));
                break;
            case Phase.Welcome: After(m_firstBG, Phase.EndWelcome); break;
            case Phase.EndWelcome:
                m_firstBG.Play(TweenGroup.Out);
                ph = Phase.OpenDownload;
                break;
            // Needs both: the welcome background has finished leaving, and the asset files can be
            // used.
            case Phase.OpenDownload when !m_firstBG.IsExec() && AssetFiles.canUse: OpenDownloadScreen(); break;
            case Phase.Login:
                ph = Phase.LoggingIn;
                StartTask(_StartLogin());
                break;
        }
    }

    /// <summary>
    /// A missing element is passed over by going straight to the phase given as without. The phase
    /// given as shows is thus reached only with an element, which is what the null-forgiving marks
    /// in the waiting cases rely on.
    /// </summary>
    void Show(TweenCtrl? element, Phase shows, Phase without)
    {
        element?.Play(TweenGroup.In);
        ph = element ? shows : without;
    }

    /// <summary>
    /// Called anew each frame until the tween stands still. The tween must have been started
    /// before, since an idle one lets the phase pass at once.
    /// </summary>
    void After(TweenCtrl element, Phase next)
    {
        if (!element.IsExec())
            ph = next;
    }
}
