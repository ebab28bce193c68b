namespace GlassTide.Tests;

/// <summary>A value of a reply has the type that it has in all others: the game reads one of another type as if it were missing.</summary>
public sealed class ReplyTypeRule : IContentRule
{
    readonly Dictionary<(string Owner, string Key), Dictionary<string, List<string>>> places = [];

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
               select new Finding("", 0, $"{types[0].Value[0]}: \"{value.Key.Key}\" of {value.Key.Owner} is {types[0].Key} here and {types[^1].Key} "
                   + $"in {types[^1].Value[0]} (from content/replies)");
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
            files.Add(file);
            Note(value[key]!, key, file);
        }
    }
}
