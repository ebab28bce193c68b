/*
 * Paints reward items for the class Items, one method for each kind. The methods draw round (0,
 * 0), so the caller has to place and scale the canvas first. Each works from back to front, with
 * flat panes for the body and lighter or darker ones over them as facets, so the order of the
 * calls is part of the picture. Tilted items are drawn upright within a turned canvas.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What duels, the dungeon and the recapture pay.</summary>
public sealed partial class Items
{
    static void Ribbon(SKCanvas g)
    {
        // The tails are laid down first, then the loops, then the knot of radius 7, which covers
        // the point (0, -8) where the loops meet.
        g.Pane([(-3, -4), (-19, 24), (-11, 21), (-7, 28), (3, -2)], "#2f6fd8");
        g.Pane([(3, -4), (19, 24), (11, 21), (7, 28), (-3, -2)], "#c42848");
        g.Pane([(0, -8), (-22, -24), (-28, -10), (-23, 5)], "#58a8f5");
        g.Pane([(0, -8), (-22, -24), (-19, -10)], "#b4e0ff");
        g.Pane([(0, -8), (22, -24), (28, -10), (23, 5)], "#f2405c");
        g.Pane([(0, -8), (22, -24), (19, -10)], "#ffa8b8");
        g.Pane(Shape.Ring(0, -8, 7), Palette.Gold);
        g.Pane([(0, -15), (0, -8), (-6, -5), (-6, -11)], White, .7f);
    }

    static void Laurel(SKCanvas g) => SubMedal(g, Tone.Hex("#f08a3c"), c =>
    {
        // Three chevrons, 9 apart. Each is 6 thick in the middle, so a gap of 3 remains: the first
        // ends at -10 and the next begins at -7.
        for (int i = 0; i < 3; i++)
            c.Pane([(0, -16 + i * 9), (12, -7 + i * 9), (12, -2 + i * 9), (0, -10 + i * 9), (-12, -2 + i * 9), (-12, -7 + i * 9)], White);
    });

    static void Lantern(SKCanvas g)
    {
        g.Seam(Shape.Ring(0, -22, 5, 8), "#b98a3a", 2.4f);
        g.Pane([(-15, -11), (15, -11), (19, 4), (13, 21), (-13, 21), (-19, 4)], "#ffe9a8");
        g.Pane([(4, -11), (15, -11), (19, 4), (13, 21), (4, 21)], "#ffc95c");
        g.Pane([(0, -7), (9, 7), (0, 18), (-9, 7)], "#ff8a4c");
        g.Pane([(0, 2), (4, 9), (0, 16), (-4, 9)], White);
        // Roof and foot are wider than the ends of the glass body and are painted over its edges.
        g.Pane([(-18, -11), (-8, -19), (8, -19), (18, -11)], "#c9782a");
        g.Pane([(-16, 21), (16, 21), (13, 27), (-13, 27)], "#a85f22");
    }

    /// <summary>The number under which a hat is kept.</summary>
    static void HatCheck(SKCanvas g) => g.At(0, 0, () =>
    {
        // The string comes before the tag, which hides its lower end.
        g.Seam(Shape.Smooth([(0, -20), (7, -29), (17, -26)], false), "#f2405c", 2.4f);
        g.Pane([(-11, -25), (11, -25), (20, -15), (20, 26), (-20, 26), (-20, -15)], "#fff6e4");
        g.Pane([(5, -25), (11, -25), (20, -15), (20, 26), (9, 26)], "#ecd9bc");
        g.Pane(Shape.Ring(0, -18, 3.4f, 8), "#c9782a");
        g.Pane([(-10, -9), (10, -9), (8.5f, 12), (-8.5f, 12)], "#4a3f9a");
        g.Pane([(3, -9), (10, -9), (8.5f, 12), (4, 12)], "#2a2468");
        // The hat's band is a little wider than the crown, 9.2 against about 9.1 at its upper
        // edge, so that no crown shows beside it.
        g.Pane([(-9.2f, 4), (9.2f, 4), (8.7f, 10), (-8.7f, 10)], "#ff4f96");
        g.Pane([(-16, 12), (16, 12), (12, 18), (-12, 18)], "#3b3184");
    }, turn: -9);

    static void NightBell(SKCanvas g)
    {
        g.Seam(Shape.Ring(0, -23, 4.6f, 8), "#b98a3a", 2.4f);
        // The clapper spans 16.5 to 27.5 and is painted before the bell, whose rim down to 20
        // leaves only the lower part in sight.
        g.Pane(Shape.Ring(0, 22, 5.5f, 8), "#8a4f1a");
        g.Pane([(-7, -18), (7, -18), (14, -6), (17, 13), (-17, 13), (-14, -6)], "#ffd35e");
        g.Pane([(-7, -18), (-1, -18), (-7, 13), (-17, 13), (-14, -6)], "#fff0b4");
        g.Pane([(5, -18), (7, -18), (14, -6), (17, 13), (9, 13)], "#f0a83c");
        g.Pane([(-23, 13), (23, 13), (19, 20), (-19, 20)], "#c9782a");
        g.Pane([(2, -9), (-5, -5), (-6, 3), (1, 8), (8, 6), (1, 3), (-1, -3)], "#3b3184");
    }

    /// <param name="corners">Of the bow, so that the keys differ in more than colour.</param>
    static void Key(SKCanvas g, SKColor metal, int corners) => g.At(0, 0, () =>
    {
        // The shaft begins at -8, beneath the bow that is painted later, so no gap opens between
        // them.
        g.Pane(Shape.Box(-3.5f, -8, 7, 40), metal);
        g.Pane(Shape.Box(0, -8, 3.5f, 40), metal.Deep(.3f));
        g.Pane([(3, 15), (14, 15), (14, 20), (9, 20), (9, 24), (14, 24), (14, 30), (3, 30)], metal.Deep(.15f));
        g.Stone(Shape.Ring(0, -17, 16, corners), metal, 3.5f, 0, () => g.Pane([(-16, -33), (4, -33), (-8, -1), (-16, -1)], White, .35f));
        // The hole takes the same number of corners as the bow, and so repeats its shape.
        g.Pane(Shape.Ring(0, -17, 5.5f, corners), metal.Deep(.6f));
    }, turn: -40);

    static void Notebook(SKCanvas g) => g.At(0, 0, () =>
    {
        // The pages lie 3 further right and down than the cover, which leaves a strip of them
        // visible at those two edges. The tabs stick out 5 beyond the pages.
        g.Pane(Shape.Box(-16, -22, 37, 48), "#fff6e4");
        g.Pane(Shape.Box(19, -14, 7, 7), "#f2405c");
        g.Pane(Shape.Box(19, -2, 7, 7), "#ffc95c");
        g.Pane(Shape.Box(-20, -25, 38, 48), "#2f9a84");
        g.Pane([(-20, -25), (6, -25), (-8, 23), (-20, 23)], White, .2f);
        g.Pane(Shape.Box(-20, -25, 6, 48), "#1d5f62");
        g.Pane(Shape.Box(-10, -17, 24, 16), White);
        // The text stands at 2, the middle of the label that runs from -10 to 14.
        g.Text("予習", 2, -5, 11, Tone.Hex("#1d5f62"));
    }, turn: -8);
}
