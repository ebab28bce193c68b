namespace GlassTide.Tests;

/// <summary>A value of a reply has the type that it has in all others: the game reads one of another type as if it were missing.</summary>
public sealed class ReplyTypeRule : IContentRule
{
    readonly Dictionary<(string Owner, string Key), Dictionary<string, List<(string File, string Value)>>> places = [];

    public IEnumerable<Finding> Check()
    {
        foreach (string folder in (string[])["api", "tutorial"])
            foreach (string file in Directory.EnumerateFiles(Path.Combine(Folders.Program, folder), "*.json", SearchOption.AllDirectories))
            {
                string name = Path.GetRelativePath(Folders.Program, file).Replace('\\', '/');
                Note(Json.Parse(File.ReadAllText(file))!, Path.GetDirectoryName(name)!, name);
            }
        return from value in places
               where value.Value.Count > 1
               let types = value.Value.OrderBy(type => type.Value.Count).ToList()
               let odd = types[0].Value[0]
               select new Finding("", 0, $"{SourceOf(value.Key.Key, odd.Value)}\"{value.Key.Key}\" of {value.Key.Owner} is {types[0].Key} in {odd.File}, "
                   + $"{odd.Value}, and {types[^1].Key} in all others, such as {types[^1].Value[0].Value}");
    }

    /// <summary>Where the value was written, if it stands there as it is.</summary>
    static string SourceOf(string key, string value)
    {
        string written = $" {key}=\"{value.Trim('"')}\"";
        return (from file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, "content/replies"), "*.xml")
                from line in File.ReadLines(file).Index()
                where line.Item.Contains(written)
                select $"{Path.GetRelativePath(BuiltTables.Top, file)}:{line.Index + 1}: ").FirstOrDefault("");
    }

    void Note(Json value, string owner, string file)
    {
        if (value.Kind == JsonKind.Array)
            foreach (var item in value.Items)
                Note(item, owner, file);
        if (value.Kind != JsonKind.Object)
            return;
        foreach (string key in value.Keys)
        {
            // Yes and no are read as numbers, too.
            string type = value[key]?.Kind switch
            {
                null or JsonKind.Null => "",
                JsonKind.Bool or JsonKind.Number => "a number",
                JsonKind.Text => "a text",
                var other => other.ToString()!.ToLowerInvariant(),
            };
            if (type == "")
                continue;
            if (!places.TryGetValue((owner, key), out var types))
                places[(owner, key)] = types = [];
            if (!types.TryGetValue(type, out var files))
                types[type] = files = [];
            files.Add((file, value[key]!.ToText()));
            Note(value[key]!, key, file);
        }
    }
}
