using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>
/// How a drawn picture becomes a sprite of the game. A maker lists <see cref="Results"/> among the results of its job and calls
/// <see cref="Save"/>; the atlas is packed from all that lies in its folder, and the game finds the sprite by its bare name.
/// <code>
/// sprites/ATLAS/NAME.png    two pixels a unit, shadow and glow included; names are unique over all atlases
/// sprites/ATLAS/NAME.json   only if it has one of these, in units: {"margin": 12, "border": [20, 8, 20, 8]}
/// </code>
/// The margin is what lies around the widget's rectangle: shadow, glow. The border (left, top, right, bottom), counted from the
/// widget's edge, is what nine-slices do not stretch. One atlas holds what is seen together: "ui", "faces", "battle". Large pictures
/// that are shown one at a time belong into bundles instead.
/// </summary>
public static class AtlasSprite
{
    public static string[] Results(string atlas, string name) => [$"sprites/{atlas}/{name}.png", $"sprites/{atlas}/{name}.json"];

    public static void Save(string folder, string atlas, string name, SKImage picture, float margin = 0,
        (float Left, float Top, float Right, float Bottom) border = default)
    {
        string[] files = Results(atlas, name);
        Picture.Save(Path.Combine(folder, files[0]), picture);
        var frame = new Json { ["margin"] = margin, ["border"] = Json.Array(border.Left, border.Top, border.Right, border.Bottom) };
        File.WriteAllText(Path.Combine(folder, files[1]), frame.ToText());
    }
}
