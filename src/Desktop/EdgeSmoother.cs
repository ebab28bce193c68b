using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// Anti-aliasing for figures in a window without multisampling: it copies the picture and draws it back, blurred along its
/// edges. Only pixels that a mesh has given a depth are drawn, so that it costs little and texts stay sharp.
/// </summary>
sealed unsafe class EdgeSmoother
{
    const int Greater = 0x0204, LessOrEqual = 0x0203;

    /// <summary>How many pixels away the shader reads.</summary>
    const int Reach = 2;

    readonly Shader shader = new("edges", vertexStage: "window");

    /// <summary>Empty: the shader knows the two triangles.</summary>
    readonly uint corners = Rlgl.LoadVertexArray();

    readonly uint buffer = Rlgl.LoadFramebuffer();
    uint copy;
    (int Width, int Height) size;

    public static bool IsPossible => Gl.DepthFunc != null && Gl.CopyTexSubImage2D != null;

    /// <summary>
    /// Smooths what has just been drawn into that part of the window, or of a framebuffer, but for two pixels along its border. The caller
    /// sets the scissor again.
    /// </summary>
    public void Smooth(PixelBox area, bool inWindow)
    {
        // A camera's picture may hang over the window's edge.
        area = area.And(new PixelBox(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight()));
        // Nothing is read from beyond the copy.
        var inner = new PixelBox(area.Left + Reach, area.Bottom + Reach, area.Right - Reach, area.Top - Reach);
        if (inner.IsEmpty)
            return;
        MakeRoom(area.Width, area.Height);
        bool fromTop = inWindow && Gl.BlitFramebuffer != null;
        if (fromTop)
        {
            Rlgl.DisableScissorTest();
            ImageCopier.Copy(0, area, buffer, new PixelBox(0, 0, area.Width, area.Height));
        }
        Rlgl.EnableTexture(copy);
        if (!fromTop)
            Gl.CopyTexSubImage2D(Gl.Texture2D, 0, 0, 0, area.Left, area.Bottom, area.Width, area.Height);

        Rlgl.EnableScissorTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableColorBlend();
        Rlgl.DisableDepthMask();
        Gl.DepthFunc(Greater);
        Rlgl.EnableVertexArray(corners);
        shader.Use();
        shader.Set(shader.Place("corner"), new Vector2(area.Left, fromTop ? area.Top : area.Bottom));
        shader.Set(shader.Place("texel"), new Vector2(1f / size.Width, (fromTop ? -1f : 1f) / size.Height));
        Rlgl.Scissor(inner.Left, inner.Bottom, inner.Width, inner.Height);
        Rlgl.DrawVertexArray(0, 6);
        Gl.DepthFunc(LessOrEqual);
        Rlgl.EnableColorBlend();
    }

    /// <summary>The copy is as large as the largest area so far, which is often no more than one figure.</summary>
    void MakeRoom(int width, int height)
    {
        if (width <= size.Width && height <= size.Height)
            return;
        if (copy != 0)
            Rlgl.UnloadTexture(copy);
        size = (Math.Max(RoundUp(width), size.Width), Math.Max(RoundUp(height), size.Height));
        copy = ImageCopier.CreateTexture(size.Width, size.Height);
        Rlgl.TextureParameters(copy, Gl.MinFilter, Gl.Linear);
        Rlgl.TextureParameters(copy, Gl.MagFilter, Gl.Linear);
        Rlgl.TextureParameters(copy, Gl.WrapAcross, Gl.Clamp);
        Rlgl.TextureParameters(copy, Gl.WrapDown, Gl.Clamp);
        Rlgl.FramebufferAttach(buffer, copy, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);

        // A figure that comes nearer must not need a new one in every frame.
        static int RoundUp(int pixels) => (pixels + 127) / 128 * 128;
    }
}
