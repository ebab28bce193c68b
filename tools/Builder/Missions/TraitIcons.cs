using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>The icons of the effects of traits, a bundle each: trait_offense, and trait_offense_disable for an effect that is used up.</summary>
sealed class TraitIcons : IMaker
{
    const string Other = "other";

    static readonly Dictionary<string, (string Icon, SKColor Colour)> Kinds = new()
    {
        ["offense"] = ("attack", Palette.Military.Main), ["defense"] = ("defence", Palette.Azure), ["agi"] = ("speed", Tone.Hex("#f0b93a")),
        ["maxhp"] = ("heart", Palette.Emerald), [Other] = ("star", Palette.Violet),
    };

    public static string NameOf(string effectType) => "trait_" + (Kinds.ContainsKey(effectType) ? effectType : Other);

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var (type, (icon, colour)) in Kinds)
            foreach (bool isSpent in (bool[])[false, true])
            {
                string name = NameOf(type) + (isSpent ? Mission_FinalCheck.SpentIconSuffix : "");
                string file = $"bundles/{name}/{name}.png", glyph = $"content/art/icons/{icon}.svg";
                yield return new Job($"traits/{name}", [file], ["tools/Builder/Art/Core", "tools/Builder/Missions/TraitIcons.cs", glyph], folder =>
                    Picture.Save(Path.Combine(folder, file), 44, 44, g => Draw(g, Path.Combine(top, glyph), isSpent ? Palette.Off : colour), scale: 3));
            }
    }

    static void Draw(SKCanvas g, string glyph, SKColor colour)
    {
        var edge = Shape.Ring(22, 22, 20, 8, 22.5f);
        g.Seam(edge, colour.Deep(.7f), 4.4f);
        g.Stone(edge, colour, 3.4f, 1.8f);
        g.At(8.5f, 8.5f, () =>
        {
            g.At(1.4f, 2, () => g.Silhouette(colour.Deep(.65f), c => Icons.Draw(c, glyph)));
            Icons.Draw(g, glyph);
        }, .56f);
    }
}
