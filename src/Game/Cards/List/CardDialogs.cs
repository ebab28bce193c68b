using System.Collections;

namespace GlassTide;

/// <summary>The windows, covers and titles of the card screens; those that take time are steps of a coroutine.</summary>
public static class CardDialogs
{
    /// <summary>The index of the button that goes on; the first one cancels.</summary>
    public const int GoOn = 1;

    public const float FadeTime = .2f;

    /// <summary>Ends when the wipe has covered the screen.</summary>
    public static IEnumerator CoverScreen()
    {
        SceneLoader.s_inst!.FadeOut(FadeTime);
        while (SceneLoader.s_inst.IsFadeExec())
            yield return null;
    }

    /// <summary>Sets the title of the template cards/head, and its mirror image.</summary>
    public static void ShowTitle(Sprite title, string picture)
    {
        foreach (var sprite in title.Owner.GetAllBelow<Sprite>(inactiveToo: true))
        {
            sprite.Picture = picture;
            sprite.TakePictureSize();
        }
    }

    public static IEnumerator Tell(string message) =>
        Await(answer => MsgDlg.Open(MsgDlgCore.WindowSize.M, message, "ＯＫ", answer, bgOpen: true, escKeyEnable: true), null);

    /// <param name="answered">Gets the index of the button.</param>
    public static IEnumerator Ask(MsgDlgCore.TextData text, Action<int>? answered = null) =>
        Await(answer => MsgDlg.Open(text, answer, bgOpen: true), answered);

    /// <summary>Shows the error dialog; without a text it ends at once.</summary>
    public static IEnumerator Error(MsgDlgCore.TextData? text, Action<int>? answered = null)
    {
        if (text != null)
            yield return Await(answer => ErrDlg.Open(text, answer), answered);
    }

    /// <summary>Activates a part of a scene and plays a tween group on it from the state of rest.</summary>
    public static void ShowWindow(SceneObject window, int group = TweenGroup.In)
    {
        window.Active = true;
        foreach (var control in window.GetAllBelow<TweenCtrl>())
        {
            control.Init();
            control.Play(group);
        }
    }

    /// <summary>Ends when no tween below the object runs any more.</summary>
    public static IEnumerator WaitForTweens(SceneObject window)
    {
        var controls = window.GetAllBelow<TweenCtrl>();
        while (controls.Exists(control => control.IsRunning && control.IsExec()))
            yield return null;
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

/// <summary>The sounds that several card screens play.</summary>
public static class CardSounds
{
    public static void Choice() => VOXEMan.Play("sys_choice");

    public static void Refusal() => VOXEMan.Play("sys_cancel");

    public static void Success() => VOXEMan.Play("team_card_kyoukasuccess01");
}
