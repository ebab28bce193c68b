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
        ("outlineBehind", Vector4.Zero, false),
    ];

    readonly Shader shader = new("mesh");
    readonly int tint, shade, rim, outlineColour, plain, glow, leastAlpha;

    public MeshShader()
    {
        (ToView, Projection, Bends) = (shader.Place("toView"), shader.Place("projection"), shader.Place("bends"));
        (Palette, Outline) = (shader.Place("palette"), shader.Place("outline"));
        (tint, shade, rim, outlineColour) = (shader.Place("tint"), shader.Place("shade"), shader.Place("rim"), shader.Place("outlineColour"));
        (plain, glow, leastAlpha) = (shader.Place("plain"), shader.Place("glow"), shader.Place("leastAlpha"));
    }

    public int ToView { get; }
    public int Projection { get; }
    public int Bends { get; }
    public int Palette { get; }
    public int Outline { get; }

    public void Use() => shader.Use();

    public void Set(int place, in Matrix4x4 value) => shader.Set(place, value);
    public void Set(int place, Vector2 value) => shader.Set(place, value);
    public void Set(int place, float value) => shader.Set(place, value);
    public void Set(int place, ReadOnlySpan<Vector4> values) => shader.Set(place, values);

    public void Set(Material material)
    {
        shader.Set(tint, material.Colour);
        shader.Set(shade, material.Shade);
        shader.Set(rim, material.Rim);
        shader.Set(outlineColour, material.OutlineColour);
        shader.Set(plain, material.Shading == Shading.Plain ? 1f : 0f);
        shader.Set(glow, material.Glow ? 1f : 0f);
        // A solid surface can only be there or not; a clear one shows every step between.
        shader.Set(leastAlpha, material.IsClear ? 0.01f : 0.5f);
        foreach (var (name, value, isVector) in Named)
            Set(name, value, isVector);
        foreach (var parameter in Material.Common.Parameters)
            Set(parameter.Name, parameter.Value, parameter.IsVector);
        foreach (var parameter in material.Parameters)
            Set(parameter.Name, parameter.Value, parameter.IsVector);
    }

    void Set(string name, Vector4 value, bool isVector)
    {
        if (isVector)
            shader.Set(shader.Place(name), value);
        else
            shader.Set(shader.Place(name), value.X);
    }
}
