using System.Collections;

namespace GlassTide;

/// <summary>Dialogs as steps of a coroutine: each step ends when the player has answered.</summary>
public static class Dialogs
{
    /// <summary>The index of the button that goes on; the first one cancels.</summary>
    public const int GoOn = 1;

    public static IEnumerator Tell(string message, bool escKeyEnable = true) =>
        Await(answer => MsgDlg.Open(MsgDlgCore.WindowSize.M, message, "ＯＫ", answer, bgOpen: true, escKeyEnable), null);

    /// <param name="answered">Gets the index of the button.</param>
    public static IEnumerator Ask(MsgDlgCore.TextData text, Action<int>? answered = null) =>
        Await(answer => MsgDlg.Open(text, answer, bgOpen: true), answered);

    /// <summary>Shows the error dialog; without a text it ends at once.</summary>
    public static IEnumerator Error(MsgDlgCore.TextData? text, Action<int>? answered = null)
    {
        if (text != null)
            yield return Await(answer => ErrDlg.Open(text, answer), answered);
    }

    static IEnumerator Await(Action<Action<int>> open, Action<int>? answered)
    {
        int? button = null;
        open(index => button = index);
        while (button == null)
            yield return null;
        answered?.Invoke(button.Value);
    }
}
