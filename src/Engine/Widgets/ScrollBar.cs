using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// Shows which part of a <see cref="ScrollView"/> is seen and moves it when dragged. The bed is the widget on its own object.
/// </summary>
public sealed class ScrollBar : TouchArea
{
    const float ShortestThumb = 32;

    ScrollView? view;
    float shown, bedAlpha, thumbAlpha, free, grip;

    [Required] public Widget? Thumb { get; set; }
    public bool Horizontal { get; set; }

    internal override bool TakesDrags => true;

    public override bool Contains(Vector2 point) => shown > 0 && base.Contains(point);

    /// <summary>Told by the view in every frame: how much lies before the view, how much is in it and how much there is in all.</summary>
    internal void Show(ScrollView from, float before, float seen, float all)
    {
        view = from;
        if (!IsRunning || !Face || !Thumb)
            return;
        float bed = Horizontal ? Face.Width : Face.Height;
        // Beyond the end the thumb gets shorter: it is pressed against the bed's end.
        float low = Math.Clamp(before / MathF.Max(all, 1), 0, 1), high = Math.Clamp((before + seen) / MathF.Max(all, 1), 0, 1);
        float length = MathF.Min(bed, MathF.Max(ShortestThumb, bed * (high - low)));
        free = bed - length;
        float start = low + (1 - high) > 0 ? free * low / (low + 1 - high) : 0;
        var (left, bottom, right, top) = Face.Edges;
        if (Horizontal)
            Thumb.Width = length;
        else
            Thumb.Height = length;
        Thumb.Owner.LocalPosition = Horizontal
            ? new Vector3(left + start + length / 2, (bottom + top) / 2, 0)
            : new Vector3((left + right) / 2, top - start - length / 2, 0);
        Fade(all > seen + 0.5f);
    }

    protected override void OnCreated()
    {
        bedAlpha = Face ? Face.Alpha : 1;
        thumbAlpha = Thumb ? Thumb.Alpha : 1;
        shown = 1;
    }

    protected override void OnPress(bool down)
    {
        if (down && Thumb && Pointer.Current!.On(Thumb.Owner) is { } point)
        {
            // Beside the thumb it jumps below the finger first.
            float away = Horizontal ? point.X : -point.Y, half = (Horizontal ? Thumb.Width : Thumb.Height) / 2;
            grip = MathF.Abs(away) <= half ? away : 0;
            Follow();
        }
        base.OnPress(down);
    }

    protected override void OnDrag(Vector2 delta)
    {
        Follow();
        base.OnDrag(delta);
    }

    void Follow()
    {
        if (!view || !Face || !Thumb || free <= 0 || Pointer.Current!.On(Owner) is not { } point)
            return;
        var (left, _, _, top) = Face.Edges;
        float start = Horizontal ? point.X - left - Thumb.Width / 2 - grip : top - point.Y - Thumb.Height / 2 - grip;
        float part = start / free;
        view.MoveTo(Horizontal ? new Vector2(part, view.Part.Y) : new Vector2(view.Part.X, part));
    }

    void Fade(bool needed)
    {
        shown = Math.Clamp(shown + (needed ? 1 : -1) * Clock.RealDelta / 0.2f, 0, 1);
        Face!.Alpha = bedAlpha * shown;
        Thumb!.Alpha = thumbAlpha * shown;
    }
}
