namespace GlassTide.Engine;

/// <summary>Reads every scene and template with the game's own reader and lists all faults at once.</summary>
public static class SceneCheck
{
    public static List<Finding> All()
    {
        SceneFiles.Forget();
        var findings = new List<Finding>();
        var messages = ComponentTypes.Messages.ToHashSet();
        foreach (string name in SceneFiles.Names("templates"))
            new SceneReader(findings) { KnownMessages = messages }.ReadTemplate(name);
        foreach (string name in SceneFiles.Names("scenes"))
            new SceneReader(findings) { KnownMessages = messages }.ReadScene(name);
        return [.. findings.Distinct().OrderBy(f => f.File, StringComparer.Ordinal).ThenBy(f => f.Line)];
    }
}
