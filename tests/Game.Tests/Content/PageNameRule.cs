using System.Text.RegularExpressions;

namespace GlassTide.Tests;

/// <summary>Pictures and links of the pages in content/web: a wrong one would leave a gap, or lead nowhere.</summary>
public sealed partial class PageNameRule : IContentRule
{
    public IEnumerable<Finding> Check() =>
        from path in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, "content/web"), "*.html")
        from line in File.ReadLines(path).Index()
        from use in Uses().Matches(line.Item)
        let kind = use.Groups["page"].Success ? "page" : "sprite"
        let fault = ContentNames.Fault(kind, use.Groups[kind].Value)
        where fault != null
        select new Finding($"web/{Path.GetFileName(path)}", line.Index + 1, fault);

    /// <summary>Other links, with a colon, are for the game or for a browser.</summary>
    [GeneratedRegex("""src="(?<sprite>[^"]+)"|href="(?<page>[^":#]+)["#]""")]
    private static partial Regex Uses();
}
