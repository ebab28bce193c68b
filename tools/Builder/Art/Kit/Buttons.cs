/*
 * Yields each colour of button released and pressed, and one disabled button. All of them come
 * from Cut, which works out its corners and bevels from the size it is given and can therefore
 * draw other sizes too. Button adds the common size, margin and border.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Emerald-cut buttons: eight bevels around a split table. Good for heights from 40 to 64.</summary>
public sealed class Buttons : IKit
{
    static readonly (string Name, SKColor Colour)[] Kinds =
    [
        ("gold", Tone.Hex("#ffcf62")), ("azure", Palette.Azure), ("milk", Tone.Hex("#eef3ff")),
        ("coral", Tone.Hex("#ff7280")), ("emerald", Tone.Hex("#2fbf97")), ("violet", Palette.Violet), ("slate", Tone.Hex("#8793c0")),
    ];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, colour) in Kinds)
        {
            yield return Button($"button_{name}", g => Cut(g, 120, 52, colour, false, name == "milk"));
            yield return Button($"button_{name}_pressed", g => Cut(g, 120, 52, colour, true, name == "milk"));
        }
        yield return Button("button_disabled", g => g.Faded(.8f, () => Cut(g, 120, 52, Palette.Off, false, false, .4f)));
    }

    /// <summary>
    /// The border of 22 by 18 encloses corners and bevels; the table's split at y 26 falls into the
    /// middle between them.
    /// </summary>
    static KitSprite Button(string name, Action<SKCanvas> draw) => new(name, 120, 52, draw) { Margin = 12, Border = (22, 18, 22, 18) };

    public static void Cut(SKCanvas g, float w, float h, SKColor colour, bool pressed, bool pale, float shadow = .5f)
    {
        // At height 52 the corner is 12 (13.5 before the limit) and the bevel 6.76; at 40 they are
        // 10.4 and 5.2.
        float cut = MathF.Min(12, h * .26f), bevel = MathF.Max(4, h * .13f);
        var edge = Shape.Cut(0, 0, w, h, cut);
        // The smaller corner keeps the diagonal bevels about as wide as the straight ones, some
        // 1.1 times.
        var table = Shape.Cut(bevel, bevel, w - 2 * bevel, h - 2 * bevel, cut - bevel * .45f);
        // From the top edge clockwise. Pressed, the light falls on the opposite bevels.
        SKColor[] bevels = pressed
            ? [colour.Deep(.42f), colour.Deep(.3f), colour, colour, colour.Light(.4f), colour.Light(.2f), colour.Deep(.2f),
                colour.Deep(.3f)]
            : [colour.Light(.62f), colour, colour.Deep(.24f), colour.Deep(.4f), colour.Deep(.46f), colour.Deep(.3f), colour,
                colour.Light(.4f)];
        // A pressed button casts no shadow, so it seems to lie flat.
        if (!pressed)
            g.Shadow(Shape.Cut(2, 0, w - 4, h, cut), shadow);
        g.Pane(edge, colour);
        // Edge and table must list their eight points in the same order, as each bevel joins equal
        // indices; % 8 closes the round.
        for (int i = 0; i < 8; i++)
            g.Pane([edge[i], edge[(i + 1) % 8], table[(i + 1) % 8], table[i]], bevels[i]);
        // Two stops at .5 make a hard split across the table; pressed, it is one soft gradient,
        // darker at the top.
        g.Pane(table, pressed
            ? Fill.Down(0, h, colour.Deep(.22f), colour.Deep(.05f))
            : Fill.Along((0, 0), (0, h), (0, colour.Light(.26f)), (.5f, colour), (.5f, colour.Deep(.1f)), (1, colour.Deep(.06f))));
        g.Seam(table, White, 1, pressed ? .35f : .7f);
        g.Seam(edge, White, pale ? 1.2f : 1.8f);
        // White on a pale stone would be lost, so a blue line goes around the outside.
        if (pale)
            g.Seam(Shape.Cut(-1.2f, -1.2f, w + 2.4f, h + 2.4f, cut + .6f), "#7f92cc", 1.2f);
    }
}
