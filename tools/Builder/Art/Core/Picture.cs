using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Draws pictures in the game's units and saves them at a number of pixels per unit.</summary>
public static class Picture
{
    /// <example><code>
    /// Picture.Save(file, 64, 64, g =>
    /// {
    ///     g.Stone(Shape.Ring(32, 32, 28), Palette.Tide, bevel: 5);
    ///     g.Pane([(32, 14), (44, 32), (32, 50), (20, 32)], Palette.Gold);
    ///     g.Text("灯", 32, 40, 20, SKColors.White, outline: Palette.Night);
    /// });
    /// </code></example>
    public static void Save(string file, float width, float height, Action<SKCanvas> draw, float scale = 2)
    {
        using var image = Draw(width, height, draw, scale);
        Save(file, image);
    }

    public static void Save(string file, SKImage image)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    /// <summary>For large pictures: a tenth of a PNG, and nobody sees the difference.</summary>
    public static void SaveWebp(string file, SKImage image, float quality = 88)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var pixels = image.PeekPixels()!;
        using var data = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, quality))!;
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    public static SKImage Draw(float width, float height, Action<SKCanvas> draw, float scale = 2)
    {
        var size = new SKImageInfo((int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale), SKColorType.Rgba8888);
        using var surface = SKSurface.Create(size);
        surface.Canvas.Scale(scale);
        draw(surface.Canvas);
        return surface.Snapshot();
    }
}
