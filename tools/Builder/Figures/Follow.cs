using System.Numerics;

namespace GlassTide.Builder.Figures;

/// <summary>
/// Plays moves on a skeleton and lets hair and skirts follow by their own weight: they lag behind, swing past and settle. What comes
/// out are plain key frames.
/// </summary>
sealed class Follow(Skeleton skeleton)
{
    const int Steps = 60, Keys = 20;

    /// <summary>Loose things: the bone, where its weight hangs from it, how stiff it is and how far it may swing.</summary>
    static readonly (string Bone, Vector3 Weight, float Stiff, float Most)[] Loose =
    [
        ("hair", new(0, -.2f, 0), 120, 26), ("hairEnd", new(0, -.22f, 0), 90, 34), ("hairL", new(.01f, -.16f, 0), 150, 24),
        ("hairR", new(-.01f, -.16f, 0), 150, 24),
        ("hairTop", new(.03f, .02f, -.14f), 160, 22), ("hairTail", new(.05f, -.28f, -.02f), 80, 40),
        ("skirtF", new(0, -.2f, .06f), 160, 30), ("skirtB", new(0, -.2f, -.06f), 160, 30), ("skirtL", new(.06f, -.2f, 0), 160, 26),
        ("skirtR", new(-.06f, -.2f, 0), 160, 26),
    ];

    public sealed record Result(float Length, Dictionary<string, Dictionary<float, Quaternion>> Turns, Dictionary<float, Vector3> Places,
        Dictionary<float, Vector3> Sizes, Dictionary<float, float[]> Faces);

    public Result Play(Move move)
    {
        var turns = new Dictionary<string, Quaternion>();
        var nodes = skeleton.Nodes;
        var spin = new Quaternion[nodes.Count];
        var place = new Vector3[nodes.Count];
        var weights = new (Vector3 At, Vector3 Speed)[Loose.Length];
        var result = new Result(move.Length, [], [], [], []);
        // A loop has swung in before it is recorded.
        int count = Math.Max(1, (int)MathF.Round(move.Length * Steps));
        int lead = move.Loops ? count * Math.Max(1, (int)MathF.Ceiling(2.5f / move.Length)) : 0;
        for (int step = -lead; step <= count; step++)
        {
            float time = ((step % count + count) % count) / (float)Steps;
            if (step == count)
                time = move.Loops ? 0 : move.Length;
            Stance.Turn(part => move.Part(part, time), turns);
            var at = new Vector3(move.Part("at", time));
            Push(turns, move, time);
            for (int i = 0; i < nodes.Count; i++)
            {
                var (name, parent, rest, _) = nodes[i];
                var above = parent < 0 ? Quaternion.Identity : spin[parent];
                var (by, still) = skeleton.Rest.GetValueOrDefault(name, (Vector3.Zero, Quaternion.Identity));
                place[i] = (parent < 0 ? Vector3.Zero : place[parent])
                    + Vector3.Transform(rest - (parent < 0 ? Vector3.Zero : nodes[parent].Place) + (name == "sway" ? at : by), above);
                int loose = Array.FindIndex(Loose, l => l.Bone == name);
                if (loose >= 0)
                    turns[name] = Swing(ref weights[loose], Loose[loose], place[i], above,
                        name.StartsWith("skirt") ? turns[name] : Quaternion.Identity, step == -lead);
                spin[i] = above * turns.GetValueOrDefault(name, still);
            }
            if (step < 0 || step % (Steps / Keys) != 0 && step != count)
                continue;
            float key = MathF.Min(move.Length, step / (float)Steps);
            foreach (var (bone, turn) in turns)
                (result.Turns.TryGetValue(bone, out var track) ? track : result.Turns[bone] = [])[key] = turn;
            result.Places[key] = at;
            result.Sizes[key] = new Vector3(move.Part("size", time));
            result.Faces[key] = [.. Features.Morphs.Select(morph => move.Face(morph, time))];
        }
        if (move.Loops)
            foreach (var track in result.Turns.Values)
                track[move.Length] = track[0];
        return result;
    }

    /// <summary>Legs push the skirt before them: its front and back, and the side that each of them lies under.</summary>
    static void Push(Dictionary<string, Quaternion> turns, Move move, float time)
    {
        float[] left = move.Part("legL", time), right = move.Part("legR", time);
        float leftBack = Back("L", left), rightBack = Back("R", right);
        turns["skirtF"] = About(Vector3.UnitX, -MathF.Max(0, MathF.Max(left[0], right[0])) * .84f);
        turns["skirtB"] = About(Vector3.UnitX, MathF.Max(leftBack, rightBack) * .6f);
        turns["skirtL"] = About(Vector3.UnitX, leftBack * .4f - MathF.Max(0, left[0]) * .6f) * About(Vector3.UnitZ, MathF.Max(0, left[1]) * .75f);
        turns["skirtR"] = About(Vector3.UnitX, rightBack * .4f - MathF.Max(0, right[0]) * .6f) * About(Vector3.UnitZ, -MathF.Max(0, right[1]) * .75f);

        float Back(string side, float[] leg) => MathF.Max(0, move.Part("knee" + side, time)[0] * .4f - leg[0]);
    }

    static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * MathF.PI / 180);

    static Quaternion Swing(ref (Vector3 At, Vector3 Speed) weight, (string Bone, Vector3 Weight, float Stiff, float Most) loose,
        Vector3 joint, Quaternion above, Quaternion pushed, bool isFirst)
    {
        const float Step = 1f / Steps;
        var rest = Vector3.Transform(loose.Weight, pushed);
        var aim = joint + Vector3.Transform(rest, above);
        if (isFirst)
            weight = (aim, Vector3.Zero);
        // Hanging things also feel which way is down.
        var down = joint + new Vector3(0, -loose.Weight.Length(), 0);
        weight.Speed += ((aim - weight.At) * loose.Stiff + (down - weight.At) * loose.Stiff * .12f - weight.Speed * 9) * Step;
        weight.At += weight.Speed * Step;
        var way = Vector3.Normalize(Vector3.Transform(weight.At - joint, Quaternion.Inverse(above)));
        // Cloth may swing farther out than the leg pushes it, but never lag behind the leg.
        var push = Vector3.Normalize(rest) - Vector3.Normalize(loose.Weight);
        float lag = push.LengthSquared() > 1e-6f ? Vector3.Dot(Vector3.Normalize(rest) - way, push) / push.LengthSquared() : 0;
        if (lag > 0)
            way = Vector3.Normalize(way + push * lag);
        weight.At = joint + Vector3.Transform(way, above) * loose.Weight.Length();
        var turn = Between(Vector3.Normalize(loose.Weight), way);
        float angle = 2 * MathF.Acos(Math.Clamp(MathF.Abs(turn.W), 0, 1)) * 180 / MathF.PI;
        float most = loose.Most + 2 * MathF.Acos(Math.Clamp(MathF.Abs(pushed.W), 0, 1)) * 180 / MathF.PI;
        return angle > most ? Quaternion.Slerp(Quaternion.Identity, turn, most / angle) : turn;
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion Between(Vector3 a, Vector3 b)
    {
        var axis = Vector3.Cross(a, b);
        return axis.LengthSquared() < 1e-10f ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Acos(Math.Clamp(Vector3.Dot(a, b), -1, 1)));
    }
}
