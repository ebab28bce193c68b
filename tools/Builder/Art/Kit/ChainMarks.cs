/*
 * Paints a single picture for the battle atlas: a six-cornered glass frame, built up from a wide
 * dark seam to narrow bright ones, with a gem on each corner.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The frame round a fighter that may join a chain.</summary>
public sealed class ChainMarks : IKit
{
    public string[] Sources => [];

    public string Atlas => "battle";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        yield return new("link_frame", 156, 176, Frame);
    }

    static void Frame(SKCanvas g)
    {
        // Radius 80 round (78, 88) leaves at least 8 free above and below, enough for the gems,
        // which reach 7 past their corners.
        var edge = Shape.Ring(78, 88, 80, 6, 0);
        g.Pane(edge, Palette.Azure, .14f);
        g.Seam(edge, Palette.Night.Fade(.45f), 6.5f);
        g.Seam(edge, White, 3.2f);
        g.Seam(Shape.Ring(78, 88, 72, 6, 0), Tone.Hex("#9fe8ff").Fade(.75f), 1.2f);
        foreach (var corner in edge)
        {
            Dot[] gem = [(corner.X, corner.Y - 7), (corner.X + 4.5f, corner.Y), (corner.X, corner.Y + 7), (corner.X - 4.5f, corner.Y)];
            g.Pane(gem, "#7fe9f5");
            g.Seam(gem, White, 1.2f);
        }
    }
}
