/*
 * Draws small signs for the interface from flat planes: coloured stones, the five element signs, a
 * badge and a coin. Sprites hands out named sprites whose lambdas call Hex, Sign, Dot and Coin, so
 * a sprite's size and the coordinates in its drawing method have to agree. Hex and Coin take a
 * centre and a radius and can be placed on other canvases, while Sign and Dot have fixed
 * coordinates. Later planes cover earlier ones, so the order of the calls is part of the picture.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Six-sided stones that carry an icon, element signs, medals and marks.</summary>
public sealed class Stones : IKit
{
    /// <summary>
    /// The name becomes part of the sprite's name, as in stone_tide, so renaming a row renames the
    /// sprite.
    /// </summary>
    static readonly (string Name, SKColor Colour)[] Tones =
    [
        ("tide", Palette.Tide), ("magic", Tone.Hex("#e0559a")), ("military", Palette.Military.Main), ("spirit", Tone.Hex("#1fa98c")),
        ("light", Tone.Hex("#f0b93a")), ("darkness", Tone.Hex("#7f62e8")), ("gold", Palette.Gold), ("milk", Tone.Hex("#e6ecfc")),
        ("azure", Tone.Hex("#2f7fe0")), ("coral", Palette.Coral), ("off", Palette.Off),
    ];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, colour) in Tones)
            yield return new($"stone_{name}", 60, 60, g => Hex(g, 30, 30, 28.5f, colour)) { Margin = 6 };
        for (int i = 0; i < 5; i++)
        {
            // A for loop has one i for all its turns, so a lambda that caught i and ran later
            // would see a later value, 5 after the last turn. The copy keeps each sprite's own
            // number.
            int number = i;
            yield return new($"attribute0{i + 1}", 40, 40, g => Sign(g, number)) { Margin = 2 };
        }
        yield return new("badge_new", 26, 28, g => Dot(g)) { Margin = 2 };
        yield return new("medal_on", 32, 32, g => Coin(g, 16, 16, 14.4f)) { Margin = 2 };
    }

    public static void Hex(SKCanvas g, float x, float y, float radius, SKColor colour)
    {
        // Around (30, 30) a radius of 28.5 keeps the ring's corners between 1.5 and 58.5, within
        // the 60 by 60 sprite.
        var edge = Shape.Ring(x, y, radius);
        g.Shadow(edge, .45f, 3, 2.6f);
        g.Stone(edge, colour, radius * .16f, 2, () =>
        {
            // The light plane's right side leans from x + .3 radius at the top to x - .5 radius at
            // the foot: 38.55 to 15.75 for the stones above.
            g.Pane([(x - radius, y - radius), (x + radius * .3f, y - radius), (x - radius * .5f, y + radius), (x - radius, y + radius)],
                White, .14f);
            g.Pane([(x + radius, y + radius * .1f), (x + radius, y + radius), (x - radius * .2f, y + radius)], colour.Deep(.6f), .2f);
        });
    }

    /// <summary>
    /// The element signs differ in outline, not only in colour: star, drop, shield, sun and moon stay apart at the size of a
    /// letter and for eyes that don't see the colours.
    /// </summary>
    public static void Sign(SKCanvas g, int number)
    {
        // One number picks both colour and outline, so the order of Palette.Elements and of the
        // cases must stay in step. Numbers run from 0 to 4.
        var colour = Palette.Elements[number].Main;
        Shape shape = number switch
        {
            0 => Shape.Star(20, 20, 19, 8.5f),
            1 => "M20 1L31 17C38 28 31 39 20 39C9 39 2 28 9 17Z",
            2 => "M4 5L20 1L36 5L34 26L20 39L6 26Z",
            3 => Shape.Star(20, 20, 19, 13.2f, 8),
            _ => "M27 2C10 2 2 13 3 23C4 34 14 39 22 38C30 37 36 32 38 26C27 30 18 24 18 15C18 9 21 5 27 2Z",
        };
        // The order builds the rim: white 2.6 wide over dark 4.4 leaves .9 of dark on either side,
        // and the pane then covers the inner halves. What remains outside is 1.3 of white and .9
        // of dark.
        g.Seam(shape, colour.Deep(.75f), 4.4f);
        g.Seam(shape, White, 2.6f);
        g.Pane(shape, Fill.Down(0, 40, colour.Light(.12f), colour.Deep(.16f)));
        // The planes below reach past the outline, some to the sprite's corners, and are cut to it
        // here.
        g.Inside(shape, () =>
        {
            switch (number)
            {
                case 0:
                    // Facets needs the very star of the outline above. If one is changed without
                    // the other, the facets no longer meet the rim.
                    Facets(Shape.Star(20, 20, 19, 8.5f));
                    g.Pane(Shape.Star(20, 20, 8, 3), White);
                    break;
                case 1:
                    g.Pane([(20, 0), (20, 40), (2, 40), (2, 16)], White, .32f);
                    g.Pane([(20, 22), (40, 26), (30, 40), (20, 40)], colour.Deep(.5f), .5f);
                    g.Pane("M20 12L26 22C29 29 25 32 20 32C15 32 11 29 14 22Z", White, .94f);
                    break;
                case 2:
                    g.Pane([(20, 0), (20, 40), (0, 30), (0, 0)], White, .3f);
                    g.Pane([(20, 18), (40, 14), (40, 40), (20, 40)], colour.Deep(.5f), .5f);
                    g.Pane([(20, 9), (27.500f, 19), (20, 30), (12.5f, 19)], White, .96f);
                    break;
                case 3:
                    Facets(Shape.Star(20, 20, 19, 13.2f, 8));
                    g.Pane(Shape.Ring(20, 20, 8, 8, 22.5f), White);
                    break;
                default:
                    g.Pane([(0, 0), (30, 0), (14, 20), (0, 26)], White, .34f);
                    g.Pane([(10, 26), (40, 24), (40, 40), (16, 40)], colour.Deep(.5f), .55f);
                    break;
            }
        });
        // The moon's star sits in the hollow of the crescent, outside its outline, so it has to be
        // drawn after the clip has ended.
        if (number == 4)
        {
            g.Seam(Shape.Star(29.5f, 13, 7.5f, 2.8f), colour.Deep(.75f), 3);
            g.Pane(Shape.Star(29.5f, 13, 7.5f, 2.8f), White);
        }

        void Facets(Dot[] star)
        {
            for (int i = 0; i < star.Length; i++)
            {
                // The modulo joins the last corner to the first. Taking away (20, 20) makes the
                // middle of the edge a direction from the star's centre.
                Dot a = star[i], b = star[(i + 1) % star.Length], middle = (a + b) * .5f - new Dot(20, 20);
                // Light falls from above and a little from the left, and the .25 sets neighbouring
                // facets apart. An edge straight above the centre gives 1 - .25 = .75 at an even
                // i, hence Light(.45); one straight below gives -1.25, hence Deep(.525).
                float lit = -(middle.X * .5f + middle.Y) / middle.Length + (i % 2 == 0 ? -.25f : .25f);
                g.Pane([(20, 20), a, b], lit > 0 ? colour.Light(lit * .6f) : colour.Deep(-lit * .42f));
            }
        }
    }

    static void Dot(SKCanvas g)
    {
        g.Shadow(Shape.Ring(13, 14, 12), .4f, 1.5f, 1.5f);
        // The white ring of 13 under the coloured one of 10.8 leaves a rim of 2.2.
        g.Pane(Shape.Ring(13, 14, 13), White);
        g.Pane(Shape.Ring(13, 14, 10.8f), Fill.Down(4, 25, Palette.New.Light(.14f), Palette.New.Deep(.08f)));
        g.Pane([(13, 3.2f), (3.6f, 8.6f), (3.6f, 17)], White, .25f);
    }

    /// <summary>An eight-sided cut coin.</summary>
    public static void Coin(SKCanvas g, float x, float y, float radius, SKColor? colour = null)
    {
        var tone = colour ?? Palette.Gold;
        // Eight corners lie 45 degrees apart, so the turn by half a step, 22.5, puts a flat side
        // on top instead of a corner.
        var edge = Shape.Ring(x, y, radius, 8, 22.5f);
        g.Stone(edge, tone, radius * .24f, 1.6f);
        // This ring lies outside the stone's edge: medal_on's radius of 14.4 puts its corners at
        // 15.7, of the 16 there are to the sprite's border.
        g.Seam(Shape.Ring(x, y, radius * 1.09f, 8, 22.5f), tone.Deep(.5f), 1);
        // The dark star is slightly larger and .8 lower than the white one laid over it, and so
        // shows as its shadow.
        g.Pane(Shape.Star(x, y, radius * .58f, radius * .22f), tone.Deep(.4f), .5f);
        g.Pane(Shape.Star(x, y - .8f, radius * .56f, radius * .21f), White);
    }
}
