/*
 * Fills the window of a radio room with an underwater view, through the hooks that RadioRoom
 * leaves to its subclasses. Outside clips to the window outline, then paints water, beams, fish,
 * bubbles and weed over each other in that order. Fixed seeds and remainders scatter the shapes,
 * so the view repeats from run to run.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>昔の放送室, which the spring tide has kept: the sea stands in its window, and nothing is on air.</summary>
public sealed class SunkenStudio : RadioRoom
{
    static readonly SKColor[] Sea = [.. "#9fe8f0 #58c0dc #3492c4 #2a70ac #235292 #1d3a78 #182a62 #121c4a".Split(' ').Select(Tone.Hex)];

    public override string Id => "area_studio";

    protected override bool IsLive => false;

    protected override void Outside(SKCanvas g, Hour hour, Dot[] window) => g.Inside(window, () =>
    {
        // Uses its own Sea ramp, so the water ignores the hour.
        Glasswork.Sky(g, (560, 20), Sea, 41, 74);
        // Light from far above.
        foreach (var (x, wide) in new[] { (430f, 34f), (540, 60), (690, 30), (800, 44) })
            g.Pane([(x, 60), (x + wide, 60), (x + wide * 2.4f - 60, 320), (x - 80, 320)], Fill.Down(60, 320, White.Fade(.34f), White.Fade(0)));
        var chance = new Random(5);
        // Each fish takes three draws in argument order: x, y, size. An extra draw would move all
        // later fish.
        for (int i = 0; i < 7; i++)
            Fish(g, 400 + chance.NextSingle() * 460, 110 + chance.NextSingle() * 110, .7f + chance.NextSingle() * .9f);
        for (int i = 0; i < 22; i++)
        {
            // Remainders scatter the bubbles: i = 7 gives 581 % 560 = 21, so x is 371.
            float x = 350 + i * 83 % 560, y = 90 + i * 47 % 200, r = 2 + i * 5 % 7;
            g.Seam(Shape.Ring(x, y, r, 8), White, 1.3f, .7f);
            g.Pane(Shape.Ring(x - r * .3f, y - r * .3f, r * .3f, 6), White, .8f);
        }
        foreach (var (x, high) in new[] { (360f, 90f), (392, 130), (840, 110), (884, 150), (910, 90) })
            g.Pane(Shape.Smooth([(x - 8, 330, true), (x - 16, 310 - high * .4f), (x + 6, 310 - high * .7f), (x - 2, 310 - high, true),
                (x + 16, 310 - high * .66f), (x + 2, 310 - high * .34f), (x + 10, 330, true)]), Tone.Hex("#1f8f8c"), .8f);
    });

    static void Fish(SKCanvas g, float x, float y, float size) => g.At(x, y, () =>
    {
        g.Pane([(-14, 0), (0, -7), (12, 0), (0, 7)], Tone.Hex("#d8f6ff"), .85f);
        g.Pane([(-14, 0), (0, 7), (12, 0)], Tone.Hex("#7fc4ee"), .7f);
        // The tail is on the right, so the fish swims left.
        g.Pane([(10, 0), (21, -7), (21, 7)], Tone.Hex("#a8e4f8"), .8f);
    }, size);
}
