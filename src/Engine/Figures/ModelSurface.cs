using System.Globalization;
using System.Text.Json.Nodes;

namespace GlassTide.Engine;

/// <summary>
/// What a model's file says of a surface. The file format knows colour, texture, "unlit" and two-sidedness; how light and contour
/// are drawn stands in its extras: shade, rim and outlineColour as #RRGGBBAA, outline, glow, and the values of the mesh shader.
/// </summary>
sealed class ModelSurface
{
    readonly Colour colour = Colour.White;
    readonly bool isPlain, isTwoSided;
    readonly JsonObject? extras;
    ModelPicture? picture;

    public ModelSurface() { }

    public ModelSurface(SharpGLTF.Schema2.Material material, ModelPicture? picture)
    {
        this.picture = picture;
        (isPlain, isTwoSided, extras) = (material.Unlit, material.DoubleSided, material.Extras as JsonObject);
        if (material.FindChannel("BaseColor") is not { } channel)
            return;
        var rgba = channel.Color;
        colour = new Colour(rgba.X, rgba.Y, rgba.Z, rgba.W);
    }

    /// <summary>A material for one figure alone; all share the texture.</summary>
    public Material Make()
    {
        var material = new Material
        {
            Shading = isPlain ? Shading.Plain : Shading.Toon,
            Colour = colour,
            TwoSided = isTwoSided,
            Texture = picture?.Texture,
            Outline = Number("outline"),
            Glow = Number("glow") > 0,
        };
        material.Shade = Named("shade") ?? material.Shade;
        material.Rim = Named("rim") ?? material.Rim;
        material.OutlineColour = Named("outlineColour") ?? material.OutlineColour;
        foreach (string value in (ReadOnlySpan<string>)["shine", "facets", "planes", "lines", "ahead", "outlineBehind", "turnsBackAt"])
            if (Number(value) is > 0 and var number)
                material.Set(value, number);
        return material;
    }

    /// <param name="copies">The pictures that were copied for other surfaces of the same model.</param>
    public ModelSurface Copy(Dictionary<ModelPicture, ModelPicture> copies)
    {
        var copy = (ModelSurface)MemberwiseClone();
        if (picture != null && !copies.TryGetValue(picture, out copy.picture))
            copy.picture = copies[picture] = picture.Copy();
        return copy;
    }

    public void Release() => picture?.Release();

    float Number(string key) => extras?[key] is { } value ? float.Parse(value.ToString(), CultureInfo.InvariantCulture) : 0;

    Colour? Named(string key) => extras?[key] is { } value ? Colour.Parse(value.ToString()) : null;
}

/// <summary>An image in a model's file. All surfaces that show it share one texture.</summary>
/// <param name="file">The encoded image. It is decoded again if the texture is needed after <see cref="Release"/>.</param>
/// <param name="pixels">Kept only until they are on the GPU: they are many times the size of the file.</param>
sealed class ModelPicture(byte[] file, Pixels? pixels)
{
    Texture? texture;

    public Texture? Texture
    {
        get
        {
            texture ??= (pixels ?? Pixels.Decode(file))?.ToTexture("model");
            pixels = null;
            return texture;
        }
    }

    /// <summary>The same image, with a texture of its own.</summary>
    public ModelPicture Copy() => new(file, pixels);

    public void Release()
    {
        texture?.Release();
        texture = null;
    }
}
