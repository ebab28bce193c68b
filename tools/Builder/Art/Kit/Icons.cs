/*
 * Turns the SVG files of one folder into sprites, and offers Draw to other kits, such as
 * HomeWindow, that place and scale the same icons themselves.
 */
using SkiaSharp;
using Svg.Skia;

namespace GlassTide.Builder.Art;

/// <summary>Every file content/art/icons/NAME.svg becomes the sprite icon_NAME: 48 units square, white glass for any stone.</summary>
public sealed class Icons : IKit
{
    const string Folder = "content/art/icons";

    public string[] Sources => [Folder];

    /// <summary>
    /// Directory listings have no guaranteed order; the ordinal sort gives the same sequence
    /// everywhere.
    /// </summary>
    public IEnumerable<KitSprite> Sprites(string top) =>
        from file in Directory.EnumerateFiles(Path.Combine(top, Folder), "*.svg").Order(StringComparer.Ordinal)
        select new KitSprite($"icon_{Path.GetFileNameWithoutExtension(file)}", 48, 48, g => Draw(g, file)) { Margin = 1 };

    public static void Draw(SKCanvas g, string file)
    {
        using var svg = new SKSvg();
        g.DrawPicture(svg.Load(file) ?? throw new ContentException($"{file} is no SVG picture"));
    }
}
