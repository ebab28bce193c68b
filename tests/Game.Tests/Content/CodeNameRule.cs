using System.Text.RegularExpressions;

namespace GlassTide.Tests;

/// <summary>
/// Pictures, sounds, messages and effects of the fight that the game's code names: without this, a wrong name would only be missed by
/// whoever plays there.
/// </summary>
public sealed partial class CodeNameRule : IContentRule
{
    /// <summary>The groups of <see cref="Uses"/>.</summary>
    static readonly string[] Kinds = ["sound", "sprite", "effect", "message", "text"];

    static readonly string Top = BuiltTables.Top;

    public IEnumerable<Finding> Check()
    {
        string[] sounds =
        [
            .. from file in Directory.EnumerateFiles(Path.Combine(Folders.Program, "sounds"), "*" + SoundBank.Ending, SearchOption.AllDirectories)
               select Path.GetRelativePath(Folders.Program, file).Replace('\\', '/')[..^SoundBank.Ending.Length],
        ];
        string[] effects =
        [
            .. from set in new[] { "BtlParticleEffects", "BtlParticleEffects2" }
               from effect in SceneFiles.Template(set)!.Get<EffectSetForParticle>()!.effects
               select effect.Name,
        ];
        var messages = ComponentTypes.Messages.ToHashSet();
        ContentNames.Register("sound", () => sounds.Concat(sounds.Select(VOXEMan.GetIDStr)));
        ContentNames.Register("effect", () => effects);
        ContentNames.Register("message", () => messages);
        return from file in Directory.EnumerateFiles(Path.Combine(Top, "src/Game"), "*.cs", SearchOption.AllDirectories)
               let code = File.ReadAllText(file)
               from use in Uses().Matches(code)
               let kind = Kinds.First(kind => use.Groups[kind].Success)
               from name in Names().Matches(use.Groups["names"].Value)
               let fault = ContentNames.Fault(kind, name.Groups[1].Value)
               where fault != null
               select new Finding("", 0, $"{Path.GetRelativePath(Top, file)}:{code.AsSpan(0, use.Index).Count('\n') + 1}: {fault}");
    }

    [GeneratedRegex("""
        (?:(?<sound>VOXEMan\.Play(?:BGM|StreamDirect|BGMDirect)?\()|(?<sprite>\.Picture\ =\ )|(?<message>\.Send\((?="))
        |(?<text>(?:Msg|Err)Dlg\.(?:Open|Find)\((?="))
        |(?<effect>\w\ =\ (?<=class\ FightEffect\s*{[^}]*))|(?<sound>\w\ =\ (?<=class\ FightSound\s*{[^}]*)))(?<names>[^;,+$(]*(?=[;,)]))
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Uses();

    /// <summary>One text, or the two of a condition. What is put together is known only when the game runs.</summary>
    [GeneratedRegex("""(?:^|[?:] )"([^"]*)(?=")""")]
    private static partial Regex Names();
}
