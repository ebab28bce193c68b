using System.Numerics;

namespace GlassTide.Engine;

/// <summary>A joint, an attachment point or any other named place of a model, at rest.</summary>
/// <param name="Parent">Its number, always lower than the own one; -1 at the top.</param>
sealed record ModelNode(string Name, int Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale);

/// <summary>What follows a node: <paramref name="FromRest"/> leads from the mesh at rest into the node's space.</summary>
readonly record struct ModelBone(int Node, Matrix4x4 FromRest);

/// <summary>The vertices that a morph target moves, in order of their numbers.</summary>
sealed record Morph(string Name, int[] Vertices, Vector3[] Moves);

/// <summary>Triangles of one surface.</summary>
sealed class ModelPart(string name, ModelSurface surface, MeshVertex[] vertices, ushort[] indices, Morph[] morphs)
{
    Mesh? mesh;

    public string Name => name;
    public Morph[] Morphs => morphs;
    public MeshVertex[] Vertices => vertices;

    /// <summary>Shared by all figures of the model; on the GPU from the first one on.</summary>
    public Mesh Mesh => mesh ??= new Mesh(name, vertices, indices);

    /// <summary>For one whose face moves.</summary>
    public Mesh OwnMesh() => new(name, (MeshVertex[])vertices.Clone(), indices);

    public Material OwnSurface() => surface.Make();

    public ModelPart Copy(Dictionary<ModelPicture, ModelPicture> pictures) => new(name, surface.Copy(pictures), vertices, indices, morphs);

    public void Release()
    {
        mesh?.Release();
        mesh = null;
        surface.Release();
    }
}

/// <summary>
/// A loaded model: nodes, surfaces and clips. Reading needs no window and may happen on any thread; a <see cref="Figure"/> shows it.
/// A file without surfaces is a collection of clips for others.
/// </summary>
public sealed class Model
{
    readonly Dictionary<string, Clip> clips = [];

    internal Model(string name, ModelNode[] nodes, ModelBone[] bones, ModelPart[] parts, IEnumerable<Clip> clips)
    {
        (Name, Nodes, Bones, Parts) = (name, nodes, bones, parts);
        foreach (var clip in clips)
            this.clips[clip.Name] = clip;
    }

    /// <summary>The loaded models that scene files may name.</summary>
    public static Library<Model> Library { get; } = new("model");

    public string Name { get; }
    public IReadOnlyDictionary<string, Clip> Clips => clips;

    internal ModelNode[] Nodes { get; }
    internal ModelBone[] Bones { get; }
    internal ModelPart[] Parts { get; }

    /// <summary>Reads a .glb file and turns it into the left-handed world.</summary>
    public static Model Read(string name, ArraySegment<byte> glb) => DecodeCache.IsOn
        ? DecodeCache.Get(glb.ToArray(), file => ModelReader.Read(name, file), _ => glb.Count)!.Copy(name)
        : ModelReader.Read(name, glb);

    /// <summary>Gives up the shared memory on the GPU; figures that still show it keep theirs.</summary>
    public void Release()
    {
        foreach (var part in Parts)
            part.Release();
    }

    /// <summary>A model that shares this one's arrays and clips, but will have its own meshes and textures on the GPU.</summary>
    Model Copy(string name)
    {
        var pictures = new Dictionary<ModelPicture, ModelPicture>();
        return new Model(name, Nodes, Bones, [.. Parts.Select(part => part.Copy(pictures))], clips.Values);
    }
}
