using SkiaSharp;

namespace GlassTide.Builder.Art;

public static class Jewel
{
    /// <summary>A small cut stone, standing on its tip.</summary>
    public static void Gem(this SKCanvas g, float x, float y, float r, Fill fill, float alpha = 1)
    {
        Dot[] stone = [(x, y - r * 1.3f), (x + r, y), (x, y + r * 1.3f), (x - r, y)];
        g.Pane(stone, fill, alpha);
        g.Pane([stone[0], stone[1], (x, y)], SKColors.White, .45f * alpha);
        g.Pane([stone[0], (x, y), stone[3]], SKColors.White, .75f * alpha);
        g.Pane([(x, y), stone[2], stone[3]], Palette.Night, .22f * alpha);
        g.Seam(stone, SKColors.White, MathF.Max(.8f, r * .12f), alpha);
    }
}
