using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// Colours the light on all toon-shaded surfaces while it runs: warm at dusk, blue at night. Its direction is not the scene's to
/// choose: light always falls from the viewer's upper left. A scene has at most one.
/// </summary>
public sealed class Light : Component
{
    /// <summary>The shader takes what the light lacks to white, so that no light at all is plain daylight.</summary>
    const string Uniform = "lightLoss";

    public Colour Colour { get; set; } = Colour.White;

    protected override void OnLateUpdate() => Material.Common.Set(Uniform, new Vector4(1 - Colour.R, 1 - Colour.G, 1 - Colour.B, 0));

    protected override void OnDisabled() => Material.Common.Set(Uniform, Vector4.Zero);
}
