/*
 * Maps the names of props to the methods that draw them, and paints all of them on one labelled
 * sheet for viewing. A lambda stands where a method needs a colour, a size or a variant, so
 * several names can share one drawing. The sheet walks the same dictionary, so a new entry shows
 * up there without further code, as long as the grid has room.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

static partial class Things
{
    /// <summary>Everything that a card can name.</summary>
    public static readonly Dictionary<string, Action<SKCanvas>> All = new()
    {
        ["broom"] = Broom, ["rapier"] = g => Rapier(g, false), ["chipped"] = g => Rapier(g, true), ["hammer"] = g => Hammer(g, .8f),
        ["sledge"] = g => Hammer(g, 1.3f), ["fork"] = Fork, ["scythe"] = Scythe, ["shield"] = Shield, ["bow"] = Bow, ["staff"] = Staff,
        ["umbrella"] = g => Umbrella(g, true), ["folded"] = g => Umbrella(g, false), ["gauntlet"] = Gauntlet, ["lantern"] = Lantern,
        ["book"] = g => Book(g, Tone.Hex("#b13c92")), ["wetbook"] = g => Book(g, Tone.Hex("#2f6fb4")), ["bookmark"] = Bookmark,
        ["bucket"] = g => Bucket(g, Tone.Hex("#8fb4e8")), ["tub"] = g => Bucket(g, Tone.Hex("#f2b84a")),
        ["gear"] = g => Gear(g, Tone.Hex("#f2b84a")), ["cog"] = g => Gear(g, Tone.Hex("#8fa3d8")), ["pencil"] = Pencil,
        ["microphone"] = Microphone, ["cup"] = Cup, ["notebook"] = Notebook, ["mirror"] = HandMirror, ["keys"] = Keys, ["key"] = Key,
        ["rice"] = RiceBowl, ["chopsticks"] = Chopsticks, ["whistle"] = Whistle, ["board"] = Board, ["onigiri"] = Onigiri,
        ["watch"] = Watch, ["register"] = Register, ["bandage"] = Bandage, ["bell"] = Bell, ["handbell"] = g => g.At(0, 74, () => Bell(g)),
        ["target"] = Target, ["sweet"] = g => Sweet(g, Palette.Coral), ["mint"] = g => Sweet(g, Palette.Emerald),
        ["note"] = g => Note(g, Palette.Gold, false), ["notes"] = g => Note(g, Tone.Hex("#ff9ad0"), true), ["cat"] = CatSitting,
        ["curled"] = CatCurled, ["gull"] = Gull, ["letter"] = Letter, ["bottle"] = Bottle, ["mayo"] = g => Mayo(g, false),
        ["party"] = g => Mayo(g, true), ["teapot"] = Teapot, ["leaf"] = Leaf, ["hourglass"] = Hourglass, ["pinwheel"] = Pinwheel,
        ["boat"] = Boat, ["oar"] = Oar, ["drop"] = g => Drop(g, 0, 0, 9), ["table"] = Table,
        ["plan"] = Plan, ["splash"] = Splash, ["bolt"] = Bolt, ["ribbon"] = Ribbon, ["armband"] = Armband, ["noren"] = Noren,
        ["cushion"] = Cushion, ["ripples"] = Ripples, ["rainbow"] = Rainbow, ["sand"] = Sand, ["shard"] = Shard,
        ["rag"] = Rag, ["mist"] = Mist, ["receiver"] = Receiver, ["toolbox"] = Toolbox, ["catletter"] = CatLetter, ["paw"] = Paw, ["drum"] = Drum,
        ["drumstick"] = DrumStick, ["washing"] = Washing, ["doll"] = WeatherDoll, ["exit"] = ExitSign, ["lanterns"] = Lanterns, ["tray"] = Tray,
        ["lid"] = Lid, ["hat"] = StrawHat, ["news"] = News, ["dash"] = Dash, ["supper"] = Supper, ["books"] = Books,
    };
}

/// <summary>Every thing of the cards, alone.</summary>
sealed class ThingSheet : ISheet
{
    public string Name => "things";

    /// <summary>
    /// The grid is full: 11 columns by 8 rows hold the 88 entries. One more would land at y = 2470,
    /// below the picture's 2340, so a new entry also needs a taller sheet or more columns.
    /// </summary>
    public SKImage Draw(string top) => Picture.Draw(1800, 2340, g =>
    {
        g.Clear(Palette.Azure);
        int i = 0;
        foreach (var (name, draw) in Things.All)
        {
            // Whole-number division gives the row before it is multiplied: entry 12 is in column
            // 1, row 1, at (252, 440).
            float x = 90 + i % 11 * 162, y = 150 + i / 11 * 290;
            // The drawing gets its canvas as an argument from Contour, so things must draw on
            // their own parameter. Only the thing is scaled to .42; the label below keeps its
            // size.
            g.At(x, y, () => g.Contour(2.6f, draw), .42f);
            g.Text(name, x, y + 124, 14, SKColors.White);
            i++;
        }
    }, 1);
}
