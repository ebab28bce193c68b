using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace GlassTide.Engine;

/// <summary>A colour with alpha, channels 0 to 1, not premultiplied. Written as #RRGGBB or #RRGGBBAA.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(0, 0, 0, 0);

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Colour Lerp(Colour a, Colour b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>Bytes r, g, b, a from the lowest up, colour multiplied by alpha: what the GPU's blending expects.</summary>
    public uint Premultiplied() => Packed(1, false);

    public static bool TryParse(string text, out Colour colour)
    {
        colour = White;
        return text.StartsWith('#') && TryParseDigits(text.AsSpan(1), out colour);
    }

    /// <summary>RRGGBB or RRGGBBAA.</summary>
    internal static bool TryParseDigits(ReadOnlySpan<char> digits, out Colour colour)
    {
        colour = White;
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint rgba))
            return false;
        if (digits.Length == 6)
            rgba = rgba << 8 | 0xff;
        colour = new Colour((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);
        return true;
    }

    public static Colour Parse(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"\"{text}\" is no colour: write #RRGGBB or #RRGGBBAA");

    public override string ToString() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>
    /// The same with its alpha multiplied, for every quad. With <paramref name="glow"/> its light is added to what lies below
    /// instead of covering it: premultiplied with alpha 0.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal uint Packed(float alpha, bool glow)
    {
        var channels = Vector128.Create(R, G, B, glow ? 0 : 1) * (A * alpha) * 255 + Vector128.Create(0.5f);
        var whole = Vector128.ConvertToInt32Native(Vector128.ClampNative(channels, Vector128<float>.Zero, Vector128.Create(255f)));
        var halves = Vector128.Narrow(whole, whole);
        return Vector128.Narrow(halves, halves).AsUInt32().ToScalar();
    }

    static uint Byte(float channel) => (uint)(Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}
