namespace GlassTide.Engine;

/// <summary>Shows a value from 0 to 1 as the width of its liquid. What is lost stays for a moment and then follows.</summary>
public sealed class Gauge : Component
{
    const float Flow = 0.35f, Rest = 0.25f;

    float value = 1, full, shown, from, lost, lostFrom, passed;

    /// <summary>As wide as the scene file says when the gauge is full.</summary>
    [Required] public Widget? Liquid { get; set; }

    /// <summary>Lies over the liquid and follows its end.</summary>
    public Widget? Shine { get; set; }

    /// <summary>Lies under the liquid.</summary>
    public Widget? Lost { get; set; }

    public float Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (this.value == value)
                return;
            this.value = value;
            from = shown;
            lostFrom = MathF.Max(lost, shown);
            passed = 0;
        }
    }

    /// <summary>Shows the value without any motion.</summary>
    public void Jump(float to)
    {
        Value = to;
        passed = float.MaxValue;
        shown = lost = value;
        Show();
    }

    protected override void OnCreated()
    {
        full = Liquid ? Liquid.Width : 0;
        Jump(value);
    }

    protected override void OnUpdate()
    {
        if (passed > Rest + Flow)
            return;
        passed += Clock.UnscaledDelta;
        shown = Mix(from, passed / Flow);
        lost = MathF.Max(shown, Mix(lostFrom, (passed - Rest) / Flow));
        Show();
    }

    float Mix(float start, float part) => start + (value - start) * Curves.At(Curve.CubicOut, Math.Clamp(part, 0, 1));

    void Show()
    {
        SetWidth(Liquid, shown);
        SetWidth(Shine, shown);
        SetWidth(Lost, lost);
    }

    void SetWidth(Widget? widget, float part)
    {
        if (widget && full > 0)
            widget.Width = full * part;
    }
}
