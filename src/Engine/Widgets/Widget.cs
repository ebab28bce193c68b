using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Where a widget's own position lies in its rectangle.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight }

/// <summary>
/// Something flat with a size: sprites, pictures, labels. It draws itself as quads when its <see cref="Panel"/> asks for them.
/// </summary>
public abstract class Widget : Component
{
    int depth;

    public virtual float Width { get; set; } = 100;
    public virtual float Height { get; set; } = 100;
    public Pivot Pivot { get; set; } = Pivot.Centre;

    /// <summary>Drawing order within the panel; equal ones in order of making.</summary>
    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            Panel?.Unsort();
        }
    }

    public Colour Colour { get; set; } = Colour.White;

    public float Alpha { get => Colour.A; set => Colour = Colour.WithAlpha(value); }

    /// <summary>The nearest panel on the object or above it: it draws the widget.</summary>
    [NotAuthored] public Panel? Panel { get; private set; }

    /// <summary>Left, bottom, right and top edge in the object's own space.</summary>
    public (float Left, float Bottom, float Right, float Top) Edges
    {
        get
        {
            float left = -Width * ((int)Pivot % 3) / 2, top = Height * ((int)Pivot / 3) / 2;
            return (left, top - Height, left + Width, top);
        }
    }

    /// <summary>Fills the corners in the world: bottom left, top left, top right, bottom right.</summary>
    public void GetCorners(Span<Vector3> corners)
    {
        var (left, bottom, right, top) = Edges;
        corners[0] = Owner.ToWorld(new Vector3(left, bottom, 0));
        corners[1] = Owner.ToWorld(new Vector3(left, top, 0));
        corners[2] = Owner.ToWorld(new Vector3(right, top, 0));
        corners[3] = Owner.ToWorld(new Vector3(right, bottom, 0));
    }

    /// <summary>The rectangle round all widgets on an object and on the active ones below it, in its own space; null without any.</summary>
    public static (Vector2 Low, Vector2 High)? BoundsOf(SceneObject item)
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        Include(item, Matrix4x4.Identity);
        return low.X <= high.X ? (low, high) : null;

        // By local poses, not through the world: exact, and also in a window that is scaled to nothing just now.
        void Include(SceneObject part, Matrix4x4 toItem)
        {
            if (!part.Active)
                return;
            foreach (var widget in part.Components.OfType<Widget>())
            {
                var (left, bottom, right, top) = widget.Edges;
                foreach (var corner in (ReadOnlySpan<Vector2>)[new(left, bottom), new(left, top), new(right, top), new(right, bottom)])
                {
                    var point = Vector2.Transform(corner, toItem);
                    low = Vector2.Min(low, point);
                    high = Vector2.Max(high, point);
                }
            }
            foreach (var child in part.Children)
                Include(child, Matrix4x4.CreateScale(child.LocalScale) * Matrix4x4.CreateFromQuaternion(child.LocalRotation)
                    * Matrix4x4.CreateTranslation(child.LocalPosition) * toItem);
        }
    }

    /// <summary>Writes the widget's quads in its own space; place, clipping and the panel's alpha are set already.</summary>
    public abstract void Draw(QuadList quads);

    /// <summary>Asks for the objects that drawing will read; see <see cref="Prefetch"/>.</summary>
    internal virtual void FetchAhead() => Prefetch.Fields(Owner);

    internal override void RunningChanged() => FindPanel();

    internal override void ParentsChanged() => FindPanel();

    void FindPanel()
    {
        var panel = IsRunning ? Owner.GetAbove<Panel>() : null;
        if (ReferenceEquals(panel, Panel))
            return;
        Panel?.Remove(this);
        Panel = panel;
        panel?.Add(this);
    }
}
