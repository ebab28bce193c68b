namespace GlassTide;

/// <summary>
/// An information page below the head of a menu screen. The screen adds this component to its own object, where it hears
/// <see cref="InfoWebView"/>; while a page is open, the screen leaves the back button and the shortcut menu to it.
/// </summary>
public sealed class InformationPage : Component
{
    /// <summary>A page leaves this much of the top free, for the head of its screen.</summary>
    public const int HeadHeight = 76;

    bool isHiddenForShortcuts;

    /// <summary>Gets true when a page covers the screen, and false when it has gone.</summary>
    public Action<bool>? Covers { get; set; }

    /// <summary>From the request for a page until the player has closed it, or the error that came in its place.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>It has loaded and covers the screen.</summary>
    public bool IsShown { get; private set; }

    static SceneLoader Loader => SceneLoader.s_inst!;

    /// <param name="address">Below <see cref="NetworkConfig.WebURL"/>.</param>
    public void Open(string address)
    {
        IsOpen = true;
        InfoWebView.setFrame(0, HeadHeight, Screen.Width, Screen.Height - HeadHeight);
        InfoWebView.loadURL(NetworkConfig.WebURL + address);
    }

    /// <summary>The back button closes the page, but not while it loads or asks about a link.</summary>
    public void GoBack()
    {
        if (IsShown && !InfoWebView.IsAsking())
            Close();
    }

    /// <summary>Hides an open page until the shortcut menu closes. Returns false while the page is loading: the menu has to wait.</summary>
    public bool MakeWayForShortcuts()
    {
        if (!IsOpen)
            return true;
        if (!IsShown)
            return false;
        InfoWebView.hidden(true);
        isHiddenForShortcuts = true;
        return true;
    }

    protected override void OnCreated() => InfoWebView.init(Owner.Name, EndPoints.SessionKey, ShortCutCtrl.bActive);

    protected override void OnUpdate()
    {
        if (!isHiddenForShortcuts || ShortCutCtrl.IsMenuDispOn() || Owner.Get<MenuScreen>()!.IsLeaving)
            return;
        isHiddenForShortcuts = false;
        InfoWebView.hidden(false);
    }

    protected override void OnDestroyed() => InfoWebView.release();

    [Message]
    void OnInfoWebViewFinishLoad(string page)
    {
        if (!IsOpen || IsShown)
            return;
        IsShown = true;
        Loader.FadePostionSet(0, -HeadHeight);
        Loader.FadeOut(0);
        Covers?.Invoke(true);
        InfoWebView.hidden(false);
    }

    [Message]
    void CallFromInfoWebView(string text)
    {
        if (IsOpen && text.Contains("_cmd_close"))
            Close();
    }

    [Message]
    void OnInfoWebViewError(string page)
    {
        if (!IsOpen)
            return;
        Hide();
        ErrDlg.Open("infowebview_neterror", _ => IsOpen = false);
    }

    void Close()
    {
        Hide();
        IsOpen = false;
    }

    void Hide()
    {
        InfoWebView.hidden(true);
        isHiddenForShortcuts = false;
        if (!IsShown)
            return;
        IsShown = false;
        Loader.FadeIn(0);
        Loader.FadePostionSet(0, 0);
        Covers?.Invoke(false);
    }
}
