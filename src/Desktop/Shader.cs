using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>A program on the GPU, from the two files of that name, and its uniforms by name. What it defines switches parts of them on.</summary>
sealed unsafe class Shader
{
    readonly Raylib_cs.Shader program;
    readonly Dictionary<string, int> places = [];

    public Shader(string name, string defines = "", string? vertexStage = null)
    {
        program = Raylib.LoadShaderFromMemory(Source((vertexStage ?? name) + ".vert", defines), Source(name + ".frag", defines));
        if (!Raylib.IsShaderValid(program) || program.Id == Rlgl.GetShaderIdDefault())
            throw new NoWindowException($"The graphics driver does not take the shader \"{name}\": it needs OpenGL 3.3");
    }

    public void Use() => Rlgl.EnableShader(program.Id);

    /// <summary>-1 for a name that the program does not have; setting that does nothing.</summary>
    public int Place(string name)
    {
        if (!places.TryGetValue(name, out int place))
            places[name] = place = Raylib.GetShaderLocation(program, name);
        return place;
    }

    public void Set(int place, in Matrix4x4 matrix) => Rlgl.SetUniformMatrix(place, Matrix4x4.Transpose(matrix));
    public void Set(int place, float value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Float, 1);
    public void Set(int place, int value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Int, 1);
    public void Set(int place, Vector2 value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(int place, Vector4 value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Vec4, 1);
    public void Set(int place, Colour colour) => Set(place, new Vector4(colour.R, colour.G, colour.B, colour.A));

    public void Set(int place, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Rlgl.SetUniform(place, first, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    static string Source(string file, string defines)
    {
        using var stream = typeof(Shader).Assembly.GetManifestResourceStream(file)!;
        string text = new StreamReader(stream).ReadToEnd();
        string lines = string.Concat(defines.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => $"#define {name}\n"));
        return text.Insert(text.IndexOf('\n') + 1, lines); // the version has to stay first
    }
}
