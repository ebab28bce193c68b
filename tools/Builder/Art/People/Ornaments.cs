using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// What the cast wears on the head. Each is laid on the skull, so it turns with it.
/// <list type="bullet">
/// <item>Ornaments.Jewels.cs: in the hair and before the eyes</item>
/// <item>Ornaments.Headwear.cs: bands, hats and hoods</item>
/// </list>
/// </summary>
static partial class Ornaments
{
    delegate void Drawing(SKCanvas g, Turn turn, Person person);

    sealed record Ornament
    {
        public Drawing? Behind { get; init; }
        public Drawing? OnFace { get; init; }
        public Drawing? OnHair { get; init; }
    }

    static readonly Dictionary<string, Ornament> All = new()
    {
        ["hairpin"] = new() { OnHair = Hairpin },
        ["goggles"] = new() { OnHair = Goggles },
        ["circlet"] = new() { OnHair = Circlet },
        ["leaf"] = new() { OnHair = Leaf },
        ["ribbon"] = new() { Behind = (g, turn, _) => Bow(g, On(turn, 168, -110, 1.12f), 1.05f) },
        ["smallbow"] = new() { OnHair = (g, turn, _) => Bow(g, On(turn, -60, -128, 1.2f), .42f) },
        ["glasses"] = new() { OnFace = Glasses },
        ["monocle"] = new() { OnFace = Monocle },
        ["beard"] = new() { OnFace = Beard },
        ["scarf"] = new() { OnHair = Scarf },
        ["hat"] = new() { OnHair = Hat },
        ["earmuffs"] = new() { Behind = FarMuff, OnHair = Earmuffs },
        ["bandana"] = new() { OnHair = Bandana },
        ["headband"] = new() { Behind = Knot, OnHair = Headband },
        ["hood"] = new() { Behind = HoodLining, OnHair = Hood },
    };

    public static IEnumerable<string> Names => All.Keys;

    public static void Behind(SKCanvas g, Turn turn, Person person) => Draw(g, turn, person, ornament => ornament.Behind);
    public static void OnFace(SKCanvas g, Turn turn, Person person) => Draw(g, turn, person, ornament => ornament.OnFace);
    public static void OnHair(SKCanvas g, Turn turn, Person person) => Draw(g, turn, person, ornament => ornament.OnHair);

    static void Draw(SKCanvas g, Turn turn, Person person, Func<Ornament, Drawing?> part)
    {
        foreach (string thing in person.Wears)
            part(All[thing])?.Invoke(g, turn, person);
    }

    /// <summary>A place on the hair, told like a lock's.</summary>
    static Dot On(Turn turn, float around, float y, float off = 1.1f)
    {
        var (x, h, z) = new Curl(around, y, off).Place;
        return Seen(turn, x, h, z);
    }

    static Dot Seen(Turn turn, float x, float y, float z)
    {
        var p = turn.Point(x, y, z);
        return (p.X, p.Y);
    }
}
