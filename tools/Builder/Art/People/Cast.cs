using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Reads content/cast: who there is.</summary>
public sealed class Cast
{
    public const string PeopleFile = "content/cast/people.xml", PosesFile = "content/cast/poses.xml";

    public Dictionary<string, Person> People { get; } = [];
    public Dictionary<string, Pose> Poses { get; } = [];

    public Cast(string top)
    {
        foreach (var row in Row.All(top, PosesFile))
            Poses.Add(row["name"], Pose.Read(row));
        foreach (var row in Row.All(top, PeopleFile))
            People.Add(row["id"], Person(row));
    }

    Person Person(Row row)
    {
        string[] hair = row.Words("hair"), eyes = row.Words("eyes"), cloth = row.Words("cloth");
        var colours = new Colours(cloth[0], cloth[1], cloth[2], Tone.Hex(cloth[3]), Tone.Hex(cloth[4]));
        return new Person
        {
            Id = row["id"],
            Name = row["name"],
            Element = row.Pick("element", Palette.Elements.ToDictionary(e => e.Name)),
            Build = row.Pick("build", Art.Build.All),
            Skin = row.Pick("skin", SkinTones.All),
            Style = row.Pick("hair", HairStyles.All, hair[0]),
            Hair = Tone.Hex(hair[1]),
            HairTip = Tone.Hex(hair[2]),
            ClearTips = hair.Length > 3,
            Eyes = row.Pick("eyes", EyeCut.All, eyes[0]),
            Iris = Tone.Hex(eyes[1]),
            Brow = row.Pick("brow", BrowCut.All),
            Outfit = row.Pick("outfit", Outfits.All)(colours),
            Stand = row.Pick("pose", Poses),
            Gestures = row.Words("gestures").Select(g => g.Split('=')).ToDictionary(g => g[0], g => row.Pick("gestures", Poses, g[^1])),
            Source = row.Text,
            Wears = row.Words("wears"),
            Mouths = row.Words("mouths").Select(m => m.Split('=')).ToDictionary(m => m[0], m => m[1]),
        };
    }
}

/// <summary>One element of a data file; its complaints name file and line.</summary>
public sealed class Row(string file, XElement element)
{
    public static IEnumerable<Row> All(string top, string file) =>
        SourceFile.Read(top, file).Elements().Select(e => new Row(file, e));

    public IEnumerable<Row> Rows => element.Elements().Select(e => new Row(file, e));

    /// <summary>The element's name, where a file has rows of several kinds.</summary>
    public string Kind => element.Name.LocalName;

    public string this[string name] => element.Attribute(name)?.Value ?? throw Fault($"\"{name}\" is missing");
    public string Get(string name, string otherwise = "") => element.Attribute(name)?.Value ?? otherwise;
    public string[] Words(string name) => Get(name).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public float[] Numbers(string name, params float[] otherwise)
    {
        string[] words = Words(name);
        return words.Length == 0 ? otherwise : [.. words.Select(w => float.TryParse(w, CultureInfo.InvariantCulture, out float n) ? n
            : throw Fault($"{name} needs numbers, not \"{w}\""))];
    }

    /// <summary>All that the row says, as one text: what a job was made from.</summary>
    public string Text => element.ToString(SaveOptions.DisableFormatting);

    public T Pick<T>(string name, IReadOnlyDictionary<string, T> among, string? value = null)
    {
        value ??= this[name];
        return among.TryGetValue(value, out var found) ? found
            : throw Fault($"{name} \"{value}\" is unknown; there are {string.Join(", ", among.Keys)}");
    }

    public ContentException Fault(string what) => new(what, file, SourceFile.Line(element));
}
