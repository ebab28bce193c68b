using System.Text.RegularExpressions;
using GlassTide.Builder;
using GlassTide.Builder.Replies;

namespace GlassTide.Tests;

/// <summary>
/// Events, exchanges and their like go into the replies as they stand. The builder's lists say which attributes mean something, but not
/// whether they still do: whoever reads one has to name it, and a name that no code has would do nothing. So would a word that chooses
/// among ways, or a bundle that is not there.
/// </summary>
public sealed partial class ReplyNameRule : IContentRule
{
    /// <summary>Attributes whose value is a name for the code, too.</summary>
    static readonly string[] Choices = ["type", "event_tab", "measure", "tab"];

    /// <summary>What the values of other attributes name.</summary>
    static readonly (string Attribute, string Kind, string Ending)[] Names =
    [
        ("banner", "bundle", ""), ("assetname", "bundle", ""), ("assetother", "bundle", ""), ("bgid", "bundle", ""), ("url", "page", ""),
        ("seq_name", "bundle", "no"), // the cut-in of common cards
    ];

    public IEnumerable<Finding> Check()
    {
        var known = (from folder in (string[])["src", "tools/Builder/Replies", "tools/Builder/Tables"]
                     from file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, folder), "*.cs", SearchOption.AllDirectories)
                     from name in Quoted().Matches(File.ReadAllText(file))
                     select name.Value).ToHashSet();
        return from file in Topics.ServerFiles.Keys.Concat(["events", "pupils"])
               from top in Row.All(BuiltTables.Top, $"{ReplyMaker.Folder}{file}.xml")
               from row in top.Rows.Prepend(top)
               from fault in row.Attributes.Prepend(row.Kind).Concat(Choices.Select(name => row.Get(name)))
                   .Append(row.Kind == "label" ? row["id"] : "").Select(Unread)
                   .Concat(Names.Where(name => row.Get(name.Attribute) != "")
                       .Select(name => ContentNames.Fault(name.Kind, row.Get(name.Attribute) + name.Ending)))
               where fault != null
               select row.Fault(fault).Finding with { File = $"replies/{file}.xml" };

        string? Unread(string name) => name == "" || known.Contains(name) || name.StartsWith("_SCENE_") ? null
            : $"no code reads \"{name}\"{Hint.Nearest(name, known)}";
    }

    [GeneratedRegex("(?<=\")[a-z_]+(?=\")")]
    private static partial Regex Quoted();
}
