using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

// A frame, from its first camera to its last. Without a GPU some of these steps go other ways: see SoftwareGpu.
unsafe partial class RaylibGpu
{
    protected static readonly Matrix4x4 UpsideDown = Matrix4x4.CreateScale(1, -1, 1);

    protected readonly EdgeSmoother? smoother;

    // The camera whose list is being drawn.
    protected Matrix4x4 view, projection;
    protected Vector2 pixels;
    bool mirrored, turned;

    public virtual void BeginFrame()
    {
        quads.NextFrame();
        Clear(ClearMode.Colour, Colour.Black); // bars and all
    }

    /// <summary>Call it after all cameras.</summary>
    public virtual void EndFrame() { }

    public void Draw(DrawList list)
    {
        for (int i = 0; i < list.Quads.Runs.Count; i++)
            list.Quads.Runs[i].Texture?.Prepare();
        quads.Upload(list.Quads);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        DrawCamera(list);
        LeaveClean();
    }

    protected virtual void DrawCamera(DrawList list)
    {
        var camera = list.Camera;
        if (camera.Target is { } target)
        {
            Rlgl.EnableFramebuffer(targets[target.Id].Buffer);
            // Textures keep their rows from the top, so their picture is drawn upside down.
            var area = camera.PixelArea.FromTop(target.Height);
            SetViewport(area);
            SetScissor(area);
        }
        else
            SetArea(camera);
        Clear(camera.Clear, camera.Background);
        SetMatrices(camera);
        DrawItems(list);
    }

    /// <param name="first">Those before it are in the picture already.</param>
    protected void DrawItems(DrawList list, int first = 0)
    {
        var camera = list.Camera;
        var lastFigure = smoother != null && camera.Target == null ? LastWithContour(list) : null;
        var figures = new ScreenArea();
        // By index: an enumerator of the interface would be allocated for every camera in every frame.
        for (int i = first; i < list.Items.Count; i++)
        {
            if (list.Items[i].Mesh is not { } mesh)
            {
                DrawFlat(list, i);
                continue;
            }
            if (mesh.IsReflection)
            {
                DrawReflection(mesh, camera);
                continue;
            }
            var toView = mesh.Owner.World * view;
            if (AreaOf(mesh, toView) is { IsVisible: true } area)
            {
                Draw(mesh, toView, mesh.IsClear);
                if (mesh.Material.Outline > 0)
                    figures.Add(area);
            }
            if (mesh == lastFigure && figures.IsVisible)
                SmoothEdges(figures.Within(camera.PixelArea), camera);
        }
    }

    protected virtual void DrawReflection(MeshRenderer mesh, Camera camera)
    {
        var toView = mesh.Owner.World * view;
        if (!AreaOf(mesh, toView).IsVisible)
            return;
        Draw(mesh, toView, mesh.IsClear);
        Clear(ClearMode.Depth, default); // or the mirrored shoes would hide the soles that stand on them
    }

    protected virtual void SmoothEdges(PixelBox area, Camera camera)
    {
        smoother!.Smooth(area.And(camera.DrawnArea), inWindow: true);
        SetScissor(camera.DrawnArea);
    }

    static MeshRenderer? LastWithContour(DrawList list)
    {
        MeshRenderer? last = null;
        for (int i = 0; i < list.Items.Count; i++)
            if (list.Items[i].Mesh is { IsReflection: false, Parts.Count: > 0, Material.Outline: > 0 } mesh)
                last = mesh;
        return last;
    }

    /// <summary>What follows is drawn into the camera's part of the window.</summary>
    protected static void SetArea(Camera camera)
    {
        SetViewport(camera.PixelArea);
        SetScissor(camera.DrawnArea);
    }

    protected static void SetViewport(in PixelBox area) => Rlgl.Viewport(area.Left, area.Bottom, area.Width, area.Height);

    protected static void SetScissor(in PixelBox area)
    {
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(area.Left, area.Bottom, area.Width, area.Height);
    }

    protected void SetMatrices(Camera camera)
    {
        bool onTexture = camera.Target != null;
        view = camera.View;
        projection = ProjectionOf(camera);
        if (onTexture)
            projection *= UpsideDown;
        mirrored = camera.Mirrored;
        turned = mirrored != onTexture;
        pixels = new Vector2(camera.PixelArea.Width, camera.PixelArea.Height);
    }

    protected static Matrix4x4 ProjectionOf(Camera camera) =>
        camera.Mirrored ? Matrix4x4.CreateScale(-1, 1, 1) * camera.Projection : camera.Projection;

    protected static void Clear(ClearMode mode, Colour colour)
    {
        if (mode == ClearMode.Nothing)
            return;
        // Without the depth mask the depth would silently stay.
        Rlgl.EnableDepthMask();
        uint rgba = colour.Premultiplied();
        Rlgl.ClearColor((byte)rgba, (byte)(rgba >> 8), (byte)(rgba >> 16), (byte)(rgba >> 24));
        Wipe(withColour: mode == ClearMode.Colour);
    }

    /// <summary>
    /// Wipes the depth, and the colour too if asked. The stencil goes with the depth: they share their memory words, and wiping the depth
    /// alone makes a software renderer read and merge each of them.
    /// </summary>
    static void Wipe(bool withColour)
    {
        const int Depth = 0x100, Stencil = 0x400, Colour = 0x4000;
        if (Gl.Clear != null)
        {
            Gl.Clear(Depth | Stencil | (withColour ? Colour : 0));
            return;
        }
        Rlgl.ColorMask(withColour, withColour, withColour, withColour);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    /// <summary>The window's library draws nothing itself, but swapping and reading pictures rely on its usual state.</summary>
    static void LeaveClean()
    {
        Rlgl.DisableVertexArray();
        Rlgl.ActiveTextureSlot(1);
        Rlgl.DisableTexture();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.SetCullFace(1);
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableScissorTest();
        Rlgl.DisableFramebuffer();
    }
}
