using System.Numerics;
using GlassTide.Builder.Art;

namespace GlassTide.Builder.Figures;

/// <summary>
/// The measures of a body in metres. It looks along +z, its left hand lies at +x, and its arms hang half down. Big figures are three
/// and a half heads high, small ones two and a half; both have the same head.
/// </summary>
sealed record Frame
{
    /// <summary>Metres of a head unit: faces and hair are cut to the same measures as in the portraits.</summary>
    public const float Unit = .00168f;

    public required bool Small { get; init; }
    public required bool Broad { get; init; }
    public required float Chin { get; init; }
    public required float Pit { get; init; }
    public required float Waist { get; init; }
    public required float Hip { get; init; }
    public required float Knee { get; init; }
    public required float Ankle { get; init; }
    public required float Shoulder { get; init; }
    public required float UpperArm { get; init; }
    public required float ForeArm { get; init; }
    public required float Leg { get; init; }

    /// <summary>How thick trunk and limbs are against those of a big girl.</summary>
    public required float Girth { get; init; }

    /// <summary>How finely it is cut: 1 for close looks.</summary>
    public required float Detail { get; init; }

    /// <summary>The middle of the skull at the height of the eyes.</summary>
    public Vector3 Eyes => new(0, Chin + 95 * Unit, .004f);

    public float Height => Chin + 240 * Unit;

    public static Frame Of(Build build, bool small, float detail)
    {
        bool man = build.Jaw > 1;
        float wide = build.Broad ? man ? 1.24f : 1.16f : 1;
        if (small)
            return new()
            {
                Small = true, Broad = build.Broad, Detail = detail, Girth = .84f * (1 + (wide - 1) * .6f),
                Chin = .585f, Pit = .57f, Waist = .415f, Hip = .335f, Knee = .18f, Ankle = .045f,
                Shoulder = .074f * wide, UpperArm = .088f, ForeArm = .082f, Leg = .042f * wide,
            };
        float tall = build.Broad ? man ? 1.12f : 1.07f : 1;
        return new()
        {
            Small = false, Broad = build.Broad, Detail = detail, Girth = wide,
            Chin = 1.085f * tall, Pit = 1.06f * tall, Waist = .835f * tall, Hip = .715f * tall, Knee = .38f * tall, Ankle = .07f,
            Shoulder = .09f * wide, UpperArm = .168f * tall, ForeArm = .155f * tall, Leg = .05f * wide,
        };
    }

    /// <summary>Corners for a line that takes <paramref name="most"/> of them at full detail.</summary>
    public int Cut(int most, int least = 3) => Math.Max(least, (int)MathF.Round(most * Detail));

    public Vector3 Arm(int side, float along) => Joint("arm", side) + new Vector3(side * .643f, -.766f, 0) * along;

    /// <summary>The height of a place on the trunk, told as in the portraits: 0 the pit of the neck, 204 the waist, 300 the hip.</summary>
    public float Trunk(float y) => y < 204 ? Pit + (Waist - Pit) * y / 204 : Waist + (Hip - Waist) * (y - 204) / 96;

    public Vector3 Joint(string name, int side = 1) => (name switch
    {
        "hips" => new Vector3(0, Hip, 0),
        "spine" => new(0, Waist - .02f, 0),
        "chest" => new(0, Trunk(120), 0),
        "neck" => new(0, Pit - .012f, -.006f),
        "head" => new(0, Chin + .012f, -.008f),
        "arm" => new(Shoulder, Trunk(34), -.002f),
        "fore" => Joint("arm") + new Vector3(.643f, -.766f, 0) * UpperArm,
        "hand" => Joint("arm") + new Vector3(.643f, -.766f, 0) * (UpperArm + ForeArm),
        "leg" => new(Leg, Hip - .03f, 0),
        "shin" => new(Leg, Knee, .002f),
        "foot" => new(Leg, Ankle, -.006f),
        _ => throw new ArgumentException($"A body has no joint {name}"),
    }).Flip(side);
}
