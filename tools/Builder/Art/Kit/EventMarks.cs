/*
 * Describes the sprites of the events atlas, from plain tabs and ribbons to emblems, islets and
 * the backs of the area details. Tabs and ribbons are handed to the painters of MissionMarks and
 * ScreenMarks; the rest is painted here. Pictures that come in pairs share one painter and differ
 * in the colours passed to it. The emblem windows, the gate and the detail all get their mosaic
 * from Panes, which paints far past their edges and therefore has to be called inside a clip.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The sprites of the ranking screen, the deep dungeon and the recapture.</summary>
public sealed class EventMarks : IKit
{
    static readonly SKColor Jade = Tone.Hex("#1fa98c");

    static readonly (string Name, string Text)[] Tabs =
        [("tab_itemall", "すべて"), ("tab_itemplain", "アイテム"), ("tab_itemexp", "経験値"), ("tab_itemgift", "おくりもの")];

    static readonly (string Name, string Text, SKColor Colour)[] Ribbons =
    [
        ("mark_level_cleared", "クリア", Jade), ("mark_achieved", "達成", Jade), ("mark_obtained", "獲得済", Jade), ("area_clear", "奪還！", Jade),
        ("next_clear", "達成", Jade), ("next_notclear", "未達", Palette.Ink2),
    ];

    public string Atlas => "events";
    /// <summary>
    /// Panes draws with Glasswork, so the look of these sprites depends on that file too.
    /// </summary>
    public string[] Sources => ["tools/Builder/Art/Places/Glasswork.cs"];

    public IEnumerable<KitSprite> Sprites(string top) =>
    [
        .. Tabs.SelectMany(tab => MissionMarks.TabSprites(tab.Name, tab.Text)),
        .. Ribbons.Select(ribbon => ScreenMarks.Ribbon(ribbon.Name, ribbon.Text, ribbon.Colour, 20)),
        new("place_stone", 100, 78, PlaceStone) { Margin = 2, Border = (20, 20, 26, 20) },
        new("deck_normal", 148, 100, g => DeckStone(g, Tone.Hex("#4a86e4"))) { Margin = 2 },
        new("deck_strong", 148, 100, g => DeckStone(g, Tone.Hex("#ee4c72"))) { Margin = 2 },
        new("emblem_tide", 208, 240, g => EmblemWindow(g, "#6fd0f4", "#2848b0")) { Margin = 3 },
        new("emblem_flame", 208, 240, g => EmblemWindow(g, "#ffc070", "#b8483c")) { Margin = 3 },
        new("emblem_cup", 156, 156, g => g.Contour(2.4f, Cup)) { Margin = 4 },
        new("emblem_swords", 156, 156, g => g.Contour(2.4f, Swords)) { Margin = 4 },
        new("gate", 652, 112, Gate) { Margin = 3 },
        new("glass_fish", 96, 56, Fish) { Margin = 2 },
        new("islet_held", 184, 104, g => Islet(g, Tone.Hex("#8a68ee"), Tone.Hex("#c4b4ff"), Palette.Magic.Main)) { Margin = 3 },
        new("islet_free", 184, 104, g => Islet(g, Tone.Hex("#5fdcb0"), Tone.Hex("#e8f8ff"), Tone.Hex("#ffb52e"))) { Margin = 3 },
        new("float_blue", 342, 440, g => Detail(g, "#7fdcf4", "#2848b0")) { Margin = 3, Border = (20, 410, 20, 20) },
        new("float_black", 342, 440, g => Detail(g, "#2f4a94", "#0b1238")) { Margin = 3, Border = (20, 410, 20, 20) },
    ];

    /// <summary>
    /// Fills the surroundings of a centre with panes that go from light to dark. The share of dark
    /// is distance / reach, moved by chance: at half the reach it is .5, with chance 1 it is .7 and
    /// with chance 0 it is .3. The clamp keeps it valid near the centre and beyond the reach. The
    /// last ring at three times the reach covers far corners: the gate ends 586 from its centre,
    /// where 1.1 * 330 = 363 would fall short.
    /// </summary>
    static void Panes(SKCanvas g, Dot centre, float reach, string light, string dark) =>
        Glasswork.Window(g, centre, [0, reach * .2f, reach * .42f, reach * .7f, reach * 1.1f, reach * 3], 12, 5,
            (distance, chance, _) => Tone.Hex(light).Mix(Tone.Hex(dark), Math.Clamp(distance / reach + (chance - .5f) * .4f, 0, 1)));

    /// <summary>Pale, to be tinted.</summary>
    static void PlaceStone(SKCanvas g) =>
        g.Stone([(14, 0), (100, 0), (84, 78), (14, 78), (0, 64), (0, 14)], Tone.Hex("#dde2f2"), 4, 2);

    static void DeckStone(SKCanvas g, SKColor colour) => g.Stone([(22, 0), (134, 0), (148, 14), (148, 86), (134, 100), (0, 100)], colour, 4, 2,
        () => g.Pane([(0, 0), (84, 0), (46, 100), (0, 100)], White, .14f));

    static void EmblemWindow(SKCanvas g, string light, string dark)
    {
        Dot[] edge = [(104, 0), (208, 60), (208, 180), (104, 240), (0, 180), (0, 60)];
        g.Inside(edge, () => Panes(g, (104, 120), 130, light, dark));
        // Painted after the clip has ended, since the clip would cut off the outer half of the
        // seam; the margin of 3 takes it up.
        g.Seam(edge, White, 2.6f);
    }

    static void Cup(SKCanvas g)
    {
        var gold = Palette.Gold;
        // The handles and the stem come before the bowl and the foot, which cover their ends.
        g.Seam(Shape.Smooth([(32, 28, true), (8, 28, true), (14, 62, true), (40, 74, true)], false), gold.Light(.4f), 7);
        g.Seam(Shape.Smooth([(124, 28, true), (148, 28, true), (142, 62, true), (116, 74, true)], false), gold.Deep(.15f), 7);
        g.Pane([(68, 100), (88, 100), (92, 130), (64, 130)], gold.Deep(.2f));
        g.Stone([(26, 12), (130, 12), (120, 74), (94, 104), (62, 104), (36, 74)], gold, 6, 1.4f,
            () => g.Pane([(26, 12), (70, 12), (60, 104), (30, 104)], White, .3f));
        g.Stone([(44, 128), (112, 128), (120, 148), (36, 148)], gold.Deep(.1f), 4, 1.4f);
        // The white star is larger than the blue one over it and remains as its rim.
        g.Pane(Shape.Star(78, 54, 24, 10, 5), White);
        g.Pane(Shape.Star(78, 54, 15, 6, 5), Palette.Sky);
    }

    static void Swords(SKCanvas g)
    {
        // Each sword is drawn upright round the origin and then turned. Upright, the tip at -92
        // would leave the picture, whose centre is only 78 from the edge; turned by 38 degrees it
        // rises about 72. The second sword lies over the first, and the sign of the turn picks the
        // colour of its shaded half.
        foreach (float turn in (float[])[-38, 38])
            g.At(78, 78, () =>
            {
                g.Pane([(0, -92), (12, -70), (9, 38), (-9, 38), (-12, -70)], "#dff6ff");
                g.Pane([(0, -92), (12, -70), (9, 38), (0, 38)], turn < 0 ? "#7cc8ee" : "#ffb0cd");
                g.Pane(Shape.Box(-5, 44, 10, 28), Palette.Sea);
                g.Stone([(-28, 42), (-18, 34), (18, 34), (28, 42), (18, 49), (-18, 49)], Palette.Gold, 3, 1.2f);
                g.Stone(Shape.Ring(0, 77, 9), Palette.Gold, 3, 1.2f);
            }, turn: turn);
    }

    static void Gate(SKCanvas g)
    {
        var edge = Shape.Cut(0, 0, 652, 112, 16);
        g.Inside(edge, () => Panes(g, (66, 56), 330, "#9c80ff", "#221c62"));
        g.Seam(edge, "#d8c4ff", 2.6f);
    }

    static void Fish(SKCanvas g)
    {
        Dot[][] fins = [[(68, 28), (96, 6), (88, 28), (96, 50)], [(32, 12), (54, 0), (54, 16)], [(36, 44), (52, 56), (52, 40)]];
        Dot[] body = [(0, 28), (20, 12), (46, 11), (74, 28), (46, 45), (20, 44)];
        // Fins first, so that the body hides where they join it.
        foreach (var fin in fins)
            g.Stone(fin, Tone.Hex("#8d7cf0"), 2, 1);
        g.Stone(body, Tone.Hex("#a99cf8"), 5, 1.2f, () => g.Pane([(0, 28), (74, 28), (46, 45), (20, 44)], Palette.Sea, .25f));
        g.Pane(Shape.Ring(17, 25, 3.2f, 8), Palette.Night);
    }

    static void Islet(SKCanvas g, SKColor ground, SKColor wall, SKColor window)
    {
        Dot[] top = [(2, 70), (30, 48), (92, 40), (158, 48), (182, 70), (146, 88), (46, 90)];
        // The dark front spans the whole width; the lighter left face and then the ground are laid
        // over it, so only the parts below the ground's edge stay visible.
        g.Pane([(2, 70), (182, 70), (182, 86), (148, 103), (46, 104), (2, 86)], ground.Deep(.55f));
        g.Pane([(2, 70), (46, 90), (46, 104), (2, 86)], ground.Deep(.3f));
        g.Pane(top, ground);
        g.Pane([(2, 70), (30, 48), (92, 40), (84, 70), (46, 90)], White, .22f);
        g.Seam(top, White, 1.6f);
        Tower(23, 72, 20, 68);
        Tower(41, 80, 14, 42);
        Tower(158, 72, 20, 54);
        Tower(141, 82, 13, 34);

        // Builds a tower upwards from its foot, with a roof as high as the tower is wide.
        // Tower(23, 72, 20, 68) has its tip at 4, its eaves at 24 and walls from 13 to 33. The
        // window ends 12 below the eaves, so the height must exceed the width by more than that.
        void Tower(float x, float foot, float width, float height)
        {
            float half = width / 2, tip = foot - height, eaves = tip + width;
            Dot[] edge = [(x, tip), (x + half, eaves), (x + half, foot), (x - half, foot), (x - half, eaves)];
            g.Pane(edge, wall);
            g.Pane([(x, tip), (x + half, eaves), (x + half, foot), (x, foot)], wall.Deep(.35f));
            g.Pane(Shape.Box(x - half + 3, eaves + 5, 4, 7), window);
            g.Seam(edge, White, 1.2f);
        }
    }

    /// <summary>The detail of an area: a window for its enemy, and night glass with the rules between its lines.</summary>
    static void Detail(SKCanvas g, string light, string dark)
    {
        const float WindowHeight = 186;
        var edge = Shape.Cut(0, 0, 342, 440, 16);
        g.Inside(edge, () =>
        {
            // The mosaic is painted over the whole shape and the night glass then covers it from
            // 186 down. That box is taller than the space left, and the clip cuts it at the lower
            // edge.
            Panes(g, (171, 96), 190, light, dark);
            g.Pane(Shape.Box(0, WindowHeight, 342, 440), Fill.Down(WindowHeight, 440, Tone.Hex("#1d2a6c"), Tone.Hex("#0b1238")));
            g.Seam([(0, WindowHeight), (342, WindowHeight)], White, 2);
        });
        // Starting at 14 with a width of 314, the line leaves 14 free on either side.
        g.At(14, 235, () => Panels.Waterline(g, 314, White));
        // Four rules, at heights 284, 324, 364 and 404.
        for (int i = 0; i < 4; i++)
            g.Seam([(24, 284 + i * 40), (318, 284 + i * 40)], White, 1, .22f);
        g.Seam(edge, "#bff3fa", 2.4f);
    }
}
