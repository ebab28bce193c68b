using System.Numerics;

namespace GlassTide;

/// <summary>
/// Shows information pages above everything else on a screen. It tells that screen's object what happens, by the messages
/// OnInfoWebViewFinishLoad, OnInfoWebViewError and CallFromInfoWebView, each with a text. One screen at a time may open it.
/// </summary>
public class InfoWebView : Component
{
    public const string ReceiverName = "_InfoWebView_Message_Reciever";

    static InfoWebView? s_inst;
    static string m_ParentName = "", m_SessionKey = "";

    [Required] public Camera m_camera = null!;
    [Required] public Sprite m_ground = null!, m_edge = null!;
    [Required] public Panel m_frame = null!;
    [Required] public VisiblePage m_page = null!;
    [Required] public ScrollBar m_bar = null!;

    /// <summary>Asks before a link leads out of the game.</summary>
    [Required] public SceneObject m_leave = null!;
    [Required] public Label m_address = null!;

    /// <summary>The tab of the shortcut menu: the page covers that of the screen.</summary>
    [Required] public SceneObject m_shortcuts = null!;

    string outside = "";
    bool isWanted;

    static InfoWebView() => World.ResetsStaticsOf(typeof(InfoWebView));

    /// <summary>A screen on top that receives the page instead; while it is set, the page stays.</summary>
    public static string AdditiveParentName { get; set; } = "";

    /// <summary>Opens it, still hidden. Whoever has it open keeps it until his <see cref="release"/>, or until his scene ends.</summary>
    /// <param name="hasShortcuts">The screen lets the shortcut menu open over the page.</param>
    public static void init(string gameObjectName, string sess, bool hasShortcuts = false)
    {
        if (s_inst)
            return;
        m_ParentName = gameObjectName;
        m_SessionKey = sess;
        var receiver = SceneFiles.Template("information_view")!.Copy();
        receiver.Name = ReceiverName;
        s_inst = receiver.Get<InfoWebView>()!;
        s_inst.m_shortcuts.Active = hasShortcuts;
    }

    public static void release()
    {
        if (!s_inst || AdditiveParentName.Length > 0)
            return;
        s_inst.Owner.Destroy();
        s_inst = null;
    }

    /// <summary>The title of the page that is open, "" if it has none.</summary>
    public static string Title => s_inst ? s_inst.m_page!.Title : "";

    public static int isAliveWebView() => s_inst ? 1 : 0;

    /// <summary>The question before a link out of the game is open: the back key is its own.</summary>
    public static bool IsAsking() => s_inst && s_inst.m_leave!.Active;

    public static void hidden(bool val)
    {
        if (!s_inst)
            return;
        s_inst.isWanted = !val;
        s_inst.ShowOrGiveWay();
    }

    /// <param name="x">From the left edge of the screen.</param>
    /// <param name="y">From its upper edge.</param>
    public static void setFrame(float x, float y, float w, float h)
    {
        if (s_inst)
            s_inst.Frame(x, y, w, h);
    }

    /// <summary>Opens a page of the local web folder, <see cref="NetworkConfig.WebURL"/>. No other is shown here.</summary>
    public static void loadURL(string url)
    {
        if (!s_inst)
            return;
        string folder = NetworkConfig.WebURL;
        bool isOpen = url.StartsWith(folder, StringComparison.Ordinal) && s_inst.m_page!.Load(url[folder.Length..]);
        if (!isOpen)
            s_inst.Tell(nameof(OnInfoWebViewError), url);
    }

    /// <summary>Runs a statement in the page.</summary>
    public static void execJS(string cmd)
    {
        if (s_inst)
            s_inst.m_page!.Follow("javascript:" + Uri.EscapeDataString(cmd));
    }

    [Message]
    public void OnInfoWebViewFinishLoad(string msg)
    {
        execJS($"if (typeof rcvkey == 'function') rcvkey({((Json)m_SessionKey).ToText()})");
        Forward(nameof(OnInfoWebViewFinishLoad), msg);
    }

    [Message] public void OnInfoWebViewError(string msg) => Forward(nameof(OnInfoWebViewError), msg);

    /// <summary>The page calls the game: by a link such as app:_menushop, or by a script that posts a text.</summary>
    [Message] public void CallFromInfoWebView(string msg) => Forward(nameof(CallFromInfoWebView), msg);

    protected override void OnCreated()
    {
        m_page.Folder = NetworkConfig.WebPath;
        m_page.Opened += page => Tell(nameof(OnInfoWebViewFinishLoad), page);
        m_page.Posted += text => Tell(nameof(CallFromInfoWebView), text);
        m_page.Called = address => Tell(nameof(CallFromInfoWebView), address);
        VisiblePage.OpenOutside = address =>
        {
            outside = address;
            m_address.Text = Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.Host : address;
            m_leave.Active = true;
            Tween.PlayGroup(m_leave, 1);
        };
    }

    protected override void OnUpdate()
    {
        if (m_leave.Active && Input.WasReleased(Key.Escape))
            OnTapStay();
    }

    protected override void OnLateUpdate() => ShowOrGiveWay();

    protected override void OnDestroyed() => VisiblePage.OpenOutside = null;

    [Message]
    void OnTapLeave()
    {
        Device.Browse(outside);
        OnTapStay();
    }

    [Message] void OnTapStay() => Tween.PlayGroup(m_leave, 3, () => m_leave.Active = false);

    /// <summary>The page lies above the message windows: it would hide the one whose dimmer keeps the player from leaving it.</summary>
    void ShowOrGiveWay() => m_camera.Enabled = isWanted && !MsgDlg.IsOpening() && !ErrDlg.IsOpening();

    void Frame(float x, float y, float w, float h)
    {
        // Long lines are hard to read; the bar stands right beside them.
        const float margin = 24, widest = 880;
        float width = MathF.Min(widest, w - margin * 4), height = h - margin;
        m_ground.Owner.LocalPosition = new Vector3(x + w / 2 - Screen.Width / 2f, Screen.Height / 2f - y - h / 2, 0);
        (m_ground.Width, m_ground.Height) = (w, h);
        m_edge.Owner.LocalPosition = new Vector3(0, h / 2, 0);
        m_edge.Width = w;
        m_frame.ClipSize = new Vector2(width, height);
        m_page.Owner.LocalPosition = new Vector3(-width / 2, height / 2 - margin, 0);
        m_page.Width = width;
        m_bar.Owner.LocalPosition = new Vector3(width / 2 + margin * 1.5f, 0, 0);
        m_bar.Get<Sprite>()!.Height = height - margin;
        m_bar.Size = new Vector2(margin * 2, height - margin);
    }

    /// <summary>In a later frame: never inside the call that asked for the page.</summary>
    void Tell(string message, string text) => Inbox.Post(() =>
    {
        if (Owner)
            Owner.Send(message, text);
    });

    static void Forward(string message, string text) =>
        SceneObject.Find(AdditiveParentName.Length > 0 ? AdditiveParentName : m_ParentName)?.Send(message, text);
}
