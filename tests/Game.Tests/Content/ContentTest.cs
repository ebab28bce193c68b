using System.Reflection;
using GlassTide.Builder;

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
        string[] told = [.. findings.Select(fault => fault.File == "" ? fault.Text : $"{fault with { File = BuiltNames.PathOf(fault) }}")];
        Assert.True(told.Length == 0, $"{told.Length} faults in the content:\n{string.Join("\n", told)}");
    }
}

/// <summary>Scenes and templates: elements, values, references, messages, and every name of a sprite, a sound, a model ...</summary>
public sealed class SceneRule : IContentRule
{
    public IEnumerable<Finding> Check() => BuiltNames.CheckScenes();
}

/// <summary>Every constant of the game whose name ends in "Scene" names a scene file.</summary>
public sealed class SceneNameRule : IContentRule
{
    public IEnumerable<Finding> Check()
    {
        var scenes = Directory.GetFiles(Path.Combine(Folders.Program, "scenes")).Select(file => Path.GetFileNameWithoutExtension(file)).ToHashSet();
        return from type in typeof(Beginning).Assembly.GetTypes()
               from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
               where field.IsLiteral && field.Name.EndsWith("Scene", StringComparison.Ordinal)
               let name = field.GetRawConstantValue() as string
               where name != null && !scenes.Contains(name)
               select new Finding("", 0, $"{type.Name}.{field.Name} is \"{name}\", but there is no such scene{Hint.Nearest(name, scenes)}");
    }
}

/// <summary>Every bundle opens, with all that comes along by itself: models, animators, templates.</summary>
public sealed class BundleRule : IContentRule
{
    public IEnumerable<Finding> Check()
    {
        var files = Directory.GetFiles(Path.Combine(Folders.Program, "AssetBundles"), "*.bundle");
        var bundles = files.Select(file => (File: file, Request: Bundle.Open(file))).ToList();
        World.Step(0);
        return bundles.Where(bundle => bundle.Request.Result == null)
            .Select(bundle => new Finding(Path.GetFileName(bundle.File), 0, "the bundle does not open"));
    }
}
