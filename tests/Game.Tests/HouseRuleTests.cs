/*
 * Searches the program's own source text for lines that break the style rules and fails with a
 * list of them. Each test hands a generated pattern to Refuse, whose group "place" marks the spot
 * to report.
 */
using System.Text.RegularExpressions;

namespace GlassTide.Tests;

/// <summary>How the code is written, where the compiler does not ask: a rule is a pattern of what it refuses.</summary>
public partial class HouseRuleTests
{
    [Fact]
    public void Lines_end_after_160_characters() => Refuse(LongLine(), "has more than 160 characters: break it as the code around it does");

    [Fact]
    public void Tests_are_named_by_sentences() => Refuse(WordName(), "is a test: name it like A_sentence_about_the_game");

    [Fact]
    public void A_namespace_takes_its_whole_file() => Refuse(Block(), "should end with a semicolon and indent nothing");

    /// <summary>
    /// Counts the line breaks before the place to get its line, and collects all faults before
    /// failing, so that one run shows them all.
    /// </summary>
    static void Refuse(Regex pattern, string remedy)
    {
        string[] faults =
        [
            .. from folder in (string[])["src", "tests", "tools"]
               from file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, folder), "*.cs", SearchOption.AllDirectories)
               let code = File.ReadAllText(file)
               from fault in pattern.Matches(code)
               let place = fault.Groups["place"]
               let line = code.AsSpan(0, place.Index).Count('\n') + 1
               select $"{Path.GetRelativePath(BuiltTables.Top, file)}:{line}: {place.Value.Trim()} {remedy}",
        ];
        Assert.True(faults.Length == 0, string.Join("\n", faults));
    }

    /// <summary>
    /// 20 and at least 141 characters make 161, the first length refused.
    /// </summary>
    [GeneratedRegex(@"^(?<place>[^\r\n]{20})[^\r\n]{141,}", RegexOptions.Multiline)]
    private static partial Regex LongLine();

    /// <summary>
    /// An underscore is a word character, so "place" cannot begin after one: Opens_it passes,
    /// OpensIt is caught. The atomic group stops at the first "public" and never moves on to a
    /// later method.
    /// </summary>
    [GeneratedRegex(@"^ *\[(?:Fact|Theory)\b(?>.*?\bpublic )[^(]*?(?<place>\b[A-Za-z0-9]+)\(", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex WordName();

    [GeneratedRegex(@"^ *(?<place>namespace [\w.]+)\s*(?:$|\{)", RegexOptions.Multiline)]
    private static partial Regex Block();
}
