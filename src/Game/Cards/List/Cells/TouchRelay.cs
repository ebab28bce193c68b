namespace GlassTide;

/// <summary>A cell that passes the messages of its <see cref="UIDragScrollViewEx"/> on to its screen, with its own object.</summary>
public abstract class TouchRelay : Component
{
    /// <summary>Who hears of touches.</summary>
    public SceneObject? EventTerget { get; set; }

    /// <summary>Whether it passes touches on.</summary>
    [NotAuthored] public virtual bool EventEnable { get; set; } = true;

    /// <summary>Holds long presses back until the next long release.</summary>
    [NotAuthored] public bool isLongPress;

    [Message] public void OnPrePressItem(SceneObject go) => Forward(nameof(OnPrePressItem), go);

    [Message] public virtual void OnPressItem(SceneObject go) => Forward(nameof(OnPressItem), go);

    [Message] public void OnReleaseItem(SceneObject go) => Forward(nameof(OnReleaseItem), go);

    [Message] public void OnDragPressItem(SceneObject go) => Forward(nameof(OnDragPressItem), go);

    [Message]
    public virtual void OnLongPressItem(SceneObject go)
    {
        if (!isLongPress)
            Forward(nameof(OnLongPressItem), go);
    }

    [Message]
    public void OnLongReleaseItem(SceneObject go)
    {
        isLongPress = false;
        Forward(nameof(OnLongReleaseItem), go);
    }

    /// <summary>The object that the target gets with a message about <paramref name="touched"/>.</summary>
    protected virtual SceneObject Subject(SceneObject touched) => Owner;

    void Forward(string message, SceneObject touched)
    {
        if (EventEnable && EventTerget)
            EventTerget.Send(message, Subject(touched));
    }
}

/// <summary>A group of cards that is touched as one.</summary>
public class card_group : TouchRelay;
