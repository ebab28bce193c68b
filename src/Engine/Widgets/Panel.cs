using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// Draws all widgets on its object and below it, up to the next panel, sorted by depth. Panels within panels take over alpha
/// and clipping, and never lie below the one that holds them. Its layer, not theirs, decides which cameras see them.
/// </summary>
public class Panel : Drawable
{
    readonly List<Widget> widgets = [];
    bool unsorted, someLeft;
    Panel? above;

    static readonly Comparison<Widget> InOrder = static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Serial.CompareTo(b.Serial);

    /// <summary>Multiplies that of everything below, panels too.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether only what lies in the clipping rectangle is seen and touched.</summary>
    public bool Clips { get; set; }

    public Vector2 ClipCentre { get; set; }
    public Vector2 ClipSize { get; set; } = new(200, 200);

    /// <summary>Units at the left and right, and at the top and bottom edge over which the picture fades.</summary>
    public Vector2 Softness { get; set; }

    public float TotalAlpha => above ? Alpha * above.TotalAlpha : Alpha;

    public override int Order => above ? Math.Max(Depth, above.Order) : Depth;

    /// <summary>The widgets in drawing order.</summary>
    public IReadOnlyList<Widget> Widgets
    {
        get
        {
            Tidy();
            return widgets;
        }
    }

    /// <summary>The rectangle in its own space that is left after all clipping; false if nothing clips.</summary>
    public bool GetClip(out Vector2 centre, out Vector2 size, out Vector2 softness)
    {
        centre = ClipCentre;
        size = ClipSize;
        softness = Softness;
        if (!above || !above.GetClip(out var outerCentre, out var outerSize, out var outerSoftness))
            return Clips;
        // Exact for panels that are not turned against each other, and others do not lie in one another.
        var toOwn = above.Owner.World * Inverse();
        var a = Vector2.Transform(outerCentre - outerSize / 2, toOwn);
        var b = Vector2.Transform(outerCentre + outerSize / 2, toOwn);
        Vector2 low = Vector2.Min(a, b), high = Vector2.Max(a, b);
        if (Clips)
        {
            low = Vector2.Max(low, centre - size / 2);
            high = Vector2.Max(low, Vector2.Min(high, centre + size / 2));
        }
        else
            softness = outerSoftness;
        centre = (low + high) / 2;
        size = high - low;
        return true;
    }

    /// <summary>Whether a point of its plane is inside all clipping.</summary>
    public bool Shows(Vector3 inWorld)
    {
        if (!GetClip(out var centre, out var size, out _))
            return true;
        var point = Owner.ToLocal(inWorld);
        return MathF.Abs(point.X - centre.X) <= size.X / 2 && MathF.Abs(point.Y - centre.Y) <= size.Y / 2;
    }

    /// <summary>Moves an object the shortest way so that its widgets lie within the clipping rectangle, or cover it if they are larger.</summary>
    public void Constrain(SceneObject item)
    {
        if (!Clips || Widget.BoundsOf(item) is not var (low, high))
            return;
        var toOwn = item.World * Inverse();
        var toLow = ClipCentre - ClipSize / 2 - Vector2.Transform(low, toOwn);
        var toHigh = ClipCentre + ClipSize / 2 - Vector2.Transform(high, toOwn);
        var way = Vector2.Clamp(Vector2.Zero, Vector2.Min(toLow, toHigh), Vector2.Max(toLow, toHigh));
        item.Position += Vector3.TransformNormal(new Vector3(way, 0), Owner.World);
    }

    public override void Draw(DrawList list)
    {
        float alpha = TotalAlpha;
        if (alpha <= 0)
            return;
        Tidy();
        var quads = list.Quads;
        bool clipped = GetClip(out var centre, out var size, out var softness);
        if (clipped && (size.X <= 0 || size.Y <= 0))
            return;
        if (clipped)
            quads.Clip(Inverse() * Matrix4x4.CreateTranslation(new Vector3(-centre, 0)) * Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 1), size, softness);
        for (int i = 0; i < widgets.Count;)
            i = Draw(quads, alpha, clipped, i);
        quads.NoClip();
    }

    /// <summary>Draws widgets until one fails, or all; returns the next one's number.</summary>
    int Draw(QuadList quads, float alpha, bool clipped, int next)
    {
        try
        {
            while (next < widgets.Count)
            {
                FetchAhead(next);
                var widget = widgets[next++];
                if (widget.Alpha <= 0)
                    continue;
                quads.Place(widget.Owner.World, alpha);
                if (clipped)
                {
                    var (left, bottom, right, top) = widget.Edges;
                    if (!quads.Shows(left - Overhang, bottom - Overhang, right + Overhang, top + Overhang))
                        continue;
                }
                widget.Draw(quads);
            }
        }
        catch (Exception e)
        {
            Log.WarnOnce($"{widgets[next - 1]} cannot be drawn: {e}");
        }
        return next;
    }

    /// <summary>In two steps: a widget has to be there before it can tell what else it reads.</summary>
    void FetchAhead(int next)
    {
        if (next + 16 < widgets.Count)
            Prefetch.Fields(widgets[next + 16]);
        if (next + 8 < widgets.Count)
            widgets[next + 8].FetchAhead();
    }

    internal override void RunningChanged()
    {
        // A panel that comes or goes changes whose the widgets below it are.
        Owner.TellParentsChanged();
        ParentsChanged();
        base.RunningChanged();
    }

    internal override void ParentsChanged() => above = Owner.Parent?.GetAbove<Panel>();

    internal void Unsort() => unsorted = true;

    /// <summary>Widgets came or went, here or in panels within; whoever measures the content takes the mark back.</summary>
    internal bool WidgetsChanged { get; set; }

    internal void Add(Widget widget)
    {
        widgets.Add(widget);
        unsorted = true;
        TellChanged();
    }

    internal void Remove(Widget _)
    {
        someLeft = true;
        TellChanged();
    }

    void TellChanged()
    {
        for (var panel = this; panel is { WidgetsChanged: false }; panel = panel.above)
            panel.WidgetsChanged = true;
    }

    void Tidy()
    {
        if (someLeft)
            widgets.RemoveAll(widget => !ReferenceEquals(widget.Panel, this));
        if (unsorted)
        {
            widgets.Sort(InOrder);
            // One that left and came back before anybody looked stands here twice.
            for (int i = widgets.Count - 1; i > 0 && someLeft; i--)
                if (ReferenceEquals(widgets[i], widgets[i - 1]))
                    widgets.RemoveAt(i);
        }
        unsorted = someLeft = false;
    }

    Matrix4x4 Inverse() => Matrix4x4.Invert(Owner.World, out var back) ? back : Matrix4x4.Identity;

    /// <summary>Shadows and outlines of the usual width stick out of a widget.</summary>
    const float Overhang = 24;
}
