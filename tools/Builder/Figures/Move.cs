namespace GlassTide.Builder.Figures;

/// <summary>One movement as content/figures/moves.xml tells it: what each part of the body does over time.</summary>
sealed class Move
{
    /// <summary>How people move.</summary>
    public const string File = "content/figures/moves.xml";

    Dictionary<string, Curve[]> parts = [];
    Dictionary<string, Curve> face = [];
    bool isMirrored;

    public required string Name { get; init; }
    public required float Length { get; init; }
    public required bool Loops { get; init; }

    /// <summary>The number under which talks ask for it; 0 for moves of battles.</summary>
    public required int Pose { get; init; }

    /// <summary>The parts of the body that it knows, as they are at rest.</summary>
    public required IReadOnlyDictionary<string, float[]> Rest { get; init; }

    public IEnumerable<string> Morphs => face.Keys;

    public static List<Move> ReadAll(string top, string file, IReadOnlyDictionary<string, float[]> rest) =>
        [.. Row.All(top, file).Select(row => Read(row, rest))];

    static Move Read(Row row, IReadOnlyDictionary<string, float[]> rest)
    {
        var move = new Move
        {
            Name = row["name"],
            Length = row.Number("length", 1),
            Loops = row.Is("loop"),
            Pose = (int)row.Number("pose", 0),
            Rest = rest,
        };
        var values = new Dictionary<string, List<(float At, float[] Value)>>();
        foreach (var key in row.Rows)
        {
            float at = key.Number("time", 0);
            foreach (string name in key.Attributes.Where(name => name != "time"))
            {
                if (name == "face")
                    foreach (string word in key.Words("face"))
                    {
                        string[] pair = word.Split('=');
                        if (!Features.Morphs.Contains(pair[0]))
                            throw key.Fault($"a face cannot \"{pair[0]}\"; it can {string.Join(", ", Features.Morphs)}");
                        Add(pair[0], at, [pair.Length > 1 ? key.Number("face", pair[1]) : 1]);
                    }
                else if (!rest.TryGetValue(name, out float[]? still))
                    throw key.Fault($"a body has no \"{name}\"; there are {string.Join(", ", rest.Keys)}");
                else
                    Add(name, at, key.Numbers(name, still));
            }
        }
        foreach (var (name, list) in values)
        {
            // A loop ends as it began.
            if (move.Loops && list[^1].At < move.Length && list.Count > 1)
                list.Add((move.Length, list[0].Value));
            Curve Of(int i) => list.Count == 1 ? new Curve((0, list[0].Value[i]), (1, list[0].Value[i]))
                : new Curve([.. list.Select(key => (key.At, key.Value[i]))]);
            if (rest.TryGetValue(name, out float[]? still))
                move.parts[name] = [.. Enumerable.Range(0, still.Length).Select(Of)];
            else
                move.face[name] = Of(0);
        }
        return move;

        void Add(string name, float at, float[] value)
        {
            if (!values.TryGetValue(name, out var list))
                values[name] = list = [];
            list.Add((at, value));
        }
    }

    public float[] Part(string name, float time)
    {
        if (!isMirrored)
            return parts.TryGetValue(name, out var curves) ? [.. curves.Select(curve => curve[time])] : Rest[name];
        bool isPaired = name[^1] is 'L' or 'R';
        string other = isPaired ? name[..^1] + (name[^1] == 'L' ? 'R' : 'L') : name;
        float[] value = parts.TryGetValue(other, out var there) ? [.. there.Select(curve => curve[time])] : Rest[other];
        return isPaired || name == "size" ? value : name == "at" ? [-value[0], value[1], value[2]] : [value[0], -value[1], -value[2]];
    }

    /// <summary>The same, left for right.</summary>
    public Move Mirrored() =>
        new() { Name = Name, Length = Length, Loops = Loops, Pose = Pose, Rest = Rest, parts = parts, face = face, isMirrored = true };

    /// <summary>The same, broken off.</summary>
    public Move Until(float seconds) =>
        new()
        {
            Name = Name, Length = MathF.Min(Length, seconds), Loops = false, Pose = Pose, Rest = Rest,
            parts = parts, face = face, isMirrored = isMirrored,
        };

    public float Face(string morph, float time) => face.TryGetValue(morph, out var curve) ? curve[time] : 0;

    /// <summary>What its last moment becomes when it is held: the same, breathing.</summary>
    public Move Held()
    {
        var held = new Move { Name = Name + "_hold", Length = 3.6f, Loops = true, Pose = Pose, Rest = Rest };
        foreach (string part in Rest.Keys)
        {
            float[] last = Part(part, Length);
            float breath = part switch { "chest" => -1.6f, "head" => 1.2f, "armL" or "armR" => 1.5f, _ => 0 };
            held.parts[part] = [.. last.Select((value, i) => i == 0 && breath != 0
                ? new Curve((0, value), (1.7f, value + breath), (3.6f, value)) : new Curve((0, value), (3.6f, value)))];
        }
        foreach (string morph in Morphs)
            held.face[morph] = new Curve((0, Face(morph, Length)), (3.6f, Face(morph, Length)));
        return held;
    }
}
