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

    static Heart Of(string fire, string pale) => new(Tone.Hex(fire), Tone.Hex(pale));
}
