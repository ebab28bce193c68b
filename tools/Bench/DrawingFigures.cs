using System.Numerics;
using GlassTide.Desktop;
using Raylib_cs;

namespace GlassTide.Bench;

/// <summary>3,000 sprites and 2,000 glyphs through cameras, panels and clipping, against a plain loop over the same quads.</summary>
sealed class DrawingFigures : IFigures
{
    const int Rounds = 120;

    public IEnumerable<Figure> Measure()
    {
        using var window = new GameWindow(new WindowOptions { Width = Screen.Width, Height = Screen.Height, Hidden = true, Paced = false });
        var quads = new ManyQuads();
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.Size, camera.Near) = (true, Screen.Height / 2f, -1);
        new SceneObject("Panel").Add<QuadPanel>(panel => panel.Quads = quads);

        yield return Pair("processor time", 0.5, draw => Stopclock.ProcessorMilliseconds(draw));
        yield return Pair("whole frame", 1, draw => Stopclock.Milliseconds(() =>
        {
            draw();
            Finish();
        }));

        Figure Pair(string name, double goal, Func<Action, double> time)
        {
            var (ours, plain) = Stopclock.Pair(Rounds, () => Timed(window.Redraw), () => Timed(quads.DrawPlainly));
            return new Figure($"5,000 quads against a plain loop: {name}", ours / plain, goal, $"{ours:0.00} and {plain:0.00} ms");

            double Timed(Action draw)
            {
                Finish();
                return time(draw);
            }
        }
    }

    /// <summary>Reading a pixel waits until everything is drawn.</summary>
    static unsafe void Finish() => Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
}

/// <summary>Runs of 75 sprites and 50 glyphs in turn, as screens full of lists have them.</summary>
sealed class ManyQuads
{
    public const int Size = 1024;

    public readonly record struct Item(bool IsGlyph, float X, float Y, float Width, float Left, float Top, Colour Colour);

    public ManyQuads()
    {
        Chance.Seed(5);
        for (int i = 0; i < 5000; i++)
        {
            bool isGlyph = i % 125 >= 75;
            float width = Chance.Range(0.5f, 1.5f) * (isGlyph ? 14 : 24);
            Items.Add(new Item(isGlyph, Chance.Range(0f, 1100f), Chance.Range(0f, 600f), width,
                Chance.Range(0, 30) * 32, Chance.Range(0, 30) * 32, new Colour(1, Chance.Unit(), 0.8f)));
        }
    }

    public List<Item> Items { get; } = [];
    public Texture Sprites { get; } = Noise("sprites");
    public Texture Glyphs { get; } = Noise("glyphs");

    public void DrawPlainly()
    {
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        foreach (var item in Items)
        {
            var texture = new Texture2D { Id = (uint)(item.IsGlyph ? Glyphs : Sprites).Id, Width = Size, Height = Size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            uint colour = item.Colour.Premultiplied();
            Raylib.DrawTexturePro(texture, new Rectangle(item.Left, item.Top, 32, 32), new Rectangle(item.X, item.Y, item.Width, item.Width),
                Vector2.Zero, 0, new Color((byte)colour, (byte)(colour >> 8), (byte)(colour >> 16), (byte)(colour >> 24)));
        }
        Rlgl.DrawRenderBatchActive();
    }

    static Texture Noise(string name)
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(i >> 7), (byte)(i >> 12), 128, (byte)(128 + (i >> 2 & 127)));
        return new Texture(name, Size, Size, pixels);
    }
}

sealed class QuadPanel : Drawable
{
    [NotAuthored] public ManyQuads Quads { get; set; } = null!;

    public override void Draw(DrawList list)
    {
        const float One = 1f / ManyQuads.Size;
        list.Quads.Glyphs = Quads.Glyphs;
        foreach (var item in Quads.Items)
        {
            float x = item.X - 568, y = 320 - item.Y;
            list.Quads.Place(Matrix4x4.CreateTranslation(x, y, 0), 1);
            list.Quads.Clip(Matrix3x2.CreateTranslation(x, y) * Matrix3x2.CreateScale(1 / 568f, 1 / 320f), new Vector2(1136, 640), Vector2.Zero);
            list.Quads.Rect(item.IsGlyph ? Quads.Glyphs : Quads.Sprites, 0, -item.Width, item.Width, 0,
                new Vector4(item.Left, item.Top, item.Left + 32, item.Top + 32) * One, item.Colour);
        }
    }
}
