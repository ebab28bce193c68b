/*
 * Routes static calls for error windows to the MsgDlgCore of the one instance in s_inst. The
 * overloads of Open and OpenWithTitle lead to the one that takes an OpenParam, which queues the
 * request there; the window appears in a later update, and the answer comes back through the
 * callback. Status codes take a step before that: FindSAErr turns a code into a text, and
 * OpenSAErr opens it and waits. The engine counts the holders of the dimmer, so each OpenBg needs
 * its own CloseBg.
 */
using System.Collections;
using static GlassTide.MsgDlgCore;

namespace GlassTide;

/// <summary>
/// The error window: the twin of <see cref="MsgDlg"/> with windows of its own, above all messages. It knows what the game server's
/// status codes mean. Without an instance nothing happens.
/// </summary>
public class ErrDlg : Component
{
    const string CodeMark = "{0:0000}";

    public static ErrDlg? s_inst;

    [Required] public MsgDlgCore m_core = null!;

    static MsgDlgCore? Engine => s_inst ? s_inst.m_core : null;

    public static bool IsValid() => Engine;

    public static TextData? Find(string id) => MsgDlg.Find(id);

    /// <summary>What a status code means; null for 0, which is none.</summary>
    public static TextData? FindSAErr(int code) => FindSAErr(Texts.Fill("sa_error_{0:0000}", code), code);

    /// <summary>A text of its own for a code, such as "sa_error_4028_composite"; its title still reports the code.</summary>
    public static TextData? FindSAErr(string id, int code)
    {
        if (code == 0)
            return null;
        // A code without a text of its own falls back to the general one, which must therefore
        // exist in the dialog table. Find returns a copy, so filling in the title below leaves the
        // table as it was.
        var data = Find(id) ?? Find("sa_error_xxxx")!;
        if (data.m_title.Contains(CodeMark))
            data.m_title = Texts.Fill(data.m_title, code);
        return data;
    }

    /// <summary>A coroutine that reports the code and ends when the player has answered.</summary>
    public static IEnumerator OpenSAErr(int code, bool bgOpen = true, Action<int>? clickCB = null)
    {
        // Code 0 or a missing instance ends the coroutine at once, without calling clickCB. With
        // no engine the request would be dropped, and the loop below would wait for an answer that
        // cannot come.
        if (FindSAErr(code) is not { } data || !IsValid())
            yield break;
        bool answered = false;
        Open(data, result =>
        {
            // Runs before the flag is set, so whoever waits for the coroutine goes on only after
            // the callback is through.
            clickCB?.Invoke(result);
            answered = true;
        }, bgOpen);
        while (!answered)
            yield return null;
    }

    /// <param name="send">Goes to the log.</param>
    public static void Open(string id, Action<int>? clickCB, bool bgOpen = true, string? send = null)
    {
        if (Find(id) is { } data)
            Open(data, clickCB, bgOpen, send);
        else
            Log.Warn($"There is no dialog text \"{id}\"{Hint.Nearest(id, dialogData.DialogDic.Keys)}");
    }

    public static void Open(TextData data, Action<int>? clickCB, bool bgOpen = true, string? send = null) =>
        OpenWithTitle(data.m_size, data.m_title, data.m_message, data.m_button1, data.m_button2, data.m_button3, clickCB, bgOpen, data.m_escKeyEnable, send);

    /// <summary>
    /// The empty title selects the windows without one, and the first empty caption sets the number
    /// of buttons: here button2 is empty, so the window with one button opens.
    /// </summary>
    public static void Open(WindowSize size, string msg, string button1,
        Action<int>? clickCB, bool bgOpen = true, bool escKeyEnable = false, string? send = null) =>
        OpenWithTitle(size, "", msg, button1, "", "", clickCB, bgOpen, escKeyEnable, send);

    public static void Open(WindowSize size, string msg, string button1, string button2,
        Action<int>? clickCB, bool bgOpen = true, bool escKeyEnable = false, string? send = null) =>
        OpenWithTitle(size, "", msg, button1, button2, "", clickCB, bgOpen, escKeyEnable, send);

    public static void Open(WindowSize size, string msg, string button1, string button2, string button3,
        Action<int>? clickCB, bool bgOpen = true, bool escKeyEnable = false, string? send = null) =>
        OpenWithTitle(size, "", msg, button1, button2, button3, clickCB, bgOpen, escKeyEnable, send);

    public static void OpenWithTitle(WindowSize size, string title, string msg, string button1,
        Action<int>? clickCB, bool bgOpen = true, bool escKeyEnable = false, string? send = null) =>
        OpenWithTitle(size, title, msg, button1, "", "", clickCB, bgOpen, escKeyEnable, send);

    public static void OpenWithTitle(WindowSize size, string title, string msg, string button1, string button2,
        Action<int>? clickCB, bool bgOpen = true, bool escKeyEnable = false, string? send = null) =>
        OpenWithTitle(size, title, msg, button1, button2, "", clickCB, bgOpen, escKeyEnable, send);

    public static void OpenWithTitle(WindowSize size, string title, string msg, string button1, string button2, string button3,
        Action<int>? clickCB, bool bgOpen = true, bool escKeyEnable = false, string? send = null) =>
        Open(new OpenParam
        {
            m_size = size,
            m_title = title,
            m_message = msg,
            m_button1 = button1,
            m_button2 = button2,
            m_button3 = button3,
            m_clickCB = clickCB,
            m_escKeyEnable = escKeyEnable,
        }, bgOpen, send);

    /// <summary>
    /// The engine queues this very object and writes to it, so use a new one for each request. The
    /// log line is written when the request is made, not when its window opens.
    /// </summary>
    public static void Open(OpenParam param, bool bgOpen, string? send = null)
    {
        if (Engine is not { } engine)
            return;
        engine.open(param, bgOpen);
        if (!string.IsNullOrEmpty(send))
            AddLog(send);
    }

    public static void AddLog(string send) => Log.Info($"Error window: {send}");

    /// <summary>
    /// False while a request still waits in the queue.
    /// </summary>
    public static bool IsOpening() => Engine is { } engine && engine.isOpening();
    /// <summary>
    /// The window goes after the engine's short delay, and closing by itself calls no callback.
    /// Waiting requests stay and open afterwards.
    /// </summary>
    public static void Close() => Engine?.close(false);
    public static void OpenBg() => Engine?.openBg();
    public static void CloseBg() => Engine?.closeBg();
    public static bool IsBgOpening() => Engine is { } engine && engine.isBgOpening();

    protected override void OnCreated()
    {
        // The first instance stays in charge; a later one does not replace it.
        if (s_inst == null)
            s_inst = this;
    }

    /// <summary>
    /// Needs no look at other windows: MsgDlg leaves the back key alone while an error is on show.
    /// </summary>
    protected override void OnUpdate() => m_core.Current?.AndroidEscKeyCheck();
}
