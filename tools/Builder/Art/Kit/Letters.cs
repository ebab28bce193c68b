/*
 * Turns rarity names into metal-coloured lettering and small card icons. Sprites describes the
 * pictures by name, size and drawing callback, and the callbacks lead to Rarity or Card. Both look
 * up their tones in the shared Rarities table by lower-case name, and Card calls Rarity for the
 * letters on its lower band. ScreenMarks reads the same table for its ranks, so a changed tone
 * shows there too.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Rarity letters, and the card marks of rewards.</summary>
public sealed class Letters : IKit
{
    /// <summary>Main, light and deep tone of each rarity's metal.</summary>
    public static readonly (string Name, SKColor Main, SKColor Light, SKColor Deep)[] Rarities =
    [
        ("n", Tone.Hex("#8c9ac4"), Tone.Hex("#dfe6fa"), Tone.Hex("#6673a6")),
        ("r", Tone.Hex("#2f86c9"), Tone.Hex("#b9f1ff"), Tone.Hex("#2a5fb0")),
        ("sr", Tone.Hex("#d8952c"), Tone.Hex("#fff0bf"), Tone.Hex("#b06a18")),
        ("ur", Tone.Hex("#f0a93a"), Tone.Hex("#fff8dc"), Tone.Hex("#ff7f6b")),
        ("lr", Tone.Hex("#7fe9f5"), White, Tone.Hex("#ff9ad0")),
        ("sp", Tone.Hex("#2fbf97"), Tone.Hex("#d4fbe8"), Tone.Hex("#1f7f8c")),
    ];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // The letters start at x = 4, so adding 14 to the measured width leaves 10 on the right
        // for the slant and the outline.
        foreach (string rarity in (string[])["ur", "lr"])
            yield return new($"rare_{rarity}", Brush.TextWidth(rarity.ToUpperInvariant(), 36) + 14, 36, g => Rarity(g, rarity, 4, 31, 36)) { Margin = 3 };
        foreach (var metal in Rarities)
            yield return new($"icon_card_{metal.Name}", 64, 64, g => Card(g, metal.Name)) { Margin = 2 };
        yield return new("icon_card", 64, 64, g => Card(g, null)) { Margin = 2 };
    }

    public static void Rarity(SKCanvas g, string rarity, float x, float y, float size)
    {
        // First throws when the table has no such name, so the rarity must match an entry exactly,
        // in lower case.
        var (name, main, light, deep) = Rarities.First(r => r.Name == rarity);
        string text = name.ToUpperInvariant();
        // The ramp spans the height of the capitals above the baseline: with y = 31 and size 36 it
        // runs from 4.36 to 31. The close stops around the middle make a hard horizon, as on
        // polished metal.
        var fill = name == "lr"
            ? Fill.Along((0, y - size * .74f), (0, y), (0, White), (.44f, Tone.Hex("#a9f3ff")), (.56f, deep), (1, Tone.Hex("#fff0bf")))
            : Fill.Along((0, y - size * .74f), (0, y), (0, White), (.48f, light), (.52f, main), (1, light));
        g.Text(text, x, y, size, fill, SKTextAlign.Left, Palette.Night, size * .2f, slant: .2f);
    }

    /// <summary>A reward that is a card: its frame tells the rarity.</summary>
    static void Card(SKCanvas g, string? rarity)
    {
        // A null rarity matches no entry and gets these neutral tones, which make the plain card.
        var metal = Rarities.FirstOrDefault(r => r.Name == rarity, (Name: "", Main: Tone.Hex("#5f78c8"), Light: Tone.Hex("#dfe6fa"),
            Deep: Palette.Tide));
        g.Contour(2, c => c.At(32, 32, () =>
        {
            var edge = Shape.Cut(-20, -28, 40, 56, 6);
            c.Pane(edge, Fill.Along((-20, -28), (20, 28), metal.Main, metal.Light, metal.Main, metal.Light, metal.Deep));
            var window = Shape.Cut(-16, -24, 32, 48, 4);
            c.Pane(window, Palette.Sea);
            c.Inside(window, () =>
            {
                SKColor[] ramp = [metal.Light, metal.Main, metal.Deep, metal.Main.Deep(.4f), metal.Light.Mix(metal.Main, .5f),
                    metal.Deep.Deep(.3f)];
                // The ring is larger than the window, so the fan of triangles fills it to the
                // corners and the clip cuts off the rest.
                var rim = Shape.Ring(0, -6, 46, 12, 10);
                // Stepping by 5 modulo 6 walks the ramp as 0, 5, 4, 3, 2, 1 and then again, so
                // neighbouring panes differ and opposite ones match. The modulo 12 joins the last
                // pane to the first corner.
                for (int i = 0; i < 12; i++)
                    c.Pane([(0, -6), rim[i], rim[(i + 1) % 12]], ramp[i * 5 % 6]);
                c.Pane(Shape.Ring(0, -6, 11, 8, 22.5f), White, .85f);
                c.Pane([(0, -14), (5.5f, -6), (0, 2), (-5.5f, -6)], metal.Deep);
                if (rarity != null)
                    c.Pane(Shape.Box(-16, 8, 32, 16), Palette.Night, .85f);
            });
            c.Seam(window, White, .8f, .8f);
            // Rarity draws from the left, so half the text width is taken off to centre it: a
            // width of 20 starts at -11.
            if (rarity != null)
                Rarity(c, rarity, -Brush.TextWidth(rarity.ToUpperInvariant(), 15) / 2 - 1, 21.5f, 15);
        }));
    }
}
