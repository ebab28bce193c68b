namespace GlassTide;

/// <summary>The base of dialogs that lie inactive in their owner's scene. The owner activates one, calls <see cref="init"/>, and hides it when told.</summary>
public abstract class MenuDialog : Component
{
    /// <summary>Gets "OnClickCloseDialg" with the dialog's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    protected static EndPoints Service => EndPoints.s_inst!;

    /// <summary>A request runs, and the dialog cannot be closed.</summary>
    protected bool IsBusy { get; set; }

    /// <summary>Fetches what the dialog shows.</summary>
    public virtual void init() { }

    [Message]
    public void OnClickReturn()
    {
        if (!IsBusy)
            Close();
    }

    protected virtual void Close() => EventTerget?.Send("OnClickCloseDialg", Owner);
}
