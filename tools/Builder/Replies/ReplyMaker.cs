using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Replies;

/// <summary>
/// Makes api/, the files from which the game answers its own operations. Those in content/replies/api are taken as they are written;
/// the others follow from the tables and from the short sources beside that folder:
/// <list type="bullet">
/// <item>NewPlayer.cs: the first save</item>
/// <item>Islanders.cs: friends and supports</item>
/// <item>Missions.cs, Missions.Events.cs: the list of chapters, events, trainings and tours, and the start of every battle</item>
/// <item>Pupils.cs: rivals and rankings</item>
/// <item>Topics.cs: the sources that become files of api/server row by row, for the embedded server</item>
/// <item>Topics.Texts.cs: the rows of content/texts, which are only checked</item>
/// <item>TutorialFiles.cs: tutorial/, which the steps of the first play read</item>
/// </list>
/// </summary>
sealed class ReplyMaker : IMaker
{
    public const string Folder = "content/replies/";

    public IEnumerable<Job> Jobs(string top)
    {
        // Which files there are follows from the sources, and making them takes no longer than finding that out.
        var book = TableMaker.Make(top);
        var topics = new Topics(top, book);
        topics.CheckTexts();
        (string Name, Json Content)[] replies =
        [
            .. Written(top), .. Lists(book), .. new NewPlayer(top, book).Files(), .. Islanders.Files(top, book),
            .. new Missions(top, book, topics).Files(), new Pupils(top, book).File(), .. topics.Files(),
        ];
        foreach (var (name, content) in replies)
            yield return Writing($"api/{name}.json", content.ToText());
        foreach (var (name, content) in new TutorialFiles(replies.ToDictionary()).Files())
            yield return Writing($"tutorial/{name}.json", content.ToText());
    }

    /// <summary>A file of api/init, which holds one member.</summary>
    public static (string Name, Json Content) Init(string key, Json value) => ($"init/init_{key}", new Json { [key] = value });

    public static Json Texts(IEnumerable<string> texts) => Json.Array(texts.Select(text => (Json)text));

    static Job Writing(string file, string text) => new(file, [file], [], folder => File.WriteAllText(Path.Combine(folder, file), text)) { Data = text };

    static IEnumerable<(string, Json)> Written(string top)
    {
        string folder = Path.Combine(top, Folder, "api");
        foreach (string file in Directory.EnumerateFiles(folder, "*.json", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(folder, file).Replace('\\', '/')[..^".json".Length];
            yield return (name, Json.Parse(File.ReadAllText(file)) is { Kind: JsonKind.Object } content ? content
                : throw new ContentException($"{Folder}api/{name}.json: this is no JSON object; look for a comma too many or too few"));
        }
    }

    static IEnumerable<(string, Json)> Lists(Book book) =>
    [
        Init("subcharas", Texts(book.All<MstSubchara>().Select(row => row.mst_subchara_id))),
        ("init/init_community_area", new() { ["community_areas"] = Texts(book.All<MstCommunityArea>().Select(row => row.mst_community_area_id)) }),
    ];
}
