using System.Text;
using System.Text.RegularExpressions;

namespace GlassTide.Builder.Tables;

/// <summary>All master tables while they are filled: typed rows, in the order in which they come.</summary>
sealed partial class Book
{
    readonly Dictionary<string, List<object>> tables = EndPoints.MasterList.ToDictionary(name => name, _ => new List<object>());

    /// <summary>MstCommunityArea belongs to mst_community_area_array.</summary>
    public void Add(object row) => Add(Capital().Replace(row.GetType().Name, "_$0")[1..].ToLowerInvariant() + "_array", row);

    public void Add(string table, object row) => tables[table].Add(row);

    public IEnumerable<T> All<T>() => tables.Values.SelectMany(rows => rows).OfType<T>();

    /// <summary>The experience with which a player, chara or persona reaches the level that a row names; 12.5 is half way from 12 to 13.</summary>
    public int Experience(string who, Row row, string level = "level")
    {
        float asked = row.Number(level);
        int reached = Of(MathF.Floor(asked));
        return reached + (int)((Of(MathF.Ceiling(asked)) - reached) * (asked % 1));

        int Of(float lv) => tables[$"mst_lvup_{who}_array"].Cast<MstLvup>().FirstOrDefault(step => step.lv == lv)?.exp
            ?? throw row.Fault($"no {who} reaches level {row[level]}; curves.xml tells how far they go");
    }

    /// <summary>The file of a table: a row in a line, without the columns that say nothing.</summary>
    public byte[] File(string table) =>
        Encoding.UTF8.GetBytes($"{{\"masterJson\":[\n{string.Join(",\n", tables[table].Select(row => Lean(row).ToText()))}\n]}}\n");

    static Json Lean(object row)
    {
        Json json = JsonRecord.ToJson(row), empty = JsonRecord.ToJson(Activator.CreateInstance(row.GetType())!);
        foreach (string column in json.Keys.ToList())
            if (json[column]!.ToText() == empty[column]!.ToText())
                json.Remove(column);
        return json;
    }

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
