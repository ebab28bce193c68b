/*
 * Turns the table All into sprites: an entry pairs a sprite's name with the action that draws it.
 * Sprites walks the table and wraps each action in a contour and a move to the middle. Kits
 * creates the class through IKit, lists its sprites and draws them later, when the job runs. The
 * drawing methods keep no state between calls. TicketBase and Jewel are shared by several items
 * and have to run before the details that lie on top of them.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// A picture for every item, named like the item. Each is drawn around (0, 0), 28 units to every side, and gets a white
/// contour.
/// </summary>
public sealed partial class Items : IKit
{
    public static IEnumerable<string> Names => All.Select(item => item.Name);

    public IEnumerable<KitSprite> Sprites(string top)
    {
        // Each drawing works around (0, 0), and At moves that point to the middle of the 64-unit
        // square: an edge at 28 lands at 60, which leaves 4 units for the contour of 2. The action
        // gets c, the canvas that Contour passes in, and must draw on that one.
        foreach (var (name, draw) in All)
            yield return new(name, 64, 64, g => g.Contour(2, c => c.At(32, 32, () => draw(c)))) { Margin = 2 };
    }

    /// <summary>
    /// Kits passes the name on to AtlasSprite.Results and AtlasSprite.Save, so a name used twice
    /// would claim the same results twice. A method that takes only the canvas stands here by name;
    /// one with more parameters needs a lambda that binds them.
    /// </summary>
    static readonly (string Name, Action<SKCanvas> Draw)[] All =
    [
        ("gold", Dust), ("jewel", g => Jewel(g, Palette.Azure)), ("jewel_free", FreeJewel), ("jewelfrag", JewelShards),
        ("support_point", Thanks), ("pack", Pack), ("present", Gift), ("icon_fltmedal", SupportMedal),
        ("bp", g => Energy(g, "BP", Palette.Coral)), ("cp", g => Energy(g, "CP", Tone.Hex("#f0b040"))),
        ("ep", g => Energy(g, "EP", Tone.Hex("#2fbf97"))),
        ("bp_capsule", Capsule), ("pack_gachaticket", GachaTicket), ("gacha_initial_ticket", HalfTicket), ("gacha_ticket_moon", MoonTicket),
        ("tokusei_reric01", g => Relic(g, 0)), ("tokusei_reric02", g => Relic(g, 1)), ("tokusei_reric03", g => Relic(g, 2)),
        ("submedal_zero", g => SubMedal(g, Tone.Hex("#c9d4ee"), _ => { })),
        ("submedal_yoshino", g => SubMedal(g, Tone.Hex("#f2a06a"), Teacup)), ("submedal_kai", g => SubMedal(g, Tone.Hex("#5f9fd8"), Oar)),
        ("submedal_sumi", g => SubMedal(g, Tone.Hex("#8f7ae0"), Paw)), ("submedal_tegami", g => SubMedal(g, Tone.Hex("#f0788c"), Stamp)),
        ("submedal_momo", g => SubMedal(g, Tone.Hex("#f29ac4"), Bookmark)), ("submedal_mayo", g => SubMedal(g, Tone.Hex("#4cc8b4"), Drop)),
        ("ev_starglass", StarGlass), ("ev_stamp", Postmark), ("ev_ribbon", Ribbon), ("ev_streak", Laurel), ("ev_lantern", Lantern),
        ("ev_hatcheck", HatCheck), ("ev_nightbell", NightBell),
        ("key_brass", g => Key(g, Tone.Hex("#f0b040"), 4)), ("key_silver", g => Key(g, Tone.Hex("#b4c2e6"), 6)),
        ("key_glass", g => Key(g, Tone.Hex("#5fd8ee"), 8)), ("pr_expup_notes", Notebook),
        ("pr_tea", Tea), ("pr_cookie", Cookies), ("pr_nagi", Hourglass), ("pr_imoto", AlarmClock), ("pr_sorane", Parasol),
        ("pr_riku", HandMirror), ("pr_toma", Lozenges), ("pr_iori", JackInTheBox), ("pr_kanon", RiceMould), ("pr_gen", Thread),
    ];

    /// <summary>Glowing sand that the tide leaves behind.</summary>
    static void Dust(SKCanvas g)
    {
        g.Pane([(-26, 20), (-12, 4), (-2, 10), (8, 0), (26, 20), (16, 26), (-16, 26)], "#ffc95c");
        // The facets reuse corners of the outline, such as (-12, 4) and (-26, 20), so they meet
        // its rim without a gap; move them together.
        g.Pane([(-12, 4), (-2, 10), (-8, 26), (-16, 26), (-26, 20)], "#ffe6a0");
        g.Pane([(8, 0), (26, 20), (10, 16)], "#e89a34");
        g.Pane([(10, 16), (26, 20), (16, 26), (0, 26)], "#c9782a");
        Lights.Mote(g, -6, -8, 7.5f, Palette.Gold);
        Lights.Mote(g, 12, -15, 6, Tone.Hex("#ff9ad0"));
        Lights.Mote(g, -18, -16, 4, Palette.Glass);
    }

    /// <summary>A resonance stone: it rings when a name is called.</summary>
    static void Jewel(SKCanvas g, SKColor colour)
    {
        // The outer edge and the table run in the same order, so corner i of one belongs to corner
        // i of the other. The facet between them joins i and i + 1, and the modulo ties 4 back to
        // 0. Both arrays and tones need five entries.
        Dot[] edge = [(0, -27), (22, -10), (14, 26), (-14, 26), (-22, -10)], table = [(0, -13), (11, -4), (7, 13), (-7, 13), (-11, -4)];
        SKColor[] tones = [colour.Light(.3f), colour.Deep(.25f), colour.Deep(.4f), colour.Light(.15f), colour.Light(.75f)];
        for (int i = 0; i < 5; i++)
            g.Pane([edge[i], edge[(i + 1) % 5], table[(i + 1) % 5], table[i]], tones[i]);
        g.Pane(table, colour.Light(.5f));
        g.Pane([table[0], table[1], table[4]], White, .9f);
        g.Pane([table[1], table[2], (0, 2)], colour, .7f);
        g.Seam(table, White, 1, .9f);
        for (int i = 0; i < 5; i++)
            g.Seam([edge[i], table[i]], White, .8f, .7f);
    }

    static void FreeJewel(SKCanvas g)
    {
        Jewel(g, Tone.Hex("#3fc0c9"));
        g.Pane([(6, 8), (26, 8), (26, 28), (16, 22), (6, 28)], Palette.Sea);
        g.Pane([(16, 8), (26, 8), (26, 28), (16, 22)], Palette.Night);
        g.Pane(Shape.Star(16, 15.5f, 6, 2.4f), Palette.Gold);
    }

    static void JewelShards(SKCanvas g)
    {
        Shard([(-8, -26), (4, -14), (-4, 8), (-18, -4)], 0);
        Shard([(12, -8), (24, 4), (12, 22), (4, 8)], .12f);
        Shard([(-16, 8), (-4, 14), (-8, 26), (-22, 20)], .24f);

        // Takes the corners in order around the outline. The light and the dark facet meet at the
        // middle of the diagonal from corner 0 to corner 2: for the first shard, (-8, -26) and
        // (-4, 8) give (-6, -9). A larger deep darkens the shard's base colour.
        void Shard(Dot[] edge, float deep)
        {
            var colour = Palette.Azure.Deep(deep);
            g.Pane(edge, colour.Light(.35f));
            g.Pane([edge[0], edge[1], (edge[0] + edge[2]) * .5f], White, .85f);
            g.Pane([edge[1], edge[2], (edge[0] + edge[2]) * .5f], colour.Deep(.2f));
            g.Seam(edge, White, 1, .9f);
        }
    }

    /// <summary>Support points are spoken thanks.</summary>
    static void Thanks(SKCanvas g)
    {
        g.Pane([(-26, -20), (-20, -26), (20, -26), (26, -20), (26, 8), (20, 14), (2, 14), (-10, 26), (-10, 14), (-20, 14), (-26, 8)],
            "#ff9ab4");
        g.Pane([(-26, -20), (-20, -26), (4, -26), (-12, 14), (-20, 14), (-26, 8)], "#ffc3d2");
        g.Pane([(26, -4), (26, 8), (20, 14), (2, 14)], "#e0668c");
        g.Pane("M0 10L-14 -5L-14 -12L-9 -17L-4 -17L0 -12L4 -17L9 -17L14 -12L14 -5Z", White);
        // The right half of the heart above, cut along x = 0 from (0, 10) to the notch at (0,
        // -12); it has to follow any change of that outline.
        g.Pane("M0 10L0 -12L4 -17L9 -17L14 -12L14 -5Z", "#ffdbe4");
    }

    /// <summary>A sealed pack: anything that has no picture of its own.</summary>
    static void Pack(SKCanvas g)
    {
        g.Pane([(-19, -27), (19, -27), (19, 27), (-19, 27)], "#3f63c8");
        g.Pane([(-19, -27), (6, -27), (-8, 27), (-19, 27)], "#6f94ea");
        g.Pane([(19, 0), (19, 27), (-2, 27)], "#2b3f9a");
        // The teeth are 3 units wide and start 6.4 apart, so the last, at i = 5, spans x = 13 to
        // 16 and stays on the foil, which ends at 19.
        for (int i = 0; i < 6; i++)
        {
            g.Pane([(-19 + i * 6.4f, -27), (-16 + i * 6.4f, -27), (-16 + i * 6.4f, -21), (-19 + i * 6.4f, -21)], White, .55f);
            g.Pane([(-19 + i * 6.4f, 21), (-16 + i * 6.4f, 21), (-16 + i * 6.4f, 27), (-19 + i * 6.4f, 27)], White, .4f);
        }
        Lights.Mote(g, 0, 0, 11, Palette.Gold);
        g.Seam(Shape.Ring(0, 0, 19, 8, 22.5f), White, 1.2f, .6f);
    }

    static void Gift(SKCanvas g)
    {
        // Bow, box, lid and ribbon overlap in this order: the lid hides the bow's lower edge and
        // the top of the box, and the ribbon crosses both.
        g.Pane("M0 -15L-19 -27L-16 -12Z", "#f2405c");
        g.Pane("M0 -15L19 -27L16 -12Z", "#c42848");
        g.Pane(Shape.Box(-22, -6, 44, 32), "#ffb0c6");
        g.Pane([(-22, -6), (2, -6), (-10, 26), (-22, 26)], "#ffd6e0");
        g.Pane([(22, 6), (22, 26), (4, 26)], "#e8789a");
        g.Pane(Shape.Box(-26, -15, 52, 11), "#ff9ab4");
        g.Pane([(-26, -15), (6, -15), (0, -4), (-26, -4)], "#ffc3d2");
        g.Pane(Shape.Box(-5, -15, 10, 41), "#f2405c");
        g.Pane(Shape.Box(1, -15, 4, 41), "#c42848");
    }

    static void SupportMedal(SKCanvas g)
    {
        g.Pane([(-18, -28), (-6, -28), (6, -4), (-6, 0)], Palette.Azure);
        g.Pane([(18, -28), (6, -28), (-6, -4), (6, 0)], Palette.Azure.Deep(.3f));
        // The coin comes last and covers the ribbons' ends: its top is at 9 - 17 = -8, and they
        // end between y = -4 and 0.
        Stones.Coin(g, 0, 9, 17);
    }

    /// <summary>
    /// The name is both the text on the coin and the key to the pattern behind it. The comparison
    /// is exact, and a name other than CP and EP gets the two loose rings. EP draws rings of radius
    /// 7, 14 and 21 with strengths of .48, .36 and .24.
    /// </summary>
    static void Energy(SKCanvas g, string name, SKColor colour)
    {
        g.Stone(Shape.Ring(0, 0, 28), colour, 5.5f, 0, () =>
        {
            g.Pane([(-28, -28), (8, -28), (-14, 28), (-28, 28)], White, .18f);
            if (name == "CP")
            {
                g.Pane([(-13, -14), (13, -14), (9, 2), (-9, 2)], White, .35f);
                g.Seam(Shape.Smooth([(12, -12), (18, -10), (10, -3)], false), White, 2.4f, .35f);
            }
            else if (name == "EP")
                for (int i = 1; i < 4; i++)
                    g.Seam(Shape.Ring(0, -6, i * 7, 8, 22.5f), White, 1.8f, .6f - i * .12f);
            else
            {
                g.Seam(Shape.Ring(-3, -6, 10, 8, 22.5f), White, 2, .5f);
                g.Seam(Shape.Ring(12, -16, 4, 8, 22.5f), White, 1.6f, .5f);
            }
        });
        g.Text(name, 0, 16, 23, White, outline: colour.Deep(.7f), width: 5.5f);
    }

    /// <summary>One deep breath of morning air.</summary>
    static void Capsule(SKCanvas g) => g.At(0, 0, () =>
    {
        Dot[] edge = [(-13, -20), (-6, -28), (6, -28), (13, -20), (13, 20), (6, 28), (-6, 28), (-13, 20)];
        g.Pane(edge, "#dff6ff");
        // The lower box has square corners at y = 28, beyond the capsule's slanted end, and Inside
        // cuts them to the outline. The band and the seam follow outside of it, so they are not
        // cut.
        g.Inside(edge, () =>
        {
            g.Pane(Shape.Box(-13, 0, 26, 28), Palette.Coral);
            g.Pane(Shape.Box(4, 0, 9, 28), Palette.Coral.Deep(.25f));
            g.Pane([(-13, -4), (-4, -12), (3, -7), (9, -14), (13, -8), (13, 0), (-13, 0)], White);
            g.Pane([(4, -28), (13, -28), (13, -8), (9, -14), (4, -9)], "#9fdcf5");
            g.Pane(Shape.Ring(-3, -17, 4, 8, 22.5f), Palette.Gold);
            g.Pane(Shape.Box(-9, -24, 3, 46), White, .6f);
        });
        g.Pane(Shape.Box(-13, -1.5f, 26, 3), White);
        g.Seam(edge, "#a83350", .8f, .4f);
    }, turn: 32);

    /// <summary>
    /// Draws the blank ticket upright; the callers turn it and add their picture afterwards. The
    /// torn outline ends between x = 13 and 19 instead of at 28, so the frame inside shrinks from
    /// 38 to 28 units and ends at 9, clear of the tear.
    /// </summary>
    static void TicketBase(SKCanvas g, SKColor colour, bool torn)
    {
        Dot[] edge = torn
            ? [(-24, -16), (18, -16), (13, -10), (19, -4), (13, 2), (19, 9), (14, 16), (-24, 16), (-24, 6), (-19, 0), (-24, -6)]
            : [(-28, -16), (28, -16), (28, -6), (23, 0), (28, 6), (28, 16), (-28, 16), (-28, 6), (-23, 0), (-28, -6)];
        g.Pane(edge, Fill.Down(-16, 16, colour.Light(.25f), colour));
        g.Inside(edge, () =>
        {
            g.Pane([(-28, -16), (0, -16), (-16, 16), (-28, 16)], White, .25f);
            g.Pane([(28, 2), (28, 16), (-2, 16)], colour.Deep(.4f), .3f);
        });
        g.Seam(Shape.Cut(-19, -11.5f, torn ? 28 : 38, 23, 3), White, 1, .7f);
    }

    static void GachaTicket(SKCanvas g) => g.At(0, 0, () =>
    {
        TicketBase(g, Palette.Gold, false);
        g.Pane([(0, -11), (9, -4), (0, 11), (-9, -4)], White);
        g.Pane([(0, -4), (9, -4), (0, 11)], "#8fd6f5");
        g.Pane([(-9, -4), (0, -4), (0, 11)], "#d6f6ff");
        g.Seam([(0, -11), (9, -4), (0, 11), (-9, -4)], "#a86a14", .8f);
    }, turn: -18);

    /// <summary>The half of a ferry ticket that the boatman gives back.</summary>
    static void HalfTicket(SKCanvas g) => g.At(3, 0, () =>
    {
        // The torn outline spans x = -24 to 19, with its middle at -2.5; the shift of 3 in At
        // brings it back near the centre.
        TicketBase(g, Tone.Hex("#f2e3c2"), true);
        g.Pane([(-15, 2), (5, 2), (1, 8), (-11, 8)], "#3f78c0");
        g.Pane([(-6, -10), (-6, 0), (-14, 0)], "#f2405c");
        g.Pane([(-4, -8), (-4, 0), (3, 0)], "#5fb0e0");
    }, turn: -18);

    static void MoonTicket(SKCanvas g) => g.At(0, 0, () =>
    {
        TicketBase(g, Tone.Hex("#3a4cab"), false);
        g.Glow(0, 0, 16, Palette.Gold, .6f);
        g.Pane(Shape.Ring(0, 0, 9, 12), "#fff3c8");
        g.Pane([(0, 0), (8, 4), (3, 9), (-5, 8)], "#f0c860", .6f);
        g.Pane(Shape.Star(-13, -5, 4, 1.4f), White);
        g.Pane(Shape.Star(14, 5, 4, 1.4f), White);
    }, turn: -18);

    /// <summary>Pieces of the first mirror, each with another hour of the sky in it.</summary>
    static void Relic(SKCanvas g, int hour)
    {
        // The hour picks the same row in skies and edges, and its emblem in the switch, so it must
        // be 0, 1 or 2; another value throws at skies[hour] before anything is drawn. The default
        // branch is therefore hour 2.
        SKColor[][] skies =
        [
            [Tone.Hex("#dffcff"), Tone.Hex("#8fe3f0"), Tone.Hex("#49b0d8"), Tone.Hex("#2f6fb8")],
            [Tone.Hex("#d9ccff"), Tone.Hex("#8f78ec"), Tone.Hex("#4f49b8"), Tone.Hex("#28297c")],
            [Tone.Hex("#fff3c8"), Tone.Hex("#ffc07c"), Tone.Hex("#f58a9c"), Tone.Hex("#a05ab8")],
        ];
        var sky = skies[hour];
        Dot[][] edges =
        [
            [(-10, -27), (12, -22), (22, 4), (4, 27), (-20, 12)],
            [(-18, -22), (8, -27), (23, -8), (14, 22), (-12, 26), (-22, 4)],
            [(0, -28), (20, -14), (20, 14), (4, 27), (-18, 18), (-23, -10)],
        ];
        var edge = edges[hour];
        // The old frame still holds one side.
        g.Pane(edge, "#b98a3a");
        var glass = Brush.Inset(edge, 3);
        // The panes fan out from (0, 0), so an outline has to surround that point. Steps of 3
        // through four tones use them all before one returns: hour 1 takes 1, 0, 3, 2 and then 1
        // again.
        for (int i = 0; i < glass.Length; i++)
            g.Pane([(0, 0), glass[i], glass[(i + 1) % glass.Length]], sky[(i * 3 + hour) % 4]);
        g.Pane([glass[0], glass[1], (0, 0)], White, .5f);
        g.Seam(glass, White, 1.2f, .9f);
        switch (hour)
        {
            case 0:
                g.Pane("M0 -11L7 1C10 8 5 12 0 12C-5 12 -10 8 -7 1Z", White);
                g.Pane("M0 -2L4 4C5 8 2 9 0 9Z", sky[1]);
                break;
            case 1:
                g.Pane("M4 -13C-8 -12 -13 -3 -10 5C-7 12 3 14 10 7C2 8 -4 2 -3 -4C-2 -8 0 -11 4 -13Z", "#fff3c8");
                break;
            default:
                g.Pane(Shape.Star(0, 0, 14, 8, 8), "#fff8dc");
                g.Pane(Shape.Ring(0, 0, 6, 8), "#ff9a5c");
                break;
        }
    }
}
