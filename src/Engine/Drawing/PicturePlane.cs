using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// A picture among the meshes: a square of one unit around its object, upright for a camera that looks along its forward axis. It
/// holds the texture while it shows it, and draws nothing without one.
/// </summary>
public sealed class PicturePlane : Component
{
    MeshRenderer? looks;
    Mesh? square;

    public Material Material { get; } = new() { Shading = Shading.Plain, TwoSided = true, Blends = true };

    [NotAuthored]
    public Texture? Texture
    {
        get => Material.Texture;
        set
        {
            var old = Material.Texture;
            Material.Texture = value is { IsFreed: false } ? value.Hold() : null;
            old?.Release();
            looks?.Enabled = Material.Texture != null;
        }
    }

    protected override void OnCreated()
    {
        square = new Mesh("picture", [Corner(0, 1), Corner(1, 1), Corner(1, 0), Corner(0, 0)], [0, 1, 2, 0, 2, 3]);
        looks = Owner.Add<MeshRenderer>(renderer => renderer.Parts.Add(new MeshPart(square, Material)));
        looks.Enabled = Texture != null;

        static MeshVertex Corner(float u, float v) =>
            new() { Position = new Vector3(u - .5f, .5f - v, 0), Normal = -Vector3.UnitZ, Uv = new Vector2(u, v), Colour = uint.MaxValue };
    }

    protected override void OnDestroyed()
    {
        Texture = null;
        square?.Release();
    }
}
