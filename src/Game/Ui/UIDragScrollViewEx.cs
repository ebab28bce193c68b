using System.Numerics;

namespace GlassTide;

/// <summary>
/// An item of a list that tells what a finger does to it, and that the finger can carry away. Its target receives, with the item:
/// <list type="bullet">
/// <item>OnPrePressItem: one finger came down</item>
/// <item>OnLongPressItem, OnDragPressItem: it rested or went far enough; the list stands still and the drag target follows it</item>
/// <item>OnLongReleaseItem: it left after one of those</item>
/// <item>OnPressItem: it left without a drag, with <see cref="isClickDragReset"/></item>
/// <item>OnReleaseItem: it left in any other way</item>
/// </list>
/// It listens to the touch area of its object, and makes one of the widget's size if there is none.
/// </summary>
public class UIDragScrollViewEx : Component
{
    /// <summary>Without one: the view that it lies in.</summary>
    public ScrollView? scrollView;

    /// <summary>Taken as <see cref="scrollView"/> where that is empty.</summary>
    public ScrollView? draggablePanel;

    /// <summary>Seconds; below 0 there are no long presses.</summary>
    public float longPressTime = .5f;

    /// <summary>The way that makes a drag press, in world units: the screen is 2 high. An axis with 0 is not watched.</summary>
    public Vector2 dragDistance;

    /// <summary>Whether it distinguishes clicks from drags.</summary>
    public bool isClickDragReset;

    public SceneObject? m_MessageTarget;

    [NotAuthored] public bool isClick, isClickCancelByDrag, isLongPress, isDragPress;

    TouchArea? area;
    Pointer? finger;

    /// <summary>The view that was found and not given: the item may have moved to another list since.</summary>
    ScrollView? found;

    /// <summary>The view that this press holds.</summary>
    ScrollView? held;

    double pressStartTime;
    Vector2 pressStartPoint, dragObjectStartPostion;
    int touchNO;

    /// <summary>What follows the finger during a long press or a drag press.</summary>
    public SceneObject? DragTarget { get; set; }

    /// <summary>1 for an axis on which it follows, 0 for one on which it stays.</summary>
    public Vector2 DragTargetMoveDimension { get; set; } = Vector2.One;

    /// <summary>Whether the target receives anything.</summary>
    public bool EventEnable { get; set; } = true;

    /// <summary>Whether presses, drags and the wheel reach the list.</summary>
    public bool m_scrollViewEnable
    {
        get;
        set
        {
            field = value;
            if (area)
                area.Scrolls = value;
        }
    } = true;

    /// <summary>Says for everything that can be touched on a cell whether it moves the list.</summary>
    public static void LetScroll(SceneObject cell, bool scrolls)
    {
        foreach (var item in cell.GetAllBelow<UIDragScrollViewEx>(inactiveToo: true))
            item.m_scrollViewEnable = scrolls;
        foreach (var area in cell.GetAllBelow<TouchArea>(inactiveToo: true))
            area.Scrolls = scrolls;
    }

    /// <summary>Ends a long press or a drag press from outside.</summary>
    public void resetLong() => isLongPress = isDragPress = false;

    protected override void OnCreated()
    {
        area = Get<TouchArea>() ?? Owner.Add<TouchArea>();
        area.Scrolls = m_scrollViewEnable;
        area.Pressed += HearPress;
        area.Dragged += HearDrag;
        area.Scrolled += HearWheel;
    }

    protected override void OnEnabled()
    {
        if (!scrollView)
        {
            scrollView = draggablePanel;
            draggablePanel = null;
        }
        FindScrollView();
    }

    protected override void OnStarted() => FindScrollView();

    protected override void OnDisabled()
    {
        DropList();
        EndPress();
    }

    protected override void OnUpdate()
    {
        if (isClick && longPressTime >= 0 && !isLongPress && !isClickCancelByDrag && Clock.Now - pressStartTime > longPressTime)
        {
            isLongPress = true;
            if (Tell("OnLongPressItem") && dragObjectStartPostion != Vector2.Zero && DragTarget)
                DragTarget.Position = new Vector3(dragObjectStartPostion, 0);
        }
        if (isClick && !isDragPress && dragDistance != Vector2.Zero && HasGoneFar)
        {
            isDragPress = true;
            Tell("OnDragPressItem");
        }
    }

    bool Listens => Enabled && Owner.ActiveInScene && scrollView;
    bool IsCarried => isLongPress || isDragPress;
    bool MovesList => Listens && m_scrollViewEnable && !IsCarried;

    Vector2 FingerInWorld => finger?.On(Owner) is { } point ? Owner.ToWorld(new Vector3(point, 0)).AsVector2() : pressStartPoint;

    bool HasGoneFar
    {
        get
        {
            var way = Vector2.Abs(FingerInWorld - pressStartPoint);
            return dragDistance.X > 0 && way.X >= dragDistance.X || dragDistance.Y > 0 && way.Y >= dragDistance.Y;
        }
    }

    void FindScrollView()
    {
        var around = Owner.GetAbove<ScrollView>();
        if (!scrollView || scrollView == found || scrollView == around)
            scrollView = found = around;
    }

    void HearPress(bool down)
    {
        if (down)
            FindScrollView();
        else
            DropList();
        if (!Listens)
            return;
        if (down)
            Press();
        else
            Release();
    }

    void Press()
    {
        if (MovesList)
            (held = scrollView!).Grab();
        if (touchNO == 0)
            touchNO = Input.Touches.Count(touch => touch.IsDown || touch.Began);
        if (touchNO != 1)
            return;
        isClick = true;
        finger = Pointer.Current;
        pressStartTime = Clock.Now;
        pressStartPoint = FingerInWorld;
        dragObjectStartPostion = DragTarget ? DragTarget.Position.AsVector2() : Vector2.Zero;
        Tell("OnPrePressItem");
    }

    void Release()
    {
        // A press also ends when the window loses the focus or the item is locked under the finger: nobody has clicked then.
        bool clicked = isClickDragReset && !isClickCancelByDrag && Input.HasFocus && area!.IsRunning;
        Tell(IsCarried ? "OnLongReleaseItem" : clicked ? "OnPressItem" : "OnReleaseItem");
        EndPress();
    }

    void HearDrag(Vector2 delta)
    {
        if (IsCarried && DragTarget)
        {
            // It may still be on its way to a new place in its grid.
            DragTarget.Get<Spring>()?.End();
            var (follow, aim) = (DragTargetMoveDimension, DragTargetMoveDimension * FingerInWorld);
            DragTarget.Position = new Vector3(follow.X > 0 ? aim.X : dragObjectStartPostion.X, follow.Y > 0 ? aim.Y : dragObjectStartPostion.Y, 0);
        }
        else if (MovesList)
            (held = scrollView!).Drag(delta);
        isClickCancelByDrag |= isClickDragReset && Listens;
    }

    void HearWheel(float notches)
    {
        if (MovesList)
            scrollView!.Scroll(notches);
    }

    void DropList()
    {
        if (held)
            held.Drop();
        held = null;
    }

    void EndPress()
    {
        touchNO = 0;
        isClick = isClickCancelByDrag = isLongPress = isDragPress = false;
    }

    bool Tell(string message)
    {
        if (!EventEnable || !m_MessageTarget)
            return false;
        m_MessageTarget.SendRequired(message, Owner);
        return true;
    }
}
