using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

sealed unsafe partial class RaylibGpu
{
    // A software renderer runs every branch of a shader for every pixel, so each kind of surface has a shader of its own.
    readonly MeshShader lit = new("LIT"), hair = new("LIT HAIR"), glass = new("LIT GLASS"), unlit = new(""), endless = new("ENDLESS"), contour = new("CONTOUR");
    readonly EdgeSmoother? smoother;
    readonly Vector4[] palette = new Vector4[MeshRenderer.MostBones * 3];

    Matrix4x4 view, projection;
    Vector2 pixels;
    bool turned;

    // For software renderers only.
    readonly BackdropCache? backdrops;
    readonly StillFigures? stillFigures;
    readonly StillQuads? stillQuads;

    /// <summary>The figures' image that is being drawn instead of the window.</summary>
    StillFigures.Image? image;

    // What is being drawn.
    MeshShader? meshShader;
    Matrix4x4 meshToView;
    int boneCount;

    /// <summary>Only meshes write depth: until one has, wiping it again would change nothing in the window.</summary>
    bool depthIsUsed;

    /// <summary>A flat camera has left the wiping of the window's depth to the next one that needs it.</summary>
    bool depthIsStale;

    /// <summary>Wipes the window, bars and all, for a new frame.</summary>
    public void BeginFrame()
    {
        quads.NextFrame();
        Rlgl.ClearColor(0, 0, 0, 255);
        Wipe(withColour: true);
        depthIsUsed = false;
        depthIsStale = false;
        stillFigures?.NextFrame();
        stillQuads?.NextFrame();
    }

    public void Draw(DrawList list)
    {
        var camera = list.Camera;
        for (int i = 0; i < list.Quads.Runs.Count; i++)
            list.Quads.Runs[i].Texture?.Prepare();
        if (stillFigures?.Accepts(list) == true)
        {
            DrawStillFigures(list);
            LeaveClean();
            return;
        }
        bool isBackdrop = backdrops?.Accepts(list) == true;
        if (stillFigures != null && camera.Target == null)
            DrawReflections(list);
        // The image of a backdrop covers whatever colour was there.
        SetPicture(camera, isBackdrop ? ClearMode.Depth : camera.Clear, UsesDepth(list));
        if (isBackdrop)
        {
            if (!backdrops!.IsCurrent(camera))
            {
                backdrops.BeginImage(camera);
                Clear(camera.Clear, camera.Background);
                DrawItems(list);
            }
            backdrops.Show(camera);
        }
        else
            DrawItems(list, keepsImages: camera.Target == null);
        LeaveClean();
    }

    /// <summary>Draws figures only if they have moved, and shows their image.</summary>
    void DrawStillFigures(DrawList list)
    {
        var camera = list.Camera;
        var still = stillFigures!.Look(camera);
        for (int i = 0; i < list.Items.Count; i++)
            Look(still, list.Items[i].Mesh!, camera);
        if (!still.IsVisible)
            return;
        if (!still.IsCurrent())
        {
            BeginImage(still, camera);
            DrawItems(list);
            image = null;
        }
        Show(still, camera);
    }

    /// <summary>Draws the images of those reflections that have moved. All before the window, so that it is drawn in one go.</summary>
    void DrawReflections(DrawList list)
    {
        var camera = list.Camera;
        for (int i = 0; i < list.Items.Count; i++)
        {
            if (list.Items[i].Mesh is not { IsReflection: true } reflection)
                continue;
            var still = stillFigures!.Look(camera, reflection);
            Look(still, reflection, camera);
            if (!still.IsVisible || still.IsCurrent())
                continue;
            BeginImage(still, camera);
            Draw(reflection, reflection.Owner.World * view);
            image = null;
        }
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Tells the image how a figure should look now.</summary>
    void Look(StillFigures.Image still, MeshRenderer renderer, Camera camera)
    {
        var toView = renderer.Owner.World * camera.View;
        foreach (var part in renderer.Parts)
            if (part.Mesh != null && meshes.TryGetValue(part.Mesh.Id, out var mesh))
            {
                still.Add(part, mesh.Version);
                mesh.Bounds.AddTo(ref still.Extent, renderer.Bones, toView, camera.Projection, still.Corners);
            }
    }

    void BeginImage(StillFigures.Image still, Camera camera)
    {
        still.Begin(camera);
        image = still;
        SetViewport(camera.PixelArea.RelativeTo(still.Area));
        Rlgl.DisableScissorTest();
        Clear(ClearMode.Colour, Colour.Clear);
        SetMatrices(camera);
    }

    static void Show(StillFigures.Image still, Camera camera)
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        still.Show(camera.DrawnArea);
    }

    /// <summary>Draws quads only where they have changed, and shows their image.</summary>
    void DrawStillQuads(DrawList list, DrawItem item, StillQuads.Image still)
    {
        if (still.Tiles.IsEmpty)
            return;
        var camera = list.Camera;
        var area = camera.PixelArea;
        Rlgl.Viewport(0, 0, area.Width, area.Height);
        foreach (var part in still.Begin(area))
        {
            SetScissor(part);
            Clear(ClearMode.Colour, still.IsOpaque ? camera.Background : Colour.Clear);
            DrawPart(list.Quads, item, still.Tiles, part);
        }
        SetScissor(area);
        still.Show(area);
        SetArea(camera);
    }

    /// <summary>What follows is drawn into the camera's part of the window.</summary>
    static void SetArea(Camera camera)
    {
        SetViewport(camera.PixelArea);
        SetScissor(camera.DrawnArea);
    }

    static void SetViewport(in PixelBox area) => Rlgl.Viewport(area.Left, area.Bottom, area.Width, area.Height);

    static void SetScissor(in PixelBox area) => Rlgl.Scissor(area.Left, area.Bottom, area.Width, area.Height);

    bool IsRenderTarget(Texture texture) => targets.ContainsKey(texture.Id);

    /// <param name="keepsImages">Whether quads that stand still may be shown as an image.</param>
    void DrawItems(DrawList list, bool keepsImages = false)
    {
        var camera = list.Camera;
        quads.Upload(list.Quads);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        var lastFigure = smoother != null && camera.Target == null ? LastWithContour(list) : null;
        var drawnArea = new ScreenArea();
        // By index: an enumerator of the interface would be allocated for every camera in every frame.
        for (int i = 0; i < list.Items.Count; i++)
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
                    Show(reflection, camera);
                SetArea(camera);
                continue;
            }
            var toView = mesh.Owner.World * view;
            if (AreaOf(mesh, toView) is { IsVisible: true } area)
            {
                Draw(mesh, toView);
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
            smoother!.Smooth(this, touched.RelativeTo(image.Area));
            return;
        }
        smoother!.Smooth(this, touched.And(camera.DrawnArea));
        SetScissor(camera.DrawnArea);
    }

    ScreenArea AreaOf(MeshRenderer renderer, in Matrix4x4 toView)
    {
        var area = new ScreenArea();
        foreach (var part in renderer.Parts)
            if (part.Mesh != null && meshes.TryGetValue(part.Mesh.Id, out var mesh))
                mesh.Bounds.AddTo(ref area, renderer.Bones, toView, projection);
        return area;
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
        Rlgl.EnableScissorTest();
        if (camera.Target is { } target)
        {
            Rlgl.EnableFramebuffer(targets[target.Id].Buffer);
            // Textures keep their rows from the top, so their picture is drawn upside down.
            var area = camera.PixelArea;
            area = area with { Bottom = target.Height - area.Top, Top = target.Height - area.Bottom };
            SetViewport(area);
            SetScissor(area);
            Clear(clear, camera.Background);
        }
        else
        {
            SetArea(camera);
            ClearWindow(clear, camera.Background, usesDepth);
        }
        SetMatrices(camera);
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
            projection *= Matrix4x4.CreateScale(1, -1, 1);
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

    void Draw(MeshRenderer mesh, in Matrix4x4 toView)
    {
        depthIsUsed = true;
        meshToView = toView;
        meshShader = null;
        SetBones(mesh.Bones);
        // Whatever mirrors an odd number of times, the view's own turn from left-handed included, shows triangles from behind.
        bool inside = toView.GetDeterminant() < 0 == turned;

        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        if (mesh.AmongFlat)
            Clear(ClearMode.Depth, default);
        // An image of its own has nothing behind it that could show through.
        if (mesh.IsClear && image == null)
        {
            // Its depth first: then only its outermost surface gets colour.
            Rlgl.ColorMask(false, false, false, false);
            DrawParts(mesh, inside, depthOnly: true);
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.EnableColorBlend();
        }
        else
            Rlgl.DisableColorBlend();
        DrawParts(mesh, inside, depthOnly: false);
        Rlgl.EnableColorBlend();
    }

    void DrawParts(MeshRenderer renderer, bool inside, bool depthOnly)
    {
        foreach (var part in renderer.Parts)
        {
            var material = part.Material;
            if (part.Mesh == null || !meshes.TryGetValue(part.Mesh.Id, out var mesh) || material.Texture is { IsFreed: true } || depthOnly && material.Glow)
                continue;
            Use(depthOnly ? unlit : ShaderOf(material), material);
            Rlgl.EnableTexture(material.Texture == null ? Rlgl.GetTextureIdDefault() : (uint)material.Texture.Id);
            Rlgl.EnableVertexArray(mesh.Array);
            if (material.Glow)
                Rlgl.DisableDepthMask();
            if (material.TwoSided)
                Rlgl.DisableBackfaceCulling();
            else
                Rlgl.EnableBackfaceCulling();
            Rlgl.SetCullFace(inside ? 0 : 1);
            Rlgl.DrawVertexArrayElements(0, mesh.Count, null);
            if (material.Outline > 0)
            {
                // The contour is the mesh's own back side, a little larger. Below one pixel it would fall into dashes.
                Use(contour, material);
                Rlgl.EnableBackfaceCulling();
                Rlgl.SetCullFace(inside ? 1 : 0);
                contour.Set(contour.Outline, new Vector2(2 * MathF.Max(1, material.Outline * pixels.Y / Screen.Height)) / pixels);
                Rlgl.DrawVertexArrayElements(0, mesh.Count, null);
            }
            if (material.Glow)
                Rlgl.EnableDepthMask();
        }
    }

    MeshShader ShaderOf(Engine.Material material)
    {
        if (material.Shading == Shading.Plain)
            return material.GetVector("_P0") == Vector4.Zero ? unlit : endless;
        return material.GetFloat("shine") > 0 ? hair : material.GetFloat("facets") > 0 ? glass : lit;
    }

    void Use(MeshShader shader, Engine.Material material)
    {
        if (meshShader != shader)
        {
            meshShader = shader;
            shader.Use();
            shader.Set(shader.Projection, projection);
            shader.Set(shader.ToView, meshToView);
            shader.Set(shader.Bends, boneCount > 0 ? 1f : 0f);
            if (boneCount > 0)
                shader.Set(shader.Palette, palette.AsSpan(0, boneCount * 3));
        }
        shader.Set(material);
    }

    void SetBones(ReadOnlySpan<Matrix4x4> bones)
    {
        boneCount = Math.Min(bones.Length, MeshRenderer.MostBones);
        for (int i = 0; i < boneCount; i++)
        {
            ref readonly var bone = ref bones[i];
            palette[i * 3] = new Vector4(bone.M11, bone.M21, bone.M31, bone.M41);
            palette[i * 3 + 1] = new Vector4(bone.M12, bone.M22, bone.M32, bone.M42);
            palette[i * 3 + 2] = new Vector4(bone.M13, bone.M23, bone.M33, bone.M43);
        }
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
