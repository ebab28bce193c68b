using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// Shows a <see cref="Model"/>. Its nodes become objects below this one: hang things on them, or find them by name. An
/// <see cref="Animator"/> or <see cref="ClipPlayer"/> here or below moves them.
/// </summary>
public sealed class Figure : Component
{
    readonly List<Face> faces = [];
    readonly List<string> morphs = [];
    readonly List<(Mesh Mesh, Texture? Texture)> held = [];
    float[] weights = [];
    Matrix4x4[] bones = [];
    Model? model;

    /// <summary>For scene files: which of the loaded models it shows.</summary>
    [Names("model")]
    public string ModelName
    {
        get;
        set
        {
            field = value;
            // At once: a template is read while its bundle is open, but may be copied when it is closed.
            if (Engine.Model.Library.Has(value))
                Model = Engine.Model.Library.Find(value);
        }
    } = "";

    [Authored]
    public Model? Model
    {
        get => model;
        set
        {
            if (model == value)
                return;
            model = value;
            if (IsCreated)
                Show();
        }
    }

    /// <summary>The renderer on the same object: it has the surfaces, one for each of the model's.</summary>
    public MeshRenderer? Looks => Get<MeshRenderer>();

    /// <summary>The objects of the model's nodes, in its order.</summary>
    [Authored] List<SceneObject> Nodes { get; set; } = [];

    /// <summary>The model that nodes and surfaces were made for: a copy has those of its template, with all that hangs on them.</summary>
    [Authored] Model? Built { get; set; }

    /// <summary>A node by name; null if the model has none.</summary>
    public SceneObject? Node(string name)
    {
        foreach (var node in Nodes)
            if (node.Name == name)
                return node;
        return null;
    }

    /// <summary>How a node lies in the model, whatever has moved it since.</summary>
    internal ModelNode? AtRest(SceneObject node) => Nodes.IndexOf(node) is >= 0 and var number ? model!.Nodes[number] : null;

    /// <summary>How far a morph target has moved the face, 0 to 1. Unknown names do nothing; clips that move it win.</summary>
    public void SetMorph(string name, float weight) => SetMorph(FindMorph(name), weight);

    internal float GetMorph(string name) => FindMorph(name) is >= 0 and var number ? weights[number] : 0;

    internal int FindMorph(string name) => morphs.IndexOf(name);

    internal void SetMorph(int number, float weight)
    {
        if (number < 0 || weights[number] == weight)
            return;
        weights[number] = weight;
        foreach (var face in faces)
            face.IsOld |= face.Morphs[number].Vertices.Length > 0;
    }

    internal int FindPart(string name) => Array.FindIndex(model?.Parts ?? [], part => part.Name == name);

    /// <summary>Moves the texture on a surface: eyes and mouths that are drawn side by side.</summary>
    internal void SetPicture(int part, float x, float y) => Looks!.Parts[part].Material.Set("uvArea", new Vector4(1, 1, x, y));

    /// <summary>Hands the pose to the renderer, after all who may still have turned a head.</summary>
    internal void Bend()
    {
        if (model == null || Looks is not { } looks || !Matrix4x4.Invert(Owner.World, out var toOwn))
            return;
        for (int i = 0; i < bones.Length; i++)
            bones[i] = model.Bones[i].FromRest * Nodes[model.Bones[i].Node].World * toOwn;
        foreach (var face in faces)
            if (face.IsOld)
                face.Move(looks, weights);
    }

    protected override void OnCreated()
    {
        model ??= Engine.Model.Library.Find(ModelName);
        Show();
    }

    protected override void OnDestroyed() => Unload();

    void Show()
    {
        Unload();
        var looks = Looks ?? Owner.Add<MeshRenderer>();
        if (!Get<Skin>())
            Owner.Add<Skin>();
        Get<Rig>()?.Forget();
        if (Built != model)
        {
            Built = model;
            MakeNodes();
            looks.Parts.Clear();
            foreach (var part in model?.Parts ?? [])
                looks.Parts.Add(new MeshPart(part.Mesh, part.OwnSurface()));
        }
        if (model == null)
            return;
        morphs.AddRange(model.Parts.SelectMany(part => part.Morphs).Select(morph => morph.Name).Distinct());
        weights = new float[morphs.Count];
        looks.Bones = bones = new Matrix4x4[model.Bones.Length];
        for (int i = 0; i < model.Parts.Length; i++)
        {
            var part = model.Parts[i];
            looks.Parts[i].Mesh = part.Mesh;
            held.Add((part.Mesh.Hold(), looks.Parts[i].Material.Texture?.Hold()));
            if (part.Morphs.Any(morph => morph.Vertices.Length > 0))
                faces.Add(new Face(i, part, morphs));
        }
        Bend();
    }

    void MakeNodes()
    {
        // A figure may itself hang on another one, as a weapon does in a hand.
        var hung = Owner.GetAllBelow<HangsOn>(inactiveToo: true).FindAll(thing => thing.Owner.Parent?.GetAbove<Figure>() == this);
        if (Nodes.Count > 0)
            hung.ForEach(thing => thing.Owner.SetParent(Owner, keepPose: false));
        foreach (var node in Nodes)
            node.DestroyNow();
        Nodes.Clear();
        foreach (var node in model?.Nodes ?? [])
            Nodes.Add(new SceneObject(node.Name, node.Parent < 0 ? Owner : Nodes[node.Parent])
            {
                LocalPosition = node.Position,
                LocalRotation = node.Rotation,
                LocalScale = node.Scale,
            });
        foreach (var thing in hung)
            if (Node(thing.Node) is { } node)
                thing.Owner.SetParent(node, keepPose: false);
            else
                Log.Warn($"{thing.Owner} hangs on \"{thing.Node}\", "
                    + $"but {model?.Name ?? "the empty figure"} has no such node{Hint.Nearest(thing.Node, Nodes.Select(node => node.Name))}");
    }

    void Unload()
    {
        foreach (var (mesh, texture) in held)
        {
            mesh.Release();
            texture?.Release();
        }
        foreach (var face in faces)
            face.Mesh?.Release();
        held.Clear();
        faces.Clear();
        morphs.Clear();
    }

    /// <summary>A surface whose vertices move, with a mesh of its own from the first movement on.</summary>
    sealed class Face
    {
        readonly int place;
        readonly ModelPart part;
        readonly int first, last;

        public Face(int place, ModelPart part, List<string> names)
        {
            (this.place, this.part) = (place, part);
            Morphs = [.. names.Select(name => Array.Find(part.Morphs, morph => morph.Name == name) ?? new Morph(name, [], []))];
            var corners = Morphs.SelectMany(morph => morph.Vertices);
            (first, last) = (corners.Min(), corners.Max());
        }

        public Morph[] Morphs { get; }
        public Mesh? Mesh { get; private set; }
        public bool IsOld { get; set; }

        public void Move(MeshRenderer looks, float[] weights)
        {
            looks.Parts[place].Mesh = Mesh ??= part.OwnMesh();
            var (rest, moved) = (part.Vertices, Mesh.Vertices);
            for (int i = first; i <= last; i++)
                moved[i].Position = rest[i].Position;
            for (int m = 0; m < Morphs.Length; m++)
            {
                if (weights[m] == 0)
                    continue;
                var (corners, moves) = (Morphs[m].Vertices, Morphs[m].Moves);
                for (int i = 0; i < corners.Length; i++)
                    moved[corners[i]].Position += moves[i] * weights[m];
            }
            Mesh.Update(first, last - first + 1);
            IsOld = false;
        }
    }
}

/// <summary>Comes after all late updates: what turns a bone last is seen in the same frame.</summary>
[UpdateOrder(1000)]
sealed class Skin : Component
{
    protected override void OnLateUpdate() => Get<Figure>()?.Bend();
}
