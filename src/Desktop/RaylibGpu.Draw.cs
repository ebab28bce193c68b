using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

sealed unsafe partial class RaylibGpu
{
    readonly FlatShader plain = new(""), fading = new("FADES");
    readonly MeshShader solid = new();
    readonly EdgeSmoother? smoother = !isMultisampled && EdgeSmoother.IsPossible ? new() : null;
    readonly QuadBuffers quads = new();
    readonly Vector4[] palette = new Vector4[MeshRenderer.MostBones * 3];

    Matrix4x4 view, projection;
    Vector2 pixels;
    bool turned;

    /// <summary>Only meshes write depth: until one has, wiping it again would change nothing in the window.</summary>
    bool depthIsUsed;

    /// <summary>Wipes the window, bars and all, for a new frame.</summary>
    public void BeginFrame()
    {
        quads.NextFrame();
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        depthIsUsed = false;
    }

    public void Draw(DrawList list)
    {
        var camera = list.Camera;
        SetPicture(camera);
        quads.Upload(list.Quads);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        var lastFigure = smoother != null && camera.Target == null ? LastWithContour(list) : null;
        foreach (var item in list.Items)
            if (item.Mesh is not { } mesh)
                Draw(list.Quads, item);
            else
            {
                Draw(mesh);
                if (mesh == lastFigure)
                    smoother!.Smooth(this, camera.PixelArea);
            }
        LeaveClean();
    }

    static MeshRenderer? LastWithContour(DrawList list)
    {
        MeshRenderer? last = null;
        foreach (var item in list.Items)
            if (item.Mesh is { Parts.Count: > 0, Material.Outline: > 0 } mesh)
                last = mesh;
        return last;
    }

    /// <summary>Target, viewport, what is wiped, and the matrices.</summary>
    void SetPicture(Camera camera)
    {
        var (x, y, width, height) = camera.PixelArea;
        bool onTexture = camera.Target != null;
        if (onTexture)
        {
            Rlgl.EnableFramebuffer(targets[camera.Target!.Id].Buffer);
            // Textures keep their rows from the top, so their picture is drawn upside down.
            y = camera.Target.Height - y - height;
        }
        Rlgl.Viewport(x, y, width, height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
        if (camera.Clear != ClearMode.Depth || depthIsUsed || onTexture)
            Clear(camera.Clear, camera.Background);

        view = camera.View;
        projection = camera.Projection;
        if (camera.Mirrored)
            projection = Matrix4x4.CreateScale(-1, 1, 1) * projection;
        if (onTexture)
            projection *= Matrix4x4.CreateScale(1, -1, 1);
        turned = camera.Mirrored != onTexture;
        pixels = new Vector2(width, height);
    }

    static void Clear(ClearMode mode, Colour colour)
    {
        if (mode == ClearMode.Nothing)
            return;
        // Without the depth mask the depth would silently stay.
        Rlgl.EnableDepthMask();
        uint rgba = colour.Premultiplied();
        Rlgl.ClearColor((byte)rgba, (byte)(rgba >> 8), (byte)(rgba >> 16), (byte)(rgba >> 24));
        if (mode == ClearMode.Depth)
            Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        if (mode == ClearMode.Depth)
            Rlgl.ColorMask(true, true, true, true);
    }

    void Draw(QuadList list, DrawItem item)
    {
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthMask();
        if (item.Behind)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        if (list.Glyphs is { IsFreed: false } glyphs)
        {
            Rlgl.ActiveTextureSlot(1);
            Rlgl.EnableTexture((uint)glyphs.Id);
            Rlgl.ActiveTextureSlot(0);
        }
        var toScreen = view * projection;
        FlatShader? shader = null;
        for (int i = item.FirstRun; i < item.FirstRun + item.Runs; i++)
        {
            var run = list.Runs[i];
            if (run.Texture is { IsFreed: true })
                continue;
            var wanted = run.Fades ? fading : plain;
            if (shader != wanted)
                wanted.Use(toScreen);
            shader = wanted;
            Rlgl.EnableTexture(run.Texture == null ? Rlgl.GetTextureIdDefault() : (uint)run.Texture.Id);
            quads.Draw(run.First, run.Count);
        }
    }

    void Draw(MeshRenderer mesh)
    {
        depthIsUsed = true;
        solid.Use();
        solid.Set(solid.Projection, projection);
        var toView = mesh.Owner.World * view;
        solid.Set(solid.ToView, toView);
        solid.Set(solid.Bends, mesh.Bones == null ? 0f : 1f);
        if (mesh.Bones != null)
            SetBones(mesh.Bones);
        // Whatever mirrors an odd number of times, the view's own turn from left-handed included, shows triangles from behind.
        bool inside = toView.GetDeterminant() < 0 == turned;

        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        if (mesh.AmongFlat)
            Clear(ClearMode.Depth, default);
        if (mesh.IsClear)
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
            solid.Set(material);
            Rlgl.EnableTexture(material.Texture == null ? Rlgl.GetTextureIdDefault() : (uint)material.Texture.Id);
            Rlgl.EnableVertexArray(mesh.Array);
            if (material.Glow)
                Rlgl.DisableDepthMask();
            if (material.TwoSided)
                Rlgl.DisableBackfaceCulling();
            else
                Rlgl.EnableBackfaceCulling();
            Rlgl.SetCullFace(inside ? 0 : 1);
            solid.Set(solid.Outline, Vector2.Zero);
            Rlgl.DrawVertexArrayElements(0, mesh.Count, null);
            if (material.Outline > 0)
            {
                // The contour is the mesh's own back side, a little larger. Below one pixel it would fall into dashes.
                Rlgl.EnableBackfaceCulling();
                Rlgl.SetCullFace(inside ? 1 : 0);
                solid.Set(solid.Outline, new Vector2(2 * MathF.Max(1, material.Outline * pixels.Y / Screen.Height)) / pixels);
                Rlgl.DrawVertexArrayElements(0, mesh.Count, null);
            }
            if (material.Glow)
                Rlgl.EnableDepthMask();
        }
    }

    void SetBones(Matrix4x4[] bones)
    {
        int count = Math.Min(bones.Length, MeshRenderer.MostBones);
        for (int i = 0; i < count; i++)
        {
            ref var bone = ref bones[i];
            palette[i * 3] = new Vector4(bone.M11, bone.M21, bone.M31, bone.M41);
            palette[i * 3 + 1] = new Vector4(bone.M12, bone.M22, bone.M32, bone.M42);
            palette[i * 3 + 2] = new Vector4(bone.M13, bone.M23, bone.M33, bone.M43);
        }
        solid.Set(solid.Palette, palette.AsSpan(0, count * 3));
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
