/*
 * Describes small light effects, mostly in plain white so that a tint gives them their colour.
 * Simple shapes are drawn right in the callbacks of Sprites, while those built from several layers
 * have their own methods. Coordinates are fixed to the sprite sizes given in Sprites, so a size
 * and its drawing must change together. Mote is the exception: it takes position, radius and
 * colour from its caller.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>White shapes for tinting: what drifts, glints and flies.</summary>
public sealed class Lights : IKit
{
    public IEnumerable<KitSprite> Sprites(string top)
    {
        // Borders of 3 on 8 pixels leave a 2 by 2 middle to stretch.
        yield return new("white", 8, 8, g => g.Pane(Shape.Box(0, 0, 8, 8), White)) { Border = (3, 3, 3, 3) };
        yield return new("glow", 64, 64, g => g.Glow(32, 32, 32, White));
        yield return new("halo", 64, 64, Halo);
        // The grain is one and a half radii tall each way: 7.4 gives 11.1, which just fits the 12
        // above and below the centre.
        yield return new("mote", 16, 24, g => Mote(g, 8, 12, 7.4f, White.Mix(Palette.Mist, .5f)));
        yield return new("sliver", 96, 6, g => g.Pane([(0, 3), (40, 0), (96, 3), (52, 6)], White));
        yield return new("raindrop", 4, 80, g => g.Pane([(2, 0), (4, 66), (2, 80), (0, 66)], Fill.Down(0, 80, White.Fade(0), White)));
        yield return new("shard", 28, 40, Shard) { Margin = 1 };
        yield return new("glint", 64, 64, Glint);
        yield return new("streak", 160, 24, Streak);
        yield return new("ring", 96, 96, Ring) { Margin = 2 };
    }

    /// <summary>A cut grain of light.</summary>
    public static void Mote(SKCanvas g, float x, float y, float radius, SKColor colour, float alpha = 1)
    {
        g.Pane([(x, y - radius * 1.5f), (x + radius, y), (x, y + radius * 1.5f), (x - radius, y)], colour, alpha);
        // A second, whiter pane over the upper right quarter makes the grain look cut.
        g.Pane([(x, y - radius * 1.5f), (x + radius, y), (x, y)], White, alpha * .8f);
    }

    /// <summary>A glow without its faint outer part, which costs a machine without a GPU most of the pixels.</summary>
    static void Halo(SKCanvas g) => g.Pane(Shape.Box(0, 0, 64, 64), Fill.Around((32, 32), 32, White, White.Fade(.49f), White.Fade(.2f), White.Fade(0)));

    static void Shard(SKCanvas g)
    {
        g.Pane([(10, 0), (28, 12), (19, 40), (0, 24)], White, .9f);
        // The two tinted facets meet at the inner corner (13, 20) and leave the upper right and
        // lower left of the pane white.
        g.Pane([(10, 0), (13, 20), (0, 24)], "#c4d0f0", .8f);
        g.Pane([(13, 20), (28, 12), (19, 40)], "#dde6fa", .8f);
        g.Seam([(10, 0), (28, 12), (19, 40), (0, 24)], White, 1.4f);
    }

    static void Glint(SKCanvas g)
    {
        g.Glow(32, 32, 20, White, .8f);
        g.Pane(Shape.Star(32, 32, 32, 2.6f), White);
        // The smaller star is turned by 45 degrees, so its rays fall between the long ones.
        g.Pane(Shape.Star(32, 32, 14, 2.6f, 4, 45), White, .7f);
    }

    /// <summary>Runs over the main button.</summary>
    static void Streak(SKCanvas g)
    {
        // Both ends fade to nothing, so no upright edge shows while the streak moves.
        g.Pane(Shape.Box(0, 0, 160, 24), Fill.Along((0, 0), (160, 0), White.Fade(0), White.Fade(.55f), White.Fade(0)));
        g.Pane([(70, 0), (92, 0), (84, 24), (62, 24)], White, .6f);
    }

    static void Ring(SKCanvas g)
    {
        g.Seam(Shape.Ring(48, 48, 46, 12), White, 2.4f);
        g.Seam(Shape.Ring(48, 48, 40, 12), White, 1, .6f);
    }
}
