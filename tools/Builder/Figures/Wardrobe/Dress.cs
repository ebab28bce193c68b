using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// A layer of skirt or the tails of a coat: its cloth, where it begins (in the portraits' measure, 204 is the waist), how long it is
/// against the leg, how far it stands out at the hem, and how many degrees it leaves open in front.
/// </summary>
sealed record Skirt(Cloth Cloth, float Top, float Length, float Flare, int Folds, float Open, bool HasTrim)
{
    /// <summary>Too narrow to swing.</summary>
    public bool IsTight => Flare < 1;
}

/// <summary>
/// What a figure wears beyond what its portrait tells: a row of content/figures/wardrobe.xml for the first outfit of each, and the dress of
/// every other one in content/cast/outfits.xml.
/// </summary>
sealed class Dress
{
    public const string File = "content/figures/wardrobe.xml";

    public required Skirt[] Skirts { get; init; }
    public required Cloth Sleeve { get; init; }
    public required Cloth Cuff { get; init; }
    public required float CuffFrom { get; init; }
    public required Cloth Leg { get; init; }

    /// <summary>Where socks begin between hip and ankle; 0 for tights and trousers.</summary>
    public required float Sock { get; init; }

    public required Cloth Boot { get; init; }
    public required float BootHeight { get; init; }
    public required SKColor Trim { get; init; }
    public required bool Trousers { get; init; }
    public required string[] Wears { get; init; }
    public required Weapon Weapon { get; init; }

    /// <summary>How wide a sleeve hangs at its end.</summary>
    public required float Wide { get; init; }

    /// <summary>How loose trousers hang.</summary>
    public required float Loose { get; init; }

    /// <summary>Where it is written.</summary>
    public required Row Row { get; init; }

    public string Source => Row.Text;

    /// <summary>The same clothes in the colours of somebody else.</summary>
    public Dress On(Person person) => Read(Row, person);

    public static IEnumerable<(Person Wearer, Dress Dress)> ReadAll(string top, Cast cast)
    {
        foreach (var row in Row.All(top, File))
            yield return Worn(row.Pick("id", cast.People), row);
        foreach (var outfit in Row.All(top, Cast.OutfitsFile, "outfit"))
            yield return Worn(cast.Looks[outfit["who"] + outfit["number"]], outfit.Only("dress") is [var dress] ? dress
                : throw outfit.Fault("an outfit has one <dress>: what its figure wears"));

        static (Person, Dress) Worn(Person person, Row row) => (person, Read(row, person));
    }

    static Dress Read(Row row, Person person)
    {
        var outfit = person.Outfit;
        var k = outfit.K;
        Dictionary<string, Cloth> cloths = new()
        {
            ["main"] = k.Main, ["second"] = k.Second, ["under"] = k.Under, ["trim"] = new(k.Trim), ["glass"] = new(k.Glass),
            ["legs"] = outfit.Legs, ["white"] = "#f6f8ff", ["skin"] = Cloth.Of(person.Skin), ["leather"] = "#6b4a3c",
            ["skirt"] = outfit.Skirt,
        };
        string[] cuff = row.Words("cuff", "a cloth, where it begins"), boot = row.Words("boots", "a cloth, a height"),
            legs = row.Words("legs", "a cloth", more: 1);
        string[] wears = [.. row.Words("wears").Select(piece => row.Pick("wears", Trimmings.All.Keys, piece))];
        if (row.Get("skirts") == "" && wears.FirstOrDefault(piece => piece is "buttons" or "twobuttons") is { } buttons)
            throw row.Fault($"\"{buttons}\" go down the front of a skirt, and this dress has none");
        return new Dress
        {
            Skirts = [.. row.Get("skirts").Split(';', StringSplitOptions.RemoveEmptyEntries).Select(text =>
                ReadSkirt(row, text.Split(' ', StringSplitOptions.RemoveEmptyEntries), cloths))],
            Sleeve = outfit.UpperSleeve,
            Cuff = row.Pick("cuff", cloths, cuff[0]),
            CuffFrom = row.Number("cuff", cuff[1]),
            Wide = row.Number("wide", 1),
            Loose = row.Number("loose", 1),
            Leg = row.Pick("legs", cloths, legs[0]),
            Sock = legs.Length > 1 ? row.Number("legs", legs[1]) : 0,
            Boot = row.Pick("boots", cloths, boot[0]),
            BootHeight = row.Number("boots", boot[1]),
            Trim = k.Trim,
            Trousers = outfit.Trousers,
            Wears = wears,
            Weapon = row.Pick("weapon", Weapon.All),
            Row = row,
        };
    }

    static Skirt ReadSkirt(Row row, string[] words, Dictionary<string, Cloth> cloths)
    {
        if (words.Length is not (6 or 7) || words[6..] is not ([] or ["trim"]))
            throw row.Fault("a skirt needs: cloth, top, length, flare, folds, degrees open, and \"trim\" if it has one");
        float[] n = [.. words[1..6].Select(word => row.Number("skirts", word))];
        return new Skirt(row.Pick("skirts", cloths, words[0]), n[0], n[1], n[2], (int)n[3], n[4], words.Length == 7);
    }
}
