using GlassTide.Builder.Art;

namespace GlassTide.Builder.Tables;

/// <summary>
/// Makes the master tables, parameter/TABLE.json, from the short sources in content/tables. They refer to each other, so that all are
/// made at once:
/// <list type="bullet">
/// <item>Curves.cs: rarities, levels, growth</item>
/// <item>Effects.cs, Skills.cs: what magics, skills and traits do, from their few words</item>
/// <item>Characters.cs, Cards.cs: everybody, and what they wear</item>
/// <item>PlainRows.cs: tables that are written as they are</item>
/// </list>
/// </summary>
sealed class TableMaker : IMaker
{
    public const string Folder = "content/tables/", Pictures = "content/cast/cards.xml";

    public IEnumerable<Job> Jobs(string top)
    {
        yield return new Job("tables", [.. EndPoints.MasterList.Select(File)],
            ["content/tables", Pictures, Cast.PeopleFile, Cast.OutfitsFile, Figures.Dress.File, "tools/Builder/Tables",
                "tools/Builder/Art/People/Foes.cs", "src/Game/Data/Masters"], folder =>
            {
                var book = Make(top);
                foreach (string table in EndPoints.MasterList)
                    System.IO.File.WriteAllBytes(Path.Combine(folder, File(table)), book.File(table));
            });
    }

    static string File(string table) => $"parameter/{table}.json";

    public static Book Make(string top)
    {
        var book = new Book();
        var curves = new Curves(top);
        curves.Fill(book);
        var skills = new Skills(top);
        var pictures = Row.All(top, Pictures).ToDictionary(row => row["id"]);
        HashSet<string> figures =
            [.. Row.All(top, Figures.Dress.File).Select(row => row["id"]), .. Figures.Animals.All.Keys, .. Figures.Creatures.All.Keys];
        new Characters(top, pictures, figures, curves, skills).Fill(book);
        new Cards(top, pictures, figures, curves, skills).Fill(book);
        PlainRows.Fill(book, top, Folder + "items.xml");
        PlainRows.Fill(book, top, Folder + "rules.xml");
        return book;
    }
}
