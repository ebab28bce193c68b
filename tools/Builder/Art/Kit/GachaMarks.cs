/*
 * Describes the sprites of the gacha atlas: a side picture, the tabs, two ribbons, and the pane
 * and poster of the stamp sheet. Tab paints every state of a tab from a height offset and colours,
 * while Poster layers a glass window, a laughing figure and a band within one clip. The sizes are
 * constants because the sprites and their painters both need them.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The gacha screen's tabs, the ribbons of its banners and the pieces of its stamp sheet.</summary>
public sealed class GachaMarks : IKit
{
    const float TabWidth = 112, TabHeight = 44, PosterWidth = 306, PosterHeight = 390, PaneWidth = 200, PaneHeight = 120;

    /// <summary>The beginnings of the tabs' names: in the tutorial, and otherwise.</summary>
    static readonly int[] TabSets = [2, 4];

    static readonly (string Name, string Text)[] Tabs =
        [("tab_special", "とくべつ"), ("tab_event", "イベント"), ("tab_ticket", "引換券"), ("tab_normal", "ふつう")];

    public string Atlas => "gacha";
    public string[] Sources => ["tools/Builder/Art/Places/Glasswork.cs", .. Light.Sources];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        yield return SideView.Sprite(top, "side_gacha", "kanon", "wave", "laugh", "", (250, 258), .76f);
        // Two sets of four tabs in three states make 24 sprites. The two sets differ only in the
        // number that begins the name; their pictures are alike.
        foreach (int set in TabSets)
            foreach (var (name, text) in Tabs)
            {
                // The chosen tab starts at 0 and the others at 6, so it stands 6 higher on the
                // same base.
                yield return Tab($"{set}_{name}_on", text, 0, Palette.Gold, Palette.OnGold, null);
                yield return Tab($"{set}_{name}_off", text, 6, Tone.Hex("#3c4c9c"), Tone.Hex("#dfe8ff"), Palette.Night);
                yield return Tab($"{set}_{name}_disable", text, 6, Tone.Hex("#2a3468"), Palette.Off, null);
            }
        yield return ScreenMarks.Ribbon("gacha_bargain", "無料", Palette.New, 14);

        // Pale, to be tinted.
        yield return new("gacha_ribbon", 80, 26, g => g.Stone([(8, 0), (80, 0), (72, 26), (0, 26)], Tone.Hex("#e4e8f4"), 2, 1.4f))
            { Margin = 2, Border = (16, 6, 16, 6) };
        yield return new("sheet_pane", PaneWidth, PaneHeight, g => g.Stone(Shape.Cut(0, 0, PaneWidth, PaneHeight, 8), Tone.Hex("#e4e8f4"), 6, 2,
            () => g.Pane([(0, 0), (130, 0), (40, PaneHeight), (0, PaneHeight)], White, .3f))) { Margin = 2 };
        // The cast is loaded inside the callback, so listing the sprites does not need it.
        yield return new("sheet_poster", PosterWidth, PosterHeight, g => Poster(g, new Cast(top).People["nagi"])) { Margin = 4 };
    }

    static KitSprite Tab(string name, string text, float y, SKColor colour, SKColor ink, SKColor? outline) => new(name, TabWidth, TabHeight, g =>
    {
        g.Stone([(14, y), (TabWidth - 14, y), (TabWidth - 6, y + 8), (TabWidth, TabHeight), (0, TabHeight), (6, y + 8)], colour, 3.4f, 1.8f,
            () => g.Pane([(0, y), (56, y), (34, TabHeight), (0, TabHeight)], White, .14f));
        // The text follows the middle of the visible tab: its height is 29 for the chosen one and
        // 32 for the others.
        g.Text(text, TabWidth / 2, (y + TabHeight) / 2 + 7, 19, ink, outline: outline, width: 4);
    }) { Margin = 2 };

    static void Poster(SKCanvas g, Person host)
    {
        SKColor dawn = Tone.Hex("#fff0c0"), dusk = Tone.Hex("#d86aa8");
        var edge = Shape.Cut(0, 0, PosterWidth, PosterHeight, 12);
        g.Inside(edge, () =>
        {
            // The outermost ring of 320 reaches past the farthest corners, which are about 293
            // from the centre.
            Glasswork.Window(g, (PosterWidth / 2, 140), [0, 50, 100, 150, 210, 320], 11, 7,
                (distance, chance, _) => dawn.Mix(dusk, Math.Clamp(distance / 220 + (chance - .5f) * .3f, 0, 1)), seamAlpha: .4f);
            g.At(PosterWidth / 2, 218, () => g.Contour(3.4f, new Figure(host, host.Stand, Mood.All["laugh"]).Draw), .82f);
            // Painted after the figure, to cover whatever of it reaches below the slanted line.
            g.Pane([(0, 296), (PosterWidth, 284), (PosterWidth, PosterHeight), (0, PosterHeight)], "#7a2468");
            g.Seam([(0, 296), (PosterWidth, 284)], White, 2);
        });
        g.Seam(edge, Tone.Hex("#b04a90"), 4);
    }
}
