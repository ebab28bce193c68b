/*
 * Drives the start as a state machine over the shared field ph, which the other parts of the class
 * also set. StepPhase runs at most one case per call, and a case either does its step and names
 * the next phase, or leaves ph alone and is tried again on the next call. Phases without a case,
 * such as CopyAsked or TermsAsked, are left by a dialog's answer, a button or a running task. Show
 * and After carry the common pattern of playing an element in and waiting until it has finished.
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
    /// Cleared at the notice and read once in MakeTitle, where it chooses SkipTitle over
    /// LeaveLogos.
    /// </summary>
    bool isSkipLogo;
    int isWait;

    /// <summary>In the order in which they come.</summary>
    public enum Phase
    {
        None,
        CheckData, CheckingData, DataMissing,
        Notice, NoticeShows,
        FirstLogo, FirstLogoShows, SecondLogo, SecondLogoShows, ThirdLogo, ThirdLogoShows, LogosOver,
        /// <summary>
        /// MakeTitle goes either to LeaveLogos or straight to SkipTitle, so the phases between them
        /// are passed over when the logos are skipped.
        /// </summary>
        MakeTitle, LeaveLogos, LogosLeave, PlayTitle, TitlePlays, SkipTitle,
        TitleSounds, TitleSettles, SigningIn, Title,
        CheckPermission, PermissionAsked, RequestPermission, PermissionRequested,
        CheckCopy, CopyAsked, Copy, Copying,
        CheckTerms, AskTerms, TermsAsked, TermsRefused, Caution, CautionShows,
        LeaveTitle,
        /// <summary>
        /// LeaveTitle branches here: a known account goes through ShowLoading, a new one from
        /// NewAccount to Downloading, and both meet again at Login.
        /// </summary>
        KnownAccount, ShowLoading,
        NewAccount, ReadingIndex, CreatingAccount, Welcome, EndWelcome, OpenDownload, Downloading,
        Login, LoggingIn,
    }

    /// <summary>
    /// Empty for a phase that has no named wait.
    /// </summary>
    static string WaitsFor(Phase phase) => phase switch
    {
        Phase.CheckingData => "the check of the game's data",
        Phase.TitleSounds => "the title's sounds",
        Phase.ReadingIndex or Phase.OpenDownload => "the index of bundles and files",
        Phase.Downloading => "the download screen's voices and figure",
        _ => "",
    };

    void StepPhase()
    {
        switch (ph)
        {
            case Phase.CheckData:
                StartTask(Service.BootObbManager());
                ph = Phase.CheckingData;
                break;
            // Any other result matches neither case, so the phase stays and the result is looked
            // at again on the next call.
            case Phase.CheckingData when Service.IsReadyObb == EndPoints.ObbResultType.Installed: ph = Phase.Notice; break;
            case Phase.CheckingData when Service.IsReadyObb == EndPoints.ObbResultType.Uninstalled:
                MsgDlg.Open("obb_error", static _ => SceneLoader.GoHomeWithLogin(), bgOpen: true);
                ph = Phase.DataMissing;
                break;

            case Phase.Notice:
                isSkipLogo = isClickOK = false;
                Show(m_minor, Phase.NoticeShows, without: Phase.FirstLogo);
                break;
            // Show enters this phase only when the element exists, hence the null-forgiving
            // operator.
            case Phase.NoticeShows: After(m_minor!, Phase.FirstLogo); break;
            case Phase.FirstLogo: Show(m_logoVellora, Phase.FirstLogoShows, without: Phase.SecondLogo); break;
            case Phase.FirstLogoShows: After(m_logoVellora!, Phase.SecondLogo); break;
            case Phase.SecondLogo:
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
            // StartTitle still reads ph to tell the two apart, so it must not be changed before
            // the call.
            case Phase.PlayTitle or Phase.SkipTitle: StartTitle(); break;
            case Phase.TitlePlays when !IsTitleMoving: ph = Phase.TitleSounds; break;
            // Greet leaves ph as it is until the first load has ended, so it may run many times.
            case Phase.TitleSounds: Greet(); break;
            case Phase.TitleSettles when !IsTitleMoving:
                // Set before the task starts, because the task's callback moves ph on itself.
                ph = Phase.SigningIn;
                StartTask(GooglePlaySignIn(OpenTitle));
                break;
            case Phase.Title: AnswerGreeting(); break;

            case Phase.CheckPermission when PermissionManager.IsPermission(): ph = Phase.CheckCopy; break;
            case Phase.CheckPermission:
                ph = Phase.PermissionAsked;
                MsgDlg.Open("permission_confirm", _ => ph = Phase.RequestPermission, bgOpen: true);
                break;
            case Phase.RequestPermission:
                PermissionManager.RequestPermission();
                isWait = PermissionFrames;
                ph = Phase.PermissionRequested;
                break;
            // The guard counts down only in this phase: from 30, the first call leaves 29, the
            // thirtieth 0, and the thirty-first goes back to the title.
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
                // The account is created only after the asset versions have been set.
                StartTask(_StartReadyAsset(() => StartTask(_StartCreateAccount(""))));
                break;
            case Phase.Welcome: After(m_firstBG, Phase.EndWelcome); break;
            case Phase.EndWelcome:
                m_firstBG.Play(TweenGroup.Out);
                ph = Phase.OpenDownload;
                break;
            // Waits for two things, the welcome having left and the index being usable, whichever
            // comes last.
            case Phase.OpenDownload when !m_firstBG.IsExec() && AssetFiles.canUse: OpenDownloadScreen(); break;
            case Phase.Login:
                ph = Phase.LoggingIn;
                StartTask(_StartLogin());
                break;
        }
    }

    void Show(TweenCtrl? element, Phase shows, Phase without)
    {
        // A missing element is passed over: ph goes to the phase given as without.
        element?.Play(TweenGroup.In);
        ph = element ? shows : without;
    }

    void After(TweenCtrl element, Phase next)
    {
        if (!element.IsExec())
            ph = next;
    }
}
