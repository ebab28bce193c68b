using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// A flat area that gets the pointer when it is the topmost one there: by camera, then panel, then widget depth. It swallows
/// what lies below, so one over the whole screen blocks it. Listeners hook on in code; subclasses override.
/// </summary>
public class TouchArea : Component
{
    static readonly List<TouchArea> Running = [];
    int place;
    Widget? face;

    /// <summary>Zero takes the rectangle of the widget on the same object.</summary>
    public Vector2 Size { get; set; }

    public Vector2 Centre { get; set; }

    /// <summary>Corners of another shape than a rectangle, in turn; then the size does not count.</summary>
    public List<Vector2> Outline { get; set; } = [];

    /// <summary>Counts only without a widget on the same object, whose depth it has otherwise.</summary>
    public int Depth { get; set; }

    /// <summary>The pointer passes through it, though it is enabled and looks so.</summary>
    public bool Untouchable { get; set; }

    /// <summary>Whether drags and the wheel on it move the scroll view around it. That also counts while it is switched off.</summary>
    public bool Scrolls { get; set; } = true;

    /// <summary>The pointer came or left. Only a mouse hovers.</summary>
    public Action<bool>? Hovered { get; set; }

    /// <summary>Pressed or let go. Every press ends, also when the area is switched off under the finger.</summary>
    public Action<bool>? Pressed { get; set; }

    /// <summary>A click, before any of its handlers has changed something: for locks and sounds.</summary>
    public Action? Clicking { get; set; }

    public Action? Clicked { get; set; }

    /// <summary>Moved while pressed, in units of the screen. Without a listener the drag goes to the scroll view around it.</summary>
    public Action<Vector2>? Dragged { get; set; }

    public Action? DragEnded { get; set; }

    /// <summary>Notches of the wheel. Without a listener they go to the scroll view around it.</summary>
    public Action<float>? Scrolled { get; set; }

    [NotAuthored] public bool IsPressed { get; private set; }
    [NotAuthored] public bool IsHovered { get; private set; }

    /// <summary>All that run, in no order.</summary>
    internal static List<TouchArea> All => Running;

    /// <summary>Decides which cameras lead the pointer to it: that of its panel, as for all widgets, or its own without one.</summary>
    public int Layer => Panel ? Panel.Owner.Layer : Owner.Layer;

    internal Panel? Panel { get; private set; }

    /// <summary>The widget on the same object: it defines size and depth.</summary>
    internal Widget? Face => face ? face : face = Owner.Get<Widget>();

    internal virtual int Order => Face ? Face.Depth : Depth;
    internal virtual bool TakesDrags => Dragged != null;
    internal virtual bool TakesWheel => Scrolled != null;

    /// <summary>A point well inside, in its own space.</summary>
    [NotAuthored]
    public virtual Vector2 Middle
    {
        get
        {
            if (Outline.Count > 2)
                return Outline.Aggregate((a, b) => a + b) / Outline.Count;
            if (Size != Vector2.Zero || !Face)
                return Centre;
            var (left, bottom, right, top) = Face.Edges;
            return new Vector2(left + right, bottom + top) / 2;
        }
    }

    /// <summary>Whether a point of its own plane lies inside.</summary>
    public virtual bool Contains(Vector2 point)
    {
        if (Outline.Count > 2)
            return IsInside(Outline, point);
        if (Size == Vector2.Zero && Face)
        {
            var (left, bottom, right, top) = Face.Edges;
            return point.X >= left && point.X <= right && point.Y >= bottom && point.Y <= top;
        }
        var away = Vector2.Abs(point - Centre) * 2;
        return away.X <= Size.X && away.Y <= Size.Y;
    }

    /// <summary>Whether the ray would touch it, were nothing in front of it.</summary>
    public bool IsReachedBy(Ray ray) => Pointer.Reach(ray, this) != null;

    protected virtual void OnHover(bool over) => Hovered?.Invoke(over);
    protected virtual void OnPress(bool down) => Pressed?.Invoke(down);
    protected virtual void OnClick() => Clicked?.Invoke();
    protected virtual void OnDrag(Vector2 delta) => Dragged?.Invoke(delta);
    protected virtual void OnDragEnd() => DragEnded?.Invoke();
    protected virtual void OnScroll(float notches) => Scrolled?.Invoke(notches);

    internal void Hear(PointerAct act, Vector2 delta = default, float notches = 0)
    {
        // What has begun also ends for one that was switched off meanwhile; all else is lost on it.
        if (!IsRunning && act is not (PointerAct.Leave or PointerAct.Release or PointerAct.DragEnd))
            return;
        long since = SlowFrame.Now;
        try
        {
            switch (act)
            {
                case PointerAct.Enter or PointerAct.Leave when IsHovered != (act == PointerAct.Enter):
                    IsHovered = !IsHovered;
                    StateChanged();
                    OnHover(IsHovered);
                    break;
                case PointerAct.Press or PointerAct.Release when IsPressed != (act == PointerAct.Press):
                    IsPressed = !IsPressed;
                    StateChanged();
                    OnPress(IsPressed);
                    break;
                case PointerAct.Click:
                    Clicking?.Invoke();
                    OnClick();
                    break;
                case PointerAct.Drag:
                    OnDrag(delta);
                    break;
                case PointerAct.DragEnd:
                    OnDragEnd();
                    break;
                case PointerAct.Wheel:
                    OnScroll(notches);
                    break;
            }
        }
        catch (Exception e)
        {
            Log.Error($"{this}, {act}", e);
        }
        SlowFrame.Blame(since, this, "the pointer");
    }

    /// <summary>For looks: comes before the listeners are notified.</summary>
    internal virtual void StateChanged() { }

    internal override void RunningChanged()
    {
        if (IsRunning)
        {
            place = Running.Count;
            Running.Add(this);
            ParentsChanged();
            return;
        }
        // The last one takes the place: leaving costs the same however many there are.
        Running[place] = Running[^1];
        Running[place].place = place;
        Running.RemoveAt(Running.Count - 1);
        Hear(PointerAct.Leave);
        Hear(PointerAct.Release);
    }

    internal override void ParentsChanged() => Panel = Owner.GetAbove<Panel>();

    static bool IsInside(List<Vector2> outline, Vector2 point)
    {
        bool inside = false;
        for (int i = 0, before = outline.Count - 1; i < outline.Count; before = i++)
        {
            Vector2 a = outline[i], b = outline[before];
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}

enum PointerAct { Enter, Leave, Press, Release, Click, Drag, DragEnd, Wheel }
