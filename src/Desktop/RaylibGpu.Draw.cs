using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

sealed unsafe partial class RaylibGpu
{
    readonly EdgeSmoother? smoother;

    static readonly Matrix4x4 UpsideDown = Matrix4x4.CreateScale(1, -1, 1);

    Matrix4x4 view, projection;
    Vector2 pixels;
    bool turned;

    /// <summary>Only meshes write depth: until one has, wiping it again would change nothing in the window.</summary>
    bool depthIsUsed;

    /// <summary>A flat camera has left the wiping of the window's depth to the next one that needs it.</summary>
    bool depthIsStale;

    /// <summary>The window still shows another frame. It is wiped only once somebody draws into it: an image that covers it spares that.</summary>
    bool windowIsStale;

    public void BeginFrame()
    {
        quads.NextFrame();
        windowIsStale = true;
        stillFigures?.NextFrame();
        stillQuads?.NextFrame();
    }

    /// <summary>Call it after all cameras: without any, the window is black.</summary>
    public void EndFrame() => WipeStaleWindow();

    /// <summary>Bars and all.</summary>
    void WipeStaleWindow()
    {
        if (!windowIsStale)
            return;
        Clear(ClearMode.Colour, Colour.Black);
        windowIsStale = depthIsUsed = depthIsStale = false;
    }

    /// <summary>An image is about to cover that part of the window.</summary>
    void PrepareToCover(in PixelBox area)
    {
        if (area != new PixelBox(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight()))
            WipeStaleWindow();
        else if (windowIsStale)
            (windowIsStale, depthIsUsed) = (false, true); // the image covers the colour, but the other frame's depth is still there
    }

    public void Draw(DrawList list)
    {
        for (int i = 0; i < list.Quads.Runs.Count; i++)
            list.Quads.Runs[i].Texture?.Prepare();
        quads.Upload(list.Quads);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        if (stillFigures?.Accepts(list) == true)
            DrawStillFigures(list);
        else if (backdrops?.Accepts(list) == true)
            DrawBackdrop(list);
        else
        {
            bool isInWindow = list.Camera.Target == null;
            if (stillFigures != null && isInWindow)
                DrawReflections(list);
            bool hasBackground = isInWindow && DrawBackground(list);
            SetPicture(list.Camera, hasBackground ? ClearMode.Depth : list.Camera.Clear, UsesDepth(list));
            DrawItems(list, first: hasBackground ? 1 : 0, keepsImages: isInWindow);
        }
        LeaveClean();
    }

    /// <param name="keepsImages">Whether quads that stand still may be shown as an image.</param>
    void DrawItems(DrawList list, int first = 0, bool keepsImages = false)
    {
        var camera = list.Camera;
        var lastFigure = smoother != null && camera.Target == null ? LastWithContour(list) : null;
        var drawnArea = new ScreenArea();
        // By index: an enumerator of the interface would be allocated for every camera in every frame.
        for (int i = first; i < list.Items.Count; i++)
        {
            if (list.Items[i].Mesh is not { } mesh)
            {
                if (keepsImages && stillQuads?.Look(list, i) is { } still)
                    DrawStillQuads(list, list.Items[i], still);
                else
                    Draw(list.Quads, list.Items[i]);
                continue;
            }
            if (mesh.IsReflection && keepsImages && stillFigures != null)
            {
                if (stillFigures.Find(camera, mesh) is { } reflection)
                    reflection.Show(camera.DrawnArea);
                SetArea(camera);
                continue;
            }
            var toView = mesh.Owner.World * view;
            if (AreaOf(mesh, toView) is { IsVisible: true } area)
            {
                Draw(mesh, toView);
                if (mesh.IsReflection)
                    Clear(ClearMode.Depth, default); // or the mirrored shoes would hide the soles that stand on them
                if (mesh.Material.Outline > 0)
                    drawnArea.Add(area);
            }
            if (mesh == lastFigure && drawnArea.IsVisible)
                SmoothEdges(drawnArea, camera);
        }
    }

    void SmoothEdges(ScreenArea area, Camera camera)
    {
        var touched = area.Within(camera.PixelArea);
        if (image != null)
        {
            smoother!.Smooth(touched.RelativeTo(image.Area), inWindow: false);
            Rlgl.DisableScissorTest();
            return;
        }
        smoother!.Smooth(touched.And(camera.DrawnArea), inWindow: true);
        SetScissor(camera.DrawnArea);
    }

    /// <summary>Most cameras show only flat things, which neither read nor write depth.</summary>
    static bool UsesDepth(DrawList list)
    {
        for (int i = 0; i < list.Items.Count; i++)
            if (list.Items[i].Mesh != null || list.Items[i].Behind)
                return true;
        return false;
    }

    static MeshRenderer? LastWithContour(DrawList list)
    {
        MeshRenderer? last = null;
        for (int i = 0; i < list.Items.Count; i++)
            if (list.Items[i].Mesh is { Parts.Count: > 0, Material.Outline: > 0 } mesh)
                last = mesh;
        return last;
    }

    /// <summary>Target, viewport, what is wiped, and the matrices.</summary>
    void SetPicture(Camera camera, ClearMode clear, bool usesDepth)
    {
        if (camera.Target is { } target)
        {
            Rlgl.EnableFramebuffer(targets[target.Id].Buffer);
            // Textures keep their rows from the top, so their picture is drawn upside down.
            var area = camera.PixelArea.FromTop(target.Height);
            SetViewport(area);
            SetScissor(area);
            Clear(clear, camera.Background);
        }
        else
        {
            WipeStaleWindow();
            SetArea(camera);
            ClearWindow(clear, camera.Background, usesDepth);
        }
        SetMatrices(camera);
    }

    /// <summary>What follows is drawn into the camera's part of the window.</summary>
    static void SetArea(Camera camera)
    {
        SetViewport(camera.PixelArea);
        SetScissor(camera.DrawnArea);
    }

    static void SetViewport(in PixelBox area) => Rlgl.Viewport(area.Left, area.Bottom, area.Width, area.Height);

    static void SetScissor(in PixelBox area)
    {
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(area.Left, area.Bottom, area.Width, area.Height);
    }

    /// <summary>Wipes what the camera asks for, but the depth only if this camera or a later one needs it.</summary>
    void ClearWindow(ClearMode clear, Colour background, bool usesDepth)
    {
        switch (clear)
        {
            case ClearMode.Colour:
                Clear(ClearMode.Colour, background);
                depthIsStale = false;
                return;
            case ClearMode.Depth:
                depthIsStale = depthIsUsed;
                break;
            case ClearMode.Nothing when usesDepth:
                stillFigures?.LeaveDepth();
                break;
        }
        if (!usesDepth || !depthIsStale)
            return;
        Clear(ClearMode.Depth, background);
        depthIsStale = false;
    }

    void SetMatrices(Camera camera)
    {
        bool onTexture = camera.Target != null;
        view = camera.View;
        projection = camera.Projection;
        if (camera.Mirrored)
            projection = Matrix4x4.CreateScale(-1, 1, 1) * projection;
        if (onTexture)
            projection *= UpsideDown;
        turned = camera.Mirrored != onTexture;
        pixels = new Vector2(camera.PixelArea.Width, camera.PixelArea.Height);
    }

    static void Clear(ClearMode mode, Colour colour)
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
