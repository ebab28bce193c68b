/*
 * Describes the "marks" atlas: titles, word buttons, ribbons, rank letters with their signs, and
 * trophies. Sprites goes through tables of names and hands each row to a small drawing method.
 * Letter and Sign take their metal from Letters.Rarities by name, so ranks and rarities share
 * their tones. Ribbon and Title are public because other kits build sprites with them: PartyMarks
 * uses both, MissionMarks the ribbon.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// Pictures that the screens choose by name while they run: titles, buttons with a word, marks on cards and cells, ranks.
/// </summary>
public sealed class ScreenMarks : IKit
{
    static readonly (string Name, string Text)[] Titles =
    [
        ("title_mission", "任務"), ("title_event", "イベント"), ("title_training", "特訓"), ("title_news", "お知らせ"), ("title_model", "ホーム編成"),
        ("card_select", "カードをえらぶ"), ("card_depot", "カード倉庫"), ("card_collection", "カード図鑑"), ("card_subcollection", "助っ人図鑑"),
        ("subcard_select", "助っ人をえらぶ"), ("chara_select", "だれにする？"), ("chara_detail", "くわしく見る"),
    ];

    static readonly (string Name, string Text, SKColor Colour)[] Words =
    [
        ("button_ok", "決定", Palette.Gold), ("button_in", "しまう", Palette.Azure), ("button_out", "取り出す", Palette.Azure),
    ];

    static readonly (string Name, string Text, SKColor Colour, float Size)[] Ribbons =
    [
        ("new", "新着", Palette.New, 15), ("new_thumb", "新", Palette.New, 11), ("compo", "合成", Tone.Hex("#1fa98c"), 15),
        ("compo_thumb", "合", Tone.Hex("#1fa98c"), 11),
        ("autobuy", "売却", Tone.Hex("#d8862c"), 15), ("exchange", "交換", Palette.Violet, 15),
        ("trainingnow", "特訓中", Palette.Azure, 15), ("notuot", "出られません", Tone.Hex("#7d88ad"), 13),
    ];

    static readonly SKColor Silver = Tone.Hex("#a8b8e0"), Bronze = Tone.Hex("#d08a5c");

    public string Atlas => "marks";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // Title starts its text at x = 4, so the extra 8 leave 4 on either side. The margin of 16
        // is not spare room: the mirror image of the word falls into it.
        foreach (var (name, text) in Titles)
            yield return new(name, Brush.TextWidth(text, 32) + 8, 40, g => Title(g, text)) { Margin = 16 };
        foreach (var (name, text, colour) in Words)
            yield return new(name, 160, 60, g => Button(g, text, colour)) { Margin = 12 };
        foreach (var (name, text, colour, size) in Ribbons)
            yield return Ribbon(name, text, colour, size);
        yield return new("speed_parts", 12, 16, g => Segment(g, Palette.Sky)) { Margin = 1 };
        yield return new("speed_parts2", 12, 16, g => Segment(g, Palette.Gold)) { Margin = 1 };

        // Ranks: the S classes are put together from a letter for each S and a sign.
        foreach (var (name, metal) in new[] { ("s_s", "sr"), ("ss_s", "ur"), ("sss_s", "lr") })
            yield return new(name, 26, 36, g => Letter(g, "S", metal)) { Margin = 4 };
        foreach (var (name, sign, metal) in new[]
        {
            ("s_plus", "＋", "sr"), ("s_minus", "－", "sr"), ("ss_plus", "＋", "ur"), ("ss_minus", "－", "ur"), ("ssss_minus", "－", "lr"),
        })
            yield return new(name, 20, 20, g => Sign(g, sign, metal)) { Margin = 3 };
        // Five ranks with three signs give fifteen sprites, such as playerrank_a, playerrank_a+
        // and playerrank_a-. Several ranks share a metal, so the letter tells them apart.
        foreach (var (rank, metal) in new[] { ("a", "r"), ("b", "sp"), ("c", "sp"), ("d", "n"), ("e", "n") })
            foreach (string sign in new[] { "", "+", "-" })
                yield return new($"playerrank_{rank}{sign}", sign.Length > 0 ? 46 : 28, 36, g =>
                {
                    Letter(g, rank.ToUpperInvariant(), metal);
                    if (sign.Length > 0)
                        g.At(26, 2, () => Sign(g, sign == "+" ? "＋" : "－", metal));
                }) { Margin = 4 };
        foreach (var (number, metal) in new[] { (1, Palette.Gold), (2, Silver), (3, Bronze) })
            yield return new($"trophy{number}", 48, 52, g => Trophy(g, number, metal)) { Margin = 3 };
    }

    public static KitSprite Ribbon(string name, string text, SKColor colour, float size)
    {
        // All measures follow from the text size: at 15 the ribbon is 25.5 high, 25.5 wider than
        // its text, and its ends slant by about 8.7.
        float width = Brush.TextWidth(text, size) + size * 1.7f, height = size * 1.7f;
        return new(name, width, height, g =>
        {
            g.Stone([(height * .34f, 0), (width, 0), (width - height * .34f, height), (0, height)], colour, size * .17f, 1.5f);
            g.Text(text, width / 2, height / 2 + size * .36f, size, White, outline: colour.Deep(.6f), width: size * .2f);
        }) { Margin = 2 };
    }

    /// <summary>Like a label of the style "title": with its mirror image, which lies in the margin.</summary>
    public static void Title(SKCanvas g, string text)
    {
        const float waterline = 38;
        g.Save();
        // Flipping about y = 38 sends a point y to 76 - y, so the baseline at 32 lands on 44,
        // below the word.
        g.Scale(1, -1, 0, waterline);
        // The ramp is given in unflipped coordinates: 36 appears at 40 with the strongest white,
        // and 20 appears at 56 with none. The image thus fades out just where the 40 high sprite
        // and its margin of 16 end.
        g.Text(text, 4, 32, 32, Fill.Down(20, 36, White.Fade(0), White.Fade(.45f)), SKTextAlign.Left);
        // The flip has to be undone before the upright word is drawn.
        g.Restore();
        g.Text(text, 4, 32, 32, White, SKTextAlign.Left, Palette.Night, 6);
    }

    static void Button(SKCanvas g, string text, SKColor colour)
    {
        // Gold is told by colour value. It gets dark ink without an outline, while other colours
        // get white text outlined in their own deep tone.
        bool gold = colour == Palette.Gold;
        Buttons.Cut(g, 160, 60, colour, false, false);
        g.Text(text, 80, 39, 25, gold ? Palette.OnGold : White, outline: gold ? null : colour.Deep(.62f), width: 5);
    }

    static void Segment(SKCanvas g, SKColor colour)
    {
        Dot[] edge = [(5, 0), (12, 0), (7, 16), (0, 16)];
        g.Pane(edge, Fill.Down(0, 16, colour.Light(.5f), colour));
        g.Seam(edge, White, 1, .9f);
    }

    static void Letter(SKCanvas g, string letter, string metal)
    {
        // The metal must be a name from the Rarities table, or First throws. The ramp below has
        // the same hard horizon as the common rarity letters, but is fitted to a fixed baseline of
        // 32.
        var (_, main, light, _) = Letters.Rarities.First(r => r.Name == metal);
        g.Text(letter, 1, 32, 38, Fill.Along((0, 4), (0, 32), (0, White), (.48f, light), (.52f, main), (1, light)), SKTextAlign.Left,
            Palette.Night, 7.5f);
    }

    static void Sign(SKCanvas g, string sign, string metal)
    {
        var main = Letters.Rarities.First(r => r.Name == metal).Main;
        Dot[] plus = [(7, 2), (13, 2), (13, 7), (18, 7), (18, 13), (13, 13), (13, 18), (7, 18), (7, 13), (2, 13), (2, 7), (7, 7)],
            minus = [(2, 7), (18, 7), (18, 13), (2, 13)];
        // The full-width plus is the one sign that gives a cross; any other string, a plain +
        // included, draws the bar.
        Dot[] edge = sign == "＋" ? plus : minus;
        // The dark seam comes first and the pane covers its inner half, which leaves an outline
        // around the sign.
        g.Seam(edge, Palette.Night, 5);
        g.Pane(edge, Fill.Down(2, 18, White, main));
    }

    static void Trophy(SKCanvas g, int number, SKColor metal) => g.Contour(1.8f, c =>
    {
        // The handles are drawn before the cup, so that it covers the ends where they join.
        c.Seam(Shape.Smooth([(12, 9, true), (2, 9, true), (4, 20, true), (14, 24, true)], false), metal.Deep(.2f), 3.4f);
        c.Seam(Shape.Smooth([(36, 9, true), (46, 9, true), (44, 20, true), (34, 24, true)], false), metal.Deep(.3f), 3.4f);
        c.Pane([(10, 3), (38, 3), (35, 24), (27, 33), (21, 33), (13, 24)], metal);
        // A light pane on the left and a dark one on the right leave a strip of plain metal
        // between them, which makes the flat cup look faceted.
        c.Pane([(10, 3), (24, 3), (20, 33), (13, 24)], metal.Light(.5f));
        c.Pane([(30, 3), (38, 3), (35, 24), (27, 33)], metal.Deep(.3f));
        c.Pane([(21, 33), (27, 33), (28, 40), (20, 40)], metal.Deep(.2f));
        c.Pane([(12, 40), (36, 40), (39, 49), (9, 49)], metal.Deep(.35f));
        c.Pane([(12, 40), (36, 40), (35, 43), (13, 43)], metal.Light(.5f));
        // The invariant culture keeps the digits independent of the machine's language settings.
        c.Text(number.ToString(System.Globalization.CultureInfo.InvariantCulture), 24, 23, 19, White, outline: metal.Deep(.6f), width: 4);
    });
}
