using System.Collections;
using static GlassTide.Webbase.WebDisplayMode;

namespace GlassTide;

/// <summary>
/// The screen that shows a page to be read, or a panel of settings. Set <see cref="displayMode"/> and load the scene, or
/// <see cref="Open"/> it over your own screen.
/// </summary>
public class Webbase : MenuScreen
{
    public const string Scene = "Webbase";

    static readonly Dictionary<WebDisplayMode, Content> Contents = new()
    {
        [STARTINFO] = Page("お知らせ", "head_news"),
        [STARTLOGIN] = new("データの引き継ぎ", () => NetworkConfig.ORVAContinueURL),
        [MENUINFO] = Page("お知らせ", "head_news"),
        [MENUHELP] = Page("あそびかた", "head_help"),
        [MENUPOLICY] = new("利用規約", TermsAddress),
        [MENUCREGIT] = Page("クレジット", "head_credit"),
        [MENUCHANGEPHONE] = new("引き継ぎの登録", () => NetworkConfig.ORVARegistURL),
        [MENUINQUIRY] = new("", () => NetworkConfig.ORVAInquiryURL),
        [MENUOPTION] = new("音の設定", Panel: screen => screen.m_optionRoot),
        [MENUOPTION2] = new("演出の設定", Panel: screen => screen.m_optionRoot2),
        [MENUAUTOJION] = new("自動合成", Panel: screen => screen.m_autojoinRoot),
        [TITLEINFO] = Page("お知らせ", "head_news"),
        [TITLEMENUPOLICY] = Page("利用規約", "head_titleterms"),
        [REPAY] = new("払い戻しの申請", () => NetworkConfig.ORVARepayURL),
        [REPAYINFO] = new("払い戻しについて", () => NetworkConfig.ORVARepayInfoURL),
    };

    public static WebDisplayMode displayMode;

    /// <summary>Runs once, in place of the way back to the menu.</summary>
    public static _exitfunc? exitFunc;

    /// <summary>Receives the page's links; forgotten with <see cref="exitFunc"/>.</summary>
    public static _callfunc? callFunc;

    [Required] public Label m_title = null!;

    /// <summary>The player's state, and the backdrop with the usual tab: both only for panels.</summary>
    [Required] public SceneObject m_Status = null!, PanelGround = null!;

    [Required] public SceneObject m_optionRoot = null!, m_optionRoot2 = null!, m_autojoinRoot = null!;

    /// <summary>It was closed by a choice in the shortcut menu: the opener makes the jump.</summary>
    [NotAuthored] public bool isShortCut;

    /// <summary>The page has not finished its first load.</summary>
    bool isWebOpening;

    bool isSCMenuOn, isClosing;

    static Webbase() => World.ResetsStaticsOf(typeof(Webbase));

    public delegate void _exitfunc(SceneObject go);

    public delegate void _callfunc(SceneObject go, string text);

    public enum WebDisplayMode
    {
        STARTINFO, STARTLOGIN, MENUINFO, MENUHELP, MENUPOLICY, MENUCREGIT, MENUCHANGEPHONE, MENUINQUIRY, MENUOPTION, MENUOPTION2, MENUAUTOJION,
        TITLEINFO, TITLEMENUPOLICY, REPAY, REPAYINFO,
    }

    /// <summary>A mode has either an address or a panel.</summary>
    sealed record Content(string Title, Func<string>? Address = null, Func<Webbase, SceneObject>? Panel = null);

    public override bool CanAct => !isClosing && base.CanAct;

    protected override ShortCutCtrl.Location Location => displayMode == MENUINFO ? ShortCutCtrl.Location.Notice : ShortCutCtrl.Location.LastLocation;

    /// <summary>Only the panels show the player's state, and those belong to the menu.</summary>
    protected override string BackFromTalks => "MenuTop";

    /// <summary>What the player has chosen there; null on other pages.</summary>
    static int[]? AutoComposition => displayMode == MENUAUTOJION ? autojoin_root3.s_states : null;

    static bool IsBeforeLogin => displayMode is STARTLOGIN or TITLEINFO or TITLEMENUPOLICY;

    /// <summary>Opens a page over the running screen, which is covered below its head.</summary>
    /// <param name="closed">Runs when the page closes, just before it is destroyed.</param>
    public static void Open(WebDisplayMode mode, Action<Webbase> closed)
    {
        Loader.FadeOut(0);
        Loader.FadePostionSet(0, -InformationPage.HeadHeight);
        displayMode = mode;
        exitFunc = page =>
        {
            var screen = page.Get<Webbase>()!;
            Loader.FadePostionSet(0, 0);
            // A jump by the shortcut menu stays covered until the next screen is there.
            if (!screen.isShortCut)
                Loader.FadeIn(0);
            closed(screen);
            page.Destroy();
        };
        Scenes.LoadAdditive(Scene);
    }

    [Message]
    public void OnClickReturn()
    {
        if (CanAct && !InfoWebView.IsAsking())
            StartTask(Close(() => Leave(() => Scenes.Load(MenuTop.Scene))));
    }

    [Message]
    public override void OnClickCP()
    {
        if (CanAct)
            StartTask(Close(() =>
            {
                isClosing = false;
                base.OnClickCP();
            }));
    }

    protected override bool CheckSC()
    {
        if (IsBeforeLogin || isWebOpening || !CanAct)
            return false;
        InfoWebView.hidden(true);
        isSCMenuOn = true;
        return true;
    }

    protected override void NotifySC()
    {
        isShortCut = true;
        if (!isClosing)
            StartTask(Close(() =>
            {
                Loader.FadeOut(0);
                ShortCutCtrl.Jump();
            }));
    }

    protected override void OnStarted()
    {
        var content = Contents[displayMode];
        JoinShortcuts();
        m_title.Text = content.Title;
        m_Status.Active = content.Panel != null;
        PanelGround.Active = content.Panel != null;
        Loader.FadeIn(0);
        content.Panel?.Invoke(this).Active = true;
        if (content.Address != null)
            OpenPage(content.Address());
        if (displayMode == MENUINFO)
            PlayMusic("mypage");
    }

    protected override void OnUpdate()
    {
        if (isSCMenuOn && !isClosing && !ShortCutCtrl.IsMenuDispOn())
        {
            isSCMenuOn = false;
            InfoWebView.hidden(false);
        }
    }

    protected override void OnDestroyed()
    {
        InfoWebView.release();

        // After a restart the opener is gone, and the next screen must not get its callbacks.
        exitFunc = null;
        callFunc = null;
    }

    protected override void OnQuitting()
    {
        if (AutoComposition is { } choices)
            StartTask(Service.ExCall(Service.gamesetting(choices), null, isCount: false));
    }

    static Content Page(string title, string name) => new(title, () => NetworkConfig.WebPageURL(name));

    static string TermsAddress() =>
        NetworkConfig.WebPageURL(File.Exists(Path.Combine(NetworkConfig.WebPath, "titleterms.html")) ? "head_titleterms" : "head_terms");

    [Message]
    void OnInfoWebViewFinishLoad(string page)
    {
        if (isWebOpening && !isClosing)
            InfoWebView.hidden(false);
        isWebOpening = false;
        // Its links lead on to the other pages.
        if (InfoWebView.Title is not "" and var title)
            m_title.Text = title;
    }

    [Message]
    void OnInfoWebViewError(string page)
    {
        InfoWebView.hidden(true);
        ErrDlg.Open("infowebview_neterror", _ => OnClickReturn());
    }

    [Message] void CallFromInfoWebView(string callbackdata) => callFunc?.Invoke(Owner, callbackdata);

    void OpenPage(string address)
    {
        isWebOpening = true;
        InfoWebView.init(Owner.Name, EndPoints.SessionKey, !IsBeforeLogin && ShortCutCtrl.bActive);
        InfoWebView.setFrame(0, InformationPage.HeadHeight, Screen.Width, Screen.Height - InformationPage.HeadHeight);
        InfoWebView.loadURL(address);
    }

    /// <summary>Saves what has to be sent, then hands over to the opener's callback or, without one, runs <paramref name="leave"/>.</summary>
    IEnumerator Close(Action leave)
    {
        isClosing = true;
        InfoWebView.hidden(true);
        if (AutoComposition is { } choices)
            yield return Request(Service.gamesetting(choices), _ => { });
        if (exitFunc is not { } exit)
        {
            leave();
            yield break;
        }
        exitFunc = null;
        callFunc = null;
        exit(Owner);
    }
}
