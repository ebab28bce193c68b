namespace GlassTide.Builder.Art;

/// <summary>
/// Measures of a body. Its space starts at the pit of the neck, y down; widths are half widths, the head's size is against head units.
/// </summary>
public sealed record Build(float Shoulder, float Chest, float Waist, float Hip, float UpperArm, float ForeArm, float Neck, float Head,
    float Jaw, bool Broad)
{
    public static readonly Dictionary<string, Build> All = new()
    {
        ["girl"] = new(80, 69, 55, 76, 114, 102, 25, .84f, 0, false),
        ["boy"] = new(104, 90, 76, 80, 130, 116, 34, .84f, .7f, true),
        ["broad"] = new(120, 110, 84, 88, 136, 120, 40, .84f, .9f, true),
        ["man"] = new(112, 98, 84, 90, 140, 126, 35, .76f, 1.35f, true),
        ["old"] = new(98, 92, 86, 90, 126, 114, 32, .82f, 1.1f, true),
        ["woman"] = new(88, 82, 74, 88, 116, 104, 28, .82f, .5f, false),
    };
}

/// <summary>
/// A trunk that is turned: clothes are laid around it by degrees from the middle of the chest (viewer's right first) and by height,
/// and follow when it turns. The hip may be put out to a side, the shoulders slant against it.
/// </summary>
public class Trunk(Build build, float turn, float hip = 0, float slant = 0)
{
    readonly float slope = MathF.Tan(slant * MathF.PI / 180);
    readonly float sin = MathF.Sin(turn * MathF.PI / 180), cos = MathF.Cos(turn * MathF.PI / 180);

    public Build Build { get; } = build;
    public float Turn { get; } = turn;

    /// <summary>Half the width at a height.</summary>
    float Wide(float y)
    {
        var b = Build;
        (float Y, float Wide)[] steps =
        [
            (-14, b.Neck + 2), (-2, b.Neck + 12), (9, b.Shoulder * .62f), (22, b.Shoulder * .86f), (42, b.Shoulder * 1.02f),
                (74, b.Chest + 8), (110, b.Chest + 2),
            (160, (b.Chest + b.Waist) / 2), (200, b.Waist), (246, (b.Waist + b.Hip) / 2 + 5), (296, b.Hip), (420, b.Hip + 4),
        ];
        int i = 1;
        while (i < steps.Length - 1 && y > steps[i].Y)
            i++;
        float t = Math.Clamp((y - steps[i - 1].Y) / (steps[i].Y - steps[i - 1].Y), 0, 1);
        return steps[i - 1].Wide + (steps[i].Wide - steps[i - 1].Wide) * t;
    }

    float Thick(float y) => y < 40 ? Build.Neck + 8 + (y + 14) * .28f : Build.Chest * .62f;

    public virtual Dot At(float around, float y, bool corner = false)
    {
        // What lies beyond the edge stays on the edge, or the cloth would fold back into view.
        float right = MathF.Atan2(Wide(y) * cos, -Thick(y) * sin), angle = Math.Clamp(around * MathF.PI / 180, right - MathF.PI, right);
        var (s, c) = MathF.SinCos(angle);
        return Stand(Wide(y) * cos * s - Thick(y) * sin * c, y) with { Corner = corner };
    }

    /// <summary>The edge as seen: -1 the viewer's left, 1 the right.</summary>
    public virtual Dot Edge(int side, float y, float out_ = 0)
    {
        // Turned aside, the chest stands out in front.
        float front = Build.Broad ? 0 : MathF.Max(0, -side * sin) * 18 * MathF.Exp(-(y - 104) * (y - 104) / 1300);
        return Stand(side * (MathF.Sqrt(Wide(y) * Wide(y) * cos * cos + Thick(y) * Thick(y) * sin * sin) + out_ + front), y);
    }

    /// <summary>The spine's curve: from the neck to the hip that bears the weight.</summary>
    Dot Stand(float x, float y)
    {
        float down = Math.Clamp(y / 290, 0, 1);
        return new Dot(x + hip * down * down * (3 - 2 * down), y + x * slope * (1 - 1.7f * down));
    }

    public Dot Shoulder(int side) => Stand(side * Build.Shoulder * (.33f + .63f * MathF.Abs(cos)), 36 + (Build.Shoulder - 72) * .24f);

    /// <summary>From the shoulders to a height below the waist.</summary>
    public Shape Outline(float low = 300, float out_ = 0)
    {
        float[] heights = [-12, 2, 14, 28, 46, 74, 110, 160, 204, 250, 300, 360, 420];
        var rows = heights.Where(y => y < low).Append(low).ToArray();
        return Shape.Smooth([.. rows.Select(y => Edge(-1, y, out_) with { Corner = y == rows[0] || y == low }),
            .. rows.Reverse().Select(y => Edge(1, y, out_) with { Corner = y == rows[0] || y == low })]);
    }

    /// <summary>A piece of cloth laid on the trunk. Where it reaches around the side, its edge follows the body.</summary>
    public Shape Lay(params Dot[] points)
    {
        var outline = new List<Dot>();
        for (int i = 0; i < points.Length; i++)
        {
            Dot a = points[i], b = points[(i + 1) % points.Length];
            outline.Add(At(a.X, a.Y, a.Corner));
            if (a.X * b.X < 0 || MathF.Min(MathF.Abs(a.X), MathF.Abs(b.X)) < 100)
                continue;
            int steps = (int)(MathF.Abs(b.Y - a.Y) / 16);
            for (int n = 1; n < steps; n++)
                outline.Add(At(a.X, a.Y + (b.Y - a.Y) * n / steps));
        }
        return Shape.Smooth([.. outline]);
    }

    public Shape Thread(params Dot[] points) => Shape.Smooth([.. points.Select(p => At(p.X, p.Y, p.Corner))], false);
}
