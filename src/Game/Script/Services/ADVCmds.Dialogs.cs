using System.Collections;
using static GlassTide.MsgDlgCore;

namespace GlassTide;

// Windows that a page opens: for the player's name, for a comment, and the error that ends a script.
public partial class ADVCmds
{
    /// <summary>A dialog of the page lies over the screen, and the keys are for that.</summary>
    protected bool IsAsking { get; private set; }

    void RegisterDialogs()
    {
        Keyword("NameEntry", CmdFunc_NameEntry);
        Keyword("inputComment", CmdFunc_CommentInput);
        Immediate("imErrDlg", CmdFunc_IM_ErrDlg);
        Immediate("imErrDlgWithID", CmdFunc_IM_ErrDlg);
    }

    bool CmdFunc_NameEntry() => WaitForDialog(Changename.Scene, close => Changename.act = close,
        () => Reply("nickname", ParamWatcher.player?.GetText("nickname") ?? ""));

    bool CmdFunc_CommentInput()
    {
        window_inputcomment.titleStr = Args.Text("title") ?? "";
        window_inputcomment.captionStr = Args.Text("dlg_caption") ?? "";
        window_inputcomment.text1Str = Args.Text("dlg_msg1") ?? "";
        window_inputcomment.text2Str = Args.Text("dlg_msg2") ?? "";
        window_inputcomment.requireCP = ADVCtrl.require_cp;
        Json? data = null;
        return WaitForDialog(InputComment.Scene, close => InputComment.act = (status, comment) =>
        {
            data = new Json { ["result"] = status == 0, ["comment"] = comment };
            close();
        }, () => Reply("data", data));
    }

    /// <summary>Lays a dialog's scene over the screen and holds the batch until it reports; refuses if the scene cannot be loaded.</summary>
    /// <param name="listen">Gets the action that the dialog has to run when it closes.</param>
    bool WaitForDialog(string scene, Action<Action> listen, Action then)
    {
        bool isClosed = false;
        return WaitFor(Steps(), () =>
        {
            if (isClosed)
                then();
            else
                Refuse();
        });

        IEnumerator Steps()
        {
            var load = Scenes.LoadAdditive(scene);
            yield return load;
            if (load.Scene == null)
                yield break;
            listen(() => isClosed = true);
            IsAsking = true;
            while (!isClosed)
                yield return null;
            IsAsking = false;
        }
    }

    static bool CmdFunc_IM_ErrDlg()
    {
        if (ErrDlg.IsOpening())
            return false;
        string id = ImArgs.Text("msgId") ?? "";
        var text = ErrDlg.Find(id)
            ?? new TextData { m_size = WindowSize.M, m_title = ImArgs.Text("title") ?? "", m_message = ImArgs.Text("msg") ?? "", m_button1 = "再起動" };
        if (id != ADVCore.TimeoutDialog)
            text.m_button2 = text.m_button3 = "";
        ADVCore.Halt(text, mayRetry: id == ADVCore.TimeoutDialog);
        return true;
    }
}
