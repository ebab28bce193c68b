namespace GlassTide;

/// <summary>The one dialog of its own scene that a screen shows at a time (template dialog).</summary>
public sealed class DialogSlot
{
    SceneObject? shown;
    long closedInFrame = -1;

    /// <summary>Also in the frame in which a dialog closes: the back key that closed it must not leave the screen too.</summary>
    public bool IsBusy => shown || closedInFrame == Clock.Frame;

    public void Show(SceneObject dialog)
    {
        shown = dialog;
        dialog.Active = true;
        foreach (var tween in dialog.GetAllBelow<Tween>().Where(tween => tween.Group == TweenGroup.In))
            tween.Play();
    }

    public void Hide()
    {
        if (!shown)
            return;
        shown.Active = false;
        shown = null;
        closedInFrame = Clock.Frame;
    }
}
