using System.Numerics;

namespace GlassTide.Desktop;

/// <summary>The shader of all meshes. What materials set by name is here with the value that it has where they do not.</summary>
sealed class MeshShader
{
    static readonly (string Name, Vector4 Value, bool IsVector)[] Named =
    [
        ("uvArea", new Vector4(1, 1, 0, 0), true),
        ("shine", Vector4.Zero, false),
        ("facets", Vector4.Zero, false),
        ("planes", Vector4.Zero, false),
        ("lines", Vector4.Zero, false),
        ("ahead", Vector4.Zero, false),
        ("outlineBehind", Vector4.Zero, false),
        ("fadePlane", Vector4.Zero, true),
        ("veil", Vector4.Zero, true),
        ("_P0", Vector4.Zero, true),
    ];

    readonly Shader shader;
    readonly int tint, shade, rim, outlineColour, glow, leastAlpha;

    /// <param name="defines">LIT, with HAIR or GLASS for their special light; CONTOUR; ENDLESS; or nothing for a surface without light.</param>
    public MeshShader(string defines)
    {
        shader = new Shader("mesh", defines);
        ToView = shader.Place("toView");
        Projection = shader.Place("projection");
        Bends = shader.Place("bends");
        Palette = shader.Place("palette");
        Outline = shader.Place("outline");
        tint = shader.Place("tint");
        shade = shader.Place("shade");
        rim = shader.Place("rim");
        outlineColour = shader.Place("outlineColour");
        glow = shader.Place("glow");
        leastAlpha = shader.Place("leastAlpha");
    }

    public int ToView { get; }
    public int Projection { get; }
    public int Bends { get; }
    public int Palette { get; }
    public int Outline { get; }

    /// <summary>Whether it reads a material's parameter of that name.</summary>
    public bool Reads(string name) => shader.Place(name) >= 0;

    public void Use() => shader.Use();

    public void Set(int place, in Matrix4x4 value) => shader.Set(place, value);
    public void Set(int place, Vector2 value) => shader.Set(place, value);
    public void Set(int place, float value) => shader.Set(place, value);
    public void Set(int place, ReadOnlySpan<Vector4> values) => shader.Set(place, values);

    /// <param name="isMirrorImage">A surface with "turnsBackAt" shows its picture the right way round even then: turned back at that place across.</param>
    public void Set(Material material, bool isMirrorImage)
    {
        shader.Set(tint, material.Colour);
        shader.Set(shade, material.Shade);
        shader.Set(rim, material.Rim);
        shader.Set(outlineColour, material.OutlineColour);
        shader.Set(glow, material.Glow ? 1f : 0f);
        // A solid surface can only be there or not; a clear one shows every step between.
        shader.Set(leastAlpha, material.IsClear ? 0.01f : 0.5f);
        foreach (var (name, value, isVector) in Named)
            Set(name, value, isVector);
        foreach (var parameter in Material.Common.Parameters)
            Set(parameter.Name, parameter.Value, parameter.IsVector);
        foreach (var parameter in material.Parameters)
            Set(parameter.Name, parameter.Value, parameter.IsVector);
        if (isMirrorImage && material.GetFloat("turnsBackAt") is > 0 and var middle)
            Set("uvArea", new Vector4(-1, 1, 2 * middle, 0), isVector: true);
    }

    void Set(string name, Vector4 value, bool isVector)
    {
        if (isVector)
            shader.Set(shader.Place(name), value);
        else
            shader.Set(shader.Place(name), value.X);
    }
}
