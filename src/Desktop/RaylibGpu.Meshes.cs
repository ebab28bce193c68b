using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

// Figures and whatever else has depth.
unsafe partial class RaylibGpu
{
    // A software renderer runs every branch of a shader for every pixel, so each kind of surface has a shader of its own.
    readonly MeshShader lit = new("LIT"), hair = new("LIT HAIR"), glass = new("LIT GLASS"), unlit = new(""), endless = new("ENDLESS"), contour = new("CONTOUR");
    readonly Vector4[] palette = new Vector4[MeshRenderer.MostBones * 3];

    // What is being drawn.
    MeshShader? meshShader;
    Matrix4x4 meshToView;
    int boneCount;

    /// <summary>The viewer sees its left and right swapped. What mirrors it below a floor does not count.</summary>
    bool isMirrorImage;

    /// <param name="isClear">Whether what lies behind it shows through.</param>
    protected void Draw(MeshRenderer mesh, in Matrix4x4 toView, bool isClear)
    {
        meshToView = toView;
        meshShader = null;
        SetBones(mesh.Bones);
        isMirrorImage = mirrored != mesh.IsPosedMirrored;
        // Whatever mirrors an odd number of times, the view's own turn from left-handed included, shows triangles from behind.
        bool isMirrored = toView.GetDeterminant() < 0 != mesh.IsPosedMirrored;
        bool inside = isMirrored == turned;

        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        if (isClear)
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
        shader.Set(material, isMirrorImage);
    }

    /// <summary>Scenes also set values that no surface shows, and change them in every frame.</summary>
    protected bool IsSeen(string parameter) =>
        lit.Reads(parameter) || unlit.Reads(parameter) || hair.Reads(parameter) || glass.Reads(parameter) || endless.Reads(parameter);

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

    ScreenArea AreaOf(MeshRenderer renderer, in Matrix4x4 toView)
    {
        var area = new ScreenArea();
        foreach (var part in renderer.Parts)
            if (part.Mesh != null && meshes.TryGetValue(part.Mesh.Id, out var mesh))
                mesh.Bounds.AddTo(ref area, renderer.Bones, toView, projection);
        return area;
    }
}
