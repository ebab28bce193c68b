using System.Numerics;
using SkiaSharp;

namespace GlassTide.Gallery;

/// <summary>Particles in the depth of the world: a fountain, a burst, falling petals, rising light and a comet with its trail.</summary>
sealed class Sparks : IExhibit
{
    public void Build()
    {
        var camera = new SceneObject("Camera") { Position = new Vector3(0, 1.5f, -8) }.Add<Camera>();
        (camera.FieldOfView, camera.Background) = (34, Colour.Parse("#141c52"));
        Draw("dot", (canvas, paint) =>
        {
            paint.Shader = SKShader.CreateRadialGradient(new SKPoint(32, 32), 32,
                [SKColors.White, SKColors.White.WithAlpha(90), SKColors.Transparent], [0, 0.35f, 1], SKShaderTileMode.Clamp);
            canvas.DrawPaint(paint);
        });
        Draw("star", (canvas, paint) => canvas.DrawPath(SKPath.ParseSvgPathData("M32 1 Q34 30 63 32 Q34 34 32 63 Q30 34 1 32 Q30 30 32 1Z"), paint));
        Draw("petal", (canvas, paint) => canvas.DrawPath(SKPath.ParseSvgPathData("M32 4 C58 18 56 50 38 60 L32 53 L26 60 C8 50 6 18 32 4Z"), paint));

        Add("Fountain", -3.2f, 0, fountain =>
        {
            (fountain.Sprite, fountain.Rate, fountain.Glow, fountain.Gravity, fountain.Spread) = ("dot", 110, true, 4.5f, 14);
            (fountain.Life, fountain.Size, fountain.Speed) = (new Vector2(1, 1.4f), new Vector2(0.06f, 0.22f), new Vector2(2.6f, 4));
            fountain.Colours = Fade("#8fe9f5a0", "#8fe9f5", "#3f7dff");
        });
        Add("Burst", -1.1f, 1.7f, burst =>
        {
            (burst.Sprite, burst.Rate, burst.Burst, burst.Glow, burst.Spread, burst.Duration) = ("star", 0, 60, true, 180, 1);
            (burst.Life, burst.Size, burst.Speed) = (new Vector2(0.6f, 1), new Vector2(0.12f, 0.5f), new Vector2(1, 3.2f));
            (burst.SpeedAtEnd, burst.SizeAtEnd, burst.Spin) = (0, 0.3f, new Vector2(-90, 90));
            burst.Colours = Fade("#ffffff", "#ffe28a", "#ff7a9c");
        });
        Add("Petals", 1.1f, 3.2f, petals =>
        {
            (petals.Sprite, petals.Rate, petals.Gravity, petals.Radius, petals.Spread) = ("petal", 12, 0.25f, 0.9f, 180);
            (petals.Life, petals.Size, petals.Speed, petals.Spin) = (new Vector2(4, 5), new Vector2(0.1f, 0.2f), new Vector2(0, 0.15f), new Vector2(-120, 120));
            petals.Colours = [Colour.Parse("#ffc4dc00"), Colour.Parse("#ffc4dc"), Colour.Parse("#ffd9e8"), Colour.Parse("#ffd9e800")];
        });
        Add("Light", 3.2f, 0, light =>
        {
            (light.Sprite, light.Rate, light.Glow, light.Radius, light.Spread) = ("dot", 30, true, 0.5f, 0);
            (light.Life, light.Size, light.Speed, light.SizeAtEnd) = (new Vector2(2, 3), new Vector2(0.1f, 0.5f), new Vector2(0.4f, 1.1f), 0);
            light.Colours = [Colour.Parse("#7dffc800"), Colour.Parse("#7dffc8a0"), Colour.Parse("#fff6b000")];
        });
        Add("Comet", 0, 0, comet =>
        {
            (comet.Sprite, comet.Rate, comet.Glow, comet.Trails, comet.Spread) = ("dot", 120, true, true, 180);
            (comet.Life, comet.Size, comet.Speed, comet.SizeAtEnd) = (new Vector2(0.5f, 1.4f), new Vector2(0.08f, 0.3f), new Vector2(0, 0.3f), 0);
            comet.Colours = Fade("#e8dcff90", "#c9a2ff70", "#5a4bd8");
        }).Add<Wanderer>();
    }

    static SceneObject Add(string name, float x, float y, Action<Particles> fill)
    {
        var made = new SceneObject(name) { Position = new Vector3(x, y, 0) };
        made.Add(fill);
        return made;
    }

    static List<Colour> Fade(params string[] colours) => [.. colours.Select(Colour.Parse), Colour.Parse(colours[^1]).WithAlpha(0)];

    static void Draw(string name, Action<SKCanvas, SKPaint> draw)
    {
        using var bitmap = new SKBitmap(64, 64, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        draw(canvas, paint);
        Sprites.Add(new SpritePicture(name, new Texture(name, 64, 64, bitmap.Bytes, mipmaps: true), new Vector4(0, 0, 1, 1), 32, 32, Vector4.Zero));
    }
}
