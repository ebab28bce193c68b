namespace GlassTide.Builder;

/// <summary>Files that the game reads as they are written: scenes, templates, styles, scripts, pages, texts.</summary>
sealed class PlainFiles : IMaker
{
    static readonly string[] Folders = ["scenes", "templates", "scripts", "web", "texts", "bundles"];

    /// <summary>Without hidden files: the file managers of macOS and Windows leave theirs in every folder.</summary>
    static readonly EnumerationOptions Visible = new() { RecurseSubdirectories = true };

    public IEnumerable<Job> Jobs(string top)
    {
        string content = Path.Combine(top, "content");
        var files = Folders.Select(folder => Path.Combine(content, folder)).Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", Visible));
        foreach (string file in files.Append(Path.Combine(content, "style.xml")).Where(File.Exists))
        {
            string name = Path.GetRelativePath(content, file).Replace('\\', '/');
            yield return new Job(name, [name], [$"content/{name}"], folder =>
            {
                if (name.EndsWith(".xml", StringComparison.Ordinal))
                    SourceFile.Parse(top, $"content/{name}");
                File.Copy(file, Path.Combine(folder, name));
            });
        }
    }
}
