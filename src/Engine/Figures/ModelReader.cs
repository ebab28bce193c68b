/*
 * Parses the bytes of a .glb file with SharpGLTF and gives back a Model made of plain arrays,
 * mirrored into the world's handedness. One instance serves one read: its lists and dictionaries
 * gather nodes, bones, surfaces and pictures as it goes. Nodes must be numbered first, since bones
 * refer to them by number; meshes follow and add the bones, and clips come last, resampled at a
 * fixed rate. Failures on the way reach the caller as InvalidDataException with the model's name.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace GlassTide.Engine;

/// <summary>
/// Turns a .glb file into plain arrays. Its space is right-handed with the same up and forward axes as the world, so that all it
/// takes is to mirror x: triangles keep their order, because the view mirrors them back.
/// </summary>
sealed class ModelReader
{
    readonly string name;
    readonly ModelRoot file;
    readonly List<ModelNode> nodes = [];
    /// <summary>
    /// A node's number is its index in the list of nodes; bones look their joints up here.
    /// </summary>
    readonly Dictionary<Node, int> numbers = [];
    readonly List<ModelBone> bones = [];
    readonly Dictionary<SharpGLTF.Schema2.Material, ModelSurface> surfaces = [];
    readonly Dictionary<SharpGLTF.Schema2.Image, ModelPicture> pictures = [];

    ModelReader(string name, ArraySegment<byte> glb)
    {
        this.name = name;
        file = ModelRoot.ParseGLB(glb, new ReadSettings { Validation = ValidationMode.Skip });
    }

    public static Model Read(string name, ArraySegment<byte> glb)
    {
        try
        {
            return new ModelReader(name, glb).Read();
        }
        catch (Exception e) when (e is not InvalidDataException)
        {
            throw new InvalidDataException($"Model {name} cannot be read: {e.Message}", e);
        }
    }

    Model Read()
    {
        foreach (var top in file.DefaultScene.VisualChildren)
            AddNode(top, -1);
        // ToArray is needed: ReadParts is lazy and fills the bones as it runs, so without it they
        // would be counted and copied below while still empty.
        var parts = numbers.Keys.Where(node => node.Mesh != null).SelectMany(ReadParts).ToArray();
        if (bones.Count > MeshRenderer.MostBones)
            throw new InvalidDataException($"Model {name} has {bones.Count} bones; the GPU takes {MeshRenderer.MostBones}");
        // The clips are read lazily too, while the constructor of Model walks through them; that
        // is still inside the try of the static Read.
        return new Model(name, [.. nodes], [.. bones], parts, file.LogicalAnimations.Select(ReadClip));
    }

    void AddNode(Node node, int parent)
    {
        var pose = node.LocalTransform.GetDecomposed();
        // Taken before the node is added, so it equals the index that the node gets. Parents are
        // added before their children, which keeps a parent's number lower, as Figure needs when
        // it makes the objects in order.
        int number = numbers[node] = nodes.Count;
        nodes.Add(new ModelNode(node.Name ?? $"node{number}", parent, Position(pose.Translation), Rotation(pose.Rotation), pose.Scale));
        foreach (var child in node.VisualChildren)
            AddNode(child, number);
    }

    IEnumerable<ModelPart> ReadParts(Node node)
    {
        // Joint numbers in a mesh count from the start of its skin, but the model has one list of
        // bones. If 30 bones are there already, this node's begin at 30 and its joint 2 becomes
        // bone 32.
        int firstBone = bones.Count;
        if (node.Skin is { } skin)
            for (int i = 0; i < skin.JointsCount; i++)
            {
                var (joint, fromRest) = skin.GetJoint(i);
                // A joint outside the default scene has no number, so this lookup throws and the
                // read fails.
                bones.Add(new ModelBone(numbers[joint], Mirrored(fromRest)));
            }
        else
            bones.Add(new ModelBone(numbers[node], Matrix4x4.Identity)); // all of it hangs on its own node
        string[] morphs = [.. (node.Mesh.Extras?["targetNames"] as JsonArray ?? []).Select(target => (string)target!)];
        foreach (var primitive in node.Mesh.Primitives)
            yield return ReadPart(primitive, firstBone, node.Skin != null, morphs);
    }

    ModelPart ReadPart(MeshPrimitive primitive, int firstBone, bool bends, string[] morphNames)
    {
        var places = primitive.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = primitive.GetVertexAccessor("NORMAL").AsVector3Array();
        var uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var colours = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
        var joints = bends ? primitive.GetVertexAccessor("JOINTS_0").AsVector4Array() : null;
        var weights = bends ? primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array() : null;
        // Without colours a vertex is opaque white. Without a skin all four bone slots name the
        // node's single bone, and 255 puts full weight in the first slot, none in the others.
        var vertices = new MeshVertex[places.Count];
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = new MeshVertex
            {
                Position = Position(places[i]),
                Normal = Position(normals[i]),
                Uv = uvs?[i] ?? Vector2.Zero,
                Colour = colours == null ? uint.MaxValue : Bytes(colours[i] * 255),
                Bones = Bytes((joints?[i] ?? Vector4.Zero) + new Vector4(firstBone)),
                Weights = weights == null ? 255 : Bytes(weights[i] * 255),
            };
        var morphs = Enumerable.Range(0, primitive.MorphTargetsCount)
            .Select(i => ReadMorph(i < morphNames.Length ? morphNames[i] : $"morph{i}", primitive.GetMorphTargetAccessors(i)["POSITION"]));
        // The cast is checked so that an index above 65535 fails the read instead of wrapping
        // round to another vertex.
        ushort[] indices = [.. primitive.GetIndexAccessor().AsIndicesArray().Select(index => checked((ushort)index))];
        return new ModelPart(primitive.Material?.Name ?? name, Surface(primitive.Material), vertices, indices, [.. morphs]);
    }

    static Morph ReadMorph(string name, Accessor accessor)
    {
        // Most parts look the same in every face, and have no numbers in the file.
        if (accessor is { SourceBufferView: null, IsSparse: false })
            return new Morph(name, [], []);
        var moves = accessor.AsVector3Array();
        // Keeps only vertices that really move, in rising order: if just 3 and 7 have a movement,
        // corners is [3, 7] and the moves match it place by place.
        int[] corners = [.. Enumerable.Range(0, moves.Count).Where(i => moves[i] != Vector3.Zero)];
        return new Morph(name, corners, [.. corners.Select(i => Position(moves[i]))]);
    }

    ModelSurface Surface(SharpGLTF.Schema2.Material? material)
    {
        if (material == null)
            return new ModelSurface();
        // Parts with the same material share one surface, and below, materials with the same image
        // share one picture and so one texture.
        if (!surfaces.TryGetValue(material, out var surface))
            surfaces[material] = surface = new ModelSurface(material, Picture(material));
        return surface;
    }

    ModelPicture? Picture(SharpGLTF.Schema2.Material material)
    {
        if (material.FindChannel("BaseColor")?.Texture?.PrimaryImage is not { } image)
            return null;
        if (!pictures.TryGetValue(image, out var picture))
            pictures[image] = picture = new ModelPicture(image.Content.Content.ToArray(), Pixels.Decode(image.Content.Content.Span));
        return picture;
    }

    Clip ReadClip(Animation animation)
    {
        var tracks = new List<Track>();
        // The library computes the duration from all keys on every read.
        float duration = animation.Duration;
        // One more than the steps, so that both ends are sampled. At a rate of 30, 0.05 seconds
        // would give 3 samples: at 0, 0.033 and, held to the duration, 0.05. A duration of 0 gives
        // one.
        int count = (int)MathF.Ceiling(duration * Clip.Rate) + 1;
        foreach (var channel in animation.Channels)
        {
            string target = channel.TargetNode.Name;
            switch (channel.TargetNodePath)
            {
                case PropertyPath.translation:
                    Add(target, TrackKind.Position, Samples(channel.GetTranslationSampler(), Vector3.Lerp), position => new Vector4(Position(position), 0));
                    break;
                case PropertyPath.rotation:
                    Add(target, TrackKind.Rotation, Samples(channel.GetRotationSampler(), Quaternion.Slerp), rotation => Rotation(rotation).AsVector4());
                    break;
                case PropertyPath.scale:
                    Add(target, TrackKind.Scale, Samples(channel.GetScaleSampler(), Vector3.Lerp), scale => new Vector4(scale, 0));
                    break;
                case PropertyPath.weights:
                    var samples = Samples(channel.GetMorphSampler(), (a, b, part) => [.. a.Zip(b, (x, y) => x + (y - x) * part)]);
                    var names = channel.TargetNode.Mesh.Extras?["targetNames"] as JsonArray ?? [];
                    // Each morph gets a track under its own name, not the node's; the samples hold
                    // the weights in the order of these names.
                    for (int i = 0; i < names.Count; i++)
                        // The file names all of a mesh's in every clip: those that stay at rest are left to others.
                        if (samples.Any(sample => sample[i] != 0))
                            Add((string)names[i]!, TrackKind.Morph, samples, sample => new Vector4(sample[i], 0, 0, 0));
                    break;
            }
        }
        bool loops = (animation.Extras as JsonObject)?["loop"]?.GetValue<bool>() ?? false;
        return new Clip(animation.Name, duration, loops, [.. tracks]);

        void Add<T>(string target, TrackKind kind, T[] samples, Func<T, Vector4> value)
        {
            Vector4[] keys = [.. samples.Select(value)];
            // A track that stands still shrinks to a single key. There is at least one sample, so
            // keys[0] exists.
            tracks.Add(new Track(target, kind, keys.All(key => key == keys[0]) ? keys[..1] : keys));
        }

        // Straight lines between keys are walked along: asking the file's own curves for each sample takes ten times as long.
        T[] Samples<T>(IAnimationSampler<T> sampler, Func<T, T, float, T> blend)
        {
            var all = new T[count];
            if (sampler.InterpolationMode == AnimationInterpolationMode.CUBICSPLINE)
            {
                var curve = sampler.CreateCurveSampler(true);
                for (int i = 0; i < count; i++)
                    all[i] = curve.GetPoint(MathF.Min(i / Clip.Rate, duration));
                return all;
            }
            (float Time, T Value)[] keys = [.. sampler.GetLinearKeys()];
            // Sample times only rise, so "at" moves forward alone and the keys are passed once.
            // This relies on keys sorted by time.
            for (int i = 0, at = 0; i < count; i++)
            {
                float time = MathF.Min(i / Clip.Rate, duration);
                while (at < keys.Length - 1 && keys[at + 1].Time <= time)
                    at++;
                // Before the first key, from the last one on, and with stepped keys, the value at
                // "at" is held. Otherwise the next key lies later than this one, so the division
                // below cannot be by zero.
                bool isBetween = at < keys.Length - 1 && time > keys[at].Time && sampler.InterpolationMode == AnimationInterpolationMode.LINEAR;
                all[i] = isBetween ? blend(keys[at].Value, keys[at + 1].Value, (time - keys[at].Time) / (keys[at + 1].Time - keys[at].Time)) : keys[at].Value;
            }
            return all;
        }
    }

    static Vector3 Position(Vector3 v) => new(-v.X, v.Y, v.Z);
    /// <summary>
    /// Mirroring x reverses turns about y and z but not about x: 90 degrees about y become -90.
    /// </summary>
    static Quaternion Rotation(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    static Matrix4x4 Mirrored(Matrix4x4 m)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        // The mirror is its own inverse: the first undoes it, the matrix works in the file's
        // space, the second applies it again.
        return mirror * m * mirror;
    }

    /// <summary>
    /// Rounds to whole numbers and packs X into the lowest byte: 127.5 becomes 128. Values must lie
    /// between 0 and 255, as larger ones would run into the next byte.
    /// </summary>
    static uint Bytes(Vector4 v) => (uint)(v.X + 0.5f) | (uint)(v.Y + 0.5f) << 8 | (uint)(v.Z + 0.5f) << 16 | (uint)(v.W + 0.5f) << 24;
}
