/*
 * Checks the files in content/texts and makes nothing of them: the first mistake throws a fault
 * that names its row. CheckTexts holds each root and row against the table Texts and remembers
 * which file has which id. The JSON that Read returns serves only to test the texts as format
 * strings.
 */
using System.Text;

namespace GlassTide.Builder.Replies;

// The game reads the files in content/texts as they are written, and passes over what it doesn't know: slips are refused here.
sealed partial class Topics
{
    static readonly Dictionary<string, Known> Texts = new()
    {
        ["dialog"] = new("id text", "title size button1 button2 button3 backKey"), ["word"] = new("id text"), ["tip"] = new("id text"),
        ["topic"] = new("id area title", "#cp page"),
    };

    public void CheckTexts()
    {
        // Shared by all files and keyed by kind, so a word and a tip may have the same id. With
        // prefix "a_", id="b c" takes a_b and a_c.
        var homes = new Dictionary<(string Kind, string Id), string>();
        foreach (string path in Directory.EnumerateFiles(Path.Combine(top, "content/texts"), "*.xml").Order(StringComparer.Ordinal))
        {
            string file = Path.GetFileName(path);
            var root = Row.Root(top, "content/texts/" + file);
            string prefix = root.Get("prefix");
            var rows = root.Only([.. Texts.Keys]);
            // The root says what its rows leave out.
            CheckText(root, new("", "prefix " + string.Join(' ', rows.Select(row => Texts[row.Kind].Optional).Distinct())));
            foreach (var row in rows)
            {
                CheckText(row, Texts[row.Kind]);
                foreach (string id in row.Words("id", "an id", more: Row.Any))
                    if (!homes.TryAdd((row.Kind, prefix + id), file))
                        throw row.Fault($"{homes[(row.Kind, prefix + id)]} has a {row.Kind} \"{id}\" already: rename or remove one of them");
            }
        }
    }

    void CheckText(Row row, Known known)
    {
        var texts = Read(row, known);
        if (texts.Keys.FirstOrDefault(name => !CanBeFilled(texts.GetText(name))) is { } broken)
            throw row.Fault($"{broken} cannot be filled in: the place of a number reads like {{0}} or {{0:##0}}");
    }

    /// <summary>
    /// Only the syntax counts, not how many values will be filled in: "{0} left" passes, "{0 left"
    /// makes Parse throw.
    /// </summary>
    static bool CanBeFilled(string text)
    {
        try
        {
            return CompositeFormat.Parse(text) != null;
        }
        catch (FormatException)
        {
            return false;
        }
    }
}
