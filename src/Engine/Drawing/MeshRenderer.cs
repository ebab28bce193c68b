using System.Numerics;

namespace GlassTide.Engine;

/// <summary>A mesh with its surface. Copies of the renderer share the mesh and get a surface of their own.</summary>
[SceneRecord]
public sealed class MeshPart
{
    [Authored] public Mesh? Mesh;
    [Authored] public Material Material = new();

    public MeshPart() { }
    public MeshPart(Mesh mesh, Material? material = null) => (Mesh, Material) = (mesh, material ?? new Material());
}

/// <summary>Shows meshes where its object stands. All parts fade as one body.</summary>
public sealed class MeshRenderer : Drawable
{
    /// <summary>The most bones that the GPU's shader takes.</summary>
    public const int MostBones = 64;

    [Authored] public List<MeshPart> Parts { get; private set; } = [];

    /// <summary>
    /// For each bone the way from the mesh at rest to the mesh as it is posed now, in the object's space. Null: the mesh does not bend.
    /// </summary>
    [NotAuthored] public Matrix4x4[]? Bones { get; set; }

    /// <summary>Whether the pose shows the mesh as in a mirror. The whole mesh: what mirrors a figure stands above all of its bones.</summary>
    public bool IsPosedMirrored => Bones is [var first, ..] && first.GetDeterminant() < 0;

    /// <summary>
    /// A mirror image below a floor that was drawn before it. It is drawn in order of its depth, before all that stands on the floor.
    /// </summary>
    [NotAuthored] public bool IsReflection { get; set; }

    /// <summary>The surface of the first part.</summary>
    public Material Material => Parts[0].Material;

    public override DrawStage Stage => IsClear && !IsReflection ? DrawStage.Clear : DrawStage.Solid;

    /// <summary>Whether something behind it shows through.</summary>
    public bool IsClear
    {
        get
        {
            foreach (var part in Parts)
                if (part.Material.IsClear)
                    return true;
            return false;
        }
    }

    public override void Draw(DrawList list) => list.Add(this);
}
