/*
 * Draws eight-sided medals and the small pictures on them. SubMedal builds the coin and takes the
 * picture as an action; Teacup, Oar, Paw, Stamp, Bookmark and Drop are such actions, bound to a
 * name and a colour in the table All. They draw around (0, 0) in the coin's own units, so a
 * picture has to fit into the ring of radius 20.5.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Coins with a picture: those that raise helper cards, and those for who came home.</summary>
public sealed partial class Items
{
    static void SubMedal(SKCanvas g, SKColor colour, Action<SKCanvas> picture)
    {
        var edge = Shape.Ring(0, 0, 28, 8, 22.5f);
        g.Stone(edge, colour, 4.5f, 0, () => g.Pane([(-28, -28), (6, -28), (-14, 28), (-28, 28)], White, .2f));
        g.Seam(Shape.Ring(0, 0, 20.5f, 8, 22.5f), White, 1, .6f);
        // The picture is drawn twice, first as a deepened silhouette moved by 1 and 1.2, then
        // plainly above it, so it must come out the same each time.
        g.At(1, 1.2f, () => g.Silhouette(colour.Deep(.55f), picture));
        picture(g);
    }

    static void Teacup(SKCanvas g)
    {
        g.Pane([(-10, -6), (10, -6), (8, 14), (-8, 14)], White);
        g.Pane([(2, -6), (10, -6), (8, 14), (3, 14)], "#f5d9c8");
        // At y = 0 the cup's side stands at 10 - 2 * 6 / 20 = 9.4, which gives the band its width
        // of 18.8.
        g.Pane(Shape.Box(-9.4f, 0, 18.8f, 3), "#e0764a");
        g.Seam(Shape.Smooth([(-4, -9), (-6, -12), (-3, -15)], false), White, 2);
        g.Seam(Shape.Smooth([(4, -9), (2, -12), (5, -15)], false), White, 2);
    }

    static void Oar(SKCanvas g) => g.At(0, 0, () =>
    {
        g.Pane(Shape.Box(-1.8f, -17, 3.6f, 22), White);
        g.Pane([(-5, 2), (0, -1), (5, 2), (4, 16), (0, 18), (-4, 16)], White);
        g.Pane([(0, -1), (5, 2), (4, 16), (0, 18)], "#c9e2f8");
        g.Pane(Shape.Box(-4, -18, 8, 3.4f), White);
    }, turn: 40);

    static void Paw(SKCanvas g)
    {
        g.Pane([(-8, 12), (-9, 5), (-4, -1), (4, -1), (9, 5), (8, 12), (3, 11), (-3, 11)], White);
        foreach (var (x, y) in new[] { (-11f, -3f), (-4.5f, -9f), (4.5f, -9f), (11f, -3f) })
            g.Pane(Shape.Ring(x, y, 4, 6), White);
    }

    static void Stamp(SKCanvas g)
    {
        // The discs go down before the sheet, whose edges at -14 and 14 cover their inner halves
        // and leave teeth 2 units high.
        for (int i = 0; i < 5; i++)
        {
            g.Pane(Shape.Ring(-10 + i * 5, -14, 2, 8), White);
            g.Pane(Shape.Ring(-10 + i * 5, 14, 2, 8), White);
        }
        g.Pane(Shape.Box(-12, -14, 24, 28), White);
        g.Pane(Shape.Box(-9, -11, 18, 22), "#7fc4ee");
        g.Pane([(-9, 4), (-3, 1), (3, 4), (9, 1), (9, 11), (-9, 11)], "#2f6fb8");
        g.Pane([(-8, -3), (-2, -6), (0, -3), (2, -6), (8, -3), (0, 0)], White);
    }

    static void Bookmark(SKCanvas g) => g.At(0, 0, () =>
    {
        g.Pane([(-6, -12), (6, -12), (6, 16), (0, 11), (-6, 16)], White);
        g.Pane([(0, -12), (6, -12), (6, 16), (0, 11)], "#ffd9e8");
        g.Pane(Shape.Ring(0, -7, 2, 6), "#c94a8a");
        g.Seam(Shape.Smooth([(0, -8), (4, -14), (-2, -18)], false), White, 2);
    }, turn: 14);

    static void Drop(SKCanvas g)
    {
        g.Pane("M0 -17L10 0C14 9 7 15 0 15C-7 15 -14 9 -10 0Z", White);
        // The right half repeats the outline's first commands and closes along x = 0; change both
        // paths together.
        g.Pane("M0 -17L10 0C14 9 7 15 0 15Z", "#c4f2ea");
        g.Pane([(-5, 2), (0, -3), (5, 2), (5, 9), (-5, 9)], "#ffc95c");
        g.Pane(Shape.Box(-1.5f, 4, 3, 5), "#c9782a");
    }
}
