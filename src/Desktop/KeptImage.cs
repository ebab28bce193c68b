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

/// <summary>Shows kept images in the window.</summary>
sealed unsafe class ImageCopier
{
    const uint ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9;
    const int ColourBuffer = 0x4000, Nearest = 0x2600;
    const int Rgba = 0x1908, Bgra = 0x80E1, Bytes = 0x1401;

    readonly Shader shader = new("copy", vertexStage: "window");

    /// <summary>Empty: the shader knows the two triangles.</summary>
    readonly uint corners = Rlgl.LoadVertexArray();

    /// <summary>A texture that keeps its pixels as a software renderer's window does, as blue, green, red and alpha.</summary>
    public static uint CreateTexture(int width, int height)
    {
        uint texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        if (Gl.TexImage2D == null)
            return texture;
        Rlgl.EnableTexture(texture);
        Gl.TexImage2D(Gl.Texture2D, 0, Rgba, width, height, 0, Bgra, Bytes, null);
        Rlgl.DisableTexture();
        return texture;
    }

    /// <summary>
    /// Copies between the window and a texture of this class, upside down: a software renderer's window begins with the top row, so that
    /// this is a mere copy of memory, in a fortieth of the time that any other way takes.
    /// </summary>
    public static void Copy(uint from, in PixelBox source, uint to, in PixelBox target)
    {
        Rlgl.BindFramebuffer(ReadFramebuffer, from);
        Rlgl.BindFramebuffer(DrawFramebuffer, to);
        Gl.BlitFramebuffer(source.Left, source.Top, source.Right, source.Bottom, target.Left, target.Bottom, target.Right, target.Top, ColourBuffer, Nearest);
        Rlgl.DisableFramebuffer();
    }

    public void Blend(uint texture, bool fromTop, (int X, int Y, int Width, int Height) place, ReadOnlySpan<PixelBox> parts)
    {
        Rlgl.Viewport(place.X, place.Y, place.Width, place.Height);
        Rlgl.EnableScissorTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        shader.Use();
        shader.Set(shader.Place("fromTop"), fromTop ? 1f : 0f);
        Rlgl.EnableTexture(texture);
        Rlgl.EnableVertexArray(corners);
        foreach (ref readonly var part in parts)
        {
            Rlgl.Scissor(place.X + part.Left, place.Y + part.Bottom, part.Width, part.Height);
            Rlgl.DrawVertexArray(0, 6);
        }
    }
}
