using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// The menu of the home screen: one window of six panes that share crooked leads. Each pane is a sprite of its bounding box, and
/// its corners are the touch area: templates/home_window.xml has both from here.
/// </summary>
public sealed class HomeWindow : IKit
{
    public const float Width = 470, Height = 372;

    /// <summary>Corners from the window's upper left; where the icon stands and how large.</summary>
    static readonly (string Name, string Colour, Dot[] Corners, Dot Icon, float Size)[] Panes =
    [
        ("mission", "#2f7fe0", [(14, 0), (282, 0), (250, 196), (0, 176), (0, 14)], (128, 62), 1.7f),
        ("event", "#f2843c", [(290, 0), (456, 0), (470, 14), (470, 168), (259, 193)], (372, 52), 1.2f),
        ("gacha", "#e0559a", [(0, 184), (248, 204), (196, 372), (14, 372), (0, 358)], (62, 276), 1.6f),
        ("commu", "#1fa98c", [(257, 202), (357, 190), (336, 372), (205, 372)], (286, 264), 1.2f),
        ("shop", "#7f62e8", [(365, 189), (470, 176), (470, 270), (355, 280)], (414, 216), .92f),
        ("friend", "#d8567e", [(354, 288), (470, 278), (470, 358), (456, 372), (345, 372)], (410, 316), .88f),
    ];

    public string[] Sources => ["content/art/icons"];

    public string Atlas => "home";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // The screen changes the gacha's pane by name: in a fever it turns to gold.
        var pictures = Panes.Select(pane => (pane.Name == "gacha" ? "button_gacha" : $"home_{pane.Name}", pane))
            .Append(("button_gacha2", Array.Find(Panes, pane => pane.Name == "gacha") with { Colour = "#f2a93c" }));
        foreach (var (picture, (name, colour, corners, icon, size)) in pictures)
        {
            float left = corners.Min(c => c.X), up = corners.Min(c => c.Y), w = corners.Max(c => c.X) - left,
                h = corners.Max(c => c.Y) - up;
            yield return new(picture, w, h, g => g.At(-left, -up, () =>
            {
                Pane(g, corners, Tone.Hex(colour), left, up, w, h);
                g.At(icon.X - 24 * size, icon.Y - 24 * size, () =>
                {
                    string file = Path.Combine(top, $"content/art/icons/{name}.svg");
                    g.At(1.2f, 2.2f, () => g.Silhouette(Tone.Hex(colour).Deep(.6f).Fade(.6f), c => Icons.Draw(c, file)));
                    Icons.Draw(g, file);
                }, size);
            })) { Margin = 4 };
        }
        yield return new("home_frame", Width + 20, Height + 20, g =>
        {
            g.Pane(Shape.Cut(7, 7, Width + 6, Height + 6, 16), Palette.Night, .88f);
            g.Seam(Shape.Cut(3, 3, Width + 14, Height + 14, 18), White, 1.3f, .75f);
        }) { Margin = 4 };
    }

    static void Pane(SKCanvas g, Dot[] corners, SKColor colour, float x, float y, float w, float h) =>
        g.Stone(corners, colour, planes: () =>
    {
        g.Pane([(x, y), (x + w * .62f, y), (x + w * .3f, y + h * .55f), (x, y + h * .72f)], White, .16f);
        g.Pane([(x + w * .62f, y), (x + w, y), (x + w, y + h * .4f), (x + w * .3f, y + h * .55f)], White, .05f);
        g.Pane([(x + w * .3f, y + h * .55f), (x + w, y + h * .4f), (x + w, y + h), (x + w * .56f, y + h)], colour.Deep(.6f), .3f);
    });
}
