using System.Numerics;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>One mesh vertex in GPU layout (44 bytes).</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>0 to 1 from the top left of the texture.</summary>
    public Vector2 Uv;

    /// <summary>Bytes r, g, b and, in the place of alpha, how much of the outline's width this vertex gets.</summary>
    public uint Colour;

    /// <summary>Four numbers of bones, a byte each, and their weights, which add up to 255. All zero: the mesh hangs on its object.</summary>
    public uint Bones, Weights;
}

/// <summary>
/// Triangles on the GPU; their vertices run counter-clockwise as the viewer sees them. To move its vertices (faces),
/// change <see cref="Vertices"/> and call <see cref="Update"/>: such a mesh belongs to one figure alone.
/// </summary>
public sealed class Mesh
{
    readonly GpuResource memory;
    int holders = 1;

    public Mesh(string name, MeshVertex[] vertices, ushort[] indices)
    {
        if (vertices.Length > ushort.MaxValue + 1)
            throw new ArgumentException($"Mesh {name} has {vertices.Length} vertices: cut it into parts of at most {ushort.MaxValue + 1}");
        (Name, Vertices) = (name, vertices);
        memory = new GpuResource(this, Texture.Gpu.CreateMesh(vertices, indices), Texture.Gpu.FreeMesh);
    }

    public string Name { get; }
    public MeshVertex[] Vertices { get; }

    /// <summary>The GPU's id for it; 0 once it is freed.</summary>
    public int Id => memory.Id;

    /// <summary>Uploads changed vertices to the GPU.</summary>
    public void Update(int first, int count)
    {
        if (Id != 0)
            Texture.Gpu.UpdateMesh(Id, first, Vertices.AsSpan(first, count));
    }

    /// <summary>Counts one more holder, as textures do; the last <see cref="Release"/> frees the memory.</summary>
    public Mesh Hold()
    {
        holders++;
        return this;
    }

    public void Release()
    {
        if (--holders == 0)
            memory.Free();
    }
}
