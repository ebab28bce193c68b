namespace GlassTide;

/// <summary>
/// Leads from the first frame to the hub: logos, title, the first copy of the data, the terms, account and login. One phase at a time
/// is stepped each frame; a phase that waits for the player or for a task is left by the handler or the task. A full restart begins here anew.
/// <list type="bullet">
/// <item>BootLoader2.cs: the frame, the touch and the back key</item>
/// <item>BootLoader2.Phase.cs: the phases in their order, and what each one does</item>
/// <item>BootLoader2.Title.cs: the title's labels, music and voices</item>
/// <item>BootLoader2.Extras.cs: the title's buttons, windows and pages</item>
/// <item>BootLoader2.Storage.cs: the copy of the shipped data, and clearing the cache</item>
/// <item>BootLoader2.Terms.cs: the player's consent</item>
/// <item>BootLoader2.Login.cs: account, first download, login</item>
/// </list>
/// </summary>
public partial class BootLoader2 : Component
{
    [Required] public SceneLoader m_sceneLoader = null!;

    /// <summary>A touch has been taken: no other counts until a phase clears this.</summary>
    bool isClickOK = true;

    bool m_IsClickBG;

    [NotAuthored]
    public Phase ph
    {
        get;
        private set
        {
            field = value;
            Log.Phase(this, value, WaitsFor(value));
        }
    } = Phase.None;

    /// <summary>The title waits for the player, and nothing lies over it.</summary>
    bool IsTitleIdle => ph == Phase.Title && !isClickOK && !IsTitleCovered;

    bool IsTitleCovered => isInfoWebViewOpened || IsOfflineMenuOpened || IsOfflinePlayerIdOpened;

    /// <summary>What the back key does where there is no way back: on the title and at home.</summary>
    /// <param name="stays">Runs if the player says no.</param>
    public static void AskToQuit(Action? stays = null) => MsgDlg.Open("home_quit_confirm", answer =>
    {
        if (answer == 1)
            World.Quit();
        else
            stays?.Invoke();
    }, bgOpen: true);

    [Message] public void OnClickBG() => m_IsClickBG = true;

    protected override void OnCreated()
    {
        VOXEMan.InitializePlugin();
        foreach (string key in (string[])[BattleInfo2.SkipSpecialsKey, BattleInfo2.SkipResultKey])
            if (!Settings.Has(key))
                Settings.SetInt(key, 0);
        m_titleInfo.Active = true;
        LetCopyID(false);
    }

    protected override void OnStarted()
    {
        Settings.Remove(BtnElem.ListsHeldKey);
        foreach (var sign in (SceneObject?[])[m_sceneLoader.m_LoadingGUI2, m_sceneLoader.m_LoadingIcon, m_sceneLoader.m_ConnectingIcon])
            sign?.Active = false;
        m_titleVersion.Text = "Ver." + GetNativeInfo.getAppVersionName();
        OfferAccountButtons();
        ph = Phase.CheckData;
        StartTask(_FirstLoad());
    }

    protected override void OnUpdate()
    {
        StepPhase();
        if (m_IsClickBG)
            TakeTouch();
        if (Device.HasBackKey && Input.WasReleased(Key.Escape) && MayAskToQuit())
            AskToQuit();
        if (TimePeriod() == 2)
            m_titleInfo.Active = false;
    }

    void TakeTouch()
    {
        m_IsClickBG = false;
        // Return before isClickOK is set: nothing would clear it when the window closes, and the title would take no more taps.
        if (isClickOK || IsTitleCovered || ph == Phase.Title && !m_isFirstLoadEnd)
            return;
        isClickOK = true;
        if (ph == Phase.Title)
        {
            VOXEMan.Play("sys_start");
            ph = Phase.CheckPermission;
        }
        else if (ph is Phase.SecondLogo or Phase.SecondLogoShows or Phase.ThirdLogo or Phase.ThirdLogoShows)
        {
            isSkipLogo = true;
            ph = Phase.LogosOver;
        }
    }

    /// <summary>The title takes touches and buttons again.</summary>
    void BackToTitle()
    {
        m_IsClickBG = false;
        isClickOK = false;
        isInfoWebViewOpened = false;
        ph = Phase.Title;
    }

    /// <summary>Whatever lies over the title has the key for itself.</summary>
    bool MayAskToQuit() => ph is Phase.TitleSounds or Phase.TitleSettles or Phase.Title or Phase.LeaveTitle or Phase.NewAccount
        && !IsOfflineMenuOpened && !IsOfflinePlayerIdOpened
        && !m_changephone.Owner.Active && !SceneObject.Find(Webbase.Scene) && !MsgDlg.IsBgOpening() && !MsgDlg.IsOpening();
}
