using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// The game's name in cut glass. It stands on a waterline: the big characters left, the long word and the English name right of
/// them, all on one base line. 760 units wide, the base line at y 150.
/// </summary>
public static class Logo
{
    public const float Width = 760, Height = 176, Base = 150;

    public static void Draw(SKCanvas g)
    {
        var big = Letters("天鏡", 8, Base - 18, 152, .004f);
        var word = Letters("アカデミア", 320, Base - 56, 87, .03f);
        SKPath[] all = [big, word];
        g.Shadow(new Shape(big), .5f, 6, 7);
        g.Shadow(new Shape(word), .5f, 6, 7);
        foreach (var path in all)
            g.Seam(new Shape(path), Palette.Night, 15);
        g.Seam(new Shape(big), White, 4);
        g.Seam(new Shape(word), White, 6);
        Cut(g, big, (150, 40), Base - 140, Base, 3, 1.6f);
        Cut(g, word, (540, 20), Base - 124, Base - 42, 5, 2.2f);
        English(g);
    }

    static SKPath Letters(string text, float x, float y, float size, float grow)
    {
        using var font = new SKFont(Brush.Bold, size);
        using var path = font.GetTextPath(text, new SKPoint(x, y));
        // The font's bold is light for a name. Only the open letters can grow: the mirror has too many strokes.
        using var paint = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = size * grow, StrokeJoin = SKStrokeJoin.Miter };
        using var grown = paint.GetFillPath(path) ?? throw new InvalidOperationException("The letters have no outline");
        return grown.Simplify();
    }

    /// <summary>Panes of glass in the shape of letters: bright above, deep below, bevelled against the light.</summary>
    static void Cut(SKCanvas g, SKPath letters, Dot light, float top, float bottom, int seed, float bevel) =>
        g.Inside(new Shape(letters), () =>
    {
        SKColor[] ramp = [White, Tone.Hex("#dffaff"), Tone.Hex("#9eeaf8"), Tone.Hex("#58c4f0"), Tone.Hex("#3a8fe2"), Tone.Hex("#4a63d4"),
            Tone.Hex("#6a4fd0")];
        Glasswork.Window(g, light, [0, 40, 80, 130, 190, 260, 360, 480], 14, seed, (_, chance, middle) =>
            ramp[Math.Clamp((int)((middle.Y - top) / (bottom - top) * ramp.Length + (chance - .5f) * 2.2f), 0, ramp.Length - 1)], .8f, .5f);
        // Bevels: what faces the light is white, what turns away is deep.
        g.At(-1.6f, -1.8f, () => g.Seam(new Shape(letters), "#2b37a0", bevel * 1.6f, .55f));
        g.At(1.2f, 1.4f, () => g.Seam(new Shape(letters), White, bevel, .85f));
    });

    static void English(SKCanvas g)
    {
        const string Name = "GLASS TIDE";
        const float Size = 37, Left = 330, Right = 744;
        float natural = Brush.TextWidth(Name, Size), gap = (Right - Left - natural) / (Name.Length - 1.6f), x = Left;
        foreach (char letter in Name)
        {
            string text = letter.ToString();
            g.Text(text, x, Base - 11, Size, White, SKTextAlign.Left, Palette.Night, 9);
            x += Brush.TextWidth(text, Size) + (letter == ' ' ? gap * .4f : gap);
        }
        x = Left;
        foreach (char letter in Name)
        {
            string text = letter.ToString();
            g.Text(text, x, Base - 11, Size, Fill.Along((0, Base - 38), (0, Base - 10), (0, White), (.5f, Tone.Hex("#ffe9b0")),
                (.5f, Palette.Gold), (1, Tone.Hex("#fff0c0"))), SKTextAlign.Left);
            x += Brush.TextWidth(text, Size) + (letter == ' ' ? gap * .4f : gap);
        }
    }
}
