using System.Runtime.InteropServices;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// For software renderers: keeps the images of what cameras show flat, interfaces above all, and has only those parts drawn again in
/// which something changed.
/// </summary>
sealed class StillQuads(ImageCopier copier)
{
    /// <summary>An image that was not shown for so many frames is freed: most of it moves.</summary>
    const int Patience = 60;

    /// <summary>Without an image for that many frames, a camera is looked at only in every eighth: to compare all its quads takes time.</summary>
    const int Doubt = 10, Pause = 8;

    readonly Dictionary<(Camera, int), Image> images = [];

    /// <summary>Forgets what no camera has asked for since the last call.</summary>
    public void NextFrame()
    {
        foreach (var (key, image) in images)
        {
            image.FramesUnseen++;
            if (!image.IsUsed)
                images.Remove(key);
            if (!image.IsUsed || image.FramesUnseen > Patience)
                image.Free();
            image.IsUsed = false;
        }
    }

    /// <summary>The image for the first quads of a camera that wipes the colour, together with that colour.</summary>
    public Image? LookAtBackground(DrawList list) => IsBackground(list, 0) && list.Items.Count > 0 && list.Items[0].Mesh == null ? Find(list, 0) : null;

    /// <summary>The image for some quads of a camera, which are an item of its list; null if they had better be drawn as they are.</summary>
    public Image? Look(DrawList list, int index) => IsBackground(list, index) ? null : Find(list, index);

    static bool IsBackground(DrawList list, int index) => index == 0 && list.Camera.Clear == ClearMode.Colour;

    Image? Find(DrawList list, int index)
    {
        var (camera, item) = (list.Camera, list.Items[index]);
        bool isFirst = index == 0 && camera.Clear != ClearMode.Nothing;
        // Figures may stand before quads in the depth of the world, unless these come first.
        if (item.Behind && !isFirst || camera.DrawnArea != camera.PixelArea)
            return null;
        int width = camera.PixelArea.Width, height = camera.PixelArea.Height;
        if (width > Raylib.GetRenderWidth() || height > Raylib.GetRenderHeight())
            return null;
        if (!images.TryGetValue((camera, index), out var image))
            images[(camera, index)] = image = new(copier);
        image.IsUsed = true;
        if (image.FramesUnseen > Doubt && image.FramesUnseen % Pause != 0)
            return null;
        image.IsOpaque = IsBackground(list, index);
        image.Tiles.Look(list.Quads, item, width, height, image.IsOpaque ? camera.Background : null);
        return image.Tiles.IsWorthKeeping || image.Tiles.IsEmpty ? image : null;
    }

    public sealed class Image(ImageCopier copier)
    {
        readonly KeptImage image = new(copier);

        public QuadTiles Tiles { get; } = new();

        /// <summary>It has the camera's background, and hides what was drawn before.</summary>
        public bool IsOpaque { get; set; }

        public bool IsUsed { get; set; }
        public int FramesUnseen { get; set; }

        /// <summary>What is drawn from now until <see cref="Show"/> goes into the image. Returns the parts that need it.</summary>
        public List<PixelBox> Begin(PixelBox area)
        {
            FramesUnseen = 0;
            if (image.Fit(area.Width, area.Height))
                Tiles.Forget();
            image.Begin();
            return Tiles.TakeOutdated();
        }

        public void Show(PixelBox area)
        {
            Rlgl.DisableFramebuffer();
            if (IsOpaque)
                image.Copy(area.Left, area.Bottom, new PixelBox(0, 0, area.Width, area.Height));
            else
                image.Blend(area.Left, area.Bottom, CollectionsMarshal.AsSpan(Tiles.Covered()));
        }

        public void Free() => image.Free();
    }
}
