using System.Numerics;

namespace GlassTide.Desktop;

/// <summary>The shader of everything flat.</summary>
sealed class FlatShader
{
    readonly Shader shader;
    readonly int toScreen, picture, glyphs;

    public FlatShader(string defines)
    {
        shader = new Shader("flat", defines);
        (toScreen, picture, glyphs) = (shader.Place("toScreen"), shader.Place("picture"), shader.Place("glyphs"));
    }

    public void Use(in Matrix4x4 matrix)
    {
        shader.Use();
        shader.Set(toScreen, matrix);
        shader.Set(picture, 0);
        shader.Set(glyphs, 1);
    }
}
