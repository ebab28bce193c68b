/*
 * Draws the panes of the team window, its frame and its two tabs. The corner lists share one
 * space, the window's, so that neighbouring panes fit together along slanted gaps. Sprites
 * measures a pane's bounding box, moves the canvas so that window coordinates still hold inside
 * the sprite, and has Picture fill the stone. Picture lays light and shade by fractions of the
 * box, but the lower band by window coordinates, so that it runs on from pane to pane.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// The window of the team menu and its tabs. Each pane is a sprite of its bounding box, and its corners are the touch area:
/// scenes/Character_Top.xml has both from here.
/// </summary>
public sealed class TeamWindow : IKit
{
    /// <summary>
    /// Height also tells Picture which panes are tall, so it has to equal the lower end of the
    /// corner lists.
    /// </summary>
    const float Width = 1058, Height = 364;

    // The shapes of the panes, from the window's upper left.
    static readonly Dot[] Large = [(14, 0), (470, 0), (426, 364), (14, 364), (0, 350), (0, 14)];
    /// <summary>
    /// The left side continues the line that Middle takes from (478, 0) to (434, 364), and Low1
    /// picks it up at (454, 200). Moving one corner means moving the others on that line, or the
    /// gap of 8 beside Large becomes uneven.
    /// </summary>
    static readonly Dot[] TopLeft = [(478, 0), (822, 0), (800, 180), (455, 192)];
    static readonly Dot[] TopRight = [(830, 0), (1044, 0), (1058, 14), (1058, 171), (808, 180)];
    static readonly Dot[] Low1 = [(454, 200), (700, 191), (680, 364), (434, 364)];
    static readonly Dot[] Low2 = [(708, 191), (886, 185), (868, 364), (688, 364)];
    static readonly Dot[] Low3 = [(894, 185), (1058, 179), (1058, 350), (1044, 364), (876, 364)];
    static readonly Dot[] WideLow = [(454, 200), (799, 188), (778, 364), (434, 364)];
    static readonly Dot[] RightLow = [(807, 188), (1058, 179), (1058, 350), (1044, 364), (786, 364)];
    static readonly Dot[] Middle = [(478, 0), (822, 0), (778, 364), (434, 364)];
    static readonly Dot[] Right = [(830, 0), (1044, 0), (1058, 14), (1058, 350), (1044, 364), (786, 364)];

    /// <summary>
    /// Names become sprite names with team_ before them, and "deck" is also compared in Sprites to
    /// decide who gets the people. Panes of different groups may share corners, as deck, subcards
    /// and store do.
    /// </summary>
    static readonly (string Name, Dot[] Corners, string Colour)[] Panes =
    [
        ("deck", Large, "#2f7fe0"), ("powerup", TopLeft, "#f2843c"), ("traits", TopRight, "#7f62e8"),
        ("boosters", Low1, "#1fa98c"), ("unboost", Low2, "#4a5fc0"), ("sale", Low3, "#d8567e"),
        ("subcards", Large, "#1fa98c"), ("subpowerup", TopLeft, "#f2843c"), ("medals", TopRight, "#7f62e8"),
        ("subexchange", WideLow, "#d8567e"), ("subclear", RightLow, "#4a5fc0"),
        ("store", Large, "#2f7fe0"), ("takeout", Middle, "#1fa98c"), ("extend", Right, "#7f62e8"),
    ];

    public string Atlas => "team";
    public string[] Sources => ["tools/Builder/Art/People", Cast.PeopleFile, Cast.PosesFile];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        var cast = new Cast(top);
        foreach (var (name, corners, colour) in Panes)
        {
            // The box starts empty at the upper left corner and is then stretched by Right and
            // Bottom. TopRight gives 808 to 1058 and 0 to 180, a sprite of 250 by 180.
            var box = SKRect.Create(corners.Min(c => c.X), corners.Min(c => c.Y), 0, 0);
            box.Right = corners.Max(c => c.X);
            box.Bottom = corners.Max(c => c.Y);
            yield return new($"team_{name}", box.Width, box.Height, g => g.At(-box.Left, -box.Top, () =>
                g.Stone(corners, Tone.Hex(colour), planes: () => Picture(g, box, Tone.Hex(colour), name == "deck" ? cast : null)))) { Margin = 4 };
        }
        yield return new("team_frame", 80, 80, g =>
        {
            // The cut corners end at 1 + 18 = 19, inside the border of 24, so they don't reach
            // into the middle part.
            g.Pane(Shape.Cut(1, 1, 78, 78, 18), Palette.Night, .94f);
            g.Seam(Shape.Cut(1, 1, 78, 78, 18), White, 1.3f, .75f);
        }) { Margin = 2, Border = (24, 24, 24, 24) };
        foreach (var (name, text) in new[] { ("tab_main", "メイン"), ("tab_sub", "助っ人") })
            foreach (var sprite in MissionMarks.TabSprites(name, text))
                yield return sprite;
    }

    /// <param name="cast">Given for the pane that shows people.</param>
    static void Picture(SKCanvas g, SKRect box, SKColor colour, Cast? cast)
    {
        const float bandTop = 250;
        // The exact comparison of floats holds because the corners are whole numbers: 364 - 0 for
        // a tall pane, 364 - 191 = 173 for Low1.
        bool isTall = box.Height == Height;
        // Turns fractions of the box into window coordinates: (0, 0) is its upper left, (1, 1) its
        // lower right.
        Dot At(float x, float y) => (box.Left + box.Width * x, box.Top + box.Height * y);
        g.Pane([At(0, 0), At(.62f, 0), At(.3f, .55f), At(0, .72f)], White, .16f);
        g.Pane([At(.3f, .55f), At(1, .4f), At(1, 1), At(.56f, 1)], colour.Deep(.6f), .3f);
        g.Glow(box.MidX, At(0, .34f).Y, box.Height * .5f, White, .3f);
        // People come before the band, which then covers their lower parts.
        if (cast != null)
            People(g, cast);
        if (!isTall)
            return;
        // Takes x in the window, not in the pane, so the slope goes on across the gaps: 258 at x =
        // 0, about 247 at Large's right end of 470 and 234 at 1058.
        float Edge(float x) => bandTop + 8 - 24 * x / Width;
        g.Pane([(box.Left, Edge(box.Left)), (box.Right, Edge(box.Right)), At(1, 1), At(0, 1)], colour.Deep(.42f), .96f);
        g.Seam([(box.Left, Edge(box.Left)), (box.Right, Edge(box.Right))], White, 2);
    }

    static void People(SKCanvas g, Cast cast)
    {
        g.Seam(Shape.Ring(230, 136, 118, 48), White, 1.6f, .7f);
        // The last one stands in front, which is why the larger figure in the middle closes the
        // list.
        foreach (var (id, mood, x, y, scale) in new[]
        {
            ("toma", "laugh", 96f, 160f, .54f), ("kanon", "smile", 352, 160, .54f), ("nagi", "smile", 226, 152, .62f),
        })
        {
            var person = cast.People[id];
            g.At(x, y, () => g.Contour(3.4f, new Figure(person, person.Stand, Mood.All[mood]).Draw), scale);
        }
    }
}
