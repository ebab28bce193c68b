namespace GlassTide.Builder.Art;

/// <summary>How a face feels: eyes, brows, mouth, blush, and a little the way the head is held.</summary>
public sealed record Mood(string Mouth)
{
    /// <summary>0 shut to 1 wide open; above 1 startled.</summary>
    public float Open { get; init; } = 1;
    public Lids Lids { get; init; }
    public float Iris { get; init; } = 1;

    /// <summary>Where the eyes look: parts of the eye's width to the viewer's left, and down.</summary>
    public (float X, float Y) Gaze { get; init; }

    /// <summary>Raised (negative) or lowered brows, and the inner ends down (angry) or up (sad).</summary>
    public float Brow { get; init; }
    public float Frown { get; init; }
    public float Blush { get; init; } = .6f;

    /// <summary>The head goes along: bowed and tilted by so many degrees.</summary>
    public (float Bow, float Tilt) Head { get; init; }
    public bool Sweat { get; init; }

    /// <summary>The faces that talks ask for by name come first; the others belong to single cards.</summary>
    public static readonly Dictionary<string, Mood> All = new()
    {
        ["normal"] = new("calm"),
        ["smile"] = new("smile") { Open = .94f, Brow = -2, Blush = .9f },
        ["laugh"] = new("laugh") { Lids = Lids.Happy, Brow = -6, Blush = 1, Head = (-5, -3) },
        ["sad"] = new("sad") { Open = .8f, Frown = -11, Brow = 1, Gaze = (.04f, .08f), Blush = .3f, Head = (7, -3) },
        ["think"] = new("aside") { Open = .84f, Gaze = (.12f, -.12f), Frown = 3, Brow = -3, Blush = .4f, Head = (-4, 5) },
        ["surprise"] = new("oh") { Open = 1.16f, Iris = .8f, Brow = -11, Blush = .5f, Head = (-4, 2) },
        ["shy"] = new("wavy") { Open = .82f, Gaze = (.16f, .1f), Frown = -8, Brow = -1, Blush = 1.7f, Head = (7, -5) },
        ["serious"] = new("firm") { Open = .82f, Frown = 11, Brow = 6, Blush = .2f, Head = (3, 1) },
        ["closed"] = new("calm") { Lids = Lids.Lowered, Brow = 1, Blush = .7f, Head = (5, -2) },

        ["asleep"] = new("dream") { Lids = Lids.Lowered, Brow = -1, Blush = 1 },
        ["proud"] = new("grin") { Open = 1, Frown = 3, Brow = -3, Blush = .9f },
        ["hurry"] = new("shout") { Open = 1.08f, Iris = .86f, Frown = -7, Brow = -6, Sweat = true },
        ["shout"] = new("shout") { Open = .86f, Frown = 12, Brow = 5, Blush = .3f },
        ["sing"] = new("sing") { Lids = Lids.Lowered, Frown = -6, Brow = -7, Blush = 1 },
        ["speak"] = new("speak") { Open = .96f, Brow = -3, Blush = .8f },
        ["wonder"] = new("oh") { Open = .9f, Gaze = (.06f, .24f), Brow = -6, Blush = .9f },
        ["down"] = new("smile") { Open = .66f, Gaze = (.04f, .26f), Brow = -1, Blush = 1 },
        ["stare"] = new("firm") { Open = .78f, Gaze = (.1f, .2f), Frown = 5, Brow = 3, Blush = .2f },
        ["stiff"] = new("wavy") { Open = 1.1f, Iris = .8f, Frown = -3, Brow = -8, Blush = 1.2f, Sweat = true },
        ["listen"] = new("small") { Lids = Lids.Lowered, Frown = 2, Brow = -2 },
        ["eat"] = new("full") { Open = 1.02f, Brow = -7, Blush = 1.4f },
        ["blow"] = new("pursed") { Open = 1, Brow = -4, Frown = 3, Blush = .9f },
        ["cold"] = new("smile") { Open = .62f, Iris = .86f, Frown = 7, Brow = 4, Blush = .15f },
        ["wry"] = new("aside") { Open = .84f, Frown = 4, Brow = 1, Blush = .2f },
        ["tender"] = new("smile") { Open = .7f, Gaze = (.05f, .12f), Frown = -5, Blush = .8f },
    };

    /// <summary>The nine faces of talks, in the order of the review sheet.</summary>
    public static readonly string[] Talk = ["normal", "smile", "laugh", "sad", "think", "surprise", "shy", "serious", "closed"];
}

public enum Lids
{
    Open,

    /// <summary>Shut in laughter: arcs upwards.</summary>
    Happy,

    /// <summary>Lowered: asleep, listening, blinking.</summary>
    Lowered,
}
