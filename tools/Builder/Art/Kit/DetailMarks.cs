/*
 * Describes the sprites of the details atlas: tabs, tags and bases that differ in colour alone,
 * and single pictures for the team view. The coloured ones come from small tables of name and
 * colour that are passed to a shared painter; the others have a painter each, whose numbers are
 * fitted to the size given in Sprites.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The sprites of the card detail, the character detail and the sub-card editor.</summary>
public sealed class DetailMarks : IKit
{
    /// <summary>
    /// Half the side of the halo's sprite and also the centre of its rings, so picture and size
    /// change together.
    /// </summary>
    const float HaloRadius = 250;

    public string Atlas => "details";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, colour) in new[] { ("azure", "#3f8fe0"), ("magic", "#d8568e"), ("spirit", "#1fa98c") })
            yield return new($"team_tab_{name}", 104, 100, g => StripTab(g, Tone.Hex(colour))) { Margin = 2 };
        foreach (var (name, colour) in new[] { ("spirit", Tone.Hex("#1fa98c")), ("darkness", Palette.Violet), ("light", Palette.Gold) })
            yield return new($"team_tag_{name}", 80, 26, g => Tag(g, colour)) { Margin = 2, Border = (16, 8, 16, 8) };
        foreach (var (name, colour) in new[] { ("magic", Palette.Azure), ("sp", Palette.Magic.Main) })
            yield return new($"attributebase_{name}", 52, 32, g => g.Stone(Shape.Cut(0, 0, 52, 32, 8), colour, 3, 1.4f)) { Margin = 2 };
        yield return new("team_halo", 2 * HaloRadius, 2 * HaloRadius, Halo);
        yield return new("team_floor_ring", 150, 36, FloorRing) { Margin = 2 };
        yield return new("team_slot", 120, 186, Slot) { Margin = 2 };
        yield return new("team_speed_bed", 224, 20, SpeedBed);
    }

    static void StripTab(SKCanvas g, SKColor colour) =>
        g.Stone([(14, 0), (104, 0), (84, 100), (14, 100), (0, 86), (0, 14)], colour, 5, 2, () => g.Pane([(0, 0), (64, 0), (30, 100), (0, 100)], White, .14f));

    static void Tag(SKCanvas g, SKColor colour) => g.Stone([(9, 0), (80, 0), (71, 26), (0, 26)], colour, 3, 1.6f);

    static void Halo(SKCanvas g)
    {
        const int stones = 24;
        // The large stars reach 11 out from this radius of 238, to 249, and so stay within the 250
        // without a margin.
        const float radius = HaloRadius - 12;
        g.Seam(Shape.Ring(HaloRadius, HaloRadius, radius, 96), White, 1.2f, .5f);
        g.Seam(Shape.Ring(HaloRadius, HaloRadius, radius - 12, 96), White, 2.6f, .85f);
        for (int i = 0; i < stones; i++)
        {
            // Of the 24 stones, 15 degrees apart, each third is large and golden: 8 large and 16
            // small.
            bool isLarge = i % 3 == 0;
            float size = isLarge ? 11 : 5;
            var at = Dot.Round(HaloRadius, HaloRadius, radius, i * 360f / stones);
            g.Pane(Shape.Star(at.X, at.Y, size, size * .55f), isLarge ? Palette.Gold : White);
        }
    }

    static void FloorRing(SKCanvas g)
    {
        // A unit circle stretched to 73 by 16 round (75, 18). It ends 2 inside the sprite, which
        // leaves room for the outer 1.5 of the seam.
        Dot[] oval = [.. Shape.Ring(0, 0, 1, 48).Select(dot => new Dot(75 + 73 * dot.X, 18 + 16 * dot.Y))];
        g.Pane(oval, White, .2f);
        g.Seam(oval, White, 3);
    }

    static void Slot(SKCanvas g)
    {
        var edge = Shape.Cut(1, 1, 118, 184, 10);
        g.Pane(edge, Palette.Abyss, .7f);
        // Both the effect and the paint hold native Skia objects; they are released when the
        // method ends, after the path is drawn.
        using var dashes = SKPathEffect.CreateDash([8, 5], 0);
        using var paint = new SKPaint { Color = Tone.Hex("#8fe9f5"), IsStroke = true, StrokeWidth = 1.6f, IsAntialias = true, PathEffect = dashes };
        g.DrawPath(((Shape)edge).Path, paint);
    }

    static void SpeedBed(SKCanvas g)
    {
        // Ten bars, 15.2 wide with gaps of 6.8. The last starts at 198 and ends at 224, just the
        // width of the sprite.
        for (int x = 0; x < 220; x += 22)
            g.Pane([(x + 10.8f, 0), (x + 26, 0), (x + 15.2f, 20), (x, 20)], "#c4cfee");
    }
}
