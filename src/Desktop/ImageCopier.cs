using Raylib_cs;

namespace GlassTide.Desktop;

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
