namespace GlassTide.Server;

/// <summary>The server's data, made from content/replies. It is cached and shared: whoever changes a row takes a copy.</summary>
static class Shipped
{
    static readonly Dictionary<(string Folder, string Name), Json> cache = [];

    static Shipped() => World.Resetting += cache.Clear;

    /// <summary>Limits and prices, as the login check tells them.</summary>
    public static Json Settings => File("login_check").GetObject("settings") ?? new();

    /// <summary>A file below api/, without its ending.</summary>
    public static Json File(string name)
    {
        if (!cache.TryGetValue((Folders.Program, name), out var content))
            cache[(Folders.Program, name)] = content = EndPoints.LoadLocalJson($"api/{name}.json");
        return content;
    }

    /// <summary>The rows of one kind in a file of api/server.</summary>
    public static IReadOnlyList<Json> Rows(string file, string kind) => File("server/" + file).List(kind);

    /// <summary>The one row of its kind.</summary>
    public static Json Row(string file, string kind) => Rows(file, kind) is [var row, ..] ? row : new();

    public static Json? Find(string file, string kind, string id) => Rows(file, kind).FirstOrDefault(row => row.GetText("id") == id);

    /// <summary>An entry of the mission list.</summary>
    public static Json? Event(string id) => File("chapter_select").List("events").FirstOrDefault(entry => entry.GetText("mst_event_id") == id);

    /// <summary>The same, if it is of that type.</summary>
    public static Json? Event(string id, string type) => Event(id) is { } entry && entry.GetText("type") == type ? entry : null;
}
