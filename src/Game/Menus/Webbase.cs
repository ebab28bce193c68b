namespace GlassTide;

/// <summary>
/// The screen that shows a page to be read. Set <see cref="displayMode"/> and load the scene "Webbase": alone, or over your own
/// screen with an <see cref="exitFunc"/> that destroys it again.
/// </summary>
public partial class Webbase : Component
{
    const string Menu = "MenuTop2";

    /// <summary>The page begins below the head.</summary>
    const float Head = 76;

    const float FadeTime = .2f;

    static readonly Dictionary<WebDisplayMode, (string Title, string Page)> Pages = new()
    {
        [WebDisplayMode.STARTINFO] = ("お知らせ", "head_news"),
        [WebDisplayMode.MENUINFO] = ("お知らせ", "head_news"),
        [WebDisplayMode.TITLEINFO] = ("お知らせ", "head_news"),
        [WebDisplayMode.TITLEMENUPOLICY] = ("利用規約", "head_titleterms"),
    };

    public static WebDisplayMode displayMode;

    /// <summary>Runs once, in place of the way back to the menu.</summary>
    public static _exitfunc? exitFunc;

    /// <summary>Receives the page's links; forgotten with <see cref="exitFunc"/>.</summary>
    public static _callfunc? callFunc;

    [Required] public Label m_title = null!;

    /// <summary>Opens the shortcut menu: the page covers the place of the usual tab.</summary>
    [Required] public SceneObject m_shortcut = null!;

    /// <summary>It was closed by a choice in the shortcut menu: the opener makes the jump.</summary>
    [NotAuthored] public bool isShortCut;

    bool isWebOpening = true, isSCMenuOn, isLeaving;

    static Webbase() => World.ResetsStaticsOf(typeof(Webbase));

    public delegate void _exitfunc(SceneObject go);

    public delegate void _callfunc(SceneObject go, string text);

    public enum WebDisplayMode { STARTINFO = 0, MENUINFO = 2, TITLEINFO = 11, TITLEMENUPOLICY = 12 }

    static bool IsOnTitle => displayMode is WebDisplayMode.TITLEINFO or WebDisplayMode.TITLEMENUPOLICY;

    [Message]
    public void OnClickReturn()
    {
        if (MsgDlg.IsBgOpening() || InfoWebView.IsAsking() || !Leave() || CallExit())
            return;
        var loader = SceneLoader.s_inst!;
        loader.FadeOut(FadeTime);
        loader.SetFadeCallBack(() => Scenes.Load(Menu));
    }

    protected override void OnStarted()
    {
        bool isNotice = displayMode == WebDisplayMode.MENUINFO;
        ShortCutCtrl.SetUp(isNotice ? ShortCutCtrl.Location.Notice : ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);
        m_shortcut.Active = !IsOnTitle && ShortCutCtrl.bActive;
        (m_title.Text, string page) = Pages[displayMode];
        SceneLoader.s_inst!.FadeIn(0);
        InfoWebView.init(Owner.Name, EndPoints.SessionKey);
        InfoWebView.setFrame(0, Head, Screen.Width, Screen.Height - Head);
        InfoWebView.loadURL(NetworkConfig.WebPageURL(page));
        if (isNotice)
            VOXEMan.PlayBGMDirect("sounds/bgm/mypage");
    }

    protected override void OnUpdate()
    {
        if (isSCMenuOn && !isLeaving && !ShortCutCtrl.IsMenuDispOn())
        {
            isSCMenuOn = false;
            InfoWebView.hidden(false);
        }
    }

    protected override void OnDestroyed()
    {
        InfoWebView.release();
        // A restart takes the opener away without the way back.
        exitFunc = null;
        callFunc = null;
    }

    [Message]
    void OnInfoWebViewFinishLoad(string page)
    {
        if (isWebOpening && !isLeaving)
            InfoWebView.hidden(false);
        isWebOpening = false;
    }

    [Message]
    void OnInfoWebViewError(string page)
    {
        InfoWebView.hidden(true);
        ErrDlg.Open("infowebview_neterror", _ => OnClickReturn());
    }

    [Message] void CallFromInfoWebView(string callbackdata) => callFunc?.Invoke(Owner, callbackdata);

    bool CheckSC()
    {
        if (IsOnTitle || MsgDlg.IsBgOpening() || isWebOpening || isLeaving)
            return false;
        InfoWebView.hidden(true);
        return isSCMenuOn = true;
    }

    void NotifySC()
    {
        isShortCut = true;
        if (!Leave() || CallExit())
            return;
        SceneLoader.s_inst!.FadeOut(0);
        ShortCutCtrl.Jump();
    }

    /// <summary>False if it is on its way already.</summary>
    bool Leave()
    {
        if (isLeaving)
            return false;
        InfoWebView.hidden(true);
        return isLeaving = true;
    }

    bool CallExit()
    {
        if (exitFunc is not { } exit)
            return false;
        exitFunc = null;
        callFunc = null;
        exit(Owner);
        return true;
    }
}
