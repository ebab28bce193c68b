using System.Numerics;
using GlassTide.Builder.Art;

namespace GlassTide.Builder.Figures;

/// <summary>
/// The measures of a body in metres. It looks along +z, its left hand lies at +x, and its arms hang half down. Big figures are four
/// and a half to five and a half heads high, small ones two and a half. Neck, shoulders, chest and waist follow the portrait's build.
/// </summary>
sealed record Frame
{
    /// <summary>The head unit of small figures. Ornaments and colliders are given in metres for a head of this size.</summary>
    const float LargestUnit = .00168f;

    /// <summary>Half the width of the hips at a girth of 1.</summary>
    const float GirlsHip = .091f;

    /// <summary>Metres of a head unit: faces and hair are cut to the same measures as in the portraits.</summary>
    public required float Unit { get; init; }

    public required bool Small { get; init; }
    public required bool Broad { get; init; }
    public required float Chin { get; init; }
    public required float Pit { get; init; }
    public required float Waist { get; init; }
    public required float Hip { get; init; }
    public required float Knee { get; init; }
    public required float Ankle { get; init; }
    public required float UpperArm { get; init; }
    public required float ForeArm { get; init; }

    // Half widths.
    public required float Neck { get; init; }
    public required float Shoulder { get; init; }
    public required float Chest { get; init; }
    public required float Belt { get; init; }
    public float Seat => GirlsHip * Girth;

    /// <summary>How thick hips and legs are against those of a big girl.</summary>
    public required float Girth { get; init; }

    /// <summary>How finely it is cut: 1 for close looks.</summary>
    public required float Detail { get; init; }

    /// <summary>The middle of the skull at the height of the eyes.</summary>
    public Vector3 Eyes => new(0, Chin + 95 * Unit, .004f);

    public float Height => Chin + 240 * Unit;

    /// <summary>The size of the head against that of a small figure.</summary>
    public float HeadSize => Unit / LargestUnit;

    float Leg => Seat * .52f;

    public static Frame Of(Build build, bool small, float detail) => small ? Fighter(build, detail) : Talker(build, detail);

    static Frame Fighter(Build build, float detail)
    {
        float across = build.Broad ? .00088f : .00098f; // metres of a portrait's unit
        return new()
        {
            Small = true, Broad = build.Broad, Detail = detail, Unit = LargestUnit,
            Chin = .585f, Pit = .575f, Waist = .415f, Hip = .335f, Knee = .18f, Ankle = .045f, UpperArm = .092f, ForeArm = .086f,
            Neck = build.Neck * across * 1.1f, Shoulder = build.Shoulder * across, Chest = build.Chest * across * 1.08f,
            Belt = build.Waist * across * 1.1f, Girth = build.Hip * across * (build.Broad ? 1.18f : 1.03f) / GirlsHip,
        };
    }

    static Frame Talker(Build build, float detail)
    {
        // Cameras of home, talks and cut-ins are set for these heights of the eyes.
        float eyes = !build.Broad ? 1.245f : build.Jaw > 1 ? 1.375f : 1.32f;
        float unit = .0016f * build.Head, across = build.Broad ? .00118f : .00128f, tall = eyes / 1.245f;
        float chin = eyes - 95 * unit, pit = chin - (build.Broad ? .02f : .023f);
        return new()
        {
            Small = false, Broad = build.Broad, Detail = detail, Unit = unit,
            Chin = chin, Pit = pit, Waist = (build.Broad ? .81f : .835f) * tall, Hip = .71f * tall, Knee = .38f * tall, Ankle = .07f,
            UpperArm = (build.Broad ? .198f : .186f) * tall, ForeArm = (build.Broad ? .178f : .166f) * tall,
            Neck = build.Neck * across * (build.Broad ? .94f : .98f), Shoulder = build.Shoulder * across, Chest = build.Chest * across * 1.04f,
            Belt = build.Waist * across * (build.Broad ? 1.08f : 1), Girth = build.Hip * across * (build.Broad ? 1.12f : .94f) / GirlsHip,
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
        "arm" => new(Shoulder, Trunk(Broad ? 50 : 44), -.002f),
        "fore" => Joint("arm") + new Vector3(.643f, -.766f, 0) * UpperArm,
        "hand" => Joint("arm") + new Vector3(.643f, -.766f, 0) * (UpperArm + ForeArm),
        "leg" => new(Leg, Hip - .03f, 0),
        "shin" => new(Leg, Knee, .002f),
        "foot" => new(Leg, Ankle, -.006f),
        _ => throw new ArgumentException($"A body has no joint {name}"),
    }).Flip(side);
}
