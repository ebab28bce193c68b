namespace GlassTide;

// One page serves all screens: it is told its mode, says "ready", and from then on receives the game's messages.
public partial class ADVCore
{
    public const string starthtml = "start.html";
    const string WebViewName = "WebView";

    /// <summary>Goes along with every change of mode, until somebody empties it.</summary>
    public static readonly Json mode_extra_jo = new();

    public static Mode cur_mode, next_mode;

    /// <summary>Runs once, at the next "ready".</summary>
    public static Action? readyAct;

    public static HiddenPage? webview;

    /// <summary>Messages that wait for the next "ready".</summary>
    static readonly List<Json> jopool = [];

    static Json? jcBuf;
    static string? s_htmlUrl, s_htmlUrlSend;
    static PageState pageState;
    bool hasPages;

    /// <summary>The page receives the names in small letters.</summary>
    public enum Mode { NULL, TOP, BATTLE, COMMUNICATION, TUTORIAL, LOGIN_BONUS, COMMU_SELECT, LOADING }

    enum PageState
    {
        /// <summary>No page, or one that has not said a word yet.</summary>
        None,

        /// <summary>The start page is being loaded. Its first "ready" is answered with the mode.</summary>
        Awaited,

        /// <summary>It has been told its mode, and will say "ready" to that.</summary>
        Told,

        /// <summary>The same, but that "ready" may have been dropped before it ran. Another comes only if the page is told again.</summary>
        ReadyLost,

        /// <summary>It has said "ready" in its present mode, and gets messages at once.</summary>
        Ready,
    }

    public static bool isReady => pageState == PageState.Ready;

    /// <summary>A page has been loaded.</summary>
    public static bool isGo => s_htmlUrlSend != null;

    static bool isOverride1stReady => pageState == PageState.Awaited;

    /// <summary>Where a fault happened, for the log.</summary>
    internal static string PageName => $"{s_htmlUrlSend ?? "no page"} ({cur_mode})";

    /// <summary>Asks for a mode, with the start page if there is none yet. The action runs once when the page is ready in it.</summary>
    public static void ChangeMode(Mode mode, Action? readyact)
    {
        StopEntryCmd(false);
        if (readyact != null && mode == cur_mode && pageState != PageState.ReadyLost)
        {
            readyact();
            return;
        }
        readyAct = readyact;
        next_mode = mode;
        if (cur_mode == Mode.NULL)
        {
            pageState = PageState.Awaited;
            SetURL(starthtml);
            ScriptStart();
        }
        else
        {
            webview?.ForgetPosts();
            ChangeModeCB();
        }
        ExpectReady();
    }

    /// <summary>Sends a message, which is the engine's from now on. Unless it is forced, it waits until the page is ready.</summary>
    public static void JsCall(Json jo, bool fsend = false)
    {
        if (bError)
            return;
        jcBuf = jo.Copy();
        if ((fsend || isReady) && webview != null)
        {
            CallPage("JSUnityCall2", jo);
            jo.Clear();
        }
        else
            jopool.Add(jo);
    }

    /// <summary>Sends the last message once more.</summary>
    public static void JsReCall()
    {
        if (jcBuf != null)
            JsCall(jcBuf.Copy(), true);
    }

    /// <summary>Names the page that <see cref="ScriptStart"/> will load; another one that is open is closed.</summary>
    public static void SetURL(string url)
    {
        if (url == s_htmlUrlSend)
            return;
        if (s_htmlUrlSend != null)
            Close();
        s_htmlUrl = url;
    }

    public static void ScriptStart()
    {
        StopEntryCmd(false);
        CreateWebView();
        if (s_htmlUrl is not { } page)
        {
            if (isReady)
                RunReadyAct();
        }
        else if (webview != null)
        {
            s_htmlUrlSend = page;
            s_htmlUrl = null;
            if (!webview.Load(page) || readyAct != null)
                ExpectReady();
        }
    }

    /// <summary>Drops what is queued and starts again. The text is not read.</summary>
    public static void SetJSONText(string text)
    {
        ClearCmdJsons();
        if (isGo)
            ScriptStart();
    }

    public static void CreateWebView()
    {
        if (webview != null || s_inst == null)
            return;
        // The first scene asks the player and copies them itself; a screen that is opened alone has had no such start.
        if (!s_inst.hasPages && !SceneObject.Find(nameof(BootLoader2)))
            ShippedData.Due().ForEach(file => ShippedData.Copy(file, file));
        s_inst.hasPages = true;
        webview = new SceneObject(WebViewName, s_inst.Owner).Add<HiddenPage>();
        webview.Folder = NetworkConfig.ScriptPath;
        webview.Posted += CallBackFromJS;
    }

    /// <summary>No commands, no page, no mode.</summary>
    public static void Close()
    {
        CancelCmdAll();
        DestroyWebView();
    }

    public static bool CmdFunc_Ready()
    {
        pageState = PageState.Ready;
        if (webview != null)
            foreach (var message in jopool)
            {
                CallPage("JSUnityCall", message.ToText());
                message.Clear();
            }
        jopool.Clear();
        RunReadyAct();
        return true;
    }

    public static bool CmdFunc_Stop()
    {
        DestroyWebView();
        s_htmlUrl = null;
        return true;
    }

    /// <summary>Cancels the page's commands, also those that are still on their way; only a new page's first "ready" may arrive.</summary>
    public static void CutShort()
    {
        CancelCmdAll();
        if (!isOverride1stReady && webview != null)
            webview.ForgetPosts();
    }

    /// <summary>The screen is gone: what the page still says to it must not reach the next one.</summary>
    internal static void ControllerLeft()
    {
        CutShort();
        StopExpecting();
        readyAct = null;
    }

    static void ChangeModeCB()
    {
        CancelCmdAll();
        StopEntryCmd(false);
        pageState = ADVCmds.Active == null ? PageState.ReadyLost : PageState.Told;
        var message = mode_extra_jo.Copy();
        message["com"] = "changeMode";
        if (next_mode is >= Mode.TOP and <= Mode.LOADING)
            message["mode"] = next_mode.ToString().ToLowerInvariant();
        JsCall(message, true);
        cur_mode = next_mode;
    }

    /// <summary>The start page is there: it learns its mode before its "ready" is answered or run.</summary>
    static void FuncOverride1stReady(Json ready)
    {
        ChangeModeCB();
        DeferAnswer(ready)?.Invoke();
    }

    /// <summary>Taken before it runs: it may set the next one.</summary>
    static void RunReadyAct()
    {
        var act = readyAct;
        readyAct = null;
        act?.Invoke();
    }

    static void CallPage(string function, Json argument)
    {
        if (webview != null)
            webview.Call(function, argument.ToText());
    }

    static void DestroyWebView()
    {
        if (webview != null)
        {
            webview.Close();
            webview.Owner.Name = WebViewName + "_Dest";
            webview.Owner.Destroy();
            s_htmlUrl = null;
        }
        webview = null;
        s_htmlUrlSend = null;
        // A start page that is awaited will come in the place of this one.
        if (pageState != PageState.Awaited)
            pageState = PageState.None;
        cur_mode = Mode.NULL;
    }

    static void ForgetPage()
    {
        jopool.Clear();
        mode_extra_jo.Clear();
        StopExpecting();
        webview = null;
        s_htmlUrl = null;
        s_htmlUrlSend = null;
        readyAct = null;
        jcBuf = null;
        cur_mode = Mode.NULL;
        next_mode = Mode.NULL;
        pageState = PageState.None;
    }
}
