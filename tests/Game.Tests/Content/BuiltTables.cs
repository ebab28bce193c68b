namespace GlassTide.Tests;

/// <summary>The master tables as the game reads them, and where their rows were written.</summary>
static class BuiltTables
{
    public static readonly string Top = Path.GetFullPath(Path.Combine(Folders.Program, "..", ".."));

    static readonly Lazy<List<(string File, int Line, string Text)>> Sources = new(() =>
    [
        .. from file in Directory.EnumerateFiles(Path.Combine(Top, "content/tables")).Order(StringComparer.Ordinal)
           from line in File.ReadLines(file).Index()
           select ("tables/" + Path.GetFileName(file), line.Index + 1, line.Item),
    ]);

    /// <summary>Sets the game's data up from the built files, as a start does.</summary>
    public static void Load()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        var setUp = new SceneObject("ParamWatcher").Add<ParamWatcher>()._SetUpCor(false);
        while (setUp.MoveNext()) { }
    }

    /// <summary>All rows of a table, whatever their type.</summary>
    public static IEnumerable<object> Rows(string table) =>
        ((System.Collections.IEnumerable)typeof(ParamWatcher).GetField(table)!.GetValue(null)!).Cast<object>();

    /// <summary>A fault in a row, placed where the longest beginning of its id was written: ps_nagi01_n comes from ps_nagi01.</summary>
    public static Finding At(string table, string id, string what)
    {
        for (string owner = id; owner != ""; owner = owner[..Math.Max(owner.LastIndexOf('_'), 0)])
            if (Sources.Value.Find(line => line.Text.Contains($"id=\"{owner}\"")) is { File: not null } place)
                return new Finding(place.File, place.Line, $"{table} {id}: {what}");
        return new Finding("tables", 0, $"{table} {id}: {what}");
    }
}
