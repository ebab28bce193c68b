using System.Numerics;

namespace GlassTide;

#pragma warning disable CS8981 // scene files know it by this name, all in small letters

public partial class chararoot
{
    /// <summary>The press tweens of the card area and of the face.</summary>
    public TweenCtrl? m_push, m_pushc;

    /// <summary>While it is set, presses on the background are forwarded too.</summary>
    [NotAuthored] public Tutorial.Progress? tutoProg;

    /// <summary>The child that took the last forwarded press.</summary>
    [NotAuthored] public SceneObject? m_selectGO;

    [NotAuthored] public bool isPushEnable, isDrag, isLongPress;

    /// <summary>Never moves its list, even after all buttons were unlocked: decks change by whole pages only.</summary>
    [NotAuthored] public bool IsPinned;

    /// <summary>Where the cell stood when the current press began.</summary>
    [NotAuthored] public Vector3 ov3;

    public enum Part { Other, Face, Card, TourBase }

    /// <summary>Gets the press messages, with the cell's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    [NotAuthored] public bool EventEnable { get; set; } = true;

    public Part PressedPart => PartOf(m_selectGO);

    bool TakesPresses => m_isLoadDone && !isGray && EventEnable && isPushEnable;

    List<UIDragScrollViewEx> DragParts => Owner.GetAllBelow<UIDragScrollViewEx>(inactiveToo: true);

    /// <summary>Whether dragging the cell moves the list.</summary>
    public void scrollViewEnableSwitch(bool sw) => UIDragScrollViewEx.LetScroll(Owner, sw && !IsPinned);

    public void SetDragTargetMoveDimension(Vector2 dimension) => DragParts.ForEach(part => part.DragTargetMoveDimension = dimension);

    public void SetDragDistance(Vector2 distance) => DragParts.ForEach(part => part.dragDistance = distance);

    public void SetDragTargetSelf()
    {
        if (isDrag)
            DragParts.ForEach(part => part.DragTarget = Owner);
    }

    public void SetDragTargetOff() => DragParts.ForEach(part => part.DragTarget = null);

    /// <summary>Whether the cell can be dragged upwards, out of its deck.</summary>
    public void SetDraggable(bool isDraggable)
    {
        isDrag = isDraggable;
        SetDragTargetMoveDimension(isDraggable ? Vector2.UnitY : -Vector2.One);
        SetDragDistance(isDraggable ? new Vector2(0, .2f) : Vector2.Zero);
        SetDragTargetOff();
        SetDragTargetSelf();
    }

    [Message] public void OnPrePressItem(SceneObject go) => Hear(nameof(OnPrePressItem), go, TweenGroup.In);
    [Message] public void OnPressItem(SceneObject go) => Hear(nameof(OnPressItem), go, TweenGroup.Out, IsClickable(go));
    [Message] public void OnReleaseItem(SceneObject go) => Hear(nameof(OnReleaseItem), go, TweenGroup.Out, IsClickable(go));
    [Message] public void OnDragPressItem(SceneObject go) => Hear(nameof(OnDragPressItem), go, null);

    [Message]
    public void OnLongPressItem(SceneObject go)
    {
        if (!TakesPresses || isLongPress)
            return;
        isLongPress = true;
        Hear(nameof(OnLongPressItem), go, TweenGroup.Out);
    }

    [Message]
    public void OnLongReleaseItem(SceneObject go)
    {
        isLongPress = false;
        Hear(nameof(OnLongReleaseItem), go, TweenGroup.Out);
    }

    static Part PartOf(SceneObject? go) =>
        !go ? Part.Other
        : go.Name.Contains("texture_chara") ? Part.Face
        : go.Name.Contains("empty") ? Part.Card
        : go.Name.Contains("base_tour") ? Part.TourBase
        : Part.Other;

    bool IsClickable(SceneObject go) => PartOf(go) != Part.Other || tutoProg != null || m_base.Picture == EmptyBase;

    void Hear(string message, SceneObject go, int? tweenGroup, bool forwards = true)
    {
        if (!TakesPresses)
            return;
        var tweens = PartOf(go) switch { Part.Face => m_pushc, Part.Card => m_push, _ => null };
        if (tweenGroup is { } group)
            tweens?.Play(group);
        if (!forwards)
            return;
        m_selectGO = go;
        if (EventTerget)
            EventTerget.Send(message, Owner);
    }
}
