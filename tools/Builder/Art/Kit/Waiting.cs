/*
 * Draws two pictures, a ferry and a lighthouse, each as a sprite that passes its drawing method to
 * Contour. The ferry is put together from entries of Things.All, the lighthouse from flat planes,
 * and in both the later parts cover the earlier.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>What passes the time on the loading screen. Both stand on the lower edge.</summary>
public sealed class Waiting : IKit
{
    public string[] Sources => ["tools/Builder/Art/Cards"];

    public string Atlas => "waiting";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        yield return new("ferry", 260, 180, g => g.Contour(2, Ferry)) { Margin = 2 };
        yield return new("lighthouse", 150, 230, g => g.Contour(2, Lighthouse)) { Margin = 2 };
    }

    /// <summary>The last boat home: a light at the bow, and the cat who never misses it.</summary>
    static void Ferry(SKCanvas g)
    {
        // The pole ends at (194, 72), just where the lantern is placed, so the two have to move
        // together. The boat comes last and covers what reaches down into it.
        g.Seam("M176 146C178 102 176 78 194 72", "#b98a5a", 4);
        g.At(194, 72, () => Things.All["lantern"](g), .26f);
        g.At(96, 146, () => Things.All["cat"](g), .42f);
        g.At(128, 153, () => Things.All["boat"](g), .27f);
    }

    static void Lighthouse(SKCanvas g)
    {
        g.Pane([(6, 230), (24, 206), (62, 196), (112, 202), (146, 230)], "#3a4c96");
        g.Pane([(62, 196), (112, 202), (146, 230), (84, 230)], "#26367a");
        g.Pane([(54, 204), (62, 84), (92, 84), (100, 204)], "#f6f8ff");
        // The shaded half starts at x = 78, the middle of the tower's top.
        g.Pane([(78, 204), (78, 84), (92, 84), (100, 204)], "#b9c6ee");
        // The stripe's corners follow the tower's taper: at y = 160 its left side is at 54 + 8 *
        // 44 / 120, about 57.
        g.Pane([(57, 160), (59, 130), (95, 130), (97, 160)], Palette.Coral);
        g.Pane([(78, 160), (78, 130), (95, 130), (97, 160)], Palette.Coral.Deep(.3f));
        g.Pane([(54, 84), (100, 84), (96, 76), (58, 76)], "#5b6fc0");
        // The glow lies over the tower but under the panes of the lamp, which therefore keep their
        // full colour.
        g.Glow(77, 62, 60, Tone.Hex("#ffdf8a"), .9f);
        g.Pane([(63, 76), (63, 50), (91, 50), (91, 76)], "#fff3c4");
        g.Pane([(77, 76), (77, 50), (91, 50), (91, 76)], "#ffc95c");
        g.Pane([(56, 50), (77, 30), (98, 50)], Palette.Coral);
        g.Pane([(77, 30), (98, 50), (77, 50)], Palette.Coral.Deep(.3f));
    }
}
