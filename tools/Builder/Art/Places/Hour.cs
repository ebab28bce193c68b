using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>
/// A time of day as light. Everything in a place is painted once in its own colours, and every hour shows it in its light:
/// <c>hour[colour]</c> where the light falls, <c>hour.Dim(colour)</c> where it doesn't.
/// </summary>
public sealed record Hour
{
    public required string Name { get; init; }

    /// <summary>The sky's panes from the sun or moon outwards.</summary>
    public required SKColor[] Sky { get; init; }

    /// <summary>What a white wall looks like in the light and in the shade, outdoors and indoors.</summary>
    public required SKColor Lit { get; init; }
    public required SKColor Shade { get; init; }
    public required SKColor RoomLit { get; init; }
    public required SKColor RoomShade { get; init; }

    /// <summary>Glow of the sky's light; of windows and lamps, and how much they count (0 by day, 1 at night).</summary>
    public required SKColor Glow { get; init; }
    public required float Lamps { get; init; }

    /// <summary>How much of a thing's own hue remains outdoors.</summary>
    public float Keep { get; init; } = 1;

    public SKColor Lamp => Hex("#ffd98a");

    public SKColor this[SKColor own] => Under(own, Lit);
    public SKColor this[string own] => Under(Hex(own), Lit);
    public SKColor Dim(SKColor own) => Under(own, Shade);
    public SKColor Dim(string own) => Under(Hex(own), Shade);
    public SKColor Room(string own) => Hex(own).Under(RoomLit, 1.8f);
    public SKColor RoomDim(string own) => Hex(own).Under(RoomShade, 1.8f);

    /// <summary>Between shade (0) and light (1).</summary>
    public SKColor At(string own, float light) => Under(Hex(own), Shade.Mix(Lit, light));
    public SKColor RoomAt(string own, float light) => Hex(own).Under(RoomShade.Mix(RoomLit, light), 1.8f);

    /// <summary>The same hour in a room where a fire or many lamps burn: warm, whatever it is outside.</summary>
    public Hour ByFire => Lamps < 1 ? this : this with { RoomLit = Hex("#eeae88"), RoomShade = Hex("#523a90") };

    SKColor Under(SKColor own, SKColor light) => own.Under(light, Keep);

    public static readonly Hour Dawn = new()
    {
        Name = "dawn",
        Sky = [.. new[] { "#fffdf0", "#fff0c4", "#ffd9a8", "#ffbfae", "#f7a9c0", "#c99ade", "#8f93e2", "#5f83d4", "#4468bd" }.Select(Hex)],
        Lit = Hex("#fff1e6"), Shade = Hex("#9a94d6"), RoomLit = Hex("#fff3e2"), RoomShade = Hex("#a79cd8"),
        Glow = Hex("#ffe3a8"), Lamps = .5f, Keep = .7f,
    };

    public static readonly Hour Morning = new()
    {
        Name = "morning",
        Sky = [.. new[] { "#ffffff", "#e2f9ff", "#b4ebfb", "#88d7f6", "#66c0f1", "#4fa7e7", "#418fda", "#377acb", "#3169ba" }.Select(Hex)],
        Lit = Hex("#fffdf8"), Shade = Hex("#a9c0ec"), RoomLit = Hex("#fffaf0"), RoomShade = Hex("#a7b7e4"),
        Glow = Hex("#f4fdff"), Lamps = 0,
    };

    public static readonly Hour Dusk = new()
    {
        Name = "dusk",
        Sky = [.. new[] { "#fff8e0", "#ffdcae", "#ffb39a", "#f08aa6", "#b468b0", "#7550a6", "#4a3c90", "#2e2c74", "#1c205a" }.Select(Hex)],
        Lit = Hex("#ffcdb8"), Shade = Hex("#7f5cae"), RoomLit = Hex("#ffcf9e"), RoomShade = Hex("#7d559c"),
        Glow = Hex("#ffe0a0"), Lamps = .7f, Keep = .35f,
    };

    public static readonly Hour Night = new()
    {
        Name = "night",
        Sky = [.. new[] { "#f4fdff", "#bdf0fb", "#7fd0f2", "#4b97dc", "#3163b8", "#234790", "#1a3270", "#132356", "#0f1a46" }.Select(Hex)],
        Lit = Hex("#8fb6ee"), Shade = Hex("#324e9c"), RoomLit = Hex("#a9a2ea"), RoomShade = Hex("#353c92"),
        Glow = Hex("#8fe9f5"), Lamps = 1, Keep = .6f,
    };

    /// <summary>The hours that every place is painted in.</summary>
    public static readonly Hour[] Day = [Morning, Dusk, Night];
}
