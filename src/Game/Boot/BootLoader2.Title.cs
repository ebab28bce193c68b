using System.Collections;

namespace GlassTide;

// The title comes in: its picture, its labels, its music, and two voices that say the game's name.
public partial class BootLoader2
{
    /// <summary>Seconds between the two voices.</summary>
    const double Breath = .4;

    /// <summary>Holds the title; its group 3 covers it.</summary>
    [Required] public TweenCtrl m_titleRoot = null!;

    /// <summary>The buttons and labels round the title, and the words that ask for a touch.</summary>
    [Required] public TweenCtrl m_titleGUI = null!, m_titleTouch = null!;

    [Required] public SceneObject m_titlePrefab = null!;
    [Required] public Label m_titleVersion = null!, m_titleUID = null!;

    /// <summary>The title's banks: first the music, last the voice that answers, and between them those of whom one calls.</summary>
    public SoundZMBTypeSet? zmbset;

    TitlePlayer? m_titleAB;
    string[] zmbs = [];
    string? sid;
    bool m_isFirstLoadEnd, m_isLoadingIconOn, isSE2;

    bool IsTitleMoving => m_titleAB && m_titleAB.isfxExec();

    bool HasVoices => zmbs.Length >= 3;

    /// <summary>Runs beside the logos.</summary>
    IEnumerator _FirstLoad()
    {
        if (!VOXEMan.m_isInitialized)
        {
            ErrDlg.Open("VOXE_init_error", static _ => SceneLoader.GoHomeWithLogin());
            yield break;
        }
        if (zmbset)
        {
            zmbs = [.. (Get<SoundZMBSet>()?.zmb ?? []).Select(static name => name.Split('.')[0])];
            // The first picture does not wait for the music to be read.
            while (ph is Phase.CheckData or Phase.CheckingData)
                yield return null;
            yield return zmbset.EntryCor();
        }
        ReplayVideo.Init();
        if (m_isLoadingIconOn)
            m_sceneLoader.LoadingIconOff();
        m_isLoadingIconOn = false;
        m_isFirstLoadEnd = true;
    }

    void MakeTitle()
    {
        m_titleAB = m_titlePrefab.Copy(m_titleRoot.Owner).Get<TitlePlayer>();
        ph = isSkipLogo ? Phase.SkipTitle : Phase.LeaveLogos;
    }

    void StartTitle()
    {
        if (m_isFirstLoadEnd)
            VOXEMan.PlayBGM("title");
        m_logoRoot.Active = false;
        string code = EndPoints.AccountState ? Settings.GetString(ClipPlayerID.CodeKey) : "";
        m_titleUID.Text = code.Length > 0 ? "ID:" + code : "";
        LetCopyID(true);
        if (ph == Phase.PlayTitle && m_titleAB)
        {
            m_titleAB.fxStrat();
            ph = Phase.TitlePlays;
            return;
        }
        m_titleAB?.fxSkip();
        ph = Phase.TitleSounds;
    }

    void Greet()
    {
        if (!m_isFirstLoadEnd)
        {
            if (!m_isLoadingIconOn)
                m_sceneLoader.LoadingIconOn();
            m_isLoadingIconOn = true;
            return;
        }
        if (HasVoices)
            sid = VOXEMan.Play(zmbs[Chance.Range(1, zmbs.Length - 1)]);
        m_titleTouch.Play(TweenGroup.Held);
        VOXEMan.PlayBGM("title");
        ph = Phase.TitleSettles;
    }

    /// <summary>Phones sign in to their store's game service here.</summary>
    static IEnumerator GooglePlaySignIn(Action endCB)
    {
        Device.SignIn();
        yield return null;
        endCB();
    }

    void OpenTitle()
    {
        m_titleGUI.Play(TweenGroup.In);
        BackToTitle();
    }

    void AnswerGreeting()
    {
        if (isSE2 || !HasVoices || VOXEMan.IsExist(sid))
            return;
        isSE2 = true;
        StartTask(_PlaySE2());
    }

    IEnumerator _PlaySE2()
    {
        yield return Wait.Seconds(Breath);
        sid = VOXEMan.Play(zmbs[^1]);
    }

    /// <summary>An empty label has nothing to copy, and lets touches through to the title.</summary>
    void LetCopyID(bool may) => m_titleUID.Get<ClipPlayerID>()?.Enabled = may && m_titleUID.Text.Length > 0;
}
