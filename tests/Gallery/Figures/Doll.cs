/*
 * Generates the geometry, skeleton, morphs and animations of the figure by arithmetic and returns
 * them as GLB bytes. Glb first fills two surfaces, a lit body of ellipsoids and an unlit face of
 * flat ellipses, then creates the nodes, the skin and the mesh, and adds the clips last, as they
 * refer to finished nodes. A vertex follows exactly one bone, given by its index in Joints.
 * Colours, joints and weights are packed as four bytes in a uint, which the accessors read as
 * vectors.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace GlassTide.Gallery;

/// <summary>
/// A little figure made of a few balls, written as a .glb file: something to animate where no real figure is at hand. It faces +z
/// in the file's right-handed space, so its left hand lies at +x.
/// </summary>
static class Doll
{
    /// <summary>
    /// Places are measured from the figure's origin, not from the parent. A parent has to stand
    /// before its children, because Glb creates the nodes in one pass, and the order is fixed by
    /// the bone numbers in AddBody and Decal: 0 is the hip, 2 the head.
    /// </summary>
    static readonly (string Name, int Parent, Vector3 Place)[] Joints =
    [
        ("hip", -1, new(0, 0.35f, 0)), ("chest", 0, new(0, 0.5f, 0)), ("head", 1, new(0, 0.68f, 0)),
        ("armL", 1, new(0.1f, 0.6f, 0)), ("armR", 1, new(-0.1f, 0.6f, 0)), ("handR", 4, new(-0.26f, 0.44f, 0)),
    ];

    /// <summary>
    /// The order is shared by the indices of Moves, the morph argument of Decal and the weights in
    /// the talk clip.
    /// </summary>
    static readonly string[] Morphs = ["mouthOpen", "blink"];

    sealed class Surface
    {
        public readonly List<Vector3> Places = [], Normals = [];
        public readonly List<uint> Colours = [], Bones = [];
        public readonly List<ushort> Indices = [];
        /// <summary>
        /// For each morph, the vertices that move and by how much; a vertex that is not listed
        /// stays where it is.
        /// </summary>
        public readonly Dictionary<int, Vector3>[] Moves = [[], []];
    }

    public static byte[] Glb()
    {
        var (body, face) = (new Surface(), new Surface());
        AddBody(body);
        AddFace(face);

        var file = ModelRoot.CreateModel();
        var scene = file.UseScene("doll");
        var joints = new Node[Joints.Length];
        for (int i = 0; i < joints.Length; i++)
        {
            var (name, parent, place) = Joints[i];
            joints[i] = parent < 0 ? scene.CreateNode(name) : joints[parent].CreateNode(name);
            // A node's transform is relative to its parent, so the places are subtracted: handR
            // gets (-0.26, 0.44) - (-0.1, 0.6) = (-0.16, -0.16).
            joints[i].LocalTransform = new AffineTransform(Quaternion.Identity, parent < 0 ? place : place - Joints[parent].Place);
        }
        var skin = file.CreateSkin();
        // Binding takes the joints' current pose as the rest pose, so their transforms have to be
        // set before.
        skin.BindJoints(Matrix4x4.Identity, joints);
        var mesh = file.CreateMesh("doll");
        Add(file, mesh, "body", body, lit: true);
        Add(file, mesh, "face", face, lit: false);
        mesh.Extras = new JsonObject { ["targetNames"] = new JsonArray([.. Morphs.Select(name => JsonValue.Create(name))]) };
        mesh.SetMorphWeights(new float[Morphs.Length]);
        var shown = scene.CreateNode("mesh");
        (shown.Mesh, shown.Skin) = (mesh, skin);
        AddClips(file, joints, shown);
        return file.WriteGLB().ToArray();
    }

    static void AddBody(Surface body)
    {
        // Red is the lowest byte and alpha the highest: Skin is stored as ff e8 d9 ff.
        const uint Skin = 0xffd9e8ff, Hair = 0xff8a4a3c, Dress = 0xffd8a03e, Trim = 0xfff8f4f0;
        Ball(body, new(0, 0.82f, 0), new(0.17f, 0.165f, 0.16f), 2, Skin);
        Ball(body, new(0, 0.875f, -0.055f), new(0.195f, 0.175f, 0.175f), 2, Hair);
        // A fringe of five strands that curves down and back to both sides: i = 2 lies at x =
        // 0.116, y = 0.883, z = 0.05 and is tilted by 28 degrees.
        for (int i = -2; i <= 2; i++)
            Ball(body, new(i * 0.058f, 0.915f - i * i * 0.008f, 0.118f - i * i * 0.017f), new(0.04f, 0.068f, 0.035f), 2, Hair, i * 14);
        Ball(body, new(0.17f, 0.72f, -0.03f), new(0.05f, 0.13f, 0.06f), 2, Hair);
        Ball(body, new(-0.17f, 0.72f, -0.03f), new(0.05f, 0.13f, 0.06f), 2, Hair);
        Ball(body, new(0, 0.56f, 0), new(0.1f, 0.12f, 0.08f), 1, Dress);
        Ball(body, new(0, 0.36f, 0), new(0.2f, 0.15f, 0.17f), 0, Dress);
        Ball(body, new(0, 0.27f, 0), new(0.205f, 0.04f, 0.175f), 0, Trim);
        foreach (int side in new[] { 1, -1 })
        {
            int arm = side > 0 ? 3 : 4;
            // The ball is longest along x, and the tilt changes sign with the side, so both arms
            // point outwards and down.
            Ball(body, new(side * 0.185f, 0.515f, 0), new(0.12f, 0.03f, 0.032f), arm, Skin, side * -45);
            Ball(body, new(side * 0.125f, 0.575f, 0), new(0.065f, 0.048f, 0.05f), arm, Dress, side * -45);
            Ball(body, new(side * 0.07f, 0.13f, 0), new(0.045f, 0.12f, 0.045f), 0, Skin);
            Ball(body, new(side * 0.07f, 0.03f, 0.02f), new(0.055f, 0.035f, 0.075f), 0, Hair);
        }
    }

    static void AddFace(Surface face)
    {
        foreach (int side in new[] { 1, -1 })
        {
            Decal(face, new(side * 0.066f, 0.8f), new(0.026f, 0.036f), 0xff5c2e28, 1, 0.0005f);
            Decal(face, new(side * 0.066f - 0.008f, 0.815f), new(0.008f, 0.01f), 0xffffffff, 1, 0.003f);
            Decal(face, new(side * 0.098f, 0.762f), new(0.022f, 0.01f), 0xffb0b0ff, -1, 0.0005f);
        }
        Decal(face, new(0, 0.748f), new(0.018f, 0.004f), 0xff5548c8, 0, 0.0005f);
    }

    /// <summary>An ellipsoid that follows one bone.</summary>
    static void Ball(Surface to, Vector3 centre, Vector3 size, int bone, uint colour, float tilt = 0)
    {
        // The last column repeats the first, so a ball has 19 * 29 = 551 vertices. The body's 20
        // balls make 11,020, well within the 16-bit indices; beyond 118 balls the casts in Quad
        // would wrap round.
        const int Rows = 18, Columns = 28;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, tilt * MathF.PI / 180);
        int first = to.Places.Count;
        for (int row = 0; row <= Rows; row++)
            for (int column = 0; column <= Columns; column++)
            {
                // Row 0 is the lower pole, row 9 the equator and row 18 the upper pole; column 0
                // faces +z.
                var (up, flat) = MathF.SinCos(MathF.PI * (row / (float)Rows - 0.5f));
                var (x, z) = MathF.SinCos(MathF.Tau * column / Columns);
                var way = new Vector3(x * flat, up, z * flat);
                to.Places.Add(centre + Vector3.Transform(way * size, turn));
                // The normal of an ellipsoid is the direction divided by the radii, not
                // multiplied; otherwise flattened balls would be shaded wrongly.
                to.Normals.Add(Vector3.Transform(Vector3.Normalize(way / size), turn));
                to.Colours.Add(colour);
                to.Bones.Add((uint)bone);
                // The last row and column only close the grid and start no quad of their own.
                if (row == Rows || column == Columns)
                    continue;
                int corner = first + row * (Columns + 1) + column;
                // Counter-clockwise seen from outside, which glTF takes as the front.
                Quad(to, corner, corner + 1, corner + Columns + 2, corner + Columns + 1);
            }
    }

    /// <summary>A flat ellipse on the front of the head; morph 0 opens it into a mouth, morph 1 closes it like an eye.</summary>
    static void Decal(Surface to, Vector2 centre, Vector2 size, uint colour, int morph, float above)
    {
        // Sixteen points on the rim, then the centre as the last vertex, from which the triangles
        // fan out.
        const int Corners = 16;
        int first = to.Places.Count;
        for (int i = 0; i <= Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Corners);
            var place = centre + (i == Corners ? Vector2.Zero : new Vector2(cos, sin) * size);
            // Position relative to the head ball in AddBody, in units of its radii; these numbers
            // have to change with that ball. The point must lie within the head's outline, or the
            // root below is not a number. For the mouth's centre y is -0.436, which gives a depth
            // of about 0.146.
            float x = place.X / 0.17f, y = (place.Y - 0.82f) / 0.165f;
            to.Places.Add(new Vector3(place, MathF.Sqrt(1 - x * x - y * y) * 0.16f + 0.002f + above));
            to.Normals.Add(Vector3.UnitZ);
            to.Colours.Add(colour & 0xffffff); // no contour
            to.Bones.Add(2);
            if (i == Corners)
                continue;
            // The top of the rim rises by 0.014 and the bottom sinks by 0.03, so the thin line
            // opens mostly downwards.
            if (morph == 0)
                to.Moves[0][first + i] = new Vector3(0, sin * 0.022f - 0.008f, 0);
            // Moves the rim nine tenths of the way to the height 0.8: the top of the eye at 0.836
            // sinks by 0.0324 and stops at 0.8036.
            if (morph == 1)
                to.Moves[1][first + i] = new Vector3(0, (0.8f - place.Y) * 0.9f, 0);
            // The remainder leads from the last rim point back to the first.
            to.Indices.AddRange([(ushort)(first + Corners), (ushort)(first + i), (ushort)(first + (i + 1) % Corners)]);
        }
    }

    static void Quad(Surface to, int a, int b, int c, int d) =>
        to.Indices.AddRange([(ushort)a, (ushort)b, (ushort)c, (ushort)a, (ushort)c, (ushort)d]);

    static void Add(ModelRoot file, SharpGLTF.Schema2.Mesh mesh, string name, Surface surface, bool lit)
    {
        var material = file.CreateMaterial(name);
        if (lit)
            material.InitializePBRMetallicRoughness();
        else
            material.InitializeUnlit();
        if (lit)
            material.Extras = new JsonObject { ["outline"] = 1.6, ["outlineColour"] = "#3a2a5a", ["shade"] = "#d2b4e0" };
        var part = mesh.CreatePrimitive();
        part.Material = material;
        part.SetVertexAccessor("POSITION", Corners(surface.Places, AttributeFormat.Float3));
        part.SetVertexAccessor("NORMAL", Corners(surface.Normals, AttributeFormat.Float3));
        part.SetVertexAccessor("COLOR_0", Corners(surface.Colours, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true)));
        // The bone number fills the lowest byte and leaves the other three joints at 0. The
        // weights below do likewise: 255 reads as 1 and the rest as 0, so only the first joint
        // counts.
        part.SetVertexAccessor("JOINTS_0", Corners(surface.Bones, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, false)));
        part.SetVertexAccessor("WEIGHTS_0",
            Corners(surface.Bones.ConvertAll(_ => 255u), new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true)));
        var indices = file.CreateAccessor();
        indices.SetIndexData(file.UseBufferView(Bytes(surface.Indices), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER),
            0, surface.Indices.Count, IndexEncodingType.UNSIGNED_SHORT);
        part.SetIndexAccessor(indices);
        for (int i = 0; i < Morphs.Length; i++)
        {
            var moves = file.CreateAccessor();
            // The primitives of a glTF mesh must have equally many morph targets, so the body gets
            // them too, as zeros. Sparse data may not be empty, hence the check.
            moves.SetZeros(surface.Places.Count, AttributeFormat.Float3);
            if (surface.Moves[i].Count > 0)
                moves.CreateSparseData(surface.Moves[i]);
            part.SetMorphTargetAccessors(i, new Dictionary<string, Accessor> { ["POSITION"] = moves });
        }

        Accessor Corners<T>(List<T> values, AttributeFormat format) where T : unmanaged
        {
            var accessor = file.CreateAccessor();
            accessor.SetVertexData(file.UseBufferView(Bytes(values), 0, null, 0, BufferMode.ARRAY_BUFFER), 0, values.Count, format);
            return accessor;
        }
    }

    /// <summary>
    /// The span looks straight into the list's memory; the copy keeps the file independent of it.
    /// </summary>
    static byte[] Bytes<T>(List<T> values) where T : unmanaged => MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values)).ToArray();

    static void AddClips(ModelRoot file, Node[] joints, Node mesh)
    {
        var idle = file.CreateAnimation("idle");
        idle.Extras = new JsonObject { ["loop"] = true };
        Turn(idle, "chest", (0, 0, 0, -2), (1, 0, 0, 2), (2, 0, 0, -2));
        Turn(idle, "head", (0, 0, 0, 3), (1, 4, 0, -3), (2, 0, 0, 3));
        var wave = file.CreateAnimation("wave");
        // The arm hangs at 225 degrees in the x-y plane, so -110 raises it to 115, almost upright,
        // and -80 lowers it to 145 between the two swings. Unlike the looping clips, it is not
        // marked as a loop.
        Turn(wave, "armR", (0, 0, 0, 0), (0.3f, 0, 0, -110), (0.5f, 0, 0, -80), (0.7f, 0, 0, -110), (1, 0, 0, 0));
        var talk = file.CreateAnimation("talk");
        talk.Extras = new JsonObject { ["loop"] = true };
        // Each key holds one weight per morph; the blink stays at 0. First and last key are equal,
        // so the loop has no jump.
        talk.CreateMorphChannel(mesh,
            new Dictionary<float, float[]> { [0] = [0, 0], [0.1f] = [1, 0], [0.2f] = [0.2f, 0], [0.35f] = [0.8f, 0], [0.5f] = [0, 0] }, Morphs.Length);

        // Keys are in degrees, and yaw, pitch and roll take Y, X and Z in that order. The joints
        // rest without rotation, so a key of zeros is the rest pose. Two keys with the same time
        // would throw.
        void Turn(Animation clip, string joint, params (float Time, float X, float Y, float Z)[] keys) =>
            clip.CreateRotationChannel(Array.Find(joints, node => node.Name == joint), keys.ToDictionary(key => key.Time,
                key => Quaternion.CreateFromYawPitchRoll(key.Y * MathF.PI / 180, key.X * MathF.PI / 180, key.Z * MathF.PI / 180)));
    }
}
