using System.Collections;

namespace GlassTide;

/// <summary>The windows, covers and titles of the card screens; those that take time are steps of a coroutine.</summary>
public static class CardWindows
{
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
}

/// <summary>The sounds that several card screens play.</summary>
public static class CardSounds
{
    public static void Choice() => VOXEMan.Play("sys_choice");

    public static void Refusal() => VOXEMan.Play("sys_cancel");

    public static void Success() => VOXEMan.Play("team_card_kyoukasuccess01");
}
