/*
 * Turns the XML rows of people, poses and outfits into Person objects. The constructor does all
 * the reading: poses first, since people refer to them, then everybody in the first outfit, then
 * the further outfits. Both kinds of row go through the method Person, which checks the words of a
 * row against the known tables and enters the result in Looks. Dressed later finds somebody there
 * by id and outfit number.
 */
namespace GlassTide.Builder.Art;

/// <summary>Reads content/cast: who there is.</summary>
public sealed class Cast
{
    public const string PeopleFile = "content/cast/people.xml", PosesFile = "content/cast/poses.xml", OutfitsFile = "content/cast/outfits.xml";

    /// <summary>Everybody in the outfit that they begin with.</summary>
    public Dictionary<string, Person> People { get; } = [];

    /// <summary>Everybody in every outfit, by the name that their figure has: nagi01, nagi02.</summary>
    public Dictionary<string, Person> Looks { get; } = [];

    public Dictionary<string, Pose> Poses { get; } = [];

    public Cast(string top)
    {
        // Poses must be filled before the first call of Person, which looks up the stance and the
        // gestures in it.
        foreach (var row in Row.All(top, PosesFile))
            Poses.Add(row["name"], Pose.Read(row));
        // The rows are kept by id because the outfits below need their owner's row again. An id
        // that occurs twice throws here.
        var people = Row.All(top, PeopleFile).ToDictionary(row => row["id"]);
        // Art.Person is written out because the method Person hides the type of that name in this
        // class.
        foreach (var (id, row) in people)
            People.Add(id, Person(row, id, Art.Person.FirstOutfit));
        // The result is dropped on purpose: the call counts for its entry in Looks, and People
        // keeps the first outfit.
        foreach (var row in Row.All(top, OutfitsFile, "outfit"))
            Person(row.Like(row.Pick("who", people)), row["who"], row["number"]);
    }

    /// <summary>The rows of somebody's outfits beyond the first.</summary>
    public static IEnumerable<Row> MoreOutfits(string top, string id) => Row.All(top, OutfitsFile, "outfit").Where(row => row["who"] == id);

    /// <summary>Who a row names, in the outfit that it names.</summary>
    public Person Dressed(Row row) => row.Pick("outfit", Looks, row.Pick("who", People).Id + row.Get("outfit", Art.Person.FirstOutfit));

    /// <summary>
    /// Besides building the person, this adds it to Looks, so calling it twice for the same id and
    /// number fails.
    /// </summary>
    Person Person(Row row, string id, string number)
    {
        // Hair may have a fourth word, which can only be "clear"; with three words ClearTips is
        // false.
        string[] hair = row.Words("hair", "a style, its colour, the colour of the tips", more: 1), eyes = row.Words("eyes", "a cut, a colour"),
            cloth = row.Words("cloth", "five colours: main, second, under, trim, glass");
        Cloth Cloth(int i) => new(row.Colour("cloth", cloth[i]));
        // The first three colours become Cloth, with shades worked out from them, while trim and
        // glass stay plain colours.
        var colours = new Colours(Cloth(0), Cloth(1), Cloth(2), row.Colour("cloth", cloth[3]), row.Colour("cloth", cloth[4]));
        var person = new Person
        {
            Id = id,
            Number = number,
            Name = row["name"],
            Element = row.Pick("element", Palette.Elements.ToDictionary(e => e.Name)),
            Build = row.Pick("build", Art.Build.All),
            Skin = row.Pick("skin", SkinTones.All),
            Style = row.Pick("hair", HairStyles.All, hair[0]),
            Hair = row.Colour("hair", hair[1]),
            HairTip = row.Colour("hair", hair[2]),
            ClearTips = hair.Length > 3 && row.Pick("hair", ["clear"], hair[3]) == "clear",
            Eyes = row.Pick("eyes", EyeCut.All, eyes[0]),
            Iris = row.Colour("eyes", eyes[1]),
            Brow = row.Pick("brow", BrowCut.All),
            Outfit = row.Pick("outfit", Outfits.All)(colours),
            Stand = row.Pick("pose", Poses),
            Gestures = Own(row, "gestures", Mood.Talk).ToDictionary(own => own.Key, own => row.Pick("gestures", Poses, own.Value)),
            Source = row.Text,
            Wears = [.. row.Words("wears").Select(thing => row.Pick("wears", Ornaments.Names, thing))],
            Mouths = Own(row, "mouths", Mood.All.Values.Select(mood => mood.Mouth).Distinct())
                .ToDictionary(own => own.Key, own => row.Pick("mouths", Mouths.All, own.Value)),
        };
        // Looks is keyed by Look, and Dressed asks for id and number in one string, such as
        // nagi02. A second entry for the same key is reported with the row at fault instead of
        // replacing the first.
        if (!Looks.TryAdd(person.Look, person))
            throw row.Fault($"{id} has two outfits {number}");
        return person;
    }

    /// <summary>"smile=smirk shy=wavy": what somebody has in place of what others have.</summary>
    static Dictionary<string, string> Own(Row row, string name, IEnumerable<string> common) =>
        row.Words(name).Select(word => word.Split('=')).ToDictionary(pair => row.Pick(name, common, pair[0]), pair => pair.Length == 2 ? pair[1]
            : throw row.Fault($"{name} \"{pair[0]}\" should read like: {pair[0]}=..."));
}
