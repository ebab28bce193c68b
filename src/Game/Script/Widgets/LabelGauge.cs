using System.Globalization;

namespace GlassTide;

/// <summary>A gauge for scene assets, in which pages can only write texts: it follows the number in a label.</summary>
public sealed class LabelGauge : Component
{
    [Required] public Label label = null!;
    [Required] public Gauge gauge = null!;
    public float full = 100;

    string? shown;

    protected override void OnLateUpdate()
    {
        if (label.Text == shown || !float.TryParse(label.Text, CultureInfo.InvariantCulture, out float number))
            return;
        if (shown == null)
            gauge.Jump(number / full);
        else
            gauge.Value = number / full;
        shown = label.Text;
    }
}
