using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Skin as glass planes.</summary>
public sealed record SkinTones(SKColor Base, SKColor Light, SKColor Shade, SKColor Nose)
{
    public SKColor Line => Nose.Mix(Tone.Hex("#7a3560"), .45f);
    public SKColor Blush => Tone.Hex("#f58a96");
    public SKColor Mouth => Tone.Hex("#9c3a58");
    public SKColor Inside => Tone.Hex("#8a2a4c");

    static SkinTones Of(string a, string b, string c, string d) => new(Tone.Hex(a), Tone.Hex(b), Tone.Hex(c), Tone.Hex(d));

    public static readonly Dictionary<string, SkinTones> All = new()
    {
        ["fair"] = Of("#ffe8de", "#fff6f0", "#ecb9c6", "#dd93a6"),
        ["warm"] = Of("#ffdcc4", "#ffeede", "#e6a9a6", "#d18a8a"),
        ["tan"] = Of("#f0c3a2", "#fbdcc2", "#cc908f", "#b57474"),
    };
}

/// <summary>One character as the cast file tells it.</summary>
public sealed class Person
{
    public const string FirstOutfit = "01";

    public required string Id { get; init; }

    /// <summary>Which of their outfits this is.</summary>
    public string Number { get; init; } = FirstOutfit;

    /// <summary>Who in which outfit, as figures and costumes are named: nagi01.</summary>
    public string Look => Id + Number;

    public required string Name { get; init; }
    public required Element Element { get; init; }
    public required SkinTones Skin { get; init; }
    public required SKColor Hair { get; init; }
    public required SKColor HairTip { get; init; }
    public bool ClearTips { get; init; }
    public required HairStyle Style { get; init; }
    public required SKColor Iris { get; init; }
    public required EyeCut Eyes { get; init; }
    public required BrowCut Brow { get; init; }
    public required Outfit Outfit { get; init; }
    public required Build Build { get; init; }
    public string[] Wears { get; init; } = [];

    /// <summary>Of a reflection that has their form; people have none.</summary>
    public Heart? Burning { get; init; }

    /// <summary>Known from cards and as figures only: no drawn faces for talks.</summary>
    public bool Minor => Id.StartsWith("sc_", StringComparison.Ordinal);

    /// <summary>How they stand at home and in talks.</summary>
    public required Pose Stand { get; init; }

    /// <summary>What they do instead when a mood takes them.</summary>
    public Dictionary<string, Pose> Gestures { get; init; } = [];

    public Pose Standing(string face) => Gestures.GetValueOrDefault(face, Stand);

    /// <summary>The row this was read from: a picture is drawn again when it changes.</summary>
    public string Source { get; init; } = "";

    /// <summary>Own mouths instead of the common ones: "smile" may be a smirk.</summary>
    public Dictionary<string, string> Mouths { get; init; } = [];

    public bool Cheeks => !Build.Broad;
    public float Jaw => Build.Jaw;
    public SKColor Lash => Hair.Deep(1).Mix(Tone.Hex("#1a1440"), .55f);
    public SKColor BrowTone => Hair.Deep(.6f);
}
