using System.Numerics;

namespace GlassTide.Engine;

/// <summary>How light falls: in two tones with a bright rim, or not at all.</summary>
public enum Shading { Toon, Plain }

/// <summary>The surface of one part of a mesh. Every renderer has its own copies, so that one figure fades or blushes alone.</summary>
[SceneRecord]
public sealed class Material
{
    /// <summary>A named value for the shader.</summary>
    public readonly record struct Parameter(string Name, Vector4 Value, bool IsVector);

    [Authored] List<Parameter> parameters = [];

    /// <summary>Its <see cref="Parameters"/> reach the shader for every surface that does not set them itself.</summary>
    public static Material Common { get; } = new();

    public Shading Shading { get; set; }

    /// <summary>Multiplies texture and vertex colours. With alpha below 1 the whole figure shows what lies behind it, never its own inside.</summary>
    public Colour Colour { get; set; } = Colour.White;

    [Authored] public Texture? Texture { get; set; }

    /// <summary>Multiplies the colour where no light falls.</summary>
    public Colour Shade { get; set; } = new(0.66f, 0.72f, 0.9f);

    /// <summary>Light added along the lit edge; its alpha is the strength.</summary>
    public Colour Rim { get; set; } = new(0.75f, 0.95f, 1, 0.3f);

    /// <summary>Width of the contour in units of the logical screen; 0 for none.</summary>
    public float Outline { get; set; }

    public Colour OutlineColour { get; set; } = Colour.White;

    /// <summary>Adds its light to what lies behind instead of covering it.</summary>
    public bool Glow { get; set; }

    /// <summary>Shows the triangles' back sides, too.</summary>
    public bool TwoSided { get; set; }

    /// <summary>The texture's own alpha lets through what lies behind: soft edges instead of cut ones.</summary>
    public bool Blends { get; set; }

    /// <summary>Further values for the shader, by name.</summary>
    public IReadOnlyList<Parameter> Parameters => parameters;

    public bool IsClear => Glow || Blends || Colour.A < 1;

    public void Set(string name, float value) => Put(new Parameter(name, new Vector4(value, 0, 0, 0), false));
    public void Set(string name, Vector4 value) => Put(new Parameter(name, value, true));

    /// <summary>0 for a name that was never set.</summary>
    public float GetFloat(string name) => GetVector(name).X;

    public Vector4 GetVector(string name)
    {
        foreach (var parameter in parameters)
            if (parameter.Name == name)
                return parameter.Value;
        return Vector4.Zero;
    }

    void Put(Parameter parameter)
    {
        for (int i = 0; i < parameters.Count; i++)
            if (parameters[i].Name == parameter.Name)
            {
                parameters[i] = parameter;
                return;
            }
        parameters.Add(parameter);
    }
}
