using System.Numerics;

namespace GlassTide.Engine;

/// <summary>A streak of light that runs over its rectangle from time to time: for the one main thing of a screen.</summary>
public sealed class Glint : Sprite
{
    /// <summary>Seconds that it takes.</summary>
    const float Length = 0.9f;

    public Glint() => Glow = true;

    /// <summary>Seconds from one to the next.</summary>
    public float Every { get; set; } = 6;

    public override void Draw(QuadList quads)
    {
        float part = (float)(Clock.RealNow % Every) / Length;
        if (part >= 1 || Look() is not { Texture.IsFreed: false } look)
            return;
        var (left, bottom, right, top) = Edges;
        float from = left - look.Width + (right - left + look.Width) * Curves.At(Curve.InOut, part);
        var painter = new SpritePainter(quads, look, Colour, Glow) { Cut = new Vector4(left, bottom, right, top) };
        painter.Sliced(from, bottom, from + look.Width, top, Vector4.Zero);
    }
}
