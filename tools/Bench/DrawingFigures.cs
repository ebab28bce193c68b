/*
 * Times the window's redraw of a crowded scene and divides that by the time of a bare loop over
 * the same rectangles. ManyWidgets builds the scene: lists on two layers, each layer with its own
 * camera and a LastThing. In the first frame each LastThing hands its camera's draw list to the
 * one shared QuadTap, which keeps the quads as screen rectangles for the loop. So the scene must
 * be built and one frame drawn before anything is timed or counted.
 */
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
        var quads = ManyWidgets.Build();
        // Fills the tap; without this frame the plain loop would have nothing to draw.
        window.Frame();
        yield return Pair("processor time", 0.5, draw => Stopclock.ProcessorMilliseconds(draw));
        // Here Finish is inside the measured time, so the wait for the drawing counts, too; above,
        // only the draw call itself does.
        yield return Pair("whole frame", 1, draw => Stopclock.Milliseconds(() =>
        {
            draw();
            Finish();
        }));

        Figure Pair(string name, double goal, Func<Action, double> time)
        {
            var (ours, plain) = Stopclock.Pair(Rounds, () => Timed(RedrawMoved), () => Timed(quads.DrawPlainly));
            return new Figure($"{quads.Count:N0} quads against a plain loop: {name}", ours / plain, goal, $"{ours:0.00} and {plain:0.00} ms");

            double Timed(Action draw)
            {
                // Work left over from the run before is waited for here, outside the measured
                // time, else this run would pay for it.
                Finish();
                return time(draw);
            }
        }

        // Without a GPU the window would only copy what stands still.
        void RedrawMoved()
        {
            foreach (var camera in Renderer.Cameras)
                camera.Owner.Position += new Vector3(1e-5f, 0, 0);
            window.Redraw();
        }
    }

    /// <summary>Reading a pixel waits until everything is drawn.</summary>
    static unsafe void Finish() => Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
}

/// <summary>Two screens full of lists, one over the other: twenty panels that clip, each with sprites and texts in turn.</summary>
static class ManyWidgets
{
    public static QuadTap Build()
    {
        Chance.Seed(5);
        Atlas();
        var tap = new SceneObject("Tap").Add<QuadTap>();
        for (int screen = 0; screen < 2; screen++)
        {
            // The mask is the bit of the layer: screen 1 has mask 2 and sees only objects with
            // Layer 1.
            var camera = new SceneObject("Camera").Add<Camera>();
            (camera.Orthographic, camera.Near, camera.Mask, camera.Depth) = (true, -1, 1 << screen, screen);
            camera.Clear = screen == 0 ? ClearMode.Colour : ClearMode.Depth;
            var root = new SceneObject("Root") { Layer = screen };
            root.Add<UiRoot>();
            // Five columns and two rows around the centre: i = 7 is column 2, row 1, at (0, 155).
            // Panels of 220 by 300 leave gaps of 6 and 10.
            for (int i = 0; i < 10; i++)
                List(root, new Vector3(i % 5 * 226 - 452, i / 5 * 310 - 155, 0));
            // The lists reach depth 29 at most (14 * 2 + 1), so 1000 puts this one behind them in
            // the order.
            new SceneObject("Last") { Layer = screen }.Add<LastThing>(last => (last.Depth, last.Tap) = (1000, tap));
        }
        return tap;
    }

    /// <summary>15 rows of ten sprites and a label.</summary>
    static void List(SceneObject root, Vector3 place)
    {
        var list = new SceneObject("List", root) { LocalPosition = place };
        list.Add<Panel>(panel => (panel.Clips, panel.ClipSize) = (true, new Vector2(220, 300)));
        for (int row = 0; row < 15; row++)
        {
            var line = new SceneObject("Row", list) { LocalPosition = new Vector3(0, 140 - row * 20, 0) };
            for (int i = 0; i < 10; i++)
            {
                var cell = new SceneObject("Cell", line) { LocalPosition = new Vector3(i * 21 - 95, 0, 0) };
                cell.Add<Sprite>(sprite => (sprite.Picture, sprite.Width, sprite.Height, sprite.Depth) = ($"noise{Chance.Range(0, 900)}", 24, 24, row * 2));
            }
            new SceneObject("Text", line).Add<Label>(label => (label.Text, label.Size, label.Width, label.Depth) = ("硝子の潮の歌声", 16, 200, row * 2 + 1));
        }
    }

    static void Atlas()
    {
        const int Size = 1024;
        byte[] pixels = new byte[Size * Size * 4];
        // Alpha runs from 128 to 255, so no pixel is fully transparent. Pixel 1057 (x 33, y 1) has
        // i = 4228 and gets red 33, green 1, alpha 161.
        for (int i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(i >> 7), (byte)(i >> 12), 128, (byte)(128 + (i >> 2 & 127)));
        var texture = new Texture("noise", Size, Size, pixels);
        for (int i = 0; i < 900; i++)
        {
            // 30 by 30 cells of 32 pixels take 960 of the 1024. The integer division picks the
            // row: i = 31 is cell (1, 1), at .03125 each way.
            var corner = new Vector2(i % 30, i / 30) * 32 / Size;
            Sprites.Add(new SpritePicture($"noise{i}", texture, new Vector4(corner, corner.X + 32f / Size, corner.Y + 32f / Size), 16, 16, Vector4.Zero));
        }
    }
}

/// <summary>Remembers all quads of a frame, to draw them one by one.</summary>
sealed class QuadTap : Component
{
    readonly List<(Texture2D Texture, Rectangle From, Rectangle To, Color Colour)> quads = [];

    public int Count => quads.Count;

    public void Take(DrawList list)
    {
        var vertices = list.Quads.Vertices;
        foreach (var run in list.Quads.Runs)
            for (int i = run.First * 4; i < (run.First + run.Count) * 4; i += 4)
            {
                // Four vertices make a quad; the first and third are opposite corners, which is
                // enough only for upright rectangles of one colour.
                var (low, high) = (vertices[i], vertices[i + 2]);
                // One run can mix pictures and glyphs. A U of 2 or more means the glyph texture,
                // shifted by 2: 2.25 reads at .25.
                var texture = low.Uv.X < 2 ? run.Texture! : list.Quads.Glyphs!;
                float slot = low.Uv.X < 2 ? 0 : 2;
                Vector3 from = list.Camera.WorldToScreen(low.Position), to = list.Camera.WorldToScreen(high.Position);
                // Screen positions count upwards here but downwards in raylib, so the top edge is
                // the screen height less the upper corner's Y.
                quads.Add((
                    new Texture2D
                    {
                        Id = (uint)texture.Id, Width = texture.Width, Height = texture.Height,
                        Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
                    },
                    new Rectangle((low.Uv.X - slot) * texture.Width, high.Uv.Y * texture.Height,
                        (high.Uv.X - low.Uv.X) * texture.Width, (low.Uv.Y - high.Uv.Y) * texture.Height),
                    new Rectangle(from.X, Screen.Height - to.Y, to.X - from.X, to.Y - from.Y),
                    new Color((byte)low.Colour, (byte)(low.Colour >> 8), (byte)(low.Colour >> 16), (byte)(low.Colour >> 24))));
            }
    }

    public void DrawPlainly()
    {
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        foreach (var (texture, from, to, colour) in quads)
            Raylib.DrawTexturePro(texture, from, to, Vector2.Zero, 0, colour);
        // Raylib gathers quads in a batch; without this the last ones would still be waiting when
        // the clock stops.
        Rlgl.DrawRenderBatchActive();
    }
}

/// <summary>Asked last by its camera: everything is in the list.</summary>
sealed class LastThing : Drawable
{
    [NotAuthored] public QuadTap? Tap { get; set; }

    /// <summary>
    /// Letting go of the tap limits the recording to one frame: later redraws neither add the quads
    /// again nor pay for the copying.
    /// </summary>
    public override void Draw(DrawList list)
    {
        Tap?.Take(list);
        Tap = null;
    }
}
