using System.Text.RegularExpressions;
using GlassTide.Builder;
using GlassTide.Builder.Replies;

namespace GlassTide.Tests;

/// <summary>
/// Events, exchanges and their like go into the replies as they stand, so that the builder cannot tell who reads them. But whoever does
/// has to name what he asks for: a name that no code has is misspelt, and would do nothing. So are the words that choose among ways.
/// </summary>
public sealed partial class ReplyNameRule : IContentRule
{
    /// <summary>Attributes whose value is a name for the code, too.</summary>
    static readonly string[] Choices = ["type", "settle", "event_tab"];

    public IEnumerable<Finding> Check()
    {
        var known = (from folder in (string[])["src", "tools/Builder/Replies", "tools/Builder/Tables"]
                     from file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, folder), "*.cs", SearchOption.AllDirectories)
                     from name in Quoted().Matches(File.ReadAllText(file))
                     select name.Value).ToHashSet();
        return from file in Topics.ServerFiles.Append("events")
               from top in Row.All(BuiltTables.Top, $"{ReplyMaker.Folder}{file}.xml")
               from row in top.Rows.Prepend(top)
               from fault in row.Attributes.Prepend(row.Kind).Concat(Choices.Select(name => row.Get(name))).Select(Unread)
                   .Append(ContentNames.Fault("bundle", row.Get("banner")))
               where fault != null
               select row.Fault(fault).Finding with { File = $"replies/{file}.xml" };

        string? Unread(string name) => name == "" || known.Contains(name) || name.StartsWith("_SCENE_") ? null
            : $"no code reads \"{name}\"{Hint.Nearest(name, known)}";
    }

    [GeneratedRegex("(?<=\")[a-z_]+(?=\")")]
    private static partial Regex Quoted();
}
