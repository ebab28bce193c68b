using System.Text.RegularExpressions;
using GlassTide.Builder;
using GlassTide.Builder.Replies;

namespace GlassTide.Tests;

/// <summary>
/// Events, exchanges and their like go into the replies as they stand, so that the builder cannot tell who reads them. But whoever does
/// has to name what he asks for: a name that no code has is misspelt, and would do nothing.
/// </summary>
public sealed partial class ReplyNameRule : IContentRule
{
    public IEnumerable<Finding> Check()
    {
        var known = (from folder in (string[])["src", "tools/Builder/Replies", "tools/Builder/Tables"]
                     from file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, folder), "*.cs", SearchOption.AllDirectories)
                     from name in Quoted().Matches(File.ReadAllText(file))
                     select name.Value).ToHashSet();
        return from file in Topics.ServerFiles.Append("events")
               from top in Row.All(BuiltTables.Top, $"{ReplyMaker.Folder}{file}.xml")
               from row in top.Rows.Prepend(top)
               from name in row.Attributes.Prepend(row.Kind)
               where !known.Contains(name)
               select row.Fault($"no code reads \"{name}\"{Hint.Nearest(name, known)}").Finding with { File = $"replies/{file}.xml" };
    }

    [GeneratedRegex("(?<=\")[a-z_]+(?=\")")]
    private static partial Regex Quoted();
}
