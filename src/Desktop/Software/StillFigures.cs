using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// For software renderers: keeps the images of cameras that show only figures, and of reflections. Who stands and breathes moves by less
/// than a pixel in most frames, and copying an image costs far less than drawing the figure again.
/// </summary>
/// <param name="isSeen">Whether a material's parameter of that name changes how anything looks.</param>
sealed class StillFigures(ImageCopier copier, Func<Texture, bool> isRenderTarget, Func<string, bool> isSeen)
{
    /// <summary>Less movement than this cannot be seen, in a figure and in its faint reflection.</summary>
    const float TolerancePixels = .3f, FaintTolerancePixels = .8f;

    readonly Dictionary<(Camera, MeshRenderer?), Image> images = [];

    /// <summary>Whether a camera of this frame, or of the one before, goes on with the depth of others. An image leaves none in the window.</summary>
    bool depthIsShared, depthWasShared;

    /// <summary>Forgets the images that nobody has looked at since the last call.</summary>
    public void NextFrame()
    {
        depthWasShared = depthIsShared;
        depthIsShared = false;
        foreach (var (key, image) in images)
        {
            if (!image.IsUsed)
            {
                image.Free();
                images.Remove(key);
            }
            image.IsUsed = false;
            image.IsItsTurn = !image.IsItsTurn;
        }
    }

    /// <summary>A camera needs the depth that figures leave: from the next frame on they are drawn into the window again.</summary>
    public void LeaveDepth() => depthIsShared = true;

    public bool Accepts(DrawList list)
    {
        var camera = list.Camera;
        if (depthIsShared || depthWasShared || camera.Target != null || camera.Clear != ClearMode.Depth || list.Items.Count == 0)
            return false;
        for (int i = 0; i < list.Items.Count; i++)
        {
            if (list.Items[i].Mesh is not { IsClear: false } mesh)
                return false;
            foreach (var part in mesh.Parts)
                if (part.Material.Texture is { } texture && (texture.IsFreed || isRenderTarget(texture)))
                    return false;
        }
        return true;
    }

    /// <summary>The image of what a camera shows, or of one reflection in it, ready to be told how that should look.</summary>
    public Image Look(Camera camera, MeshRenderer? reflection = null)
    {
        if (!images.TryGetValue((camera, reflection), out var image))
            images[(camera, reflection)] = image = new(copier, isSeen, reflection == null ? TolerancePixels : FaintTolerancePixels)
            {
                IsItsTurn = images.Count % 2 == 0,
            };
        image.BeginLook(camera);
        return image;
    }

    /// <summary>The image of a reflection that this frame has looked at; null if there is nothing to see.</summary>
    public Image? Find(Camera camera, MeshRenderer reflection) =>
        images.TryGetValue((camera, reflection), out var image) && image.IsVisible ? image : null;

    /// <param name="tolerance">How many pixels of movement it may lack.</param>
    public sealed class Image(ImageCopier copier, Func<string, bool> isSeen, float tolerance)
    {
        /// <summary>Sizes are multiples of this, so that a moving arm does not need a new texture in every frame.</summary>
        const int SizeStep = 64;

        readonly KeptImage image = new(copier, hasDepth: true, fromTop: false);
        List<Vector2> kept = [], wanted = [];
        HashCode look;
        Matrix4x4 view;
        bool cameraHasMoved;
        int keptLook;
        Vector2 pixels;

        /// <summary>Where the figures are seen now.</summary>
        public ScreenArea Extent;

        public bool IsUsed { get; set; }

        /// <summary>In every second frame; one half of all images in each.</summary>
        public bool IsItsTurn { get; set; }

        /// <summary>
        /// Whether a reflection may stay as it was for this frame: nobody sees that it follows its figure at half the pace. But while the
        /// camera moves, everything has to move with it.
        /// </summary>
        public bool MayWait => image.IsThere && !IsItsTurn && !cameraHasMoved;

        /// <summary>Whether any of it lies in the camera's picture.</summary>
        public bool IsVisible => Extent.IsVisible;

        /// <summary>The part of the window that it holds.</summary>
        public PixelBox Area { get; private set; }

        /// <summary>Of the boxes around the figures' bones, in normalised device coordinates.</summary>
        public List<Vector2> Corners => wanted;

        public void BeginLook(Camera camera)
        {
            IsUsed = true;
            cameraHasMoved = camera.View != view;
            view = camera.View;
            Extent = new ScreenArea();
            wanted.Clear();
            look = new HashCode();
            look.Add(camera.PixelArea);
            look.Add(camera.Mirrored);
            Add(Engine.Material.Common);
            pixels = new Vector2(camera.PixelArea.Width, camera.PixelArea.Height);
        }

        public void Add(MeshPart part, int version)
        {
            look.Add(part.Mesh!.Id);
            look.Add(version);
            Add(part.Material);
        }

        /// <summary>Whether the kept image still looks like what the camera would draw.</summary>
        public bool IsCurrent()
        {
            if (!image.IsThere || look.ToHashCode() != keptLook || kept.Count != wanted.Count)
                return false;
            for (int i = 0; i < kept.Count; i++)
                if (!IsNear(kept[i], wanted[i]))
                    return false;
            return true;

            bool IsNear(Vector2 a, Vector2 b) => ((a - b) * pixels / 2).LengthSquared() < tolerance * tolerance;
        }

        /// <summary>What is drawn from now until <see cref="Show"/> becomes the image of the figures as they are now.</summary>
        public void Begin(Camera camera)
        {
            (kept, wanted) = (wanted, kept);
            keptLook = look.ToHashCode();
            Area = Extent.Within(camera.PixelArea);
            image.Fit(RoundUp(Area.Width), RoundUp(Area.Height));
            image.Begin();

            static int RoundUp(int size) => (size + SizeStep - 1) / SizeStep * SizeStep;
        }

        /// <summary>Lays the image over the window, as far as it lies within <paramref name="drawn"/>.</summary>
        public void Show(in PixelBox drawn)
        {
            Rlgl.DisableFramebuffer();
            var shown = Area.And(drawn);
            if (!shown.IsEmpty)
                image.Blend(Area.Left, Area.Bottom, [shown.RelativeTo(Area)]);
        }

        public void Free() => image.Free();

        void Add(Engine.Material material)
        {
            look.Add(material.Colour);
            look.Add(material.Shade);
            look.Add(material.Rim);
            look.Add(material.Shading);
            look.Add(material.TwoSided);
            look.Add(material.Outline);
            look.Add(material.OutlineColour);
            look.Add(material.Texture?.Id ?? 0);
            for (int i = 0; i < material.Parameters.Count; i++)
                if (isSeen(material.Parameters[i].Name))
                    look.Add(material.Parameters[i]);
        }
    }
}
