using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>All sprites of the interface, a band for each group, on night and on milk.</summary>
sealed class KitSheet : ISheet
{
    const float Width = 1600, Gap = 14;

    public string Name => "kit";

    public SKImage Draw(string top)
    {
        float height = Lay(null, top);
        return Picture.Draw(Width, height, g => Lay(g, top));
    }

    static float Lay(SKCanvas? g, string top)
    {
        g?.Pane(Shape.Box(0, 0, Width, 20000), Palette.Sea.Mix(Palette.Night, .5f));
        float y = 20;
        foreach (var kit in Kits.All().Where(kit => kit.Atlas != "title")) // it has a sheet of its own
        {
            g?.Text(kit.GetType().Name, 20, y + 18, 18, Palette.Glass, SKTextAlign.Left);
            y += 30;
            float x = 20, line = 0;
            foreach (var sprite in kit.Sprites(top))
            {
                float w = sprite.Width + 2 * sprite.Margin, h = sprite.Height + 2 * sprite.Margin;
                float place = MathF.Max(w, Brush.TextWidth(sprite.Name, 10, false));
                if (x + place > Width - 20)
                    (x, y, line) = (20, y + line + 24, 0);
                if (g != null)
                {
                    // Drawn aside: glows on so large a sheet would take minutes.
                    using var picture = Picture.Draw(w, h, sprite.DrawAll);
                    g.DrawImage(picture, SKRect.Create(x, y, w, h), new SKSamplingOptions(SKFilterMode.Linear));
                }
                g?.Text(sprite.Name, x, y + h + 11, 10, White, SKTextAlign.Left, bold: false);
                x += place + Gap;
                line = MathF.Max(line, h);
            }
            y += line + 36;
        }
        return y;
    }
}
