/*
 * Yields the pieces of a battle display under the atlas name that BattleMarks uses too. Both
 * gauges rest on one outline, Bar: Frame and Liquid paint it and EachBar repeats it, so frame,
 * fill and single full bar fit each other only while they share BarWidth and Slant. The small
 * drops are not painted here but are item sprites under other names. The card backs come from one
 * routine, fed with three colours each.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The battle HUD's own sprites and those of the result panels: SP bars, the target sight, drops and card backs.</summary>
public sealed class BattleHud : IKit
{
    /// <summary>
    /// Slant is both the lean of a bar and the gap between two: the first ends at x 136 on top, the
    /// second begins at 136 + 8.
    /// </summary>
    const float BarWidth = 136, Slant = 8;
    const int Bars = 3;

    static readonly SKColor Bed = Tone.Hex("#0a1030");

    /// <summary>Drops look like the items that they are.</summary>
    static readonly (string Name, string Item)[] Drops =
    [
        ("relic_n", "tokusei_reric01"), ("relic_r", "tokusei_reric02"), ("relic_sr", "tokusei_reric03"),
        ("medal_zero", "submedal_zero"), ("medal_sub", "submedal_sumi"),
    ];

    /// <summary>
    /// BattleMarks has the same three colours for its dropped cards of these five kinds. Change
    /// both, or a drop no longer matches its back.
    /// </summary>
    static readonly (string Name, string Main, string Light, string Deep)[] Backs =
    [
        ("copper", "#c9835a", "#ffd9ba", "#9a5540"), ("silver", "#9aa9d0", "#f2f6ff", "#6f80b4"), ("gold", "#e0a236", "#fff3c4", "#b8741c"),
        ("crystal", "#5fc4f0", "#f0fdff", "#3f7fe0"), ("legend", "#ff9ad0", "#ffffff", "#8d6bff"),
    ];

    public string Atlas => "battle";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // A gauge is a frame and a dull fill over all bars; a bar that is full gets a bright one on top.
        foreach (var (name, height, dull, bright) in new[] { ("sp", 24, "#d9902c", "#ffcb5c"), ("assist", 13, "#14a898", "#5ce6c8") })
        {
            // The frame's margin of 4 holds the white rim, which stands 1.8 outside the bars. The
            // fills have no rim and no margin.
            yield return new($"{name}_bars_frame", Bars * BarWidth, height, g => EachBar(g, () => Frame(g, height))) { Margin = 4 };
            yield return new($"{name}_bars_fill", Bars * BarWidth, height, g => EachBar(g, () => Liquid(g, height, Tone.Hex(dull))));
            yield return new($"{name}_bar_full", BarWidth, height, g => Liquid(g, height, Tone.Hex(bright)));
        }
        yield return new("bar_white", BarWidth, 24, g => g.Pane(Bar(24), White));
        yield return new("target_sight", 132, 132, Sight) { Margin = 3 };
        yield return new("assist_off", 14, 18, g => Lozenge(g, Bed)) { Margin = 2 };
        yield return new("assist_on", 14, 18, g => Lozenge(g, Tone.Hex("#4fe0e0"))) { Margin = 2 };
        // Both ends slant by 10 units, well within the border of 20.
        yield return new("ribbon_red", 110, 32, g => g.Stone([(10, 0), (110, 0), (100, 32), (0, 32)], Tone.Hex("#e8305c"), 3, 1.8f))
            { Margin = 2, Border = (20, 0, 20, 0) };
        yield return new("icon_plate", 96, 72, Plate) { Margin = 2, Border = (16, 16, 20, 16) };
        yield return new("medal_veil", 72, 72, g => g.Pane(Shape.Ring(36, 36, 35.4f, 12, 15), White));

        // A name that occurs twice among the items throws here, and a drop whose item is missing
        // throws at the lookup below. The copy keeps the item's size, margin and drawing and
        // changes only its name.
        var items = new Items().Sprites(top).ToDictionary(item => item.Name);
        foreach (var (name, item) in Drops)
            yield return items[item] with { Name = name };
        foreach (var (name, main, light, deep) in Backs)
            yield return new($"cad_close_{name}", 135, 210, g => CardBack(g, Tone.Hex(main), Tone.Hex(light), Tone.Hex(deep))) { Margin = 2 };
    }

    static Dot[] Bar(float height) => [(Slant, 0), (BarWidth, 0), (BarWidth - Slant, height), (0, height)];

    static void EachBar(SKCanvas g, Action draw)
    {
        for (int i = 0; i < Bars; i++)
            g.At(i * BarWidth, 0, draw);
    }

    static void Frame(SKCanvas g, float height)
    {
        // The negative inset widens the outline, and the dark bed then covers all but the rim.
        g.Pane(Brush.Inset(Bar(height), -1.8f), White);
        g.Pane(Bar(height), Bed);
    }

    static void Liquid(SKCanvas g, float height, SKColor colour)
    {
        g.Pane(Bar(height), colour);
        // The shine is a plain box over the top 45 percent, 10.8 of 24 units; without the clip its
        // corners would stick out beyond the slanted ends.
        g.Inside(Bar(height), () => g.Pane(Shape.Box(0, 0, BarWidth, height * .45f), colour.Light(.42f)));
    }

    static void Sight(SKCanvas g)
    {
        // Everything is drawn once, pointing up from the middle, and turned four times. The arms
        // run at 45 degrees from (0, -49) to (19, -30), so together they make a square on its
        // corner with a gap in each side. The coral tips start at the sprite's edge, 66 from the
        // middle, and their outline needs the margin.
        for (int turn = 0; turn < 360; turn += 90)
            g.At(66, 66, () =>
            {
                var angle = Shape.Smooth([(-19, -30, true), (0, -49, true), (19, -30, true)], closed: false);
                g.Seam(angle, "#9b0a3c", 8);
                g.Seam(angle, White, 3.6f);
                Dot[] tip = [(-7, -66), (7, -66), (0, -56)];
                g.Pane(tip, Palette.Coral);
                g.Seam(tip, White, 1.6f);
            }, turn: turn);
    }

    static void Lozenge(SKCanvas g, SKColor colour)
    {
        // On and off share this outline and differ only in colour, so exchanging them moves
        // nothing.
        Dot[] edge = [(7, 0), (14, 9), (7, 18), (0, 9)];
        g.Pane(edge, colour);
        g.Pane([(7, 0), (14, 9), (7, 9)], colour.Light(.4f));
        g.Seam(edge, White, 1.6f);
    }

    /// <summary>
    /// The right side slants by 12 units while the left has cut corners, hence the wider border of
    /// 20 on the right.
    /// </summary>
    static void Plate(SKCanvas g) =>
        g.Stone([(12, 0), (96, 0), (84, 72), (12, 72), (0, 60), (0, 12)], Tone.Hex("#3348b0"), 3, 1.8f);

    static void CardBack(SKCanvas g, SKColor main, SKColor light, SKColor deep)
    {
        var edge = Shape.Cut(0, 0, 135, 210, 10);
        g.Pane(edge, Fill.Along((0, 0), (135, 210), main, light, main, light, deep));
        var table = Shape.Cut(7, 7, 121, 196, 7);
        g.Inside(table, () =>
        {
            SKColor[] tones = [main, deep, main.Light(.25f), main.Deep(.25f), deep.Light(.2f)];
            // The outer ring is turned by 15 degrees, half a step, so each of its points faces the
            // gap between two inner ones. At radius 140 it lies outside the table's corners, about
            // 115 from the middle, so the glass fills the table and the clip trims the rest.
            Dot[] inner = Shape.Ring(67.5f, 105, 48, 12), outer = Shape.Ring(67.5f, 105, 140, 12, 15);
            for (int i = 0; i < 12; i++)
            {
                // The last sector joins the first again: after 11 comes 0.
                int next = (i + 1) % 12;
                // Steps of 2 and 3 through five tones never give neighbours of one ring the same
                // index, not even where sector 11 meets sector 0. The panes grow darker outwards,
                // as Deep rises from nothing to .3 and .45.
                Glass([inner[i], outer[i], inner[next]], tones[i * 2 % 5].Deep(.3f));
                Glass([inner[next], outer[i], outer[next]], tones[(i * 3 + 1) % 5].Deep(.45f));
                Glass([(67.5f, 105), inner[i], inner[next]], tones[i * 3 % 5]);
            }
        });
        g.Pane(Shape.Star(67.5f, 105, 42, 11), White);
        g.Pane(Shape.Star(67.5f, 105, 22, 8, 4, 45), light);
        g.Seam(table, White, 1, .8f);
        g.Seam(edge, White, 2);

        void Glass(Dot[] pane, SKColor tone)
        {
            g.Pane(pane, tone);
            g.Seam(pane, White, .7f, .5f);
        }
    }
}
