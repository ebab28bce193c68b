/*
 * Draws two materials, a heap of glowing sand in a shell and a splinter of mirror, each around its
 * own origin and from back to front.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>What the material cards show.</summary>
static partial class Things
{
    /// <summary>A heap of glowing sand in a scallop shell.</summary>
    static void Sand(SKCanvas g)
    {
        g.Piece([(-80, 8), (-46, -26), (-26, -30), (-2, -66), (24, -34), (46, -28), (80, 8)], "#ffc95c", () =>
        {
            g.Pane([(-80, 8), (-46, -26), (-26, -30), (-2, -66), (-18, 8)], "#ffe9a8");
            g.Pane([(-2, -66), (24, -34), (46, -28), (80, 8), (26, 8)], "#e89a34");
            g.Pane([(-2, -66), (-26, -30), (-8, -24)], SKColors.White, .8f);
        });
        // The shell follows the sand and hides its flat foot, which reaches down to y 8.
        g.Piece([(-100, 2), (100, 2), (86, 34), (52, 60), (0, 70), (-52, 60), (-86, 34)], "#ffd9e4", () =>
        {
            // rib takes -3, -1, 1 and 3, so strips 25 wide alternate with gaps of 25. They run
            // together at (0, 92), below the shell's edge at 70, which keeps them from meeting in
            // sight.
            for (int rib = -3; rib <= 3; rib += 2)
                g.Pane([(rib * 25, 0), (rib * 25 + 25, 0), (0, 92)], "#f08fb4", .6f);
        });
        foreach (var (x, y, size) in new[] { (-4f, -104f, 20f), (-56, -70, 13), (52, -78, 15), (84, -40, 8), (-88, -32, 8), (24, -136, 8) })
            g.Pane(Shape.Star(x, y, size, size * .3f), "#fff6c8");
    }

    /// <summary>A piece of the first mirror: a dawn lies in it, and the old frame still holds one side.</summary>
    static void Shard(SKCanvas g)
    {
        Dot[] edge = [(-34, -110), (38, -78), (66, -6), (30, 34), (22, 104), (-62, 38), (-70, -44)];
        // One colour for each of the seven corners above; a corner without its colour would make
        // sky[i] fail.
        string[] sky = ["#fff3c8", "#ffc07c", "#f58a9c", "#b48af0", "#6f8cf0", "#8fe3f0", "#e4fbff"];
        g.Piece(edge, "#ffffff", () =>
        {
            // Seven triangles around (-6, -8) fill the shard, the last closing back to corner 0.
            // The star drawn at the end covers the point where they meet.
            for (int i = 0; i < edge.Length; i++)
                g.Pane([(-6, -8), edge[i], edge[(i + 1) % edge.Length]], sky[i]);
            g.Pane([(0, -110), (26, -110), (-44, 80), (-70, 80)], SKColors.White, .4f);
        });
        // The first three points repeat the shard's left corners, so the frame fits without a gap;
        // change them in both places.
        g.Piece([(-34, -110), (-70, -44), (-62, 38), (-76, 30), (-85, -48), (-45, -120)], Brass.Base);
        g.Gem(-77, -46, 8, Hex("#f2405c"));
        g.Pane(Shape.Star(-6, -8, 34, 7), SKColors.White);
    }
}
