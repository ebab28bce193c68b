namespace GlassTide;

// Loading screens and the one progress value that they show. A screen for long loads may stand in for the plain one; it goes once
// it was closed.
public partial class SceneLoader
{
    /// <summary>The plain loading screen.</summary>
    public SceneObject? m_LoadingGUI2;

    /// <summary>A screen for long loads, while one is in use.</summary>
    [NotAuthored] public SceneObject? m_LoadingGUID;

    /// <summary>Prepared by the mission screens for the next fight.</summary>
    [NotAuthored] public SceneObject? m_LoadingGUIB;

    /// <summary>Where others put their prepared loading screens: panels of depth 100, or the wipe hides them.</summary>
    public SceneObject? m_loadTop;

    bool m_LoadingGUIOn;
    IDownloadScreen? m_download;
    Phase ph = Phase.None;

    /// <summary>Of the screen for long loads.</summary>
    enum Phase { None, Opening, Opened, Closing, Closed }

    /// <summary>In percent. Setting it shows nothing yet.</summary>
    [NotAuthored] public float loadProgress { get; set; }

    /// <summary>Where relative progress begins.</summary>
    [NotAuthored] public float loadProgressOrg { get; set; }

    /// <param name="bgOn">Covers the whole screen, not just a part.</param>
    public void LoadingGUIOn(bool bgOn) => OpenLoading(screen => screen.SetBG(bgOn));

    /// <summary>The same before a black background.</summary>
    public void DataLoadingGUIOn(bool bgOn) => OpenLoading(screen => screen.SetBlackBG(bgOn));

    /// <param name="forceClose">However often it was opened.</param>
    public void LoadingGUIOff(bool forceClose)
    {
        if (!m_LoadingGUIOn)
            return;
        if (m_LoadingGUID)
        {
            m_download = m_LoadingGUID.Get<IDownloadScreen>();
            m_download?.StopTween(TweenGroup.Out);
            ph = Phase.Closing;
        }
        else if (Plain is { } screen && !screen.StopTween(TweenGroup.Out, forceClose))
            return;
        loadProgress = 0;
        m_LoadingGUIOn = false;
    }

    public bool IsLoadingGUIOn() =>
        m_LoadingGUIOn || m_LoadingGUID && m_LoadingGUID.Active && m_LoadingGUID.Get<IDownloadScreen>() is { } screen && screen.IsExecTween();

    /// <summary>The next opening shows the screen that was prepared for the fight.</summary>
    public void SwitchBattleTips()
    {
        if (!m_LoadingGUIB)
            return;
        if (m_LoadingGUI2)
            m_LoadingGUI2.Active = false;
        m_LoadingGUIB.Active = true;
        m_LoadingGUID = m_LoadingGUIB;
        m_LoadingGUIB = null;
    }

    public void UpdateProgress(int persent) => ShowProgress(persent);
    public void UpdateProgressPlus(int plus) => ShowProgress(loadProgress + plus);
    public void StartProgressAdd() => loadProgressOrg = loadProgress;
    public void UpdateProgressAdd(int persent) => UpdateProgressAddF(persent);

    /// <summary>That much of the way from where <see cref="StartProgressAdd"/> was called.</summary>
    public void UpdateProgressAddF(float persent)
    {
        loadProgress = MathF.Min(100, loadProgressOrg + (100 - loadProgressOrg) * persent * .01f);
        if (m_LoadingGUID)
            m_LoadingGUID.Get<IDownloadScreen>()?.UpdateProgressF(loadProgress);
        else
            Plain?.UpdateProgressF(loadProgress);
    }

    public int GetProgressPersent() => (int)loadProgress;

    loading_root? Plain => m_LoadingGUI2 ? m_LoadingGUI2.Get<loading_root>() : null;

    void ShowProgress(float persent)
    {
        loadProgress = MathF.Min(100, persent);
        if (m_LoadingGUID)
            m_LoadingGUID.Get<IDownloadScreen>()?.UpdateProgress((int)loadProgress);
        else
            Plain?.UpdateProgress((int)loadProgress);
    }

    void OpenLoading(Action<loading_root> setBackground)
    {
        if (m_LoadingGUIOn)
            return;
        if (IsConnectingIconOn())
            ConnectingIconOff(false);
        if (m_LoadingGUID)
        {
            m_download = m_LoadingGUID.Get<IDownloadScreen>();
            m_download?.UpdateProgress((int)loadProgress);
            m_download?.PlayTween(TweenGroup.In);
            ph = Phase.Opening;
        }
        else if (m_LoadingGUI2)
        {
            // Being switched on makes its parts: they are used in the next line.
            m_LoadingGUI2.Active = true;
            var screen = Plain!;
            screen.UpdateProgress((int)loadProgress);
            setBackground(screen);
            screen.PlayTween(TweenGroup.In);
        }
        m_LoadingGUIOn = true;
    }

    void StepDownloadScreen()
    {
        if (ph == Phase.Closed)
        {
            m_LoadingGUID?.Destroy();
            m_LoadingGUID = null;
            m_download = null;
            ph = Phase.None;
        }
        else if (ph is Phase.Opening or Phase.Closing && m_download?.IsExecTween() != true)
            ph++;
    }
}
