using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// For software renderers: keeps the image of a camera that shows only a few large pictures. Backdrops drift by a few pixels a second,
/// so most frames can copy the last image instead of blending every layer again.
/// </summary>
sealed class BackdropCache(ImageCopier copier, Func<Texture, bool> isRenderTarget)
{
    const int MostQuads = 16;

    /// <summary>Less movement than this cannot be seen.</summary>
    const float TolerancePixels = .35f;

    readonly List<Vertex> kept = [], wanted = [];
    readonly KeptImage image = new(copier);
    PixelBox keptArea;
    Colour keptBackground;

    readonly record struct Vertex(Texture Texture, Vector2 Pixel, Vector2 Uv, uint Colour);

    /// <summary>Whether the list paints its whole area with a few pictures and nothing else. Call it before the other methods.</summary>
    public bool Accepts(DrawList list)
    {
        var camera = list.Camera;
        if (camera.Clear != ClearMode.Colour || camera.Target != null || camera.Mirrored || list.Items.Count != 1 || list.Quads.Count is 0 or > MostQuads)
            return false;
        wanted.Clear();
        var toPixels = list.Quads.ToPixels;
        for (int i = 0; i < list.Quads.Runs.Count; i++)
        {
            var run = list.Quads.Runs[i];
            foreach (var vertex in list.Quads.Vertices.Slice(run.First * 4, run.Count * 4))
            {
                if (run.Fades || !vertex.ShowsPicture || run.Texture is not { IsFreed: false } texture || isRenderTarget(texture))
                    return false;
                var pixel = Vector4.Transform(new Vector4(vertex.Position, 1), toPixels);
                wanted.Add(new Vertex(texture, new Vector2(pixel.X, pixel.Y) / pixel.W, vertex.Uv, vertex.Colour));
            }
        }
        // Cameras that share a layer also list each other's pictures, far outside of their view.
        var middle = new Vector2(camera.PixelArea.Width, camera.PixelArea.Height) / 2;
        return Vector2.LessThanAll(wanted[0].Pixel, middle) && Vector2.GreaterThanAll(wanted[2].Pixel, middle);
    }

    /// <summary>Whether the kept image still looks like what the camera would draw.</summary>
    public bool IsCurrent(Camera camera)
    {
        if (camera.PixelArea != keptArea || camera.Background != keptBackground || wanted.Count != kept.Count)
            return false;
        for (int i = 0; i < kept.Count; i++)
            if (kept[i] with { Pixel = wanted[i].Pixel } != wanted[i] || Vector2.Distance(kept[i].Pixel, wanted[i].Pixel) > TolerancePixels)
                return false;
        return true;
    }

    /// <summary>What is drawn from now until <see cref="Show"/> becomes the kept image.</summary>
    public void BeginImage(Camera camera)
    {
        image.Fit(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        keptArea = camera.PixelArea;
        keptBackground = camera.Background;
        kept.Clear();
        kept.AddRange(wanted);
        image.Begin();
    }

    /// <summary>Copies the kept image into the camera's part of the window.</summary>
    public void Show(Camera camera) => image.Copy(0, 0, camera.DrawnArea);
}
