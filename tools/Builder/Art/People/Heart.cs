using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The fire that burns in a reflection. Its colour tells the habit, so that players know what a new one will do.</summary>
/// <param name="Pale">Its middle, and the light that it throws.</param>
public sealed record Heart(SKColor Fire, SKColor Pale)
{
    /// <summary>Of those that have no habit.</summary>
    public static readonly Heart Rose = Of("#ff4f96", "#ffd0e4");

    public static readonly Dictionary<string, Heart> All = new()
    {
        ["rose"] = Rose,
        ["white"] = Of("#f4f0ff", "#ffffff"), // goes, hides, shelters
        ["gold"] = Of("#ffc23a", "#fff0c4"), // catches the first blow
        ["green"] = Of("#4fe08a", "#d6ffe4"), // leaves something on people
        ["blue"] = Of("#4fb4ff", "#d4ecff"), // comes back
    };

    /// <summary>Glass in the light of this heart, as light and as dark as before. The one without a habit burns low and leaves it violet.</summary>
    /// <param name="near">1 beside the heart, 0 out of its reach.</param>
    public SKColor Stain(SKColor glass, float near)
    {
        const float Black = 15; // what frames a heart stays dark
        glass.ToHsl(out _, out _, out float light);
        if (this == Rose || light < Black)
            return glass;
        Fire.ToHsl(out _, out _, out float full);
        return glass.Mix(light > full ? Fire.Light((light - full) / (100 - full)) : Fire.Deep(1 - light / full), near);
    }

    static Heart Of(string fire, string pale) => new(Tone.Hex(fire), Tone.Hex(pale));
}
