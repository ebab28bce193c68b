using System.Numerics;

namespace GlassTide.Builder.Figures;

/// <summary>The named nodes of a model, parents first: bones, and places to hang things on.</summary>
sealed class Skeleton
{
    readonly List<(string Name, int Parent, Vector3 Place, bool IsBone)> nodes = [];

    public IReadOnlyList<(string Name, int Parent, Vector3 Place, bool IsBone)> Nodes => nodes;

    /// <summary>Adds a node at a place in the figure's space, at rest unturned.</summary>
    public void Add(string name, string? parent, Vector3 place, bool isBone = true) =>
        nodes.Add((name, parent == null ? -1 : Number(parent), place, isBone));

    public int Number(string name) => nodes.FindIndex(node => node.Name == name) is >= 0 and var number ? number
        : throw new ArgumentException($"The skeleton has no node \"{name}\"");

    public Vector3 this[string name] => nodes[Number(name)].Place;

    /// <summary>How a node is moved and turned where no clip has a say.</summary>
    public Dictionary<string, (Vector3 By, Quaternion Turn)> Rest { get; } = [];

    /// <summary>
    /// The bones that all people have; clips fit every one of them. Whoever stands in his own way has a node above each bone that
    /// matters for it: clips of all talks leave those alone.
    /// </summary>
    public static Skeleton Person(Frame f, Poise? poise = null)
    {
        var s = new Skeleton();
        string Own(string name, string parent, Vector3 place)
        {
            if (poise == null || !poise.Turns.TryGetValue(name, out var turn))
                return parent;
            string own = "own_" + name;
            s.Add(own, parent, place, false);
            s.Rest[own] = (name == "hips" ? poise.Shift : Vector3.Zero, turn);
            return own;
        }
        void Bone(string name, string parent, Vector3 place) => s.Add(name, Own(name, parent, place), place);
        if (f.Small)
        {
            // The game moves these and hangs gauges, faces and effects on them.
            s.Add("SDCH_Top", null, default, false);
            s.Add("SDCH_move", "SDCH_Top", default, false);
            s.Add("SDCH_plane", "SDCH_move", default, false);
            s.Add("SDCH_center01", "SDCH_Top", new(0, f.Trunk(110), 0), false);
            s.Add("SDCH_center02", "SDCH_Top", new(0, f.Trunk(110), .09f), false);
            s.Add("SDCH_gauge02", "SDCH_Top", new(0, f.Height + .08f, 0), false);
            s.Add("SDCH_face02", "SDCH_Top", f.Eyes + new Vector3(0, 0, .16f), false);
            s.Add("SDCH_effect01", "SDCH_Top", new(0, .01f, 0), false);
            s.Add("SDCH_facing", "SDCH_plane", default, false);
            s.Add("sway", "SDCH_facing", default, false);
        }
        else
        {
            s.Add("CH_Top", null, default, false);
            s.Add("sway", "CH_Top", default, false);
        }
        Bone("hips", "sway", f.Joint("hips"));
        Bone("spine", "hips", f.Joint("spine"));
        Bone("chest", "spine", f.Joint("chest"));
        Bone("neck", "chest", f.Joint("neck"));
        Bone("head", "neck", f.Joint("head"));
        foreach (int side in new[] { 1, -1 })
        {
            string at = side > 0 ? "L" : "R";
            Vector3 hand = f.Joint("hand", side), down = new(side * .643f, -.766f, 0);
            float palm = Hands.Palm(f);
            Bone("arm" + at, "chest", f.Joint("arm", side));
            s.Add("fore" + at, "arm" + at, f.Joint("fore", side));
            s.Add("hand" + at, "fore" + at, hand);
            s.Add("fingers" + at, "hand" + at, hand + down * palm);
            s.Add("tips" + at, "fingers" + at, hand + down * palm * 1.45f);
            s.Add("thumb" + at, "hand" + at, hand + down * palm * .35f + new Vector3(0, 0, palm * .3f));
            s.Add("grip" + at, "hand" + at, hand + down * palm * 1.02f + new Vector3(-side * .766f, -.643f, 0) * palm * .34f, false);
            Bone("leg" + at, "hips", f.Joint("leg", side));
            Bone("shin" + at, "leg" + at, f.Joint("shin", side));
            Bone("foot" + at, "shin" + at, f.Joint("foot", side));
            Bone("skirt" + at, "hips", new(side * .05f * f.Girth, f.Waist, 0));
        }
        Bone("skirtF", "hips", new(0, f.Waist, .04f * f.Girth));
        Bone("skirtB", "hips", new(0, f.Waist, -.04f * f.Girth));
        Vector3 Hair(float x, float y, float z) => f.Eyes + new Vector3(x, -y, z) * f.Unit;
        s.Add("hair", "head", Hair(0, -40, -90));
        s.Add("hairEnd", "hair", Hair(0, 100, -100));
        s.Add("hairL", "head", Hair(88, -20, 0));
        s.Add("hairR", "head", Hair(-88, -20, 0));
        s.Add("hairTop", "head", Hair(0, -110, -70));
        s.Add("hairTail", "hairTop", Hair(70, 0, -150));
        s.Add("face", "head", f.Eyes + new Vector3(0, 0, .15f * f.HeadSize), false);
        s.Add("crown", "head", f.Eyes + new Vector3(0, 150 * f.Unit, 0), false);
        s.Add("back", "chest", new(0, f.Trunk(70), -.09f * f.Girth), false);
        return s;
    }
}
