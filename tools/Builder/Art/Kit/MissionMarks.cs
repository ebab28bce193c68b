/*
 * Describes the sprites of the "missions" atlas, most of them from small tables that pair a sprite
 * name with its word or colours. Sprites walks the tables and binds each row to a drawing method,
 * so a new tab or niche needs just a row. Niche builds a glass alcove and hands over to Nobody
 * when the place is empty. TabSprites is shared with MenuMarks, which passes a narrower width, so
 * a change to the tabs shows in both atlases.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What the mission screens choose by name: tabs, the niches of the final check, its buttons, and marks on quests.</summary>
public sealed class MissionMarks : IKit
{
    /// <summary>
    /// Measures of a niche: the back wall ends at FloorY, and the pale foot of a filled niche
    /// starts at FootY. Nobody also uses fixed coordinates that suit these values, so check it when
    /// changing them.
    /// </summary>
    const float NicheWidth = 184, NicheHeight = 348, FloorY = 222, FootY = 292;

    static readonly (string Name, string Text)[] Tabs =
        [("tab_chapters", "本編"), ("tab_storyview", "読みかえす"), ("tab_events", "イベント"), ("tab_campaign", "キャンペーン")];

    static readonly (string Name, string Light, string Dark, string Seam)[] Niches =
    [
        ("baseframe", "#6fc4f0", "#24389a", "#ffffff"), ("baseframe_special", "#ffe08a", "#c8743a", "#ffc95c"),
        ("baseframe_support", "#8fe8c4", "#1f7f8c", "#b4f5d2"), ("baseframe_training", "#cdb8ff", "#4a3aa8", "#ffffff"),
        ("baseframe_nonselectable", "#2a3878", "#161f55", "#6f7cb0"), ("baseframe_nontraining", "#383478", "#1b1a55", "#7a74b0"),
    ];

    public string Atlas => "missions";
    /// <summary>
    /// StartButton draws icons from the folder named here, and Niche draws with Glasswork. Keep the
    /// list in step with what the drawings use.
    /// </summary>
    public string[] Sources => ["tools/Builder/Art/Places/Glasswork.cs", "content/art/icons", .. Light.Sources];

    public IEnumerable<KitSprite> Sprites(string top)
    {
        foreach (var (name, text) in Tabs)
            foreach (var sprite in TabSprites(name, text))
                yield return sprite;
        foreach (var (name, light, dark, seam) in Niches)
            yield return new(name, NicheWidth, NicheHeight,
                g => Niche(g, Tone.Hex(light), Tone.Hex(dark), Tone.Hex(seam), name.Contains("_non"))) { Margin = 4 };
        // The names come in pairs that share word and icon; the flag alone turns the button grey.
        foreach (var (name, text, icon, isOn) in new[]
        {
            ("button_sally", "出撃", "mission", true), ("button_nosally", "出撃", "mission", false),
            ("button_start", "出発", "flag", true), ("button_nostart", "出発", "flag", false),
        })
            yield return new(name, 236, 128, g => StartButton(g, text, Path.Combine(top, $"content/art/icons/{icon}.svg"), isOn)) { Margin = 12 };
        yield return new("button_Property", 160, 43, g => TraitButton(g, "特性 使用中", Palette.Violet, isChosen: true)) { Margin = 4 };
        yield return new("button_Property2", 160, 43, g => TraitButton(g, "特性を使う", Tone.Hex("#eef3ff"), isChosen: false)) { Margin = 4 };
        yield return Ribbon("mark_cleared", "クリア", Tone.Hex("#1fa98c"));
        yield return Ribbon("mark_complete", "全員生還", Tone.Hex("#d8962c"));
        yield return Ribbon("mark_leader", "リーダー", Palette.Magic.Main);
        yield return Ribbon("mark_rule", "出撃条件", Palette.Violet);
        yield return Ribbon("mark_strong", "格上", Palette.Coral);

        yield return SideView.Sprite(top, "side_missions", "nagi", "lift", "smile", "lantern", (230, 214), .82f);

        // Pale, to be tinted.
        yield return new("number_stone", 112, 72, g =>
            g.Stone([(0, 0), (112, 0), (94, 72), (12, 72), (0, 60)], Tone.Hex("#e4e8f4"), 5, 2)) { Margin = 2, Border = (20, 12, 26, 20) };
    }

    /// <summary>The three states of a tab with its word.</summary>
    public static KitSprite[] TabSprites(string name, string text, float width = 220) =>
    [
        new($"{name}_on", width, 44, g => Tab(g, text, width, 0, Palette.Gold, Palette.OnGold, null)) { Margin = 2 },
        new($"{name}_off", width, 44, g => Tab(g, text, width, 6, Tone.Hex("#3c4c9c"), Tone.Hex("#dfe8ff"), Palette.Night)) { Margin = 2 },
        new($"{name}_disable", width, 44, g => Tab(g, text, width, 6, Tone.Hex("#2a3468"), Palette.Off, null)) { Margin = 2 },
    ];

    static void Tab(SKCanvas g, string text, float width, float y, SKColor colour, SKColor ink, SKColor? outline)
    {
        g.Stone([(14, y), (width - 14, y), (width - 6, y + 8), (width, 44), (0, 44), (6, y + 8)], colour, 3.4f, 1.8f,
            () => g.Pane([(0, y), (96, y), (64, 44), (0, 44)], White, .14f));
        // The baseline follows the middle of the visible tab: 30 for the tall one, 33 for those
        // that start at 6.
        g.Text(text, width / 2, (y + 44) / 2 + 8, 20, ink, outline: outline, width: 4);
    }

    static void Niche(SKCanvas g, SKColor light, SKColor dark, SKColor seam, bool isEmpty)
    {
        Dot[] edge = [(NicheWidth / 2, 0), (NicheWidth, 52), (NicheWidth, 334), (170, NicheHeight), (14, NicheHeight), (0, 334), (0, 52)];
        g.Inside(edge, () =>
        {
            // The glass turns from light to dark with the distance from (92, 130), and chance
            // shifts each pane a little. At distance 75 a chance of .5 mixes half and half, and a
            // chance of 1 gives .68. Clamp keeps the mix within 0 to 1.
            Glasswork.Window(g, (NicheWidth / 2, 130), [0, 34, 66, 102, 144, 210], 11, 7,
                (distance, chance, _) => light.Mix(dark, Math.Clamp(distance / 150 + (chance - .5f) * .36f, 0, 1)), seamAlpha: isEmpty ? .12f : .4f);
            // The box is as tall as the whole niche and runs out below it; the clip to the edge
            // cuts it off.
            g.Pane(Shape.Box(0, FloorY, NicheWidth, NicheHeight), Fill.Down(FloorY, FootY, Tone.Hex("#17205a"), Tone.Hex("#111848")));
            g.Seam([(0, FloorY), (NicheWidth, FloorY)], seam, 1.4f, .9f);
            // A ring squashed to a fifth of its height reads as a circle lying on the floor. Its
            // radius of 54 becomes 10.8, so it stays between FloorY and FootY.
            g.Seam(Shape.Of([.. Shape.Ring(0, 0, 54, 32).Select(dot => new Dot(NicheWidth / 2 + dot.X, 240 + dot.Y * .2f))]), isEmpty ? seam : light, 1.8f);
            if (isEmpty)
            {
                Nobody(g, seam);
                // This leaves the clipped drawing alone, so an empty niche has no pale foot but
                // still gets its outer seam.
                return;
            }
            g.Pane(Shape.Box(0, FootY, NicheWidth, NicheHeight), Fill.Down(FootY, NicheHeight, White, Tone.Hex("#e4ebfc")));
        });
        // Colours compare by value, so a seam read from a hex string counts as gold when it equals
        // Palette.Gold, and is then drawn broader.
        g.Seam(edge, seam, seam == Palette.Gold ? 5 : 2.4f);
    }

    /// <summary>The outline of whoever is missing.</summary>
    static void Nobody(SKCanvas g, SKColor seam)
    {
        var head = Shape.Ring(NicheWidth / 2, 112, 34, 10);
        // The body is laid out around x = 92, half of the present NicheWidth. The head and the
        // word follow the constant, but these corners do not.
        Dot[] body = [(78, 154), (106, 154), (122, 176), (126, 240), (58, 240), (62, 176)];
        g.Pane(head, seam, .22f);
        g.Pane(body, seam, .22f);
        g.Text("空席", NicheWidth / 2, 308, 19, seam);
    }

    static void StartButton(SKCanvas g, string text, string glyph, bool isOn)
    {
        var colour = isOn ? Tone.Hex("#ffcf62") : Palette.Off;
        var edge = Shape.Cut(0, 0, 236, 128, 16);
        g.Shadow(edge);
        g.Stone(edge, colour, 10, 2.4f, () => g.Pane(Shape.Box(0, 64, 236, 64), colour.Deep(.2f), .3f));
        Stones.Hex(g, 56, 64, 30, isOn ? Palette.Tide : Palette.Ink2);
        // The scale brings 48 units down to 40, so an icon of that size covers 36 to 76 by 44 to
        // 84, centred on the hexagon at (56, 64).
        g.At(36, 44, () => Icons.Draw(g, glyph), 40 / 48f);
        g.Text(text, 150, 80, 44, isOn ? Palette.OnGold : Palette.Mist);
    }

    static void TraitButton(SKCanvas g, string text, SKColor colour, bool isChosen)
    {
        Buttons.Cut(g, 160, 43, colour, false, !isChosen, shadow: 0);
        g.Text(text, 80, 28, 17, isChosen ? White : Palette.Ink, outline: isChosen ? colour.Deep(.7f) : null, width: 3.6f);
    }

    static KitSprite Ribbon(string name, string text, SKColor colour) => ScreenMarks.Ribbon(name, text, colour, 15);
}
