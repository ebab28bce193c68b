namespace GlassTide;

/// <summary>
/// Shows message windows one after the other: requests wait in a queue, the window that fits opens, and the button that was
/// pressed goes back to whoever asked. Several may hold its dimmed background at once. Messages and errors have an engine each.
/// <list type="bullet">
/// <item>MsgDlgCore.cs: the queue and the dimmer</item>
/// <item>MsgDlgCore.Texts.cs: what a window shows, and which window that is</item>
/// </list>
/// </summary>
public partial class MsgDlgCore : Component
{
    /// <summary>Seconds in which an answered window still stands: one sees the button go down.</summary>
    const float CloseDelay = .15f;

    const int DimShown = 11, DimHidden = 13;

    [Required] public SceneObject m_rootObj = null!;
    [Required] public TweenCtrl m_bgTween = null!;

    readonly LinkedList<OpenParam> m_openOrder = [];
    MsgDlgWindow? m_current;
    Action<int>? m_clickCB;
    Action<SceneObject>? m_preOpenCB;
    bool m_holdsBg;
    int m_bgSema;
    float m_closeWait;

    /// <summary>The window on show; null while there is none.</summary>
    internal MsgDlgWindow? Current => m_current ? m_current : null;

    /// <summary>It opens with a later frame, when the windows before it are answered.</summary>
    /// <param name="holdBg">The screen is dimmed from now on until it is answered, closed or finds no window.</param>
    public void open(OpenParam param, bool holdBg = false)
    {
        if (holdBg)
            openBg();
        param.m_holdsBg = holdBg;
        m_openOrder.AddLast(param);
    }

    /// <summary>Whether a window is on show; waiting requests do not count.</summary>
    public bool isOpening() => m_current;

    public void close(bool force)
    {
        if (!m_current)
            return;
        if (!force)
        {
            m_closeWait = CloseDelay;
            return;
        }
        m_current.close();
        m_current = null;
        m_closeWait = 0;
        m_clickCB = null;
        m_preOpenCB = null;
        GiveBackBg();
    }

    public void openBg()
    {
        if (!m_bgTween)
            return;
        if (m_bgSema++ > 0)
            return;
        m_bgTween.Owner.Active = true;
        m_bgTween.Play(DimShown);
    }

    public void closeBg()
    {
        if (!m_bgTween || m_bgSema < 1)
            return;
        if (--m_bgSema == 0)
            m_bgTween.Play(DimHidden);
    }

    public bool isBgOpening() => m_bgSema > 0;

    /// <summary>The dimmer has faded out, unless someone has asked for it again meanwhile.</summary>
    [Message]
    public void HideBg()
    {
        if (m_bgSema == 0)
            m_bgTween.Owner.Active = false;
    }

    protected override void OnCreated()
    {
        if (m_rootObj)
            m_rootObj.Active = true;
    }

    protected override void OnUpdate()
    {
        if (m_closeWait > 0 && (m_closeWait -= Clock.RealDelta) <= 0)
            close(true);
        if (m_current || m_openOrder.First is not { } next)
            return;
        m_openOrder.RemoveFirst();
        if (!_openImpl(next.Value) && next.Value.m_holdsBg)
            closeBg();
    }

    void clickCB(int result)
    {
        close(false);
        var answered = m_clickCB;
        m_clickCB = null;
        try
        {
            answered?.Invoke(result);
        }
        finally
        {
            // Last: a question that follows in the callback keeps the screen dimmed without a gap.
            GiveBackBg();
        }
    }

    void preOpenCB(SceneObject window)
    {
        var asked = m_preOpenCB;
        m_preOpenCB = null;
        asked?.Invoke(window);
    }

    void GiveBackBg()
    {
        if (!m_holdsBg)
            return;
        m_holdsBg = false;
        closeBg();
    }
}
