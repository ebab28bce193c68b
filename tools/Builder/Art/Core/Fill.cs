using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>What a pane is filled with: a colour (just write it) or a gradient.</summary>
public readonly struct Fill
{
    readonly SKColor colour;
    readonly SKShader? shader;

    Fill(SKColor colour, SKShader? shader) => (this.colour, this.shader) = (colour, shader);

    public static implicit operator Fill(SKColor colour) => new(colour, null);
    public static implicit operator Fill(string hex) => new(Tone.Hex(hex), null);

    /// <summary>From the height <paramref name="y0"/> down to <paramref name="y1"/>, evenly through the colours.</summary>
    public static Fill Down(float y0, float y1, params SKColor[] colours) => Along((0, y0), (0, y1), colours);

    public static Fill Along(Dot from, Dot to, params SKColor[] colours) =>
        new(SKColors.White, SKShader.CreateLinearGradient(from, to, colours, SKShaderTileMode.Clamp));

    /// <summary>With a place (0 to 1) for each colour; two colours at one place make a hard edge.</summary>
    public static Fill Along(Dot from, Dot to, params (float At, SKColor Colour)[] stops) => new(SKColors.White,
        SKShader.CreateLinearGradient(from, to, [.. stops.Select(s => s.Colour)], [.. stops.Select(s => s.At)], SKShaderTileMode.Clamp));

    /// <summary>From the middle outwards.</summary>
    public static Fill Around(Dot middle, float radius, params SKColor[] colours) =>
        new(SKColors.White, SKShader.CreateRadialGradient(middle, radius, colours, SKShaderTileMode.Clamp));

    public SKPaint Paint() => new() { IsAntialias = true, Color = colour, Shader = shader };
}
