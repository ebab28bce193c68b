using System.Text.RegularExpressions;

namespace GlassTide.Tests;

/// <summary>Pictures, sounds and messages that the game's code names: without this, a wrong name would only be missed by whoever plays there.</summary>
public sealed partial class CodeNameRule : IContentRule
{
    static readonly string Top = BuiltTables.Top;

    public IEnumerable<Finding> Check()
    {
        string[] sounds =
        [
            .. from file in Directory.EnumerateFiles(Path.Combine(Folders.Program, "sounds"), "*" + SoundBank.Ending, SearchOption.AllDirectories)
               select Path.GetRelativePath(Folders.Program, file).Replace('\\', '/')[..^SoundBank.Ending.Length],
        ];
        var messages = ComponentTypes.Messages.ToHashSet();
        ContentNames.Register("sound", () => sounds.Concat(sounds.Select(VOXEMan.GetIDStr)));
        ContentNames.Register("message", () => messages);
        return from file in Directory.EnumerateFiles(Path.Combine(Top, "src/Game"), "*.cs", SearchOption.AllDirectories)
               let code = File.ReadAllText(file)
               from use in Uses().Matches(code)
               let kind = use.Groups["sound"].Success ? "sound" : use.Groups["sprite"].Success ? "sprite" : "message"
               from name in Names().Matches(use.Groups["names"].Value)
               let fault = ContentNames.Fault(kind, name.Groups[1].Value)
               where fault != null
               select new Finding("", 0, $"{Path.GetRelativePath(Top, file)}:{code.AsSpan(0, use.Index).Count('\n') + 1}: {fault}");
    }

    [GeneratedRegex("""(?:(?<sound>VOXEMan\.Play(?:BGM|StreamDirect|BGMDirect)?\()|(?<sprite>\.Picture = )|\.Send\((?="))(?<names>[^;,+$(]*(?=[;,)]))""")]
    private static partial Regex Uses();

    /// <summary>One text, or the two of a condition. What is put together is known only when the game runs.</summary>
    [GeneratedRegex("""(?:^|[?:] )"([^"]*)(?=")""")]
    private static partial Regex Names();
}
