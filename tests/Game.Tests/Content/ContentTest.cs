using System.Reflection;

namespace GlassTide.Tests;

/// <summary>One rule that all content has to keep. A class that implements it is all there is to do.</summary>
public interface IContentRule
{
    IEnumerable<Finding> Check();
}

/// <summary>Looks through everything that was built, with the game's own readers, and lists all faults at once.</summary>
public sealed class ContentTest
{
    [Fact]
    public void All_content_is_sound()
    {
        World.Reset();
        var findings = new List<Finding>();
        void Hear(LogLine line)
        {
            if (line.Level >= LogLevel.Warning)
                findings.Add(new Finding("", 0, line.Text));
        }
        Log.Written += Hear;
        try
        {
            ComponentTypes.Add(Assembly.Load("GlassTide.Game"));
            SceneFiles.Folder = Folders.Program;
            BuiltNames.Register();
            var rules = typeof(IContentRule).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IContentRule)));
            findings.AddRange(rules.SelectMany(rule => ((IContentRule)Activator.CreateInstance(rule)!).Check()));
        }
        finally
        {
            Log.Written -= Hear;
            SceneFiles.Folder = "";
            World.Reset();
        }
        Assert.True(findings.Count == 0, $"{findings.Count} faults in the content:\n{string.Join("\n", findings.Select(f => f.File == "" ? f.Text : $"content/{f}"))}");
    }
}

/// <summary>Scenes and templates: elements, values, references, messages, and every name of a sprite, a sound, a model ...</summary>
public sealed class SceneRule : IContentRule
{
    public IEnumerable<Finding> Check() => SceneCheck.All();
}

/// <summary>Tells the checker which names the built content knows.</summary>
static class BuiltNames
{
    public static void Register()
    {
        var atlases = Files("atlases", "*.atlas");
        var sprites = atlases.SelectMany(Atlas.NamesIn).ToHashSet();
        ContentNames.Register("sprite", () => sprites);
        ContentNames.Register("text", () => dialogData.DialogDic.Keys.Concat(LocalizationData.LocalizationDic.Keys));
        ContentNames.Register("atlas", () => atlases.Select(file => Path.GetFileNameWithoutExtension(file)));

        if (Directory.Exists(Path.Combine(Folders.Program, "sounds")))
            Sounds.AddFolder(Path.Combine(Folders.Program, "sounds"));

        // Open bundles bring their scenes, templates, models and animators along.
        var bundles = Files("AssetBundles", "*.bundle").ConvertAll(Bundle.Open);
        World.Step(0);
        var names = bundles.Select(bundle => bundle.Result?.Name ?? "").ToHashSet();
        ContentNames.Register("bundle", () => names);
        ContentNames.Register("model", () => Model.Library.Names);
        ContentNames.Register("animator", () => AnimatorController.Library.Names);
    }

    static List<string> Files(string folder, string pattern)
    {
        string path = Path.Combine(Folders.Program, folder);
        return Directory.Exists(path) ? [.. Directory.EnumerateFiles(path, pattern).Order(StringComparer.Ordinal)] : [];
    }
}
