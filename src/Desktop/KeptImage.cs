using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>A texture into which a part of a frame is drawn once, to be copied into the window in the frames that follow.</summary>
sealed unsafe class KeptImage(ImageCopier copier, bool hasDepth = false)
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
        texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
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
        if (copier.Copy(buffer, x, y, part))
            return;
        Rlgl.DisableColorBlend();
        Blend(x, y, [part]);
        Rlgl.EnableColorBlend();
    }

    /// <summary>Lays those parts of it over the window.</summary>
    public void Blend(int x, int y, ReadOnlySpan<PixelBox> parts) => copier.Blend(texture, (x, y, Width, Height), parts);

    public void Free()
    {
        if (!IsThere)
            return;
        Rlgl.UnloadFramebuffer(buffer); // takes its depth along
        Rlgl.UnloadTexture(texture);
        texture = 0;
    }
}

/// <summary>Shows kept images in the window.</summary>
sealed unsafe class ImageCopier
{
    const uint ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9;
    const int ColourBuffer = 0x4000, Nearest = 0x2600;

    readonly Shader shader = new("copy", vertexStage: "window");

    /// <summary>Empty: the shader knows its three vertices.</summary>
    readonly uint triangle = Rlgl.LoadVertexArray();

    /// <summary>Takes half as long as drawing the image. False where the system does not offer it.</summary>
    public bool Copy(uint from, int x, int y, in PixelBox part)
    {
        if (Gl.BlitFramebuffer == null)
            return false;
        Rlgl.BindFramebuffer(ReadFramebuffer, from);
        Rlgl.BindFramebuffer(DrawFramebuffer, 0);
        Gl.BlitFramebuffer(part.Left, part.Bottom, part.Right, part.Top, x + part.Left, y + part.Bottom, x + part.Right, y + part.Top, ColourBuffer, Nearest);
        Rlgl.DisableFramebuffer();
        return true;
    }

    public void Blend(uint texture, (int X, int Y, int Width, int Height) place, ReadOnlySpan<PixelBox> parts)
    {
        Rlgl.Viewport(place.X, place.Y, place.Width, place.Height);
        Rlgl.EnableScissorTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        shader.Use();
        Rlgl.EnableTexture(texture);
        Rlgl.EnableVertexArray(triangle);
        foreach (ref readonly var part in parts)
        {
            Rlgl.Scissor(place.X + part.Left, place.Y + part.Bottom, part.Width, part.Height);
            Rlgl.DrawVertexArray(0, 3);
        }
    }
}
