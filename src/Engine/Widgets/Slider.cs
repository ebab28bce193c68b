using System.Numerics;

namespace GlassTide.Engine;

/// <summary>A value from 0 to 1 that the player draws along the bed, the widget on its own object.</summary>
public class Slider : TouchArea
{
    float value;

    public float Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (Steps > 1)
                value = MathF.Round(value * (Steps - 1)) / (Steps - 1);
            if (this.value == value)
                return;
            this.value = value;
            Show();
            if (!IsCreated)
                return;
            Binding.Send(Change, value);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Places that it can stand on; 0 for any.</summary>
    public int Steps { get; set; }

    public Widget? Knob { get; set; }

    /// <summary>Reaches from the left end to the knob.</summary>
    public Widget? Fill { get; set; }

    /// <summary>Messages with the new value; code hooks on to <see cref="Changed"/>.</summary>
    public List<Binding> Change { get; set; } = [];

    public Action<float>? Changed { get; set; }

    internal override bool TakesDrags => true;

    public override bool Contains(Vector2 point)
    {
        // The bed is thin and the knob stands out at both ends: a finger needs more.
        if (!Face)
            return base.Contains(point);
        var (left, bottom, right, top) = Face.Edges;
        return point.X >= left - 22 && point.X <= right + 22 && MathF.Abs(point.Y - (bottom + top) / 2) <= 22;
    }

    protected override void OnCreated() => Show();

    protected override void OnPress(bool down)
    {
        if (down)
            Follow();
        base.OnPress(down);
    }

    protected override void OnDrag(Vector2 delta)
    {
        Follow();
        base.OnDrag(delta);
    }

    void Follow()
    {
        if (!Face || Pointer.Current?.On(Owner) is not { } point)
            return;
        var (left, _, right, _) = Face.Edges;
        Value = (point.X - left) / MathF.Max(right - left, 1);
    }

    void Show()
    {
        if (Owner is null || !Face)
            return;
        var (left, bottom, right, top) = Face.Edges;
        if (Fill)
        {
            Fill.Width = (right - left) * value;
            Fill.Owner.LocalPosition = new Vector3(left + (Fill.Width * ((int)Fill.Pivot % 3) / 2), (bottom + top) / 2, 0);
        }
        if (Knob)
            Knob.Owner.LocalPosition = new Vector3(left + (right - left) * value, (bottom + top) / 2, 0);
    }
}
