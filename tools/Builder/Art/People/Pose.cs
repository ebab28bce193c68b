using System.Globalization;

namespace GlassTide.Builder.Art;

/// <summary>Where an arm lies: at the side under the collar, behind the body, over the chest, or over the face.</summary>
public enum Layer { Side, Behind, Over, Top }

/// <summary>One arm: the wrist's place on a girl's body (others reach as far in their own measures) and what the hand does.</summary>
public sealed record Arm(Dot Wrist, Grasp Grasp)
{
    /// <summary>Where the elbow is, when the arm comes towards the viewer and looks shorter than it is.</summary>
    public Dot? Elbow { get; init; }
    public Layer Layer { get; init; }

    /// <summary>Degrees that the hand is turned against the arm; for a shaft, against upright.</summary>
    public float Turn { get; init; }

    /// <summary>The thumb lies on the other side.</summary>
    public bool Flip { get; init; }

    static readonly string[] Layers = [.. Enum.GetNames<Layer>().Select(name => name.ToLowerInvariant())];

    /// <summary>"x,y grasp", then in any order a layer, "flip", the turn in degrees and "elbow:x,y".</summary>
    public static Arm Read(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var arm = new Arm(Place(words[0]), Enum.TryParse<Grasp>(words[1], true, out var grasp) ? grasp
            : throw new FormatException($"no hand is \"{words[1]}\"; there are {string.Join(", ", Enum.GetNames<Grasp>()).ToLowerInvariant()}"));
        foreach (string word in words.Skip(2))
            arm = word switch
            {
                _ when word.StartsWith("elbow:", StringComparison.Ordinal) && arm.Elbow == null => arm with { Elbow = Place(word[6..]) },
                "flip" => arm with { Flip = true },
                _ when arm.Layer == Layer.Side && Array.IndexOf(Layers, word) is >= 0 and var layer => arm with { Layer = (Layer)layer },
                _ when arm.Turn == 0 && char.IsDigit(word[^1]) => arm with { Turn = Number(word) },
                _ => throw new FormatException($"\"{word}\" is unknown or one too many; there are {string.Join(", ", Layers)}, flip, a turn, elbow:x,y"),
            };
        return arm;
    }

    static Dot Place(string text) => text.Split(',') is [var x, var y] ? new Dot(Number(x), Number(y))
        : throw new FormatException($"\"{text}\" is no place");
    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>How a figure stands: trunk, head and arms (by the viewer's left and right).</summary>
public sealed record Pose(string Name)
{
    public float Turn { get; init; } = 16;

    /// <summary>The hip put out to the viewer's right, and the degrees by which the shoulder over it comes down.</summary>
    public (float Hip, float Slant) Sway { get; init; }

    /// <summary>Yaw to the viewer's left, pitch down, tilt to the viewer's right.</summary>
    public (float Yaw, float Pitch, float Tilt) Head { get; init; } = (18, 0, -3);
    public required Arm Left { get; init; }
    public required Arm Right { get; init; }

    /// <summary>The ankles, when the whole figure is seen.</summary>
    public Dot[] Feet { get; init; } = [];

    public static Pose Read(Row row)
    {
        try
        {
            float[] head = row.Numbers("head", 18, 0, -3), sway = row.Numbers("sway", 0, 0);
            float[] feet = row.Get("feet") == "" ? [] : row.Numbers("feet", "x of an ankle, its y, x of the other, its y");
            return new Pose(row["name"])
            {
                Turn = row.Number("turn", 16),
                Sway = (sway[0], sway[1]),
                Head = (head[0], head[1], head[2]),
                Left = Arm.Read(row["left"]),
                Right = Arm.Read(row["right"]),
                Feet = feet is [var x1, var y1, var x2, var y2] ? [(x1, y1), (x2, y2)] : [],
            };
        }
        catch (Exception e) when (e is FormatException or ArgumentException or IndexOutOfRangeException)
        {
            throw row.Fault($"an arm reads like \"-100,240 relaxed over 20\" ({e.Message})");
        }
    }
}
