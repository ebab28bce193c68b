/*
 * Yields what the card screens lay over or behind their cards: titles as pictures of text, frames
 * and tags, round emblems and flat bars. Sprites holds the whole list and draws the simple ones on
 * the spot; the others have a method each, and Emblem is a local function because it needs top to
 * find its icon. Icon files are read only when an emblem is drawn. Sprites with a Border have
 * their corners or slants inside it.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The sprites of the card widget, the card list and the screens that strengthen and sell cards.</summary>
public sealed class CardMarks : IKit
{
    static readonly (string Name, string Text)[] Titles =
    [
        ("card_powup", "カード強化"), ("card_property", "特性強化"), ("subcard_powup", "助っ人強化"), ("sort_select", "ならべかえ"),
        ("tactics_select", "作戦をえらぶ"), ("filter_select", "フィルタ"), ("card_sale", "カード売却"), ("card_exchange", "カード交換"),
        ("subcard_exchange", "助っ人交換"),
    ];

    public string[] Sources => ["content/art/icons"];

    public string Atlas => "marks";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // The width is measured at size 32, the size of the drawing, so change both together. The
        // 8 extra units leave 4 on each side for the outline, which reaches 3 beyond the letters.
        foreach (var (name, text) in Titles)
            yield return new(name, Brush.TextWidth(text, 32) + 8, 40, g =>
                g.Text(text, 4, 32, 32, White, SKTextAlign.Left, Palette.Night, 6)) { Margin = 2 };
        yield return new("card_plinth", 48, 48, Plinth) { Margin = 2, Border = (14, 14, 14, 14) };
        yield return new("card_frame", 60, 60, Frame) { Margin = 6, Border = (22, 22, 22, 22) };
        yield return new("card_tag", 80, 40, g => g.Stone([(12, 0), (80, 0), (68, 40), (0, 40)], Tone.Hex("#3a78d4"), 4, 2))
            { Margin = 2, Border = (20, 8, 20, 8) };
        yield return new("card_tag_base", 80, 28, g => g.Stone([(9, 0), (80, 0), (71, 28), (0, 28)], Tone.Hex("#e0703a"), 3, 1.6f))
            { Margin = 2, Border = (16, 8, 16, 8) };
        yield return new("card_speed_bed", 194, 16, SpeedBed);
        yield return new("card_tick", 64, 64, Tick) { Margin = 6 };
        yield return Emblem("card_equip", Palette.Azure, "deck");
        yield return Emblem("card_locked", Tone.Hex("#e0557f"), "lock");
        yield return Emblem("card_unlocked", Palette.Off, "unlock");
        yield return Emblem("card_obtained", Tone.Hex("#d8962c"), "star");
        // The same colour and icon as "card_locked", under a second name.
        yield return Emblem("lock_mode", Tone.Hex("#e0557f"), "lock");
        yield return Emblem("normal_mode", Tone.Hex("#2fbf97"), "check");
        // The box reaches 2 units beyond both sides, so the sprite's left and right edges are full
        // colour and copies can stand side by side without a seam.
        yield return new("card_water", 8, 64, g => g.Pane(Shape.Box(-2, 0, 12, 64),
            Fill.Along((0, 0), (0, 64), (0, Palette.Sea.Fade(.62f)), (.7f, Tone.Hex("#131f58")), (1, Palette.Night))));
        yield return new("bar_bed_flat", 60, 10, g => FlatBar(g, Palette.Abyss, 0)) { Margin = 2, Border = (12, 0, 12, 0) };
        yield return new("bar_thumb_flat", 60, 10, g => FlatBar(g, Tone.Hex("#6fd3ee"), 2)) { Margin = 2, Border = (12, 0, 12, 0) };

        KitSprite Emblem(string name, SKColor colour, string icon) => new(name, 60, 60, g =>
        {
            Stones.Hex(g, 30, 30, 28.5f, colour);
            // 38 / 48 shrinks the icon to 38 units, and 11 + 19 = 30 puts it in the middle. Save
            // and Restore keep this scale from anything drawn later.
            g.Save();
            g.Translate(11, 11);
            g.Scale(38 / 48f);
            Icons.Draw(g, Path.Combine(top, $"content/art/icons/{icon}.svg"));
            g.Restore();
        }) { Margin = 6 };
    }

    static void Plinth(SKCanvas g)
    {
        var edge = Shape.Cut(0, 0, 48, 48, 10);
        g.Pane(edge, Fill.Down(0, 48, Tone.Hex("#1b2a6b"), Tone.Hex("#101a4c")));
        g.Seam(edge, "#bfe9ff", 1.4f, .75f);
    }

    static void Frame(SKCanvas g)
    {
        var edge = Shape.Cut(0, 0, 60, 60, 14);
        // Three lines on one path, widest first, as each would hide a narrower one below it. The
        // faint outer one reaches 5.5 beyond the edge, just within the margin of 6. Nothing is
        // filled, so the middle stays open.
        g.Seam(edge, Palette.Gold, 11, .3f);
        g.Seam(edge, "#ffb52e", 6);
        g.Seam(edge, "#fff3cf", 2);
    }

    static void SpeedBed(SKCanvas g)
    {
        // Ten panes, 13.5 wide and 19 apart, which leaves gaps of 5.5. The last starts at 171 and
        // ends at 194, exactly the sprite's width; another count needs another width.
        for (int x = 0; x < 190; x += 19)
            g.Pane([(x + 9.5f, 0), (x + 23, 0), (x + 13.5f, 16), (x, 16)], "#3a4a92");
    }

    static void Tick(SKCanvas g)
    {
        Dot[] mark = [(13, 33), (19, 27), (27, 36), (45, 15), (51, 21), (27, 49)];
        g.Shadow(Shape.Cut(0, 0, 64, 64, 14), .5f, 3, 3);
        g.Stone(Shape.Cut(0, 0, 64, 64, 14), Tone.Hex("#f0a63a"), 6, 2.4f);
        // The white mark covers the inner half of this line and leaves a brown rim of 1.5.
        g.Seam(mark, "#a86a14", 3);
        g.Pane(mark, White);
    }

    /// <summary>
    /// Bed and thumb share this outline, so one covers the other exactly. The points at the ends
    /// are 6 long, half of the border.
    /// </summary>
    static void FlatBar(SKCanvas g, SKColor colour, float bevel) =>
        g.Stone([(6, 0), (54, 0), (60, 5), (54, 10), (6, 10), (0, 5)], colour, bevel, 1.2f);
}
