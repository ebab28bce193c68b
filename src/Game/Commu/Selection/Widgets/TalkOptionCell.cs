namespace GlassTide;

/// <summary>What the cells of the talk selection's lists share: a count, a comment, and a button that sends the screen a message.</summary>
public abstract class TalkOptionCell : Component
{
    [Required] public Label labCnt = null!, labComment = null!;
    [Required] public ButtonCB buttonCB = null!;

    /// <param name="active">An inactive cell is greyed but still takes taps, so that the screen can say why.</param>
    protected void Bind(SceneObject go, string cb, bool active)
    {
        buttonCB.sendGO = go;
        buttonCB.func = cb;
        if (!active)
            Owner.GetAllBelow<UIWidgetDisabledColor>().ForEach(widget => widget.SetDisabledColor());
    }
}
