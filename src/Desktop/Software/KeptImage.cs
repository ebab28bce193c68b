using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>A texture into which a part of a frame is drawn once, to be copied into the window in the frames that follow.</summary>
/// <param name="fromTop">Whether it is drawn upside down, as <see cref="ImageCopier.Copy"/> wants it.</param>
sealed unsafe class KeptImage(ImageCopier copier, bool hasDepth = false, bool fromTop = true)
{
    uint texture, buffer;

    public bool IsThere => texture != 0;
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Makes it anew if it has another size; true if it did, and holds nothing.</summary>
    public bool Fit(int width, int height)
    {
        if (IsThere && (width, height) == (Width, Height))
            return false;
        Free();
        (Width, Height) = (width, height);
        buffer = Rlgl.LoadFramebuffer();
        texture = ImageCopier.CreateTexture(width, height);
        Rlgl.FramebufferAttach(buffer, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        // The library's own render texture would always bring a depth buffer, as large as the picture.
        if (hasDepth)
            Rlgl.FramebufferAttach(buffer, Rlgl.LoadTextureDepth(width, height, true),
                FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        return true;
    }

    /// <summary>What is drawn from now on goes into it, until the framebuffer is disabled.</summary>
    public void Begin() => Rlgl.EnableFramebuffer(buffer);

    /// <summary>Copies that part of it into the window, over whatever was there; its corner lies at <paramref name="x"/>, <paramref name="y"/>.</summary>
    public void Copy(int x, int y, in PixelBox part)
    {
        if (fromTop && Gl.BlitFramebuffer != null)
        {
            ImageCopier.Copy(buffer, part.FromTop(Height), 0, new PixelBox(x + part.Left, y + part.Bottom, x + part.Right, y + part.Top));
            return;
        }
        Rlgl.DisableColorBlend();
        Blend(x, y, [part]);
        Rlgl.EnableColorBlend();
    }

    /// <summary>Lays those parts of it over the window.</summary>
    public void Blend(int x, int y, ReadOnlySpan<PixelBox> parts) => copier.Blend(texture, fromTop, (x, y, Width, Height), parts);

    public void Free()
    {
        if (!IsThere)
            return;
        Rlgl.UnloadFramebuffer(buffer); // takes its depth along
        Rlgl.UnloadTexture(texture);
        texture = 0;
    }
}
