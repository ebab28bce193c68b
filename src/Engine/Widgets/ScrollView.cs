using System.Numerics;

namespace GlassTide.Engine;

public enum ScrollWay { Vertical, Horizontal, Both }

/// <summary>
/// Moves the content of the clipping panel on the same object: by dragging anywhere in it, by the wheel, by its bars or from
/// code. The panel's object itself moves and its clipping rectangle moves against it, so children keep their places.
/// </summary>
public class ScrollView : TouchArea
{
    /// <summary>Seconds in which a thrown list loses most of its speed.</summary>
    const float Glide = 0.325f;

    /// <summary>How hard it is drawn back to its content, per second.</summary>
    const float Pull = 13;

    const float WheelStep = 60;

    Panel? panel;
    Vector2 speed, wheelLeft, dragged;
    Vector2 contentLow, contentHigh;
    bool resetAsked = true, held, caught, measured;

    public ScrollWay Way { get; set; }

    /// <summary>Where the content lies after a reset, and for good if it is smaller than the view.</summary>
    public Pivot Origin { get; set; } = Pivot.TopLeft;

    public ScrollBar? VerticalBar { get; set; }
    public ScrollBar? HorizontalBar { get; set; }

    /// <summary>Whether content that lies beyond its ends comes back. Whoever places it himself, page by page, says no.</summary>
    public bool ComesBack { get; set; } = true;

    /// <summary>How far the content would still glide.</summary>
    public Vector2 Momentum => speed * Glide;

    [NotAuthored] public bool IsMoving => held || speed != Vector2.Zero || wheelLeft != Vector2.Zero;

    internal override int Order => int.MinValue;
    internal override bool TakesDrags => true;
    internal override bool TakesWheel => true;

    public override Vector2 Middle => View.ClipCentre;

    public override bool Contains(Vector2 point)
    {
        var away = Vector2.Abs(point - View.ClipCentre) * 2;
        return away.X <= View.ClipSize.X && away.Y <= View.ClipSize.Y;
    }

    /// <summary>How much of what does not fit lies above and left of the view: 0 at the beginning, 1 at the end.</summary>
    [NotAuthored]
    public Vector2 Part
    {
        get
        {
            var (low, high) = Bounds;
            var spare = contentHigh - contentLow - (high - low);
            return new Vector2(
                spare.X > 0 ? Math.Clamp((low.X - contentLow.X) / spare.X, 0, 1) : 0,
                spare.Y > 0 ? Math.Clamp((contentHigh.Y - high.Y) / spare.Y, 0, 1) : 0);
        }
    }

    /// <summary>Back to the beginning, still in this frame but after all updates: a grid may first have to place its cells.</summary>
    public void Reset()
    {
        resetAsked = true;
        measured = false;
        Stop();
    }

    /// <summary>Moves the content, at once and without looking for its end.</summary>
    public void MoveBy(Vector2 way)
    {
        resetAsked = false;
        Shift(way);
    }

    /// <summary>Moves the content so that <see cref="Part"/> becomes this.</summary>
    public void MoveTo(Vector2 part)
    {
        Measure();
        Stop();
        var (low, high) = Bounds;
        var spare = Vector2.Max(contentHigh - contentLow - (high - low), Vector2.Zero);
        part = Vector2.Clamp(part, Vector2.Zero, Vector2.One);
        MoveBy(Allowed(new Vector2(low.X - contentLow.X - part.X * spare.X, high.Y - contentHigh.Y + part.Y * spare.Y)));
    }

    /// <summary>Ends momentum and wheel; what is out of its bounds still comes back.</summary>
    public void Stop() => speed = wheelLeft = Vector2.Zero;

    /// <summary>Its content has changed its size or place.</summary>
    public void ContentChanged() => measured = false;

    /// <summary>A finger came down on it or on something in it: all motion ends.</summary>
    public void Grab()
    {
        Stop();
        measured = false;
        if (Owner.Get<Spring>() is not { Enabled: true } spring)
            return;
        caught = true;
        spring.End();
    }

    /// <summary>For items that take drags themselves and pass some on; <see cref="Drop"/> ends it.</summary>
    public void Drag(Vector2 delta) => Hear(PointerAct.Drag, delta);

    /// <summary>The finger is gone. Catching the content in the middle of a spring's motion counts as a drag: it lies anywhere now.</summary>
    public void Drop()
    {
        if (held || caught)
            Hear(PointerAct.DragEnd);
    }

    public void Scroll(float notches) => Hear(PointerAct.Wheel, notches: notches);

    /// <summary>The nearest view round an object that moves that way, or any way.</summary>
    internal static ScrollView? Around(TouchArea area, Vector2 way = default)
    {
        for (var above = area.Owner; above is not null; above = above.Parent)
            if (above.Get<ScrollView>() is { IsRunning: true } view && (way == default || view.Moves(way)))
                return view;
        return null;
    }

    protected override void OnDrag(Vector2 delta)
    {
        held = true;
        wheelLeft = Vector2.Zero;
        var way = Allowed(delta);
        var outside = Outside();
        // Beyond its end the content follows reluctantly.
        if (outside.X * way.X < 0)
            way.X *= 0.4f;
        if (outside.Y * way.Y < 0)
            way.Y *= 0.4f;
        MoveBy(way);
        dragged += way;
        base.OnDrag(delta);
    }

    protected override void OnDragEnd()
    {
        held = caught = false;
        base.OnDragEnd();
    }

    protected override void OnScroll(float notches)
    {
        speed = Vector2.Zero;
        resetAsked = measured = false;
        wheelLeft += Allowed(Way == ScrollWay.Horizontal ? new Vector2(notches * WheelStep, 0) : new Vector2(0, -notches * WheelStep));
        base.OnScroll(notches);
    }

    protected override void OnLateUpdate()
    {
        float seconds = Clock.UnscaledDelta;
        Measure();
        if (resetAsked)
            Shift(ToOrigin());
        else if (held)
            speed = Vector2.Lerp(speed, dragged / MathF.Max(seconds, 1e-3f), 0.5f);
        else
            Glides(seconds);
        resetAsked = false;
        dragged = Vector2.Zero;
        ShowBars();
    }

    internal override void RunningChanged()
    {
        base.RunningChanged();
        panel ??= Owner.Get<Panel>(); // before it can be gone
        held = caught = false;
        Stop();
    }

    Panel View => panel ??= Owner.Get<Panel>() ?? throw new InvalidOperationException($"{Owner.Path}: a ScrollView needs a Panel on the same object");

    /// <summary>The view without its soft edges: content at rest is fully seen.</summary>
    (Vector2 Low, Vector2 High) Bounds
    {
        get
        {
            var half = View.ClipSize / 2 - View.Softness;
            return (View.ClipCentre - half, View.ClipCentre + half);
        }
    }

    bool Moves(Vector2 way) => Way == ScrollWay.Both || Way == ScrollWay.Vertical == MathF.Abs(way.Y) >= MathF.Abs(way.X);

    Vector2 Allowed(Vector2 way) => new(Way == ScrollWay.Vertical ? 0 : way.X, Way == ScrollWay.Horizontal ? 0 : way.Y);

    void Shift(Vector2 way)
    {
        if (way == Vector2.Zero)
            return;
        Owner.LocalPosition += new Vector3(way, 0);
        var scale = Owner.LocalScale;
        View.ClipCentre -= way / new Vector2(scale.X, scale.Y);
    }

    void Glides(float seconds)
    {
        Shift(speed * seconds);
        speed *= MathF.Exp(-seconds / Glide);
        var step = Near(wheelLeft) ? wheelLeft : wheelLeft * (1 - MathF.Exp(-seconds * 18));
        Shift(step);
        wheelLeft -= step;
        // Drawn two ways at once, it would never arrive where a spring wants it.
        var back = ComesBack && Owner.Get<Spring>() is not { Enabled: true } ? Outside() : Vector2.Zero;
        if (back != Vector2.Zero)
        {
            Shift(Near(back) ? back : back * (1 - MathF.Exp(-seconds * Pull)));
            speed = new Vector2(back.X == 0 ? speed.X : 0, back.Y == 0 ? speed.Y : 0);
            wheelLeft = new Vector2(back.X == 0 ? wheelLeft.X : 0, back.Y == 0 ? wheelLeft.Y : 0);
        }
        if (speed.Length() < 4)
            speed = Vector2.Zero;
    }

    static bool Near(Vector2 way) => way.LengthSquared() < 0.25f;

    /// <summary>The way from where the content is to where it should be.</summary>
    Vector2 Outside()
    {
        var (low, high) = Bounds;
        var rest = ToOrigin();
        return Allowed(new Vector2(
            Back(contentLow.X, contentHigh.X, low.X, high.X, rest.X),
            Back(contentLow.Y, contentHigh.Y, low.Y, high.Y, rest.Y)));

        static float Back(float contentLow, float contentHigh, float low, float high, float rest) =>
            contentHigh - contentLow <= high - low ? rest
            : contentLow > low ? low - contentLow
            : contentHigh < high ? high - contentHigh
            : 0;
    }

    Vector2 ToOrigin()
    {
        var (low, high) = Bounds;
        var part = new Vector2((int)Origin % 3 / 2f, 1 - (int)Origin / 3 / 2f);
        return Allowed(low + (high - low) * part - (contentLow + (contentHigh - contentLow) * part));
    }

    void ShowBars()
    {
        var (low, high) = Bounds;
        if (VerticalBar)
            VerticalBar.Show(this, contentHigh.Y - high.Y, high.Y - low.Y, contentHigh.Y - contentLow.Y);
        if (HorizontalBar)
            HorizontalBar.Show(this, low.X - contentLow.X, high.X - low.X, contentHigh.X - contentLow.X);
    }

    /// <summary>The rectangle round all widgets, in the panel's space: scrolling does not change it.</summary>
    void Measure()
    {
        if (measured && !View.WidgetsChanged)
            return;
        measured = true;
        View.WidgetsChanged = false;
        contentLow = new Vector2(float.MaxValue);
        contentHigh = new Vector2(float.MinValue);
        Matrix4x4.Invert(Owner.World, out var back);
        foreach (var child in Owner.Children)
            Measure(child, back);
        if (contentLow.X > contentHigh.X)
            contentLow = contentHigh = View.ClipCentre;
    }

    void Measure(SceneObject item, in Matrix4x4 back)
    {
        if (!item.ActiveInScene)
            return;
        foreach (var component in item.Components)
            if (component is Widget widget)
            {
                var (left, bottom, right, top) = widget.Edges;
                Include(item, back, left, bottom, right, top);
            }
            else if (component is Panel { Clips: true } inner)
            {
                Vector2 low = inner.ClipCentre - inner.ClipSize / 2, high = inner.ClipCentre + inner.ClipSize / 2;
                Include(item, back, low.X, low.Y, high.X, high.Y);
                return;
            }
        foreach (var child in item.Children)
            Measure(child, back);
    }

    void Include(SceneObject item, in Matrix4x4 back, float left, float bottom, float right, float top)
    {
        var toView = item.World * back;
        ReadOnlySpan<Vector2> corners = [new(left, bottom), new(left, top), new(right, top), new(right, bottom)];
        foreach (var corner in corners)
        {
            var point = Vector2.Transform(corner, toView);
            contentLow = Vector2.Min(contentLow, point);
            contentHigh = Vector2.Max(contentHigh, point);
        }
    }
}
