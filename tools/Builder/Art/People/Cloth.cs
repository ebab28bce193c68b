using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// One cloth as flat planes: itself, lit, in shade, in deep shade. Bright cloth takes the sea's blue for shade, never grey.
/// </summary>
public sealed class Cloth
{
    public Cloth(SKColor colour)
    {
        Base = colour;
        float light = (colour.Red * .3f + colour.Green * .59f + colour.Blue * .11f) / 255;
        float sea = MathF.Max(0, light - .55f) * 1.7f;
        Shade = colour.Deep(.26f).Mix(Tone.Hex("#93a6fb"), sea * .8f);
        Deep = colour.Deep(.5f).Mix(Tone.Hex("#5f72e2"), sea * .8f);
        Lit = colour.Light(.42f);
        Bright = light > .84f;
    }

    public Cloth(SKColor colour, SKColor lit, SKColor shade, SKColor deep) => (Base, Lit, Shade, Deep, Smooth) = (colour,
        lit, shade, deep, true);

    public static implicit operator Cloth(string hex) => new(Tone.Hex(hex));

    /// <summary>Skin: it throws no folds.</summary>
    public static Cloth Of(SkinTones skin) => new(skin.Base, skin.Light, skin.Shade, skin.Nose);

    /// <summary>Too bright for a white seam: it gets one in its own shade.</summary>
    public bool Bright { get; }
    public bool Smooth { get; }
    public SKColor Base { get; }
    public SKColor Lit { get; }

    /// <summary>The sky's light on the edge that lies in shade.</summary>
    public SKColor Rim => Base.Mix(Tone.Hex("#a9dcff"), .62f);
    public SKColor Shade { get; }
    public SKColor Deep { get; }
}

public static class Sewing
{
    /// <summary>A piece of cloth with planes cut into it and a fine light seam around it.</summary>
    public static void Piece(this SKCanvas g, Shape shape, Fill fill, Action? planes = null, float seam = .75f, float width = 1.3f,
        SKColor? thread = null)
    {
        g.Pane(shape, fill);
        if (planes != null)
            g.Inside(shape, planes);
        if (seam > 0)
            g.Seam(shape, thread ?? SKColors.White, width, seam);
    }
}
