using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>How a surface takes light: see the engine's model surfaces for the names.</summary>
sealed record Look(JsonObject? Extras = null, bool Plain = false, bool Pictured = false);

/// <summary>Writes solids, a skeleton and moves as a .glb file.</summary>
sealed class GlbFile
{
    readonly ModelRoot file = ModelRoot.CreateModel();
    readonly Skeleton skeleton;
    readonly Node[] nodes;
    readonly SharpGLTF.Schema2.Skin? skin;
    readonly int[] bones;
    readonly SharpGLTF.Schema2.Scene scene;
    SharpGLTF.Schema2.Image? picture;
    Node? shownFace;

    public GlbFile(string name, Skeleton skeleton)
    {
        this.skeleton = skeleton;
        scene = file.UseScene(name);
        nodes = new Node[skeleton.Nodes.Count];
        bones = new int[nodes.Length];
        var joints = new List<Node>();
        for (int i = 0; i < nodes.Length; i++)
        {
            var (node, parent, place, isBone) = skeleton.Nodes[i];
            nodes[i] = parent < 0 ? scene.CreateNode(node) : nodes[parent].CreateNode(node);
            nodes[i].LocalTransform = new AffineTransform(Quaternion.Identity, parent < 0 ? place : place - skeleton.Nodes[parent].Place);
            if (!isBone)
                continue;
            bones[i] = joints.Count;
            joints.Add(nodes[i]);
        }
        if (joints.Count == 0)
            return;
        skin = file.CreateSkin();
        // The bones lie in the figure's own space, whatever stands above them.
        skin.BindJoints(Matrix4x4.Identity, [.. joints]);
        foreach (var (node, (by, turn)) in skeleton.Rest)
        {
            int i = skeleton.Number(node);
            nodes[i].LocalTransform = new AffineTransform(turn, nodes[i].LocalTransform.Translation + by);
        }
    }

    /// <summary>What pictured surfaces show.</summary>
    public void SetPicture(SKImage image)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        picture = file.CreateImage();
        picture.Content = new MemoryImage(data.ToArray());
    }

    /// <summary>Adds surfaces as one mesh: bent by the bones, or hanging stiffly on one node.</summary>
    public void Add(string name, IEnumerable<(Solid Solid, Look Look)> parts, string[] morphs, string? stiff = null)
    {
        var mesh = file.CreateMesh(name);
        foreach (var (solid, look) in parts)
            if (solid.Triangles.Count > 0)
                Add(mesh, solid, look, morphs, stiff == null ? Vector3.Zero : skeleton[stiff], stiff != null);
        if (morphs.Length > 0)
        {
            mesh.Extras = new JsonObject { ["targetNames"] = new JsonArray([.. morphs.Select(morph => JsonValue.Create(morph))]) };
            mesh.SetMorphWeights(new float[morphs.Length]);
        }
        var shown = stiff == null ? scene.CreateNode(name) : nodes[skeleton.Number(stiff)].CreateNode(name);
        shown.Mesh = mesh;
        if (morphs.Length > 0)
            shownFace = shown;
        if (stiff == null)
            shown.Skin = skin;
    }

    /// <summary>Adds a clip; a file without surfaces is a collection of clips for others.</summary>
    public void Add(string name, bool loops, Follow.Result played)
    {
        var clip = file.CreateAnimation(name);
        clip.Extras = new JsonObject { ["loop"] = loops };
        foreach (var (bone, keys) in played.Turns)
            if (skeleton.Nodes.Any(node => node.Name == bone)
                && keys.Values.Any(turn => MathF.Abs(turn.W) < .999999f)) // the others stay as they are
                clip.CreateRotationChannel(nodes[skeleton.Number(bone)], Thin(keys, (a, b) => MathF.Abs(Quaternion.Dot(a, b)) > .999999f));
        clip.CreateTranslationChannel(nodes[skeleton.Number("sway")], Thin(played.Places, (a, b) => Vector3.DistanceSquared(a, b) < 1e-9f));
        if (played.Sizes.Values.Any(size => size != Vector3.One))
            clip.CreateScaleChannel(nodes[skeleton.Number("SDCH_move")], played.Sizes);
        if (shownFace != null && played.Faces.Values.Any(face => face.Any(weight => weight != 0)))
            clip.CreateMorphChannel(shownFace, Thin(played.Faces, (a, b) => a.SequenceEqual(b)), played.Faces.Values.First().Length);
    }

    /// <summary>Adds a clip that moves only the face.</summary>
    public void Add(string name, bool loops, Dictionary<float, float[]> face)
    {
        var clip = file.CreateAnimation(name);
        clip.Extras = new JsonObject { ["loop"] = loops };
        clip.CreateMorphChannel(shownFace!, face, face.Values.First().Length);
    }

    /// <summary>What never changes needs one key only.</summary>
    static Dictionary<float, T> Thin<T>(Dictionary<float, T> keys, Func<T, T, bool> same)
    {
        var first = keys.First().Value;
        return keys.Values.All(value => same(first, value)) ? new() { [0] = first } : keys;
    }

    void Add(SharpGLTF.Schema2.Mesh mesh, Solid solid, Look look, string[] morphs, Vector3 origin, bool isStiff)
    {
        var material = file.CreateMaterial(solid.Name);
        if (look.Plain)
            material.InitializeUnlit();
        else
            material.InitializePBRMetallicRoughness();
        material.Extras = look.Extras?.DeepClone();
        if (look.Pictured && picture != null)
            material.FindChannel("BaseColor")!.Value.SetTexture(0, picture);
        var part = mesh.CreatePrimitive();
        part.Material = material;
        var corners = solid.Corners;
        part.SetVertexAccessor("POSITION", Corners(corners.Select(c => c.Place - origin), AttributeFormat.Float3));
        part.SetVertexAccessor("NORMAL", Corners(corners.Select(c => c.Normal), AttributeFormat.Float3));
        part.SetVertexAccessor("TEXCOORD_0", Corners(corners.Select(c => c.Uv), AttributeFormat.Float2));
        var parts = new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);
        var numbers = new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, false);
        part.SetVertexAccessor("COLOR_0", Corners(corners.Select(Paint), parts));
        if (!isStiff)
        {
            var held = corners.Select(c => Held(c.Hold)).ToList();
            part.SetVertexAccessor("JOINTS_0", Corners(held.Select(h => h.Bones), numbers));
            part.SetVertexAccessor("WEIGHTS_0", Corners(held.Select(h => h.Weights), parts));
        }
        var indices = file.CreateAccessor();
        indices.SetIndexData(View(solid.Triangles.Select(i => checked((ushort)i)), BufferMode.ELEMENT_ARRAY_BUFFER), 0,
            solid.Triangles.Count, IndexEncodingType.UNSIGNED_SHORT);
        part.SetIndexAccessor(indices);
        for (int i = 0; i < morphs.Length; i++)
        {
            var moves = file.CreateAccessor();
            moves.SetZeros(corners.Count, AttributeFormat.Float3);
            if (solid.Moves.GetValueOrDefault(morphs[i]) is { Count: > 0 } moved)
                moves.CreateSparseData(moved);
            part.SetMorphTargetAccessors(i, new Dictionary<string, Accessor> { ["POSITION"] = moves });
        }
    }

    static uint Paint(Corner c) => c.Colour.Red | (uint)c.Colour.Green << 8 | (uint)c.Colour.Blue << 16 | (uint)(c.Contour * 255) << 24;

    /// <summary>Bones and weights as bytes, the stronger first.</summary>
    (uint Bones, uint Weights) Held(Hold hold)
    {
        uint first = Bone(hold.Bone), second = hold.Other == null ? first : Bone(hold.Other);
        uint part = first == second ? 0 : (uint)MathF.Round(Math.Clamp(hold.Part, 0, 1) * 255);
        if (part > 127)
            (first, second, part) = (second, first, 255 - part);
        return (first | (part > 0 ? second << 8 : 0), 255 - part | part << 8);
    }

    uint Bone(string name) => (uint)bones[skeleton.Number(name)];

    Accessor Corners<T>(IEnumerable<T> values, AttributeFormat format) where T : unmanaged
    {
        var accessor = file.CreateAccessor();
        var all = values.ToArray();
        accessor.SetVertexData(View(all, BufferMode.ARRAY_BUFFER), 0, all.Length, format);
        return accessor;
    }

    BufferView View<T>(IEnumerable<T> values, BufferMode mode) where T : unmanaged =>
        file.UseBufferView(MemoryMarshal.AsBytes<T>(values.ToArray()).ToArray(), 0, null, 0, mode);

    public void Save(string path) => File.WriteAllBytes(path, file.WriteGLB());
}
