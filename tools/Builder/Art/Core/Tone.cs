using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Tones of a colour, computed in OKLab so that equal steps look equal. Light and shade of everything in the game come from
/// here: glass never darkens through grey.
/// </summary>
public static class Tone
{
    public static SKColor Hex(string hex) => SKColor.Parse(hex);

    /// <summary>Towards white by <paramref name="t"/>, 0 to 1.</summary>
    public static SKColor Light(this SKColor colour, float t) => colour.Mix(SKColors.White, t);

    /// <summary>The colour in its own shadow: darker, still saturated, the hue drawn towards violet blue.</summary>
    public static SKColor Deep(this SKColor colour, float t, float pull = 17)
    {
        var (l, a, b) = ToLab(colour);
        float chroma = MathF.Sqrt(a * a + b * b), hue = MathF.Atan2(b, a) * 180 / MathF.PI;
        float way = (-78 - hue + 540) % 360 - 180;
        way = MathF.Sign(way) * MathF.Min(MathF.Abs(way), MathF.Max(0, pull * t * 1.6f));
        float angle = (hue + way) * MathF.PI / 180, strength = chroma * (1 - t * .12f) + t * .035f;
        return FromLab((l * (1 - t * .62f), MathF.Cos(angle) * strength, MathF.Sin(angle) * strength), colour.Alpha);
    }

    public static SKColor Mix(this SKColor from, SKColor to, float t)
    {
        var (l0, a0, b0) = ToLab(from);
        var (l1, a1, b1) = ToLab(to);
        return FromLab((l0 + (l1 - l0) * t, a0 + (a1 - a0) * t, b0 + (b1 - b0) * t),
            (byte)MathF.Round(from.Alpha + (to.Alpha - from.Alpha) * t));
    }

    /// <summary>
    /// A thing's colour under coloured light, given as what white looks like there. <paramref name="keep"/> is how much of the
    /// thing's own hue remains.
    /// </summary>
    public static SKColor Under(this SKColor own, SKColor light, float keep = 1)
    {
        var (l, a, b) = ToLab(own);
        var (lightL, lightA, lightB) = ToLab(light);
        float chroma = MathF.Sqrt(a * a + b * b), lightChroma = MathF.Sqrt(lightA * lightA + lightB * lightB);
        float share = lightChroma / (lightChroma + chroma * keep + .001f);
        // Between two hues the way leads round the circle, not through its grey middle, and never through yellow green: a green
        // roof in the evening sun turns violet.
        float from = Turn(a, b), hue = (from + (Turn(lightA, lightB) - from) * share + Gap) * MathF.PI / 180;
        float strength = chroma * (1 - share * .4f) * MathF.Sqrt(lightL) + lightChroma * share * (.4f + l * .6f);
        return FromLab((l * lightL, MathF.Cos(hue) * strength, MathF.Sin(hue) * strength), own.Alpha);

        static float Turn(float a, float b) => (MathF.Atan2(b, a) * 180 / MathF.PI - Gap + 720) % 360;
    }

    const float Gap = 120;

    /// <summary>The same colour, <paramref name="alpha"/> (0 to 1) times as opaque.</summary>
    public static SKColor Fade(this SKColor colour, float alpha) => colour.WithAlpha((byte)MathF.Round(colour.Alpha * alpha));

    /// <summary>More (above 1) or less colourful at the same lightness.</summary>
    public static SKColor Vivid(this SKColor colour, float by)
    {
        var (l, a, b) = ToLab(colour);
        return FromLab((l, a * by, b * by), colour.Alpha);
    }

    static (float L, float A, float B) ToLab(SKColor c)
    {
        float r = Linear(c.Red), g = Linear(c.Green), b = Linear(c.Blue);
        float l = MathF.Cbrt(.4122214708f * r + .5363325363f * g + .0514459929f * b);
        float m = MathF.Cbrt(.2119034982f * r + .6806995451f * g + .1073969566f * b);
        float s = MathF.Cbrt(.0883024619f * r + .2817188376f * g + .6299787005f * b);
        return (.2104542553f * l + .793617785f * m - .0040720468f * s,
            1.9779984951f * l - 2.428592205f * m + .4505937099f * s,
            .0259040371f * l + .7827717662f * m - .808675766f * s);
    }

    static SKColor FromLab((float L, float A, float B) lab, byte alpha)
    {
        float l = Cube(lab.L + .3963377774f * lab.A + .2158037573f * lab.B);
        float m = Cube(lab.L - .1055613458f * lab.A - .0638541728f * lab.B);
        float s = Cube(lab.L - .0894841775f * lab.A - 1.291485548f * lab.B);
        return new SKColor(Byte(4.0767416621f * l - 3.3077115913f * m + .2309699292f * s),
            Byte(-1.2684380046f * l + 2.6097574011f * m - .3413193965f * s),
            Byte(-.0041960863f * l - .7034186147f * m + 1.707614701f * s), alpha);
    }

    static float Cube(float x) => x * x * x;

    static float Linear(byte channel)
    {
        float c = channel / 255f;
        return c <= .04045f ? c / 12.92f : MathF.Pow((c + .055f) / 1.055f, 2.4f);
    }

    static byte Byte(float c)
    {
        c = MathF.Max(0, c);
        c = c <= .0031308f ? 12.92f * c : 1.055f * MathF.Pow(c, 1 / 2.4f) - .055f;
        return (byte)MathF.Round(MathF.Min(1, c) * 255);
    }
}
