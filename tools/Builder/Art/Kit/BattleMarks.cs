/*
 * Yields the small signs of a fight: states as octagons, moods as speech bubbles, pennants and a
 * shut eye for single fighters, and dropped cards. Tables give name, icon and colour, and Sprites
 * binds each row to one of the drawing methods. State, Pennant and Mood pass through Icon, which
 * reads an SVG below top when the sprite is drawn, so a wrong icon name shows only then. Most
 * shapes start with a wide dark line that the lighter shape covers, leaving a rim that stands out
 * from any background.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What stands beside a fighter: what strengthens or weakens him, the card that an enemy drops.</summary>
public sealed class BattleMarks : IKit
{
    static readonly SKColor Up = Tone.Hex("#f5a83a"), Down = Tone.Hex("#5f6ee0"), Own = Palette.Azure, Foe = Tone.Hex("#b45ae0");

    /// <summary>
    /// Arrow is 1 for up, -1 for down and 0 for none; State also moves the icon by it. Icon is a
    /// file name without its ending, Name is the sprite's.
    /// </summary>
    static readonly (string Name, string Icon, SKColor Colour, int Arrow)[] States =
    [
        ("agl_up", "speed", Up, 1), ("agl_down", "speed", Down, -1), ("def_up", "defence", Up, 1), ("def_down", "defence", Down, -1),
        ("atk_up", "attack", Up, 1), ("atk_down", "attack", Down, -1), ("pause", "pause", Down, 0), ("sleep", "moon", Down, 0),
        ("ref_party", "refresh", Own, 0), ("ref_enemy", "refresh", Foe, 0), ("spref_party", "skill", Own, 0),
        ("spref_enemy", "skill", Foe, 0),
        ("dmgref_party", "attack", Own, 0), ("dmgref_enemy", "attack", Foe, 0), ("dra_hp", "heart", Palette.Coral, 0),
        ("dra_sp", "star", Palette.Gold, 0),
        ("sp_linkok", "chain", Palette.Gold, 0),
        ("regeneration", "heal", Palette.Emerald, 0), ("poison", "heart", Tone.Hex("#8a3fc4"), -1), ("reraise", "sun", Palette.Coral, 0),
        ("anti", "defence", Palette.Emerald, 0), ("anti_down", "defence", Own, 0), ("no_special", "lock", Palette.New, 0),
    ];

    static readonly (string Name, string Icon)[] Moods = [("normal", "heart"), ("atk", "attack"), ("def", "defence"), ("agl", "speed")];

    /// <summary>
    /// All but the rainbow repeat the colours of the card backs in BattleHud; keep the two tables
    /// alike.
    /// </summary>
    static readonly (string Name, string Main, string Light, string Deep)[] Drops =
    [
        ("cad_copper", "#c9835a", "#ffd9ba", "#9a5540"), ("cad_silver", "#9aa9d0", "#f2f6ff", "#6f80b4"),
        ("cad_gold", "#e0a236", "#fff3c4", "#b8741c"),
        ("card_crystal", "#5fc4f0", "#f0fdff", "#3f7fe0"), ("card_legend", "#ff9ad0", "#ffffff", "#8d6bff"),
        ("cad_rainbow", "#9cf0c4", "#fff2b0", "#ff9ab4"),
    ];

    /// <summary>
    /// The icons are read from this folder, so the pictures depend on its files as well as on the
    /// code.
    /// </summary>
    public string[] Sources => ["content/art/icons"];

    public string Atlas => "battle";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, icon, colour, arrow) in States)
            yield return new(name, 36, 36, g => State(g, top, icon, colour, arrow)) { Margin = 3 };
        // Two sprites for each mood, such as "atk_up_mental" and "atk_down_mental".
        foreach (var (name, icon) in Moods)
            foreach (int way in new[] { 1, -1 })
                yield return new($"{name}_{(way > 0 ? "up" : "down")}_mental", 40, 40, g => Mood(g, top, icon, way)) { Margin = 3 };

        // Who must not fall, whom the quest is after, and whom nobody aims at.
        yield return new("mark_captain", 60, 60, g => Pennant(g, top, "crown", Palette.Gold)) { Margin = 6 };
        yield return new("mark_target", 60, 60, g => Pennant(g, top, "target", Palette.Coral)) { Margin = 6 };
        yield return new("mark_hidden", 96, 50, ShutEye) { Margin = 6 };

        foreach (var (name, main, light, deep) in Drops)
            yield return new(name, 56, 72, g => Drop(g, Tone.Hex(main), Tone.Hex(light), Tone.Hex(deep))) { Margin = 4 };
    }

    static void State(SKCanvas g, string top, string icon, SKColor colour, int arrow)
    {
        var edge = Shape.Ring(18, 18, 17, 8, 22.5f);
        // Only the outer half of this line, 2.2 units, stays visible once the stone lies on top.
        g.Seam(edge, colour.Deep(.7f), 4.4f);
        g.Stone(edge, colour, 3, 1.8f);
        // With an arrow the icon moves up and left, from (18, 18) to (16, 17), to make room at the
        // lower right.
        Icon(g, top, icon, arrow == 0 ? 18 : 16, arrow == 0 ? 18 : 17, .46f, colour);
        if (arrow == 0)
            return;
        // The arrow's head reaches x 36, the sprite's edge, and its dark rim goes 1.8 further into
        // the margin of 3.
        g.At(28, 27, () =>
        {
            Dot[] head = [(0, -8), (8, 0), (3, 0), (3, 7), (-3, 7), (-3, 0), (-8, 0)];
            // Down is the same arrow with y mirrored, so one list of points serves both.
            if (arrow < 0)
                head = [.. head.Select(p => new Dot(p.X, -p.Y))];
            g.Seam(head, Palette.Night, 3.6f);
            g.Pane(head, arrow > 0 ? "#fff3c4" : "#bfe4ff");
        });
    }

    /// <summary>A pennant on its rod: a hexagon would look like something to press.</summary>
    static void Pennant(SKCanvas g, string top, string icon, SKColor colour)
    {
        Dot[] cloth = [(10, 5), (50, 5), (50, 58), (30, 46), (10, 58)];
        g.Seam(cloth, Palette.Night, 5);
        g.Pane(cloth, Fill.Down(5, 58, colour, colour.Deep(.35f)));
        // Lightens the left half only, which makes a fold down the middle.
        g.Inside(cloth, () => g.Pane([(10, 5), (30, 5), (30, 46), (10, 58)], White, .12f));
        Icon(g, top, icon, 30, 25, .62f, colour);
        // The rod comes last, as it has to cover the upper edge of the cloth.
        g.Seam("M4 5 L56 5", Palette.Night, 8);
        g.Seam("M4 5 L56 5", White, 4);
    }

    /// <summary>A lid like a lying crescent moon, and its lashes.</summary>
    static void ShutEye(SKCanvas g)
    {
        const string Lid = "M4 3C22 30 74 30 92 3C82 43 14 43 4 3Z", Lashes = "M11 19L3 28 M28 31L22 43 M48 34V48 M68 31L74 43 M85 19L93 28";
        // Both dark lines come before both light shapes; otherwise the lid's rim would cut across
        // the lashes. Each rim is 3 units: (11 - 5) / 2 at the lashes, half of 6 at the lid.
        g.Seam(Lashes, Palette.Night, 11);
        g.Seam(Lid, Palette.Night, 6);
        g.Seam(Lashes, Palette.Glass, 5);
        g.Pane(Lid, Palette.Milk);
    }

    /// <summary>A spirit lifted or sunk by what somebody said: a speech bubble.</summary>
    static void Mood(SKCanvas g, string top, string icon, int way)
    {
        // Up and down differ in nothing but this colour.
        var colour = way > 0 ? Palette.Magic.Main : Tone.Hex("#6a78c4");
        Dot[] bubble = [(8, 1), (32, 1), (39, 8), (39, 24), (32, 31), (22, 31), (14, 39), (14, 31), (8, 31), (1, 24), (1, 8)];
        g.Seam(bubble, colour.Deep(.7f), 4.4f);
        g.Pane(bubble, Fill.Down(0, 36, colour.Light(.3f), colour));
        g.Inside(bubble, () => g.Pane([(0, 0), (24, 0), (10, 34), (0, 34)], White, .2f));
        g.Seam(bubble, White, 1.8f);
        Icon(g, top, icon, 20, 16, .5f, colour);
    }

    static void Icon(SKCanvas g, string top, string name, float x, float y, float size, SKColor colour)
    {
        string file = Path.Combine(top, $"content/art/icons/{name}.svg");
        // Icons count as 48 units square, so 24 * size leads from the middle to the corner. At
        // size .46 and x 16 the drawing starts at 4.96.
        g.At(x - 24 * size, y - 24 * size, () =>
        {
            // The dark copy goes first and shifted, as a shadow. Its shift is scaled too: 1.4
            // becomes .64 at size .46.
            g.At(1.4f, 2, () => g.Silhouette(colour.Deep(.65f), c => Icons.Draw(c, file)));
            Icons.Draw(g, file);
        }, size);
    }

    /// <summary>
    /// Everything is painted on c, the canvas that Contour hands over, so that the outline follows
    /// the finished card.
    /// </summary>
    static void Drop(SKCanvas g, SKColor main, SKColor light, SKColor deep) => g.Contour(2, c =>
    {
        var edge = Shape.Cut(2, 2, 52, 68, 7);
        c.Pane(edge, Fill.Along((0, 0), (56, 72), main, light, main, light, deep));
        var table = Shape.Cut(7, 7, 42, 58, 5);
        c.Pane(table, main.Deep(.35f));
        c.Inside(table, () =>
        {
            // The rim at radius 50 lies beyond the table's corners, about 36 from the middle, so
            // ten triangles fill the table and the clip trims them. Steps of 3 through five tones
            // keep neighbours apart, the last and the first included.
            var rim = Shape.Ring(28, 36, 50, 10, 9);
            SKColor[] tones = [main, deep, main.Light(.25f), main.Deep(.25f), deep.Light(.2f)];
            for (int i = 0; i < 10; i++)
                c.Pane([(28, 36), rim[i], rim[(i + 1) % 10]], tones[i * 3 % 5]);
        });
        c.Seam(table, White, 1, .8f);
        c.Pane(Shape.Star(28, 36, 19, 6), White);
        c.Pane(Shape.Star(28, 36, 10, 4, 4, 45), light);
    });
}
