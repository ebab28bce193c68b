using System.Collections.Concurrent;
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>One element of a data file; its complaints name file and line.</summary>
public sealed class Row
{
    /// <summary>What somebody has asked of each element, known by its place: every reader parses the file anew.</summary>
    static readonly ConcurrentDictionary<(string Top, string File, int Line, int Column, string Attribute), string> asked = new();

    /// <summary>For lists that may be as long as they like.</summary>
    public const int Any = 999;

    readonly string top, file;
    readonly XElement element;

    /// <summary>Says what this row leaves out.</summary>
    Row? lender;

    /// <summary>What it never lends.</summary>
    string[] kept = [];

    Row(string top, string file, XElement element) => (this.top, this.file, this.element) = (top, file, element);

    /// <summary>The element around all others. In some files it says what its rows leave out.</summary>
    public static Row Root(string top, string file) => new(top, file, SourceFile.Read(top, file));

    /// <param name="kinds">What the elements may be called, where that decides how they are read.</param>
    public static IEnumerable<Row> All(string top, string file, params string[] kinds)
    {
        var root = Root(top, file);
        return kinds.Length > 0 ? root.Only(kinds) : [.. root.Rows];
    }

    /// <summary>
    /// What the data files say and nobody has asked for, once all makers have read them: it would do nothing. So whoever reads a row asks
    /// at once for all that its kind may say, also for what no other row needs at present.
    /// </summary>
    public static IEnumerable<Finding> Unread(string top)
    {
        foreach (var names in asked.Where(name => name.Key.Top == top).GroupBy(name => name.Key.File).OrderBy(names => names.Key, StringComparer.Ordinal))
        {
            var kinds = names.Select(name => name.Value).ToHashSet();
            var known = names.ToLookup(name => (name.Key.Line, name.Key.Column), name => name.Key.Attribute);
            var root = SourceFile.Parse(top, names.Key);
            foreach (var element in root.DescendantsAndSelf())
            {
                string kind = element.Name.LocalName;
                var own = known[(SourceFile.Line(element), SourceFile.Column(element))];
                if (element != root && !kinds.Contains(kind))
                    yield return Fault($"nobody reads <{kind}>; there are {List(kinds)}");
                else
                    foreach (var attribute in element.Attributes().Where(attribute => !own.Contains(attribute.Name.LocalName)))
                        yield return Fault($"nobody reads \"{attribute.Name}\"; this <{kind}> has {List(own)}");

                Finding Fault(string what) => new(names.Key, SourceFile.Line(element), what);
            }
        }

        static string List(IEnumerable<string> names) => string.Join(", ", names.DefaultIfEmpty("none").Order(StringComparer.Ordinal));
    }

    public IEnumerable<Row> Rows => element.Elements().Select(child => new Row(top, file, child));

    /// <summary>The same row, for which another speaks where it says nothing itself.</summary>
    /// <param name="except">What only the other's own row means.</param>
    public Row Like(Row other, params string[] except) => new(top, file, element) { lender = other, kept = except };

    /// <summary>The same, where only these kinds mean something.</summary>
    public List<Row> Only(params string[] kinds)
    {
        var rows = Rows.ToList();
        return rows.Find(row => !kinds.Contains(row.Kind)) is { } odd
            ? throw odd.Fault($"<{odd.Kind}> is unknown; there are {string.Join(", ", kinds)}") : rows;
    }

    /// <summary>The element's name, where a file has rows of several kinds.</summary>
    public string Kind => element.Name.LocalName;

    /// <summary>The names of all attributes.</summary>
    public IEnumerable<string> Attributes => element.Attributes().Select(attribute => attribute.Name.LocalName);

    /// <summary>Those that the row has of <paramref name="known"/>, for readers that take each as it stands.</summary>
    public IEnumerable<string> Having(string[] known)
    {
        var own = known.Where(name => Find(name) != null).ToList();
        return Attributes.Where(own.Contains);
    }

    /// <summary>All that the row says, as one text: what a job was made from.</summary>
    public string Text => element.ToString(SaveOptions.DisableFormatting) + lender?.Text;

    public string this[string name] => Find(name) ?? throw Fault($"\"{name}\" is missing");
    public string Get(string name, string otherwise = "") => Find(name) ?? otherwise;

    string? Find(string name)
    {
        asked[(top, file, SourceFile.Line(element), SourceFile.Column(element), name)] = Kind;
        return element.Attribute(name)?.Value ?? (kept.Contains(name) ? null : lender?.Find(name));
    }

    public string[] Words(string name) => Get(name).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <param name="needed">Names the words that have to be there: "a cloth, a height".</param>
    /// <param name="more">How many may follow them.</param>
    public string[] Words(string name, string needed, int more = 0)
    {
        string[] words = Words(name);
        if (words.Length < Count(needed))
            throw Fault($"{name} needs {needed}");
        End(words, Count(needed) + more);
        return words;
    }

    /// <summary>Words that nobody reads would do nothing.</summary>
    public void End(string[] words, int read)
    {
        if (words.Length > read)
            throw Fault($"\"{words[read]}\" is a word too many in \"{string.Join(' ', words)}\"");
    }

    public bool Is(string name) => Pick(name, ["yes", "no"], Get(name, "no")) == "yes";

    public float Number(string name) => Number(name, this[name]);
    public float Number(string name, float otherwise) => Get(name) == "" ? otherwise : Number(name);

    /// <summary>A share, which cannot be more than all.</summary>
    public int Percent(string name) => Number(name) is >= 0 and <= 100 and var percent
        ? (int)percent : throw Fault($"{name} needs a number from 0 to 100, not \"{this[name]}\"");

    /// <summary>A number that stands among other words.</summary>
    public float Number(string name, string word) => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
        ? number : throw Fault($"{name} needs a number, not \"{word}\"");

    /// <summary>Exact also where a float would round it.</summary>
    public long Whole(string name) => long.TryParse(this[name], CultureInfo.InvariantCulture, out long number)
        ? number : throw Fault($"{name} needs a whole number, not \"{this[name]}\"");

    /// <param name="otherwise">Stands for the numbers that the row leaves out.</param>
    public float[] Numbers(string name, params float[] otherwise)
    {
        string[] words = Words(name);
        End(words, otherwise.Length);
        return [.. words.Select(word => Number(name, word)), .. otherwise.Skip(words.Length)];
    }

    /// <param name="needed">What the numbers are: "HP, attack, defence".</param>
    public float[] Numbers(string name, string needed)
    {
        string[] words = Words(name);
        return words.Length == Count(needed) ? [.. words.Select(word => Number(name, word))]
            : throw Fault($"{name} needs {Count(needed)} numbers: {needed}");
    }

    static int Count(string needed) => needed.Split(',').Length;

    public SKColor Colour(string name, string word) => SKColor.TryParse(word, out var colour)
        ? colour : throw Fault($"{name} needs a colour like #d83a44, not \"{word}\"");

    public T Pick<T>(string name, IReadOnlyDictionary<string, T> among, string? value = null) => among[Pick(name, among.Keys, value)];

    /// <param name="beginning">What all ids begin with and the word leaves out: "en_" for "shizuku".</param>
    public T Pick<T>(string name, string beginning, IReadOnlyDictionary<string, T> among, string word) =>
        among[beginning + Pick(name, among.Keys.Select(id => id[beginning.Length..]), word)];

    public string Pick(string name, IEnumerable<string> among, string? value = null)
    {
        value ??= this[name];
        return among.Contains(value) ? value : throw Fault($"{name} \"{value}\" is unknown; there are {string.Join(", ", among)}");
    }

    public ContentException Fault(string what) => new(what, file, SourceFile.Line(element));
}
