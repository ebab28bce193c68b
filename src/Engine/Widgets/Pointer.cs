using System.Numerics;

namespace GlassTide.Engine;

/// <summary>The mouse or a finger among the widgets: what it is over, presses and drags.</summary>
public sealed class Pointer
{
    /// <summary>Units that a finger may slip before a press becomes a drag.</summary>
    const float Slack = 10;

    static readonly List<Pointer> Pointers = [];

    TouchArea? dragged;
    ScrollView? grabbed;
    Vector2 start;
    bool willClick;

    static Pointer() => World.Resetting += static () =>
    {
        Pointers.Clear();
        Current = null;
    };

    Pointer(int touch) => Touch = touch;

    /// <summary>The one whose event a touch area is just hearing of.</summary>
    public static Pointer? Current { get; private set; }

    /// <summary>0 is the mouse.</summary>
    public int Touch { get; }

    /// <summary>On the logical screen.</summary>
    public Vector2 Point { get; private set; }

    /// <summary>What it presses.</summary>
    public TouchArea? Target { get; private set; }

    /// <summary>What the mouse hovers over.</summary>
    public TouchArea? Over { get; private set; }

    /// <summary>The place of the pointer on that object's plane, in the object's own space; null beside the plane.</summary>
    public Vector2? On(SceneObject plane)
    {
        var cameras = Renderer.Cameras;
        int layer = (plane.GetAbove<Panel>()?.Owner ?? plane).Layer;
        for (int i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i].Sees(layer) && cameras[i].Target == null)
                return Meet(cameras[i].ScreenToRay(Point), plane);
        return null;
    }

    /// <summary>The touch area that a pointer at that place of the screen would get.</summary>
    public static TouchArea? Topmost(Vector2 point)
    {
        var cameras = Renderer.Cameras;
        for (int i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i].Target == null && IsIn(cameras[i], point) && Topmost(cameras[i], point) is { } area)
                return area;
        return null;
    }

    internal static void Deliver()
    {
        for (int i = 0; i < Input.Events.Count; i++)
        {
            var happened = Input.Events[i];
            switch (happened.Kind)
            {
                case InputKind.Move or InputKind.Down or InputKind.Up:
                    Current = Of(happened.Touch);
                    Current.Move(happened.Point);
                    if (happened.Kind == InputKind.Down)
                        Current.Press();
                    else if (happened.Kind == InputKind.Up)
                        Current.Release(mayClick: true);
                    break;
                case InputKind.Wheel:
                    Current = Of(0);
                    Current.Wheel(happened.Amount);
                    break;
                case InputKind.Blur:
                    foreach (var pointer in Pointers)
                        (Current = pointer).Release(mayClick: false);
                    break;
            }
        }
        for (int i = 0; i < Pointers.Count; i++)
            (Current = Pointers[i]).Stay();
        Current = null;
    }

    static Pointer Of(int touch)
    {
        foreach (var pointer in Pointers)
            if (pointer.Touch == touch)
                return pointer;
        var added = new Pointer(touch);
        Pointers.Add(added);
        return added;
    }

    void Move(Vector2 point)
    {
        var delta = point - Point;
        Point = point;
        if (!Target || delta == Vector2.Zero)
            return;
        if (!dragged && Vector2.Distance(point, start) > Slack && DragTarget(point - start) is { } target)
        {
            // All the way since the press counts, or the picture would lag behind the finger.
            dragged = target;
            delta = point - start;
            willClick = false;
            if (dragged != Target)
                Target.Hear(PointerAct.Release);
        }
        if (dragged)
            dragged.Hear(PointerAct.Drag, delta);
    }

    void Press()
    {
        if (Target)
            Release(mayClick: false);
        Hover(null);
        Target = Topmost(Point);
        start = Point;
        willClick = true;
        if (!Target)
            return;
        grabbed = ViewToMove(Target);
        if (grabbed)
            grabbed.Grab();
        Target.Hear(PointerAct.Press);
    }

    void Release(bool mayClick)
    {
        var target = Target;
        var wasDragged = dragged;
        var view = grabbed;
        Target = null;
        dragged = null;
        grabbed = null;
        // One that was switched off meanwhile has heard of the release already.
        mayClick &= willClick && target && target.IsPressed;
        if (wasDragged)
            wasDragged.Hear(PointerAct.DragEnd);
        if (view)
            view.Drop();
        if (target)
            target.Hear(PointerAct.Release);
        // Whatever ran since the press may have covered it, switched it off or taken it away.
        if (mayClick && target && Topmost(Point) == target)
            target.Hear(PointerAct.Click);
    }

    void Wheel(float notches)
    {
        var area = Topmost(Point);
        if (area && (area is ScrollView || !area.TakesWheel))
            area = ViewToMove(area);
        if (area)
            area.Hear(PointerAct.Wheel, notches: notches);
    }

    /// <summary>Once a frame, also when nothing happened: widgets move below a still pointer.</summary>
    void Stay()
    {
        if (!Target && Touch == 0)
            Hover(Topmost(Point));
    }

    void Hover(TouchArea? area)
    {
        if (Over == area && (!area || area.IsHovered))
            return;
        if (Over)
            Over.Hear(PointerAct.Leave);
        Over = area;
        if (area)
            area.Hear(PointerAct.Enter);
    }

    TouchArea? DragTarget(Vector2 way)
    {
        if (!Target)
            return null;
        if (Target is ScrollView)
            return grabbed;
        return Target.TakesDrags ? Target : grabbed ? ScrollView.Around(Target, way) : null;
    }

    /// <summary>Between the items of a list, and on those that are switched off, the nearest item says whether it may move.</summary>
    ScrollView? ViewToMove(TouchArea area)
    {
        var deciding = area is ScrollView ? area.Owner.GetAllBelow<TouchArea>().Where(item => item != area).MinBy(Distance) ?? area : area;
        return deciding.Scrolls ? ScrollView.Around(area) : null;

        float Distance(TouchArea item) => On(item.Owner) is not { } point ? float.MaxValue : item.Contains(point) ? 0 : Vector2.Distance(point, item.Middle);
    }

    static bool IsIn(Camera camera, Vector2 point)
    {
        var inside = camera.ScreenToViewport(point);
        return inside.X is >= 0 and <= 1 && inside.Y is >= 0 and <= 1;
    }

    static TouchArea? Topmost(Camera camera, Vector2 point)
    {
        var ray = camera.ScreenToRay(point);
        TouchArea? best = null;
        foreach (var area in TouchArea.All)
            if (camera.Sees(area.Layer) && (best is null || IsAbove(area, best)) && Reach(ray, area) != null)
                best = area;
        return best;
    }

    /// <summary>The point of the world at which the ray meets an area; null also where that is clipped, faded out or untouchable.</summary>
    internal static Vector3? Reach(Ray ray, TouchArea area)
    {
        if (area.Untouchable || Meet(ray, area.Owner) is not { } local || !area.Contains(local))
            return null;
        var point = area.Owner.ToWorld(new Vector3(local, 0));
        return !area.Panel || area.Panel.IsRunning && area.Panel.TotalAlpha > 0.001f && area.Panel.Shows(point) ? point : null;
    }

    static bool IsAbove(TouchArea a, TouchArea b)
    {
        if (!ReferenceEquals(a.Panel, b.Panel))
        {
            int orderA = a.Panel ? a.Panel.Order : 0, orderB = b.Panel ? b.Panel.Order : 0;
            if (orderA != orderB)
                return orderA > orderB;
            return (a.Panel ? a.Panel.Serial : 0) > (b.Panel ? b.Panel.Serial : 0);
        }
        return a.Order != b.Order ? a.Order > b.Order : a.Serial > b.Serial;
    }

    /// <summary>Where the ray goes through the object's plane, in the object's own space.</summary>
    internal static Vector2? Meet(Ray ray, SceneObject plane)
    {
        if (!Matrix4x4.Invert(plane.World, out var back))
            return null;
        var origin = Vector3.Transform(ray.Origin, back);
        var way = Vector3.TransformNormal(ray.Direction, back);
        if (way.Z == 0 || -origin.Z / way.Z < 0)
            return null;
        var point = origin + way * (-origin.Z / way.Z);
        return new Vector2(point.X, point.Y);
    }
}
