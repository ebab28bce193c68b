using static GlassTide.MsgDlgCore;

namespace GlassTide;

/// <summary>
/// The message window of every screen: asks, confirms, reports. The answer is the number of the button, from 0. Texts come from
/// <see cref="dialogData"/> by id, as records that were changed, or as they are. Without an instance nothing happens.
/// </summary>
public class MsgDlg : Component
{
    public static MsgDlg? s_inst;

    [Required] public MsgDlgCore m_core = null!;

    static MsgDlgCore? Engine => s_inst ? s_inst.m_core : null;

    public static bool IsValid() => Engine;

    /// <summary>A copy to be changed and opened; null if there is no text of that id.</summary>
    public static TextData? Find(string id) => dialogData.DialogDic.GetValueOrDefault(id)?.Clone();

    public static void Open(string id, Action<int>? clickCB, bool bgOpen = false)
    {
        if (Find(id) is { } data)
            Open(data, clickCB, bgOpen);
        else
            Log.Warn($"There is no dialog text \"{id}\"{Hint.Nearest(id, dialogData.DialogDic.Keys)}");
    }

    public static void Open(TextData data, Action<int>? clickCB, bool bgOpen = false) =>
        OpenWithTitle(data.m_size, data.m_title, data.m_message, data.m_button1, data.m_button2, data.m_button3, clickCB, null, bgOpen, data.m_escKeyEnable);

    public static void Open(WindowSize size, string msg, string button1, Action<int>? clickCB, bool bgOpen = false, bool escKeyEnable = false) =>
        OpenWithTitle(size, "", msg, button1, "", "", clickCB, null, bgOpen, escKeyEnable);

    public static void Open(WindowSize size, string msg, string button1, string button2,
        Action<int>? clickCB, bool bgOpen = false, bool escKeyEnable = false) =>
        OpenWithTitle(size, "", msg, button1, button2, "", clickCB, null, bgOpen, escKeyEnable);

    public static void Open(WindowSize size, string msg, string button1, string button2, string button3,
        Action<int>? clickCB, bool bgOpen = false, bool escKeyEnable = false) =>
        OpenWithTitle(size, "", msg, button1, button2, button3, clickCB, null, bgOpen, escKeyEnable);

    public static void OpenWithTitle(WindowSize size, string title, string msg, string button1,
        Action<int>? clickCB, bool bgOpen = false, bool escKeyEnable = false) =>
        OpenWithTitle(size, title, msg, button1, "", "", clickCB, null, bgOpen, escKeyEnable);

    public static void OpenWithTitle(WindowSize size, string title, string msg, string button1, string button2,
        Action<int>? clickCB, bool bgOpen = false, bool escKeyEnable = false) =>
        OpenWithTitle(size, title, msg, button1, button2, "", clickCB, null, bgOpen, escKeyEnable);

    public static void OpenWithTitle(WindowSize size, string title, string msg, string button1, string button2, string button3,
        Action<int>? clickCB, Action<SceneObject>? preOpenCB, bool bgOpen = false, bool escKeyEnable = false) =>
        Open(new OpenParam
        {
            m_size = size,
            m_title = title,
            m_message = msg,
            m_button1 = button1,
            m_button2 = button2,
            m_button3 = button3,
            m_clickCB = clickCB,
            m_preOpenCB = preOpenCB,
            m_escKeyEnable = escKeyEnable,
        }, bgOpen);

    /// <summary>The window that offers BP for an item; <paramref name="preOpenCB"/> fills its rows.</summary>
    public static void OpenBPRecover(string button1, string button2,
        Action<int>? clickCB, Action<SceneObject>? preOpenCB, bool bgOpen = false, bool escKeyEnable = false) =>
        OpenWithTitle(WindowSize.BPRecover, "", "", button1, button2, "", clickCB, preOpenCB, bgOpen, escKeyEnable);

    /// <param name="bgOpen">Dims the screen until it is answered.</param>
    public static void Open(OpenParam param, bool bgOpen) => Engine?.open(param, bgOpen);

    public static bool IsOpening() => Engine is { } engine && engine.isOpening();
    public static void Close() => Engine?.close(false);
    public static void OpenBg() => Engine?.openBg();
    public static void CloseBg() => Engine?.closeBg();

    /// <summary>A window or the dimmer is up: screens ignore their own input.</summary>
    public static bool IsBgOpening() => Engine is { } engine && engine.isBgOpening();

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    protected override void OnUpdate()
    {
        // An error lies above: the back key is its own.
        if (!ErrDlg.IsOpening())
            m_core.Current?.AndroidEscKeyCheck();
    }
}
